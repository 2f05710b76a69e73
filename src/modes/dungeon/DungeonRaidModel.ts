import { MapEntityStatus } from '../../battle/entity/MapEntityStatus';
import { FightType } from '../../battle/fight/fightKinds';
import { getcurData } from '../../battle/map/rounds';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { type Rows, records } from '../../core/config/rows';
import { System } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { XY } from '../../core/random/MathUtils';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { getUserSerialInfo } from '../../core/util/userSettings';
import { storage } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { type Answer, PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { breakOff, challengeBoss, presentBloodlines, settleBoss, showDungeonFight, showDungeonResult } from './fights';
import { dailyLimit, fervour, floorOfMap, floorWith, indexOf, nextReel, placeOf } from './floor';
import {
  type BossRanking,
  type BossSettlement,
  type BountyTask,
  type CatchEntry,
  Daily,
  type DungeonBoxState,
  type DungeonInfo,
  type DungeonMonsterState,
  type DungeonPerson,
  type DungeonResult,
  type DungeonRobotState,
  type FloorChange,
  type FloorState,
  type Recover,
  TaskState,
  type WantedInfo,
} from './messages';
import { CAUGHT, loyaltyNeeded } from './petSouls/rules';
import { forgiven, levelOf } from './pk';
import {
  type DungeonBoxRecord,
  type DungeonCatchRecord,
  type DungeonMonsterRecord,
  type DungeonRobotRecord,
  dungeonScene,
} from './scene';
import type { DungeonBase, DungeonTables } from './tables';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/dungeon': DungeonTables & {
      PetSoulConfig: Rows<{ quality: number }>;
      PetSoulQualityConfig: Rows<{ point: number }>;
    };
  }
}

type Info = Pick<FloorState, 'bossInfo' | 'bossDamage' | 'bossRank' | 'petSoulBoss'> & {
  monsters: DungeonMonsterRecord[];
  boxes: DungeonBoxRecord[];
  robots: DungeonRobotRecord[];
  catches: FloorState['catches'];
};

const PK_CHECK = 1000;
const NOTHING_TO_WASH = 30036890; // 你心中没有杀气
const FIGHT_REFUSALS = {
  1: 30036874, // 地宫尚未开放
  2: 30036875, // 你正在休养，无法行动
  3: 30036876, // 目标已经离开
  6: 30036912, // 营地与地牢内不能动手
  7: 30036965, // 对方正忙，稍后再试
  8: 30036965, // 对方正忙，稍后再试
  10: 30036888, // 今日次数已用完
};
const OPEN_REFUSALS: Record<number, number> = {
  1: 30036909, // 今日开启宝箱的次数已用完
  2: 30036845, // 这只宝箱已被别人打开
  3: 30036910, // 有人正在开启这只宝箱
  4: 30036877, // 你正在战斗
  5: 30036908, // 距离太远
  6: 30036875, // 你正在休养，无法行动
};
const ROB_REFUSALS = { 1: 30036874, 2: 30036875, 3: 30036876, 4: 30036877, 5: 30036908, 6: 30036912 };
const CATCH_REFUSALS = { 1: 30036992, 2: 30036994, 3: 30036876, 4: 30036990, 5: 30036908, 6: 30036875 };
const SOULS_FLOOR = 2;
const trackKey = (): string => `${getUserSerialInfo()}DungeonTrackTask`;

