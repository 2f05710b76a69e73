/*
 * Opens the wardrobe window with its six pages and answers, through static checks, whether
 * something in it deserves a red dot. The checks need no open window, and other code reaches them
 * by name through the registry, so their names are part of the contract. The window itself does
 * little beyond listing its pages and showing the currency items that a page asks for by event.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { WindowHelpId } from '../../core/view/BaseEuiView';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type PageClass, type SystemPage, SystemWindow } from '../../ui/window';
import { helmetNewsKey } from '../looks/helmetNews';
import { soldFashion } from '../looks/tables';
import { DisguiseAvatarPanel } from './DisguiseAvatarPanel';
import { DisguiseBgPanel } from './DisguiseBgPanel';
import { DisguiseFashionPanel } from './DisguiseFashionPanel';
import { DisguiseSuitPanel } from './DisguiseSuitPanel';
import { DisguiseFootPrintPanel, DisguiseTitlePanel } from './DisguiseTitlePanel';
import { isRed } from './entries';

/** Tab type used by callers: index of the tab plus one. */
export enum DisguiseTabType {
  Fashion = 1,
  Suit = 2,
  Title = 3,
  Avatar = 4,
  BG = 5,
  FootPrint = 6,
}

const SYSTEM = 105;
const FOOTPRINTS = 126;
const NOT_YET = 30032617; // 暂未开放，敬请期待
const HELMET = 2;

/**
 * The class is looked up only when the returned function runs. That matters because `anyOf` is
 * called while the static fields of the class are still being set up.
 */
const anyOf = (type: number) => (): boolean => DisguiseMainView.CheckCanActiveFashionByType(type);

/** Wardrobe: all fashion of the player. */
export class DisguiseMainView extends SystemWindow {
  static override WAITS_FOR_PICTURES = true;

  static override NAME = 30033300; // 百变衣橱
  static override SYSTEM = SYSTEM;

  // ---- red dots, also used by other windows

  static CheckCanActiveFashionByType = (type: number): boolean =>
    soldFashion().some((row) => row.type === type && isRed(row.id) && GameModules.FashionModel.isListed(row));
  static CheckMountRed = anyOf(5);
  static CheckFormationRed = anyOf(2);
  static CheckSpiritRed = anyOf(17);
  /**
   * Covers these three types only; titles, avatars, frames, bubbles and backgrounds have checks of
   * their own.
   */
  static CheckFashionRed = (): boolean =>
    DisguiseMainView.CheckFormationRed() || DisguiseMainView.CheckSpiritRed() || DisguiseMainView.CheckMountRed();
  static CheckTitleRed = anyOf(101);
  static CheckAvatarRed = anyOf(102);
  static CheckFrameRed = anyOf(103);
  static CheckBubbleRed = anyOf(104);
  static checkBgRed = anyOf(200);

  static ToukuiRedLocalKey = helmetNewsKey;

  /** Whether the player has a helmet with its own appearance and has not yet seen that it can be hidden. */
  static CheckToukuiEquipRed(): boolean {
    const { EquipModel: equips, FashionModel: looks } = GameModules;
    // One look of this type or none gives nothing to tell, even with a helmet on.
    if (AppInfo.ckState || !equips.isHaveEquip(HELMET) || looks.GetEquipCountByType(HELMET) <= 1) return false;
    // Only the stored text '1' raises the dot. A missing entry counts as seen, and the fashion
    // panel writes '0' when the player picks the starting helmet.
    return storage.getItem(DisguiseMainView.ToukuiRedLocalKey()) === '1';
  }

  // ---- window

  static override openCheck(showTip: unknown = true): boolean {
    if (!AppInfo.ckState) return super.openCheck(showTip);
    // Only an explicit false suppresses the tip; a missing argument becomes true.
    if (showTip !== false) tip(NOT_YET);
    return false;
  }

  protected override pages(): SystemPage[] {
    // The order below must follow the enum, because callers pass the index plus one: `Avatar` is 4
    // and stands at index 3.
    const { Fashion, Suit, Title, Avatar, BG, FootPrint } = DisguiseTabType;
    return [
      { type: Fashion, page: DisguiseFashionPanel, name: 30020071, red: 'DisguiseFashionTab' }, // 外观
      { type: Suit, page: DisguiseSuitPanel, name: 30033312 }, // 套装
      { type: Title, page: DisguiseTitlePanel, name: 30033301, red: 'DisguiseTitleTab' }, // 称号
      { type: Avatar, page: DisguiseAvatarPanel, name: 30033302, red: 'DisguiseAvatarTab' }, // 头像
      { type: BG, page: DisguiseBgPanel, name: 30033314, red: 'DisguiseBgTab' }, // 名片
      { type: FootPrint, page: DisguiseFootPrintPanel, name: 30033342, system: FOOTPRINTS }, // 足迹
    ];
  }

  protected override OnOpen(tab?: number | PageClass, ...args: unknown[]): void {
    // Registered before the window opens its content, because the outfit panel dispatches this
    // event during its own opening and the first set of items would otherwise be lost.
    this.observe(MessageDef.DISGUIS_UPDATE_CURRENCYITEM, (items) => this.showItems(items.map(({ itemId }) => itemId)));
    super.OnOpen(tab, ...args);
  }
}
WindowHelpId(74)(DisguiseMainView);
