import { type Container, type DisplayObject, Ease, guard, Tween } from '../../engine';
import { dispatch } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { BaseClass } from '../modules/BaseClass';
import { registry } from '../modules/registry';
import type { ArgumentsOf, BaseEuiView, WindowClass } from './BaseEuiView';
import { BaseView } from './BaseView';
import { CloudTransition } from './CloudTransition';
import { showGuideTip } from './guideTips';
import { darkAgain } from './heldGround';
import { LateWindows } from './LateWindows';
import { LayerManager } from './LayerManager';
import { PopPanelMgr } from './PopPanelMgr';
import type { ViewManagerImpl } from './ViewManagerImpl';
import { WindowEffects } from './WindowEffects';

export enum FullScreenDialogType {
  None = 0,
  /** The main layer fades out. */
  Alpha = 1,
  /** The main layer is not drawn. */
  DisAble = 2,
}

type Target = WindowClass | BaseEuiView;

const nameOf = (target: Target): string => registry.nameOf(target);
const classOf = (name: string): WindowClass => registry.find(name) as unknown as WindowClass;
const levelOf = (view: object): number => (view.constructor as WindowClass).VIEW_LAYER_LEVEL || 2;
/** Whether a window covers everything below it. */
export const fills = (view: BaseEuiView): boolean => {
  const { IS_FULL, IS_FULL_DISABLE } = view.constructor as WindowClass;
  return IS_FULL || IS_FULL_DISABLE || !!view.mCommonWindowBg?.fillsWindow;
};
const animates = (type: WindowClass): boolean => !type.IS_FULL && type.VIEW_POP_ANIMATION_SHOW;

/** Opens, arranges and closes windows by class. Each class has at most one window. */
export class ViewManager extends BaseClass {
  private _views = new Map<string, BaseEuiView>();
  private _openViews = new Set<string>();
  private _viewCode = new Map<number, string>();
  /** Names of the open windows, oldest first. */
  private _opens: string[] = [];
  private readonly effects = new WindowEffects();
  /** Windows whose resources are still loading, with the newest arguments. */
  private loading = new Map<BaseEuiView, readonly unknown[]>();
  /** Windows that are complete except for their pictures. */
  private readonly late = new LateWindows();
  /** Offers that open by themselves and are not visible yet. */
  private readonly offers = new WeakSet<BaseEuiView>();
  /** Windows in their closing animation → function that finishes it immediately. */
  private readonly closing = new Map<BaseEuiView, () => void>();
  private readonly shownWith = new WeakMap<BaseEuiView, readonly unknown[]>();
  private isJumping = false;
  private viewQueue: { cls: WindowClass; param: unknown[]; isDue?: () => boolean }[] = [];
  private curQueueView = '';
  private readonly cloud = new CloudTransition();
  mViewImpl: ViewManagerImpl | undefined;

  clear(): void {
    this.closeAll();
    PopPanelMgr.ins().Reset();
  }

  /** Removes a destroyed window from the records. */
  destroy(hashCode: number): void {
    const name = this._viewCode.get(hashCode);
    if (name === undefined) return;
    this._viewCode.delete(hashCode);
    if (this._views.get(name)?.hashCode === hashCode) this._views.delete(name);
  }

  static viewOpenCheck(type: WindowClass | null | undefined, args: readonly unknown[]): boolean {
    return !!type && (!type.openCheck || type.openCheck(...args));
  }

  /** Shows a page of a window, and opens the window if necessary. */
  openIndex(type: WindowClass, index: number): void {
    const view = this.getView(type);
    if (this.isShow(type) && view?.isInit()) view.SetTableIndex(index);
    else this.open(type, index);
  }

  // ---- open

  /** Opens a window, or brings it to the front with new arguments. Returns undefined if its `openCheck` refuses. */
  open<T extends BaseEuiView = BaseEuiView>(
    type: (new () => T) | WindowClass | null | undefined,
    ...args: ArgumentsOf<T>
  ): T | null {
    const cls = type as unknown as WindowClass;
    if (!ViewManager.viewOpenCheck(cls, args)) return null;
    if (this.isJumping) this.uncover(cls);
    const view = this.openEasy(cls, args);
    if (cls.LAYER_LEVEL === LayerManager.UI_Main_Up) this.closeEach(({ IS_MENU }) => IS_MENU);
    // Some windows have nothing to show and close immediately.
    const stays = view && this.isShow(view);
    if (stays) {
      this.mViewImpl?.OnOpenView(view);
      this.effects.apply(cls, view);
    }
    this.checkFullScreenDialog();
    if (!view || !this.isArriving(view)) dispatch(MessageDef.ANY_VIEW_OPEN, cls);
    return stays ? (view as unknown as T) : null;
  }

