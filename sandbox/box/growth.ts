import { Item } from '../../src/core/ids';
import type { LevelGrown, StageGrown } from '../../src/main/box/messages';
import { countAdvert } from '../adverts';
import type { Context } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { amount } from '../core/fields';
import { take } from '../items/counts';
import { stageTasksDone } from '../tasks';

type Growth = 'level' | 'tier';
type Grown = LevelGrown & StageGrown;

declare module '../../src/core/config/rows' {
  interface TableColumns {
    /** Duration of the upgrade in seconds. */
    'sandbox/box/growth': { BoxConfig: Rows<{ upTime?: number }>; BoxTierConfig: Rows<{ upTime?: number }> };
  }
}

/** Seconds by which one talisman shortens the upgrade. */
const SKIPPED = 300;
const SKIP_ADVERT = 3;

/** Level and stage grow in the same way: the player pays for single steps, then waits for the upgrade. */
const WAYS = {
  level: { steps: 'exp', end: 'upgradeFinishTime', table: 'BoxConfig', item: Item.Gold },
  tier: { steps: 'tierExp', end: 'tierUpTime', table: 'BoxTierConfig', item: Item.Jade },
} as const;

const answer = ({ player: { box } }: Context): Grown => {
  const { level, exp, upgradeFinishTime, tier, tierExp, tierUpTime } = box;
  return { result: 0, level, exp, upgradeFinishTime, tier, tierExp, tierUpTime };
};

function grow(context: Context, kind: Growth): Grown {
  const { player, now, row } = context;
  const { steps, end, table, item } = WAYS[kind];
  const { box } = player;
  const stage = row(table, box[kind]);
  if (box[end] || !stage || !row(table, box[kind] + 1)) throw new Refusal('现在不能提升');
  const costs = 'tierUpCost' in stage ? stage.tierUpCost : stage.levelUpCost;
  if ('task' in stage && !stageTasksDone(context, stage.task ?? [])) throw new Refusal('条件未达成');
  take(context, [{ id: item, count: costs[box[steps]] }]);
  box[steps]++;
  if (box[steps] >= costs.length) box[end] = Math.ceil(now / 1000) + (stage.upTime ?? 0);
  return answer(context);
}

/** Completes an upgrade whose waiting time is over. */
function ripen(context: Context, kind: Growth): Grown {
  const { box } = context.player;
  const { steps, end } = WAYS[kind];
  if (box[end] && box[end] * 1000 <= context.now) {
    box[kind]++;
    box[steps] = box[end] = 0;
  }
  return answer(context);
}

/** Talismans or an advert shorten the wait. */
function skip(context: Context, { kind, count, advert }: Fields): Grown {
  const way = kind === 'tier' ? 'tier' : 'level';
  const { box } = context.player;
  const { end } = WAYS[way];
  const left = box[end] - context.now / 1000;
  if (left <= 0) throw new Refusal('不需要加速');
  if (advert) box[end] -= countAdvert(context, SKIP_ADVERT).rewardTime ?? 0;
  else {
    // Time has passed since the player chose the number, and a guild member may have helped.
    const spent = Math.min(amount(count), Math.ceil(left / SKIPPED));
    take(context, [{ id: Item.Haste, count: spent }]);
    box[end] -= spent * SKIPPED;
  }
  return ripen(context, way);
}

export const NEW_GROWTH = { level: 1, exp: 0, upgradeFinishTime: 0, tier: 1, tierExp: 0, tierUpTime: 0 };

export const growthRequests = {
  boxLevelUp: (context: Context) => grow(context, 'level'),
  boxStageUp: (context: Context) => grow(context, 'tier'),
  boxUpgradeCheck: (context: Context) => ripen(context, 'level'),
  boxStageCheck: (context: Context) => ripen(context, 'tier'),
  boxSkip: skip,
};
