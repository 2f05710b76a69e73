import { Util } from '../../../core/util/Util';
import { Component } from '../../../engine';

export interface EmptyGroup extends EmptyGroupSkin {}

/** Stands where a list has nothing to show. */
export class EmptyGroup extends Component {
  private _labelId = 0;

  /** The text, by its language id; a skin can name it. */
  get labelId(): number {
    return this._labelId;
  }

  set labelId(value: number) {
    if (this._labelId === value) return;
    this._labelId = value;
    if (this.hasParts) this.showText();
  }

  protected override skinApplied(): void {
    super.skinApplied();
    if (this._labelId) this.showText();
  }

  private showText(): void {
    this.descLabel.text = Util.ConvertLanguageToText(this._labelId);
  }
}
