import { box, circle, glow, group, type Picture, picture } from '../art/draw';
import { figureFor } from '../rigs';

/** A figure as a single picture, for distant players. */
const plain = (name: string, figure: string): Picture => {
  const drawing = figureFor(figure)
    .parts.filter((part) => !part.hidden)
    .map((part) => part.svg);
  return picture(name, 180, 250, [group('translate(86 240)', ...drawing)]);
};

const light = glow('#ffe9a8', '#ffc24d');

/** Pictures of the underground maps: torchlight and distant players. */
export const mapArt: Picture[] = [
  plain('syt_icon_fjxr', 'hero'),
  plain('syt_icon_fjxr_nv', 'heroine'),
  // The frame of a portrait on a map.
  picture('common_bm_headframe', 60, 60, [
    box(2, 4, 56, 56, 15, { fill: '#1f2a33', opacity: 0.35 }),
    box(2, 2, 56, 55, 15, { fill: '#fcf7ea', stroke: '#a26f1d', strokeWidth: 2.5 }),
  ]),
  picture('syt_bm_glow', 128, 128, [light.def, circle(64, 64, 64, { fill: light.paint })]),
];
