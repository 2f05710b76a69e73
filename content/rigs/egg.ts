/*
 * Builds an egg figure from two colours: a jagged lower half, a matching lid, a light behind them
 * and four sparks. The joints and clips are shared by all eggs, while the drawings are made for
 * each call of egg. A clip's pose turns a time in seconds into offsets for joints by name, so
 * joint names, the parts' "on" fields and pose keys must agree. Both bursting clips lift the lid,
 * but a_2 brings it back and a_5 fades the egg out.
 */
import { circle, oval } from '../art/draw';
import type { Clip, Figure, Joint, Part } from './figure';
import { hooksFor } from './hooks';
import { INK, line, shade, solid } from './ink';
import { pulse, wave } from './moments';

export interface EggLooks {
  shell: string;
  spots: string;
}

/**
 * The x positions at rest. The index gives the names spark0 to spark3 in joints, parts and both
 * bursting clips, so a value added here reaches all of them.
 */
const SPARKS = [-70, -24, 28, 72];
const joints: readonly Joint[] = [
  { name: 'all', x: 0, y: 0 },
  { name: 'egg', parent: 'all', x: 0, y: -4 },
  { name: 'top', parent: 'egg', x: 0, y: -66 },
  { name: 'light', parent: 'all', x: 0, y: -64 },
  ...SPARKS.map((x, i) => ({ name: `spark${i}`, parent: 'all', x, y: -80 })),
  { name: 'center', parent: 'all', x: 0, y: -60 },
];

/** The egg rests, trembles, or bursts open and becomes whole again. */
const clips: Record<string, Clip> = {
  a_1: { seconds: 2.6, loop: true, pose: (time) => ({ all: { high: 1 + 0.012 * wave(time / 2.6) } }) },
  a_3: {
    seconds: 1.8,
    loop: true,
    pose(time) {
      const shakes = pulse(time, 0.2, 1);
      return { egg: { turn: 9 * shakes * wave(time * 4) }, all: { y: -10 * pulse(time, 1.1, 1.45) } };
    },
  },
  a_2: {
    seconds: 0.8,
    events: [[0.3, 'e_hit']],
    // Lid and light follow the same value, so the light grows with the gap. The sparks depend on
    // time alone and move from rest: at 0.5 s spark3 is shifted by 72 * 0.5 * 0.5 = 18 and raised
    // by 45.
    pose(time) {
      const open = pulse(time, 0.22, 0.78);
      return {
        egg: { turn: 8 * wave(time * 7) * pulse(time, 0, 0.3) },
        all: { wide: 1 + 0.12 * pulse(time, 0.16, 0.4), high: 1 - 0.12 * pulse(time, 0.1, 0.3) },
        top: { y: -64 * open, turn: 36 * open },
        light: { alpha: open, wide: 0.4 + open, high: 0.4 + open },
        ...Object.fromEntries(
          SPARKS.map((x, i) => [`spark${i}`, { alpha: open, x: x * 0.5 * time, y: -90 * time, turn: 140 * time }]),
        ),
      };
    },
  },
  /** Animation for an egg among others: it nods only from time to time. */
  a_4: {
    seconds: 3.2,
    loop: true,
    pose(time) {
      const nods = pulse(time, 0.4, 1.4);
      return { egg: { turn: 6 * nods * wave(time * 2.2) }, all: { high: 1 + 0.014 * wave(time / 3.2) } };
    },
  },
  /** The egg is hit, cracks and bursts. */
  a_5: {
    seconds: 1.3,
    events: [[0.8, 'e_hit']],
    pose(time) {
      const hit = pulse(time, 0, 0.18) + pulse(time, 0.3, 0.48);
      // A clamped ramp, so that the lid stays off: 0 until 0.66 s, 0.5 at 0.81 s, 1 from 0.96 s.
      const open = Math.min(1, Math.max(0, (time - 0.66) / 0.3));
      // Begins before the lid has finished rising and is complete at 1.2 s, just ahead of the
      // clip's end. The egg and its top both need this fade, because alpha acts on a bone's own
      // parts and not on child bones.
      const gone = Math.min(1, Math.max(0, (time - 0.86) / 0.34));
      return {
        egg: { turn: 9 * wave(time * 6) * pulse(time, 0, 0.7), alpha: 1 - gone, y: 10 * gone },
        all: { wide: 1 + 0.1 * hit, high: 1 - 0.12 * hit },
        top: { y: -90 * open, turn: 50 * open, alpha: 1 - gone },
        light: { alpha: pulse(time, 0.6, 1.3), wide: 0.4 + 1.1 * open, high: 0.4 + 1.1 * open },
        ...Object.fromEntries(
          SPARKS.map((x, i) => [
            `spark${i}`,
            { alpha: pulse(time, 0.66, 1.28), x: x * open, y: -70 * open + 60 * gone, turn: 200 * time },
          ]),
        ),
      };
    },
  },
};

/**
 * The light comes before the halves and is therefore seen only around them and through the gap.
 * The lid's jagged edge reaches a pixel or two below that of the bottom, which keeps the closed
 * egg free of a slit.
 */
function parts({ shell, spots }: EggLooks): Part[] {
  const spot = (x: number, y: number, size: number): string =>
    oval(x, y, size, size * 0.8, { fill: spots, opacity: 0.85 });
  return [
    { name: 'shadow', on: 'all', svg: oval(0, -3, 46, 8, { fill: '#2a1c3a', opacity: 0.18 }) },
    {
      name: 'light',
      on: 'light',
      hidden: true,
      svg:
        circle(0, -64, 70, { fill: '#fff3b0', opacity: 0.55 }) + circle(0, -64, 44, { fill: '#ffffff', opacity: 0.8 }),
    },
    {
      name: 'bottom',
      on: 'egg',
      svg: solid(
        'M-46 -62 L-30 -50 L-16 -64 L0 -50 L16 -64 L30 -50 L46 -62 C50 -24 28 -4 0 -4 C-28 -4 -50 -24 -46 -62 Z',
        shell,
        spot(-24, -30, 10) + spot(18, -22, 12) + shade('M20 -80 H60 V0 H10 C30 -16 32 -44 20 -80 Z', 0.12),
      ),
    },
    {
      name: 'top',
      on: 'top',
      svg: solid(
        'M-46 -60 C-44 -96 -22 -122 0 -122 C22 -122 44 -96 46 -60 L30 -49 L16 -63 L0 -49 L-16 -63 L-30 -49 Z',
        shell,
        spot(8, -92, 13) + spot(-24, -76, 8) + spot(32, -70, 7),
      ),
    },
    ...SPARKS.map((x, i) => ({
      name: `spark${i}`,
      on: `spark${i}`,
      hidden: true,
      svg: solid(`M${x - 9} -76 L${x} -90 L${x + 10} -78 L${x + 2} -70 Z`, shell, line('', INK, 1), 2.4),
    })),
  ];
}

const hooks = hooksFor(120, 110);

/** An egg that can hatch. */
export const egg = (looks: EggLooks): Figure => ({
  joints: [...hooks, ...joints],
  parts: parts(looks),
  clips,
  hooks: [...hooks.map(({ name }) => name), 'center'],
});
