import type { MapCell } from '../../src/modes/island/tables';
import { words } from '../kit';
import { Building } from './buildings';

/**
 * The small island of the tutorial, a line for each column from top to bottom. `~` sea, `.` grass, `t` woods, `r` rocks. Its buildings are
 * fixed by the tutorial's script.
 */
const columns = ['~tt..tr.t~', 't......t.~', '........rt', 't.........', 't.......rt', '~tr.......', '~~t..r...t'];

enum Tile {
  Grass = 0,
  Trees = 1,
  Rock = 2,
}
const scenery: Record<string, Pick<MapCell, 'tileResType' | 'buildingId'>> = {
  '.': { tileResType: Tile.Grass },
  t: { tileResType: Tile.Trees, buildingId: Building.Trees },
  r: { tileResType: Tile.Rock, buildingId: Building.Rock },
};

const cells = columns.flatMap((column, x) => [...column].map((sign, y) => ({ x, y, ...scenery[sign], sign })));

const buildings: Record<string, Pick<MapCell, 'buildingId' | 'name'> & { camp?: number }> = {
  '2 3': { buildingId: Building.GuideFort, name: words('演武营'), camp: 1 },
  '3 5': { buildingId: Building.GuideMine, name: words('演武矿') },
  '5 7': { buildingId: Building.GuideFort, name: words('对手营地'), camp: 2 },
};

export const tourMap: Record<number, Record<number, MapCell & { camp?: number }>> = {};
for (const { sign, ...cell } of cells)
  if (sign !== '~')
    tourMap[cell.x] = { ...tourMap[cell.x], [cell.y]: { ...cell, ...buildings[`${cell.x} ${cell.y}`] } as MapCell };
