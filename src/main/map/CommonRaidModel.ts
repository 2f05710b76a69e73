import { GameMap } from '../../battle/map/GameMap';
import type { MapRaid } from '../../battle/map/MapRaid';
import type { GridPoint } from '../../battle/map/paths/MapCellBase';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem, type Failure } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { MathUtils, type XY } from '../../core/random/MathUtils';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { UserInfo } from '../../core/session/UserInfo';
import { TimerManager } from '../../core/timers/TimerManager';
import { resources, storage } from '../../engine';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import type { MainPanel } from '../panel';
import { type ChatPush, showLine } from './mapChat';
import type { Entry, Who } from './messages';

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/map/CommonRaidModel': {
      BoxConfig?: Record<number, { mapId: number }>;
      MapConfig?: Record<number, { type: number; chatShow?: number; bornPoints?: XY[] }>;
      ActivityBaseConfig?: { mapId?: number };
    };
  }
}

const IDLE_MAP = 1;
const PET_SOUL_MAP = 200021;
/** Retry delay for `enterMap` in ms. Grows with each attempt, up to 10 times. */
const [RETRY_DELAY_MS, MAX_RETRY_FACTOR] = [3000, 10];
/** Distance from the map's edge in cells. */
const BORDER = 2;

const storageKey = (): string => `lastmap_sceneId_record_${UserInfo.UserID}_${UserInfo.ServerID}_`;

/** Sends the player's movements to the server, and those of other players to the map. */
export class CommonRaidModel extends BaseSystem {
  private readonly m_Raid = new Map<number, MapRaid>();
  /** The last path sent, until the player is placed elsewhere. */
  private mLastNode: XY[] = [];
  private wasOnEventMap: boolean | undefined;
  /** Whether the player must get a map, because he has none or leaves the current one. */
  private needsMap = false;

  constructor() {
    super();
    this.regNetMsg(PushId.mapEntered, this.mapEnter);
    this.regNetMsg(PushId.mapPlayerEnters, this.mapPlayerEnter);
    this.regNetMsg(PushId.mapPlayerLeaves, this.mapPlayerLeave);
    this.onPush(PushId.mapPlayerMoves, (raid, { id, x, y, type }) => {
      raid.OtherMoveTo(id, x, y, type);
      dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
    });
    this.onPush(PushId.mapPlayerRoadPath, (raid, { id, pos, dest, nodes }) => {
      if (id !== GameModules.ActorModel.actorID) raid.UpdatePlayerMovePath(id, pos, dest, nodes);
    });
    this.onPush(PushId.mapPlayerFlies, (raid, { id, x, y, dest, nodes }) => {
      if (id === GameModules.ActorModel.actorID) this.mLastNode = [];
      raid.FlyTo(id, x, y, dest, nodes);
    });
    this.onPush(PushId.mapPlayerEmoji, (raid, { id, index }) => raid.ShowEmoji(id, index));
    this.onPush(PushId.mapPlayerUpdate, (raid, player) => raid.UpdatePlayerInfo(player));
    this.onPush(PushId.mapPlayerStatus, (raid, { id, status }) => raid.UpdatePlayerStatus(id, status));
    this.onPush(PushId.mapPlayerHangUp, (raid, { id, pos, status }) => raid.SetHangUpState(id, pos, status));
    this.onPush(PushId.mapPlayerHidden, (raid, { id }) => raid.NoVisual(id));
    this.onPush(PushId.mapPlayerKills, (raid, { id, value }) => raid.PKValueUpdate(id, value));
    MessageCenter.ins().addListener(MessageDef.BOX_LEVEL_UPDATE, this.mapChange, this);
  }

  /** Registers a handler for map pushes. Ignores pushes for maps that are no longer displayed. */
  private onPush<Id extends number>(id: Id, tell: (raid: MapRaid, news: PushOf<Id>) => void): void {
    this.regNetMsg(id, (news) => {
      const raid = this.m_Raid.get((news as Who).mapId);
      if (raid) tell(raid, news);
    });
  }

  // ---- current map

  GetRaid(): MapRaid | undefined {
    return [...this.m_Raid.values()].find(({ mMapId }) => mMapId !== GameMap.TYPE_ID_CITY);
  }

  ClearRaid(): void {
    for (const id of [...this.m_Raid.keys()]) if (id !== GameMap.TYPE_ID_CITY) this.m_Raid.delete(id);
  }

  get OpenClick(): boolean {
    return !!this.GetRaid();
  }

  IsInCurMap(mapId: number): boolean {
    return this.m_Raid.has(mapId);
  }