/** The player's dungeon data, and the state of his current floor. */
export class DungeonRaidModel extends BaseSystem {
  raidInfo: DungeonInfo | undefined;
  floorInfo: { floor: number; floorInfo: Info } | undefined;
  /** Time of the revival in ms; 0 while alive. */
  _rebornTime = 0;
  /** Time of the last reported movement in seconds. */
  _lastMoveTime = 0;
  /** Set while the player changes the floor to reach a task monster, or a wanted player. */
  isWaitForTrackingTask = false;
  isWaitForChasing = false;
  openRewardFindViewFlag = false;
  autoChallengeBossFlag = false;
  bossKill: { name: string; rank: number; damage: number } | undefined;
  /** Result of a boss, kept until the player has watched his own fight to the end. */
  dungeon_boss_settle: BossSettlement | undefined;
  private readonly floorRankInfo: Record<number, DungeonPerson[]> = {};
  private readonly floorRankUpdateInterval = 10_000;
  private readonly floorRankUpdateTimeStamp: Record<number, number> = {};
  private _nowTrackTaskId = 0;
  private _isInJail = false;
  private status: { status: number } | undefined;
  private tasks: BountyTask[] = [];
  private bosses: PushOf<typeof PushId.dungeonBosses> = { bosses: {}, nextTime: 0 };
  private bossRanking: BossRanking | undefined;
  private wanted: WantedInfo | undefined;
  /** Result of a fight that arrived before the screen was ready. */
  private lateResult: DungeonResult | undefined;

  constructor() {
    super();
    MessageCenter.ins().addListener(MessageDef.OPEN_MAIN_VIEW, this.showLateResult, this);
    this.regNetMsg(PushId.mapPlayerSpeed, this.UpdatePlayerSpeed);
    this.regNetMsg(PushId.dungeonInfo, this.onRaidInfoUpdate);
    this.regNetMsg(PushId.dungeonStatus, this.onRaidStatusUpdate);
    this.regNetMsg(PushId.dungeonFloor, this.onFloorInfo);
    this.regNetMsg(PushId.dungeonFloorChange, this.sc_dungeon_floor_info_update);
    this.regNetMsg(PushId.dungeonBoss, this.sc_dungeon_boss_create);
    this.regNetMsg(PushId.dungeonBossSettle, this.sc_dungeon_boss_settle);
    this.regNetMsg(PushId.dungeonBosses, this.sc_dungeon_all_floor_boss_refresh);
    this.regNetMsg(PushId.dungeonBossDead, this.onBossDead);
    this.regNetMsg(PushId.dungeonBossHp, this.sc_dungeon_boss_hp_update);
    this.regNetMsg(PushId.dungeonFight, this.sc_dungeon_fight);
    this.regNetMsg(PushId.dungeonFightEnd, this.sc_dungeon_fight_finish);
    this.regNetMsg(PushId.dungeonReborn, this.sc_dungeon_reborn_time);
    this.regNetMsg(PushId.dungeonDuel, this.sc_dungeon_duel_launch);
    this.regNetMsg(PushId.dungeonTasks, this.onTaskUpdate);
    this.regNetMsg(PushId.dungeonBox, this.sc_dungeon_box_create);
    this.regNetMsg(PushId.dungeonBoxReward, this.sc_dungeon_box_reward);
    this.regNetMsg(PushId.dungeonCatch, this.sc_dungeon_catch_enter);
    this.regNetMsg(PushId.dungeonCatchEnd, this.sc_dungeon_catch_leave);
    this.regNetMsg(PushId.dungeonSoulBoss, this.sc_dungeon_petsoul_boss_refresh);
  }

  override OnSocketClose(): void {
    this.autoChallengeBossFlag = false;
    this.isWaitForTrackingTask = this.isWaitForChasing = false;
    this._rebornTime = 0;
    this.dungeon_boss_settle = undefined;
    this.leaveSoul();
  }

  /** A new day has new rewards to recover. */
  override OnDayTimer(): void {
    this.openRewardFindViewFlag = false;
  }

  private get base(): DungeonBase | undefined {
    return GameModules.Config.DungeonBaseConfig;
  }

  // ---- player data from the server

  private UpdatePlayerSpeed({ id, speedUp }: PushOf<typeof PushId.mapPlayerSpeed>): void {
    dungeonScene()?.UpdatePlayerInfo({ id, speedUp });
  }

