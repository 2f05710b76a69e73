import { records } from '../../src/core/config/rows';
import type { Feature } from '../core/Feature';
import { whole } from '../core/fields';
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
    /** Factor for the attributes of his stage, set by the GM command `stage`. */
    might?: number;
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
  attributes(context) {
    const { might = 1 } = context.player;
    const attributes = Object.entries(stageOf(context)?.attr ?? {});
    return Object.fromEntries(attributes.map(([id, value]) => [id, value * might]));
  },
  tasks: (context) => ({ [TaskList.Ascent]: stageOf(context)?.taskGroup ?? [] }),
  measures: { 9: ({ player }) => player.role.stage },
  gm: {
    /** Raises the character to a stage, which the client learns at its next login, and multiplies the attributes that it gives in fights. */
    stage({ player, tables }, stage, might = '1') {
      player.role.stage = player.role.rewardedStage = whole(Number(stage), 1, records(tables.RoleStageConfig).length);
      player.might = whole(Number(might), 1, 1_000_000);
    },
  },
  requests: {
    stageUpgrade: ascend,
    kungfuSwitch: switchKungfu,
    kungfuSkillSequence: reorder,
    kungfuSkillUpgrade: upgradeSkill,
    resetKungfuSkill: resetSkills,
  },
};
