import { type Rows, records } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import { resources } from '../../engine';

/** One leg of a round: from a point to the next one, in pixels, and how many seconds it takes. */
export interface PatrolLeg {
  time: number;
  point1: XY;
  point2: XY;
  /** The number of the point where it begins. */
  index: number;
}

/** A round that somebody walks again and again: cells, counted from one of them. */
export interface PatrolPath extends XY {
  points: XY[];
  /** Known once the map is shown: the legs, and what the whole round takes. */
  timeList?: PatrolLeg[];
  maxTime?: number;
}

/** A round in pixels, and where its walker was at a moment of the server's clock. */
export interface RobotPath extends XY {
  pathNodes: readonly XY[];
  /** The node that it came from. */
  pathIndex: number;
  time: number;
}

/** A map, as its editor saves it. */
export interface MapFile {
  /** In pixels, and in cells. */
  width: number;
  height: number;
  realWidth: number;
  realHeight: number;
  /** A cell in pixels, and what each cell is like, row by row. */
  blockw: number;
  blockh: number;
  datas?: number[];
  /** The tiles of its picture: their size, their distance where they are drawn, and their scale in percent. */
  chunkw?: number;
  chunkh?: number;
  scalechunk?: number;
  scale?: number;
  /** Where creatures are born. */
  animBorns?: { id: number; x: number; y: number }[];
  path?: (PatrolPath | null)[];
}

const SIDE = 24;
const CELL = 64;
/** No ground is larger than so many cells, or pixels to a side. */
const MOST = 1_000_000;

/** Takes the place of a ground whose file is damaged: free cells all around. */
const MEADOW: MapFile = {
  width: SIDE * CELL,
  height: SIDE * CELL,
  realWidth: SIDE,
  realHeight: SIDE,
  blockw: CELL,
  blockh: CELL,
};

/** Reads the ground of a map. */
export function readMap(text: string): MapFile {
  const file: MapFile = JSON.parse(text);
  const { width, height, realWidth, realHeight, blockw, blockh, datas = [], animBorns = [], path = [] } = file;
  const sizes = [width, height, realWidth, realHeight, blockw, blockh, realWidth * realHeight];
  if (sizes.some((size) => !(size > 0 && size <= MOST)) || ![datas, animBorns, path].every(Array.isArray))
    throw new Error('the file is damaged');
  return file;
}

/** Loads the ground of all these maps. What cannot be read is said, and has a plain one in its place. */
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
