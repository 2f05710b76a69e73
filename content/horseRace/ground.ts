/*
 * Draws the racecourse as named pictures: three lengths of track, the objects set on it, two cloud
 * layers and an evening view. Small helpers return SVG strings, and `picture` joins them under a
 * name and a size. Flat things such as lanes, rails and grass go through `slanted`, which shears
 * them along the slope, while people, flags and bushes go through `upright`, which only lowers
 * them by the slope at their x. The order of the strings is the order of painting, so later ones
 * cover earlier ones.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { lamp, nightHouse, pavilion, redHouse } from '../art/scenes/houses';
import { cloud, pine } from '../art/scenes/land';

/** The track goes down to the right: 13 down for 48 across. */
const SLANT = 13 / 48;
/**
 * Over the full width a slanted line drops 960 * 13 / 48 = 260. The lanes, at 372 to 726 on the
 * left edge, therefore leave the right edge at 632 to 986, still inside the height. The rails and
 * the lane lines have the width written into their paths as 970 and 960, so they must follow a
 * change here.
 */
const [WIDTH, HEIGHT] = [960, 1180];
/** Slants a drawing that was made horizontally. */
const slanted = (...content: string[]): string => `<g transform="matrix(1 ${SLANT} 0 1 0 0)">${content.join('')}</g>`;
/** Places an upright object on the slanted ground. */
const upright = (x: number, y: number, ...content: string[]): string =>
  group(`translate(${x} ${y + x * SLANT})`, ...content);

/**
 * The same value is written out for the foreground of `raceScene`, so both must change together to
 * stay alike.
 */
export const grassColor = '#b7b35c';
/**
 * The light tone is laid half transparent over the plain one, and the dark tone marks the edges of
 * the track and its spots.
 */
const [SAND, SAND_LIGHT, SAND_DARK] = ['#e3b780', '#edc995', '#cf9c66'];
/** The four lanes lie between these two lines. */
const [TOP, BOTTOM] = [372, 726];
/**
 * (726 - 372) / 4 = 88.5, so the lines between lanes lie at 460.5, 549 and 637.5 before the slant.
 */
const LANE = (BOTTOM - TOP) / 4;

/**
 * A band across the whole picture, given by its upper and lower y, so `from` must be the smaller.
 * It runs 10 past both sides, which keeps its ends out of sight.
 */
const strip = (from: number, to: number, color: string, opacity = 1): string =>
  box(-10, from, WIDTH + 20, to - from, 0, { fill: color, opacity });

/**
 * Each post and bar is a wide brown stroke with a narrower cream one on top, which leaves a brown
 * outline. The posts stand 160 apart, and the last one at 840 is also 160 from the first post of a
 * piece put directly to the right (960 + 40). The slope is not added here, so the rail belongs
 * inside `slanted`.
 */
const rail = (y: number, height: number): string =>
  [40, 200, 360, 520, 680, 840]
    .map(
      (x) =>
        stroke(`M${x} ${y} V${y + height}`, '#a9805e', 9) + stroke(`M${x} ${y - 2} V${y + height - 6}`, '#fff6e0', 6),
    )
    .join('') +
  stroke(`M-10 ${y + 4} H970`, '#a9805e', 11) +
  stroke(`M-10 ${y + 2} H970`, '#fff6e0', 7);

/**
 * Three blades grow from each place, and the path returns to the root before each blade. The
 * places are level coordinates, because the callers put the result inside `slanted`.
 */
const tufts = (places: readonly (readonly [number, number])[], color: string): string =>
  places
    .map(([x, y]) => stroke(`M${x} ${y} q-3 -9 -8 -12 M${x} ${y} q0 -10 1 -17 M${x} ${y} q4 -8 10 -11`, color, 3.4))
    .join('');

/**
 * The users of this list take their index modulo 7, so its length must stay 7 or those numbers
 * must change too. They multiply by 3 or 5, which share no factor with 7, so neighbours differ and
 * all seven colours appear before one repeats.
 */
