/*
 * Shows an item's icon beside a fixed text or the amount owned, with an optional limit, countdown
 * and plus button. New data fills everything in and then swaps the message listener, so later item
 * updates refresh only the count and the countdown. A tap on the icon opens a description. A tap
 * on the plus button opens a window chosen by item id, or runs a callback from the data in the
 * subclass made for that.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CommonDescPop } from '../popups/bubbles/CommonDescPop';
import { classOf, openWindow } from '../windows';

/**
 * Adds the config column read here to the shared type by declaration merging; this has no effect
 * at run time.
 */
declare module '../../core/config/rows' {
  interface TableColumns {
    'ui/currency/CurrencyItem': {
      CuriosBaseConfig?: { freeResMax: number };
    };
  }
}

export interface CurrencyItemData {
  itemId: number;
  /** Shown instead of the number that the player owns, unless it is the number 0. */
  fixCount?: number | string;
  /** Maximum up to which the item regenerates; shown next to the number. */
  limit?: number;
  /**
   * Leaves out the listener, so the component does not react to later changes of the item.
   */
  isNotAutoRefresh?: boolean;
  isHideAddBtn?: boolean;
  /** Shows the time until the next one regenerates. */
  isShowTimeLabel?: boolean;
  notExcuseIconClick?: boolean;
  /** Called by the plus button. */
  callBack?(): void;
}

/**
 * Item ids whose count or plus button is handled differently from other items.
 */
enum Special {
  ArenaTicket = 10,
  Talent = 99,
  CuriosResource = 128,
  TopArenaTicket = 180,
}

const CANNOT_BUY = 30020187; // 已售罄

export interface CurrencyItem extends CurrencyItemSkin {}
/** Shows how many of an item the player owns, and updates automatically. */
export class CurrencyItem extends ItemRenderer<CurrencyItemData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconBtn.addClickEvent(this.onIconClicked, this);
    this.addBtn.addClickEvent(this.onClickedAddBtn, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    this.iconBtn.icon = ResDataPath.GetImgByID(data.itemId);
    if (data.fixCount) this.countLabel.text = String(data.fixCount);
    else this.updateItemCount();
    // The old listener's message name holds the previous item id, so everything is removed before
    // the new id is subscribed.
    MessageCenter.ins().removeAll(this);
    if (!data.isNotAutoRefresh)
      MessageCenter.ins().addListener(`ITEM_UPDATE${data.itemId}`, this.updateItemCount, this);
    const item = GameModules.Config.AssetsConfig?.[data.itemId];
    // An item without a config row leaves the plus button and the chip as they are.
    if (item) {
      this.showAddButton(!!item.itemWay?.length && !data.isHideAddBtn);
      this.chipImg.visible = !!GameConst.PieceType[item.type];
    }
  }

  protected showAddButton(shown: boolean): void {
    UIUtils.setIncludeInLayoutVisible(this.addBtn, shown);
  }

  updateItemCount(): void {
    const { itemId, isShowTimeLabel } = this.data;
    this.countLabel.text = this.countText(itemId);
    if (isShowTimeLabel) this.updateTimeLabel();
    else UIUtils.setIncludeInLayoutVisible(this.itemTimerLab, false);
  }

  private countText(id: number): string {
    const { FateModel } = GameModules;
    const count = GameModules.ItemModel?.GetItemCount(id) ?? 0;
    // Comes before the special ids, so a limit in the data wins over their formats: 3 owned with a
    // limit of 5 gives "3/5". An undefined limit is not finite and falls through.
    if (Number.isFinite(this.data.limit)) return `${count}/${this.data.limit}`;
    // Talent points are counted by their own model, not by the item model.
    if (id === Special.Talent) return this.labelShow(FateModel?.getNowLeftTalentPoint() ?? 0);
    if (id === Special.ArenaTicket) return `${count}/${registry.get('ArenaModel')?.getArenaTicketMax() ?? 0}`;
    if (id !== Special.CuriosResource) return this.labelShow(count);
    const { CuriosBaseConfig } = GameModules.Config;
    // Five-digit counts are shown in units of ten thousand with one decimal: 12,345 / 1000 rounds
    // to 12, and / 10 gives 1.2. The upper end, 99,999, becomes 10. Other counts take the usual
    // short form.
    const short =
      count >= 10_000 && count <= 99_999 ? `${Math.round(count / 1000) / 10}${text(30020170)}` : this.labelShow(count); // 万
    return `${short}/${CuriosBaseConfig?.freeResMax ?? 0}`;
  }

  updateTimeLabel(): void {
    const { ItemModel } = GameModules;
    const next = ItemModel?.getTimeItemNextRestoreTime(this.data.itemId) ?? 0;
    // Without a pending restore time, or without the model, the label takes no space and its
    // countdown is stopped.
    UIUtils.setIncludeInLayoutVisible(this.itemTimerLab, next > 0);
    if (next > 0) this.itemTimerLab.SetEndTime(next / 1000);
    else this.itemTimerLab.Stop();
  }

  /**
   * Writes a count from the caller, with undefined as 0. The next item update or data change
   * replaces it.
   */
  setItemCount(count: number | undefined): void {
    this.countLabel.text = this.labelShow(count ?? 0);
  }

  labelShow(count: number): string {
    return CommonUtils.overLength(count);
  }

  onIconClicked(): void {
    // The window may open before its data has arrived.
    if (!this.data) return;
    const { itemId, notExcuseIconClick } = this.data;
    const item = GameModules.Config.AssetsConfig?.[itemId];
    if (notExcuseIconClick || !item) return;
    // Test mode adds the item id to the title.
    const titleText = text(item.name) + (AppInfo.testMode ? `【${itemId}】` : '');
    CommonDescPop.show({ titleText, descText: text(item.desc), bindNode: this.iconBtn });
  }

  onClickedAddBtn(): void {
    if (!this.data) return;
    const { itemId } = this.data;
    // Two items have their own windows; all others open the list of their sources.
    if (itemId === Special.CuriosResource) openWindow('CuriosShowConvertPanel');
    else if (itemId === Special.TopArenaTicket) {
      const shop = classOf<{ show(id: number): boolean }>('CommonBuyItemPanel');
      // A missing shop class and a `show` that returns false both lead to the same tip.
      if (!shop?.show(GameConst.TopArenaTicketShopId)) tip(CANNOT_BUY);
    } else openWindow('ItemWayView', itemId);
  }
}

export class CurrencyItem2 extends CurrencyItem {}

/** The plus button calls `callBack` instead of opening the item's sources. */
export class CurrencyItemCallBack extends CurrencyItem {
  protected override dataChanged(): void {
    super.dataChanged();
    // Has to follow the base method, which sets the button from the item's sources and
    // `isHideAddBtn`. A callback shows the button regardless of both.
    if (this.data?.callBack) this.showAddButton(true);
  }

  override onClickedAddBtn(): void {
    if (this.data?.callBack) this.data.callBack();
    else super.onClickedAddBtn();
  }
}
