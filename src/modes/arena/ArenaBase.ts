/*
 * Holds the state of one arena and tells the views when it changes. Pushes and replies to requests
 * write into three stores: the player's info with the log, the opponents, and the ranking. After a
 * write, messages are dispatched and the views read the new state through the getters. A fight
 * ends either in refused, when it did not take place, or in ArenaBattleEnd, which updates the
 * stores before it opens the settlement window. The Arena given to the constructor supplies the
 * names of messages and fights, so the same code serves different arenas.
 */
import type { FightReply } from '../../battle/fight/courses';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { PushId, RequestId } from '../../net/protocol/messages';
import { isPlayer } from '../../ui/people/look';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';
import { openWindow } from '../../ui/windows';
import type { Arena } from './arenas';
import {
  type ArenaInfo,
  type ArenaLog,
  type ArenaRanking,
  ArenaRefusal,
  type Opponent,
  type Opponents,
  Revenge,
} from './messages';

const { ARENA_CHALLENGE_VIEW_UPDATE, ARENA_LOG_VIEW_UPDATE, ARENA_RANK_VIEW_UPDATE } = MessageDef;

/** A ranking by points: the player's opponents, rank and fight log. */
export class ArenaBase extends BaseSystem {
  /**
   * Undefined until the first onArenaInfo. Until then, changes, log entries and scores are
   * dropped, as there is nothing to merge them into.
   */
  arenaInfo: ArenaInfo | undefined;
  rankInfo: ArenaRanking | undefined;
  /**
   * Undefined means that no list has arrived yet; onArenaInfo uses this to decide whether to ask
   * again.
   */
  private opponents: Opponents | undefined;

  constructor(readonly arena: Arena) {
    super();
    const { info, change, log, player } = arena.pushes;
    this.regNetMsg(PushId[info], this.onArenaInfo);
    this.regNetMsg(PushId[change], this.onArenaInfoUpdate);
    this.regNetMsg(PushId[log], this.onArenaLogAdd);
    this.regNetMsg(PushId[player], this.onArenaPlayerInfoUpdate);
  }

  // ---- pushes

  /** Called at login and after a reconnection. The stored lists may be outdated, so they are requested again. */
  onArenaInfo(info: ArenaInfo): void {
    this.arenaInfo = info;
    dispatch(ARENA_LOG_VIEW_UPDATE);
    if (this.opponents) this.requestGetChallengeList();
    if (this.rankInfo) this.requestRankInfo();
  }

  onArenaInfoUpdate(change: Partial<ArenaInfo>): void {
    if (!this.arenaInfo) return;
    // Merges on the top level only: a loglist in the change replaces the whole stored list, while
    // onArenaLogAdd appends a single entry.
    Object.assign(this.arenaInfo, change);
    if (change.loglist) dispatch(ARENA_LOG_VIEW_UPDATE);
    dispatch(ARENA_CHALLENGE_VIEW_UPDATE);
    dispatch(ARENA_RANK_VIEW_UPDATE);
  }

  onArenaLogAdd({ loginfo }: { loginfo?: ArenaLog }): void {
    if (!this.arenaInfo || !loginfo) return;
    this.arenaInfo.loglist.push(loginfo);
    dispatch(ARENA_LOG_VIEW_UPDATE);
  }

  onArenaPlayerInfoUpdate(player: Opponent): void {
    // A player can be among the opponents and in the ranking as two separate objects, so the
    // search goes on after a match. Object.assign changes the stored rows themselves, and the
    // views see the new values on their next draw.
    for (const one of [...this.getChallengeList(), ...this.getRankList()])
      if (one.dbid === player.dbid) Object.assign(one, player);
    dispatch(ARENA_CHALLENGE_VIEW_UPDATE);
    dispatch(ARENA_RANK_VIEW_UPDATE);
  }

  // ---- queries

  getChallengeList(): Opponent[] {
    return this.opponents?.challengelist ?? [];
  }

  /** In seconds. */
  getChllengeRefreshTime(): number {
    return this.opponents?.refreshtime ?? 0;
  }

  /**
   * Undefined before the info has arrived, unlike an empty log. The callers replace it with an
   * empty list.
   */
  getLogList(): ArenaLog[] | undefined {
    return this.arenaInfo?.loglist;
  }

  getRankList(): readonly RankEntry[] {
    return this.rankInfo?.ranklist ?? [];
  }

  getTopList(): readonly Fighter[] {
    return this.rankInfo?.toplist ?? [];
  }

