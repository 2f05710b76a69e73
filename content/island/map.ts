import { CoordinateUtil, OddqDirection } from '../../src/battle/map/tiles/CoordinateUtil';
import { MAP_COL, MAP_ROW } from '../../src/modes/island/constants';
import type { MapCell } from '../../src/modes/island/tables';
import { cellId, cellOf, footprint, neighboursOf } from '../../src/modes/island/territory';
import { words } from '../kit';
import { Building, buildings } from './buildings';

/** Position relative to the centre of the island, in columns and rows. */
type Spot = readonly [column: number, row: number];

const CENTRE = [(MAP_COL - 1) / 2, (MAP_ROW - 1) / 2];
/** Half of the island's width and height. */
const [WIDE, HIGH] = [18.4, 16.3];
/** Distance between two columns, in rows. */
const COLUMN = Math.sqrt(3) / 2;

/** Lands of one quarter. The others are its mirror images, so every camp has the same ways. */
const lands = {
  heart: [0, 0],
  north: [0, 6.5],
  ring: [6.5, 3.8],
  cape: [0, 13],
  wood: [6.5, 9.3],
  hill: [12.5, 6.2],
  coast: [14, 0],
  home: [13.5, 11.7],
  bay: [6.5, 14.7],
} satisfies Record<string, Spot>;
type Land = keyof typeof lands;

/** Lands with water around them instead of rocks. */
const moats: readonly Land[] = ['heart', 'coast'];

/**
 * Buildings that connect two lands. Building types are given for the northern and for the southern quarters, whose
 * paths are slightly shorter.
 */
const gates: readonly [from: Land, to: Land, kinds: readonly [Building, Building], names: string][] = [
  ['home', 'hill', [Building.Mine1, Building.Mine1], '晨露 暮霭 听涛 望潮'],
  ['home', 'wood', [Building.Mine1, Building.Mine1], '青芜 翠微 落英 松风'],
  ['home', 'bay', [Building.Mine1, Building.Mine1], '白沙 月牙 渔火 归帆'],
  ['bay', 'cape', [Building.Mine2, Building.Mine2], '鸣鸥 惊涛 沉璧 碎浪'],
  ['hill', 'coast', [Building.Mine2, Building.Mine2], '赤岩 苍岩 玄岩 素岩'],
  ['ring', 'coast', [Building.Mine3, Building.Mine3], '流金 凝碧 垂虹 飞霜'],
  ['cape', 'north', [Building.Mine3, Building.Mine3], '南溟 北冥'],
  ['ring', 'heart', [Building.Mine4, Building.Mine4], '龙首 龙脊 龙爪 龙尾'],
  ['wood', 'ring', [Building.Altar1, Building.Altar2], '朝阳 归月 拂晓 照夜'],
  ['ring', 'north', [Building.Altar3, Building.Altar4], '饮泉 追风 涌泉 逐云'],
];
const forts = '东南 西南 东北 西北';

const quarters: Spot[] = [
  [1, 1],
  [-1, 1],
  [1, -1],
  [-1, -1],
];
/** A land in a quarter. Lands on an axis belong to two or four quarters, under the same key. */
const keyOf = (land: Land, [x, y]: Spot): string => `${land} ${lands[land][0] * x || 0} ${lands[land][1] * y || 0}`;

const spotOf = (cell: number): Spot => {
  const { col, row } = cellOf(cell);
  return [(col - CENTRE[0]) * COLUMN, row + (col & 1) / 2 - CENTRE[1]];
};
const distance = ([a, b]: Spot, [x, y]: Spot): number => Math.hypot(a - x, b - y);
const middle = (spots: readonly Spot[]): Spot => [
  spots.reduce((sum, [x]) => sum + x, 0) / spots.length,
  spots.reduce((sum, [, y]) => sum + y, 0) / spots.length,
];

// ---- ground

const seeds = new Map<string, { land: Land; spot: Spot }>();
for (const land of Object.keys(lands) as Land[])
  for (const quarter of quarters) {
    const [column, row] = lands[land];
    seeds.set(keyOf(land, quarter), { land, spot: [column * COLUMN * quarter[0], row * quarter[1]] });
  }

/** Whether a cell is land. Bays and capes are the same in each quarter. */
function isLand(cell: number): boolean {
  const [x, y] = spotOf(cell).map(Math.abs);
  const wave = 0.06 * Math.sin(x * 1.9) * Math.cos(y * 1.3);
  return (x / (WIDE * COLUMN)) ** 3 + (y / HIGH) ** 3 < 1 + wave;
}

/** Cell → its land. */
const ground = new Map<number, string>();
for (let col = 0; col < MAP_COL; col++)
  for (let row = 0; row < MAP_ROW; row++) {
    const cell = cellId(col, row);
    if (!isLand(cell)) continue;
    const spot = spotOf(cell);
    const [[nearest]] = [...seeds].sort(([, a], [, b]) => distance(a.spot, spot) - distance(b.spot, spot));
    ground.set(cell, nearest);
  }

