import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { Component, Image } from '../../../engine';
import { HomelandConst } from '../HomelandConst';

const { SHORT_DIAGONAL: SIZE } = HomelandConst;
const GREEN = 2443557;

/** Creates the picture of a tile, centred on the tile. */
export const tilePicture = (source: string, image = new Image()): Image =>
  Object.assign(image, {
    source,
    width: 2 * SIZE,
    height: SIZE,
    anchorOffsetX: SIZE,
    anchorOffsetY: SIZE / 2,
    touchEnabled: false,
  });

/** Placeholder for a tile in skins. The grid draws its own pictures. */
export class HomelandIsoTileCell extends Component {}

/** A visible tile of the grid, while the player arranges his home. */
export class HomelandIsoTileHandler {
  static readonly TILE_GRID_RES = 'homeland_bm_mapborder';
  static readonly TILE_RES = 'homeland_bm_mapborder_white';
  static readonly TILE_GREEN_RES = 'homeland_bm_mapborder_green';
  static readonly TILE_RED_RES = 'homeland_bm_mapborder_red';

  _isoCoordinate = new StaggeredCoordinate();
  private _gridBitmap: Image | null = null;

  createGridBitMap(column: number, row: number): Image {
    this._isoCoordinate = new StaggeredCoordinate(column, row);
    const image = tilePicture(HomelandIsoTileHandler.TILE_GRID_RES);
    image.setPosition(IsoCoordinateUtil.staToPoint(this._isoCoordinate, SIZE));
    this._gridBitmap = Object.assign(image, { tint: GREEN, alpha: 0.5 });
    return image;
  }

  destory(): void {
    this._gridBitmap?.removeFromParent();
    this._gridBitmap = null;
  }
}
