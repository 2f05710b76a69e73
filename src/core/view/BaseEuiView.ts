import { type Container, type Group, guard } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { ResourceUtils } from '../resources/ResourceUtils';
import { StageUtils } from '../stage/StageUtils';
import { BaseView, type ViewClass, type ViewOwner } from './BaseView';
import { LayerManager } from './LayerManager';
import { popIn, popOut } from './popMovement';

/** The common frame of a window: title, tabs, help and close. */
export interface WindowFrame {
  readonly isAdded: boolean;
  /** Nothing below the window can be seen. */
  readonly fillsWindow: boolean;
  OnAdded(window: BaseEuiView): void;
  OnRemoved(): void;
  OnDestroy(): void;
  SetTabIndex(index: number): void;
  GetViewStackElementByIndex(index: number): BaseView | null;
}

/** How a window behaves; the view manager reads it from the class. */
export interface WindowClass extends ViewClass {
  new (): BaseEuiView;
  LAYER_LEVEL: Group | null;
  VIEW_LAYER_LEVEL: number | null;
  BLOCK_POPUPPACKAGE: boolean;
  IS_FULL: boolean;
  IS_FULL_DISABLE: boolean;
  VIEW_POP_ANIMATION_SHOW: boolean;
  BLOCK_MARQUEE: boolean;
  NEEDS_GUILD: boolean;
  openCheck(...args: unknown[]): boolean;
}

// @ts-expect-error Only the view manager calls OnOpen; what it takes is no secret.
type OpeningOf<View extends BaseEuiView> = Parameters<View['OnOpen']>;

/** What a window is opened with. Of one that is not built yet, anything. */
export type ArgumentsOf<View> = View extends BaseEuiView ? OpeningOf<View> : unknown[];

/** The base of every window that the view manager opens and closes by its class. */
export class BaseEuiView extends BaseView implements ViewOwner {
  /** The layer that receives the window. */
  static LAYER_LEVEL: Group | null = LayerManager.UI_Popup;
  /** The order among the windows of a layer; 2 when nothing is said. */
  static VIEW_LAYER_LEVEL: number | null = null;
  /** No gift packs pop up while the window is open. */
  static BLOCK_POPUPPACKAGE = false;
  /** Covers the whole screen: what lies below is not drawn. */
  static IS_FULL = false;
  static IS_FULL_DISABLE = false;
  static VIEW_POP_ANIMATION_SHOW = true;
  static BLOCK_MARQUEE = false;
  /** Makes no sense without the player's guild, and closes when he leaves it. */
  static NEEDS_GUILD = false;

  /** Refuses the opening by answering false, mostly after a tip. */
  static openCheck(..._args: unknown[]): boolean {
    return true;
  }

  /** What grows and shrinks when the window opens and closes. */
  protected popAniTarget: Container | null = this;
  /** Resources that must be there before the window shows. */
  protected _resources: string[] | null = null;
  private _isInit = false;
  private readonly ends: (() => void)[] = [];
  private mRefBaseView: Map<number, BaseView> | null = new Map();
  /** The window stays when it closes, and is used again. */
  mRemoveNotDestroyView = false;
  declare mCommonWindowBg: WindowFrame | undefined;
  declare mWindowHelpId: number | undefined;

  constructor() {
    super();
    this.mIsAutoSkin = false;
    this.SetFullType();
  }

  SetFullType(): void {
    this.percentWidth = this.percentHeight = 100;
  }

  isInit(): boolean {
    return this._isInit;
  }

  /** Whether it takes new arguments while it is shown. */
  canResume(): boolean {
    return this.OnResume !== BaseEuiView.prototype.OnResume;
  }

  isShow(): boolean {
    return GameModules.ViewManager.isShow(this);
  }

  /** A window that begins on another page than the first calls `OnAdded` itself, in its `OnOpen`. */
  protected override opened(): void {
    const frame = this.mCommonWindowBg;
    if (frame && !frame.isAdded) frame.OnAdded(this);
  }

  override DoClose(): void {
    this.mCommonWindowBg?.OnRemoved();
    super.DoClose();
    for (const end of this.ends.splice(0)) guard(end);
  }

  /** Runs `end` once when the window closes, whatever closes it. */
  onceClosed(end: () => void): void {
    this.ends.push(end);
  }

  DoInit(): void {
    this._isInit = true;
    this.initUI();
  }

  /** Builds what stays the same for the window's whole life. */
  protected initUI(): void {}

  initData(): void {}

  override destoryView(): void {
    if (this.mRemoveNotDestroyView) return;
    super.destoryView();
    GameModules.ViewManager.destroy(this.hashCode);
    this.mCommonWindowBg?.OnDestroy();
    const nested = this.mRefBaseView;
    this.mRefBaseView = null;
    for (const view of nested?.values() ?? []) view.destoryView();
  }

  /** Loads what the window needs, then runs both steps. */
  loadResource(beforeOpen: () => void, open: () => void): void {
    const both = () => {
      beforeOpen();
      open();
    };
    if (this._resources?.length) ResourceUtils.ins().loadResource(this._resources, [], both, null, this);
    else both();
  }

  setVisible(flag: boolean): void {
    this.visible = flag;
  }

  GetLayerLevel(): Group | null {
    return null;
  }

  SetTableIndex(index: number): void {
    this.mCommonWindowBg?.SetTabIndex(index);
  }

  getSubViewByIndex(index: number): BaseView | null {
    return this.mCommonWindowBg?.GetViewStackElementByIndex(index) ?? null;
  }

  CloseSelf(): void {
    GameModules.ViewManager.close(this);
  }

  RefBaseView(view: BaseView): void {
    this.mRefBaseView ??= new Map();
    view.mIsAutoSkin = null;
    this.mRefBaseView.set(view.hashCode, view);
  }

  UnRefBaseView(view: BaseView): void {
    if (!this.mRefBaseView) return;
    view.mIsAutoSkin = true;
    this.mRefBaseView.delete(view.hashCode);
    view.CheckUnrefSkin();
  }

  OnFullScreenResize(): void {
    const { StageUtils: stage } = GameModules;
    this.width = stage.GetWidth();
    this.height = stage.GetHeight();
    this.x = this.parent ? (StageUtils.WIDTH - this.width) >> 1 : 0;
    this.y = this.parent ? (StageUtils.HEIGHT - this.height) >> 1 : 0;
  }

  doShowCallback(): void {}
  doCloseCallback(): void {}

  doShowTween(callback?: (this: unknown) => void): void {
    const target = this.popAniTarget;
    if (target) popIn(target).call(() => callback?.call(this));
  }

  doCloseTween(callback?: (this: unknown) => void): void {
    const target = this.popAniTarget;
    if (target) popOut(target).call(() => callback?.call(this));
    else callback?.call(this);
  }
}

BaseView.windowClass = BaseEuiView;
LayerManager.windowClass = BaseEuiView;

/** Gives all windows of a class their help page. */
export const WindowHelpId =
  (id: number) =>
  (type: abstract new () => BaseView): void => {
    Object.defineProperty(type.prototype, 'mWindowHelpId', { value: id, writable: true, configurable: true });
  };
