/*
 * Composes two tall festival skies and two kitchen tables as vector pictures, all once when the
 * module loads. Each builder creates its gradients first, lists their def before the shapes and
 * then fills shapes with the matching paint. Shapes are painted in list order, so distant things
 * come first and near ones cover them. Coordinates are written for the ordinary screen, and an
 * outer group moves them down to leave room for the additional height.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, veil } from '../art/draw';
import { lighter } from '../rigs/ink';

/** Tall screens show more of the sky: `ABOVE` is the additional height. */
const [WIDE, HIGH, ABOVE] = [704, 1252, 172];
/** The moon of autumn and the great lantern of winter. */
const [MOON_X, MOON_Y, MOON] = [352, 430, 196];

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/**
 * One path with two closed shapes: the billowing body and a flat bar beneath it. The drawing
 * extends mostly to the right of x, so x is near its left end: at x -40 and size 2.2 the straight
 * part of the bar ends at -40 + 150 * 2.2 = 290.
 */
const cloud = (x: number, y: number, size: number, color: string, opacity: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M0 40 C-26 40 -28 10 -2 10 C0 -16 44 -20 54 2 C70 -18 112 -10 110 14 C140 8 146 40 118 40 Z M20 54 H150 C168 54 168 66 150 66 H34 C16 66 10 54 20 54 Z',
      { fill: color, opacity },
    ),
  );

/** Everything except the sky. */
const below = (...drawing: string[]): string => group(`translate(0 ${ABOVE})`, ...drawing);

/**
 * The ridge in d must end at x 704, because the path then drops straight down and returns along
 * the bottom. Inside below the bottom edge lies at 1252 + 172 = 1424, beyond the picture, so no
 * gap shows under a hill.
 */
const hill = (y: number, d: string, color: string): string => path(`M0 ${y} ${d} V${HIGH} H0 Z`, { fill: color });

/**
 * The point x, y is the middle of the eaves: the tip of the roof is 80 above it and the floor ends
 * 74 below. The lamp is painted last, between the two posts.
 */
const pavilion = (x: number, y: number, color: string, lamp: string): string =>
  group(
    `translate(${x} ${y})`,
    path(
      'M-70 0 Q-40 -6 -24 -34 H24 Q40 -6 70 0 L62 10 H-62 Z M-40 -34 Q-22 -40 0 -66 Q22 -40 40 -34 Z M-4 -80 H4 V-60 H-4 Z',
      {
        fill: color,
      },
    ),
    box(-46, 8, 9, 60, 0, { fill: color }),
    box(37, 8, 9, 60, 0, { fill: color }),
    box(-60, 64, 120, 10, 3, { fill: color }),
    box(-30, 14, 60, 50, 4, { fill: lamp, opacity: 0.8 }),
  );

function autumn(): Picture {
  const sky = fade('#1f3458', '#335a82', '#6f95a4', '#e8cf9a');
  const halo = glow('#fff4cf', '#ffe9ae');
  const moon = glow('#fffdf2', '#ffeeb8', 1);
  // The stars are outside below, so they also fill the additional height at the top. Star 1 has a
  // = 61.8 and b = 18.31, which puts it at about x 433 and y 148 with radius 2; every fifth star
  // is larger. The small lights near the bottom are inside below and come after the last hill,
  // which would otherwise hide them.
  return picture('festival_sky_1', WIDE, HIGH, [
    sky.def,
    halo.def,
    moon.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
    scatter(58, (i, a, b) =>
      circle(a * 7, b * 8.1, i % 5 ? 2 : 3.4, { fill: '#fff6d8', opacity: 0.35 + (i % 4) * 0.15 }),
    ),
    below(
      circle(MOON_X, MOON_Y, MOON + 130, { fill: halo.paint, opacity: 0.75 }),
      circle(MOON_X, MOON_Y, MOON, { fill: moon.paint }),
      path(
        `M${MOON_X - 120} ${MOON_Y - 60} q50 -44 96 -10 q20 40 -34 50 q-60 4 -62 -40 Z M${MOON_X + 40} ${MOON_Y + 60} q60 -30 92 10 q-10 50 -64 40 q-40 -14 -28 -50 Z`,
        { fill: '#f0d898', opacity: 0.45 },
      ),
      cloud(-40, 560, 2.2, '#cfe0e0', 0.35),
      cloud(470, 600, 2, '#cfe0e0', 0.3),
      cloud(440, 110, 1.2, '#a9c4d4', 0.3),
      cloud(40, 70, 1.1, '#a9c4d4', 0.25),
      hill(830, 'Q140 740 300 810 T704 770', '#5c8a8c'),
      hill(890, 'Q180 820 360 880 T704 850', '#3f6f72'),
      pavilion(566, 800, '#2c5257', '#ffdf8e'),
      hill(960, 'Q200 900 420 950 T704 930', '#2b5355'),
      scatter(12, (_, a, b) => circle(a * 7, 970 + b, 4, { fill: '#ffe9a0', opacity: 0.7 })),
    ),
  ]);
}

