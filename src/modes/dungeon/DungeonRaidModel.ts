import { FightType } from '../../battle/fight/fightKinds';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import type { Rows } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { XY } from '../../core/random/MathUtils';
import { TimerManager } from '../../core/timers/TimerManager';
import { GameServer } from '../../net/clock/GameServer';
import { type Answer, PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { afterFight } from '../../ui/interruptions';
import { DungeonFloorModel } from './DungeonFloorModel';
import {
  breakOff,
  challengeBoss,
  countKill,
  type ShownResult,
  settleBoss,
  showDungeonFight,
  showDungeonResult,
} from './fights';
import { indexOf, placeOf } from './floor';
import { type BossSettlement, type CatchEntry, Daily, type DungeonResult } from './messages';
import { CAUGHT, loyaltyNeeded } from './petSouls/rules';
import { type DungeonCatchRecord, dungeonScene } from './scene';
import type { DungeonTables } from './tables';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/dungeon': DungeonTables & {
      PetSoulConfig: Rows<{ quality: number }>;
      PetSoulQualityConfig: Rows<{ point: number }>;
    };
  }
}

const FIGHT_REFUSALS = {
  1: 30036874, // 地宫尚未开放
  2: 30036875, // 你正在休养，无法行动
  3: 30036876, // 目标已经离开
  6: 30036912, // 营地与地牢内不能动手
  7: 30036965, // 对方正忙，稍后再试
  8: 30036965, // 对方正忙，稍后再试
  10: 30036888, // 今日次数已用完
};

const CATCH_REFUSALS = { 1: 30036992, 2: 30036994, 3: 30036876, 4: 30036990, 5: 30036908, 6: 30036875 };
const SOULS_FLOOR = 2;
/** Maximum time in ms between the settlement of a boss and the fight that has killed it. */
const FIGHT_FOLLOWS = 200;

/** The dungeon: fights, duels and souls to catch. */
export class DungeonRaidModel extends DungeonFloorModel {
  /** Time of the revival in ms; 0 while alive. */
  _rebornTime = 0;
  /** Time of the last reported movement in seconds. */
  _lastMoveTime = 0;
  /** Set while the player changes the floor to reach a task monster, or a wanted player. */
  isWaitForTrackingTask = false;
  isWaitForChasing = false;
  /** Id of the wanted character that the player has chosen to track. The maps mark it. */
  hunted = '';
  autoChallengeBossFlag = false;
  bossKill: { name: string; rank: number; damage: number } | undefined;
  /** Result of a boss, kept until the player has watched his own fight to the end. */
  dungeon_boss_settle: BossSettlement | undefined;
  private status: { status: number } | undefined;
  /** Result of a fight that arrived before the screen was ready. */
  private lateResult: ShownResult | undefined;
  /** True at the start and after a lost connection, until the main screen opens or a fight begins. */
  private isReturning = true;
  /** The soul that the player is trying to catch. */
  private catching: DungeonCatchRecord | undefined;

  constructor() {
    super();
    MessageCenter.ins().addListener(MessageDef.OPEN_MAIN_VIEW, this.showLateResult, this);
    this.regNetMsg(PushId.mapPlayerSpeed, this.UpdatePlayerSpeed);
    this.regNetMsg(PushId.dungeonInfo, this.onRaidInfoUpdate);
    this.regNetMsg(PushId.dungeonStatus, this.onRaidStatusUpdate);
    this.regNetMsg(PushId.dungeonFloor, this.onFloorInfo);
    this.regNetMsg(PushId.dungeonFloorChange, this.sc_dungeon_floor_info_update);
    this.regNetMsg(PushId.dungeonBoss, this.sc_dungeon_boss_create);
    this.regNetMsg(PushId.dungeonBossSettle, this.m_sc_dungeon_boss_settle);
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
    this.isReturning = true;
    this.leaveSoul();
  }

  // ---- the player on his floor

  private UpdatePlayerSpeed({ id, speedUp }: PushOf<typeof PushId.mapPlayerSpeed>): void {
    dungeonScene()?.UpdatePlayerInfo({ id, speedUp });
  }

  private onRaidStatusUpdate(status: { status: number }): void {
    const wasOpen = !!this.status?.status;
    this.status = status;
    dispatch(MessageDef.DUNGEON_STATUS_UPDATE);
    if (wasOpen && !status.status) afterFight(() => this.leaveClosed());
  }

  private leaveClosed(): void {
    if (!this.status?.status && dungeonScene()) dispatch(MessageDef.DUNGEON_CLOSE);
  }

  getRaidStatus(): { status: number } | undefined {
    return this.status;
  }

