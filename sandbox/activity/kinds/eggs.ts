import { EGGS, type EggBase, Step } from '../../../src/activity/eggs/rows';
import { hasRare, LEVEL, RARE, rareRate, sharesOf, smashCost } from '../../../src/activity/eggs/rules';
import { records } from '../../../src/core/config/rows';
import type { Context } from '../../core/Context';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { countOf, give, take } from '../../items/counts';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';

const [NEST, ALL] = [9, 10_000];

const baseOf = ({ tables }: Context): EggBase => tables.Activity38BaseConfig!;

/** Lays a nest of eggs with the probabilities shown to the player. `rare` is the current probability of a rare egg. */
export function layNest(random: () => number, { showRate }: EggBase, rare: number): number[] {
  const rates = Object.entries(showRate);
  const nest = Array.from({ length: NEST }, () => Number(pick(random, rates, ([, rate]) => rate)[0]));
  if (random() * ALL < rare) nest[Math.floor(random() * NEST)] = RARE;
  return nest;
}

/** Lays a new nest. The probability of a rare egg is reset after one appeared. */
function lay({ context, progress }: Pick<Run, 'context' | 'progress'>): void {
  const level = progress.records[LEVEL] ?? 1;
  progress.recordList = layNest(context.random, baseOf(context), rareRate(context.tables, level));
  progress.records[LEVEL] = hasRare(progress.recordList) ? 1 : level + 1;
}

/** Picks the next egg with the probabilities shown on the eggs. */
export const pickEgg = (random: () => number, { drawWeight }: EggBase, nest: readonly number[]): number =>
  pick(random, [...sharesOf(drawWeight, nest)], ([, share]) => share)[0];

/** Any pet of the quality of its egg. */
function hatch({ tables, random }: Context, quality: number): number {
  const pets = records(tables.PetConfig);
  return pick(
    random,
    pets.filter((pet) => pet.quality === quality && pet.type > 0),
  )!.id;
}

function smash(run: Run): undefined {
  const { context, row, progress } = run;
  const base = baseOf(context);
  const cost = smashCost(base, progress.recordList, ({ id, count }) => countOf(context, id) >= count);
  if (!cost) throw new Refusal('灵蛋已经全部敲开');
  take(context, [cost]);
  const slot = pickEgg(context.random, base, progress.recordList);
  const pet = hatch(context, progress.recordList[slot]);
  progress.recordList[slot] = pet;
  context.push('eggsSummon', { id: row.id, slot, rewardInfo: give(context, [{ id: pet, count: 1 }]) });
}

function refresh(run: Run): undefined {
  const { context, row, progress } = run;
  if (progress.record) take(context, [baseOf(context).refreshCost]);
  progress.record++;
  lay(run);
  context.push('eggsRefresh', { id: row.id });
}

/** Eggs that contain pets. The first new nest of a day is free. Unused hammers are kept for the next run. */
export const eggs: Kind = {
  type: EGGS,
  start(run) {
    lay(run);
    return {};
  },
  operate: { [Step.Smash]: smash, [Step.Refresh]: refresh },
  finds: (run, boxes) => findsIn(run, boxes, baseOf(run.context).finds),
  newDay({ progress }) {
    progress.record = 0;
  },
};
