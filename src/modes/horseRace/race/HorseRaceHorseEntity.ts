/*
 * Draws one horse and its rider in the race and turns the state of its Runner into position,
 * animations, effects and labels. A race begins with setInitData. From then on, update moves the
 * runner forward on each call and places the horse between its start and end points by the share
 * of the track covered. Server states go only to the runner, so the view changes with the next
 * update. Rank, distance and shields are written to both the label on the horse and the one on the
 * edge sign, and updateSignUI decides which of the two is visible.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { Component, Point } from '../../../engine';
import { followBone, playOnce } from '../../../ui/spine';
import type { Hand } from '../cards';
import { EffectType, EntityAminName, EntityAminType } from '../consts';
import type { HorseStatus } from '../messages';
import type { Track } from '../race';
import { riderFigure } from '../riders';
import type { HorseRaceHorseSignUI } from './heads';
import { Runner } from './Runner';
import type { Place } from './track';

const { PRE1, PRE2, PRE3, RUN1, RUN2, TONGUE1, TONGUE2, TONGUE3, JUMP, TRIP } = EntityAminType;
const SIZE = 0.66;
/** Rotation of the horse in degrees, to match the slope of the track. */
const TILT = 9;
/** Minimum distance in px between a sign and the edge of the screen. */
const [EDGE, SIDE] = [65, 96];
const [RUNS_OUT, COMES] = ['a_5', 'a_2'];

/**
 * Merges the members of the skin into the class type, so that parts such as horseSp and tiltGr can
 * be used without being declared as fields.
 */
export interface HorseRaceHorseEntity extends HorseRaceHorseEntitySkin {}
/** A horse with its player, and the sign shown while it is outside of the view. */
export class HorseRaceHorseEntity extends Component {
  readonly runner = new Runner();
  isMain = false;
  /** The place that the horse had at the finish; 0 before. */
  finalRank = 0;
  /**
   * The animation that playAnim returns to after a single one. It is RUN1 or TONGUE2, never RUN2,
   * so replaying it also ends the fast run.
   */
  private loop = RUN1;
  private start: Place = { x: 0, y: 0 };
  private end: Place = { x: 0, y: 0 };
  private shields = 0;
  private speedLinesUntil = 0;

  constructor(
    readonly index: number,
    private readonly sign: HorseRaceHorseSignUI,
    private readonly track: Track,
  ) {
    super();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Scale and tilt apply to the inner group, so x and y of the component stay plain positions
    // along the track.
    Object.assign(this.tiltGr, { scaleX: SIZE, scaleY: SIZE, rotation: TILT });
    followBone(this.horseSp, 'seat', this.manSp, { turns: true });
    followBone(this.horseSp, 'sp_smoke', this.smokeSp);
    followBone(this.horseSp, 'sp_tx', this.speedLineSp);
    followBone(this.horseSp, 'sp_tx', this.shieldSp);
  }

  /** Puts the horse at its start. */
  setInitData(horseType: number, isMain: boolean, start: Place, end: Place, startsAt: number): void {
    const row = GameModules.Config.HorseRaceHorseConfig?.[horseType];
    // Without a config row the horse keeps its earlier state.
    if (!row) return;
    // The loop must be reset before playIdleAnim below, because playAnim compares with it and may
    // queue it.
    Object.assign(this, { start, end, finalRank: 0, shields: 0, speedLinesUntil: 0, loop: RUN1 });
    for (const effect of [this.logSp, this.bananaSp, this.smokeSp, this.speedLineSp, this.shieldSp])
      effect.visible = false;
    this.horseSp.res = row.spineHorse;
    this.manSp.res = riderFigure(row, this.index);
    this.runner.start(startsAt, row.baseSpeed);
    for (const head of this.heads) head.setInitData(this.index);
    this.setIsMain(isMain);
    this.playIdleAnim();
    this.updatePixelPos(0);
  }

  setIsMain(isMain: boolean): void {
    this.isMain = this.haloImg.visible = isMain;
    for (const head of this.heads) head.setIsMain(isMain);
    this.sign.visible = false;
    this.horseHead.visible = true;
  }

  get nowDistance(): number {
    return this.runner.distance;
  }
  /** Distance including the tongue, if it is out. */
  get reach(): number {
    return this.runner.distance + this.runner.reach(this.track);
  }
  /**
   * Uses the distance of the server state, while reach uses the displayed distance that glides
   * after it.
   */
  get lead(): number {
    return this.runner.lead(this.track);
  }
  /** Speed above the normal one, as a share. */
  get extraSpeed(): number {
    return this.runner.status.speed / 68_000 - 1;
  }

  /**
   * The state waits in the runner until the delayed display time reaches it. A second one arriving
   * before that replaces it.
   */
  syncStatus(time: number, status: HorseStatus): void {
    this.runner.sync(time, status);
  }

  update(ms: number, now: number): void {
    if (this.runner.isOut) return;
    // Must come before the checks below, since it moves the clock by which the runner decides
    // whether the tongue is out.
    const ended = this.runner.run(ms, now, this.track);
    if (ended.some(({ type }) => type === EffectType.PORP_SPEED_UP)) this.playAnim(this.loop);
    // True only when the tongue state has changed, because turnTongue then updates the loop to
    // match.
    if (this.runner.isTongueOut !== (this.loop === TONGUE2)) this.turnTongue();
    this.showShield(this.runner.status.shield);
    this.speedLineSp.visible = now <= this.speedLinesUntil;
    this.smokeSp.visible = true;
    this.updatePixelPos(this.runner.distance / this.track.totalDistance);
    // Match the animation speed to the speed on the track.
    this.horseSp.setTimeScale(Math.min(1.7, Math.max(0.6, 1 + 2 * this.extraSpeed)));
  }

