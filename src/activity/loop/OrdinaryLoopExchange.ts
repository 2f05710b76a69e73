/*
 * Lists shop entries that a player needs only once and lets them be bought. The window takes the
 * entry ids from the row of the running event and pairs each with whether its content is still
 * missing; the cells look up name, reward and price themselves. A purchase is only sent from here.
 * The window listens to shop and fashion events, and drawing again works out ownership anew.
 */
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { RewardState } from '../../ui/progress/MilestoneBar';
import { showPrice } from '../../ui/shop/packs';
import { eventWindow } from '../base/eventWindow';
import type { ActivityRankData } from './ActivityRankData';
import { LOOP } from './rows';

const LEFT = 30033539; // 剩余{0}
/** Item type of fashion, which is not stored in the bag. */
const LOOK = 10;

interface Entry {
  shopId: number;
  /** Not owned yet. */
  isLeft: boolean;
}

/** Whether the player owns the content of an entry. */
function isOwned(shopId: number): boolean {
  // Ownership is judged by the first reward alone. An entry without rewards counts as not owned.
  const [reward] = GameModules.Config.ShopConfig?.[shopId]?.rewards ?? [];
  if (!reward) return false;
  // Fashion would have a bag count of 0 even when owned, so its activation is checked instead.
  if (GameModules.Config.AssetsConfig?.[reward.id]?.type === LOOK)
    return GameModules.FashionModel.IsFashionActive(reward.id);
  return GameModules.ItemModel.GetItemCount(reward.id) > 0;
}

export interface OrdinaryLoopExchangeItem extends OrdinaryLoopExchangeItemSkin {}
/** Cell of an item that is needed only once. */
export class OrdinaryLoopExchangeItem extends ItemRenderer<Entry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => GameModules.ShopModel.sendBuyItem(this.data.shopId));
  }

  protected override dataChanged(): void {
    const { shopId, isLeft } = this.data;
    const [reward] = GameModules.Config.ShopConfig?.[shopId]?.rewards ?? [];
    this.nameLab.text = reward ? text(GameModules.Config.AssetsConfig?.[reward.id]?.name ?? 0) : '';
    // The remaining amount is 1 or 0, since one purchase is enough.
    this.leftLab.text = text(LEFT, Number(isLeft));
    this.item.data = { ...reward, count: 1, state: isLeft ? RewardState.Locked : RewardState.Taken };
    showPrice(this.buyBtn, { id: shopId });
    // An owned entry stays in the list, but its button is disabled and grey.
    this.buyBtn.enabled = isLeft;
    Util.setGray(this.buyBtn, !isLeft);
  }
}

export interface OrdinaryLoopExchange extends OrdinaryLoopExchangeSkin {}
/** Exchange shop of the event. */
export class OrdinaryLoopExchange extends eventWindow<ActivityRankData>({
  type: LOOP,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item', 'FASHION_UPDATE'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.moneyItem.data = { itemId: Item.Affinity };
  }

  protected draw(data: ActivityRankData): void {
    const { shopIds = [] } = GameModules.Config.Activity6Config?.[data.id] ?? {};
    this.list.updateData(shopIds.map((shopId) => ({ shopId, isLeft: !isOwned(shopId) })));
  }
}
