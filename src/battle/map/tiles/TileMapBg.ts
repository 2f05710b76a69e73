import type { XY } from '../../../core/random/MathUtils';
import { TiledGround } from '../TiledGround';

/** Background picture of a map in a scroller. */
export class TileMapBg extends TiledGround {
  constructor(
    private stageWidth: number,
    private stageHeight: number,
    private readonly chunkSize: number,
  ) {
    super();
  }

  updateStageSize(width: number, height: number): void {
    this.stageWidth = width;
    this.stageHeight = height;
  }

  initThumbnail(width: number, height: number, mapName: string): void {
    if (this.mapName !== mapName) this.showMap(mapName, width, height, this.chunkSize);
  }

  protected override onThumbnail(): void {
    super.onThumbnail();
    this.updateHDMap({ x: this.lastUpdateX, y: this.lastUpdateY }, true);
  }

  /** `view` is the top left corner of the visible area. */
  updateHDMap({ x, y }: XY, force = false): void {
    this.showTiles(x, y, this.stageWidth, this.stageHeight, force);
  }
}
