import type { XY } from '../../core/random/MathUtils';
import { TimerManager } from '../../core/timers/TimerManager';
import { Ease, Group, Image, type Point, ProgressBar, Tween } from '../../engine';
import type { ShowData } from '../../ui/spine';
import { DialogBubble } from '../bubbles/DialogBubble';
import { EmojiBubble } from '../bubbles/EmojiBubble';
import { MapEntityPart } from '../bubbles/MapEntityPart';
import type { Raid } from '../raid/Raid';
import { ActionAnimTable } from './ActionAnimTable';
import { type BattleEntityData, EntityType } from './BattleEntityData';
import { AvatarBody, type Body, FigureBody } from './Body';
import { knockAway } from './knockAway';
import { MapEntityStatus } from './MapEntityStatus';
import { MapEntityTxt } from './MapEntityTxt';
import { playOnce, showEntrance, showExit } from './passages';
import { RedName } from './RedName';
import { RunTraces } from './RunTraces';

/** What a figure does → the animation that shows it. */
export enum Act {
  Attack = 'm_attack_1_a',
  Stand = 'm_stand_1',
  Move = 'm_move_1',
  Die = 'die',
  Hurt = 'hurt',
}

/** Those who run over maps. */
const RUNNERS: readonly EntityType[] = [
  EntityType.IdleActor,
  EntityType.DungeonActor,
  EntityType.DungeonRobot,
  EntityType.TempleActor,
  EntityType.PetSoulRoleActor,
];
/** Where what is written over somebody stands. */
const NAME_HEIGHT = -160;
const CREEP_NAME_HEIGHT = -114;
/** Figures are drawn for a close look; on a map they are smaller. */
const FIGURE_SCALE = 0.5;
/** How long an animation takes that nobody can show. */
const UNSEEN = 300;
/** How far a blow pushes a body, in pixels. */
const PUSH = 7;
const HARD_PUSH = 16;
const HELD = 90;
const THROWN = 44;
/** Nobody waits longer than this after the end of an animation. */
const PATIENCE = 120;