  private sc_dungeon_reborn_time({ time }: { time: number }): void {
    this._rebornTime = time;
    dispatch(MessageDef.DUNGEON_REBORN_COUNTDOWN);
    if (time > GameServer.serverTimeMilli) dispatch(MessageDef.DUNGEON_PLAYER_DIED);
  }

  sendReborn(): void {
    this.askOnce(RequestId.dungeonReborn, {});
  }

  /** Starts healing at the player's position. */
  sendStartHealing({ x, y }: XY, started: (time: number) => void, failed: () => void): void {
    this.askOnce(RequestId.dungeonStartHealing, { x, y }, {}, ({ time }) => started(time), failed);
  }

  sendStopHealing(): void {
    this.ask(RequestId.dungeonStopHealing, {});
  }

  // ---- fights and duels

  private sc_dungeon_fight({ fightInfo }: PushOf<typeof PushId.dungeonFight>): void {
    this.isReturning = false;
    showDungeonFight(this, fightInfo);
  }

  private sc_dungeon_fight_finish(reply: DungeonResult): void {
    const result = { ...reply, isLate: this.isReturning };
    if (result.isLate && !registry.get('MainPanelHelper')?.isShow()) this.lateResult = result;
    else if (this.raidInfo) showDungeonResult(this, this.raidInfo, result);
  }

  private showLateResult(): void {
    const { lateResult } = this;
    this.isReturning = false;
    this.lateResult = undefined;
    if (lateResult && this.raidInfo) showDungeonResult(this, this.raidInfo, lateResult);
  }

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

  private sc_dungeon_duel_launch(card: PushOf<typeof PushId.dungeonDuel>): void {
    dispatch(MessageDef.DUNGEON_DUEL_LAUNCH, card);
  }

  sendDuel(launch: boolean, targetId: string): void {
    this.askOnce(RequestId.dungeonDuel, { launch, targetId }, FIGHT_REFUSALS);
  }

  sendAcceptDuel(accept: boolean, remember: boolean): void {
    this.askOnce(RequestId.dungeonAcceptDuel, { accept, remember });
  }

  // ---- the boss

  /** The player's counters change at once, since the next raid info contains them. */
  m_sc_dungeon_boss_settle(settlement: BossSettlement): void {
    countKill(this, settlement);
    // The fight in which the player has killed the boss may arrive after the settlement.
    TimerManager.ins().doTimer(FIGHT_FOLLOWS, 1, () => this.settle(settlement), this);
  }

  /** Delays the result while the player is watching his own fight against the boss. */
  private settle(settlement: BossSettlement): void {
    if (GameModules.RaidMgr.mBattleRaid?.raidType === FightType.DungeonBoss) this.dungeon_boss_settle = settlement;
    else settleBoss(this, settlement);
  }

  SetAutoChallengeBoss(on: boolean): void {
    this.autoChallengeBossFlag = on;
    dispatch(MessageDef.DUNGEON_AUTO_CHALLENGE_STATE);
  }

  OnAutoChallengeBoss(): void {
    challengeBoss(this);
  }

  // ---- pet souls

  getCatching(): DungeonCatchRecord | undefined {
    return this.catching;
  }

  private sc_dungeon_catch_enter(entry: CatchEntry): void {
    const scene = dungeonScene();
    if (!scene) return;
    this.catching = this.parseCatchData(entry);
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

  /** Ends the attempt without telling the server. The window closes after its current animation. */
  leaveSoul(): void {
    if (!this.catching) return;
    this.catching = undefined;
    dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE);
  }

  private sc_dungeon_petsoul_boss_refresh({ petSoulBoss }: PushOf<typeof PushId.dungeonSoulBoss>): void {
    if (this.floorInfo) this.floorInfo.floorInfo.petSoulBoss = petSoulBoss;
    dispatch(MessageDef.DUNGEON_PETSOUL_BOSS_UPDATE);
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
      if (catchCount === 1) this.addDailyRecords(Daily.Catches, 1);
      if (result === CAUGHT || catchCount >= most) this.catching = undefined;
      dispatch(MessageDef.DUNGEON_CATCH_INFO_UPDATE, { ...thrown, jump });
    };
    this.askOnce(RequestId.dungeonStartCatch, { mapId, itemId }, CATCH_REFUSALS, thrown, released);
  }

  sendLeaveCatch(uid: number, mapId: number): void {
    this.catching = undefined;
    this.askOnce(RequestId.dungeonLeaveCatch, { uid, mapId });
  }
}

/** Empty systems, because `DungeonRaidModel` and `PetSoulModel` also handle the second floor. */
export class DungeonRaidSecondModel extends BaseSystem {}
export class DungeonRaidPetSoulModel extends BaseSystem {}
