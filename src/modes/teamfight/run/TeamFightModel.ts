import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { afterReply, PendingRequests } from '../../../core/records/PendingRequests';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups';
import { MultipleTicketDataMgr, MultipleTicketType } from '../../../ui/trade/tickets/MultipleTicketDataMgr';
import { isOpen, openWindow, windowOf } from '../../../ui/windows';
import { portraitFor } from '../../base/rules';
import { FightResult, type PlacedHero } from '../fight/records';
import { afterPause, entrance, openEnd, walkOn } from './afterFight';
import type { FightEnd, OneSettlement, RankReward, TeamFightInfo, TeamFightPlayer, TeamFightRank } from './messages';
import {
  COIN,
  countLesson,
  danOf,
  type Enemy,
  expBetween,
  fits,
  grown,
  hasReached,
  isOver,
  isTopLevel,
  isTopShop,
  isWon,
  levelsOf,
  lives,
  type Offer,
  type PackEntry,
  priceOf,
  progressOf,
  type RunData,
  type RunRecord,
  Season,
  SHOP_EXP,
  shopRow,
  TeamFightEquipItemType,
  valueOf,
} from './rules';
import type { RunTables } from './tables';

type Then = (() => void) | undefined;
type FightBegin = ReplyOf<typeof RequestId.teamFightSeed>;
type Shop = Pick<RunData, 'shopLevel' | 'shopExp'>;
/** Result of a fight reported by the fight window. */
export interface FightReport {
  stage: number;
  targetId: string;
  elves: PlacedHero[];
  fightResult: FightResult;
}

const CLOSED = 30095055; // 妖灵大战赛季已结束，未完的挑战已自动结算
/** Windows to close when the season ends. */
const WINDOWS = [
  'TeamFightShopPanel',
  'TeamFightShopLevelPanel',
  'TeamFightBattleMatchingPanel',
  'TeamFightBattleMatchedPanel',
] as const;
const BATTLE = 'TeamFightBattlePanel';
/** Length of player ids. Shorter ones belong to generated opponents. */
const PLAYER_ID = 24;
/** Time in ms before a ranking is requested again. */
const FRESH = 60_000;

const tables = (): RunTables => GameModules.Config;

function closeWindow(name: (typeof WINDOWS)[number] | typeof BATTLE): void {
  const type = isOpen(name) && windowOf(name);
  if (type) GameModules.ViewManager.close(type);
}

/** The team fight mode: the season, the current run and the requests of the player. */
export class TeamFightModel extends BaseSystem {
  static Guide_Shop_11051 = 11051;
  static Guide_Shop_11052 = 11052;
  static Guide_Shop_11053 = 11053;
  static Guide_Shop_11054 = 11054;
  static Guide_Shop_11055 = 11055;
  static Guide_Shop_11057 = 11057;
  static Guide_Shop_11058 = 11058;
  static Guide_Battle_11056 = 11056;
  static Guide_Battle_11059 = 11059;

  info?: TeamFightInfo & { dan: number | null };
  roundInfo: RunData | null = null;
  readonly aiNameRandomRange = [99300001, 99300108] as const; // 云间客 / 岚外散人
  private _topRanklist: TeamFightRank[] = [];
  private _lastUpdateTopRankTime = -1;
  private _myOrder = 0;
  private _myPoint = 0;
  private _maxPoint = 0;
  private _rankFirstRecords = new Map<number, RankReward>();
  private _logRecords: RunRecord[] | null = null;
  private _nowDeckId = 0;
  private lastDeckChange = 0;
  /** Opponent of the displayed result, for a replay. Independent of later updates by the server. */
  private lastEnemy: Enemy | null = null;
  /** Indices of offers being bought, and whether new offers are being requested. */
  private readonly buying = new PendingRequests();
  private isRefreshing = false;

  constructor() {
    super();
    this.regNetMsg(PushId.teamFight, this.sc_team_fight_info);
  }

