/*
 * Describes the lucky dog's looks for the beast rig and draws the yard behind it. The yard is
 * painted from back to front: sky, glow, paw prints, ground, then the chest and the lantern.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture } from '../art/draw';
import { itemDrawing } from '../art/items';
import type { BeastLooks } from '../rigs/beast';

export const luckyDog: BeastLooks = {
  fur: '#f2c27a',
  belly: '#fffaf0',
  mark: '#c98a4b',
  ears: 'drooping',
  tail: 'bushy',
  face: 'muzzle',
  extras: ['cheeks', 'scarf'],
  size: 1.5,
};

/**
 * Its def must be listed in the picture next to the shapes that use its paint, or the paint would
 * refer to nothing.
 */
const dusk = fade('#d9604b', '#ef9a5c', '#ffd98a');
const light = glow('#fff6d2', '#ffe9a8');

/**
 * The pad is an oval below the origin. Toes 0 and 3 sit at y -5 and the middle two at -10, which
 * gives the arc.
 */
const paw = (x: number, y: number, size: number, turn: number): string =>
  group(
    `translate(${x} ${y}) rotate(${turn}) scale(${size})`,
    oval(0, 6, 11, 9, { fill: '#fff4d6', opacity: 0.55 }),
    ...[-12, -4, 4, 12].map((toe, i) => circle(toe, i % 3 ? -10 : -5, 4, { fill: '#fff4d6', opacity: 0.55 })),
  );

/** The background of the lucky dog. */
export const luckyYard: Picture[] = [
  picture('lucky_dog_yard', 552, 300, [
    dusk.def,
    light.def,
    box(0, 0, 552, 300, 18, { fill: dusk.paint }),
    circle(276, 150, 170, { fill: light.paint, opacity: 0.8 }),
    ...[
      [60, 60, 1.2, -20],
      [118, 118, 0.9, 14],
      [486, 66, 1.2, 24],
      [430, 128, 0.9, -12],
    ].map(([x, y, size, turn]) => paw(x, y, size, turn)),
    path('M0 236 Q140 214 276 232 T552 224 V282 Q552 300 534 300 H18 Q0 300 0 282 Z', {
      fill: '#a8663c',
      opacity: 0.75,
    }),
    group('translate(56 168) scale(1.15)', itemDrawing('chest_gold')),
    group('translate(404 172) scale(1.1)', itemDrawing('lantern')),
  ]),
];
