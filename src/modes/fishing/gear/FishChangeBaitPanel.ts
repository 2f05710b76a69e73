/*
 * Lets the player choose baits by type, buy them and fill the bait bag, whose baits are used one
 * after the other. Updatecontent rebuilds the bait list from the config, the item counts and the
 * model, restores the selection, fills the bag and ends with showChosen, which decides what can be
 * done with the selected bait. The buttons only send requests; the display follows when the
 * observed messages or a change of the player call Updatecontent again. The cells at the end draw
 * the entries prepared here.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { BASIC_BAIT } from '../rules';
import type { BaitRow } from '../tables';

/** Shop tab for baits. */
const SHOP = 12;
/**
 * Number of places drawn for the bag, filled or not.
 */
const BAG = 5;
const TITLE = 30035810; // 鱼饵
const NEVER_ENDS = 30035896; // 随手可得，永远用不完
const ASK_OUT = 30035897; // 把这种鱼饵从饵袋中取出吗？
const ABOUT_BAG = 30035898; // 一种鱼饵用完后，自动换上饵袋中的下一种；全部用完后改用蚯蚓。
const FULL = 30035900; // 饵袋已满，请先取出一种
/** `showType` of baits that are listed only while the player owns some. */
const WHEN_OWNED = 2;

export enum BaitTitleState {
  Normal = 0,
  isUsing = 2,
  BeiYong = 3,
}
const MARKS: Record<BaitTitleState, string> = {
  [BaitTitleState.Normal]: '',
  [BaitTitleState.isUsing]: 'common_bm_shiyongzhong',
  [BaitTitleState.BeiYong]: 'ui_ghye_bm_beiyong',
};

/**
 * A bait as its cell needs it. Entries are made afresh on each update, so they are snapshots and
 * not kept in step with the model.
 */
interface BaitEntry {
  id: number;
  num: number;
  status: BaitTitleState;
  isUnlock: boolean;
  isDefault: boolean;
}
/**
 * An empty place is an object without itemData, so that the list still draws a cell for it.
 */
interface BagPlace {
  itemData?: { id: number; num: number; isUnlock: true };
}

const countOf = (id: number): number => GameModules.ItemModel.GetItemCount(id);

function entryOf({ id }: BaitRow): BaitEntry {
  const { FishingModel: model } = GameModules;
  const isDefault = id === BASIC_BAIT;
  const waits = model.checkIsInBaitBag(id) ? BaitTitleState.BeiYong : BaitTitleState.Normal;
  // The bait in use takes precedence over one waiting in the bag. The basic bait does not get the
  // mark for being in use, even while it is.
  const status = model.getNowBait() === id && !isDefault ? BaitTitleState.isUsing : waits;
  // The basic bait counts as unlocked with a count of 0; others need at least one in stock.
  return { id, num: countOf(id), status, isUnlock: isDefault || countOf(id) > 0, isDefault };
}

export interface FishChangeBaitPanel extends FishChangeBaitPanelSkin {}
/** Owned baits, and the list of baits to use one after the other. */
export class FishChangeBaitPanel extends BaseEuiView {
  private types: number[] = [];

  protected override initUI(): void {
    const { FishingModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    // A new type passes true and so drops the old selection, whereas a tap on a bait keeps the one
    // just made.
    this._AddItemClick(this.typeList, () => this.Updatecontent(true));
    this._AddItemClick(this.baitList, () => this.Updatecontent());
    // Tapping a filled place asks before the bait is taken out. Empty places do nothing.
    this._AddItemClick(this.bagList, ({ item }: ItemTapEvent) => {
      const { itemData } = item as BagPlace;
      if (itemData)
        askInTurn([{ text: text(ASK_OUT), key: 'fish_bait_unequip' }], () => model.sendFoodUnequip(itemData.id));
    });
    this._AddClick(this.putInBtn, () => {
      // A full bag is reported before anything is sent to the model.
      if (model.isMaxBaitBagCount()) tip(FULL);
      else if (this.chosen) model.sendFoodPutin(this.chosen.id);
    });
    this._AddClick(this.takeOutBtn, () => this.chosen && model.sendFoodUnequip(this.chosen.id));
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.bagHelpBtn, () => CommonDescPop.show({ descText: text(ABOUT_BAG), bindNode: this.bagHelpBtn }));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const all = records(GameModules.Config.FishBaitConfig);
    // Collects each type once. The comparison function is needed because sort would otherwise
    // compare as text and put 10 before 2.
    this.types = [...new Set(all.map(({ type }) => type))].sort((a, b) => a - b);
    this.typeList.updateData(this.types);
    // Must be set before the update at the end, which reads the type at the selected index.
    this.typeList.selectedIndex = 0;
    for (const event of [
      MessageDef.FISH_BAIT_UPDATE,
      MessageDef.FISH_UNEQUIP_BAIT_BAG_UPDATE,
      MessageDef.FISH_START_FISHING_UPDATE,
      // The last allowed purchase ends the sale.
      MessageDef.Shop_Buy_Item,
    ])
      this.observe(event, () => this.Updatecontent());
    this.Updatecontent(true);
  }

  /**
   * Item counts decide which baits are listed and which buttons appear, so a change of the player
   * rebuilds both.
   */
  protected override playerChanged(): void {
    this.Updatecontent();
  }

