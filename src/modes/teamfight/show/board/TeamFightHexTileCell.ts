/*
 * Draws the hexagonal fields of the board and keeps them in a two-level map, by column and then by
 * row. A field computes its place in px from its coordinates when it is created, and then shows
 * either a placement state or the owner during the fight. Both setters write to the same images,
 * so the last one called decides what is seen. createBoard fills the map through createTile, and
 * destoryAllTiles takes the fields off the stage before it empties the map.
 */
import { CoordinateUtil, OddqCoordinate } from '../../../../battle/map/tiles/CoordinateUtil';
import { Hexagon } from '../../../../battle/map/tiles/Hexagon';
import type { XY } from '../../../../core/random/MathUtils';
import { Component, type Container } from '../../../../engine';

/** State of a field during the placement. */
export enum TeamFightHexTileState {
  Noraml = 1,
  Lock = 2,
  Stand = 3,
}

/** Side of the hero on a field during the fight. */
export enum TileOwner {
  Nobody = 1,
  Own = 2,
  Enemy = 3,
}

const STATES: Record<TeamFightHexTileState, string> = {
  [TeamFightHexTileState.Noraml]: 'autochess_bm_grid_b',
  [TeamFightHexTileState.Lock]: 'autochess_bm_grid_r',
  [TeamFightHexTileState.Stand]: 'autochess_bm_grid_g',
};
const OWNERS: Record<TileOwner, string> = {
  [TileOwner.Nobody]: 'autochess_bm_grid_b',
  [TileOwner.Own]: 'autochess_bm_grid_g',
  [TileOwner.Enemy]: 'autochess_bm_grid_r',
};
/**
 * Opacity of a field without a hero during the fight.
 */
const EMPTY = 0.3;

export interface TeamFightHexTileCell extends TeamFightHexTileCellSkin {}
/** A hexagonal field of the board. */
export class TeamFightHexTileCell extends Component {
  /** Distance from the centre to a corner, and to a side, in px. */
  static readonly OUTER_RADIUS = 56;
  /**
   * Half the height of a flat-topped hexagon, here about 48.5 px.
   */
  static readonly INNER_RADIUS = (56 * Math.sqrt(3)) / 2;
  /**
   * Neighbouring columns interlock: a field is 112 px wide, but the next column starts only 84 px
   * further on.
   */
  static readonly COL_SPCAE = 1.5 * 56;
  static readonly ROW_SPCAE = 56 * Math.sqrt(3);

  readonly oddqCoordinate: OddqCoordinate;
  readonly hexagon: Hexagon;
  private _state = TeamFightHexTileState.Noraml;
  private _battleState = TileOwner.Nobody;
  private _isChoose = false;

  /** Centre of a field in px. */
  static pointOf(cell: { col: number; row: number }): XY {
    return CoordinateUtil.oddqToPoint(cell, TeamFightHexTileCell.OUTER_RADIUS, TeamFightHexTileCell.INNER_RADIUS);
  }

  constructor(col: number, row: number) {
    super();
    // TeamFightMapScene.tileAt finds a field by calculation from stage coordinates, so the fields
    // need no touch events.
    this.touchEnabled = this.touchChildren = false;
    this.oddqCoordinate = new OddqCoordinate(col, row);
    const { x, y } = TeamFightHexTileCell.pointOf(this.oddqCoordinate);
    this.hexagon = new Hexagon(x, y, TeamFightHexTileCell.OUTER_RADIUS);
    this.setPos(x, y);
    this.coordinateLabel.text = this.oddqCoordinate.toText();
    this.coordinateLabel.visible = false;
  }

  setPos(x: number, y: number): void {
    this.x = x;
    this.y = y;
  }

  get bottomCenterPoint(): XY {
    // The y axis points down, so the lower side is at plus the inner radius and the upper side at
    // minus.
    return { x: this.x, y: this.y + TeamFightHexTileCell.INNER_RADIUS };
  }

  get topCenterPoint(): XY {
    return { x: this.x, y: this.y - TeamFightHexTileCell.INNER_RADIUS };
  }

  /** Shows the coordinates, for developers. */
  set isCoordinateShown(isShown: boolean) {
    this.coordinateLabel.visible = isShown;
  }

  get state(): TeamFightHexTileState {
    return this._state;
  }

  set state(state: TeamFightHexTileState) {
    this._state = state;
    this.signImg.source = STATES[state];
    this.lockImg.visible = state === TeamFightHexTileState.Lock;
  }

  get battleState(): TileOwner {
    return this._battleState;
  }

  set battleState(owner: TileOwner) {
    this._battleState = owner;
    // A lock shown during the placement must not stay visible in the fight.
    this.lockImg.visible = false;
    this.alpha = owner === TileOwner.Nobody ? EMPTY : 1;
    this.signImg.source = OWNERS[owner] ?? OWNERS[TileOwner.Nobody];
  }

  get isChoose(): boolean {
    return this._isChoose;
  }

  set isChoose(isChosen: boolean) {
    this._isChoose = isChosen;
    this.chooseImg.visible = isChosen;
    // The two images replace each other. The state setters change only the source of the sign, so
    // a chosen field keeps its look until the choice ends.
    this.signImg.visible = !isChosen;
  }

  destory(): void {
    this.removeFromParent();
  }
}

/** The tiles of a board, by column and row. */
export class TeamFightHexTileCellMgr {
  readonly tiles = new Map<number, Map<number, TeamFightHexTileCell>>();

  createBoard(parent: Container, columns: number, rows: number): void {
    for (let col = 0; col < columns; col++) for (let row = 0; row < rows; row++) this.createTile(col, row, parent);
  }

  /** Creates a tile. Without a parent, it is neither shown nor stored. */
  createTile(col: number, row: number, parent?: Container): TeamFightHexTileCell {
    this.getTile(col, row)?.destory();
    const tile = new TeamFightHexTileCell(col, row);
    if (!parent) return tile;
    parent.addChild(tile);
    // A column gets its map with its first tile. Map.set returns the map itself, so the next line
    // adds the tile and stores the column in one go.
    const column = this.tiles.get(col) ?? new Map();
    this.tiles.set(col, column.set(row, tile));
    return tile;
  }

  getTile(col: number, row: number): TeamFightHexTileCell | undefined {
    return this.tiles.get(col)?.get(row);
  }

  /**
   * Reads the live maps while the caller loops, so the maps should not change during the loop.
   * destoryAllTiles therefore clears them only afterwards.
   */
  *all(): Iterable<TeamFightHexTileCell> {
    for (const column of this.tiles.values()) yield* column.values();
  }

  destoryAllTiles(): void {
    for (const tile of this.all()) tile.destory();
    this.tiles.clear();
  }

  clear(): void {
    this.destoryAllTiles();
  }
}
