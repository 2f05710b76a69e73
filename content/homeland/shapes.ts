/*
 * Builds the houses, plants, small objects and workshops of the homeland as strings of SVG, each
 * around its own origin on the ground. Two ways of drawing are mixed: solids from './iso', placed
 * in tiles with heights in px, and front-view paths in plain px, where up is negative y. Nothing
 * sorts the parts by depth, so the order in which the strings are joined decides what hides what:
 * far and low parts have to come before near and high ones. Larger objects reuse smaller ones, as
 * the sawmill and the loom do with `house`. No state is kept between calls.
 */
import { blossom, boulder, pine } from '../art/scenes/land';
import { darker, INK, lighter, line, mix, round, shine, solid } from '../rigs/ink';
import { around, at, block, flat, onLeft, onRight, post, roof, type Sides, shadow, spot, stand, walls } from './iso';

const [WALL, WOOD, STONE, RED, GOLD, PAPER] = ['#fbeed2', '#a9714a', '#cfc8b4', '#b5523f', '#f2c75c', '#ffe9a8'];
const WATER = '#86cfd8';

// ---- houses

/** A house on a low base, with a door and lit windows. */
export const house = (half: number, tall: number, tiles: string, storeys = 1, other = half): string => {
  const step: Sides = around(half, other);
  // The walls stand 0.32 tiles inside the base, so `half` and `other` must both be larger than
  // that.
  const inside: Sides = around(half - 0.32, other - 0.32);
  const parts = [shadow(step), block(step, 0, 7, STONE), walls(inside, 7, 7 + tall, WALL)];
  const [wide, deep] = [2 * (half - 0.32), 2 * (other - 0.32)];
  // Door and windows are placed from the left end of the wall. With `half` = 1.1 the wall is 1.56
  // wide: the door covers 0.54 to 1.02, the windows 0.16 to 0.44 and 1.12 to 1.40. Below a `half`
  // of about 0.95 the windows would run into the door.
  parts.push(
    onLeft(inside, wide / 2 - 0.24, 0.48, 7, 7 + tall * 0.72, WOOD),
    onLeft(inside, 0.16, wide * 0.18, 7 + tall * 0.34, 7 + tall * 0.72, PAPER),
    onLeft(inside, wide * 0.82 - 0.16, wide * 0.18, 7 + tall * 0.34, 7 + tall * 0.72, PAPER),
    onRight(inside, deep * 0.18, deep * 0.24, 7 + tall * 0.34, 7 + tall * 0.72, mix(PAPER, '#d9935a', 0.25)),
    onRight(inside, deep * 0.58, deep * 0.24, 7 + tall * 0.34, 7 + tall * 0.72, mix(PAPER, '#d9935a', 0.25)),
  );
  // The roof juts out 0.44 tiles beyond the walls and starts 3 px below their top. It has to come
  // after them, since it hides their open upper edge.
  parts.push(roof(around(half + 0.12, other + 0.12), 4 + tall, 20 + half * 13, tiles));
  // Any number above 1 adds exactly one upper floor.
  if (storeys > 1) {
    // The upper walls begin inside the lower roof and are painted over it. With `half` = 1.1 and
    // `tall` = 30 they start at 49.7, while that roof runs from 34 up to 68.3.
    const low = 12 + tall + half * 7;
    const upper = around(half * 0.52, other * 0.52);
    parts.push(
      walls(upper, low, low + tall * 0.7, WALL),
      onLeft(upper, half * 0.2, half * 0.64, low + tall * 0.18, low + tall * 0.5, PAPER),
      onRight(upper, half * 0.2, half * 0.64, low + tall * 0.18, low + tall * 0.5, mix(PAPER, '#d9935a', 0.25)),
      roof(around(half * 0.74, other * 0.74), low + tall * 0.62, 18 + half * 12, tiles),
    );
  }
  return parts.join('');
};

