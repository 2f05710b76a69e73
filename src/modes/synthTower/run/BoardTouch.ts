/*
 * Turns touches on the board's map group into at most one action per gesture. A touch on a
 * defender claims it for one finger; from there, movement makes it a drag, stillness opens the
 * detail window, and release sends an action with cell indices to `act`. The defender, finger,
 * drag and details flag are the gesture's shared state, and `reset` clears them and redraws both
 * defenders at home. Dragging only changes where defenders are drawn; the board is left to `act`.
 */
import { TimerManager } from '../../../core/timers/TimerManager';
import { Point as EnginePoint, TouchEvent } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { at, type Defender, indexOf, isTower } from '../board';
import { DefenderType } from '../consts';
import { BOARD, cellAt, centerOf, type Point, TILE } from '../geometry';
import { Act } from '../run';
import type { SynthTowerGameMgr } from './SynthTowerGameMgr';

const LONG_PRESS = 1000;
/** Distance in px from which a touch counts as a movement, and from which it keeps its axis. */
const [MOVES, KEEPS_AXIS] = [10, 100];

/** A dragged defender: where it is drawn, its cell, and the neighbour that makes room. */
export interface Drag {
  isVertical: boolean;
  center: Point;
  /**
   * May lie just outside the board; `wishOf` turns such cells into actions of their own.
   */
  cell: Point;
  neighbour?: Defender;
}

const limited = (value: number, least: number, most: number): number => Math.min(most, Math.max(least, value));

/** A defender moves by one cell at most, along one axis. */
function dragTo(defender: Defender, point: Point, before?: Drag): Omit<Drag, 'neighbour'> {
  // Offsets are measured from the cell's centre and not from the first touch, so the defender is
  // drawn towards the finger itself.
  const start = centerOf(defender);
  const [dx, dy] = [point.x - start.x, point.y - start.y];
  // Beyond 100 px the axis of the previous move is kept. Nearer, the larger offset decides again
  // and a tie is vertical: (30, -40) is 50 px away, so only y follows.
  const isFar = dx * dx + dy * dy > KEEPS_AXIS * KEEPS_AXIS;
  const isVertical = before && isFar ? before.isVertical : Math.abs(dx) <= Math.abs(dy);
  const center = isVertical
    ? { x: start.x, y: start.y + limited(dy, -TILE.height, TILE.height) }
    : { x: start.x + limited(dx, -TILE.width, TILE.width), y: start.y };
  const cell = cellAt(center);
  return {
    isVertical,
    center,
    cell: {
      x: limited(cell.x, defender.x - 1, defender.x + 1),
      y: limited(cell.y, defender.y - 1, defender.y + 1),
    },
  };
}

/** The action for a defender that was dragged to another cell. */
function wishOf({ type, x, y }: Defender, cell: Point): Act | undefined {
  // The row above the board is left out here on purpose: y = -1 must reach the cases below.
  if (cell.x < 0 || cell.x >= BOARD.columns || cell.y >= BOARD.rows) return Act.ThrowAway;
  if (type === DefenderType.ZGL && isTower(cell.x, cell.y)) return Act.Climb;
  // A drag that ends in its own cell gives no action.
  if (cell.y >= 0) return cell.x !== x || cell.y !== y ? Act.Swap : undefined;
  return Act.Heal;
}

/** Handles touches on the board: drags defenders, opens pots, and shows details after a long press. Without `act`, only the details. */
export class BoardTouch {
  private defender: Defender | undefined;
  /** The finger that holds the defender. Others do nothing. */
  private finger = 0;
  private begun: Point = { x: 0, y: 0 };
  private drag: Drag | undefined;
  private hasDetails = false;

  constructor(
    private readonly game: SynthTowerGameMgr,
    private readonly act?: (act: Act, from: number, to: number) => boolean,
  ) {
    // The view must be open before this object is created.
    const { mapGroup } = game.gameView!;
    mapGroup.addEventListener(TouchEvent.BEGIN, this.onBegin, this);
    mapGroup.addEventListener(TouchEvent.MOVE, this.onMove, this);
    for (const type of [TouchEvent.END, TouchEvent.RELEASE_OUTSIDE, TouchEvent.CANCEL])
      mapGroup.addEventListener(type, this.onEnd, this);
  }

