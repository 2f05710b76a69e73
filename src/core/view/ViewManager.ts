import { type Container, type DisplayObject, Ease, guard, Tween } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { BaseClass } from '../modules/BaseClass';
import { registry } from '../modules/registry';
import type { ArgumentsOf, BaseEuiView, WindowClass } from './BaseEuiView';
import { BaseView } from './BaseView';
import { CloudTransition } from './CloudTransition';
import { showGuideTip } from './guideTips';
import { LayerManager } from './LayerManager';
import { PopPanelMgr } from './PopPanelMgr';
import type { ViewManagerImpl } from './ViewManagerImpl';
import { WindowEffects } from './WindowEffects';

export enum FullScreenDialogType {
  None = 0,
  /** The main layer fades out. */
  Alpha = 1,
  /** And is not drawn any more. */
  DisAble = 2,
}

type Target = WindowClass | BaseEuiView;

const nameOf = (target: Target): string => registry.nameOf(target);
const classOf = (name: string): WindowClass => registry.find(name) as unknown as WindowClass;
const levelOf = (view: object): number => (view.constructor as WindowClass).VIEW_LAYER_LEVEL || 2;
/** Whether nothing below a window can be seen. */
const fills = (view: BaseEuiView): boolean => {
  const { IS_FULL, IS_FULL_DISABLE } = view.constructor as WindowClass;
  return IS_FULL || IS_FULL_DISABLE || !!view.mCommonWindowBg?.fillsWindow;
};
const animates = (type: WindowClass): boolean => !type.IS_FULL && type.VIEW_POP_ANIMATION_SHOW;

/** Opens, layers and closes windows by their classes. There is one window of a class at a time. */
export class ViewManager extends BaseClass {
  private _views = new Map<string, BaseEuiView>();
  private _openViews = new Set<string>();
  private _viewCode = new Map<number, string>();
  /** Open windows; the last one was opened last. */
  private _opens: string[] = [];
  private readonly effects = new WindowEffects();
  /** Windows whose resources are still loading, with the newest arguments. */
  private loading = new Map<BaseEuiView, readonly unknown[]>();
  /** Windows that are going, and what ends it. */
  private readonly closing = new Map<BaseEuiView, () => void>();
  private readonly shownWith = new WeakMap<BaseEuiView, readonly unknown[]>();
  private viewQueue: { cls: WindowClass; param: unknown[] }[] = [];
  private curQueueView = '';
  private readonly cloud = new CloudTransition();
  mViewImpl: ViewManagerImpl | undefined;

  clear(): void {
    this.closeAll();
    PopPanelMgr.ins().Reset();
  }

  /** Forgets a window that is gone. */
  destroy(hashCode: number): void {
    const name = this._viewCode.get(hashCode);
    if (name === undefined) return;
    this._viewCode.delete(hashCode);
    if (this._views.get(name)?.hashCode === hashCode) this._views.delete(name);
  }

  static viewOpenCheck(type: WindowClass | null | undefined, args: readonly unknown[]): boolean {
    return !!type && (!type.openCheck || type.openCheck(...args));
  }

  /** Shows a page of a window, opening the window when it is not open. */
  openIndex(type: WindowClass, index: number): void {
    const view = this.getView(type);
    if (this.isShow(type) && view?.isInit()) view.SetTableIndex(index);
    else this.open(type, index);
  }

  // ---- open

  /** Opens a window, or brings it to the front with new arguments. Nothing when its class refuses. */
  open<T extends BaseEuiView = BaseEuiView>(
    type: (new () => T) | WindowClass | null | undefined,
    ...args: ArgumentsOf<T>
  ): T | null {
    const cls = type as unknown as WindowClass;
    if (!ViewManager.viewOpenCheck(cls, args)) return null;
    const view = this.openEasy(cls, args);
    // Some windows find nothing to show and close again at once.
    const stays = view && this.isShow(view);
    if (stays) {
      this.mViewImpl?.OnOpenView(view);
      this.effects.apply(cls, view);
    }
    this.checkFullScreenDialog();
    MessageCenter.ins().dispatch(MessageDef.ANY_VIEW_OPEN, cls);
    return stays ? (view as unknown as T) : null;
  }

  /** Opens without asking, and without the effects on the rest of the game. */
  openEasy(type: WindowClass | null, args: readonly unknown[] | null = null): BaseEuiView | undefined {
    if (!type) {
      console.log('open nameorclass is null');
      return undefined;
    }
    const name = nameOf(type);
    // One that is just closing has lost its listeners: it goes at once, and a new one takes its place.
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
    if (this.loading.has(view)) this.loading.set(view, given);
    else if (view.isInit()) {
      this.AddTo(layer, view);
      this.show(type, view, given);
    } else this.openFresh(type, view, layer, given);
    this._openViews.add(name);
    this.shownWith.set(view, given);
    return view;
  }

  /** What a window reads when it opens must not get lost because it is there already: the one that is shown ends. */
  private makeWay(name: string, args: readonly unknown[]): void {
    const view = this._views.get(name);
    if (!view || !this.isShow(view) || this.loading.has(view) || view.canResume()) return;
    const before = this.shownWith.get(view) ?? [];
    if (!args.length || (args.length === before.length && args.every((arg, i) => arg === before[i]))) return;
    this.closeEasy(name);
    this.closing.get(view)?.();
  }

