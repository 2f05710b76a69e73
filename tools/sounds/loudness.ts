import { type Filter, filtered, RATE, type Wave } from './wave';

/** The ear hears high tones louder than low ones. Both filters follow the standard for broadcasts (BS.1770). */
function earFilters(): Filter[] {
  const k = Math.tan((Math.PI * 1681.97) / RATE);
  const [high, band, q] = [1.58486, 1.2587, 0.70718];
  const a = 1 + k / q + k * k;
  const shelf: Filter = [
    (high + (band * k) / q + k * k) / a,
    (2 * (k * k - high)) / a,
    (high - (band * k) / q + k * k) / a,
    (2 * (k * k - 1)) / a,
    (1 - k / q + k * k) / a,
  ];
  const l = Math.tan((Math.PI * 38.135) / RATE);
  const b = 1 + l / 0.50033 + l * l;
  return [shelf, [1, -2, 1, (2 * (l * l - 1)) / b, (1 - l / 0.50033 + l * l) / b]];
}
const EAR = earFilters();
/** Duration in seconds of the blocks that are compared. */
const BLOCK = 0.4;

const decibels = (power: number): number => -0.691 + 10 * Math.log10(power + 1e-12);

/** Power of each block as the ear perceives it. A block begins every 0.1 s. */
function blocks(wave: Wave): number[] {
  const heard = EAR.reduce(filtered, wave);
  const step = Math.round((BLOCK / 4) * RATE);
  const steps = Array.from({ length: Math.ceil(heard.length / step) }, (_, i) => {
    let sum = 0;
    for (const value of heard.subarray(i * step, (i + 1) * step)) sum += value * value;
    return sum / step / 4;
  });
  return steps.map((_, i) => steps.slice(Math.max(0, i - 3), i + 1).reduce((sum, power) => sum + power, 0));
}

/** Loudness of the loudest moment in LUFS, for short sounds. */
export const peakLoudness = (wave: Wave): number => decibels(Math.max(...blocks(wave)));

/** Average loudness in LUFS without the quiet parts, for music. */
export function loudness(wave: Wave): number {
  const mean = (list: number[]) => list.reduce((sum, power) => sum + power, 0) / list.length;
  const audible = blocks(wave).filter((power) => decibels(power) > -70);
  const limit = decibels(mean(audible)) - 10;
  return decibels(mean(audible.filter((power) => decibels(power) > limit)));
}

/** Gives a sound a loudness in LUFS. Peaks above `most` are rounded off instead of clipped. */
export function leveled(wave: Wave, level: number, measure = peakLoudness, most = 0.6): Wave {
  const gain = 10 ** ((level - measure(wave)) / 20);
  const knee = most * 0.6;
  return wave.map((value) => {
    const size = Math.abs(value * gain);
    if (size <= knee) return value * gain;
    return Math.sign(value) * (knee + (most - knee) * Math.tanh((size - knee) / (most - knee)));
  });
}