  /**
   * Reads the selection from the list's current data, so its result changes as soon as the list is
   * updated.
   */
  private get chosen(): BaitEntry | undefined {
    return this.baitList.dataProvider?.getItemAt(this.baitList.selectedIndex) as BaitEntry | undefined;
  }

  /** After a change of the tab the list starts at its top. */
  private Updatecontent(isNew = false): void {
    const type = this.types[this.typeList.selectedIndex];
    // Baits with showType 2 are left out once the player has none; others stay listed with a count
    // of 0.
    const rows = records(GameModules.Config.FishBaitConfig).filter(
      (row) => row.type === type && (row.showType !== WHEN_OWNED || countOf(row.id) > 0),
    );
    // Other baits of the list can appear and disappear while the player fishes.
    const selected = isNew ? -1 : rows.findIndex(({ id }) => id === this.chosen?.id);
    this.baitList.updateData(rows.map(entryOf), isNew);
    // A selection that is gone gives -1, which becomes the first entry.
    this.baitList.selectedIndex = Math.max(0, selected);
    // Baits that have run out are skipped and later ones move up, so there are no gaps between
    // filled places.
    const bag = (GameModules.FishingModel.getFishInfo().foodBag ?? []).filter((id) => countOf(id) > 0);
    // Fills up to the fixed number of places: with two baits in stock, places 0 and 1 hold them
    // and the other three are empty objects.
    this.bagList.updateData(
      Array.from(
        { length: BAG },
        (_, i): BagPlace => (bag[i] ? { itemData: { id: bag[i], num: countOf(bag[i]), isUnlock: true } } : {}),
      ),
    );
    this.showChosen();
  }

  private showChosen(): void {
    const { chosen } = this;
    this.chosenGroup.visible = !!chosen;
    const item = GameModules.Config.AssetsConfig?.[chosen?.id ?? 0];
    // With no bait to show, the group has already been hidden above; the rest needs both the entry
    // and its item row.
    if (!chosen || !item) return;
    const { id, isDefault, num } = chosen;
    const { FishingModel: model, ShopModel: shop } = GameModules;
    this.chosenIcon.data = { id, count: num, blockClick: true };
    this.nameLab.text = text(item.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, item.quality);
    this.descLab.textFlow = Util.generateTextFlowByLangId(item.desc);
    const isWaiting = model.checkIsInBaitBag(id);
    // Taking out, putting in and buying exclude one another. A bait in stock outside the bag can
    // be put in; with none left it can be bought if the shop allows it, otherwise the tip appears.
    // The basic bait is neither put in nor bought.
    const canPutIn = !isWaiting && !isDefault && num > 0;
    // A bait already in the bag can show this beside the button for taking it out.
    const canBuy = !canPutIn && !isDefault && !!shop?.checkCanQuickBuy(id, SHOP);
    Util.setIncludeInLayoutVisible(this.putInBtn, canPutIn);
    Util.setIncludeInLayoutVisible(this.takeOutBtn, isWaiting);
    Util.setIncludeInLayoutVisible(this.buyGroup, canBuy);
    const cost = shop?.getShopConfigByItemId(id, SHOP)?.cost?.[0];
    // The price is refreshed whenever the shop has one, even if the group around it is hidden.
    if (cost) this.buyCost.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
    const isIdle = !canPutIn && !isWaiting && !canBuy;
    Util.setIncludeInLayoutVisible(this.tipLab, isIdle);
    // The basic bait is described as endless; others use the text of their own config row.
    this.tipLab.text = text(isDefault ? NEVER_ENDS : (GameModules.Config.FishBaitConfig?.[id]?.desc ?? 0));
  }

  private buy(): void {
    // With nothing selected, isDefault falls back to true, so the condition below prevents a
    // purchase.
    const { id = 0, isDefault = true } = this.chosen ?? {};
    const sale = GameModules.ShopModel?.getShopConfigByItemId(id, SHOP);
    if (sale && !isDefault) registry.get('CommonBuyItemPanel')?.show(sale.id);
  }
}

export interface FishChangeBaitTab extends FishChangeBaitTabSkin {}
export class FishChangeBaitTab extends ItemRenderer<number> {
  /**
   * The data is the bait type itself, used as the index into the configured names.
   */
  protected override dataChanged(): void {
    this.nameLab.text = text(GameModules.Config.FishBaseConfig?.fishBaitTypeName[this.data] ?? 0);
  }
}

export interface FishChangeBaitCell extends FishChangeBaitCellSkin {}
export class FishChangeBaitCell extends ItemRenderer<BaitEntry> {
  protected override dataChanged(): void {
    const { id, num, status, isUnlock, isDefault } = this.data;
    this.icon.data = { id, count: num, blockClick: true };
    // The lock depends on owning the bait and not on its place in the bag.
    this.lockGroup.visible = !isUnlock;
    this.defaultLab.visible = isDefault;
    this.markImg.source = MARKS[status];
  }
}

export interface FishChangeTopBaitCell extends FishChangeTopBaitCellSkin {}
/** A slot of the bait bag. */
export class FishChangeTopBaitCell extends ItemRenderer<BagPlace> {
  protected override dataChanged(): void {
    const { itemData } = this.data;
    // The icon is hidden for an empty place, because its old data stays set when a cell is reused.
    this.icon.visible = !!itemData;
    if (itemData) this.icon.data = { id: itemData.id, count: itemData.num, blockClick: true };
  }
}
