/*
 * Builds the SVG pictures of the interface: panels, list cells, buttons, bars, stars, arrows and
 * small marks. Small factories turn a name and some colours into a picture, and one exported list
 * calls them and adds the single drawings in place. Rectangular and round buttons take their
 * colours from the same `tones`. Signs are drawn around the point 0 0 and moved onto a round
 * button afterwards. The list is filled while the module loads, so the constants it reads must
 * stand above it.
 */
import { box, brushed, c, circle, fade, group, type Picture, path, picture, stroke } from './draw';
import { cog } from './forms';
import { windows } from './windows';

/**
 * Without an edge colour the stroke gets width 0, so the panel is a plain area. The opacity
 * applies to the fill alone, so an edge would stay solid on a translucent panel. The box runs from
 * 1 to 47, which leaves room for the outer half of a stroke of 2.
 */
function flat(name: string, fill: string, edge: string | undefined, radius = 14, opacity = 1): Picture {
  // The last array is the x, y, width and height of a middle area, as in a nine-slice image: 18 +
  // 12 + 18 = 48. It has to be adjusted together with the size of the picture.
  return picture(
    name,
    48,
    48,
    [box(1, 1, 46, 46, radius, { fill, fillOpacity: opacity, stroke: edge, strokeWidth: edge ? 2 : 0 })],
    [18, 18, 12, 12],
  );
}

/** A card of thick paper, the background of a list row. */
function card(name: string, fill: string, edge: string, foot: string): Picture {
  // The foot is the same box as the card, but 3 units lower and drawn first, so a thin strip of it
  // shows below and looks like thickness. The middle area ends at 20 + 14 = 34, above the height 2
  // + 49 - 15 = 36 where the lower corners of the card start to curve.
  return picture(
    name,
    56,
    56,
    [
      box(2, 5, 52, 49, 15, { fill: foot }),
      box(2, 2, 52, 49, 15, { fill, stroke: edge, strokeWidth: 2 }),
      path('M16 5 H40', { stroke: '#fff', strokeWidth: 2, strokeLinecap: 'round', opacity: 0.8 }),
    ],
    [20, 20, 16, 14],
  );
}

/** A hollow in the paper. */
function hollow(name: string, fill: string, edge: string, radius = 14): Picture {
  // The faint second path follows the inside of the border along the top and both upper corners,
  // like a shadow falling into the hollow. With radius 14 it starts at height 16, bends to the
  // right at x 16, and leaves the straight top at 46 - 14 = 32. The bends therefore stay outside
  // the middle area, which spans 18 to 30.
  return picture(
    name,
    48,
    48,
    [
      box(1, 1, 46, 46, radius, { fill, stroke: edge, strokeWidth: 2 }),
      path(`M2.500 ${radius + 2} Q2.500 3 ${radius + 2} 3 H${46 - radius} Q45.500 3 45.500 ${radius + 2}`, {
        fill: 'none',
        stroke: '#7a5f2a',
        strokeWidth: 2.5,
        opacity: 0.16,
      }),
    ],
    [18, 18, 12, 12],
  );
}

/**
 * `light` and `main` are the two ends of the gradient on the face, `deep` is the thick edge below
 * it, and `rim` is the thin line inside its border.
 */
type Tone = { light: string; main: string; deep: string; rim: string };

/**
 * The keys become part of picture names: `gold` gives `btn_gold_up`, `btn_gold_down` and
 * `btn_gold_disabled`. A new entry therefore adds three pictures, and renaming a key renames its
 * pictures.
 */
const tones: Record<string, Tone> = {
  gold: { light: '#f9dc95', main: '#e0a945', deep: '#a9741f', rim: '#fff2cf' },
  jade: { light: '#6fb5a3', main: '#3e8e7e', deep: '#286257', rim: '#c8e8dd' },
  paper: { light: '#fffaf0', main: '#f1e4c8', deep: '#c3ad82', rim: '#ffffff' },
  red: { light: '#e58a76', main: '#c5523f', deep: '#8c3427', rim: '#f8d0c6' },
  /** For captions in dark green. */
  mint: { light: '#c9ebdd', main: '#8fcdb9', deep: '#4a9582', rim: '#f0fbf6' },
};

