import type { XY } from '../../../core/random/MathUtils';
import { DirUtil } from '../../../core/util/DirUtil';
import { Const1 } from '../ground';
import type { GridPoint } from '../paths/MapCellBase';
import { MOVE_SPEED } from '../rounds';

export { MOVE_SPEED };
export const MOVE_NORMAL_SPEED = 0.5;

/** Converts between a cell and its centre in px. */
export type CellConversion = (x: number, y: number) => XY;

const toPixel: CellConversion = (x, y) => ({ x: Const1.PosToPixelx(x), y: Const1.PosToPixely(y) });
const toCell: CellConversion = (x, y) => ({ x: Const1.PixelToPosx(x), y: Const1.PixelToPosy(y) });

/** Movement of a character from one position to another, straight or along a path. */
export class AIUnitMoveData {
  static readonly STATE_NONE = 0;
  static readonly STATE_CONTINUE = 1;
  static readonly STATE_FINISH = 2;

  /** Current section: start, end, duration and elapsed time in ms. The duration is 0 without a section. */
  sx = 0;
  sy = 0;
  ex = 0;
  ey = 0;
  duration = 0;
  time = 0;
  mSpeed = MOVE_SPEED;
  mDir = 1;
  /** Cell of the last position. */
  nodeX = 0;
  nodeY = 0;
  /** Called for every cell that is entered, with the previous and the new cell. */
  nodeChangeCallback: ((oldX: number, oldY: number, x: number, y: number) => void) | null = null;
  /** Distance in px from the target at which the movement ends. */
  private mOffset = 0;
  /** Remaining turning points, with the next one last. */
  private mAStar: GridPoint[] | undefined;
  private mLastNode: GridPoint | undefined;
  private posToPixelFunc = toPixel;
  private pixelToPosFunc = toCell;

  get MAStar(): readonly GridPoint[] | undefined {
    return this.mAStar;
  }

  /** The target, while the character walks towards it on the last section. */
  get MLastNode(): GridPoint | undefined {
    return this.mLastNode;
  }

  posToPixel(x: number, y: number): XY {
    return this.posToPixelFunc(x, y);
  }

  pixelToPos(x: number, y: number): XY {
    return this.pixelToPosFunc(x, y);
  }

  /** Starts a straight movement. Returns false if the character is already there. */
  Init(sx: number, sy: number, ex: number, ey: number, speed: number, offset = 0): boolean {
    this.mAStar = this.mLastNode = undefined;
    return this.DoInit(sx, sy, ex, ey, speed, offset);
  }

  /** Starts a movement along a path, whose points are removed as they are reached. The target is first. */
  InitByAStar(
    sx: number,
    sy: number,
    path: GridPoint[],
    speed: number,
    offset = 0,
    posToPixelFunc?: CellConversion,
    pixelToPosFunc?: CellConversion,
  ): boolean {
    this.duration = 0;
    this.mAStar = path;
    this.mOffset = offset;
    if (posToPixelFunc) this.posToPixelFunc = posToPixelFunc;
    if (pixelToPosFunc) this.pixelToPosFunc = pixelToPosFunc;
    return this.GetNextStar(sx, sy, 0, speed);
  }

  private DoInit(sx: number, sy: number, ex: number, ey: number, speed: number, offset: number): boolean {
    const { x: nodeX, y: nodeY } = this.pixelToPos(sx, sy);
    const length = Math.hypot(ex - sx, ey - sy);
    const share = length > offset ? (length - offset) / length : 0;
    Object.assign(this, { sx, sy, nodeX, nodeY, mSpeed: speed, time: 0 });
    this.mDir = DirUtil.GetDir(sx, sy, ex, ey);
    this.ex = sx + (ex - sx) * share;
    this.ey = sy + (ey - sy) * share;
    this.duration = Math.ceil(((length * share) / speed) * 1000);
    return this.duration > 1;
  }

  /** Starts the section to the next turning point. `carried` is the time that has already passed. */
  private GetNextStar(x: number, y: number, carried: number, speed: number): boolean {
    const path = this.mAStar;
    const node = path?.pop();
    if (!path || !node) return false;
    const goal = this.posToPixel((path[0] ?? node).X, (path[0] ?? node).Y);
    const isGoal = !path.length;
    const isNear = !isGoal && Math.hypot(goal.x - x, goal.y - y) <= this.mOffset;
    this.mLastNode = isGoal ? node : undefined;
    if (isGoal || isNear) this.mAStar = undefined;
    if (isNear) return false;
    const to = this.posToPixel(node.X, node.Y);
    if (!this.DoInit(x, y, to.x, to.y, speed || MOVE_SPEED, isGoal ? this.mOffset : 0))
      return this.GetNextStar(x, y, carried, speed);
    this.time = carried;
    return true;
  }

  /** Updates the position. */
  Update(elapsed: number, target: XY): number {
    if (!this.duration) return AIUnitMoveData.STATE_FINISH;
    this.time += elapsed;
    const { sx, sy, ex, ey, nodeX, nodeY, time, duration } = this;
    const isOver = time >= duration;
    const share = isOver ? 1 : time / duration;
    let goesOn = true;
    if (isOver) {
      this.duration = 0;
      goesOn = this.GetNextStar(ex, ey, time - duration, this.mSpeed);
    }
    target.x = sx + (ex - sx) * share;
    target.y = sy + (ey - sy) * share;
    const { x, y } = this.pixelToPos(target.x, target.y);
    this.nodeX = x;
    this.nodeY = y;
    if (x !== nodeX || y !== nodeY) this.nodeChangeCallback?.(nodeX, nodeY, x, y);
    if (goesOn) return AIUnitMoveData.STATE_CONTINUE;
    this.mLastNode = undefined;
    return AIUnitMoveData.STATE_FINISH;
  }

  /** Squared length of the section. */
  GetGap(): number {
    return (this.ex - this.sx) ** 2 + (this.ey - this.sy) ** 2;
  }

  Stop(): void {
    this.duration = 0;
    this.mAStar = this.mLastNode = undefined;
  }
}
