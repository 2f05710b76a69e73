/*
 * The boxes here put touchable or animated objects onto the map of the square. An owner calls a
 * box's init method once to create or fill its animation, hands a tap handler to those that can be
 * tapped, and disposes of the box where a dispose method exists. Fireworks, doors and their like
 * go through the map's entity view, while the background firework and the lantern dragon leave it
 * to the owner to add them. Endless movements run on timers or looping tweens, so disposal has to
 * stop these as well as remove the box from its parent.
 */
import { beckon } from '../../../battle/bubbles/bounce';
import { GameMap } from '../../../battle/map/GameMap';
import { chain, follow } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils, type XY } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Component, Tween } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import type { MiniGame } from '../messages';

// Touchable and animated objects on the square.

const { limitInteger } = MathUtils;
/**
 * Looked up at each call, so a box attaches to the map that is current at that moment.
 */
const view = () => GameMap.GetMap().mMapEntityView;
const base = () => GameModules.Config.TempleBaseConfig;

/**
 * Merges with the class below, which gives it the types of the skin's parts, such as openBtn and
 * touchGr.
 */
export interface TempleFireWorksBox extends TempleFireWorksBoxSkin {}
/** A stand with a firework. */
export class TempleFireWorksBox extends Component {
  id = 0;
  protected spine: SkeletonAnimation | null = null;

  protected get res(): string {
    return base()?.weekFireworkRes ?? '';
  }

  Init(id: number): void {
    this.id = id;
    this.fireWkokShow();
  }

  /** Shows the stand, ready for the next firework. */
  fireWkokShow(): void {
    view().AddDrop(this);
    // The animation is created once and kept, because this method runs again after every firework.
    this.spine ??= this.addSpine();
    this.spine?.setAnimation(0, 'a_1', true);
    this.openBtn.visible = this.touchGr.visible = this.visible = true;
  }

  private addSpine(): SkeletonAnimation | null {
    const spine = SpineHelper.createAsyncSpine(this.res);
    // Index 0 puts the animation behind the button and the touch area.
    if (spine) this.addChildAt(spine, 0);
    return spine;
  }

  /** Plays the firework twice above all characters. */
  async FireWork(done: () => void): Promise<void> {
    // The local copy keeps the animation reachable after DisPose has cleared the field during a
    // wait.
    const { spine } = this;
    GameModules.SoundManager?.PlayEffect('effect_temple_firework');
    view().AddToTopLayer(this);
    // Neither tap target is available during the show; fireWkokShow brings both back.
    this.openBtn.visible = this.touchGr.visible = false;
    // The parent is tested before each of the two plays, so a box removed during the first doesn't
    // start the second. Without an animation there is nothing to wait for, and done follows almost
    // at once.
    for (let i = 0; i < 2 && this.parent; i++) await spine?.setAnimation(0, 'a_2', false).waitPlayEnd();
    // A box removed meanwhile ends here, without calling done for an owner that has let it go.
    if (!this.parent) return;
    this.visible = false;
    done();
  }

  setClickFun(act: () => void): void {
    this.touchGr.addClickEvent(act);
    this.openBtn.addClickEvent(act);
  }

  DisPose(): void {
    TimerManager.ins().removeAll(this);
    this.spine?.removeFromParent();
    this.spine = null;
    this.removeFromParent();
  }
}

export class TempleFestivalCelebrateFireWorksBox extends TempleFireWorksBox {
  protected override get res(): string {
    return base()?.festivalFireworkRes ?? '';
  }
}

/** A firework in the background that plays automatically from time to time. */
export class TempleAutoFireWorksBox extends Component {
  private spine: SkeletonAnimation | null = null;

  Init({ x, y }: XY): void {
    this.touchEnabled = this.touchChildren = false;
    this.spine = SpineHelper.createAsyncSpine(base()?.festivalFireworkRes ?? '');
    if (!this.spine) return;
    this.spine.setPosition({ x, y });
    this.addChild(this.spine);
    this.spine.setAnimation(0, 'a_2', false);
    this.startRandomPlatAnim();
  }

  /**
   * Runs act once with this box as its context, so a method can be passed unbound and Dispose can
   * cancel it.
   */
  private later(ms: number, act: () => void): void {
    TimerManager.ins().doTimer(ms, 1, act, this);
  }

