import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import type { XY } from '../../../core/random/MathUtils';
import { type DisplayObject, Event, frame, Group, MouseWheelEvent, Rectangle, Scroller } from '../../../engine';
import { PinchToZoomCtrl } from './PinchToZoomCtrl';
import type { TileScene } from './TileScene';

/** Maximum scale of a scene. */
const NEAREST = 1;
/** Mouse wheel distance in px for a zoom by the factor e (2.7). */
const WHEEL = 1200;

/**
 * Scrollable and zoomable view of a large scene. Drag with one finger; zoom with two fingers or the wheel. Tells the scene which part is
 * visible.
 */
export class SceneScroller extends Scroller {
  private _bindScene: TileScene | null = null;
  private readonly _viewportRect = new Rectangle();
  private readonly _pinchToZoomCtrl = new PinchToZoomCtrl();
  private pinched: DisplayObject | undefined;
  private _minScale = NEAREST;
  /** Centre of the current zoom, in the view and in the scene. */
  private _startGloPos: XY = { x: 0, y: 0 };
  private _startLocalPos: XY = { x: 0, y: 0 };
  private waitUpdateObjVisible = false;
  private readonly observed = new Set<string>();

  constructor() {
    super();
    this.bounces = false;
    this.viewport = new Group();
    this.addEventListener(Event.CHANGE, this.updateGameObjectVisible, this);
    this.addEventListener(Event.RESIZE, this.onResize, this);
    this.addEventListener(MouseWheelEvent.WHEEL, this.onMouseWheelChange, this, true);
    this._pinchToZoomCtrl.setEnterScaleCallback((_event, middle) => this.onStartChangeScale(middle));
    this._pinchToZoomCtrl.setChangeScaleCallback((scale) => this.onChangeScale(scale));
  }

  bindScene(scene: TileScene | null): void {
    if (!scene) {
      console.warn('bindScene失败');
      return;
    }
    this._bindScene = scene;
    this.viewport!.addChild(scene);
    this.updateGameObjectVisible();
  }

  unbindScene(): void {
    this._bindScene?.removeFromParent();
    this._bindScene = null;
    this.observed.clear();
    MessageCenter.ins().removeAll(this);
  }

  // ---- visible area

  /** Also updates the visible area after this event, which is dispatched after every zoom. */
  addUpdateObjVisibleObserve(event: string): void {
    this.observed.add(event);
    if (this.present) MessageCenter.ins().addListener(event, this.updateGameObjectVisible, this);
  }