  sc_team_fight_info(info: TeamFightInfo): void {
    const before = this.info?.stage ?? -1;
    this.info = { ...info, dan: this.parseRankByScore(info.score) };
    // The server has ended the run, for example with the season, and added it to the log.
    if (this.roundInfo && !info.roundData && this._logRecords) this.lopRequest();
    this.keepRun(info.roundData ?? null);
    this._myPoint = info.score;
    this._myOrder = info.rank;
    this._maxPoint = info.maxScore;
    this._lastUpdateTopRankTime = -1;
    this.keepRewards(info.rankReward);
    if (info.stage === Season.Closed && before === Season.Running) {
      this.CloseBattleLayer();
      for (const name of WINDOWS) closeWindow(name);
      tip(CLOSED);
    }
    dispatch(MessageDef.TEAMFIGHT_INFO_UPDATE);
  }

  /** Requests all data again, after a reply was lost. */
  private askAnew(): void {
    this.Rpc(RequestId.teamFightInfo, {});
  }

  private keepRun(run: RunData | null): void {
    this.roundInfo = this.parseRoundData(run);
    if (this.info) this.info.roundData = this.roundInfo;
  }

  parseRoundData(run: RunData | null): RunData | null {
    return run && { ...run, cachedEnemy: run.cachedEnemy && this.named(run.cachedEnemy) };
  }

  // ---- season and score

  get topRanklist(): readonly TeamFightRank[] {
    return this._topRanklist;
  }

  get myOrder(): number {
    return this._myOrder;
  }

  get myPoint(): number {
    return this._myPoint;
  }

  get maxPoint(): number {
    return this._maxPoint;
  }

  /** Whether a run can be started now. */
  isGameStageOpen(): boolean {
    return this.info?.stage === Season.Running;
  }

  parseRankByScore(score: number): number | null {
    return danOf(tables(), score);
  }

  parseCurDanValueByScore(score: number): { rank: number | null; curValue: number; maxValue: number } {
    return progressOf(tables(), score);
  }

  changePoint(score: number): void {
    this._myPoint = score;
    this._maxPoint = Math.max(this._maxPoint, score);
    dispatch(MessageDef.TEAMFIGHT_SCORE_UPDATE);
  }

  updateTopRank(): void {
    const isFresh =
      this._lastUpdateTopRankTime >= 0 && GameServer.serverTimeMilli - this._lastUpdateTopRankTime < FRESH;
    if (isFresh) {
      dispatch(MessageDef.TEAMFIGHT_UPDATE_TOP_RANK);
      return;
    }
    this.askOnce(RequestId.teamFightTop, {}, {}, ({ rank, ranklist }) => {
      this._topRanklist = ranklist;
      this._myOrder = rank;
      this._lastUpdateTopRankTime = GameServer.serverTimeMilli;
      dispatch(MessageDef.TEAMFIGHT_UPDATE_TOP_RANK);
    });
  }

  getPlayerRankData(dbid: string): TeamFightRank | null {
    return this._topRanklist.find((entry) => entry.dbid === dbid) ?? null;
  }

  sendGetRankDetial(dbid: string, done: (reply: TeamFightPlayer | null) => void): void {
    this.askOnce(RequestId.teamFightPlayer, { dbid }, {}, (reply) => done(reply.playerDetail ? reply : null));
  }

  // ---- rewards of ranks

  private keepRewards(rewards: readonly RankReward[]): void {
    this._rankFirstRecords = new Map(rewards.map((reward) => [reward.rank, reward]));
  }

  /** All ranks with a first-time reward, and whether it was claimed. */
  getRankFirstRewardsData(): RankReward[] {
    return records(tables().TeamFightScoreConfig)
      .filter(({ firstRewards }) => firstRewards.length)
      .map(({ id }) => this._rankFirstRecords.get(id) ?? { rank: id, record: 0 });
  }

  checkRankRewardUnlock(dan: number): boolean {
    return !!this.info && hasReached(tables(), dan, this._maxPoint);
  }

