import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { FightReply } from './courses';

type Won = RewardInfo & { items: Stack[] };

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The meaning of `enemyid` and `index` depends on the fight type. */
    startFight(fields: { type: number; enemyid: string; index: number }): FightReply;
    /** Claims the rewards of a won fight. The returned id is the player's new progress. */
    claimFightReward(fields: { type: number }): { id: number; rewardInfo: Won };
    towerSweep(fields: { stage: number }): { cleanOutTime: number; rewardInfo: Won };
    chapterReward(fields: { chapter: number }): { rewardInfo: Won };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    BATTLE_TURN_NUM: [round: number];
  }
}
