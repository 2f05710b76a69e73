/*
 * Draws the pictures of the boards as SVG markup: grounds, connections, nodes, titles, banners,
 * buttons and flags. The tone table drives the grounds, beams, halos, titles and banners: its
 * index is passed on as the element number and becomes part of the picture names, so reordering
 * the entries would put the wrong colours under a name. The drawing functions build strings of
 * shapes and hand them to `picture` with a name and a size. Nodes, buttons and flags take no tone
 * and are drawn once. The large grounds are exported apart from the smaller pictures.
 */
import { box, brushed, circle, fade, glow, group, type Picture, path, picture, stroke, veil } from '../art/draw';
import { plate } from '../art/entries';
import { INK } from '../art/forms';
import { jade, lilac, sky as morning, sun } from '../art/signs';
import { qualityTones } from '../theme/palette';

/**
 * Colours and lettering of one element. A ground and a banner take their colours from `sky`, while
 * beams, halos and titles use only `light`.
 */
interface Tone {
  /** The ground: light, medium and dark colour. */
  sky: [light: string, middle: string, deep: string];
  /** The colour of active nodes. */
  light: string;
  /**
   * Drawn very large and faint, at opacity 0.13 behind the rings of a ground and 0.4 on a banner.
   */
  word: string;
  /**
   * The full name, brushed twice in the title picture: a dark copy 2 units right and down, then
   * the light one over it as if raised.
   */
  title: string;
}

/** By element; 0 for none. */
const TONES: Tone[] = [
  { sky: ['#4b5687', '#2b3260', '#171b39'], light: '#cdd8ff', word: '阵', title: '太虚阵' },
  { sky: ['#7d6234', '#4a371c', '#251b10'], light: '#ffd977', word: '金', title: '庚金阵' },
  { sky: ['#3f7a5b', '#1f4a38', '#0f2820'], light: '#b9f28c', word: '木', title: '青木阵' },
  { sky: ['#3a769c', '#1c4767', '#0e2539'], light: '#8fe4ff', word: '水', title: '玄水阵' },
  { sky: ['#96503c', '#5b2a24', '#2f1416'], light: '#ffb27a', word: '火', title: '离火阵' },
  { sky: ['#7d6a50', '#4a3c2c', '#261e17'], light: '#f4d3a0', word: '土', title: '厚土阵' },
];

/** High enough for long phones. */
const [WIDE, HIGH] = [720, 1280];
/**
 * The centre of the rings at (360, 430), well above the middle of the picture. Trigrams, ticks,
 * rings and both glows are placed from it, so they move together; the ripples have fixed
 * coordinates and would stay behind.
 */
const [X, Y] = [WIDE / 2, 430];
const turned = (degrees: number, ...content: string[]): string =>
  group(`translate(${X} ${Y}) rotate(${degrees})`, ...content);

/** The broken and solid lines of the trigrams, from inside to outside. */
const TRIGRAMS = ['111', '110', '101', '100', '000', '001', '010', '011'];
/**
 * Draws three lines straight above the centre, then turns them into place around it. The first
 * digit is the innermost line, and 1 means a whole one: '110' has two whole lines and a broken one
 * outside. Eight trigrams at steps of 45 degrees close the circle.
 */
const trigram = (lines: string, degrees: number): string =>
  turned(
    degrees,
    ...[...lines]
      .map((whole, i) => {
        // Up is negative, so the lines lie 262, 275 and 288 units from the centre. This keeps them
        // between the rings of radius 244 and 314; a fourth line or a wider step would come close
        // to the outer ring.
        const y = -262 - i * 13;
        return whole === '1' ? `M-26 ${y} H26` : `M-26 ${y} H-6 M6 ${y} H26`;
      })
      .map((d) => path(d, { fill: 'none', stroke: '#f3dfae', strokeWidth: 6 })),
  );

