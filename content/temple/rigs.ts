/*
 * Draws the animated effects of the square: rocket stands, game gates, sky lanterns and the light
 * on the stage. A maker hands effect a list of named SVG parts and a set of clips, whose functions
 * return poses keyed by part name, so the names must agree on both sides. Looping clips work with
 * a phase called turn, and moving copies of a part are spread out by adding i / count to it,
 * modulo 1. templeRigs holds the makers under the keys that tables.ts writes as plain strings.
 */
import { box, circle, oval, path } from '../art/draw';
import { eachOf, effect, many, once, out, round, share, sized } from '../rigs/effects/kit';
import { halo, ring, star } from '../rigs/effects/shapes';
import type { Figure, Pose } from '../rigs/figure';
import { line, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';

// ---- fireworks

interface Powder {
  /** Colours of the three bursts, and of the tube. */
  sparks: readonly [string, string, string];
  tube: string;
  band: string;
}

/**
 * SPARKS counts per burst, so three bursts make 66 spark parts. The part list and the poses both
 * loop up to it and must keep using the same number.
 */
const [SPARKS, GLITTER] = [22, 5];
/** Start in seconds, place and size of each burst. */
const bursts = [
  { at: 0.75, x: 0, y: -430, far: 190 },
  { at: 1.25, x: -130, y: -330, far: 130 },
  { at: 1.6, x: 140, y: -360, far: 140 },
] as const;
/**
 * Has to outlast the last burst, which starts at 1.6 and takes 1.25 seconds, ending at 2.85. A
 * later burst needs a longer clip, or its sparks are cut off before they fade.
 */
const SECONDS = 2.9;

/**
 * The middle barrel stands 16 higher than its neighbours: i % 2 is 1 for it alone, which puts its
 * top at -86 instead of -70.
 */
const tube = ({ tube: color, band }: Powder): string =>
  oval(0, 4, 56, 15, { fill: '#5a3f6e', opacity: 0.3 }) +
  solid('M-40 2 L-34 -16 H34 L40 2 Q0 14 -40 2 Z', '#f4e3dd', line('M-34 -6 H34', '#cdb0bd', 3)) +
  [-22, 0, 22]
    .map((x, i) =>
      solid(
        `M${x - 12} -14 V${-70 - 16 * (i % 2)} H${x + 12} V-14 Z`,
        color,
        box(x - 12, -46, 24, 12, 0, { fill: band }) +
          path(`M${x + 4} 0 V-100 H${x + 14} V0 Z`, { fill: '#2a1c3a', opacity: 0.16 }),
      ),
    )
    .join('');

/** A stand with rockets. The first clip waits with a glowing fuse, the second one fires. */
const firework = (powder: Powder): Figure => {
  // The burst number keeps the keys apart (b0s4, b1s4), so merging the three bursts in fly
  // overwrites no pose.
  const spark = (b: number, i: number) => `b${b}s${i}`;
  const fly = (time: number): Pose =>
    Object.assign(
      {},
      ...bursts.map(({ at, x, y, far }, b): Pose => {
        const t = share(time, at, at + 1.25);
        // A rocket climbs during the 0.7 seconds before its burst. The first one leaves at 0.05; a
        // burst earlier than 0.7 would need a launch before the clip begins.
        const rise = share(time, at - 0.7, at);
        // The rocket shows strictly between launch and burst. It travels from y -70 to the burst
        // point, for the first burst -70 - 360 * out(rise), ending at -430. The flash then appears
        // at that same point and has faded when t reaches 0.45, about 0.56 seconds later.
        return {
          [`rocket${b}`]: sized(1, {
            x: x * out(rise),
            y: -70 + (y + 70) * out(rise),
            alpha: rise > 0 && rise < 1 ? 1 : 0,
          }),
          [`flash${b}`]: sized(0.4 + 1.5 * out(t * 2.4), { x, y, alpha: t > 0 ? 0.9 * (1 - share(t, 0, 0.45)) : 0 }),
          ...Object.fromEntries(
            Array.from({ length: SPARKS }, (_, i) => {
              // Spaces the sparks evenly round a circle. Adding b radians rotates the pattern, so
              // the bursts are not copies of each other.
              const turn = (i / SPARKS) * Math.PI * 2 + b;
              // Every third spark, starting with 0, gets 0.58 of the distance. That makes an inner
              // ring of 8 sparks within an outer one of 14.
              const way = far * out(t * 1.25) * (i % 3 ? 1 : 0.58);
              // The term 96 * t * t makes the sparks sag faster and faster, like falling embers.
              // They stay opaque until t is about 0.47, where 1.9 * (1 - t) drops below 1, and
              // vanish at t 1.
              return [
                spark(b, i),
                sized(0.95 - 0.55 * t, {
                  x: x + Math.cos(turn) * way,
                  y: y + Math.sin(turn) * way + 96 * t * t,
                  turn: 90 * t,
                  alpha: t > 0 ? Math.min(1, 1.9 * (1 - t)) : 0,
                }),
              ];
            }),
          ),
        };
      }),
    );
  // Halos of the inner sparks borrow the colour of the next burst; the modulo wraps burst 2 round
  // to colour 0.
  return effect(
    [
      { name: 'tube', svg: tube(powder), steady: true },
      ...many(GLITTER, (i) => ({ name: `glitter${i}`, svg: star(i % 2 ? '#fff6c9' : powder.sparks[0], 11) })),
      ...bursts.map((_, b) => ({ name: `rocket${b}`, svg: halo(powder.sparks[b], 20) + star('#fffdf2', 15) })),
      ...bursts.map((_, b) => ({ name: `flash${b}`, svg: halo(powder.sparks[b], 110) })),
      ...bursts.flatMap((_, b) =>
        many(SPARKS, (i) => ({
          name: spark(b, i),
          svg: halo(powder.sparks[(b + (i % 3 ? 0 : 1)) % 3], 30) + star(i % 3 ? powder.sparks[b] : '#fff6da', 13),
        })),
      ),
    ],
    {
      a_1: round(1.2, (turn) => ({
        tube: { high: 1 + 0.015 * wave(turn) },
        ...eachOf('glitter', GLITTER, (i) => {
          const t = (turn + i / GLITTER) % 1;
          return sized(1.1 - 0.5 * t, { x: -30 + 15 * i, y: -92 - 44 * t, turn: 120 * t, alpha: pulse(t, 0, 1) });
        }),
      })),
      a_2: once(SECONDS, (time) => ({
        tube: { high: 1 - 0.12 * pulse(time, 0.02, 0.2), wide: 1 + 0.08 * pulse(time, 0.02, 0.2) },
        ...fly(time),
      })),
    },
    { paper: [-130, -130, 260, 260] },
  );
};

// ---- doors of the mini games

const ARMS = 3;

/** A round marble gate, filled with whirling light. */
const door = (light: string, deep: string): Figure =>
  effect(
    [
      {
        name: 'gate',
        svg:
          oval(0, 6, 124, 26, { fill: '#5a3f6e', opacity: 0.28 }) +
          solid('M-112 6 H112 L120 22 H-120 Z', '#ead2d2') +
          solid(
            'M-96 6 V-108 C-96 -236 96 -236 96 -108 V6 H58 C76 -40 78 -78 70 -108 C52 -176 -52 -176 -70 -108 C-78 -78 -76 -40 -58 6 Z',
            '#f7e9e4',
            line('M-84 -6 V-108 C-84 -218 84 -218 84 -108 V-6', '#e3b25c', 5),
          ) +
          solid('M-26 -206 Q0 -226 26 -206 L20 -182 H-20 Z', light, circle(0, -196, 7, { fill: '#fffdf2' })),
        steady: true,
      },
      { name: 'hole', svg: `<ellipse cx="0" cy="-80" rx="64" ry="82" fill="${deep}"/>`, steady: true },
      { name: 'glow', y: -80, svg: halo(light, 76, 0, -80), steady: true },
      ...many(ARMS, (i) => ({
        name: `arm${i}`,
        y: -80,
        svg: path('M0 -80 C20 -85 34 -70 31 -50 C28 -30 4 -22 -18 -30', {
          fill: 'none',
          stroke: light,
          strokeWidth: 9,
          strokeLinecap: 'round',
          opacity: 0.85,
        }),
        steady: true,
      })),
      ...many(5, (i) => ({ name: `mote${i}`, svg: star(i % 2 ? '#fffdf2' : light, 11) })),
    ],
    {
      a_1: round(3, (turn) => ({
        gate: {},
        hole: {},
        glow: { alpha: 0.75 + 0.2 * wave(turn) },
        ...eachOf('arm', ARMS, (i) => ({ turn: 360 * turn + (360 * i) / ARMS })),
        ...eachOf('mote', 5, (i) => {
          // Each mote rises twice per loop. The factor must stay a whole number, because otherwise
          // the phase at the end of the loop would differ from its start and the motes would jump.
          const t = (turn * 2 + i / 5) % 1;
          return sized(1 - 0.5 * t, { x: 52 * Math.cos(i * 2.3), y: -20 - 150 * t, alpha: pulse(t, 0, 1) });
        }),
      })),
    },
    { paper: [-140, -240, 280, 280] },
  );

// ---- lights in the air

const LANTERNS = 4;

/** Sky lanterns that rise slowly and fade. */
const lanterns = (): Figure =>
  effect(
    many(LANTERNS, (i) => ({
      name: `lantern${i}`,
      svg:
        halo('#ffc26a', 62) +
        solid('M-21 18 C-32 -8 -24 -34 0 -36 C24 -34 32 -8 21 18 Z', i % 2 ? '#f7a65a' : '#f48a5c', '', 2.4) +
        oval(0, 12, 14, 7, { fill: '#fff3c0' }),
    })),
    {
      a_1: round(12, (turn) =>
        eachOf('lantern', LANTERNS, (i) => {
          const t = (turn + i / LANTERNS) % 1;
          // Alpha is zero at both ends of the rise, which hides the leap from y -240 back to 90.
          // It holds its full 0.95 from t 0.2 to about 0.58.
          return sized(0.95 - 0.5 * t, {
            x: -90 + 60 * i + 22 * Math.sin(6.3 * t + i),
            y: 90 - 330 * t,
            turn: 4 * Math.sin(12 * t + i),
            alpha: 0.95 * Math.min(1, 5 * t, 2.4 * (1 - t)),
          });
        }),
      ),
    },
    { paper: [-80, -80, 160, 160] },
  );

/** Lets the champion's stage shine. */
const stageLight = (): Figure =>
  effect(
    [
      { name: 'ring', svg: ring('#ffe2a0', 96, 5) + halo('#ffdf9a', 96) },
      ...many(8, (i) => ({ name: `spark${i}`, svg: star(i % 2 ? '#fffdf2' : '#ffd27a', 12) })),
    ],
    {
      a_1: round(2.6, (turn) => ({
        ring: { wide: 1.7 + 0.05 * wave(turn), high: 0.95 + 0.03 * wave(turn), alpha: 0.35 + 0.1 * wave(turn) },
        ...eachOf('spark', 8, (i) => {
          const t = (turn + i / 8) % 1;
          // 0.785 is about a quarter of pi, so the eight sparks start evenly round an ellipse of
          // 170 by 92, then rise by 90.
          return sized(1 - 0.4 * t, {
            x: 170 * Math.cos(i * 0.785),
            y: 92 * Math.sin(i * 0.785) - 90 * t,
            alpha: pulse(t, 0, 1),
          });
        }),
      })),
    },
    { paper: [-110, -110, 220, 220] },
  );

export const templeRigs: Record<string, () => Figure> = {
  sp_temple_firework: () => firework({ sparks: ['#ff9fb0', '#8fe3d6', '#ffd98a'], tube: '#c9504a', band: '#f0c46a' }),
  sp_temple_firework_gold: () =>
    firework({ sparks: ['#ffe08a', '#ffb46a', '#fff3c4'], tube: '#d99a3a', band: '#b3474b' }),
  // The number at the end is the id of the game, not the position of its door: tables.ts builds
  // the key from the room's id.
  sp_temple_door_1: () => door('#9fd0ff', '#2f4f8a'),
  sp_temple_door_2: () => door('#ffcf8a', '#8a5326'),
  sp_temple_door_3: () => door('#ffe48a', '#6b5320'),
  sp_temple_door_4: () => door('#a8ecc0', '#2b6a58'),
  sp_temple_door_5: () => door('#e6b4ff', '#5a3a86'),
  sp_temple_lanterns: lanterns,
  sp_temple_stage: stageLight,
};
