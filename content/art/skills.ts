/*
 * Produces the list of skill pictures: for each weapon style one larger icon with the weapon,
 * followed by five smaller icons with a written character. Colours, weapon and characters come
 * from one table, and its order fixes the picture names. Each icon starts with the same framed
 * gradient, and the rest is painted over it.
 */
import { shade as darken } from '../rigs/ink';
import { box, brushed, fade, group, type Picture, path, picture } from './draw';
import { itemDrawing } from './items';

/**
 * Position matters: the fourth row gives `kungfu_4` and `skill_5040` to `skill_5044`, so
 * reordering the rows renames the pictures. Each `skills` string needs five characters, read one
 * by one by index; the matching brush strokes turn in steps of 72 degrees, a full circle divided
 * by five.
 */
const WAYS = [
  { light: '#7fd6c2', dark: '#286257', weapon: 'sword', skills: '锋云断剑一' },
  { light: '#9fd0f2', dark: '#2c5a80', weapon: 'fan', skills: '扇风龙图笔' },
  { light: '#f2c08a', dark: '#8a4a24', weapon: 'bow', skills: '箭连日雨鹰' },
  { light: '#d9c0ff', dark: '#5f4284', weapon: 'staff', skills: '杖钟龙吼火' },
];

const ground = ({ light, dark }: { light: string; dark: string }, size: number): string[] => {
  const air = fade(light, dark);
  // The frame line is 3 wide and centred on the edge of the box, so with an inset of 2 it ends
  // half a unit inside the picture and is not cut off.
  return [air.def, box(2, 2, size - 4, size - 4, 14, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 })];
};

/** The icon of a skill: a brush stroke with a different rotation for each skill, and a character. */
const skill = (way: (typeof WAYS)[number], i: number, index: number): Picture =>
  picture(`skill_${5010 + i * 10 + index}`, 88, 88, [
    ...ground(way, 88),
    group(
      `rotate(${index * 72} 44 44)`,
      path('M8 58 Q22 12 76 14 Q40 28 30 74 Q24 62 8 58 Z', { fill: '#fff', opacity: 0.32 }),
      path('M62 70 L78 52 L74 76 Z', { fill: '#fff', opacity: 0.25 }),
    ),
    darken('M4 62 H84 V84 H4 Z', 0.12),
    brushed(way.skills[index], 46, 64, 52, { fill: way.dark }),
    brushed(way.skills[index], 44, 62, 52, { fill: '#fffaf0' }),
  ]);

/** The skill icons of each kung-fu type. */
export const skills: Picture[] = WAYS.flatMap((way, i) => [
  picture(`kungfu_${i + 1}`, 96, 96, [...ground(way, 96), group('translate(8 8) scale(0.9)', itemDrawing(way.weapon))]),
  ...[0, 1, 2, 3, 4].map((index) => skill(way, i, index)),
]);
