import { records } from '../../src/core/config/rows';
import { type InviteBase, mostSpent, rebateFor } from '../../src/hosts/invite/rules';
import { peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { give, type Stack } from '../items/counts';
import { sendLetter } from '../mail';

declare module '../core/records' {
  interface Player {
    invite: {
      /** Invited friends, with the yuan that each has spent since the last payout. */
      friends: { id: string; spent: number }[];
      /** Indices of friends whose reward was claimed. */
      rewarded: number[];
      shares: { total: number; today: number; rewarded: number[] };
      /** Whether the rewards for the first friend and for today were claimed. */
      first: boolean;
      daily: boolean;
      /** Time at which a bot accepts the latest invitation; 0 for none. */
      due: number;
      /** The player's inviter has not received a letter about him yet. */
      isUnknown?: true;
    };
  }
  interface Account {
    /** Account and world of the player who invited this one. */
    invitedBy?: { account: number; world: number };
  }
}

const MINUTE = 60_000;
const LETTER = 119;
const TAKEN = '奖励已领取';
const NOT_YET = '还不能领取';
/** Bots: first purchase in yuan, later purchases, and their probability. */
const [FIRST_PURCHASE, PURCHASES, CHANCE] = [6, [6, 12, 30], 0.15];
const MOST_FRIENDS = 100;

const NOTHING = { inviteDuration: 0, maxDayShare: 0, dayShare: [], firstInvite: [], rebateRate: 0, maxWelfare: 0 };
const baseOf = ({ tables }: Context): InviteBase => tables.InviteBaseConfig ?? NOTHING;

function tell(context: Context): void {
  const { shares, first, daily } = context.player.invite;
  const { rebateRate, maxWelfare } = baseOf(context);
  context.push('inviteInfo', {
    totalInvite: { totalCount: shares.total, dayCount: shares.today, record: shares.rewarded },
    rebateData: { rebateRate, maxWelfare },
    first,
    dailyReward: daily,
  });
}

/** Adds an invited friend. Returns false if he was added before, or if there are too many. */
function join(context: Context, friend: Player, spent = 0): boolean {
  const { friends } = context.player.invite;
  if (friends.length >= MOST_FRIENDS || friends.some(({ id }) => id === friend.id)) return false;
  friends.push({ id: friend.id, spent });
  tell(context);
  return true;
}

const announce = (context: Context, friend: Player): void =>
  sendLetter(context, { templateId: LETTER, params: [friend.name || '无名修士'] });

/** A bot accepts the player's invitation. */
function follow(context: Context, spent: number): void {
  const friend = follower(context);
  if (friend && join(context, friend, spent)) announce(context, friend);
}

function spend(context: Context, id: string, yuan: number): void {
  const friend = context.player.invite.friends.find((one) => one.id === id);
  if (friend) friend.spent = Math.min(mostSpent(baseOf(context)), friend.spent + yuan);
}

/** A bot that has not been invited yet. */
function follower({ server, player, random }: Context): Player | undefined {
  const known = new Set(player.invite.friends.map(({ id }) => id));
  const people = peopleOf(server, server.worldOf(player)).filter(({ id }) => !known.has(id));
  return people[Math.floor(random() * people.length)]?.record;
}

/** The player who invited this one; undefined for none. */
function hostOf({ server, player }: Context): Player | undefined {
  const from = server.accounts.get(player.account)?.invitedBy;
  const world = from && server.worlds.get(from.world);
  return world && server.playersOf(world).find(({ account }) => account === from.account);
}

/** Sends the player's inviter a letter with the player's name. Hosts send it after the first login. */
function introduce(context: Context): void {
  const host = hostOf(context);
  if (!host || !context.player.invite.isUnknown) return;
  delete context.player.invite.isUnknown;
  announce(context.of(host), context.player);
}

/** A bot accepts the invitation soon. */
function awaitFriend({ player, now, random }: Context): void {
  player.invite.due ||= now + MINUTE * (0.5 + random());
}

const paid = (context: Context, goods: Stack[] | undefined) => ({ rewardInfo: give(context, goods ?? []) });

/** Invitations: invited friends and the rewards for them. */
export const invite: Feature = {
  prepare(player) {
    const shares = { total: 0, today: 0, rewarded: [] };
    player.invite ??= { friends: [], rewarded: [], shares, first: false, daily: false, due: 0 };
  },
  entered(context) {
    tell(context);
    const host = hostOf(context);
    if (host && join(context.of(host), context.player)) context.player.invite.isUnknown = true;
    // Without a name, the letter is sent at the next login.
    else introduce(context);
    if (context.player.name) introduce(context);
  },
  answered(context, name) {
    if ((name === 'hostName' || name === 'rename') && context.player.name) introduce(context);
  },
  newDay(context) {
    const { player, server, random } = context;
    Object.assign(player.invite, { daily: false });
    player.invite.shares.today = 0;
    for (const { id } of player.invite.friends)
      if (!server.players.get(id) && random() < CHANCE)
        spend(context, id, PURCHASES[Math.floor(random() * PURCHASES.length)]);
    tell(context);
    return undefined;
  },
  tick(context) {
    const { invite } = context.player;
    if (!invite.due || context.now < invite.due) return;
    invite.due = 0;
    follow(context, FIRST_PURCHASE);
  },
  bought(context, purchase) {
    const host = purchase.paid > 0 ? hostOf(context) : undefined;
    if (!host) return;
    spend(context.of(host), context.player.id, purchase.paid);
    tell(context.of(host));
  },
  requests: {
    invited({ player }) {
      const { friends, rewarded } = player.invite;
      return {
        inviteCount: friends.length,
        inviteRewardStatus: Object.fromEntries(rewarded.map((index) => [index, 1])),
        inviteRebateList: Object.fromEntries(friends.map(({ id, spent }) => [id, spent])),
      };
    },
    shared(context) {
      const { invite } = context.player;
      const { shares } = invite;
      if (shares.today < baseOf(context).maxDayShare) {
        shares.today++;
        shares.total++;
        awaitFriend(context);
      }
      return { totalCount: shares.total, dayCount: shares.today };
    },
    firstInviteReward(context) {
      const { invite } = context.player;
      if (invite.first || !invite.friends.length) throw new Refusal(invite.first ? TAKEN : NOT_YET);
      invite.first = true;
      return paid(context, baseOf(context).firstInvite);
    },
    /** Clients report no invitations if the operator has switched off the rewards for their total number. */
    dayShareReward(context) {
      const { invite } = context.player;
      if (invite.daily) throw new Refusal(TAKEN);
      invite.daily = true;
      if (!invite.shares.today) awaitFriend(context);
      return { rewards: give(context, baseOf(context).dayShare) };
    },
    inviteReward(context, fields) {
      const { friends, rewarded } = context.player.invite;
      const id = whole(fields.id, 1, friends.length);
      const row = context.row('InviteRewardConfig', id);
      if (!row || rewarded.includes(id)) throw new Refusal(TAKEN);
      rewarded.push(id);
      return paid(context, row.reward);
    },
    shareReward(context, fields) {
      const { shares } = context.player.invite;
      const step = context.row('InviteRewardTotalConfig', whole(fields.id, 1, 1000));
      if (!step || step.count > shares.total) throw new Refusal(NOT_YET);
      if (shares.rewarded.includes(step.id)) throw new Refusal(TAKEN);
      shares.rewarded.push(step.id);
      return paid(context, step.reward);
    },
    allShareRewards(context) {
      const { shares } = context.player.invite;
      const steps = records(context.tables.InviteRewardTotalConfig);
      const due = steps.filter(({ id, count }) => count <= shares.total && !shares.rewarded.includes(id));
      if (!due.length) throw new Refusal(NOT_YET);
      shares.rewarded.push(...due.map(({ id }) => id));
      const goods = due.flatMap(({ reward }) => reward);
      return { ...paid(context, goods), record: shares.rewarded };
    },
    inviteRebate(context, fields) {
      const id = text(fields.userId, 24);
      const friend = context.player.invite.friends.find((one) => one.id === id);
      const count = rebateFor(friend?.spent ?? 0, baseOf(context).rebateRate);
      if (!friend || !count) throw new Refusal(NOT_YET);
      friend.spent = 0;
      return paid(context, [{ id: 1, count }]);
    },
  },
  plain: {
    /** Orders a reward from the host. Authenticated by the session, not by the ids that the client sends. */
    '/wxRewardOrder.do'({ server, now }, { userId, userToken, rewardId }) {
      const account = server.accounts.of(userId, userToken);
      return account
        ? { errcode: 0, order_id: `${now}-${account.id}-${whole(rewardId, 0, 1e9)}` }
        : { errcode: 40_001 };
    },
  },
  gm: {
    /** GM command: adds an invited friend who has spent this number of yuan. */
    friend(context, yuan = '6') {
      follow(context, whole(Number(yuan), 0, 1e6));
    },
  },
};
