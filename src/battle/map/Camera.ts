import type { XY } from '../../core/random/MathUtils';
import type { DisplayObject } from '../../engine';

/** Vertical offset in px of the followed character from the centre. */
const BELOW_MIDDLE = 50;
/** Distance in px from the target at which the camera stops. */
const REST_X = 10;
const REST_Y = 40;

/** Size of a map and of its visible part. `GameMap` has these properties. */
export interface Ground {
  readonly viewPortWidth: number;
  readonly viewPortHeight: number;
  readonly MAX_WIDTH: number;
  readonly MAX_HEIGHT: number;
}

type View = XY & Partial<Pick<DisplayObject, 'parent' | 'stage'>>;

/** Heights in px of the areas beside the notch and at the lower edge of the screen. The map is visible there too, outside its window. */
export function safeAreas({ parent, stage }: View): [above: number, below: number] {
  let root = parent;
  while (root?.parent && root.parent !== stage) root = root.parent;
  if (!root || !stage) return [0, 0];
  return [Math.max(0, root.y), Math.max(0, stage.height - root.y - root.height)];
}

/** Scrolls a map to follow a character. Never shows anything outside the map. */
export class Camera {
  private x: number | undefined;
  private y: number | undefined;
  private followingX = false;
  private followingY = false;

  constructor(
    private readonly view: View,
    private readonly ground: Ground,
  ) {}

  /** Moves to a position immediately. */
  jump(x: number, y: number): void {
    this.x = this.y = undefined;
    this.move(x, y, 0);
  }

  /** Follows a character smoothly, or immediately without `elapsed`. Returns false when no movement is needed. */
  follow(x: number, y: number, elapsed: number, force = false): boolean {
    if (x !== this.x) this.followingX = true;
    if (y !== this.y) this.followingY = true;
    this.x = x;
    this.y = y;
    if (!this.followingX && !this.followingY && !force) return false;
    this.move(x, y, elapsed);
    return true;
  }

  private move(x: number, y: number, elapsed: number): void {
    const { view } = this;
    const { viewPortWidth: w, viewPortHeight: h, MAX_WIDTH: width, MAX_HEIGHT: height } = this.ground;
    const toX = width < w ? 0 : -Math.min(Math.max(x - Math.floor(w / 2), 0), width - w);
    const [above, below] = safeAreas(view);
    const toY =
      height < h
        ? Math.floor((h - height) / 2)
        : -Math.max(above, Math.min(y - BELOW_MIDDLE - Math.floor(h / 2), height - h - below));
    if (elapsed <= 0) {
      this.followingX = this.followingY = false;
      view.x = toX;
      view.y = toY;
      return;
    }
    const [wayX, wayY] = [toX - view.x, toY - view.y];
    const step = (way: number) => way * Math.min(1, (elapsed / 1000) * Math.min(10, Math.max(0.9, Math.abs(way) / 40)));
    this.followingX &&= Math.abs(wayX) > REST_X;
    this.followingY &&= Math.abs(wayY) > REST_Y;
    if (this.followingX) view.x += step(wayX);
    if (this.followingY) view.y += step(wayY);
  }
}
