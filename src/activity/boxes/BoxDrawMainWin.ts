/*
 * Main window of the event, with three tabs that each name their own page, currency and red dot.
 * The tabs draw themselves, so the window only decides whether it may open, which page is in front
 * and how the currency bar behaves.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { CurrencyItemCallBack, type CurrencyItemData } from '../../ui/currency';
import type { SystemPage } from '../../ui/window';
import { SystemWindow } from '../../ui/window/SystemWindow';
import { openWindow } from '../../ui/windows';
import { eventView, Guard } from '../base/eventWindow';
import { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { BoxDrawBoxView } from './BoxDrawBoxView';
import { BoxDrawChangeView } from './BoxDrawChangeView';
import { BoxDrawShopView } from './BoxDrawShopView';
import { BOXES, PEARL, TICKET, VOUCHER } from './rules';
import { BoxDrawPackage } from './windows';

const BOX = 30034122; // 启匣
const EXCHANGE = 30034123; // 换匣
const SHOP = 30034131; // 珠市
const HELP = 128;

/** The event with lucky boxes. Remaining items can be spent on the day after its end. */
export class BoxDrawMainWin extends eventView<ActivityBoxDrawData>()(SystemWindow, {
  type: BOXES,
  guard: Guard.Known,
  end: 'oneDayMore',
}) {
  static override NAME = () => say('气运宝匣');
  override mWindowHelpId = HELP;

  /**
   * Adds a time limit to the inherited check: a window whose event ended 23 hours ago can open,
   * but not one that ended 24 hours ago. Without activity data the end counts as infinitely far
   * away, so the inherited check alone decides.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const end = ActivityBoxDrawData.getActivityData()?.endTime ?? Number.POSITIVE_INFINITY;
    return super.openCheck(showTip) && GameModules.GameServer.serverTimeMilli < end + DateUtils.MS_PER_DAY;
  }

  protected pages(): SystemPage[] {
    return [
      { page: BoxDrawBoxView, name: BOX, items: [TICKET], red: 'BoxDrawBox' },
      { page: BoxDrawChangeView, name: EXCHANGE, items: [VOUCHER], red: 'BoxDrawChance' },
      { page: BoxDrawShopView, name: SHOP, items: [PEARL], red: 'BoxDrawShop' },
    ];
  }

  /** The tab with the box while the player looks at it. */
  get boxTab(): BoxDrawBoxView | undefined {
    // Callers must expect undefined, since either of the other tabs may be in front.
    const page = this.commonWin.GetCurViewStackElement();
    return page instanceof BoxDrawBoxView ? page : undefined;
  }

  /** The plus button opens the ticket packs. */
  protected override showItems(ids: readonly number[]): void {
    const { currencyItemList: list } = this.commonWin;
    if (!list) return;
    list.itemRenderer = CurrencyItemCallBack;
    const toPacks = () => void openWindow(BoxDrawPackage);
    // Only the ticket gets a callback. For other ids the spread value is false, which adds no
    // property, so the voucher and pearl entries carry just their id.
    list.updateData(
      ids.map((itemId): CurrencyItemData => ({ itemId, ...(itemId === TICKET && { callBack: toPacks }) })),
    );
  }

  protected draw(): void {}
}
