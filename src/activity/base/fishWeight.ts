import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';

const WEIGHT = 30033722; // {0}斤

/** Weight in the score of fishing events, given in 1/10000 jin. */
export const fishWeight = (score: number): string => text(WEIGHT, CommonUtils.overLength(score / 10_000));