function winter(): Picture {
  const sky = fade('#2c2a55', '#5a4a80', '#a96f8c', '#f4c795');
  const halo = glow('#ffe6b0', '#ffb070');
  const lantern = glow('#fff6d8', '#ffbf7a', 1);
  // Defined inside winter because it fills with halo, whose def belongs to this picture. The point
  // x, y is the middle of the lamp and the cord starts 60 above it: at y 145 and size 0.9 that is
  // 145 - 54 = 91, close to the strand it hangs from.
  const lamp = (x: number, y: number, size: number): string =>
    group(
      `translate(${x} ${y}) scale(${size})`,
      path('M0 -60 V-26', { stroke: '#e9b84c', strokeWidth: 3 }),
      circle(0, 0, 46, { fill: halo.paint, opacity: 0.7 }),
      oval(0, 0, 28, 24, { fill: '#d9553f' }),
      path('M-12 -22 Q-22 0 -12 22 M12 -22 Q22 0 12 22 M0 -24 V24', {
        fill: 'none',
        stroke: '#f6b95c',
        strokeWidth: 2.6,
      }),
      box(-12, -29, 24, 7, 2, { fill: '#e9b84c' }),
      box(-12, 22, 24, 7, 2, { fill: '#e9b84c' }),
      path('M0 29 V50', { stroke: '#e9b84c', strokeWidth: 4 }),
    );
  // Snow cap, wall and lit window, in this order. The cap is flat between x + 50 and x + wide -
  // 50, so wide must be more than 100. The window is 68 wide and centred: for x -60 and wide 300
  // it runs from 56 to 124. A negative x lets the house run off the left edge.
  const roof = (x: number, y: number, wide: number, color: string): string =>
    path(
      `M${x} ${y + 70} Q${x + 30} ${y + 56} ${x + 50} ${y} H${x + wide - 50} Q${x + wide - 30} ${y + 56} ${x + wide} ${y + 70} Z`,
      { fill: '#fdf7f2' },
    ) +
    path(`M${x + 8} ${y + 70} H${x + wide - 8} V${HIGH} H${x + 8} Z`, { fill: color }) +
    box(x + wide / 2 - 34, y + 96, 68, 60, 6, { fill: '#ffcf84', opacity: 0.9 });
  // Snowflakes come after the whole landscape and outside below, so they fall in front of
  // everything and over the full width. The strand precedes the lamps that hang from it. Since i %
  // 3 is 0 for the first and the last lamp, the outer two hang at 145 and the inner two at 113,
  // following the curve of the strand.
  return picture('festival_sky_2', WIDE, HIGH, [
    sky.def,
    halo.def,
    lantern.def,
    box(0, 0, WIDE, HIGH, 0, { fill: sky.paint }),
    below(
      circle(MOON_X, MOON_Y, MOON + 130, { fill: halo.paint, opacity: 0.6 }),
      circle(MOON_X, MOON_Y, MOON, { fill: lantern.paint }),
      path(
        `M${MOON_X - 80} ${MOON_Y - 179} Q${MOON_X - 150} ${MOON_Y} ${MOON_X - 80} ${MOON_Y + 179} M${MOON_X + 80} ${MOON_Y - 179} Q${MOON_X + 150} ${MOON_Y} ${MOON_X + 80} ${MOON_Y + 179} M${MOON_X} ${MOON_Y - 196} V${MOON_Y + 196}`,
        { fill: 'none', stroke: '#f0a264', strokeWidth: 4, opacity: 0.5 },
      ),
      path('M0 60 C90 130 210 100 215 -10 V-180 M704 60 C614 130 494 100 489 -10 V-180', {
        fill: 'none',
        stroke: '#e9b84c',
        strokeWidth: 3,
        opacity: 0.6,
      }),
      ...[60, 190, 514, 644].map((x, i) => lamp(x, i % 3 ? 113 : 145, 0.9)),
      roof(-60, 850, 300, '#5d4668'),
      roof(470, 830, 320, '#533f63'),
      hill(980, 'Q180 930 380 968 T704 950', '#fbf3f0'),
    ),
    scatter(80, (i, a, b) => circle(a * 7.04, b * 12.2, i % 4 ? 3 : 5, { fill: '#fff', opacity: 0.55 })),
  ]);
}

