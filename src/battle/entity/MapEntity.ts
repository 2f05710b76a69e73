import type { XY } from '../../core/random/MathUtils';
import { TimerManager } from '../../core/timers/TimerManager';
import { Ease, Group, Image, type Point, ProgressBar, Tween } from '../../engine';
import type { ShowData } from '../../ui/spine';
import { DialogBubble } from '../bubbles/DialogBubble';
import { EmojiBubble } from '../bubbles/EmojiBubble';
import { MapEntityPart } from '../bubbles/MapEntityPart';
import type { Raid } from '../raid/Raid';
import { ActionAnimTable } from './ActionAnimTable';
import { BattleDungeonRoleEntity } from './BattleDungeonRoleEntity';
import { type BattleEntity, BattleFigureEntity, BattleRoleEntity } from './BattleEntity';
import { type BattleEntityData, EntityType } from './BattleEntityData';
import { entityKinds } from './entityKinds';
import { knockAway } from './knockAway';
import { LevelBadge } from './LevelBadge';
import { MapEntityStatus } from './MapEntityStatus';
import { MapEntityTxt } from './MapEntityTxt';
import { playOnce, showEntrance, showExit } from './passages';
import { RedName } from './RedName';
import { RunTraces } from './RunTraces';

/** Action → animation. */
export enum Act {
  Attack = 'm_attack_1_a',
  Stand = 'm_stand_1',
  Move = 'm_move_1',
  Die = 'die',
  Hurt = 'hurt',
}

/** Vertical position of the name, for normal characters and for small monsters. */
const NAME_HEIGHT = -160;
const CREEP_NAME_HEIGHT = -114;
/** Bone above the head, and distance in px from there to the name of a monster. */
const [TOP, NAME_APART] = ['p_o', 18];
/** Figures have a high resolution for windows. On maps they are scaled down. */
const FIGURE_SCALE = 0.5;
/** Duration in ms assumed for a missing animation. */
const UNSEEN = 300;
/** Distance in px by which a hit pushes the body back. */
const PUSH = 7;
const HARD_PUSH = 16;
const HELD = 90;
const THROWN = 44;
/** Maximum delay in ms after the expected end of an animation. */
const GRACE_MS = 120;
const STAND = 1;
/** Touch area of a character. */
const TOUCHED = { x: -50, y: -150, width: 100, height: 160, touchEnabled: true, layout: null };

function bodyOf({ type, figure, roleShowData: look }: BattleEntityData): BattleEntity {
  if (!look) return new BattleFigureEntity(figure);
  const isUnderground = type === EntityType.DungeonActor || type === EntityType.DungeonRobot;
  return new (isUnderground ? BattleDungeonRoleEntity : BattleRoleEntity)(look);
}

