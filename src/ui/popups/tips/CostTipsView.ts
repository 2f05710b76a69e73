import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { showInColumns } from '../../columns';
import type { Stack } from '../../rows';

export interface CostTipsView extends CostTipsViewSkin {}

/** Asks for confirmation before items are used. Can offer not to ask again today. */
export class CostTipsView extends BaseEuiView {
  private confirm: (() => void) | null = null;
  private checked: ((selected: boolean) => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.sureBtn, this.onConfirm);
    this._AddClick(this.notBtn, this.CloseSelf);
    this._AddChange(this.checkBox, () => this.checked?.(this.checkBox.selected));
  }

  protected override OnOpen(
    description = '',
    costs: readonly Stack[] = [],
    confirm: (() => void) | null = null,
    description2 = '',
    checked: ((selected: boolean) => void) | null = null,
    forced = false,
  ): void {
    const { commonWin } = this;
    commonWin.Title = text(30030086); // 提示
    commonWin.notClickMask = forced;
    commonWin.closeTipLayer.visible = !forced;
    this.labDesc.text = description;
    this.labDesc2.text = description2;
    showInColumns(this.listCostItem, costs, 4);
    this.confirm = confirm;
    this.checked = checked;
    Util.setIncludeInLayoutVisible(this.labDesc2, !!description2);
    Util.setIncludeInLayoutVisible(this.checkBox, !!checked);
    Util.setIncludeInLayoutVisible(this.notBtn, !forced);
  }

  private onConfirm(): void {
    const { confirm } = this;
    this.CloseSelf();
    confirm?.();
  }
}
