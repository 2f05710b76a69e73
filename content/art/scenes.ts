/*
 * Composes tall landscapes of 960 by 1700 from small helpers that return SVG text. A picture is a
 * list of such fragments painted in order, so it runs from the sky at the back to the ground in
 * front, and moving an entry changes what it hides. Clouds, pines, cranes and pavilions are drawn
 * around their own origin and then moved and scaled, while mountains, rocks and ground use picture
 * coordinates directly. The mountains take their irregular shape from a seeded number sequence, so
 * they come out the same on each run.
 */
import { circle, fade, glow, group, oval, type Picture, path, picture, stroke } from './draw';

const WIDTH = 960;
const HEIGHT = 1700;

/** A repeatable number between 0 and 1. */
function dice(seed: number): () => number {
  // Every generator keeps its own state, so ranges don't influence each other. `Math.imul` keeps
  // the low 32 bits exact, which a plain product beyond 2^53 would lose, and the mask drops the
  // sign bit, so the result stays from 0 to 1, both included. Seed 5 leads to state 1222621274 and
  // a first number of about 0.569.
  let state = seed;
  return () => {
    state = (Math.imul(state, 1103515245) + 12345) & 0x7fffffff;
    return state / 0x7fffffff;
  };
}

/** A range of steep, soft mountains that fades into the mist at its foot. */
function mountains(seed: number, top: number, height: number, color: string, peaks = 6): string {
  // The numbers are drawn in a fixed order for each peak: its height, the distance to the next
  // valley, the depth of that valley. One more call in between would reshape the rest of the
  // range.
  const random = dice(seed);
  const mist = fade(color, color, '#f6eedc');
  let d = `M-40 ${top + height}`;
  let x = -40;
  // `peaks` is a rough count, because a peak takes 0.7 to 1.3 of a step. With 4 the step is 1040 /
  // 4 = 260, and the loop makes 4 to 6 peaks before x passes the right edge. The count has to be
  // positive: a negative step would move x to the left without end.
  const step = (WIDTH + 80) / peaks;
  while (x < WIDTH + 40) {
    // Peaks lie in the upper 55 percent of the height and valleys between 60 and 85 percent, so a
    // valley is lower than any peak. Seed 5 with top 380 and height 420 puts the first peak at 380
    // + 0.569 * 231, about 511.
    const peak = top + random() * height * 0.55;
    const next = x + step * (0.7 + random() * 0.6);
    const valley = top + height * (0.6 + random() * 0.25);
    // The second control point is level with the peak, and the S command mirrors it, so the line
    // passes over the top without a corner.
    d += ` C${x + step * 0.25} ${valley - 20} ${x + step * 0.3} ${peak} ${(x + next) / 2} ${peak}`;
    d += ` S${next - step * 0.15} ${valley} ${next} ${valley}`;
    x = next;
  }
  return mist.def + path(`${d} V${top + height + 260} H-40 Z`, { fill: mist.paint });
}

/**
 * The cloud is 240 wide at its flat base, which lies 20 * size below y. The lines in it follow the
 * given opacity, so they fade along with a faint cloud.
 */
const cloud = (x: number, y: number, size: number, opacity: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-120 20 Q-124 0 -100 0 Q-92 -26 -62 -20 Q-42 -52 -4 -38 Q22 -62 52 -36 Q84 -42 90 -10 Q122 -8 120 20 Z', {
      fill: '#fff',
      opacity,
    }),
    stroke('M-96 14 H40 M60 14 H100', '#e6d9bd', 2, { opacity: opacity * 0.6 }),
  );

/** A crooked pine on a rock. */
const pine = (x: number, y: number, size: number, leaf: string, bark = '#5b4636'): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    stroke('M0 0 C10 -40 -18 -70 4 -110 C16 -136 -4 -156 6 -190', bark, 14),
    stroke('M0 -70 C30 -80 50 -84 70 -80 M2 -120 C-30 -128 -50 -126 -66 -118', bark, 8),
    ...[
      [70, -96, 52],
      [-66, -136, 50],
      [10, -206, 58],
      [34, -150, 40],
      [-20, -176, 38],
    ].map(
      ([cx, cy, r]) =>
        oval(cx, cy, r, r * 0.42, { fill: leaf }) +
        oval(cx - 6, cy - 7, r * 0.7, r * 0.2, { fill: '#fff', opacity: 0.16 }),
    ),
  );

const crane = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-40 -14 Q-16 -30 0 -4 Q22 -34 52 -22 Q26 -10 10 6 Q-4 14 -24 10 L-58 22 Q-30 4 -14 4 Q-22 -8 -40 -14 Z', {
      fill: '#fff',
    }),
    path('M-40 -14 Q-28 -20 -20 -16 L-30 -8 Z M52 -22 Q40 -26 32 -22 L38 -14 Z', { fill: '#2f2a24' }),
    circle(-24, 9, 3, { fill: '#c5523f' }),
  );

