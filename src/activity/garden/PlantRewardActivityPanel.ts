/*
 * Runs the garden window, where a tap on a plot opens its level preview or, in watering mode,
 * requests a watering. The tap itself starts no animation: draw compares the level in the data
 * with the one each block last displayed and starts the gourd for a plot that has grown. While the
 * gourd is in use, that block keeps its old picture and taps on plots are ignored. When the pour
 * ends, the block shows its new level and the window is refreshed.
 */
import { chain } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { type DisplayObject, Ease, Tween } from '../../engine';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivityPlantRewardData } from './ActivityPlantRewardData';
import type { PlantRewardActivityLandBlock } from './PlantRewardActivityLandBlock';
import { GARDEN, LANDS, Step, WATER } from './rows';

const HELP = 142;
const IS_RIPE = 20073206; // 这块地已经丰收了
/** Times in ms: the gourd flies to the plot, and pours if its animation is missing. */
const [FLIES, POURS] = [500, 1100];
/** Duration in frames in which the controls disappear while the gourd is in use. */
const FADES = 12;

export interface PlantRewardActivityPanel extends PlantRewardActivityPanelSkin {}
/** Event window with five plots. Watering upgrades one of them and gives a reward. */
export class PlantRewardActivityPanel extends eventWindow<ActivityPlantRewardData>({
  type: GARDEN,
  guard: Guard.Running,
  events: [`ITEM_UPDATE${WATER}`],
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  private isWatering = false;
  /** Plot that is being watered. */
  private pouredOn = 0;

  /**
   * In the order of LANDS: index 0 is plot 1. Both the index lookups and pour depend on this.
   */
  private get blocks(): PlantRewardActivityLandBlock[] {
    return [this.landBlock_1, this.landBlock_2, this.landBlock_3, this.landBlock_4, this.landBlock_5];
  }

  protected override initUI(): void {
    for (const [i, block] of this.blocks.entries()) {
      this._AddClick(block.landGr, () => this.tapLand(LANDS[i]));
      this._AddClick(block.rewardGr, () => this.claimOne(Step.Levels, LANDS[i]));
    }
    this._AddClick(this.waterBtn, () => this.setWatering(!this.isWatering));
    this._AddClick(this.maskGr, () => this.setWatering(false));
    this._AddClick(this.taskBtn, () => openWindow('PlantRewardActivityTaskPanel'));
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'PlantRewardTask', this.taskBtn);
    this.bindRedNode(RedTrees.BtnGroupShowRedTree, 'PlantRewardItem', this.waterBtn);
  }

  protected override OnOpen(): void {
    this.pouredOn = 0;
    this.pourSp.visible = false;
    this.showControls(true);
    // Forgetting the displayed levels keeps growth from before this opening from starting a pour.
    for (const block of this.blocks) block.level = undefined;
    this.currencyList.updateData([{ itemId: WATER }]);
    this.isWatering = false;
    this.maskGr.visible = false;
    super.OnOpen();
  }

  protected draw(data: ActivityPlantRewardData): void {
    const harvested = data.getHarvestLandBlockCount();
    this.harvestLab.text = say('丰收{0}/{1}', harvested, LANDS.length);
    this.boxes.show(harvested, data.harvests, { claim: ({ score }) => this.claimOne(Step.Harvest, score) });
    const { cost } = ActivityPlantRewardData.getBaseConfig() ?? {};
    if (cost) this.costItem.setPropData(cost);
    for (const [i, block] of this.blocks.entries()) {
      const land = LANDS[i];
      // The plot under the gourd keeps its old picture until the timer in pour shows the new one.
      if (land === this.pouredOn) continue;
      // Must be read before show, which overwrites the displayed level.
      const hasGrown = block.level !== undefined && data.getLandBlockLv(land) > block.level;
      // Only one gourd flies at a time. If a second plot has grown as well, it is shown at once
      // with its new level.
      if (hasGrown && !this.pouredOn) this.pour(land);
      else block.show(data, land);
    }
    this.showTips(data);
  }

  // ---- watering

  private setWatering(isWatering: boolean): void {
    const { activity, maskGr } = this;
    // Entering the mode requires enough water and tells the player if it is missing; leaving it
    // has no such condition.
    if (!activity || isWatering === this.isWatering || (isWatering && !activity.checkWateringCost(true))) return;
    this.isWatering = isWatering;
    this.waterBtn.label = isWatering ? say('收起') : say('浇水');
    // Visible during both fades; it is hidden only after it has faded out.
    maskGr.visible = true;
    maskGr.alpha = isWatering ? 0 : 1;
    chain(maskGr, [[6, { alpha: isWatering ? 1 : 0 }, Ease.sineOut]]).call(() => {
      maskGr.visible = isWatering;
    });
    this.showTips(activity);
  }

  /** Marks each field that can be watered. */
  private showTips(data: ActivityPlantRewardData): void {
    const canPay = this.isWatering && data.checkWateringCost();
    for (const [i, block] of this.blocks.entries()) {
      const canGrow = data.checkLandBlockLv(LANDS[i], data.getLandBlockLv(LANDS[i]) + 1);
      block.setTipState(canPay && canGrow && LANDS[i] !== this.pouredOn);
    }
  }

  private tapLand(land: number): void {
    const { activity } = this;
    if (!activity || this.pouredOn) return;
    if (!this.isWatering) {
      openWindow('PlantRewardActivityLandBlockPreviewPanel', land);
      return;
    }
    const level = activity.getLandBlockLv(land);
    // A plot is ripe when its table has no next level: with levels up to 5, a plot at 5 gets the
    // tip and no request is sent.
    if (!activity.checkLandBlockLv(land, level + 1)) tip(IS_RIPE);
    else if (activity.checkWateringCost(true)) this.operate(Step.Water, land, level);
  }

  private showControls(isShown: boolean): void {
    // Touches are blocked as soon as the fade starts, not when it ends.
    this.waterGr.touchChildren = isShown;
    chain(this.waterGr, [[FADES, { alpha: Number(isShown) }, Ease.sineOut]]);
  }

  /** A gourd flies to the field and waters it; then the new plants are shown. */
  private pour(land: number): void {
    const { pourSp } = this;
    const block = this.blocks[land - 1];
    this.pouredOn = land;
    const placeOf = (part: DisplayObject) => FlyIconAnimHelper.getNodePos(part, true, this.pourGr);
    const from = placeOf(this.waterBtn);
    const to = placeOf(block.pourPos);
    Object.assign(pourSp, { x: from.x, y: from.y, visible: true });
    pourSp.play('a_1');
    Tween.get(pourSp, { override: true }).to({ x: to.x, y: to.y }, FLIES, Ease.sineOut);
    this.showControls(false);
    this.AddTimer(FLIES, 1, () => {
      const water = pourSp.setAnimation(0, 'a_2');
      // The splash on the plot follows the event in the pouring animation. If waiting for it
      // fails, only the splash is left out.
      water.waitNamedEvent('e_hit').then(
        () => block.playHit(),
        () => {},
      );
    });
    // The duration is converted from seconds: 1.2 gives 500 + 1200 = 1700 ms. A duration of 0
    // falls back to POURS, 1600 ms in all.
    this.AddTimer(FLIES + (1000 * pourSp.durationOf('a_2') || POURS), 1, () => {
      // Cleared before the refresh, because draw skips the plot stored here.
      this.pouredOn = 0;
      pourSp.visible = false;
      this.showControls(true);
      // This brings the displayed level up to date before the refresh. With the old level, draw
      // would see the same growth again and start another pour.
      if (this.activity) block.show(this.activity, land);
      this.refresh();
    });
  }
}
