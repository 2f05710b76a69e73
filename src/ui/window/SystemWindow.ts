import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { treeWith } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import type { Wording } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView, type ViewClass } from '../../core/view/BaseView';
import { ArrayCollection, type DisplayObject } from '../../engine';
import { CommonWindowBg } from './CommonWindowBg';
import { TabView } from './TabView';

export type PageClass = (abstract new () => BaseView) & ViewClass & { openCheck?(): boolean };

/** One tab of a window. */
export interface SystemPage {
  /** The class of the page, or its name where another feature brings it; without that class there is no tab. */
  page: PageClass | string;
  /** What callers open it with, where that is not its place. */
  type?: number;
  /** The caption; that of the class when nothing is said. */
  name?: Wording;
  icon?: string;
  /** The system that the tab waits for. It comes by itself once that is open. */
  system?: number;
  isShown?(): boolean;
  /** Of these items the player sees above the page how many he has. */
  items?: readonly number[];
  help?: number;
  /** The node whose red dot the tab shows. */
  red?: RedNode;
  /** The step of a guide that points at the tab. */
  guide?: number;
}

const classOf = (page: PageClass | string): PageClass | undefined =>
  typeof page === 'string' ? registry.get(page) : page;

export interface SystemWindow extends SystemWindowSkin {}

/**
 * A window that is only tabs. Its class names them; `NAME` is the title for all of them, without it each page gives its own.
 * It opens on a tab by place, type or class, and what follows in the call goes to that page.
 */
export abstract class SystemWindow extends BaseEuiView {
  static override IS_FULL = true;
  /** The window stays shut until this system is open. */
  static SYSTEM: number | undefined;

  /** Also called with what the window opens with: only `false` keeps quiet. */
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
    this.SetTableIndex(index);
    if (args.length) this.getSubViewByIndex(index)?.DoOpen(this.argsFor(index, index, args));
  }

  /** What a page opens with. What follows in the call is for the one that was wanted, unless the window says otherwise. */
  protected argsFor(page: number, wanted: number, args: readonly unknown[]): readonly unknown[] {
    return page === wanted ? args : [];
  }

  /** The place of a tab that can open; else the first one that shows. */
  private indexOf(wanted: number | PageClass | undefined): number {
    const index = this.tabs.findIndex(
      ({ page, type }, i) => wanted === (typeof wanted === 'number' ? (type ?? i) : classOf(page)),
    );
    const tab = this.tabs[index];
    if (tab && isShown(tab) && classOf(tab.page)!.openCheck?.() !== false) return index;
    return Math.max(0, this.tabs.findIndex(isShown));
  }

  /** Tabs whose condition has changed appear or go. */
  protected updateTabs(): void {
    const { viewStack } = this.commonWin;
    if (viewStack instanceof TabView)
      for (const [i, tab] of this.tabs.entries()) viewStack.UpdateTabShowState(i, isShown(tab));
  }

  protected pageChanged(): void {
    this.showItems(this.tabs[this.commonWin.GetSelectedIndex()]?.items ?? []);
  }

  protected showItems(ids: readonly number[]): void {
    const { currencyItemList: list } = this.commonWin;
    if (list) list.dataProvider = new ArrayCollection(ids.map((itemId) => ({ itemId })));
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

/** The same as a smaller window over the darkened screen, for rewards, ranks and the like. */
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
 * The pages of a window that join it by themselves: `ArenaRewardWin.Type(TabType.Day)(DayPanel)`. `name` is what the type of
 * the tabs is called in error texts.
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
    /** The tabs of these types, as far as somebody has brought their pages. */
    pages: (tabs: readonly TypedPage[]): SystemPage[] =>
      tabs.flatMap((tab) => {
        const page = createDataByType(tab.type);
        return page ? [{ ...tab, page }] : [];
      }),
  };
}
