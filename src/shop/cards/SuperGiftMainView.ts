/*
 * Hosts the card pages and other offers as tabs of one window. The TABS table drives everything:
 * which tabs are visible, which page opens first, where red dots go and whether the window may
 * open at all. A caller names a page by its class, which is matched through the registry, so pages
 * of other features need no import here.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedTrees } from '../../core/red/trees';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { refuse } from '../../ui/entries/questions';
import type { TabRecord } from '../../ui/window/TabView';
import { Card } from '../shop/rows';

interface Tab {
  /** The class name of the page. Some pages belong to other features. */
  className: string;
  name: TabRecord['name'];
  icon: string;
  red: string;
  isShown(): boolean;
}

/**
 * Position of the month card in TABS, not a card id. It must follow if the tabs are reordered.
 */
const MONTH_CARD = 1;

const cardTab = (className: string, card: Card, name: number, icon: string): Tab => ({
  className,
  name,
  icon: `czhl_bm_icon_${icon}`,
  red: className,
  isShown: () => GameModules.ShopModel.checkUnlockByShopId(card),
});

/**
 * The order here is the order of the tabs, and positions in this table serve as tab indexes
 * throughout the class.
 */
const TABS: readonly Tab[] = [
  {
    className: 'DailySpecialPanel',
    name: 30033714, // 特惠
    icon: 'czhl_bm_icon_mrtj',
    red: 'DailySpecial',
    // Passing false asks for the answer without a message, as this runs whenever the tabs are
    // evaluated. An unregistered panel counts as hidden.
    isShown: () => !!registry.get('DailySpecialPanel')?.openCheck(false),
  },
  cardTab('MonthCard', Card.Month, 30033626, 'yueka'), // 月卡
  cardTab('LifetimeCard', Card.Lifetime, 30033627, 'zska'), // 终身卡
  {
    className: 'SuperGiftFundPanel',
    name: 30033628, // 基金
    icon: 'czhl_bm_icon_jijin',
    red: 'SuperGiftFund',
    isShown: () => !!registry.get('SuperGiftFundPanel')?.openCheck(false),
  },
  cardTab('MineCard', Card.Mine, 30033629, 'sdcy'), // 灵矿卡
  cardTab('FishingCard', Card.Fishing, 30033632, 'diaoyu'), // 垂钓卡
  cardTab('LandCard', Card.Land, 30033737, 'ltgj'), // 灵田卡
];

type Page = abstract new () => object;
/**
 * Gives -1 for anything that is not a class or has no tab. TABS[-1] is undefined, so the callers
 * treat it as not shown.
 */
const tabOf = (page: unknown): number =>
  typeof page === 'function' ? TABS.findIndex(({ className }) => className === registry.nameOf(page as Page)) : -1;

export interface SuperGiftMainView extends SuperGiftMainViewSkin {}
/** Privilege cards and other permanent offers. */
export class SuperGiftMainView extends BaseEuiView {
  static override IS_FULL = true;

  static checkTabViewShow = (page: unknown): boolean => !!TABS[tabOf(page)]?.isShown();

  /** Also called with the window's arguments, so only `false` suppresses the message. */
  static override openCheck(showTip: unknown = true): boolean {
    // refuse is reached only when the window may not open, so no message appears otherwise.
    return (!AppInfo.ckState && TABS.some(({ isShown }) => isShown())) || refuse(showTip);
  }

  protected override OnOpen(page?: unknown): void {
    this.commonWin.TabMaxCount = TABS.length;
    const records = TABS.map(({ className, name, icon, isShown }): TabRecord => {
      // Hidden tabs stay in the list and are merely marked. Leaving them out would shift the
      // indexes that placeOf and initRedTarget use.
      return { className, name, icon, notShow: !isShown() };
    });
    this.commonWin.SetTabView(records);
    this.commonWin.OnAdded(this, this.placeOf(page));
  }

  protected override OnResume(page?: unknown): void {
    this.SetTableIndex(this.placeOf(page));
  }

  private placeOf(page: unknown): number {
    // Tries the requested page, then the month card, then the tabs from the left. For an unknown
    // page with the month card hidden that is -1, 1, 0, so the first tab wins if it is shown.
    const places = [tabOf(page), MONTH_CARD, ...TABS.keys()];
    return places.find((place) => TABS[place]?.isShown()) ?? MONTH_CARD;
  }

  protected override initRedTarget(): void {
    TABS.forEach(({ red }, i) => {
      const tab = this.commonWin.childrenTabBar?.getElementAt(i);
      if (tab) this.bindRedNode(RedTrees.SuperGiftRedTree, red, tab);
    });
  }
}
