import { IdleMapMark } from '../../battle/bubbles/IdleMapMark';
import { EffDir } from '../../battle/effects/MapEffMgr';
import { EntityType } from '../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../battle/entity/MapEntity';
import type { FightGround } from '../../battle/idle/FightGround';
import type { Script } from '../../battle/idle/script';
import { GameMap } from '../../battle/map/GameMap';
import { type MapPlayer, MapRaid } from '../../battle/map/MapRaid';
import { type MapPoint, Team } from '../../battle/overview/BaseMiniMap';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { frame, guard } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import { isCompleteSuit, ShowDataKey } from '../../ui/spine/avatarParts';
import { CreepsFSM, type Neighbours } from './CreepsFSM';
import { IdleRoleFSM } from './IdleRoleFSM';
import { IdleSPRoleFSM } from './IdleSPRoleFSM';
import { IdleSPRoleYongMasterFSM } from './IdleSPRoleYongMasterFSM';
import { MapBossFSM } from './MapBossFSM';
import { type MapEntityFSM, MapFsmState } from './MapEntityFSM';
import { SmallMaps } from './SmallMaps';

interface MonsterRow {
  monsterName: number;
  monsterShow: string;
}

const TAP_RANGE = 60;
const CHAT_EVERY = 10_000;
/** Who is farther off than this share of the view is not drawn. */
const SEEN = 1.3;
const BOSS_SCALE = 0.7;
const YONG_MASTER = 28990;
const WAITING = 3;

const distance = (a: MapEntity, b: MapEntity): number => Math.hypot(a.x - b.x, a.y - b.y);
const oneOf = <T>(list: readonly T[]): T | undefined => list[Math.floor(Math.random() * list.length)];

/** The home ground: creatures to fight, and other players who pass by. */
export class IdleMapRaid extends MapRaid implements FightGround {
  private readonly entityFSMDic = new Map<string, MapEntityFSM>();
  private readonly fightActionList = new Map<string, { fight: Script; ended?: () => void }>();
  private readonly mapMark = new IdleMapMark();
  private readonly smallMaps = new SmallMaps(this);
  private chattedAt = frame.now();
  private readonly neighbours: Neighbours = {
    attackable: () => this.getCanAttackMonsterCount(),
    playerNear: (creep) =>
      [...this.mEntityList.values()].find(
        (other) => other.GetInfo().type === EntityType.IdleActor && distance(other, creep) < CreepsFSM.interactRange,
      ),
  };

