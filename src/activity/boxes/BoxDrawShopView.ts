/*
 * Lists the goods of the event in rows of three. Each draw sorts the goods, joins them with the
 * shop table and hands complete rows to the list, while opening the page marks it as seen for the
 * red dots.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { idsOf, type ShopRecord } from '../../ui/shop/CommonExchangeShopPanel';
import { byPriority } from '../../ui/shop/packs';
import { eventPage, Guard } from '../base/eventWindow';
import type { ActivityBoxDrawData } from './ActivityBoxDrawData';
import { SEEN } from './dots';
import { showLastDay } from './lastDay';
import { BOXES } from './rules';

const COLUMNS = 3;

export interface BoxDrawShopView extends BoxDrawShopViewSkin {}
/** Shop for pearls, which every box contains. */
export class BoxDrawShopView extends eventPage<ActivityBoxDrawData>({
  type: BOXES,
  guard: Guard.Known,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override OnOpen(): void {
    super.OnOpen();
    GameModules.TemporaryRecordsModel.setLoginRecord(SEEN.shop, true);
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected draw(data: ActivityBoxDrawData): void {
    showLastDay(this, data);
    // The limits come after the spread, so those of the activity win over the ones in the shop
    // table.
    const entries = data.goods.sort(byPriority).map(
      ({ shopId, limit, limitType, buyRecord }): ShopRecord => ({
        cfg: { ...GameModules.Config.ShopConfig![shopId]!, limit, limitType },
        limit,
        limitType,
        buyCnt: buyRecord,
        // A function, so the activity is looked up when it is needed and not fixed at drawing
        // time.
        getActData: () => this.activity,
      }),
    );
    // Seven entries give Math.ceil(7 / 3) = 3 rows of 3, 3 and 1.
    const rows = Array.from({ length: Math.ceil(entries.length / COLUMNS) }, (_, i) =>
      entries.slice(i * COLUMNS, (i + 1) * COLUMNS),
    );
    this.list.replaceRows(rows, idsOf);
  }
}
