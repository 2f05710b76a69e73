import { EntityType } from '../../../battle/entity/BattleEntityData';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { showExit } from '../../../battle/entity/passages';
import { FrameRateWatch } from '../../../battle/map/FrameRateWatch';
import { type BaseMiniMap, type MapPoint, Team } from '../../../battle/overview/BaseMiniMap';
import type { Scene } from '../../../battle/raid/Slot';
import { endTogether } from '../../../battle/raid/sceneWindows';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import type { XY } from '../../../core/random/MathUtils';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Container, Ease, Event, frame, Label, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { openWindow } from '../../../ui/windows';
import { RivalEffect, RivalKind, RivalPlace, ROBOT_IDS } from '../constants';
import type { CrossRivalMapEntity } from '../figures/CrossRivalMapEntity';
import type { MapNews, MapPlayer, RobotInfo, RoomRecord } from '../messages';
import { CrossRivalEntityData, type PersonRecord } from '../room/CrossRivalEntityData';
import { Contest } from './Contest';
import { type CrossRivalGameMap, CrossRivalHelp } from './CrossRivalGameMap';
import { CrossRivalMapView } from './CrossRivalMapView';
import { CrossRivalMoveTeam, CrossRivalRobotMoveTeam } from './CrossRivalMoveTeam';
import type { RivalBox, RivalRaid } from './raid';
import { distance } from './ways';

/** Scale of the small map in the corner. */
export const MAP_SCALE = 0.1073;
/** Number of px by which players come closer to an object than the server requires. */
const MARGIN = 50;
/** Default value of the first argument of `MoveTo`, which only the maps of teams use. */
const NONE_ORDER = -1;
const ROBOT_PACE = 0.3;
/** Maximum distance in px between the player and his last action. Beyond it, scores appear at the player. */
const NEAR = 400;
/** Maximum time step in ms after a pause. */
const LONGEST_STEP = 1000;
/** Scale of the map behind a fight. */
const AWAY = 0.94;
/** Interval in ms between two updates of the small map. */
const SMALL_MAP_PERIOD = 200;

interface View extends BaseEuiView {
  miniMap: BaseMiniMap;
  rebornPanel: Container;
}

/** A character who is not displayed yet, with his path and the time of its start. */
interface Expected {
  player: MapPlayer;
  way: readonly XY[];
  since: number;
}

const rooms = () => GameModules.CrossRivalRoomModel;
const event = () => GameModules.CrossRivalModel;
const isOwn = (id: string): boolean => id === GameModules.ActorModel.actorID;

/** Scene of the player's current map: all characters, and the objects that the camps compete for. */
export class CrossRivalMapRaid implements RivalRaid, Scene {
  mIsExit = false;
  mMapId = 0;
  readonly mEntityList = new Map<string, CrossRivalMapEntity>();
  readonly cTeam = new Map<string, CrossRivalMoveTeam>();
  /** Characters that are not displayed yet. One is created in each frame, the nearest first. */
  private readonly expected = new Map<string, Expected>();
  readonly contest = new Contest(this);
  gameMapDataPart!: CrossRivalGameMap;
  mapViewPart: CrossRivalMapView | undefined;
  /** Contains the map. It gets smaller during fights. */
  private readonly ground = new Container();
  /** The player has hidden all other players. */
  hidePlayerFlag = false;
  private host: Container | undefined;
  private lastUpdate = 0;
  /** The map where the player was before. */
  private homeRaid: unknown;
  /** Position of the player's last action. */
  private spot: XY | undefined;
  private readonly watch = new FrameRateWatch({
    counts: () => !this.hidePlayerFlag && !GameModules.RaidMgr.mBattleRaid,
    hide: () => this.setPlayerFrameVisHide(),
  });

  // ---- the scene

