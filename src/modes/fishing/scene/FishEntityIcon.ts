/*
 * Draws a caught item as an icon with a looping light. `setData` fills it and `Dispose` empties
 * it, so that one instance can serve many catches through the object pool.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Component } from '../../../engine';
import { SpineHelper } from '../../../ui/spine';
import { FishHelp } from '../model/FishHelp';

const LIGHT = 'sp_ui_diaoyu_xuanzhuanguang';

export interface FishEntityIcon extends FishEntityIconSkin {}
/** A catch on its line, with a light in the colour of its quality. */
export class FishEntityIcon extends Component {
  override touchEnabled = false;

  setData(item: number): void {
    this.icon.source = ResDataPath.GetImgByID(item);
    this.qualityGr.removeChildren();
    const light = SpineHelper.createAsyncSpine(LIGHT);
    if (!light) return;
    this.qualityGr.addChild(light);
    // Items without a row in `AssetsConfig` get the light of quality 2.
    const quality = GameModules.Config.AssetsConfig?.[item]?.quality ?? 2;
    light.setAnimation(0, FishHelp.getQualitityAnimByQualitity(quality), true);
  }

  Dispose(): void {
    this.icon.source = '';
    this.qualityGr.removeChildren();
    this.removeFromParent();
    // `FishEntity` changes these scales during a cast, so a reused icon must start at 1.
    this.scaleX = this.scaleY = this.bodyGr.scaleX = this.bodyGr.scaleY = 1;
  }
}