/** Four posts with a roof. */
export const pavilion = (half: number, tiles: string, storeys = 1): string => {
  const inner = half - 0.28;
  const tall = 30 + half * 8;
  // Only the back, right and left posts are here. The front one is added after the table in the
  // middle, because it stands before it.
  const posts = [
    post(-inner, -inner, 8, 8 + tall, RED),
    post(inner, -inner, 8, 8 + tall, RED),
    post(-inner, inner, 8, 8 + tall, RED),
  ];
  // The posts reach 8 + `tall`, 4 px higher than the level where the roof starts, so that no gap
  // shows between them.
  const top = 4 + tall;
  return [
    shadow(around(half)),
    block(around(half), 0, 8, STONE),
    ...posts,
    block(around(inner * 0.34), 8, 20, WOOD, 1.8),
    post(inner, inner, 8, 8 + tall, RED),
    roof(around(half + 0.16), top, 22 + half * 14, tiles),
    ...(storeys > 1
      ? [
          block(around(half * 0.4), top + 18 + half * 6, top + 34 + half * 6, RED, 1.8),
          roof(around(half * 0.66), top + 30 + half * 6, 16 + half * 10, tiles),
        ]
      : []),
  ].join('');
};

/** Several floors, each smaller than the one below. */
export const tower = (half: number, storeys: number, tiles: string): string => {
  const parts = [shadow(around(half)), block(around(half), 0, 8, STONE)];
  let low = 8;
  for (let i = 0; i < storeys; i++) {
    // Each floor loses 15% of the width of the lowest one, not of the floor below. With `half` =
    // 1.3 the floors measure 1, 0.85 and 0.7. At the eighth floor the factor would be negative, so
    // seven is the limit.
    const wide = (half - 0.3) * (1 - i * 0.15);
    const inside = around(wide);
    // Only the ground floor has a wooden door instead of a lit window, and only the last roof is
    // steep. Openings start at 0.7 and are 0.6 wide on a wall of 2, which centres them.
    parts.push(
      walls(inside, low, low + 26, WALL),
      onLeft(inside, wide * 0.7, wide * 0.6, low + 4, low + 19, i ? PAPER : WOOD),
      onRight(inside, wide * 0.7, wide * 0.6, low + 6, low + 19, PAPER),
      roof(around(wide + 0.34), low + 22, i === storeys - 1 ? 36 : 19, tiles),
    );
    // The next floor starts 34 px higher, but the roof between them peaks at 22 + 19 = 41 px. The
    // new walls cover those last 7 px.
    low += 34;
  }
  return parts.join('');
};

// ---- plants, in front view

export const tree = (size: number, leaf: string, flip = 1): string =>
  spot(46 * size) + blossom(0, 3, size * 0.62, leaf, flip);
export const fir = (size: number, leaf: string, flip = 1): string =>
  spot(42 * size) + pine(0, 3, size * 0.62, leaf, undefined, flip);

export const bamboo = (size: number): string => {
  // Each row holds the x of the foot, the height and how far the tip leans to the right, in px
  // before scaling.
  const canes = [
    [-16, 84, -4],
    [-4, 108, 2],
    [9, 92, 5],
    [19, 66, 9],
  ];
  // `side` is 1 or -1 and mirrors the leaf, which grows away from the point x, y.
  const leaf = (x: number, y: number, side: number, color: string) =>
    solid(`M${x} ${y} q${side * 12} -10 ${side * 27} -1 q${side * -13} 8 ${side * -27} 1 Z`, color, '', 1.6);
  // The shadow takes `size` itself, as it lies outside the group that `stand` scales.
  return (
    spot(30 * size) +
    stand(
      0,
      0,
      0,
      size,
      ...canes.map(([x, high, lean], i) => {
        const color = i % 2 ? '#6fae5e' : '#8cc26f';
        // The same curve is drawn twice, first wide in ink and then narrower in colour, which
        // leaves an outline of 1.75 px on both sides. Posts, ropes of ribbon and rails elsewhere
        // use the same trick.
        const cane =
          line(`M${x} 2 Q${x + lean * 0.3} ${-high / 2} ${x + lean} ${-high}`, INK, 9) +
          line(`M${x} 2 Q${x + lean * 0.3} ${-high / 2} ${x + lean} ${-high}`, color, 5.5);
        // Leaves follow the straight line from foot to tip, not the bent cane. The two differ by
        // at most a tenth of the lean, under 1 px here.
        return (
          cane +
          [0.45, 0.65, 0.85, 1]
            .map((share, j) => leaf(x + lean * share, -high * share, j % 2 ? 1 : -1, j % 2 ? '#9bcf78' : '#74b562'))
            .join('')
        );
      }),
    )
  );
};

