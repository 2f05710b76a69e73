import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import type { BaseView } from '../../core/view/BaseView';
import { ArrayCollection, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CommonWindowBg, TabView } from '../../ui/window';
import { helmetNewsKey } from '../looks/helmetNews';
import { DisguiseAvatarPanel } from './DisguiseAvatarPanel';
import { DisguiseBgPanel } from './DisguiseBgPanel';
import { DisguiseFashionPanel } from './DisguiseFashionPanel';
import { DisguiseSuitPanel } from './DisguiseSuitPanel';
import { DisguiseFootPrintPanel, DisguiseTitlePanel } from './DisguiseTitlePanel';
import { canBuy } from './entries';

/** What callers open the wardrobe with; one more than the index of the tab. */
export enum DisguiseTabType {
  Fashion = 1,
  Suit = 2,
  Title = 3,
  Avatar = 4,
  BG = 5,
  FootPrint = 6,
}

type Page = abstract new () => BaseView;

const [TITLE, NOT_YET] = [30033300, 30032617];
const [SYSTEM, FOOTPRINTS] = [105, 126];
const HELMET = 2;
const PAGES: readonly (readonly [page: Page & { NAME?: string | number }, name: number])[] = [
  [DisguiseFashionPanel, 30020071],
  [DisguiseSuitPanel, 30033312],
  [DisguiseTitlePanel, 30033301],
  [DisguiseAvatarPanel, 30033302],
  [DisguiseBgPanel, 30033314],
  [DisguiseFootPrintPanel, 30033342],
];
const LAST_COMMON = 5;

const anyOf = (type: number) => (): boolean => DisguiseMainView.CheckCanActiveFashionByType(type);

export interface DisguiseMainView extends DisguiseMainViewSkin {}
/** The wardrobe: all that the player can wear for show. */
export class DisguiseMainView extends BaseEuiView {
  static override IS_FULL = true;

  // ---- red dots, for other windows too

  static CheckCanActiveFashionByType = (type: number): boolean =>
    GameModules.FashionModel.GetSortFashionList(type).some(canBuy);
  static CheckMountRed = anyOf(5);
  static CheckFormationRed = anyOf(2);
  static CheckSpiritRed = anyOf(17);
  static CheckFashionRed = (): boolean =>
    DisguiseMainView.CheckFormationRed() || DisguiseMainView.CheckSpiritRed() || DisguiseMainView.CheckMountRed();
  static CheckTitleRed = anyOf(101);
  static CheckAvatarRed = anyOf(102);
  static CheckFrameRed = anyOf(103);
  static CheckBubbleRed = anyOf(104);
  static checkBgRed = anyOf(200);

  static ToukuiRedLocalKey = helmetNewsKey;

  /** A helmet of its own has come, and the player has not seen that he can go without. */
  static CheckToukuiEquipRed(): boolean {
    const { EquipModel: equips, FashionModel: looks } = GameModules;
    if (AppInfo.ckState || !equips.isHaveEquip(HELMET) || looks.GetEquipCountByType(HELMET) <= 1) return false;
    return storage.getItem(DisguiseMainView.ToukuiRedLocalKey()) === '1';
  }

  static FashionActiveEvtList = (): string[] => [
    `${MessageDef.ITEM_UPDATE}1`,
    MessageDef.Shop_Buy_Item,
    MessageDef.EQUIP_FASHION_CHANGE,
    `${MessageDef.SYSTEM_UNLOCK_UPDATE}116`,
  ];

  // ---- the window

  static override openCheck(showTip = true): boolean {
    if (!AppInfo.ckState) return GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM, showTip);
    if (showTip) GameModules.UserTips?.showTipsByLangId(NOT_YET);
    return false;
  }

  protected override OnOpen(tab?: number | Page, ...tabArguments: unknown[][]): void {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(FOOTPRINTS);
    const pages = isOpen ? PAGES : PAGES.slice(0, LAST_COMMON);
    this.commonWin.TabMaxCount = Math.max(4, pages.length);
    this.commonWin.SetTabView(
      pages.map(([page, name]) => TabView.CreateTabViewData(page, { name: Util.ConvertLanguageToText(name) })),
    );
    this.observe(MessageDef.DISGUIS_UPDATE_CURRENCYITEM, this.updateCurrencyItem);
    this.AddEvent(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, () => this.updateCurrencyItem([]), this, this.commonWin);
    this.commonWin.OnAdded(this, this.indexOf(tab), tabArguments);
    this.commonWin.Title = Util.ConvertLanguageToText(TITLE);
  }

  protected override OnResume(tab?: number | Page): void {
    this.SetTableIndex(this.indexOf(tab));
  }

  private indexOf(tab?: number | Page): number {
    if (typeof tab === 'number') return tab - 1;
    return Math.max(
      0,
      PAGES.findIndex(([page]) => page === tab),
    );
  }

  updateCurrencyItem(items: readonly { itemId: number }[]): void {
    const { currencyItemList: list } = this.commonWin;
    if (list) list.dataProvider = new ArrayCollection([...items]);
  }

  protected override initRedTarget(): void {
    const nodes = ['DisguiseFashionTab', '', 'DisguiseTitleTab', 'DisguiseAvatarTab', 'DisguiseBgTab'];
    nodes.forEach((node, i) => {
      const tab = this.commonWin.childrenTabBar?.getElementAt(i);
      if (node && tab) this.bindRedNode(RedTrees.BtnGroupShowRedTree, node, tab);
    });
  }
}
WindowHelpId(74)(DisguiseMainView);
