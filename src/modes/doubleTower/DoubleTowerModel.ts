import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { type RowIn, records } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import type { Failure } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils } from '../../core/random/MathUtils';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import { closeWindow } from '../../ui/entries/questions';
import type { PlayerIconData } from '../../ui/people/PlayerIcon';
import { GetRewardView } from '../../ui/popups';
import type { Settlement } from '../../ui/popups/settlement/CommonSettlementView';
import type { Stack } from '../../ui/rows';
import type { MultipleTicketData } from '../../ui/trade/tickets/MultipleTicketData';
import { MultipleTicketDataMgr, MultipleTicketType } from '../../ui/trade/tickets/MultipleTicketDataMgr';
import { openInTurn, openWindow } from '../../ui/windows';
import { portraitFor } from '../base/rules';
import { NORMAL_BATTLE, otherCamp, RANKED_BATTLE, WON } from './constants';
import { DoubleTowerLineups } from './DoubleTowerLineups';
import { levelWith } from './heroes';
import {
  forgetResult,
  forgetRevenge,
  isRevenge,
  type KeptResult,
  keepResult,
  keepRevenge,
  keptResult,
} from './keptResult';
import { type RankAndStar, rankAndStar, unanswered } from './ladder/rules';
import {
  type DoubleTowerInfo,
  type LineupHero,
  type MatchedEnemy,
  type RankedEnd,
  type RankLog,
  Season,
  type TowerRank,
} from './messages';

const BATTLE = 'DoubleTowerBattleLayer';
const SCENES = ['doubleTower_bg', 'doubleTower_bg2'];
/** Id of the advert that doubles a reward. */
const DOUBLING = 9;
const [HEAD, FRAME] = [102, 103];
/** Time in ms before the ranking is requested again. */
const FRESH = 60_000;
const MIRROR_POINT = 100;

export interface TowerEnemy extends Partial<MatchedEnemy> {
  /** HP of his chariot. */
  hp?: number;
  outbound?: LineupHero[];
}

export interface RankSettlement extends Settlement {
  /** Points before and after the battle. Default: those of the model, which new data of the server replace. */
  points?: readonly [before: number, now: number];
}

/** Avatar of the opponent, as heads show it. */
interface EnemyAvatar {
  avatar?: number;
  avatarurl?: string;
  frame?: number;
}

type Then = (() => void) | undefined;

const tables = () => GameModules.Config;
const base = () => tables().DoubleTowerBaseConfig;

/** The double tower: line-ups, opponents, results and the ranking. The battle itself runs on the client. */
export class DoubleTowerModel extends DoubleTowerLineups {
  bgSource = SCENES[0];
  readonly aiNameRandomRange = [99300001, 99300108] as const; // 云间客 / 岚外散人
  lastMyPoint = 0;
  lastMyOrder = 0;
  isDuelBattle = false;
  private _winAdsNum = 0;
  private _dailyWinNum = 0;
  private _seasonState: Season = Season.Closed;
  private _seasonEndTime = 1;
  private _myPoint = 0;
  private _maxPoint = 0;
  private _myOrder = 0;
  private _rankFirstRecords: readonly number[] = [];
  private _logList: readonly RankLog[] = [];
  private _topRanklist: readonly TowerRank[] = [];
  private _lastUpdateTopRankTime = -1;
  private _battleType: number = NORMAL_BATTLE;
  /** Opponent of a ranked battle without a result; empty for none. */
  private _enemyId = '';
  private _enemyInfo: TowerEnemy = {};
  private _enemyAvatar: EnemyAvatar = {};
  private _enemyPoint = 0;
  /** Multiplier of the current ranked battle. */
  private battleMultiple = 1;
  /** Sends the result of the last battle again if the server's data show that it has not arrived. */
  private repeatReport?: (info: DoubleTowerInfo) => void;

  static getContraryCamp = otherCamp;

  constructor() {
    super();
    this.regNetMsg(PushId.doubleTower, this.onDoubleTowerInfo);
    this.regNetMsg(PushId.doubleTowerLog, this.onRankLogAdd);
  }

