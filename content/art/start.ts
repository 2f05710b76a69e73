import { box, c, circle, group, type Picture, path, picture, veil } from './draw';
import { crane } from './scenes/land';
import { petalRing } from './ui';

const foot = veil('#16332f', 0, 0.45, 0.7);

/** The moving and standing objects in front of the login landscape. */
export const start: Picture[] = [
  picture('start_crane', 168, 76, crane(86, 50, 1)),
  picture('start_petal', 20, 16, path('M2 10 C4 2 14 0 18 5 C16 13 8 16 2 10 Z', { fill: '#f7c6c2' })),
  /** Darkens the lower edge of a landscape, so that text is readable on it. */
  picture('start_foot', 16, 160, [foot.def, box(0, 0, 16, 160, 0, { fill: foot.paint })]),
  /** A ring on a disc, visible on any background. */
  picture('start_ring', 112, 112, [
    circle(56, 56, 54, { fill: c('night'), opacity: 0.14 }),
    circle(56, 56, 51, { fill: c('paperLight'), opacity: 0.94 }),
    group('translate(8 8)', ...petalRing),
  ]),
  picture('taiji', 64, 64, [
    circle(32, 32, 28, { fill: c('paperLight') }),
    path('M32 4 A28 28 0 0 1 32 60 A14 14 0 0 1 32 32 A14 14 0 0 0 32 4 Z', { fill: c('jadeDeep') }),
    circle(32, 18, 4.5, { fill: c('jadeDeep') }),
    circle(32, 46, 4.5, { fill: c('paperLight') }),
  ]),
];