/**
 * Five petals, 72 degrees apart, sit on a slightly flattened ring. The golden middle comes last to
 * cover their inner ends.
 */
const bloom = (x: number, y: number, r: number, color: string): string =>
  [0, 72, 144, 216, 288]
    .map((turn) => {
      const angle = (turn * Math.PI) / 180;
      return solid(
        round(x + Math.cos(angle) * r * 0.62, y + Math.sin(angle) * r * 0.5, r * 0.5, r * 0.42),
        color,
        '',
        1.3,
      );
    })
    .join('') + solid(round(x, y, r * 0.32, r * 0.28), GOLD, '', 1);

/** A bed of flowers with a low edge. */
export const bed = (half: number, ...colors: string[]): string => {
  const spots: string[] = [];
  // A bed has `count` * `count` flowers and at least 4. A `half` of 1 gives 9, a `half` of 0.5
  // gives 4.
  const count = Math.max(2, Math.round(half * 3));
  for (let i = 0; i < count; i++)
    for (let j = 0; j < count; j++) {
      // Puts each flower in the middle of its cell, keeping clear of the edge. With `half` = 1 and
      // three per row the places are -0.57, 0 and 0.57.
      const [a, b] = [(i + 0.5) / count, (j + 0.5) / count].map((share) => (share * 2 - 1) * (half - 0.14));
      // `at` returns a string such as "x y", which is split back into numbers so that stem and
      // flower can be moved in px.
      const [x, y] = at(a, b, 10).split(' ').map(Number);
      // At least one colour is needed, because the index is a remainder of their number. With two
      // colours i * 2 drops out and stripes appear; with three, each row is shifted.
      spots.push(
        line(`M${x} ${y + 6} V${y}`, '#5f9f55', 2.4),
        bloom(x, y - 3, 6.5, colors[(i * 2 + j) % colors.length]),
      );
    }
  // The flowers were made above but are joined last, so the soil at 6 px covers nothing of them.
  return [
    shadow(around(half), 0.2),
    block(around(half - 0.04), 0, 6, '#b98a5e', 1.8),
    flat(
      [
        [-half + 0.14, -half + 0.14, 6],
        [half - 0.14, -half + 0.14, 6],
        [half - 0.14, half - 0.14, 6],
        [-half + 0.14, half - 0.14, 6],
      ],
      '#6b9a52',
    ),
    ...spots,
  ].join('');
};

/** A shrub in a pot. */
export const pot = (leaf: string, flower: string): string =>
  spot(20) +
  solid('M-15 -16 H15 L11 4 Q0 9 -11 4 Z', '#5f93a8', shine('M-11 -14 L-8 3 L-4 4 L-6 -14 Z')) +
  solid(round(0, -36, 23, 21), leaf) +
  [
    [-10, -42],
    [8, -46],
    [12, -30],
    [-6, -27],
  ]
    .map(([x, y]) => bloom(x, y, 6, flower))
    .join('');

// ---- small objects

export const lantern = (color = '#e8694f'): string =>
  spot(15) +
  line('M0 2 V-62 H17', INK, 8) +
  line('M0 2 V-62 H17', WOOD, 4.5) +
  solid(round(17, -42, 12, 14), color, shine('M10 -52 Q6 -42 10 -32 L14 -32 Q10 -42 14 -52 Z')) +
  line('M17 -28 V-18', GOLD, 3) +
  solid('M10 -57 H24 V-53 H10 Z M11 -31 H23 V-27 H11 Z', GOLD, '', 1.4);

/**
 * The parts are stacked from the ground up, each starting where the last one ends: 7, 26, then 44.
 * The roof starts at 42 to overlap the lit box.
 */
export const stoneLamp = (): string =>
  spot(20) +
  block(around(0.34), 0, 7, STONE, 1.8) +
  block(around(0.14), 7, 26, STONE, 1.8) +
  block(around(0.27), 26, 44, '#ffdf8a', 1.8) +
  roof(around(0.44), 42, 17, '#9d9a8c');

