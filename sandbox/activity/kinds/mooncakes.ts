import { hasSide, PassRewardType } from '../../../src/activity/base/passes/rules';
import { isKnown, MOONCAKES, mooncakePassOf, REVEALS, Step, withStyle } from '../../../src/activity/mooncakes/rules';
import { Refusal } from '../../core/Feature';
import type { Stack } from '../../items/counts';
import { styleToday } from '../../mooncakes/styles';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';
import { passEnd, passModules } from '../passes';

const passOf = ({ context, row }: Run) => mooncakePassOf(context.tables, row.id);
const festivalOf = ({ context, row }: Run) => context.row('Activity51Config', row.id)!;

/** Reveals the formula of a style if the player has purchased it. Gives the reward for the first one, as a correct guess does. */
function reveal(run: Run, id: number): readonly Stack[] {
  const { progress } = run;
  const { styleId, firstReward } = styleToday(run, id);
  const used = progress.records[REVEALS] ?? 0;
  if (!hasSide(passOf(run)!, progress, PassRewardType.Top) || used >= festivalOf(run).quickUnlockTimes)
    throw new Refusal('没有揭秘次数');
  if (isKnown(progress.record, styleId)) throw new Refusal('已经知道配方');
  progress.records[REVEALS] = used + 1;
  progress.record = withStyle(progress.record, styleId);
  return firstReward;
}

/** Mooncakes or sweet dumplings. They are made in `sandbox/mooncakes`; this file contains the general part of the activity. */
export const mooncakes: Kind = {
  type: MOONCAKES,
  start: () => ({ extra: { list: [] } }),
  ...passEnd(passOf),
  operate: { ...passModules(passOf), [Step.Reveal]: reveal },
  tasks: (run) => Object.keys(passOf(run)?.scores ?? {}).map(Number),
  finds: (run, boxes) => findsIn(run, boxes, festivalOf(run).finds),
};
