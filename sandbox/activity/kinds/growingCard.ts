import type { CardLevelRow } from '../../../src/activity/base/tables';
import type { Rows } from '../../../src/core/config/rows';
import { Item } from '../../../src/core/ids';
import type { Context } from '../../core/Context';
import { dayOf } from '../../core/days';
import { Refusal } from '../../core/Feature';
import { curioBonus } from '../../curios';
import { give } from '../../items/counts';
import type { Kind, Run } from '../Kind';
import { runs, tell } from '../runs';

const CARD = 8;
const [KEYS, BOXES] = [1, 2];
/** Curios that improve all cards, as [curio, privilege]. */
const [MORE_KEYS, MORE_EXPERIENCE] = [
  [130_615, 40],
  [130_609, 39],
] as const;

// `score` is the stage, `records` holds the level of each stage, `recordList` the experience, the purchases the keys received, and `extra`
// the last day for which they were given.

const cardsOf = (context: Context): Run[] => runs(context).filter(({ row }) => row.activityType === CARD);

const levelsOf = ({ context, row }: Run, stage: number): Rows<CardLevelRow> =>
  context.row('Activity8Config', row.id)?.[stage] ?? {};

/** Bonuses of the player's stages at their current levels, including those of his curios. */
const held = (run: Run): (CardLevelRow & { stage: number })[] =>
  Object.entries(run.progress.records).map(([key, level]) => {
    const stage = Number(key);
    const row = levelsOf(run, stage)[level]!;
    const count = row.count + (stage === KEYS ? curioBonus(run.context, ...MORE_KEYS) : 0);
    const more = stage === BOXES ? Math.round(curioBonus(run.context, ...MORE_EXPERIENCE) / 100) : 0;
    return { ...row, stage, count, rate: Math.round(row.rate * (100 + more)) / 100 };
  });

function isOnSale({ context, row, progress: { score: stage, records } }: Run, shopId: number): boolean {
  const rows = context.row('Activity8TypeConfig', row.id);
  return !records[stage] && rows?.[stage]?.rechargeId === shopId;
}

/** The stages must be bought in order. */
export const isStageOnSale = (context: Context, shopId: number): boolean =>
  cardsOf(context).some((run) => isOnSale(run, shopId));

/** Additional experience from boxes in percent. */
export const cardRate = (context: Context): number =>
  cardsOf(context)
    .flatMap(held)
    .reduce((sum, { rate }) => sum + rate, 0);

/** Counts opened boxes. */
export function countBoxes(context: Context, count: number): void {
  for (const run of cardsOf(context)) {
    run.progress.record += count;
    tell(run);
  }
}

function upgrade(run: Run): undefined {
  const { progress } = run;
  const { score: stage, record: points, records: levels } = progress;
  const next = levels[stage] ? levelsOf(run, stage)[levels[stage] + 1] : undefined;
  if (!next || next.consume > points) throw new Refusal('尚未达到要求');
  levels[stage] = next.level;
  const isFull = !levelsOf(run, stage)[next.level + 1];
  if (isFull && Object.keys(levelsOf(run, stage + 1)).length) Object.assign(progress, { score: stage + 1, record: 0 });
}

/** A card that is bought in stages. Its rewards grow with the number of opened boxes. */
export const growingCard: Kind = {
  type: CARD,
  start: ({ context }) => ({ score: 1, extra: { day: dayOf(context.now) } }),
  operate: { 0: upgrade },
  bought(run, { shopId }) {
    if (!isOnSale(run, shopId)) return false;
    run.progress.records[run.progress.score] = 1;
    return true;
  },
  /** Also gives the keys of the days on which the player was away. */
  newDay(run) {
    const { buyRecords, extra } = run.progress;
    const today = dayOf(run.context.now);
    const days = extra ? today - extra.day : 1;
    run.progress.extra = { day: today };
    for (const { stage, count: each } of held(run)) {
      const count = days * each;
      buyRecords[stage] = (buyRecords[stage] ?? 0) + count;
      if (count) give(run.context, [{ id: Item.BoxKey, count }]);
    }
  },
};
