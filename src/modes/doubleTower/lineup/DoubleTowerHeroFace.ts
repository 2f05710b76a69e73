/*
 * Draws a hero's card from his id and level. Quality, job, name and picture are derived from the
 * id, so the data needs no more than these two values.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stage } from '../../../engine';
import { itemName } from '../../../ui/details';
import { keepReadable } from '../../../ui/readable';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { jobIcon, jobOf } from '../../valhalla/heroes/jobs';

const LEVEL = 30020021; // {0}级

/** Data of a hero's card. The decimal places of the level contain the bonus of the formation. */
export interface HeroFace {
  id: number;
  curLv?: number;
}

export interface DoubleTowerHeroFace extends DoubleTowerHeroFaceSkin {}
/** The card of a hero. */
export class DoubleTowerHeroFace extends ItemRenderer<HeroFace> {
  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.levelLab, this.nameLab);
  }

  protected override dataChanged(): void {
    // Cards without data get level 0, which hides the level.
    const { id, curLv = 0 } = this.data ?? {};
    const quality = GameModules.Config.DoubleTowerHeroConfig?.[id]?.quality ?? 0;
    // A level of 12.5 gives "12" and "5", a level of 12 gives "12" and no bonus. The label shows
    // the whole part.
    const [level, bonus] = String(curLv).split('.');
    this.frame.source = QualityUtil.getHeroQualityFrameBg(quality);
    this.picture.source = ResDataPath.GetValhallaHalfById(id);
    this.jobImg.source = jobIcon(jobOf(GameModules.Config, id));
    this.nameLab.text = itemName(id);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.levelGroup.visible = Number(level) > 0;
    this.levelLab.text = text(LEVEL, level);
    // Any decimal part selects the raised look. Its amount isn't shown.
    this.currentState = bonus ? 'raised' : 'normal';
  }
}