/** A button with a thick lower edge, which disappears while it is pressed. */
function button(kind: string, state: 'up' | 'down' | 'disabled'): Picture {
  // A disabled button is the same grey whatever its kind. The other states need a kind that exists
  // in `tones`, because an unknown one would give undefined and fail when its colours are read.
  const tone =
    state === 'disabled' ? { light: '#dcd6c9', main: '#c9c2b3', deep: '#a39c8d', rim: '#efeae0' } : tones[kind];
  const face = fade(tone.light, tone.main);
  // The deep box stays at 8 to 70 while the face moves. At 2 the face ends at 64 and shows 6 units
  // of the deep box; at 6 it ends at 68 and shows 2, so the button seems to sink. The rim and the
  // highlight are placed relative to this value and move along.
  const top = state === 'down' ? 6 : 2;
  // The size is the same in all three states, so exchanging one picture for another moves the face
  // without moving the button itself.
  return picture(
    `btn_${kind}_${state}`,
    88,
    76,
    [
      face.def,
      box(2, 10, 84, 64, 20, { fill: '#000', opacity: 0.14 }),
      box(2, 8, 84, 62, 20, { fill: tone.deep }),
      box(2, top, 84, 62, 20, { fill: face.paint }),
      box(5, top + 3, 78, 56, 17, { fill: 'none', stroke: tone.rim, strokeWidth: 2, opacity: 0.7 }),
      path(`M18 ${top + 9} H70`, { stroke: '#fff', strokeWidth: 3, strokeLinecap: 'round', opacity: 0.45 }),
    ],
    [32, 28, 24, 18],
  );
}

/** A round button with a sign in ink. */
export function round(name: string, sign: string, tone: Tone = tones.paper): Picture {
  const face = fade(tone.light, tone.main);
  // Three discs of radius 29 are stacked from back to front. The shadow is centred at 37, the deep
  // edge at 35 and the face at 31, so 4 units of edge show below the face. The sign is shifted to
  // 32 31, the centre of the face and not of the picture, which is why signs use coordinates
  // around 0 0.
  return picture(name, 64, 68, [
    face.def,
    circle(32, 37, 29, { fill: '#000', opacity: 0.14 }),
    circle(32, 35, 29, { fill: tone.deep }),
    circle(32, 31, 29, { fill: face.paint }),
    circle(32, 31, 25.5, { fill: 'none', stroke: tone.rim, strokeWidth: 2, opacity: 0.8 }),
    group('translate(32 31)', sign),
  ]);
}

const ink = c('ink');
/**
 * Takes the width before the colour, the reverse of `stroke`, because signs change their width
 * more often than their colour. The parameter of `round` has the same name and hides this function
 * inside it.
 */
export const sign = (d: string, width = 5, color = ink) => stroke(d, color, width);

function bar(name: string, from: string, to: string, shine = 0.4): Picture {
  const fill = fade(from, to);
  // The radius of 10 is half the height, so both ends are half circles. The middle area starts at
  // 14, beyond these ends, and covers the full height of 20, so it has no separate strips above or
  // below. Tracks pass a shine of 0, which makes the highlight invisible.
  return picture(
    name,
    48,
    20,
    [fill.def, box(0, 0, 48, 20, 10, { fill: fill.paint }), box(6, 3, 36, 4, 2, { fill: '#fff', opacity: shine })],
    [14, 0, 20, 20],
  );
}

/**
 * Each pair is the fill and then the outline. These two have names because they are used twice:
 * `star_empty` equals `star_0`, and `star_full` equals `star_1`. The other stars are numbered by
 * their position in `STARS`, so inserting a colour in the middle would shift the names of all
 * later ones.
 */
const [EMPTY_STAR, GOLDEN_STAR] = [
  ['#d8cbb0', '#b3a380'],
  ['#f4b733', '#a9741f'],
];
/** Star icons. A new colour starts after every five stars. */
const STARS = [
  EMPTY_STAR,
  GOLDEN_STAR,
  ['#f08a3c', '#a34f14'],
  ['#e05a4e', '#94281f'],
  ['#b46be0', '#6d3192'],
  ['#5aa5ea', '#245f99'],
  ['#43c3a4', '#1c7a63'],
  ['#f7a8c8', '#b04c7b'],
  ['#ffe9a0', '#c0392b'],
];

const star = ([fill, line]: string[]): string =>
  path('M20 3 L25 14.5 L37.5 15.8 L28 24 L30.8 36.3 L20 29.8 L9.2 36.3 L12 24 L2.5 15.8 L15 14.5 Z', {
    fill,
    stroke: line,
    strokeWidth: 2,
    strokeLinejoin: 'round',
  });

/**
 * The path points up and turns clockwise around the centre of the 32 by 32 field, so 90 points
 * right and 180 points down. With a turn of 90 the tip moves from 16 3 to 29 16, still inside the
 * field.
 */
const arrow = (color: string, turn: number): string =>
  group(
    `rotate(${turn} 16 16)`,
    path('M16 3 L28 17 H20.5 V29 H11.5 V17 H4 Z', { fill: color, stroke: '#fff', strokeWidth: 2 }),
  );

