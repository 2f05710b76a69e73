/*
 * Draws one floor of the tower and turns clicks on it into requests. New data first decides the
 * state of the cell from the player's realm stage and the highest completed floor; texts and
 * rewards follow from that, and the sweep controls are filled only in the state 'auto'. The click
 * handlers work out price and remaining sweeps again from the current data, then send through
 * RaidInfoModel.
 */
import { monsterLook } from '../../battle/entity/figures';
import { FightType } from '../../battle/fight/fightKinds';
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CostType } from '../../ui/currency';
import { windowOf } from '../../ui/windows';
import type { Floor } from './BoxTowerView';
import { getMaxTimes, sweepCost } from './floors';

const SYSTEM = System.BoxTower;
const SWEEP = 30020052; // 扫荡
const FREE_SWEEP = 30020134; // 免费扫荡
const SWEEPS_LEFT = 30031600; // 今日剩余：
const NO_SWEEP = 30020058; // 今天的次数已经用完
const NEEDED = 30031603; // 方可挑战

export interface BoxTowerItem extends BoxTowerItemSkin {}
/** A floor of the tower: locked, won, to be swept, or next to be fought for. */
export class BoxTowerItem extends ItemRenderer<Floor> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Passed along with the request as a callback, so the click itself does not close the tower
    // window.
    const giveWay = () => GameModules.ViewManager.close(windowOf('BoxTowerView')!);
    this.challengeBtn.addClickEvent(() =>
      GameModules.RaidInfoModel.sendStartFight(FightType.DemonBoss, '', 0, giveWay),
    );
    this.autoBtn.addClickEvent(() => this.onClickAutoBtn());
  }

  /**
   * Can be negative when the daily limit falls below the sweeps already made, so compare it with
   * `<= 0` and not with `=== 0`.
   */
  private get timesLeft(): number {
    return getMaxTimes() - this.data.cleanOutTime;
  }

  protected override dataChanged(): void {
    const { stageData, nowStage } = this.data;
    const { roleStageId: floor, monsterId, rewards, cleanoutRewards } = stageData;
    const reached = GameModules.RoleModel.roleInfo?.stage || 1;
    const realm = GameModules.RoleModel.getNameByStage(floor);
    const isOpen = reached >= floor && floor <= nowStage + 1;
    // Example: with nowStage 2 and reached 3, floors 1 to 4 become 'finish', 'auto', 'normal' and
    // 'lock'. Floor 4 fails both conditions of isOpen, since 3 < 4 and 4 > 2 + 1.
    this.currentState = !isOpen ? 'lock' : floor < nowStage ? 'finish' : floor === nowStage ? 'auto' : 'normal';
    this.titleLabel.text = realm;
    this.headIcon.source = monsterLook(monsterId)?.picture ?? '';
    // A realm that is too low is named first; the hint to win the floor below is for a player
    // whose realm is already sufficient.
    this.lockLabel.text = reached < floor ? realm + text(NEEDED) : say('先战胜上一层的妖王');
    this.list.updateData(isOpen && floor <= nowStage ? cleanoutRewards : rewards);
    if (this.currentState === 'auto') this.showSweep();
    else if (this.currentState === 'normal')
      UIUtils.ShowRedPoint(this.challengeBtn, !GameModules.SystemTipsModel?.isClickSystem(SYSTEM, 'fight'));
  }

  private showSweep(): void {
    const { stageData, cleanOutTime, backOldMutl, rewardFindBackMutl } = this.data;
    const { timesLeft } = this;
    // May be undefined if the price list has no entry. Undefined is not free: it hides the price,
    // shows no red dot and lets a click do nothing, whereas 0 means a free sweep.
    const cost = sweepCost(stageData, cleanOutTime);
    const isFree = cost === 0;
    this.autoBtn.label = text(isFree ? FREE_SWEEP : SWEEP);
    UIUtils.setLeftTimesLabel(this.countLabel, timesLeft, getMaxTimes(), text(SWEEPS_LEFT));
    this.costItem.visible = !!cost && timesLeft > 0;
    if (cost) this.costItem.data = { costType: CostType.Prop, costId: Item.Jade, costCount: cost };
    Util.setGray(this.autoBtn, timesLeft <= 0);
    UIUtils.ShowRedPoint(this.autoBtn, isFree && timesLeft > 0);
    for (const [cell, times] of [
      [this.backOldMutlCell, backOldMutl],
      [this.rewardFindBackMutlCell, rewardFindBackMutl],
    ] as const) {
      UIUtils.setIncludeInLayoutVisible(cell, times > 0);
      cell.text = `×${times}`;
    }
  }

  private onClickAutoBtn(): void {
    const { stageData, cleanOutTime, nowStage } = this.data;
    const cost = sweepCost(stageData, cleanOutTime);
    if (this.timesLeft <= 0) tip(NO_SWEEP);
    else if (cost !== undefined && GameModules.ItemModel.checkItemEnough(Item.Jade, cost, true))
      GameModules.RaidInfoModel.sendCleanOutDemonBoss(nowStage);
  }
}
