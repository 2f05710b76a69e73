import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { BaseView } from '../../core/view/BaseView';
import { LayerManager } from '../../core/view/LayerManager';
import { ArrayCollection } from '../../engine';
import { TabView } from '../../ui/window';

export enum RoleTabType {
  Info = 1,
}

type Page = new () => BaseView;

const TITLE = '角色';
const PAGES = [RoleTabType.Info];
const SCROLLS = 5;

export interface RoleMainWin extends RoleMainWinSkin {}
/** All about the player's character. Pages join it by themselves. */
export class RoleMainWin extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  private static readonly pages = new Map<RoleTabType, Page>();

  /** Registers a page: `RoleMainWin.Type(RoleTabType.Info)(RoleInfoPanel)`. */
  static Type(type: RoleTabType): (page: Page) => void {
    return (page) => {
      if (RoleMainWin.pages.has(type)) throw new Error(`重复的RoleTabType类型：${type}`);
      RoleMainWin.pages.set(type, page);
    };
  }

  static createDataByType(type: RoleTabType): Page | undefined {
    const page = RoleMainWin.pages.get(type);
    if (!page) console.warn(`RoleMainWin: no page is defined for tab ${type}`);
    return page;
  }

  protected override OnOpen(tab?: RoleTabType | Page): void {
    const pages = PAGES.map(RoleMainWin.createDataByType).filter((page) => page !== undefined);
    this.commonWin.SetTabView(pages.map((page) => TabView.CreateTabViewData(page)));
    this.commonWin.OnAdded(this, this.checkOpenIdx(tab));
    this.commonWin.Title = TITLE;
    if (this.commonWin.currencyItemList)
      this.commonWin.currencyItemList.dataProvider = new ArrayCollection([{ itemId: SCROLLS }]);
  }

  protected override OnResume(tab?: RoleTabType | Page): void {
    this.SetTableIndex(this.checkOpenIdx(tab));
  }

  private checkOpenIdx(tab?: RoleTabType | Page): number {
    if (typeof tab === 'number') return tab - 1;
    return Math.max(
      0,
      PAGES.findIndex((type) => tab && RoleMainWin.pages.get(type) === tab),
    );
  }
}