export const rocks = (color: string): string =>
  spot(42) + boulder(-14, 4, 52, 62, color) + boulder(20, 8, 42, 34, lighter(color, 0.12));

export const table = (): string => {
  const seat = (a: number, b: number) => block([a - 0.15, b - 0.15, a + 0.15, b + 0.15], 0, 11, STONE, 1.6);
  // Two seats lie behind the table and two in front, so they are painted before and after it. The
  // leg comes before the top, which hides its upper end.
  return [
    shadow(around(0.5), 0.2),
    seat(-0.62, 0),
    seat(0, -0.62),
    block(around(0.13), 0, 18, STONE, 1.6),
    block(around(0.42), 18, 23, lighter(STONE, 0.2), 1.8),
    solid(round(-6, -29, 6, 4.5), '#5f93a8', '', 1.4),
    solid(round(8, -28, 3.6, 2.8), '#fff', '', 1.2),
    seat(0.62, 0.1),
    seat(0.1, 0.62),
  ].join('');
};

/**
 * The ropes run from the beam at 74 px down to 17, inside the seat that spans 14 to 18. The seat
 * is painted last and covers their ends.
 */
export const swing = (): string =>
  [
    spot(44),
    post(-0.8, 0, 0, 74, RED, 6),
    post(0.8, 0, 0, 74, RED, 6),
    line(`M${at(-0.95, 0, 74)} L${at(0.95, 0, 74)}`, INK, 10),
    line(`M${at(-0.95, 0, 74)} L${at(0.95, 0, 74)}`, RED, 6.5),
    line(`M${at(-0.3, 0, 74)} L${at(-0.3, 0.1, 17)} M${at(0.3, 0, 74)} L${at(0.3, 0.1, 17)}`, '#f6e2b5', 2.6),
    block([-0.42, -0.06, 0.42, 0.24], 14, 18, WOOD, 1.8),
  ].join('');

/**
 * The crossed legs come first, so the body hides their upper ends at -30.
 */
export const drum = (): string =>
  [
    spot(34),
    line('M-24 2 L18 -30 M24 2 L-18 -30', INK, 9),
    line('M-24 2 L18 -30 M24 2 L-18 -30', WOOD, 5.5),
    solid(
      'M-24 -58 Q-36 -40 -24 -22 H24 Q36 -40 24 -58 Z',
      RED,
      shine('M-18 -56 Q-28 -40 -18 -24 H-10 Q-18 -40 -10 -56 Z', 0.2),
    ),
    solid(round(0, -58, 24, 10), '#fff2d2'),
    solid(round(0, -58, 9, 4), GOLD, '', 1.4),
  ].join('');

/** A bronze crane on a stone. */
export const bronzeCrane = (): string =>
  [
    spot(22),
    block(around(0.32), 0, 9, STONE, 1.8),
    line('M-2 -10 V-40 M6 -10 V-40', INK, 5),
    line('M-2 -10 V-40 M6 -10 V-40', '#d9a441', 2.4),
    solid(
      'M-22 -42 Q-14 -66 14 -56 Q22 -74 12 -88 Q22 -92 32 -84 Q24 -84 22 -80 Q28 -62 16 -44 Q0 -32 -22 -42 Z',
      '#edbf59',
    ),
    line('M-14 -46 Q0 -42 12 -52', darker('#edbf59'), 2.4),
  ].join('');

// ---- water

export const pond = (half: number, ...on: string[]): string =>
  [
    solid(round(0, 0, half * 42, half * 21), '#d8cfb6', '', 2),
    solid(round(0, 1, half * 36, half * 17), WATER, '', 1.4),
    line(`M${-half * 20} ${-half * 5} q8 -4 16 0 M${half * 4} ${half * 6} q9 -4 18 0`, '#fff', 2.4, { opacity: 0.7 }),
    ...on,
  ].join('');

/**
 * x and y are px from the origin of whatever holds it, so the result can be passed to `pond` as
 * one of its extra drawings.
 */
