/*
 * Fills a bubble with the name, owned number and description of an item, and with the buttons that
 * apply to it. OnOpen keeps the item in a field, which the buttons read when tapped, and
 * subscribes to the update message of that one id. Each update runs countChanged, which closes the
 * bubble or draws it again through showItem. The buttons lead to other windows for sources, sale,
 * use and details.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import type { DisplayObject } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { BubbleView } from '../popups/bubbles/BubbleView';
import type { Stack } from '../rows';
import { QualityUtil } from '../values/QualityUtil';
import { classOf, openWindow } from '../windows';
import { CommonSellItemPanel, DISMISSED } from './CommonSellItemPanel';
import { ItemWayView } from './ItemWayView';

/** An item with the options for its tips. */
export interface ItemData extends Stack {
  /** The player owns the item, so he can use and sell it. */
  isOwner?: boolean;
  param?: number;
  /**
   * Hides the button that leads to the sources of the item.
   */
  notShowGetWat?: boolean;
}

const CURIO_PIECE = 25;
const FASHION_PIECE = 26;
/** Item type → window for using the item. */
const USE_WINDOWS: Record<number, string> = {
  104: 'ArtifactItemUseView',
  106: 'ArtifactItemUseView',
  108: 'QiXiTalkItemUseView',
};

export interface ItemTipsView extends ItemTipsViewSkin {}

/** Describes an item, next to the tapped icon. */
export class ItemTipsView extends BubbleView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private item!: ItemData;

  protected override initUI(): void {
    super.initUI();
    this._AddClick(this.wayBtn, () => openWindow(ItemWayView, this.item.id));
    this._AddClick(this.sellBtn, () => openWindow(CommonSellItemPanel, this.item.id));
    this._AddClick(this.useBtn, this.onUse);
    this._AddClick(this.detailBtn, this.onDetail);
  }

  protected override OnOpen(item: ItemData, node?: DisplayObject | null): void {
    this.item = item;
    this.itemIcon.data = item;
    this.itemIcon.setShowInfo(false);
    this.showItem();
    this.placeAt(node);
    // The id is part of the message name, so changes of other items do not redraw the bubble.
    this.observe(`${MessageDef.ITEM_UPDATE}${item.id}`, this.countChanged);
  }

  /** Nothing can be done with an item that is used up. */
  private countChanged(): void {
    const { item } = this;
    const count = GameModules.ItemModel?.GetItemCount(item.id) ?? 0;
    // A bubble for an item that is not owned stays open at 0, since it only informs.
    if (item.isOwner && !count) {
      this.CloseSelf();
      return;
    }
    // A copy carries the new number to the icon; the object passed in by the caller keeps its own.
    if (item.isOwner) this.itemIcon.data = { ...item, count };
    this.showItem();
  }

  private showItem(): void {
    const { id, isOwner, notShowGetWat } = this.item;
    const row = GameModules.Config.AssetsConfig?.[id];
    if (!row) return;
    // In test mode the id follows the name in brackets.
    this.nameLabel.text = text(row.name) + (AppInfo.testMode ? `【${id}】` : '');
    QualityUtil.setLabelQualityStyle(this.nameLabel, row.quality);
    const owned = CommonUtils.overLength(GameModules.ItemModel?.GetItemCount(id) ?? 0);
    this.countLabel.text = text(30020100) + owned; // 拥有：
    // The number is filled in above in any case but shown only for rows that ask for it and for
    // curio pieces.
    this.countLabel.visible = row.ifShow === 1 || row.type === CURIO_PIECE;
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(text(row.desc));
    this.sellBtn.label = text(row.type === DISMISSED ? 30080344 : 30031811); // 遣散 / 出售
    Util.setIncludeInLayoutVisible(this.wayBtn, !notShowGetWat && !!row.itemWay?.length);
    Util.setIncludeInLayoutVisible(this.detailBtn, row.type === CURIO_PIECE || row.type === FASHION_PIECE);
    // Use and sale need an owner as well as a matching entry in the row: a use type or a price.
    Util.setIncludeInLayoutVisible(this.useBtn, !!isOwner && !!row.useType);
    Util.setIncludeInLayoutVisible(this.sellBtn, !!isOwner && !!row.price);
    const buttons = [this.wayBtn, this.detailBtn, this.useBtn, this.sellBtn];
    // Has to come last, because it reads the visibility that the calls above have just set. With
    // no button left, the group takes up no room either.
    Util.setIncludeInLayoutVisible(
      this.buttonGroup,
      buttons.some((button) => button.visible),
    );
  }

  private onUse(): void {
    const { id } = this.item;
    const use = GameModules.Config.AssetsUseConfig?.[id];
    if (!use) return;
    // Without a limit the uses are not counted at all.
    if (use.limit) {
      const elixir = GameModules.Config.AlchemyElixirConfig?.[id];
      const ShopModel = classOf<{ getPrivilegeAddMaxNum(subType: number, limit: number): number }>('ShopModel');
      // For an elixir, ShopModel can supply a different limit. If the item is no elixir or the
      // class is not available, the left side is undefined and the limit of the row applies.
      const limit = (elixir && ShopModel?.getPrivilegeAddMaxNum(elixir.subType, use.limit)) ?? use.limit;
      // With a limit of 5, the fifth use is still allowed; after it the tip appears instead of the
      // window.
      if ((GameModules.ItemModel?.GetItemUseRecord(id) ?? 0) >= limit) {
        tip(30031809); // 今日使用次数已达上限
        return;
      }
    }
    // The type comes from AssetsUseConfig, not from the item type in AssetsConfig. Types without a
    // window of their own use the general one.
    openWindow(USE_WINDOWS[use.type] ?? 'ItemUseView', this.item);
  }

  private onDetail(): void {
    const row = GameModules.Config.AssetsConfig?.[this.item.id];
    if (row?.type === CURIO_PIECE) {
      const curios = records(GameModules.Config.CuriosConfig);
      // If several curios name the same piece, the last one wins. The list may have gaps, hence
      // the check of each entry.
      const curio = curios.findLast((entry) => entry?.pieceID === row.id);
      if (curio) openWindow('CuriosInfoMainWin', curio.id);
    } else {
      // The button is visible only for the two piece types, so this branch is for fashion pieces.
      // Their param is the id of a shop entry, whose first reward is the one to show.
      const [reward] = GameModules.Config.ShopConfig?.[row?.param ?? 0]?.rewards ?? [];
      if (reward) openWindow('FashionInfoView', reward.id);
    }
  }
}
