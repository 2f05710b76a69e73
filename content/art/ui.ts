import { box, c, circle, fade, group, type Picture, path, picture, stroke } from './draw';

/** A sheet of paper with a fine gold line inside and a soft shadow below. */
function sheet(name: string, tones: [string, string], edge: string, line: string, radius = 22): Picture {
  const ground = fade(...tones);
  return picture(
    name,
    96,
    104,
    [
      ground.def,
      box(4, 8, 88, 92, radius, { fill: '#000', opacity: 0.1 }),
      box(3, 5, 90, 93, radius, { fill: '#000', opacity: 0.1 }),
      box(3, 3, 90, 92, radius, { fill: ground.paint, stroke: edge, strokeWidth: 2 }),
      box(9, 9, 78, 80, radius - 6, { fill: 'none', stroke: line, strokeWidth: 1.5, opacity: 0.8 }),
    ],
    [34, 36, 28, 28],
  );
}

function flat(name: string, fill: string, edge: string | undefined, radius = 14, opacity = 1): Picture {
  return picture(
    name,
    48,
    48,
    [box(1, 1, 46, 46, radius, { fill, fillOpacity: opacity, stroke: edge, strokeWidth: edge ? 2 : 0 })],
    [18, 18, 12, 12],
  );
}

type Tone = { light: string; main: string; deep: string; rim: string };

const tones: Record<string, Tone> = {
  gold: { light: '#f9dc95', main: '#e0a945', deep: '#a9741f', rim: '#fff2cf' },
  jade: { light: '#6fb5a3', main: '#3e8e7e', deep: '#286257', rim: '#c8e8dd' },
  paper: { light: '#fffaf0', main: '#f1e4c8', deep: '#c3ad82', rim: '#ffffff' },
  red: { light: '#e58a76', main: '#c5523f', deep: '#8c3427', rim: '#f8d0c6' },
};

