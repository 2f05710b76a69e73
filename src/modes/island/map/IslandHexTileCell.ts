import { CoordinateUtil, OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { Hexagon } from '../../../battle/map/tiles/Hexagon';
import { dispatch } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { Container, Event, Image } from '../../../engine';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';

const OUTER_RADIUS = 90;
const INNER_RADIUS = (OUTER_RADIUS * Math.sqrt(3)) / 2;
/** Height in px of the tile's side, below its surface. */
const EDGE = 36;

/** Pictures of the tiles in the current round, by `tileResType`. */
export const tilePictures = (): readonly string[] =>
  GameModules.IslandModel.getRoundResData(IslandConst.TileRes) ?? IslandConst.TileRes[0];

/** Creates a picture whose lower edge is centred on a point. */
export function standing(bottom: number, middle = 0): Image {
  const image = new Image();
  image.addEventListener(
    Event.COMPLETE,
    () => image.setPosition({ x: middle - image.width / 2, y: bottom - image.height }),
    image,
  );
  return image;
}

/** A hexagon of the island, in the colour of the camp that holds it. Its position is its centre. */
export class IslandHexTileCell extends Container {
  static readonly OUTER_RADIUS = OUTER_RADIUS;
  static readonly INNER_RADIUS = INNER_RADIUS;
  static readonly COL_SPCAE = 1.5 * OUTER_RADIUS;
  static readonly ROW_SPCAE = 2 * INNER_RADIUS;

  readonly oddqCoordinate: OddqCoordinate;
  readonly hexagon: Hexagon;
  private readonly tileImg = this.addChild(standing(INNER_RADIUS + EDGE));
  private readonly signImg = this.addChild(standing(INNER_RADIUS));
  private _resType = 0;
  private _camp = 0;
  /** Frame of the selected building on this tile; 0 for none. */
  private selection = 0;

  constructor(col: number, row: number, resType: number) {
    super();
    this.oddqCoordinate = new OddqCoordinate(col, row);
    const { x, y } = CoordinateUtil.oddqToPoint(this.oddqCoordinate, OUTER_RADIUS, INNER_RADIUS);
    this.hexagon = new Hexagon(x, y, OUTER_RADIUS);
    // Without a size, tiles are sorted only by their position.
    this.width = this.height = 0;
    this.setPos(x, y);
    this.changeResType(resType);
    this.signImg.visible = false;
  }

  setPos(x: number, y: number): void {
    this.setPosition({ x, y });
    dispatch(IslandMessageDef.UPDATE_TILE_RENDER_LAYER);
  }

  get resType(): number {
    return this._resType;
  }
  get camp(): number {
    return this._camp;
  }
  get bottomCenterPoint() {
    return { x: this.x, y: this.y + INNER_RADIUS };
  }
  get topCenterPoint() {
    return { x: this.x, y: this.y - INNER_RADIUS };
  }

  changeResType(resType: number): void {
    this._resType = resType;
    const pictures = tilePictures();
    this.tileImg.source = `${pictures[resType] ?? pictures[0]}_png`;
  }

  updateSignImgByCamp(camp: number): void {
    this._camp = camp;
    this.showSign();
  }

  showSelectSignImg(variant: number): void {
    this.selection = variant;
    this.showSign();
  }

  /** Shows the colour of the camp again. */
  hideSelectSignImg(): void {
    this.showSelectSignImg(0);
  }

  private showSign(): void {
    const { selection, _camp: camp } = this;
    this.signImg.visible = selection > 0 || camp > 0;
    if (selection) this.signImg.source = `ui_hdzb_zjm_bm_${selection}_dikxuanzhong_png`;
    else if (camp) this.signImg.source = `wdbh_zjm_bm_dik${GameModules.IslandModel.getColorCamp(camp)}_png`;
  }
}
