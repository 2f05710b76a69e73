/*
 * Runs the ladder of the audition and keeps its latest state and log for the views. Replies and
 * pushes write to the same two fields and then send an event, so views read the fields again
 * instead of receiving the data. A fight leads from `sendStartFight` to `BattleEnd`, directly if a
 * robot was beaten easily and otherwise after the fight has been shown. After a win, the new
 * ladder is stored without a redraw, which is left to the climbing animation once the result
 * window closes.
 */
import { dressRobot, sidesOf } from '../../../battle/fight/courses';
import type { FightType } from '../../../battle/fight/fightKinds';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { RequestId } from '../../../net/protocol/messages';
import { isPlayer } from '../../../ui/people/look';
import { GetRewardView } from '../../../ui/popups';
import { openWindow } from '../../../ui/windows';
import type { ChallengeInfo, LadderLog } from '../../base/ladder';
import { isEasyWin, robotAt } from '../../base/rules';
import type { AuditionFight } from '../messages';
import { robotShow, TopArenaSeason } from '../TopArenaSeason';

const TICKET = 180;
const LADDER_CHANGED = 30036504; // 对手的名次刚刚变了，请重新选择
const { TOP_COMBAT_MAIN_VIEW_UPDATE, TOP_COMBAT_LOG_VIEW_UPDATE } = MessageDef;

/** Robots have the same name and level in the log as on the stairs. */
const named = (log: LadderLog): LadderLog => (isPlayer(log.dbid) ? log : { ...log, ...robotShow(Number(log.dbid)) });

/** The audition: a ladder on which the players fight for ranks. */
export abstract class TopArenaAudition extends TopArenaSeason {
  protected challengeInfo: ChallengeInfo | undefined;
  protected logInfo: { loglist: LadderLog[] } | undefined;

  getChallengeInfo(): ChallengeInfo | undefined {
    return this.challengeInfo;
  }

  getLogList = (): LadderLog[] => this.logInfo?.loglist ?? [];

  getSlefRank(): number {
    const { rank = -1 } = this.challengeInfo ?? {};
    // A player who has no rank yet, or whose ladder has not been loaded, stands at the initial
    // rank of the table.
    return rank === -1 ? (this.base.auditionInitialRank ?? 0) : rank;
  }

  getChllengeRefreshTime = (): number => (this.challengeInfo ? this.challengeInfo.refreshtime + 1 : 0);

  getRankRobotId(rank: number): number {
    return robotAt(rank, records(GameModules.Config.TopArenaRobotRuleConfig), this.base.initialRobotId ?? 0);
  }

  getMaxTicket = (): number => GameModules.Config.AssetsRefreshConfig?.[TICKET]?.countMax ?? 0;

  updateChallengeInfo(info: ChallengeInfo | null | undefined, flag = false, notify = true): void {
    // Without new info the old ladder stays, but the event below can still go out.
    if (info) this.challengeInfo = info;
    // `flag` forces the event even if `notify` is false, and is passed on to the listeners.
    if (notify || flag) dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE, flag);
  }

  /** `failed` is called instead of `done` if no ranking arrives. */
  sendUpdateChallengeInfo(flag = false, done?: () => void, failed?: () => void): void {
    const take = ({ challengeInfo }: { challengeInfo?: ChallengeInfo }): void => {
      // The ladder is stored before `done` runs, so the callback can read it.
      this.updateChallengeInfo(challengeInfo, flag);
      done?.();
    };
    this.ask(RequestId.topArenaChallenges, {}, {}, take, failed);
  }

  sendRefreshChallengeList(): void {
    this.askOnce(RequestId.topArenaRefresh, {}, {}, ({ challengeInfo }) => this.updateChallengeInfo(challengeInfo));
  }

  sendSweepReward(count: number): void {
    this.askOnce(RequestId.topArenaSweep, { count }, {}, ({ rewardInfo }) => {
      dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }

  sendChallengeLog(): void {
    this.ask(RequestId.topArenaLog, {}, {}, (reply) => {
      // Replaces the whole log, including entries that `onLogAdd` has appended.
      this.logInfo = { loglist: reply.loglist.map(named) };
      dispatch(TOP_COMBAT_LOG_VIEW_UPDATE);
    });
  }

  onRankUpdate({ rank }: { rank: number }): void {
    // A rank that arrives before the ladder is not kept, so `getSlefRank` goes on returning the
    // initial rank until the ladder is loaded.
    if (this.challengeInfo) this.challengeInfo = { ...this.challengeInfo, rank };
    dispatch(TOP_COMBAT_MAIN_VIEW_UPDATE, false);
  }

  onChallengeListUpdate({ challengeInfo }: { challengeInfo?: ChallengeInfo }): void {
    this.updateChallengeInfo(challengeInfo);
  }

  onLogAdd({ loginfo }: { loginfo: LadderLog }): void {
    // Builds a new list with the entry at its end. A list that a view got from `getLogList` does
    // not change.
    this.logInfo = { loglist: [...this.getLogList(), named(loginfo)] };
    dispatch(TOP_COMBAT_LOG_VIEW_UPDATE);
  }

  /** Fights for a rank. `begins` is called when the server has accepted the fight, so that windows can close. */
  sendStartFight(type: FightType, enemyid = '', index = 0, begins?: () => void): void {
    this.askOnce(RequestId.topArenaFight, { type, enemyid, index }, null, (reply) => {
      // No fight took place. The reply brings the current ladder, and `begins` is not called, so
      // the windows stay open for another choice.
      if (reply.result === 1) {
        this.updateChallengeInfo(reply.challengeInfo);
        tip(LADDER_CHANGED);
        return;
      }
      const { fightResult: record, enemyid: enemy } = reply;
      // Has to come before the test for an easy win, which reads the robot's `showInfo` from the
      // record.
      dressRobot({ type, enemy, reply, record }, robotShow);
      // Stays undefined for a real player, so fights against players are always shown.
      const robot = isPlayer(enemy) ? undefined : record.entitys[1]?.showInfo;
      const { robotSweepRatio } = GameModules.Config.TopCombatConfig ?? {};
      const power = GameModules.RoleModel.calAllPower();
      // Only a won fight can be skipped; a defeat by a robot is shown even if it is much weaker. A
      // robot without a power value counts as 0.
      const isEasy = !!robot && record.win === 1 && isEasyWin(power, robot.power ?? 0, robotSweepRatio);
      // Called before either branch, so that the windows are closed before the fight or its result
      // appears.
      begins?.();
      if (isEasy) this.BattleEnd(reply);
      else GameModules.RaidModel.showCountedFight(record, () => this.BattleEnd(reply));
    });
  }

  BattleEnd(reply: Extract<AuditionFight, { result: 0 }>): void {
    const { challengeInfo, fightResult, rewards, rank, rankChange } = reply;
    const isWon = fightResult.win === 1;
    // After a won fight, the climbing animation updates the ladder.
    this.updateChallengeInfo(challengeInfo, false, !isWon);
    openWindow('BattleSettlementView', isWon, rewards, {
      // The player's own server does not have the record of this cross-server fight.
      ...sidesOf(fightResult, false),
      ...(isWon && { rank, rankChange }),
      // Makes up for the redraw that was held back above after a win. After a defeat the ladder
      // has already been redrawn, so nothing is sent.
      closeCallBack: () => isWon && dispatch(MessageDef.TOP_COMBAT_MAIN_VIEW_PLAY_BEAT_ANIM, rank),
    });
  }
}
