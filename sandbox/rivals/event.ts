import { Cross_Rival_MapId } from '../../src/modes/rivals/camps';
import { isFightStage, RivalStage } from '../../src/modes/rivals/constants';
import type { CrossRivalBase, CrossRivalOpenRow } from '../../src/modes/rivals/tables';
import type { WorldContext } from '../core/Context';
import { startOfDay } from '../core/days';

/** Three camps with two lines (parallel maps) each. The flag can only be attacked on the first line. */
export const CAMPS = [1, 2, 3];
const LINES = 2;

export interface Moment {
  matchId: number;
  stage: RivalStage;
  /** End of the stage in ms. */
  until: number;
  endTime: number;
}

const DAY = 86_400_000;

export const baseOf = ({ tables }: WorldContext): CrossRivalBase => tables.CrossRivalBaseConfig!;

export const linesIn = (stage: number): number => (stage === RivalStage.Flag ? 1 : LINES);

function matchAt({ tables }: WorldContext, time: number): [id: number, row: CrossRivalOpenRow] | undefined {
  const found = Object.entries(tables.CrossRivalOpenConfig ?? {}).find(
    ([, row]) => row && row.startTime <= time && time < row.endTime,
  );
  return found && [Number(found[0]), found[1]!];
}

/** The stage at a given time of day. After the last fight the event is over. */
export function momentAt(context: WorldContext, time = context.now): Moment {
  const found = matchAt(context, time);
  if (!found) return { matchId: 0, stage: RivalStage.None, until: Number.POSITIVE_INFINITY, endTime: 0 };
  const [matchId, row] = found;
  const { firstStageStart, firstStageEnd, secondtStageStart, secondtStageEnd, endTime } = row;
  const day = startOfDay(time);
  const isLastDay = day + DAY >= endTime;
  const ends = [firstStageStart, firstStageEnd, secondtStageStart, secondtStageEnd].map((s) => day + 1000 * s);
  const passed = ends.findIndex((end) => time < end);
  const stages = [RivalStage.BeforeCores, RivalStage.Cores, RivalStage.BeforeFlag, RivalStage.Flag];
  const stage = stages[passed] ?? (isLastDay ? RivalStage.Over : RivalStage.BeforeCores);
  return { matchId, stage, until: ends[passed] ?? day + DAY, endTime };
}

/** Time in ms at which a stage begins next. */
export function nextStart(context: WorldContext, stage: RivalStage): number {
  let { until } = momentAt(context);
  for (let tries = 0; tries < 100; tries++) {
    const next = momentAt(context, until);
    if (next.stage === stage || !next.matchId) return until;
    until = next.until;
  }
  return until;
}

export const isFighting = (context: WorldContext): boolean => isFightStage(momentAt(context).stage);

export const mapOf = (camp: number): number => Cross_Rival_MapId + CAMPS.indexOf(camp);
