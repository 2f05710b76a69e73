/*
 * Generates a square underground floor from a seed, both as a grid of walkable cells and as a
 * picture. Pillars are scattered first, and the same list then decides the blocked and hidden
 * cells and is drawn, so that what players see matches where they can go. Crystals, stones and
 * cracks are decoration and do not enter the grid. Camp, prison and the open centre have fixed
 * positions that the scattering avoids and that other modules rely on. The well is exported
 * separately, so that a floor can pass it in as its centre.
 */
import { circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { lamp } from '../art/scenes/houses';
import { dice } from '../art/scenes/land';
import { mapData, type SampleMap, sampleMap } from '../main/land';
import { mix } from '../rigs/ink';

interface Spot {
  x: number;
  y: number;
}

/** The appearance of an underground floor. */
export interface Cave {
  file: string;
  /**
   * The layout and the decoration both derive from this number, so changing it moves the pillars
   * and with them the walkable cells. Positions written by hand in the tables would then have to
   * be checked again.
   */
  seed: number;
  /** The ground from back to front, the surrounding rock and the luminous objects. */
  ground: readonly [string, string, string];
  rock: string;
  /**
   * Crystals take these colours in turn. The list must not be empty, since the index is a
   * remainder by its length.
   */
  shine: readonly string[];
  /** Drawing in the centre, where the strongest monster appears. */
  heart?: (place: Spot) => string;
}

const CELL = 64;
const CELLS = 36;
/**
 * 64 * 36 = 2304 px. The floor has to be square, because walls draws one side and rotates it about
 * the centre.
 */
const SIDE = CELL * CELLS;
/** The width of the rock around the floor, in cells. */
const RIM = 2;
/** The safe camp, and the prison that players cannot leave by themselves. */
export const camp = { x: 1152, y: 1850, r: 300 };
/**
 * Cell numbers, with right and bottom included: 27 to 32 is 6 columns and 4 to 8 is 5 rows. The
 * fence takes one more cell around them, up to column 33, just before the rim begins at 34.
 */
const prison = { left: 27, top: 4, right: 32, bottom: 8 };
/** An area without obstacles. */
const open = { x: 1152, y: 620, r: 330 };

/**
 * These numbers are written into the map data. The enum Ground in places.ts repeats 0 and 2 for
 * its own checks, so the two must stay in step.
 */
enum Cell {
  Free = 0,
  Blocked = 1,
  Hidden = 2,
  Safe = 3,
  Prison = 4,
}

const isNear = (a: Spot, b: Spot, distance: number): boolean => Math.hypot(a.x - b.x, a.y - b.y) < distance;
/**
 * The centre of the prison in px. The + 1 counts the last cell in: (27 + 32 + 1) / 2 * 64 = 1920,
 * and likewise 6.5 * 64 = 416.
 */
const [px, py] = [((prison.left + prison.right + 1) / 2) * CELL, ((prison.top + prison.bottom + 1) / 2) * CELL];

/** Positions with a minimum distance from each other, the most distant first. */
function spread(seed: number, count: number, apart: number): (Spot & { size: number })[] {
  const random = dice(seed);
  const found: (Spot & { size: number })[] = [];
  // Random places are tried and unsuitable ones dropped. After 6000 tries the search ends, so the
  // result can be shorter than count when apart is large.
  for (let tries = 0; found.length < count && tries < 6000; tries++) {
    const spot = {
      x: 220 + random() * (SIDE - 440),
      y: 240 + random() * (SIDE - 420),
      size: 0.75 + random() * 0.55,
    };
    const isInTheWay =
      isNear(spot, camp, camp.r + 130) || isNear(spot, open, open.r) || isNear(spot, { x: px, y: py }, 380);
    if (!isInTheWay && found.every((other) => !isNear(other, spot, apart))) found.push(spot);
  }
  // The order by y lets nearer objects be painted over those behind them.
  return found.sort((a, b) => a.y - b.y);
}

const pillar = ({ x, y, size }: Spot & { size: number }, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    oval(0, 10, 62, 18, { fill: '#0d1020', opacity: 0.35 }),
    path(
      'M-52 10 C-58 -40 -40 -70 -34 -128 C-30 -168 -10 -190 2 -196 C18 -180 30 -160 34 -120 C42 -70 60 -40 52 10 Z',
      {
        fill: color,
      },
    ),
    path('M2 -196 C18 -180 30 -160 34 -120 C42 -70 60 -40 52 10 L14 14 C22 -50 8 -120 2 -196 Z', {
      fill: '#0d1020',
      opacity: 0.22,
    }),
    stroke('M-30 -8 C-34 -46 -22 -80 -18 -122 M-8 -30 C-12 -62 -4 -90 -4 -120', mix(color, '#ffffff', 0.35), 6, {
      opacity: 0.7,
    }),
  );

const crystal = ({ x, y, size }: Spot & { size: number }, color: string): string => {
  const light = glow(color, color);
  return group(
    `translate(${x} ${y}) scale(${size})`,
    light.def,
    oval(0, 4, 120, 70, { fill: light.paint, opacity: 0.5 }),
    path('M-26 8 L-34 -34 L-20 -56 L-8 -30 L-8 8 Z', { fill: mix(color, '#23304f', 0.25) }),
    path('M-10 10 L-14 -62 L4 -96 L20 -58 L16 10 Z', { fill: color }),
    path('M4 -96 L20 -58 L16 10 L6 10 Z', { fill: '#ffffff', opacity: 0.35 }),
    path('M14 10 L18 -26 L32 -42 L38 -20 L32 10 Z', { fill: mix(color, '#ffffff', 0.2) }),
  );
};

/** An iron fence around bare ground. */
function cage(): string {
  const [x, y] = [prison.left * CELL, prison.top * CELL];
  // 6 columns give a width of 384, and bars adds 1 to 384 / 32 so that the right edge gets its bar
  // too: 13 in all.
  const [width, height] = [(prison.right - prison.left + 1) * CELL, (prison.bottom - prison.top + 1) * CELL];
  const bars = (top: number): string =>
    Array.from({ length: Math.floor(width / 32) + 1 }, (_, i) => `M${x + i * 32} ${top} v-58`).join(' ');
  const rails = (top: number): string => `M${x} ${top - 14} h${width} M${x} ${top - 44} h${width}`;
  return (
    path(`M${x} ${y}h${width}v${height}h${-width}Z`, { fill: '#0f1222', opacity: 0.42 }) +
    [y, y + height].map((top) => stroke(bars(top), '#2b2f45', 9) + stroke(rails(top), '#6d7390', 6)).join('') +
    stroke(`M${x} ${y} v${height} M${x + width} ${y} v${height}`, '#4a4f6b', 10)
  );
}

/** A ring of flat stones with a protective sign. */
function hearth(): string {
  const { x, y, r } = camp;
  const light = glow('#ffdf9a', '#ffb45a');
  // With an even number of stones the two colours still alternate where the ring closes.
  const stones = Array.from({ length: 22 }, (_, i) => {
    const at = (i / 22) * 2 * Math.PI;
    return oval(x + Math.cos(at) * r, y + Math.sin(at) * r * 0.94, 34, 24, { fill: i % 2 ? '#c9bda2' : '#b7a98c' });
  });
  return (
    light.def +
    oval(x, y, r * 1.5, r * 1.4, { fill: light.paint, opacity: 0.42 }) +
    oval(x, y, r, r * 0.94, { fill: '#a99c82', opacity: 0.78 }) +
    circle(x, y, r * 0.62, { fill: 'none', stroke: '#f4dc9a', strokeWidth: 7, opacity: 0.75 }) +
    circle(x, y, r * 0.5, { fill: 'none', stroke: '#f4dc9a', strokeWidth: 4, opacity: 0.6 }) +
    stroke(`M${x} ${y - r * 0.5} V${y + r * 0.5} M${x - r * 0.5} ${y} H${x + r * 0.5}`, '#f4dc9a', 4, {
      opacity: 0.45,
    }) +
    stones.join('')
  );
}

/** A bottomless well from which light and souls rise. */
export function soulWell({ x, y }: Spot): string {
  const light = glow('#f3d9ff', '#a679e8');
  const depth = glow('#e9c8ff', '#3a2466');
  const stones = Array.from({ length: 18 }, (_, i) => {
    const at = (i / 18) * 2 * Math.PI;
    return oval(x + Math.cos(at) * 176, y + Math.sin(at) * 112, 34, 22, { fill: i % 2 ? '#8f80a8' : '#7a6c94' });
  });
  const whirl = [120, 88, 56].map((r, i) =>
    stroke(
      `M${x - r} ${y + i * 6} C${x - r} ${y - r * 0.7} ${x + r} ${y - r * 0.7} ${x + r} ${y - i * 4}`,
      '#f6e6ff',
      7 - i,
      { opacity: 0.35 + i * 0.12 },
    ),
  );
  const motes = Array.from({ length: 26 }, (_, i) => {
    const at = i * 2.4;
    // Spreads the motes between 60 and 249 px from the middle without a random source: mote 5 gets
    // 60 + 185 = 245, mote 6 gets 60 + 222 % 190 = 92.
    const far = 60 + ((i * 37) % 190);
    return circle(x + Math.cos(at) * far, y + Math.sin(at) * far * 0.6 - 40, 3 + (i % 4), {
      fill: '#fbeeff',
      opacity: 0.35 + (i % 5) * 0.1,
    });
  });
  return [
    light.def,
    depth.def,
    oval(x, y, 400, 280, { fill: light.paint, opacity: 0.5 }),
    oval(x, y, 190, 124, { fill: '#2a2142' }),
    oval(x, y, 160, 100, { fill: depth.paint }),
    ...whirl,
    ...stones,
    ...motes,
  ].join('');
}

/** Rock around the floor, with an irregular edge. */
function walls(seed: number, color: string): string {
  const random = dice(seed);
  const inner = RIM * CELL;
  const side = (turn: number): string => {
    // 25 points, 96 px apart, vary between 94 and 152 px from the border and so swing around the
    // rim of 128 px. The sides share one random source, which is why their edges differ.
    const edge = Array.from({ length: 25 }, (_, i) => `L${(i / 24) * SIDE} ${inner - 34 + random() * 58}`).join(' ');
    return group(
      `rotate(${turn} ${SIDE / 2} ${SIDE / 2})`,
      path(`M0 0 ${edge} L${SIDE} 0 Z`, { fill: color }),
      stroke(`M${edge.split(' L').slice(1, -1).join(' L')}`, mix(color, '#ffffff', 0.22), 8),
    );
  };
  return [0, 90, 180, 270].map(side).join('');
}

/** Whether a place is in the well, which blocks the way. */
const isInWell = ({ x, y }: Spot): boolean => ((x - open.x) / 200) ** 2 + ((y - open.y) / 130) ** 2 < 1;

function cellsOf(pillars: readonly (Spot & { size: number })[], hasWell: boolean): number[] {
  return Array.from({ length: CELLS * CELLS }, (_, i) => {
    const [column, row] = [i % CELLS, Math.floor(i / CELLS)];
    const spot = { x: (column + 0.5) * CELL, y: (row + 0.5) * CELL };
    // The order of these checks decides where areas overlap. The rim comes first, and the prison
    // must precede the fence, whose test also covers the cells inside.
    if ([column, row].some((at) => at < RIM || at >= CELLS - RIM)) return Cell.Blocked;
    const { left, top, right, bottom } = prison;
    if (column >= left && column <= right && row >= top && row <= bottom) return Cell.Prison;
    const isFence = column >= left - 1 && column <= right + 1 && row >= top - 1 && row <= bottom + 1;
    // Cell centres are 64 px apart and this window is 80 by 68 px, so a pillar blocks at least one
    // cell wherever it stands, and at most four.
    if (isFence || pillars.some((one) => Math.abs(one.x - spot.x) < 40 && Math.abs(one.y - spot.y) < 34))
      return Cell.Blocked;
    if (isNear(spot, camp, camp.r)) return Cell.Safe;
    if (hasWell && isInWell(spot)) return Cell.Blocked;
    // Cells behind the drawn pillar are walkable but covered. For size 1 and y = 1000 these are
    // centres between 830 and 980, which means rows 13 and 14.
    const isBehind = ({ x, y, size }: Spot & { size: number }) =>
      Math.abs(x - spot.x) < 44 * size && spot.y < y - 20 && spot.y > y - 170 * size;
    return pillars.some(isBehind) ? Cell.Hidden : Cell.Free;
  });
}

/** Draws an underground floor and determines which cells are walkable. */
export function cave(look: Cave): SampleMap {
  const pillars = spread(look.seed, 40, 250);
  // A floor with a heart also gets the blocked ellipse of the well, whatever the heart draws.
  const ground = mapData(SIDE, SIDE, { datas: cellsOf(pillars, !!look.heart) });
  // The drawing function receives the pillars that were used for the cells. Scattering them again
  // with other values would separate picture and obstacles.
  return sampleMap(look.file, ground, () => drawCave(look, pillars));
}

function drawCave({ file, seed, ground, rock, shine, heart }: Cave, pillars: ReturnType<typeof spread>): Picture {
  // Crystals closer than 110 px to a pillar are removed, so fewer than 46 may remain. The
  // multiplied seed keeps them from repeating the sequence of the pillars.
  const crystals = spread(seed * 7, 46, 190).filter((one) => pillars.every((other) => !isNear(one, other, 110)));
  const floor = fade(...ground);
  // Pillars and crystals are merged and sorted again, because each list was sorted just by itself.
  const standing = [
    ...pillars.map((one) => ({ y: one.y, svg: pillar(one, rock) })),
    ...crystals.map((one, i) => ({
      y: one.y,
      svg: crystal({ ...one, size: one.size * 0.6 }, shine[i % shine.length]),
    })),
  ].sort((a, b) => a.y - b.y);
  const stones = spread(seed + 3, 90, 120).map(({ x, y, size }, i) =>
    oval(x, y, 64 * size, 34 * size, { fill: i % 2 ? '#ffffff' : '#0d1020', opacity: i % 2 ? 0.05 : 0.1 }),
  );
  const cracks = spread(seed + 5, 34, 230).map(({ x, y }) =>
    stroke(`M${x} ${y} l34 12 l18 -10 l30 22 M${x + 52} ${y + 2} l10 26`, '#0d1020', 4, { opacity: 0.25 }),
  );
  // Painted from bottom to top. The heart is placed at the centre of open, the same point that
  // isInWell uses, and the walls follow the standing objects so that the rock covers them at the
  // edge.
  return picture(file, SIDE, SIDE, [
    floor.def,
    path(`M0 0H${SIDE}V${SIDE}H0Z`, { fill: floor.paint }),
    ...stones,
    ...cracks,
    heart?.(open) ?? '',
    hearth(),
    cage(),
    ...standing.map(({ svg }) => svg),
    walls(seed + 11, mix(rock, '#0d1020', 0.45)),
    lamp(camp.x - camp.r + 20, camp.y - 190, 1.1, 1),
    lamp(camp.x + camp.r - 20, camp.y - 190, 1.1, 1),
  ]);
}
