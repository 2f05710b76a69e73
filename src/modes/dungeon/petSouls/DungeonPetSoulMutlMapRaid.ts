/*
 * Shows the summoned souls as entities on a map shared with other players and leads the player to
 * them. The soul list and its end time live in PetSoulModel; bus messages make the scene rebuild
 * all soul entities, update one after a throw, or clear them. A handle made of place and soul id
 * ties each entity to its team and to later catch replies. A soul's own action and the find-path
 * message end in the same walk, which opens the catch window on arrival. OnEnter registers the
 * listeners, and OnExit drops them and the timers by owner.
 */
import { type BattleEntityData, EntityType } from '../../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../../battle/entity/figures';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { GameMap } from '../../../battle/map/GameMap';
import { MapRaid } from '../../../battle/map/MapRaid';
import type { MapPlayer } from '../../../battle/map/roles';
import type { TeamClass } from '../../../battle/map/TeamRaid';
import { DungeonMoveTeam } from '../../../battle/map/teams/DungeonMoveTeam';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { DungeonMonsterMoveTeam } from '../../../battle/map/teams/plainTeams';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { storage } from '../../../engine';
import type { CatchReply, SummonedSoul } from '../../../growth/petSouls/messages';
import { closeWindow } from '../../../ui/entries';
import { openWindow } from '../../../ui/windows';
import type { DungeonMapEntity } from '../map/DungeonMapEntity';
import { nameSoul } from '../map/soulName';
import { CAUGHT, SoulState } from './rules';

/** Distance in px at which the player stops in front of a soul. */
const BESIDE = 150;
/** Movement speed on the hunting ground. */
const SPEED = 5000;
/**
 * Applies until a choice is stored, and also when the stored value is 0 or not a number.
 */
const FIRST_INCENSE = 258;
const WALK = 2;
/** Scale of souls on this map, and position of their names. */
const [BODY, NAME] = [0.8, -118];
/** Offset of the player's entry point from a place where souls appear. */
const STEP = { x: 76, y: 48 };
/** Maximum waiting time for the cloud animation in ms. */
const CLOUD_TIMEOUT_MS = 2000;

const model = () => GameModules.PetSoulModel;
/**
 * Place 2 and soul 64033 give "2_64033". Because the id is included, a reply about a different
 * soul at the same place finds no entity.
 */
const handleOf = (pos: number, id: number): string => `${pos}_${id}`;

/** The soul hunting ground. Players see each other, but only their own summoned souls. */
export class DungeonPetSoulMutlMapRaid extends MapRaid {
  override roleEnityType = EntityType.PetSoulRoleActor;
  private incense = 0;

  override CreateTeam(): TeamClass {
    return DungeonMoveTeam;
  }

  override AddEntity(data: BattleEntityData): MapEntity {
    return this.take(ObjectPool.pop('DungeonMapEntity'), data);
  }

  override GetEntity(handle: string): DungeonMapEntity | undefined {
    return super.GetEntity(handle) as DungeonMapEntity | undefined;
  }

  // ---- selected incense

