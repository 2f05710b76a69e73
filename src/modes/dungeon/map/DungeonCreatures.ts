/*
 * Creates the characters of a floor that aren't players and keeps them in step with the server's
 * records. Refresh methods find a character by its handle, the id as a string, create it if it is
 * missing and still of use, then set its status, buttons and movement. Clicks lead through
 * approach, which walks the player there before a fight, a catch or the boss window starts.
 * Defeated characters remain for a moment and are removed by a timer that checks them again.
 */
import { type BattleEntityData, EntityType } from '../../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../../battle/entity/figures';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { FightType } from '../../../battle/fight/fightKinds';
import { GameMap } from '../../../battle/map/GameMap';
import { MapFsmState } from '../../../battle/map/MapEntityFSM';
import { MapRaid, type Refusals } from '../../../battle/map/MapRaid';
import { roleData } from '../../../battle/map/roles';
import { getcurData, MOVE_SPEED } from '../../../battle/map/rounds';
import type { TeamClass } from '../../../battle/map/TeamRaid';
import { DungeonMoveTeam } from '../../../battle/map/teams/DungeonMoveTeam';
import { DungeonRobotMoveTeam } from '../../../battle/map/teams/DungeonRobotMoveTeam';
import { DungeonMonsterMoveTeam } from '../../../battle/map/teams/plainTeams';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import type { XY } from '../../../core/random/MathUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Button } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import { SOUL_BOSS } from '../floor';
import type { DungeonCatchState } from '../messages';
import type { DungeonCatchRecord, DungeonMonsterRecord, DungeonRobotRecord } from '../scene';
import type { DungeonMapEntity } from './DungeonMapEntity';
import { DungeonMonsterFSM } from './DungeonMonsterFSM';

/** Distance in px at which the player stops in front of a character. */
export const BESIDE = 150;
/** Time in ms before a defeated character disappears. */
const FADES = 1000;
/** Maximum time in ms for which the way to a robot is planned. */
const LONGEST_WAY = 20_000;
/** Bone above the head, and distance of the name above it. */
const [TOP, NAME_APART] = ['p_o', 18];
/** Gait of the monsters: action number, and speed as a factor of the player's. */
const STROLL = { moveClip: 9, mSpeedBuff: 0.3 };
/**
 * Used on every floor except the first.
 */
const RUN = { moveClip: 101, mSpeedBuff: 0.5 };
const NAME_UP = { x: 0, y: -55 };
/** Centre of the screen relative to the boss while he can be challenged: he stands above the window, beside the ranking. */
const BOSS_VIEW = { x: 100, y: 200 };

enum Words {
  Fighting = 30036830, // 对方正在战斗
  Fallen = 30036832, // 对方已经倒下
  MonsterFallen = 30036989, // 它已经倒下
  SomebodyCatches = 30036990, // 有人正在收服它
  HasTried = 30036992, // 你已经试过收服它
  NoMoreCatches = 30036994, // 今日收服次数已用完
}

const model = () => GameModules.DungeonRaidModel;
const ownId = (): string => GameModules.ActorModel.actorID;

/** Characters on a floor other than players: monsters, their leader, souls to catch, and wanted robots. */
export abstract class DungeonCreatures extends MapRaid {
  /**
   * Robots that are not defeated, by handle. A fallen robot leaves this list at once, although its
   * figure stays on the map until removeLater takes it away.
   */
  readonly mRobotList = new Map<string, DungeonMapEntity>();

  override CreateTeam(): TeamClass {
    return DungeonMoveTeam;
  }

  override AddEntity(data: BattleEntityData): MapEntity {
    return this.take(ObjectPool.pop('DungeonMapEntity'), data);
  }

  override GetEntity(handle: string): DungeonMapEntity | undefined {
    return super.GetEntity(handle) as DungeonMapEntity | undefined;
  }

  /**
   * True during a battle and until the time of rebirth has passed. The click handlers on monsters,
   * robots and the boss do nothing while it holds.
   */
  override selfHaveAction(): boolean {
    return !!GameModules.RaidMgr.mBattleRaid || model()._rebornTime > GameServer.serverTimeMilli;
  }

