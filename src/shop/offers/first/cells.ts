/*
 * Draws the two kinds of cells in the window of one-time offers: its tabs and its daily rewards.
 * The window prepares the items and the cells derive picture names and states from them; just the
 * "new" mark is also changed from outside, through updateNew.
 */
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stack } from '../../../ui/rows';
import { shopRow } from '../../shop/tables';

export interface OfferTab {
  shopId: number;
  tipRes: string;
  isNew: boolean;
}

export interface FirstRechargeTabItem extends FirstRechargeTabItemSkin {}
export class FirstRechargeTabItem extends ItemRenderer<OfferTab> {
  protected override dataChanged(): void {
    const { shopId, tipRes, isNew } = this.data;
    this.priceItem.setPriceById(shopRow(shopId)?.payId ?? 0);
    this.tipImg.source = tipRes;
    this.restImg.source = `${tipRes}2`;
    this.updateNew(isNew);
  }

  updateNew(isNew: boolean): void {
    // Kept in the item too, so that drawing the same item again does not bring the mark back.
    this.data.isNew = isNew;
    this.newImg.visible = isNew;
  }
}

export interface OfferDay {
  /** "normal": the day is not reached; "receive": can be claimed; "get": already claimed. */
  state: 'normal' | 'receive' | 'get';
  day: number;
  rewards: Stack[];
}

export interface FirstRechargeRewardCell extends FirstRechargeRewardCellSkin {}
/** Reward of a day after the payment. */
export class FirstRechargeRewardCell extends ItemRenderer<OfferDay> {
  protected override dataChanged(): void {
    const { state, day, rewards } = this.data;
    const waits = state === 'receive';
    this.currentState = state;
    // Day 3 uses "ui_schl_txt_day3_1" until it is reached and "ui_schl_txt_day3_2" afterwards,
    // claimed or not.
    this.titleImg.source = `ui_schl_txt_day${day}_${state === 'normal' ? 1 : 2}`;
    const icons = rewards.map((reward) => ({ ...reward, state: waits ? 'receive' : 'normal', isShake: waits }));
    this.rewardList.updateData(icons);
  }
}
