import { ResDataPath } from '../../core/resources/ResDataPath';
import { whenShown } from '../../core/view/whenShown';
import { Event, Group, Image, resources } from '../../engine';

/** Distance in px that the view must move before the visible tiles are updated. */
const STEP = 60;

/** The picture of a whole map: a small, blurred overview, with sharp tiles in the visible area. */
export class TiledGround extends Group {
  mapName = '';
  isThumbnailComplete = false;
  lastUpdateX = 0;
  lastUpdateY = 0;
  protected readonly thumbnail = new Image();
  protected readonly mGroup = new Group();
  /** Number of tiles loaded beyond each edge of the view. Tiles out of view then stay until the next ones are needed. */
  protected readonly spare: number = 0;
  private readonly _imageList = new Map<number, Image>();
  private readonly m_ImagePoolList: Image[] = [];
  private maxImagXCount = 0;
  private maxImagYCount = 0;
  private tileSize = 1;
  /** Distance between tiles inside their group, which may be scaled. */
  private chunkPos = 1;

  constructor() {
    super();
    this.layout = this.mGroup.layout = null;
    this.addChild(this.thumbnail);
    this.addChild(this.mGroup);
    this.thumbnail.addEventListener(Event.COMPLETE, this.onThumbnail, this);
  }

  protected showMap(mapName: string, width: number, height: number, tileSize: number, chunkPos = tileSize): void {
    this.mapName = mapName;
    this.isThumbnailComplete = false;
    this.keepOnly(() => false);
    Object.assign(this, { width, height, tileSize, chunkPos });
    this.maxImagXCount = Math.ceil(width / tileSize);
    this.maxImagYCount = Math.ceil(height / tileSize);
    Object.assign(this.thumbnail, { width, height, source: ResDataPath.GetMapPreviewPath(mapName) });
  }

  /** Calls `done` when the picture of the current map is visible. Until then, the previous map is shown. */
  whenShown(done: () => void): void {
    whenShown(this.thumbnail, done);
  }

  /** After the thumbnail is loaded, loads the sharp tiles of the visible area. */
  protected onThumbnail(): void {
    this.isThumbnailComplete = true;
  }

  /** Shows the tiles in and around a view, given by its corner in map coordinates. */
  protected showTiles(x: number, y: number, width: number, height: number, force: boolean): void {
    const hasMoved = Math.abs(x - this.lastUpdateX) > STEP || Math.abs(y - this.lastUpdateY) > STEP;
    if (!force && !hasMoved && this.lastUpdateX) return;
    this.lastUpdateX = x;
    this.lastUpdateY = y;
    if (!this.isThumbnailComplete) return;
    const { tileSize, maxImagXCount, maxImagYCount, spare } = this;
    const range = (start: number, length: number, count: number) => {
      const first = Math.max(0, Math.floor(start / tileSize) - spare);
      return [first, Math.min(first + Math.ceil(length / tileSize) + 1 + spare, count)];
    };
    const [left, right] = range(x, width, maxImagXCount);
    const [top, bottom] = range(y, height, maxImagYCount);
    const clear = () => this.keepOnly((column, row) => column >= left && column < right && row >= top && row < bottom);
    if (!spare) clear();
    let added = false;
    for (let row = top; row < bottom; row++)
      for (let column = left; column < right; column++) added = this.addTile(column, row) || added;
    if (spare && added) clear();
  }

  private addTile(column: number, row: number): boolean {
    const index = this.maxImagXCount * row + column;
    const source = ResDataPath.GetMapPath(this.mapName, column, row);
    if (this._imageList.has(index) || !resources.has(source)) return false;
    const tile = this.m_ImagePoolList.pop() ?? new Image();
    Object.assign(tile, { name: `${column}_${row}`, x: this.chunkPos * column, y: this.chunkPos * row, source });
    this._imageList.set(index, tile);
    this.mGroup.addChild(tile);
    return true;
  }

  /** Returns the other tiles to the pool and releases their textures. */
  private keepOnly(isWanted: (column: number, row: number) => boolean): void {
    for (const [index, tile] of this._imageList) {
      if (isWanted(index % this.maxImagXCount, Math.floor(index / this.maxImagXCount))) continue;
      tile.source = null;
      tile.removeFromParent();
      this._imageList.delete(index);
      this.m_ImagePoolList.push(tile);
    }
  }
}