/** A pavilion with swung roofs. */
const pavilion = (x: number, y: number, size: number, roof = '#3e8e7e'): string => {
  // `at` is the height of the eaves and `w` half the width; the ridge is 34 higher. The lower
  // ridge at -66 - 34 = -100 lies just above the foot of the upper storey at -98, which is painted
  // later and so leaves no gap. The upper ridge at -160 carries the golden tip.
  const tier = (at: number, w: number) =>
    path(
      `M${-w} ${at} Q${-w * 0.5} ${at - 8} ${-w * 0.42} ${at - 34} H${w * 0.42} Q${w * 0.5} ${at - 8} ${w} ${at} Q0 ${at - 12} ${-w} ${at} Z`,
      {
        fill: roof,
        stroke: '#286257',
        strokeWidth: 3,
        strokeLinejoin: 'round',
      },
    );
  return group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-62 0 V-70 H62 V0 Z', { fill: '#f7e7c5' }),
    path('M-62 0 V-70 M-24 0 V-70 M24 0 V-70 M62 0 V-70', { stroke: '#b1503f', strokeWidth: 9 }),
    path('M-24 0 V-46 Q0 -62 24 -46 V0 Z', { fill: '#6d3a2d' }),
    tier(-66, 104),
    path('M-40 -98 V-130 H40 V-98 Z', { fill: '#f7e7c5', stroke: '#b1503f', strokeWidth: 7 }),
    tier(-126, 76),
    path('M-6 -160 L0 -190 L6 -160 Z', { fill: '#dba544' }),
    path('M-84 0 H84 V14 H-84 Z', { fill: '#cdb98f' }),
  );
};

const sky = (...tones: string[]): string => {
  const air = fade(...tones);
  return `${air.def}<rect width="${WIDTH}" height="${HEIGHT}" fill="${air.paint}"/>`;
};

const sun = (x: number, y: number, r: number, color: string): string => {
  // The halo reaches 2.6 times the radius: 239 for a sun of 92.
  const light = glow(color, color);
  return (
    light.def +
    circle(x, y, r * 2.6, { fill: light.paint, opacity: 0.55 }) +
    circle(x, y, r, { fill: color, opacity: 0.9 })
  );
};

/**
 * Here x is the left foot and not the middle. The pale face reuses two corners of the outline, so
 * both paths must change together.
 */
const rock = (x: number, y: number, w: number, h: number, color: string): string =>
  path(
    `M${x} ${y} L${x + w * 0.12} ${y - h * 0.6} L${x + w * 0.4} ${y - h} L${x + w * 0.72} ${y - h * 0.8} L${x + w} ${y} Z`,
    { fill: color },
  ) +
  path(`M${x + w * 0.4} ${y - h} L${x + w * 0.5} ${y - h * 0.4} L${x + w * 0.72} ${y - h * 0.8} Z`, {
    fill: '#fff',
    opacity: 0.14,
  });

/**
 * T mirrors the control point of the first curve, so the ground swells on the left and dips on the
 * right. For y = 1250 and a bend of 60 the control points are at 1190 and 1310, and the edge ends
 * at 1226. The area below is filled to beyond the bottom, hiding what was painted there before.
 */
const ground = (y: number, color: string, bend: number): string =>
  path(
    `M-10 ${y} Q${WIDTH * 0.3} ${y - bend} ${WIDTH * 0.6} ${y} T${WIDTH + 10} ${y - bend * 0.4} V${HEIGHT + 10} H-10 Z`,
    { fill: color },
  );

/**
 * In the palace, the cross lines of the road spread with i * i, so the gaps grow towards the
 * viewer. They run slightly past the road, the last one starting at 300 - 64 * 2.2 = 159 where the
 * road begins near 163, and the dark sides painted after them cover these ends.
 */