  onDoubleTowerInfo(info: DoubleTowerInfo | undefined): void {
    if (!info) return;
    this._battleTeamId = info.index || 1;
    this._battleHeroTeamList = info.outbounds;
    this._winAdsNum = info.winAdsNum;
    this._dailyWinNum = info.dailyWinNum;
    this._seasonState = info.stage;
    this._seasonEndTime = info.endTime;
    this._myPoint = this.lastMyPoint = info.point;
    this._maxPoint = info.maxPoint;
    this._myOrder = this.lastMyOrder = info.rank;
    this._rankFirstRecords = info.rankRewardList ?? [];
    this._logList = info.loglist ?? [];
    this._lastUpdateTopRankTime = -1;
    this._defence = info.defence;
    this.onValhallaFormationInfoUpdate();
    this.comparePending(info.enemyId || '');
    dispatch(MessageDef.DOUBLETOWER_INFO_UPDATE);
    dispatch(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID);
    const { repeatReport } = this;
    this.repeatReport = undefined;
    repeatReport?.(info);
  }

  /** `enemy`: opponent of the ranked battle whose result the server waits for; empty for none. */
  private comparePending(enemy: string): void {
    if (!isRevenge(enemy)) forgetRevenge();
    const kept = keptResult();
    // The server has it, or the season is over.
    if (kept && kept.enemy !== enemy) forgetResult();
    if (enemy === this._enemyId) return;
    if (kept?.enemy === enemy) this.reportKept(kept);
    else if (kept?.enemy === this._enemyId) this._enemyId = '';
    else this.sendRankBattleFailFinish(enemy);
  }

  protected sendInfoRequest(): void {
    this.Rpc(RequestId.doubleTowerInfo, {});
  }

  // ---- season, points and rewards of the day

  get myPoint(): number {
    return this._myPoint;
  }

  get myOrder(): number {
    return this._myOrder;
  }

  getRankAndStar(point: number): RankAndStar {
    return rankAndStar(tables(), point);
  }

  /** End of the season in ms; below 0 while none is running. */
  getSeasonSurplusTime(): number {
    const isOver = this._seasonState === Season.Closed || this._seasonEndTime <= GameServer.serverTimeMilli;
    return isOver ? -1 : this._seasonEndTime;
  }

  /** Number of victories today that still give a reward. */
  GetSurplusChangeDailyScore(): number {
    return (base()?.dailyWinCountMax ?? 0) - this._dailyWinNum;
  }

  /** Number of rewards that can still be doubled today. */
  GetSurplusAdsNum(): number {
    return (tables().AdvertisementConfig?.[DOUBLING]?.count ?? 0) - this._winAdsNum;
  }

  get multipleChallengeData(): MultipleTicketData | undefined {
    return MultipleTicketDataMgr.ins().get(MultipleTicketType.DoubleTower);
  }

  private changePoint(point: number, order: number): void {
    this.lastMyPoint = this._myPoint;
    this.lastMyOrder = this._myOrder;
    this._myPoint = point;
    this._maxPoint = Math.max(this._maxPoint, point);
    this._myOrder = order;
    this._lastUpdateTopRankTime = -1;
    dispatch(MessageDef.DOUBLETOWER_SCORE_UPDATE);
  }

  // ---- the opponent

  get battleType(): number {
    return this._battleType;
  }

  get enemyInfo(): TowerEnemy {
    return this._enemyInfo;
  }

  get enemyPoint(): number {
    return this._enemyPoint;
  }

  protected get rival(): TowerEnemy {
    return this._enemyInfo;
  }

  getEnemyName(): string {
    return this._enemyInfo.name ?? '';
  }

  getEnemyAvatar(): EnemyAvatar {
    return this._enemyAvatar;
  }

  /** The opponent's level of a hero, with the bonus of his formation; 0 if he does not have the hero. */
  getEnemyHeroLv(id: number): number {
    const hero = this._enemyInfo.outbound?.find((one) => one.id === id);
    return hero ? levelWith(tables(), id, hero.level, this.enemyFormationAddAttrs) : 0;
  }

  private createAIName(): string {
    return text(MathUtils.limitInteger(...this.aiNameRandomRange));
  }

  private createAIAvatar(): number {
    return portraitFor(tables(), MathUtils.limitInteger(0, 1000));
  }

  updateRandomBgSource(): void {
    this.bgSource = SCENES[MathUtils.limitInteger(0, SCENES.length - 1)];
  }

  private meet(type: number, enemy: TowerEnemy): void {
    this.repeatReport = undefined;
    this._battleType = type;
    this.show(enemy);
    this.enemyFormationAddAttrs = this.CalcFormationAddAttr(enemy.formationSkill);
    dispatch(MessageDef.DOUBLETOWER_GETGAMESTARTRSP);
  }

