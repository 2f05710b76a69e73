import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CommonDescPop } from '../popups/bubbles/CommonDescPop';
import { GameUtil } from './GameUtil';
import { showRise } from './rise';

/** An attribute's current value and its value after the next step. Texts replace the numbers. */
export interface AttrStepData {
  id: number;
  val: number;
  /** −1: no next step. Undefined: shows only the current value. */
  val2?: number;
  name?: string;
  strVal?: string;
  strVal2?: string;
  /** A tap explains the attribute. */
  canClick?: boolean;
  /** Marks the current value as just increased. */
  hasRisen?: boolean;
}

const HIGHEST = 30032111; // 已满级

export interface AttrStepItem extends AttrStepItemSkin {}
export class AttrStepItem extends ItemRenderer<AttrStepData> {
  /** Maximum number of decimals of a percentage. */
  protected readonly precision: number = 2;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.explain, this);
  }

  protected override dataChanged(): void {
    const { id, val, val2, name, strVal, strVal2, hasRisen } = this.data;
    showRise(this.upImg, hasRisen);
    const valueOf = (value: number) => `+${GameUtil.formatAttrValue(id, value, this.precision)}`;
    this.nameLab.text = name ?? Util.parseAttrName(id);
    this.valueLab.text = strVal ?? valueOf(val);
    this.nextImg.visible = this.nextLab.visible = val2 !== undefined || strVal2 !== undefined;
    if (this.nextLab.visible) this.nextLab.text = strVal2 ?? (val2 === -1 ? text(HIGHEST) : valueOf(val2!));
  }

  private explain(): void {
    const row = this.data?.canClick && GameModules.Config.AttrConfig?.[this.data.id];
    if (row) CommonDescPop.show({ descText: text(row.desc), bindNode: this });
  }
}
