import type { Figure } from '../rigs/figure';
import { raceEffects } from './effects';
import { horse, horseLooks } from './horse';
import { rider } from './rider';

/** Colours of the four seats, for riders, frames and marks. */
/** The riders of the four seats, in the colours of their head frames. */
export const seatColors = ['#d9583c', '#9a63c2', '#58a04a', '#3f86c4'];

export const raceRigs: Record<string, () => Figure> = {
  ...raceEffects,
  ...Object.fromEntries(horseLooks.map((looks, i) => [`sp_race_horse_${i + 1}`, () => horse(looks)])),
  ...Object.fromEntries(seatColors.map((color, seat) => [`sp_race_rider_${seat + 1}`, () => rider(color)])),
};
