import { fade, filtered, lowPass, noise, RATE, silence, type Wave } from './wave';

const TURN = 2 * Math.PI;
/** Higher partials would sound harsh, and the files could not store them. */
const HIGHEST = 7000;

/** Adds a sine tone that dies away, by far the fastest way: each sample follows from the two before it. */
function ringing(out: Wave, frequency: number, volume: number, ring: number): void {
  const turn = (TURN * frequency) / RATE;
  const shrink = 0.001 ** (1 / (ring * RATE));
  const [back1, back2] = [2 * shrink * Math.cos(turn), shrink * shrink];
  let [last, before] = [0, (-volume * Math.sin(turn)) / back2];
  // The rest is below -75 dB.
  const end = Math.min(out.length, Math.round(ring * RATE * 1.3));
  for (let i = 0; i < end; i++) {
    const next = back1 * last - back2 * before;
    before = last;
    last = next;
    out[i] += next;
  }
}

export interface Strings {
  /** How quickly higher partials become weaker: 1 bright, 2 dull. */
  dull: number;
  /** Time in seconds until a string at 220 Hz can no longer be heard. */
  ring: number;
  /** Volume of the fingernail or plectrum. */
  nail: number;
}

/** A plucked string. Its partials die away one by one, the highest first. */
export function string(frequency: number, seconds: number, { dull, ring, nail }: Strings, seed = 1): Wave {
  const out = silence(seconds);
  const length = ring * (220 / frequency) ** 0.45;
  for (let n = 1; n <= 24; n++) {
    // Stiff strings stretch their upper partials a little.
    const partial = n * frequency * Math.sqrt(1 + 0.00006 * n * n);
    if (partial > HIGHEST) break;
    const volume = Math.abs(Math.sin(n * Math.PI * 0.13)) / n ** dull;
    const own = length / (1 + 0.32 * (n - 1) + (partial / 2600) ** 2);
    ringing(out, partial, volume, own);
    // Each string also swings sideways, which makes long tones float.
    if (n < 4) ringing(out, partial + 0.35, volume * 0.25, own * 1.7);
  }
  const random = noise(seed);
  let soft = 0;
  for (let i = 0; i < Math.min(out.length, 0.03 * RATE); i++) {
    soft += (random() - soft) * 0.5;
    out[i] += soft * nail * Math.exp(-i / (0.004 * RATE));
  }
  return fade(out, 0.0015, Math.min(0.3, seconds / 3));
}

export interface Breath {
  /** Volumes of the partials. */
  partials: readonly number[];
  /** Times in seconds in which a tone begins and ends. */
  attack: number;
  release: number;
  /** Depth in cents, and speed per second. */
  vibrato: number;
  speed: number;
  /** Volume of the air or of the bow. */
  air: number;
  /** A tone begins this many cents too low, like a singer. */
  scoop: number;
}

/** Sustained tone of a wind or bowed instrument. */
export function lasting(frequency: number, seconds: number, voice: Breath, seed = 1): Wave {
  const { partials, attack, release, vibrato, speed, air, scoop } = voice;
  const out = silence(seconds + release);
  const random = noise(seed);
  const count = Math.min(partials.length, Math.floor(HIGHEST / frequency));
  const turn = (TURN * frequency) / RATE;
  // The air resounds around the second partial.
  const [keep, back, input] = [0.97 * 2 * Math.cos(2 * turn), 0.97 ** 2, 0.06 * Math.sin(2 * turn)];
  let [phase, air1, air2] = [0, 0, 0];
  for (let i = 0; i < out.length; i++) {
    const t = i / RATE;
    const swell = Math.min(1, t / attack) * Math.min(1, Math.max(0, (seconds + release - t) / release));
    // Long tones become a little softer, since breath and bow have an end.
    const shape = swell * swell * (3 - 2 * swell) * (0.6 + 0.4 * Math.exp(-t / 1.2));
    const swing = Math.min(1, Math.max(0, (t - 0.22) / 0.4)) * Math.sin(TURN * speed * t);
    const cents = vibrato * swing - scoop * Math.exp(-t / 0.035);
    phase += turn * (1 + cents * 0.000578);
    // The sine of each multiple follows from the two before it.
    const double = 2 * Math.cos(phase);
    let [sine, before, value, bright] = [Math.sin(phase), 0, 0, 1];
    for (let n = 0; n < count; n++) {
      value += partials[n] * bright * sine;
      [sine, before] = [double * sine - before, sine];
      // Soft moments are darker.
      bright *= 0.55 + 0.45 * shape;
    }
    const wind = random() * input + keep * air1 - back * air2;
    [air2, air1] = [air1, wind];
    const puff = 1 + 2.5 * Math.exp(-t / 0.05);
    out[i] = shape * (value * (1 + 0.07 * swing) + wind * air * puff);
  }
  return out;
}

