import { FightType } from '../../../src/battle/fight/fightTypes';
import { POINTS, WARM_UP, type WarmUpStep, waitingSteps } from '../../../src/modes/dungeon/warmUp/rules';
import type { Stack } from '../../items/counts';
import { orRefuse } from '../claims';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';

/** Claims all available rewards. */
function takeOpen({ context, row, progress }: Run): Stack[] {
  const steps: WarmUpStep[] = waitingSteps(
    context.row('Activity53Config', row.id),
    progress.score,
    progress.recordList,
  );
  progress.recordList.push(...steps.map(({ point }) => point));
  return steps.map(({ taskMaterial }) => taskMaterial);
}

/** Runs before the dungeon's second floor opens: defeated monsters give points, and points give useful items for that floor. */
export const dungeonWarmUp: Kind = {
  type: WARM_UP,
  answered({ progress }, name, reply) {
    if (name !== 'dungeonFinishFight' || reply.won !== FightType.DungeonMonster) return false;
    progress.score += POINTS;
    return true;
  },
  operate: {
    0: (run) => orRefuse(takeOpen(run)),
  },
  over: (run) => sendLeftovers(run, '地宫预热', takeOpen(run)),
};
