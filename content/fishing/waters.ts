/*
 * Draws the backgrounds of the fishing scenes as vector markup and cuts their banners out of the
 * same drawings. Small helpers return strings, and each scene is a list of them painted from first
 * to last: sky and distant land, then the water from HORIZON downwards, then what floats or stands
 * nearer to the viewer. The order matters, because the water hides what was painted below the
 * horizon before it. `waterArt` wraps a whole scene under a key such as fishWater1, while `viewOf`
 * scales and clips a part of it, so a change to a scene also shows in its banners.
 */
import { box, circle, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { jadeHouse, lamp, nightHouse, pavilion, redHouse, snowHouse } from '../art/scenes/houses';
import {
  blossom,
  boulder,
  cloud,
  crane,
  dice,
  disc,
  drift,
  HEIGHT,
  mist,
  peak,
  pine,
  range,
  sky,
  WIDTH,
} from '../art/scenes/land';
import { mix } from '../rigs/ink';

/** Height of the horizon in px. There is room for four rafts below it. */
const HORIZON = 640;

/** Water in bands that become darker towards the viewer, with some reflections. */
function water(seed: number, far: string, near: string, light = '#ffffff'): string {
  // Each dash takes two numbers from this one sequence, first its depth and then its x. A further
  // call in between would move the dashes that follow.
  const random = dice(seed);
  // The gaps of 80, 130, 190 and 250 px widen towards the viewer, which gives the surface depth.
  // Only the first edge follows HORIZON, so a horizon at 720 or lower would break the order of the
  // bands.
  const edges = [HORIZON, 720, 850, 1040, 1290];
  const bands = edges.map((y, i) => {
    // The share of the near colour runs through 0, 0.25, 0.5, 0.75 and 1.
    const color = mix(far, near, i / (edges.length - 1));
    // Zero at the horizon, which stays a straight line, and 28 px at the nearest edge.
    const swing = i * 7;
    // For the second band, at y 720 with a swing of 7, the control points lie at 713 and 727. The
    // line starts left of the picture, so its end stays out of sight.
    const top = `M-10 ${y} C${180 + i * 40} ${y - swing} ${360 + i * 30} ${y + swing} ${540 - i * 20} ${y} S${840} ${y - swing} 970 ${y + swing * 0.4}`;
    // Each band is filled down past the bottom edge and the next one covers its lower part, so no
    // gap can open between two wavy edges. The horizon gets no line of light, as its index is 0.
    return (
      path(`${top} V${HEIGHT + 10} H-10 Z`, { fill: color }) + (i ? stroke(top, light, 2 + i, { opacity: 0.16 }) : '')
    );
  });
  const dashes = Array.from({ length: 46 }, () => {
    const depth = random();
    // The power crowds the dashes towards the horizon: a depth of 0.5 gives about 0.38, so y is
    // near 1043 instead of 1164.
    const [x, y] = [random() * WIDTH, HORIZON + 24 + depth ** 1.4 * 1000];
    // Length and thickness both grow with depth, so near dashes look larger. At 0.5 a dash is 48
    // px long and 4.25 px thick.
    const long = 16 + depth * 64;
    return stroke(`M${x.toFixed(0)} ${y.toFixed(0)} h${long.toFixed(0)}`, light, 2.5 + depth * 3.5, { opacity: 0.34 });
  });
  // The dashes go on top of all bands; joined band by band, they would be covered by the next
  // fill.
  return bands.join('') + dashes.join('');
}

/** Reflection of the sun or moon on the water. */
const lightOn = (x: number, color: string): string =>
  Array.from({ length: 13 }, (_, i) => {
    // The remainder makes the widths look irregular without random numbers, while the second
    // factor widens the path of light towards the viewer. For i = 1 it is (34 + 8) * 1.16, about
    // 48.7.
    const half = (34 + ((i * 37) % 29)) * (1 + i * 0.16);
    // The start is pushed right by up to 30 px at full length, so the strokes are not aligned.
    // Their distance grows with i, from 18 px below the horizon to about 536 for the last. Opacity
    // falls to 0.2 there and would drop below zero with more than 18 strokes.
    return stroke(
      `M${x - half + ((i * 23) % 31)} ${HORIZON + 18 + i * i * 2.6 + i * 12} h${half * 2}`,
      color,
      5 + i * 0.7,
      {
        opacity: 0.62 - i * 0.035,
      },
    );
  }).join('');

/**
 * The land is drawn left of x 480, from -10 to 330. A flip of -1 mirrors it around 480, to the
 * span from 630 to 970, so one call with each value frames the scene on both sides.
 */
const shore = (y: number, color: string, flip = 1): string =>
  group(
    `translate(480 ${y}) scale(${flip} 1)`,
    path('M-490 6 V-54 C-420 -84 -350 -58 -300 -40 C-240 -20 -190 -26 -150 0 C-220 14 -380 16 -490 6 Z', {
      fill: color,
    }),
    path('M-490 6 C-380 16 -220 14 -150 0 C-200 -8 -330 0 -490 -8 Z', { fill: '#183a40', opacity: 0.22 }),
  );

/**
 * A flat ellipse with a wedge cut out. The path leaves the centre, meets the rim at 0.92 r, takes
 * the long way round and returns from 0.55 r. Both points lie on the ellipse of r by 0.42 r around
 * x, y; moved off it, the arc would shift away from the veins and the shadow.
 */
const leaf = (x: number, y: number, r: number, color: string): string =>
  oval(x + r * 0.05, y + r * 0.12, r, r * 0.42, { fill: '#123c44', opacity: 0.25 }) +
  path(`M${x} ${y} L${x + r * 0.92} ${y - r * 0.16} A${r} ${r * 0.42} 0 1 1 ${x + r * 0.55} ${y - r * 0.35} Z`, {
    fill: color,
  }) +
  stroke(
    `M${x} ${y} L${x - r * 0.7} ${y - r * 0.1} M${x} ${y} L${x - r * 0.3} ${y + r * 0.3} M${x} ${y} L${x - r * 0.1} ${y - r * 0.32} M${x} ${y} L${x + r * 0.4} ${y + r * 0.26}`,
    '#fff',
    r * 0.035,
    { opacity: 0.3 },
  );

/**
 * The petals are painted from back to front, and the middle one comes last in the lightest tone.
 * All tones are mixed from one colour. The flower stands on its origin and rises 70 units above
 * it.
 */
const lotus = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-46 -12 C-40 16 40 16 46 -12 C30 -6 -30 -6 -46 -12 Z', { fill: mix(color, '#8c2f5c', 0.25) }),
    path('M0 6 C-46 0 -52 -30 -48 -44 C-24 -38 -6 -22 0 6 Z M0 6 C46 0 52 -30 48 -44 C24 -38 6 -22 0 6 Z', {
      fill: mix(color, '#ffffff', 0.16),
    }),
    path('M0 8 C-30 -8 -30 -44 -20 -62 C-4 -46 2 -20 0 8 Z M0 8 C30 -8 30 -44 20 -62 C4 -46 -2 -20 0 8 Z', {
      fill: color,
    }),
    path('M0 8 C-16 -14 -14 -50 0 -70 C14 -50 16 -14 0 8 Z', { fill: mix(color, '#ffffff', 0.4) }),
  );

