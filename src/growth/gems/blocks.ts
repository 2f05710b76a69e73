/*
 * Draws a gem from squares in the form of its shape, with an outline on request. Whenever the data
 * changes, the block sets its size in board pixels, reuses its images and redraws the rim, so one
 * block can show different gems in turn. Lists that need it smaller scale the whole block.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Image, Shape as Lines } from '../../engine';
import { cellsOf, gemRow, type Shape, shapeOf } from './rules';

/** Pixels of a cell of the board. */
export const CELL = 92;
const [RIM, RIM_WIDTH] = [0x2a2f3a, 5];
/**
 * The order is up, right, down, left. rimOf relies on it, as it derives the position and direction
 * of an edge from the index.
 */
const NEIGHBOURS: [row: number, col: number][] = [
  [-1, 0],
  [0, 1],
  [1, 0],
  [0, -1],
];

export interface GemLook {
  uid?: number;
  id: number;
  shapeId: number;
  /** Draws an outline between neighbouring gems. */
  isShowLine?: boolean;
}

/** The picture of a square of a gem. */
export const squareOf = (type: number | undefined): string => GameModules.Config.GemBaseConfig?.pic[type ?? 0] ?? '';

/** The outer edges of the shape, from corner to corner. */
function* rimOf(shape: Shape): Generator<[x1: number, y1: number, x2: number, y2: number]> {
  for (const [row, col] of cellsOf(shape, 0, 0))
    for (const [side, [r, c]] of NEIGHBOURS.entries()) {
      // A filled neighbour makes this an inner edge. Outside the shape the lookup gives 0, so the
      // edge is drawn.
      if ((shape[row + r]?.[col + c] ?? 0) > 0) continue;
      // The right and lower edges start one cell further on; the other two start at the cell's own
      // corner.
      const [right, down] = [side === 1 ? 1 : 0, side === 2 ? 1 : 0];
      const isFlat = side % 2 === 0;
      const [x, y] = [(col + right) * CELL, (row + down) * CELL];
      // For row 0, column 1 and the right side, the line runs from (184, 0) to (184, 92).
      yield [x, y, x + (isFlat ? CELL : 0), y + (isFlat ? 0 : CELL)];
    }
}

/** A gem as its shape, as large as on the board. */
export class GemShapeBlock<Data extends GemLook = GemLook> extends ItemRenderer<Data> {
  private readonly squares: Image[] = [];
  private readonly rim = new Lines();

  constructor() {
    super();
    // Touches are left to whatever holds the block.
    this.touchEnabled = this.touchChildren = false;
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, shapeId, isShowLine } = this.data;
    const shape = shapeOf(GameModules.Config, shapeId);
    const source = squareOf(gemRow(GameModules.Config, id)?.type);
    // An empty shape is one cell wide and has no height.
    this.width = CELL * (shape[0]?.length ?? 1);
    this.height = CELL * shape.length;
    const cells = [...cellsOf(shape, 0, 0)];
    // The list only grows. Images beyond the current shape are detached below and kept for a
    // larger one.
    while (this.squares.length < cells.length) this.squares.push(new Image());
    for (const [i, square] of this.squares.entries()) {
      if (i >= cells.length) {
        square.removeFromParent();
        continue;
      }
      const [row, col] = cells[i];
      // The origin is in the centre, so that each square can be animated.
      const half = CELL / 2;
      Object.assign(square, { source, width: CELL, height: CELL, anchorOffsetX: half, anchorOffsetY: half });
      Object.assign(square, { x: col * CELL + half, y: row * CELL + half });
      this.addChild(square);
    }
    // Cleared even when no outline is wanted, as the block may have shown one before.
    this.rim.graphics.clear().lineStyle(RIM_WIDTH, RIM);
    if (isShowLine) {
      const half = RIM_WIDTH / 2;
      for (const [x1, y1, x2, y2] of rimOf(shape)) {
        // Each line is lengthened by half its width at both ends to fill the corners: 0 to 92
        // becomes -2.5 to 94.5.
        const [dx, dy] = x1 === x2 ? [0, half] : [half, 0];
        this.rim.graphics.moveTo(x1 - dx, y1 - dy).lineTo(x2 + dx, y2 + dy);
      }
    }
    // Added after the squares, so that the outline lies on top of them.
    this.addChild(this.rim);
  }

  /** Animation of a placed gem. */
  settle(): void {
    // The rim doesn't move with the squares, so it is hidden until they have come to rest.
    this.rim.visible = false;
    for (const square of this.squares) {
      // Detached images belong to an earlier, larger shape.
      if (!square.parent) continue;
      chain(square, [
        [0, scale(1)],
        [2, scale(1.6), Ease.circOut],
        [2, scale(0.4), Ease.circOut],
        [3, scale(1.2), Ease.circIn],
        [3, scale(0.85), Ease.circOut],
        [2, scale(1), Ease.circOut],
      ]).call(() => {
        // Every square does this at its end; as all run the same steps, repeating it changes
        // nothing.
        this.rim.visible = true;
      });
    }
  }
}