  StopMyMove(): void {
    this.GetMyTeam()?.StopMove();
  }

  protected override Update(elapsed: number): void {
    super.Update(elapsed);
    for (const fsm of this.entityFSMDic.values()) fsm.OnUpdate(elapsed);
  }

  protected startFight(type: FightType, target: string, begun?: () => void): void {
    model().sendStartFight(type, this.mMapId, target, begun);
  }

  // ---- monsters

  protected createMapMonster(monster: DungeonMonsterRecord): DungeonMapEntity | undefined {
    const { uid, monsterId, floor, x, y, status } = monster;
    const handle = String(uid);
    const entity = this.CreateMonster(handle, monsterId, x, y) as DungeonMapEntity | undefined;
    if (!entity) return undefined;
    const type = GameModules.Config.DungeonMonsterTypeConfig?.[floor]?.[monsterId]?.type;
    // Only a soul boss that is free when created is announced, not one that appears in the middle
    // of a fight or already defeated.
    if (type === SOUL_BOSS && status === MapEntityStatus.None) dispatch(MessageDef.DUNGEON_PETSOUL_BOSS_TIP_UPDATE);
    Object.assign(entity.m_Info, floor === 1 ? STROLL : RUN);
    const team = this.CreateTeamData(handle, [entity], DungeonMonsterMoveTeam);
    const fsm = new DungeonMonsterFSM(entity, team, { x, y });
    this.entityFSMDic.set(handle, fsm);
    // The conditions are functions, so they see the status and the remaining catches at the time
    // they are asked, not those at creation. Monsters on the first floor can be fought without any
    // catches left.
    const refusals: Refusals = [
      [Words.MonsterFallen, () => entity.mNowStatus === MapEntityStatus.Dead],
      [Words.Fighting, () => entity.mNowStatus === MapEntityStatus.Battle],
      [Words.NoMoreCatches, () => floor !== 1 && model().sulpCatchCount() <= 0],
    ];
    // Handed along with the request to fight; it puts the monster into its battle state and turns
    // it towards the player.
    const begun = () => {
      fsm.ChangeState(MapFsmState.Battle);
      const role = this.getMainRole();
      if (role) entity.LookPos(role.x);
    };
    const fight = () =>
      this.approach(handle, BESIDE, () => this.startFight(FightType.DungeonMonster, handle, begun), refusals);
    entity.addFightAndCheck(fight);
    entity.SetClick(true, () => !this.selfHaveAction() && entity.onClickBtnGroup(true));
    // The bone that lowerName measures belongs to the loaded figure, so the name can't be placed
    // earlier.
    entity.setLoadEndFun(() => this.lowerName(entity));
    return entity;
  }

  /** Small figures have their name closer to the body. */
  private lowerName(entity: DungeonMapEntity): void {
    if (!entity.bone(TOP)) return;
    const { y } = entity.partPlace(TOP);
    // With the bone at y = -100, the name goes to -118 and the health bar to -114. Figures without
    // this bone keep their default places.
    entity.setNameTxtPos({ x: 0, y: y - NAME_APART });
    entity.UpdateBloodPos({ x: 0, y: y - NAME_APART + 4 });
  }

