import type { ActivityRecord } from '../../src/activity/base/BaseActivityData';
import type { ActivityRow, CardLevelRow } from '../../src/activity/base/tables';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { give } from '../items';

declare module '../core/records' {
  interface Player {
    /** The privilege card that grows: its stage, what counts towards the next level, and the level and keys of each stage. */
    growingCard: { stage: number; points: number; levels: Record<number, number>; keys: Record<number, number> };
  }
}

const CARD = 8;
const KEY = 4;
const MOST_ID = 2 ** 31;

const cardId = ({ tables }: Context): number | undefined =>
  Object.values<ActivityRow>(tables.ActivityConfig ?? {}).find(({ activityType }) => activityType === CARD)?.id;

const levelsOf = (context: Context, stage: number): Record<number, CardLevelRow> =>
  context.row<Record<number, Record<number, CardLevelRow>>>('Activity8Config', cardId(context) ?? 0)?.[stage] ?? {};

/** The levels at which the player holds the stages. */
const held = (context: Context): CardLevelRow[] =>
  Object.entries(context.player.growingCard.levels).map(([stage, level]) => levelsOf(context, Number(stage))[level]);

function recordOf(context: Context): ActivityRecord {
  const { stage, points, levels, keys } = context.player.growingCard;
  return { id: cardId(context)!, score: stage, record: points, records: levels, buyRecords: keys };
}

const tell = (context: Context): void => context.push('activity', { data: recordOf(context) });

/** The stage whose card is on sale now. */
function stageOnSale(context: Context, shopId: number): number | undefined {
  const { stage, levels } = context.player.growingCard;
  const rows = context.row<Record<number, { rechargeId: number }>>('Activity8TypeConfig', cardId(context) ?? 0);
  return !levels[stage] && rows?.[stage]?.rechargeId === shopId ? stage : undefined;
}

export const isStageOnSale = (context: Context, shopId: number): boolean => stageOnSale(context, shopId) !== undefined;

/** Who buys a stage has its first level. */
export function activateStage(context: Context, shopId: number): void {
  const stage = stageOnSale(context, shopId);
  if (stage === undefined) return;
  context.player.growingCard.levels[stage] = 1;
  tell(context);
}

/** How much more experience boxes bring, in percent. */
export const cardRate = (context: Context): number => held(context).reduce((sum, { rate }) => sum + rate, 0);

/** Every opened box counts. */
export function countBoxes(context: Context, count: number): void {
  if (cardId(context) === undefined) return;
  context.player.growingCard.points += count;
  tell(context);
}

function upgrade(context: Context): void {
  const { growingCard } = context.player;
  const { stage, points, levels } = growingCard;
  const next = levels[stage] ? levelsOf(context, stage)[levels[stage] + 1] : undefined;
  if (!next || next.consume > points) throw new Refusal('尚未达到要求');
  levels[stage] = next.level;
  const isFull = !levelsOf(context, stage)[next.level + 1];
  if (isFull && Object.keys(levelsOf(context, stage + 1)).length)
    Object.assign(growingCard, { stage: stage + 1, points: 0 });
  tell(context);
}

/** Activities. So far there is one: a privilege card that grows with the boxes that a player opens. */
export const activity: Feature = {
  prepare(player) {
    player.growingCard ??= { stage: 1, points: 0, levels: {}, keys: {} };
  },
  entered(context) {
    if (cardId(context) !== undefined) context.push('activities', { list: [recordOf(context)] });
  },
  newDay(context) {
    const { levels, keys } = context.player.growingCard;
    for (const [stage, level] of Object.entries(levels)) {
      const { count } = levelsOf(context, Number(stage))[level];
      if (!count) continue;
      keys[Number(stage)] = (keys[Number(stage)] ?? 0) + count;
      give(context, [{ id: KEY, count }]);
    }
    if (held(context).length) tell(context);
    return {};
  },
  requests: {
    activityOperate(context, { id }) {
      if (whole(id, 1, MOST_ID) !== cardId(context)) throw new Refusal('活动未开启');
      upgrade(context);
      return {};
    },
  },
};
