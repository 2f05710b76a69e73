import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { FightType } from '../../../battle/fight/fightKinds';
import { GameMap } from '../../../battle/map/GameMap';
import { isRefused, type MapRaid, type Refusals } from '../../../battle/map/MapRaid';
import type { MapPlayer, ShowInfo } from '../../../battle/map/roles';
import { DungeonMoveTeam } from '../../../battle/map/teams/DungeonMoveTeam';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import type { ClassName } from '../../../core/modules/registry';
import type { XY } from '../../../core/random/MathUtils';
import { UserInfo } from '../../../core/session/UserInfo';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { storage } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries';
import { SpineHelper } from '../../../ui/spine';
import { isOpen, openOffer, openWindow, windowOf } from '../../../ui/windows';
import { floorOfMap } from '../floor';
import type { DungeonBoxRecord, DungeonScene } from '../scene';
import type { DungeonFloor } from '../tables';
import { Crowd } from './Crowd';
import { DungeonBox } from './DungeonBox';
import { BESIDE, DungeonCreatures } from './DungeonCreatures';
import type { DungeonMapEntity } from './DungeonMapEntity';
import { dungeonMaps } from './DungeonMaps';
import { DungeonPortal } from './DungeonPortal';
import { Healing } from './Healing';

/** Distance in px at which the player stops in front of a box. */
const AT_BOX = 100;
/** Status of an attempt to catch a soul that has not ended. */
const CATCHING = 0;
/** Floor data that has been shown before. */
const known = new WeakSet<object>();
/** Help page shown at the first visit. */
const HELP = 39;
/** Windows that need the floor. They close when the player leaves it. */
const WINDOWS: readonly ClassName[] = [
  'DungeonBossChallengeBuffView',
  'DungeonBossChallengeView',
  'DungeonBossInfoView',
  'DungeonBossRankView',
  'DungeonPkValueWashPanel',
  'DungeonRewardFindView',
  'DungeonSettingView',
  'DungeonStarRewardView',
  'DungeonTaskMainWin',
  'DungeonTransferView',
];

enum Words {
  Fighting = 30036830, // 对方正在战斗
  InCamp = 30036831, // 对方在营地内，不能动手
  Fallen = 30036832, // 对方已经倒下
  FloorLocked = 30036833, // 该楼层尚未开启
  OtherBox = 30036860, // 你正在挖另一只宝箱
  StayInPrison = 30036878, // 服刑期间不得离开地牢
  NotIntoPrison = 30036913, // 那里是地牢，不能进去
  HeIsInPrison = 30036915, // 对方正在服刑
  YouAreInPrison = 30036916, // 服刑期间不能动手
  YouAreInCamp = 30037037, // 你在营地内，不能动手
}

const model = () => GameModules.DungeonRaidModel;
const ownId = (): string => GameModules.ActorModel.actorID;

const cellOf = ({ x, y }: XY): [number, number] => {
  const { X, Y } = GameMap.PosToCell(x, y);
  return [X, Y];
};

const isSafe = (place: XY): boolean => GameMap.IsSafeArea(...cellOf(place));
const isPrison = (place: XY): boolean => GameMap.IsPrisonArea(...cellOf(place));

/** The dungeon's first floor, shared by all players. */
export class DungeonMapRaid extends DungeonCreatures implements DungeonScene {
  override roleEnityType = EntityType.DungeonActor;
  override mapOtherSoundEff = false;
  readonly hud: ClassName = 'DungeonMainPanel';
  /** The player has come to find a wanted player: open the large map. */
  IsChasingPlayer = false;
  readonly mDungeonBox = new Map<number, DungeonBox>();
  readonly maps = dungeonMaps(this);
  readonly crowd = new Crowd(this);
  private readonly healing = new Healing(this);
  private shownFloor: object | undefined;
  private portal: DungeonPortal | undefined;
  /** Next id for characters that exist only locally. */
  private tempRoleUId = 987654321;

