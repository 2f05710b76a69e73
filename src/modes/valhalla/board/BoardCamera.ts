import {
  type Container,
  type DisplayObject,
  Ease,
  Event,
  MouseWheelEvent,
  Rectangle,
  type TouchEvent,
  Tween,
} from '../../../engine';

interface Finger {
  x: number;
  y: number;
}

export interface CameraOptions {
  /** Visible area, which the board always fills. */
  window: DisplayObject & { width: number; height: number };
  board: Container;
  /** Called for a touch without movement. */
  tapped(stageX: number, stageY: number): void;
  /** Called at the second touch, which cancels a drag. */
  pinched(): void;
}

/** Maximum zoom, initial zoom of small boards, and zoom per px of the mouse wheel. */
const [NEAREST, LARGE, WHEEL] = [1.6, 1.2, 1 / 1200];
const RETURNS = 200;

/** Scrolls and zooms a board by touch and mouse wheel, and keeps it inside its visible area. */
export class BoardCamera {
  /** True during a drag of another object. */
  isHeld = false;
  private area = new Rectangle();
  private readonly fingers = new Map<number, Finger>();

  constructor(private readonly options: CameraOptions) {
    const { window } = options;
    window.SetTouchEvent(this.begin, this.move, this.end);
    window.addEventListener(MouseWheelEvent.WHEEL, this.wheel, this);
    window.addEventListener(Event.RESIZE, this.fit, this);
  }

  /** Shows the whole board. `area` is its size in its own coordinates. */
  show(area: Rectangle): void {
    this.area = area;
    this.fit();
  }

  private fit(): void {
    if (!this.area.width || !this.options.window.width) return;
    this.options.board.scaleX = this.farthest;
    this.zoom(1, 0, 0);
  }

  /** Scale at which the whole board is visible. */
  private get farthest(): number {
    const { width, height } = this.options.window;
    return Math.min(LARGE, width / this.area.width, height / this.area.height);
  }

  /** Scrolls until a position of the board is clearly visible. */
  reveal(x: number, y: number): void {
    const { window, board } = this.options;
    // Without a size, show the whole board later.
    if (!window.width) return;
    const [left, top] = this.kept(window.width / 2 - x * board.scaleX, window.height / 2 - y * board.scaleY);
    Tween.get(board, { override: true }).to({ x: left, y: top }, RETURNS, Ease.sineOut);
  }

  private readonly begin = ({ touchPointID, stageX, stageY }: TouchEvent): void => {
    Tween.removeTweens(this.options.board);
    this.fingers.set(touchPointID, { x: stageX, y: stageY });
    if (this.fingers.size > 1 && !this.isHeld) this.options.pinched();
  };

  private readonly move = ({ touchPointID, stageX, stageY }: TouchEvent): void => {
    const finger = this.fingers.get(touchPointID);
    if (!finger) return;
    const other = [...this.fingers].find(([id]) => id !== touchPointID)?.[1];
    const before = { ...finger };
    Object.assign(finger, { x: stageX, y: stageY });
    if (this.isHeld) return;
    if (!other) {
      this.place(stageX - before.x, stageY - before.y);
      return;
    }
    const apart = (one: Finger): number => Math.max(1, Math.hypot(one.x - other.x, one.y - other.y));
    const { window } = this.options;
    const middle = window.globalToLocal((stageX + other.x) / 2, (stageY + other.y) / 2);
    this.place((stageX - before.x) / 2, (stageY - before.y) / 2);
    this.zoom(apart(finger) / apart(before), middle.x, middle.y);
  };

  private readonly end = ({ touchPointID, stageX, stageY }: TouchEvent, isTap?: boolean): void => {
    const isAlone = this.fingers.size === 1;
    this.fingers.delete(touchPointID);
    if (isTap && isAlone && !this.isHeld) this.options.tapped(stageX, stageY);
  };

  private wheel(event: MouseWheelEvent): void {
    const at = this.options.window.globalToLocal(event.stageX, event.stageY);
    this.zoom(1 - event.deltaY * WHEEL, at.x, at.y);
  }

  /** Zooms by a factor. The given point of the visible area stays in place. */
  private zoom(by: number, x: number, y: number): void {
    const { board } = this.options;
    const scale = Math.max(this.farthest, Math.min(NEAREST, board.scaleX * by));
    const ratio = scale / board.scaleX;
    board.scaleX = board.scaleY = scale;
    [board.x, board.y] = this.kept(x + (board.x - x) * ratio, y + (board.y - y) * ratio);
  }

  private place(right: number, down: number): void {
    const { board } = this.options;
    [board.x, board.y] = this.kept(board.x + right, board.y + down);
  }

  /** The nearest position at which the board fills the visible area or is centred in it. */
  private kept(x: number, y: number): [x: number, y: number] {
    const { window, board } = this.options;
    const inside = (at: number, from: number, length: number, room: number): number => {
      const [first, long] = [from * board.scaleX, length * board.scaleX];
      if (long <= room) return (room - long) / 2 - first;
      return Math.min(-first, Math.max(room - long - first, at));
    };
    return [
      inside(x, this.area.x, this.area.width, window.width),
      inside(y, this.area.y, this.area.height, window.height),
    ];
  }
}