const crowdColors = ['#d9583c', '#3f86c4', '#f0b43c', '#fff3dc', '#58a04a', '#9a63c2', '#e58fa4'];
/** Spectators behind the rail. */
const crowd = (from: number, count: number, y: number): string =>
  Array.from({ length: count }, (_, i) => {
    // The added 0, 4 or 8 breaks the even spacing: the first four stand at 0, 35, 70 and 93 from
    // the start.
    const x = from + i * 31 + (i % 3) * 4;
    // Every second spectator stands 9 higher. This is still a level height, as `upright` adds the
    // slope afterwards.
    const top = y - (i % 2) * 9;
    return upright(
      x,
      top,
      path('M-13 26 C-13 6 -8 0 0 0 C8 0 13 6 13 26 Z', { fill: crowdColors[(i * 3) % 7] }),
      circle(0, -8, 10, { fill: '#f6d2ae' }),
      path('M-10.500 -8 C-11 -21 11 -21 10.500 -8 C5 -13 -5 -13 -10.500 -8 Z', {
        fill: i % 3 ? '#4a3a34' : crowdColors[(i + 4) % 7],
      }),
      i % 4 ? '' : stroke('M10 12 L18 -14', '#f6d2ae', 5),
    );
  }).join('');

/**
 * The origin is the foot of the pole, and y is the level height before the slope. A pennant at x
 * 600 and y 300 has its foot at 300 + 162.5 = 462.5.
 */
const pennant = (x: number, y: number, color: string): string =>
  upright(
    x,
    y,
    stroke('M0 0 V-128', '#8a5a33', 7),
    path('M3 -126 C30 -134 44 -116 70 -122 L58 -104 L72 -88 C46 -84 30 -100 3 -90 Z', { fill: color }),
    path('M3 -108 C30 -116 44 -98 64 -104', { fill: 'none', stroke: '#fff3dc', strokeWidth: 5, opacity: 0.7 }),
    circle(0, -130, 6, { fill: '#f0c04a' }),
  );

/**
 * Painted from back to front: wall, benches, spectators, roof and at last the posts, which must
 * come after the people to stand before them. Each higher bench lies 28 further up and is 4
 * narrower, moved in by 2 to stay centred.
 */
const stand = (x: number, y: number): string =>
  upright(
    x,
    y,
    path('M-150 40 L-140 -60 H140 L150 40 Z', { fill: '#a8694a' }),
    ...[0, 1, 2].map((row) => box(-142 + 2 * row, 10 - 28 * row, 284 - 4 * row, 9, 3, { fill: '#c98a5a' })),
    ...Array.from({ length: 24 }, (_, i) => {
      // Eight people sit in a row, and the step of 28 matches the benches, so both must change
      // together. For i = 9 the row is 1, and the place is -126 + 35 + 0 = -91 across and 2 - 28 =
      // -26 high. As 8 is not a multiple of 3, the small shifts differ from row to row.
      const [at, high] = [-126 + (i % 8) * 35 + (i % 3) * 4, 2 - 28 * Math.floor(i / 8)];
      return (
        circle(at, high - 10, 9, { fill: '#f6d2ae' }) +
        path(`M${at - 12} ${high + 10} q0 -12 12 -12 q12 0 12 12 Z`, { fill: crowdColors[(i * 5) % 7] })
      );
    }),
    path('M-172 -96 L-146 -128 H146 L172 -96 Q0 -82 -172 -96 Z', { fill: '#b9503c' }),
    path('M-172 -96 Q0 -82 172 -96 L168 -84 Q0 -70 -168 -84 Z', { fill: '#f0c04a' }),
    stroke('M-150 -90 V36 M150 -90 V36', '#7d4f2e', 9),
  );

/**
 * The scaling happens inside `upright`, around the foot of the bush. A larger size therefore grows
 * up from the same spot on the ground and does not move the bush.
 */
const bush = (x: number, y: number, size: number, color = '#7f9a48'): string =>
  upright(
    x,
    y,
    group(
      `scale(${size})`,
      oval(0, 4, 60, 14, { fill: '#6a5a3a', opacity: 0.28 }),
      path('M-56 2 C-66 -26 -40 -40 -28 -36 C-20 -60 20 -60 28 -36 C44 -42 64 -24 54 2 Z', { fill: color }),
      path('M-40 -20 C-36 -32 -24 -32 -22 -26 C-14 -46 12 -46 18 -32', {
        fill: 'none',
        stroke: '#e6d37c',
        strokeWidth: 6,
        opacity: 0.6,
        strokeLinecap: 'round',
      }),
    ),
  );

