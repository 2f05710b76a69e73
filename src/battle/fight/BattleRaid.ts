import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import type { Condition } from '../../core/unlock/measures';
import { Util } from '../../core/util/Util';
import { guard } from '../../engine';
import { openWindow } from '../../ui/windows';
import { EntityType } from '../entity/BattleEntityData';
import { GameMap } from '../map/GameMap';
import { endTogether } from '../raid/sceneWindows';
import { chosenSpeed } from '../raid/speeds';
import { BattleLayerName, type BattleView } from '../show/BattleView';
import type { BloodView } from '../show/BloodView';
import type { BattleEventAction } from './actions';
import { BattleCtrl } from './BattleCtrl';
import type { Fighter } from './Fighter';
import { type FighterData, hasLargePet } from './fighterData';
import { type FightKind, kindOfFight } from './fightKinds';
import type { Place } from './flights';
import { RecordedFight } from './RecordedFight';
import type { BattleWin } from './windows/BattleWin';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/BattleRaid': {
      ConstConfig?: { skipBattleCondition?: Condition[]; skipBattleCondition2?: Condition[] };
    };
  }
}

type Homes = Record<number, Place>;

/** Maximum loading time in ms. Fighters that are not loaded by then fight invisibly. */
const LOAD_LIMIT = 6000;
const FIRST_SKIP = 2;
const LINGERS = 500;
const SLOW = 0.35;
const MUSIC = 'bgm_battle_mp3';
const SOUNDS = 2;

const LAYERS: Partial<Record<EntityType, BattleLayerName>> = {
  [EntityType.Pet]: BattleLayerName.petLayer,
  [EntityType.Bloodline]: BattleLayerName.bloodLineLayer,
};

/** Shows a recorded fight, turn by turn. */
export class BattleRaid extends RecordedFight {
  /** Positions of the fighters, by the absolute value of their position number. */
  protected POS_MY: Homes = { 1: { x: 200, y: 718 }, 10100: { x: 100, y: 798 }, 10700: { x: 200, y: 718 } };
  protected POS_ENEMY: Homes = { 1: { x: 520, y: 718 }, 10100: { x: 620, y: 798 }, 10700: { x: 520, y: 718 } };
  /** Centre of the field, and a point above each side. */
  POS_CENTER!: Place;
  CENTER_UP_MY_POS!: Place;
  CENTER_UP_EM_POS!: Place;

  battleWin: BattleWin | undefined;
  view: BattleView | undefined;
  readonly myMapList: Fighter[] = [];
  readonly enemyMapList: Fighter[] = [];
  round = 0;
  isFirstDead = false;
  /** Total damage dealt by each side, as negative numbers. */
  selfDamage = 0;
  enemyDamage = 0;
  private mEntityDatas: readonly FighterData[] = [];
  protected m_TurnData: readonly BattleEventAction[] = [];
  private m_TurnIndex = -1;
  /** Time of the fight that passes before its first turn. */
  protected m_StartTime = 0;
  private waited = 0;
  private casts = 0;
  /** Remaining real time in ms in slow motion. */
  private lingers = 0;
  private finish: (() => void) | undefined;
  private interrupted: (() => void) | undefined;

  SetBattleData(fighters: readonly FighterData[]): void {
    this.mEntityDatas = fighters;
  }

  TurnAll(turns: readonly BattleEventAction[]): void {
    this.m_TurnData = turns;
  }

  /**
   * Sets a callback that runs once after the last round or when the player skips the fight. If the scene ends earlier, because of another
   * fight or a lost connection, `interrupted` runs instead.
   */
  SetFinishAction(finish: () => void, interrupted?: () => void): void {
    this.finish = finish;
    this.interrupted = interrupted;
  }

  /** False when the last round is over, also while the result is still shown. */
  get isRunning(): boolean {
    return !!this.finish;
  }

  // ---- differences between kinds of fights

  get kind(): FightKind {
    return kindOfFight(this.raidType);
  }

  /** The speed without slow motion. */
  get normalSpeed(): number {
    const { speedRow } = this.kind;
    return speedRow ? BattleCtrl.getRealSpeed(speedRow) : chosenSpeed().speed;
  }

