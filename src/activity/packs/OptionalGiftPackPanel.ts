/*
 * Draws the packs of an activity, lets the player fill their open places, and buys a pack once no
 * place is empty. The panel turns each pack into a row with its places and a function to choose
 * for one of them. A cell calls that function on a tap, which opens the selection window;
 * confirming there sends the chosen option through the activity data. The panel keeps no choice
 * itself: its places are rebuilt from chooseMap at each draw.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { qualityOf } from '../../ui/popups/rewards/rewardList';
import { RewardState } from '../../ui/progress/MilestoneBar';
import type { Stack } from '../../ui/rows';
import { PackCell } from '../../ui/shop/PackCell';
import { buyPack, isFreeNow, type PackRow, packRows } from '../../ui/shop/packs';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivityOptionalGiftPack } from './data';
import { PICKS, type PickRow } from './rules';

const NOT_CHOSEN = 30033577; // 请先选好礼包中的奖励
/**
 * Undefined if the id has no row. A place without a reward counts as empty in the cells and the
 * panel.
 */
const rewardOf = (goods: number): Stack | undefined => GameModules.Config.Activity11TypeConfig?.[goods]?.reward;

interface Place {
  /** Index among the items chosen by the player. */
  index?: number;
  /**
   * For a place to choose, the position of the current choice among its options, or −1 if it is
   * not among them. For a fixed item, its position in the whole pack.
   */
  itemIndex: number;
  reward?: Stack;
  /** The pack is free, and waits for this choice. */
  isDue?: boolean;
}

interface Pack extends PackRow {
  /**
   * Counts from 1 in the order of the activity's own table, whatever order the rows are shown in.
   */
  number: number;
  places: Place[];
  choose(place: Place): void;
}

export interface OptionalGiftPackItem extends OptionalGiftPackItemSkin {}
/** An item of a pack, or an empty place for one. */
export class OptionalGiftPackItem extends ItemRenderer<Place> {
  protected override dataChanged(): void {
    const { index, reward, isDue = false } = this.data;
    UIUtils.ShowRedPoint(this, isDue);
    this.currentState = reward ? (index === undefined ? 'fixed' : 'chosen') : 'free';
    if (reward) this.item.data = { ...reward, blockClick: index !== undefined };
  }
}

export interface OptionalGiftPackCell extends OptionalGiftPackCellSkin {}
export class OptionalGiftPackCell extends PackCell<Pack> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.placeList.addEventListener('itemTap', ({ itemIndex }: ItemTapEvent) => {
      const place = this.data.places[itemIndex];
      if (place.index !== undefined) this.data.choose(place);
    });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    this.numberImg.source = ResDataPath.getOptionalGiftPackNumberIamge(this.data.number);
    const isFree = isFreeNow(this.data);
    UIUtils.ShowRedPoint(this.buyBtn, isFree && this.isWhole);
    // While a free pack has gaps, the dots are at the gaps; once it is full, the dot moves to the
    // button. The places are copied, so isDue never gets into the row.
    this.placeList.updateData(this.data.places.map((place) => ({ ...place, isDue: isFree && !place.reward })));
  }

  private get isWhole(): boolean {
    return this.data.places.every(({ reward }) => reward);
  }

  protected override buy(): void {
    if (this.isWhole) buyPack(this.data.shopId);
    else tip(NOT_CHOSEN);
  }
}

export interface OptionalGiftPackPanel extends OptionalGiftPackPanelSkin {}
/** Packs for which the player can choose some of the items. */
export class OptionalGiftPackPanel extends eventWindow<ActivityOptionalGiftPack>({
  type: PICKS,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  /**
   * Ignores the choices: a free pack that can still be bought counts even while places in it are
   * empty.
   */
  static checkShowRedPoint = (): boolean =>
    OptionalGiftPackPanel.openCheck(false) && !!ActivityOptionalGiftPack.getActivityData()?.isHaveFree();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw(data: ActivityOptionalGiftPack): void {
    const { packs } = data;
    const rows = packRows(packs, (shopId) => data.getBuyRecordCount(shopId), data.id).map((row): Pack => {
      const pack = packs.find(({ shopId }) => shopId === row.shopId)!;
      const choose = ({ index = 0, itemIndex }: Place): void => {
        // Sends the position, not the id: with options [21, 22, 23] a tap on 22 sends 1, while
        // chooseMap later holds the id 22.
        const chosen = (choice: number) => data.sendChoice(row.shopId, index, choice);
        openWindow('OptionalGiftPackSelect', pack.chooseIds[index], itemIndex, chosen);
      };
      return { ...row, number: packs.indexOf(pack) + 1, places: this.placesOf(data, pack), choose };
    });
    this.list.replaceRows(rows, ({ shopId }) => shopId);
  }

  private placesOf(data: ActivityOptionalGiftPack, { shopId, chooseIds, rewards }: PickRow): Place[] {
    const chosen = data.chooseMap.get(shopId);
    const own = Object.entries(chooseIds).map(([key, goods]): Place => {
      const index = Number(key);
      const choice = chosen?.get(index) ?? 0;
      return { index, itemIndex: goods.indexOf(choice), reward: rewardOf(choice) };
    });
    return [...own, ...rewards.map((reward, i): Place => ({ itemIndex: own.length + i, reward }))];
  }
}

export interface OptionalGiftPackSelect extends OptionalGiftPackSelectSkin {}
/** Selection of an item for a place in a pack. */
export class OptionalGiftPackSelect extends BaseEuiView {
  private goods: readonly number[] = [];
  private chosen = -1;
  private done: ((choice: number) => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.list.addEventListener('itemTap', ({ item }: ItemTapEvent) => {
      // The list is sorted by quality, so the event's own itemIndex could point to the wrong
      // option. With qualities 2, 5, 3 the first item shown has index 1.
      this.chosen = (item as { index: number }).index;
      this.refresh();
    });
    this._AddClick(this.sureBtn, () => {
      this.done?.(this.chosen);
      this.CloseSelf();
    });
  }

  protected override OnOpen(goods: readonly number[] = [], chosen = -1, done?: (choice: number) => void): void {
    // Replaces all three fields, so that no selection or callback of an earlier opening remains.
    Object.assign(this, { goods, chosen, done });
    this.refresh();
  }

  private refresh(): void {
    const things = this.goods.flatMap((id, index) => {
      const reward = rewardOf(id);
      // RewardState serves as a selection mark here: Taken for the selected item, Locked for the
      // others.
      const state = index === this.chosen ? RewardState.Taken : RewardState.Locked;
      return reward ? [{ ...reward, index, state, blockClick: true }] : [];
    });
    this.list.updateData(things.sort((a, b) => qualityOf(b.id) - qualityOf(a.id)));
    // With chosen at −1 there is no id, and the lookup falls back to 0. Without a reward the
    // button is disabled, so that done is called with an existing option.
    const reward = rewardOf(this.goods[this.chosen] ?? 0);
    this.currentState = reward ? 'chosen' : 'free';
    Util.setGaryEnabled(this.sureBtn, !reward);
    if (!reward) return;
    this.item.data = reward;
    this.nameLab.text = ResDataPath.GetItemNameById(reward.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, qualityOf(reward.id));
    this.descLab.textFlow = parseMarkup(text(GameModules.Config.AssetsConfig?.[reward.id]?.desc ?? 0));
  }
}
