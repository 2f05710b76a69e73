/*
 * Shows the player's army and the reserve in the barracks, and opens the windows that refill,
 * convert or supply troops. Opening first subscribes to the events, then draws what the model
 * already holds and requests the current reserve. Later events redraw the whole panel through
 * `updateUI`, while a timer repeats only the part for the reserve. All numbers are read from
 * `IslandModel` at each drawing; the panel keeps no copy.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { storage } from '../../../engine';
import { ShowDataKey } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { IslandItem } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import { Words } from '../words';
import { ShipDeck } from './ShipDeck';
import { IslandReplenishTroopsPanel, IslandSupplyBoxUsePanel, IslandTransformTroopsPanel } from './supplies';

const HELP = 124;
const CHAT = [{ type: 1001 }, { type: 1002 }, { type: 2 }];
const REDRAW = 2000;
const [ENOUGH, POOR] = [0xffffff, 0xff4141];

export interface IslandBarracksPanel extends IslandBarracksPanelSkin {}
/** The barracks on the player's ship, from which he refills his army. */
export class IslandBarracksPanel extends ShipDeck {
  private readonly model = GameModules.IslandModel;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.infoBtn, () => openWindow(IslandTransformTroopsPanel));
    this._AddClick(this.chatEntrance, () => this.chatEntrance.openChat(CHAT));
    this._AddClick(this.replenishBtn, () => {
      // Taps are ignored while an animation runs, and the model must also confirm the camp's
      // building. An enabled button can therefore still open nothing.
      if (!this._isAnim && this.model.checkInCampBuild(true)) openWindow(IslandReplenishTroopsPanel);
    });
    this._AddClick(this.addTroopsBtn, () => {
      const box = this.model.supplyBox(true);
      // Bound to this panel, because the supply window receives the animation as a plain function
      // and would otherwise call it without its `this`.
      if (box) openWindow(IslandSupplyBoxUsePanel, this.supplyBoxFlyAnim.bind(this), box);
    });
  }

  protected override OnOpen(): void {
    const Def = IslandMessageDef;
    for (const event of [
      Def.BARRACKS_TROOPS_UPDATE,
      Def.MYSELF_TROOPS_UPDATE,
      Def.ISLAND_USE_SUPPLY_BOX,
      Def.ALTAR_EFFECT_CHANGE,
    ])
      this.observe(event, () => this.updateUI());
    this.observe(Def.ISLAND_REPLENISH_TROOPS, () => {
      // Set before the redraw, so that everything `updateUI` calls already finds the flag raised.
      this._isReplenish = true;
      this.updateUI();
    });
    this.observe(Def.LOSE_MYSELF_CAMP, this.CloseSelf);
    this.currencyItemList.updateData([{ itemId: IslandItem.SupplyBox }]);
    this.chatEntrance.setData(1001, 3, true, 2);
    this.showCaptain();
    this.updateUI();
    // Comes after the subscriptions above, so that a `BARRACKS_TROOPS_UPDATE` that follows is not
    // missed.
    this.model.requestBarracksTroops();
    // Keeps the displayed reserve current between events.
    this.AddTimer(REDRAW, 0, this.updateBarracksTroopsUI);
    this.sail();
    this.explainOnce();
  }

  protected override playerChanged(): void {
    this.markSupplies();
  }

  private explainOnce(): void {
    // One key for each user and server, so the help opens by itself once for each of them on this
    // device. The mark is stored before the help is shown.
    const key = `IslandBarracksPanel_${UserInfo.UserID}_${UserInfo.ServerID}`;
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(HELP);
  }

  private showCaptain(): void {
    const { roleShow } = this;
    // Spread last in `setData`, so these values override the sword, spirit and wing of the
    // player's fashion.
    const bare = { [ShowDataKey.sword]: -1, [ShowDataKey.spirit]: -1, [ShowDataKey.wing]: -1 };
    roleShow.setLoadCallBack(() => roleShow.setEntityAnimtion(0, 'm_stand_2', true));
    roleShow.setData({ ...GameModules.FashionModel?.GetShowData(), ...bare });
  }

  // ---- numbers

  updateUI(): void {
    const { troops, maxTroops } = this.model;
    const least = GameModules.Config.IslandBaseConfig?.minAtkArmy ?? 0;
    this.tipLabel.text = text(Words.LeastTroops, least);
    // The bar's maximum is at least 1, so that it has a range before any troops are known. The
    // label below still shows the real limit, for example 0/0.
    this.troopsBar.maximum = Math.max(1, maxTroops);
    this.troopsBar.value = troops;
    // The bar's own label is hidden because `labTroopsBar` shows the numbers, with the troops in
    // colour.
    if (this.troopsBar.labelDisplay) this.troopsBar.labelDisplay.visible = false;
    // Reaching the minimum is enough: with a minimum of 50, 50 troops are shown in `ENOUGH` and 49
    // in `POOR`.
    const shown = StringUtils.addColor(String(troops), troops >= least ? ENOUGH : POOR);
    this.labTroopsBar.textFlow = TextFlowUtils.generateTextFlow(`${shown}/${maxTroops}`);
    this.restoreLabel.text = text(Words.RecoveryPerMinute, this.model.getTroopsRestoreSpeed());
    this.markSupplies();
    this.updateBarracksTroopsUI();
  }

  private markSupplies(): void {
    UIUtils.ShowRedPoint(this.addTroopsBtn, this.model.supplyBoxUseRed());
  }

  updateBarracksTroopsUI(): void {
    const { barracksMaxTroops: most } = this.model;
    const reserve = this.model.getBarracksTroops();
    this.barrackBar.maximum = Math.max(1, most);
    this.barrackBar.value = reserve;
    // One condition drives the button's state, its grey look and its label, so that the three
    // cannot disagree.
    const canRefill = this.model.getReplenishMaxCount() > 0;
    this.replenishBtn.enabled = canRefill;
    UIUtils.setGray(this.replenishBtn, !canRefill);
    this.replenishBtn.label = text(canRefill ? Words.Refill : Words.NothingToRefill);
    // Not awaited: the numbers above are in place whether or not the troop display has finished.
    void this.updateTroop(reserve, most);
  }
}
