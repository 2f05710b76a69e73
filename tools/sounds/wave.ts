/** Samples per second. Enough for plucked strings and bells, with small files. */
export const RATE = 22050;

export type Wave = Float32Array;

export const silence = (seconds: number): Wave => new Float32Array(Math.round(seconds * RATE));

/** Adds a sound to another one at a time in seconds. What goes beyond the end is cut off. */
export function mix(into: Wave, sound: Wave, at: number, volume = 1): void {
  const start = Math.round(at * RATE);
  const end = Math.min(sound.length, into.length - start);
  for (let i = 0; i < end; i++) into[start + i] += sound[i] * volume;
}

/** Plays sounds together, each from its time in seconds on. */
export function together(...parts: [sound: Wave, at?: number, volume?: number][]): Wave {
  const out = silence(Math.max(...parts.map(([sound, at = 0]) => at + sound.length / RATE)));
  for (const [sound, at = 0, volume = 1] of parts) mix(out, sound, at, volume);
  return out;
}

/** Repeatable noise between −1 and 1. */
export function noise(seed: number): () => number {
  let state = seed | 1;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0;
    return state / 2147483648;
  };
}

/** Lets a sound begin and end gently. Both times are in seconds. */
export function fade(wave: Wave, begin: number, end: number): Wave {
  const first = Math.min(wave.length, Math.round(begin * RATE));
  const last = Math.min(wave.length, Math.round(end * RATE));
  for (let i = 0; i < first; i++) wave[i] *= i / first;
  for (let i = 0; i < last; i++) wave[wave.length - 1 - i] *= i / last;
  return wave;
}

/** Coefficients of a filter of second order. */
export type Filter = readonly [b0: number, b1: number, b2: number, a1: number, a2: number];

export function filtered(wave: Wave, [b0, b1, b2, a1, a2]: Filter): Wave {
  const out = new Float32Array(wave.length);
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < wave.length; i++) {
    const x = wave[i];
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    out[i] = y;
  }
  return out;
}

/** Removes what is lower than a frequency. */
export function highPass(frequency: number, q = Math.SQRT1_2): Filter {
  const w = (2 * Math.PI * frequency) / RATE;
  const [cos, alpha] = [Math.cos(w), Math.sin(w) / (2 * q)];
  const a0 = 1 + alpha;
  return [(1 + cos) / 2 / a0, -(1 + cos) / a0, (1 + cos) / 2 / a0, (-2 * cos) / a0, (1 - alpha) / a0];
}

/** Removes what is higher than a frequency. */
export function lowPass(frequency: number, q = Math.SQRT1_2): Filter {
  const w = (2 * Math.PI * frequency) / RATE;
  const [cos, alpha] = [Math.cos(w), Math.sin(w) / (2 * q)];
  const a0 = 1 + alpha;
  return [(1 - cos) / 2 / a0, (1 - cos) / a0, (1 - cos) / 2 / a0, (-2 * cos) / a0, (1 - alpha) / a0];
}

/** Delays in samples of a small wooden hall. They have no common divisor, so that no echo stands out. */
const ECHOES = [661, 743, 827, 919, 1049, 1163];
const SMEARS = [241, 83];

/** Adds the reverb of a small hall, `ring` seconds long, and lengthens the sound by it. */
export function room(wave: Wave, amount = 0.2, ring = 0.9): Wave {
  const out = new Float32Array(wave.length + Math.round(ring * RATE));
  const wet = new Float32Array(out.length);
  for (const delay of ECHOES) {
    const line = new Float32Array(delay);
    const back = 0.001 ** (delay / RATE / ring);
    let [at, soft] = [0, 0];
    for (let i = 0; i < out.length; i++) {
      const echo = line[at];
      wet[i] += echo;
      // Walls swallow high tones first.
      soft += (echo - soft) * 0.45;
      line[at] = (i < wave.length ? wave[i] : 0) + soft * back;
      if (++at === delay) at = 0;
    }
  }
  for (const delay of SMEARS) {
    const line = new Float32Array(delay);
    let at = 0;
    for (let i = 0; i < out.length; i++) {
      const old = line[at];
      line[at] = wet[i] + old * 0.5;
      wet[i] = old - line[at] * 0.5;
      if (++at === delay) at = 0;
    }
  }
  for (let i = 0; i < out.length; i++) out[i] = (i < wave.length ? wave[i] : 0) + (wet[i] * amount) / ECHOES.length;
  return fade(out, 0, ring / 2);
}
