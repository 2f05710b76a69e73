/** Samples per second. Enough for plucked strings and bells, with small files. */
export const RATE = 22050;

export type Wave = Float32Array;

export const silence = (seconds: number): Wave => new Float32Array(Math.round(seconds * RATE));

/** Adds a sound to another one at a time in seconds. With `loop`, the part beyond the end is added to the beginning. */
export function mix(into: Wave, sound: Wave, at: number, volume = 1, loop = false): void {
  const start = Math.round(at * RATE);
  for (let i = 0; i < sound.length; i++) {
    const place = start + i;
    if (place < into.length) into[place] += sound[i] * volume;
    else if (loop) into[place % into.length] += sound[i] * volume;
    else return;
  }
}

/** Repeatable noise between −1 and 1. */
export function noise(seed: number): () => number {
  let state = seed | 1;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0;
    return state / 2147483648;
  };
}

/** A plucked string: noise in a delay line that is smoothed in every cycle. */
export function pluck(frequency: number, seconds: number, seed = 1, softness = 0.5): Wave {
  const out = silence(seconds);
  const period = Math.max(2, Math.round(RATE / frequency));
  const random = noise(seed);
  const line = Float32Array.from({ length: period }, random);
  for (let pass = 0; pass < 2; pass++) for (let i = 1; i < period; i++) line[i] = (line[i] + line[i - 1]) / 2;
  for (let i = 0; i < out.length; i++) {
    const at = i % period;
    const next = (at + 1) % period;
    out[i] = line[at];
    line[at] = (line[at] * (1 - softness) + line[next] * softness) * 0.997;
  }
  return fade(out, 0.002, 0.05);
}

/** A tone that slides from one pitch to another and fades out. */
export function tone(
  from: number,
  to: number,
  seconds: number,
  { decay = 4, overtones = [1, 0.3, 0.1] }: { decay?: number; overtones?: number[] } = {},
): Wave {
  const out = silence(seconds);
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    phase += (2 * Math.PI * from * (to / from) ** t) / RATE;
    let value = 0;
    for (let n = 0; n < overtones.length; n++) value += overtones[n] * Math.sin(phase * (n + 1));
    out[i] = value * Math.exp(-decay * t);
  }
  return fade(out, 0.003, 0.02);
}

/** Noise for wind, blades and hits. Its brightness changes from `from` to `to`. */
export function hiss(seconds: number, from: number, to: number, decay = 5, seed = 7): Wave {
  const out = silence(seconds);
  const random = noise(seed);
  let low = 0;
  for (let i = 0; i < out.length; i++) {
    const t = i / out.length;
    low += (random() - low) * (from + (to - from) * t);
    out[i] = low * Math.exp(-decay * t);
  }
  return fade(out, 0.003, 0.02);
}

export function fade(wave: Wave, begin: number, end: number): Wave {
  const first = Math.min(wave.length, Math.round(begin * RATE));
  const last = Math.min(wave.length, Math.round(end * RATE));
  for (let i = 0; i < first; i++) wave[i] *= i / first;
  for (let i = 0; i < last; i++) wave[wave.length - 1 - i] *= i / last;
  return wave;
}

/** Reverb of a small room: three quiet echoes. */
export function room(wave: Wave, amount = 0.25, loop = false): Wave {
  const dry = wave.slice();
  for (const [delay, share] of [
    [0.043, 1],
    [0.097, 0.6],
    [0.171, 0.35],
  ])
    mix(wave, dry, delay, amount * share, loop);
  return wave;
}

/** Scales a sound to the maximum volume without clipping, times `volume`. */
export function leveled(wave: Wave, volume = 0.8): Wave {
  let peak = 1e-6;
  for (const value of wave) peak = Math.max(peak, Math.abs(value));
  return wave.map((value) => (value / peak) * volume);
}
