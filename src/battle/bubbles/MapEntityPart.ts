/*
 * Manages what is attached above one map character: the status icon, the catching figure, the
 * tappable bubbles and a button supplied by the map. Bubbles and the catching figure are created
 * when first needed and merely detached when hidden, so showing them again reuses the same
 * objects. Bubbles are stored by skin name, which allows one of each kind. Dispose detaches the
 * parts and drops the stored bubbles, button and catching figure.
 */
import { Component, type DisplayObject, type Group, type Image, Tween } from '../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../ui/spine';
import type { MapEntity } from '../entity/MapEntity';
import type { MapEntityStatus } from '../entity/MapEntityStatus';
import { beckon } from './bounce';
import { EntityStatusView } from './EntityStatusView';

const CATCH = 'sp_ui_shouhun_zbzt';
const BUBBLE_BONE = 'p_bubble';

/** A speech bubble that can be tapped. */
class Bubble extends Component {
  declare readonly contentGr: Group;
  /**
   * Optional because the skin decides whether this picture exists.
   */
  declare readonly imgEmoji?: Image;
  /**
   * Looked up at the moment of the tap, so it can be replaced without registering another
   * listener.
   */
  onTap: (() => void) | undefined;

  constructor(skin: string) {
    super();
    this.skinName = skin;
    // Leaves touches to `contentGr`, so the area around the content does not react.
    this.touchEnabled = false;
    this.contentGr.touchEnabled = true;
    this.contentGr.addClickEvent(() => this.onTap?.());
  }
}

/** Bubbles and status icons above a character, and their touch areas. */
export class MapEntityPart {
  private readonly status: EntityStatusView;
  private readonly bubbles = new Map<string, Bubble>();
  private taoFaBtn: DisplayObject | undefined;
  private catching: SkeletonAnimation | null = null;

  constructor(private readonly owner: MapEntity) {
    this.status = new EntityStatusView(owner);
  }

  SetType(type: MapEntityStatus, boneName: string): void {
    // Attached before the type is set, because the status view stops following its bone while it
    // is off the stage.
    this.owner.addChild(this.status);
    this.status.SetType(type, boneName);
  }

  /** Shows whether a player is trying to catch this soul. */
  ChangeCatchPetSoulStatus(isOn: boolean): void {
    // Created once and kept. If creation fails, the field stays null and the next call with true
    // tries again.
    if (isOn && !this.catching) {
      this.catching = SpineHelper.createAsyncSpine(CATCH);
      if (this.catching) this.catching.scaleX = this.catching.scaleY = 0.5;
    }
    if (!this.catching) return;
    if (isOn) {
      this.owner.addChild(this.catching);
      this.catching.setAnimation(0, 'a_1', true);
    } else this.catching.removeFromParent();
  }

  // ---- bubbles that the player can tap

  /** Shows that this character has a question. */
  addQaPart(onTap: () => void): void {
    this.showBubble('QaGameDialogBubbleSkin', onTap);
  }

  hideQaPart(): void {
    this.hideBubble('QaGameDialogBubbleSkin');
  }

  /** Shows that this character has a gift. */
  addRewardPart(onTap: () => void): void {
    this.showBubble('RewardDialogBubbleSkin', onTap);
  }

  hideRewardPart(): void {
    this.hideBubble('RewardDialogBubbleSkin');
  }

  addHomelandNpcDialog(onTap: () => void, image: string): void {
    const { imgEmoji } = this.showBubble('HomelandNpcBubbleSkin', onTap);
    if (imgEmoji) imgEmoji.source = image;
  }

  hideHomelandNpcDialog(): void {
    this.hideBubble('HomelandNpcBubbleSkin');
  }

  private showBubble(skin: string, onTap: () => void): Bubble {
    const bubble = this.bubbles.get(skin) ?? new Bubble(skin);
    this.bubbles.set(skin, bubble);
    const { x, y } = this.owner.partPlace(BUBBLE_BONE);
    // Places the bubble on the left whatever side the bone is on: x = 20 and x = -20 both give
    // -20.
    bubble.setPosition({ x: -Math.abs(x), y });
    // Set before the early return, so a bubble that is already visible calls the newest callback.
    bubble.onTap = onTap;
    // A bubble that is already visible goes on bouncing.
    if (bubble.parent) return bubble;
    // The owner must pass touches on to its children, or the bubble would not receive the tap.
    this.owner.touchChildren = true;
    this.owner.addChild(bubble);
    // Hiding can stop a hop halfway, so the content returns to its resting height before it
    // bounces again.
    bubble.contentGr.y = 0;
    this.VortexBtnAnim(bubble.contentGr);
    return bubble;
  }

  private hideBubble(skin: string): void {
    const bubble = this.bubbles.get(skin);
    if (!bubble) return;
    // The bouncing loops without end, so it has to be stopped when the bubble goes. The bubble
    // stays in the map for reuse.
    Tween.removeTweens(bubble.contentGr);
    bubble.removeFromParent();
  }

  VortexBtnAnim(target: DisplayObject): void {
    beckon(target);
  }

  /** Adds a button provided by the map, for example for a challenge. */
  addTaoFaBtn(button: DisplayObject): void {
    // Detaches the previous button, so that two are not shown at once.
    this.hideTaoFaBtn();
    this.taoFaBtn = button;
    this.owner.touchChildren = true;
    this.owner.addChild(button);
  }

  hideTaoFaBtn(): void {
    this.taoFaBtn?.removeFromParent();
  }

  Dispose(): void {
    this.status.dispose();
    // Must come before the map is cleared, because hideBubble finds the bubble there and stops its
    // looping tweens.
    for (const skin of [...this.bubbles.keys()]) this.hideBubble(skin);
    this.bubbles.clear();
    this.hideTaoFaBtn();
    this.catching?.removeFromParent();
    this.taoFaBtn = undefined;
    this.catching = null;
  }
}
