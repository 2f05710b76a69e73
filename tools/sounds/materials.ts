/*
 * Builds sound effects in layers: grains and strokes from the instruments become materials such as
 * gravel or metal, and these become hits, fanfares and loops. A layer is a tuple of wave, start in
 * seconds and volume, which `together` joins; `room` then usually wraps the larger sounds.
 * Variation comes from seeds passed down as arguments, not from shared state, so a changed
 * material also changes the sounds built on it. `HITS` holds functions, so a hit is computed only
 * when it is called.
 */
import { bell, CHIME, drum, glide, rush, softened, wood } from './instruments';
import { strum } from './voices';
import { fade, mix, noise, room, silence, together, type Wave } from './wave';

/** Names of similar effects, their loudness in LUFS, and the sound. `i` is the place of the name in the list. */
export type Effect = [names: string, level: number, make: (i: number) => Wave];

// ---- materials

/** Air that is cut, from one pitch to another. */
export const swish = (seconds: number, from: number, to: number, attack = 0.35): Wave =>
  rush(seconds, [from, to], { attack, width: 0.8 });

/** Several small sounds at irregular times. */
export function scattered(
  count: number,
  seconds: number,
  seed: number,
  make: (chance: number, i: number) => Wave,
): Wave {
  // The count takes part in the seed, so 4 and 5 sounds with seed 1 start from 7923 and 7924 and
  // do not share a pattern.
  const random = noise(seed * 7919 + count);
  return together(
    ...Array.from({ length: count }, (_, i): [Wave, number, number] => {
      // Each sound takes three random numbers in a fixed order: character, start, volume. Another
      // draw in between would alter all the sounds after it.
      const sound = make((random() + 1) / 2, i);
      // Each sound starts in the first half of its own slot, so the order is kept and starts never
      // bunch up. With 4 sounds in 0.44 s, the second begins between 0.11 and 0.165 s.
      return [sound, ((i + 0.5 * ((random() + 1) / 2)) * seconds) / count, 0.7 + 0.3 * random()];
    }),
  );
}

/**
 * `bell` leaves out partials from 7000 Hz up, so coins above about 2570 Hz keep only their lowest
 * partial.
 */
export const coins = (count: number, seed = 1): Wave =>
  scattered(count, count * 0.06, seed, (chance) => bell(2300 + 1100 * chance, 0.22, CHIME));
/**
 * `seed + i` gives each grain its own noise; otherwise all would share one texture. Grains that
 * start below 2400 Hz glide up, the others down.
 */
export const paper = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 28), seconds, seed, (chance, i) =>
    rush(0.03 + 0.04 * chance, [1800 + 1600 * chance, 2400], { attack: 0.1, width: 0.9, seed: seed + i }),
  );
export const gravel = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 34), seconds, seed, (chance, i) =>
    rush(0.05, [400 + 700 * chance, 350], { attack: 0.05, width: 0.7, seed: seed + i }),
  );
export const crackle = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 22), seconds, seed, (chance, i) =>
    rush(0.015 + 0.02 * chance, [1400 + 1800 * chance, 900], { attack: 0.05, seed: seed + i }),
  );
/**
 * In `glide`, `ring` is a rate of decay, so a higher value means a shorter tone, unlike in `bell`.
 */
export const drop = (frequency: number): Wave => glide(frequency, frequency * 1.8, 0.1, { ring: 4 });
export const drops = (count: number, seed = 1): Wave =>
  scattered(count, count * 0.11, seed, (chance) => drop(480 + 420 * chance));
/**
 * Size 2 lasts 0.7 s and starts at 650 Hz instead of 1300, but the drops stay the same. Size
 * divides, so it must be above zero.
 */
export const splash = (size: number): Wave =>
  together(
    [rush(0.35 * size, [1300 / size, 600 / size], { attack: 0.06, width: 0.9 }), 0, 1],
    [drops(4, 3), 0.08, 0.8],
  );
export const stone = (frequency = 95): Wave => together([drum(frequency, 0.28, 0.7)], [gravel(0.16), 0.01, 0.5]);
export const metal = (frequency: number, ring = 0.5): Wave =>
  bell(frequency, ring, [
    [1, 1, 1],
    [1.48, 0.7, 0.7],
    [2.13, 0.6, 0.5],
    [2.9, 0.35, 0.3],
    [3.7, 0.2, 0.2],
  ]);
/**
 * Size changes the durations, not the pitches, and the seed affects only the noise, not the drum.
 */
export const boom = (size = 1, seed = 1): Wave =>
  room(
    together(
      [drum(62, 0.8 * size, 0.6), 0, 1],
      [softened(rush(size, [700, 110], { attack: 0.01, width: 1, seed }), 1400), 0, 1.6],
    ),
    0.5,
    0.6,
  );
/**
 * The boom brings its own room and passes through this one as well, so it echoes more than the
 * crack and the rumble.
 */
export const thunder = (): Wave =>
  room(
    together(
      [rush(0.12, [2600, 900], { attack: 0.02, width: 1 }), 0, 0.9],
      [boom(0.9, 5), 0.05, 1],
      [softened(rush(1.6, [260, 90], { attack: 0.2, width: 1, seed: 3 }), 500), 0.2, 1.6],
    ),
    0.6,
    0.9,
  );

