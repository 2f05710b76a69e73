/*
 * Crafts items by buying them in the shop: a recipe is a shop row whose first cost is the material
 * and whose first reward is the product. Types fill the tabs, the chosen type gives the recipes,
 * and the chosen recipe drives the amount input and the counts. `onComposeBtn` sets `_inAim` and
 * sends the purchase, and `onBuyCallback` then plays the effect and shows the rewards. Closing the
 * window or changing the type shows waiting rewards early, so `showRewards` must run once and no
 * more for each purchase.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import { playOnce } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { DungeonConst } from './gourds';

const NOTHING_CHOSEN = 30108052; // 请先选择要合成的物品
const TOO_LITTLE = 30108051; // 材料不足
const TIPS: Record<number, number> = { 1: 30108046, 2: 30108047 }; // 引魄香可引来野生宠魂 / 葫芦品质越高，收服的机会越大
const [ENOUGH, SHORT] = [0xffffff, 0xff6666];
const GROUND = 0x6e6252;

interface Recipe {
  id: number;
  type: number;
  name: string;
  quality: number;
  icon: string;
  /** Number of products that the player owns. */
  count: number;
  /**
   * Tint behind the number, taken from the gourd colours of the same quality, or `GROUND` where
   * there is none.
   */
  numBgColor: number;
}

const countOf = (id: number): number => GameModules.ItemModel.GetItemCount(id);

export interface DungeonPetSoulComposeItem extends DungeonPetSoulComposeItemSkin {}
/** Row of a recipe. */
export class DungeonPetSoulComposeItem extends ItemRenderer<Recipe> {
  protected override dataChanged(): void {
    const { name, quality, icon, count, numBgColor } = this.data;
    this.frameImg.source = `gcec_bm_pz_${quality}`;
    this.labName.text = name;
    this.labName.strokeColor = QualityUtil.getQualityStrokeColor(quality);
    this.labName.stroke = 2;
    this.imgIcon.source = icon;
    this.numLab.text = String(count);
    this.numBg.tint = numBgColor;
  }

  setSelect(isSelected: boolean): void {
    this.imgSelected.visible = isSelected;
  }
}

export interface DungeonPetSoulComposeMainView extends DungeonPetSoulComposeMainViewSkin {}
/** Window for crafting incense and gourds. */
export class DungeonPetSoulComposeMainView extends BaseEuiView {
  /**
   * Type of the open tab; `_curShopId` is the selected shop row in it, with 0 for no selection.
   */
  private _curType = 0;
  private _curShopId = 0;
  /** True from the request until the end of the animation. */
  private _inAim = false;
  /** Shows the crafted items: after the animation, or when the player leaves. */
  private showRewards: (() => void) | undefined;

  /**
   * Flattens the configuration into a single list, whose order is also the order of the tabs.
   */
  private get types() {
    return Object.values(GameModules.Config.PetSoulItemSynthesisTypeConfig ?? {}).flatMap((type) => type ?? []);
  }

  private rowOf(id: number) {
    return GameModules.Config.ShopConfig?.[id];
  }

  protected override initUI(): void {
    this.commonWin.Title = say('合成');
    this._AddClick(this.btnCompose, () => this.onComposeBtn());
    this._AddItemClick(this.itemList, ({ item }: ItemTapEvent) => this.onItemList(item as Recipe));
    this._AddItemClick(this.childrenTabBar, ({ itemIndex }: ItemTapEvent) =>
      this.changeType(this.types[itemIndex].type),
    );
  }

  protected override OnClose(): void {
    // Rewards that still wait for the animation are shown now, or the player would not see what
    // was crafted.
    this.showRewards?.();
  }

  protected override OnOpen(type = 0): void {
    // Opened without a type, the window starts with the first one configured.
    this._curType = type || (this.types[0]?.type ?? 0);
    this.childrenTabBar.updateData(this.types.map(({ name }) => ({ name: text(name) })));
    // Relies on types being numbered from 1 in tab order: type 2 selects tab 1. Taps go the other
    // way and look the type up by index.
    this.childrenTabBar.selectedIndex = this._curType - 1;
    // Materials and products of all types are observed, not just those of the open tab. The set
    // keeps an item shared by several recipes from being observed twice.
    const things = this.types.flatMap(({ goodsId }) => goodsId.flatMap((id) => this.rowOf(id) ?? []));
    const ids = things.flatMap(({ cost, rewards }) => [...cost, ...rewards].map(({ id }) => id));
    for (const id of new Set(ids)) this.observe(`${MessageDef.ITEM_CHANGE}${id}`, this.onItemChange);
    this.showType();
  }

  /**
   * The selection is settled first, because finishing a waiting effect redraws the view with
   * `_curShopId`.
   */
  private showType(): void {
    this._curShopId = this.autoSelectItem();
    this.endEffect();
    this.updateViewUI();
    // The recipe before stays visible.
    this.itemList.moveToIndex(this.goods.indexOf(this._curShopId) - 1);
  }

  /** Update the list, since the player can receive materials while the window is open. */
  private onItemChange(): void {
    // Counts change while the purchase is being delivered; `end` redraws them when the effect is
    // over.
    if (this._inAim) return;
    // An existing selection is kept. Only if nothing was affordable before does a newly affordable
    // recipe get selected.
    this._curShopId ||= this.autoSelectItem();
    // The amount already entered is passed on, so a change of items does not reset it to 1.
    this.updateViewUI(this.numInput.nowNum);
  }

  private changeType(type: number): void {
    if (type === this._curType) return;
    this._curType = type;
    this.showType();
  }