export const scenes: Picture[] = [
  picture('login_bg', WIDTH, HEIGHT, [
    sky('#a9d2cf', '#dcebdc', '#f9ecd0', '#f6e2bd'),
    sun(640, 400, 92, '#fff3cf'),
    mountains(5, 380, 420, '#b5d3cc', 4),
    cloud(210, 640, 1.5, 0.8),
    mountains(21, 560, 420, '#86b5aa', 5),
    crane(300, 430, 1),
    crane(390, 380, 0.7),
    crane(235, 355, 0.5),
    pavilion(690, 860, 1.05),
    cloud(700, 900, 1.7, 0.95),
    mountains(9, 800, 420, '#5c9688', 5),
    cloud(180, 1040, 1.9, 0.9),
    ground(1250, '#4b8274', 60),
    pine(120, 1290, 1.7, '#2f6f61'),
    ground(1390, '#386a5e', 80),
    rock(660, 1480, 300, 210, '#5b6c66'),
    pine(790, 1330, 1.35, '#2a6154'),
    ground(1520, '#28524a', 50),
    cloud(520, 1600, 2.4, 0.28),
  ]),
  picture('login_ld_bg', WIDTH, HEIGHT, [
    sky('#2b3b5c', '#68628f', '#d98f86', '#f7cf9a'),
    sun(300, 520, 110, '#ffe6b3'),
    mountains(31, 520, 420, '#8c7aa3', 4),
    mountains(8, 700, 420, '#6a6a95', 5),
    pavilion(300, 940, 1.2, '#b1503f'),
    cloud(330, 980, 1.7, 0.7),
    mountains(14, 880, 420, '#48527c', 5),
    ground(1330, '#34406a', 70),
    pine(820, 1360, 1.8, '#2b3a5f'),
    ground(1480, '#253056', 60),
    ...[
      [140, 1120],
      [520, 900],
      [700, 1060],
      [860, 820],
      [90, 760],
    ].map(([x, y]) =>
      group(
        `translate(${x} ${y}) scale(0.8)`,
        circle(0, 0, 46, { fill: '#ffd27a', opacity: 0.25 }),
        path('M-18 -24 H18 Q28 0 18 24 H-18 Q-28 0 -18 -24 Z', { fill: '#f0784f' }),
        path('M-12 24 H12 V32 H-12 Z', { fill: '#dba544' }),
      ),
    ),
  ]),
  picture('scene_desert', WIDTH, HEIGHT, [
    sky('#9fcbd6', '#f3e6c8', '#f7d79f'),
    sun(720, 330, 80, '#fff1c4'),
    mountains(44, 520, 360, '#d9b98b', 4),
    rock(60, 1010, 330, 380, '#c98f5c'),
    rock(600, 980, 300, 260, '#d39f69'),
    ground(1000, '#e6bd7c', 90),
    ground(1180, '#dcab66', 70),
    ...[
      [180, 1240],
      [760, 1170],
      [540, 1420],
    ].map(([x, y]) =>
      group(
        `translate(${x} ${y})`,
        stroke('M0 0 V-110 M0 -50 H34 V-86 M0 -34 H-30 V-66', '#4f8a64', 24),
        stroke('M-4 -8 V-104', '#8fc39a', 4),
      ),
    ),
    ground(1460, '#c98f4c', 60),
  ]),
  picture('scene_snow', WIDTH, HEIGHT, [
    sky('#86aecb', '#cfe2ec', '#f1f4f2'),
    mountains(3, 420, 420, '#a9c4d8', 4),
    mountains(17, 600, 420, '#84a7c3', 5),
    pavilion(250, 960, 0.95, '#5b86a8'),
    ground(960, '#eef4f6', 70),
    ...[
      [100, 1130, 1.3],
      [820, 1080, 1.5],
      [640, 1010, 0.9],
    ].map(([x, y, s]) =>
      group(
        `translate(${x} ${y}) scale(${s})`,
        path('M-8 0 H8 V-30 H-8 Z', { fill: '#6a5444' }),
        ...[0, 1, 2].map(
          (i) =>
            path(`M${-64 + i * 14} ${-24 - i * 44} L0 ${-106 - i * 40} L${64 - i * 14} ${-24 - i * 44} Z`, {
              fill: '#4d7f83',
            }) +
            path(
              `M${-30 + i * 6} ${-66 - i * 42} L0 ${-106 - i * 40} L${30 - i * 6} ${-66 - i * 42} L${10} ${-74 - i * 42} L0 ${-64 - i * 42} L-12 ${-74 - i * 42} Z`,
              { fill: '#fff' },
            ),
        ),
      ),
    ),
    ground(1240, '#dfeaf0', 80),
    ground(1470, '#c9dae5', 60),
  ]),
  picture('scene_palace', WIDTH, HEIGHT, [
    sky('#6b4a5d', '#b8655a', '#f1ae75', '#f9dba6'),
    sun(480, 560, 130, '#ffeec2'),
    mountains(12, 620, 360, '#a9625f', 5),
    pavilion(480, 1010, 2.1, '#8c3427'),
    pavilion(150, 1030, 1.1, '#a3513c'),
    pavilion(810, 1030, 1.1, '#a3513c'),
    cloud(480, 1050, 2.6, 0.55),
    path('M300 1100 H660 L820 1700 H140 Z', { fill: '#e8cda0' }),
    ...Array.from({ length: 9 }, (_, i) =>
      stroke(`M${300 - i * i * 2.2} ${1100 + i * i * 8} H${660 + i * i * 2.2}`, '#c49c63', 3 + i * 0.5),
    ),
    path('M-10 1130 H300 L140 1700 H-10 Z M970 1130 H660 L820 1700 H970 Z', { fill: '#7d4136' }),
  ]),
];