  override OnSocketClose(): void {
    this.m_Raid.clear();
    this.needsMap = false;
  }

  /** Whether the player was last on the event map, to which he then returns. */
  get isLastMapSceneInGoose(): boolean {
    this.wasOnEventMap ??= storage.getItem(storageKey()) === '1';
    return this.wasOnEventMap;
  }

  set isLastMapSceneInGoose(value: boolean) {
    this.wasOnEventMap = value;
    storage.setItem(storageKey(), value ? '1' : '0');
  }

  // ---- entering and leaving

  private mapEnter({ mapId, x, y, selfInfo, players }: Entry): void {
    const { MapConfig, ActivityBaseConfig } = GameModules.Config;
    const fbType = MapConfig?.[mapId]?.type ?? IDLE_MAP;
    this.ClearRaid();
    this.needsMap = false;
    this.mLastNode = [];
    if (fbType === IDLE_MAP) this.isLastMapSceneInGoose = mapId === ActivityBaseConfig?.mapId;
    // Home maps are displayed in the main screen, even after a map with its own window.
    if (fbType === IDLE_MAP && this.mainScreen) GameMap.moveTo(this.mainScreen.battleGroup);
    const raid = GameModules.RaidMgr.EnterNewMapRaid({ fubenID: mapId, mapX: x, mapY: y, fbType }) as MapRaid;
    this.m_Raid.set(mapId, raid);
    const place = this.freePlace({ x, y });
    raid.CreateMyRole({ ...selfInfo, ...place })?.addEnterMapEff();
    raid.CreateRoleList(players);
    dispatch(MessageDef.MAINPANEL_MAP_UPDATE);
  }

  /** Moves a player who would stand in an obstacle to a free cell and reports it to the server. */
  private freePlace(place: XY): XY {
    const { X, Y } = GameMap.PosToCell(place.x, place.y);
    if (GameMap.checkWalkable(X, Y)) return place;
    const [cx, cy] = [Math.floor(GameMap.COL_W / 2), Math.floor(GameMap.ROW_H / 2)];
    const cell = GameMap.GetRandomPos(cx, cy, cx - BORDER, cy - BORDER);
    const free = GameMap.CellToPos(cell.x, cell.y);
    this.send_map_fly(free.x, free.y);
    return free;
  }

  private mapPlayerEnter({ mapId, mapPlayer }: PushOf<typeof PushId.mapPlayerEnters>): void {
    this.m_Raid.get(mapId)?.CreateRole(mapPlayer)?.addEnterMapEff();
    dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
  }

  private mapPlayerLeave({ mapId, id }: Who): void {
    const raid = this.m_Raid.get(mapId);
    if (!raid) return;
    if (id === GameModules.ActorModel.actorID) {
      this.EnterNormapMap();
      return;
    }
    const entity = raid.GetEntity(id);
    entity?.addExitMapEff({ x: entity.x, y: entity.y });
    raid.RemoveEntity(id);
    for (const event of [MessageDef.MINI_MAP_UPDATE_LIST, MessageDef.MINI_MAP_PLAYER_UPDATE_LIST]) dispatch(event);
  }

  private get mainScreen(): MainPanel | undefined {
    return registry.get('MainPanelHelper')?.getView() as MainPanel | undefined;
  }

  /** Shows maps inside the main screen. False while there is none. */
  private showOnMainScreen(): boolean {
    const { mainScreen } = this;
    if (mainScreen) GameMap.Init(mainScreen.battleGroup);
    return !!mainScreen;
  }

  /** Enters the home map, or the event map if the player was there before. */
  EnterNormapMap(): void {
    if (!this.showOnMainScreen()) return;
    this.needsMap = true;
    this.enterSurely(this.normalGround);
  }

  /** The event map if the player was there last, otherwise his home map. */
  private get normalGround(): number {
    const wasOnEvent = registry.get('GooseSlapPicView')?.checkNeedAutoJoinGooseMap();
    return (wasOnEvent && GameModules.Config.ActivityBaseConfig?.mapId) || this.homeGround;
  }

  /** After a refusal, requests the home map until a map appears, since the player can do nothing without one. */
  private enterSurely(mapId: number, tries = 1): void {
    const again = () => this.needsMap && this.enterSurely(this.homeGround, tries + 1);
    const later = () => TimerManager.ins().doTimer(RETRY_DELAY_MS * Math.min(tries, MAX_RETRY_FACTOR), 1, again, this);
    this.Rpc(RequestId.enterMap, { mapId }, undefined, later, (why) => why === 'silent' && later());
  }

