/*
 * Draws one hexagon of the small map. init stores the coordinate, places the cell and colours it
 * through updateUI, which looks up the camp and leaves the picture to setImgRes. When the owner
 * changes, updateUI alone is enough, because the position depends only on column and row.
 */
import { CoordinateUtil, OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Container, Image } from '../../../engine';

const OUTER_RADIUS = 32;
/**
 * From the centre to a flat side: 32 * √3 / 2 ≈ 27.71, so the spacings below are 48 and about
 * 55.43.
 */
const INNER_RADIUS = (OUTER_RADIUS * Math.sqrt(3)) / 2;
/** Half the height of its picture. */
const HALF = 28;

/** A hexagon of the small map in the colour of the camp that holds it. Its position is the centre. */
export class IslandSmallMapTileCell extends Container {
  static readonly OUTER_RADIUS = OUTER_RADIUS;
  static readonly INNER_RADIUS = INNER_RADIUS;
  static readonly COL_SPCAE = 1.5 * OUTER_RADIUS;
  static readonly ROW_SPCAE = 2 * INNER_RADIUS;

  coordinate = new OddqCoordinate();
  private readonly tileImg = this.addChild(new Image());

  init(col: number, row: number): void {
    this.coordinate = new OddqCoordinate(col, row);
    this.setPosition(CoordinateUtil.oddqToPoint(this.coordinate, OUTER_RADIUS, INNER_RADIUS));
    // Shifted by half its size, so that x and y of the cell remain the centre which getCenterPos
    // returns.
    this.tileImg.setPosition({ x: -OUTER_RADIUS, y: -HALF });
    this.updateUI();
  }

  updateUI(): void {
    const { col, row } = this.coordinate;
    this.setImgRes(GameModules.IslandSceneModel.getTileCamp(col, row));
  }

  setImgRes(camp: number): void {
    this.tileImg.source = `wdbh_dt_bm_dk${GameModules.IslandModel.getColorCamp(camp)}_png`;
  }

  getCenterPos = (): XY => ({ x: this.x, y: this.y });
  getBottomCenterPos = (): XY => ({ x: this.x, y: this.y + INNER_RADIUS });

  destory(): void {
    this.removeFromParent();
  }
}