  private show(type: WindowClass, view: BaseEuiView, args: readonly unknown[]): void {
    view.DoOpen(args);
    if (!this.isShow(view)) return;
    view.setVisible(true);
    if (animates(type)) view.doShowTween(view.doShowCallback);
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
    let late = false;
    view.loadResource(
      () => {
        // It may have been closed while its resources were on their way.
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
        if (late) this.arrived(view);
      },
    );
    late = true;
  }

  /** Only now does a window that had to load something cover what lies below it. */
  private arrived(view: BaseEuiView): void {
    if (!this.isShow(view)) return;
    this.mViewImpl?.OnOpenView(view);
    this.checkFullScreenDialog();
  }

  /** Puts a window above all others of its level and below those of higher ones. */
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
    // One that has gone already must not take along the one that has come in its place.
    const isGone = target instanceof BaseView && this._views.has(name) && this._views.get(name) !== target;
    const view = isGone ? null : this.closeEasy(name);
    if (view) this.mViewImpl?.OnCloseOneView();
    this.checkFullScreenDialog();
    MessageCenter.ins().dispatch(MessageDef.ANY_VIEW_CLOSE, target);
  }

  closeEasy(name: string): BaseEuiView | null {
    const at = this._opens.indexOf(name);
    if (at < 0) return null;
    this._opens.splice(at, 1);
    this.effects.undo(name);
    const view = this._views.get(name);
    if (!view) return null;
    const unseen = this.loading.delete(view);
    const finish = () => {
      if (!this.closing.delete(view)) return;
      view.touchChildren = true;
      view.removeFromParent();
      view.destoryView();
      this.OpenQueueNextView(name);
    };
    this.closing.set(view, finish);
    // It is still seen for a moment, but a second tap must not buy twice.
    view.touchChildren = false;
    guard(() => view.DoClose());
    // Also for one that has never been seen: the next one has its turn.
    PopPanelMgr.ins().DoNext(name);
    // As it closes, a window may open itself anew; then this one has gone already.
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

  /** Closes all windows of a kind, whichever are open. */
  closeEach(test: (type: WindowClass) => boolean): void {
    for (const type of [...this._opens].reverse().map(classOf)) if (test(type)) this.close(type);
  }

  /** Closes the popups right over a window. Else they would stay below when it comes to the front, and be seen again after it. */
  uncover(target: Target): void {
    const at = this._opens.indexOf(nameOf(target));
    const above = at < 0 ? [] : this._opens.slice(at + 1).map(classOf);
    if (above.some((type) => type.IS_FULL || type.IS_FULL_DISABLE)) return;
    for (const type of above.reverse()) if (type.LAYER_LEVEL === LayerManager.UI_Popup) this.close(type);
  }

  // ---- what lies below a full-screen window

  haveFullScreenDialog(): FullScreenDialogType {
    let state = FullScreenDialogType.None;
    for (const name of this._opens) {
      const type = classOf(name);
      const view = this._views.get(name);
      if (type.LAYER_LEVEL === LayerManager.UI_Main || !view || this.loading.has(view)) continue;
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
      child.visible = !covered && !this.loading.has(child as BaseEuiView);
      const type = child.constructor as WindowClass;
      covered ||= type.IS_FULL || type.IS_FULL_DISABLE;
    }
    this.coverPopups(false);
  }

  /** What lies below a window that fills the screen rests, as soon as that one has grown to its size. */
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

  // ---- questions

  getView<T extends BaseEuiView = BaseEuiView>(type: (new () => T) | WindowClass): T | undefined {
    return this._views.get(nameOf(type as unknown as WindowClass)) as T | undefined;
  }

  isShow(target: Target | (new () => BaseEuiView)): boolean {
    return this._opens.includes(nameOf(target as Target));
  }

  /** Whether it is only still seen. */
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

  // ---- guides, clouds and the queue

  Guide(index: number, arg: unknown = null): void {
    this._GotoView(index, arg);
  }

  _GotoView = showGuideTip;

  /** Covers the screen with clouds, then calls back. */
  showCloud(callback?: () => void, owner?: unknown): void {
    this.cloud.show(() => callback?.call(owner));
  }

  hideCloud(callback?: () => void, owner?: unknown): void {
    this.cloud.hide(() => callback?.call(owner));
  }

  /** Opens the window when those queued before it have closed. */
  AddQueueOpen(cls: WindowClass, ...param: unknown[]): void {
    this.viewQueue.push({ cls, param });
    if (!this.curQueueView) this.OpenQueueNextView('');
  }

  OpenQueueNextView(name: string): void {
    if (this.curQueueView !== name) return;
    this.curQueueView = '';
    while (!this.curQueueView && this.viewQueue.length) {
      const { cls, param } = this.viewQueue.shift()!;
      if (this.open(cls, ...param)) this.curQueueView = nameOf(cls);
    }
  }
}
