/*
 * Makes the pictures of the small map: coloured hexagon tiles, outlines of building areas and
 * markers. The area outlines take their cells from the same `footprint` function as the game's
 * territory code, so the drawn shape follows the rules and not a copied list. Tile 0 is free land
 * and the camps follow from 1 in the order of `camps`.
 */
import { CoordinateUtil, OddqCoordinate } from '../../src/battle/map/tiles/CoordinateUtil';
import { BuildingAreaType } from '../../src/modes/island/constants';
import { footprint } from '../../src/modes/island/territory';
import { circle, group, type Picture, path, picture, stroke } from '../art/draw';
import { darker, INK, lighter, round, solid } from '../rigs/ink';
import { place, swords } from './buttons';
import { camps } from './ground';

/**
 * Distance from the centre of a cell to a corner. The hexagons have corners at the left and right,
 * so a cell is 64 wide.
 */
const RADIUS = 32;
/**
 * Distance from the centre to the flat upper edge, about 27.7. A cell is therefore 55.4 high,
 * which fits the tile picture of 56.
 */
const HALF = (RADIUS * Math.sqrt(3)) / 2;

/** A hexagon around a point. */
const hexagon = (x: number, y: number, radius = RADIUS): string => {
  const high = (radius * Math.sqrt(3)) / 2;
  return `M${x - radius} ${y} L${x - radius / 2} ${y - high} H${x + radius / 2} L${x + radius} ${y} L${x + radius / 2} ${y + high} H${x - radius / 2} Z`;
};

/** Tile in the colour of a camp, or in grey for free land. */
const tile = (color: string, i: number): Picture =>
  picture(`wdbh_dt_bm_dk${i}`, 2 * RADIUS, 56, [
    path(hexagon(RADIUS, 28), { fill: darker(color, 0.12) }),
    path(hexagon(RADIUS, 28, RADIUS - 1.5), { fill: color }),
  ]);

/** Space around the cells of a building. */
const MARGIN = 3;
const { OneGrid, FourGird, SevenGrid } = BuildingAreaType;

function area(shape: BuildingAreaType): Picture {
  // Centres of the covered cells in pixels. The anchor 4, 4 is merely a place to measure from, as
  // `left` and `top` are subtracted again below.
  const cells = footprint(new OddqCoordinate(4, 4), shape).map((cell) =>
    CoordinateUtil.oddqToPoint(cell, RADIUS, HALF),
  );
  // Centres alone would cut the outer cells in half, so the bounds add a radius sideways, half a
  // cell height vertically, and the margin for the outline. A single cell gives a picture 70 wide
  // and about 61.4 high.
  const left = Math.min(...cells.map(({ x }) => x)) - RADIUS - MARGIN;
  const right = Math.max(...cells.map(({ x }) => x)) + RADIUS + MARGIN;
  const top = Math.min(...cells.map(({ y }) => y)) - HALF - MARGIN;
  const bottom = Math.max(...cells.map(({ y }) => y)) + HALF + MARGIN;
  const outline = cells.map(({ x, y }) => hexagon(x - left, y - top)).join(' ');
  // All cells form one path, so overlaps do not become denser where the colour is transparent. The
  // fill is 0.6 larger than the cells to close the fine seams between neighbours. The name ends in
  // the numeric value of the enum.
  return picture(`wdbh_dt_diqu${shape}`, right - left, bottom - top, [
    path(outline, { fill: 'none', stroke: '#fffbe6', strokeWidth: 2 * MARGIN, strokeLinejoin: 'round', opacity: 0.75 }),
    path(cells.map(({ x, y }) => hexagon(x - left, y - top, RADIUS + 0.6)).join(' '), {
      fill: '#fff3cf',
      opacity: 0.6,
    }),
  ]);
}

/** Pictures of the small map. */
export const smallMap: Picture[] = [
  tile('#d8d3b4', 0),
  ...camps.map((color, i) => tile(lighter(color, 0.35), i + 1)),
  ...[OneGrid, FourGird, SevenGrid].map(area),
  picture('wdbh_dt_icon_dq', 48, 56, [group('translate(4 8) scale(0.46)', place)]),
  picture('wdbh_dt_icon_difang', 34, 34, [
    circle(17, 17, 15.5, { fill: '#e0403c', stroke: INK, strokeWidth: 2 }),
    group('translate(4 3) scale(0.3)', swords),
  ]),
  picture('wdbh_dt_icon_bg', 72, 72, [
    solid(round(36, 36, 33, 33), '#fff8e2', '', 2.6),
    circle(36, 36, 29, { fill: 'none', stroke: '#d9b56a', strokeWidth: 2.4 }),
  ]),
  picture('wdbh_dt_arrow', 32, 24, [stroke('M5 6 L16 17 L27 6', '#fff8e2', 6)]),
];
