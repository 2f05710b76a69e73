/*
 * Draws one block as a group of cell pictures with a light above each. `setShape` must come first,
 * since it builds the pictures and measures the block; `setLight` and `setGray` then only change
 * how it looks. `lightAt` is shared with the board, so lights look the same in both places.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Component, Image } from '../../engine';
import { cellsOf, SHAPE_SIZE } from './board';
import { CELL_IMG_SIZE, CELL_SIZE, CellToPos, cellImage, lengthOf } from './layout';

export const LIGHT = 'hyaxc_icon_hy_gl';
const GREY = 0x8c8c8c;
/**
 * Margin that centres the smaller picture in its cell.
 */
const OFFSET = (CELL_SIZE - CELL_IMG_SIZE) / 2;

/** Creates the light above a cell that would be cleared. */
export function lightAt(row: number, col: number): Image {
  const light = new Image(LIGHT);
  const { x, y } = CellToPos(row, col);
  const half = CELL_IMG_SIZE / 2;
  // With the anchor in the middle, the light is placed by its centre.
  Object.assign(light, { anchorOffsetX: half, anchorOffsetY: half, alpha: 0.6, blendMode: 'add', touchEnabled: false });
  light.setPosition({ x: x + CELL_SIZE / 2, y: y + CELL_SIZE / 2 - 2 });
  return light;
}

export interface BlockMasterGameBlock extends BlockMasterGameBlockSkin {}
/** A block in the row, in the hold box or under the finger. Its anchor is its centre. */
export class BlockMasterGameBlock extends Component {
  /**
   * The block takes no touches itself, so they reach whatever handles the dragging.
   */
  override touchEnabled = false;
  override touchChildren = false;
  shapeId = -1;
  type = 1;
  rowCount = SHAPE_SIZE;
  colCount = SHAPE_SIZE;
  shapeWidth = 0;
  shapeHeight = 0;
  private lights: { row: number; col: number; light: Image }[] = [];

  setShape(id: number, type = 1): void {
    const cells = cellsOf(GameModules.Config, id);
    this.shapeId = id;
    this.type = type;
    // Indexes start at 0: cells (0,0), (1,0) and (1,1) give 2 rows and 2 columns. At least one
    // cell is needed, as the maximum of nothing is -Infinity.
    this.rowCount = 1 + Math.max(...cells.map(([row]) => row));
    this.colCount = 1 + Math.max(...cells.map(([, col]) => col));
    this.shapeWidth = this.width = lengthOf(this.colCount);
    this.shapeHeight = this.height = lengthOf(this.rowCount);
    this.anchorOffsetX = this.shapeWidth / 2;
    this.anchorOffsetY = this.shapeHeight / 2;
    this.groupCell.removeChildren();
    this.groupLight.removeChildren();
    this.lights = cells.map(([row, col]) => {
      const { x, y } = CellToPos(row, col);
      this.groupCell.addChild(new Image(cellImage(type))).setPosition({ x: x + OFFSET, y: y + OFFSET });
      return { row, col, light: this.groupLight.addChild(lightAt(row, col)) };
    });
    // New lights start visible, so they are switched off here.
    this.setLight(() => false);
  }

  /** Shows the light on all cells for which the test returns true. */
  setLight(isLit: (row: number, col: number) => boolean): void {
    for (const { row, col, light } of this.lights) light.visible = isLit(row, col);
  }

  setGray(on: boolean): void {
    this.groupCell.tint = on ? GREY : 0xffffff;
  }
}
