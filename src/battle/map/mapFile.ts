import { type Rows, records } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import { resources } from '../../engine';

/** A section of a patrol: end point in px and duration in seconds. */
export interface PatrolLeg {
  time: number;
  point1: XY;
  point2: XY;
  /** The index of the point where it starts. */
  index: number;
}

/** Closed patrol route: cells relative to its first one. */
export interface PatrolPath extends XY {
  points: XY[];
  /** Calculated when the map is shown: the sections, and the duration of the whole route. */
  timeList?: PatrolLeg[];
  maxTime?: number;
}

/** Patrol route in px, with the walker's position at a server time. */
export interface RobotPath extends XY {
  pathNodes: readonly XY[];
  /** Index of the last passed node. */
  pathIndex: number;
  time: number;
}

/** A map, as its editor saves it. */
export interface MapFile {
  /** Size in px, and in cells. */
  width: number;
  height: number;
  realWidth: number;
  realHeight: number;
  /** Cell size in px, and the type of each cell, row by row. */
  blockw: number;
  blockh: number;
  datas?: number[];
  /** Tiles of the picture: size, distance when drawn, and scale in percent. */
  chunkw?: number;
  chunkh?: number;
  scalechunk?: number;
  scale?: number;
  /** Spawn points of monsters. */
  animBorns?: { id: number; x: number; y: number }[];
  path?: (PatrolPath | null)[];
}

const SIDE = 24;
const CELL = 64;
/** Maximum number of cells, and of px per side. */
const MOST = 1_000_000;

/** Replaces a damaged map file: all cells are free. */
const MEADOW: MapFile = {
  width: SIDE * CELL,
  height: SIDE * CELL,
  realWidth: SIDE,
  realHeight: SIDE,
  blockw: CELL,
  blockh: CELL,
};

/** Reads the terrain of a map. */
export function readMap(text: string): MapFile {
  const file: MapFile = JSON.parse(text);
  const { width, height, realWidth, realHeight, blockw, blockh, datas = [], animBorns = [], path = [] } = file;
  const sizes = [width, height, realWidth, realHeight, blockw, blockh, realWidth * realHeight];
  if (sizes.some((size) => !(size > 0 && size <= MOST)) || ![datas, animBorns, path].every(Array.isArray))
    throw new Error('the file is damaged');
  return file;
}

/** Loads the terrain of these maps. Unreadable files are logged and replaced with an empty terrain. */
export async function loadMapFiles<File>(
  scenes: Rows<{ mapfilename: string }> | undefined,
  into: Map<string, File>,
  read: (text: string) => File = JSON.parse,
): Promise<void> {
  const names = new Set(records(scenes).map(({ mapfilename }) => mapfilename));
  const load = async (map: string): Promise<void> => {
    try {
      into.set(map, read(await resources.load(`${map}/mdata`)));
    } catch (error) {
      console.log('地图资源读取异常:', map, (error as Error).message);
      into.set(map, MEADOW as File);
    }
  };
  await Promise.all([...names].filter((map) => resources.has(`${map}/mdata`)).map(load));
}
