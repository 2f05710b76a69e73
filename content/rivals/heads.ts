/*
 * Draws the avatar frames, herb patches, tintable shapes and map marks of the rival maps as SVG
 * pictures and gathers them in one list. Small builders return SVG strings drawn around their own
 * origin, which are then turned, scaled and moved into place; larger ones return a finished
 * picture and differ by colours or state. Later shapes in a list cover earlier ones, so their
 * order is part of the drawing.
 */
import { box, circle, fade, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { INK } from '../rigs/ink';

/** Avatar frame of a camp: metal with four studs. */
const rim = (name: string, light: string, main: string, deep: string): Picture => {
  // The gradient has two parts: metal.def has to be among the picture's shapes, because
  // metal.paint only refers to it.
  const metal = fade(light, main);
  // The stud is drawn at the top, 50 px from the centre like the ring, then turned to 45, 135, 225
  // and 315 degrees.
  const studs = [0, 90, 180, 270].map((turn) =>
    group(`rotate(${turn + 45} 58 58)`, circle(58, 8, 5.5, { fill: light, stroke: deep, strokeWidth: 2.5 })),
  );
  // On the same radius the deep ring is 14 wide and the metal one 9.5, which leaves a dark edge of
  // 2.25 px on both sides.
  return picture(name, 116, 116, [
    metal.def,
    circle(58, 60, 49, { fill: 'none', stroke: '#2a1c3a', strokeWidth: 14, opacity: 0.22 }),
    circle(58, 58, 50, { fill: 'none', stroke: deep, strokeWidth: 14 }),
    circle(58, 58, 50, { fill: 'none', stroke: metal.paint, strokeWidth: 9.5 }),
    circle(58, 58, 46.5, { fill: 'none', stroke: '#fff', strokeWidth: 1.4, opacity: 0.6 }),
    ...studs,
  ]);
};

/**
 * The root is at the origin and the tip at y = -60, so turn swings the leaf about its root; size
 * 1.2 makes it 72 high.
 */
const leaf = (turn: number, size: number, color: string): string =>
  group(
    `rotate(${turn}) scale(${size})`,
    path('M0 0 C-15 -18 -13 -44 0 -60 C13 -44 15 -18 0 0 Z', { fill: color, stroke: INK, strokeWidth: 2.5 }),
    stroke('M0 -8 V-46', '#ffffff', 2, { opacity: 0.45 }),
  );

/**
 * Five petals stand 72 degrees apart; the yellow centre comes last, to cover their inner ends.
 */
const flower = (x: number, y: number, size: number, color: string): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ...[0, 72, 144, 216, 288].map((turn) =>
      group(`rotate(${turn})`, oval(0, -11, 7.5, 10, { fill: color, stroke: INK, strokeWidth: 2 })),
    ),
    circle(0, 0, 6, { fill: '#ffe08a', stroke: INK, strokeWidth: 2 }),
  );

const soil = oval(64, 108, 48, 15, { fill: '#8a6a48', stroke: INK, strokeWidth: 2.5 });
/**
 * In both patches the outer leaves come first and the upright one last, in front. The origin moved
 * to (64, 106) puts the roots on the soil.
 */
const herbs = [
  picture('xyzf_herbs_2', 128, 128, [
    oval(64, 114, 56, 13, { fill: '#2a1c3a', opacity: 0.2 }),
    soil,
    group(
      'translate(64 106)',
      leaf(-52, 0.86, '#6fa858'),
      leaf(52, 0.86, '#6fa858'),
      leaf(-24, 1.06, '#86c06a'),
      leaf(26, 1.02, '#86c06a'),
      leaf(0, 1.2, '#a4d67e'),
    ),
    flower(44, 52, 0.8, '#fff3dc'),
    flower(84, 56, 0.75, '#fff3dc'),
  ]),
  picture('xyzf_herbs_1', 128, 128, [
    oval(64, 114, 60, 13, { fill: '#2a1c3a', opacity: 0.2 }),
    circle(64, 58, 52, { fill: '#ffe9a8', opacity: 0.45 }),
    soil,
    group(
      'translate(64 106)',
      leaf(-62, 1, '#3e8e7e'),
      leaf(62, 1, '#3e8e7e'),
      leaf(-34, 1.24, '#55a794'),
      leaf(34, 1.24, '#55a794'),
      leaf(0, 1.36, '#7cc9b2'),
    ),
    flower(64, 30, 1.35, '#f08a7a'),
    flower(30, 52, 0.95, '#f7b2a0'),
    flower(98, 52, 0.95, '#f7b2a0'),
  ]),
];

