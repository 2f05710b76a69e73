/*
 * Builds three animated figures for the fair: a drum, exploding firecrackers and a beast. The
 * first two are lists of drawn parts with clips, and a clip turns the time into a pose that
 * addresses parts by name, so names in poses and part lists have to match. The beast is taken from
 * the general beast rig and gets two more parts and renamed clips. The exported record holds
 * functions, so a figure is built when its entry is called.
 */
import { box, brushed, circle, path } from '../art/draw';
import { beast } from '../rigs/beast';
import { eachOf, effect, many, once, out, pop, round, share, sized } from '../rigs/effects/kit';
import { halo, puff, rays, ring, star, words } from '../rigs/effects/shapes';
import type { Clip, Figure, Pose } from '../rigs/figure';
import { round as disc, INK, line, shade, solid } from '../rigs/ink';
import { pulse, wave } from '../rigs/moments';
import { moments } from '../rigs/pets';

const [RED, DARK, GOLD, SKIN] = ['#d8432f', '#8c1f1a', '#f2c765', '#fdf0d4'];

// ---- the drum

const SPARKS = 10;
/**
 * The angle of place i out of count, in radians. Place 4 of 16 is a quarter turn and lies at the
 * bottom, since y grows downwards. Studs, sparks and scraps all share it.
 */
const spin = (i: number, count: number): number => (i / count) * 2 * Math.PI;

/** The drum is tilted, so that its skin is visible. */
const barrel =
  solid('M-96 92 L-128 150 H-94 L-66 104 Z M96 92 L128 150 H94 L66 104 Z', '#8a4f2c', shade('M60 80 H140 V160 H90 Z')) +
  solid(disc(0, 0, 136), RED, shade('M30 -150 C150 -80 150 80 20 150 H160 V-150 Z', 0.16), 4) +
  circle(0, 0, 121, { fill: 'none', stroke: GOLD, strokeWidth: 5 }) +
  Array.from({ length: 16 }, (_, i) =>
    circle(Math.cos(spin(i, 16)) * 121, Math.sin(spin(i, 16)) * 121, 6.5, { fill: GOLD, stroke: INK, strokeWidth: 2 }),
  ).join('');
/**
 * A part of its own, because a beat pushes the skin in while the barrel swells.
 */
const skin =
  solid(disc(0, 0, 106), SKIN, shade('M20 -110 C110 -60 110 60 10 110 H120 V-110 Z', 0.08), 3.5) +
  circle(0, 0, 92, { fill: 'none', stroke: '#e0b878', strokeWidth: 3 }) +
  brushed('春', 0, 46, 130, { fill: RED });
/**
 * Drawn with the grip at 0, 0 and the head 104 units above it, so that it can turn around the
 * grip. The wider ink line underneath leaves an edge of 3 units on each side of the wood.
 */
const mallet =
  line('M0 0 L0 -96', INK, 15) +
  line('M0 0 L0 -96', '#b9783c', 9) +
  solid(disc(0, -104, 21), '#e0503f', shade('M4 -128 H28 V-80 H-4 Q18 -104 4 -128 Z')) +
  line('M0 2 C-10 12 8 20 -2 32', GOLD, 4);

/** The angle of the drumsticks between beats, in degrees. */
const AWAY = -16;
/**
 * How strongly one beat shakes the drum, from the hit until 0.16 seconds later.
 */
const struck = (time: number, at: number): number => pulse(time, at, at + 0.16);

/** The drumsticks strike one after another, with rings and sparks on the skin. */
const beating = (time: number, beats: readonly number[]): Pose => {
  // Takes the strongest beat instead of a sum. The quick beats are 0.13 seconds apart and their
  // windows overlap, so a sum would shake the drum too far.
  const hit = Math.max(...beats.map((at) => struck(time, at)));
  // Beats alternate between the sticks by their position in the list: the left one takes the
  // first, third and fifth, the right one the others.
  const swing = (side: number): number => {
    const own = beats.filter((_, i) => i % 2 === side);
    // Each swing starts 0.13 seconds before its beat, so that the stick lands on time. The closest
    // beats of one stick, 0.65 and 0.91, are 0.26 apart, so their swings just meet without
    // overlapping. The 0 keeps the result finite when a side has no beats.
    return Math.max(0, ...own.map((at) => pulse(time, at - 0.13, at + 0.13)));
  };
  // The latest beat so far, which needs the beats in rising order. Before the first one it is -9,
  // and the checks for last > 0 then hide the ring and the sparks. A beat therefore has to lie
  // after 0.
  const last = beats.findLast((at) => at <= time) ?? -9;
  // Ring and sparks take 0.4 seconds, and a new beat starts them again even if the last round has
  // not finished.
  const t = share(time, last, last + 0.4);
  // A full swing takes the left stick from -16 to 58 degrees, which brings its head close to the
  // middle of the skin; the right one mirrors it. The sparks fly from 90 to 200 units out and sink
  // a little as they fade.
  return {
    barrel: sized(1 + 0.03 * hit),
    skin: sized(1 - 0.05 * hit),
    mallet0: { turn: AWAY + 74 * swing(0), alpha: 1 },
    mallet1: { turn: -AWAY - 74 * swing(1), alpha: 1 },
    wave: sized(0.7 + 0.7 * out(t), { alpha: last > 0 ? 0.9 * (1 - t) : 0 }),
    ...eachOf('spark', SPARKS, (i) => ({
      x: Math.cos(spin(i, SPARKS)) * (90 + 110 * out(t)),
      y: Math.sin(spin(i, SPARKS)) * (90 + 110 * out(t)) + 40 * t * t,
      turn: 200 * t,
      alpha: last > 0 ? 1 - t : 0,
    })),
  };
};
/**
 * In seconds. The last beat leaves exactly the 0.4 seconds that its sparks need before the clip
 * ends at 1.5, so a later beat needs a longer clip.
 */