  /**
   * 0 stands for a ranking that is not loaded, and also for a rank missing from a fight's reply.
   */
  getSlefRank(): number {
    return this.rankInfo?.rank ?? 0;
  }

  getSlefScore(): number {
    return this.arenaInfo?.score ?? 0;
  }

  // ---- requests

  private takeOpponents(opponents: Opponents): void {
    // Both the plain request and the paid refresh end here, so list and waiting time are replaced
    // together.
    this.opponents = opponents;
    dispatch(ARENA_CHALLENGE_VIEW_UPDATE);
  }

  requestGetChallengeList(): void {
    this.askOnce(RequestId[this.arena.requests.opponents], {}, {}, this.takeOpponents);
  }

  requestRefreshChllengeList(): void {
    this.askOnce(RequestId[this.arena.requests.refresh], {}, {}, this.takeOpponents);
  }

  requestRankInfo(): void {
    this.askOnce(RequestId[this.arena.requests.ranking], {}, {}, (ranking) => {
      this.rankInfo = ranking;
      dispatch(ARENA_RANK_VIEW_UPDATE);
    });
  }

  // ---- fights

  updateArenaList(list: Opponent[] = []): void {
    // The caller has only a new list, so the old refresh time is carried over; without it the wait
    // for the next change of opponents would vanish. Nothing is dispatched here: refused does that
    // after all its updates.
    this.opponents = { challengelist: list, refreshtime: this.getChllengeRefreshTime() };
  }

  updateArenaScore(score: number): void {
    if (this.arenaInfo) this.arenaInfo.score = score;
  }

  /** The fight did not take place: shows the reason and the current opponents. */
  refused({ result, challengelist, loglist }: FightReply & { result?: number }): void {
    // The reply may lack either list, and then the stored one stays. Both messages are sent in any
    // case, so the views redraw from whatever is stored now.
    if (challengelist) this.updateArenaList(challengelist);
    if (loglist && this.arenaInfo) this.arenaInfo.loglist = loglist;
    dispatch(ARENA_CHALLENGE_VIEW_UPDATE);
    dispatch(ARENA_LOG_VIEW_UPDATE);
    if (result === ArenaRefusal.Resting) tip(say('对方正在调息，过一会儿再来挑战'));
    else if (result === ArenaRefusal.Settled) tip(say('这一战的恩怨已经了结'));
    else tip(say('对方已不在名单中，对手名单已更新'));
  }

  /** Called when the player has watched a fight to its end. */
  ArenaBattleEnd(reply: FightReply, type: number, enemy: string): void {
    // If the reply names no enemy, the one from the request is used. A missing score change counts
    // as 0 and a missing rank as 0.
    const { fightResult, rewards, enemyid = enemy, scorechange = 0, enemyscore, rank = 0, rankList, topList } = reply;
    const won = fightResult?.win === 1;
    const isRevenge = type === this.arena.fights.revenge;
    // A missing fightResult counts as not won, so the opponents are requested again in that case
    // too.
    if (!won) this.requestGetChallengeList();
    if (this.rankInfo) {
      // The rank is overwritten even if the reply has none, whereas empty or missing lists leave
      // the stored ones untouched.
      this.rankInfo.rank = rank;
      if (rankList?.length) this.rankInfo.ranklist = rankList;
      if (topList?.length) this.rankInfo.toplist = topList;
    }
    dispatch(ARENA_RANK_VIEW_UPDATE);
    if (isRevenge) {
      // Log entries hold the enemy as a number and the reply as text, hence the conversion. Once
      // an entry is no longer Revenge.Open, the log view offers no revenge button for it.
      for (const log of this.getLogList() ?? [])
        if (log.uid === Number(enemyid)) log.revenge = won ? Revenge.Won : Revenge.Lost;
      dispatch(ARENA_LOG_VIEW_UPDATE);
    }
    // The enemy's change is shown as the mirror of the player's: a scorechange of 12 gives +12 on
    // the left and -12 on the right.
    openWindow('BattleSettlementView', won, rewards, {
      fightResult,
      leftInfo: fightResult?.entitys[0]?.showInfo,
      rightInfo: fightResult?.entitys[1]?.showInfo,
      leftScore: this.getSlefScore(),
      leftAddScore: scorechange,
      rightScore: enemyscore,
      rightAddScore: -scorechange,
      // Revenge is possible only against players, not bots.
      isShare: isRevenge || isPlayer(enemyid),
      isCallBack: true,
    });
  }
}