/**
 * The colour depends on the position in the list, orange for even and cream for odd, so inserting
 * a place swaps the colours of those after it.
 */
const flowers = (places: readonly (readonly [number, number])[]): string =>
  places
    .map(
      ([x, y], i) => circle(x, y, 6, { fill: i % 2 ? '#fff3dc' : '#f0a06a' }) + circle(x, y, 2.4, { fill: '#c5523f' }),
    )
    .join('');

/** Scenery along each part of the track: distant and near objects. */
const sights: readonly (readonly [far: string, near: string])[] = [
  [
    pennant(60, 300, '#d9583c') +
      stand(330, 240) +
      pennant(600, 300, '#3f86c4') +
      pine(760, 420, 0.7, '#6f8f4a', '#6a4d3c') +
      crowd(640, 8, 322),
    bush(220, 850, 1) +
      bush(700, 930, 1.3, '#8ba24a') +
      flowers([
        [120, 820],
        [150, 840],
        [520, 870],
        [560, 850],
        [880, 830],
      ]),
  ],
  [
    crowd(40, 11, 322) +
      pennant(420, 300, '#f0b43c') +
      pavilion(640, 390, 0.72, redHouse, 1) +
      lamp(830, 440, 0.55, 0.8) +
      pennant(900, 300, '#9a63c2'),
    bush(90, 900, 1.2) +
      bush(560, 860, 0.8, '#8ba24a') +
      flowers([
        [300, 830],
        [330, 850],
        [360, 826],
        [760, 860],
        [800, 880],
      ]),
  ],
  [
    pine(90, 250, 0.86, '#7c9a4c', '#6a4d3c') +
      pine(190, 300, 0.64, '#6f8f4a', '#6a4d3c', -1) +
      pennant(330, 300, '#58a04a') +
      crowd(430, 9, 322) +
      pavilion(840, 440, 0.66, nightHouse, 1),
    bush(360, 920, 1.25) +
      bush(850, 870, 0.9, '#8ba24a') +
      flowers([
        [60, 840],
        [90, 860],
        [620, 840],
        [650, 866],
        [690, 844],
      ]),
  ],
];

/**
 * The far objects are painted after the grass but before the track, so the upper rail crosses in
 * front of the crowd, and the near objects come last, over the lower rail. The grass starts at
 * -300 because the slant lowers the right edge by 260, which would otherwise leave the upper right
 * corner bare. The index sets the picture's name, so the order of `sights` matters.
 */
const piece = ([far, near]: readonly [string, string], i: number): Picture =>
  picture(`sm_bs_bg_${i + 1}`, WIDTH, HEIGHT, [
    slanted(
      strip(-300, HEIGHT, grassColor),
      strip(-300, 40, '#9aa254'),
      strip(40, 150, '#a6aa58'),
      strip(300, TOP - 8, '#c6bd66'),
      tufts(
        [
          [70, 200],
          [260, 130],
          [480, 210],
          [720, 150],
          [900, 220],
          [160, 30],
          [560, 60],
        ],
        '#8f9a48',
      ),
    ),
    far,
    slanted(
      strip(TOP - 14, TOP, SAND_DARK),
      strip(TOP, BOTTOM, SAND),
      ...[0, 1, 2, 3].map((lane) => strip(TOP + lane * LANE + 8, TOP + lane * LANE + LANE / 2, SAND_LIGHT, 0.55)),
      ...[1, 2, 3].map((lane) =>
        path(`M0 ${TOP + lane * LANE} H960`, {
          stroke: '#fff6e0',
          strokeWidth: 5,
          strokeDasharray: '60 60',
          opacity: 0.85,
        }),
      ),
      ...Array.from({ length: 26 }, (_, k) => {
        // Scatters the spots by fixed arithmetic, so a piece looks the same each time, and `i`
        // shifts them from piece to piece. For k = 6 and i = 0 this gives x = 1038 % 940 = 98 and
        // y = 388 + 582 % 330 = 640. The remainder keeps y between 388 and 717, inside the lanes.
        const [x, y] = [(k * 173 + i * 60) % 940, TOP + 16 + ((k * 97 + i * 31) % 330)];
        return oval(x + 10, y, 10 + (k % 3) * 5, 3.6, { fill: SAND_DARK, opacity: 0.5 });
      }),
      strip(BOTTOM, BOTTOM + 16, SAND_DARK),
      strip(BOTTOM + 16, BOTTOM + 60, '#c6bd66'),
      rail(TOP - 44, 44),
      rail(BOTTOM + 26, 50),
      tufts(
        [
          [80, 900],
          [250, 1000],
          [430, 860],
          [640, 980],
          [830, 900],
          [930, 1040],
        ],
        '#93994a',
      ),
    ),
    near,
  ]);