/** A bell or chime: partials that do not fit together, each with its volume and its share of the ring. */
export function bell(frequency: number, ring: number, partials: readonly (readonly number[])[] = BELL): Wave {
  const out = silence(ring);
  for (const [ratio, volume, share] of partials)
    if (frequency * ratio < HIGHEST) ringing(out, frequency * ratio, volume, ring * share);
  return fade(out, 0.002, ring / 4);
}
const BELL = [
  [1, 1, 1],
  [2.01, 0.5, 0.6],
  [2.76, 0.35, 0.45],
  [4.07, 0.2, 0.3],
  [5.4, 0.12, 0.15],
];
/** Thin bronze plates, struck with a small hammer. */
export const CHIME = [
  [1, 1, 1],
  [2.72, 0.28, 0.35],
  [5.15, 0.1, 0.12],
];

/**
 * Upper tones of a drum: multiples of its frequency, their volumes, and their rings in seconds. They die away at once, but small loudspeakers
 * play nothing else of a drum.
 */
const STROKE = [
  [2.92, 0.5, 0.16],
  [4.06, 0.5, 0.14],
  [5.41, 0.5, 0.13],
  [6.75, 0.5, 0.12],
  [8.42, 0.45, 0.1],
  [10.6, 0.4, 0.08],
];

/** A drum whose skin relaxes after the stroke. */
export function drum(frequency: number, seconds: number, skin = 0.25, seed = 1): Wave {
  const out = silence(seconds);
  const random = noise(seed);
  let [phase, soft] = [0, 0];
  for (let i = 0; i < out.length; i++) {
    const t = i / RATE;
    phase += (TURN * frequency * (1 + 0.7 * Math.exp(-t / 0.025))) / RATE;
    soft += (random() - soft) * 0.25;
    const tone = Math.sin(phase) + 0.35 * Math.sin(phase * 1.59) * Math.exp(-t / 0.05);
    out[i] = tone * Math.exp((-5.5 * t) / seconds) + soft * skin * Math.exp(-t / 0.012);
  }
  // Against the direction of the deep tone, so that the stroke has no high peak.
  for (const [ratio, volume, ring] of STROKE) ringing(out, frequency * ratio, -volume, ring);
  return fade(out, 0.002, seconds / 4);
}

/** Hollow wood, struck with a stick. */
export function wood(frequency: number, seconds = 0.12, seed = 1): Wave {
  const out = silence(seconds);
  ringing(out, frequency, 1, seconds * 0.8);
  ringing(out, frequency * 1.62, 0.4, seconds * 0.5);
  ringing(out, frequency * 2.9, 0.15, seconds * 0.25);
  const random = noise(seed);
  for (let i = 0; i < 0.004 * RATE && i < out.length; i++) out[i] += random() * 0.2;
  return fade(out, 0.0008, seconds / 4);
}

/** Air, cloth, water or sand: noise between two frequencies, which glide from the first to the second value. */
export function rush(
  seconds: number,
  [from, to]: readonly [number, number],
  { attack = 0.3, width = 0.5, seed = 1 }: { attack?: number; width?: number; seed?: number } = {},
): Wave {
  const out = silence(seconds);
  const random = noise(seed);
  // A state variable filter in its trapezoidal form, which is stable at all pitches.
  let [low, middle] = [0, 0];
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    const f = Math.tan((Math.PI * from * (to / from) ** t) / RATE);
    const band = (middle + f * (random() - low)) / (1 + f * (f + width * 2));
    middle = 2 * band - middle;
    low += 2 * f * band;
    const shape = t < attack ? t / attack : ((1 - t) / (1 - attack)) ** 1.6;
    out[i] = band * shape;
  }
  return out;
}

/** A pure tone that glides from one pitch to another, such as a drop or a whistle. */
export function glide(from: number, to: number, seconds: number, { ring = 5, second = 0.2 } = {}): Wave {
  const out = silence(seconds);
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    phase += (TURN * from * (to / from) ** t) / RATE;
    out[i] = (Math.sin(phase) + second * Math.sin(2 * phase)) * Math.exp(-ring * t);
  }
  return fade(out, Math.min(0.006, seconds / 5), seconds / 5);
}

/** Changes the speed of a finished tone over time, and so its pitch: `ratio` gets the time in seconds. */
export function bent(wave: Wave, ratio: (seconds: number) => number): Wave {
  const out = new Float32Array(wave.length);
  for (let i = 0, at = 0; i < out.length; i++, at += ratio(i / RATE)) {
    const whole = Math.floor(at);
    if (whole + 1 >= wave.length) break;
    out[i] = wave[whole] + (wave[whole + 1] - wave[whole]) * (at - whole);
  }
  return out;
}

export const softened = (wave: Wave, highest: number): Wave => filtered(wave, lowPass(highest));
