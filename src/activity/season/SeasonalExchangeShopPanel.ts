/*
 * Builds the exchange shop as one scrolling list in which a shelf is cut into rows of up to three
 * goods. Opening is refused without remaining activity time, and each content update checks again
 * and may close the window with a notice. The update compares the amount recorded in the activity
 * data with the threshold of each layer to get the lock and the missing amount. The row renderer
 * draws the heading and passes its goods to an inner list, whose items show the lock. Score
 * messages start the same update, so the locks follow the spending.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { itemName } from '../../ui/details';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import { CommonExchangeShopItem, idsOf, type ShopRecord } from '../../ui/shop/CommonExchangeShopPanel';
import { ActivitySeasonalExchangeData } from './ActivitySeasonalExchangeData';
import { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { CLOSED } from './lists';
import { LETTER } from './rows';
import { layersOf } from './rules';

const SHELF = 30034081; // 第{0}层货架
const NEEDS = 30034082; // 再花{0}{1}开放
const IS_OVER = 30033519; // 活动已结束
const COLUMNS = 3;

interface Goods extends ShopRecord {
  isLock: boolean;
}

interface ShelfRow {
  /** Number of the shelf, on its first row if there are several. */
  layer: number;
  /** Amount to spend until it unlocks. */
  need: number;
  goods: Goods[];
}

export interface SeasonalExchangeShopItem extends SeasonalExchangeShopItemSkin {}
export class SeasonalExchangeShopItem extends CommonExchangeShopItem {
  protected override dataChanged(): void {
    super.dataChanged();
    // The flag is added in updateContent of the panel and is not part of the general shop record,
    // hence the cast.
    this.lockGr.visible = (this.data as Goods).isLock;
  }
}

export interface SeasonalExchangeShopGroupItem extends SeasonalExchangeShopGroupItemSkin {}
export class SeasonalExchangeShopGroupItem extends ItemRenderer<ShelfRow> {
  protected override dataChanged(): void {
    const { layer, need, goods } = this.data;
    // Layer 0 marks a continuation row or a shop with a single shelf; neither shows a heading.
    Util.setIncludeInLayoutVisible(this.titleGr, layer > 0);
    this.layerLab.text = text(SHELF, layer);
    this.needLab.textFlow = parseMarkup(need > 0 ? text(NEEDS, need, itemName(LETTER)) : '');
    this.list.updateData(goods);
  }
}

export interface SeasonalExchangeShopPanel extends SeasonalExchangeShopPanelSkin {}
/** Shop in which spending unlocks further shelves. */
export class SeasonalExchangeShopPanel extends CommonActivityExchangeShopPanel {
  static override openCheck(showTip: unknown = true): boolean {
    const shop = ActivitySeasonalExchangeData.getActivityData();
    const isOpen = !!shop && shop.getActivityTimeRemaining() > 0;
    // Only an explicit false suppresses the notice, so a call without an argument shows it.
    if (!isOpen && showTip !== false) tip(CLOSED);
    return isOpen;
  }

  override getActivityData = (): ActivitySeasonalExchangeData | null => ActivitySeasonalExchangeData.getActivityData();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override initItemRender(): void {
    super.initItemRender();
    this.list.itemRenderer = SeasonalExchangeShopGroupItem;
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: LETTER }]);
  }

  protected override initEvent(): void {
    super.initEvent();
    // The wrapper drops whatever the message carries; passed directly, it could be taken for the
    // fresh argument.
    this.observe(MessageDef.ACTIVITY_SEASONAL_EXCHANGE_SCORE_UPDATE, () => this.updateContent());
  }

  override updateContent(fresh = false): void {
    const shop = this.getActivityData();
    if (!shop?.getActivityTimeRemaining()) {
      this.end();
      return;
    }
    this.showLastDays(shop);
    const layers = layersOf(GameModules.Config, shop.id);
    const rows = layers.flatMap(({ from, shopIds }, i): ShelfRow[] => {
      // Goods whose conditions fail are dropped before the rows are counted, so a shelf with
      // nothing left gives no row at all. Later shelves keep their numbers, because i counts
      // layers and not rows.
      const sold = this.getShopCfgList().filter(
        ({ id }) =>
          shopIds.includes(id) &&
          GameModules.UnlockSystem.checkConditions(GameModules.Config.ShopConfig?.[id]?.showConds),
      );
      // Reaching the threshold is enough: with from = 500, a record of 320 gives a lock and a need
      // of 180, a record of 500 gives no lock and a need of 0.
      const goods = this.handleDataList(sold)
        .sort((a, b) => this.shopSort(a, b))
        .map((one) => ({ ...one, isLock: from > shop.record }));
      // Seven goods give rows of 3, 3 and 1. Only the first of them carries the shelf number.
      return Array.from({ length: Math.ceil(goods.length / COLUMNS) }, (_, row) => ({
        layer: row || layers.length < 2 ? 0 : i + 1,
        need: from - shop.record,
        goods: goods.slice(row * COLUMNS, (row + 1) * COLUMNS),
      }));
    });
    this.list.replaceRows(rows, ({ goods }) => idsOf(goods), { renew: fresh });
  }

  /** The countdown is shown only after the draws have ended. */
  private showLastDays(shop: ActivitySeasonalExchangeData): void {
    if (ActivitySeasonalLuckDrawData.getActivityData()?.getActivityTimeRemaining()) return;
    this.initCountDown(shop.getActivityEndTime());
    this.countDownTime.SetCallbackFunc(() => this.end());
  }

  private end(): void {
    tip(IS_OVER);
    this.CloseSelf();
  }
}
