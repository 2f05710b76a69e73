/*
 * Renders attribute cells for lists: name with value, a variant built on `AttrStepItem`, and an
 * icon on a background. Each cell fills its skin parts again when its data changes.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type AttrStepData, AttrStepItem } from './AttrStepItem';
import { GameUtil } from './GameUtil';

export interface FormationAttrUpValue2 extends FormationAttrUpValue2Skin {}
/** Attribute with its value. */
export class FormationAttrUpValue2 extends ItemRenderer<AttrStepData> {
  protected override dataChanged(): void {
    const { id, val, name, strVal } = this.data;
    // Given texts win over derived ones. Since `??` only skips null and undefined, an empty `name`
    // or `strVal` is shown as it is.
    this.nameLab.text = name ?? Util.parseAttrName(id);
    this.valueLab.text = strVal ?? `+${GameUtil.formatAttrValue(id, val, 1)}`;
  }
}

/** Attribute with its current and next value. */
export class FormationAttrUpValue extends AttrStepItem {
  protected override readonly precision = 1;
}
export class FormationAttrUpValue3 extends FormationAttrUpValue {}

export interface FormationAttrUpBg extends FormationAttrUpBgSkin {}
/** Icon of an attribute, on one of three backgrounds. */
export class FormationAttrUpBg extends ItemRenderer<{ id: number; showType: number }> {
  protected override dataChanged(): void {
    const { id, showType } = this.data;
    this.iconImg.source = GameModules.Config.AttrConfig?.[id]?.icon ?? '';
    // Only 2 and 3 select their own state; others, such as 0 or 7, fall back to `type1`.
    this.currentState = `type${showType === 2 || showType === 3 ? showType : 1}`;
  }
}