const BEATS = [0.25, 0.45, 0.65, 0.78, 0.91, 1.1];

/**
 * The clips are entrance, rest, beating and exit, in that order. Each stick gets its grip position
 * twice, as x and y of the part and through place in the drawing, so change both together.
 */
const drum = (): Figure =>
  effect(
    [
      { name: 'wave', svg: ring('#ffe2a0', 140, 12) + ring('#ffb35a', 122, 5) },
      { name: 'barrel', svg: barrel, steady: true },
      { name: 'skin', svg: skin, steady: true },
      ...many(2, (i) => ({ name: `mallet${i}`, x: i ? 92 : -92, y: 70, svg: place(i ? 92 : -92, 70, mallet) })),
      ...many(SPARKS, (i) => ({
        name: `spark${i}`,
        svg: i % 2 ? star('#fff3c4', 15) : box(-7, -4, 14, 8, 1, { fill: i % 4 ? GOLD : RED }),
      })),
    ],
    {
      a_1: once(0.6, (time) => {
        const size = pop(time / 0.5);
        // Fully visible after 0.2 seconds, while the drum is still growing.
        const whole = sized(size, { alpha: Math.min(1, 5 * time) });
        // The sticks fade in from 0.4 seconds on, when the drum has almost reached its size.
        const resting = { alpha: share(time, 0.4, 0.6) };
        return {
          barrel: whole,
          skin: whole,
          mallet0: { turn: AWAY, ...resting },
          mallet1: { turn: -AWAY, ...resting },
        };
      }),
      a_2: round(1.6, (turn) => ({
        barrel: sized(1 + 0.012 * wave(turn)),
        skin: sized(1 + 0.012 * wave(turn)),
        mallet0: { turn: AWAY + 3 * wave(turn), alpha: 1 },
        mallet1: { turn: -AWAY - 3 * wave(turn), alpha: 1 },
      })),
      a_3: once(1.5, (time) => beating(time, BEATS)),
      a_4: once(0.4, (time) => {
        const alpha = 1 - time / 0.4;
        // Shrinks to a fifth of the size while fading out. The sticks below only fade and keep
        // their resting angles.
        const whole = sized(1 - 0.8 * out(time / 0.4), { alpha });
        return { barrel: whole, skin: whole, mallet0: { turn: AWAY, alpha }, mallet1: { turn: -AWAY, alpha } };
      }),
    },
    { paper: [-230, -230, 460, 460], fine: 1.1 },
  );

function place(x: number, y: number, svg: string): string {
  return `<g transform="translate(${x} ${y})">${svg}</g>`;
}

// ---- firecrackers

const SCRAPS = 16;
const scraps = many(SCRAPS, (i) => ({
  name: `scrap${i}`,
  svg: box(-9, -5, 18, 10, 2, { fill: [RED, GOLD, '#f0654a'][i % 3], stroke: DARK, strokeWidth: 1.5 }),
}));
const flying = (time: number, from: number, far: number): Pose => {
  const t = share(time, from, from + 0.75);
  return eachOf('scrap', SCRAPS, (i) => {
    // Gives neighbouring scraps different reaches, from 0.6 to 1 times far. Scrap 1 has 7 % 5 = 2
    // and gets 0.8, scrap 2 has 14 % 5 = 4 and gets the full distance. The pattern is fixed, so
    // each playing looks the same.
    const way = far * out(t) * (0.6 + 0.4 * ((i * 7) % 5) * 0.25);
    // The scraps fly out quickly, then drop as t * t grows. They are hidden before the start and
    // at the end, so none lie around between explosions.
    return {
      x: Math.cos(spin(i, SCRAPS)) * way,
      y: Math.sin(spin(i, SCRAPS)) * way + 120 * t * t,
      turn: (i % 2 ? 540 : -420) * t,
      alpha: t > 0 && t < 1 ? 1 - t * t : 0,
    };
  });
};
/**
 * Poses the core, rays and smoke that share one letter, so name has to be one of the letters in
 * the part list of blast. The smoke starts 0.08 seconds after the bang, outlasts the flash by 0.3
 * seconds and drifts upwards.
 */
