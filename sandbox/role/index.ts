import type { Feature } from '../core/Feature';
import { TaskList } from '../tasks';
import { ascend, stageOf } from './ascent';
import { type Kungfu, learn, reorder, resetSkills, switchKungfu, upgradeSkill } from './kungfu';

declare module '../core/records' {
  interface Player {
    role: {
      /** Kung-fu type (way of fighting); 0 before the character is created. */
      kungfuId: number;
      subJob: number;
      /** Stage, and number of failed attempts at the next one. */
      stage: number;
      stageFailedTime: number;
      rewardedStage: number;
      kungfus: Record<number, Kungfu>;
    };
  }
}

const NEW_ROLE = { kungfuId: 0, subJob: 0, stage: 1, stageFailedTime: 0, rewardedStage: 1 };

/** The player's character: kung-fu, skills and stage. */
export const role: Feature = {
  prepare(player) {
    player.role = Object.assign({ ...NEW_ROLE, kungfus: {} }, player.role);
  },
  record(context) {
    const { role } = context.player;
    if (role.kungfuId) learn(context, role.kungfuId);
    return { roleInfo: role };
  },
  looks: ({ role: { kungfuId, subJob, stage } }) => ({ kungfuId, subJob, stage }),
  attributes: (context) => stageOf(context)?.attr ?? {},
  tasks: (context) => ({ [TaskList.Ascent]: stageOf(context)?.taskGroup ?? [] }),
  measures: { 9: ({ player }) => player.role.stage },
  requests: {
    stageUpgrade: ascend,
    kungfuSwitch: switchKungfu,
    kungfuSkillSequence: reorder,
    kungfuSkillUpgrade: upgradeSkill,
    resetKungfuSkill: resetSkills,
  },
};
