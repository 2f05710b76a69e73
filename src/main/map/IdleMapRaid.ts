import { IdleMapMark } from '../../battle/bubbles/IdleMapMark';
import { EntityType } from '../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import { type MapPlayer, MapRaid } from '../../battle/map/MapRaid';
import type { BaseMiniMap, MapPoint } from '../../battle/overview/BaseMiniMap';
import { Team } from '../../battle/overview/BaseMiniMap';
import type { MiniMap } from '../../battle/overview/MiniMap';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import { frame, type TouchEvent } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import { CreepsFSM, type Neighbours } from './CreepsFSM';
import { IdleRoleFSM } from './IdleRoleFSM';
import { MapFsmState } from './MapEntityFSM';

interface MonsterRow {
  monsterName: number;
  monsterShow: string;
}

const TAP_RANGE = 60;
const BOSS = 'boss';
const BOSS_APART = 160;
const BOSS_NAME = 30020172;
const CHAT_EVERY = 10_000;
const MINI_RATIO = 0.196;

const distance = (a: MapEntity, b: MapEntity): number => Math.hypot(a.x - b.x, a.y - b.y);
const oneOf = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** The home ground: creatures to fight, and other players who pass by. */
export class IdleMapRaid extends MapRaid {
  private readonly creeps = new Map<string, CreepsFSM>();
  private readonly roles = new Map<string, IdleRoleFSM>();
  private readonly mapMark = new IdleMapMark();
  private bigMap: BaseMiniMap | undefined;
  private chattedAt = frame.now();
  private readonly neighbours: Neighbours = {
    attackable: () => this.getCanAttackMonsterCount(),
    playerNear: (creep) =>
      [...this.roles.values()].find(({ entity }) => distance(entity, creep) < CreepsFSM.interactRange)?.entity,
  };

  override Init(): void {
    const monsters = (GameModules.Config as { MonsterConfig?: Record<number, MonsterRow> }).MonsterConfig ?? {};
    for (const [i, { id, x, y }] of GameMap.animBorns.entries()) {
      const row = monsters[id];
      if (!row) {
        console.log('create monster failure => ', id);
        continue;
      }
      const handle = String(i);
      const entityName = Util.ConvertLanguageToText(row.monsterName);
      const entity = this.addFigure({
        handle,
        type: EntityType.Creeps,
        id,
        x,
        y,
        figure: row.monsterShow,
        entityName,
        scale: 0.8,
      });
      this.creeps.set(handle, new CreepsFSM(entity, this.cTeam.get(handle)!, { x, y }, this.neighbours));
    }
  }

  protected override addPlayer(player: MapPlayer, nameColor: number): MapEntity {
    const entity = super.addPlayer(player, nameColor);
    const isSelf = player.id === GameModules.ActorModel.actorID;
    this.roles.set(player.id, new IdleRoleFSM(entity, this.cTeam.get(player.id)!, isSelf));
    return entity;
  }

  override RemoveEntity(handle: string): boolean {
    this.roles.delete(handle);
    return super.RemoveEntity(handle);
  }

