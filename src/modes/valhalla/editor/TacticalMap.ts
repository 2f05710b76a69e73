import { say } from '../../../core/text/say';

// A board in the level editor: points on the corners of a hexagonal grid and their connections.

export interface Place {
  x: number;
  y: number;
}

export enum PointType {
  Start = 1,
  Skill = 2,
  Normal = 3,
  Punish = 4,
  /** Only connects other points. */
  Empty = 99,
}

export interface Point {
  type: PointType;
  id: number;
}

export interface Line {
  start: Place & { id?: number };
  end: Place;
}

/** Direction → connected points. */
type Joined = Record<string, number[]>;

export interface PointRow extends Place {
  id: number;
  type: PointType;
  name: string;
  connectedPoints: Joined;
  /** Like `connectedPoints`, but follows empty points to the next real ones. */
  connectedPointsIgnoreEmpty?: Joined;
}

export function nameOfType(type: number): string {
  const names: Record<number, string> = {
    [PointType.Start]: say('开始'),
    [PointType.Skill]: say('技能'),
    [PointType.Normal]: say('普通'),
    [PointType.Punish]: say('惩罚'),
    [PointType.Empty]: say('空'),
  };
  return names[type] ?? say('未知');
}

/** Distance between rows and columns of corners. */
export const RADIUS = 90;
export const COLUMN = (RADIUS * Math.sqrt(3)) / 2;
export const ROW = RADIUS / 2;
export const [LEFT, TOP] = [-34, 23];
export const [COLUMNS, ROWS] = [20, 60];
const [COMBS_WIDE, COMBS_HIGH] = [10, 21];

const rounded = (x: number, y: number): Place => ({ x: Math.round(x), y: Math.round(y) });
export const cornersAround = (x: number, y: number): Place[] =>
  [30, 90, 150, 210, 270, 330].map((degrees) => {
    const angle = (degrees * Math.PI) / 180;
    return rounded(x + RADIUS * Math.cos(angle), y + RADIUS * Math.sin(angle));
  });
/** The hexagons of the grid, by their centres. */
export const combs: readonly Place[] = Array.from({ length: COMBS_WIDE * COMBS_HIGH }, (_, i) => {
  const row = Math.floor(i / COMBS_WIDE);
  return { x: LEFT + COLUMN * (2 * (i % COMBS_WIDE) + 1 + (row % 2)), y: TOP + 3 * ROW * row };
});
const hexVertices = combs.flatMap(({ x, y }) => cornersAround(x, y));

/** The nearest corner within `reach`. */
export function nearestCorner({ x, y }: Place, reach: number): Place | undefined {
  let nearest: Place | undefined;
  let least = reach;
  for (const corner of hexVertices) {
    const distance = Math.hypot(corner.x - x, corner.y - y);
    if (distance >= least) continue;
    least = distance;
    nearest = corner;
  }
  return nearest;
}

const keyOf = ({ x, y }: Place): string => `${x},${y}`;
const isSame = (a: Place, b: Place): boolean => a.x === b.x && a.y === b.y;

export const placeOfKey = (key: string): Place => {
  const [x, y] = key.split(',').map(Number);
  return { x, y };
};