  override GetSpeed(): number {
    return this.lingers > 0 ? this.normalSpeed * SLOW : this.normalSpeed;
  }

  /** Shows the decisive hit in slow motion. */
  linger(): void {
    this.lingers = LINGERS;
    this.speedUpdate();
  }

  get battleBg(): string {
    return GameModules.RaidModel.getBattleBg(this.raidType);
  }

  /** Whether the fight is shown from further away. By default, only fights without a background are. */
  readonly isFar: boolean | undefined = undefined;

  getBgm(): string {
    return this.kind.music ?? MUSIC;
  }

  protected onExitPlayMapBgm(): void {
    if (this.getBgm()) GameModules.SoundManager?.playMapBgm();
  }

  get isShowRound(): boolean {
    return !this.kind.hidesRounds;
  }

  /** The round from which the player can skip the rest of the fight. */
  getBattleCanSkipTurn(): number {
    const { skip } = this.kind;
    if (skip === 'always') return 0;
    const conditions = skip && GameModules.Config.ConstConfig?.[skip];
    return conditions && GameModules.UnlockSystem.checkConditions(conditions) ? 0 : FIRST_SKIP;
  }

  /** Opens the window, which calls `show` with its scene. */
  protected ShowBattleLayer(): void {
    const isFree = !GameModules.ViewManager.currOpenNumByLayer();
    const { window = isFree ? 'BattleWin' : 'BattleOverWindows' } = this.kind;
    if (!openWindow(window, this)) openWindow('BattleWin', this);
  }

  // ---- field

  get blood(): BloodView | undefined {
    return this.view?.blood;
  }

  fighter(position: number): Fighter | undefined {
    return this.GetEntity(String(position)) as Fighter | undefined;
  }

  override OnEnter(): void {
    super.OnEnter();
    MessageCenter.ins().addListener(MessageDef.BATTLE_SPEED_UPDATE, this.speedUpdate, this);
    const music = this.getBgm();
    if (music) GameModules.SoundManager?.PlayBg(music, 0, true);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    this.ShowBattleLayer();
  }

  /** Lets the fighters enter the scene that the window has created. */
  show(view: BattleView, window?: BattleWin): void {
    this.battleWin = window;
    if (window) endTogether(this, window);
    this.view = view;
    GameMap.setBattleWin(view);
    this.measure();
    if (hasLargePet(this.mEntityDatas)) this.makeRoom();
    for (const data of this.mEntityDatas) guard(() => this.Create(data));
    view.UpdateSort(true);
    this.changeBar();
  }

  /** Override to update a boss health bar outside the field after each hit. */
  protected changeBar(): void {}

  private measure(): void {
    const { POS_MY: my, POS_ENEMY: enemy } = this;
    const between = (a: Place, b: Place): Place => ({ x: (a.x + b.x) >> 1, y: a.y });
    this.POS_CENTER = between(my[1], enemy[1]);
    this.CENTER_UP_MY_POS = between(my[1], my[10100]);
    this.CENTER_UP_EM_POS = between(enemy[1], enemy[10100]);
    this.view?.lookAt(this.POS_CENTER.x);
  }

  private makeRoom(): void {
    const moved = (homes: Homes, actor: number, pet: number): Homes => ({
      ...homes,
      1: { ...homes[1], x: homes[1].x + actor },
      10100: { ...homes[10100], x: homes[10100].x + pet },
    });
    this.POS_MY = moved(this.POS_MY, 20, -38);
    this.POS_ENEMY = moved(this.POS_ENEMY, -20, 38);
  }

  GetPos(position: number): Place {
    const homes = position > 0 ? this.POS_MY : this.POS_ENEMY;
    return homes[Math.abs(position)] ?? homes[1];
  }

  protected layerOf(type: EntityType): BattleLayerName {
    return LAYERS[type] ?? BattleLayerName.entityLayer;
  }

