/*
 * Turns a list of corners into a filled, outlined shape. Both ways of changing the corners end in
 * a refresh request, which sets a flag and hands the drawing to the frame. The drawing clears the
 * flag, so that the next change can request another one.
 */
import { frame, Shape } from '../../engine';

export interface Spot {
  x: number;
  y: number;
}

/** A filled polygon. Redrawn at most once per frame, even if several corners move. */
export class RadarEdge extends Shape {
  radarPoints: Spot[] = [];
  private stale = false;

  constructor(
    readonly radius: number,
    private readonly line: { color: number; alpha: number; thickness: number },
    private readonly fill: { color: number; alpha: number },
  ) {
    super();
  }

  initRadarPoints(points: Spot[]): void {
    // Keeps the caller's array, so `updatePoints` later writes into the caller's own Spot objects.
    this.radarPoints = points;
    this.refreshRadar();
  }

  updatePoints(axes: readonly number[], points: readonly Spot[]): void {
    // `points` runs parallel to `axes`: with axes [2, 0], points[0] moves corner 2 and points[1]
    // moves corner 0. Axes beyond the last corner are skipped.
    for (const [i, axis] of axes.entries())
      if (axis < this.radarPoints.length) Object.assign(this.radarPoints[axis], points[i]);
    this.refreshRadar();
  }

  refreshRadar(): void {
    if (this.stale) return;
    this.stale = true;
    frame.afterRender(() => this.drawRadar());
  }

  drawRadar(): void {
    if (!this.stale) return;
    this.stale = false;
    const { line, fill, graphics } = this;
    graphics.clear();
    graphics.beginFill(fill.color, fill.alpha);
    graphics.lineStyle(line.thickness, line.color, line.alpha);
    drawClosed(graphics, this.radarPoints);
    graphics.endFill();
  }
}

/** Draws a closed line through all points. */
export function drawClosed(graphics: Shape['graphics'], points: readonly Spot[]): void {
  const [first, ...rest] = points;
  if (!first) return;
  graphics.moveTo(first.x, first.y);
  for (const { x, y } of [...rest, first]) graphics.lineTo(x, y);
}