export const lotus = (x: number, y: number, size: number, color = '#f6a9bd'): string =>
  `<g transform="translate(${x} ${y}) scale(${size})">${[
    solid(round(-14, 4, 17, 7), '#6fb36a', '', 1.6),
    solid(round(15, 7, 15, 6), '#84c079', '', 1.6),
    solid('M-12 -4 Q-14 -16 -4 -14 Q0 -26 4 -14 Q14 -16 12 -4 Q0 3 -12 -4 Z', color, '', 1.8),
    line('M-4 -14 Q-6 -6 0 -2 Q6 -6 4 -14', darker(color, 0.2), 1.6),
  ].join('')}</g>`;

/**
 * Middle points of the curves only pull the line towards them. That is why the hull can use a
 * height of -8, and why the canopy, pulled towards 64, rises to only about 8 / 4 + 64 / 2 + 12 / 4
 * = 37 px.
 */
export const boat = (): string =>
  [
    flat(
      [
        [-1, 0.5, 0],
        [0.9, 0.5, 0],
        [1.3, 0.2, 0],
        [0.7, -0.3, 0],
      ],
      '#24506a',
      0.18,
    ),
    solid(
      `M${at(-1.3, 0, 17)} Q${at(-0.7, 0.75, -8)} ${at(0.2, 0.55, 0)} Q${at(1, 0.4, 2)} ${at(1.35, 0, 17)} Q${at(0.4, -0.4, 6)} ${at(-1.3, 0, 17)} Z`,
      WOOD,
    ),
    solid(
      `M${at(-0.55, 0.32, 8)} Q${at(-0.6, 0, 64)} ${at(-0.5, -0.3, 12)} L${at(0.5, -0.3, 12)} Q${at(0.5, 0, 66)} ${at(0.55, 0.32, 8)} Z`,
      '#d9b878',
    ),
    line(
      `M${at(-0.2, 0.34, 9)} Q${at(-0.25, 0.1, 50)} ${at(-0.15, -0.25, 32)} M${at(0.18, 0.34, 9)} Q${at(0.15, 0.1, 50)} ${at(0.2, -0.25, 32)}`,
      darker('#d9b878'),
      2,
    ),
  ].join('');

export const bridge = (): string => {
  // The curve climbs half as far as its middle point: with a lift of 4 the way peaks at 4 + 31 =
  // 35 px.
  const arch = (b: number, lift: number) => `M${at(-1.5, b, lift)} Q${at(0, b, lift + 62)} ${at(1.5, b, lift)}`;
  // Runs along the far edge and back along the near one. The 66 is the lift of 4 plus the 62 in
  // `arch`, so the two must change together or the edges would no longer match.
  const way = `${arch(-0.42, 4)} L${at(1.5, 0.42, 4)} Q${at(0, 0.42, 66)} ${at(-1.5, 0.42, 4)} Z`;
  const rails = (b: number) =>
    [-1.1, -0.55, 0, 0.55, 1.1].map((a) => post(a, b, 33 - a * a * 22, 50 - a * a * 22, RED, 3.6)).join('') +
    line(arch(b, 20), INK, 7) +
    line(arch(b, 20), RED, 4);
  // The far rail has to come before the way and the near rail after it, so that the way passes
  // between them.
  return [
    flat(
      [
        [-1.4, 0.6, 0],
        [1.4, 0.6, 0],
        [1.5, 0, 0],
        [-1.5, 0, 0],
      ],
      '#24506a',
      0.2,
    ),
    rails(-0.42),
    solid(way, '#e2b783'),
    rails(0.42),
  ].join('');
};

/**
 * The wheel is a circle seen at an angle. Each bar is turned first and then squeezed to 0.62, so
 * its ends stay on the oval rim: 40 * 0.62 is about 25. The other order would tilt squeezed bars
 * out of the rim. Six bars through the centre make twelve spokes.
 */
export const wheel = (): string =>
  [
    shadow(around(0.9), 0.2),
    walls([-0.9, -0.9, 0.2, 0.9], 0, 34, WALL),
    roof([-1.05, -1.05, 0.35, 1.05], 31, 26, '#5a7f8e'),
    ...[0, 30, 60, 90, 120, 150].map(
      (turn) =>
        `<g transform="translate(40 -20) scale(0.62 1) rotate(${turn})">${line('M0 -40 V40', INK, 8) + line('M0 -40 V40', WOOD, 4.5)}</g>`,
    ),
    line(round(40, -20, 25, 41), INK, 9),
    line(round(40, -20, 25, 41), '#c08a5a', 5.5),
    solid(round(40, -20, 5, 6), GOLD, '', 1.6),
  ].join('');

