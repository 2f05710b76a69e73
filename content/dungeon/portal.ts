/*
 * Builds the looping figure of a portal from flat and upright parts. The effect is created first,
 * and its joints are then hung on two additional ones, so that the ring can be squashed as a whole
 * while the whirl above it keeps its height.
 */
import { eachOf, effect, many, round, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { pulse, wave } from '../rigs/moments';

const [ARMS, MOTES] = [3, 8];
const [LIGHT, RIM] = ['#bfe4ff', '#6fa6e8'];

/** An arm of the whirl: from the middle to the rim. */
const arm = `<path d="M0 0 C26 -6 44 12 40 38 C36 62 6 74 -22 64" fill="none" stroke="${LIGHT}" stroke-width="11" stroke-linecap="round" opacity=".85"/>`;

/** A portal: a whirl of light above a ring of signs. */
export const portal = (): Figure => {
  // The animation already addresses flat and upright by name, although these joints are added
  // further down.
  const figure = effect(
    [
      { name: 'ring', svg: ring(RIM, 112, 8) + ring(LIGHT, 88, 4) + halo(RIM, 100), steady: true },
      { name: 'glow', svg: halo(RIM, 120), steady: true },
      { name: 'gate', svg: `<circle r="78" fill="#24396b" stroke="${LIGHT}" stroke-width="8"/>`, steady: true },
      ...many(ARMS, (i) => ({ name: `arm${i}`, svg: arm, steady: true })),
      ...many(MOTES, (i) => ({ name: `mote${i}`, svg: i % 2 ? star('#f2fbff', 12) : halo(LIGHT, 12) })),
    ],
    {
      a_1: round(3, (turn) => ({
        flat: { high: 0.3 },
        upright: { y: -104, wide: 0.8 + 0.02 * wave(turn), high: 1.16 - 0.02 * wave(turn) },
        ring: { turn: 60 * turn },
        glow: { alpha: 0.7 + 0.2 * wave(turn) },
        ...eachOf('arm', ARMS, (i) => ({ turn: 360 * turn + (360 * i) / ARMS })),
        ...eachOf('mote', MOTES, (i) => {
          // Two climbs per round, staggered by an eighth: at turn 0.5, mote 3 has t = (1 + 0.375)
          // % 1 = 0.375 and is about 71 px up. Whole climbs let the loop close without a jump.
          const t = (turn * 2 + i / MOTES) % 1;
          return sized(1 - 0.5 * t, {
            x: 104 * Math.cos(i * 2.1),
            y: 26 * Math.sin(i * 2.1) - 190 * t,
            alpha: pulse(t, 0, 1),
          });
        }),
      })),
    },
    { paper: [-130, -130, 260, 260] },
  );
  // The ring lies flat on the ground, the whirl is upright above it.
  const parentOf = (name: string): string | undefined => {
    if (name === 'ring') return 'flat';
    // Motes match neither case and keep the parent they had.
    return /^(glow|gate|arm)/.test(name) ? 'upright' : undefined;
  };
  const joints = figure.joints.map((joint) => ({ ...joint, parent: parentOf(joint.name) ?? joint.parent }));
  const more = ['flat', 'upright'].map((name) => ({ name, parent: 'all', x: 0, y: 0 }));
  return { ...figure, joints: [...joints, ...more] };
};
