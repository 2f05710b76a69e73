import { CoordinateUtil, OddqCoordinate } from '../../../battle/map/tiles/CoordinateUtil';
import { GameModules } from '../../../core/modules/GameModules';
import { cellId, cellOf, type Ground, groundOf, neighboursOf, wayBetween } from '../territory';
import { OWN_CAMP } from './people';

/** Cells that cannot be entered. */
export type Blocked = readonly number[];

const ground = (): Ground => {
  const { IslandTutorialMapConfig: IslandMapConfig, IslandBuildingConfig } = GameModules.Config;
  return groundOf({ IslandMapConfig, IslandBuildingConfig });
};

export const isPassable = ({ col, row }: OddqCoordinate, blocked: Blocked): boolean =>
  ground().cells.has(cellId(col, row)) && !blocked.includes(cellId(col, row));

/** The shortest path between two buildings of the tutorial, where all cells are free. */
export function findWay(from: number, to: number): number[] {
  const open = new Map([...ground().cells.keys()].map((cell) => [cell, OWN_CAMP]));
  return wayBetween(ground(), open, { camp: OWN_CAMP, from, to });
}

/** The neighbour of `current` that is nearest to `target`. */
export const nextStep = (current: OddqCoordinate, target: OddqCoordinate): OddqCoordinate =>
  neighboursOf(cellId(current.col, current.row))
    .map(cellOf)
    .reduce((best, cell) =>
      CoordinateUtil.oddqDistance(cell, target) < CoordinateUtil.oddqDistance(best, target) ? cell : best,
    );

/** Moves along the row first, then along the column. */
export const straightStep = ({ col, row }: OddqCoordinate, target: OddqCoordinate): OddqCoordinate =>
  col === target.col
    ? new OddqCoordinate(col, row + Math.sign(target.row - row))
    : new OddqCoordinate(col + Math.sign(target.col - col), row);

/** Repeats a step function from start to target. Returns an empty list if a blocked cell is reached. */
export function walk(
  from: OddqCoordinate,
  to: OddqCoordinate,
  blocked: Blocked,
  step: (current: OddqCoordinate, target: OddqCoordinate) => OddqCoordinate,
): number[] {
  const way = [cellId(from.col, from.row)];
  const end = cellId(to.col, to.row);
  for (let cell = from; way[way.length - 1] !== end; way.push(cellId(cell.col, cell.row))) {
    cell = step(cell, to);
    if (!isPassable(cell, blocked)) return [];
  }
  return way;
}
