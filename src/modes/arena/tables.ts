import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

interface BaseRow {
  /** Price of a fight; default: one ticket. */
  arenaCost?: Stack;
  /** Price of new opponents. */
  arenaRefreshCost: Stack;
  /** The scores up to which a win brings the reward with the same index. Above the last one, the last reward applies. */
  arenaScoreSection: number[];
  arenaReward: Stack[][];
}

type RobotRows = Rows<{ robotLv: number; name: number; score: number; robotAttrs?: Attributes }>;
type PlaceRows = Rows<{ rankMin: number; rankMax: number; rewards: Stack[] }>;

export interface ArenaTables {
  ArenaBaseConfig: BaseRow;
  CrossArenaBaseConfig: BaseRow;
  ArenaRobotConfig: RobotRows;
  CrossArenaRobotConfig: RobotRows;
  ArenaDayRankRewardConfig: PlaceRows;
  ArenaWeeklyRankRewardConfig: PlaceRows;
  CrossArenaDayRankRewardConfig: PlaceRows;
  CrossArenaWeeklyRankRewardConfig: PlaceRows;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/arena': ArenaTables;
  }
}
