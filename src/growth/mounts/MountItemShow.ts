/*
 * Shows a mount figure with a row of stars and rebuilds the figure only when the kind changes.
 */
import { Group } from '../../engine';
import { mountFigure } from '../../ui/spine';
import { StarRow } from '../../ui/values/StarRow';

const BELOW = 34;

/** A floating mount with its stars below. */
export class MountItemShow extends Group {
  private figure = new Group();
  private readonly stars = new StarRow();
  private shown = 0;

  constructor() {
    super();
    this.width = this.height = 0;
    Object.assign(this.stars, { starSize: 34, horizontalCenter: 0, y: BELOW });
    this.addChild(this.stars);
  }

  SetMountData(id: number, star = 0, showStars = true): void {
    this.stars.star = star;
    this.stars.visible = showStars;
    // The stars are set before this return, because they can change while the kind stays the same.
    if (id === this.shown) return;
    this.shown = id;
    this.figure.removeFromParent();
    this.figure = mountFigure(id);
    // Index 0 keeps the new figure behind the stars.
    this.addChildAt(this.figure, 0);
  }
}
