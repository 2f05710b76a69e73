/** Converts the elapsed share of the duration to the share of the change, both from 0 to 1. */
export type EaseFunction = (t: number) => number;

const into =
  (power: number): EaseFunction =>
  (t) =>
    t ** power;
/**
 * Turns a curve by half a turn, so a slow start becomes a slow end: for the square, 0.25 gives 1 -
 * 0.75 ** 2 = 0.4375. Applying it twice restores the curve.
 */
const out =
  (ease: EaseFunction): EaseFunction =>
  (t) =>
    1 - ease(1 - t);
/**
 * Plays the curve at half size, then its mirror image: for the square, 0.25 gives 0.125 and 0.75
 * gives 0.875.
 */
const both =
  (ease: EaseFunction): EaseFunction =>
  (t) =>
    t < 0.5 ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;

const sine: EaseFunction = (t) => 1 - Math.cos((t * Math.PI) / 2);
const circ: EaseFunction = (t) => 1 - Math.sqrt(1 - t * t);
/**
 * Negative until t is about 0.63, so the value first moves backwards: 0.5 gives -0.0875.
 */
const back: EaseFunction = (t) => t * t * (2.7 * t - 1.7);

/**
 * Four parabolas that meet at 1, where the bounces touch the end value.
 */
const bounceOut: EaseFunction = (t) => {
  const step = 1 / 2.75;
  if (t < step) return 7.5625 * t * t;
  if (t < 2 * step) return 7.5625 * (t - 1.5 * step) ** 2 + 0.75;
  if (t < 2.5 * step) return 7.5625 * (t - 2.25 * step) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 * step) ** 2 + 0.984375;
};

/**
 * The ends are returned exactly, since the formula gives about 1.0005 at 1.
 */
const elasticOut: EaseFunction = (t) =>
  t === 0 || t === 1 ? t : 2 ** (-10 * t) * Math.sin(((t - 0.075) * 2 * Math.PI) / 0.3) + 1;

export const Ease = {
  linear: ((t) => t) as EaseFunction,
  sineIn: sine,
  sineOut: out(sine),
  sineInOut: both(sine),
  quadIn: into(2),
  quadOut: out(into(2)),
  quadInOut: both(into(2)),
  cubicIn: into(3),
  cubicOut: out(into(3)),
  cubicInOut: both(into(3)),
  quartIn: into(4),
  quartOut: out(into(4)),
  quartInOut: both(into(4)),
  quintIn: into(5),
  quintOut: out(into(5)),
  quintInOut: both(into(5)),
  circIn: circ,
  circOut: out(circ),
  circInOut: both(circ),
  backIn: back,
  backOut: out(back),
  backInOut: both((t) => t * t * (3.5949095 * t - 2.5949095)),
  bounceIn: out(bounceOut),
  bounceOut,
  bounceInOut: both(out(bounceOut)),
  elasticIn: out(elasticOut),
  elasticOut,
  elasticInOut: both(out(elasticOut)),
  powIn: into,
  powOut: (power: number): EaseFunction => out(into(power)),
  powInOut: (power: number): EaseFunction => both(into(power)),
};
