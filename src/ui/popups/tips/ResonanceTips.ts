import { Ease, Group, Tween } from '../../../engine';
import { type Resonance, ResonanceTipsItem } from './ResonanceTipsItem';

/** Duration of appearing, staying and disappearing in ms. */
const [COMES, STAYS, GOES] = [200, 2200, 300];

/** Announces new resonance bonuses (for complete sets) one after another. */
export class ResonanceTips extends Group {
  private readonly waiting: Resonance[] = [];
  private item: ResonanceTipsItem | undefined;

  constructor() {
    super();
    this.percentWidth = this.percentHeight = 100;
  }

  add(bonus: Resonance): void {
    this.waiting.push(bonus);
    if (!this.item) this.showNext();
  }

  private showNext(): void {
    this.item?.removeFromParent();
    this.item = undefined;
    const bonus = this.waiting.shift();
    if (!bonus) return;
    const item = new ResonanceTipsItem();
    Object.assign(item, { horizontalCenter: 0, verticalCenter: -160, alpha: 0 });
    this.addChild(item);
    item.data = bonus;
    // The announcement is not interactive.
    item.btnRsn.visible = false;
    this.item = item;
    Tween.get(item)
      .to({ alpha: 1, verticalCenter: -200 }, COMES, Ease.sineOut)
      .wait(STAYS)
      .to({ alpha: 0 }, GOES)
      .call(() => this.showNext());
  }
}
