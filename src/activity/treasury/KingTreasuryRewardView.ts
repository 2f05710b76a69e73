import type { SkeletonAnimation } from '../../ui/spine';
import { FlyOutView } from '../base/FlyOutView';
import type { Won } from './ActivityKingTreasuryData';

const TWO_ROWS = 10;

export interface KingTreasuryRewardView extends KingTreasuryRewardViewSkin {}
/** Rewards from a door. Closing the window closes the door. */
export class KingTreasuryRewardView extends FlyOutView {
  private closed: () => void = () => {};

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(won: readonly Won[], door: SkeletonAnimation, closed: () => void): void {
    this.closed = closed;
    this.putItems(won);
    this.scroller.verticalCenter = won.length > TWO_ROWS ? 56 : 0;
    this.titleSp.setAnimation(0, 'a_1', false);
    // Wait a frame: the door is in another window, and its position is known only then.
    this.AddTimer(1, 1, () => {
      const { x, y } = door.localToGlobal(0, 0);
      this.flyOut(this.globalToLocal(x, y));
    });
  }

  protected override OnClose(): void {
    super.OnClose();
    this.closed();
  }
}
