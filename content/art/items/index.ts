import { qualityTones } from '../../theme/palette';
import { box, circle, fade, glow, group, type Picture, path, picture } from '../draw';
import { gear } from './gear';
import { goods } from './goods';
import { treasures } from './treasures';

const CLOUD =
  'M96 70 C90 60 78 62 77 70 C68 64 56 70 59 79 C52 78 46 84 48 92 H96 Z M0 26 C7 32 18 30 19 22 C28 25 36 18 32 10 C31 5 27 3 24 2 H0 Z';

/** The background of an item: paper in the colour of its quality, with a richer border for better ones. */
function plate(quality: number): Picture {
  const [light, middle, dark] = qualityTones[quality - 1];
  const ground = fade(light, middle);
  const shine = glow('#ffffff', '#ffffff');
  const corner = path('M5 27 V14 Q5 5 14 5 H27 Q15 8 13 13 Q8 15 5 27 Z', {
    fill: '#fff3cf',
    stroke: dark,
    strokeWidth: 1.5,
  });
  return picture(`quality_${quality}`, 96, 96, [
    ground.def,
    shine.def,
    `<clipPath id="plate0">${box(3, 3, 90, 88, 17)}</clipPath>`,
    box(2, 5, 92, 90, 18, { fill: '#2a1c3a', opacity: 0.18 }),
    `<g clip-path="url(#plate0)">`,
    box(0, 0, 96, 96, 0, { fill: ground.paint }),
    path(CLOUD, { fill: '#fff', opacity: 0.22 }),
    circle(48, 44, 42, { fill: shine.paint, opacity: 0.8 }),
    '</g>',
    box(5, 5, 86, 84, 14, { fill: 'none', stroke: '#fff', strokeWidth: 2, opacity: 0.65 }),
    box(2.5, 2.5, 91, 89, 17, { fill: 'none', stroke: dark, strokeWidth: 3 }),
    quality >= 5
      ? [1, -1].map((side) => group(`translate(${side > 0 ? 0 : 96} 0) scale(${side} 1)`, corner)).join('')
      : '',
    quality >= 7 ? group('translate(96 94) rotate(180)', corner) + group('translate(0 94) scale(1 -1)', corner) : '',
  ]);
}

/** The background of an empty slot. */
const emptyPlate = picture('common_frame_0', 96, 96, [
  box(3, 3, 90, 90, 17, { fill: '#e3d7b8' }),
  box(4, 4, 88, 88, 16, { fill: 'none', stroke: '#c9b88c', strokeWidth: 2.5, strokeDasharray: '9 7' }),
]);

/** The drawings of items, by the last word of their picture names. */
const drawings = { ...gear, ...goods, ...treasures };

export const itemKinds = Object.keys(drawings);

export const items: Picture[] = [
  emptyPlate,
  // A skill without a picture.
  { ...emptyPlate, name: 'common_bm_jinengdi' },
  ...qualityTones.map((_, i) => plate(i + 1)),
  ...itemKinds.map((kind) => picture(`item_${kind}`, 88, 88, drawings[kind])),
  // Small versions of the same items, for prices and currencies.
  ...['coin', 'diamond', 'key', 'exp', 'ticket', 'ingot', 'token', 'speed'].map((kind) =>
    picture(`money_${kind}`, 44, 44, group('scale(0.5)', ...drawings[kind])),
  ),
];

/** Returns the drawing of an item, for use in other pictures. */
export const itemDrawing = (kind: string): string => drawings[kind].join('');