  Init(host: Container, mapId: number): void {
    this.host = host;
    this.mMapId = mapId;
    this.gameMapDataPart = CrossRivalHelp.createPathPart(mapId);
    this.onResize();
    this.mapViewPart = new CrossRivalMapView(this.gameMapDataPart);
    this.ground.addChild(this.mapViewPart);
    host.addChildAt(this.ground, 0);
    host.addEventListener(Event.RESIZE, this.onResize, this);
    const { view } = this;
    if (view) endTogether(this, view);
    this.initMiniMap();
  }

  /** The window of the map. */
  private get view(): View | undefined {
    return rooms().view as unknown as View | undefined;
  }

  private onResize(): void {
    const { host, gameMapDataPart: map } = this;
    if (!host) return;
    map.viewPortWidth = host.width || host.stage?.stageWidth || 720;
    map.viewPortHeight = host.height || host.stage?.stageHeight || 1280;
    this.mapViewPart?.LookAt(this.GetLookAtRole(), 0);
  }

  OnEnter(): void {
    this.watch.begin();
    this.lastUpdate = frame.now();
    this.homeRaid = GameModules.RaidMgr.mMapRaid;
    this.onResize();
  }

  /** Calls `done` when the picture of the map is visible. */
  whenShown(done: () => void): void {
    if (this.mapViewPart) this.mapViewPart.ground.whenShown(done);
    else done();
  }

  /** Uses the real time, because the server calculates positions from it. So slow devices stay correct. */
  DoUpdate(): void {
    const { RaidMgr } = GameModules;
    if (RaidMgr.mMapRaid !== this.homeRaid) {
      // The player has entered another map.
      RaidMgr.leave(this);
      return;
    }
    const now = frame.now();
    const elapsed = Math.min(now - this.lastUpdate, LONGEST_STEP);
    this.lastUpdate = now;
    const [next] = this.expected.keys();
    if (next) this.create(next);
    for (const team of this.cTeam.values()) team.Update(elapsed);
    this.mapViewPart?.LookAt(this.GetLookAtRole(), elapsed);
  }

  OnExit(): void {
    this.watch.end();
    TimerManager.ins().removeAll(this);
    this.expected.clear();
    for (const id of [...this.mEntityList.keys()]) this.RemoveTeamAndEntity(id);
    this.contest.end();
    this.host?.removeEventListener(Event.RESIZE, this.onResize, this);
    Tween.removeTweens(this.ground);
    this.ground.removeFromParent();
    this.mapViewPart = this.host = undefined;
    if (rooms().GetRaid() === this) rooms().ClearRaid();
  }

  /** Makes room for a fight, which covers a part of the screen. */
  stepBack(isAway: boolean): void {
    const { viewPortWidth: width, viewPortHeight: height } = this.gameMapDataPart;
    const size = isAway ? AWAY : 1;
    const place = { x: ((1 - size) * width) / 2, y: ((1 - size) * height) / 2 };
    Tween.get(this.ground, { override: true }).to({ ...scale(size), ...place }, 300, Ease.cubicOut);
  }

  // ---- characters

  /** Returns a character on the map. Creates him if he is not displayed yet. */
  GetEntity = (id: string): CrossRivalMapEntity | undefined => this.mEntityList.get(id) ?? this.create(id);
  GetTeamByHandler = (id: string): CrossRivalMoveTeam | undefined => this.cTeam.get(id);
  GetMyTeam = (): CrossRivalMoveTeam | undefined => this.cTeam.get(GameModules.ActorModel.actorID);
  GetLookAtRole = (): CrossRivalMapEntity | undefined => this.GetEntity(GameModules.ActorModel.actorID);
  getMainRole = this.GetLookAtRole;

  private add(data: CrossRivalEntityData, Walker = CrossRivalMoveTeam): CrossRivalMapEntity | undefined {
    if (!this.mapViewPart) return undefined;
    const { handle, x, y } = data;
    if (this.mEntityList.has(handle)) console.warn(`重复添加对象 handle => ${handle}`);
    this.RemoveTeamAndEntity(handle);
    const entity: CrossRivalMapEntity = ObjectPool.pop('CrossRivalMapEntity');
    data.team = data.isSelf ? 1 : 2;
    entity.Init(this, data);
    entity.SetPos(x, y);
    this.mEntityList.set(handle, entity);
    this.mapViewPart.mMapEntityView.AddEntity(entity);
    if (data.notHide) entity.showEntity();
    else entity.hideEntity();
    const team = new Walker();
    team.Init(entity, this.gameMapDataPart);
    this.cTeam.set(handle, team);
    dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
    return entity;
  }

