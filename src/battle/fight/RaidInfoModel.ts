import { dispatch } from '../../core/bus/MessageCenter';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups';
import { type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import type { FightRecord } from '../record/types';
import type { FightReply } from './courses';
import { FightType, kindOfFight } from './fightKinds';

export interface RaidInfo {
  /** Next stage, and last chapter whose reward was claimed. */
  chapterInfo: { id: number; rewardChapter: number };
  /** Fights of today against the boss of the sword paradise. */
  swordCount: number;
  /** Highest completed floor of the tower, and number of sweeps today. */
  demonBossInfo: { stage: number; cleanOutTime: number };
}

const CHAPTERS_DONE = 1;

/** The player's progress in the chapters, and the start of fights. */
export class RaidInfoModel extends BaseSystem {
  private info: RaidInfo = {
    chapterInfo: { id: 0, rewardChapter: 0 },
    swordCount: 0,
    demonBossInfo: { stage: 0, cleanOutTime: 0 },
  };

  initData(info: RaidInfo): void {
    this.info = info;
  }

  getChapterInfo(): RaidInfo['chapterInfo'] {
    return this.info.chapterInfo;
  }

  setChapter(id = this.getChapterInfo().id): void {
    this.info.chapterInfo.id = id;
  }

  getDemonBossInfo(): RaidInfo['demonBossInfo'] {
    return this.info.demonBossInfo;
  }

  setDemonBossCleanOutTime(count: number): void {
    this.info.demonBossInfo.cleanOutTime = count;
  }

  getSwordCount(): number {
    return this.info.swordCount;
  }

  setSwordCount(count: number): void {
    this.info.swordCount = count;
    dispatch('SWORD_BOSS_UPDATE');
  }

  /** Requests today's damage ranking of the sword paradise boss. */
  sendSwordRankInfo(): void {
    this.ask(RequestId.swordRank, {}, {}, (ranking) => dispatch('SWORD_BOSS_RANK_UPDATE', ranking));
  }

  // ---- fights

  /**
   * Requests a fight from the server and shows it. `begins` is called just before, so that windows can close; it is not called if the fight
   * is refused. `failed` is called if there is no answer, or one without a result.
   */
  sendStartFight(type: FightType, enemyid = '', index = 0, begins?: () => void, failed?: () => void): void {
    const answered = (reply: FightReply): void => {
      begins?.();
      this.show(type, enemyid, reply);
    };
    this.askOnce(RequestId.startFight, { type, enemyid, index }, null, answered, failed);
  }

  sendChapterBattle(begins?: () => void): void {
    this.sendStartFight(FightType.Chapter, '', 0, begins);
  }

  private show(type: FightType, enemy: string, reply: FightReply): void {
    const { course, unfought } = kindOfFight(type);
    const { fightResult: record } = reply;
    if (!course) console.warn(`未知战斗类型：${type}`);
    else if (record) {
      const end = course({ type, enemy, reply, record });
      if (end) GameModules.RaidModel.showCountedFight(record, end);
    } else unfought?.(reply);
  }

  /** Ends a fight: claims the reward of a victory, or only reports a defeat. `closed` runs when the player closes the result window. */
  end(type: FightType, win: boolean, fightResult: FightRecord, closed?: () => void): void {
    const settle = (rewards?: Stack[]) =>
      openWindow('BattleSettlementView', win, rewards, { fightResult, closeCallBack: closed });
    if (win) this.sendClaimFightReward(type, settle);
    else settle();
  }

  /** If the claim is refused, show the result without rewards, so that the player is not stuck. */
  sendClaimFightReward(type: FightType, settle: (rewards?: Stack[]) => void): void {
    const claimed = ({ id, rewardInfo }: { id: number; rewardInfo: RewardInfo }) => {
      if (type === FightType.Chapter) {
        this.setChapter(id);
        dispatch('CHAPTER_INFO_UPDATE');
        GameModules.UnlockSystem.sendConditionSystems(CHAPTERS_DONE);
      } else {
        this.info.demonBossInfo.stage = id;
        dispatch('DEMON_BOSS_UPDATE');
      }
      settle(rewardList(rewardInfo));
    };
    this.ask(RequestId.claimFightReward, { type }, {}, claimed, () => settle());
  }

  /** Claims the rewards of the highest completed floor of the tower without a fight. */
  sendCleanOutDemonBoss(stage: number): void {
    this.askOnce(RequestId.towerSweep, { stage }, {}, (reply) => {
      this.setDemonBossCleanOutTime(reply.cleanOutTime);
      dispatch('DEMON_BOSS_UPDATE');
      GetRewardView.Open(reply.rewardInfo);
    });
  }

  /** The reward for all levels of a chapter. */
  sendClaimChapterReward(chapter: number): void {
    this.askOnce(RequestId.chapterReward, { chapter }, {}, ({ rewardInfo }) => {
      this.info.chapterInfo.rewardChapter = chapter;
      dispatch('CHAPTER_INFO_UPDATE');
      GetRewardView.Open(rewardInfo);
    });
  }
}
