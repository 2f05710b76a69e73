import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { treeWith } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import type { Wording } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import type { DisplayObject } from '../../engine';
import { CommonWindowBg } from './CommonWindowBg';
import { TabView } from './TabView';

export type PageClass = (abstract new () => BaseView) & ViewClass & { openCheck?(): boolean };

/** A tab of a window. */
export interface SystemPage {
  /** Class of the page, or its name if it belongs to another feature. If that feature has been removed, there is no tab. */
  page: PageClass | string;
  /** Value by which callers select the tab. Default: its index. */
  type?: number;
  /** Caption. Default: the title of the page's class. */
  name?: Wording;
  icon?: string;
  /** The tab is hidden until this system is unlocked, and then appears automatically. */
  system?: number;
  isShown?(): boolean;
  /** Items whose number is shown above the page. */
  items?: readonly number[];
  help?: number;
  /** Node whose red dot the tab shows. */
  red?: RedNode;
  /** Tutorial step that points to the tab. */
  guide?: number;
}

const classOf = (page: PageClass | string): PageClass | undefined =>
  typeof page === 'string' ? registry.get(page) : page;

export interface SystemWindow extends SystemWindowSkin {}

/**
 * A window that contains only tabs, defined by the derived class. `NAME` is the common title; without it each page shows its own. The first
 * argument selects a tab by index, type or class; the others are passed to that page.
 */
export abstract class SystemWindow extends BaseEuiView {
  static override IS_FULL = true;
  /** System required to open the window. */
  static SYSTEM: number | undefined;

  /** Also called with the window's arguments, so only `false` suppresses the message. */
  static override openCheck(showTip: unknown = true): boolean {
    return !this.SYSTEM || GameModules.UnlockSystem.isSystemUnlockTip(this.SYSTEM, showTip !== false);
  }

  private tabs: SystemPage[] = [];

  protected abstract pages(): readonly SystemPage[];

  protected override OnOpen(wanted?: number | PageClass, ...args: unknown[]): void {
    const { commonWin } = this;
    this.tabs = this.pages().filter(({ page }) => classOf(page));
    commonWin.SetTabView(this.tabs.map(record), true);
    const index = this.indexOf(wanted);
    this.AddEvent(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, this.pageChanged, this, commonWin);
    commonWin.OnAdded(
      this,
      index,
      this.tabs.map((_, i) => this.argsFor(i, index, args)),
    );
    const { NAME } = this.constructor as ViewClass;
    if (NAME) commonWin.Title = BaseView.parseName(NAME);
    this.pageChanged();
    for (const { system } of this.tabs)
      if (system) this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${system}`, this.updateTabs);
  }

  protected override OnResume(wanted?: number | PageClass, ...args: unknown[]): void {
    const index = this.indexOf(wanted);
    if (args.length) this.commonWin.setTabArguments(index, this.argsFor(index, index, args));
    this.SetTableIndex(index);
  }

  /** Arguments for a page. By default only the selected page receives those of the call. */
  protected argsFor(page: number, wanted: number, args: readonly unknown[]): readonly unknown[] {
    return page === wanted ? args : [];
  }

  /** Index of the requested tab, or of the first visible one if it cannot be opened. */
  private indexOf(wanted: number | PageClass | undefined): number {
    const index = this.tabs.findIndex(
      ({ page, type }, i) => wanted === (typeof wanted === 'number' ? (type ?? i) : classOf(page)),
    );
    const tab = this.tabs[index];
    if (tab && isShown(tab) && classOf(tab.page)!.openCheck?.() !== false) return index;
    return Math.max(0, this.tabs.findIndex(isShown));
  }

  /** Shows and hides tabs according to their conditions. */
  protected updateTabs(): void {
    const { viewStack } = this.commonWin;
    if (!(viewStack instanceof TabView)) return;
    for (const [i, tab] of this.tabs.entries())
      if (!viewStack.childrenDatas[i].notShow !== isShown(tab)) viewStack.UpdateTabShowState(i, isShown(tab));
  }

  protected override playerChanged(): void {
    this.updateTabs();
  }

  protected pageChanged(): void {
    this.showItems(this.tabs[this.commonWin.GetSelectedIndex()]?.items ?? []);
  }

  protected showItems(ids: readonly number[]): void {
    const { currencyItemList: list } = this.commonWin;
    if (list) list.updateData(ids.map((itemId) => ({ itemId })));
  }

  protected override initRedTarget(): void {
    for (const [i, { red }] of this.tabs.entries()) {
      const button = this.tabButton(i);
      if (red && button) this.bindRedNode(treeWith(red), red, button);
    }
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return Object.fromEntries(this.tabs.flatMap(({ guide }, i) => (guide ? [[guide, this.tabButton(i)]] : [])));
  }

  private tabButton(index: number): DisplayObject | undefined {
    return this.commonWin.childrenTabBar?.getElementAt(index);
  }
}

/** Like `SystemWindow`, as a smaller window over the darkened screen. */
export abstract class TabPopup extends SystemWindow {
  static override IS_FULL = false;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}

const isShown = ({ system, isShown }: SystemPage): boolean =>
  (!system || GameModules.UnlockSystem.isSystemUnlock(system)) && isShown?.() !== false;

const record = (tab: SystemPage) => {
  const { page, name, icon, help } = tab;
  const type = classOf(page)!;
  return TabView.CreateTabViewData(type, {
    icon,
    notShow: !isShown(tab),
    ...(name && { name }),
    ...(help && { mWindowHelpId: help }),
  });
};

type TypedPage = Omit<SystemPage, 'page'> & { type: number };

/**
 * Lets pages register themselves with a window: `ArenaRewardWin.Type(TabType.Day)(DayPanel)`. `name` is the name of the tab type in error
 * messages.
 */
export function pagesByType(name: string) {
  const pages = new Map<number, PageClass>();
  const createDataByType = (type: number): PageClass | null => {
    if (!pages.has(type)) console.warn(`没有定义类型：${type}的界面`);
    return pages.get(type) ?? null;
  };
  return {
    Type:
      (type: number) =>
      (page: PageClass): void => {
        if (pages.has(type)) throw new Error(`重复的${name}类型：${type}`);
        pages.set(type, page);
      },
    createDataByType,
    /** The tabs whose pages are registered. */
    pages: (tabs: readonly TypedPage[]): SystemPage[] =>
      tabs.flatMap((tab) => {
        const page = createDataByType(tab.type);
        return page ? [{ ...tab, page }] : [];
      }),
  };
}
