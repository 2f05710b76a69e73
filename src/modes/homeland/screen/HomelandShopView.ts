/*
 * Turns the shop table into one tab of offers, three to a row, and draws them. The view rebuilds
 * its whole list when it opens, when the player changes and after a purchase. Each rebuild filters
 * the table, marks offers whose pieces are no longer needed, sorts them and cuts them into rows. A
 * row passes its offers to an inner list, whose cells work out price, limit and state again from
 * the same helpers that the sorting uses.
 */
import { records } from '../../../core/config/rows';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ShopRow } from '../../../shop/shop/rows';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonBuyItemPanel } from '../../../ui/trade/CommonBuyItemPanel';

const [TAB, MONEY] = [23, 224];
const LOCKED = 30107138; // 家园{0}级解锁
const IN_A_ROW = 3;

/** An offer of the homeland's shop. */
type Ware = ShopRow & { isSoldOut: boolean };

const leftOf = ({ id, limit = 0 }: ShopRow): number => limit - GameModules.RechargeModel.getBuyCount(id);
/**
 * A limit of 0 or none means unlimited, so the purchase count matters only when the limit is
 * positive.
 */
const isSold = (ware: Ware): boolean => ware.isSoldOut || (ware.limit > 0 && leftOf(ware) <= 0);
const isOpen = ({ conditions }: ShopRow): boolean => GameModules.UnlockSystem.checkConditions(conditions ?? []);

export interface HomelandShopItem extends HomelandShopItemSkin {}
export class HomelandShopItem extends ItemRenderer<Ware> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The offer is read at the click, so a cell that has since received other data still opens the
    // panel for the offer it shows.
    this.buyBtn.addClickEvent(() => CommonBuyItemPanel.show(this.data.id));
  }

  protected override dataChanged(): void {
    const ware = this.data;
    const { rewards, cost, limit = 0, limitType = 0, conditions, name } = ware;
    const [reward] = rewards;
    this.itemIcon.data = reward;
    this.nameLab.text = text(name ?? GameModules.Config.AssetsConfig?.[reward?.id]?.name ?? 0);
    const [price] = cost ?? [];
    if (price) this.buyBtn.setCostData({ costType: CostType.Prop, costId: price.id, costCount: price.count });
    else this.buyBtn.setFree();
    this.limitGr.visible = limit > 0;
    this.limitLab.text = `${text(GameConst.ShopLimitTypeLangConfig[limitType])} ${Math.max(0, leftOf(ware))}/${limit}`;
    this.currentState = isSold(ware) ? 'soldOut' : isOpen(ware) ? 'open' : 'locked';
    this.lockLab.text = text(LOCKED, conditions?.[0]?.value ?? 1);
    // The red point marks an offer that costs nothing and can be taken now. It depends on the
    // state set above, so it has to come after it.
    UIUtils.ShowRedPoint(this.buyBtn, !price && this.currentState === 'open');
  }
}

/** A row of three offers. */
export interface HomelandShopGroupItem extends HomelandShopGroupItemSkin {}
export class HomelandShopGroupItem extends ItemRenderer<Ware[]> {
  protected override dataChanged(): void {
    this.list.updateData(this.data);
  }
}

export interface HomelandShopView extends HomelandShopViewSkin {}
/** Shop for pieces of buildings, with the currency of the homeland. */
export class HomelandShopView extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    return false;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.moneyItem.data = { itemId: MONEY, isHideAddBtn: true };
    this.observe('Shop_Buy_Item', this.refreshList);
  }

  protected override OnOpen(): void {
    this.refreshList();
  }

  protected override playerChanged(): void {
    this.refreshList();
  }

  /** Pieces that no building needs are marked as sold out. */
  preShopCfgList(): Ware[] {
    const model = GameModules.HomelandModel;
    const { ShopConfig, AssetsConfig, HomelandBuildingConfig } = GameModules.Config;
    return records(ShopConfig)
      .filter(({ tab }) => tab === TAB)
      .map((row) => {
        const piece = row.rewards[0]?.id ?? 0;
        const id = AssetsConfig?.[piece]?.param ?? 0;
        if (!HomelandBuildingConfig?.[id]) return { ...row, isSoldOut: false };
        // Pieces already spent on the building are subtracted from its maximum. With a maximum of
        // 100 and 40 spent, 60 are needed, so the offer is sold out once the player holds 60.
        const spent = model.getBuildingStarFragment(id, model.getBuildingLevel(id));
        const needed = model.getBuildingMaxStarFragment(id) - spent;
        return { ...row, isSoldOut: needed <= GameModules.ItemModel.GetItemCount(piece) };
      });
  }

  refreshList(): void {
    // Smaller numbers come first: open offers, then locked ones, then sold ones, each by falling
    // priority. With priority 5 these are -32773, -5 and, if sold but open, 1015803. Priorities
    // must stay far below 2 ** 15 or they would mix the groups.
    const order = (ware: Ware): number =>
      Number(isSold(ware)) * 2 ** 20 - Number(isOpen(ware)) * 2 ** 15 - (ware.priority ?? 0);
    const wares = this.preShopCfgList().sort((a, b) => order(a) - order(b));
    // Rounding up keeps an incomplete last row: 7 offers give rows of 3, 3 and 1.
    const rows = Array.from({ length: Math.ceil(wares.length / IN_A_ROW) }, (_, i) =>
      wares.slice(i * IN_A_ROW, (i + 1) * IN_A_ROW),
    );
    this.list.updateData(rows);
  }
}