/**
 * The largest leaf is drawn after the other two and overlaps them, and the flower lies on top.
 * Without a flower an empty string takes its place, so the group holds just the leaves.
 */
const pads = (x: number, y: number, size: number, green: string, flower?: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    leaf(-80, 10, 66, green),
    leaf(54, -16, 56, mix(green, '#ffffff', 0.14)),
    leaf(20, 36, 78, mix(green, '#0f4a4a', 0.12)),
    flower ? lotus(-14, 4, 0.8, flower) : '',
  );

/** Reeds at the lower edge of the picture. */
function reeds(x: number, y: number, size: number, green: string, plume: string): string {
  // The seed comes from the position, so clumps at different places differ. Two clumps whose x and
  // y add up to the same number would get the same stalks.
  const random = dice(Math.round(x + y));
  return group(
    `translate(${x} ${y}) scale(${size})`,
    ...Array.from({ length: 11 }, (_, i) => {
      // Eleven stalks stand 22 units apart from -110 to 110, centred on x. Their height lies
      // between 190 and 340, and the tip leans up to 45 units to either side.
      const [at, high, lean] = [i * 22 - 110, 190 + random() * 150, (random() - 0.5) * 90];
      // Odd stalks carry a plume and even ones a leaf, five and six in all. The plume starts at
      // 0.82 of the height and ends at 1.16, so a stalk of 200 has it from 164 to 232, beyond its
      // own tip.
      return (
        stroke(`M${at} 20 C${at} ${-high * 0.5} ${at + lean * 0.4} ${-high * 0.8} ${at + lean} ${-high}`, green, 9) +
        (i % 2
          ? stroke(
              `M${at + lean * 0.72} ${-high * 0.82} Q${at + lean * 0.86} ${-high * 0.95} ${at + lean * 1.12} ${-high * 1.16}`,
              plume,
              22,
            )
          : path(
              `M${at} 10 C${at - 30} ${-high * 0.4} ${at - 60 + lean} ${-high * 0.6} ${at - 70 + lean} ${-high * 0.7} C${at - 30 + lean} ${-high * 0.62} ${at + 4} ${-high * 0.3} ${at + 8} 10 Z`,
              { fill: mix(green, '#ffffff', 0.14) },
            ))
      );
    }),
  );
}