/** A button with a thick lower edge that disappears under the finger. */
function button(kind: string, state: 'up' | 'down' | 'disabled'): Picture {
  const tone =
    state === 'disabled' ? { light: '#dcd6c9', main: '#c9c2b3', deep: '#a39c8d', rim: '#efeae0' } : tones[kind];
  const face = fade(tone.light, tone.main);
  const top = state === 'down' ? 6 : 2;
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
function round(name: string, sign: string, tone: Tone = tones.paper): Picture {
  const face = fade(tone.light, tone.main);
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
const sign = (d: string, width = 5, color = ink) => stroke(d, color, width);

function tab(name: string, selected: boolean): Picture {
  const face = selected ? fade('#fffaf0', '#f6eedc') : fade('#c9b98f', '#b7a377');
  const top = selected ? 2 : 8;
  return picture(
    name,
    80,
    64,
    [
      face.def,
      path(`M2 64 V${top + 18} Q2 ${top} 20 ${top} H60 Q78 ${top} 78 ${top + 18} V64 Z`, {
        fill: face.paint,
        stroke: selected ? c('gold') : '#a08b5d',
        strokeWidth: 2,
      }),
      selected ? box(26, 10, 28, 4, 2, { fill: c('gold') }) : '',
    ],
    [30, 28, 20, 20],
  );
}

function bar(name: string, from: string, to: string, shine = 0.4): Picture {
  const fill = fade(from, to);
  return picture(
    name,
    48,
    20,
    [fill.def, box(0, 0, 48, 20, 10, { fill: fill.paint }), box(6, 3, 36, 4, 2, { fill: '#fff', opacity: shine })],
    [14, 0, 20, 20],
  );
}

const star = (full: boolean): string =>
  path('M20 3 L25 14.5 L37.5 15.8 L28 24 L30.8 36.3 L20 29.8 L9.2 36.3 L12 24 L2.5 15.8 L15 14.5 Z', {
    fill: full ? '#f4b733' : '#d8cbb0',
    stroke: full ? '#a9741f' : '#b3a380',
    strokeWidth: 2,
    strokeLinejoin: 'round',
  });

const arrow = (color: string, turn: number): string =>
  group(
    `rotate(${turn} 16 16)`,
    path('M16 3 L28 17 H20.5 V29 H11.5 V17 H4 Z', { fill: color, stroke: '#fff', strokeWidth: 2 }),
  );

function ribbon(name: string, from: string, to: string, edge: string): Picture {
  const fill = fade(from, to);
  return picture(
    name,
    160,
    56,
    [
      fill.def,
      path('M0 14 H26 V52 H0 L10 33 Z', { fill: edge }),
      path('M160 14 H134 V52 H160 L150 33 Z', { fill: edge }),
      box(14, 4, 132, 44, 10, { fill: fill.paint, stroke: edge, strokeWidth: 2 }),
      box(20, 9, 120, 34, 7, { fill: 'none', stroke: '#fff', strokeWidth: 1.5, opacity: 0.45 }),
    ],
    [40, 0, 80, 56],
  );
}

export const ui: Picture[] = [
  sheet('panel_window', ['#fdf8ec', '#f3e8cf'], '#b99a5a', '#dcbf7c'),
  sheet('panel_dark', ['#3b4a50', '#2a363c'], '#1d262b', '#7f9a94'),
  sheet('panel_tips', ['#fffdf6', '#f8f0dd'], '#c8ae77', '#ead9ae', 18),
  flat('panel_inner', '#fffaf0', '#e2d2ad'),
  flat('panel_inset', '#ece0c5', '#d6c49b'),
  flat('panel_shade', '#2f2a24', undefined, 12, 0.45),
  flat('panel_white', '#ffffff', undefined, 12),
  flat('cell_normal', '#fffaf0', '#e2d2ad', 16),
  flat('cell_selected', '#e5f2ec', '#3e8e7e', 16),
  flat('cell_highlight', '#fdf0cf', '#dba544', 16),
  flat('input_field', '#fffdf7', '#c8ae77', 14),
  flat('bubble', '#ffffff', '#d6c49b', 18),
  flat('toast', '#2f2a24', undefined, 22, 0.78),
  flat('shade_black', '#000000', undefined, 0, 1),
  ...Object.keys(tones).flatMap((kind) => (['up', 'down', 'disabled'] as const).map((state) => button(kind, state))),

  round('btn_close', sign('M-9 -9 L9 9 M9 -9 L-9 9', 6), tones.paper),
  round('btn_help', [sign('M-7 -6 C-7 -14 8 -14 8 -5 C8 1 0 1 0 7'), circle(0, 14, 3.2, { fill: ink })].join('')),
  round('btn_back', sign('M5 -11 L-7 0 L5 11', 6)),
  round('btn_left', sign('M5 -11 L-7 0 L5 11', 6, '#fff'), tones.jade),
  round('btn_right', sign('M-5 -11 L7 0 L-5 11', 6, '#fff'), tones.jade),
  round('btn_plus', sign('M-11 0 H11 M0 -11 V11', 6, '#fff'), tones.gold),
  round('btn_minus', sign('M-11 0 H11', 6, '#fff'), tones.gold),
  round('btn_refresh', [sign('M10 -4 A11 11 0 1 0 11 4'), path('M14 -12 V-2 H4 Z', { fill: ink })].join('')),
  round(
    'btn_search',
    [circle(-3, -3, 8, { fill: 'none', stroke: ink, strokeWidth: 4.5 }), sign('M4 4 L12 12')].join(''),
  ),
  round(
    'btn_settings',
    [
      circle(0, 0, 5, { fill: 'none', stroke: ink, strokeWidth: 4 }),
      ...[0, 45, 90, 135].map((a) => group(`rotate(${a})`, sign('M0 -9 V-13 M0 9 V13', 5))),
    ].join(''),
  ),

  tab('tab_selected', true),
  tab('tab_normal', false),
  flat('tab_side_selected', '#fffaf0', '#dba544', 12),
  flat('tab_side_normal', '#d6c49b', '#b7a377', 12),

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
  bar('bar_track', '#bfae84', '#d3c296', 0),
  bar('bar_jade', '#7cc4b0', '#3e8e7e'),
  bar('bar_gold', '#f6da92', '#dba544'),
  bar('bar_red', '#ee9a86', '#c5523f'),
  bar('bar_blue', '#a4cdea', '#4c7fa8'),
  bar('common_bm_progressBar_y', '#fbe7a5', '#eabb4e'),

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
  picture('star_full', 40, 40, star(true)),
  picture('star_empty', 40, 40, star(false)),
  picture('arrow_up', 32, 32, arrow('#4ca356', 0)),
  picture('arrow_down', 32, 32, arrow('#d2503c', 180)),
  picture('arrow_next', 32, 32, arrow('#dba544', 90)),
  ribbon('ribbon_gold', '#f3ca74', '#d59c37', '#9d6a1a'),
  ribbon('ribbon_jade', '#66ae9c', '#37806f', '#235950'),
  ribbon('ribbon_red', '#dd7a66', '#b84836', '#7e2d20'),
  picture('divider', 200, 12, [
    path('M0 6 Q50 2.5 100 5 T200 6 Q150 9 100 7.2 T0 6 Z', { fill: '#b99a5a', opacity: 0.75 }),
    circle(100, 6, 4.5, { fill: c('gold') }),
  ]),
  picture('clock', 32, 32, [
    circle(16, 16, 13, { fill: '#fffdf7', stroke: c('inkSoft'), strokeWidth: 3 }),
    stroke('M16 9 V16 L21 19', c('inkSoft'), 3),
  ]),
  picture('loading', 96, 96, [
    ...Array.from({ length: 10 }, (_, i) =>
      group(
        `rotate(${i * 36} 48 48)`,
        path('M48 8 q7 9 0 20 q-7 -11 0 -20', { fill: c('jade'), opacity: 0.15 + i * 0.085 }),
      ),
    ),
  ]),
  picture('mask_circle', 128, 128, circle(64, 64, 63, { fill: '#fff' })),
  picture('shadow', 96, 32, `<ellipse cx="48" cy="16" rx="46" ry="14" fill="#000" opacity="0.22"/>`),
  picture('light_round', 256, 256, [
    '<radialGradient id="lr"><stop offset="0" stop-color="#fff6d0" stop-opacity="0.95"/><stop offset="0.5" stop-color="#ffdf8a" stop-opacity="0.4"/><stop offset="1" stop-color="#ffdf8a" stop-opacity="0"/></radialGradient>',
    circle(128, 128, 127, { fill: 'url(#lr)' }),
  ]),
];
