/*
 * Draws one pet from its id and level, looking up everything else in the configuration. Assigning
 * `data` redraws the parts at once, and the stored value is read again when the player taps the
 * element icon for an explanation.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { Component } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { showStanding } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { elementIconOf, LEVEL, nameOf } from './describe';
import { rowOf } from './rules';

export interface PetInfoItem extends PetInfoItemSkin {}
/** A pet with its background, name, level and element. */
export class PetInfoItem extends Component {
  private _data: { id: number; level: number } | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.elementIcon.touchEnabled = true;
    this.elementIcon.addClickEvent(this.explain, this);
  }

  get data() {
    return this._data;
  }

  set data(pet: { id: number; level: number } | undefined) {
    this._data = pet;
    const row = rowOf(GameModules.Config, pet);
    // Without a pet or a configured row the parts keep their last content, although the stored
    // data has already changed.
    if (!pet || !row) return;
    showStanding(this.spine, ResDataPath.GetSpineShow(row.appearId));
    this.qualityIcon.source = ResDataPath.GetQualityIconBg(row.quality);
    this.elementIcon.source = elementIconOf(row);
    this.attrIcon.source = row.attrIcon;
    this.nameLabel.text = nameOf(pet);
    QualityUtil.setLabelQualityStyle(this.nameLabel, row.quality);
    this.levelLabel.text = text(LEVEL, pet.level);
  }

  private explain(): void {
    const { typeDesc = [] } = GameModules.Config.PetBaseConfig ?? {};
    // A missing pet or row falls back to type 0, and a missing description to text 0. The bubble
    // opens only if the resulting text is not empty.
    const descText = text(typeDesc[rowOf(GameModules.Config, this._data)?.type ?? 0] ?? 0);
    if (descText) openWindow(CommonDescPop, { descText, bindNode: this.elementIcon });
  }
}
