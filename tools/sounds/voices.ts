import { bell, bent, CHIME, drum, lasting, string, wood } from './instruments';
import { pitch, semitones, toneList } from './notation';
import { together, type Wave } from './wave';

interface Voice {
  kind: 'strings' | 'breath' | 'bronze';
  volume: number;
  /** Seconds for which a tone rings on after its end. */
  rings: number;
  make(frequency: number, seconds: number): Wave;
}

const FLUTE = { attack: 0.07, release: 0.1, vibrato: 14, speed: 5.1, air: 0.25, scoop: 35 };
/** The instruments. Their volumes make melodies equally loud. */
export const VOICES: Record<string, Voice> = {
  /** A zither with steel strings. */
  zither: {
    kind: 'strings',
    volume: 0.75,
    rings: 1.4,
    make: (f, s) => string(f, s, { dull: 0.95, ring: 8, nail: 0.12 }),
  },
  /** A lute, shorter and brighter. */
  lute: {
    kind: 'strings',
    volume: 0.85,
    rings: 0.4,
    make: (f, s) => string(f, s, { dull: 0.75, ring: 2.6, nail: 0.25 }),
  },
  /** An old zither with silk strings, deep and dark. */
  silk: {
    kind: 'strings',
    volume: 1,
    rings: 1.2,
    make: (f, s) => string(f, s, { dull: 1.35, ring: 8, nail: 0.05 }),
  },
  flute: {
    kind: 'breath',
    volume: 0.34,
    rings: 0,
    make: (f, s) => lasting(f, s, { ...FLUTE, partials: [1, 0.42, 0.2, 0.09, 0.04] }),
  },
  /** A long bamboo flute, soft and low. */
  pipe: {
    kind: 'breath',
    volume: 0.42,
    rings: 0,
    make: (f, s) => lasting(f, s, { ...FLUTE, partials: [1, 0.2, 0.1, 0.03], attack: 0.1, air: 0.4 }),
  },
  /** A fiddle with two strings. */
  fiddle: {
    kind: 'breath',
    volume: 0.24,
    rings: 0,
    make: (f, s) =>
      lasting(f, s, {
        partials: [1, 0.75, 0.6, 0.3, 0.24, 0.16, 0.1, 0.08, 0.05],
        attack: 0.09,
        release: 0.09,
        vibrato: 20,
        speed: 5.8,
        air: 0.15,
        scoop: 60,
      }),
  },
  /** A mouth organ for long chords. */
  reeds: {
    kind: 'breath',
    volume: 0.22,
    rings: 0.1,
    make: (f, s) =>
      lasting(f, s, {
        partials: [1, 0.5, 0.34, 0.16, 0.1, 0.05],
        attack: 0.5,
        release: 0.5,
        vibrato: 3,
        speed: 4,
        air: 0.1,
        scoop: 0,
      }),
  },
  chimes: { kind: 'bronze', volume: 0.4, rings: 1.6, make: (f, s) => bell(f, s, CHIME) },
  bells: { kind: 'bronze', volume: 0.4, rings: 2.4, make: (f, s) => bell(f, s) },
};

/** Strokes of the drums, with their volumes. */
export const STROKES: Record<string, () => Wave> = {
  D: () => drum(78, 0.55).map((v) => v * 1.2),
  d: () => drum(125, 0.3, 0.3).map((v) => v * 0.72),
  w: () => wood(620, 0.11).map((v) => v * 1.1),
  v: () => wood(880, 0.08).map((v) => v * 0.8),
  g: () => bent(bell(392, 1.1), (t) => 1 + 0.05 * Math.min(1, t / 0.25)).map((v) => v * 0.35),
};

/** Plays tones one after another, `gap` seconds apart, for effects. Strings and bronze sound for `ring` seconds. */
export function strum(tones: string, { voice = 'zither', one = 'D4', gap = 0.07, ring = 0.8 } = {}): Wave {
  return together(
    ...toneList(tones)
      .filter(({ sign }) => sign !== '.')
      .map(({ at, length, sign, octave }): [Wave, number, number] => {
        const frequency = pitch(one) * 2 ** (semitones(sign, octave) / 12);
        const { kind, make, volume } = VOICES[voice];
        return [make(frequency, kind === 'breath' ? length * gap : ring), at * gap, volume];
      }),
  );
}