/** Cells at the border between two lands, with both lands. */
const borders = new Map<number, [string, string]>();
for (const [cell, land] of ground) {
  const other = neighboursOf(cell)
    .map((next) => ground.get(next) ?? land)
    .find((next) => next > land);
  if (other) borders.set(cell, [land, other]);
}

// ---- buildings

interface Placed {
  building: Building;
  name: string;
}
const placed = new Map<number, Placed>();
const taken = new Set<number>();

const areaOf = (anchor: number, building: Building): number[] =>
  footprint(cellOf(anchor), buildings[building].selectFrame).map(({ col, row }) => cellId(col, row));

function place(anchor: number, building: Building, name: string): void {
  placed.set(anchor, { building, name });
  for (const cell of areaOf(anchor, building)) taken.add(cell);
}

/** Places a large building around the cell next to a spot. */
function placeAt(spot: Spot, building: Building, name: string): void {
  const [centre] = [...ground.keys()].sort((a, b) => distance(spotOf(a), spot) - distance(spotOf(b), spot));
  const { col, row } = CoordinateUtil.getOddqNeighbor(cellOf(centre), OddqDirection.Down);
  place(cellId(col, row), building, name);
}

/** Places a building in the middle of a border, where it touches both lands. */
function placeGate(from: string, to: string, building: Building, name: string): void {
  const touches = (cell: number, land: string): boolean => neighboursOf(cell).some((next) => ground.get(next) === land);
  const border = [...ground].filter(
    ([cell, land]) => (land === from && touches(cell, to)) || (land === to && touches(cell, from)),
  );
  const target = middle(border.map(([cell]) => spotOf(cell)));
  const fits = (anchor: number): boolean => {
    const area = areaOf(anchor, building);
    const around = area.flatMap(neighboursOf).filter((cell) => !area.includes(cell) && !borders.has(cell));
    return (
      area.every((cell) => ground.has(cell) && !taken.has(cell)) &&
      around.every((cell) => !taken.has(cell) && [undefined, from, to].includes(ground.get(cell))) &&
      [from, to].every((land) => around.some((cell) => ground.get(cell) === land))
    );
  };
  // At the same distance, the northern place is preferred, then the one farther from the middle column. So the western and
  // the eastern half of the island are mirror images.
  const farness = (anchor: number): number => {
    const { col, row } = cellOf(anchor);
    const away = Math.round(1000 * distance(middle(areaOf(anchor, building).map(spotOf)), target));
    return away + row / 100 - Math.abs(col - CENTRE[0]) / 10_000;
  };
  const [anchor] = [...ground.keys()].filter(fits).sort((a, b) => farness(a) - farness(b));
  if (anchor === undefined) throw new Error(`There is no place for a building between ${from} and ${to}`);
  place(anchor, building, name);
}

placeAt([0, 0], Building.Abyss, '归墟');
quarters.forEach((quarter, i) => {
  placeAt(seeds.get(keyOf('home', quarter))!.spot, Building.Fort, `${forts.split(' ')[i]}营地`);
});
for (const [from, to, kinds, names] of gates) {
  const known = new Set<string>();
  quarters.forEach((quarter) => {
    const [a, b] = [keyOf(from, quarter), keyOf(to, quarter)];
    if (known.has(a + b)) return;
    const building = kinds[quarter[1] < 0 ? 0 : 1];
    const kind = building < Building.Altar1 ? '矿' : '坛';
    placeGate(a, b, building, names.split(' ')[known.size] + kind);
    known.add(a + b);
  });
}

// ---- rows

enum Tile {
  Grass = 0,
  Trees = 1,
  Rock = 2,
  Abyss = 5,
}

const isMoat = (cell: number): boolean =>
  borders.get(cell)?.some((land) => moats.some((moat) => land.startsWith(moat))) ?? false;

function cellRow(cell: number): MapCell | undefined {
  const { col: x, row: y } = cellOf(cell);
  const at = placed.get(cell);
  if (at) {
    const tileResType = at.building === Building.Abyss ? Tile.Abyss : Tile.Grass;
    return { x, y, tileResType, buildingId: at.building, name: words(at.name) };
  }
  if (taken.has(cell) || !borders.has(cell)) return { x, y, tileResType: Tile.Grass };
  if (isMoat(cell)) return undefined;
  // Woods and rocks alternate every few cells.
  const isWood = Math.floor((x + 2 * y) / 5) % 2 === 0;
  return {
    x,
    y,
    tileResType: isWood ? Tile.Trees : Tile.Rock,
    buildingId: isWood ? Building.Trees : Building.Rock,
  };
}

export const islandMap: Record<number, Record<number, MapCell>> = {};
for (const cell of ground.keys()) {
  const row = cellRow(cell);
  if (row) islandMap[row.x] = { ...islandMap[row.x], [row.y]: row };
}