/** Additional height above and below for tall screens. */
const MORE = 175;

/** The kitchen table with a round mat for the ingredients. */
function table(name: string, wall: string, wood: string): Picture {
  const light = glow('#fffaf0', '#ffe9b8');
  const paint = fade(lighter(wall, 0.2), wall);
  // Darkens the first 26 units of the table top, just under the wall, which separates the two
  // surfaces.
  const edge = veil('#2a1c3a', 0.25, 0);
  // The height is 560 + 2 * 175 = 910. The group moves the drawing down by MORE, so the wall has
  // to start at -MORE and the wood has to reach 250 + 310 + 175 = 735 to fill the picture to both
  // edges.
  return picture(name, WIDE, 560 + 2 * MORE, [
    light.def,
    paint.def,
    edge.def,
    group(
      `translate(0 ${MORE})`,
      box(0, -MORE, WIDE, 250 + MORE, 0, { fill: paint.paint }),
      ...[70, 634].map((x) => box(x - 5, -MORE, 10, 250 + MORE, 0, { fill: wood, opacity: 0.5 })),
      ...[-100, 40].map((y) => box(0, y, WIDE, 8, 0, { fill: wood, opacity: 0.35 })),
      circle(352, 190, 200, { fill: light.paint, opacity: 0.9 }),
      box(0, 250, WIDE, 310 + MORE, 0, { fill: wood }),
      box(0, 250, WIDE, 26, 0, { fill: edge.paint }),
      ...[320, 400, 486, 584, 690].map((y) =>
        path(`M0 ${y} Q352 ${y + 12} 704 ${y}`, { fill: 'none', stroke: '#3a2418', strokeWidth: 3, opacity: 0.18 }),
      ),
      oval(352, 376, 236, 92, { fill: '#2a1c3a', opacity: 0.2 }),
      oval(352, 366, 236, 92, { fill: '#d8b074' }),
      oval(352, 366, 218, 82, { fill: '#e9cb94' }),
      oval(352, 366, 190, 70, {
        fill: 'none',
        stroke: '#b98a50',
        strokeWidth: 3,
        strokeDasharray: '14 9',
        opacity: 0.7,
      }),
    ),
  ]);
}

/**
 * Both exports call the builders while the module loads, so the constants and helpers they use
 * must be declared above this point. The numbers in the picture names are the same as the skins in
 * styles.ts.
 */
export const skies = { festivalAutumn: [autumn()], festivalWinter: [winter()] };
export const tableArt: Picture[] = [
  table('festival_table_1', '#f1ddb0', '#b98450'),
  table('festival_table_2', '#e9cfc8', '#9c6a54'),
];