  private onRaidInfoUpdate(info: DungeonInfo): void {
    this.raidInfo = info;
    for (const event of [
      MessageDef.DUNGEON_INFO_UPDATE,
      MessageDef.DUNGEON_PK_UPDATE,
      MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE,
      MessageDef.DUNGEON_REWARD_FIND_VIEW_UPDATE,
      MessageDef.DUNGEON_OUTPUT_UPRATE,
    ])
      dispatch(event);
  }

  private onRaidStatusUpdate(status: { status: number }): void {
    const wasOpen = !!this.status?.status;
    this.status = status;
    dispatch(MessageDef.DUNGEON_STATUS_UPDATE);
    if (wasOpen && !status.status && dungeonScene()) dispatch(MessageDef.DUNGEON_CLOSE);
  }

  private sc_dungeon_reborn_time({ time }: { time: number }): void {
    this._rebornTime = time;
    dispatch(MessageDef.DUNGEON_REBORN_COUNTDOWN);
    if (time > GameServer.serverTimeMilli) dispatch(MessageDef.DUNGEON_PLAYER_DIED);
  }

  private sc_dungeon_duel_launch(card: PushOf<typeof PushId.dungeonDuel>): void {
    dispatch(MessageDef.DUNGEON_DUEL_LAUNCH, card);
  }

  private onTaskUpdate({ tasks }: { tasks: BountyTask[] }): void {
    this.tasks = tasks;
    dispatch(MessageDef.DUNGEON_TASK_UPDATE);
    dispatch(MessageDef.DUNGEON_OUTPUT_UPRATE);
  }

  // ---- floor data from the server

  private onFloorInfo({ floor, floorInfo }: PushOf<typeof PushId.dungeonFloor>): void {
    const isElsewhere = this.floorInfo?.floor !== floor;
    this.floorInfo = {
      floor,
      floorInfo: {
        ...floorInfo,
        monsters: floorInfo.monsters.map((monster) => this.parseMonsterData(monster, floor)),
        boxes: floorInfo.boxes.map((box) => this.parseBoxData(box)),
        robots: floorInfo.robots.map((robot) => this.parseRedNameRobotData2(robot, floor)),
      },
    };
    dispatch(MessageDef.DUNGEON_FLOOR_UPDATE);
    if (isElsewhere) dispatch(MessageDef.DUNGEON_FLOOR_CHANGEDE);
  }

  /** Passes changes to the map. The stored lists keep the state at the player's arrival. */
  private sc_dungeon_floor_info_update({ monsters = [], boxes = [], robots = [], catches = [] }: FloorChange): void {
    const scene = dungeonScene();
    const floor = this.floorInfo?.floor;
    if (!scene || !floor) return;
    for (const monster of monsters) scene.reFreshMonster(this.parseMonsterData(monster, floor));
    for (const box of boxes) scene.RefreBox(this.parseBoxData(box));
    for (const robot of robots) scene.reFreshRedNameRobat(this.parseRedNameRobotData(robot, floor));
    for (const attempt of catches) scene.reFreshCatch(attempt);
  }

  private parseMonsterData(monster: DungeonMonsterState, floor: number): DungeonMonsterRecord {
    const { Config } = GameModules;
    const place = placeOf(Config, floor, monster);
    return { ...monster, ...place, petSoulQuality: Config.PetSoulConfig?.[place.petSoulID]?.quality ?? 1 };
  }

  private parseBoxData(box: DungeonBoxState): DungeonBoxRecord {
    return { ...box, isSelf: box.playerId === GameModules.ActorModel.actorID };
  }

