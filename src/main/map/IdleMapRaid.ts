/*
 * Runs the home map by joining separate helpers for monsters, fights, marks, small maps and a
 * clear view of the player's figure. Update() is the clock for fights, state machines and speech,
 * and it stands still until the player's own figure exists. Figures, fights and state machines are
 * tied together by the same string handle, so replacing or removing a figure must also deal with
 * its machine and its fight. OnEnter() starts the helpers that OnExit() ends before the base class
 * leaves.
 */
import { EffDir } from '../../battle/effects/MapEffMgr';
import { EntityType } from '../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../battle/entity/figures';
import type { MapEntity } from '../../battle/entity/MapEntity';
import type { FightGround } from '../../battle/idle/FightGround';
import type { Script } from '../../battle/idle/script';
import { GameMap } from '../../battle/map/GameMap';
import type { MapEntityFSM } from '../../battle/map/MapEntityFSM';
import { MapRaid } from '../../battle/map/MapRaid';
import { type MapPlayer, type ShowInfo, stageNameOf } from '../../battle/map/roles';
import { MoveTeam } from '../../battle/map/teams/MoveTeam';
import type { MiniMap } from '../../battle/overview/MiniMap';
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { XY } from '../../core/random/MathUtils';
import { FullScreenDialogType } from '../../core/view/ViewManager';
import { uncover } from '../panel/moments/cover';
import { birdWindow, CreateFollowADBird } from './adBirds';
import { Creeps } from './Creeps';
import type { CreepsFSM } from './CreepsFSM';
import { Crowd } from './Crowd';
import { homeMaps } from './homeMaps';
import { IdleFights } from './IdleFights';
import { MapBossFSM } from './MapBossFSM';
import { MapMark } from './MapMark';
import { tapMap } from './mapTaps';
import { roleFSM } from './roleFSM';

const WAITING = 3;
const BIRDS = 125;

/** The home map: monsters to fight, and other players. */
export class IdleMapRaid extends MapRaid implements FightGround {
  /**
   * Created after MapRaid's constructor has returned, so nothing that constructor runs may use
   * these helpers; Init() needs creeps.
   */
  private readonly creeps = new Creeps(this);
  private readonly fights = new IdleFights();
  private readonly mark = new MapMark(this);
  private readonly crowd = new Crowd(this);
  private readonly smallMaps = homeMaps(this);

  // ---- characters

  override Init(): void {
    for (const [i, { id, x, y }] of GameMap.animBorns.entries()) {
      // The index in animBorns becomes the handle, so the third entry is "2". The same machine is
      // kept twice: Creeps picks opponents from its own map, while Update() runs the one in
      // entityFSMDic.
      const fsm = this.creeps.add(String(i), id, x, y);
      if (fsm) this.entityFSMDic.set(String(i), fsm);
    }
  }

  protected override addPlayer(player: MapPlayer): MapEntity | undefined {
    const entity = super.addPlayer(player);
    if (entity) this.updateRoleFsm(entity);
    return entity;
  }

  override UpdateEntityShow(id: string, showInfo: ShowInfo): void {
    super.UpdateEntityShow(id, showInfo);
    const entity = this.GetEntity(id);
    if (entity) this.updateRoleFsm(entity);
  }

  private updateRoleFsm(entity: MapEntity): void {
    const handle = entity.GetHandle();
    // The old machine must let go first: if the figure sits, IdleRoleFSM.Dispose() makes it stand
    // and, for the user's own, takes the camera out of focus.
    this.entityFSMDic.get(handle)?.Dispose();
    const isOwn = handle === GameModules.ActorModel.actorID;
    this.entityFSMDic.set(handle, roleFSM(entity, this.cTeam.get(handle)!, isOwn));
  }