/**
 * The name becomes `mark_double`, `mark_special` and so on. `mark_new` and `mark_piece` are drawn
 * separately below, so those two names are already taken.
 */
const SHIELDS: [name: string, sign: string, color: string][] = [
  ['double', '双', '#c5523f'],
  ['special', '特', '#8a66b0'],
  ['extra', '额', '#3e8e7e'],
  ['gift', '赠', '#d58a2c'],
  ['return', '返', '#4c7fa8'],
];

/** A ring of petals that become denser. It rotates while something is loading. */
export const petalRing = Array.from({ length: 10 }, (_, i) =>
  group(
    `rotate(${i * 36} 48 48)`,
    path('M48 8 q7 9 0 20 q-7 -11 0 -20', { fill: c('jade'), opacity: 0.15 + i * 0.085 }),
  ),
);

/**
 * Later shapes in a picture cover earlier ones, so shadows come first and signs last. In
 * `btn_settings` the cog and the circle form one path, and the even-odd rule turns the circle into
 * a hole that shows the face of the button.
 */
export const ui: Picture[] = [
  ...windows,
  card('panel_inner', '#fffbf2', '#e2d2ad', '#e2d2ad'),
  hollow('panel_inset', '#ece0c5', '#d6c49b'),
  flat('panel_shade', '#2f2a24', undefined, 12, 0.45),
  flat('panel_white', '#ffffff', undefined, 12),
  card('cell_normal', '#fffbf2', '#dfcda3', '#d8c498'),
  card('cell_selected', '#e3f2eb', '#3e8e7e', '#2f7466'),
  card('cell_highlight', '#fdf1d0', '#dba544', '#bf872c'),
  hollow('input_field', '#fffdf7', '#c8ae77'),
  flat('bubble', '#ffffff', '#d6c49b', 18),
  flat('toast', '#2f2a24', undefined, 22, 0.78),
  flat('shade_black', '#000000', undefined, 0, 1),
  ...Object.keys(tones).flatMap((kind) => (['up', 'down', 'disabled'] as const).map((state) => button(kind, state))),

  round('btn_close', sign('M-9 -9 L9 9 M9 -9 L-9 9', 6), tones.paper),
  round('btn_help', [sign('M-7 -6 C-7 -14 8 -14 8 -5 C8 1 0 1 0 7'), circle(0, 14, 3.2, { fill: ink })].join('')),
  round('btn_report', sign('M-7 13 V-12 H9 L4 -5 L9 2 H-7', 4.5)),
  round(
    'qtwjxx_btn_pingbi',
    [circle(0, 0, 12, { fill: 'none', stroke: ink, strokeWidth: 4.5 }), sign('M-8 -8 L8 8', 4.5)].join(''),
  ),
  round(
    'qtwjxx_btn_quxiaopingbi',
    [circle(0, 0, 12, { fill: 'none', stroke: ink, strokeWidth: 4.5 }), sign('M-6 0 L-1 6 L7 -5', 4)].join(''),
  ),
  round(
    'common_btn_suo_close',
    [sign('M-6 -2 V-7 A6 6 0 0 1 6 -7 V-2', 4), box(-10, -3, 20, 15, 4, { fill: ink })].join(''),
  ),
  round(
    'common_btn_suo_open',
    [sign('M-6 -2 V-8 A6 6 0 0 1 5 -11', 4), box(-10, -3, 20, 15, 4, { fill: ink })].join(''),
  ),
  round('btn_reply', sign('M-3 -11 L-12 -3 L-3 5 M-12 -3 H3 Q12 -3 12 10', 4.5)),
  round('btn_copy', sign('M-10 -5 H4 V12 H-10 Z M-4 -5 V-12 H10 V5 H4', 4)),
  round('btn_edit', sign('M-11 12 L-9 3 L5 -11 L12 -4 L-2 10 Z M1 -7 L8 0', 4)),
  round('btn_rank', sign('M-12 12 V2 H-4 V12 M-4 12 V-11 H4 V12 M4 12 V-3 H12 V12 Z', 4)),
  round('btn_back', sign('M5 -11 L-7 0 L5 11', 6)),
  round('btn_left', sign('M5 -11 L-7 0 L5 11', 6, '#fff'), tones.jade),
  round('btn_right', sign('M-5 -11 L7 0 L-5 11', 6, '#fff'), tones.jade),
  round('btn_plus', sign('M-11 0 H11 M0 -11 V11', 6, '#fff'), tones.gold),
  round('btn_minus', sign('M-11 0 H11', 6, '#fff'), tones.gold),
  round('btn_pause', sign('M-6 -9 V9 M6 -9 V9', 6)),
  round('btn_refresh', [sign('M10 -4 A11 11 0 1 0 11 4'), path('M14 -12 V-2 H4 Z', { fill: ink })].join('')),
  round(
    'btn_search',
    [circle(-3, -3, 8, { fill: 'none', stroke: ink, strokeWidth: 4.5 }), sign('M4 4 L12 12')].join(''),
  ),
  round(
    'btn_settings',
    path(`${cog(8, 15, 11)} M5.500 0 A5.500 5.500 0 1 0 -5.500 0 A5.500 5.500 0 1 0 5.500 0 Z`, {
      fill: ink,
      fillRule: 'evenodd',
      stroke: ink,
      strokeWidth: 1.5,
      strokeLinejoin: 'round',
    }),
  ),

  picture('check_off', 40, 40, box(3, 3, 34, 34, 9, { fill: '#fffdf7', stroke: '#b99a5a', strokeWidth: 3 })),
  picture('check_on', 40, 40, [
    box(3, 3, 34, 34, 9, { fill: '#fffdf7', stroke: c('jade'), strokeWidth: 3 }),
    stroke('M11 21 L18 28 L30 12', c('jade'), 5.5),
  ]),
  picture('radio_off', 40, 40, circle(20, 20, 16, { fill: '#fffdf7', stroke: '#b99a5a', strokeWidth: 3 })),
  picture('radio_on', 40, 40, [
    circle(20, 20, 16, { fill: '#fffdf7', stroke: c('jade'), strokeWidth: 3 }),
    circle(20, 20, 8, { fill: c('jade') }),
  ]),
  bar('slider_track', '#d3c296', '#e2d4ae', 0),
  bar('slider_fill', '#6fb5a3', '#3e8e7e'),
  picture('slider_thumb', 48, 52, [
    circle(24, 28, 20, { fill: '#000', opacity: 0.16 }),
    circle(24, 24, 20, { fill: '#fffaf0', stroke: c('gold'), strokeWidth: 4 }),
    circle(24, 24, 7, { fill: c('gold') }),
  ]),
  bar('bar_track', '#a8956f', '#c4b38f', 0),
  bar('bar_jade', '#7cc4b0', '#3e8e7e'),
  bar('bar_gold', '#f6da92', '#dba544'),
  bar('bar_red', '#ee9a86', '#c5523f'),
  bar('bar_blue', '#a4cdea', '#4c7fa8'),
  bar('common_bm_progressBar_y', '#fbe7a5', '#eabb4e'),
  picture('common_bm_levelBG', 36, 36, [
    circle(18, 18, 16, { fill: '#5b4a37', stroke: c('gold'), strokeWidth: 3 }),
    circle(18, 14, 8, { fill: '#fff', opacity: 0.12 }),
  ]),

  picture('red_dot', 24, 24, [
    circle(12, 12, 10.5, { fill: '#e2412d', stroke: '#fff', strokeWidth: 2.5 }),
    circle(9, 8.5, 2.5, { fill: '#fff', opacity: 0.7 }),
  ]),
  picture('mark_new', 52, 28, [
    box(1, 1, 50, 26, 9, { fill: '#e2412d', stroke: '#fff', strokeWidth: 2 }),
    stroke(
      'M10 20 V8 L18 20 V8 M23 8 H30 M23 14 H29 M23 20 H30 M23 8 V20 M34 8 L36.5 20 L39 11 L41.5 20 L44 8',
      '#fff',
      2.4,
    ),
  ]),
  picture('lock', 44, 48, [
    stroke('M12 22 V15 A10 10 0 0 1 32 15 V22', '#7f7461', 5),
    box(6, 21, 32, 24, 7, { fill: '#b5a787', stroke: '#7f7461', strokeWidth: 2.5 }),
    circle(22, 31, 3.5, { fill: '#5c5344' }),
    stroke('M22 32 V37', '#5c5344', 3),
  ]),
  picture('tick', 48, 40, stroke('M8 21 L19 32 L41 8', c('jade'), 8)),
  picture('tick_edged', 56, 48, [
    stroke('M12 25 L23 36 L45 12', c('paperLight'), 17),
    stroke('M12 25 L23 36 L45 12', c('jade'), 8),
  ]),
  picture('star_full', 40, 40, star(GOLDEN_STAR)),
  picture('star_empty', 40, 40, star(EMPTY_STAR)),
  ...STARS.map((colors, kind) => picture(`star_${kind}`, 40, 40, star(colors))),
  picture('arrow_up', 32, 32, arrow('#4ca356', 0)),
  picture('arrow_down', 32, 32, arrow('#d2503c', 180)),
  picture('arrow_next', 32, 32, arrow('#dba544', 90)),
  picture(
    'arrow_fold',
    32,
    32,
    path('M7 11 L16 21 L25 11', {
      fill: 'none',
      stroke: c('inkSoft'),
      strokeWidth: 5,
      strokeLinecap: 'round',
      strokeLinejoin: 'round',
    }),
  ),
  picture(
    'arrow_fold_light',
    32,
    32,
    path('M7 11 L16 21 L25 11', {
      fill: 'none',
      stroke: c('white'),
      strokeWidth: 5,
      strokeLinecap: 'round',
      strokeLinejoin: 'round',
    }),
  ),
  /** Two sheets of paper: the copy button. */
  picture('ui_tx_bm_fuzhi', 36, 36, [
    box(11, 4, 19, 22, 4, { fill: '#fffaf0', stroke: c('goldDeep'), strokeWidth: 2.5 }),
    box(5, 10, 19, 22, 4, { fill: '#fffaf0', stroke: c('goldDeep'), strokeWidth: 2.5 }),
    path('M10 18 H19 M10 24 H19', { stroke: c('goldDeep'), strokeWidth: 2.5, strokeLinecap: 'round' }),
  ]),
  picture('divider', 200, 12, [
    path('M0 6 Q50 2.5 100 5 T200 6 Q150 9 100 7.2 T0 6 Z', { fill: '#b99a5a', opacity: 0.75 }),
    circle(100, 6, 4.5, { fill: c('gold') }),
  ]),
  picture('clock', 32, 32, [
    circle(16, 16, 13, { fill: '#fffdf7', stroke: c('inkSoft'), strokeWidth: 3 }),
    stroke('M16 9 V16 L21 19', c('inkSoft'), 3),
  ]),
  picture('loading_ring', 96, 96, petalRing),
  /** The frame around a selected object of any size. */
  picture(
    'frame_selected',
    72,
    72,
    [
      box(5, 5, 62, 62, 18, { fill: 'none', stroke: '#ffd768', strokeWidth: 9, opacity: 0.35 }),
      box(5, 5, 62, 62, 18, { fill: 'none', stroke: '#a9741f', strokeWidth: 6 }),
      box(5, 5, 62, 62, 18, { fill: 'none', stroke: '#ffe08a', strokeWidth: 3 }),
    ],
    [27, 27, 18, 18],
  ),
  /** The tail below a speech bubble. */
  picture('bubble_tail', 32, 18, [
    path('M2 0 Q14 4 16 16 Q18 4 30 0 Z', { fill: '#fff' }),
    path('M3 0 Q14 4 16 16 Q18 4 29 0', { fill: 'none', stroke: '#d6c49b', strokeWidth: 2 }),
  ]),
  /** Small marks in the corner of a reward. */
  ...SHIELDS.map(([name, sign, color]) =>
    picture(`mark_${name}`, 44, 44, [
      circle(22, 24, 18, { fill: '#2a1c3a', opacity: 0.2 }),
      circle(22, 22, 18, { fill: color, stroke: '#fff6df', strokeWidth: 3 }),
      brushed(sign, 22, 31, 25, { fill: '#fffaf0' }),
    ]),
  ),
  /** Marks a fragment of an item. */
  picture('mark_piece', 36, 36, [
    path('M5 8 H14 C11 1 23 1 20 8 H29 V17 C36 14 36 26 29 23 V32 H5 V23 C12 26 12 14 5 17 Z', {
      fill: '#f2b94e',
      stroke: '#3a332a',
      strokeWidth: 2.6,
      strokeLinejoin: 'round',
    }),
    path('M9 12 H14', { stroke: '#fff', strokeWidth: 2.5, strokeLinecap: 'round', opacity: 0.8 }),
  ]),
  picture('mask_circle', 128, 128, circle(64, 64, 63, { fill: '#fff' })),
  picture('shadow', 96, 32, `<ellipse cx="48" cy="16" rx="46" ry="14" fill="#000" opacity="0.22"/>`),
  picture('light_round', 256, 256, [
    '<radialGradient id="lr"><stop offset="0" stop-color="#fff6d0" stop-opacity="0.95"/><stop offset="0.5" stop-color="#ffdf8a" stop-opacity="0.4"/><stop offset="1" stop-color="#ffdf8a" stop-opacity="0"/></radialGradient>',
    circle(128, 128, 127, { fill: 'url(#lr)' }),
  ]),
];
