import { Ease, type Label, Tween } from '../../engine';

const STEPS = 30;
const [LONGEST_STEP, HOLD] = [100, 500];

interface CountUp {
  /** Time in ms of the whole curve. */
  time?: number;
  /** Number of steps, out of 30, that are shown before the final value. */
  steps?: number;
  /** Draws a value. Default: as text. */
  show?(value: number): void;
}

const sized = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** Lets a number run up to a new value. Each step pulses. Replaces a running count, whose `done` is then not called. */
export function countUp(
  label: Label,
  from: number,
  to: number,
  {
    time = 1500,
    steps = STEPS,
    show = (value) => {
      label.text = String(value);
    },
  }: CountUp = {},
  done?: () => void,
): void {
  const tween = Tween.get(label, { override: true }).set(sized(1));
  show(from);
  let [shown, before] = [from, 0];
  for (let step = 1; step <= steps; step++) {
    const share = Ease.cubicOut(step / STEPS);
    const value = Math.min(to, from + Math.floor(share * (to - from + 1)));
    if (value === shown) continue;
    const half = Math.min((share - before) * time, LONGEST_STEP) / 2;
    tween
      .to(sized(1.2), half)
      .call(() => show(value))
      .to(sized(1), half);
    [shown, before] = [value, share];
  }
  tween
    .call(() => show(to))
    .to(sized(1.5), LONGEST_STEP)
    .wait(HOLD)
    .to(sized(1), LONGEST_STEP)
    .call(() => done?.());
}
