import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { Component, Image, type TouchEvent, Tween } from '../../engine';
import { BURSTS, LevelType, RADIUS } from './rows';
import { isOn, onTurning, type Spot } from './rules';

/** Kind of hit: normal, or on the boss. */
export enum Strike {
  Plain = 1,
  Boss = 7,
}

/** Time in ms from the start of the animation until the knife hits. */
export const LANDS_AFTER = 200;
/** The centre of the knife's picture, the position of its tip, and its depth in the wood. */
const [MIDDLE, TIP, DEPTH] = [24, 5, 14];
/** Duration of a rotation in frames, for normal and large targets. */
const [TURN, GREAT_TURN] = [170, 260];

export interface KnifeRewardWoodItem extends KnifeRewardWoodItemSkin {}
/** A rotating target with the knives that stick in it. */
export class KnifeRewardWoodItem extends Component {
  /** Called for a tap on a point relative to the centre. */
  thrownAt: (slot: number, at: Spot) => void = () => {};
  private slot = 0;
  private isBig = false;
  /** Incremented at each change, so that callbacks of the previous one are ignored. */
  private turn = 0;
  private isBroken = false;

  get radius(): number {
    return RADIUS[this.isBig ? LevelType.Great : LevelType.Seven];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this.touchGr, this.shakeGr, 0.9);
    const usual = this.touchGr.hitTest.bind(this.touchGr);
    this.touchGr.hitTest = (x, y) => (isOn(this.globalToLocal(x, y), this.radius) ? usual(x, y) : null);
    this.touchGr.addClickEvent(({ stageX, stageY }: TouchEvent) => {
      const { x, y } = this.globalToLocal(stageX, stageY);
      this.thrownAt(this.slot, { x, y });
    });
  }

  init(slot: number, isShown: boolean, isBig: boolean): void {
    this.turn++;
    this.isBroken = false;
    this.slot = slot;
    this.isBig = isBig;
    this.visible = isShown;
    this.stuckGr.removeChildren();
    const { touchGr, turnGr, radius } = this;
    Object.assign(touchGr, { x: -radius, y: -radius, width: 2 * radius, height: 2 * radius });
    Tween.removeTweens(turnGr);
    if (!isShown) return;
    turnGr.rotation = 50 * slot;
    const round = slot % 2 ? -360 : 360;
    chain(turnGr, [[isBig ? GREAT_TURN : TURN + 12 * slot, { rotation: turnGr.rotation + round }]], true);
    this.woodSp.res = isBig ? 'sp_ui_knife_target_great' : 'sp_ui_knife_target';
    this.woodSp.setTimeScale(1);
    this.woodSp.play(isBig ? 'a_5' : 'a_1', 1).add(isBig ? 'a_6' : 'a_2', 0);
  }

  /** The target is hit and breaks. */
  hitUpdate(kind: Strike, done: () => void, timeScale = 1): void {
    const turn = ++this.turn;
    this.woodSp.setTimeScale(timeScale);
    const track = this.woodSp.setAnimation(0, this.isBig ? 'a_7' : kind === Strike.Boss ? 'a_4' : 'a_3');
    // The robber falls out in an upright position.
    if (kind === Strike.Boss && !this.isBig) {
      const { turnGr } = this;
      chain(turnGr, [[12, { rotation: 360 * Math.round(turnGr.rotation / 360) }]]);
    }
    void track.waitNamedEvent(BURSTS).then(() => this.dropKnives());
    void track.waitTrackDispose().then(() => {
      if (turn !== this.turn) return;
      this.visible = false;
      done();
    });
    TimerManager.ins().doTimer(LANDS_AFTER, 1, this.playSound, this);
  }

  private playSound(): void {
    GameModules.SoundManager?.PlayEffect('activity27_draw_mp3');
  }

  /** Adds a knife at its point of impact. */
  stick({ x, y }: Spot, rotation: number): void {
    // On slow devices the target may already be broken.
    if (this.isBroken) return;
    const turned = this.turnGr.rotation;
    const knife = new Image('knife_stuck');
    Object.assign(knife, onTurning({ x, y }, turned), { rotation: rotation - turned });
    Object.assign(knife, { anchorOffsetX: MIDDLE, anchorOffsetY: TIP + DEPTH });
    this.stuckGr.addChild(knife);
    const angle = ((rotation - 90) * Math.PI) / 180;
    chain(this.shakeGr, [
      [1, { x: 9 * Math.cos(angle), y: 9 * Math.sin(angle) }],
      [4, { x: 0, y: 0 }],
    ]);
  }

  private dropKnives(): void {
    this.isBroken = true;
    for (const knife of this.stuckGr.children)
      chain(knife, [[8, { alpha: 0, rotation: knife.rotation + 150, x: 1.6 * knife.x, y: 1.6 * knife.y }]]);
  }
}
