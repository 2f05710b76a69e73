import type { XY } from '../../../core/random/MathUtils';
import { Group, Image, resources, Shape, type Texture, Tween } from '../../../engine';
import { AStar, EColorValue, GRID_SIZE, type Grid, gridToPixel, pixelToGrid } from '../grid';

export type Colors = Record<EColorValue, readonly [red: number, green: number, blue: number]>;

/** Maximum sum of the differences of all colour channels. Pixels of smoothed edges differ more and are ignored. */
const TOLERANCE = 60;
const classes = [EColorValue.Walkable, EColorValue.Obstacle, EColorValue.Fall];
const SHOWN = { [EColorValue.Walkable]: 0x5fd06a, [EColorValue.Obstacle]: 0x30303a, [EColorValue.Fall]: 0x9a63f0 };

/** The class of a pixel by its colour; undefined for other colours. */
export const classOfPixel = (pixels: ArrayLike<number>, at: number, colors: Colors): EColorValue | undefined =>
  classes.find(
    (value) => colors[value].reduce((sum, part, i) => sum + Math.abs(part - pixels[at + i]), 0) <= TOLERANCE,
  );

/** The class that most pixels of a cell have; the first one if several are equal. */
export function calculateGridValue(
  width: number,
  column: number,
  row: number,
  mask: readonly (EColorValue | undefined)[],
) {
  const counts = classes.map(() => 0);
  for (let y = row * GRID_SIZE; y < (row + 1) * GRID_SIZE; y++)
    for (let x = column * GRID_SIZE; x < Math.min(width, (column + 1) * GRID_SIZE); x++) {
      const value = mask[y * width + x];
      if (value !== undefined) counts[value]++;
    }
  return classes[counts.indexOf(Math.max(...counts))];
}

/** Turns a painted picture into a walking grid, which can be corrected by touch. */
export class MapGenerator extends Group {
  readonly image = new Image();
  readonly gridGraphics = new Shape();
  readonly moveLine = new Shape();
  grids: Grid = [];
  aStar: AStar | undefined;
  moveSpeed = 0.3;
  /** Cell class that is drawn by touch. */
  operateGrid = EColorValue.Obstacle;
  private start: XY = { x: 0, y: 0 };

  constructor() {
    super();
    for (const part of [this.image, this.gridGraphics, this.moveLine]) this.addChild(part);
    this.touchEnabled = true;
    this.touchChildren = false;
  }

  async generateGrid(picture: string, colors: Colors): Promise<Grid> {
    const texture = (await resources.load(picture)) as Texture;
    const { width, height } = texture;
    this.image.source = texture;
    this.width = width;
    this.height = height;
    const pixels = texture.getPixels() ?? new Uint8ClampedArray(width * height * 4);
    const mask = Array.from({ length: width * height }, (_, i) => classOfPixel(pixels, 4 * i, colors));
    this.grids = Array.from({ length: Math.floor(height / GRID_SIZE) }, (_, row) =>
      Array.from({ length: Math.floor(width / GRID_SIZE) }, (_, column) =>
        calculateGridValue(width, column, row, mask),
      ),
    );
    this.aStar = new AStar(this.grids);
    this.drawGrid();
    return this.grids;
  }

  drawGrid(): void {
    const pen = this.gridGraphics.graphics.clear();
    for (const [y, row] of this.grids.entries())
      for (const [x, value] of row.entries())
        pen
          .beginFill(SHOWN[value], 0.5)
          .drawRect(x * GRID_SIZE, y * GRID_SIZE, GRID_SIZE - 1, GRID_SIZE - 1)
          .endFill();
  }

  paint(at: XY): void {
    const { x, y } = pixelToGrid(at);
    if (this.grids[y]?.[x] === undefined || this.grids[y][x] === this.operateGrid) return;
    this.grids[y][x] = this.operateGrid;
    this.drawGrid();
  }

  /** Draws the path from the last tested point. */
  test(at: XY): void {
    const to = pixelToGrid(at);
    const way = this.aStar?.getPathByNode(this.start, to) ?? [];
    this.start = to;
    const pen = this.moveLine.graphics.clear();
    for (const { x, y } of way) {
      const point = gridToPixel(x, y);
      pen.beginFill(0xffe08a).drawCircle(point.x, point.y, 6).endFill();
    }
    this.moveLine.alpha = 1;
    Tween.get(this.moveLine, { override: true })
      .wait((way.length * GRID_SIZE) / this.moveSpeed)
      .to({ alpha: 0 }, 300);
  }
}
