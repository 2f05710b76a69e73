/*
 * Shortens the growth of one crop by a chosen number of fertilisers, or of several crops by the
 * shares that the model works out. Opening fills the item list for the farm shown, and selecting
 * an item limits the number input to what the crop can use and the player has. Spending reserves
 * the items, plays the animation, sends the request from its callback and closes the window.
 */
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import type { Button, DisplayObject } from '../../../engine';
import { now } from '../model/LandState';
import { FarmItem } from '../rules';
import type { LandMainPanel } from '../screen/LandMainPanel';
import { SpendPanel } from './SpendPanel';

const TITLE = 30031996; // 施肥
const SAVES = 30031910; // 可提前{0}成熟
const ALMOST_RIPE = 30032000; // 马上就要成熟了，不用施肥
const ADVERT = 2;

export interface LandSpeedUpPanel extends LandSpeedUpPanelSkin {}
/** Uses fertiliser on one growing crop, or on all of them. */
export class LandSpeedUpPanel extends SpendPanel {
  protected override readonly advert = [FarmItem.Fertilizer, ADVERT] as const;

  protected override get mainBtn(): Button {
    return this.speedUpBtn;
  }
  /** Time in seconds that one item saves. */
  private get seconds(): number {
    // The fallback of 1 keeps the division in `draw` valid while no row is loaded.
    return GameModules.Config.PlantBaseConfig?.plantFoodId[this.item] ?? 1;
  }
  /**
   * Remaining growth in ms. It is zero or negative once the crop is ripe, or if the plot is not
   * known.
   */
  private get rest(): number {
    return (this.model.getCurLandBlockInfo(this.plot)?.finishTime ?? 0) - now();
  }

  protected override OnOpen(plot = 0): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.numInput.data = { initNum: 1, minNum: 1, isHideTenBtn: true };
    this.numInput.setNumChangeEvent(() => this.showTime());
    const block = this.model.getCurLandBlockInfo(plot);
    if (!block || block.rewardId <= 0) {
      this.CloseSelf();
      return;
    }
    this.head.init(block, () => this.CloseSelf());
    const isOwn = this.model.checkIsSelfLand();
    // On another player's farm the advert's item is not in the list, so the advert button stays
    // hidden there.
    this.open(plot, isOwn ? [FarmItem.Fertilizer, FarmItem.GoodFertilizer] : [FarmItem.FriendFertilizer]);
  }

  /** The harvest grows with the player's card. */
  protected override playerChanged(): void {
    super.playerChanged();
    const block = this.model.getCurLandBlockInfo(this.plot);
    if (block) this.head.init(block, () => this.CloseSelf());
  }

  protected override select(index: number): void {
    super.select(index);
    // Proposes the largest useful number. The base method must run first, as its call of `draw`
    // sets the maximum for the new item.
    this.numInput.nowNum = this.numInput.maxNum;
  }

  protected override draw(): void {
    super.draw();
    // Rounds up so that the last item may finish the crop: with 95,000 ms left and 30 s per item,
    // 95 / 30 gives 4 items. If only 2 are available, the limit is 2.
    const most = Math.min(Math.ceil(this.rest / 1000 / this.seconds), this.model.getAvailable(this.item));
    // Stays at 1 even if none is available; `spend` then runs the item check instead of sending.
    this.numInput.maxNum = Math.max(1, most);
  }

  private showTime(): void {
    const time = DateUtils.format_4(this.numInput.nowNum * this.seconds * 1000);
    this.timeLab.textFlow = TextFlowUtils.generateTextFlow(text(SAVES, time));
  }

  protected override mayDoAll(): boolean {
    return this.model.checkIsSelfLand();
  }

  protected override advertGift(): string {
    const { pPlantFoodAdCount = 0 } = GameModules.Config.PlantLevelConfig?.[this.model.getSelfLandLv()] ?? {};
    return `${ResDataPath.GetItemNameById(FarmItem.Fertilizer)}X${pPlantFoodAdCount}`;
  }

  protected override spend(): void {
    const { item, plot, model } = this;
    const count = this.numInput.nowNum;
    if (count <= 0 || model.getAvailable(item) < count) {
      GameModules.ItemModel.checkItemEnough(item, count + model.getCacheItemCount(item));
      return;
    }
    // The setting is in seconds and `rest` in ms. This check comes before the reservation, so a
    // refusal leaves no items reserved.
    if (this.rest <= (GameModules.Config.PlantBaseConfig?.feedingMinTime ?? 0) * 1000) {
      tip(ALMOST_RIPE);
      return;
    }
    this.reserve(count);
    // The player may return to his own farm during the animation.
    const owner = model.getCurDbid();
    const send = (): void => model.sendPlantSpeedUp(plot, item, count, true, true, owner);
    const screen = model.getMainPanel();
    if (screen) screen.playSpeedUpAni(plot, send);
    else send();
    this.CloseSelf();
  }

  protected override spendAll(): void {
    const { item, plot, model } = this;
    if (!GameModules.ItemModel.checkItemEnough(item, 1)) return;
    const shares = model.getOneKeySpeedUpMap(plot, item);
    const screen = model.getMainPanel() as LandMainPanel | null;
    // Reserves the sum for all plots at once: shares of 2 and 3 reserve 5. An empty map reserves
    // 0.
    this.reserve([...shares.values()].reduce((sum, count) => sum + count, 0));
    if (screen && shares.size) screen.maskGr.visible = true;
    for (const [index, count] of shares) {
      const send = (): void => {
        if (screen) screen.maskGr.visible = false;
        model.sendPlantSpeedUp(index, item, count, true, false);
      };
      if (screen) screen.playSpeedUpAni(index, send);
      else send();
    }
    this.CloseSelf();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.speedUpBtn };
  }
}
