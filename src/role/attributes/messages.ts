import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { KungfuInfo, RoleInfo } from './RoleModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** 0: success. 1: failure. */
    stageUpgrade(fields: { stage: number; items: readonly Stack[] }): {
      result: number;
      stage: number;
      stageFailedTime: number;
      rewardInfo: RewardInfo;
    };
    /** `price` is the id of the item with which the player pays, if he had a choice. */
    kungfuSwitch(fields: {
      kungfuId: number;
      gender: number;
      price?: number;
    }): Pick<RoleInfo, 'kungfuId' | 'subJob' | 'kungfus'>;
    /** Moves a skill to another position. The new order is sent as a push. */
    kungfuSkillSequence(fields: { id: number; skill: number; place: number }): object;
    kungfuSkillUpgrade(fields: { id: number; skill: number }): KungfuInfo;
    resetKungfuSkill(fields: { id: number }): KungfuInfo;
  }
  interface Pushes {
    kungfuSequence: { id: number; sequence: number[] };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The sources whose attributes have changed; empty if all may have changed. */
    ATTR_CHANGE: number[];
    MAINPANEL_POWER_REFRESH: [power: number];
  }
}