  /** Opens a window in the place of another one, below everything that was opened above it. */
  replace(old: BaseEuiView | null | undefined, type: WindowClass): BaseEuiView | null {
    const at = old ? this._opens.indexOf(nameOf(old)) : -1;
    const index = old?.parent?.getChildIndex(old) ?? -1;
    if (old) this.close(old);
    const view = this.open(type);
    if (!view?.parent || at < 0 || index < 0) return view;
    this._opens.splice(at, 0, ...this._opens.splice(this._opens.indexOf(nameOf(type)), 1));
    view.parent.addChildAt(view, index);
    this.checkFullScreenDialog();
    return view;
  }

  /** Opens a window without its `openCheck` and without side effects on the rest of the game. */
  openEasy(type: WindowClass | null, args: readonly unknown[] | null = null): BaseEuiView | undefined {
    if (!type) {
      console.log('open nameorclass is null');
      return undefined;
    }
    const name = nameOf(type);
    // A window in its closing animation has lost its listeners, so finish closing it and create a new one.
    this.closing.get(this._views.get(name)!)?.();
    const given = args ?? BaseView.EMPTY;
    this.makeWay(name, given);
    const view = this._views.get(name) ?? this.create(type, name);
    const layer = view.GetLayerLevel() ?? type.LAYER_LEVEL;
    if (!layer) {
      console.error('没有设置层级', name);
      return undefined;
    }
    if (!this._opens.includes(name)) this._opens.push(name);
    if (PopPanelMgr.ins().isOpeningOffer) this.offers.add(view);
    if (this.loading.has(view)) this.loading.set(view, given);
    else if (view.isInit()) {
      const isNew = !view.parent;
      this.AddTo(layer, view);
      this.show(type, view, given, isNew);
    } else this.openFresh(type, view, layer, given);
    this._openViews.add(name);
    this.shownWith.set(view, given);
    return view;
  }

  /** An open window that cannot take new arguments is closed, so that it opens again with them. */
  private makeWay(name: string, args: readonly unknown[]): void {
    const view = this._views.get(name);
    if (!view || !this.isShow(view) || this.loading.has(view) || view.canResume()) return;
    const before = this.shownWith.get(view) ?? [];
    if (!args.length || (args.length === before.length && args.every((arg, i) => arg === before[i]))) return;
    this.closeEasy(name);
    this.closing.get(view)?.();
  }

  private show(type: WindowClass, view: BaseEuiView, args: readonly unknown[], isNew = true): void {
    // `OnOpen` may place things by the size of the window, but the first layout comes only with the next frame.
    const { parent } = view;
    if (parent && Number.isNaN(view.layoutHeight)) view.setLayoutSize(parent.width, parent.height);
    view.DoOpen(args);
    if (!this.isShow(view) || this.late.has(view)) return;
    const appearLate = () => {
      this.appear(type, view);
      this.arrived(view);
    };
    const isLate = isNew && type.WAITS_FOR_PICTURES && this.late.add(view, appearLate);
    if (!isLate) this.appear(type, view);
  }

  private appear(type: WindowClass, view: BaseEuiView): void {
    view.setVisible(true);
    view.stage?.touches.windowOpened(view);
    if (this.offers.delete(view)) view.stage?.touches.changedByItself(view);
    if (animates(type)) view.doShowTween(view.doShowCallback);
    darkAgain(view);
  }

  private create(type: WindowClass, name: string): BaseEuiView {
    const view = new type();
    this._views.set(name, view);
    this._viewCode.set(view.hashCode, name);
    return view;
  }

  private openFresh(type: WindowClass, view: BaseEuiView, layer: Container, args: readonly unknown[]): void {
    this.loading.set(view, args);
    let wanted = true;
    let isAsync = false;
    view.loadResource(
      () => {
        // The window may have been closed while its resources were loading.
        wanted = this.loading.has(view);
        if (!wanted) return;
        this.AddTo(layer, view);
        view.setVisible(false);
      },
      () => {
        if (!wanted) return;
        const newest = this.loading.get(view)!;
        this.loading.delete(view);
        let built = false;
        guard(() => {
          view.DoInit();
          view.initData();
          built = true;
        });
        if (built) this.show(type, view, newest);
        else this.close(view);
        if (isAsync) this.arrived(view);
      },
    );
    isAsync = true;
  }

  /** The window is visible at last: only now hide what it covers, and announce it. */
  private arrived(view: BaseEuiView): void {
    if (!this.isShow(view) || this.isArriving(view)) return;
    this.mViewImpl?.OnOpenView(view);
    this.checkFullScreenDialog();
    dispatch(MessageDef.ANY_VIEW_OPEN, view.constructor as WindowClass);
  }

  private isArriving(view: BaseEuiView): boolean {
    return this.loading.has(view) || this.late.has(view);
  }

