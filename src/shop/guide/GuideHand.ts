import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { fills } from '../../core/view/ViewManager';
import { Component, type DisplayObject, Ease, Event, parseMarkup, TouchEvent, Tween } from '../../engine';
import { type GuideTarget, placeOf } from './GuideViewTable';
import { hintPlace, type Span, usualPlace } from './hintPlace';
import { guideRow } from './rows';

const MOVE = 300;
const [DRAG, BACK] = [500, 800];
/** Size of the hand below the point it shows, in px. */
const HAND = 80;
/** Time in ms in which a player can read a hint. */
const READING = 2500;
/** Priority of the tap listener: it only observes, after the control itself has reacted. */
const LAST = -1000;

const size = (scale: number) => ({ scaleX: scale, scaleY: scale });

type Place = { x: number; y: number };

export interface GuideHand extends GuideHandSkin {}
/** Tutorial hand: points to a control, darkens the rest and shows a text. */
export class GuideHand extends Component {
  static readonly TYPE_STAND = 0;
  static readonly TYPE_MOVE = 1;
  private motion = GuideHand.TYPE_STAND;
  private guide = 0;
  private step = 0;
  private holder: DisplayObject | null = null;
  private target: GuideTarget | null = null;
  private dragTarget: GuideTarget | null = null;
  /** Start position of the hand's movement, and elapsed time. */
  private from: Place = { x: 0, y: 0 };
  private elapsed = 0;
  /** Time in ms for which the hint has been visible. */
  private readFor = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.initUI();
  }

  initUI(): void {
    this.touchEnabled = false;
    // If the target is not visible, any tap counts as a tap on it.
    const tapped = () => GameModules.GuideUtil.OnTargetTap(this.guide, this.step);
    this.clickMask.addClickEvent(tapped);
    this.talkGroup.addClickEvent(tapped);
    this.hintBox.addClickEvent(() => {
      if (this.isUnneeded) this.hintGroup.visible = false;
    });
  }

  protected override attached(): void {
    super.attached();
    this.stage!.addEventListener(TouchEvent.BEGIN, this.onTouch, this, true);
  }

  protected override detached(): void {
    this.stage?.removeEventListener(TouchEvent.BEGIN, this.onTouch, this, true);
    super.detached();
  }

  /** Whether the player has had time to read the hint, and may do something else. */
  private get isUnneeded(): boolean {
    return this.visible && !this.talkGroup.visible && !this.isForce() && this.readFor >= READING;
  }

  /** A player who has read the hint and does something else does not need it any longer. */
  private onTouch({ target }: TouchEvent): void {
    if (!this.isUnneeded || !this.target || target === this.hintBox) return;
    for (let part = target as DisplayObject | null; part; part = part.parent)
      if (part === placeOf(this.target).target) return;
    this.hintGroup.visible = false;
    if (guideRow(this.guide, this.step)?.optional) GameModules.GuideUtil.finish(this.guide, this.step);
  }

  /** Shows the hint again, because the player has asked for it. */
  remind(): void {
    this.updateMaskAndDescInfo();
    Tween.get(this.handGroup, { override: true }).to(size(1.5), 150).to(size(1), 250, Ease.backOut);
  }

  isForce(guide = this.guide, step = this.step): boolean {
    return guideRow(guide, step)?.force === 1 && !GameModules.GuideUtil.isHint;
  }

  // ---- touches

  private get isTargetSeen(): boolean {
    const target = this.target && placeOf(this.target).target;
    return !!target?.visibleInHierarchy && !!this.holder?.visibleInHierarchy;
  }

  private get isBelowPopUp(): boolean {
    return this.parent === LayerManager.UI_Main && LayerManager.UI_Popup.children.some(({ visible }) => visible);
  }

  override hitTest(x: number, y: number): DisplayObject | null {
    if (this.talkGroup.visible) return this.talkGroup;
    if (!this.target) return null;
    if (!this.isTargetSeen) return this.isForce() ? this.clickMask : null;
    if (!this.dragTarget) {
      const local = this.maskView.globalToLocal(x, y);
      const { target } = placeOf(this.target);
      if (this.maskView.getMaskRect().contains(local.x, local.y)) return target.hitTest(x, y) ?? target;
      if (this.isForce()) return this.maskView;
    }
    // The plate with the hint hides what lies behind it. Whoever is shown how to drag can still do anything.
    return this.visible && !this.dragTarget ? this.hintGroup.hitTest(x, y) : null;
  }

  // ---- steps

  /** Places the hand at a target immediately. */
  ShowTarget(guide: number, step: number, holder: DisplayObject, target: GuideTarget): void {
    this.aim(guide, step, holder, target);
    this.motion = GuideHand.TYPE_STAND;
    this.OnTargetPosition();
  }

  /** Moves the hand to the next target. */
  MoveToTarget(guide: number, step: number, holder: DisplayObject, target: GuideTarget): void {
    this.aim(guide, step, holder, target);
    this.from = { x: this.handGroup.x, y: this.handGroup.y };
    this.elapsed = 0;
    this.motion = GuideHand.TYPE_MOVE;
    this.setFingerAnim(false);
  }

  /** Shows how to drag an object from one place to another. */
  ShowDragAnim(guide: number, step: number, holder: DisplayObject, target: GuideTarget, dragTarget: GuideTarget): void {
    this.aim(guide, step, holder, target);
    this.dragTarget = dragTarget;
    this.placeHint();
    this.motion = GuideHand.TYPE_STAND;
    const [from, to] = [this.middleOf(target), this.middleOf(dragTarget)];
    Object.assign(this.dragImg, from);
    Tween.get(this.dragImg, { override: true, loop: true }).to(to, DRAG).to(from, BACK);
  }

  /** Shows a dialog. A tap anywhere continues. */
  ShowABChat(guide: number, step: number): void {
    this.release();
    Object.assign(this, { guide, step });
    this.maskView.visible = this.hintGroup.visible = this.handGroup.visible = false;
    this.talkGroup.visible = true;
    this.talkLab.textFlow = parseMarkup(text(guideRow(guide, step)?.langId ?? 0));
  }

  private aim(guide: number, step: number, holder: DisplayObject, target: GuideTarget): void {
    this.talkGroup.visible = false;
    this.holder = holder;
    this.dragTarget = null;
    this.AddTargetEvent(target, guide, step);
    this.updateMaskAndDescInfo();
  }

  setFingerAnim(on: boolean): void {
    this.handGroup.visible = on || this.motion === GuideHand.TYPE_MOVE;
    Tween.removeTweens(this.handImg);
    this.handImg.scaleX = this.handImg.scaleY = 1;
    if (on)
      Tween.get(this.handImg, { loop: true })
        .to({ scaleX: 0.86, scaleY: 0.86 }, 320, Ease.sineInOut)
        .to({ scaleX: 1, scaleY: 1 }, 380, Ease.sineInOut);
  }

  setDragAnimVisible(on: boolean): void {
    this.dragImg.visible = on;
    if (!on) Tween.removeTweens(this.dragImg);
  }

  // ---- the target

  /** Uses the target's current place. Returns false if the hand points at another object. */
  follow(target: GuideTarget): boolean {
    if (!this.target || placeOf(this.target).target !== placeOf(target).target) return false;
    this.target = target;
    return true;
  }

  AddTargetEvent(target: GuideTarget, guide: number, step: number): void {
    Object.assign(this, { guide, step });
    if (this.follow(target)) return;
    const { target: object } = placeOf(target);
    this.RemoveTargetEvent();
    this.target = target;
    object.addEventListener(Event.REMOVED_FROM_STAGE, this.onTargetGone, this);
    object.addClickEvent(this.onTargetTap, this, false, LAST);
    this.maskView.setMaskTarget(target);
  }

  RemoveTargetEvent(): void {
    if (!this.target) return;
    const { target } = placeOf(this.target);
    target.removeEventListener(Event.REMOVED_FROM_STAGE, this.onTargetGone, this);
    target.removeEventListener(TouchEvent.TAP, this.onTargetTap, this);
    this.target = null;
    this.maskView.setMaskTarget(null);
  }

  private onTargetGone(event: Event): void {
    if (event.target === event.currentTarget) GameModules.GuideUtil.OnTargetRemoved(this.guide, this.step);
  }

  private onTargetTap(): void {
    if (!this.dragTarget) GameModules.GuideUtil.OnTargetTap(this.guide, this.step);
  }

  private updateMaskAndDescInfo(): void {
    // An idle player has read the text before.
    const { langId = 0 } = (!GameModules.GuideUtil.isHint && guideRow(this.guide, this.step)) || {};
    this.maskView.visible = this.isForce();
    this.hintGroup.visible = langId > 0;
    this.readFor = 0;
    if (langId <= 0 || !this.target) return;
    this.hintLab.textFlow = parseMarkup(text(langId));
    this.hintGroup.validateNow();
    this.placeHint(usualPlace(this.spanOf(this.target).top, this.height));
  }

  /**
   * Parts of a pop-up that contain its target, the largest first. A hint belongs outside of the pop-up that it explains, if there is
   * enough room.
   */
  private get surroundings(): Span[] {
    const { target } = placeOf(this.target!);
    const window = LayerManager.GetTopEuiView(target) as BaseEuiView | null;
    if (!window || fills(window)) return [];
    const parts: Span[] = [];
    for (let part = target.parent; part && part !== window; part = part.parent) parts.unshift(this.spanOf(part));
    return parts;
  }

  /** Places the hint near a position, where it covers neither the target nor the hand. */
  private placeHint(usual = this.hintGroup.y): void {
    if (!this.target || !this.hintGroup.visible) return;
    const wanted = placeOf(this.target).fixdY ?? usual;
    const targets = [this.target, ...(this.dragTarget ? [this.dragTarget] : [])];
    const hands = targets.map((place) => {
      const { y } = this.middleOf(place);
      return { top: y, bottom: y + HAND };
    });
    const place = (kept: Span[]) => hintPlace(wanted, this.hintBox.height, this.height, kept);
    const kept = [...targets.map((target) => this.spanOf(target)), ...hands];
    // A target can fill the screen. Then only the hand stays free.
    const choices = [...this.surroundings.map((part) => [...kept, part]), kept, hands];
    const found = choices.map(place).find((y) => y !== undefined);
    this.hintGroup.y = found ?? wanted;
  }

  private spanOf(place: GuideTarget): Span {
    const { target, offset } = placeOf(place);
    const ends = [0, target.height].map((end) => {
      const { x, y } = target.localToGlobal(0, end);
      return this.globalToLocal(x, y).y + (offset?.y ?? 0);
    });
    return { top: Math.min(...ends), bottom: Math.max(...ends) };
  }

  // ---- updates per frame

  private middleOf(place: GuideTarget): Place {
    const { target, offset } = placeOf(place);
    const middle = target.localToGlobal(target.width / 2, target.height / 2);
    const { x, y } = this.globalToLocal(middle.x, middle.y);
    return { x: x + (offset?.x ?? 0), y: y + (offset?.y ?? 0) };
  }

  private OnTargetPosition(): void {
    if (this.target) Object.assign(this.handGroup, this.middleOf(this.target));
  }

  OnUpdate(elapsed: number): void {
    if (this.talkGroup.visible) return;
    // A window may cover the target. The step continues when it closes.
    this.visible = this.isTargetSeen && !placeOf(this.target!).target.unseen && !this.isBelowPopUp;
    if (!this.visible || !this.target) return;
    this.readFor += elapsed;
    this.maskView.onResize();
    this.placeHint();
    if (this.motion === GuideHand.TYPE_STAND) {
      this.OnTargetPosition();
      return;
    }
    this.elapsed += elapsed;
    const share = Ease.sineOut(Math.min(1, this.elapsed / MOVE));
    const to = this.middleOf(this.target);
    this.handGroup.x = this.from.x + (to.x - this.from.x) * share;
    this.handGroup.y = this.from.y + (to.y - this.from.y) * share;
    if (share < 1) return;
    this.motion = GuideHand.TYPE_STAND;
    this.setFingerAnim(true);
  }

  private release(): void {
    this.RemoveTargetEvent();
    this.holder = this.dragTarget = null;
  }

  OnClose(): void {
    this.release();
    this.talkGroup.visible = false;
    this.setFingerAnim(false);
    this.setDragAnimVisible(false);
    this.removeFromParent();
  }
}
