/*
 * Shows the damage of one boss fight and the rewards it unlocked, then leads the player back to
 * the hunt. GuildHunting opens it with both values. OnOpen keeps the reward list, because OnClose
 * needs it again for the flight to the bag.
 */
import { GameMap } from '../../battle/map/GameMap';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { showInColumns } from '../../ui/columns';
import type { Stack } from '../../ui/rows';
import { playIn } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { isOpen, openWindow } from '../../ui/windows';

const COLUMNS = 5;

export interface AllianceHuntingSettlementPanel extends AllianceHuntingSettlementPanelSkin {}
/** Result of a fight against the guild boss. */
export class AllianceHuntingSettlementPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private rewards: readonly Stack[] = [];

  protected override initUI(): void {
    this._AddClick(this.sureBtn, this.CloseSelf);
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(damage: number, rewards: readonly Stack[]): void {
    this.rewards = GameUtil.minifyItemList([...rewards]);
    // The state follows the list: a fight that crossed no threshold has no rewards and shows
    // damage alone.
    this.currentState = this.rewards.length ? 'reward' : 'damage';
    this.damageLab.text = String(damage);
    showInColumns(this.rewardList, this.rewards, COLUMNS);
    playIn(this.titleSp);
  }

  protected override OnClose(): void {
    GameMap.onExitBattle();
    // The icons start from the reward list, so this runs before any other window is opened.
    FlyIconAnimHelper.flyToBagAnim([...this.rewards], this.rewardList);
    // Return to the hunt, unless the player was expelled from the guild during the fight.
    if (!GameModules.AllianceModel.isHaveAlliance()) return;
    // The entrance panel is opened before the hunt window, and only if it is not open already.
    if (!isOpen('AllianceEntrancePanel')) openWindow('AllianceEntrancePanel');
    openWindow('AllianceHuntingMainWin');
  }
}
