/*
 * Builds two animated figures: a bridge whose planks sway in a travelling wave, and a drum with
 * two sticks. Both are made of named parts, listed from the back to the front, and of functions
 * that return the position of the parts for a moment. The drum has a repeating rhythm and a single
 * final beat, which share `beaten` so that sticks and skin move together.
 */
import { circle, path } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, rays, ring, star } from '../rigs/effects/shapes';
import type { Figure } from '../rigs/figure';
import { darker, INK, line, shade, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';
import { planks, rope, underBridge } from './scenery';

// A swaying bridge between the ships, and the drum shown during the search for an opponent.

const LENGTH = 560;
/**
 * `PARTS` times `PART` must equal `LENGTH`, here 7 * 80 = 560, or the planks would not fill the
 * bridge.
 */
const PARTS = 7;
const PART = 80;
/**
 * The ropes are drawn at x 7 and 97, so moving them by 52 puts them at -45 and 45, evenly around
 * the middle.
 */
const centred = (svg: string): string => `<g transform="translate(-52 0)">${svg}</g>`;

/**
 * The planks of part 2 reach from y 160 to 240 and have their `y` at 200, in the middle, so they
 * tilt around their own centre. Each part is a seventh of a turn apart from the next, which
 * spreads one full wave over the length. The ropes stay still.
 */
const bridge = (): Figure =>
  effect(
    [
      { name: 'shade', svg: centred(underBridge()), steady: true },
      ...many(PARTS, (i) => ({
        name: `planks${i}`,
        y: i * PART + PART / 2,
        svg: centred(planks(i * PART, (i + 1) * PART)),
        steady: true,
      })),
      { name: 'ropes', svg: centred(rope(7) + rope(97)), steady: true },
    ],
    {
      a_1: round(3, (turn) => ({
        shade: { x: 3 * wave(turn, 0.1) },
        ...eachOf('planks', PARTS, (i) => ({
          x: 1.6 * wave(turn, i / PARTS),
          turn: 0.5 * wave(turn, i / PARTS + 0.2),
        })),
      })),
    },
    { paper: [-60, 0, 120, LENGTH] },
  );

const [LACQUER, GOLD, SKIN] = ['#2f6f80', '#f0c24a', '#f7e8c8'];

/** The drum hangs in a frame of two dragon posts, with its skin to the front. */
const frame =
  solid('M-150 150 L-138 -120 H-118 L-112 150 Z M150 150 L138 -120 H118 L112 150 Z', '#8a4f2c', '', 4) +
  solid(
    'M-176 -118 Q0 -168 176 -118 L170 -92 Q0 -140 -170 -92 Z',
    '#a8603a',
    line('M-150 -110 Q0 -152 150 -110', GOLD, 5),
    4,
  ) +
  solid('M-176 -118 C-200 -130 -196 -154 -176 -152 C-180 -140 -172 -134 -160 -128 Z', GOLD, '', 3.4) +
  solid('M176 -118 C200 -130 196 -154 176 -152 C180 -140 172 -134 160 -128 Z', GOLD, '', 3.4) +
  solid('M-182 146 H-84 V164 H-182 Z M84 146 H182 V164 H84 Z', darker('#8a4f2c', 0.2), '', 4) +
  line('M-80 -128 L-62 -76 M80 -128 L62 -76', INK, 8) +
  line('M-80 -128 L-62 -76 M80 -128 L62 -76', '#e7cf9c', 4);

/**
 * One of three equal swirls. `skin` shrinks it, moves it up by 34 px and then turns it by 0, 120
 * or 240 degrees around the centre; SVG applies that list from right to left.
 */
const swirl = 'M-34 12 C-34 -26 18 -34 22 -2 C24 20 -8 22 -8 4 C-8 -6 6 -6 6 2';
const drumhead =
  solid(
    'M0 -106 A106 106 0 1 1 -0.1 -106 Z',
    LACQUER,
    shade('M20 -120 C120 -60 120 60 10 120 H130 V-120 Z', 0.16),
    4.4,
  ) +
  Array.from({ length: 18 }, (_, i) => {
    const angle = (i / 18) * 2 * Math.PI;
    // At a radius of 95 px with a size of 5, the studs fit between the skin, which ends at 82, and
    // the rim at 106.
    return circle(95 * Math.cos(angle), 95 * Math.sin(angle), 5, { fill: GOLD, stroke: INK, strokeWidth: 2 });
  }).join('');
const skin =
  circle(0, 0, 82, { fill: SKIN, stroke: INK, strokeWidth: 3.4 }) +
  circle(0, 0, 70, { fill: 'none', stroke: '#d9b070', strokeWidth: 3 }) +
  [0, 120, 240]
    .map((turn) =>
      path(swirl, {
        fill: 'none',
        stroke: LACQUER,
        strokeWidth: 9,
        strokeLinecap: 'round',
        transform: `rotate(${turn}) translate(0 -34) scale(0.8)`,
      }),
    )
    .join('');
/** A drumstick. Its origin is the lower end of the handle. */
const mallet =
  line('M0 0 V-104', INK, 15) +
  line('M0 -2 V-102', '#c98a4a', 9) +
  solid('M-17 -104 A17 17 0 1 1 17 -104 A17 17 0 1 1 -17 -104 Z', '#d9583c', '', 3.6) +
  line('M0 4 C-12 16 8 24 -3 38', GOLD, 5);

const SPARKS = 12;
/** Angles in degrees of a stick away from the drum, and on its skin. */
const [AWAY, BLOW] = [26, 44];

const drum = (): Figure => {
  // Sets both sticks and the drum from two strengths between 0 and 1. The left stick turns from
  // -26 to 18 degrees and the right one mirrors it.
  const beaten = (left: number, right: number) => {
    // The stronger blow decides, so two sticks at once do not press the skin twice as far. It
    // shrinks by up to 4.5 % while the body grows by 2 %.
    const hit = Math.max(left, right);
    return {
      drumhead: sized(1 + 0.02 * hit),
      skin: sized(1 - 0.045 * hit),
      mallet0: { turn: -AWAY + BLOW * left, alpha: 1 },
      mallet1: { turn: AWAY - BLOW * right, alpha: 1 },
    };
  };
  // The sticks come after the skin to pass in front of it. Their drawing is moved to the same
  // point as their `x` and `y`, which makes the end of the handle the centre of the turn.
  return effect(
    [
      { name: 'rays', svg: rays('#ffe9a8', 16, 110, 215, 12) },
      { name: 'frame', svg: frame, steady: true },
      { name: 'drumhead', svg: drumhead, steady: true },
      { name: 'skin', svg: skin, steady: true },
      { name: 'wave', svg: ring('#fff3c4', 84, 9) },
      { name: 'light', svg: halo('#ffe28a', 130) },
      ...many(2, (i) => ({
        name: `mallet${i}`,
        x: i ? 76 : -76,
        y: 96,
        svg: `<g transform="translate(${i ? 76 : -76} 96)">${mallet}</g>`,
        steady: true,
      })),
      ...many(SPARKS, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fff3c4' : '#ffcf4a', 18) })),
    ],
    {
      // Rhythm: left, right, and two quick beats.
      a_1: round(1.6, (turn) => {
        const time = turn * 1.6;
        // A blow begins 0.12 s before its beat and ends 0.14 s after it. The first starts at 0.08
        // s and the last ends at 1.34 s, so the sticks rest where the round of 1.6 s repeats.
        const blow = (...at: number[]): number => Math.max(...at.map((when) => pulse(time, when - 0.12, when + 0.14)));
        // The latest beat that has passed. Before the first one it is -0.4, the beat at 1.2 s of
        // the previous round, so the ring has already faded when the round starts again.
        const last = [0.2, 0.6, 1, 1.2].findLast((at) => at <= time) ?? -0.4;
        // Restarts the ring with each beat: at 0.7 s the last beat was at 0.6 s, which gives 0.1 /
        // 0.38 or about 0.26. The quick beat at 1.2 s cuts off the ring of the one before.
        const t = share(time, last, last + 0.38);
        return {
          ...beaten(blow(0.2, 1), blow(0.6, 1.2)),
          wave: sized(0.5 + 0.8 * out(t), { alpha: 0.8 * (1 - t) }),
        };
      }),
      // The final beat, when an opponent was found.
      a_2: once(0.8, (time) => {
        const blow = pulse(time, 0, 0.28);
        // Starts at 0.14 s, halfway through the blow, so light and sparks do not come before the
        // stick lands. The checks for `t > 0` below keep them hidden until then.
        const t = share(time, 0.14, 0.8);
        return {
          ...beaten(blow, blow),
          rays: sized(0.7 + 0.4 * out(t), { turn: 20 * t, alpha: t > 0 ? 1 - t : 0 }),
          light: sized(0.5 + out(t), { alpha: t > 0 ? 0.9 * (1 - t) : 0 }),
          wave: sized(0.6 + 1.5 * out(t), { alpha: t > 0 ? 1 - t : 0 }),
          ...eachOf('spark', SPARKS, (i) => {
            const angle = (i / SPARKS) * 2 * Math.PI;
            // The sparks start 70 px from the centre, still over the skin, and end at 220 px, just
            // inside the paper of 230 px.
            const far = 70 + 150 * out(t);
            return sized(1.3 - 0.8 * t, {
              x: far * Math.cos(angle),
              y: far * Math.sin(angle),
              turn: 160 * t,
              alpha: t > 0 ? 1 - t : 0,
            });
          }),
        };
      }),
    },
    { paper: [-230, -230, 460, 460] },
  );
};

/**
 * Functions, so that neither figure is put together before it is needed.
 */
export const towerProps: Record<string, () => Figure> = { sp_dt_bridge: bridge, sp_dt_drum: drum };