  override OnEnter(): void {
    super.OnEnter();
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.PLAYER_LEVEL_UPDATE, this.showLevel, this);
    bus.addListener('MAINPANEL_MAPVIEW_OPEN', this.getBigMap, this);
    bus.addListener('MAINPANEL_MAPVIEW_CLOSE', this.resetBigMap, this);
    bus.addListener('MAP_ROLE_TAKE_ACTION', this.StopMyMove, this);
    this.showMiniMap();
    GameModules.BoxLayerModel.changeState(3);
  }

  getCanAttackMonsterCount(): number {
    return [...this.creeps.values()].filter(({ alive }) => alive).length;
  }

  GetEnitytFSM(handle: string): CreepsFSM | undefined {
    return this.creeps.get(handle);
  }

  /** A boss comes to the player, from the side of the map's middle. */
  CreateMapBoss(): MapEntity | undefined {
    const role = this.getMainRole();
    const figure = GameModules.BoxLayerModel.row?.mapBossShow;
    if (!role || !figure) return undefined;
    return this.addFigure({
      handle: BOSS,
      type: EntityType.IdleMapBoss,
      id: 0,
      x: role.x + (role.x < GameMap.MAX_WIDTH / 2 ? BOSS_APART : -BOSS_APART),
      y: role.y + 2,
      figure,
      entityName: Util.ConvertLanguageToText(BOSS_NAME),
      nameColor: 0xff4c4c,
    });
  }

  /** The living creature next to the player's figure. */
  findNearestEnemy(): string | undefined {
    const role = this.getMainRole();
    if (!role) return undefined;
    const alive = [...this.creeps.values()].filter((creep) => creep.alive).map(({ entity }) => entity);
    return alive.sort((a, b) => distance(a, role) - distance(b, role))[0]?.GetHandle();
  }

  /** A tap on a creature fights it, any other walks there. */
  override OnMapClick(x: number, y: number): boolean {
    const loop = GameModules.BoxLayerModel;
    const hit = [...this.creeps.values()]
      .filter(({ alive, entity }) => alive && Math.hypot(entity.x - x, entity.y - 50 - y) < TAP_RANGE)
      .sort((a, b) => b.entity.y - a.entity.y)[0];
    if (hit && loop.isInState(3)) {
      loop.loop.chooseTarget(hit.entity.GetHandle());
      MessageCenter.ins().dispatch('ON_CLICK_OPEN_BOX');
      return true;
    }
    if (loop.isInState(5, 7)) return false;
    loop.loop.stopByHand();
    if (this.GetMyTeam()?.MoveTo(x, y, () => this.mapMark.Clear())) {
      this.mapMark.setPosition({ x, y });
      GameMap.GetMap().drops.addChild(this.mapMark);
      this.mapMark.PlayAnimIn();
    }
    GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
    return true;
  }

  /** A player shows a feeling, and the creatures around him answer. */
  override ShowEmoji(id: string, emoji: number): void {
    super.ShowEmoji(id, emoji);
    const player = this.GetEntity(id);
    if (!player) return;
    for (const creep of this.creeps.values())
      if (distance(creep.entity, player) < CreepsFSM.interactRange) creep.NeedInterract(player, 500);
  }

  /** One of the creatures in view says something. */
  private RandMonsterShowDialog(): void {
    const role = this.getMainRole();
    if (!role) return;
    const inView = ({ entity }: CreepsFSM) =>
      Math.abs(entity.x - role.x) <= GameMap.viewPortWidth / 2 &&
      Math.abs(entity.y - role.y) <= GameMap.viewPortHeight / 2;
    const resting = (creep: CreepsFSM) =>
      creep.GetCurState() === MapFsmState.Idle || creep.GetCurState() === MapFsmState.Move;
    oneOf([...this.creeps.values()].filter((creep) => resting(creep) && inView(creep)))?.TriggerDialog(false);
  }

  /** Everybody whom the small maps show. */
  getMapShowData(): MapPoint[] {
    const own = GameModules.ActorModel.actorID;
    return [...this.mEntityList.values()].flatMap((entity) => {
      const { handle, type } = entity.GetInfo();
      if (type === EntityType.Creeps && !entity.canAttacked) return [];
      const team = handle === own ? Team.Own : type === EntityType.IdleActor ? Team.Other : Team.Enemy;
      return [{ uid: entity.hashCode, team, type, pos: { x: entity.x, y: entity.y } }];
    });
  }

  private get smallMaps(): BaseMiniMap[] {
    const panel = registry.get('MainPanelHelper')?.getView() as { miniMap?: BaseMiniMap } | undefined;
    return [panel?.miniMap, this.bigMap].filter((map) => map !== undefined);
  }

  private showMiniMap(): void {
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    const panel = registry.get('MainPanelHelper')?.getView() as { miniMap?: MiniMap } | undefined;
    const open = () => void openWindow('MainPanelBigMapView');
    panel?.miniMap?.initMap(scene?.miniMap ?? '', MAX_WIDTH, MAX_HEIGHT, MINI_RATIO, open);
    panel?.miniMap?.setName(Util.ConvertLanguageToText(scene?.mapName ?? 0));
  }

  private getBigMap(map: BaseMiniMap): void {
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    this.bigMap = map;
    map.initMap(scene?.bmMap ?? '', MAX_WIDTH, MAX_HEIGHT, map.width / MAX_WIDTH, (event) => this.onClickBigMap(event));
  }

  private resetBigMap(): void {
    this.bigMap = undefined;
  }

  /** A tap on the big map sends the player there. */
  private onClickBigMap({ localX, localY }: TouchEvent): void {
    const ratio = this.bigMap?.ratio ?? 1;
    const role = this.getMainRole();
    if (!role || !this.OnMapClick(localX / ratio, localY / ratio)) return;
    const way = this.GetMyTeam()?.wayLeft ?? [];
    for (const map of this.smallMaps) map.setFindingPath(role.hashCode, role, way);
  }

  private StopMyMove(): void {
    for (const map of this.smallMaps) map.clearFindingPath();
  }

  private showLevel(): void {
    const role = this.getMainRole();
    if (!role) return;
    role.m_Info.mlevel = GameModules.PlayerInfoModel.playerInfo?.level;
    role.UpdateInfo();
  }

  protected override Update(elapsed: number): void {
    super.Update(elapsed);
    const points = this.getMapShowData();
    for (const map of this.smallMaps) map.update(points);
    for (const fsm of [...this.creeps.values(), ...this.roles.values()]) fsm.OnUpdate(elapsed);
    if (frame.now() - this.chattedAt < CHAT_EVERY) return;
    this.chattedAt = frame.now();
    this.RandMonsterShowDialog();
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    this.mapMark.Clear();
    GameMap.OutFocus();
    this.creeps.clear();
    this.roles.clear();
    super.OnExit();
  }
}
