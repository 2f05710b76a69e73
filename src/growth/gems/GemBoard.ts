import { GameModules } from '../../core/modules/GameModules';
import { Component, Image } from '../../engine';
import { CELL, type GemShapeBlock } from './blocks';
import { cellsOf, type Gem, type GemPlace, type Shape, shapeOf } from './rules';

/** Size in px of the panel for the board. */
const ROOM = 560;
const [FITS, MISFITS] = [0x3fae6a, 0xd9523f];

type Cell = Pick<GemPlace, 'row' | 'col'>;

/** Board with gems, which highlights the position of the dragged one. */
export class GemBoard extends Component {
  private readonly holes: Image[][] = [];
  private readonly marks: Image[][] = [];
  private blocks: GemShapeBlock[] = [];

  get size(): number {
    return GameModules.Config.GemBaseConfig?.sizeLength ?? 0;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { size } = this;
    this.width = this.height = size * CELL;
    this.scaleX = this.scaleY = Math.min(1, ROOM / this.width);
    const layer = (source: string, visible: boolean): Image[][] =>
      Array.from({ length: size }, (_, row) =>
        Array.from({ length: size }, (_, col) => {
          const image = new Image();
          Object.assign(image, { source, visible, x: col * CELL, y: row * CELL, touchEnabled: false });
          return this.addChild(image);
        }),
      );
    this.holes.push(...layer('gem_hole_png', true));
    this.marks.push(...layer('gem_mark_png', false));
  }

  /** Shows the gems at their positions. Each keeps its block, because an animation may be running on it. */
  show(gems: readonly (Gem & Cell)[]): void {
    const { GemModel: model } = GameModules;
    const known = new Map(this.blocks.map((block) => [block.data.uid, block]));
    this.blocks = gems.map(({ uid, id, shapeId, row, col }) => {
      const look = { uid, id, shapeId, isShowLine: true };
      const block = known.get(uid) ?? model.getGemBlock(look);
      known.delete(uid);
      Object.assign(block, { data: look, x: col * CELL, y: row * CELL });
      const top = this.getChildIndex(this.marks[0][0]);
      return this.addChildAt(block, block.parent === this ? top - 1 : top);
    });
    for (const block of known.values()) model.putGemBlock(block);
  }

  blockOf(uid: number): GemShapeBlock | undefined {
    return this.blocks.find(({ data }) => data.uid === uid);
  }

  // ---- stage positions and cells

  /** Returns the cell at a position. */
  cellAt(x: number, y: number): Cell | undefined {
    const at = this.globalToLocal(x, y);
    const [row, col] = [at.y, at.x].map((way) => Math.floor(way / CELL));
    return this.holes[row]?.[col] && { row, col };
  }

  /** Nearest position for a shape whose centre is at a point. */
  placeFor(shape: Shape, x: number, y: number): Cell | undefined {
    const at = this.globalToLocal(x, y);
    const left = at.x - ((shape[0]?.length ?? 0) * CELL) / 2;
    const top = at.y - (shape.length * CELL) / 2;
    const end = this.size * CELL;
    if (left <= -CELL || top <= -CELL || left >= end || top >= end) return undefined;
    const [row, col] = [top, left].map((way) => Math.max(0, Math.min(this.size - 1, Math.floor(way / CELL + 0.5))));
    return { row, col };
  }

  /** Highlights the cells that a shape would cover. Without `place`, removes the highlighting. */
  mark(shapeId: number, place?: Cell, fits = false): void {
    for (const mark of this.marks.flat()) mark.visible = false;
    if (!place) return;
    for (const [row, col] of cellsOf(shapeOf(GameModules.Config, shapeId), place.row, place.col)) {
      const mark = this.marks[row]?.[col];
      if (mark) Object.assign(mark, { visible: true, tint: fits ? FITS : MISFITS });
    }
  }
}