/** Somebody on a scene: the figure, its name and its health. */
export class MapEntity extends Group {
  m_Info!: BattleEntityData;
  mRaid: Raid | null = null;
  targetHandle = '';
  canAttacked = true;
  protected figure: Body | undefined;
  protected readonly body = new Group();
  private readonly shadow = new Image('shadow_png');
  protected readonly namePart = new MapEntityTxt();
  protected readonly hpBar = new ProgressBar();
  private current = '';
  private pace = 1;
  private dialog: DialogBubble | undefined;
  private emoji: EmojiBubble | undefined;
  private part: MapEntityPart | undefined;
  private traces: RunTraces | undefined;
  private redName: RedName | undefined;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    Object.assign(this.hpBar, { skinName: 'RedBarSkin', width: 100, height: 14, x: -50 });
    this.hpBar.labelFunction = () => '';
    Object.assign(this.shadow, { width: 84, height: 24, x: -42, y: -13 });
    for (const part of [this.shadow, this.body, this.namePart, this.hpBar]) this.addChild(part);
  }

  Init(raid: Raid, data: BattleEntityData): void {
    this.mRaid = raid;
    this.m_Info = data;
    this.canAttacked = true;
    this.targetHandle = '';
    this.alpha = this.body.alpha = 1;
    this.hpBar.visible = false;
    this.scaleX = this.scaleY = data.scale ?? 1;
    this.SetPos(data.x, data.y);
    this.UpdateInfo();
    this.figure = data.roleShowData ? new AvatarBody(data.roleShowData) : new FigureBody(data.figure);
    this.figure.scaleX = this.figure.scaleY = FIGURE_SCALE;
    this.body.addChild(this.figure);
    this.animationSpeed = data.modeSpeed ?? 1;
    this.traces = RUNNERS.includes(data.type) ? new RunTraces(this, this.body) : undefined;
    this.play(Act.Stand);
  }

  /** Whether a line of it is to be read. */
  get speaking(): boolean {
    return !!this.dialog?.showing;
  }

  GetDialogBubble(): DialogBubble {
    this.dialog ??= this.overHead(new DialogBubble());
    return this.dialog;
  }

  GetEmojiBubble(): EmojiBubble {
    this.emoji ??= this.overHead(new EmojiBubble());
    return this.emoji;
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

  /** What is written over it. */
  getNamePart(): MapEntityTxt {
    return this.namePart;
  }

  showName(shown: boolean): void {
    this.namePart.visible = shown;
  }

  /** How high it is, with all that is written over it: a negative number. */
  get headTop(): number {
    return this.namePart.y - this.namePart.height;
  }

  /** Whether both names would lie over one another. */
  isNameOver(other: MapEntity): boolean {
    const [{ width }, { width: otherWidth, height }] = [this.namePart, other.namePart];
    const apart = this.y + this.headTop * this.scaleY - other.y - other.headTop * other.scaleY;
    return Math.abs(this.x - other.x) < (width + otherWidth) / 2 && Math.abs(apart) < height;
  }

  /** Its name gives way to another one, or is to be read again. */
  set nameGivesWay(gives: boolean) {
    this.namePart.alpha = gives ? 0 : 1;
  }

  private overHead<T extends DialogBubble | EmojiBubble>(bubble: T): T {
    bubble.y = this.headTop - 2;
    this.addChild(bubble);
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
    this.touchChildren = false;
    Tween.removeTweens(this.body);
    this.figure?.Dispose();
    this.figure = undefined;
    this.current = '';
    this.mRaid = null;
    this.removeFromParent();
  }

  /** Puts on other clothes. */
  ChangeBody(look: ShowData): void {
    this.m_Info.roleShowData = look;
    if (this.figure instanceof AvatarBody) this.figure.dress(look);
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

  UpdateInfo(): void {
    const { entityName = '', nameColor = 0xffffff, mlevel, stageName = '', title = 0, titleScle, type } = this.m_Info;
    const { namePart } = this;
    // The realm names the level as well.
    namePart.text = mlevel && !stageName ? `Lv.${mlevel} ${entityName}` : entityName;
    namePart.SetNextText(stageName);
    namePart.SetPKNameColor(nameColor);
    namePart.SetTitle(title, titleScle);
    namePart.y = type === EntityType.Creeps ? CREEP_NAME_HEIGHT : NAME_HEIGHT;
    this.hpBar.y = namePart.y + 4;
  }

  /** Whether it stands, in whichever way. */
  get standing(): boolean {
    return this.current.startsWith('m_stand');
  }

  /** Shows an action by its number. */
  UpdateAction(action: number, loop: boolean, done?: () => void): void {
    const [name] = ActionAnimTable[action] ?? [];
    if (name) this.UpdateActionName(name, loop, done);
  }

  /** The same by its name. */
  UpdateActionName(name: string, loop: boolean, done?: () => void): void {
    if (loop) this.play(name);
    else void this.playOnce(name).then(done);
  }

  /** Shows an animation over and over; the one that runs goes on. */
  play(name: string): void {
    if (this.current === name) return;
    this.current = name;
    this.traces?.follow(name);
    this.figure?.play(name, true);
  }

  /** Shows an animation to its end; `hit` runs for every blow that lands in it. */
  async playOnce(name: string, hit: (() => void) | null = null): Promise<void> {
    const { figure } = this;
    this.current = name;
    this.traces?.follow(name);
    const track = figure?.play(name, false);
    if (figure) figure.onHit = hit;
    const time = figure?.secondsOf(name);
    const limit = time ? (1000 * time) / this.pace + PATIENCE : UNSEEN;
    // What is out of sight does not move and would never end.
    const late = new Promise<void>((done) => TimerManager.ins().doTimer(limit, 1, () => done()));
    await (track ? Promise.race([track.waitPlayEnd(), late]) : late);
  }

  /** How long an animation takes, in milliseconds. */
  getAnimTime(name: string = Act.Attack): number {
    return 1000 * (this.figure?.secondsOf(name) || 0.6);
  }

  set animationSpeed(speed: number) {
    this.pace = speed;
    if (this.figure) this.figure.pace = speed;
  }

  get isLoaded(): boolean {
    return this.figure?.loaded ?? true;
  }

  /** Runs when the figure is to be seen, if it still is the same by then. */
  setLoadEndFun(run: () => void): void {
    const { figure } = this;
    const seen = () => this.figure === figure && run();
    void figure?.ready().then(seen, seen);
  }

  /** The player is in a hurry. */
  SetSpeedup(on: boolean): void {
    this.animationSpeed = (this.m_Info.modeSpeed ?? 1) * (on ? 2 : 1);
  }

  /** Where a bone is on the ground that the figure stands on. */
  bone(name: string): Point | null {
    return this.parent ? (this.figure?.bone(name, this.parent as Group) ?? null) : null;
  }

  get isFacingLeft(): boolean {
    return this.body.scaleX < 0;
  }

  /** 1 and 3 look to the right, the others to the left. */
  SetDir(direction: number): void {
    this.body.scaleX = direction === 1 || direction === 3 ? 1 : -1;
  }

  /** What it is busy with. */
  ChangeStatus(status = MapEntityStatus.None): void {
    this.m_Info.status = status;
    if (status === MapEntityStatus.Dead) this.UpdateAction(3, false);
    else if (status === MapEntityStatus.Stun) this.UpdateAction(8, true);
    else if (status === MapEntityStatus.None) this.UpdateAction(this.m_Info.standClip ?? 1, true);
    this.mPart.SetType(status, 'p_h');
  }

  /** What it carries over its head. */
  get mPart(): MapEntityPart {
    this.part ??= new MapEntityPart(this);
    return this.part;
  }

  /** Where a bone is in its own space; above the head as long as there is none. */
  partPlace(name: string): XY {
    const at = this.bone(name);
    if (!at) return { x: 0, y: this.headTop };
    return { x: (at.x - this.x) / this.scaleX, y: (at.y - this.y) / this.scaleY };
  }

  setEntityAlpha(alpha: number): void {
    this.alpha = alpha;
  }

  /** Turns towards a place. */
  LookPos(x: number, _y = this.y): void {
    if (Math.abs(x - this.x) > 0.5) this.body.scaleX = x < this.x ? -1 : 1;
  }

  /** Gives way to a blow. A hard one holds the moment, and the last one throws it back. */
  flinch(fromX: number, hard = false): void {
    const { figure, pace } = this;
    if (!figure) return;
    const away = (this.x < fromX ? -1 : 1) * this.body.scaleX;
    if (hard) figure.pace = 0;
    const tween = Tween.get(figure, { override: true })
      .set({ x: away * (hard ? HARD_PUSH : PUSH) })
      .wait(hard ? HELD : 0)
      .call(() => {
        figure.pace = pace;
      });
    if ((this.m_Info.Hp ?? 1) > 0) tween.to({ x: 0 }, 180, Ease.quadOut);
    else tween.to({ x: away * THROWN }, 260, Ease.cubicOut);
  }

  showHp(hp: number, most: number): void {
    this.hpBar.visible = hp > 0;
    this.hpBar.maximum = most;
    this.hpBar.value = Math.max(0, hp);
  }

  /** Is knocked out of the picture. */
  flyAnim(toLeft: boolean, done: () => void, speed = 1): void {
    this.hpBar.visible = false;
    knockAway(this, -this.headTop, toLeft, speed, done);
  }

  /** Comes onto the map in a beam of light. */
  addEnterMapEff(): void {
    this.appear();
    showEntrance(this);
  }

  /** Leaves it in one; the light stays behind for a moment. */
  addExitMapEff(place: XY): void {
    if (this.parent) showExit(this.parent, place);
  }

  /** He feels better, and comes back to life. */
  playRecoverEff(): void {
    void playOnce(this, 'sp_skill_jjgc_buff_hf', { animation: 'a_2', scale: 0.3 });
  }

  playRebornEff(): void {
    void playOnce(this, 'sp_skill_jjgc_buff_fh', { scale: 0.3 });
  }

  /** A wild spirit shows itself, and is caught. It may be gone before the effect is. */
  addPetsoulShowEff(): void {
    const { parent, x, y } = this;
    if (parent) void playOnce(parent, 'sp_show_smoke', { scale: 0.3, place: { x, y: y - 50 } });
  }

  addCatchScuessEff(): void {
    const { parent, x, y } = this;
    if (parent) void playOnce(parent, 'sp_ui_shouhun_jg', { place: { x, y } });
  }

  /** Shows whether he has killed many. */
  updateRedNameState(): void {
    this.redName ??= new RedName();
    this.redName.setData(this.m_Info);
    this.addChildAt(this.redName, 0);
  }

  /** Comes out of nothing. */
  appear(): void {
    this.body.alpha = 0;
    this.fade(1);
  }

  fade(alpha: number, done?: () => void): void {
    if (alpha && this.figure) this.figure.x = 0;
    Tween.get(this.body, { override: true })
      .to({ alpha }, 300, Ease.sineOut)
      .call(() => done?.());
  }
}
