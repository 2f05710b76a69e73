import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';

const WEIGHT = 30033722; // {0}斤

/** Weight in the score of fishing events, given in 1/10000 jin. Rounded down to two decimals, as for each caught fish. */
export const fishWeight = (score: number): string =>
  text(WEIGHT, CommonUtils.overLength(Math.floor(score / 100) / 100));