  addPerson(person: PersonRecord, Walker = CrossRivalMoveTeam): CrossRivalMapEntity | undefined {
    return this.add(CrossRivalEntityData.CreateEntityData(person), Walker);
  }

  CreateMyRoleMoveTeam(player: MapPlayer, effects: Record<number, number>): void {
    const entity = this.addPerson({ ...player, notHide: true });
    if (!entity) return;
    entity.m_Info.buffData = effects;
    entity.touchChildren = false;
    entity.UpdateInfo();
    entity.addEnterMapEff();
    if (entity.isBuffEffect(RivalEffect.Stealth))
      this.updateBuffEffect(RivalEffect.Stealth, effects[RivalEffect.Stealth]);
    this.mapViewPart?.LookAt(entity, 0);
  }

  CreateRoleList(players: MapPlayer[], visible: readonly string[]): void {
    const seen = new Set(visible);
    const own = this.getMainRole() ?? { x: 0, y: 0 };
    for (const player of [...players].sort((a, b) => distance(a, own) - distance(b, own))) {
      const notHide = player.notHide ?? seen.has(player.id);
      if (!isOwn(player.id)) this.expected.set(player.id, { player: { ...player, notHide }, way: [], since: 0 });
    }
  }

  /** Displays a character at his current position. */
  private create(id: string): CrossRivalMapEntity | undefined {
    const person = this.expected.get(id);
    if (!person) return undefined;
    this.expected.delete(id);
    this.CreateRoleMoveTeam(person.player);
    const team = this.cTeam.get(id);
    if (person.way.length) {
      team?.OtherMoveTo(person.way);
      team?.Update(frame.now() - person.since);
    }
    return this.mEntityList.get(id);
  }

  CreateRoleMoveTeam(player: MapPlayer): void {
    // A player who is already shown stays visible.
    const { notHide = this.mEntityList.get(player.id)?.isSeen } = player;
    const entity = this.addPerson({ ...player, notHide });
    if (entity) this.showState(entity);
  }

  /** Adds a robot, which walks around near its home point. */
  addRobotMapentity({ id, lv, targetId, ...robot }: RobotInfo): void {
    const home = GameModules.Config.CrossRivalPositionConfig?.[RivalPlace.Robot]?.[id - ROBOT_IDS]?.position;
    if (!home) return;
    const status = targetId ? MapEntityStatus.Battle : MapEntityStatus.None;
    const camp = rooms().roomInfo?.campId;
    const entity = this.addPerson(
      {
        ...robot,
        ...home,
        id: String(id),
        level: lv,
        camp,
        status,
        targetId,
        type: RivalKind.Robot,
        notHide: true,
        noeUseScale: true,
      } as PersonRecord,
      CrossRivalRobotMoveTeam,
    );
    if (!entity) return;
    entity.m_Info.mSpeedBuff = ROBOT_PACE;
    this.mapViewPart?.mMapEntityView.AddToTopLayer(entity);
  }

  RemoveTeamAndEntity(id: string): void {
    this.expected.delete(id);
    const entity = this.mEntityList.get(id);
    if (!entity) return;
    this.cTeam.get(id)?.Dispose();
    this.cTeam.delete(id);
    this.mEntityList.delete(id);
    entity.Dispose();
    ObjectPool.push(entity);
    dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
  }

  addExitMapEff(id: string): void {
    const entity = this.GetEntity(id);
    if (entity?.visible && this.mapViewPart) showExit(this.mapViewPart.mMapEntityView.topLayer, entity);
  }

  /** Moves the view to the player immediately. */
  lookAtRole(): void {
    this.mapViewPart?.LookAt(this.getMainRole(), 0);
  }