  private parseRedNameRobotData(robot: DungeonRobotState, floor: number): DungeonRobotRecord {
    const { DungeonRobotMoveConfig, DungeonSinRobotConfig, DungeonSinConfig } = GameModules.Config;
    const star = DungeonSinRobotConfig?.[robot.id]?.star ?? 0;
    const sin = records(DungeonSinConfig).findLast((level) => level.star === star);
    return {
      ...robot,
      pathNodes: DungeonRobotMoveConfig?.[floor]?.[robot.pathId]?.movePoint ?? [],
      showInfo: GameModules.FashionModel.CreateDungeonRobotShowInfo(robot.id),
      pkValue: sin?.sinMin ?? 0,
      pkStar: sin ? star : 0,
    };
  }

  /** Like `parseRedNameRobotData`, with the current position on the robot's route. A fighting or defeated robot does not move. */
  private parseRedNameRobotData2(robot: DungeonRobotState, floor: number): DungeonRobotRecord {
    const record = this.parseRedNameRobotData(robot, floor);
    const time = GameServer.serverTimeMilli;
    return robot.status === MapEntityStatus.None ? { ...record, ...getcurData(record, time), time } : record;
  }

  private sc_dungeon_box_create({ box }: { box: DungeonBoxState }): void {
    dungeonScene()?.createBox(this.parseBoxData(box));
    dispatch(MessageDef.DUNGEON_BOX_TIP_UPDATE);
  }

  private sc_dungeon_box_reward({ rewardInfo }: PushOf<typeof PushId.dungeonBoxReward>): void {
    GetRewardView.Open(rewardInfo);
  }

  // ---- floor boss