  /**
   * A share above 1 continues the same line past the end point, which happens while the horse runs
   * out after the finish.
   */
  updatePixelPos(share: number): void {
    this.x = this.start.x + (this.end.x - this.start.x) * share;
    this.y = this.start.y + (this.end.y - this.start.y) * share;
  }

  private showShield(count: number): void {
    // Called on every update, so an unchanged count must not restart an animation. A change from 2
    // to 1 only updates the labels.
    if (count === this.shields) return;
    if (!count)
      void playOnce(this.shieldSp, RUNS_OUT).then(() => {
        // A new shield can come during the animation.
        this.shieldSp.visible = this.shields > 0;
      });
    else if (!this.shields) {
      this.shieldSp.visible = true;
      this.shieldSp.play(COMES);
    }
    this.shields = count;
    for (const head of this.heads) head.showShieldCount(count);
  }

  private get heads() {
    return [this.horseHead, this.sign.horseHead];
  }
  setNowRank(rank: number): void {
    for (const head of this.heads) head.setNowRank(rank);
  }
  setDistanceLab(distance: number): void {
    for (const head of this.heads) head.setDistanceLab(distance);
  }
  /** Only the visible one of the two labels is updated. */
  private get shownHead() {
    return this.sign.visible ? this.sign.horseHead : this.horseHead;
  }
  showPlayCard = (hand: Hand, effects: readonly number[]): void => this.shownHead.showPlayCard(hand, effects);
  showPropTip = (effect: EffectType): void => this.shownHead.showPropTip(effect);
  playEmoji = (emoji: number): void => this.shownHead.playEmoji(emoji);

  setSpeedLineTime(until: number): void {
    // A shorter effect cannot cut off a longer one that is still running.
    if (until <= this.speedLinesUntil) return;
    // Lines already visible are only extended, not restarted. Showing and hiding them is left to
    // update.
    if (!this.speedLineSp.visible) this.speedLineSp.play('a_1');
    this.speedLinesUntil = until;
  }

  /** Shows a sign at the edge of the screen for a horse outside of the view. */
  updateSignUI(): void {
    const { sign } = this;
    // The sign must already have a parent, whose size serves as the visible area.
    const area = sign.parent!;
    const at = area.globalToLocal(...this.stagePlace(), new Point());
    const { width, height } = area;
    const isSeen = at.x >= -20 && at.x <= width + 20;
    sign.visible = !isSeen;
    this.horseHead.visible = isSeen;
    if (isSeen) return;
    const x = Math.max(SIDE, Math.min(width - SIDE, at.x));
    // The fallback of 1 avoids a division by zero on a vertical track.
    const slope = (this.end.y - this.start.y) / (this.end.x - this.start.x || 1);
    sign.x = x;
    // Follows the slope back from the horse to the sign. With width 1000, slope 0.1 and the horse
    // at 1200, 300, x is 904 and y is 300 - 29.6 - 70 = 200.4.
    sign.y = Math.max(EDGE, Math.min(height - EDGE, at.y + slope * (x - at.x) - 70));
    // Angle from the sign to the horse in degrees; 0 points right.
    sign.arrowImg.rotation = (Math.atan2(at.y - sign.y, at.x - x) * 180) / Math.PI;
  }

  private stagePlace(): [number, number] {
    const { x, y } = this.parent!.localToGlobal(this.x, this.y);
    return [x, y];
  }

  // ---- movements

  private playAnim(type: EntityAminType): void {
    const isLoop = type === this.loop || type <= RUN2;
    const name = EntityAminName[type];
    // Horse and rider get the same animation, so that they stay in step.
    for (const figure of [this.horseSp, this.manSp]) {
      const track = figure.play(name, isLoop ? 0 : 1);
      if (!isLoop) track.add(EntityAminName[this.loop], 0);
    }
  }

  playIdleAnim = (): void => this.playAnim([PRE1, PRE2, PRE3][MathUtils.limitInteger(0, 2)]);

  playRunAnim(): void {
    this.smokeSp.play('a_1');
    this.playAnim(RUN1);
  }

  /** Switches to the fast animation, unless the tongue is out. */
  playAccAnim(): void {
    if (this.loop !== TONGUE2) this.playAnim(RUN2);
  }

  /**
   * Stores only the time. The animation follows in the next update.
   */
  setTongue(until: number): void {
    this.runner.tongueUntil = until;
  }

  /** Puts the tongue out, or takes it in. */
  private turnTongue(): void {
    const isOut = this.runner.isTongueOut;
    // Set before playAnim, which queues the new loop behind the transition.
    this.loop = isOut ? TONGUE2 : RUN1;
    this.playAnim(isOut ? TONGUE1 : TONGUE3);
  }

  playJumpAnim(): void {
    this.playAnim(JUMP);
    void playOnce(this.logSp, 'jump');
  }

  playTripAnim(): void {
    this.playAnim(TRIP);
    void playOnce(this.bananaSp, 'trip');
  }

  /**
   * Clears both labels but removes only the horse; the sign stays in its own parent.
   */
  dispose(): void {
    for (const head of this.heads) head.clear();
    this.removeFromParent();
  }
}
