/*
 * Draws the pictures of the talent tree as vector shapes: round medals, square skill tiles, the
 * sky, the selection ring, two items and an entry icon. Medals and skill tiles come from the lists
 * in tree.ts and skills.ts, so a new entry there gets its picture here. Within a picture later
 * shapes lie over earlier ones, and the def of a gradient must be in the same picture as the
 * shapes that use its paint.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { plate } from '../art/entries';
import { sky as azure } from '../art/signs';
import { talentSkillList } from './skills';
import { medals } from './tree';

/**
 * Twice 44, the middle that rays and the other shapes have written into their coordinates.
 * Changing this alone would push the drawings off centre.
 */
const SIZE = 88;
const INK = '#2a2f3a';

/** A star of eight rays about the middle. */
const rays = (long: number, short: number): string =>
  `M${Array.from({ length: 16 }, (_, i) => {
    const far = i % 2 ? short : i % 4 ? long * 0.72 : long;
    const angle = (i * Math.PI) / 8;
    return `${(44 + far * Math.sin(angle)).toFixed(1)} ${(44 - far * Math.cos(angle)).toFixed(1)}`;
  }).join(' L')} Z`;

/** Stars with attributes are round and show a word. */
function medal(name: string, word: string, isRate: boolean): Picture {
  const [light, dark] = isRate ? ['#f6da92', '#b5803a'] : ['#a9cbe3', '#3f6a90'];
  const face = fade(light, dark);
  // The ink disc of radius 34 hides the inner corners of the rays and also the middle ones, which
  // reach 43 * 0.72 = 31. What shows is the four long tips and a dark rim 3 wide around the face.
  return picture(name, SIZE, SIZE, [
    face.def,
    path(rays(43, 34), { fill: '#fff6dc' }),
    circle(44, 44, 34, { fill: INK }),
    circle(44, 44, 31, { fill: face.paint }),
    path('M16 38 A29 29 0 0 1 72 38 Q44 26 16 38 Z', { fill: '#fff', opacity: 0.35 }),
    brushed(word, 45, 59, 40, { fill: INK, opacity: 0.5 }),
    brushed(word, 44, 57, 40, { fill: '#fffaf0' }),
  ]);
}

/** Background colours: common skills, then sword, fan, bow and staff. */
const GROUNDS: Record<number, string> = { 0: '#8a66b0', 1: '#3e8e7e', 2: '#4c7fa8', 3: '#a8643c', 4: '#6b4f94' };

function skill(id: number, word: string): Picture {
  // Above 5710 the last digit of the id is the kung-fu type, so 5723 takes colour 3, while 5701 to
  // 5704 share colour 0. New ids must keep this pattern, or they find no colour.
  const ground = fade('#fff6dc', GROUNDS[id > 5710 ? id % 10 : 0]);
  return picture(`skill_${id}`, SIZE, SIZE, [
    ground.def,
    box(2, 2, SIZE - 4, SIZE - 4, 14, { fill: ground.paint, stroke: INK, strokeWidth: 3 }),
    path(rays(40, 20), { fill: '#fff', opacity: 0.3 }),
    brushed(word, 46, 64, 52, { fill: INK, opacity: 0.55 }),
    brushed(word, 44, 62, 52, { fill: '#fffaf0' }),
  ]);
}

/** The night sky behind the tree of stars. */
function sky(): Picture {
  const night = fade('#16243c', '#27395a', '#4a4a72');
  const moon = glow('#fff6d8', '#fff6d8');
  // A fixed seed makes the sky come out the same at each run. It must not be 0, since the
  // generator would then return 0 for ever.
  let seed = 11;
  const any = (most: number): number => {
    // The product stays far below 2 to the power of 53, so the arithmetic is exact. The first two
    // steps put the first star at x 557 and y 692; another call to any before or between them
    // would move all the stars.
    seed = (seed * 16807) % 2147483647;
    return seed % most;
  };
  const stars = Array.from({ length: 130 }, () =>
    circle(any(720), any(1100), 0.8 + any(20) / 10, { fill: '#fff', opacity: 0.25 + any(60) / 100 }),
  );
  // The outline runs down to 1280 and back along the bottom, so a hill covers whatever was painted
  // before it, stars included.
  const hill = (y: number, high: number, color: string) =>
    path(`M0 ${y} Q110 ${y - high} 240 ${y - high * 0.3} T470 ${y - high * 0.5} T720 ${y - high * 0.2} V1280 H0 Z`, {
      fill: color,
    });
  return picture('fate_sky', 720, 1280, [
    night.def,
    moon.def,
    box(0, 0, 720, 1280, 0, { fill: night.paint }),
    circle(632, 372, 130, { fill: moon.paint, opacity: 0.35 }),
    circle(632, 372, 38, { fill: '#fff3cf' }),
    circle(620, 364, 33, { fill: '#f7e3ac', opacity: 0.6 }),
    path('M-40 420 Q180 300 360 460 T760 380 L760 470 Q560 560 360 540 T-40 520 Z', { fill: '#9fb4e0', opacity: 0.07 }),
    ...stars,
    hill(1130, 150, '#22304c'),
    hill(1200, 110, '#1a2439'),
    group('translate(0 40)', hill(1210, 70, '#121a2b')),
  ]);
}

/** The ring around the selected star. */
const ring = picture('fate_ring', 112, 112, [
  circle(56, 56, 51, { fill: 'none', stroke: '#fff6dc', strokeWidth: 4 }),
  circle(56, 56, 51, { fill: 'none', stroke: '#dba544', strokeWidth: 2 }),
  ...[0, 90, 180, 270].map((angle) =>
    group(
      `rotate(${angle} 56 56)`,
      path('M56 0 L63 10 L56 16 L49 10 Z', { fill: '#fff6dc', stroke: '#a26f1d', strokeWidth: 1.5 }),
    ),
  ),
]);

const gold = fade('#fffbe0', '#f0b43c');
/**
 * Shared by the item and the entry icon. The gradient's def travels inside the list so that both
 * pictures contain it.
 */
const spark = [
  gold.def,
  path(rays(42, 17), { fill: gold.paint, stroke: INK, strokeWidth: 3.2, strokeLinejoin: 'round' }),
  circle(44, 44, 8, { fill: '#fff' }),
];

/** A drop with a fading star. */
function dew(): Picture {
  const night = fade('#cfe0ff', '#6d8fd6', '#35509a');
  return picture('item_star_dew', SIZE, SIZE, [
    night.def,
    path('M44 5 C58 27 71 41 71 56 A27 27 0 0 1 17 56 C17 41 30 27 44 5 Z', {
      fill: night.paint,
      stroke: INK,
      strokeWidth: 3.2,
      strokeLinejoin: 'round',
    }),
    path('M44 38 L49 52 L63 57 L49 62 L44 76 L39 62 L25 57 L39 52 Z', { fill: '#fff3c4', opacity: 0.9 }),
    path('M27 52 Q29 42 35 34', { fill: 'none', stroke: '#fff', strokeWidth: 4, strokeLinecap: 'round', opacity: 0.7 }),
  ]);
}

/** Pictures of the stars, their skills and the sky. */
export const fateArt: Picture[] = [
  ...medals.map((one) => medal(...one)),
  ...talentSkillList.map(({ id, word }) => skill(id, word)),
  sky(),
  ring,
  dew(),
  /** The item that activates stars, and the icon of the feature. */
  picture('item_star', SIZE, SIZE, spark),
  plate('entry_talent', azure, group('translate(15 14) scale(0.75)', ...spark)),
];
