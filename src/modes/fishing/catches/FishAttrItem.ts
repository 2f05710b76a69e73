/*
 * Renders one attribute line of a fish. The status in the data selects the skin state, while the
 * config row gives the name; the value is formatted by the attribute's id.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameUtil } from '../../../ui/values/GameUtil';
import { FishAttrStatu } from '../model/FishConst';
import type { AttrLine } from '../model/FishingState';

const FROM_LEVEL = 30035827; // 垂钓{0}级生效
/**
 * Skin state for each status. The Record type makes the compiler demand an entry here when a
 * status is added to the enum.
 */
const STATES: Readonly<Record<FishAttrStatu, string>> = {
  [FishAttrStatu.normal]: 'normal',
  [FishAttrStatu.fall]: 'fall',
  [FishAttrStatu.rise]: 'rise',
  [FishAttrStatu.lock]: 'lock',
  [FishAttrStatu.notShowValue]: 'notShow',
};

export interface FishAttrItem extends FishAttrItemSkin {}
/** An attribute of a fish: better or worse than that of the compared fish, or not yet active. */
export class FishAttrItem extends ItemRenderer<AttrLine> {
  static readonly FishAttrStatuConfig = STATES;

  protected override dataChanged(): void {
    const { data } = this;
    // Without data or a config row the item keeps what it showed before.
    const row = data && GameModules.Config.AttrConfig?.[data.id];
    if (!row) return;
    const { id, val, level, statu, isAdd, notShowBg } = data;
    this.currentState = STATES[statu];
    this.nameLab.text = text(row.name);
    this.valueLab.text = `${isAdd ? '+' : ''}${GameUtil.formatAttrValue(id, val)}`;
    // A status of notShowValue hides the required level behind question marks; otherwise the level
    // is filled into the text.
    this.descLab.text = statu === FishAttrStatu.notShowValue ? '???' : text(FROM_LEVEL, level);
    this.bgImg.visible = !notShowBg;
  }
}