  /** Creates a boss next to a character, towards the centre of the map. */
  CreateMapBoss(handle: string, owner: MapEntity, figure: string, entityName: string): MapEntity {
    const boss = this.CreateEntity({
      ...GetEntityData({ handler: handle, type: EntityType.IdleMapBoss, id: 0 }),
      x: owner.x + (owner.x < GameMap.MAX_WIDTH / 2 ? -1 : 1),
      y: owner.y - 2,
      figure,
      entityName,
      nameColor: GameConst.BOSS_ENTITY_NAME_COLOR,
    });
    boss.OnBron();
    GameModules.MapEffMgr.PlayBecastEff(handle, { x: 0, y: -40 }, EffDir.Right, 'sp_show_smoke');
    this.entityFSMDic.set(handle, new MapBossFSM(boss, this.CreateTeamData(handle, [boss], MoveTeam)));
    return boss;
  }

  CreateFollowADBird(owner: string, id: number): string {
    return CreateFollowADBird(this, owner, id);
  }

  override RemoveEntity(handle: string): boolean {
    // The monster that a leaving player was fighting dies.
    const target = this.GetEntity(handle)?.targetHandle;
    // Must run while the figure still exists, since its targetHandle names the monster. The
    // target's machine need not be a CreepsFSM, hence the optional call of die().
    if (target) this.GetEnitytFSM(target)?.die?.();
    this.removeEntityAction(handle);
    this.mark.leave(handle);
    return super.RemoveEntity(handle);
  }

  /**
   * The dictionary also holds machines of players and bosses, so the methods of CreepsFSM are
   * typed as optional and callers must check for them.
   */
  override GetEnitytFSM(handle: string): (MapEntityFSM & Partial<CreepsFSM>) | undefined {
    return this.entityFSMDic.get(handle);
  }

  override getCanAttackMonsterCount(): number {
    return this.creeps.attackable();
  }

  /** The free monster nearest to the player. */
  findNearestEnemy(): string | undefined {
    const role = this.getMainRole();
    return role && this.creeps.nearestTo(role);
  }

  /** Monster for another player's fight; undefined if all are taken. */
  enemyFor(player: MapEntity, chosen: string): string | undefined {
    return this.creeps.offer(chosen, player);
  }

  // ---- entering and leaving

  override OnEnter(): void {
    super.OnEnter();
    const bus = MessageCenter.ins();
    for (const event of [MessageDef.PLAYER_LEVEL_UPDATE, MessageDef.STAGE_UPDATE])
      bus.addListener(event, this.showLevel, this);
    const { PLAYER_LEVEL_UPDATE, PLAYER_DAY_UPDATE, SYSTEM_UNLOCK_UPDATE } = MessageDef;
    for (const event of [PLAYER_LEVEL_UPDATE, PLAYER_DAY_UPDATE, `${SYSTEM_UNLOCK_UPDATE}${BIRDS}`])
      bus.addListener(event, this.waitForBird, this);
    bus.addListener(MessageDef.IDLE_MAP_MARK_UPDATE, this.mark.OnUpdateMapMark, this.mark);
    bus.addListener(MessageDef.WX_START_CHALLENGE, this.invite, this);
    bus.addListener(MessageDef.MAP_ROLE_TAKE_ACTION, this.smallMaps.clearPath, this.smallMaps);
    this.crowd.begin();
    this.smallMaps.begin();
    const screen = registry.get('MainPanelHelper')?.getView() as { miniMap?: MiniMap } | undefined;
    this.smallMaps.setMiniMap(screen?.miniMap);
    birdWindow()?.ResetAdBirdTime();
    GameMap.GetMap()._mapImage.whenShown(() => {
      // The image may appear after the player has left; hiding the cloud then could uncover a
      // change of map in progress.
      if (this.mIsExit) return;
      GameModules.ViewManager.hideCloud();
      uncover();
    });
    GameModules.BoxLayerModel.changeState(WAITING);
    bus.dispatch(MessageDef.ROLE_INFO_UPDATE);
  }

  override OnExit(): void {
    // Listeners are removed by owner, so a handler registered in OnEnter() under this or mark
    // needs no line of its own here.
    for (const owner of [this, this.mark]) MessageCenter.ins().removeAll(owner);
    this.crowd.end();
    this.smallMaps.end();
    this.mark.Clear();
    GameMap.OutFocus();
    // Closes each script without running its ended callback, and does so before super.OnExit()
    // takes the raid down.
    this.fights.breakOffAll();
    const birds = birdWindow();
    if (birds) birds.CURRENT_BIRD_COUNT = 0;
    super.OnExit();
  }

