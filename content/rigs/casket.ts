/*
 * Draws a casket with two locks and computes its poses from the number of keys that are in place.
 * The pieces are built once per figure, and each clip turns a time into changes that pose merges
 * over the closed state, with sparks laid over it where the casket shakes, appears or opens. Piece
 * names are the link between drawing and movement. At the end a table of looks becomes a table of
 * functions, so a casket is built only when its function is called.
 */
import { brushed, circle, group, oval, path } from '../art/draw';
import { effect, many, once, out, pop, round, share, sized } from './effects/kit';
import type { Figure, Move, Pose } from './figure';
import { darker, round as disc, lighter, line, shade, shine, solid } from './ink';
import { pulse, wave } from './moments';

interface Look {
  body: string;
  trim: string;
  /** The word on the shield in front. */
  word: string;
}

const SPARKS = 10;
/** The positions of the locks, to which the keys fly. */
const LOCKS = [-88, 88] as const;
/**
 * Lies on the lid, so pose gives locks and keys the same lift as the lid. Otherwise they would
 * hang in the air when it flies off.
 */
const LOCK_Y = -137;

const shield = 'M0 -46 C18 -34 34 -36 44 -30 C46 0 32 30 0 46 C-32 30 -46 0 -44 -30 C-34 -36 -18 -34 0 -46 Z';

/** A piece that rotates around its own centre. */
const at = (name: string, x: number, y: number, svg: string, steady = false) => ({
  name,
  x,
  y,
  steady,
  svg: group(`translate(${x} ${y})`, svg),
});

function pieces({ body, trim, word }: Look) {
  const band = (d: string) => solid(d, trim, shine('M-160 -260 h320 v10 h-320 Z', 0.25), 4);
  const base =
    solid(
      'M-132 -112 H132 L122 -10 Q120 -2 112 -2 H-112 Q-120 -2 -122 -10 Z',
      body,
      shade('M-140 -120 h46 L-80 0 h-60 Z', 0.14) +
        shade('M-140 -24 h280 v30 h-280 Z', 0.14) +
        line(
          'M-100 -30 C-84 -52 -60 -50 -56 -34 C-50 -50 -28 -46 -30 -28 M100 -30 C84 -52 60 -50 56 -34 C50 -50 28 -46 30 -28',
          lighter(body, 0.35),
          5,
          { opacity: 0.8 },
        ),
      5,
    ) + band('M-124 -16 H124 L122 0 Q120 8 108 8 H-108 Q-120 8 -122 0 Z');
  // Its lower band reaches 12 below the upper edge of the base and covers the seam while the
  // casket is closed.
  const lid =
    solid(
      'M-140 -106 C-144 -176 -118 -206 -78 -210 H78 C118 -206 144 -176 140 -106 Z',
      lighter(body, 0.1),
      shade('M-160 -220 h50 C-122 -180 -122 -140 -116 -100 h-44 Z', 0.14) +
        shine('M-70 -200 H70 Q100 -198 112 -180 Q60 -190 0 -190 Q-60 -190 -112 -180 Q-100 -198 -70 -200 Z', 0.4),
      5,
    ) +
    band('M-142 -120 H142 V-100 H-142 Z') +
    band('M-40 -210 H40 L34 -224 Q0 -236 -34 -224 Z');
  const lock =
    solid(disc(0, 0, 25), trim, shade('M0 -30 h30 v60 h-30 Z', 0.14) + shine(disc(-8, -10, 8, 5), 0.6), 4) +
    solid('M0 -9 A7 7 0 0 1 5 3 L8 14 H-8 L-5 3 A7 7 0 0 1 0 -9 Z', '#3a332a', '', 1);
  const key =
    solid('M-6 -4 H6 V40 H-6 Z M6 22 H18 V30 H6 Z M6 34 H15 V41 H6 Z', '#ffd95e', '', 3.4) +
    solid(`${disc(0, -16, 17)} ${disc(0, -16, 6)}`, '#ffd95e', shine(disc(-6, -22, 5, 4), 0.7), 3.4);
  const rays = Array.from({ length: 14 }, (_, i) =>
    group(`rotate(${(i * 360) / 14})`, path('M-18 0 L0 -250 L18 0 Z', { fill: lighter(trim, 0.5), opacity: 0.45 })),
  );
  // Listed from back to front. Pieces made with at are drawn around zero and then moved to their
  // place, while base and lid are already drawn in the coordinates of the casket.
  return [
    at('halo', 0, -130, rays.join('') + circle(0, 0, 120, { fill: '#fff6d6', opacity: 0.8 })),
    at('shadow', 0, 8, oval(0, 0, 142, 15, { fill: '#2a1c3a', opacity: 0.2 }), true),
    at(
      'light',
      0,
      -112,
      path('M-110 0 L-190 -250 Q0 -310 190 -250 L110 0 Z', { fill: '#fff2b8', opacity: 0.75 }) +
        path('M-70 0 L-110 -270 Q0 -300 110 -270 L70 0 Z', { fill: '#ffffff', opacity: 0.6 }),
    ),
    at('inside', 0, -112, solid('M-130 0 C-120 -38 120 -38 130 0 Z', darker(body, 0.5), '', 4)),
    { name: 'base', steady: true, svg: base },
    { name: 'lid', y: -104, steady: true, svg: lid },
    ...LOCKS.map((x, i) => at(`lock${i}`, x, LOCK_Y, lock, true)),
    ...LOCKS.map((x, i) => at(`key${i}`, x, LOCK_Y, key)),
    at(
      'shield',
      0,
      -74,
      solid(shield, trim, shade('M0 -50 h60 v110 h-60 Z', 0.1), 4) +
        brushed(word, 0, 18, 54, { fill: darker(body, 0.4) }),
      true,
    ),
    ...many(SPARKS, (i) => {
      const star = path('M0 -18 Q3 -3 16 0 Q3 3 0 18 Q-3 3 -16 0 Q-3 -3 0 -18 Z', {
        fill: i % 2 ? '#fff6d4' : trim,
        stroke: '#c98a2a',
        strokeWidth: 2,
      });
      return at(`spark${i}`, 0, -120, star);
    }),
  ];
}

