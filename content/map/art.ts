import { circle, glow, group, type Picture, picture } from '../art/draw';
import { figureFor } from '../rigs';

/** Somebody as a picture of one piece, for those who are far off. */
const plain = (name: string, figure: string): Picture => {
  const drawing = figureFor(figure)
    .parts.filter((part) => !part.hidden)
    .map((part) => part.svg);
  return picture(name, 180, 250, [group('translate(86 240)', ...drawing)]);
};

const light = glow('#ffe9a8', '#ffc24d');

/** What one sees of people underground: the light of their torches, and those far off. */
export const mapArt: Picture[] = [
  plain('syt_icon_fjxr', 'hero'),
  plain('syt_icon_fjxr_nv', 'heroine'),
  picture('syt_bm_glow', 128, 128, [light.def, circle(64, 64, 64, { fill: light.paint })]),
];