/** A board: a night sky reflected in water, with rings around the stars. */
function ground({ sky, light, word }: Tone, element: number): Picture {
  // The fills below use `depth.paint` and `shine.paint`, so the matching `def` entries belong in
  // the same picture.
  const depth = glow(sky[1], sky[2], 1);
  const shine = glow(sky[0], sky[0], 0);
  const ring = (radius: number, width: number, opacity: number): string =>
    circle(X, Y, radius, { fill: 'none', stroke: '#f3dfae', strokeWidth: width, opacity });
  // Marks around the centre that point outwards, joined into one path. Where `i` is a multiple of
  // 5 the mark is twice as long: `ticks(318, 120, 7)` puts one at every 3 degrees, ending at
  // radius 325 or 332, just inside the ring at 340.
  const ticks = (radius: number, count: number, long: number): string =>
    path(
      Array.from({ length: count }, (_, i) => {
        const angle = (i / count) * 2 * Math.PI;
        const point = (r: number) => `${(X + r * Math.cos(angle)).toFixed(1)} ${(Y + r * Math.sin(angle)).toFixed(1)}`;
        return `M${point(radius)} L${point(radius + (i % 5 ? long : long * 2))}`;
      }).join(' '),
      { fill: 'none', stroke: '#f3dfae', strokeWidth: 2 },
    );
  // Positions come from the index instead of a random source, so a ground looks the same each time
  // it is drawn. Star 1 gets x = 484.98 and y = 110.7, rounded to (485, 111).
  const stars = Array.from({ length: 90 }, (_, i) => {
    const [x, y] = [(i * 61.803 * 7.2 + 40) % WIDE, (i * i * 13.7 + i * 97) % HIGH];
    // Stars whose index is a multiple of 9 are large, ten of the 90. Opacity cycles through 0.25,
    // 0.37, 0.49 and 0.61.
    return circle(Math.round(x), Math.round(y), i % 9 ? 1.4 : 2.6, { fill: light, opacity: 0.25 + (i % 4) * 0.12 });
  });
  // SVG paints in list order, so the plain deep colour comes first and the glows, stars and rings
  // lie over it. The wide glow ends at y = 1070, which leaves the deep colour at the bottom. The
  // ripples get 60 units narrower, 52 lower and fainter with `i`, from opacity 0.16 down to 0.07.
  return picture(`hk_lz_bg${element}`, WIDE, HIGH, [
    depth.def,
    shine.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky[2] }),
    circle(X, Y, 640, { fill: depth.paint }),
    circle(X, Y, 420, { fill: shine.paint, opacity: 0.55 }),
    ...stars,
    `<g opacity="0.2">${TRIGRAMS.map((lines, i) => trigram(lines, i * 45)).join('')}${ticks(318, 120, 7)}${ticks(120, 60, 5)}</g>`,
    ring(340, 2, 0.24),
    ring(314, 4, 0.18),
    ring(244, 2, 0.2),
    ring(118, 2, 0.18),
    `<g opacity="0.13">${brushed(word, X, Y + 62, 170, { fill: light })}</g>`,
    // Ripples below the rings.
    ...[0, 1, 2, 3].map((i) =>
      path(`M${60 + i * 30} ${860 + i * 52} Q360 ${836 + i * 52} ${660 - i * 30} ${860 + i * 52}`, {
        fill: 'none',
        stroke: light,
        strokeWidth: 2,
        opacity: 0.16 - i * 0.03,
      }),
    ),
  ]);
}

// ---- connections, with the length between two nodes

const LONG = 94;
function beam({ light }: Tone, element: number): Picture {
  // The gradient is written by hand and needs an id of its own. Without the element number, beams
  // inlined in one document would share an id and could take each other's colour.
  const id = `beam${element}`;
  // Runs from top to bottom: clear at both edges and strongest at half height. The bright core
  // below, from 11.5 to 16.5, is centred on the same height of 14.
  const soft = `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${light}" stop-opacity="0"/><stop offset=".5" stop-color="${light}" stop-opacity=".85"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></linearGradient>`;
  return picture(`board_beam_${element}`, LONG, 28, [
    soft,
    box(0, 0, LONG, 28, 0, { fill: `url(#${id})` }),
    box(0, 11.5, LONG, 5, 0, { fill: '#fffdf2' }),
  ]);
}

