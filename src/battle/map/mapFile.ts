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

/** Loads the ground of all these maps, one after another. */
export async function loadMapFiles<File>(
  scenes: Record<number, { mapfilename: string }> | undefined,
  into: Map<string, File>,
): Promise<void> {
  for (const { mapfilename } of Object.values(scenes ?? {})) {
    const name = `${mapfilename}/mdata`;
    if (!resources.has(name)) continue;
    const text = await resources.tryLoad(name);
    if (text) into.set(mapfilename, JSON.parse(text));
    else console.log('地图资源读取异常:', mapfilename);
  }
}
