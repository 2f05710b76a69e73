import type { XY } from '../../core/random/MathUtils';

/** Types of objects, in the order in which the hero handles them. */
export enum RoadThing {
  Enemy = 0,
  Equip = 1,
  Box = 2,
  Egg = 3,
}
export interface Thing extends XY {
  type: RoadThing;
  /** HP of an enemy, or HP added by a box or an egg. */
  hp: number;
  /** Equipment multiplies the hero's hit points. */
  times?: number;
  /** Id in `HeroRoadEquipConfig`. */
  equip?: number;
  res?: string;
  scale?: number;
  isBoss?: boolean;
  /** Equipment dropped by the defeated enemy. */
  drops?: Omit<Thing, 'x' | 'y'>[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/heroRoad': {
      HeroRoadLevelConfig: Rows<{ id: number; mapId: number }>;
      HeroRoadMapConfig: Rows<{
        mapResId: string;
        mapGridId: number;
        width?: number;
        height?: number;
        start?: XY;
        hp?: number;
        things?: Thing[];
      }>;
      /** Rows of the grid by map. */
      HeroRoadGridConfig: Rows<{ rows: string[] }>;
      HeroRoadEquipConfig: Rows<{ res: string; equipID: number; spineID: number }>;
      HeroRoadSpineConfig: Rows<{ equipID: number; spineID: number }>;
    };
  }
}

/** Distance in px within which the hero meets an object. */
export const REACH = 40;

/** The hero's HP after meeting an object. 0 if an enemy is stronger. */
export function meet(hp: number, { type, hp: value, times = 1 }: Thing): number {
  if (type === RoadThing.Enemy) return value > hp ? 0 : hp + value;
  return Math.floor(hp * times) + value;
}

/** Objects within reach: only those with the highest priority, and of equipment all. */
export function inReach(things: readonly Thing[], at: XY): Thing[] {
  const near = things.filter(({ x, y }) => Math.hypot(x - at.x, y - at.y) <= REACH);
  const first = [...near].sort((a, b) => a.type - b.type)[0];
  if (!first) return [];
  return first.type === RoadThing.Equip ? near.filter(({ type }) => type === RoadThing.Equip) : [first];
}
