import { Component } from '../../../engine';
import { playOnce } from '../../../ui/spine';

export interface HorseRaceDrawCardEntity extends HorseRaceDrawCardEntitySkin {}
/** Hay next to the track, where players draw cards. */
export class HorseRaceDrawCardEntity extends Component {
  playAmin(): void {
    if (!this.bgImg.visible) return;
    this.bgImg.visible = false;
    void playOnce(this.sp);
  }

  reset(): void {
    this.bgImg.visible = true;
  }
}

export interface HorseRaceRouteItem extends HorseRaceRouteItemSkin {}
/** A flag on the progress bar for each point where cards are drawn. */
export class HorseRaceRouteItem extends Component {
  active(isActive: boolean): void {
    if (isActive && this.currentState !== 'active') void playOnce(this.getSp);
    this.currentState = isActive ? 'active' : 'inactive';
  }
}