// ---- buildings that every home has

/** The wishing tree: old, in blossom and with red ribbons. */
export const wishTree = (): string =>
  [
    shadow(around(1.9)),
    block(around(1.9), 0, 9, STONE),
    flat(
      [
        [-1.7, -1.7, 9],
        [1.7, -1.7, 9],
        [1.7, 1.7, 9],
        [-1.7, 1.7, 9],
      ],
      '#8fbf72',
    ),
    `<g transform="translate(0 -6)">${solid('M-22 6 C-10 -8 -16 -46 -30 -70 L-16 -78 C-8 -64 -2 -62 0 -86 H14 C12 -62 22 -62 34 -80 L46 -70 C26 -48 18 -10 30 6 Q4 14 -22 6 Z', '#8a5d47')}${[
      [-58, -92, 46, 36],
      [52, -96, 48, 36],
      [-6, -96, 54, 36],
      [-34, -130, 48, 38],
      [30, -134, 50, 38],
      [0, -160, 42, 32],
    ]
      .map(([x, y, rx, ry], i) =>
        solid(
          round(x, y, rx, ry),
          i % 2 ? '#f7b9c4' : '#f19db0',
          shine(round(x - rx * 0.2, y - ry * 0.36, rx * 0.6, ry * 0.42), 0.28),
        ),
      )
      .join('')}${[
      [-64, -64],
      [-30, -72],
      [24, -70],
      [60, -68],
    ]
      .map(([x, y]) => line(`M${x} ${y - 6} q5 14 -1 30`, INK, 7) + line(`M${x} ${y - 6} q5 14 -1 30`, '#e0503f', 4.5))
      .join('')}</g>`,
  ].join('');

/** The stone statue of a sage on a high base. */
export const statue = (): string =>
  [
    shadow(around(1.4)),
    block(around(1.4), 0, 8, STONE),
    block(around(1), 8, 22, lighter(STONE, 0.15)),
    block(around(0.66), 22, 36, STONE),
    `<g transform="translate(0 -34)">${[
      solid('M-32 4 Q-34 -36 -17 -52 Q0 -60 17 -52 Q34 -36 32 4 Q0 14 -32 4 Z', '#dcd8c9'),
      line('M-14 -48 Q2 -20 20 -8 M14 -48 Q2 -28 -16 -6', '#a9a594', 3),
      solid(round(0, -68, 16, 18), '#ece8da'),
      solid('M-17 -72 Q-14 -92 0 -92 Q14 -92 17 -72 Q0 -82 -17 -72 Z', '#b9b5a4'),
      solid(round(0, -94, 7, 7), '#b9b5a4'),
      solid('M-9 -58 Q0 -28 9 -58 Q0 -52 -9 -58 Z', '#f8f5ea', '', 1.8),
      line('M-8 -70 h5 M3 -70 h5', '#7a7668', 2.6),
      line('M34 2 L40 -96', INK, 8),
      line('M34 2 L40 -96', '#c6a25a', 4.5),
      solid(round(40, -100, 9, 9), '#8fd6c8'),
    ].join('')}</g>`,
    solid(round(-26, -2, 9, 6), GOLD, '', 1.8),
    line('M-30 -10 V-20 M-26 -10 V-23 M-22 -10 V-19', '#e0503f', 2.4),
  ].join('');

/** A roofed board with slips of paper. */
export const noticeBoard = (): string =>
  [
    shadow([-0.9, -0.4, 0.9, 0.4], 0.25),
    post(-0.8, 0, 0, 62, WOOD, 7),
    post(0.8, 0, 0, 62, WOOD, 7),
    solid(`M${at(-0.8, 0.06, 18)} L${at(0.8, 0.06, 18)} L${at(0.8, 0.06, 58)} L${at(-0.8, 0.06, 58)} Z`, '#c99663'),
    ...[
      [-0.56, 28, '#fff6dc'],
      [-0.08, 36, '#ffe3e0'],
      [0.34, 26, '#e6f4ff'],
    ].map(([a, z, fill]) =>
      solid(
        `M${at(Number(a), 0.1, Number(z))} L${at(Number(a) + 0.34, 0.1, Number(z))} L${at(Number(a) + 0.34, 0.1, Number(z) + 18)} L${at(Number(a), 0.1, Number(z) + 18)} Z`,
        String(fill),
        '',
        1.4,
      ),
    ),
    roof([-1.1, -0.36, 1.1, 0.36], 58, 18, '#3e8e7e'),
  ].join('');