  /** Hides the other players, for slow devices. */
  setPlayerFrameVisHide(isHidden = true): void {
    this.hidePlayerFlag = isHidden;
    for (const entity of this.mEntityList.values()) if (entity.isSeen) entity.showEntity();
    dispatch(MessageDef.CROSS_RIVAL_HIDE_EYE_SWITCH_UPDATE);
  }

  // ---- walking

  OnMapClick(x: number, y: number): void {
    // Walking away ends the collection of herbs, and the attack on a core or the flag.
    if (!this.getMainRole()?.isCanMove(true, true)) return;
    if (this.MoveTo(NONE_ORDER, x, y)) dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
  }

  /** Walks until `stop` px before a position. `onArrive` is always called, also if the player is already there or cannot get there. */
  MoveTo(_order: number, x: number, y: number, stop = 0, onArrive?: () => void): boolean {
    const own = this.getMainRole();
    if (!own) return false;
    const pos = { x: own.x, y: own.y };
    const way = this.GetMyTeam()?.MoveTo(x, y, stop, onArrive);
    if (way) rooms().sendMove(pos, { x, y }, [...way].reverse());
    return !!way;
  }

  /** Distance in px at which a player can use an object. */
  private get reach(): number {
    return (GameModules.Config.CrossRivalBaseConfig?.interactiveDistance ?? 0) - MARGIN;
  }

  /** Walks to a target, which may move meanwhile, and then calls `act`. */
  approach(target: XY & { stage: unknown }, act: () => void): void {
    const own = this.getMainRole();
    const stop = this.reach;
    if (!own?.isCanMove(true)) return;
    const step = (): void => {
      if (!target.stage) return;
      // The end of a path is rounded to whole pixels.
      if (distance(own, target) <= stop + 2) {
        this.spot = { x: target.x, y: target.y };
        act();
      } else if (!this.MoveTo(NONE_ORDER, target.x, target.y, stop, step)) this.GetMyTeam()?.StopMove();
    };
    this.GetMyTeam()?.StopMove();
    step();
  }

  OtherMoveTo(id: string, nodes: XY[]): void {
    if (isOwn(id)) return;
    const person = this.expected.get(id);
    if (person) {
      person.player.notHide = true;
      Object.assign(person, { way: nodes, since: frame.now() });
      return;
    }
    this.GetTeamByHandler(id)?.OtherMoveTo(nodes);
    this.GetEntity(id)?.showEntity();
  }

