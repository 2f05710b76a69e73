/*
 * Paints one picture of a room from back to front: wall, shelves, glow, pillars, floor and the
 * round stand. Later shapes cover earlier ones, so their order matters.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';

const [WIDTH, HEIGHT] = [584, 472];
/**
 * Each gradient has a def, which must be in the picture, and a paint that shapes use as their
 * fill.
 */
const night = fade('#2b2149', '#4a3470', '#7a4b5e');
const light = glow('#ffe6a0', '#ffe6a0');
const stone = fade('#6a5a86', '#43345f');

/**
 * The two caps are drawn after the shaft and hide its ends. At x 18 and 520 they leave 10 free at
 * either side of the picture.
 */
const pillar = (x: number): string =>
  group(
    `translate(${x} 0)`,
    box(0, 44, 46, 330, 4, { fill: '#8c3f3a', stroke: '#3c1c2c', strokeWidth: 3 }),
    box(-8, 34, 62, 22, 6, { fill: '#d9a648', stroke: '#3c1c2c', strokeWidth: 3 }),
    box(-8, 360, 62, 22, 6, { fill: '#d9a648', stroke: '#3c1c2c', strokeWidth: 3 }),
    stroke('M12 66 V350', '#c4685c', 5, { opacity: 0.6 }),
  );

/**
 * With a width of 92, shelves at x 82 and 410 lie symmetrically in the 584 wide room.
 */
const shelf = (x: number, y: number): string =>
  group(
    `translate(${x} ${y})`,
    box(0, 34, 92, 8, 3, { fill: '#5c3b2c' }),
    oval(20, 24, 12, 12, { fill: '#5fae98', opacity: 0.8 }),
    path('M40 34 L46 8 H58 L64 34 Z', { fill: '#c98a4b', opacity: 0.8 }),
    circle(80, 26, 8, { fill: '#e58fc0', opacity: 0.8 }),
  );

/** The room in which the bowls stand. */
export const vaultArt: Picture[] = [
  picture('treasure_vault', WIDTH, HEIGHT, [
    night.def,
    light.def,
    stone.def,
    box(0, 0, WIDTH, HEIGHT, 18, { fill: night.paint }),
    ...[110, 200].flatMap((y) => [shelf(82, y), shelf(410, y)]),
    circle(292, 250, 240, { fill: light.paint, opacity: 0.5 }),
    pillar(18),
    pillar(520),
    path('M0 392 Q292 350 584 392 V454 Q584 472 566 472 H18 Q0 472 0 454 Z', { fill: stone.paint }),
    oval(292, 440, 170, 22, { fill: '#2a1c3a', opacity: 0.35 }),
    oval(292, 432, 150, 20, { fill: '#b98a3c', stroke: '#3c1c2c', strokeWidth: 3 }),
    oval(292, 428, 128, 14, { fill: '#e6bf6a' }),
  ]),
];