/**
 * A soft disc in the colour of active nodes. Radius 62 in a picture of 128 leaves a margin of 2
 * units.
 */
const halo = ({ light }: Tone, element: number): Picture => {
  const shine = glow(light, light, 0);
  return picture(`board_halo_${element}`, 128, 128, [
    shine.def,
    circle(64, 64, 62, { fill: shine.paint, opacity: 0.9 }),
  ]);
};

// ---- nodes

const SIZE = 76;
const MIDDLE = SIZE / 2;
/**
 * Six points 60 degrees apart, starting at the right, so a hexagon has corners left and right and
 * flat sides above and below. The text lacks its leading M, which `hexagon` adds. For radius 36 it
 * starts with "74.0 38.0 L56.0 69.2"; with half of the 4-unit stroke the corner just reaches the
 * picture's edge at 76.
 */
const corners = (radius: number): string =>
  Array.from({ length: 6 }, (_, i) => {
    const angle = (i * Math.PI) / 3;
    return `${(MIDDLE + radius * Math.cos(angle)).toFixed(1)} ${(MIDDLE + radius * Math.sin(angle)).toFixed(1)}`;
  }).join(' L');
const hexagon = (radius: number): string => `M${corners(radius)} Z`;

/** A node for a link, in the colour of its knot. */
function socket(quality: number, isMore: boolean): Picture {
  // Qualities count from 1 and the tones from 0. A quality of 0 or one past the list would find no
  // tones, and the destructuring would throw.
  const [light, middle, deep] = qualityTones[quality - 1];
  // Two strokes share radius 29: the one 4 units wide lies on the one 7 wide, which leaves a dark
  // rim of 1.5 on either side. With `isMore` the name ends in `_qh` and four diamonds sit on the
  // diagonals, their tips 37 units from the middle so that they still fit.
  return picture(`hk_lz_bm_pzk_${quality}${isMore ? '_qh' : ''}`, SIZE, SIZE, [
    circle(MIDDLE, MIDDLE, 30, { fill: '#1c2034' }),
    circle(MIDDLE, MIDDLE, 29, { fill: 'none', stroke: deep, strokeWidth: 7 }),
    circle(MIDDLE, MIDDLE, 29, { fill: 'none', stroke: middle, strokeWidth: 4 }),
    circle(MIDDLE, MIDDLE, 24, { fill: 'none', stroke: light, strokeWidth: 1.5, opacity: 0.5 }),
    ...(isMore
      ? [45, 135, 225, 315].map((degrees) =>
          group(
            `translate(${MIDDLE} ${MIDDLE}) rotate(${degrees})`,
            path('M0 -37 L6 -30 L0 -22 L-6 -30 Z', { fill: light, stroke: deep, strokeWidth: 2 }),
          ),
        )
      : []),
  ]);
}

/**
 * Eight petals around (48, 48). The even count lets two colours alternate without equal
 * neighbours, and the disc of radius 20 in `board_start` covers the inner tips, which begin at 14.
 */
const lotus = Array.from({ length: 8 }, (_, i) =>
  group(
    `translate(48 48) rotate(${i * 45})`,
    path('M0 -14 C-14 -24 -10 -38 0 -46 C10 -38 14 -24 0 -14 Z', {
      fill: i % 2 ? '#f6d074' : '#fff2c4',
      stroke: '#8a5c1c',
      strokeWidth: 2.5,
    }),
  ),
);

/**
 * Pictures that are the same for the elements. `board_thread` and `board_promise` are as long as a
 * beam, `LONG`, so they can take its place between two nodes; change their spacing with that
 * length.
 */
