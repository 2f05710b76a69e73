/** Named numbers that describe a pose. */
export type Stance = Readonly<Record<string, number>>;

type Moment<S extends Stance> = readonly [time: number, change: Partial<S>];

interface Track {
  times: number[];
  values: number[];
  slopes: number[];
}

/** Calculates slopes that are 0 at every extreme value, so that the curve never exceeds the keyframes. */
function withSlopes(times: number[], values: number[]): Track {
  const slopes = values.map((value, i) => {
    if (!i || i === values.length - 1) return 0;
    const before = (value - values[i - 1]) / (times[i] - times[i - 1]);
    const after = (values[i + 1] - value) / (times[i + 1] - times[i]);
    return before * after <= 0 ? 0 : (2 * before * after) / (before + after);
  });
  return { times, values, slopes };
}

function valueAt({ times, values, slopes }: Track, time: number): number {
  const last = times.length - 1;
  if (time <= times[0]) return values[0];
  if (time >= times[last]) return values[last];
  let i = 0;
  while (times[i + 1] < time) i++;
  const length = times[i + 1] - times[i];
  const t = (time - times[i]) / length;
  const [t2, t3] = [t * t, t * t * t];
  return (
    (2 * t3 - 3 * t2 + 1) * values[i] +
    (t3 - 2 * t2 + t) * length * slopes[i] +
    (3 * t2 - 2 * t3) * values[i + 1] +
    (t3 - t2) * length * slopes[i + 1]
  );
}

/**
 * Creates an animation from keyframes. A value that a keyframe does not contain continues towards the next one that has it. Values without
 * any keyframe stay as in `rest`. The animation also starts and ends with `rest`, unless the first and last keyframes contain other values.
 */
export function through<S extends Stance>(
  rest: S,
  seconds: number,
  moments: readonly Moment<S>[],
): (time: number) => S {
  const tracks = Object.keys(rest).map((key) => {
    const named = moments.filter(([, change]) => change[key] !== undefined);
    const times = named.map(([time]) => time);
    const values = named.map(([, change]) => change[key] as number);
    if (times[0] !== 0) {
      times.unshift(0);
      values.unshift(rest[key]);
    }
    if (times[times.length - 1] < seconds) {
      times.push(seconds);
      values.push(rest[key]);
    }
    return [key, withSlopes(times, values)] as const;
  });
  return (time) => Object.fromEntries(tracks.map(([key, track]) => [key, valueAt(track, time)])) as S;
}

/** A sine wave with one period for `turn` from 0 to 1. */
export const wave = (turn: number, shift = 0): number => Math.sin((turn - shift) * Math.PI * 2);

const SHUT = 0.3;

/** Narrows the eyes and replaces them with closed lids. */
export const gaze = (open: number): { eyes: { high: number; alpha: number }; lids: { alpha: number } } => {
  const shut = open < SHUT;
  return { eyes: { high: Math.max(SHUT, open), alpha: shut ? 0 : 1 }, lids: { alpha: shut ? 1 : 0 } };
};

/** Rises from 0 to 1 and back, for example for a blink or a flash. */
export const pulse = (at: number, from: number, to: number): number =>
  at <= from || at >= to ? 0 : Math.sin(((at - from) / (to - from)) * Math.PI);
