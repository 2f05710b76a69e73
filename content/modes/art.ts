import { box, brushed, circle, fade, type Picture, path, picture } from '../art/draw';
import { island } from '../art/scenes/houses';
import { cloud } from '../art/scenes/land';

const [WIDTH, HEIGHT] = [720, 997];
const air = fade('#cfe8de', '#eef5e6', '#cfe8de');
/** Where somebody can stand; the last one belongs to the tile above. */
const STEPS = [
  [500, 560],
  [160, 300],
  [500, 49],
  [160, 813],
] as const;

/** How a fight of the log has ended. */
const outcome = (name: string, word: string, light: string, dark: string): Picture =>
  picture(`chat_bm_${name}`, 72, 72, [
    circle(36, 36, 32, { fill: light, stroke: dark, strokeWidth: 4 }),
    circle(36, 36, 26, { fill: 'none', stroke: dark, strokeWidth: 1.5, opacity: 0.5 }),
    brushed(word, 36, 51, 40, { fill: dark }),
  ]);

export const modeArt: Picture[] = [
  outcome('win', '胜', '#fdf0cf', '#c0702c'),
  outcome('lose', '负', '#e6e9ee', '#66748c'),
  /** Stones in the air, one above the other: the pictures join above and below. */
  picture('stairs_tile', WIDTH, HEIGHT, [
    air.def,
    box(0, 0, WIDTH, HEIGHT, 0, { fill: air.paint }),
    cloud(620, 250, 0.7, 1, '#ffffff'),
    cloud(60, 560, 0.8, 1, '#ffffff'),
    cloud(640, 800, 0.6, 1, '#ffffff'),
    path('M500 590 Q300 520 160 330 M160 330 Q330 240 500 80 M500 590 Q360 700 160 840', {
      stroke: '#ffffff',
      strokeWidth: 10,
      strokeDasharray: '4 26',
      strokeLinecap: 'round',
      fill: 'none',
      opacity: 0.9,
    }),
    ...STEPS.map(([x, y]) => island(x, y, 0.62, '#6fa98f', '#a79f8a')),
  ]),
];