/** White pictures that are tinted in the colour of a camp. */
const dyed = [
  picture('rival_disc', 104, 104, circle(52, 52, 50, { fill: '#fff' })),
  picture('rival_plate', 76, 28, [
    path('M4 4 H72 L66 14 L72 24 H4 L10 14 Z', {
      fill: '#fff',
      stroke: '#fff',
      strokeWidth: 4,
      strokeLinejoin: 'round',
    }),
  ]),
];

/**
 * The same cross twice, 18 wide in dark and then 10 wide in red, leaves an edge of 4 px.
 */
const fallen = picture('rival_dead', 72, 72, [
  stroke('M16 16 L56 56 M56 16 L16 56', '#2a1c1c', 18),
  stroke('M16 16 L56 56 M56 16 L16 56', '#e2574a', 10),
]);

/** A line of light from a player to his target, fading towards the target. */
const thread = picture('rival_line', 430, 28, [
  '<linearGradient id="thread"><stop offset="0" stop-color="#fff6c9"/><stop offset=".7" stop-color="#ffd257"/><stop offset="1" stop-color="#ffb43c" stop-opacity=".5"/></linearGradient>',
  box(0, 3, 430, 22, 11, { fill: '#ffb43c', opacity: 0.28 }),
  box(0, 9, 430, 10, 5, { fill: 'url(#thread)' }),
  ...Array.from({ length: 9 }, (_, i) =>
    path(`M${30 + 46 * i} 14 l9 -8 l14 8 l-14 8 Z`, { fill: '#fffdf2', opacity: 0.9 }),
  ),
]);

/**
 * Nine points for eight corners: i = 8 stands at 8 * 135 = 1080 degrees, three full turns, and so
 * closes the star.
 */
const STAR = [0, 1, 2, 3, 4, 5, 6, 7, 8]
  .map((i) => {
    const turn = (i * 3 * Math.PI) / 4;
    // i = 0 gives "M110 30" and i = 1 gives "L165 156".
    return `${i ? 'L' : 'M'}${(110 + 78 * Math.sin(turn)).toFixed(0)} ${(104 - 74 * Math.cos(turn)).toFixed(0)}`;
  })
  .join(' ');

/** Rune circle of a core, active or destroyed. */
const core = (name: string, light: string, deep: string, glowing: boolean): Picture =>
  picture(name, 220, 208, [
    oval(110, 108, 106, 98, { fill: deep, opacity: 0.5 }),
    oval(110, 104, 102, 95, { fill: deep, stroke: light, strokeWidth: 5 }),
    ...(glowing ? [oval(110, 104, 78, 72, { fill: light, opacity: 0.28 })] : []),
    stroke(STAR, light, 4, { opacity: 0.9 }),
    oval(110, 104, 46, 42, { fill: deep, stroke: light, strokeWidth: 4 }),
    ...(glowing ? [] : [stroke('M40 66 L86 92 L74 118 L108 146 M128 20 L118 62 L142 84', '#2a2620', 5)]),
  ]);

export const heads: Picture[] = [
  rim('xyzf_frame_zy01', '#fff0b0', '#f0b93c', '#8a5a1c'),
  rim('xyzf_frame_zy02', '#d8fbff', '#3fb9d6', '#1c5a78'),
  rim('xyzf_frame_zy03', '#eedcff', '#a06be0', '#4a2c80'),
  rim('xyzf_frame_zy04', '#dcffe2', '#58c47e', '#1f6a48'),
  rim('xyzf_frame_zy05', '#ffd9cc', '#e2604a', '#84281e'),
  ...herbs,
  ...dyed,
  fallen,
  thread,
  core('xyzf_bm_zhenfa_1', '#aef4f0', '#2a6f80', true),
  core('xyzf_bm_zhenfa_2', '#9a968c', '#5a574f', false),
];
