import { Component } from '../../engine';

export interface LoginInput extends LoginInputSkin {}
/** A text field with a label. */
export class LoginInput extends Component {
  get text(): string {
    return this.input.text;
  }

  set text(value: string) {
    this.input.text = value;
  }

  get maxLength(): number {
    return this.input.maxChars || -1;
  }

  SetInputLength(length: number): void {
    this.input.maxChars = Math.max(0, length);
  }

  SetInputRestrict(characters: string): void {
    this.input.restrict = characters;
  }

  /** Sets the label and the placeholder text. */
  describe(name: string, prompt: string): void {
    this.nameLabel.text = name;
    this.input.prompt = prompt;
  }
}
