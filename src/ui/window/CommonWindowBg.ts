import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { BaseView } from '../../core/view/BaseView';
import { LayerManager } from '../../core/view/LayerManager';
import {
  type Collection,
  CollectionEvent,
  Component,
  Container,
  type DisplayObject,
  DOUBLE_TAP,
  Event,
  frame,
  type HorizontalLayout,
  ItemTapEvent,
  parseMarkup,
  Scroller,
  TouchEvent,
  type ViewStack,
} from '../../engine';
import { type TabRecord, TabView } from './TabView';

type PageClass = (abstract new () => DisplayObject) & { openCheck?(): boolean; RedPointCheck?(): boolean };
type Page = DisplayObject &
  Partial<Pick<BaseView, 'DoOpen' | 'DoClose' | 'canResume'>> & {
    mWindowHelpId?: number;
    mWindowImageHelpId?: number;
    windowTitleIconName?: string;
    OnDestroy?(): void;
    CheckRedPoint?(): boolean;
  };
type Host = BaseEuiView &
  Pick<Page, 'mWindowImageHelpId' | 'windowTitleIconName'> & {
    OnOpenIndex?(index: number): boolean;
    /** Return true if the window shows the help itself. */
    OnHelp?(id: number): boolean;
  };

const LONG_TITLE = 6;
const SMALL = 0.8;
/** Number of tabs from which the captions need the space between them. */
const [MANY_TABS, NARROW_GAP] = [7, 3];
/** Height in px for which the skins of small windows limit their lists. */
const SHORT_SCREEN = 1280;
/** Height in px of the hint that a tap outside closes the window, and its largest distance from the lower edge. */
const HINT = { height: 40, bottom: 20 };

const show = Util.setIncludeInLayoutVisible;

/** The maximum heights of lists on a screen that is not tall. */
const limits = new WeakMap<Scroller, number>();

/** All scrollers that grow with their content up to a limit. */
const growingIn = (part: DisplayObject): Scroller[] => {
  if (part instanceof Scroller && part.maxHeight < SHORT_SCREEN) return [part];
  return part instanceof Container ? part.children.flatMap(growingIn) : [];
};

