/*
 * Plays the pop-in on a mark that its user has placed, and on Clear stops the motion and detaches
 * the mark.
 */
import { Component, Tween } from '../../engine';
import { popIn } from './bounce';

export interface IdleMapMark extends IdleMapMarkSkin {}
/** Marks the tapped position on the map. */
export class IdleMapMark extends Component {
  override touchEnabled = false;

  PlayAnimIn(): void {
    popIn(this.groupAll);
  }

  Clear(): void {
    Tween.removeTweens(this.groupAll);
    this.removeFromParent();
  }
}
