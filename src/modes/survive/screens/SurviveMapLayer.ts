import { StageUtils } from '../../../core/stage/StageUtils';
import { Component, type DisplayObject } from '../../../engine';

const BLOCK = 480;
const KINDS = 8;
/** Additional area in px around the playing area, for screens of other shapes. */
const MARGIN = 320;

/** Random number between 0 and 1 that is always the same for a place. */
const chanceOf = (column: number, row: number, salt: number): number => {
  const value = Math.sin(column * 127.1 + row * 311.7 + salt * 74.7) * 43758.5453;
  return value - Math.floor(value);
};

export interface SurviveMapBlock extends SurviveMapBlockSkin {}
/** A few square metres of ground with a bush, a stone or flowers. */
export class SurviveMapBlock extends Component {
  override touchEnabled = false;
  override touchChildren = false;

  show(map: string, column: number, row: number): void {
    this.setPosition({ x: column * BLOCK, y: row * BLOCK });
    const { thing } = this;
    const kind = Math.floor(chanceOf(column, row, 1) * (KINDS + 2)) + 1;
    thing.source = kind <= KINDS ? `${map}_thing_${kind}_png` : null;
    thing.setPosition({ x: chanceOf(column, row, 2) * 320, y: chanceOf(column, row, 3) * 320 });
    thing.scaleX = chanceOf(column, row, 4) < 0.5 ? -1 : 1;
  }
}

export interface SurviveMapLayer extends SurviveMapLayerSkin {}
/** The ground under the player, which has no end. */
export class SurviveMapLayer extends Component {
  override touchEnabled = false;
  override touchChildren = false;
  private centre: DisplayObject | undefined;
  private map = '';
  private readonly blocks: SurviveMapBlock[] = [];
  private corner = '';

  init(centre: DisplayObject, map: string): void {
    this.centre = centre;
    this.map = map;
    this.ground.source = `${map}_ground_png`;
    this.corner = '';
    this.onUpdate();
  }

  onUpdate(): void {
    if (!this.centre) return;
    const [width, height] = [StageUtils.WIDTH + 2 * MARGIN, StageUtils.HEIGHT + 2 * MARGIN];
    const [left, top] = [this.centre.x - width / 2, this.centre.y - height / 2];
    this.ground.show(left, top, width, height);
    const [column, row] = [Math.floor(left / BLOCK), Math.floor(top / BLOCK)];
    if (this.corner === `${column},${row}`) return;
    this.corner = `${column},${row}`;
    const [across, down] = [Math.ceil(width / BLOCK) + 1, Math.ceil(height / BLOCK) + 1];
    while (this.blocks.length < across * down) this.blocks.push(this.blockGr.addChild(new SurviveMapBlock()));
    for (const [i, block] of this.blocks.entries())
      block.show(this.map, column + (i % across), row + Math.floor(i / across));
  }
}
