import { TeamFightShowHero } from './TeamFightShowHero';

/** Figure of a placed hero before the fight. Can be dragged. */
export class TeamFightReadyHero extends TeamFightShowHero {
  showContent(isShown: boolean): void {
    this.showGr.visible = isShown;
  }
}