  /** A full-screen window covers the map. */
  override IsBackground(): boolean {
    return GameModules.ViewManager.haveFullScreenDialog() !== FullScreenDialogType.None;
  }

  /** A new level or day can bring the first bird. One that is already due keeps its time. */
  private waitForBird(): void {
    const birds = birdWindow();
    if (birds?.nextReciveTime === -1) birds.ResetAdBirdTime();
  }

  /** Shows an invitation to a temple contest if no window covers the map. */
  private invite(): void {
    if (!this.IsBackground()) GameModules.TempleModel?.wxChampionJoinMiniGamePopCheck();
  }

  private showLevel(): void {
    const role = this.getMainRole();
    const level = GameModules.PlayerInfoModel.playerInfo?.level;
    // The events can come before the figure or the player's data exists; the name tag then stays
    // as it is.
    if (!role || !level) return;
    const stageName = stageNameOf(level, GameModules.RoleModel.roleInfo?.stage);
    Object.assign(role.m_Info, { mlevel: level, stageName });
    role.UpdateInfo();
  }

  // ---- fights

  createBattleRaid(fight: Script, attacker: string, ended?: () => void): void {
    // IdleFights.begin() runs the script's first step at once, so the monster is reserved before
    // another player can be given it; later steps come from Update().
    this.fights.begin(attacker, fight, ended);
  }

  removeEntityAction(handle: string): void {
    this.fights.breakOff(handle);
  }

  // ---- movement

  override OnMapClick(x: number, y: number): boolean {
    // While the player's figure has a target, a tap neither moves it nor picks anything, and the
    // caller gets false.
    if (this.getMainRole()?.targetHandle) {
      console.log('主角正在攻击');
      return false;
    }
    tapMap(this, x, y);
    MessageCenter.ins().dispatchImmediate(MessageDef.MAP_ROLE_TAKE_ACTION);
    return true;
  }

  /** Moves the player and reports it to others. */
  OnMapMove(x: number, y: number, callback?: () => void): boolean {
    // A refused order ends here, so that others do not hear of a move that did not start.
    if (!this.MoveOrder(MoveTeam.NONE_ORDER_2, x, y, 0, false, callback, -1, 1)) return false;
    GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
    dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
    return true;
  }

  protected override walkTo({ x, y }: XY, arrive: () => void): boolean {
    return this.OnMapMove(x, y, arrive);
  }

  override OtherMoveTo(id: string, x: number, y: number, type = 0): void {
    // The user's own figure already walks through OnMapMove(); a report about it would order the
    // same move twice.
    if (id === GameModules.ActorModel.actorID) return;
    // Walking off ends that player's fight, and its ended callback does not run.
    this.removeEntityAction(id);
    super.OtherMoveTo(id, x, y, type);
  }

  /** Shows a player's emoji. Nearby monsters react. */
  override ShowEmoji(id: string, emoji: number): void {
    super.ShowEmoji(id, emoji);
    const player = this.GetEntity(id);
    if (player) this.creeps.answer(player);
  }

  /** Whether something is so near to the player's figure. */
  isNear({ x, y }: XY, width = this.syncWidth, height = this.syncHeight): boolean {
    const role = this.getMainRole();
    // The limits themselves count as near: with a width of 400 and the figure at x 1000, 600 to
    // 1400 pass. Without a figure nothing is near.
    return !!role && Math.abs(x - role.x) <= width && Math.abs(y - role.y) <= height;
  }

  protected override Update(elapsed: number): void {
    if (!this.getMainRole()) return;
    super.Update(elapsed);
    // Fights go first, so that a state set by a script is updated in the same tick.
    this.fights.goOn(elapsed);
    // Loops over a copy, because an update may add or remove machines, and a Map would also visit
    // those added during the loop.
    for (const fsm of [...this.entityFSMDic.values()]) fsm.OnUpdate(elapsed);
    for (const entity of this.mEntityList.values()) entity.visible = this.isNear(entity);
    this.creeps.chat();
    this.smallMaps.update();
    birdWindow()?.OnUpdateCheckShowAdBird(elapsed);
  }
}
