/*
 * Assembles all the pictures of the fishing mode into named groups. Each ordinary fish is a shape
 * drawn with one of its kind's coats, where the position of the coat is also the quality step that
 * sets size and shine. Odd fish and kings reuse the same shapes with their own coats and an extra
 * detail. The remaining groups come ready from the neighbouring files.
 */
import { circle, glow, group, type Picture, path, picture } from '../art/draw';
import { form } from '../art/forms';
import { KINGS } from '../vortex/kings';
import { school, screenButtons } from './buttons';
import { coats } from './coats';
import { fishId, kinds, oddId } from './fish';
import { buttons, logArt, pages } from './pages';
import { type Coat, type Shape, shapes } from './shapes';
import { marks, things } from './things';
import { waterArt, waterViews } from './waters';

/** Scale of the picture by quality. The best fish also shine. */
const SIZES = [0.8, 0.86, 0.92, 0.96, 0.96, 1];

const rays = (color: string): string =>
  Array.from({ length: 12 }, (_, i) =>
    group(`translate(44 44) rotate(${i * 30})`, path('M-3 -18 L-7 -43 H7 L3 -18 Z', { fill: color, opacity: 0.5 })),
  ).join('');

function halo(step: number): string {
  // Only the two best steps shine: 4 gets a violet glow, 5 a golden one with rays beneath it.
  if (step < 4) return '';
  const light = glow(step === 5 ? '#fff6c0' : '#ffffff', step === 5 ? '#ffc84a' : '#d9b8ff');
  return light.def + (step === 5 ? rays('#ffdf7a') : '') + circle(44, 44, 43, { fill: light.paint });
}

function fish(id: number, shape: Shape, coat: Coat, step: number, ...more: string[]): Picture {
  const size = SIZES[step];
  // Shifts the scaled drawing so that its middle stays at 44. At size 0.8 the shift is 8.8, and
  // 8.8 + 44 * 0.8 = 44. The halo is outside the group and keeps its full size.
  const at = 44 * (1 - size);
  return picture(`fish_${id}`, 88, 88, [
    halo(step),
    group(`translate(${at} ${at}) scale(${size})`, ...shape(coat, step), ...more),
  ]);
}

/** Unusual fish: a kind with special colours and an additional detail. */
const odd: readonly (readonly [kind: number, coat: Coat, more: string])[] = [
  [1, ['#ffcf3a', '#fff4c0', '#ff9a2a', '#fff'], form('M20 56 C12 44 4 44 2 54 C10 54 14 58 17 64 Z', '#ff9a2a')],
  [0, ['#dfe6ee', '#ffffff', '#8fa6c8', '#b4c6e0'], form('M66 24 L80 2 L76 28 Z', '#ffe08a')],
  [4, ['#ff8ac0', '#fff', '#6f9cff', '#7fe8c0'], ''],
  [
    8,
    ['#b8e8ff', '#fff8d8', '#8fc0d8', '#ffe9a0'],
    form('M44 30 C34 32 32 46 42 50 C48 52 54 50 56 46 C46 46 42 38 44 30 Z', '#fff2a8'),
  ],
  [3, ['#ff7a5a', '#fff0d0', '#ffd0a0', '#ffe85a'], ''],
];

const crown = form('M24 27 L20 9 L33 18 L43 3 L53 18 L66 9 L62 27 Z', '#ffd34a');

/** Silhouette of a fish type, for its empty slot. */
const shadow = (shape: Shape, kind: number): Picture => {
  const drawn = shape(coats[kind][0], 0).join('');
  // Every colour is replaced in the finished drawing, which spares a second set of shapes. The
  // pattern knows only lowercase hex, so a colour such as #FFF or a named one would show through
  // the silhouette.
  return picture(`fish_shadow_${kind + 1}`, 88, 88, drawn.replace(/#[0-9a-f]{3,6}/g, '#7d9391'));
};

/**
 * Kinds count from 0 in shapes, coats and odd, but from 1 in fish ids and shadow names, hence the
 * kind + 1.
 */
export const art: Record<string, Picture[]> = {
  fishArt: [
    ...kinds.flatMap((_, kind) =>
      coats[kind].map((coat, step) => fish(fishId(kind + 1, step), shapes[kind], coat, step)),
    ),
    ...odd.map(([kind, coat, more], i) => fish(oddId(i + 1), shapes[kind], coat, 4, more)),
    ...KINGS.map(({ id, coat, shape }) => fish(id, shapes[shape], coat, 5, crown)),
    ...shapes.map(shadow),
    ...things,
  ],
  fishMarks: [...marks, ...buttons],
  fishPages: pages,
  fishLogs: logArt,
  fishScreen: [...screenButtons, school],
  fishViews: waterViews,
  ...waterArt,
};
