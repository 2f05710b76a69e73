import { Season } from '../../src/modes/doubleTower/messages';
import type { WorldContext } from '../core/Context';
import { DAY } from '../core/days';
import { type SeasonMoment, seasonsOf } from '../core/seasons';

const HOUR = 3_600_000;
/** The phases of a season, in the order of `seasons`. */
const STAGES = [Season.Running, Season.Closed];

/** Four weeks. The last hour is reserved for the evaluation. */
export const seasons = seasonsOf('doubleTower', [28 * DAY - HOUR, HOUR]);

export const stageOf = ({ phase }: SeasonMoment): Season => STAGES[phase];
export const isRunning = (context: WorldContext): boolean => stageOf(seasons.now(context)) === Season.Running;
