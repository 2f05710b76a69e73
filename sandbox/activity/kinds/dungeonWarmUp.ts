import { FightType } from '../../../src/battle/fight/fightKinds';
import { POINTS, WARM_UP, type WarmUpStep, waitingSteps } from '../../../src/modes/dungeon/warmUp/rules';
import { Refusal } from '../../core/Feature';
import type { Kind, Run } from '../Kind';
import { sendLeftovers } from '../leftovers';

const open = ({ context, row, progress }: Run): WarmUpStep[] =>
  waitingSteps(context.row('Activity53Config', row.id), progress.score, progress.recordList);

/** Runs before the dungeon's second floor opens: defeated monsters give points, and points give useful items for that floor. */
export const dungeonWarmUp: Kind = {
  type: WARM_UP,
  answered({ progress }, name, reply) {
    if (name !== 'dungeonFinishFight' || reply.won !== FightType.DungeonMonster) return false;
    progress.score += POINTS;
    return true;
  },
  operate: {
    /** Claims all available rewards. */
    0(run) {
      const steps = open(run);
      if (!steps.length) throw new Refusal('暂时无法领取');
      run.progress.recordList.push(...steps.map(({ point }) => point));
      return steps.map(({ taskMaterial }) => taskMaterial);
    },
  },
  over: (run) =>
    sendLeftovers(
      run,
      '秘境预热',
      open(run).map(({ taskMaterial }) => taskMaterial),
    ),
};