const rest = { turn: 0, wide: 1, high: 1, open: 0, glow: 0 };

/** The pose of the casket with the given number of keys. When it opens, the lid rises together with them. */
function pose(keys: number, change: Partial<typeof rest> = {}): Pose {
  const { turn, wide, high, open, glow } = { ...rest, ...change };
  // The lid rises by 170 and fades between open 0.5 and 0.9. At 0.7 it is 119 up and half
  // transparent.
  const lift: Move = { y: -170 * open, alpha: 1 - share(open, 0.5, 0.9) };
  // Key 0 is the left one: with one key only it shows, with two both do. A key in place takes the
  // alpha of the lid, so it fades along with it.
  return {
    all: { turn, wide, high },
    shadow: { alpha: 1 },
    base: { alpha: 1 },
    shield: { alpha: 1 },
    lid: { ...lift, turn: 9 * open },
    inside: { alpha: open > 0.05 ? 1 : 0 },
    light: { alpha: open, high: 0.3 + 0.7 * open },
    halo: sized(0.5 + 0.6 * glow, { alpha: glow, turn: 30 * glow }),
    ...Object.fromEntries(
      LOCKS.flatMap((_, i) => [
        [`lock${i}`, lift],
        [`key${i}`, { ...lift, alpha: keys > i ? lift.alpha : 0 }],
      ]),
    ),
  };
}

const sparks = (time: number, from: number, to: number): Pose =>
  Object.fromEntries(
    Array.from({ length: SPARKS }, (_, i) => {
      const t = share(time, from, to);
      // Spreads the ten sparks evenly from -0.45 to 0.45, so the outer ones end 207 to the side
      // and none rises exactly in the middle.
      const side = (i - (SPARKS - 1) / 2) / SPARKS;
      // The remainder adds 0, 34 or 68 to the height, so that neighbours do not form one straight
      // row.
      const move = {
        x: 460 * side * out(t),
        y: -200 * out(t) - 34 * (i % 3),
        turn: 200 * t,
        alpha: pulse(time, from, to),
      };
      return [`spark${i}`, sized(1.3 - 0.6 * t, move)];
    }),
  );

