import type { XY } from '../../core/random/MathUtils';

/** In this order the hero notices what is in reach. */
export enum RoadThing {
  Enemy = 0,
  Equip = 1,
  Box = 2,
  Egg = 3,
}
export interface Thing extends XY {
  type: RoadThing;
  /** Hit points of an enemy, or what a box or an egg adds. */
  hp: number;
  /** Equipment multiplies the hero's hit points. */
  times?: number;
  /** Id in `HeroRoadEquipConfig`. */
  equip?: number;
  res?: string;
  scale?: number;
  isBoss?: boolean;
  /** Equipment that a beaten enemy leaves behind. */
  drops?: Omit<Thing, 'x' | 'y'>[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/heroRoad': {
      HeroRoadLevelConfig: Rows<{ id: number; mapId: number }>;
      HeroRoadMapConfig: Rows<{
        mapResId: string;
        mapGridId: number;
        width: number;
        height: number;
        start: XY;
        hp: number;
        things: Thing[];
      }>;
      /** Rows of the grid by map. */
      HeroRoadGridConfig: Rows<{ rows: string[] }>;
      HeroRoadEquipConfig: Rows<{ res: string; equipID: number; spineID: number }>;
      HeroRoadSpineConfig: Rows<{ equipID: number; spineID: number }>;
    };
  }
}

/** Distance in px at which the hero meets something. */
export const REACH = 40;

/** The hit points after meeting something. An enemy who is stronger leaves 0. */
export function meet(hp: number, { type, hp: value, times = 1 }: Thing): number {
  if (type === RoadThing.Enemy) return value > hp ? 0 : hp + value;
  return Math.floor(hp * times) + value;
}

/** What is in reach: the most urgent kind, and of equipment all pieces. */
export function inReach(things: readonly Thing[], at: XY): Thing[] {
  const near = things.filter(({ x, y }) => Math.hypot(x - at.x, y - at.y) <= REACH);
  const first = [...near].sort((a, b) => a.type - b.type)[0];
  if (!first) return [];
  return first.type === RoadThing.Equip ? near.filter(({ type }) => type === RoadThing.Equip) : [first];
}
