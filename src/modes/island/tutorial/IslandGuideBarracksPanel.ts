/*
 * Shows the ship with the troops of IslandGuideModel, measured against the fixed maximum
 * FULL_TROOPS. OnOpen hides the controls the tutorial does not use and sets the limits of the
 * bars, then updateUI fills in the current number. The same method runs again whenever the player
 * enters a battle.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ShipDeck } from '../battle/ShipDeck';
import { IslandMessageDef } from '../IslandMessageDef';
import { FULL_TROOPS } from './people';

/** The ship in the tutorial. It shows the army, but needs no supplies. */
export class IslandGuideBarracksPanel extends ShipDeck {
  protected override initUI(): void {
    this.troopsGr.removeChildren();
    this._AddClick(this.closeBtn, this.CloseSelf);
  }

  protected override OnOpen(): void {
    const { currencyItemList, addTroopsBtn, restoreLabel, tipGroup, replenishBtn, infoBtn, chatEntrance } = this;
    for (const part of [currencyItemList, addTroopsBtn, restoreLabel, tipGroup, replenishBtn, infoBtn, chatEntrance])
      part.visible = false;
    this.troopsBar.maximum = this.barrackBar.maximum = this.barrackBar.value = FULL_TROOPS;
    if (this.troopsBar.labelDisplay) this.troopsBar.labelDisplay.visible = false;
    // The automatic mode goes on fighting.
    this.observe(IslandMessageDef.MYSELF_ENTER_BATTLE, this.updateUI);
    // The observer reacts only to later messages, so the first display needs its own call.
    this.updateUI();
    void this.updateTroop(FULL_TROOPS, FULL_TROOPS);
    this.sail();
  }

  updateUI(): void {
    const { troops } = GameModules.IslandGuideModel;
    this.troopsBar.value = troops;
    this.labTroopsBar.text = `${troops}/${FULL_TROOPS}`;
  }
}