/** A pile of hay with cards. Passing riders draw cards there. */
const hay: Picture = picture('race_hay', 120, 130, [
  oval(60, 116, 52, 11, { fill: '#6a4a3a', opacity: 0.3 }),
  path('M12 112 C8 70 26 48 60 46 C94 48 112 70 108 112 Q60 124 12 112 Z', {
    fill: '#e9bd52',
    stroke: '#8a5f2e',
    strokeWidth: 4,
    strokeLinejoin: 'round',
  }),
  stroke(
    'M24 104 C24 80 34 66 46 60 M48 112 C46 88 54 70 62 62 M78 112 C82 88 78 74 74 64 M98 104 C98 86 90 72 84 66',
    '#c9922f',
    4,
  ),
  stroke('M14 86 Q60 100 106 86', '#c5523f', 7),
  ...[-22, 0, 22].map((turn) =>
    group(
      `translate(60 56) rotate(${turn})`,
      box(-16, -52, 32, 46, 6, { fill: '#fffaf0', stroke: '#8a5f2e', strokeWidth: 3.4 }),
      path('M0 -40 l8 11 l-8 11 l-8 -11 Z', { fill: turn ? '#3f86c4' : '#d9583c' }),
    ),
  ),
]);

/** The finish: a chequered line across the lanes, under a gate. */
const finish = (): Picture => {
  const [width, height] = [420, 620];
  // The corner of the squares before the transform. It lands at about 91, 166, next to the foot of
  // the left post at 92, 168.
  const [x, y] = [60, 150];
  // 48 squares make 16 rows of 3. With 22.2 to a row they reach 355.2 down, about the 354 of the
  // four lanes.
  const squares = Array.from({ length: 48 }, (_, i) => {
    // Neighbours differ by one in row + column, which alternates the colours. Square 7 is in row
    // 2, column 1, and the sum 3 is odd, so it is dark.
    const [row, column] = [Math.floor(i / 3), i % 3];
    return box(x + column * 22, y + row * 22.2, 22, 22.2, 0, { fill: (row + column) % 2 ? '#3a332a' : '#fffaf0' });
  });
  // Besides the usual slope, the matrix moves each point left by 0.26 of its y. The line thus
  // leans about 92 to the left on its way down, close to the lean of `startLine`.
  return picture('race_finish', width, height, [
    `<g transform="matrix(1 ${SLANT} -0.26 1 70 0)">${squares.join('')}</g>`,
    stroke(`M92 168 V14`, '#8a5a33', 15),
    stroke(`M92 168 V14`, '#c98a5a', 7),
    path('M88 16 L300 74 L300 128 L88 70 Z', {
      fill: '#c5523f',
      stroke: '#7d352a',
      strokeWidth: 5,
      strokeLinejoin: 'round',
    }),
    path('M94 26 L294 80 L294 88 L94 34 Z', { fill: '#f0c04a' }),
    `<g transform="matrix(1 ${SLANT} 0 1 194 ${76 + 10})"><text x="0" y="14" font-family="Brush" font-size="44" text-anchor="middle" fill="#fff4d2">终点</text></g>`,
    stroke('M298 226 V72', '#8a5a33', 15),
    stroke('M298 226 V72', '#c98a5a', 7),
  ]);
};