/** Direction from 0 (up) clockwise to 5. */
export function directionTo(from: Place, to: Place): number {
  const angle = (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI + 90;
  return Math.round(((angle + 375) % 360) / 60) % 6;
}

/** Angles in degrees of the paths that leave a point, by the shape code of the board tables. */
const PATHS: Record<number, readonly number[]> = {
  1: [30],
  2: [-30],
  3: [150],
  4: [30, 150],
  5: [30, -30],
  6: [150, -30],
  7: [30, 150, -30],
};
/** Tolerance in radians. */
const ALONG = 0.1;

/** Whether two points of a board lie on one another, or both have a path along the line between them. */
export function overlap(a: Place & { type: number }, b: Place & { type: number }): boolean {
  const [x, y] = [b.x - a.x, b.y - a.y];
  if (Math.hypot(x, y) < 1) return true;
  const line = Math.atan2(y, x);
  const isAlong = (degrees: number): boolean => Math.abs(Math.sin((degrees * Math.PI) / 180 - line)) < Math.sin(ALONG);
  return [a, b].every(({ type }) => (PATHS[type] ?? []).some(isAlong));
}

/** Row of a point in the exported table. */
interface FileRow extends Place {
  id: number;
  type: PointType;
  shapeC?: Record<string, number[]>;
}

const isRow = (row: unknown): row is FileRow =>
  typeof row === 'object' &&
  row !== null &&
  ['id', 'x', 'y', 'type'].every((field) => Number.isFinite((row as Record<string, unknown>)[field]));

export class TacticalMap {
  placedPoints = new Map<string, Point>();
  connectionLines: Line[] = [];
  nextPointId = 1;

  pointAt(place: Place): Point | undefined {
    return this.placedPoints.get(keyOf(place));
  }

  /** Adds a point, or removes an existing one. Its connections are kept. */
  toggle(place: Place, type: PointType): void {
    if (!this.placedPoints.delete(keyOf(place))) this.placedPoints.set(keyOf(place), { type, id: this.nextPointId++ });
  }

  /** Connects two places, or removes their connection. */
  connect(start: Place, end: Place): void {
    const others = this.connectionLines.filter((line) => !this.isBetween(line, start, end));
    const isNew = others.length === this.connectionLines.length;
    this.connectionLines = isNew ? [...others, { start: { ...start, id: this.pointAt(start)?.id }, end }] : others;
  }

  private isBetween(line: Line, a: Place, b: Place): boolean {
    return (isSame(line.start, a) && isSame(line.end, b)) || (isSame(line.start, b) && isSame(line.end, a));
  }

  /** End points of a place's connections. */
  private endsOf(place: Place): Place[] {
    return this.connectionLines.flatMap(({ start, end }) =>
      isSame(start, place) ? [end] : isSame(end, place) ? [start] : [],
    );
  }

  /** The real points that can be reached from here through empty ones. */
  private reachFrom(place: Place, visited: Set<string>): number[] {
    visited.add(keyOf(place));
    return this.endsOf(place).flatMap((end) => {
      const point = this.pointAt(end);
      if (!point || visited.has(keyOf(end))) return [];
      return point.type === PointType.Empty ? this.reachFrom(end, visited) : [point.id];
    });
  }

  rows(): PointRow[] {
    return [...this.placedPoints].map(([key, { id, type }]) => {
      const place = placeOfKey(key);
      const connectedPoints: Joined = {};
      const beyond: Joined = {};
      for (const end of this.endsOf(place)) {
        const direction = `[${directionTo(place, end)}]`;
        const point = this.pointAt(end);
        connectedPoints[direction] ??= [];
        beyond[direction] ??= [];
        if (!point) continue;
        connectedPoints[direction].push(point.id);
        const reached = point.type === PointType.Empty ? this.reachFrom(end, new Set([key])) : [point.id];
        beyond[direction] = [...new Set([...beyond[direction], ...reached])];
      }
      return {
        id,
        x: Math.round(place.x / COLUMN),
        y: Math.round(place.y / ROW),
        type,
        name: nameOfType(type),
        connectedPoints,
        ...(type !== PointType.Empty && { connectedPointsIgnoreEmpty: beyond }),
      };
    });
  }

  /** Loads a board from a table file and replaces the current one. Returns false if the file contains none. */
  load(data: unknown): boolean {
    const board = (data as Record<number, unknown> | null)?.[1];
    if (typeof board !== 'object' || board === null) return false;
    const rows = Object.values(board).filter(isRow);
    const placeOf = ({ x, y }: Place): Place => rounded(LEFT + x * COLUMN, TOP + ROW * (y - 1));
    const places = new Map(rows.map((row) => [row.id, placeOf(row)]));
    this.placedPoints = new Map(rows.map((row) => [keyOf(placeOf(row)), { type: row.type, id: row.id }]));
    this.nextPointId = Math.max(0, ...places.keys()) + 1;
    this.connectionLines = [];
    const joined = new Set<string>();
    for (const { id, shapeC } of rows)
      for (const other of Object.values(shapeC ?? {}).flat()) {
        const [first, second] = [Math.min(id, other), Math.max(id, other)];
        const [start, end] = [places.get(first), places.get(second)];
        if (!start || !end || joined.has(`${first},${second}`)) continue;
        joined.add(`${first},${second}`);
        this.connectionLines.push({ start: { ...start, id: first }, end });
      }
    return true;
  }
}
