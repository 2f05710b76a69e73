import { qualityTones } from '../../theme/palette';
import { box, circle, fade, glow, group, type Picture, path, picture } from '../draw';
import { gear } from './gear';
import { goods } from './goods';
import { treasures } from './treasures';

/** The plate that an item lies on: paper tinted by quality, with a rim that is richer the better it is. */
function plate(quality: number): Picture {
  const [light, middle, dark] = qualityTones[quality - 1];
  const ground = fade(light, middle);
  const shine = glow('#ffffff', '#ffffff');
  const corner = path('M8 22 V14 Q8 8 14 8 H22', {
    fill: 'none',
    stroke: light,
    strokeWidth: 3,
    strokeLinecap: 'round',
  });
  return picture(`quality_${quality}`, 96, 96, [
    ground.def,
    shine.def,
    box(2, 4, 92, 91, 18, { fill: '#000', opacity: 0.14 }),
    box(2, 2, 92, 91, 18, { fill: ground.paint, stroke: dark, strokeWidth: 3 }),
    circle(48, 40, 36, { fill: shine.paint, opacity: 0.75 }),
    quality >= 3 ? [0, 90, 180, 270].map((a) => group(`rotate(${a} 48 47.5)`, corner)).join('') : '',
    quality >= 6 ? box(6, 6, 84, 83, 14, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.6 }) : '',
  ]);
}

/** What can lie in the bag, by the last word of its name. */
const drawings = { ...gear, ...goods, ...treasures };

export const itemKinds = Object.keys(drawings);

export const items: Picture[] = [
  ...qualityTones.map((_, i) => plate(i + 1)),
  ...itemKinds.map((kind) => picture(`item_${kind}`, 88, 88, drawings[kind])),
  // The same things, small, for prices and purses.
  ...['coin', 'diamond', 'key', 'exp', 'ticket', 'ingot', 'token', 'speed'].map((kind) =>
    picture(`money_${kind}`, 44, 44, group('scale(0.5)', ...drawings[kind])),
  ),
];

/** The drawing of an item, for pictures that are made of it. */
export const itemDrawing = (kind: string): string => drawings[kind].join('');