/** The white start line. */
const startLine: Picture = picture('race_start', 150, 440, [
  path('M112 30 L130 35 L36 400 L18 395 Z', { fill: '#fffaf0', opacity: 0.95 }),
]);

/**
 * Two pale clouds on a transparent picture of fixed size. Only the clouds follow `size`, the
 * second at 0.7 of it.
 */
const shadow = (name: string, size: number): Picture =>
  picture(name, 960, 480, [
    `<g opacity="0.5">${cloud(300, 160, size, 0.5, '#ffffff', '#fff3dc')}${cloud(720, 330, size * 0.7, 0.4, '#ffffff', '#fff3dc')}</g>`,
  ]);

/**
 * `map` passes the index to `piece`, so the three pieces are named 1 to 3 in the order of
 * `sights`.
 */
export const raceGround: Picture[] = [
  ...sights.map(piece),
  hay,
  finish(),
  startLine,
  shadow('race_cloud_1', 1.5),
  shadow('race_cloud_2', 1.15),
];

/**
 * The picture needs both halves of this: `def` among its contents and `paint` as the fill that
 * uses it. The hills after it all reach down to the lower edge, so each nearer one covers the last
 * without a gap.
 */
const dusk = fade('#7d6aa8', '#e08a7a', '#f8c886', '#fbe3ae');
/** The racecourse in evening light, behind the windows. */
export const raceScene: Picture = picture('race_scene', 960, 1700, [
  dusk.def,
  box(0, 0, 960, 1700, 0, { fill: dusk.paint }),
  circle(690, 560, 92, { fill: '#fff3c4', opacity: 0.9 }),
  circle(690, 560, 150, { fill: '#fff3c4', opacity: 0.25 }),
  cloud(220, 300, 1.3, 0.7, '#f8c9b0', '#f3b59c'),
  cloud(760, 400, 0.9, 0.6, '#f8c9b0', '#f3b59c'),
  path('M0 800 C160 650 260 640 420 730 C560 620 720 610 960 760 V1700 H0 Z', { fill: '#9b78a0' }),
  path('M0 860 C220 760 420 770 600 830 C760 780 880 790 960 820 V1700 H0 Z', { fill: '#a8846a' }),
  path('M0 900 C300 840 640 850 960 900 V1700 H0 Z', { fill: '#a9a556' }),
  pavilion(480, 930, 1.5, redHouse, 2),
  ...[60, 210, 750, 900].map((x, i) =>
    group(
      `translate(${x} 960)`,
      stroke('M0 0 V-190', '#8a5a33', 9),
      path('M4 -188 C36 -198 54 -176 88 -184 L74 -160 L90 -140 C58 -134 38 -154 4 -142 Z', {
        fill: ['#d9583c', '#9a63c2', '#58a04a', '#3f86c4'][i],
      }),
      circle(0, -192, 8, { fill: '#f0c04a' }),
    ),
  ),
  path('M0 980 C300 930 660 930 960 980 V1170 C660 1080 300 1080 0 1170 Z', { fill: SAND }),
  path('M0 1040 C300 984 660 984 960 1040 M0 1100 C300 1030 660 1030 960 1100', {
    fill: 'none',
    stroke: '#fff6e0',
    strokeWidth: 6,
    strokeDasharray: '50 40',
  }),
  stroke('M-10 966 C300 916 660 916 970 966', '#fff6e0', 10),
  stroke('M-10 1178 C300 1088 660 1088 970 1178', '#fff6e0', 14),
  path('M0 1190 C300 1100 660 1100 960 1190 V1700 H0 Z', { fill: '#b7b35c' }),
  ...[90, 330, 640, 880].map((x, i) =>
    group(
      `translate(${x} ${1290 + (i % 2) * 60})`,
      path('M-50 0 C-60 -30 -30 -44 -20 -36 C-10 -56 24 -52 28 -34 C46 -40 60 -20 50 0 Z', { fill: '#93994a' }),
    ),
  ),
]);
