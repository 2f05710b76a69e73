import { Component } from '../../../engine';
import { playOnce } from '../../../ui/spine';

export interface HorseRaceDrawCardEntity extends HorseRaceDrawCardEntitySkin {}
/** Hay at the track, from which a rider draws cards. */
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
/** A flag on the way for each place where cards are drawn. */
export class HorseRaceRouteItem extends Component {
  active(isActive: boolean): void {
    if (isActive && this.currentState !== 'active') void playOnce(this.getSp);
    this.currentState = isActive ? 'active' : 'inactive';
  }
}
