import { OddqCoordinate, OddqDirection } from '../../../../battle/map/tiles/CoordinateUtil';
import { MessageCenter } from '../../../../core/bus/MessageCenter';
import { GameModules } from '../../../../core/modules/GameModules';
import { TimerManager } from '../../../../core/timers/TimerManager';
import { Util } from '../../../../core/util/Util';
import { Component, type Group, Tween } from '../../../../engine';
import { playOnce, type SkeletonAnimation, SpineHelper } from '../../../../ui/spine';
import type { SetRecord } from '../../fight/records';
import type { HeroRow } from '../../fight/tables';
import { type Attributes, cloneAttrs, FighterValues, Value } from '../../fight/values';
import { hpCell, speed } from '../pace';

const { LeftUp, RightUp, Up, Down, LeftDown, RightDown } = OddqDirection;
const DASHES: Record<number, number> = {
  [LeftUp]: -150,
  [RightUp]: -30,
  [Up]: -90,
  [Down]: 90,
  [LeftDown]: 150,
  [RightDown]: 30,
};
const STAND_IN = 'sp_yaoling_154302';
const DASH = 'sp_skill_chess_tushanyan';
const ECHOES = ['sp_ui_doufafengshen_jbsx_1', 'sp_ui_doufafengshen_jbsx_2'];
/** Elf figures are small, so they are enlarged slightly. More would cover the bars of heroes behind them. */
const SIZE = 1.15;
const [WHITE, HURT, FLASH] = [0xffffff, 0xb40000, 50];
/** Height of the figure's centre above the feet. */
export const MIDDLE = 40;

/** Touch area of a hero. */
const [HALF, HEIGHT, FEET] = [42, 82, 28];

/** Base of objects on the board. Removes its listeners when it leaves the stage. */
export class TeamFightBaseComponent extends Component {
  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }
}

export interface TeamFightShowHero extends TeamFightShowHeroSkin {}
/** A hero on the board. Has his own values, which follow the displayed steps. */
export class TeamFightShowHero extends TeamFightBaseComponent {
  state = 0;
  uid = 0;
  id = 0;
  isSelf = true;
  configData: HeroRow | undefined;
  values = new FighterValues(new Map());
  pos = new OddqCoordinate();
  starLv = 0;
  lv = 1;
  race: number[] = [];
  focusTargetUid = 0;
  tauntUid = 0;
  vertigoCount = 0;
  lurkCount = 0;
  forbidHealingCount = 0;
  /** Burning damage as a rate of health → number of such burns. */
  burnRecord = new Map<number, number>();
  /** Returns the number of enemies that target him. */
  countFocus: () => number = () => 0;
  private _showSp: SkeletonAnimation | null = null;
  /** Effects around the hero, created on first use. */
  private effects = new Map<string, SkeletonAnimation | null>();

  constructor() {
    super();
    this.skinName = 'TeamFightShowHeroSkin';
    this.touchEnabled = this.touchChildren = false;
  }

  init({ state, uid, id, isSelf, attributes, pos, starLv, lv, race }: SetRecord): void {
    Object.assign(this, { state, uid, id, isSelf, starLv, lv, race: [...race] });
    this.pos = new OddqCoordinate(pos.col, pos.row);
    this.configData = GameModules.Config.TeamFightHeroConfig?.[id]?.[lv];
    this.values = new FighterValues(cloneAttrs(attributes), () => this.countFocus());
    this.focusTargetUid = this.tauntUid = 0;
    this.vertigoCount = this.lurkCount = this.forbidHealingCount = 0;
    this.burnRecord = new Map();
    this.initBaseUI();
  }

  protected initBaseUI(): void {
    Tween.removeTweens(this);
    Tween.removeTweens(this.spGr);
    for (const part of [this, this.spGr]) Object.assign(part, { visible: true, alpha: 1, scaleX: 1, scaleY: 1 });
    for (const group of [this.spGr, this.effGr_Up, this.effGr_Down]) group.removeChildren();
    this.effects.clear();
    this.isFallen = false;
    const name = this.configData?.spRes ?? '';
    let figure = SpineHelper.createAsyncSpine(name);
    if (!figure) {
      console.warn(`未找到特效${name}，使用${STAND_IN}代替`);
      figure = SpineHelper.createAsyncSpine(STAND_IN);
    }
    this._showSp = figure;
    if (figure) {
      figure.scaleX = figure.scaleY = SIZE;
      this.spGr.addChild(figure);
    }
    this.comeWith(figure);
    this.faces(this.isSelf);
    this.starImg.source = `ylshop_bm_star_${this.lv}`;
    this.playIdleAni();
    this.updateHpShieldBar();
    this.updateEnergyBar();
    this.updateBuffIconList();
  }

  /** Whether the figure is visible. One that fails to load counts as loaded. */
  get isLoaded(): boolean {
    return this._showSp?.loaded ?? true;
  }

  /** Shows the bars and stars together with the figure, or alone if it fails to load. */
  private comeWith(figure: SkeletonAnimation | null): void {
    Tween.removeTweens(this.showGr);
    this.showGr.alpha = !figure || figure.loaded ? 1 : 0;
    if (!figure || figure.loaded) return;
    const show = (): void => {
      if (this._showSp === figure) Tween.get(this.showGr).to({ alpha: 1 }, FLASH);
    };
    figure.loadEnsure().then(show, show);
  }

  // ---- values

  get attrs(): Attributes {
    return this.values.attributes;
  }

  getAttrCurVal = (type: number): number => this.values.getAttrCurVal(type);
  getTmpValAttr = (type: number): number => this.values.getTmpValAttr(type);