const bang = (name: string, time: number, from: number, size: number, x = 0, y = 0): Pose => {
  const t = share(time, from, from + 0.4);
  const seen = pulse(time, from - 0.03, from + 0.4);
  return {
    [`core${name}`]: sized(size * (0.3 + out(t)), { x, y, alpha: seen }),
    [`rays${name}`]: sized(size * (0.35 + 0.8 * out(t)), { x, y, turn: 30 * t, alpha: seen }),
    [`smoke${name}`]: sized(size * (0.5 + out(t)), {
      x,
      y: y - 30 * t,
      alpha: 0.7 * pulse(time, from + 0.08, from + 0.7),
    }),
  };
};
/**
 * The word pops up within 0.22 seconds, shakes around a tilt of -6 degrees until 0.4 seconds have
 * passed, and fades during the last 0.2 seconds before until.
 */
const word = (name: string, time: number, from: number, until: number): Pose => ({
  [name]: sized(pop(share(time, from, from + 0.22)), {
    y: -20 * share(time, from, until),
    turn: -6 + 5 * Math.sin(40 * time) * (1 - share(time, from, from + 0.4)),
    alpha: time < from ? 0 : 1 - share(time, until - 0.2, until),
  }),
});

/** A single firecracker or a whole string explodes. */
const blast = (): Figure =>
  effect(
    [
      ...['A', 'B', 'C', 'D'].flatMap((name) => [
        { name: `smoke${name}`, svg: puff('#f6ecdf', '#cdbfae') },
        { name: `rays${name}`, svg: rays('#ffd071', 14, 26, 128, 11) },
        { name: `core${name}`, svg: halo('#ff9a3c', 96) },
      ]),
      ...scraps,
      { name: 'pop', svg: words('砰！', '#f0a13c', 84, 30) },
      { name: 'roll', svg: words('噼里啪啦', '#f0654a', 80, 30) },
    ],
    {
      a_1: once(1, (time) => ({
        ...bang('A', time, 0.02, 1),
        ...flying(time, 0.04, 190),
        ...word('pop', time, 0.08, 0.95),
      })),
      a_2: once(1.6, (time) => ({
        ...bang('A', time, 0.02, 1.1, -90, 20),
        ...bang('B', time, 0.2, 1.2, 80, -50),
        ...bang('C', time, 0.38, 1.1, -30, -80),
        ...bang('D', time, 0.58, 1.6),
        ...flying(time, 0.56, 260),
        ...word('roll', time, 0.3, 1.5),
      })),
    },
    { paper: [-260, -230, 520, 460] },
  );

// ---- the beast

const bell =
  path('M2 -58 Q26 -40 54 -52', { fill: 'none', stroke: INK, strokeWidth: 11, strokeLinecap: 'round' }) +
  path('M2 -58 Q26 -40 54 -52', { fill: 'none', stroke: RED, strokeWidth: 6, strokeLinecap: 'round' }) +
  solid('M20 -26 C20 -42 26 -46 31 -46 C36 -46 42 -42 42 -26 L46 -21 H16 Z', GOLD, shade('M32 -48 H48 V-20 H30 Z'), 3) +
  solid(disc(31, -18, 4), '#b5803a', '', 2.5);
/** A New Year paper that sticks to the beast's horn. */
const luck =
  `<g transform="translate(-8 -152) rotate(-14)">${solid('M0 -20 L20 0 L0 20 L-20 0 Z', RED, '', 2.6)}${path('M0 -14 L14 0 L0 14 L-14 0 Z', { fill: 'none', stroke: GOLD, strokeWidth: 1.8 })}` +
  `${brushed('福', 0, 8, 21, { fill: '#ffe9b0' })}</g>`;

/** The beast comes down from the roofs, waits, and jumps at every bang. */
function monster(): Figure {
  const figure = beast({
    fur: '#4d62b4',
    belly: '#f4dcae',
    mark: '#f0a13c',
    ears: 'round',
    tail: 'flame',
    face: 'snout',
    coat: 'spots',
    extras: ['mane', 'tusks', 'horns'],
    eyes: 'fierce',
    iris: '#e3563f',
    size: 2.6,
  });
  const { clips } = figure;
  const start: Clip = clips.admission;
  // The jump is made from the beast's hurt clip, handed over as the only clip under the name a_1.
  // Only a_3 is taken from the result.
  const scared = moments({ ...figure, clips: { a_1: clips.hurt } }, { a_3: 1.8 }).clips;
  // The beast's own clips are spread first, so a_1 to a_3 replace any of the same name and the
  // others stay. The bell hangs on the body and the paper on the head, so they move with those
  // parts.
  return {
    ...figure,
    parts: [...figure.parts, { name: 'bell', on: 'body', svg: bell }, { name: 'luck', on: 'head', svg: luck }],
    clips: { ...clips, a_1: start, a_2: clips.stand, a_3: scared.a_3 },
  };
}

/** By the names used in the game. */
export const newYearRigs = {
  sp_ui_new_year_drum: drum,
  sp_ui_new_year_blast: blast,
  sp_ui_new_year_beast: monster,
};
