/*
 * Shows a window of packs with three lanterns that swing while it is open. The cells add nothing
 * to the base cell's behaviour, so `draw` only passes the rows on, keyed by shop id.
 */
import { chain } from '../../core/effects/chain';
import { text } from '../../core/text/words';
import { PackCell } from '../../ui/shop/PackCell';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivitySpecialOfferPackageData } from './data';
import { SPECIAL } from './rules';

const TITLE = 30033719; // 特惠集市

export interface SpecialOfferPackageCell extends SpecialOfferPackageCellSkin {}
/** Cell of a pack, drawn as a market stall. */
export class SpecialOfferPackageCell extends PackCell {}

export interface SpecialOfferPackagePanel extends SpecialOfferPackagePanelSkin {}
/** Packs for items, for money and for free. */
export class SpecialOfferPackagePanel extends eventWindow<ActivitySpecialOfferPackageData>({
  type: SPECIAL,
  guard: Guard.Selling,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  /**
   * Gives false while there is no activity data, so it can be asked before the window was ever
   * opened.
   */
  static checkShowRedPoint = (): boolean => !!ActivitySpecialOfferPackageData.getActivityData()?.hasFree();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    // Each lantern swings more slowly than the one before: one round lasts 96, 120 and 144, so
    // they drift out of step.
    for (const [i, lantern] of [this.lantern1, this.lantern2, this.lantern3].entries())
      chain(
        lantern,
        [
          [24 + 6 * i, { rotation: 9 }],
          [48 + 12 * i, { rotation: -9 }],
          [24 + 6 * i, { rotation: 0 }],
        ],
        true,
      );
  }

  protected draw(data: ActivitySpecialOfferPackageData): void {
    this.list.replaceRows(data.packs, ({ shopId }) => shopId);
  }
}
