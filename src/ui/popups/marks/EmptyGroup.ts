import { text } from '../../../core/text/words';
import { Component } from '../../../engine';

export interface EmptyGroup extends EmptyGroupSkin {}

/** Message shown instead of an empty list. */
export class EmptyGroup extends Component {
  private _labelId = 0;
  private _text = '';

  /** Text id of the message; can be set in a skin. */
  get labelId(): number {
    return this._labelId;
  }

  set labelId(value: number) {
    if (this._labelId === value) return;
    this._labelId = value;
    if (this.hasParts) this.showText();
  }

  /** The message as a text, instead of `labelId`. Default: a general "nothing here yet". */
  get text(): string {
    return this._text;
  }

  set text(value: string) {
    this._text = value;
    if (this.hasParts) this.showText();
  }

  protected override skinApplied(): void {
    super.skinApplied();
    this.showText();
  }

  private showText(): void {
    const words = this._labelId ? text(this._labelId) : this._text;
    if (words) this.descLabel.text = words;
  }
}