  end(): void {
    // Clears the gesture and its timer even if the view is already gone, as in `ExitGame`, which
    // drops `gameView` before it closes the procedures.
    this.reset();
    const mapGroup = this.game.gameView?.mapGroup;
    mapGroup?.removeEventListener(TouchEvent.BEGIN, this.onBegin, this);
    mapGroup?.removeEventListener(TouchEvent.MOVE, this.onMove, this);
    for (const type of [TouchEvent.END, TouchEvent.RELEASE_OUTSIDE, TouchEvent.CANCEL])
      mapGroup?.removeEventListener(type, this.onEnd, this);
  }

  private pointOf({ stageX, stageY }: TouchEvent): Point {
    return this.game.gameView!.mapGroup.globalToLocal(stageX, stageY, new EnginePoint());
  }

  private onBegin(event: TouchEvent): void {
    // A second finger cannot take over a running gesture.
    if (this.defender) return;
    this.begun = this.pointOf(event);
    const cell = cellAt(this.begun);
    // Archers in towers stand above their places.
    const defender = at(this.game.board, cell.x, isTower(cell.x, cell.y + 1) ? cell.y + 1 : cell.y);
    // Defenders above the board cannot be dragged, but they still show details when there is no
    // `act`.
    if (!defender || (this.act && defender.y < 0)) return;
    this.defender = defender;
    this.finger = event.touchPointID;
    if (this.act) this.game.gameView!.lift(defender);
    TimerManager.ins().doTimer(LONG_PRESS, 1, this.showDetails, this);
  }

  private showDetails(): void {
    // Starting a drag leaves the timer running, so a long press that fires during one is dropped
    // here.
    if (!this.defender || this.drag) return;
    // From now on moves are ignored and the release triggers no action.
    this.hasDetails = true;
    openWindow('SynthTowerDefenderDetailPanel', this.defender);
  }

  private onMove(event: TouchEvent): void {
    const { defender, game } = this;
    if (!defender || this.hasDetails || event.touchPointID !== this.finger) return;
    const point = this.pointOf(event);
    // The larger offset counts: (7, 9) is still, (3, 10) is a movement.
    const isStill = Math.max(Math.abs(point.x - this.begun.x), Math.abs(point.y - this.begun.y)) < MOVES;
    if (!this.drag && isStill) return;
    if (!this.act) {
      this.reset();
      return;
    }
    const drag = dragTo(defender, point, this.drag);
    const { cell, center } = drag;
    const start = centerOf(defender);
    // At most one of the two is nonzero. If both are 0, the neighbour found is the defender
    // itself, which is skipped when drawing.
    const [dx, dy] = [Math.sign(center.x - start.x), Math.sign(center.y - start.y)];
    const neighbour = at(game.board, defender.x + dx, defender.y + dy);
    // After a change of direction the former neighbour would otherwise stay displaced.
    if (this.drag?.neighbour && this.drag.neighbour !== neighbour) game.gameView!.place(this.drag.neighbour);
    this.drag = { ...drag, cell, neighbour };
    game.gameView!.drawAt(defender, center);
    // Show the neighbour in the cell of the dragged defender.
    if (neighbour && neighbour !== defender && neighbour.y >= 0) {
      // The neighbour moves by the opposite offset: 40 px right for the defender is 40 px left for
      // it.
      const home = centerOf(neighbour);
      game.gameView!.drawAt(neighbour, { x: home.x + start.x - center.x, y: home.y + start.y - center.y });
    }
  }

  private onEnd({ type, touchPointID }: TouchEvent): void {
    const { defender, drag, hasDetails } = this;
    if (!defender || touchPointID !== this.finger) return;
    const index = indexOf(defender.x, defender.y);
    // Clears the gesture first, so `act` starts with both defenders drawn in their cells.
    this.reset();
    if (hasDetails || type === TouchEvent.CANCEL) return;
    const wish = drag ? wishOf(defender, drag.cell) : Act.Open;
    // A tap or a throw has no target cell, so 0 is passed.
    if (wish) this.act?.(wish, index, drag && wish !== Act.ThrowAway ? indexOf(drag.cell.x, drag.cell.y) : 0);
  }

  /** Returns all dragged defenders to their cells. */
  private reset(): void {
    const { defender, drag } = this;
    TimerManager.ins().remove(this.showDetails, this);
    this.defender = this.drag = undefined;
    this.hasDetails = false;
    if (defender) this.game.gameView?.place(defender);
    if (drag?.neighbour) this.game.gameView?.place(drag.neighbour);
  }
}