  flyTo(id: string, x: number, y: number, nodes: XY[]): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    this.GetTeamByHandler(id)?.FlyTo(x, y, nodes);
    entity.showEntity();
    entity.addEnterMapEff();
    if (isOwn(id)) this.mapViewPart?.LookAt(entity, 0);
  }

  /** Moves a character near the object that he uses, because the server has already placed him there. */
  bringNear(entity: CrossRivalMapEntity, { x, y }: XY): void {
    const far = distance(entity, { x, y });
    const { reach } = this;
    if (far > reach + 2 * MARGIN) entity.SetPos(x + ((entity.x - x) / far) * reach, y + ((entity.y - y) / far) * reach);
  }

  // ---- state of characters

  /** Shows whether a character is fighting, and with whom. */
  private showState(entity: CrossRivalMapEntity): void {
    const { status, targetId } = entity.m_Info;
    const foe = this.GetEntity(targetId);
    if (status === MapEntityStatus.Battle && foe) {
      if (entity.m_Info.isSelf) this.bringNear(foe, entity);
      else this.bringNear(entity, foe);
      foe.fight(entity);
      if (entity.m_Info.isSelf) this.spot = { x: foe.x, y: foe.y };
    } else entity.endFight();
  }

  updatePlayerStatus({ id, status, targetId, protectTime = 0 }: Parameters<RivalRaid['updatePlayerStatus']>[0]): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    const { m_Info: info } = entity;
    const before = info.status;
    if (before === MapEntityStatus.Dead && status !== before) {
      if (isOwn(id)) this.updateRebornTime(0);
      void entity.play('revives');
      info.protectTime = protectTime;
    }
    if (status === MapEntityStatus.Battle) this.GetTeamByHandler(id)?.StopMove();
    Object.assign(info, { status, targetId });
    if (status === MapEntityStatus.Dead) this.die(entity);
    if (isOwn(id) && status === MapEntityStatus.Battle) {
      info.setBuffData(RivalEffect.Stealth, 0);
      this.updateBuffEffect(RivalEffect.Stealth, 0);
    }
    entity.UpdateInfo();
    this.showState(entity);
  }

  private die(entity: CrossRivalMapEntity): void {
    const { m_Info: info } = entity;
    const charges = info.buffData[RivalEffect.Explode] ?? 0;
    info.sinLv = 0;
    this.GetTeamByHandler(info.handle)?.StopMove();
    if (charges > 0) {
      info.setBuffData(RivalEffect.Explode, charges - 1);
      const foe = this.GetEntity(info.targetId);
      const panel = info.isSelf && this.view?.rebornPanel;
      if (panel) panel.alpha = 0;
      const done = (): void => {
        if (panel) panel.alpha = 1;
      };
      if (foe) entity.playZibaoBoomAnim(foe, done);
      else done();
    }
    if (info.isSelf) dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  }

  updateEntityNoVisual(id: string): void {
    this.GetEntity(id)?.hideEntity();
  }

  updatePlayerSpeedUp(id: string, factor: number): void {
    const info = this.GetEntity(id)?.m_Info;
    if (info) info.mSpeedBuff = factor;
  }

  updatePlayerBloodPer(id: string, share: number, _type: number): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    if (share > entity.m_Info.hp && entity.m_Info.hp > 0) void entity.play('heals');
    entity.m_Info.hp = share;
    entity.updateHp();
  }

  mapPlayerinfoUpdate({
    id,
    bloodPer,
    speedUp,
    explode,
    ...rest
  }: Parameters<RivalRaid['mapPlayerinfoUpdate']>[0]): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    const { m_Info: info } = entity;
    Object.assign(info, rest, { hp: bloodPer, mSpeedBuff: 1 + speedUp / 10_000 });
    info.setBuffData(RivalEffect.Explode, explode);
    entity.UpdateInfo();
    this.showState(entity);
    if (isOwn(id)) dispatch(MessageDef.CROSS_RIVAL_SELF_INFO_UPDATE);
  }

  updateEntityExplode(id: string, charges: number): void {
    const entity = this.GetEntity(id);
    entity?.m_Info.setBuffData(RivalEffect.Explode, charges);
    entity?.updateZibaodaijiAnim();
  }

  updateRebornTime(time: number): void {
    const room = rooms().roomInfo;
    if (room) room.reborntime = time;
    dispatch(MessageDef.CROSS_RIVAL_REBORN_TIME_UPDATE);
  }

  /** Shows a gained score as a floating text at the player's last action. */
  showScore(score: number): void {
    const { spot } = this;
    const own = this.getMainRole();
    if (!own || !this.mapViewPart) return;
    const { x, y } = spot && distance(spot, own) < NEAR ? spot : own;
    const label = Object.assign(new Label(`+${score}`), {
      ...{ x, y: y - 50, size: 44, bold: true, textColor: 0xffd84a, stroke: 4, strokeColor: 0x6a2a12 },
      ...{ touchEnabled: false, wordWrap: false },
    });
    label.validateNow();
    label.anchorOffsetX = label.width / 2;
    this.mapViewPart.mMapEntityView.AddToTopLayer(label);
    chain(label, [
      [0, scale(0.3)],
      [4, { ...scale(1.25), y: y - 90 }, Ease.cubicOut],
      [3, scale(1)],
      [12, { y: y - 120 }],
      [9, { y: y - 170, alpha: 0 }, Ease.cubicIn],
    ]).call(() => label.removeFromParent());
  }

  // ---- effects of items

  selfUseItem(kind: number, value: number): void {
    this.updateBuffEffect(kind, value);
  }

  private updateBuffEffect(kind: number, value: number): void {
    const own = this.getMainRole();
    if (!own) return;
    if (kind === RivalEffect.Stealth) this.hideSelf(own, value - GameServer.serverTimeMilli);
    else if (kind === RivalEffect.CoreHaste) void own.play('hastens');
    else if (kind === RivalEffect.Fury) void own.play('rages');
    else if (kind === RivalEffect.Pierce) void own.play('pierces');
    else if (kind === RivalEffect.Explode) own.updateZibaodaijiAnim();
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  }

  private hideSelf(own: CrossRivalMapEntity, ms: number): void {
    TimerManager.ins().remove(this.endStealth, this);
    if (ms <= 0) own.removeYinshenAnim();
    else {
      own.playYinshenAnim();
      TimerManager.ins().doTimer(ms, 1, this.endStealth, this);
    }
  }

  private endStealth(): void {
    this.getMainRole()?.removeYinshenAnim();
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  }

  // ---- cores, flag and herbs

  /** Whether this is the map of the player's own camp. */
  get isHome(): boolean {
    return rooms().checkIsInMyCamp();
  }

  get goesOn(): boolean {
    return rooms().goesOn;
  }

  showRoom(room: RoomRecord): void {
    this.contest.begin(room);
  }

  updateMapItem(news: MapNews): void {
    this.contest.update(news);
    for (const { id, bloodPer, targetId } of news.wanders ?? []) this.updateRobot(String(id), bloodPer, targetId);
    for (const robot of news.addWanders ?? []) this.addRobotMapentity(robot);
  }

  private updateRobot(id: string, bloodPer: number, targetId: string): void {
    if (bloodPer > 0) this.setHp(id, bloodPer, targetId ? MapEntityStatus.Battle : MapEntityStatus.None, targetId);
    else {
      this.addExitMapEff(id);
      this.RemoveTeamAndEntity(id);
    }
  }

  /** Changes the state of a robot or defender. */
  setHp(id: string, hp: number, status: MapEntityStatus, targetId: string): void {
    const info = this.GetEntity(id)?.m_Info;
    if (!info) return;
    info.hp = hp;
    this.updatePlayerStatus({ id, status, targetId });
  }

  updateBoxInfo = (box: RivalBox): void => this.contest.updateBox(box);
  addCoreLineEff = this.contest.attackCore.bind(this.contest);
  removeCoreLineEff = this.contest.stopCore.bind(this.contest);
  addEssenceLineEff = this.contest.attackFlag.bind(this.contest);
  removeEssenceLineEff = this.contest.stopFlag.bind(this.contest);
  checkRecoverQinran = (): void => this.contest.resume();

  // ---- the small map

  private initMiniMap(): void {
    const small = this.view?.miniMap;
    const { mapName, miniMap, width, height } = this.gameMapDataPart;
    if (!small) return;
    small.initMap(miniMap, width, height, MAP_SCALE, () =>
      openWindow(
        'CrossRivalTransferView',
        event().getCrossRivalMapId(),
        event().getCrossRivalLine(),
        false,
        null,
        true,
      ),
    );
    small.setName(mapName);
    TimerManager.ins().doTimer(SMALL_MAP_PERIOD, 0, this.updateMiniMap, this);
  }

  private updateMiniMap(): void {
    this.view?.miniMap.update(this.getMapShowData());
  }

  /** All visible characters, for the small map. */
  getMapShowData(): MapPoint[] {
    const people = [...this.mEntityList.values()].filter(
      ({ visible, m_Info }) => visible && m_Info.type !== RivalKind.Defender,
    );
    return [
      ...this.contest.points(),
      ...people.map(({ hashCode, x, y, m_Info: { isSelf, isSelfCamp } }) => ({
        uid: hashCode,
        team: isSelf ? Team.Own : isSelfCamp ? Team.Other : Team.Enemy,
        type: EntityType.Actor,
        pos: { x, y },
      })),
    ];
  }
}