  // ---- entering and leaving

  override Init(): void {
    super.Init();
    this.IsChasingPlayer = model().isWaitForChasing;
    model().isWaitForChasing = false;
  }

  override OnEnter(): void {
    super.OnEnter();
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.DUNGEON_FLOOR_UPDATE, this.showFloor, this);
    bus.addListener(MessageDef.DUNGEON_TRACK_TASK, this.onTrackTask, this);
    bus.addListener(MessageDef.DUNGEON_START_FIGHT, this.beginFight, this);
    bus.addListener(MessageDef.DUNGEON_LEADER_BOSS_INFO, this.updateLeader, this);
    // Washed off or forgiven guilt, which the server need not report to the map.
    const showGuilt = () => this.PKValueUpdate(GameModules.ActorModel.actorID, model().getPkVal());
    bus.addListener(MessageDef.DUNGEON_PK_UPDATE, showGuilt, this);
    this.maps.begin();
    this.crowd.begin();
    const window = this.showIn(this.hud, this);
    if (window) GameModules.SoundManager?.playWindowBgm(window);
    this.showPortal();
    this.showFloor();
    const { ViewManager } = GameModules;
    ViewManager.showCloud(() => GameMap.GetMap()._mapImage.whenShown(() => ViewManager.hideCloud(() => this.arrive())));
  }

  /** Called when the clouds are gone. */
  private arrive(): void {
    if (this.mIsExit) return;
    this.getMainRole()?.addEnterMapEff();
    this.greet();
    if (this.IsChasingPlayer) openWindow('DungeonBigMapView');
    this.IsChasingPlayer = false;
    this.chechkGuideOpen();
  }

  /** Shows the messages for an arriving player. */
  protected greet(): void {
    GameModules.SoundManager?.PlayEffect('effect_dungeon_inout_mp3');
    // The first visit begins with the help only.
    const isKnown = storage.getItem(this.getGuideKey());
    if (isKnown && model().needOpenRewardFindView()) openOffer('DungeonRewardFindView');
  }

  /** Shows the help at the first visit. */
  private chechkGuideOpen(): void {
    const key = this.getGuideKey();
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(this.help);
  }

  protected readonly help: number = HELP;

  protected getGuideKey(): string {
    return `DungeonRaid_GuideOpen_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    this.maps.end();
    TimerManager.ins().removeAll(this);
    this.crowd.end();
    this.healing.end();
    for (const box of this.mDungeonBox.values()) box.Dispose();
    this.mDungeonBox.clear();
    this.mRobotList.clear();
    for (const window of WINDOWS) if (isOpen(window)) closeWindow(window);
    const soul = model().getCatching();
    model().leaveSoul();
    if (soul) model().sendLeaveCatch(soul.uid, soul.mapId);
    super.OnExit();
  }

  /** The floor's data may arrive before or after the scene. Until then, uses that of an earlier visit. */
  private showFloor(): void {
    const floor = model().floorInfo;
    if (!floor || this.shownFloor === floor || floor.floor !== floorOfMap(this.mMapId) || this.mIsExit) return;
    const isFirst = !this.shownFloor;
    this.shownFloor = floor;
    const { monsters, robots, boxes, catches, bossInfo } = floor.floorInfo;
    for (const box of this.mDungeonBox.values()) box.Dispose();
    this.mDungeonBox.clear();
    for (const [handle, { m_Info }] of [...this.mEntityList])
      if (m_Info.type === EntityType.MapBoss && handle !== String(bossInfo?.id)) this.RemoveEntity(handle);
    for (const monster of monsters) this.reFreshMonster(monster);
    for (const robot of robots) this.reFreshRedNameRobat(robot);
    for (const box of boxes) this.createBox(box);
    for (const attempt of catches) this.reFreshCatch(attempt);
    // After a lost connection, the player continues to catch his soul. Data of an earlier visit does not tell whether he still can.
    const own = catches.find(({ playerId, status }) => playerId === ownId() && status === CATCHING);
    if (own && !known.has(floor)) model().sendEnterCatch(own.uid, this.mMapId);
    known.add(floor);
    this.InitLeaderBoss(false);
    this.updateLeader();
    if (isFirst) this.InitSceneEff();
    dispatch(MessageDef.DUNGEON_BOX_TIP_UPDATE);
    if (!model().isWaitForTrackingTask) return;
    model().isWaitForTrackingTask = false;
    this.onTrackTask();
  }

  /** Shows the exit to other floors. */
  private showPortal(): void {
    const { portal } = this.floor ?? {};
    if (!portal) return;
    this.portal = new DungeonPortal('sp_ui_dungeon_portal');
    this.portal.setPosition(portal);
    this.portal.btn.addClickEvent(() => this.chooseFloor());
    GameMap.GetMap().mMapEntityView.AddDrop(this.portal);
  }

  private get floor(): DungeonFloor | undefined {
    return GameModules.Config.DungeonFloorConfig?.[floorOfMap(this.mMapId)];
  }

  private InitSceneEff(): void {
    for (const { res, x, y } of this.floor?.effectPosition ?? []) {
      const effect = SpineHelper.createAsyncSpine(res);
      if (!effect) continue;
      effect.setPosition({ x, y });
      effect.setAnimation(0, 'a_1', true);
      GameMap.GetMap().mMapEntityView.AddDrop(effect);
    }
  }

  // ---- other players

  protected override addPlayer(player: MapPlayer): MapEntity | undefined {
    const entity = super.addPlayer(player) as DungeonMapEntity | undefined;
    if (entity && player.id !== ownId()) this.SetPlayerClickEvt(entity);
    else if ((player.bloodPer ?? 0) >= GameConst.PERCENT_RATE) entity?.HideBloodBar();
    return entity;
  }

  /** Sets the actions available for another player: a fight outside the camp, a duel inside, and his details. */
  private SetPlayerClickEvt(entity: DungeonMapEntity): void {
    const id = entity.GetHandle();
    const own = () => this.getMainRole() ?? entity;
    const refusals: Refusals = [
      [Words.YouAreInPrison, () => isPrison(own()) && !isPrison(entity)],
      [Words.HeIsInPrison, () => !isPrison(own()) && isPrison(entity)],
      [Words.YouAreInCamp, () => isSafe(own())],
      [Words.InCamp, () => isSafe(entity)],
      [Words.Fighting, () => entity.mNowStatus === MapEntityStatus.Battle],
      [Words.Fallen, () => entity.mNowStatus === MapEntityStatus.Dead],
    ];
    const begin = () => {
      entity.LookPos(own().x);
      this.startFight(FightType.DungeonPlayer, id);
    };
    const fight = () => this.approach(id, BESIDE, begin, refusals);
    const duel = () => this.approach(id, BESIDE, () => model().sendDuel(true, id));
    entity.addFightAndCheck(fight, duel, () => this.lookAt(id));
    entity.SetClick(true, () => {
      if (this.selfHaveAction()) return;
      entity.setAtkBtnVis(!isSafe(entity));
      entity.setDuelBtnVis(isSafe(entity));
      entity.onClickBtnGroup(true);
    });
  }

  /** Restart healing from the health left after a fight. */
  override UpdatePlayerInfo(player: Parameters<MapRaid['UpdatePlayerInfo']>[0]): void {
    super.UpdatePlayerInfo(player);
    const entity = this.GetEntity(player.id);
    if (!entity || player.bloodPer === undefined) return;
    entity.m_Info.Hp = player.bloodPer;
    if (player.id === ownId() && player.bloodPer >= GameConst.PERCENT_RATE) entity.HideBloodBar();
  }

  /** Ignore this for the user himself: his client already shows the fight. */
  override UpdatePlayerStatus(id: string, status: number): void {
    const isOwnFight = id === ownId() && status === MapEntityStatus.Battle;
    if (!isOwnFight && this.GetEntity(id)?.mNowStatus !== status) super.UpdatePlayerStatus(id, status);
  }

  private lookAt(id: string): void {
    GameModules.PlayerInfoModel.sendGetPlayerDetail(id, (detail) => {
      this.UpdateEntityShow(id, GameModules.FashionModel.DetailInfoToShowInfo(detail as never));
      openWindow('OtherPlayerInfoPanel', detail);
    });
  }

  /** Creates a purely local character that is never hidden. */
  CreateTempRole(x: number, y: number, showInfo?: ShowInfo): MapEntity | undefined {
    const id = String(this.tempRoleUId++);
    this.crowd.keep(id);
    const look = showInfo ?? GameModules.FashionModel.GetShowServerData();
    return this.addPlayer({ id, x, y, speedUp: 1, bloodPer: 1, pkValue: 1, showInfo: look as ShowInfo });
  }

  // ---- boxes

  createBox(record: DungeonBoxRecord): void {
    this.mDungeonBox.get(record.id)?.Dispose();
    const box = new DungeonBox(
      record,
      this.mMapId,
      (id) => this.GetEntity(id),
      (id) => !!this.cTeam.get(id)?.isMoving,
    );
    box.updateBtnVis();
    const refusals: Refusals = [[Words.OtherBox, () => this.ownBox && this.ownBox !== box]];
    for (const button of [box.openBtn, box.cancelBtn, box.robBtn, box.cantRobBtn])
      button.addClickEvent(() => this.approach(record, AT_BOX, () => box.OnClick(), refusals));
    this.mDungeonBox.set(record.id, box);
    GameMap.GetMap().mMapEntityView.AddDrop(box);
  }

  RefreBox(record: DungeonBoxRecord): void {
    const box = this.mDungeonBox.get(record.id);
    if (!box) return;
    if (record.status === 0) box.normalShow(record);
    else if (record.status === 1) {
      if (!box.isDug || box.mBox.playerId !== record.playerId) box.opening(record);
    } else if (record.status === 2) box.break(record);
    else {
      this.mDungeonBox.delete(record.id);
      box.finish(record, () => box.Dispose());
      dispatch(MessageDef.DUNGEON_BOX_TIP_UPDATE);
    }
  }

  /** Boxes being dug up, by player. */
  getBoxBarData(): Record<string, DungeonBoxRecord> {
    return Object.fromEntries([...this.mDungeonBox.values()].map(({ mBox }) => [mBox.playerId, mBox]));
  }

  /** The box that the player is digging up. */
  get ownBox(): DungeonBox | undefined {
    return [...this.mDungeonBox.values()].find((box) => box.isDug && box.mBox.isSelf);
  }

  getBoxCount(): number {
    return this.mDungeonBox.size;
  }

  // ---- player movement

  private beginFight(): void {
    this.StopMyMove();
    this.healing.end();
  }

  /** The prison wall stops the player in both directions. */
  private wallBefore(place: XY): Refusals {
    const isIn = () => isPrison(this.getMainRole() ?? place);
    return [
      [Words.StayInPrison, () => isIn() && !isPrison(place)],
      [Words.NotIntoPrison, () => !isIn() && isPrison(place)],
    ];
  }

  override approach(target: string | XY, stop: number, act: () => void, refusals: Refusals = []): boolean {
    const place = typeof target === 'string' ? this.GetEntity(target) : target;
    return super.approach(target, stop, act, [...refusals, ...(place ? this.wallBefore(place) : [])]);
  }

  override OnMapClick(x: number, y: number): boolean {
    const role = this.getMainRole();
    model()._lastMoveTime = GameServer.serverTime;
    if (!role || this.selfHaveAction() || isRefused(this.wallBefore({ x, y }))) return false;
    this.maps.clearPath();
    return this.MoveOrder(MoveTeam.NONE_ORDER, x, y);
  }

  override MoveOrder(...order: Parameters<MapRaid['MoveOrder']>): boolean {
    const isWalking = super.MoveOrder(...order);
    const [, x, y] = order;
    const team = this.GetMyTeam();
    const role = this.getMainRole();
    if (isWalking && role && team instanceof DungeonMoveTeam)
      team.SetClickRoadPathData(this.mMapId, { x: role.x, y: role.y }, { x, y }, this._findingPathAstar);
    return isWalking;
  }

  /** Walks to the exit. On a floor without one, the player can leave from anywhere. */
  moveToPortal(onArrive: () => void): void {
    const { portal } = this.floor ?? {};
    if (portal) this.approach(portal, AT_BOX, onArrive);
    else if (!this.selfHaveAction()) onArrive();
  }

  /** Walks to the exit and opens the list of floors, unless the player has opened another window on the way. */
  chooseFloor(): void {
    this.moveToPortal(() => {
      const panel = GameModules.ViewManager.getView(windowOf(this.hud)!);
      if (panel && !GameModules.ViewManager.isCovered(panel)) openWindow('DungeonTransferView');
    });
  }

  /** Changes the floor via the camp. `reason` stores what the player wants to do there. */
  travelTo(floor: number, reason: 'isWaitForTrackingTask' | 'isWaitForChasing'): void {
    if (!model().isFloorUnlock(floor)) {
      tip(Words.FloorLocked);
      return;
    }
    const { map = 0 } = GameModules.Config.DungeonFloorConfig?.[floor] ?? {};
    const stay = () => {
      model()[reason] = false;
    };
    this.moveToPortal(() => {
      model()[reason] = true;
      this.leaveFor(map, stay);
    });
  }

  /** Changes the floor behind clouds. If the server refuses, shows the current one again. */
  leaveFor(mapId: number, stay?: () => void): void {
    const { ViewManager } = GameModules;
    const failed = () => {
      ViewManager.hideCloud();
      stay?.();
    };
    this.StopMyMove();
    ViewManager.showCloud(() => model().sendTransferFloor(mapId, failed));
  }

  /** Walks to the monster of the followed task, if necessary on another floor. */
  onTrackTask(): void {
    const task = GameModules.Config.DungeonTaskConfig?.[model().nowTrackTaskId];
    const floor = task && model().getMonsterFloor(task.target);
    if (this.selfHaveAction() || !task || !floor) return;
    if (floor === model().getCurFloor()) this.trackMonster(task.target);
    else this.travelTo(floor, 'isWaitForTrackingTask');
  }

  /** Walks to a living monster of this kind. */
  trackMonster(monster: number, onArrive?: () => void): void {
    dispatch(MessageDef.DUNGEON_TRACK_MONSTER);
    const standing = [...this.mEntityList.values()].find(
      ({ m_Info, mNowStatus }) => m_Info.id === monster && mNowStatus === MapEntityStatus.None,
    );
    const place = standing ?? model().getTrackMonsterPos(monster);
    if (!place || isRefused(this.wallBefore(place))) return;
    if (this.MoveOrder(MoveTeam.NONE_ORDER_2, place.x, place.y, 0, false, onArrive)) this.maps.drawPath();
  }

  protected override Update(elapsed: number): void {
    super.Update(elapsed);
    const role = this.getMainRole();
    if (!role) return;
    this.healing.update(role, isSafe(role));
    this.maps.update();
    this.crowd.update(role);
    const beasts = new Set([EntityType.Monster, EntityType.MapBoss, EntityType.DungeonBoss]);
    for (const entity of this.mEntityList.values())
      if (beasts.has(entity.m_Info.type))
        entity.visible =
          Math.abs(entity.x - role.x) <= this.syncWidth && Math.abs(entity.y - role.y) <= this.syncHeight;
  }
}