  override onEnter(): void {
    super.onEnter();
    for (const event of this.observed) this.addUpdateObjVisibleObserve(event);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  /** Tells the scene its visible area, once all sizes are final. */
  updateGameObjectVisible(): void {
    if (this.waitUpdateObjVisible) return;
    this.waitUpdateObjVisible = true;
    frame.afterRender(() => {
      this.waitUpdateObjVisible = false;
      // The scene may have been removed meanwhile.
      if (this._bindScene?.parent) this._bindScene.onUpdateGameObjectVisible(this.getViewportRect());
    });
  }

  /** Visible area of the scene. Reuses the same object. */
  getViewportRect(): Rectangle {
    const { scrollH, scrollV, scaleX } = this.viewport!;
    return this._viewportRect.setTo(scrollH, scrollV, this.width / scaleX, this.height / scaleX);
  }

  getViewportLeftUpInScenePos(): XY {
    const { x, y } = this.getViewportRect();
    return { x, y };
  }

  getViewportCenterInScenePos(): XY {
    const { x, y, width, height } = this.getViewportRect();
    return { x: x + width / 2, y: y + height / 2 };
  }

  // ---- scrolling

  /** Maximum scroll position. */
  private get range(): XY {
    const { width, height } = this.getViewportRect();
    const scene = this._bindScene;
    return { x: Math.max(0, (scene?.width ?? 0) - width), y: Math.max(0, (scene?.height ?? 0) - height) };
  }

  /** Scrolls to a position, limited to the allowed range. */
  private scrollTo(x: number, y: number): void {
    const { range } = this;
    this.stopAnimation();
    this.viewport!.setScroll(Math.min(Math.max(x, 0), range.x), Math.min(Math.max(y, 0), range.y));
  }

  moveViewportHorizontal(distance: number): void {
    const { x, y } = this.getViewportRect();
    this.scrollTo(x + distance, y);
  }

  moveViewportVertical(distance: number): void {
    const { x, y } = this.getViewportRect();
    this.scrollTo(x, y + distance);
  }

  /** Centres a position of the scene. */
  viewportLockPos(x: number, y: number): void {
    const { width, height } = this.getViewportRect();
    this.scrollTo(x - width / 2, y - height / 2);
  }

  setViewportPosByObject(object: DisplayObject): void {
    const { x, y } = this._bindScene?.convertToLocalPosition(object) ?? object;
    this.viewportLockPos(x, y);
  }

  /** Scroll position as fractions of the range, for synchronising a mini map. */
  getViewportScrollScale(): XY {
    const { range } = this;
    const { x, y } = this.getViewportRect();
    return { x: range.x > 0 ? x / range.x : 0, y: range.y > 0 ? y / range.y : 0 };
  }

  setViewportScrollByScale({ x, y }: XY): void {
    const { range } = this;
    this.scrollTo(range.x * x, range.y * y);
  }

  // ---- zooming

  get zoom(): number {
    return this.viewport!.scaleX;
  }

  set zoom(scale: number) {
    this.viewport!.scaleX = this.viewport!.scaleY = scale;
    this.setScrollSpeed(1 / scale);
    this.updateGameObjectVisible();
  }

  changeScaleAndSetPos(scale: number, x: number, y: number): void {
    this.zoom = scale;
    this.viewportLockPos(x, y);
  }

  /** The zoom at which the scene exactly fills the view. */
  getDefeutMinScale(): number {
    const { width = 0, height = 0 } = this._bindScene ?? {};
    return width && height ? Math.min(NEAREST, Math.max(this.width / width, this.height / height)) : NEAREST;
  }

  /** Enables zooming with two fingers on `touchTarget`, which contains this scroller, and with the mouse wheel. */
  initPinchToZoom(touchTarget: DisplayObject): void {
    this.pinched = touchTarget;
    frame.afterRender(() => {
      this._minScale = this.getDefeutMinScale();
      this._pinchToZoomCtrl.init(touchTarget, this.viewport!, this._minScale, NEAREST);
    });
  }

  /** After a resize the scene must fill the view again. */
  private onResize(): void {
    if (this.pinched) this.initPinchToZoom(this.pinched);
    frame.afterRender(() => {
      const { x, y } = this.getViewportLeftUpInScenePos();
      if (this.pinched) this.zoom = Math.max(this.zoom, this._minScale);
      this.scrollTo(x, y);
    });
  }

  /** Starts a zoom around a point of the stage. Stops dragging with the first finger. */
  onStartChangeScale({ x, y }: XY): void {
    this.onRemoveListeners();
    const { x: localX, y: localY } = this.globalToLocal(x, y);
    this._startGloPos = { x: localX, y: localY };
    const view = this.getViewportRect();
    this._startLocalPos = { x: view.x + localX / this.zoom, y: view.y + localY / this.zoom };
  }

  /** Zooms so that the point between the fingers stays in place, as far as the scene's edges allow. */
  onChangeScale(scale: number, callback?: () => void): void {
    this.zoom = scale;
    const { _startLocalPos: under, _startGloPos: at } = this;
    this.scrollTo(under.x - at.x / scale, under.y - at.y / scale);
    callback?.();
    for (const event of this.observed) dispatch(event);
  }

  /** Without zoom the wheel moves the scene, as in any scroller. */
  onMouseWheelChange(event: MouseWheelEvent): void {
    if (!this.pinched) return;
    event.stopImmediatePropagation();
    event.preventDefault();
    const scale = this.zoom * Math.exp(-event.deltaY / WHEEL);
    this.onStartChangeScale({ x: event.stageX, y: event.stageY });
    this.onChangeScale(Math.min(NEAREST, Math.max(this._minScale, scale)));
  }
}
