import { MessageCenter } from '../../../core/bus/MessageCenter';
import type { HeardOf } from '../../../core/bus/MessageDef';
import { convertPoint, type XY } from '../../../core/random/MathUtils';
import { type Task, TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, type DisplayObject, Group, guard, Rectangle, type TouchEvent } from '../../../engine';

export interface TileScene {
  /** Group that contains all layers. Created if the skin has none. */
  rootGroup: Group;
}
/**
 * Base of maps inside a `SceneScroller`. The window calls `enter` when it opens. The scene is left when the window closes for any reason,
 * or earlier; this removes all its listeners and timers.
 */
export abstract class TileScene<View extends BaseEuiView = BaseEuiView> extends Component {
  /** The window that shows the scene; null if it is not shown. */
  protected _uiView: View | null = null;
  private readonly box = new Rectangle();

  // biome-ignore lint/suspicious/noExplicitAny: each scene has its own arguments
  enter(uiView: View, ...args: any[]): void {
    this._uiView = uiView;
    uiView.onceClosed(() => this._uiView === uiView && this.leave());
    this.makeParts();
    this.rootGroup ??= this.addChild(new Group());
    this.onEnterS(uiView, ...args);
  }

  leave(): void {
    if (!this._uiView) return;
    guard(() => this.onLeaveS());
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    this.closeSceneTouchEvent();
    this.removeFromParent();
    this._uiView = null;
  }

  // biome-ignore lint/suspicious/noExplicitAny: see above
  protected abstract onEnterS(uiView: View, ...args: any[]): void;
  protected onLeaveS(): void {}

  /** Sets the size of all layers. Their children keep their positions and are drawn only when visible. */
  setSceneSize(width: number, height: number): void {
    const layers = this.rootGroup.children.filter((layer) => layer instanceof Group);
    for (const part of [this, this.rootGroup, ...layers]) Object.assign(part, { width, height, x: 0, y: 0 });
    for (const layer of layers) Object.assign(layer, { layout: null, culling: true });
    this.validateNow();
  }

  // ---- visible area

  /** Called when the visible area changes. */
  onUpdateGameObjectVisible(_view: Rectangle): void {}

  /** Position of an object in scene coordinates. */
  convertToLocalPosition(object?: DisplayObject | null): XY {
    if (!object?.parent) return { x: 0, y: 0 };
    const { x, y, parent } = object;
    return parent === this ? { x, y } : convertPoint(x, y, parent, this);
  }

  /** Whether an object is inside an area of the scene. With `converts` false, uses its position in its own layer. */
  objectIntersectViewportRect(object: DisplayObject | null | undefined, view: Rectangle, converts = true): boolean {
    if (!object) return false;
    const { scaleX, scaleY, anchorOffsetX, anchorOffsetY } = object;
    const [width, height] = [object.width * scaleX, object.height * scaleY];
    if (!width || !height) return false;
    const { x, y } = converts ? this.convertToLocalPosition(object) : object;
    return this.box.setTo(x - anchorOffsetX * scaleX, y - anchorOffsetY * scaleY, width, height).intersects(view);
  }

  pointIntersectViewportRect({ x, y }: XY, view: Rectangle): boolean {
    return view.contains(x, y);
  }

  // ---- touches

  /** Handles touches on the scene. A finger that moves less than `threshold` px counts as a tap. */
  protected activateSceneTouchEvent(threshold = 5, most = 1): void {
    this.SetTouchEvent(
      (event) => this.onSceneTouchBegin(event),
      (event) => this.onSceneTouchMove(event),
      (event, isTap = false) => this.onSceneTouchEnd(event, isTap),
      threshold,
      most,
    );
  }

  protected closeSceneTouchEvent(): void {
    this.SetTouchEvent(null, null, null);
  }

  protected onSceneTouchBegin(_event: TouchEvent): void {}
  protected onSceneTouchMove(_event: TouchEvent): void {}
  protected onSceneTouchEnd(_event: TouchEvent, _isTap: boolean): void {}

  // ---- listeners and timers until the scene is left

  protected observe<Text extends string>(type: Text, listener: (...args: HeardOf<Text>) => void): void {
    MessageCenter.ins().addListener(type, listener, this);
  }

  protected removeObserve<Text extends string>(type: Text, listener: (...args: HeardOf<Text>) => void): void {
    MessageCenter.ins().removeListener(type, listener, this);
  }

  protected AddTimer(delay: number, repeatCount: number, task: Task): void {
    TimerManager.ins().doTimer(delay, repeatCount, task, this);
  }

  /** Runs the task immediately and then every `delay` ms. */
  protected AddLoopTimer(delay: number, task: () => void): void {
    task.call(this);
    this.AddTimer(delay, 0, task);
  }

  protected RemoveTimer(task: Task): void {
    TimerManager.ins().remove(task, this);
  }
}
