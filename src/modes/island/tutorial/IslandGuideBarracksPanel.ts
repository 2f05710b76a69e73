import { ShipDeck } from '../battle/ShipDeck';

/** The ship in the tutorial. It only shows soldiers. */
export class IslandGuideBarracksPanel extends ShipDeck {
  protected override initUI(): void {
    this.troopsGr.removeChildren();
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    for (const part of [this.currencyItemList, this.addTroopsBtn, this.restoreLabel, this.tipGroup])
      part.visible = false;
    this.sail();
  }

  updateUI(): void {}
}
