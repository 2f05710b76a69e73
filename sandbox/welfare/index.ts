/*
 * Decides which welfare rewards a player may claim and records the claims. One-time gifts and the
 * sign-in calendars keep their state as item counts under negative ids, while social rewards,
 * shares and the rating gift live in `player.gifts`, which `prepare` must have created. An
 * `itemReward` or `socialReward` request goes to a claim function that throws a `Refusal`, returns
 * an empty list, or marks the claim and returns the rewards; the handler then passes the result to
 * `give`.
 */
import { isLucky } from '../../src/hosts/welfare/luck';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { mayEnter } from '../island/live';
import { countOf, give, type Stack } from '../items/counts';

declare module '../../src/core/config/rows' {
  interface TableColumns {
    'sandbox/welfare': { ConstConfig: { sideReward?: Stack[]; phoneNumRewards?: Stack[] } };
  }
}
declare module '../core/records' {
  interface Player {
    /** Social rewards by kind, the number of rewarded shares, and whether the rating gift was claimed. */
    gifts: { social: Record<number, 1>; shares: number; comment: 0 | 1 };
  }
}

const LUCKY_DOG = -22;
/** For the tutorial of the island war. */
const ISLAND = -23;

/** Id of a one-time reward → its column in `ConstConfig`. */
const ONCE = {
  [-3]: 'desktopReward',
  [-4]: 'myAppReward',
  [-15]: 'sideReward',
  [-16]: 'zfbPcLoginRewards',
  [-20]: 'phoneNumRewards',
  [-21]: 'tiktokPcReward',
  [LUCKY_DOG]: 'whoIsTheLuckyDog',
} as const;
const PHONE = -20;
const SHARE = 3;
const MOST_KIND = 1000;

interface Calendar {
  /** Number of claimed days, number of sign-ins, and time of the last one. */
  claimed: number;
  signed: number;
  last: number;
  rewards: 'tiktokDesktopReward' | 'zfbDesktopReward';
}

const CALENDARS: readonly Calendar[] = [
  { claimed: -12, last: -13, signed: -14, rewards: 'tiktokDesktopReward' },
  { claimed: -36, last: -37, signed: -38, rewards: 'zfbDesktopReward' },
];

/**
 * The mark is a count of the item `id` itself. It is tested before the conditions, so a repeated
 * claim gets an empty list, not a refusal, even if the player no longer qualifies.
 */
function claimOnce(context: Context, id: number): Stack[] {
  const { server, player, row } = context;
  if (countOf(context, id)) return [];
  if (id === PHONE && !server.accounts.get(player.account)?.phone) throw new Refusal('还未绑定手机号');
  const { serverRunDay } = server.today(server.worldOf(player));
  if (id === LUCKY_DOG && !isLucky(player.level, serverRunDay)) throw new Refusal('暂时无法领取');
  if (id === ISLAND && !mayEnter(context)) throw new Refusal('暂时无法领取');
  // The cast holds because `claim` lets through only the island id and the keys of `ONCE`.
  const reward =
    id === ISLAND ? row('IslandBaseConfig', 'guideReward') : row('ConstConfig', ONCE[id as keyof typeof ONCE]);
  give(context, [{ id, count: 1 }]);
  // The value may be one stack, a list or missing; `flat` makes a list of each, empty for a
  // missing one.
  return [reward ?? []].flat();
}

/**
 * `Object.entries` yields integer keys in ascending order, which `claimDay` needs to find the next
 * day first.
 */
const daysOf = ({ row }: Context, { rewards }: Calendar): [day: number, rewards: Stack[]][] =>
  Object.entries(row('ConstConfig', rewards) ?? {}).map(([day, items]) => [Number(day), items]);

function signIn(context: Context, calendar: Calendar): void {
  const { now } = context;
  const before = countOf(context, calendar.last);
  const length = Math.max(0, ...daysOf(context, calendar).map(([day]) => day));
  // The highest day in the table caps the sign-ins, so a missing table allows none. A stored time
  // of 0 means no sign-in yet and skips the check for the same day.
  if (countOf(context, calendar.signed) >= length || (before && dayOf(before) >= dayOf(now))) return;
  // The time is stored as a count, so only the difference is added: with 1000 stored and `now` at
  // 5000, giving 4000 makes it 5000.
  give(context, [
    { id: calendar.signed, count: 1 },
    { id: calendar.last, count: now - before },
  ]);
}

/** Claims the next day of the calendar, if it was already counted. */
function claimDay(context: Context, calendar: Calendar): Stack[] {
  const claimed = countOf(context, calendar.claimed);
  const next = daysOf(context, calendar).find(([day]) => day > claimed);
  // With days 1 to 7, 2 claimed and 3 signed, day 3 is paid and `claimed` rises by 1. A second
  // call finds day 4, which exceeds 3, and returns nothing.
  if (!next || next[0] > countOf(context, calendar.signed)) return [];
  const [day, rewards] = next;
  give(context, [{ id: calendar.claimed, count: day - claimed }]);
  return rewards;
}

/** Claims rewards for using the host's entry points. Clients repeat their claims, so each counts once. */
function claim(context: Context, id: number): Stack[] {
  if (id === ISLAND || Object.hasOwn(ONCE, id)) return claimOnce(context, id);
  const calendar = CALENDARS.find(({ claimed, signed }) => id === claimed || id === signed);
  if (!calendar) throw new Refusal('没有这个奖励');
  if (id === calendar.claimed) return claimDay(context, calendar);
  signIn(context, calendar);
  return [];
}

/** Sharing is rewarded several times, other actions once. */
function claimSocial(context: Context, type: number): Stack[] {
  const { row, player } = context;
  const rewards = row('ConstConfig', 'fbRewards')?.[type];
  const { gifts } = player;
  // Shares are limited by their counter, one if the column is missing; other types by their mark
  // in `social`. A share sets that mark too, but it does not block the next share.
  const isUsedUp = type === SHARE ? gifts.shares >= (row('ConstConfig', 'fbShareCount') ?? 1) : gifts.social[type];
  if (!rewards || isUsedUp) throw new Refusal('奖励已领取');
  if (type === SHARE) gifts.shares++;
  gifts.social[type] = 1;
  return rewards;
}

export const welfare: Feature = {
  prepare(player) {
    player.gifts ??= { social: {}, shares: 0, comment: 0 };
  },
  record: ({ player: { gifts } }) => ({
    fbGiftRecord: gifts.social,
    fbShareCount: gifts.shares,
    commentGift: gifts.comment,
  }),
  // Called by the host after the player has created a desktop shortcut.
  plain: { '/zfb/shortcutQuery': () => ({ result: 1 }) },
  requests: {
    socialReward: (context, { type }) => ({
      rewardInfo: give(context, claimSocial(context, whole(type, 1, MOST_KIND))),
    }),
    commentGift(context) {
      const { gifts } = context.player;
      if (gifts.comment) throw new Refusal('奖励已领取');
      gifts.comment = 1;
      return { rewardInfo: give(context, context.row('ConstConfig', 'opinionRewards') ?? []) };
    },
    itemReward: (context, { id }) => ({ rewardInfo: give(context, claim(context, whole(id, -MOST_KIND, MOST_KIND))) }),
  },
};
