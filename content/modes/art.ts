import { box, fade, type Picture, path, picture } from '../art/draw';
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

/** Stones in the air, one above the other: the pictures join above and below. */
export const modeArt: Picture[] = [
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