  getUseItemKey(): string {
    return `DungeonSecondMapRaid_UseItem_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  get useItemId(): number {
    // Storage is read only while the field is still 0. A missing entry converts to 0 and
    // unreadable text to NaN; both are falsy, so the default takes over and is kept in the field.
    this.incense ||= Number(storage.getItem(this.getUseItemKey())) || FIRST_INCENSE;
    return this.incense;
  }

  set useItemId(id: number) {
    this.incense = id;
    storage.setItem(this.getUseItemKey(), String(id));
  }

  // ---- entering and leaving

  override CreateMyRole(player: MapPlayer): MapEntity | undefined {
    const { x, y } = player;
    // The spread makes a new object, so the position in the caller's player data stays unchanged.
    return super.CreateMyRole({ ...player, x: x + STEP.x, y: y + STEP.y, speedUp: SPEED });
  }

  protected override CreateFollowPet(): string {
    return '';
  }

  override OnEnter(): void {
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.PET_SOUL_SUMMON_UPDATE, this.refreshAllMonster, this);
    bus.addListener(MessageDef.PET_SOUL_SUMMON_CATCH_UPDATE, this.updateSingleMonster, this);
    bus.addListener(MessageDef.PET_SOUL_SUMMON_TIME_OUT, this.onTimeOut, this);
    bus.addListener(MessageDef.PET_SOUL_SUMMON_FIND_PATH, this.onFindPath, this);
    super.OnEnter();
    // Souls summoned before this visit are drawn directly, without the summon sound that
    // refreshAllMonster adds.
    this.updateAllMonster();
    this.OpenView();
    const role = this.getMainRole();
    if (role) model().sendEnterWood({ x: role.x, y: role.y });
  }

  /** Opens the controls behind the clouds and enables them when the clouds are gone. */
  OpenView(): void {
    const { ViewManager } = GameModules;
    const timers = TimerManager.ins();
    // Either the clouds or the timer calls this, so an animation that does not report back within
    // 2000 ms cannot keep the panel closed.
    const show = (): void => {
      timers.remove(show, this);
      // OnExit removes the timers but not the callback held by showCloud, so the clouds may still
      // call this after the player has left.
      if (this.mIsExit) return;
      const panel = this.showIn('DungeonPetSoulMutlMainPanel');
      if (!panel) return;
      GameModules.SoundManager?.playWindowBgm(panel);
      panel.touchChildren = false;
      const begin = (): void => {
        timers.remove(begin, this);
        panel.touchChildren = true;
        this.getMainRole()?.addEnterMapEff();
      };
      timers.doTimer(CLOUD_TIMEOUT_MS, 1, begin, this);
      // The clouds open only once the map image is shown. The timer above runs begin anyway if
      // that takes too long, so the panel does not stay untouchable.
      GameMap.GetMap()._mapImage.whenShown(() => ViewManager.hideCloud(begin));
    };
    timers.doTimer(CLOUD_TIMEOUT_MS, 1, show, this);
    ViewManager.showCloud(show);
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    closeWindow('DungeonPetSoulMultiCatchPanel');
    super.OnExit();
  }

  // ---- pet souls

  onTimeOut(): void {
    this.removeAllMonster();
  }

  removeAllMonster(): void {
    // The loop runs over a copy, because RemoveEntity changes the collection of entities during
    // the iteration.
    for (const [handle, { m_Info }] of [...this.mEntityList])
      if (m_Info.type === EntityType.PetSoul) this.RemoveEntity(handle);
  }

  updateAllMonster(): void {
    this.removeAllMonster();
    // Old entities are removed before this check, so an expired summon leaves the ground empty. An
    // end time equal to the server time already counts as expired.
    if (model().getSummonEndTime() <= GameModules.GameServer.serverTimeMilli) return;
    for (const soul of model().getSummonInfoData()) if (soul.state === SoulState.Free) this.createMapMonster(soul);
  }

  refreshAllMonster(): void {
    this.updateAllMonster();
    GameModules.SoundManager?.PlayEffect('petSoul_summon_show_mp3');
  }

  updateSingleMonster({ catchData: { pos, id, state }, result }: CatchReply): void {
    const handle = handleOf(pos, id);
    const entity = this.GetEntity(handle);
    // The entity may already be gone, for example after onTimeOut has cleared the ground; the
    // reply then changes nothing here.
    if (!entity) return;
    if (result >= CAUGHT) {
      entity.addPetsoulShowEff();
      GameModules.SoundManager?.PlayEffect('petSoul_summon_disappear_mp3');
    }
    // A failed throw at a soul that has not fled keeps its entity, so the player can try again.
    if (state === SoulState.Fled || result >= CAUGHT) this.RemoveEntity(handle);
  }

  /**
   * Returns undefined if the soul has no config row. The given scale multiplies the one from the
   * entity data: 1.2 there and 0.5 here give 0.6.
   */
  CreateMapPetSoul(handle: string, petSoulId: number, x: number, y: number, scale = 1): DungeonMapEntity | undefined {
    const row = GameModules.Config.PetSoulConfig?.[petSoulId];
    if (!row) {
      console.log('create monster failure => ', petSoulId);
      return undefined;
    }
    const data = GetEntityData({ handler: handle, type: EntityType.PetSoul, id: petSoulId });
    const entity = this.CreateEntity({
      ...data,
      x,
      y,
      side: 1,
      scale: (data.scale ?? 1) * scale,
      moveClip: WALK,
      entityName: text(row.name),
    }) as DungeonMapEntity;
    nameSoul(entity, petSoulId);
    return entity;
  }

  private createMapMonster({ pos, id }: SummonedSoul): void {
    const handle = handleOf(pos, id);
    // A place without a configured point puts the soul at the map origin instead of failing.
    const { x, y } = GameModules.Config.MapConfig?.[this.mMapId]?.bornPoints?.[pos] ?? { x: 0, y: 0 };
    const entity = this.CreateMapPetSoul(handle, id, x, y);
    if (!entity) return;
    entity.setNameTxtPos({ x: 0, y: NAME });
    if (entity.m_Model) entity.m_Model.scaleX = entity.m_Model.scaleY = BODY;
    entity.addFightAndCheck(() => this.onFindPath(pos, id));
    entity.setFightIcon('jp_yp_bt_zhuabu');
    entity.addPetsoulShowEff();
    entity.SetClick(true, () => entity.onClickBtnGroup(true));
    // The team gets the same handle as its single entity.
    this.CreateTeamData(handle, [entity], DungeonMonsterMoveTeam);
  }

  /** Walks to a soul and opens the catch window, if the soul is still there. */
  onFindPath(pos: number, id: number): void {
    this.approach(handleOf(pos, id), BESIDE, () => {
      // The soul is looked up on arrival, not at the start of the walk, since it may be caught,
      // flee or be replaced on the way.
      const soul = model().getSummonPetSoulData(pos);
      if (soul?.state === SoulState.Free) openWindow('DungeonPetSoulMultiCatchPanel', soul);
    });
  }

  // ---- player movement

  override OnMapClick(x: number, y: number): boolean {
    return this.MoveOrder(MoveTeam.NONE_ORDER, x, y);
  }

  /** Send the complete path to other players. */
  override MoveOrder(...order: Parameters<MapRaid['MoveOrder']>): boolean {
    const role = this.getMainRole();
    // The base class must handle the order first: its result decides whether there is a path to
    // pass on. A refused order sends nothing.
    const isWalking = super.MoveOrder(...order);
    const [, x, y] = order;
    const team = this.GetMyTeam();
    if (isWalking && role && team instanceof DungeonMoveTeam)
      team.SetClickRoadPathData(this.mMapId, { x: role.x, y: role.y }, { x, y }, this._findingPathAstar);
    return isWalking;
  }
}