  /**
   * Brings a monster to the state in the record, creating it if needed. Dead and catchable means
   * stunned with a catch button, dead and not catchable means removal after a short time, and
   * everything else takes over the status as it is.
   */
  reFreshMonster(monster: DungeonMonsterRecord): void {
    const { uid, status, catchable, catchList = [] } = monster;
    const handle = String(uid);
    const isFallen = status === MapEntityStatus.Dead && !catchable;
    const before = this.GetEntity(handle);
    // A monster that has fallen for good and isn't on the map would only be created to vanish
    // again.
    if (isFallen && !before) return;
    const entity = before ?? this.createMapMonster(monster);
    if (!entity) return;
    const fsm = this.GetEnitytFSM(handle);
    entity.m_Info.catchList = catchList;
    // Everything left from the previous state is cleared first; the branches below switch on again
    // only what the new state needs.
    entity.hideBtnGroup();
    entity.setCatchFun(undefined);
    entity.HideBloodBar();
    if (status === MapEntityStatus.Dead && catchable) {
      fsm?.ChangeState(MapFsmState.Stun);
      entity.ChangeStatus(MapEntityStatus.Stun);
      this.refreshCanCatchStatu(entity);
    } else if (isFallen) {
      fsm?.ChangeState(MapFsmState.Dead);
      entity.ChangeStatus(MapEntityStatus.Dead);
      entity.SetClick(false);
      this.removeLater(handle);
    } else {
      entity.ChangeStatus(status);
      fsm?.ChangeState(status === MapEntityStatus.Battle ? MapFsmState.Battle : MapFsmState.Idle);
      // The stunned and dead states turn clicking off, so a monster that was already there gets it
      // back. A new one received its handler in createMapMonster.
      if (before) entity.SetClick(true, () => !this.selfHaveAction() && entity.onClickBtnGroup(true));
    }
  }

  /** Removes a defeated character later, unless it was revived. */
  private removeLater(handle: string): void {
    const entity = this.GetEntity(handle);
    // Within the delay the handle may have passed to a new character, or the same one may have
    // been revived. Comparing both the object and its status protects either from removal.
    const isGone = () => this.GetEntity(handle) === entity && entity?.mNowStatus === MapEntityStatus.Dead;
    TimerManager.ins().doTimer(FADES, 1, () => isGone() && this.RemoveEntity(handle), this);
  }

  // ---- pet souls

  /** Shows the catch button if the player has not tried yet. */
  private refreshCanCatchStatu(entity: DungeonMapEntity): void {
    const handle = entity.GetHandle();
    // Asked again at each click, so an attempt added to the list meanwhile counts. The grey look
    // is only set when this method runs.
    const hasTried = () => !!entity.m_Info.catchList?.includes(ownId());
    entity.SetClick(false);
    entity.setCatchFun(() => {
      if (hasTried()) tip(Words.HasTried);
      else if (model().sulpCatchCount() <= 0) tip(Words.NoMoreCatches);
      else this.approach(handle, BESIDE, () => model().sendEnterCatch(Number(handle), this.mMapId));
    });
    entity.setCatchStatu(true);
    entity.setCatchGray(hasTried());
  }

  /** The player may have left the map before the end of his attempt. */
  reFreshCatch({ uid, playerId, status }: DungeonCatchState): void {
    const [player, monster] = [this.GetEntity(playerId), this.GetEntity(String(uid))];
    if (!monster) return;
    const info = monster.m_Info;
    info.catchStatus = status;
    // The player counts as having tried as soon as the attempt begins. Further messages about the
    // same attempt add no duplicate, because the list passes through a Set.
    info.catchList = [...new Set([...(info.catchList ?? []), playerId])];
    if (player) {
      player.LookPos(monster.x);
      monster.LookPos(player.x);
    }
    for (const one of [player, monster]) one?.ChangeCatchPetSoulStatus(status === 0);
    if (status === 0) monster.setCatchFun(() => tip(Words.SomebodyCatches));
    // Status 0 is a running attempt: the button is withdrawn and its handler only gives a hint.
    // Status 1 brings the button back with its normal handler, and any other value plays the
    // success effect and removes the monster.
    if (status === 0) monster.setCatchStatu(false);
    else if (status === 1) this.refreshCanCatchStatu(monster);
    else {
      monster.addCatchScuessEff();
      this.RemoveEntity(String(uid));
    }
  }

  /** Passes the attempt to the window for catching. */
  catchEnter(attempt: DungeonCatchRecord): void {
    // The player stops first so that he doesn't walk on behind the window.
    this.StopMyMove();
    openWindow('DungeonPetSoulCatchPanel', attempt);
  }

  // ---- robots