  private endEffect(): void {
    // Calls back into this method through `end`, which clears `showRewards` beforehand, so the
    // nesting stops after one level.
    this.showRewards?.();
    this._inAim = false;
    for (const effect of [this.spine0, this.spine1, this.spine2]) effect.visible = false;
  }

  private get goods(): number[] {
    return this.types.find(({ type }) => type === this._curType)?.goodsId ?? [];
  }

  /** First recipe with enough materials; 0 for none. */
  autoSelectItem(): number {
    // A recipe without a shop row or a cost counts as not craftable.
    const canMake = (id: number): boolean => {
      const [cost] = this.rowOf(id)?.cost ?? [];
      return !!cost && countOf(cost.id) >= cost.count;
    };
    return this.goods.find(canMake) ?? 0;
  }

  // ---- display

  private updateViewUI(wanted = 1): void {
    this.updateItemListData();
    this.updateSelectItem(wanted);
    this.labTip0.text = TIPS[this._curType] ? text(TIPS[this._curType]) : '';
  }

  private updateItemListData(): void {
    this.itemList.updateData(
      this.goods.flatMap((id): Recipe[] => {
        const product = this.rowOf(id)?.rewards[0]?.id;
        // Recipes whose shop row or product is missing are left out of the list.
        if (!product) return [];
        const quality = QualityUtil.getItemQualityById(product);
        const numBgColor = DungeonConst.PetSoul_local_config[quality]?.numBgColor ?? GROUND;
        const [name, icon] = [ResDataPath.GetItemNameById(product), ResDataPath.GetImgByID(product)];
        return [{ id, type: this._curType, name, quality, icon, count: countOf(product), numBgColor }];
      }),
    );
    // Builds the cells immediately, because `updateSelectItem` reads them from `children` right
    // afterwards.
    this.itemList.validateNow();
  }

  /**
   * Marks the selected cell and sets up the amount for its recipe. Without a matching cell the
   * material and result are hidden and the input is fixed at 1.
   */
  private updateSelectItem(wanted = 1): void {
    const cells = this.itemList.children as DungeonPetSoulComposeItem[];
    for (const cell of cells) cell.setSelect(cell.data?.id === this._curShopId);
    const isShown = cells.some(({ data }) => data?.id === this._curShopId);
    const row = isShown ? this.rowOf(this._curShopId) : undefined;
    const { numInput } = this;
    this.showItemGroup.visible = this.resultItemGroup.visible = !!row;
    // The old handler holds the cost of the previous recipe, so it is removed before the input
    // receives new data.
    numInput.setNumChangeEvent(null);
    if (!row) {
      numInput.data = { initNum: 1, minNum: 1, maxNum: 1 };
      return;
    }
    const [[cost], [product]] = [row.cost, row.rewards];
    const owned = countOf(cost.id);
    this.showItem.data = { id: cost.id };
    this.resultItem.data = { id: product.id };
    // Owning 17 with a cost of 5 allows 3. Owning 3 would allow 0, which is raised to 1 so the
    // input keeps a valid range; the label then reads 3/5 in red.
    const maxNum = Math.max(1, Math.floor(owned / cost.count));
    numInput.data = { initNum: Math.min(wanted || 1, maxNum), minNum: 1, maxNum };
    // Works with the `owned` value of this call, so a change of items needs a new
    // `updateSelectItem` and not just a new amount.
    const show = () => {
      const count = numInput.nowNum || 1;
      const needed = cost.count * count;
      this.labShowCount.text = `${owned}/${needed}`;
      this.labShowCount.textColor = needed > owned ? SHORT : ENOUGH;
      this.labResultCount.text = String(count);
    };
    numInput.setNumChangeEvent(show);
    // The handler was attached after the data was set, so the first drawing is done by hand.
    show();
  }

  // ---- crafting

  private onItemList({ id }: Recipe): void {
    // The recipe cannot be switched during crafting, and tapping the selected one again would
    // reset the amount.
    if (this._inAim || id === this._curShopId) return;
    this._curShopId = id;
    this.updateSelectItem();
  }

  private onComposeBtn(): void {
    if (this._inAim) return;
    const row = this.rowOf(this._curShopId);
    const count = this.numInput.nowNum;
    if (!row) tip(NOTHING_CHOSEN);
    else if (countOf(row.cost[0].id) < row.cost[0].count * count) tip(TOO_LITTLE);
    else {
      // Set before sending, so that a second tap cannot buy twice while the reply is pending.
      // `endEffect` clears it, after the animation as well as through the last callback passed to
      // the purchase.
      this._inAim = true;
      const done = ({ rewardInfo }: { rewardInfo?: RewardInfo }) => this.onBuyCallback(rewardInfo);
      GameModules.ShopModel.sendBuyItem(row.id, count, false, done, () => this.endEffect());
    }
  }

  /** The player may have closed the window or selected another recipe. */
  private onBuyCallback(rewardInfo?: RewardInfo): void {
    // The items of the previous purchase may still wait for the end of the animation.
    this.showRewards?.();
    // False once the window is closed or `endEffect` has run, for example after a change of type;
    // the rewards then appear without an animation.
    const isSeen = this._inAim && this.m_IsOpen;
    // Can be called early by closing or changing the type, and again when the animation finishes.
    // The comparison makes the second call do nothing, and also protects the rewards of a later
    // purchase from an older animation.
    const end = () => {
      if (this.showRewards !== end) return;
      this.showRewards = undefined;
      GetRewardView.Open(rewardInfo);
      if (!this.m_IsOpen) return;
      this.endEffect();
      this.updateViewUI();
    };
    this.showRewards = end;
    if (!isSeen) {
      end();
      return;
    }
    void playOnce(this.spine0);
    void playOnce(this.spine1, 'a_2');
    void playOnce(this.spine2, 'a_3').then(end);
  }
}