  private show(enemy: TowerEnemy): void {
    const { avatar, avatarUrl: avatarurl, avatarFrame: frame, point = 0 } = enemy;
    this._enemyInfo = { ...enemy, point };
    this._enemyPoint = point;
    this._enemyAvatar = { avatar, avatarurl, frame };
  }

  /** HP of the player's chariot. */
  private ownHp(): number {
    return (base()?.CarBasicHP ?? 0) + this.GetAllHerosAddAttr(1);
  }

  private robotHp(row: RowIn<'DoubleTowerRankRobotConfig'> | undefined): number {
    const most = tables().DoubleTowerRankBaseConfig?.robotMaxBaseHp ?? Number.POSITIVE_INFINITY;
    return Math.min(this.ownHp(), most) + (row ? MathUtils.limitInteger(...row.hp) : 0);
  }

  /** Creates a robot whose heroes have the same levels as the player's. */
  private robot(dbid: string): TowerEnemy {
    const enemy = { dbid, name: this.createAIName(), avatar: this.createAIAvatar(), point: this._myPoint };
    const row = tables().DoubleTowerRankRobotConfig?.[dbid];
    if (!row) return { ...enemy, outbound: this._enemyInfo.outbound, hp: this.ownHp() };
    const quality = (id: number): number => tables().DoubleTowerHeroConfig?.[id]?.quality ?? 0;
    const byQuality = (ids: readonly number[]): number[] => [...ids].sort((a, b) => quality(a) - quality(b));
    const own = byQuality(this.GetBattleTeamHeros());
    const outbound = byQuality(row.hero).map((id, place) => ({
      id,
      level: own[place] === undefined ? -1 : Math.floor(this.GetHeroLevel(own[place])),
    }));
    return { ...enemy, outbound, hp: this.robotHp(row) };
  }

  // ---- normal battles

  /** Starts a normal battle with a line-up. */
  sendDoubleTowerBattle(index: number, failed?: Then): void {
    this.askOnce(RequestId.doubleTowerStart, { index }, {}, (enemy) => this.meet(NORMAL_BATTLE, enemy), failed);
  }

  StartDoubleTower(): void {
    openWindow(BATTLE);
  }

  /** The reward of a result, for `times` victories. */
  private rewardsFor(result: number, times: number): Stack[] {
    const counted = Math.min(times, this.GetSurplusChangeDailyScore());
    if (result !== WON || counted <= 0) return [];
    return (base()?.battleWinRewards ?? []).map(({ id, count }) => ({ id, count: count * counted }));
  }

  private countWin(result: number, times: number): void {
    if (result === WON) this._dailyWinNum += Math.max(0, Math.min(times, this.GetSurplusChangeDailyScore()));
  }

  /** Data for the windows with the result of a battle. */
  settlementFor(result: number, rewards: Stack[]): Settlement {
    const worn = (kind: number): number => GameModules.FashionModel.GetCurFashionSkin(kind);
    return {
      isWin: result === WON,
      leftAvatar: { avatar: worn(HEAD), frame: worn(FRAME) },
      leftName: GameModules.PlayerInfoModel.playerInfo?.name || GameConst.NAMELESS,
      rightAvatar: this._enemyAvatar as PlayerIconData,
      rightName: this.getEnemyName(),
      rewards,
    };
  }

  private settleAfter(delay: number, open: () => void): void {
    if (delay > 0) TimerManager.ins().doTimer(delay, 1, open, open);
    else open();
  }

  /**
   * Called if the server has refused or not answered a report. Without an answer it is unknown whether the result counts: the server's next
   * data decide whether `repeat` sends it again.
   */
  private breakOff(why: Failure, repeat: (info: DoubleTowerInfo) => void): void {
    closeWindow(BATTLE);
    if (why !== 'refused') this.repeatReport = repeat;
    this.sendInfoRequest();
  }

