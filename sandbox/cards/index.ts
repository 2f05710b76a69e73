/*
 * Keeps the privilege cards in `player.cards` and turns them into daily rewards and bonuses.
 * activateCard writes the end of a card, isHeld compares it with the current time, and both
 * privilegeOf and the monthCardRewards request rely on that answer. Activations and claims push
 * the changed card to the player.
 */
import { storedDays } from '../../src/shop/cards/days';
import { Card, MonthIdList } from '../../src/shop/shop/rows';
import type { Context } from '../core/Context';
import { DAY, dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { give, type Stack } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** Privilege cards. `expireTime` is 0 for lifetime cards. Rewards can be claimed once a day. */
    cards: Record<number, { expireTime: number; claimTime: number }>;
  }
}

const MONTH = 30 * DAY;
const MOST_ID = 2 ** 31;

export const isCard = (id: number): boolean => MonthIdList.includes(id);

export function isHeld({ player, now }: Pick<Context, 'player' | 'now'>, id: number): boolean {
  const card = player.cards[id];
  return !!card && (!card.expireTime || card.expireTime > now);
}

const dailyOf = ({ row }: Context, id: number): Stack[] => row('ShopConfig', id)?.extraRewards ?? [];

/** Starts or extends a card. Returns rewards that were waiting for it. */
export function activateCard(context: Context, id: number, count: number): Stack[] {
  const { player, now, push } = context;
  const before = player.cards[id];
  // A running card is extended from its end, a new or expired one starts now: with 10 days left, a
  // count of 2 gives 70 days.
  const from = Math.max(now, before?.expireTime ?? 0);
  const expireTime = id === Card.Lifetime ? 0 : from + count * MONTH;
  // Keeping the claim time stops a renewal from allowing a second claim on the same day.
  player.cards[id] = { expireTime, claimTime: before?.claimTime ?? 0 };
  push('privilegeCards', { cards: { [id]: player.cards[id] } });
  // Only the first activation of the lifetime card pays for waiting days, one daily reward for
  // each. The caller has to give out the returned items.
  const waited = id === Card.Lifetime && !before ? storedDays(player.createTime, now) : 0;
  return waited ? dailyOf(context, id).map((one) => ({ id: one.id, count: one.count * waited })) : [];
}

/** Bonus of the player's privilege cards to a limit. */
export function privilegeOf(context: Context, type: number): number {
  const worth = (id: number) => context.row('PrivilegeConfig', id)?.groups[type] ?? 0;
  return MonthIdList.filter((id) => isHeld(context, id)).reduce((sum, id) => sum + worth(id), 0);
}

/** Privilege cards. */
export const cards: Feature = {
  prepare(player) {
    player.cards ??= {};
  },
  record: ({ player }) => ({ rechargeInfo: { cards: player.cards } }),
  fightLooks: ({ player }) => ({ foreverCard: player.cards[Card.Lifetime] ? 1 : 0 }),
  requests: {
    monthCardRewards(context, fields) {
      const { player, now, push } = context;
      const id = whole(fields.id, 1, MOST_ID);
      const card = player.cards[id];
      // isHeld comes first because it also rules out a missing card, whose claimTime could not be
      // read.
      if (!isHeld(context, id) || dayOf(card.claimTime) === dayOf(now)) throw new Refusal('今日奖励已领取');
      card.claimTime = now;
      push('privilegeCards', { cards: { [id]: card } });
      return { rewardInfo: give(context, dailyOf(context, id)) };
    },
  },
};