/** A character on a map or in a fight, with figure, name and health bar. */
export class MapEntity extends Group {
  m_Info!: BattleEntityData;
  mRaid: Raid | null = null;
  targetHandle = '';
  canAttacked = true;
  /** Current activity. */
  mNowStatus = MapEntityStatus.None;
  /** Set while the character stands in front of the player's own figure. */
  isInTheWay = false;
  m_Model: BattleEntity | undefined;
  protected readonly body = new Group();
  private readonly shadow = new Image('shadow_png');
  protected readonly namePart = new MapEntityTxt();
  protected readonly hpBar = new ProgressBar();
  protected current = '';
  private pace = 1;
  private dialog: DialogBubble | undefined;
  private emoji: EmojiBubble | undefined;
  private part: MapEntityPart | undefined;
  private traces: RunTraces | undefined;
  private redName: RedName | undefined;
  private level: LevelBadge | undefined;
  private clickGr: Group | undefined;
  private onTap: ((entity: MapEntity) => void) | null = null;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    Object.assign(this.hpBar, { width: 100, height: 14, x: -50 });
    this.hpBar.labelFunction = () => '';
    Object.assign(this.shadow, { width: 84, height: 24, x: -42, y: -13 });
    for (const part of [this.shadow, this.body, this.namePart, this.hpBar]) this.addChild(part);
  }

  Init(raid: Raid, data: BattleEntityData): void {
    this.mRaid = raid;
    this.m_Info = data;
    this.canAttacked = true;
    this.isInTheWay = false;
    this.showName(true);
    this.nameGivesWay = false;
    this.targetHandle = '';
    this.mNowStatus = data.status ?? MapEntityStatus.None;
    this.alpha = this.body.alpha = 1;
    this.body.tint = 0xffffff;
    this.hpBar.visible = false;
    this.hpBar.skinName = this.GetTeam() === 1 ? 'JadeBarSkin' : 'RedBarSkin';
    this.HideLevel();
    this.scaleX = this.scaleY = data.scale ?? 1;
    this.namePart.scaleX = this.namePart.scaleY = (data.nameScale ?? 1) / this.scaleX;
    this.hpBar.scaleX = this.hpBar.scaleY = 1 / this.scaleX;
    this.SetPos(data.x, data.y);
    this.UpdateInfo();
    this.m_Model = bodyOf(data);
    this.m_Model.scaleX = this.m_Model.scaleY = FIGURE_SCALE;
    this.body.addChild(this.m_Model);
    this.animationSpeed = data.modeSpeed ?? 1;
    this.traces = entityKinds[data.type]?.isRunner ? new RunTraces(this, this.body) : undefined;
    this.UpdateAction(data.standClip ?? STAND, true);
    if (this.isMonster) this.setLoadEndFun(() => this.UpateName());
  }

  /** Monsters differ in size. */
  private get isMonster(): boolean {
    return !entityKinds[this.m_Info.type];
  }

  /** Whether a speech bubble is visible. */
  get speaking(): boolean {
    return !!this.dialog?.showing;
  }

  GetDialogBubble(): DialogBubble {
    this.dialog ??= new DialogBubble();
    return this.overHead(this.dialog);
  }

  GetEmojiBubble(): EmojiBubble {
    this.emoji ??= new EmojiBubble();
    return this.overHead(this.emoji);
  }

  ShowDialog(text: string, duration?: number, skin?: string): void {
    this.emoji?.Clear();
    this.GetDialogBubble().ShowDialog(text, duration, skin);
  }

  ShowEmoji(id: number): void {
    this.dialog?.Clear();
    this.GetEmojiBubble().ShowEmoji(id);
  }

  clearBubbles(): void {
    this.dialog?.Clear();
    this.emoji?.Clear();
  }

  /** The name and other texts above the character. */
  getNamePart(): MapEntityTxt {
    return this.namePart;
  }

  showName(shown: boolean): void {
    this.namePart.visible = shown;
  }

  /** Top edge including all texts, as a negative offset. */
  get headTop(): number {
    return this.namePart.y - this.namePart.height * this.namePart.scaleY;
  }

  /** Whether the names of two characters overlap. */
  isNameOver(other: MapEntity): boolean {
    const [{ width }, { width: otherWidth, height }] = [this.namePart, other.namePart];
    const apart = this.y + this.headTop * this.scaleY - other.y - other.headTop * other.scaleY;
    return Math.abs(this.x - other.x) < (width + otherWidth) / 2 && Math.abs(apart) < height;
  }

  /** Hides the name if another one overlaps it, or shows it again. */
  set nameGivesWay(gives: boolean) {
    this.namePart.alpha = gives ? 0 : 1;
  }

  /** Places a bubble above all texts. A new title moves them up. */
  private overHead<T extends DialogBubble | EmojiBubble>(bubble: T): T {
    bubble.y = this.headTop - 2;
    if (!bubble.parent) this.addChild(bubble);
    return bubble;
  }

  Dispose(): void {
    for (const bubble of [this.dialog, this.emoji]) {
      bubble?.Clear();
      bubble?.removeFromParent();
    }
    this.part?.Dispose();
    this.traces?.clear();
    this.redName?.removeFromParent();
    this.dialog = this.emoji = this.part = this.traces = this.redName = undefined;
    this.SetClick(false);
    this.touchChildren = false;
    for (const part of [this, this.body]) Tween.removeTweens(part);
    this.m_Model?.Dispose();
    this.m_Model = undefined;
    this.current = '';
    this.mRaid = null;
    this.removeFromParent();
  }

  /** Changes the clothes. */
  ChangeBody(look: ShowData): void {
    this.m_Info.roleShowData = look;
    this.m_Model?.ChangeBody(look);
  }

  GetHandle(): string {
    return this.m_Info.handle;
  }

  GetInfo(): BattleEntityData {
    return this.m_Info;
  }

  SetPos(x: number, y: number): void {
    this.x = x;
    this.y = y;
  }

  /** Updates the display after the data changed. */
  UpdateInfo(data = this.m_Info): void {
    if (data.handle !== this.m_Info.handle) {
      console.log('update info error handle');
      return;
    }
    this.m_Info = data;
    this.UpateName();
  }

  /** Writes the name above the character. */
  UpateName(): void {
    const {
      nameColor = 0xffffff,
      nameIcon = '',
      stageName = '',
      title = 0,
      titleScle,
      namePartOffectPos,
    } = this.m_Info;
    const { x = 0, y = 0 } = namePartOffectPos ?? {};
    const { namePart } = this;
    namePart.text = this.m_Info.entityName ?? '';
    namePart.SetNameIcon(nameIcon);
    namePart.SetNextText(stageName);
    namePart.SetPKNameColor(nameColor);
    namePart.SetTitle(title, titleScle);
    this.setNameTxtPos({ x, y: y + this.nameHeight });
    this.UpdateBloodPos({ x: 0, y: namePart.y + 4 });
  }

  private get nameHeight(): number {
    if (this.m_Info.type === EntityType.Creeps) return CREEP_NAME_HEIGHT;
    if (!this.isMonster) return NAME_HEIGHT;
    return this.bone(TOP) ? this.partPlace(TOP).y - NAME_APART / this.scaleY : NAME_HEIGHT / this.scaleY;
  }

  setNameTxtPos({ x, y }: XY): void {
    Object.assign(this.namePart, { x, y });
  }

  /** Whether a standing animation is playing. */
  get standing(): boolean {
    return this.current.startsWith('m_stand');
  }

  /** Shows an action by its number. */
  UpdateAction(action: number, loop: boolean, done?: () => void): void {
    const [name] = ActionAnimTable[action] ?? [];
    if (name) this.UpdateActionName(name, loop, done);
  }

  /** Like `UpdateAction`, but with the name of the animation. */
  UpdateActionName(name: string, loop: boolean, done?: () => void): void {
    if (loop) this.play(name);
    else void this.playOnce(name).then(done);
  }

  /** Repeats an animation. Does not restart it if it is already playing. */
  play(name: string): void {
    if (this.current === name) return;
    this.current = name;
    this.traces?.follow(name);
    this.m_Model?.play(name, true);
  }

  /** Plays an animation once. `hit` is called for every hit in it. */
  async playOnce(name: string, hit: (() => void) | null = null): Promise<void> {
    const { m_Model } = this;
    this.current = name;
    this.traces?.follow(name);
    const track = m_Model?.play(name, false);
    if (m_Model) m_Model.onHit = hit;
    const time = m_Model?.secondsOf(name);
    const limit = time ? (1000 * time) / this.pace + GRACE_MS : UNSEEN;
    // Invisible figures are not animated, so their animation would never end.
    const late = new Promise<void>((done) => TimerManager.ins().doTimer(limit, 1, () => done()));
    await (track ? Promise.race([track.waitPlayEnd(), late]) : late);
  }

  /** Duration of an animation in ms. */
  getAnimTime(name: string = Act.Attack): number {
    return 1000 * (this.m_Model?.secondsOf(name) || 0.6);
  }

  set animationSpeed(speed: number) {
    this.pace = speed;
    if (this.m_Model) this.m_Model.pace = speed;
  }

  get isLoaded(): boolean {
    return this.m_Model?.loaded ?? true;
  }

  /** Calls `run` when the figure is visible, unless it was replaced meanwhile. */
  setLoadEndFun(run: () => void): void {
    const { m_Model } = this;
    const seen = () => this.m_Model === m_Model && run();
    void m_Model?.ready().then(seen, seen);
  }

  /** Plays all animations faster. */
  SetSpeedup(on: boolean): void {
    this.animationSpeed = (this.m_Info.modeSpeed ?? 1) * (on ? 2 : 1);
  }

  /** Position of a bone in the coordinates of the figure's parent. */
  bone(name: string): Point | null {
    return this.parent ? (this.m_Model?.GetSpineBonePos(name, this.parent as Group) ?? null) : null;
  }

  get isFacingLeft(): boolean {
    return this.body.scaleX < 0;
  }

  /** 1 and 3 face right, others left. */
  SetDir(direction: number): void {
    this.body.scaleX = direction === 1 || direction === 3 ? 1 : -1;
  }

  /** Stores the new status and plays its animation. */
  ChangeStatus(status = MapEntityStatus.None): void {
    this.mNowStatus = this.m_Info.status = status;
    if (status === MapEntityStatus.Dead) this.UpdateAction(3, false);
    else if (status === MapEntityStatus.Stun) this.UpdateAction(8, true);
    else if (status === MapEntityStatus.None) this.UpdateAction(this.m_Info.standClip ?? STAND, true);
    this.mPart.SetType(status, 'p_h');
  }

  /** Hides the dust and footprints of a running character. */
  hideTraces(isHidden: boolean): void {
    this.traces?.hide(isHidden);
  }

  /** Bubbles and status icons above the character. */
  get mPart(): MapEntityPart {
    this.part ??= new MapEntityPart(this);
    return this.part;
  }

  /** Position of a bone in the character's coordinates; a default above the head while the body is loading. */
  partPlace(name: string): XY {
    const at = this.bone(name);
    if (!at) return { x: 0, y: this.headTop };
    return { x: (at.x - this.x) / this.scaleX, y: (at.y - this.y) / this.scaleY };
  }

  setEntityAlpha(alpha: number): void {
    this.alpha = alpha;
  }

  /** Faces a position. */
  LookPos(x: number, _y = this.y): void {
    if (Math.abs(x - this.x) > 0.5) this.body.scaleX = x < this.x ? -1 : 1;
  }

  /** Reacts to a hit. A hard hit pauses the animation briefly; the last one throws the character back. */
  flinch(fromX: number, hard = false, isLast = (this.m_Info.Hp ?? 1) <= 0): void {
    const { m_Model, pace } = this;
    if (!m_Model) return;
    const away = (this.x < fromX ? -1 : 1) * this.body.scaleX;
    if (hard) m_Model.pace = 0;
    const tween = Tween.get(m_Model, { override: true })
      .set({ x: away * (hard ? HARD_PUSH : PUSH) })
      .wait(hard ? HELD : 0)
      .call(() => {
        m_Model.pace = pace;
      });
    if (isLast) tween.to({ x: away * THROWN }, 260, Ease.cubicOut);
    else tween.to({ x: 0 }, 180, Ease.quadOut);
  }

  /** Puts a character back who was thrown by his last hit. */
  standUp(): void {
    const { m_Model, pace } = this;
    if (!m_Model) return;
    Tween.removeTweens(m_Model);
    Object.assign(m_Model, { x: 0, pace });
  }

  // ---- health

  GetHpBar(): ProgressBar {
    return this.hpBar;
  }

  ShowBloodBar(): void {
    this.hpBar.visible = true;
  }

  HideBloodBar(): void {
    this.hpBar.visible = false;
  }

  /** The middle of the upper edge of its bar. */
  UpdateBloodPos({ x, y }: XY): void {
    Object.assign(this.hpBar, { x: x - (this.hpBar.width * this.hpBar.scaleX) / 2, y });
  }

  /** Sets the health bar. It is hidden at 0. A bar that appears shows its value at once. */
  SetHpBarValue(hp: number, most: number): void {
    this.hpBar.maximum = most;
    this.hpBar.value = Math.max(0, hp);
    this.hpBar.visible = hp > 0;
  }

  /** Shows the level at the left end of the health bar. */
  ShowLevel(level: number): void {
    this.level ??= new LevelBadge();
    this.level.level = level;
    this.level.y = this.hpBar.height / 2;
    this.hpBar.addChild(this.level);
  }

  HideLevel(): void {
    this.level?.removeFromParent();
  }

  /** Throws the character off the screen. */
  flyAnim(toLeft: boolean, done: () => void, speed = 1): void {
    this.HideBloodBar();
    knockAway(this, -this.headTop, toLeft, speed, done);
  }

  /** Lets the character appear in a beam of light. */
  addEnterMapEff(): void {
    this.appear();
    showEntrance(this);
  }

  /** Shows the exit effect. */
  addExitMapEff(place: XY): void {
    if (this.parent) showExit(this.parent, place);
  }

  /** Plays the healing effect. */
  playRecoverEff(): void {
    void playOnce(this, 'sp_skill_jjgc_buff_hf', { animation: 'a_2', scale: 0.3 });
  }

  playRebornEff(): void {
    void playOnce(this, 'sp_skill_jjgc_buff_fh', { scale: 0.3 });
  }

  /** Plays the effect of a wild spirit that appears and is caught. The spirit may be removed before the effect ends. */
  addPetsoulShowEff(): void {
    const { parent, x, y } = this;
    if (parent) void playOnce(parent, 'sp_show_smoke', { scale: 0.3, place: { x, y: y - 50 } });
  }

  addCatchScuessEff(): void {
    const { parent, x, y } = this;
    if (parent) void playOnce(parent, 'sp_ui_shouhun_jg', { place: { x, y } });
  }

  /** Shows or hides the mark of a player who has killed others. */
  updateRedNameState(): void {
    this.redName ??= new RedName();
    this.redName.setData(this.m_Info);
    this.addChildAt(this.redName, 0);
  }

  /** Called when the character has spawned and can be attacked. */
  OnBron(): void {
    this.HideBloodBar();
    this.canAttacked = true;
    this.appear();
  }

  /** Fades the character in. */
  private appear(): void {
    this.body.alpha = 0;
    this.fade(1);
  }

  // ---- team and touches

  /** 1 for the player's own side. */
  GetTeam(): number {
    return this.mRaid?.CalcEntityTeam(this.m_Info) ?? 2;
  }

  /** Enables or disables taps on the whole body. The map below does not receive them. */
  SetClick(canBeTouched = true, onTap: ((entity: MapEntity) => void) | null = null): void {
    this.onTap = onTap;
    if (canBeTouched && !this.clickGr) {
      this.clickGr = Object.assign(new Group(), TOUCHED);
      this.clickGr.addClickEvent(() => this.onTap?.(this));
      this.addChild(this.clickGr);
    }
    if (this.clickGr) this.clickGr.visible = canBeTouched;
    if (canBeTouched) this.touchChildren = true;
  }

  /** Shows whether a player is trying to catch this soul. */
  ChangeCatchPetSoulStatus(isOn: boolean): void {
    this.mPart.ChangeCatchPetSoulStatus(isOn);
  }

  fade(alpha: number, done?: () => void): void {
    if (alpha && this.m_Model) this.m_Model.x = 0;
    Tween.get(this.body, { override: true })
      .to({ alpha }, 300, Ease.sineOut)
      .call(() => done?.());
  }
}