  sendDoubleTowerBattleFinish(result: number, duration: number, accepted?: Then, delay = 0): void {
    const ended = (reply: { result: number }): void => {
      if (reply.result) {
        closeWindow(BATTLE);
        return;
      }
      accepted?.();
      const settlement = this.settlementFor(result, this.rewardsFor(result, 1));
      this.countWin(result, 1);
      this.settleAfter(delay, () => {
        openWindow('DoubleTowerSettlementView', settlement);
        dispatch(MessageDef.DOUBLETOWER_INFO_UPDATE);
      });
    };
    const wins = this._dailyWinNum;
    const repeat = (info: DoubleTowerInfo): void => {
      if (result === WON && info.dailyWinNum === wins) this.sendDoubleTowerBattleFinish(result, duration);
    };
    this.askOnce(RequestId.doubleTowerEnd, { type: result, duration }, null, ended, (why) =>
      this.breakOff(why, repeat),
    );
  }

  /** Claims the reward of a victory. `kind` 1: doubled after an advert. */
  sendDoubleTowerBattleAdsReward(kind: 0 | 1, isWin: boolean, done: () => void): void {
    if (!isWin) {
      done();
      return;
    }
    const claimed = ({ rewardInfo, winAdsNum }: { rewardInfo: object; winAdsNum: number }): void => {
      this._winAdsNum = winAdsNum;
      done();
      GetRewardView.Open(rewardInfo);
    };
    this.askOnce(RequestId.doubleTowerReward, { kind }, {}, claimed, done);
  }

  // ---- ranked battles

  /** Searches for an opponent for a ranked battle, or selects the one with this id. */
  sendDoubleTowerRankBattle(index: number, count: number, uid?: string, failed?: Then): void {
    const matched = ({ info, count: paid = count }: ReplyOf<typeof RequestId.doubleTowerMatch>): void => {
      this._enemyId = info.dbid;
      this.battleMultiple = paid;
      if (uid) keepRevenge(uid);
      this.meet(RANKED_BATTLE, info.outbound?.length ? info : this.robot(info.dbid));
    };
    this.askOnce(RequestId.doubleTowerMatch, { index, count, uid }, {}, matched, failed);
  }

  private keepEnd({ log, point, rank }: RankedEnd): void {
    const answered = isRevenge(this._enemyId) && unanswered(this._logList, this._enemyId);
    this._enemyId = '';
    forgetRevenge();
    if (answered) this._logList = this._logList.map((one) => (one === answered ? { ...one, revenge: 1 } : one));
    if (log) this.onRankLogUpdate(log);
    this.changePoint(point, rank);
  }

  sendRankBattleFinish(result: number, duration: number, accepted?: Then, delay = 0): void {
    const { _enemyId: enemy, battleMultiple: multiple } = this;
    const { name, avatar, avatarUrl, avatarFrame } = this._enemyInfo;
    if (enemy) keepResult({ enemy, result, duration, multiple, looks: { name, avatar, avatarUrl, avatarFrame } });
    this.reportRanked(result, duration, (settlement) => {
      accepted?.();
      this.settleAfter(delay, () => openWindow('DoubleTowerRankSettlementView', settlement));
    });
  }

  /** Sends a result that a restart of the page has interrupted. */
  private reportKept({ enemy, result, duration, multiple, looks }: KeptResult): void {
    this._enemyId = enemy;
    this.battleMultiple = multiple;
    this.show(looks);
    this.reportRanked(result, duration, (settlement) =>
      openInTurn(PopUpTurn.Result, 'DoubleTowerRankSettlementView', settlement),
    );
  }

  private reportRanked(result: number, duration: number, show: (settlement: RankSettlement) => void): void {
    const ended = (reply: RankedEnd): void => {
      forgetResult();
      if (reply.result) {
        this._enemyId = '';
        closeWindow(BATTLE);
        return;
      }
      this.keepEnd(reply);
      const settlement = this.settlementFor(result, this.rewardsFor(result, this.battleMultiple));
      this.countWin(result, this.battleMultiple);
      show({ ...settlement, points: [this.lastMyPoint, this._myPoint] });
    };
    const enemy = this._enemyId;
    const repeat = (info: DoubleTowerInfo): void => {
      if (enemy && info.enemyId === enemy) this.sendRankBattleFinish(result, duration);
    };
    const failed = (why: Failure): void => {
      if (why === 'refused') forgetResult();
      this.breakOff(why, repeat);
    };
    this.askOnce(RequestId.doubleTowerRankEnd, { type: result, duration }, null, ended, failed);
  }

  /** Whether a ranked battle is already paid, but has no result. */
  get hasOpenMatch(): boolean {
    return !!this._enemyId;
  }