const nodes: Picture[] = [
  picture('board_start', 96, 96, [
    ...lotus,
    circle(48, 48, 20, { fill: '#b9432f', stroke: '#8a5c1c', strokeWidth: 3 }),
    brushed('源', 48, 58, 28, { fill: '#fff6dc' }),
  ]),
  picture('board_skill', SIZE, SIZE, [
    path(hexagon(36), { fill: '#1b2140', stroke: '#7d5a20', strokeWidth: 4, strokeLinejoin: 'round' }),
    path(hexagon(33), { fill: 'none', stroke: '#f0cf7c', strokeWidth: 2.5, strokeLinejoin: 'round' }),
  ]),
  picture('board_thorn', SIZE, SIZE, [
    ...Array.from({ length: 8 }, (_, i) =>
      group(
        `translate(${MIDDLE} ${MIDDLE}) rotate(${i * 45})`,
        path('M-7 -18 L0 -34 L7 -18 Z', { fill: '#6d4a86', stroke: '#2a1a3a', strokeWidth: 2 }),
      ),
    ),
    circle(MIDDLE, MIDDLE, 21, { fill: '#43305c', stroke: '#2a1a3a', strokeWidth: 3 }),
    circle(MIDDLE, MIDDLE, 15, { fill: 'none', stroke: '#b896dc', strokeWidth: 2, opacity: 0.6 }),
  ]),
  picture('board_path', 24, 24, [
    circle(12, 12, 6, { fill: '#c9cfe6', opacity: 0.55 }),
    circle(12, 12, 10, { fill: 'none', stroke: '#c9cfe6', strokeWidth: 1.5, opacity: 0.35 }),
  ]),
  /** A node where a link would be connected to the active ones. */
  picture('board_reach', SIZE, SIZE, [
    circle(MIDDLE, MIDDLE, 34, {
      fill: 'none',
      stroke: '#fff6d0',
      strokeWidth: 3,
      strokeDasharray: '10 8',
      strokeLinecap: 'round',
    }),
  ]),
  picture('board_ring', SIZE, SIZE, [circle(MIDDLE, MIDDLE, 34, { fill: 'none', stroke: '#ffffff', strokeWidth: 4 })]),
  picture('board_choice', 92, 92, [
    ...[0, 90, 180, 270].map((degrees) =>
      group(
        `translate(46 46) rotate(${degrees})`,
        stroke('M-38 -22 V-30 Q-38 -38 -30 -38 H-22', INK, 9),
        stroke('M-38 -22 V-30 Q-38 -38 -30 -38 H-22', '#ffe39a', 5),
      ),
    ),
  ]),
  picture('board_thread', LONG, 8, [
    ...Array.from({ length: 8 }, (_, i) => circle(6 + i * 11.7, 4, 2, { fill: '#d9def2', opacity: 0.42 })),
  ]),
  /** A connection that the dragged link would create. */
  picture('board_promise', LONG, 12, [
    ...Array.from({ length: 5 }, (_, i) => box(4 + i * 18.4, 3, 12, 6, 3, { fill: '#fff8d8' })),
  ]),
];

// ---- titles and buttons

const title = ({ title, light }: Tone, element: number): Picture =>
  picture(`hk_lz_txt_bt${element || 6}`, 190, 64, [
    brushed(title, 97, 49, 52, { fill: '#10142a' }),
    brushed(title, 95, 47, 52, { fill: light }),
  ]);

const banner = ({ sky, light, word }: Tone, element: number): Picture => {
  const air = fade(sky[0], sky[1]);
  const [width, height] = [600, 112];
  // The dots are spread by index like the stars of a ground: dot 5 lands at (115, 108) and is
  // large, because 5 is divisible by 5. Lettering and rings are centred on x = 500, towards the
  // right end.
  return picture(`hk_lz_sxqh_banner${element}`, width, height, [
    air.def,
    box(0, 0, width, height, 16, { fill: air.paint }),
    ...[70, 110, 150].map((radius) =>
      circle(500, 56, radius, { fill: 'none', stroke: light, strokeWidth: 2, opacity: 0.22 }),
    ),
    ...Array.from({ length: 24 }, (_, i) =>
      circle((i * 137 + 30) % width, (i * i * 17 + 19) % height, i % 5 ? 1.5 : 3, { fill: light, opacity: 0.5 }),
    ),
    `<g opacity="0.4">${brushed(word, 500, 96, 110, { fill: light })}</g>`,
  ]);
};

