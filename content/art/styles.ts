import { figureFor } from '../rigs';
import { outfits } from '../rigs/looks';
import { box, fade, group, type Picture, picture } from './draw';

const COUNT = 15;
const grounds = [
  ['#ddf0e8', '#9fcfbf'],
  ['#e4f0f9', '#a4c8e2'],
  ['#fdeae2', '#f0ab98'],
  ['#fcf3d8', '#ecca76'],
  ['#f1e8f9', '#c9b2e2'],
];
const names = Object.keys(outfits);

/** The figure that wears a clothing style, by gender. */
const wearer = (style: number, gender: number): string => names[2 * style + gender];

const drawn = (figure: string): string =>
  figureFor(figure)
    .parts.filter(({ hidden }) => !hidden)
    .map(({ svg }) => svg)
    .join('');

type View = readonly [x: number, y: number, scale: number];

function portrait(
  name: string,
  style: number,
  gender: number,
  [width, height]: number[],
  [x, y, scale]: View,
): Picture {
  const [light, dark] = grounds[style % grounds.length];
  const air = fade(light, dark);
  return picture(name, width, height, [
    air.def,
    `<clipPath id="field0">${box(0, 0, width, height, 14)}</clipPath><g clip-path="url(#field0)">`,
    box(0, 0, width, height, 0, { fill: air.paint }),
    group(`translate(${width / 2} ${height / 2}) scale(${scale}) translate(${-x} ${-y})`, drawn(wearer(style, gender))),
    '</g>',
  ]);
}

/** The parts of a figure that show a piece of clothing, by kind. */
const PIECES: Record<number, readonly [parts: string[], view: View, turn?: number]> = {
  301: [['weapon'], [23, 0, 0.47], -45],
  302: [
    ['helmet_b', 'face', 'helmet'],
    [-14, -227, 0.43],
  ],
  303: [
    ['body_b', 'body', 'body_h'],
    [-19, -101, 0.6],
  ],
  309: [['legs'], [-10, -50, 0.74]],
};

const WEAPON = 301;
/** Fans are shorter than the other weapons, bows are wider. The styles repeat the five kinds of weapons. */
const WEAPON_VIEWS: readonly (View | undefined)[] = [undefined, [57, 0, 0.64], [-12, 0, 0.44], undefined, undefined];

const viewOf = (kind: string, style: number): View =>
  (+kind === WEAPON && WEAPON_VIEWS[style % WEAPON_VIEWS.length]) || PIECES[+kind][1];

/** The separate pieces of a clothing style, as they are worn. */
const clothes = (style: number, gender: number, ending: string): Picture[] =>
  Object.entries(PIECES).map(([kind, [parts, , turn = 0]]) => {
    const [x, y, scale] = viewOf(kind, style);
    return picture(`clothes_${kind}_${style}${ending}`, 88, 88, [
      group(
        `translate(44 44) rotate(${turn}) scale(${scale}) translate(${-x} ${-y})`,
        ...parts.map((part) => drawn(`${wearer(style, gender)}_${part}`)),
      ),
    ]);
  });

/** Icons for each clothing style: the portrait, the whole figure and the clothes as an item. */
export const styles: Picture[] = Array.from({ length: COUNT }, (_, style) => style).flatMap((style) =>
  ['', '_nv'].flatMap((ending, gender) => [
    portrait(`style_${style}${ending}`, style, gender, [96, 96], [2, -226, 0.56]),
    portrait(`style_banner_${style}${ending}`, style, gender, [160, 176], [2, -170, 0.6]),
    portrait(`suit_${style}${ending}`, style, gender, [96, 96], [2, -146, 0.3]),
    ...clothes(style, gender, ending),
  ]),
);