/** A blade through the air that meets something. */
export const blade = (pitch = 1): Wave =>
  together(
    [swish(0.13, 900 * pitch, 2600 * pitch, 0.7), 0, 1],
    [metal(1250 * pitch, 0.22 / pitch), 0.08, 0.12],
    [drum(150 * pitch, 0.16 / pitch, 0.8), 0.085, 0.6],
  );
/** A hit that shakes the ground. */
export const heavy = (hit: Wave, seed = 1): Wave => together([hit, 0, 1], [boom(0.45, seed), 0.11, 0.5]);
export const heavyBlade = (pitch: number, seed: number): Wave =>
  together([heavy(blade(pitch), seed), 0, 1], [metal(870 * pitch, 0.5), 0.09, 0.16]);

/** Everything else that hits a fighter. */
export const HITS: Record<string, () => Wave> = {
  // The swish peaks halfway through its 0.1 s, exactly when wood and drum strike at 0.05 s.
  arrow: () =>
    together([swish(0.1, 2400, 1300, 0.5), 0, 1], [wood(560, 0.22), 0.05, 0.7], [drum(170, 0.12, 0.5), 0.05, 0.15]),
  leaf: () =>
    together(
      [softened(swish(0.16, 900, 1900, 0.2), 3000), 0, 0.6],
      [bell(1480, 0.25, CHIME), 0.03, 0.3],
      [wood(740, 0.06), 0.03, 0.3],
    ),
  bite: () =>
    together(
      [wood(1150, 0.035), 0, 0.6],
      [wood(360, 0.07), 0.05, 0.9],
      [rush(0.14, [800, 350], { attack: 0.1 }), 0.05, 1],
      [drum(130, 0.12, 0.7), 0.05, 0.2],
    ),
  ground: () => stone(82),
  ice: () =>
    together(
      [scattered(6, 0.16, 4, (chance) => bell(1900 + 1700 * chance, 0.2, CHIME)), 0, 0.6],
      [crackle(0.12, 2), 0, 0.5],
    ),
  fire: () => together([rush(0.34, [350, 1000], { attack: 0.12, width: 0.8 }), 0, 1], [crackle(0.3), 0.04, 0.6]),
  lightning: () =>
    together(
      [rush(0.1, [2600, 900], { attack: 0.02, width: 1 }), 0, 1],
      [crackle(0.2, 7), 0.03, 0.7],
      [softened(rush(0.4, [260, 90], { attack: 0.1, width: 1, seed: 3 }), 500), 0.04, 1.6],
    ),
};

// ---- what happens

/** Gains rise, losses fall. */
export const gain = (tones = "1 3 5 1'", gap = 0.065, voice = 'lute'): Wave =>
  room(strum(tones, { voice, gap, ring: 0.5 }), 0.5, 0.5);
/**
 * The drum follows `gap`, not the number of tones: by default it falls at 0.45 s, and a longer
 * melody does not move it.
 */
export const loss = (tones = '5 3 2 6,', gap = 0.15): Wave =>
  room(together([strum(tones, { gap, ring: 0.7, one: 'D4' }), 0, 1], [drum(80, 0.4), gap * 3, 0.3]), 0.5, 0.5);
/** Something precious appears. */
export const sparkle = (tones = "1 3 5 6 1' 3'", gap = 0.05, one = 'D5'): Wave =>
  room(strum(tones, { voice: 'chimes', gap, ring: 0.9, one }), 0.7, 0.7);
export const triumph = (tones = "5, 1 3 5 1'", more = 0.16): Wave =>
  room(
    together(
      [drum(90, 0.45), 0, 0.8],
      [strum(tones, { voice: 'lute', gap: 0.09, ring: 0.9 }), 0.02, 1],
      [strum("1' - - - - -", { voice: 'flute', gap: 0.14 }), 0.42, 0.8],
      [sparkle(), 0.45, more],
    ),
    0.5,
    0.7,
  );
/**
 * Both layers glide by the same ratio over the same time, so the tone stays an octave below the
 * noise.
 */
export const magic = (from: number, to: number, seconds: number): Wave =>
  room(
    together([swish(seconds, from, to), 0, 0.8], [glide(from / 2, to / 2, seconds, { ring: 2 }), 0, 0.14]),
    0.6,
    0.5,
  );
export const tick = (): Wave => wood(1050, 0.09);
/** Ticks once a second, for a countdown that is a single sound. */
export const countdown = (seconds: number): Wave =>
  together(...Array.from({ length: seconds }, (_, i): [Wave, number] => [tick(), i]), [silence(1), seconds - 1]);
/** Repeats without a gap: nothing sounds beyond its end. */
export function loop(seconds: number, ...parts: [Wave, number, number][]): Wave {
  // The length is fixed before any part is added, so a ringing part cannot stretch the loop.
  const out = silence(seconds);
  for (const [sound, at, volume] of parts) mix(out, sound, at, volume);
  return fade(out, 0.002, 0.02);
}
/**
 * Only the start of the noise follows `pitch`: at 0.5 it begins at 260 Hz and no longer glides.
 */
export const footfall = (pitch: number, seed: number): Wave =>
  together(
    [softened(rush(0.09, [520 * pitch, 260], { attack: 0.12, width: 1, seed }), 1100), 0, 1],
    [glide(170 * pitch, 110 * pitch, 0.07), 0, 0.25],
  );
