import { HexAStar, HexAStarNode } from '../../battle/map/paths/HexAStar';
import { CoordinateUtil, OddqCoordinate, OddqDirection } from '../../battle/map/tiles/CoordinateUtil';
import type { Tables } from '../../core/config/rows';
import { records } from '../../core/config/rows';
import { type AltarEffectType, BuildingAreaType, BuildingType } from './constants';
import type { BuildingRecord } from './messages';
import type { IslandBuildingRow, MapCell } from './tables';

/** Id of a cell. A building has the id of its anchor cell. */
export const cellId = (col: number, row: number): number => (col << 16) | row;
export const cellOf = (id: number): OddqCoordinate => new OddqCoordinate((id >>> 16) & 0xffff, id & 0xffff);

const idOf = ({ col, row }: OddqCoordinate): number => cellId(col, row);

const { LeftUp, RightUp, Up, Down, LeftDown, RightDown } = OddqDirection;
const ALL = [LeftUp, RightUp, Up, Down, LeftDown, RightDown];

const beside = (cell: OddqCoordinate, directions: readonly OddqDirection[]): OddqCoordinate[] =>
  directions.map((direction) => CoordinateUtil.getOddqNeighbor(cell, direction));
export const neighboursOf = (id: number): number[] => beside(cellOf(id), ALL).map(({ col, row }) => cellId(col, row));

/** The cells of a building, starting with its anchor. */
export function footprint(anchor: OddqCoordinate, shape: BuildingAreaType): OddqCoordinate[] {
  if (shape === BuildingAreaType.FourGird) return [anchor, ...beside(anchor, [LeftUp, Up, RightUp])];
  if (shape !== BuildingAreaType.SevenGrid) return [anchor];
  const centre = CoordinateUtil.getOddqNeighbor(anchor, Up);
  return [anchor, ...beside(centre, [LeftUp, Up, RightUp, RightDown, LeftDown]), centre];
}

export interface Place {
  id: number;
  row: IslandBuildingRow;
  cell: MapCell;
  cells: number[];
}
/** An area of free cells that is enclosed by buildings. `contacts`: buildings at its border, once for each touching side. */
export interface Region {
  cells: number[];
  contacts: number[];
  /** A camp building at its border. */
  fort?: number;
}
export interface Ground {
  /** Walkable cell → building there, or 0. */
  cells: ReadonlyMap<number, number>;
  /** Cell → its walkable neighbours. */
  next: ReadonlyMap<number, readonly number[]>;
  /** Buildings that camps can capture. */
  places: ReadonlyMap<number, Place>;
  regions: readonly Region[];
}

const grounds = new WeakMap<object, Ground>();

/** Calculates the structure of the map once. */
export function groundOf({ IslandMapConfig: map, IslandBuildingConfig: rows }: Tables): Ground {
  const known = map && grounds.get(map);
  if (known) return known;
  const cells = new Map<number, number>();
  const places = new Map<number, Place>();
  const all = records(map).flatMap((column) => records(column));
  for (const { x, y, buildingId } of all) if (!buildingId) cells.set(cellId(x, y), 0);
  for (const cell of all) {
    const row = cell.buildingId ? rows?.[cell.buildingId] : undefined;
    if (!row || row.type === BuildingType.Obstacle) continue;
    const id = cellId(cell.x, cell.y);
    const area = footprint(new OddqCoordinate(cell.x, cell.y), row.selectFrame).map(({ col, row }) => cellId(col, row));
    for (const one of area) cells.set(one, id);
    places.set(id, { id, row, cell, cells: area });
  }
  const next = new Map([...cells.keys()].map((cell) => [cell, neighboursOf(cell).filter((one) => cells.has(one))]));
  const regions = regionsOf(cells);
  for (const region of regions)
    region.fort = region.contacts.find((building) => places.get(building)?.row.type === BuildingType.Camp);
  const ground = { cells, next, places, regions };
  if (map) grounds.set(map, ground);
  return ground;
}

/** The free cells connected to a cell. The cell itself always counts as free. */
export function regionAround(start: number, cells: Ground['cells']): Region {
  const contacts: number[] = [];
  const seen = new Set([start]);
  for (const cell of seen)
    for (const next of neighboursOf(cell)) {
      const building = cells.get(next);
      if (building && next !== start) contacts.push(building);
      else if (building === 0) seen.add(next);
    }
  return { cells: [...seen], contacts };
}

function regionsOf(cells: Ground['cells']): Region[] {
  const seen = new Set<number>();
  const regions: Region[] = [];
  for (const [start, building] of cells) {
    if (building || seen.has(start)) continue;
    const region = regionAround(start, cells);
    for (const cell of region.cells) seen.add(cell);
    regions.push(region);
  }
  return regions;
}

/** The camp that holds a building, and its last change of owner. */
type Holder = Pick<BuildingRecord, 'camp' | 'atkTime'>;
export type Holders = (building: number) => Holder | undefined;

/**
 * The camp that owns a free area. A camp building at its border always decides, so that no player is locked in. Otherwise, it is the camp
 * with most buildings at the border, or 0 if there are none. If camps are equal, the one without recent captures there wins, so that an
 * area changes its owner only when a camp has more buildings.
 */