  /**
   * Schedules one round, and each round schedules the next. The draw is made now but applied after
   * 3 to 10 s: 51 or more plays, 50 or less stays hidden for the same length. After a play there
   * is a pause of 8 to 16 s plus the next round's own wait, so at least 11 s pass before another.
   */
  private startRandomPlatAnim(): void {
    const { spine } = this;
    if (!spine) return;
    const plays = limitInteger(0, 100) > 50;
    // Converts seconds to the timer's milliseconds: 2.5 s gives 2500. It is a function so that the
    // duration is read when a wait starts, not when the round is planned.
    const length = () => 1000 * spine.durationOf('a_2');
    this.later(limitInteger(3000, 10_000), () => {
      spine.visible = plays;
      if (!plays) {
        this.later(length(), this.startRandomPlatAnim);
        return;
      }
      spine.setAnimation(0, 'a_2', false);
      this.later(length(), () => {
        spine.visible = false;
        this.later(limitInteger(8000, 16_000), this.startRandomPlatAnim);
      });
    });
  }

  /**
   * Init positions the animation and not the box, so distance checks need the animation's
   * coordinates.
   */
  get place(): XY {
    return this.spine ?? this;
  }

  setVisible(isVisible: boolean): void {
    this.visible = isVisible;
  }

  Dispose(): void {
    // Pending rounds hold their own reference to the animation, so they must be cancelled before
    // it is removed.
    TimerManager.ins().removeAll(this);
    this.spine?.stop();
    this.spine?.removeFromParent();
    this.spine = null;
    this.removeFromParent();
  }
}

export interface TempleDoorBox extends TempleDoorBoxSkin {}
/** Entrance of a mini game. */
export class TempleDoorBox extends Component {
  id!: MiniGame;

  /**
   * The effect needs touchGr and spine, which exist once the skin's children have been created.
   */
  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this.touchGr, this.spine, 1.2);
  }

  Init(id: MiniGame, res: string): void {
    this.id = id;
    this.spine.res = res;
    this.openBtn.label = text(GameModules.Config.TempleGameRoomConfig?.[id]?.name ?? 0);
    view().AddDrop(this);
  }

  setClickFun(act: () => void): void {
    this.touchGr.addClickEvent(act);
    this.openBtn.addClickEvent(act);
  }
}

/** Duration of a step of the pulse animation, in frames (333 ms). */
const BREATH = 10;

export interface TempleFireSnakeBox extends TempleFireSnakeBoxSkin {}
/** A lantern dragon with a red packet. */
export class TempleFireSnakeBox extends Component {
  id = 0;

  Init(id: number, scaleX: number): void {
    this.id = id;
    this.snakeAnimGtr.scaleX = scaleX;
    const [gift] = base()?.festivalGiftContent ?? [];
    const icon = gift && GameModules.Config.AssetsConfig?.[gift.id]?.icon;
    if (icon) this.imgEmoji0.source = icon;
    beckon(this.groupAll);
    // Four steps of 10 frames make a cycle of about 1.3 s. It ends at scale 1, where it began, so
    // the loop has no jump.
    const breath = [1.03, 1, 0.97, 1].map((scaleY) => [BREATH, { scaleY }] as const);
    chain(this.snakeAnimGtr, breath, true);
    // The resting height is read before the movement starts. With y = 200 the steps go to 199,
    // 200, 201 and back to 200.
    const { y } = this.snakeAnimGtr;
    const bob = [y - 1, y, y + 1, y].map((height) => [BREATH, { y: height }] as const);
    // Runs beside the pulse without conflict, as one changes y and the other scaleY.
    follow(Tween.get(this.snakeAnimGtr, { loop: true }), bob);
  }

  setClickFun(act: () => void): void {
    this.touchGr.addClickEvent(act);
    this.openBtn.addClickEvent(act);
  }

  /**
   * Looping tweens don't end by themselves, so those of both groups are removed before the box
   * goes.
   */
  Dispose(): void {
    Tween.removeTweens(this.groupAll);
    Tween.removeTweens(this.snakeAnimGtr);
    this.removeFromParent();
  }
}
