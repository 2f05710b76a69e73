/*
 * Compares a player's progress with the tiers of a fund and pays the free and the purchased side
 * of the tiers reached. Progress is either read from the player at the moment of a claim or, for
 * kinds without such a measure, counted in `score` from the replies to requests. `progress.record`
 * selects the fund's row and its tiers, and `records` holds the sides already claimed per tier.
 * Claims and the letters after the end share `takeOpen`, which marks what it returns.
 */
import { FUND, FundKind, type FundRow, openTiers } from '../../../src/activity/funds/rules';
import { Side } from '../../../src/activity/privileges/rules';
import { records as rowsOf } from '../../../src/core/config/rows';
import { Item } from '../../../src/core/ids';
import type { RequestName } from '../../../src/net/protocol/messages';
import type { Context } from '../../core/Context';
import type { Reply } from '../../core/Feature';
import type { Stack } from '../../items/counts';
import { boughtOnce, orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';
import { takesPart } from '../runs';

const measures: { readonly [kind in FundKind]?: (context: Context) => number } = {
  [FundKind.Level]: ({ player }) => player.level,
  [FundKind.Chapter]: ({ player }) => player.chapters.id,
  [FundKind.BoxLevel]: ({ player }) => player.box.level,
};

/** Requests that give points for a fund with its own counter. */
const points: { readonly [kind in FundKind]?: (name: RequestName, reply: Reply) => number } = {
  // Only points handed out by task rewards count; stacks of 10 and 20 points in one reply add 30.
  [FundKind.DailyPoints](name, { rewardInfo }) {
    const stacks: readonly Stack[] = (name === 'taskReward' && rewardInfo?.items) || [];
    return stacks.reduce((sum, { id, count }) => sum + (id === Item.ActivityPoints ? count : 0), 0);
  },
  // A reply with a truthy `result` gives no point.
  [FundKind.Bosses]: (name, { result }) => Number(name === 'summonBoss' && !result),
  [FundKind.Plants]: (name, { result }) => Number(name === 'landPlant' && !result),
};

const rowOf = ({ context, row, progress }: Run): FundRow | undefined =>
  context.row('Activity1TypeConfig', row.id)?.[progress.record];

function takeOpen(run: Run): Stack[] {
  const { context, row, progress } = run;
  const kind = rowOf(run)?.type;
  if (!kind) return [];
  const stages = context.row('Activity1Config', row.id);
  const { records, score, recordList } = progress;
  // A non-empty `recordList` counts as purchased. A measure wins over `score`, even when it is 0.
  const state = { now: measures[kind]?.(context) ?? score, records, isBought: recordList.length > 0 };
  return openTiers(rowsOf(stages?.[progress.record]), state).flatMap(({ tier, sides }) =>
    sides.flatMap((side) => {
      // Each side is a bit, so claiming the second one keeps the mark of the first.
      records[tier.param] = (records[tier.param] ?? 0) | side;
      return side === Side.Free ? tier.rewards : tier.eRewards;
    }),
  );
}

/** Sends unclaimed rewards by mail. */
const sendRest = (run: Run): void => {
  if (takesPart(run)) sendLeftovers(run, '成长基金', takeOpen(run));
};

/** Rewards for the player's progress, with additional ones after he purchases the fund. */
export const growthFunds: Kind = {
  type: FUND,
  start: () => ({ record: 1 }),
  operate: {
    0: (run) => orRefuse(takeOpen(run)),
  },
  bought: boughtOnce((run) => rowOf(run)?.rechargeId),
  answered(run, name, reply) {
    const kind = rowOf(run)?.type;
    const added = (kind && points[kind]?.(name, reply)) || 0;
    run.progress.score += added;
    return added > 0;
  },
  over: sendRest,
  /** A payment can complete after the end. */
  ended: sendRest,
};
