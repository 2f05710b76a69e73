/*
 * Builds a flash of light from a core, a ring, rays and eight sparks in three colours. The parts
 * are marked hidden, and the clips set the alpha of each one in every frame. Clips a_1 to a_13
 * flare up once in 0.7 seconds, except a_2, which a later entry replaces with a loop that glows
 * on.
 */
import { path } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from './figure';
import { hooksFor } from './hooks';
import { pulse, wave } from './moments';

export interface EffectLooks {
  /** Of the middle, the rim and the sparks. */
  colors: readonly [string, string, string];
}

const SPARKS = 8;

/**
 * These joints all lie at zero, so scaling and turning happen around the middle of the flash.
 */
const joints: Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'center', parent: 'all', x: 0, y: 0 },
  { name: 'core', parent: 'all', x: 0, y: 0 },
  { name: 'ring', parent: 'all', x: 0, y: 0 },
  { name: 'rays', parent: 'all', x: 0, y: 0 },
  ...Array.from({ length: SPARKS }, (_, i) => ({ name: `spark${i}`, parent: 'all', x: 0, y: 0 })),
];

/**
 * Fast at first and then slower: 0.5 gives 0.875. It is meant for 0 to 1 and keeps growing above
 * that, which is why burst limits the doubled share of the core.
 */
const out = (t: number): number => 1 - (1 - t) ** 3;

/** Sparks fly apart; `share` 0 to 1 is how far they have come. */
const sparks = (share: number, far: number): Pose =>
  Object.fromEntries(
    Array.from({ length: SPARKS }, (_, i) => {
      // Odd sparks are moved on by 0.3 of a step, so spark 1 flies at 58.5 degrees and not at 45,
      // which makes the ring less regular.
      const angle = ((i + 0.3 * (i % 2)) / SPARKS) * Math.PI * 2;
      // Odd sparks go the full way, even ones 76 percent of it: 150 and 114 in a burst.
      const way = far * out(share) * (i % 2 ? 1 : 0.76);
      const size = 0.4 + 0.8 * (1 - share);
      return [
        `spark${i}`,
        {
          x: Math.cos(angle) * way,
          y: Math.sin(angle) * way,
          turn: 200 * share,
          wide: size,
          high: size,
          alpha: pulse(share, -0.2, 1),
        },
      ];
    }),
  );

const scaled = (size: number, alpha: number, turn = 0): Pose[string] => ({ wide: size, high: size, alpha, turn });

/** Flares up and is gone. */
export const burst = (seconds: number, hit = seconds * 0.3): Clip => ({
  seconds,
  events: [
    [hit, 'e_hit'],
    [seconds * 0.9, 'e_end'],
  ],
  // The core runs at double speed and has its full size at half time, while ring and rays grow
  // until the end. With 0.7 seconds and the default hit, the events fall at 0.21 and 0.63.
  pose(time) {
    const share = time / seconds;
    return {
      core: scaled(0.3 + 0.9 * out(Math.min(1, share * 2)), pulse(share, -0.15, 0.7)),
      ring: scaled(0.2 + 1.1 * out(share), pulse(share, -0.1, 0.95)),
      rays: scaled(0.4 + 0.8 * out(share), pulse(share, 0, 0.8), 40 * share),
      ...sparks(share, 150),
    };
  },
});

/** Glows on. */
export const glow = (seconds: number): Clip => ({
  seconds,
  loop: true,
  // The sparks are frozen at 0.72 of their flight, and only the distance passed to them swings,
  // between 106 and 134.
  pose(time) {
    const turn = time / seconds;
    return {
      core: scaled(0.8 + 0.08 * wave(turn), 0.55 + 0.15 * wave(turn)),
      ring: scaled(0.86 + 0.05 * wave(turn, 0.2), 0.7 + 0.2 * wave(turn, 0.2)),
      rays: scaled(0.9, 0.5 + 0.1 * wave(turn, 0.5), 45 * turn),
      ...sparks(0.72, 120 + 14 * wave(turn)),
    };
  },
});

const hooks = hooksFor(200, 200);

function parts({ colors: [middle, rim, spark] }: EffectLooks): Part[] {
  const ray = Array.from(
    { length: 8 },
    (_, i) =>
      `<path d="M0 -30 L-9 -128 L0 -150 L9 -128 Z" transform="rotate(${i * 45})" fill="${rim}" opacity="${i % 2 ? 0.5 : 0.85}"/>`,
  ).join('');
  const star = path('M0 -15 Q2 -2 13 0 Q2 2 0 15 Q-2 2 -13 0 Q-2 -2 0 -15 Z', { fill: spark });
  return [
    { name: 'rays', on: 'rays', hidden: true, light: true, svg: ray },
    {
      name: 'core',
      on: 'core',
      hidden: true,
      light: true,
      svg: `<radialGradient id="core"><stop offset="0" stop-color="#fff"/><stop offset=".4" stop-color="${middle}"/><stop offset="1" stop-color="${middle}" stop-opacity="0"/></radialGradient><circle r="96" fill="url(#core)"/>`,
    },
    {
      name: 'ring',
      on: 'ring',
      hidden: true,
      light: true,
      svg: `<circle r="104" fill="none" stroke="${rim}" stroke-width="9"/><circle r="90" fill="none" stroke="${middle}" stroke-width="3"/>`,
    },
    ...Array.from({ length: SPARKS }, (_, i) => ({ name: `spark${i}`, on: `spark${i}`, hidden: true, svg: star })),
  ];
}

/** A flash of light about its own middle. */
export const effect = (looks: EffectLooks): Figure => ({
  joints: [...hooks, ...joints],
  parts: parts(looks),
  paper: [-160, -160, 320, 320],
  fine: 1,
  clips: {
    ...Object.fromEntries(Array.from({ length: 13 }, (_, i) => [`a_${i + 1}`, burst(0.7)])),
    a_2: glow(2),
  },
  hooks: [...hooks.map(({ name }) => name), 'center'],
});