  /** Reports that the ranked battle against this opponent was interrupted. If it had not begun, the server refuses, and it can still be fought. */
  sendRankBattleFailFinish(enemy = ''): void {
    this._enemyId = enemy;
    this.Rpc(RequestId.doubleTowerRankFail, {}, (reply) => {
      if (!reply.result) this.keepEnd(reply);
    });
  }

  /** Fights against the player's own line-up, for tests. */
  startMirrorBattle(): void {
    const outbound = this.withLevels(this.GetBattleTeamHeros());
    const who = { name: this.createAIName(), avatar: this.createAIAvatar() };
    this.meet(RANKED_BATTLE, { ...who, outbound, hp: this.ownHp(), point: MIRROR_POINT });
    this.StartDoubleTower();
  }

  /** Fights against a player of the ranking, without consequences. */
  startDuelBattle(player: Pick<TowerRank, 'name' | 'outbound' | 'formationSkill' | 'point'> & TowerEnemy): void {
    const robots = records(tables().DoubleTowerRankRobotConfig);
    const row = robots[MathUtils.limitInteger(0, Math.max(0, robots.length - 1))];
    this.isDuelBattle = true;
    this.meet(RANKED_BATTLE, { ...player, hp: this.robotHp(row) });
    this.StartDoubleTower();
  }

  // ---- log

  get logList(): readonly RankLog[] {
    return this._logList;
  }

  private onRankLogAdd(log: RankLog): void {
    this.onRankLogUpdate(log);
  }

  private onRankLogUpdate(log: RankLog): void {
    this._logList = [...this._logList, log];
    dispatch(MessageDef.DOUBLETOWER_UPDATE_LOG);
  }

  /** Attacks a player who has defeated this player. */
  revenge({ dbid }: RankLog): void {
    if (GameModules.ItemModel.checkItemEnough(Item.DoubleTowerTicket, 1))
      openWindow('DoubleTowerBattleMatchingPanel', RANKED_BATTLE, dbid);
  }

  // ---- ranking and rewards of ranks

  get topRanklist(): readonly TowerRank[] {
    return this._topRanklist;
  }

  updateTopRank(): void {
    const age = GameServer.serverTimeMilli - this._lastUpdateTopRankTime;
    if (this._lastUpdateTopRankTime >= 0 && age < FRESH) {
      dispatch(MessageDef.DOUBLETOWER_UPDATE_TOP_RANK);
      return;
    }
    this.askOnce(RequestId.doubleTowerTop, {}, {}, ({ rank, ranklist }) => {
      this._topRanklist = ranklist;
      this._myOrder = rank;
      this._lastUpdateTopRankTime = GameServer.serverTimeMilli;
      dispatch(MessageDef.DOUBLETOWER_UPDATE_TOP_RANK);
    });
  }

  getPlayerRankData(dbid: string): TowerRank | undefined {
    return this._topRanklist.find((entry) => entry.dbid === dbid);
  }

  /** The profile of another player; undefined if he does not exist. */
  // biome-ignore lint/suspicious/noExplicitAny: the same as other windows get of a player
  sendGetRankDetial(dbid: string, done: (detail: any, rank: TowerRank) => void): void {
    this.askOnce(RequestId.doubleTowerPlayer, { dbid }, {}, ({ playerDetail, rank }) => {
      if (playerDetail && rank) done(playerDetail, rank);
    });
  }

  /** All ranks with a reward for reaching them for the first time, and whether it was claimed. */
  getRankFirstRewardsData(): { rank: number; record: 0 | 1 }[] {
    return records(tables().DoubleTowerRankRewardsConfig)
      .filter(({ rewards }) => rewards.length)
      .map(({ id }) => ({ rank: id, record: this._rankFirstRecords.includes(id) ? 1 : 0 }));
  }

  checkRankRewardUnlock(rank: number): boolean {
    return this.getRankAndStar(this._maxPoint).rank >= rank;
  }

  checkRankFirstRewardRed(): boolean {
    return this.getRankFirstRewardsData().some(({ rank, record }) => !record && this.checkRankRewardUnlock(rank));
  }

  sendRankReward(rank: number): void {
    this.askPerRow(RequestId.doubleTowerRankReward, { rank }, {}, ({ rankRewardList, rewardInfo }) => {
      this._rankFirstRecords = rankRewardList;
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.DOUBLETOWER_SEASON_REWARD_RECEIVE);
    });
  }
}
