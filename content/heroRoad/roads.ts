import { EColorValue, GRID_SIZE, type Grid } from '../../src/modes/heroRoad/grid';
import { meet, REACH, RoadThing, type Thing } from '../../src/modes/heroRoad/road';
import { dice } from '../art/scenes/land';

/** An island, with the index of the island that leads to it. */
export interface Island {
  x: number;
  y: number;
  from: number;
}
export interface Road {
  width: number;
  height: number;
  islands: Island[];
  hp: number;
  things: Thing[];
}

const [COLUMNS, WIDE, HIGH] = [3, 220, 190];
/** The boss stands above the topmost row. The first road just fills a screen. */
const [LEFT, TOP, BOTTOM, BOSS] = [140, 450, 260, 320];
const WIDTH = 720;
export const [ISLAND, BRIDGE] = [74, 26];

interface Plan {
  rows: number;
  seed: number;
  /** Minimum and maximum HP of an enemy, as a share of the hero's. */
  strength: readonly [number, number];
  /** Number of equipment items, which multiply the hero's HP. */
  equips: number;
}

const plans: readonly Plan[] = [
  { rows: 3, seed: 11, strength: [0.2, 0.45], equips: 1 },
  { rows: 4, seed: 25, strength: [0.3, 0.6], equips: 1 },
  { rows: 5, seed: 37, strength: [0.5, 0.96], equips: 2 },
  { rows: 5, seed: 41, strength: [0.6, 0.98], equips: 2 },
  { rows: 6, seed: 53, strength: [0.65, 1], equips: 3 },
  { rows: 7, seed: 67, strength: [0.7, 1], equips: 3 },
  { rows: 8, seed: 79, strength: [0.75, 1], equips: 4 },
  { rows: 9, seed: 97, strength: [0.8, 1], equips: 4 },
];

/** Builds a road that can be won: the enemies are chosen so that the hero defeats all of them in this order. */
function build({ rows, seed, strength, equips }: Plan): Road {
  const random = dice(seed);
  for (let i = 0; i < 9; i++) random();
  const height = TOP + rows * HIGH + BOTTOM;
  const slots = Array.from({ length: rows * COLUMNS }, (_, i) => ({ col: i % COLUMNS, row: Math.floor(i / COLUMNS) }));
  const place = ({ col, row }: { col: number; row: number }) => ({
    x: LEFT + col * WIDE + Math.round((random() - 0.5) * 40),
    y: height - BOTTOM - row * HIGH + Math.round((random() - 0.5) * 40),
  });
  // A random tree of islands that starts in the centre of the lowest row.
  const grown = [slots[1]];
  const islands: Island[] = [{ ...place(slots[1]), from: -1 }];
  while (grown.length < slots.length) {
    const edges = slots
      .filter((slot) => !grown.includes(slot))
      .flatMap((slot) =>
        grown.flatMap((other, from) =>
          Math.abs(slot.col - other.col) + Math.abs(slot.row - other.row) === 1 ? [{ slot, from }] : [],
        ),
      );
    const { slot, from } = edges[Math.floor(random() * edges.length)];
    grown.push(slot);
    islands.push({ ...place(slot), from });
  }
  const top = grown.reduce((best, { row, col }, i) => (row === rows - 1 && col === 1 ? i : best), 0);
  islands.push({ x: LEFT + WIDE, y: BOSS, from: top });

  // Of all reachable objects equipment comes last, because it multiplies the HP gained before.
  const last = islands.length - 1;
  const leaves = islands.flatMap((_, i) => (i && i < last && !islands.some(({ from }) => from === i) ? [i] : []));
  const gear = leaves.slice(-equips);
  const order = [...islands.keys()].filter((i) => i && i < last && !gear.includes(i));
  const things: Thing[] = [];
  const start = 10;
  let hp = start;
  const put = (i: number, thing: Omit<Thing, 'x' | 'y'>): void => {
    const full = { ...thing, x: islands[i].x, y: islands[i].y };
    things.push(full);
    hp = meet(hp, full);
  };
  for (const [step, i] of order.entries()) {
    const [least, most] = strength;
    const isGift = step % 4 === 2;
    if (isGift) put(i, { type: step % 8 === 2 ? RoadThing.Box : RoadThing.Egg, hp: Math.max(2, Math.round(hp * 0.3)) });
    else {
      const foe = Math.max(1, Math.floor(hp * (least + random() * (most - least))));
      put(i, { type: RoadThing.Enemy, hp: foe, res: `sp_monster_${201 + ((seed + step) % 9)}`, scale: 0.34 });
    }
  }
  for (const [n, i] of gear.entries())
    put(i, { type: RoadThing.Equip, hp: 0, times: n % 2 ? 1.5 : 2, equip: 1 + (n % 4) });
  things.push({
    type: RoadThing.Enemy,
    hp: Math.floor(hp * Math.min(0.97, strength[0] + 0.2)),
    isBoss: true,
    res: 'sp_monster_boss_heropath',
    scale: 0.46,
    x: islands[last].x,
    y: islands[last].y,
  });
  return { width: WIDTH, height, islands, hp: start, things };
}

export const roads = plans.map(build);

/** The walkable cells: bridges and the middle of each island. The player cannot walk around an enemy. */
export function gridOf({ width, height, islands }: Road): Grid {
  const isGround = (x: number, y: number): boolean =>
    islands.some((island) => {
      if (Math.hypot(x - island.x, y - island.y) < REACH) return true;
      const other = islands[island.from];
      if (!other) return false;
      const [dx, dy] = [other.x - island.x, other.y - island.y];
      const t = Math.max(0, Math.min(1, ((x - island.x) * dx + (y - island.y) * dy) / (dx * dx + dy * dy)));
      return Math.hypot(x - island.x - t * dx, y - island.y - t * dy) < BRIDGE;
    });
  return Array.from({ length: Math.ceil(height / GRID_SIZE) }, (_, row) =>
    Array.from({ length: width / GRID_SIZE }, (_, col) =>
      isGround((col + 0.5) * GRID_SIZE, (row + 0.5) * GRID_SIZE) ? EColorValue.Walkable : EColorValue.Fall,
    ),
  );
}
