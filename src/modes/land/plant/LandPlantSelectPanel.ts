/*
 * Lets the player plant a seed on one plot, or on the plots that the model lists for that seed.
 * The base window keeps the selected item and calls spend or spendAll from its buttons. Both
 * reserve the seeds first, then send the request from a callback of the seeding animation, or at
 * once without a main panel, and close the window.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import type { Button, DisplayObject } from '../../../engine';
import { FarmItem, SEEDS } from '../rules';
import type { LandMainPanel } from '../screen/LandMainPanel';
import { SpendPanel } from './SpendPanel';

const TITLE = 30031902; // 选择灵种
const ADVERT = 1;

export interface LandPlantSelectPanel extends LandPlantSelectPanelSkin {}
/** Chooses a seed for an empty plot, or for all of them. */
export class LandPlantSelectPanel extends SpendPanel {
  protected override readonly advert = [FarmItem.DailySeed, ADVERT] as const;

  protected override get mainBtn(): Button {
    return this.plantBtn;
  }

  protected override OnOpen(plot = 0): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.open(plot, SEEDS);
  }

  protected override advertGift(): string {
    const gift = GameModules.Config.AdvertisementConfig?.[ADVERT]?.rewards?.[0];
    return gift ? `${ResDataPath.GetItemNameById(gift.id)}X${gift.count}` : '';
  }

  protected override spend(): void {
    const { item, plot, model } = this;
    if (model.getAvailable(item) < 1) {
      // Reserved seeds are added to the amount asked for: with 2 reserved and none available, the
      // check asks for 3.
      GameModules.ItemModel.checkItemEnough(item, 1 + model.getCacheItemCount(item));
      return;
    }
    this.reserve(1);
    const send = (): void => model.sendPlant(item, plot, true);
    const screen = model.getMainPanel();
    if (screen) screen.playSeedingAni(plot, send);
    else send();
    this.CloseSelf();
  }

  protected override spendAll(): void {
    const { item, model } = this;
    if (!GameModules.ItemModel.checkItemEnough(item, 1)) return;
    const plots = model.getAllPlantIdxList(item);
    const screen = model.getMainPanel() as LandMainPanel | null;
    this.reserve(plots.length);
    // Only the send callbacks lower the mask again, so it must stay down when there are no plots.
    if (screen && plots.length) screen.maskGr.visible = true;
    for (const plot of plots) {
      const send = (): void => {
        // The first animation to finish lowers the mask; the later callbacks repeat this without
        // effect.
        if (screen) screen.maskGr.visible = false;
        model.sendPlant(item, plot, true);
      };
      if (screen) screen.playSeedingAni(plot, send);
      else send();
    }
    this.CloseSelf();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.plantBtn };
  }
}