  /** Loads the picture of a map in advance, by default of the player's home map. */
  preloadGround(map = this.normalGround): void {
    const { MapConfig, SceneConfig } = GameModules.Config;
    const file = SceneConfig?.[MapConfig?.[map]?.sceneId ?? map]?.mapfilename;
    if (file) void resources.tryLoad(ResDataPath.GetMapPreviewPath(file));
  }

  StartEnterGooseMap(): void {
    if (this.showOnMainScreen()) registry.get('GooseSlapPicView')?.gotoScene();
  }

  /** Home map for the level of the player's box. */
  private get homeGround(): number {
    const boxes = GameModules.Config.BoxConfig ?? {};
    return (boxes[GameModules.BoxLayerModel.getBoxLevel()] ?? boxes[1])!.mapId;
  }

  sendEnterCurIdleMap(): void {
    this.sendEnterDungeonMap(this.homeGround);
  }

  /** Requests a map, which arrives as a push. If the server refuses, the player stays where he is. */
  sendEnterDungeonMap(mapId: number): void {
    const stay = (why: Failure) => why !== 'silent' && GameModules.ViewManager.hideCloud();
    this.askOnce(RequestId.enterMap, { mapId }, {}, undefined, stay);
  }

  /** Goes to the wood of the pet souls. Its ground loads while the clouds close. */
  visitPetSoulMap(): void {
    this.preloadGround(PET_SOUL_MAP);
    GameModules.ViewManager.showCloud(() => this.enterLocalPetSoulMap());
  }

  /** Enters a local map without other players. The server does not know it. */
  enterLocalPetSoulMap(): void {
    const id = GameModules.ActorModel.actorID;
    const place = MathUtils.randomArray(GameModules.Config.MapConfig?.[PET_SOUL_MAP]?.bornPoints ?? []) ?? {
      x: 0,
      y: 0,
    };
    const showInfo = GameModules.FashionModel.GetShowServerData();
    this.mapEnter({ mapId: PET_SOUL_MAP, ...place, selfInfo: { id, ...place, speedUp: 0, showInfo }, players: [] });
  }

  /** Changes the home map if the level of the box requires it. Otherwise leaves running fights alone. */
  mapChange(): void {
    const { mFbType, mMapId } = this.GetRaid() ?? {};
    if (mFbType !== IDLE_MAP || mMapId === this.normalGround) return;
    this.sendMapLeave();
    this.EnterNormapMap();
  }

  sendMapLeave(): void {
    const raid = this.GetRaid();
    if (!raid) return;
    raid.OnLeave();
    this.Rpc(RequestId.leaveMap, { mapId: raid.mMapId });
  }

  // ---- player actions

  _MapMove(mapId: number, x: number, y: number, type = 0): void {
    this.Rpc(RequestId.mapMove, { mapId, x, y, type });
  }

  send_map_fly(x: number, y: number): void {
    this.Rpc(RequestId.mapFly, { x, y });
  }

  /** Sends the corners of the player's path to others. Skips repetitions. */
  SendRoadPath(mapId: number, pos: XY, dest: XY, path: readonly GridPoint[] | null): void {
    if (!path) {
      console.log('pathList为null');
      return;
    }
    const nodes = path.length ? path.map(({ X, Y }) => GameMap.CellToPos(X, Y)) : [dest];
    const before = this.mLastNode;
    const isSame = (i: number) => before.at(i)?.x === nodes.at(i)!.x && before.at(i)?.y === nodes.at(i)!.y;
    if (before.length === nodes.length && isSame(0) && isSame(-1)) {
      console.log('路径重复，不发送');
      return;
    }
    this.mLastNode = nodes;
    const last = nodes.at(-1)!;
    const { mapColPix, mapRowPix } = GameMap.grid;
    const isFar = Math.abs(last.x - dest.x) >= mapColPix / 2 || Math.abs(last.y - dest.y) >= mapRowPix / 2;
    this.Rpc(RequestId.mapRoadPath, { mapId, pos, dest: isFar ? last : dest, nodes });
  }

  SendMapEmoji(index: number): void {
    const raid = this.GetRaid();
    if (raid) this.Rpc(RequestId.mapEmoji, { mapId: raid.mMapId, id: GameModules.ActorModel.actorID, index });
  }

  /** Shows a chat message above the speaker's head, if the map supports it. */
  mapPlayerChat(push: ChatPush): void {
    const raid = this.GetRaid();
    const speaker = raid?.GetEntity(push.data?.summary?.dbid ?? '');
    if (raid && speaker && (GameModules.Config.MapConfig?.[raid.mMapId]?.chatShow ?? 0) > 0) showLine(speaker, push);
  }
}