// ---- production buildings

export const sawmill = (): string =>
  [
    house(1.1, 30, '#8a6b4d'),
    stand(
      0.5,
      1.25,
      0,
      0.86,
      ...[0, 1, 2].map(
        (i) =>
          solid(`M${-30 + i * 4} ${-i * 9} l34 16 v9 l-34 -16 Z`, '#b07a50', '', 1.8) +
          solid(round(6 + i * 4, 20 - i * 9, 6, 6.5), '#ecc794', '', 1.8),
      ),
    ),
  ].join('');

/**
 * Boulders at the back come first, then the cut blocks, the upper one starting at 16 px where the
 * lower one ends, and last the tool in front.
 */
export const quarry = (): string =>
  [
    shadow(around(1.4)),
    stand(-0.5, -0.6, 0, 1.25, boulder(0, 0, 76, 74, '#b6b0a4')),
    stand(0.9, -0.5, 0, 1, boulder(0, 4, 54, 48, '#c6c1b4')),
    block([-0.4, 0.2, 0.6, 1], 0, 16, '#d6d1c4'),
    block([-0.1, 0.4, 0.5, 0.9], 16, 29, '#c9c3b4'),
    stand(
      1,
      0.7,
      0,
      1,
      line('M-16 2 L14 -40', INK, 8) + line('M-16 2 L14 -40', WOOD, 4.6),
      solid('M-6 -42 Q14 -54 34 -32 Q16 -42 -2 -34 Z', '#8d99a4'),
    ),
  ].join('');

/**
 * Apart from the base, all is drawn in px from the centre of the ground. The dark opening must
 * follow the body, and the flame must follow the opening.
 */
export const kiln = (): string =>
  [
    shadow(around(1.3)),
    block(around(1.3), 0, 7, STONE),
    solid(
      'M-46 -4 Q-48 -66 -16 -78 H16 Q48 -66 46 -4 Q0 16 -46 -4 Z',
      '#c4785a',
      shine('M-38 -10 Q-38 -56 -14 -70 L-6 -70 Q-28 -50 -26 -4 Z', 0.2),
    ),
    solid('M-13 -76 V-98 H13 V-76 Q0 -70 -13 -76 Z', '#a55f48'),
    solid('M-18 4 V-22 Q0 -42 18 -22 V4 Q0 10 -18 4 Z', '#4a2d2a'),
    solid('M-10 3 Q-14 -10 -2 -22 Q-2 -12 4 -16 Q14 -6 8 4 Q0 7 -10 3 Z', '#ffb04a', '', 1.6),
    line('M0 -102 C-14 -114 12 -122 -2 -138', '#fff', 9, { opacity: 0.55 }),
    solid(round(54, -8, 11, 13), '#5f93a8', '', 1.8),
    solid(round(66, 2, 9, 10), '#e8d9b4', '', 1.8),
  ].join('');

/**
 * Places inside `stand` add up: a post at -0.4 in a group at -1, 1.3 ends up at -1.4, 1.3, in
 * front of the base, which ends at 1.15. This works in tiles because the group's scale is 1.
 */
export const loom = (): string =>
  [
    house(1.15, 28, '#6f6aa8'),
    stand(
      -1,
      1.3,
      0,
      1,
      post(-0.4, 0, 0, 40, WOOD, 5),
      post(0.7, 0, 0, 40, WOOD, 5),
      solid(
        `M${at(-0.4, 0, 40)} L${at(0.7, 0, 40)} Q${at(0.6, 0, 18)} ${at(0.7, 0, 6)} L${at(-0.4, 0, 6)} Q${at(-0.3, 0, 22)} ${at(-0.4, 0, 40)} Z`,
        '#f2a9b8',
      ),
    ),
  ].join('');