  /** Robots walk as fast as the player, so he heads for a point on their route that both reach at the same time. */
  protected override meetingPlace(target: MapEntity | XY, stop: number): XY {
    const role = this.getMainRole();
    const path = 'm_Info' in target && target.m_Info.pathData;
    // Fixed points and characters without a route have no future position to calculate, so the
    // general rule applies.
    if (!role || !path) return super.meetingPlace(target, stop);
    const speed = (MOVE_SPEED * (role.m_Info.mSpeedBuff ?? 1)) / 1000;
    const placeAfter = (ms: number) => getcurData(path, GameServer.serverTimeMilli + ms);
    let ms = 0;
    // Tries the robot's place in steps of 200 ms and takes the first one the player can reach in
    // time. At 0.2 px per ms, a place 500 px away with a stop of 150 needs 350 / 0.2 = 1750 ms, so
    // the step at 1800 fits. If none does, he heads for the place after 20 seconds.
    for (; ms < LONGEST_WAY; ms += 200) {
      const { x, y } = placeAfter(ms);
      if (Math.hypot(x - role.x, y - role.y) - stop <= speed * ms) break;
    }
    return placeAfter(ms);
  }

  private CreateRobotRoleEntity(robot: DungeonRobotRecord): DungeonMapEntity | undefined {
    const { id, level, bloodPer, pkValue, showInfo, x, y, pathNodes, pathIndex, time } = robot;
    // Without the data for its appearance a robot can't be drawn, so none is created and the
    // caller has to expect undefined.
    if (!showInfo) return undefined;
    const handle = String(id);
    const look = { ...showInfo, level, stage: showInfo.stage ?? 1 };
    const data = roleData({ id: handle, x, y, bloodPer, pkValue, showInfo: look }, EntityType.DungeonRobot);
    Object.assign(data, {
      dbid: handle,
      isPlaySoundEff: false,
      nameColor: GameConst.OTHER_ENTITY_NAME_COLOR,
      namePartOffectPos: NAME_UP,
      pathData: { pathNodes, pathIndex, x, y, time },
    });
    const entity = this.AddTeam(handle, [data], DungeonRobotMoveTeam).GetMapEntity() as DungeonMapEntity | undefined;
    if (!entity) return undefined;
    const refusals: Refusals = [
      [Words.Fighting, () => entity.mNowStatus === MapEntityStatus.Battle],
      [Words.Fallen, () => entity.mNowStatus === MapEntityStatus.Dead],
    ];
    entity.addFightAndCheck(() =>
      this.approach(handle, BESIDE, () => this.startFight(FightType.DungeonRobot, handle), refusals),
    );
    entity.SetClick(true, () => !this.selfHaveAction() && entity.onClickBtnGroup(true));
    // The list must contain the robot before the message goes out, so that listeners reading it
    // find the new entry.
    this.mRobotList.set(handle, entity);
    dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
    return entity;
  }

  reFreshRedNameRobat(robot: DungeonRobotRecord): void {
    const { id, status, pathNodes, pathIndex, x, y, time, bloodPer } = robot;
    const handle = String(id);
    const before = this.GetEntity(handle);
    // Only a robot that is free is created. One first reported as fighting or dead is ignored
    // until a later record shows it free.
    const entity = before ?? (status === MapEntityStatus.None ? this.CreateRobotRoleEntity(robot) : undefined);
    if (!entity) return;
    // The route changes only while the robot is free; in battle or after defeat the previous one
    // is kept.
    if (status === MapEntityStatus.None) entity.m_Info.pathData = { pathNodes, pathIndex, x, y, time };
    entity.hideBtnGroup();
    entity.ChangeStatus(status);
    // A negative value leaves the health bar as it was.
    if (bloodPer >= 0) entity.SetHpBarValue(bloodPer, GameConst.PERCENT_RATE);
    if (status === MapEntityStatus.Dead) {
      entity.HideBloodBar();
      this.mRobotList.delete(handle);
      this.removeLater(handle);
    }
    dispatch(MessageDef.DUNGEON_WANTED_UPDATE);
  }

  // ---- the leader of the monsters

  private get leader(): DungeonMapEntity | undefined {
    const boss = model().getCurFloorInfo()?.bossInfo;
    return boss && this.GetEntity(String(boss.id));
  }

