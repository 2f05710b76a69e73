import { TeamFightShowHero } from './TeamFightShowHero';

/** Somebody who has his place before the fight. He can be taken to another one. */
export class TeamFightReadyHero extends TeamFightShowHero {
  showContent(isShown: boolean): void {
    this.showGr.visible = isShown;
  }
}