  private sc_dungeon_boss_create({ floor, ...boss }: PushOf<typeof PushId.dungeonBoss>): void {
    const scene = dungeonScene();
    if (!scene || this.floorInfo?.floor !== floor) return;
    Object.assign(this.floorInfo.floorInfo, boss);
    scene.InitLeaderBoss(true);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_CREATE);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
  }

  private sc_dungeon_all_floor_boss_refresh(bosses: PushOf<typeof PushId.dungeonBosses>): void {
    this.bosses = bosses;
    dispatch(MessageDef.DUNGEON_BOSS_TIP_UPDATE);
  }

  private onBossDead({ floor }: { floor: number }): void {
    const info = this.getCurFloorInfo();
    if (this.getCurFloor() !== floor || !info?.bossInfo) return;
    info.bossInfo.hp = 0;
    dispatch(MessageDef.DUNGEON_CLEAR_LEADER_BOSS);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
  }

  private sc_dungeon_boss_hp_update(news: PushOf<typeof PushId.dungeonBossHp>): void {
    const info = this.getCurFloorInfo();
    if (!info?.bossInfo) return;
    const { bossDamage, bossRank, ...boss } = news;
    Object.assign(info, { bossDamage, bossRank });
    Object.assign(info.bossInfo, boss);
    dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
    dispatch(MessageDef.DUNGEON_BOSS_RANK_UPDATE);
  }

  /** Delays the result while the player is watching his own fight against the boss. */
  private sc_dungeon_boss_settle(settlement: BossSettlement): void {
    if (GameModules.RaidMgr.mBattleRaid?.raidType === FightType.DungeonBoss) this.dungeon_boss_settle = settlement;
    else this.m_sc_dungeon_boss_settle(settlement);
  }

  m_sc_dungeon_boss_settle(settlement: BossSettlement): void {
    settleBoss(this, settlement);
  }

  SetAutoChallengeBoss(on: boolean): void {
    this.autoChallengeBossFlag = on;
    dispatch(MessageDef.DUNGEON_AUTO_CHALLENGE_STATE);
  }

  OnAutoChallengeBoss(): void {
    challengeBoss(this);
  }

  // ---- fights

  private sc_dungeon_fight({ fightInfo }: PushOf<typeof PushId.dungeonFight>): void {
    showDungeonFight(this, fightInfo);
  }

  private sc_dungeon_fight_finish(result: DungeonResult): void {
    if (result.isLate && !registry.get('MainPanelHelper')?.isShow()) this.lateResult = result;
    else if (this.raidInfo) showDungeonResult(this, this.raidInfo, result);
  }

  private showLateResult(): void {
    const { lateResult } = this;
    this.lateResult = undefined;
    if (lateResult && this.raidInfo) showDungeonResult(this, this.raidInfo, lateResult);
  }

  // ---- pet souls

  /** The soul that the player is trying to catch. */
  private catching: DungeonCatchRecord | undefined;

  getCatching(): DungeonCatchRecord | undefined {
    return this.catching;
  }

  private sc_dungeon_catch_enter(entry: CatchEntry): void {
    const scene = dungeonScene();
    if (!scene) return;
    this.catching = this.parseCatchData(entry);
    this.addDailyRecords(Daily.Catches, 1);
    scene.catchEnter(this.catching);
    dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
  }

  private parseCatchData(entry: CatchEntry): DungeonCatchRecord {
    const { Config } = GameModules;
    const { monsterId, petSoulID } = placeOf(Config, SOULS_FLOOR, entry);
    const quality = Config.PetSoulConfig?.[petSoulID]?.quality ?? 0;
    return {
      ...entry,
      monsterId,
      index: indexOf(entry.uid),
      petSoulID,
      mapId: GameModules.RaidMgr.mMapRaid?.mMapId ?? 0,
      maxCatchCount: this.base?.onceLimitCatchTime ?? 0,
      maxLoyalty: loyaltyNeeded(Config, quality),
    };
  }

  /** Called when the time for catching is over or the player has left. */
  private sc_dungeon_catch_leave({ uid }: { uid: number }): void {
    if (this.catching?.uid === uid) this.leaveSoul();
  }

  private leaveSoul(): void {
    if (!this.catching) return;
    this.catching = undefined;
    dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
  }

  private sc_dungeon_petsoul_boss_refresh({ petSoulBoss }: PushOf<typeof PushId.dungeonSoulBoss>): void {
    const info = this.getCurFloorInfo();
    if (info) info.petSoulBoss = petSoulBoss;
    dispatch(MessageDef.DUNGEON_PETSOUL_BOSS_UPDATE);
  }

  // ---- requests

  sendStartFight(type: number, mapId: number, targetId: string, onOk?: () => void): void {
    const stop = () => this.autoChallengeBossFlag && this.SetAutoChallengeBoss(false);
    this.ask(RequestId.dungeonStart, { type, mapId, targetId }, FIGHT_REFUSALS, () => onOk?.(), stop);
  }

  sendFinishFight(mapId: number): void {
    const { RaidMgr } = GameModules;
    const shown = RaidMgr.mBattleRaid;
    const failed = () => shown && shown === RaidMgr.mBattleRaid && breakOff(this);
    this.ask(RequestId.dungeonFinishFight, { mapId }, {}, undefined, failed);
  }

  /** If the request is refused, the reply contains the current state of the box. */
  sendOpenBox(mapId: number, boxId: number): void {
    this.askOnce(RequestId.dungeonOpenBox, { mapId, boxId }, null, ({ result, box }) => {
      if (OPEN_REFUSALS[result]) tip(OPEN_REFUSALS[result]);
      if (box) dungeonScene()?.RefreBox(this.parseBoxData(box));
    });
  }

  sendRobBox(mapId: number, boxId: number): void {
    this.askOnce(RequestId.dungeonRobBox, { mapId, boxId }, ROB_REFUSALS);
  }

  sendCancleBox(mapId: number, boxId: number): void {
    this.askOnce(RequestId.dungeonCancelBox, { mapId, boxId });
  }

  sendOpenBossReward(id: number): void {
    this.askOnce(RequestId.dungeonBossReward, { id }, {}, ({ rewardInfo }) => {
      const boxes = this.raidInfo?.bossBoxes;
      if (boxes) boxes[id] = Math.max(0, (boxes[id] ?? 0) - 1);
      this.addDailyRecords(Daily.Trophies, 1);
      GetRewardView.Open(rewardInfo, () => presentBloodlines(rewardInfo));
      dispatch(MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE);
    });
  }

  /** Uses items that reduce the player's guilt. */
  sendDungeonUseItem(id: number, count: number): void {
    if (this.checkIsInJail()) return;
    if (this.getPkVal() <= 0) tip(NOTHING_TO_WASH);
    else if (GameModules.ItemModel.checkItemEnough(id, count))
      this.askOnce(RequestId.dungeonUseItem, { id, count }, {}, ({ pkValue, nextPKValueReduceTime }) => {
        if (!this.raidInfo) return;
        Object.assign(this.raidInfo, { pkValue, nextPkValueReduceTime: nextPKValueReduceTime });
        dispatch(MessageDef.DUNGEON_PK_UPDATE);
      });
  }

  /** Changes the floor. The scene changes when the server has confirmed it. */
  sendTransferFloor(mapId: number, failed?: () => void): void {
    this.askOnce(RequestId.dungeonTransfer, { mapId }, {}, undefined, failed);
  }

  /** Strongest players on a floor. Requests new data after some time and dispatches an event when it arrives. */
  getFloorRank(floor: number): readonly DungeonPerson[] {
    const now = GameServer.serverTimeMilli;
    if (now - (this.floorRankUpdateTimeStamp[floor] ?? 0) >= this.floorRankUpdateInterval) {
      this.floorRankUpdateTimeStamp[floor] = now;
      this.ask(RequestId.dungeonFloorRank, { floor }, {}, ({ ranklist }) => {
        this.floorRankInfo[floor] = ranklist;
        dispatch(MessageDef.DUNGEON_TRANSFER_VIEW_UPDATE);
      });
    }
    return this.floorRankInfo[floor] ?? [];
  }

  sendDuel(launch: boolean, targetId: string): void {
    this.askOnce(RequestId.dungeonDuel, { launch, targetId }, FIGHT_REFUSALS);
  }

  sendAcceptDuel(accept: boolean, remember: boolean): void {
    this.askOnce(RequestId.dungeonAcceptDuel, { accept, remember });
  }

  sendBossRankInfo(floor: number): void {
    this.ask(RequestId.dungeonBossRank, { floor }, {}, (ranking) => {
      this.bossRanking = ranking;
      dispatch(MessageDef.DUNGEON_BOSS_RANK_VIEW_UPDATE);
    });
  }

  sendWantedList(): void {
    this.ask(RequestId.dungeonWanted, {}, {}, (wanted) => {
      this.wanted = wanted;
      dispatch(MessageDef.DUNGEON_WANTED_UPDATE);
    });
  }

  sendTaskRefresh(index: number, taskId: number): void {
    this.askOnce(RequestId.dungeonTaskRefresh, { index, taskId });
  }

  sendTaskReceive(index: number, taskId: number): void {
    this.askOnce(RequestId.dungeonTaskReceive, { index, taskId });
  }

  /** Shows the reward of a round only after its last reel has stopped. */
  sendStarDraw(reel: number): void {
    this.askOnce(RequestId.dungeonStarDraw, { id: reel }, {}, ({ id, value, rewardInfo }) => {
      const stars = this.raidInfo?.stars;
      if (stars && rewardInfo) Object.assign(stars, { rounds: stars.rounds + 1, reels: [] });
      else stars?.reels.push(id);
      const show = rewardInfo && (() => GetRewardView.Open(rewardInfo));
      dispatch(MessageDef.DUNGEON_STAR_REWARD_PLAY_ANIM, id, value, show);
    });
  }

  sendRewardRecover(id: Recover): void {
    this.askOnce(RequestId.dungeonRecover, { id }, {}, ({ rewardInfo }) => {
      if (rewardInfo) GetRewardView.Open(rewardInfo);
    });
  }

  sendReborn(): void {
    this.askOnce(RequestId.dungeonReborn, {});
  }

  /** Starts catching a defeated soul. */
  sendEnterCatch(monsterUid: number, mapId: number): void {
    this.askOnce(RequestId.dungeonEnterCatch, { uid: monsterUid, mapId }, CATCH_REFUSALS);
  }

  /** Throws a gourd. Dispatches an event, which contains a result if the throw took place. */
  sendStartCatch(mapId: number, _catchCount: number, itemId: number, jump: boolean, _petSoulId: number): void {
    const released = () => dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
    const thrown = ({ thrown }: Answer<'dungeonStartCatch'>) => {
      if (!thrown) return;
      const { result, catchCount, loyalty } = thrown;
      const most = this.base?.onceLimitCatchTime ?? 0;
      if (this.catching) Object.assign(this.catching, { catchCount, loyalty });
      if (result === CAUGHT || catchCount >= most) this.catching = undefined;
      dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE, { ...thrown, jump });
    };
    this.askOnce(RequestId.dungeonStartCatch, { mapId, itemId }, CATCH_REFUSALS, thrown, released);
  }

  sendLeaveCatch(uid: number, mapId: number): void {
    this.catching = undefined;
    this.askOnce(RequestId.dungeonLeaveCatch, { uid, mapId });
  }

  /** Starts healing at the player's position. */
  sendStartHealing({ x, y }: XY, started: (time: number) => void, failed: () => void): void {
    this.askOnce(RequestId.dungeonStartHealing, { x, y }, {}, ({ time }) => started(time), failed);
  }

  sendStopHealing(): void {
    this.ask(RequestId.dungeonStopHealing, {});
  }

  // ---- daily limits

  getDailyRecords(kind: Daily): number {
    return this.raidInfo?.records[kind] ?? 0;
  }

  addDailyRecords(kind: Daily, count: number): void {
    if (!this.raidInfo) return;
    this.raidInfo.records[kind] = this.getDailyRecords(kind) + count;
    dispatch(MessageDef.DUNGEON_OUTPUT_UPRATE);
  }

  getDailyRecordsLimit(kind: Daily): number {
    return dailyLimit(this.base, kind);
  }

  /** Number of recoverable attempts; undefined after they were recovered. */
  getDailyRecoversTimes(id: Recover): number | undefined {
    return this.raidInfo?.recovers[id]?.times;
  }

  getDailyRecoversRemain(id: Recover): number {
    return this.raidInfo?.recovers[id]?.remain ?? 0;
  }

  addDailyRecoversRemain(id: Recover, change: number): void {
    const recover = this.raidInfo?.recovers[id];
    if (recover) recover.remain = Math.max(0, recover.remain + change);
  }

  /** Whether to offer unused attempts of yesterday, once a day. */
  needOpenRewardFindView(): boolean {
    const canBuy = Object.values(this.raidInfo?.recovers ?? {}).some(({ times = 0 }) => times > 0);
    return canBuy && !this.openRewardFindViewFlag;
  }

  sulpCatchCount(): number {
    return Math.max(0, this.getDailyRecordsLimit(Daily.Catches) - this.getDailyRecords(Daily.Catches));
  }

  getStarRecordsRound(): number {
    return this.raidInfo?.stars.rounds ?? 0;
  }

  getNextStarReel(): number {
    return nextReel(GameModules.Config, this.raidInfo?.stars.reels ?? []);
  }

  // ---- floor

  getRaidStatus(): { status: number } | undefined {
    return this.status;
  }

  getCurFloor(): number {
    return this.floorInfo?.floor ?? floorOfMap(dungeonScene()?.mMapId ?? 1);
  }

  getCurFloorInfo(): Info | undefined {
    return this.floorInfo?.floorInfo;
  }

  /** Id of the current boss of a floor; 0 for none. */
  getFloorBoss(floor: number): number {
    return this.bosses.bosses[floor] ?? 0;
  }

  ifHaveBoss(): boolean {
    return this.getFloorBoss(this.getCurFloor()) > 0;
  }

  /** The time of the next bosses in seconds. */
  GetBossNextTime(): number {
    return this.bosses.nextTime;
  }

  /** Skill id of the bonus that grows with the duration of a boss fight. */
  getBossChallengeBuff(): number {
    const since = this.getCurFloorInfo()?.bossInfo?.since ?? 0;
    return since && this.base ? fervour(this.base, (GameServer.serverTimeMilli - since) / 1000) : 0;
  }

  isFloorUnlock(floor: number): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(floor === 2 ? System.SecondDungeon : System.Dungeon);
  }

  /** Floor whose required bloodline is compared with the player's. */
  getFloorUnlcokFloor(): number {
    return this.getCurFloor();
  }

  getBossRankInfo(): BossRanking | undefined {
    return this.bossRanking;
  }

  getBossBoxes(): Record<number, number> {
    return this.raidInfo?.bossBoxes ?? {};
  }

  getWantedInfo(): WantedInfo | undefined {
    return this.wanted;
  }

  // ---- tasks

  getAllTask(): readonly BountyTask[] {
    return this.tasks;
  }

  ifHaveUnFinishTask(): boolean {
    return this.tasks.some(({ status }) => status !== TaskState.Done);
  }

  get nowTrackTaskId(): number {
    return this._nowTrackTaskId;
  }

  /** The followed task. Stored, so that it stays selected on other floors and days. */
  set nowTrackTaskId(id: number) {
    this._nowTrackTaskId = id;
    storage.setItem(trackKey(), String(id));
  }

  setCacheTrack(): void {
    this._nowTrackTaskId = Number(storage.getItem(trackKey())) || 0;
  }

  getMonsterFloor(monster: number): number | undefined {
    return floorWith(GameModules.Config, monster);
  }

  /** Position of a monster of this kind on the current floor. */
  getTrackMonsterPos(monster: number): XY | undefined {
    return GameModules.Config.DungeonMonsterTypeConfig?.[this.getCurFloor()]?.[monster]?.position[0];
  }

  // ---- guilt for killing players

  getPkVal(): number {
    return this.raidInfo?.pkValue ?? 0;
  }

  getPkLvByVal(value: number): number {
    return levelOf(GameModules.Config, value)?.id ?? 0;
  }

  checkIsInJail(): boolean {
    return this.getJailFreeTime() > GameServer.serverTimeMilli;
  }

  getJailFreeTime(): number {
    return this.raidInfo?.jailFreeTime ?? 0;
  }

  startPkValTimerCheck(): void {
    TimerManager.ins().doTimer(PK_CHECK, 0, this.pkValTimerCheck, this);
  }

  cancelPkValTimerCheck(): void {
    TimerManager.ins().remove(this.pkValTimerCheck, this);
  }

  /** Reduces the guilt over time. Leaving the prison removes it. */
  pkValTimerCheck(): void {
    const { raidInfo, base } = this;
    if (!raidInfo || !base) return;
    const wasInJail = this._isInJail;
    this._isInJail = this.checkIsInJail();
    if (wasInJail && !this._isInJail) {
      Object.assign(raidInfo, { pkValue: 0, nextPkValueReduceTime: 0 });
      dispatch(MessageDef.DUNGEON_PK_UPDATE);
    }
    if (wasInJail !== this._isInJail) dispatch(MessageDef.DUNGEON_JAIL_UPDATE);
    if (this._isInJail) return;
    const before = raidInfo.pkValue;
    Object.assign(raidInfo, forgiven(raidInfo, GameServer.serverTimeMilli, base));
    if (raidInfo.pkValue !== before) MessageCenter.ins().dispatch(MessageDef.DUNGEON_PK_UPDATE);
  }
}

/** The second floor uses this model and that of the souls. */
export class DungeonRaidSecondModel extends BaseSystem {}
export class DungeonRaidPetSoulModel extends BaseSystem {}