/**
 * The leaves grow to the right of the stalk. With a flip of -1 the stalk lies left of x and its
 * leaves point left, which is how the canes on the right edge frame the view: x 966 and width 66
 * cover 900 to 966. The pale oval comes first so that the stalk, ending at y 794, stands in it.
 * The joints stick out 3 px on both sides.
 */
const bamboo = (x: number, wide: number, color: string, flip = 1): string =>
  group(
    `translate(${x} 0) scale(${flip} 1)`,
    oval(wide / 2, 790, wide, wide * 0.26, { fill: '#fff', opacity: 0.4 }),
    box(0, -10, wide, 804, wide * 0.3, { fill: color }),
    box(wide * 0.16, -10, wide * 0.2, 796, 4, { fill: '#fff', opacity: 0.22 }),
    ...[90, 260, 430, 610].map((y) => box(-3, y, wide + 6, 9, 4, { fill: mix(color, '#143c28', 0.35) })),
    ...[170, 350, 520].map((y) =>
      [0, 1, 2]
        .map((i) =>
          path(
            `M${wide} ${y + i * 16} C${wide + 50} ${y - 26 + i * 30} ${wide + 100} ${y - 10 + i * 34} ${wide + 136} ${y + 26 + i * 40} C${wide + 84} ${y + 26 + i * 26} ${wide + 40} ${y + 18 + i * 18} ${wide} ${y + i * 16} Z`,
            { fill: mix(color, '#2f7a4a', 0.4 + i * 0.15) },
          ),
        )
        .join(''),
    ),
  );

/**
 * The same outline is drawn twice, the light one 8 to 10 units higher, so that a strip of the
 * darker one remains below as the thickness of the ice.
 */
const floe = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-110 0 L-70 -34 L20 -42 L96 -20 L116 6 L40 34 L-60 30 Z', { fill: '#a9cfe4' }),
    path('M-110 -8 L-70 -42 L20 -50 L96 -28 L116 -2 L40 24 L-60 20 Z', { fill: '#f4fbff' }),
  );

/**
 * All branches belong to one stroke, so they merge without seams where they meet. The thin white
 * lines follow the stem and two branches as highlights.
 */
const coral = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke(
      'M0 20 V-60 M0 -20 C-40 -30 -44 -60 -42 -92 M0 -34 C34 -44 44 -70 40 -112 M-32 -50 L-66 -78 M34 -64 L66 -88 M0 -60 L-8 -120',
      color,
      18,
    ),
    stroke('M-4 10 V-50 M-42 -66 V-86 M36 -70 L37 -100', '#fff', 4, { opacity: 0.4 }),
  );