type Parts = Partial<Omit<CommonWindowBgSkin & CommonWindowPopupSkin, 'viewStack'>>;
export interface CommonWindowBg extends Parts {
  viewStack?: TabView | ViewStack;
}
/** Standard window frame: title, close and help buttons, tabs, and a background that closes the window on a tap. */
export class CommonWindowBg extends Component {
  static readonly COMMON_WINDOW_BG_TAB_CHANGE = 'COMMON_WINDOW_BG_TAB_CHANGE';
  /** Called before the frame closes the window. */
  mCallback: (() => void) | null = null;
  /** Maximum number of tabs at full size. */
  TabMaxCount = 4;
  private m_Title: string | undefined;
  private m_TabDatas: Collection | readonly unknown[] | null = null;
  private m_TabViewDatas: TabRecord[] = [];
  private m_CommonWindow: Host | null = null;
  private childrenTabData: readonly (readonly unknown[] | null | undefined)[] = [];
  private m_OldIndex = 0;
  private m_CurShowView: Page | undefined;
  private mHelpId: number | undefined;
  private staysOpen = false;
  private openedAt = 0;
  isAdded = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchEnabled = false;
    show(this.helpBtn, !!this.mHelpId);
    this.refreshTitle();
  }

  /** Registers itself as the frame of the window that contains it. */
  override onParentChanged(before: Container | null): void {
    super.onParentChanged(before);
    if (!this.parent) return;
    const window = this.parent;
    if (!(window instanceof BaseEuiView)) console.log('parent not baseeuiview ');
    else if (!window.mCommonWindowBg) window.mCommonWindowBg = this;
    else if (window.mCommonWindowBg !== this) console.log(`repeat add commonwindowbg => ${registry.nameOf(window)}`);
  }

  // ---- title

  get Title(): string {
    return this.m_Title ?? '';
  }

  /** Sets the title. "" hides it; undefined uses the title of the current page or the window. */
  set Title(text: string) {
    this.m_Title = text;
    this.refreshTitle();
  }

  refreshTitle(): void {
    this.writeTitle(this.Title);
  }

  updateTitle(): void {
    const page = this.GetCurViewStackElement();
    this.writeTitle(
      page?.windowTitleIconName ||
        (!this.m_Title && page?.name) ||
        this.m_CommonWindow?.windowTitleIconName ||
        this.Title,
    );
  }

  private writeTitle(text: string): void {
    show(this.titleGroup, !!text && this.m_Title !== '');
    if (!this.titleLabel) return;
    this.titleLabel.textFlow = parseMarkup(text);
    this.titleLabel.scaleX = this.titleLabel.scaleY = this.titleLabel.text.length >= LONG_TITLE ? SMALL : 1;
  }

  // ---- open and close

  /** Attaches to an opening window and selects a tab by index or view class. */
  OnAdded(
    window: BaseEuiView,
    index: number | PageClass = 0,
    tabArguments: readonly (readonly unknown[] | null)[] | null = null,
  ): void {
    const wanted = typeof index === 'number' ? index : this.FindElementIndexByClass(index);
    this.isAdded = true;
    this.openedAt = frame.now();
    this.m_CommonWindow = window as Host;
    this.childrenTabData = tabArguments ?? [];
    if (this.viewStack) this.viewStack.selectedIndex = this.selectable(wanted);
    this.m_OldIndex = this.GetSelectedIndex();
    this.showTabs();
    if (!this.fillsWindow) this.useTallScreen();
    window.addEventListener(Event.RESIZE, this.useTallScreen, this);
    this.viewStack?.addEventListener(CollectionEvent.COLLECTION_CHANGE, this.showTabs, this);
    this.placeAround(window);
    for (const part of this.buttons) part.addClickEvent(this.OnTap, this);
    this.childrenTabBar?.addEventListener(ItemTapEvent.ITEM_TAP, this.tabTapped, this);
    this.childrenTabBar?.addEventListener(Event.CHANGE, this.tabChanged, this);
    this.pageShown();
  }

  /** The hint stands below the window. Without enough room it is hidden. */
  private placeHint(): void {
    const { closeTipLayer: hint, m_CommonWindow: window } = this;
    if (!hint || !window) return;
    const room = (window.height - this.height) / 2 - (this.verticalCenter || 0);
    hint.bottom = Math.min(HINT.bottom, (room - HINT.height) / 2);
    hint.visible = !this.staysOpen && room >= HINT.height;
  }

  /** Below another window, a tap outside does not close this one. */
  private readonly coverHint = (): void => {
    const { closeTipLayer: hint, m_CommonWindow: window } = this;
    const above = window?.parent?.children.slice(window.parent.getChildIndex(window) + 1) ?? [];
    const isCovering = (one: DisplayObject) =>
      one instanceof BaseEuiView && one.visible && !GameModules.ViewManager.isClosing(one);
    if (hint) hint.covered = above.some(isCovering);
  };

  /** On a tall screen, lists of small windows show more rows. */
  private useTallScreen(): void {
    const spare = Math.max(0, LayerManager.UI_Popup.height - SHORT_SCREEN);
    const lists = growingIn(this);
    for (const list of lists) {
      if (!limits.has(list)) limits.set(list, list.maxHeight);
      const isFixed = list.minHeight === list.maxHeight;
      list.maxHeight = limits.get(list)! + spare / lists.length;
      if (isFixed) list.minHeight = list.maxHeight;
      list.invalidateSize();
    }
  }

  private selectable(index: number): number {
    const record = this.m_TabViewDatas[index];
    return record && !record.notShow ? index : 0;
  }

  private get buttons(): DisplayObject[] {
    const { closeBtn, returnBtn, helpBtn, imageHelpBtn, bg } = this;
    return [closeBtn, returnBtn, helpBtn, imageHelpBtn, bg].filter((part) => part !== undefined) as DisplayObject[];
  }

  get fillsWindow(): boolean {
    return this.left === 0 && this.right === 0 && this.top === 0 && this.bottom === 0;
  }

  /** Puts the background behind the frame and the close hint in front of it. */
  private placeAround(window: BaseEuiView): void {
    if (this.parent !== window) return;
    // Already there if the window was opened before.
    if (this.bg && this.bg.parent !== window) window.addChildAt(this.bg, window.getChildIndex(this));
    if (this.closeTipLayer) {
      window.addChildAt(this.closeTipLayer, window.getChildIndex(this) + 1);
      this.closeTipLayer.horizontalCenter = 0;
      this.placeHint();
      this.addEventListener(Event.RESIZE, this.placeHint, this);
      this.coverHint();
      for (const event of [MessageDef.ANY_VIEW_OPEN, MessageDef.ANY_VIEW_CLOSE])
        MessageCenter.ins().addListener(event, this.coverHint, this);
    }
    for (const button of [this.helpBtn, this.closeBtn]) if (button) (this.fillsWindow ? window : this).addChild(button);
  }

  /** Called when the window closes. */
  OnRemoved(): void {
    if (!this.isAdded) return;
    this.isAdded = false;
    this.m_CommonWindow?.removeEventListener(Event.RESIZE, this.useTallScreen, this);
    this.removeEventListener(Event.RESIZE, this.placeHint, this);
    MessageCenter.ins().removeAll(this);
    this.viewStack?.removeEventListener(CollectionEvent.COLLECTION_CHANGE, this.showTabs, this);
    for (const part of this.buttons) part.removeEventListener(TouchEvent.TAP, this.OnTap, this);
    this.childrenTabBar?.removeEventListener(ItemTapEvent.ITEM_TAP, this.tabTapped, this);
    this.childrenTabBar?.removeEventListener(Event.CHANGE, this.tabChanged, this);
    this.m_CurShowView?.DoClose?.();
    this.m_CurShowView = undefined;
    this.m_CommonWindow = null;
  }

  OnDestroy(): void {
    for (const page of this.viewStack?.children ?? []) (page as Page).OnDestroy?.();
  }

  private OnTap({ currentTarget }: TouchEvent): void {
    if (currentTarget === this.helpBtn) {
      const { mHelpId: id } = this;
      if (id && !this.m_CommonWindow?.OnHelp?.(id)) GameModules.UserTips.showHelpContent(id);
    } else if (currentTarget === this.imageHelpBtn || (currentTarget === this.bg && this.ignoresOutside)) return;
    else this.close();
  }

  /** Directly after opening, a tap outside is the second half of a double tap on the button that opened the window. */
  private get ignoresOutside(): boolean {
    return this.notClickMask || frame.now() - this.openedAt < DOUBLE_TAP;
  }

  private close(): void {
    this.mCallback?.();
    this.m_CommonWindow?.CloseSelf();
  }

  /** If true, a tap outside does not close the window. */
  get notClickMask(): boolean {
    return this.staysOpen;
  }

  set notClickMask(value: boolean) {
    this.staysOpen = value;
    this.placeHint();
  }

  showCloseBtn(shown: boolean): void {
    if (this.closeBtn) this.closeBtn.visible = shown;
  }

  setHelpId(id: number | undefined): void {
    this.mHelpId = id;
    show(this.helpBtn, !!id);
  }

  // ---- tabs

  SetTabView(records: readonly TabRecord[], keepSize = false): void {
    const { viewStack } = this;
    if (!(viewStack instanceof TabView)) {
      console.log('not tabview !!!');
      return;
    }
    viewStack.tabChildren = records;
    this.m_TabViewDatas = viewStack.childrenDatas;
    if (!keepSize) this.fitTabBar(records.length, SMALL);
  }

  SetViewStack(stack: TabView | ViewStack | null, keepSize = false): void {
    if (!stack) {
      console.log('commonwindowbg:setviewstack stack is null!!!');
      return;
    }
    this.viewStack = stack;
    this.m_TabDatas = null;
    if (!keepSize) this.fitTabBar(stack.length, 0);
  }

  /** Shrinks many tabs and moves them closer to the edge. */
  private fitTabBar(count: number, shareOfBottom: number): void {
    const bar = this.childrenTabBar;
    if (!bar || count <= this.TabMaxCount || bar.scaleX === SMALL) return;
    bar.scaleX = bar.scaleY = SMALL;
    bar.bottom *= shareOfBottom;
  }

  /** Replaces the captions of the pages. */
  SetTabDatas(records: Collection | readonly unknown[]): void {
    this.m_TabDatas = records;
  }

  AddChildStack(view: DisplayObject): void {
    this.SetChildStack([...(this.viewStack?.children ?? []), view]);
  }

  SetChildStack(views: readonly DisplayObject[]): void {
    const { viewStack } = this;
    if (viewStack instanceof TabView) viewStack.tabChildren = views;
    else if (viewStack) {
      viewStack.removeChildren();
      for (const view of views) viewStack.addChild(view);
    }
  }

  /** Shows the tab bar if there are several tabs. Creates the tabs immediately, so that red dots can be bound. */
  private showTabs(): void {
    const bar = this.childrenTabBar;
    if (!bar) return;
    bar.dataProvider = this.m_TabDatas ?? this.viewStack ?? null;
    bar.selectedIndex = this.GetSelectedIndex();
    const records = Array.from({ length: bar.numElements }, (_, i) => bar.dataProvider?.getItemAt(i));
    const choice = records.filter((record) => !record?.notShow).length > 1;
    show(bar, choice);
    if (records.length >= MANY_TABS) (bar.layout as HorizontalLayout).gap = NARROW_GAP;
    bar.validateNow();
  }

  /** Runs before the tab bar changes, so a tab that cannot be opened is not selected. */
  private tabTapped({ itemIndex }: ItemTapEvent): void {
    if (!this._CheckTab(itemIndex)) this.childrenTabBar!.selectedIndex = this.m_OldIndex;
  }

  _CheckTab(index: number): boolean {
    const type = this.classAt(index);
    return (!type?.openCheck || type.openCheck()) && this.m_CommonWindow?.OnOpenIndex?.(index) !== false;
  }

  /** The view class of a tab, even if its view was not created yet. */
  private classAt(index: number): PageClass | null {
    const { viewStack: stack } = this;
    const type = stack instanceof TabView ? stack.GetElementCls(index) : stack?.getElementAt(index)?.constructor;
    return (type as PageClass | null | undefined) ?? null;
  }

  private tabChanged(): void {
    if (this.GetSelectedIndex() === this.m_OldIndex) return;
    this.m_OldIndex = this.GetSelectedIndex();
    this.pageShown();
    this.dispatchEventWith(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, true);
  }

  private pageShown(): void {
    this.updateTitle();
    const page = this.GetCurViewStackElement();
    this.setHelpId(page?.mWindowHelpId ?? this.m_CommonWindow?.mWindowHelpId);
    show(this.imageHelpBtn, !!(page?.mWindowImageHelpId ?? this.m_CommonWindow?.mWindowImageHelpId));
    this.m_CurShowView?.DoClose?.();
    this.m_CurShowView = page;
    page?.DoOpen?.(this.childrenTabData[this.GetSelectedIndex()] ?? []);
  }

  /** Sets the arguments of a page. If it is open and cannot take new ones, it opens again. */
  setTabArguments(index: number, args: readonly unknown[]): void {
    this.childrenTabData = Object.assign([...this.childrenTabData], { [index]: args });
    if (index !== this.GetSelectedIndex()) return;
    if (this.m_CurShowView?.canResume?.()) this.m_CurShowView.DoOpen?.(args);
    else this.pageShown();
  }

  SetTabIndex(index: number): void {
    if (!this.viewStack || !this._CheckTab(index)) return;
    this.viewStack.selectedIndex = this.selectable(index);
    this.tabChanged();
  }

  SetTabIndexByClass(type: PageClass): void {
    const index = this.FindElementIndexByClass(type);
    if (index < 0 || type.openCheck?.() === false) return;
    this.viewStack!.selectedIndex = index;
    this.tabChanged();
  }

  FindElementIndexByClass(type: PageClass): number {
    return Array.from({ length: this.viewStack?.length ?? 0 }, (_, i) => this.classAt(i)).indexOf(type);
  }

  GetSelectedIndex(): number {
    return this.viewStack?.selectedIndex ?? 0;
  }

  GetCurViewStackElement(): Page | undefined {
    return this.viewStack?.getElementAt(this.GetSelectedIndex()) as Page | undefined;
  }

  GetViewStackElementByIndex(index: number): BaseView | null {
    return (this.viewStack?.getElementAt(index) as BaseView | undefined) ?? null;
  }

  GetViewByClassType<T extends DisplayObject>(type: new () => T): T | null {
    return (this.viewStack?.children.find((view) => view instanceof type) as T | undefined) ?? null;
  }

  getCurTabBarData(): TabRecord | undefined {
    return this.childrenTabBar?.selectedItem;
  }

  // ---- red dots of the tabs

  ShowTalRedPoint(index: number, shown: boolean): void {
    const tab = this.childrenTabBar?.getElementAt(index) as { redPoint?: DisplayObject } | undefined;
    if (tab?.redPoint) tab.redPoint.visible = shown;
  }

  ClearTalRedPoint(): void {
    for (let i = 0; i < (this.childrenTabBar?.numElements ?? 0); i++) this.ShowTalRedPoint(i, false);
  }

  CheckTalRedPoint(index: number): void {
    const type = this.classAt(index);
    if (type?.RedPointCheck) this.ShowTalRedPoint(index, type.RedPointCheck());
  }

  /** Updates the red dots of the tabs. Returns whether one shows. */
  CheckTabRedPoint(): boolean {
    let any = false;
    for (let i = 0; i < (this.viewStack?.length ?? 0); i++) {
      const page = this.viewStack!.getElementAt(i) as Page | undefined;
      if (!page?.CheckRedPoint) continue;
      const shown = page.CheckRedPoint();
      this.ShowTalRedPoint(i, shown);
      any ||= shown;
    }
    return any;
  }
}
