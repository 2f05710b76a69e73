import type { Tables } from '../../core/config/rows';
import { records } from '../../core/config/rows';
import { Stage } from './constants';

const MINUTE = 60_000;
const phases = [
  { stage: Stage.Preparation, length: 5 * MINUTE },
  { stage: Stage.Fight, length: 60 * MINUTE },
  { stage: Stage.Over, length: 5 * MINUTE },
];
const WAR = phases.reduce((sum, { length }) => sum + length, 0);
const ROUNDS = 3;
const TOURNAMENT = ROUNDS * WAR;

/** State of the war at a point in time. Wars are held throughout the week; three rounds are a tournament. */
export interface Moment {
  /** Week of the war (`IslandOpenConfig`). */
  matchId: number;
  /** Index of the war in its week. */
  war: number;
  /** From 1 to 3. */
  round: number;
  floor: number;
  stage: Stage;
  /** Start of the war, and end of the stage. */
  startTime: number;
  endTime: number;
}

export function momentAt({ IslandOpenConfig }: Tables, now: number): Moment | undefined {
  const week = records(IslandOpenConfig).find(({ startTime, endTime }) => startTime <= now && now < endTime);
  if (!week) return undefined;
  const war = Math.floor((now - week.startTime) / WAR);
  const startTime = week.startTime + war * WAR;
  // A tournament that would not end in its week does not begin.
  if (week.startTime + Math.ceil((war + 1) / ROUNDS) * TOURNAMENT > week.endTime) return undefined;
  const round = (war % ROUNDS) + 1;
  let endTime = startTime;
  for (const { stage, length } of phases) {
    endTime += length;
    if (now < endTime) return { matchId: week.id, war, round, floor: round, stage, startTime, endTime };
  }
  return undefined;
}