  /** Adds a window to a layer, above windows of its own level and below those of higher levels. */
  AddTo(layer: Container, view: BaseEuiView): void {
    const level = levelOf(view);
    const others = layer.children.filter((child) => child !== view);
    let index = others.length;
    while (index > 0 && levelOf(others[index - 1]) > level) index--;
    layer.addChildAt(view, index);
  }

  // ---- close

  close(target: Target): void {
    const name = nameOf(target);
    // Ignore a window that was already closed and replaced by a newer one of its class.
    const isGone = target instanceof BaseView && this._views.has(name) && this._views.get(name) !== target;
    const view = isGone ? null : this.closeEasy(name);
    if (view) this.mViewImpl?.OnCloseOneView();
    this.checkFullScreenDialog();
    dispatch(MessageDef.ANY_VIEW_CLOSE, target);
  }

  closeEasy(name: string): BaseEuiView | null {
    const at = this._opens.indexOf(name);
    if (at < 0) return null;
    this._opens.splice(at, 1);
    this.effects.undo(name);
    const view = this._views.get(name);
    if (!view) return null;
    const unseen = this.loading.delete(view) || this.late.remove(view);
    const finish = () => {
      if (!this.closing.delete(view)) return;
      view.touchChildren = true;
      view.stage?.touches.windowClosed(view);
      view.removeFromParent();
      view.destoryView();
      this.OpenQueueNextView(name);
    };
    this.closing.set(view, finish);
    // The window stays visible during the closing animation. A second tap must not buy again.
    view.touchChildren = false;
    guard(() => view.DoClose());
    // Start the next pop-up, even if this window never became visible.
    PopPanelMgr.ins().DoNext(name);
    // The window may have reopened itself in `DoClose`; then this instance is already removed.
    if (!this.closing.has(view)) return view;
    if (!unseen && animates(classOf(name))) view.doCloseTween(finish);
    else finish();
    return view;
  }

  closeAll(): void {
    for (const name of [...this._opens].reverse()) this.closeEasy(name);
    if (this._opens.length) console.error(this._opens.length, ' => close all error !!!');
    this.mViewImpl?.OnCloseAll();
  }

  closeAllPopUp(): void {
    for (const name of [...this._opens].reverse())
      if (classOf(name).LAYER_LEVEL === LayerManager.UI_Popup) this.close(classOf(name));
  }

  /** Closes all open windows whose class passes the test. */
  closeEach(test: (type: WindowClass) => boolean): void {
    for (const type of [...this._opens].reverse().map(classOf)) if (test(type)) this.close(type);
  }

  /** Whether both windows are open and the first one was opened later. */
  isAbove(upper: Target, lower: Target): boolean {
    const at = this._opens.indexOf(nameOf(lower));
    return at >= 0 && this._opens.indexOf(nameOf(upper)) > at;
  }

  /** Whether a visible window lies above this one. Windows in `except` do not count. */
  isCovered(view: BaseEuiView, except: readonly string[] = []): boolean {
    const { parent } = view;
    const above = parent?.children.slice(parent.getChildIndex(view) + 1) ?? [];
    const covers = (other: DisplayObject): boolean =>
      other instanceof BaseView && other.visible && !this.isClosing(other) && !except.includes(registry.nameOf(other));
    return above.some(covers);
  }

  /** Runs a jump. If a window that it opens is already open, the pop-ups above it close. */
  jump(run: () => unknown): void {
    this.isJumping = true;
    guard(run);
    this.isJumping = false;
  }

  /** Closes the pop-ups above a window. Otherwise they would be below it when it comes to the front, and reappear after it closes. */
  uncover(target: Target): void {
    const at = this._opens.indexOf(nameOf(target));
    const above = at < 0 ? [] : this._opens.slice(at + 1).map(classOf);
    if (above.some((type) => type.IS_FULL || type.IS_FULL_DISABLE)) return;
    for (const type of above.reverse()) if (type.LAYER_LEVEL === LayerManager.UI_Popup) this.close(type);
  }

  // ---- hiding what a full-screen window covers

  haveFullScreenDialog(): FullScreenDialogType {
    let state = FullScreenDialogType.None;
    for (const name of this._opens) {
      const type = classOf(name);
      const view = this._views.get(name);
      if (type.LAYER_LEVEL === LayerManager.UI_Main || !view || this.isArriving(view)) continue;
      if (type.IS_FULL_DISABLE && !type.IS_FULL) state = FullScreenDialogType.DisAble;
      else if (fills(view)) state = Math.max(state, FullScreenDialogType.Alpha);
    }
    return state;
  }