  /**
   * Can be called repeatedly: without a boss, with a defeated one or with one already on the map
   * it does nothing. The flag only decides whether the sound is played.
   */
  InitLeaderBoss(isNew: boolean): void {
    const boss = model().getCurFloorInfo()?.bossInfo;
    if (!boss || boss.hp <= 0 || this.GetEntity(String(boss.id))) return;
    if (isNew) GameModules.SoundManager?.PlayEffect('effect_dungeon_bossrefresh_mp3');
    const entity = this.CreateLeaderBoss(boss.id, boss, boss.hp);
    if (!entity) return;
    // The button does not grow with the boss.
    const size = 1 / entity.scaleX;
    // The button is a child of the boss and takes on his scale, so offsets and size are divided by
    // it. At scale 2, x is -18 and y lies 38 above the head, which appear as 36 and 76 px.
    const button = Object.assign(new Button(), {
      skinName: 'IconButtonSkin',
      icon: 'btn_dungeon_fight_png',
      name: 'taoFaBtn',
      x: -36 * size,
      y: entity.headTop - 76 * size,
      scaleX: size,
      scaleY: size,
    });
    // Shared by the button and the figure itself, so both are blocked during a battle or before
    // rebirth.
    const challenge = () => this.selfHaveAction() || this.openChallenge(entity, button);
    button.addClickEvent(challenge);
    entity.addTaoFaBtn(button);
    entity.SetClick(true, challenge);
    // The health may have changed while the figure was loading, so it is read again from the
    // floor's data at the end.
    entity.setLoadEndFun(() => this.updateLeader());
  }

  private CreateLeaderBoss(id: number, { x, y }: XY, hp: number): DungeonMapEntity | undefined {
    const name = GameModules.Config.MonsterConfig?.[id]?.monsterName;
    // A boss without an entry in the configuration is logged and not created; InitLeaderBoss then
    // stops before it builds the button.
    if (name === undefined) {
      console.log('create monster failure => ', id);
      return undefined;
    }
    const data = GetEntityData({ handler: String(id), type: EntityType.MapBoss, id });
    const entityName = text(name);
    const entity = this.CreateEntity({ ...data, x, y, entityName, nameColor: GameConst.BOSS_ENTITY_NAME_COLOR });
    entity.SetHpBarValue(hp, GameConst.PERCENT_RATE);
    return entity as DungeonMapEntity;
  }

  private openChallenge(entity: DungeonMapEntity, button: Button): void {
    // Checked before anything changes. Otherwise the button would stay hidden and the view
    // shifted, as only the callback given to the window restores them.
    if (!registry.has('DungeonBossChallengeView')) return;
    this.StopMyMove();
    button.visible = false;
    GameMap.InFocus({ x: entity.x + BOSS_VIEW.x, y: entity.y + BOSS_VIEW.y });
    openWindow('DungeonBossChallengeView', this.mMapId, entity.GetHandle(), () => {
      GameMap.OutFocus();
      button.visible = true;
    });
  }

  /** Updates the boss's health from all attacks, and removes him when defeated. */
  protected updateLeader(): void {
    const boss = model().getCurFloorInfo()?.bossInfo;
    const { leader } = this;
    if (!boss || !leader) return;
    // A defeated boss gets the status Dead first, because removeLater removes only characters that
    // still have it when the timer ends.
    if (boss.hp <= 0) {
      leader.ChangeStatus(MapEntityStatus.Dead);
      this.removeLater(leader.GetHandle());
      return;
    }
    const bar = leader.GetHpBar();
    // The share is passed on in ten-thousandths, rounded down: 1 of 3 gives 3333.
    bar.labelFunction = (value, most) => percent(Math.floor((value / most) * 10_000));
    leader.SetHpBarValue(boss.hp, GameConst.PERCENT_RATE);
  }

  /** Walks to the boss and opens the challenge window. */
  walkToLeader(): boolean {
    const { leader } = this;
    if (!leader) return false;
    // The name must match the one set in InitLeaderBoss. Without the button the player still walks
    // to the boss, but no window opens on arrival.
    const button = leader.getChildByName('taoFaBtn') as Button | null;
    return this.approach(leader.GetHandle(), BESIDE, () => button && this.openChallenge(leader, button));
  }
}
