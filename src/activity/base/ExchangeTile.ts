/*
 * Draws one exchange offer as a list tile and hands a tap on its button to the offer's own
 * `exchange`.
 */
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { CostItemData } from '../../ui/currency';
import type { Stack } from '../../ui/rows';
import { PackCell } from '../../ui/shop';

const LABEL = 0x735531;

/** An offer paid with the event's currency, with a purchase limit. */
export interface ExchangeOffer {
  reward: Stack;
  cost: CostItemData;
  left: number;
  /** 0: no reset. */
  limitType: number;
  exchange(): void;
}

/**
 * Merges with the class below, which gives it the types of the skin's parts without declaring them
 * as fields.
 */
export interface ExchangeTile extends ExchangeTileSkin {}
export class ExchangeTile extends ItemRenderer<ExchangeOffer> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads `this.data` at the time of the tap, so this one listener also works after the tile has
    // been given another offer.
    this.exchangeBtn.addClickEvent(() => this.data.exchange());
  }

  protected override dataChanged(): void {
    // Without data, the tile keeps what it drew last.
    if (!this.data) return;
    const { reward, cost, left, limitType } = this.data;
    this.nameLab.text = ResDataPath.GetItemNameById(reward.id);
    this.itemIcon.data = { ...reward };
    this.exchangeBtn.setCostData(cost);
    UIUtils.setLeftTimesLabel(
      this.leftLab,
      left,
      undefined,
      text(PackCell.getLableIdByLimitType(limitType)),
      !limitType,
      LABEL,
    );
    // With `left` 0, an offer with a `limitType` of 1 is shown as sold out, but one with 0 stays
    // normal.
    this.currentState = left > 0 || !limitType ? 'normal' : 'soldOut';
  }
}
