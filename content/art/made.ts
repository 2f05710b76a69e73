import { qualityTones } from '../theme/palette';
import { circle, fade, group, type Picture, picture } from './draw';
import { itemDrawing, itemKinds } from './items';
import { people } from './people';
import { view } from './posters';
import { scenes } from './scenes';
import { ui } from './ui';

function hash(text: string): number {
  let value = 2166136261;
  for (const char of text) value = Math.imul(value ^ char.charCodeAt(0), 16777619);
  return value >>> 0;
}

const part = (of: readonly Picture[], name: string): Picture => of.find((p) => p.name === name)!;
const heads = people.filter(({ name }) => /^head_\d+$/.test(name));

/** Words in picture names, and how to draw such pictures. */
const kinds: [word: string, make: (seed: number) => Omit<Picture, 'name'>][] = [
  ['bg|banner|poster|scene', (seed) => view('', scenes[seed % scenes.length].name, 120, 640, 720, [720, 400])],
  ['head|touxiang', (seed) => heads[seed % heads.length]],
  ['btn|button', () => part(ui, 'btn_gold_up')],
  ['di|panel|back', () => part(ui, 'panel_inner')],
  ['frame|kuang', () => part(ui, 'frame_selected')],
  ['bar|tiao', () => part(ui, 'bar_gold')],
  ['title', () => part(ui, 'ribbon_gold')],
];

/** An item on a seal, in the colours of a quality. */
function seal(name: string, seed: number): Picture {
  const [light, middle, dark] = qualityTones[seed % qualityTones.length];
  const ground = fade(light, middle);
  return picture(name, 88, 88, [
    ground.def,
    circle(44, 47, 40, { fill: '#2a1c3a', opacity: 0.16 }),
    circle(44, 43, 40, { fill: ground.paint, stroke: dark, strokeWidth: 2.5 }),
    circle(44, 43, 36.5, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.7 }),
    group('translate(16 15) scale(0.64)', itemDrawing(itemKinds[(seed >>> 4) % itemKinds.length])),
  ]);
}

/** Creates a picture for a name without a drawing. The result is always the same for the same name. */
export function madePicture(name: string): Picture {
  const seed = hash(name);
  const kind = kinds.find(([word]) => new RegExp(`(^|_)(${word})\\d*($|_)`, 'i').test(name));
  return kind ? { ...kind[1](seed), name } : seal(name, seed);
}
