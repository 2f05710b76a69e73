import { Season } from '../../src/modes/teamfight/run/rules';
import type { WorldContext } from '../core/Context';
import { DAY, startOfDay } from '../core/days';

/** A season lasts two weeks. Its last hour is for counting. */
const [LENGTH, PAUSE] = [14 * DAY, 3_600_000];

export interface SeasonTime {
  stage: Season;
  /** When that ends, in ms. */
  endTime: number;
  /** So many seasons are over. */
  over: number;
}

/** Seasons are counted from the day on which the world has opened. */
export function seasonNow({ server, worldId, now }: WorldContext): SeasonTime {
  const first = startOfDay(server.worlds.get(worldId)!.openedAt);
  const before = Math.floor((now - first) / LENGTH);
  const next = first + (before + 1) * LENGTH;
  const isOver = now >= next - PAUSE;
  return {
    stage: isOver ? Season.Closed : Season.Running,
    endTime: isOver ? next : next - PAUSE,
    over: before + Number(isOver),
  };
}
