import { qualityTones } from '../theme/palette';
import { box, circle, fade, group, type Picture, picture } from './draw';
import { itemDrawing, itemKinds } from './items';

function hash(text: string): number {
  let value = 2166136261;
  for (const char of text) value = Math.imul(value ^ char.charCodeAt(0), 16777619);
  return value >>> 0;
}

/** A picture that nobody drew yet, made from its name: always the same, and never a hole. */
export function madePicture(name: string): Picture {
  const seed = hash(name);
  const [light, middle, dark] = qualityTones[seed % qualityTones.length];
  const ground = fade(light, middle);
  const thing = itemDrawing(itemKinds[(seed >>> 4) % itemKinds.length]);
  if (/(^|_)(bg|back|banner|di)\d*($|_)/i.test(name)) {
    return picture(name, 720, 400, [
      ground.def,
      box(0, 0, 720, 400, 0, { fill: ground.paint }),
      ...[0, 1, 2].map((i) =>
        circle(120 + i * 240, 430 - ((seed >>> (i * 3)) % 60), 190, { fill: dark, opacity: 0.16 + i * 0.05 }),
      ),
      group('translate(272 112) scale(2)', thing),
    ]);
  }
  return picture(name, 88, 88, [
    ground.def,
    circle(44, 45, 41, { fill: ground.paint, stroke: dark, strokeWidth: 2.5 }),
    group('translate(17 17) scale(0.62)', thing),
  ]);
}