  private Create(data: FighterData): Fighter {
    const { x, y } = this.GetPos(data.posIndex);
    const fighter = this.take(ObjectPool.pop('Fighter'), { ...data, x, y, modeSpeed: this.GetSpeed() });
    fighter.LookPos(data.posIndex > 0 ? x + 1 : x - 1);
    fighter.mAI.begin(data.values);
    fighter.visible = data.type !== EntityType.Bloodline || Math.abs(data.posIndex) === 1;
    this.place(fighter);
    (data.posIndex > 0 ? this.myMapList : this.enemyMapList).push(fighter);
    return fighter;
  }

  /** Puts a fighter on his position, also one who was thrown off the field. */
  place(fighter: Fighter): void {
    fighter.setPosition(fighter.home);
    this.view?.AddDisplayObject(fighter, this.layerOf(fighter.m_Info.type));
  }

  /** Draws an attacking fighter in front of the others. */
  raise(fighter: Fighter): void {
    const { parent } = fighter;
    parent?.setChildIndex(fighter, parent.numChildren - 1);
  }

  darken(fighter: Fighter): void {
    this.view?.darken(fighter);
  }

  lighten(): void {
    this.view?.lighten();
  }

  shake(): void {
    if (Util.getCriShakeSetting()) this.view?.jolt();
  }

  speedUpdate(): void {
    for (const fighter of [...this.myMapList, ...this.enemyMapList]) fighter.updatePace();
  }

  /** Helpers of a side that are not on the field: position → id. */
  unitsOf(side: 1 | -1): Readonly<Record<number, number>> {
    return this.mEntityDatas.find(({ posIndex }) => posIndex === side)?.units ?? {};
  }

  // ---- rounds

  /** Whether all fighters are loaded, or the maximum waiting time is over. */
  isLoadEnd(): boolean {
    return this.waited > LOAD_LIMIT || [...this.mEntityList.values()].every(({ isLoaded }) => isLoaded);
  }

  StartTurn(): void {
    if (this.m_TurnIndex >= 0) return;
    this.m_StartTime = Math.max(this.m_StartTime, BattleCtrl.START_TURN_WAIT_TIME);
    this.m_TurnIndex = 0;
  }

  NewTurn(round: number): void {
    this.round = round;
    this.battleWin?.updateRound(round);
    dispatch(MessageDef.BATTLE_TURN_NUM, round);
  }

  /** Number of casts so far. Selects among the variants of an effect, identically on every device. */
  nextCast(): number {
    return this.casts++;
  }

  /** Adds a change of health to the damage of the caster's side, unless it heals or hits that side itself. */
  damegeRecord(caster: number, target: number, change: number): void {
    const damage = caster > 0 === target > 0 ? 0 : Math.min(change, 0);
    if (caster > 0) this.selfDamage += damage;
    else this.enemyDamage += damage;
    this.battleWin?.updateDamage(this.selfDamage, this.enemyDamage);
    if (caster > 0) this.changeBar();
  }

  protected override Update(elapsed: number): void {
    this.waited += elapsed;
    if (this.waited > LOAD_LIMIT) this.StartTurn();
    const time = elapsed * this.GetSpeed();
    if (this.lingers > 0) {
      this.lingers -= elapsed;
      if (this.lingers <= 0) this.speedUpdate();
    }
    for (const fighter of [...this.myMapList, ...this.enemyMapList]) fighter.mAI.Update(time);
    if (this.m_StartTime > 0) this.m_StartTime -= time;
    else if (this.m_TurnIndex >= 0 && this.isLoadEnd()) this.goOn(time);
  }

  private goOn(time: number): void {
    const { m_TurnData: turns } = this;
    if (turns[this.m_TurnIndex]?.step(this, time)) this.m_TurnIndex++;
    if (this.m_TurnIndex >= turns.length) this.FinishBattle();
  }

  override FinishBattle(): void {
    const { finish } = this;
    this.finish = undefined;
    this.m_TurnIndex = this.m_TurnData.length;
    finish?.();
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    if (this.finish) this.interrupted?.();
    this.finish = this.interrupted = undefined;
    this.m_TurnData = this.mEntityDatas = [];
    this.myMapList.length = this.enemyMapList.length = 0;
    this.RemoveAllEntity();
    if (!this.view) return;
    this.onExitPlayMapBgm();
    this.view.Clear();
    this.view = undefined;
    GameMap.setBattleWin(null);
  }
}