/**
 * More keys make the casket more restless: a cycle lasts 2.4, 1.9 or 1.4 seconds, and the
 * breathing gets deeper. Trembling and glow come only with two keys.
 */
const breath = (keys: number) =>
  round(2.4 - 0.5 * keys, (turn) =>
    pose(keys, {
      high: 1 + 0.014 * (1 + keys) * wave(turn),
      turn: keys > 1 ? 1.6 * wave(turn * 4) * pulse(turn, 0.5, 0.9) : 0,
      glow: keys > 1 ? 0.25 + 0.15 * wave(turn) : 0,
    }),
  );
/**
 * The shaking dies out towards 0.7 seconds, so the clip ends upright. The glow is full at the end,
 * which is also the value with which appears begins.
 */
const grows = (keys: number) =>
  once(0.7, (time) => ({
    ...pose(keys, {
      turn: 4 * Math.sin(time * 52) * (1 - time / 0.7),
      high: 1 + 0.12 * pulse(time, 0.35, 0.7),
      glow: share(time, 0.2, 0.6),
    }),
    ...sparks(time, 0.3, 0.7),
  }));
const appears = (keys: number) =>
  once(0.5, (time) => {
    const size = pop(time / 0.4);
    return {
      ...pose(keys, { wide: 0.8 + 0.2 * size, high: 0.6 + 0.4 * size, glow: 1 - share(time, 0.1, 0.5) }),
      ...sparks(time, 0, 0.5),
    };
  });

/** A casket with two locks. It trembles when both keys are in, and its lid flies off. */
export const casket = (look: Look): Figure =>
  effect(
    pieces(look),
    {
      a_1: breath(0),
      a_2: breath(1),
      a_3: breath(2),
      a_4: grows(0),
      a_5: grows(1),
      a_6: appears(0),
      a_7: appears(1),
      a_8: once(1.4, (time) => {
        const open = out(share(time, 0.85, 1.3));
        // The shaking grows to 3.5 degrees by 0.6 seconds and stops at 0.85, the moment at which
        // the lid starts to leave.
        const shakes = time < 0.85 ? 3.5 * Math.sin(time * 50) * share(time, 0.1, 0.6) : 0;
        // Ends with open and glow at 1. The loop a_9 keeps open between 0.94 and 1, above the 0.9
        // at which lid, locks and keys have faded, so they do not flicker back.
        return {
          ...pose(2, {
            turn: shakes,
            high: 1 - 0.1 * pulse(time, 0.66, 0.92) + 0.1 * pulse(time, 0.9, 1.2),
            open,
            glow: share(time, 0.5, 1.2),
          }),
          ...sparks(time, 0.85, 1.4),
        };
      }),
      a_9: round(2.4, (turn) => pose(2, { open: 0.97 + 0.03 * wave(turn), glow: 0.85 + 0.15 * wave(turn) })),
    },
    { paper: [-260, -440, 520, 480] },
  );

/**
 * The keys become the ends of the exported names, so renaming one changes the name under which the
 * casket is found.
 */
const looks: Record<string, Look> = {
  bx1: { body: '#5f9c8a', trim: '#e3c27a', word: '凡' },
  bx2: { body: '#8b68b4', trim: '#f0cd78', word: '灵' },
  bx3: { body: '#e08a3c', trim: '#ffe08a', word: '宝' },
  bx4: { body: '#c5483c', trim: '#ffd75e', word: '仙' },
  101: { body: '#6aa85a', trim: '#f0dc9a', word: '草' },
  201: { body: '#5c8fc0', trim: '#f3d9ea', word: '锦' },
  301: { body: '#d77aa0', trim: '#ffe6b0', word: '福' },
  401: { body: '#3f6f78', trim: '#c9f0e2', word: '玉' },
};

export const caskets = Object.fromEntries(
  Object.entries(looks).map(([name, look]) => [`sp_ui_qiyunbaoxia_${name}`, () => casket(look)]),
);
