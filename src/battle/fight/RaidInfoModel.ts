import { MessageCenter } from '../../core/bus/MessageCenter';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import { openWindow, type Stack, windowOf } from '../../ui/neighbours';
import type { FightRecord } from '../record/types';
import { FightType } from './kinds';

interface RaidInfo {
  chapterInfo?: { id: number; rewardChapter?: number };
  swordCount?: number;
  demonBossInfo?: { stage: number; cleanOutTime?: number };
}

/** What the answer to a fight carries beside the fight itself. */
export interface FightReply {
  fightResult?: FightRecord;
  id?: number;
  [more: string]: unknown;
}

const CHAPTERS_DONE = 1;

/** How far the player has come in the fights that are his alone. */
export class RaidInfoModel extends BaseSystem {
  private info: RaidInfo = {};
  /** Kind of fight → what follows it. Features add their own. */
  readonly ends = new Map<FightType, (win: boolean, reply: FightReply) => void>([
    [FightType.Chapter, (win) => this.won(FightType.Chapter, win)],
    [FightType.DemonBoss, (win) => this.won(FightType.DemonBoss, win)],
  ]);

  initData(info: RaidInfo): void {
    this.info = info;
  }

  getChapterInfo(): { id: number; rewardChapter?: number } {
    return this.info.chapterInfo ?? { id: 0 };
  }

  getDemonBossInfo(): { stage: number; cleanOutTime?: number } | undefined {
    return this.info.demonBossInfo;
  }

  sendStartFight(type: FightType, enemyid = '', index = 0): void {
    this.Rpc(RequestId.startFight, { type, enemyid, index }, (reply: FightReply) => {
      if (!reply.fightResult) return;
      GameModules.RaidModel.doBattleAction(reply.fightResult, (win) => {
        const end = this.ends.get(type);
        if (end) end(win, reply);
        else this.showEnd(win);
      });
    });
  }

  sendChapterBattle(): void {
    this.sendStartFight(FightType.Chapter);
  }

  private showEnd(win: boolean, rewards: Stack[] = []): void {
    const field = windowOf('BattleWin');
    const closeCallBack = () => field && GameModules.ViewManager.close(field);
    openWindow('BattleSettlementView', win, rewards, { closeCallBack });
  }

  /** The reward of a won fight is fetched; a lost one ends at once. */
  private won(type: FightType, win: boolean): void {
    if (win) this.sendClaimFightReward(type);
    else this.showEnd(false);
  }

  sendClaimFightReward(type: FightType): void {
    const claimed = ({ id, rewardInfo }: { id: number; rewardInfo: { items: Stack[] } }) => {
      if (type === FightType.Chapter) {
        this.info.chapterInfo = { ...this.getChapterInfo(), id };
        MessageCenter.ins().dispatch('CHAPTER_INFO_UPDATE');
        GameModules.UnlockSystem.sendConditionSystems(CHAPTERS_DONE);
      } else if (this.info.demonBossInfo) {
        this.info.demonBossInfo.stage = id;
        MessageCenter.ins().dispatch('DEMON_BOSS_UPDATE');
      }
      this.showEnd(true, rewardInfo.items);
    };
    // A refused claim must not keep the player on the field.
    this.Rpc(RequestId.claimFightReward, { type }, claimed, () => this.showEnd(true));
  }

  /** The reward for all levels of a chapter. */
  sendClaimChapterReward(chapter: number): void {
    this.Rpc(RequestId.chapterReward, { chapter }, ({ rewardInfo }: { rewardInfo: { items: Stack[] } }) => {
      this.info.chapterInfo = { ...this.getChapterInfo(), rewardChapter: chapter };
      MessageCenter.ins().dispatch('CHAPTER_INFO_UPDATE');
      openWindow('GetRewardView', null, rewardInfo.items);
    });
  }
}