  // ---- who is there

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
      const figure = row.monsterShow;
      const entity = this.addFigure({ handle, type: EntityType.Creeps, id, x, y, figure, entityName, scale: 0.8 });
      this.entityFSMDic.set(handle, new CreepsFSM(entity, this.cTeam.get(handle)!, { x, y }, this.neighbours));
    }
  }

  protected override addPlayer(player: MapPlayer, nameColor: number): MapEntity {
    const entity = super.addPlayer(player, nameColor);
    Object.assign(entity.m_Info, { modeSpeed: GameConst.IDLE_MAP_ROLE_SPINE_SPEED, isPlaySoundEff: true });
    entity.animationSpeed = GameConst.IDLE_MAP_ROLE_SPINE_SPEED;
    this.updateRoleFsm(entity);
    return entity;
  }

  /** Whoever wears a whole suit has his own ways to rest. */
  private updateRoleFsm(entity: MapEntity): void {
    const handle = entity.GetHandle();
    const look = entity.m_Info.roleShowData ?? {};
    const isMaster = look[ShowDataKey.suitId] === YONG_MASTER;
    const Ways = isCompleteSuit(look) ? (isMaster ? IdleSPRoleYongMasterFSM : IdleSPRoleFSM) : IdleRoleFSM;
    this.entityFSMDic.get(handle)?.Dispose();
    this.entityFSMDic.set(handle, new Ways(entity, this.cTeam.get(handle)!, handle === GameModules.ActorModel.actorID));
  }

  /** Somebody has changed his clothes, his name or his class. */
  UpdateEntityShow(id: string, showInfo: MapPlayer['showInfo']): void {
    const entity = this.GetEntity(id);
    if (!entity) return;
    entity.ChangeBody(GameModules.FashionModel.CreteShowDataByInfo(showInfo));
    Object.assign(entity.m_Info, { id: showInfo.kungfuId, entityName: showInfo.name, mlevel: showInfo.level });
    entity.UpdateInfo();
    this.updateRoleFsm(entity);
  }

  /** A boss comes to somebody, from the side of the map's middle. */
  CreateMapBoss(handle: string, owner: MapEntity, figure: string, entityName: string): MapEntity {
    const x = owner.x + (owner.x < GameMap.MAX_WIDTH / 2 ? -1 : 1);
    const nameColor = GameConst.BOSS_ENTITY_NAME_COLOR;
    const type = EntityType.IdleMapBoss;
    const boss = this.addFigure({
      handle,
      type,
      id: 0,
      x,
      y: owner.y - 2,
      figure,
      entityName,
      nameColor,
      scale: BOSS_SCALE,
    });
    boss.appear();
    GameModules.MapEffMgr.PlayBecastEff(handle, { x: 0, y: -40 }, EffDir.Right, 'sp_show_smoke');
    this.entityFSMDic.set(handle, new MapBossFSM(boss, this.cTeam.get(handle)!));
    return boss;
  }

  override RemoveEntity(handle: string): boolean {
    // Whom he has fought falls without him.
    const target = this.GetEntity(handle)?.targetHandle;
    if (target) this.GetEnitytFSM(target)?.die?.();
    this.removeEntityAction(handle);
    if (this.mapMark.parent === this.GetEntity(handle)) this.mapMark.Clear();
    this.entityFSMDic.get(handle)?.Dispose();
    this.entityFSMDic.delete(handle);
    return super.RemoveEntity(handle);
  }

  GetEnitytFSM(handle: string): (MapEntityFSM & Partial<CreepsFSM>) | undefined {
    return this.entityFSMDic.get(handle);
  }

  private get creeps(): CreepsFSM[] {
    return [...this.entityFSMDic.values()].filter((fsm) => fsm instanceof CreepsFSM);
  }

  getCanAttackMonsterCount(): number {
    return this.creeps.filter(({ alive }) => alive).length;
  }

  /** The living creature next to the player's figure. */
  findNearestEnemy(): string | undefined {
    const role = this.getMainRole();
    if (!role) return undefined;
    const alive = this.creeps.filter((creep) => creep.alive).map(({ entity }) => entity);
    return alive.sort((a, b) => distance(a, role) - distance(b, role))[0]?.GetHandle();
  }

  // ---- coming and going

  override OnEnter(): void {
    super.OnEnter();
    const bus = MessageCenter.ins();
    for (const event of [MessageDef.PLAYER_LEVEL_UPDATE, MessageDef.STAGE_UPDATE])
      bus.addListener(event, this.showLevel, this);
    bus.addListener(MessageDef.IDLE_MAP_MARK_UPDATE, this.OnUpdateMapMark, this);
    bus.addListener(MessageDef.MAINPANEL_MAPVIEW_OPEN, this.smallMaps.getBigMap, this.smallMaps);
    bus.addListener(MessageDef.MAINPANEL_MAPVIEW_CLOSE, this.smallMaps.resetBigMap, this.smallMaps);
    bus.addListener(MessageDef.MAP_ROLE_TAKE_ACTION, this.smallMaps.clearPath, this.smallMaps);
    this.smallMaps.showMiniMap();
    GameModules.BoxLayerModel.changeState(WAITING);
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    MessageCenter.ins().removeAll(this.smallMaps);
    this.mapMark.Clear();
    GameMap.OutFocus();
    for (const handle of [...this.fightActionList.keys()]) this.removeEntityAction(handle);
    for (const fsm of this.entityFSMDic.values()) fsm.Dispose();
    this.entityFSMDic.clear();
    super.OnExit();
  }

  private showLevel(): void {
    const role = this.getMainRole();
    if (!role) return;
    role.m_Info.mlevel = GameModules.PlayerInfoModel.playerInfo?.level;
    role.UpdateInfo();
  }

  // ---- fights

  createBattleRaid(fight: Script, attacker: string, ended?: () => void): void {
    this.removeEntityAction(attacker);
    this.fightActionList.set(attacker, { fight, ended });
  }

  private goOnFighting(elapsed: number): void {
    for (const [handle, { fight, ended }] of this.fightActionList) {
      let over = false;
      guard(() => {
        over = !!fight.next(elapsed).done;
      });
      if (!over) continue;
      this.fightActionList.delete(handle);
      guard(() => ended?.());
    }
  }

  removeEntityAction(handle: string): void {
    this.fightActionList.get(handle)?.fight.return();
    this.fightActionList.delete(handle);
  }

  override OtherMoveTo(id: string, x: number, y: number): void {
    if (id === GameModules.ActorModel.actorID) return;
    this.removeEntityAction(id);
    super.OtherMoveTo(id, x, y);
  }

  // ---- taps

  override OnMapClick(x: number, y: number): boolean {
    if (this.getMainRole()?.targetHandle) {
      console.log('主角正在攻击');
      return false;
    }
    const { loop } = GameModules.BoxLayerModel;
    loop.stopByHand();
    const tapped = [...this.mEntityList.values()]
      .filter(
        (entity) => Math.hypot(entity.x - x, entity.y - TAP_RANGE - y) < TAP_RANGE && entity !== this.getMainRole(),
      )
      .sort((a, b) => b.y - a.y)[0];
    const { type, handle } = tapped?.GetInfo() ?? {};
    if (type === EntityType.Creeps && tapped.canAttacked) {
      MessageCenter.ins().dispatch(MessageDef.IDLE_MAP_MARK_UPDATE, handle);
      loop.chooseTarget(handle!);
      MessageCenter.ins().dispatch(MessageDef.ON_CLICK_OPEN_BOX);
    } else {
      this.OnMapMove(x, y);
      if (type === EntityType.IdleActor) this.meet(handle!);
    }
    MessageCenter.ins().dispatchImmediate(MessageDef.MAP_ROLE_TAKE_ACTION);
    GameMap.OutFocus();
    return true;
  }

  /** The player wants to know who that is. */
  private meet(id: string): void {
    MessageCenter.ins().dispatch(MessageDef.IDLE_MAP_MARK_UPDATE, id);
    GameModules.PlayerInfoModel.sendGetPlayerDetail(id, (detail) => {
      this.UpdateEntityShow(id, detail as MapPlayer['showInfo']);
      openWindow('OtherPlayerInfoPanel', detail);
    });
  }

  private OnMapMove(x: number, y: number): void {
    const arrived = () => MessageCenter.ins().dispatch(MessageDef.IDLE_MAP_MARK_UPDATE);
    if (!this.GetMyTeam()?.MoveTo(x, y, arrived)) return;
    MessageCenter.ins().dispatch(MessageDef.IDLE_MAP_MARK_UPDATE, { x, y });
    GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
  }

  /** Marks where the player goes, or to whom. */
  private OnUpdateMapMark(target?: string | { x: number; y: number }): void {
    const { mapMark } = this;
    mapMark.Clear();
    const entity = typeof target === 'string' ? this.GetEntity(target) : undefined;
    if (entity) {
      mapMark.setPosition({ x: 0, y: entity.headTop - 18 });
      entity.addChild(mapMark);
    } else if (typeof target === 'object') {
      mapMark.setPosition(target);
      GameMap.GetMap().drops.addChild(mapMark);
    } else return;
    mapMark.PlayAnimIn();
  }

  // ---- life on the map

  /** A player shows a feeling, and the creatures around him answer. */
  override ShowEmoji(id: string, emoji: number): void {
    super.ShowEmoji(id, emoji);
    const player = this.GetEntity(id);
    if (!player) return;
    for (const creep of this.creeps)
      if (distance(creep.entity, player) < CreepsFSM.interactRange) creep.NeedInterract(id, 500);
  }

  private isInView({ x, y }: MapEntity, share = 1): boolean {
    const role = this.getMainRole();
    const { viewPortWidth, viewPortHeight } = GameMap;
    return (
      !!role &&
      Math.abs(x - role.x) <= (share * viewPortWidth) / 2 &&
      Math.abs(y - role.y) <= (share * viewPortHeight) / 2
    );
  }

  /** One of the creatures in view says something. */
  private RandMonsterShowDialog(): void {
    const resting = [MapFsmState.Idle, MapFsmState.Move];
    const near = this.creeps.filter((creep) => resting.includes(creep.GetCurState()!) && this.isInView(creep.entity));
    oneOf(near)?.TriggerDialog(false);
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

  protected override Update(elapsed: number): void {
    if (!this.getMainRole()) return;
    super.Update(elapsed);
    this.goOnFighting(elapsed);
    for (const fsm of this.entityFSMDic.values()) fsm.OnUpdate(elapsed);
    for (const entity of this.mEntityList.values()) entity.visible = this.isInView(entity, SEEN);
    this.smallMaps.update(this.getMapShowData());
    if (frame.now() - this.chattedAt < CHAT_EVERY) return;
    this.chattedAt = frame.now();
    this.RandMonsterShowDialog();
  }
}
