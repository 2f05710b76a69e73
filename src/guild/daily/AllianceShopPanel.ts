/*
 * Shows the goods of the guild's shop page as a sorted list and sells them through
 * `CommonBuyItemPanel`. Stock, unlocking and price are worked out from the shop's rows and the
 * purchase counts on each draw, so neither the panel nor its cells store them. Purchases, guild
 * changes and player changes lead to `draw`, which hands the sorted rows to the cells. The same
 * helpers tell the feature's red point whether a free item is waiting.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ShopRow } from '../../shop/shop/rows';
import { CostType } from '../../ui/currency';
import { CommonBuyItemPanel } from '../../ui/trade/CommonBuyItemPanel';
import { forMembers } from '../base/members';
import { GUILD_TAB } from './rules';

const LOCKED = 30030757; // 仙盟{0}级解锁

type Ware = ShopRow & { isSoldOut?: boolean };

const wares = (): Ware[] => GameModules.ShopModel?.getCfgListByTab(GUILD_TAB) ?? [];
/**
 * A limit of 5 with 2 bought leaves 3, and with 7 bought it leaves 0 instead of -2. A limit of 0
 * or less means unlimited, and infinity never equals 0 in the checks for used-up wares.
 */
const leftOf = ({ id, limit }: Ware): number =>
  limit > 0 ? Math.max(0, limit - (GameModules.RechargeModel?.getBuyCount(id) ?? 0)) : Number.POSITIVE_INFINITY;
const isSold = (ware: Ware): boolean => !!ware.isSoldOut || leftOf(ware) === 0;
const isOpen = ({ id }: Ware): boolean => !!GameModules.ShopModel?.checkUnlockByShopId(id);
/**
 * An empty cost list is not enough: a ware with a positive `payId` has a price outside that list.
 */
const isFree = ({ payId = 0, cost }: Ware): boolean => !(payId > 0) && !cost.length;

/** Whether the shop has an unclaimed free item. */
export const hasFreeWare = (): boolean => wares().some((ware) => isFree(ware) && isOpen(ware) && leftOf(ware) > 0);

export interface AllianceShopItem extends AllianceShopItemSkin {}
/** Cell of an item in the guild shop. */
export class AllianceShopItem extends ItemRenderer<Ware> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => CommonBuyItemPanel.show(this.data.id));
  }

  protected override dataChanged(): void {
    const ware = this.data;
    const { name, rewards, cost, limit, limitType = 0, conditions } = ware;
    const [reward] = rewards;
    const [price] = cost;
    this.itemIcon.data = reward;
    this.nameLab.text = text(name ?? GameModules.Config.AssetsConfig?.[reward?.id]?.name ?? 0);
    if (price) this.buyBtn.setCostData({ costType: CostType.Prop, costId: price.id, costCount: price.count });
    else this.buyBtn.setFree();
    this.limitLab.text = limit > 0 ? `${text(GameConst.ShopLimitTypeLangConfig[limitType])}：` : '';
    this.countLab.text = limit > 0 ? `${leftOf(ware)}/${limit}` : '';
    this.countLab.textColor = isSold(ware) ? 0x7a0101 : 0x3c9328;
    // Locked wins over sold out. The red point below relies on this state, so a free item gets
    // none while it is locked or used up.
    this.currentState = !isOpen(ware) ? 'locked' : isSold(ware) ? 'soldOut' : 'open';
    this.lockLab.text = text(LOCKED, conditions?.[0]?.value ?? 1);
    UIUtils.ShowRedPoint(this.buyBtn, this.currentState === 'open' && isFree(ware));
  }
}

export interface AllianceShopPanel extends AllianceShopPanelSkin {}
/** Guild shop. Available items come first, those that require a higher guild level last. */
export class AllianceShopPanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.moneyItem.data = { itemId: Item.GuildMerit, isHideAddBtn: true };
    for (const event of [MessageDef.Shop_Buy_Item, MessageDef.GUILD_INFO_UPDATE]) this.observe(event, this.draw);
  }

  protected override OnOpen(): void {
    this.draw();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private draw(): void {
    // Each rule decides only if the one before gives 0. Wares with none left go to the end, even
    // behind locked ones; then unlocked come before locked, then higher priority first.
    const order = (a: Ware, b: Ware) =>
      Number(leftOf(a) === 0) - Number(leftOf(b) === 0) ||
      Number(isOpen(b)) - Number(isOpen(a)) ||
      b.priority - a.priority;
    // `sort` works in place, so the copy keeps the shop model's own array in its order.
    this.list.updateData([...wares()].sort(order));
  }
}
