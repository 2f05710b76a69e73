import { TeamFightShowHero } from './TeamFightShowHero';

/** Somebody who has his place before the fight. He can be taken to another one. */
export class TeamFightReadyHero extends TeamFightShowHero {
  /** Whether a point of the stage lies on him. */
  isAt(stageX: number, stageY: number): boolean {
    const { x, y } = this.globalToLocal(stageX, stageY);
    return Math.abs(x) < 44 && y > -92 && y < 34;
  }

  showContent(isShown: boolean): void {
    this.showGr.visible = isShown;
  }
}
