/*
 * Asks the player to agree to a cost and passes the answer on through two callbacks. OnOpen stores
 * both callbacks, fills in the texts and the item list, and decides which controls take up space.
 * The handlers wired once in initUI read the stored callbacks at the moment of the tap, so
 * reopening with other arguments needs no new wiring.
 */
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { showInColumns } from '../../columns';
import type { Stack } from '../../rows';

export interface CostTipsView extends CostTipsViewSkin {}

/** Asks for confirmation before items are used. Can offer not to ask again; the second description is then the caption of that checkbox. */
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
    // A `checked` callback turns the second description into the checkbox caption, so this label
    // is emptied and then hidden below.
    this.labDesc2.text = checked ? '' : description2;
    this.checkBox.label = description2 || say('今日不再提示');
    showInColumns(this.listCostItem, costs, 4);
    this.confirm = confirm;
    this.checked = checked;
    Util.setIncludeInLayoutVisible(this.labDesc2, !!this.labDesc2.text);
    Util.setIncludeInLayoutVisible(this.checkBox, !!checked);
    Util.setIncludeInLayoutVisible(this.notBtn, !forced);
  }

  private onConfirm(): void {
    // Read before closing and called after it, so the action still runs if closing changes the
    // field.
    const { confirm } = this;
    this.CloseSelf();
    confirm?.();
  }
}
