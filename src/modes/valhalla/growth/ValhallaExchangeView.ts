/*
 * Offers heroes in exchange for items, one row per entry of a shop tab. Each row shows its price
 * against what the player holds, but every exchange button runs the same exchangeAll, which
 * computes counts for the whole tab within the free places and sends them in one request. The
 * purchase message then rebuilds the rows with new counts.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { ItemType } from '../../../ui/items/ItemIcon';
import { exchanges } from './exchange';

const TITLE = 30036063; // 故物兑换
const NOTHING = 30036100; // 故物还不够兑换英灵
const IS_FULL = 30036073; // 英灵殿已满，请先整理
const TAB = 14;
const [SHORT, ENOUGH] = [0xeda393, 0xffffff];

const entries = () => GameModules.ShopModel.getCfgListByTab(TAB);
const held = (item: number): number => GameModules.ItemModel.GetItemCount(item);

const isHero = (item: number): boolean => GameModules.Config.AssetsConfig?.[item]?.type === ItemType.ValhallaHero;
/**
 * `room` limits how many heroes may be added; entries that isHero does not recognise are told
 * apart by the callback.
 */
const affordable = (room: number): Record<number, number> =>
  exchanges(entries(), held, (id) => GameModules.RechargeModel.getBuyCount(id), { room, isHero });

/** Exchanges everything for which there is room. */
function exchangeAll(): void {
  const counts = affordable(GameModules.ValhallaModel.freePlaces);
  // An empty result has two possible causes. Computing again with unlimited room separates them:
  // if something is affordable then, the lack of places was the obstacle, otherwise the lack of
  // items.
  if (Object.keys(counts).length) GameModules.ShopModel.sendMultiBuyItem(counts);
  else tip(Object.keys(affordable(Number.POSITIVE_INFINITY)).length ? IS_FULL : NOTHING);
}

export interface ValhallaExchangeItem extends ValhallaExchangeItemSkin {}
/** Row of a hero with his price. */
export class ValhallaExchangeItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Not limited to this row: a click on a grey button can still exchange what other rows offer.
    this.exchangeBtn.addClickEvent(exchangeAll);
  }

  protected override dataChanged(): void {
    const { ShopModel: shop } = GameModules;
    const row = shop.getCfgById(this.data);
    // Just the first cost is displayed. An entry without one leaves the cell as it was.
    const [cost] = row?.cost ?? [];
    if (!row || !cost) return;
    this.costIcon.data = { id: cost.id };
    this.countLab.text = `${held(cost.id)}/${cost.count}`;
    // Exactly the required count is enough: 10/10 has the normal colour and 9/10 the colour for a
    // shortage.
    this.countLab.textColor = held(cost.id) < cost.count ? SHORT : ENOUGH;
    this.rewardList.updateData([...row.rewards]);
    Util.setGray(this.exchangeBtn, !shop.canOfferItem(row.id, 1));
  }
}

export interface ValhallaExchangeView extends ValhallaExchangeViewSkin {}
/** Exchange shop for heroes that are not in the pools. */
export class ValhallaExchangeView extends BaseEuiView {
  static checkRedPoint(): boolean {
    const { ShopModel: shop, UnlockSystem: systems } = GameModules;
    return systems.isSystemUnlock(System.Valhalla) && entries().some(({ id }) => shop.canOfferItem(id, 1));
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.Shop_Buy_Item, this.playerChanged);
    this.playerChanged();
  }

  protected override playerChanged(): void {
    this.list.updateData(entries().map(({ id }) => id));
  }
}