/** Darkens the background of texts above a moving board. */
const dusk = veil('#0b0e1a', 0.85, 0.75, 0.55, 0);

/** Three arms that connect neighbouring nodes. */
const arms = [0, 2, 4].map((side) =>
  group(
    `translate(48 47) rotate(${side * 60})`,
    path('M-6 0 V-17 H-11 L0 -29 L11 -17 H6 V0 Z', {
      fill: '#7fd0a8',
      stroke: INK,
      strokeWidth: 3,
      strokeLinejoin: 'round',
    }),
  ),
);
/**
 * Same order as elements 1 to 5 of `TONES`, but counted from 0 because there is no entry for none.
 */
const ELEMENTS = ['#e0a83a', '#5b9a4a', '#4c8fc4', '#d2503c', '#a87f4a'];

/** Round buttons beside a board. */
const buttons: Picture[] = [
  plate(
    'hk_lz_btn_jdyj',
    lilac,
    path('M28 39 L48 25 L68 39 V59 L48 73 L28 59 Z', {
      fill: '#a98ad0',
      stroke: INK,
      strokeWidth: 3.5,
      strokeLinejoin: 'round',
    }) + circle(48, 49, 9, { fill: '#fff6d0', stroke: INK, strokeWidth: 3 }),
  ),
  plate('hk_lz_btn_zwjh', sun, arms.join('') + circle(48, 47, 10, { fill: '#fff6df', stroke: INK, strokeWidth: 3 })),
  plate(
    'board_elements',
    morning,
    ELEMENTS.map((fill, i) => {
      // Starts at the top and goes clockwise, as y grows downwards. Colour 1 has -18 degrees and
      // lands at (68, 42). Centres are about 24.7 apart and outlined discs 21.5 wide, so a gap of
      // some 3 units remains.
      const angle = ((i * 72 - 90) * Math.PI) / 180;
      const [x, y] = [48 + 21 * Math.cos(angle), 48 + 21 * Math.sin(angle)];
      return circle(Math.round(x), Math.round(y), 9.5, { fill, stroke: '#ffffff', strokeWidth: 2.5 });
    }).join(''),
  ),
  plate(
    'board_echo',
    jade,
    [27, 18, 9]
      .map((radius, i) =>
        circle(48, 47, radius, {
          fill: i === 2 ? '#f2c14e' : 'none',
          stroke: i === 2 ? INK : '#2f7f70',
          strokeWidth: i === 2 ? 3 : 4,
        }),
      )
      .join(''),
  ),
];

const flag = (name: string, words: string, color: string): Picture =>
  picture(name, 64, 30, [box(1, 1, 62, 28, 8, { fill: color }), brushed(words, 32, 22, 20, { fill: '#ffffff' })]);

/**
 * `flatMap` joins the four pictures of a tone, and the two sockets of a quality, into one flat
 * list. The title of element 0 is numbered 6, while its beam, halo and banner keep 0.
 */
export const valhallaBoardArt: Picture[] = [
  ...TONES.flatMap((tone, element) => [
    beam(tone, element),
    halo(tone, element),
    title(tone, element),
    banner(tone, element),
  ]),
  ...qualityTones.flatMap((_, i) => [socket(i + 1, false), socket(i + 1, true)]),
  ...nodes,
  picture('board_dusk', 16, 180, [dusk.def, box(0, 0, 16, 180, 0, { fill: dusk.paint })]),
  ...buttons,
  flag('hk_lz_bm_bdct', '必出', '#b6641b'),
  flag('hk_lz_bm_glct', '随缘', '#48779f'),
];

/** Each one is loaded when its board is shown, because they are large. */
export const valhallaBoardGrounds: Picture[] = TONES.map(ground);