/** Rings around an eye in the water, as seen from a raft. */
const whirl = (x: number, y: number): string =>
  [1, 0.78, 0.57, 0.38, 0.21]
    .map(
      (r, i) =>
        oval(x, y + i * 9, 330 * r, 116 * r, { fill: mix('#2c7fa0', '#0b2f52', i / 4) }) +
        stroke(
          `M${x - 290 * r} ${y + i * 9} A${310 * r} ${104 * r} 0 0 1 ${x + 120 * r} ${y - 92 * r + i * 9} M${x + 290 * r} ${y + 10 + i * 9} A${310 * r} ${104 * r} 0 0 1 ${x - 90 * r} ${y + 96 * r + i * 9}`,
          '#d6f6ff',
          7 - i,
          { opacity: 0.7 },
        ),
    )
    .join('');

/**
 * The cabin takes a lighter mix of the hull's colour, so one colour sets both.
 */
const boat = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-80 -10 C-40 10 40 10 84 -16 C72 22 -62 24 -80 -10 Z', { fill: color }),
    path('M-30 -2 V-40 C-10 -58 22 -58 40 -42 V-4 Z', { fill: mix(color, '#ffffff', 0.3) }),
    lamp(62, -38, 0.34, 0.8),
  );

/** Backgrounds of the scenes. Each has its own main colour. */
const waters: Record<number, string[]> = {
  1: [
    sky('#a9dcd6', '#d8f0e0', '#fbf3d8'),
    disc(700, 300, 64, '#fff4cf'),
    range(11, HORIZON + 20, 250, 4, '#9ccabd', '#e4f3e2'),
    cloud(220, 330, 0.9),
    shore(HORIZON + 8, '#6fae82'),
    shore(HORIZON + 2, '#7dba8c', -1),
    pavilion(230, HORIZON - 38, 0.74, jadeHouse, 1),
    pine(730, HORIZON - 24, 0.62, '#3f8a6a'),
    water(1, '#a4ded0', '#2f9490'),
    pads(170, 880, 0.62, '#68b57a', '#f7a8bf'),
    pads(820, 830, 0.5, '#68b57a'),
    pads(850, 1180, 1, '#4f9f6c', '#f58aac'),
    pads(90, 1330, 1.25, '#4f9f6c', '#f7a8bf'),
    pads(700, 1600, 1.6, '#3f8c62', '#f58aac'),
  ],
  2: [
    sky('#f2b878', '#f9dca4', '#fff2cf'),
    disc(480, 470, 92, '#fff0b4', 0.8),
    range(23, HORIZON + 20, 190, 5, '#dba878', '#f8dfb0'),
    shore(HORIZON + 6, '#c79a58'),
    boat(690, HORIZON + 46, 0.6, '#7d5a44'),
    crane(250, 330, 0.8),
    crane(350, 390, 0.55),
    water(2, '#f6d8a2', '#4f7f86', '#fff6da'),
    lightOn(480, '#fff6cf'),
    reeds(90, 840, 0.5, '#a8884a', '#fff0d0'),
    reeds(890, 900, 0.62, '#a8884a', '#fff0d0'),
    reeds(80, 1400, 1.15, '#8c7038', '#f8e2b8'),
    reeds(900, 1500, 1.35, '#8c7038', '#f8e2b8'),
  ],
  3: [
    sky('#bfe6b8', '#dff3cc', '#f4fbe0'),
    range(31, HORIZON + 20, 330, 4, '#8fc48c', '#dcf0cc'),
    mist(430, 260, '#f4fce6'),
    path('M440 330 C452 420 446 540 430 650 H530 C514 540 510 420 520 330 Z', { fill: '#f4fffa', opacity: 0.9 }),
    stroke('M462 350 V640 M488 340 V646 M506 380 V640', '#a4dccc', 5, { opacity: 0.7 }),
    water(3, '#aadcae', '#3c8a5c'),
    oval(480, HORIZON + 22, 120, 20, { fill: '#fff', opacity: 0.7 }),
    boulder(60, 800, 210, 130, '#8fa08c'),
    boulder(740, 760, 170, 96, '#9cad98'),
    bamboo(-6, 62, '#7fb85c'),
    bamboo(130, 40, '#92c66c'),
    bamboo(966, 66, '#7fb85c', -1),
    bamboo(838, 42, '#92c66c', -1),
    boulder(-30, 1420, 250, 190, '#74887a'),
    boulder(780, 1560, 260, 230, '#74887a'),
  ],
  4: [
    sky('#1a2350', '#34407c', '#6a6cab'),
    drift(9, 60, '#fff8d8', -1100, 3.4),
    disc(640, 330, 96, '#fff6d2', 0.7),
    range(41, HORIZON + 20, 240, 4, '#3f4a86', '#6a70ae'),
    shore(HORIZON + 8, '#2f3a70'),
    pavilion(200, HORIZON - 40, 0.8, nightHouse, 2),
    water(4, '#6f7cc0', '#1f2c66', '#e0e6ff'),
    lightOn(640, '#fff2c4'),
    ...[
      [150, 800, 0.34],
      [820, 870, 0.42],
      [90, 1130, 0.6],
      [880, 1290, 0.74],
      [330, 1500, 0.9],
    ].map(([x, y, size]) =>
      group(
        `translate(${x} ${y}) scale(${size})`,
        oval(0, 34, 92, 24, { fill: '#ffcf7a', opacity: 0.35 }),
        lotus(0, 30, 0.9, '#ff9db8'),
        circle(0, -8, 26, { fill: '#ffe7a0', opacity: 0.9 }),
      ),
    ),
  ],
  5: [
    sky('#c9b4f0', '#f2c8e6', '#fff0e0'),
    disc(300, 300, 80, '#ffffff', 0.8),
    peak(760, HORIZON + 20, 330, 420, '#b498dc', '#f0d6f0'),
    peak(140, HORIZON + 20, 280, 300, '#c4a8e4', '#f4dcf2'),
    pavilion(760, 250, 0.5, redHouse, 2),
    crane(470, 270, 1),
    cloud(170, HORIZON - 30, 1.3, 1, '#ffffff', '#e6cfee'),
    cloud(790, HORIZON - 20, 1.5, 1, '#ffffff', '#e6cfee'),
    cloud(480, HORIZON - 4, 1.1, 1, '#fff6fd', '#e6cfee'),
    water(5, '#e9d4f8', '#8f7fd0'),
    cloud(80, 880, 0.9, 0.9, '#fffaff', '#e0cdf0'),
    cloud(900, 1010, 1.1, 0.9, '#fffaff', '#e0cdf0'),
    pads(130, 1260, 1, '#9fd0c8', '#ffffff'),
    cloud(860, 1400, 1.7, 0.92, '#fffaff', '#e0cdf0'),
    cloud(180, 1620, 2.2, 0.92, '#fffaff', '#e0cdf0'),
  ],
  101: [
    sky('#26406a', '#4a7c9c', '#a8d4d4'),
    range(51, HORIZON + 20, 170, 6, '#41708c', '#8fbcc4'),
    cloud(260, 300, 1.4, 0.8, '#8fb0c4', '#7094ac'),
    cloud(740, 380, 1.6, 0.8, '#9cbccc', '#7094ac'),
    water(6, '#5fb0c0', '#124a70'),
    whirl(480, 800),
    boulder(-40, 860, 210, 190, '#44627a'),
    boulder(800, 900, 220, 170, '#44627a'),
    boulder(770, 1560, 290, 200, '#36526a'),
  ],
  201: [
    sky('#22305e', '#5a78a8', '#c4dcec'),
    disc(240, 310, 70, '#f6fbff'),
    range(61, HORIZON + 20, 300, 4, '#8fb0d0', '#dcecf6'),
    shore(HORIZON + 8, '#eef7fc'),
    shore(HORIZON + 4, '#e2f0f8', -1),
    pavilion(720, HORIZON - 36, 0.7, snowHouse, 1),
    water(7, '#b8dcec', '#3f7ba4'),
    floe(170, 800, 0.6),
    floe(800, 860, 0.8),
    floe(90, 1160, 1.1),
    floe(880, 1330, 1.4),
    floe(240, 1580, 1.9),
    drift(71, 90, '#ffffff', 0, 8),
  ],
  301: [
    sky('#a8dcf0', '#e4f4f4', '#fff0f0'),
    range(71, HORIZON + 20, 240, 4, '#a4d0b8', '#e8f6e6'),
    shore(HORIZON + 8, '#94cc88'),
    shore(HORIZON + 8, '#8cc482', -1),
    blossom(130, HORIZON - 20, 1.2, '#f9b0c6'),
    blossom(330, HORIZON - 12, 0.6, '#fcc4d4'),
    blossom(820, HORIZON - 22, 1.35, '#f9a4be', -1),
    water(8, '#b4e6ec', '#3fa0b8'),
    ...[
      [150, 860],
      [760, 940],
      [330, 1280],
      [860, 1360],
    ].map(([x, y]) => oval(x, y, 120, 20, { fill: '#fbc0d0', opacity: 0.75 })),
    drift(81, 100, '#f99ab8', 260, 11),
  ],
  401: [
    sky('#3fb0e8', '#90dcf4', '#e8fbf4'),
    disc(720, 260, 70, '#fffbd8'),
    cloud(250, 360, 1.3),
    cloud(700, 470, 0.9),
    boulder(40, HORIZON + 12, 260, 190, '#8fae8c'),
    boulder(720, HORIZON + 12, 170, 110, '#9cb898'),
    water(9, '#9cf0e0', '#1f98b8'),
    boulder(-50, 960, 200, 130, '#6f8f94'),
    coral(110, 1230, 0.8, '#ff8a7a'),
    coral(860, 1110, 0.7, '#ffb45a'),
    coral(800, 1500, 1.3, '#f4709c'),
    coral(120, 1620, 1.5, '#ff9a6a'),
  ],
  501: [
    sky('#f0a868', '#f9d49c', '#fdeecb'),
    range(91, HORIZON + 20, 300, 4, '#d88a5c', '#f8d8a8'),
    shore(HORIZON + 8, '#c4784a'),
    shore(HORIZON + 8, '#b86a42', -1),
    blossom(120, HORIZON - 20, 1.3, '#e8683c'),
    blossom(810, HORIZON - 20, 1.1, '#f0963c', -1),
    blossom(640, HORIZON - 10, 0.6, '#d84e34'),
    water(10, '#f2d0a0', '#2f6670', '#fff0d0'),
    drift(95, 80, '#e2552f', 560, 14),
    drift(96, 50, '#f2a83c', 560, 13),
    boulder(780, 1580, 250, 170, '#8c6a5c'),
  ],
};

