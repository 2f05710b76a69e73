import { type Container, type DisplayObject, Event, frame, type Group, guard, type Point } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { ResourceUtils } from '../resources/ResourceUtils';
import { StageUtils } from '../stage/StageUtils';
import { getLocalToGlobal } from '../util/objects';
import { BaseView, type ViewClass, type ViewOwner } from './BaseView';
import { keepDark } from './heldGround';
import { LayerManager } from './LayerManager';
import { fadeOut, isPopping, popIn, popOut } from './popMovement';

/** Common frame of a window, with title, tabs, help button and close button. */
export interface WindowFrame {
  readonly isAdded: boolean;
  /** The window covers the whole screen. */
  readonly fillsWindow: boolean;
  OnAdded(window: BaseEuiView): void;
  OnRemoved(): void;
  OnDestroy(): void;
  SetTabIndex(index: number): void;
  GetViewStackElementByIndex(index: number): BaseView | null;
}

/** Static settings of a window class, read by the view manager. */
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
  IS_MENU: boolean;
  WAITS_FOR_PICTURES: boolean;
  openCheck(...args: unknown[]): boolean;
}

// @ts-expect-error `OnOpen` is protected, but its parameter types are needed here.
type OpeningOf<View extends BaseEuiView> = Parameters<View['OnOpen']>;

/** Arguments that a window is opened with; any if the class is unknown. */
export type ArgumentsOf<View> = View extends BaseEuiView ? OpeningOf<View> : unknown[];

/** Interval in ms at which a window beside a button checks whether the button has moved. */
const FOLLOWS = 200;

/** Base of every window. The view manager opens and closes windows by class. */
export class BaseEuiView extends BaseView implements ViewOwner {
  /** The layer that contains the window. */
  static LAYER_LEVEL: Group | null = LayerManager.UI_Popup;
  /** Order among the windows of a layer; null means 2. */
  static VIEW_LAYER_LEVEL: number | null = null;
  /** Prevents gift pack offers from popping up while the window is open. */
  static BLOCK_POPUPPACKAGE = false;
  /** The window covers the whole screen, so nothing below it is drawn. */
  static IS_FULL = false;
  static IS_FULL_DISABLE = false;
  static VIEW_POP_ANIMATION_SHOW = true;
  static BLOCK_MARQUEE = false;
  /** The window requires a guild. It closes when the player leaves his guild. */
  static NEEDS_GUILD = false;
  /** The window is a small menu beside a button. It closes when a question about new equipment opens below it. */
  static IS_MENU = false;
  /** The window appears when its pictures have arrived. For windows with a landscape, which would jump in behind the figures. */
  static WAITS_FOR_PICTURES = false;

  /** Return false to refuse the opening, usually after a message to the player. */
  static openCheck(..._args: unknown[]): boolean {
    return true;
  }

  /** The object that is scaled by the opening and closing animations. */
  protected popAniTarget: Container | null = this;
  /** Resources to load before the window opens. */
  protected _resources: string[] | null = null;
  private _isInit = false;
  private readonly ends: (() => void)[] = [];
  #place: (() => void) | undefined;
  /** The button beside which the window is placed, and its last position. */
  #button: { button: DisplayObject; at: Point } | undefined;
  /** Makes a window that has faded visible again, for its next use. */
  #unfade: (() => void) | undefined;
  private mRefBaseView: Map<number, BaseView> | null = new Map();
  /** Keeps the closed window in memory for its next use. */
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

  isShow(): boolean {
    return GameModules.ViewManager.isShow(this);
  }

  /** Selects the first page. A window that starts on another page calls `OnAdded` in its `OnOpen`. */
  protected override opened(): void {
    const frame = this.mCommonWindowBg;
    if (frame && !frame.isAdded) frame.OnAdded(this);
  }

  override DoClose(): void {
    this.mCommonWindowBg?.OnRemoved();
    super.DoClose();
    for (const end of this.ends.splice(0)) guard(end);
  }

  /** Runs `end` once when the window closes for any reason. */
  onceClosed(end: () => void): void {
    this.ends.push(end);
  }

  /**
   * Runs `place` now, and again whenever the window has changed its size. For places that depend on this size or on a control of another
   * window. Only the last `place` counts. A button that moves while the window is open, because others appear, is passed as `button`.
   */
  protected atEachSize(place: () => void, button?: DisplayObject): void {
    this.#place = place;
    place();
    if (button) {
      this.#button = { button, at: getLocalToGlobal(button) };
      this.AddTimer(FOLLOWS, 0, this.followButton);
    }
    this.AddEvent(Event.RESIZE, () => frame.afterRender(this.placeAgain, this), this, this);
  }

  private followButton(): void {
    const { button, at } = this.#button!;
    const now = getLocalToGlobal(button);
    if (!button.visible || (now.x === at.x && now.y === at.y)) return;
    this.#button!.at = now;
    this.placeAgain();
  }

  private placeAgain(): void {
    if (!this.m_IsOpen) return;
    // The opening animation has changed places and sizes.
    if (this.popAniTarget && isPopping(this.popAniTarget)) frame.afterRender(this.placeAgain, this);
    else this.#place?.();
  }

  DoInit(): void {
    this._isInit = true;
    this.initUI();
  }

  /** Creates the parts that exist for the window's whole lifetime. */
  protected initUI(): void {}

  initData(): void {}

  override destoryView(): void {
    this.#unfade?.();
    this.#unfade = undefined;
    if (this.mRemoveNotDestroyView) return;
    super.destoryView();
    GameModules.ViewManager.destroy(this.hashCode);
    this.mCommonWindowBg?.OnDestroy();
    const nested = this.mRefBaseView;
    this.mRefBaseView = null;
    for (const view of nested?.values() ?? []) view.destoryView();
  }

  /** Loads the window's resources, then runs both steps. */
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
    if (!target) {
      callback?.call(this);
      return;
    }
    popOut(target).call(() => callback?.call(this));
    // The dark ground disappears together with the frame, but not between two windows that follow each other.
    if (target !== this) this.#unfade = fadeOut(this);
    keepDark(this, () => GameModules.ViewManager.isFollowed(this));
  }
}

BaseView.windowClass = BaseEuiView;
LayerManager.windowClass = BaseEuiView;

/** Decorator: sets the help page of a window class. */
export const WindowHelpId =
  (id: number) =>
  (type: abstract new () => BaseView): void => {
    Object.defineProperty(type.prototype, 'mWindowHelpId', { value: id, writable: true, configurable: true });
  };