  checkFullScreenDialog(): void {
    const state = this.haveFullScreenDialog();
    if (state === FullScreenDialogType.None) this.showMainUI();
    else if (state === FullScreenDialogType.Alpha) this.hideMainUI();
    else this.hideMainUIDisAble();
    let covered = false;
    for (const child of [...LayerManager.UI_Popup.children].reverse()) {
      if (!(child instanceof BaseView) || this.isClosing(child)) continue;
      const isArriving = this.isArriving(child as BaseEuiView);
      child.visible = !covered && !isArriving;
      const type = child.constructor as WindowClass;
      covered ||= !isArriving && (type.IS_FULL || type.IS_FULL_DISABLE);
    }
    this.coverPopups(false);
  }

  /** Hides everything below a full-screen window once its opening animation has finished. */
  private coverPopups(grown = true): void {
    let covered = false;
    for (const child of [...LayerManager.UI_Popup.children].reverse()) {
      if (!(child instanceof BaseView) || this.isClosing(child)) continue;
      if (grown || !covered) child.covered = covered;
      covered ||= child.visible && fills(child as BaseEuiView);
    }
  }

  hideMainUI(): Tween {
    return Tween.get(LayerManager.UI_Main, { override: true })
      .to({ alpha: 0 }, 300, Ease.linear)
      .set({ covered: true })
      .call(this.coverPopups, this);
  }

  hideMainUIDisAble(): void {
    this.hideMainUI().set({ visible: false });
  }

  showMainUI(): void {
    Tween.removeTweens(LayerManager.UI_Main);
    Object.assign(LayerManager.UI_Main, { alpha: 1, visible: true, covered: false });
  }

  // ---- queries

  getView<T extends BaseEuiView = BaseEuiView>(type: (new () => T) | WindowClass): T | undefined {
    return this._views.get(nameOf(type as unknown as WindowClass)) as T | undefined;
  }

  isShow(target: Target | (new () => BaseEuiView)): boolean {
    return this._opens.includes(nameOf(target as Target));
  }

  /** Whether a window is in its closing animation. */
  isClosing(view: DisplayObject): boolean {
    return this.closing.has(view as BaseEuiView);
  }

  currOpenNum(): number {
    return this._opens.length;
  }

  currOpenNumByLayer(): number {
    return this._opens.filter((name) => classOf(name).LAYER_LEVEL === LayerManager.UI_Popup).length;
  }

  isNeedFlash(view: BaseView): boolean {
    return !!(view.constructor as WindowClass).VIEW_FLASH_TURN && !this._openViews.has(registry.nameOf(view));
  }

  recordOpenView(view: BaseView): void {
    this._openViews.add(registry.nameOf(view));
  }

  // ---- guides, clouds and queued windows

  Guide(index: number, arg: unknown = null): void {
    this._GotoView(index, arg);
  }

  _GotoView = showGuideTip;

  /** Covers the screen with clouds, then runs the callback. */
  showCloud(callback?: () => void, owner?: unknown): void {
    this.cloud.show(() => callback?.call(owner));
  }

  hideCloud(callback?: () => void, owner?: unknown): void {
    this.cloud.hide(() => callback?.call(owner));
  }

  /** Opens the window after all windows queued before it have closed. A window without parameters waits only once. */
  AddQueueOpen(cls: WindowClass, ...param: unknown[]): void {
    if (!param.length && this.viewQueue.some((waiting) => waiting.cls === cls)) return;
    this.viewQueue.push({ cls, param });
    if (!this.curQueueView) this.OpenQueueNextView('');
  }

  /** Like `AddQueueOpen`, for offers that may be bought or expire while they wait. They open only if `isDue` is still true. */
  queueOffer(isDue: () => boolean, cls: WindowClass, ...param: unknown[]): void {
    this.viewQueue.push({ cls, param, isDue });
    if (!this.curQueueView) this.OpenQueueNextView('');
  }

  /** Whether a window of the queue is open. */
  get isShowingQueue(): boolean {
    return !!this.curQueueView;
  }

  /** Whether an open window is still hidden, because its resources or pictures are loading. */
  get isOpening(): boolean {
    return this.loading.size > 0 || this.late.size > 0;
  }

  /** Whether another window appears as soon as this one has closed: the next one of the queue, or one that is still hidden. */
  isFollowed(view: BaseEuiView): boolean {
    return this.isOpening || (this.viewQueue.length > 0 && this.curQueueView === nameOf(view));
  }

  OpenQueueNextView(name: string): void {
    if (this.curQueueView !== name) return;
    this.curQueueView = '';
    while (!this.curQueueView && this.viewQueue.length) {
      const { cls, param, isDue } = this.viewQueue.shift()!;
      if (isDue?.() === false) continue;
      const open = () => this.open(cls, ...param);
      if (isDue ? PopPanelMgr.ins().openOffer(open) : open()) this.curQueueView = nameOf(cls);
    }
  }
}
