/*
 * Shows a text that pops in, waits and pops out in a single tween chain on `groupAll`, which ends
 * by calling Clear.
 */
import { Component, Tween } from '../../engine';
import { popIn, popOut } from './bounce';

const USUAL = 'DialogBubbleSkin';

export interface DialogBubble extends DialogBubbleSkin {}
/** Speech bubble of a character on a map. */
export class DialogBubble extends Component {
  override touchEnabled = false;

  get showing(): boolean {
    return this.groupAll.visible;
  }

  ShowDialog(text: string, duration = 1500, skin = USUAL): void {
    // Stops the chain of a previous text, whose final Clear would otherwise hide the new one too
    // early.
    this.Clear();
    if (this.skinName !== skin) this.skinName = skin;
    this.labContent.text = text;
    this.groupAll.visible = true;
    popOut(popIn(this.groupAll).wait(duration)).call(this.Clear, this);
  }

  Clear(): void {
    Tween.removeTweens(this.groupAll);
    this.groupAll.visible = false;
  }
}