  checkRankFirstRewardRed(): boolean {
    return this.getRankFirstRewardsData().some(({ rank, record }) => !record && this.checkRankRewardUnlock(rank));
  }

  sendRankReward(rank: number): void {
    this.askPerRow(RequestId.teamFightRankReward, { rank }, {}, ({ rankReward, rewardInfo }) => {
      this.keepRewards(rankReward);
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.TEAMFIGHT_SEASON_REWARD_RECEIVE);
    });
  }

  // ---- run log

  /** Null until it was requested. */
  get logRecords(): readonly RunRecord[] | null {
    return this._logRecords;
  }

  lopRequest(): void {
    this.askOnce(RequestId.teamFightLog, {}, {}, ({ records: log }) => {
      this._logRecords = log;
      dispatch(MessageDef.TEAMFIGHT_LOG_UPDATE);
    });
  }

  // ---- line-ups

  get nowDeckId(): number {
    return this._nowDeckId;
  }

  set nowDeckId(deck: number) {
    this._nowDeckId = deck;
  }

  getBattleTeamHeros(deck: number): number[] | null {
    return this.info?.decks[deck] ?? null;
  }

  checkHeroInBattleById(deck: number, id: number): boolean {
    return !!this.getBattleTeamHeros(deck)?.includes(id);
  }

  private keepDeck(deck: number, ids: number[]): void {
    if (this.info) this.info.decks = { ...this.info.decks, [deck]: ids };
    dispatch(MessageDef.TEAMFIGHT_EXCHANGEBATTLEHEROID);
  }

  /**
   * Saves a complete line-up. It applies immediately, so that further changes build on it. If the server refuses, it sends the valid one.
   */
  sendDeckIndex(deck: number, ids: number[]): void {
    this.keepDeck(deck, ids);
    const change = ++this.lastDeckChange;
    const kept = (reply: ReplyOf<typeof RequestId.teamFightDeck>): void => {
      if (change === this.lastDeckChange) this.keepDeck(reply.deck, reply.ids);
    };
    this.ask(RequestId.teamFightDeck, { deck, ids }, {}, kept, () => this.askAnew());
  }

  // ---- the run

  sendOneRoundItem(
    deck: number,
    multiple = MultipleTicketDataMgr.ins().get(MultipleTicketType.TeamFight)?.multiple ?? 1,
  ): void {
    this.askOnce(RequestId.teamFightStart, { deck, multiple }, {}, ({ roundData }) => {
      this.keepRun(roundData);
      dispatch(MessageDef.TEAM_FIGHT_START_ONE_ROUND);
    });
  }

  isLastStage(): boolean {
    return !!this.roundInfo && isWon(tables(), this.roundInfo);
  }

  /** The run can go no further: all stages are won, or all lives lost. */
  isAllEnd(): boolean {
    return !!this.roundInfo && isOver(tables(), this.roundInfo);
  }

  getSulpHp(): number {
    return this.roundInfo ? lives(tables(), this.roundInfo) : 0;
  }

  getHpListDAta(left = this.getSulpHp()): { isLost: boolean }[] {
    return Array.from({ length: tables().TeamFightBaseConfig?.initialLife ?? 0 }, (_, i) => ({ isLost: i >= left }));
  }

  /** Opponent defeated at a stage. */
  getHeadInfo(stage: number): { name: string; avatar?: number } | undefined {
    const beaten = this.roundInfo?.beaten[stage - 1];
    return beaten && this.named(beaten);
  }

  // ---- the opponent

  getEnemyInfo(): Enemy | null {
    return this.lastEnemy ?? this.roundInfo?.cachedEnemy ?? null;
  }

  /** Generates an opponent's name and avatar. The same number always gives the same ones. */
  randomHeadInfo(number: number): { name: string; avatar: number } {
    const [first, last] = this.aiNameRandomRange;
    return { name: text(first + (number % (last - first + 1))), avatar: portraitFor(GameModules.Config, number) };
  }

  /** Gives generated opponents a name and an avatar, and the player's own rank if the server has sent none. */
  private named<Somebody extends { dbid: string; scoreLevel?: number }>(somebody: Somebody): Somebody {
    const number = Number(somebody.dbid);
    // Robots of some servers have ids with letters, and a name of their own.
    if (somebody.dbid.length >= PLAYER_ID || Number.isNaN(number)) return somebody;
    return {
      ...somebody,
      ...this.randomHeadInfo(number),
      scoreLevel: somebody.scoreLevel || (this.info?.dan ?? 0),
    };
  }

  sendStartBattle(stage: number, failed?: Then): void {
    const matched = ({ cachedEnemy }: ReplyOf<typeof RequestId.teamFightMatch>): void => {
      if (!this.roundInfo) return;
      this.roundInfo.cachedEnemy = this.named(cachedEnemy);
      dispatch(MessageDef.TEAM_FIGHT_MATCHED);
    };
    this.askOnce(RequestId.teamFightMatch, { stage }, {}, matched, failed);
  }

  // ---- the fight

  /** Whether a started fight is unfinished. Its seed and placement are stored in the run. */
  checkIsCacheBattle(): boolean {
    return !!this.roundInfo?.fightSeed && !!this.roundInfo.elves && !!this.getEnemyInfo();
  }

  /**
   * Starts a fight and fixes its placement. Without a reply it is unknown whether the fight has started, so the window closes and reopens
   * with the server's data.
   */
  sendBattleGetSeed(stage: number, elves: PlacedHero[], done: (reply: FightBegin) => void): void {
    const begun = (reply: FightBegin): void => {
      // Some servers reply with the seed only.
      const placed = reply.elves.length ? reply.elves : elves;
      if (this.roundInfo) Object.assign(this.roundInfo, { fightSeed: reply.seed, elves: placed });
      done(reply);
    };
    this.askOnce(RequestId.teamFightSeed, { stage, elves }, {}, begun, this.breakOff);
  }

  private breakOff(): void {
    this.CloseBattleLayer();
    this.askAnew();
  }

  StartBattleLayer(): void {
    openWindow(BATTLE);
  }

  CloseBattleLayer(): void {
    closeWindow(BATTLE);
  }

  /** Reports the result of a fight. Without a reply, requests the current state and continues from there. */
  sendOneGameEnd(report: FightReport, hasGivenUp = false): void {
    const lastCoinNum = GameModules.ItemModel.GetItemCount(COIN);
    const { fightResult } = report;
    // A push with the new state may arrive before the reply.
    const [enemy, before] = [this.getEnemyInfo(), this.roundInfo];
    const ended = (reply: FightEnd): void => {
      const addExp = before ? this.culAddShopExp(before, reply.roundData) : 0;
      this.lastEnemy = enemy;
      this.showEnd({ ...reply, fightResult, lastCoinNum, addExp }, hasGivenUp);
    };
    this.askOnce(RequestId.teamFightEnd, report, {}, ended, this.breakOff);
  }

  private showEnd(end: OneSettlement, hasGivenUp: boolean): void {
    const { roundData, rewardInfo, fightResult } = end;
    const items = rewardInfo.items.filter(({ id }) => id !== SHOP_EXP);
    const shown = { ...end, rewardInfo: { ...rewardInfo, items } };
    entrance()?.setLootGrTouchEnabled(false);
    const goOn = (): void => {
      this.lastEnemy = null;
      // The season, and with it the run, may have ended meanwhile.
      if (this.roundInfo) this.keepRun(roundData);
      this.CloseBattleLayer();
      this.settleGameAnim(fightResult, () => {
        entrance()?.setLootGrTouchEnabled(true);
        dispatch(MessageDef.TEAM_FIGHT_ONE_SETTLE_END);
      });
    };
    openEnd('TeamFightOneSettlementView', [shown, hasGivenUp], goOn);
  }

  culAddShopExp(before: Shop, after: Shop): number {
    return expBetween(tables(), before, after);
  }

  private settleGameAnim(result: FightResult, done: () => void): void {
    const hasWon = result !== FightResult.Lost;
    const finish = (): void => {
      if (this.isAllEnd()) afterPause(hasWon, () => this.sendEarlyEnd(done, done));
      else done();
    };
    if (hasWon && !this.isLastStage() && this.roundInfo) walkOn(this.roundInfo.stage, finish);
    else finish();
  }

  /** Ends the run at any stage. */
  sendEarlyEnd(done?: Then, failed?: Then): void {
    const ended = (reply: ReplyOf<typeof RequestId.teamFightSettle>): void => {
      const { rank, record } = reply;
      const { score, lifeCost, stage } = record;
      if (this.info) Object.assign(this.info, { rank, score, dan: this.parseRankByScore(score) });
      // The season may have ended meanwhile, and the run with it.
      if (this.roundInfo) Object.assign(this.roundInfo, { lifeCost, stage });
      const close = (): void => {
        this.keepRun(null);
        dispatch(MessageDef.TEAM_FIGHT_ROUND_END_UPDATE);
      };
      openEnd('TeamFightAllSettlementView', [reply], close);
      this._myOrder = rank;
      this.changePoint(score);
      this._lastUpdateTopRankTime = -1;
      this._logRecords?.push(record);
      done?.();
      dispatch(MessageDef.TEAMFIGHT_INFO_UPDATE);
    };
    this.askOnce(RequestId.teamFightSettle, {}, {}, ended, () => {
      this.askAnew();
      failed?.();
    });
  }

  // ---- the shop

  getShopLevel(): number {
    return this.roundInfo?.shopLevel ?? 1;
  }

  isMaxShopLv(level: number): boolean {
    return isTopShop(tables(), level);
  }

  /** Maximum number of heroes on the board. */
  getSetMaxHeroCount(level: number): number {
    return shopRow(tables(), level)?.population ?? 0;
  }

  getCanBattleHeroCount(level: number): number {
    return this.getSetMaxHeroCount(level);
  }

  isPackNoneHero(): boolean {
    return !this.roundInfo?.pack[TeamFightEquipItemType.hero].length;
  }

  isCanBuy(id: number, type: TeamFightEquipItemType, showTip = false): boolean {
    if (!this.roundInfo) return false;
    const answer = fits(tables(), this.roundInfo.pack, { id, type });
    if (showTip && answer !== 'yes')
      tip(answer === 'full' ? () => say('背包已经放满了') : () => say('它已经不能再升星了'));
    return answer === 'yes';
  }

  getShopCostCount(id: number, type: TeamFightEquipItemType, level = 1): number {
    return priceOf(tables(), { id, type }, level);
  }

  /** Coins received for selling a hero or equipment. */
  getShellCount(id: number, type: TeamFightEquipItemType, level = 1): number {
    return valueOf(tables(), { id, type }, level);
  }

  getConfig(id: number, type: TeamFightEquipItemType, level = 1) {
    return levelsOf(tables(), { id, type })[level];
  }

  /** The highest possible level of a hero or item. */
  getMaxLevel(type: TeamFightEquipItemType): number {
    const { TeamFightHeroConfig, TeamFightEquipConfig } = tables();
    const rows = records(type === TeamFightEquipItemType.hero ? TeamFightHeroConfig : TeamFightEquipConfig);
    return Math.max(1, ...Object.keys(rows[0] ?? {}).map(Number));
  }

  private packed({ id, type }: Offer): PackEntry | undefined {
    return this.roundInfo?.pack[type].find((entry) => entry.id === id);
  }

  /** Whether another copy can be merged into an existing one, and whether it would reach the next level. */
  isUpLevelAndUpStar(id: number, type: TeamFightEquipItemType): { isCanUpLevel: boolean; isCanUpStar: boolean } {
    const entry = this.packed({ id, type });
    const isCanUpLevel = !!entry && !this.isMaxStar(id, type);
    return { isCanUpLevel, isCanUpStar: isCanUpLevel && grown(entry).level > entry.level };
  }

  isMaxStar(id: number, type: TeamFightEquipItemType): boolean {
    const entry = this.packed({ id, type });
    return !!entry && isTopLevel(tables(), { id, type }, entry.level);
  }

  /** Pictures of a hero's races and jobs. */
  getLeftTopIcon(id: number, type: TeamFightEquipItemType, _level = 1, notShowJob = false): string[] {
    const elf = type === TeamFightEquipItemType.hero ? GameModules.Config.ElfConfig?.[id] : undefined;
    if (!elf) return [];
    const jobs = notShowJob ? [] : elf.jobs.map((job) => ResDataPath.GetTeamFightJobIcon(job));
    return [...elf.races.map((race) => ResDataPath.GetTeamFightRaceIcon(race)), ...jobs];
  }

  /** Buys an offer. The same offer cannot be bought twice at once, but several offers can be bought without waiting for the replies. */
  sendBuyItem(index: number): void {
    if (this.isRefreshing || this.buying.has(index) || !this.roundInfo?.shopItems[index]) return;
    this.buying.add(index);
    const bought = ({ type, itemData }: ReplyOf<typeof RequestId.teamFightBuy>): void => {
      const run = this.roundInfo;
      if (!run) return;
      run.shopItems[index] = null;
      const pack = [...run.pack[type]];
      const at = pack.findIndex(({ id }) => id === itemData.id);
      const hasRisen = at >= 0 && itemData.level > pack[at].level;
      const place = at < 0 ? pack.length : at;
      pack[place] = itemData;
      run.pack = { ...run.pack, [type]: pack };
      countLesson(run);
      dispatch(MessageDef.TEAM_FIGHT_BUY_CHANGE, type, index, place, at >= 0, hasRisen);
    };
    this.ask(
      RequestId.teamFightBuy,
      { index },
      {},
      (reply) => this.buying.finish(index, () => bought(reply)),
      () => this.buying.drop(index),
    );
  }

  /** Runs `tap` now, or after the replies to all purchases, which change the coins, the pack and the offers. */
  afterPurchases(tap: () => void): void {
    this.buying.runAfterAll(tap);
  }

  private changeRun(change: Partial<RunData>): boolean {
    return !!this.roundInfo && !!Object.assign(this.roundInfo, change);
  }

  /** Sells something from the pack. Its place changes with each sale, so several sales follow one another. */
  sendShellItem(_index: number, id: number, type: TeamFightEquipItemType): void {
    const sell = (): void => {
      const index = this.roundInfo?.pack[type].findIndex((one) => one.id === id) ?? -1;
      if (index < 0) return;
      this.askOnce(RequestId.teamFightSell, { index, id, type }, {}, ({ pack, count }) => {
        if (this.roundInfo) this.changeRun({ pack: { ...this.roundInfo.pack, [type]: pack } });
        dispatch(MessageDef.TEAM_FIGHT_DELETE_CHANGE, count);
      });
    };
    this.afterPurchases(() => afterReply(RequestId.teamFightSell, sell));
  }

  sendBuyShopExp(): void {
    this.askOnce(RequestId.teamFightExp, {}, {}, (shop) => {
      if (this.changeRun(shop)) dispatch(MessageDef.TEAM_FIGHT_EXP_CHANGE);
    });
  }

  sendRefreshShop(): void {
    if (this.isRefreshing) return;
    this.isRefreshing = true;
    const refreshed = (shop: Pick<RunData, 'shopItems'>): void => {
      this.isRefreshing = false;
      if (this.changeRun(shop)) dispatch(MessageDef.TEAM_FIGHT_SHOP_REFRESH);
    };
    this.ask(RequestId.teamFightRefresh, {}, {}, refreshed, () => (this.isRefreshing = false));
  }

  sendLockChange(lock: boolean): void {
    this.askOnce(RequestId.teamFightLock, { lock }, {}, (shop) => {
      if (this.changeRun(shop)) dispatch(MessageDef.TEAM_FIGHT_LOCK_CHANGE);
    });
  }
}
