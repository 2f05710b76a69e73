/*
 * Draws a text title as a picture, painting the same words twice: first with a thick dark stroke,
 * then with the gradient on top.
 */
import { BRUSH, fade, type Picture, picture } from '../art/draw';

/** Golden text with a dark outline, without a background. */
export function title(name: string, words: string, size = 60, colors = ['#fffbe0', '#f3b83f']): Picture {
  const face = fade(...colors);
  // The extra half character leaves room for the outline: four characters at size 60 give 270 by
  // 84.
  const [width, height] = [Math.ceil(size * (words.length + 0.5)), Math.ceil(size * 1.4)];
  const common = `x="${width / 2}" y="${size * 1.06}" text-anchor="middle" font-family="${BRUSH}" font-size="${size}"`;
  return picture(name, width, height, [
    face.def,
    `<text ${common} fill="#5c2b12" stroke="#5c2b12" stroke-width="${size * 0.2}" stroke-linejoin="round">${words}</text>`,
    `<text ${common} fill="${face.paint}">${words}</text>`,
  ]);
}