/** A part of a scene's background. `over` is drawn on top, in the coordinates of this part. */
export function viewOf(
  name: string,
  id: number,
  [x, y, wide]: readonly number[],
  [width, height]: readonly number[],
  over = '',
): Picture {
  // The scale comes from the width alone, and the visible height follows from the shape of the
  // picture. A banner of 592 × 296 cut 840 wide has a scale of about 0.705 and shows 420 px of the
  // scene, from y 420 to 840.
  const size = width / wide;
  // The shift is applied before the scale, so x and y count in pixels of the scene. `over` stands
  // outside the scaled group but inside the clipped one: it keeps its own size, yet is cut at the
  // rounded corners. An id without a scene throws when its list is spread.
  return picture(name, width, height, [
    `<clipPath id="edge">${box(0, 0, width, height, 18)}</clipPath><g clip-path="url(#edge)">`,
    group(`scale(${size}) translate(${-x} ${-y})`, ...waters[id]),
    over,
    '</g>',
  ]);
}

/** Backgrounds of the scenes, each loaded when the player enters it. */
export const waterArt: Record<string, Picture[]> = Object.fromEntries(
  Object.entries(waters).map(([id, drawn]) => [
    `fishWater${id}`,
    [picture(`fishing_scene_${id}`, WIDTH, HEIGHT, drawn)],
  ]),
);

/** Banners of the scenes, cut out of their backgrounds. */
export const waterViews: Picture[] = Object.keys(waters).flatMap((id) => [
  viewOf(`fishing_banner_${id}`, Number(id), [60, 420, 840], [592, 296]),
  viewOf(`fishing_mini_${id}`, Number(id), [120, 460, 720], [400, 200]),
]);