  updateHpShieldBar(): void {
    this.hpBar.data = {
      maxHp: this.getAttrCurVal(Value.Hp),
      hp: this.getTmpValAttr(Value.Hp),
      shield: this.getTmpValAttr(Value.Shield),
      cellVal: hpCell(),
      style: this.isSelf ? 'g' : 'r',
    };
  }

  updateEnergyBar(): void {
    const full = this.getAttrCurVal(Value.FullEnergy);
    this.energyBar.maximum = full || 1;
    this.energyBar.value = Math.min(full, this.getTmpValAttr(Value.Energy));
  }

  updateBuffIconList(): void {
    const states: [isOn: boolean, icon: string][] = [
      [this.tauntUid > 0, 'chaofeng'],
      [this.vertigoCount > 0, 'xuanyun'],
      [this.values.iceColdCount > 0, 'chihuan'],
      [this.forbidHealingCount > 0, 'zhongshang'],
      [[...this.burnRecord.values()].some((count) => count > 0), 'zhuoshao'],
    ];
    const icons = states.flatMap(([isOn, icon]) => (isOn ? [`autochess_state_${icon}`] : []));
    // Most steps change no icon, and updating the list is slow.
    if (icons.join() === this.shownIcons) return;
    this.shownIcons = icons.join();
    this.buffList.updateData(icons);
  }
  private shownIcons = '';

  // ---- position and direction

  /** Whether a stage position is on the hero. */
  isAt(stageX: number, stageY: number): boolean {
    const { x, y } = this.globalToLocal(stageX, stageY);
    return Math.abs(x) < HALF && y > -HEIGHT && y < FEET;
  }

  placeAt({ x, y }: { x: number; y: number }): void {
    this.x = x;
    this.y = y;
    this.updateZIndex();
  }

  /** Heroes further down are in front. */
  updateZIndex(): void {
    this.zIndex = Math.floor(this.y);
    this.parent?.sortChildren();
  }

  private faces(isRight: boolean): void {
    const figure = this._showSp;
    if (figure) figure.scaleX = Math.abs(figure.scaleX) * (isRight ? 1 : -1);
  }

  checkMoveDir(x: number): void {
    if (x !== this.x) this.faces(x > this.x);
  }

  checkAtkDir(col: number): void {
    if (col !== this.pos.col) this.faces(col > this.pos.col);
  }

  // ---- animations

  /** Awakened elves have their own animations. */
  checkAniName(name: string): string {
    const awake = GameModules.Config.ElfBaseConfig?.awakeCond ?? Number.POSITIVE_INFINITY;
    return this.starLv >= awake ? `${name}_jx` : name;
  }

  /** Resolves with true if the animation ran to its end. */
  private play(name: string, isLoop = false): Promise<boolean> {
    const figure = this._showSp;
    if (!figure || this.isFallen) return Promise.resolve(!this.isFallen);
    figure.setTimeScale(speed());
    const track = figure.setAnimation(0, this.checkAniName(name), isLoop);
    this.playing = track;
    return track.waitTrackDispose().then(() => this.playing === track);
  }
  private playing: unknown;
  /** True after his death. Later animations are ignored. */
  private isFallen = false;

  /** Plays an animation once, then returns to idle, unless another one has started. */
  private async playThenIdle(name: string): Promise<void> {
    if (!(await this.play(name))) return;
    if (this.vertigoCount > 0) this.playVertigoAni();
    else this.playIdleAni();
  }

  playIdleAni(): void {
    void this.play('m_stand', true);
  }

  playVertigoAni(): void {
    void this.play('stun', true);
  }

  playAtkAni(): void {
    void this.playThenIdle('m_attack_1');
  }

  /** Uses the attack animation if this one does not exist. */
  playBuffAni(name: string): void {
    const isKnown = this._showSp?.hasAnimation(this.checkAniName(name));
    void this.playThenIdle(isKnown ? name : 'm_attack_1');
  }

  async playDieAni(): Promise<void> {
    const fallen = this.play('die');
    this.isFallen = true;
    if (await fallen) this.visible = false;
  }

  playHurtAni(): void {
    void this.playThenIdle('hurt');
    const figure = this._showSp;
    if (!figure) return;
    Tween.removeTweens(figure);
    figure.tint = WHITE;
    Util.colorTo(figure, HURT, FLASH, 0, () => Util.colorTo(figure, WHITE, FLASH));
  }

  playEntrance(name: string): Promise<boolean> {
    return this.play(name);
  }

  /** Plays an effect once, in front of or behind the hero. */
  protected effect(name: string, group: Group): SkeletonAnimation | null {
    let effect = this.effects.get(name);
    if (effect === undefined) {
      effect = SpineHelper.createAsyncSpine(name);
      this.effects.set(name, effect);
      if (effect) group.addChild(effect);
    }
    effect?.setTimeScale(speed());
    return effect;
  }

  /** Hides the bars during a drag. */
  hideBars(): void {
    for (const part of [this.hpBar, this.energyBar, this.buffList]) part.visible = false;
  }

  /** Plays the effect of his race bonus. */
  playRaceEchoAni(race = this.race[0]): void {
    for (const [i, name] of ECHOES.entries()) {
      const echo = this.effect(name, i ? this.effGr_Down : this.effGr_Up);
      if (echo) void playOnce(echo, `a_${race}`);
    }
  }

  private playDust(rotation: number): void {
    const dust = this.effect(DASH, this.effGr_Down);
    if (!dust) return;
    dust.y = -MIDDLE;
    dust.rotation = rotation;
    void playOnce(dust);
  }

  playDashAni(direction: number): void {
    this.playDust(DASHES[direction] ?? 0);
  }

  playFlashAni(col: number, row: number): void {
    if (col === this.pos.col) this.playDust(row > this.pos.row ? 90 : -90);
    else this.playDust(col < this.pos.col ? 180 : 0);
  }
}