function campOfRegion({ contacts, fort }: Region, holders: Holders): number {
  const owner = fort && holders(fort)?.camp;
  if (owner) return owner;
  const camps = new Map<number, { count: number; latest: number }>();
  for (const building of new Set(contacts)) {
    const { camp = 0, atkTime = 0 } = holders(building) ?? {};
    if (!camp) continue;
    const known = camps.get(camp) ?? { count: 0, latest: 0 };
    camps.set(camp, { count: known.count + 1, latest: Math.max(known.latest, atkTime) });
  }
  const [first] = [...camps].sort(([a, x], [b, y]) => y.count - x.count || x.latest - y.latest || a - b);
  return first?.[0] ?? 0;
}

/** Walkable cell → the camp that owns it. */
export type Territory = ReadonlyMap<number, number>;

export function territoryOf(ground: Ground, holders: Holders): Territory {
  const camps = new Map<number, number>();
  const campAt = (building: number): number => holders(building)?.camp ?? 0;
  const give = ({ cells }: Pick<Region, 'cells'>, camp: number): void => {
    for (const cell of cells) camps.set(cell, camp);
  };
  for (const place of ground.places.values()) give(place, campAt(place.id));
  for (const region of ground.regions) give(region, campOfRegion(region, holders));

  // Marches end at the areas of other camps. A camp that can attack nothing from its own building gets another area beside its buildings, the one
  // where a building was captured last, unless another camp would be locked in instead.
  const forts = [...ground.places.values()].filter(({ id, row }) => row.type === BuildingType.Camp && campAt(id));
  const lockedIn = (): number[] =>
    forts.flatMap(({ id }) => {
      const camp = campAt(id);
      return [...reachable(ground, camps, { camp, from: id })].some((to) => campAt(to) !== camp) ? [] : camp;
    });
  const latest = ({ contacts }: Region): number => Math.max(...contacts.map((one) => holders(one)?.atkTime ?? 0));
  const free = ground.regions.filter(({ fort }) => !fort || !campAt(fort)).sort((a, b) => latest(b) - latest(a));
  for (const camp of lockedIn()) {
    const before = lockedIn().length;
    for (const region of free.filter(({ contacts }) => contacts.some((one) => campAt(one) === camp))) {
      const owner = camps.get(region.cells[0])!;
      give(region, camp);
      if (lockedIn().length < before) break;
      give(region, owner);
    }
  }
  return camps;
}

/** A march may use cells of the player's own camp, and the buildings at its start and end. */
export interface March {
  camp: number;
  from: number;
  to: number;
}
export const isOpen = (ground: Ground, territory: Territory, cell: number, { camp, from, to }: March): boolean => {
  const building = ground.cells.get(cell);
  return (
    building !== undefined && (territory.get(cell) === camp || (!!building && (building === from || building === to)))
  );
};

/** Buildings that can be reached from a building, without that building. */
export function reachable(ground: Ground, territory: Territory, { camp, from }: Omit<March, 'to'>): Set<number> {
  const found = new Set<number>();
  const seen = new Set([from]);
  for (const cell of seen)
    for (const next of ground.next.get(cell) ?? []) {
      const building = ground.cells.get(next);
      if (building) found.add(building);
      if (building === from || territory.get(next) === camp) seen.add(next);
    }
  found.delete(from);
  return found;
}

/** Path finder for the marches of a camp. */
export class IslandHexAStar extends HexAStar {
  constructor(
    private readonly ground: Ground,
    private readonly territory: Territory,
    private readonly camp: number,
  ) {
    super();
  }

  protected getNeighbourCoords({ coord }: HexAStarNode, start: OddqCoordinate, goal: OddqCoordinate): OddqCoordinate[] {
    const march = { camp: this.camp, from: idOf(start), to: idOf(goal) };
    const beside = this.ground.next.get(idOf(coord)) ?? [];
    return beside.filter((cell) => isOpen(this.ground, this.territory, cell, march)).map(cellOf);
  }
}

/** The shortest path between the anchors of two buildings. Empty if there is none. */
export function wayBetween(ground: Ground, territory: Territory, { camp, from, to }: March): number[] {
  const ways = new IslandHexAStar(ground, territory, camp);
  return (ways.getPath(new HexAStarNode(cellOf(from)), new HexAStarNode(cellOf(to))) ?? []).map(idOf);
}

/** Whether a path from a client message is a valid march. `path` does not include the first cell. */
export function isWay(ground: Ground, territory: Territory, path: readonly number[], march: March): boolean {
  let last = march.from;
  for (const cell of path) {
    if (!ground.next.get(last)?.includes(cell) || !isOpen(ground, territory, cell, march)) return false;
    last = cell;
  }
  return last === march.to && path.length > 0;
}

/** Effects of a camp's altars in percent, and the number of altars. */
export function altarsOf(
  ground: Ground,
  { IslandAltarConfig }: Tables,
  holders: Holders,
  { camp, effect }: { camp: number; effect: AltarEffectType },
): { count: number; value: number } {
  let [count, value] = [0, 0];
  for (const { id, row } of ground.places.values()) {
    const altar = IslandAltarConfig?.[row.id];
    if (!camp || altar?.effectType !== effect || holders(id)?.camp !== camp) continue;
    count++;
    value += altar.effectValue ?? 0;
  }
  return { count, value };
}
