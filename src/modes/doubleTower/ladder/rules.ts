import { type Rows, records, type Tables } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import type { RankLog } from '../messages';
import type {} from '../tables';

// Ranks of the double tower. Also used by the local server.

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/doubleTower/ladder': {
      DoubleTowerRankConfig: Rows<{ icon: string }>;
      /** `rank`: the robot's opponents have this rank. */
      DoubleTowerRankRobotConfig: Rows<{ id: number; rank: number }>;
      /** Rewards for positions in the ranking at the end of a season. */
      DoubleTowerOrderRewardsConfig: Rows<{ id: number; rankMin: number; rankMax?: number; rewards: Stack[] }>;
    };
  }
}

export interface RankAndStar {
  rank: number;
  star: number;
  maxStar: number;
}

/** The rank for a number of points, with the stars held within it. */
export function rankAndStar({ DoubleTowerRankConfig }: Tables, point: number): RankAndStar {
  const rows = records(DoubleTowerRankConfig);
  const row = rows.findLast((one) => one.point <= Math.max(0, point)) ?? rows[0];
  if (!row) return { rank: 1, star: 0, maxStar: 1 };
  return { rank: row.id, star: Math.min(row.stars, Math.max(0, point) - row.point), maxStar: row.stars };
}

export const maxRank = ({ DoubleTowerRankConfig }: Tables): number =>
  Math.max(1, ...records(DoubleTowerRankConfig).map(({ id }) => id));

/** Change of points by a result: the first rank loses none. */
export const pointChange = (tables: Tables, point: number, hasWon: boolean): number => {
  if (hasWon) return 1;
  return rankAndStar(tables, point).rank > 1 ? -1 : 0;
};

/** The last battle that somebody won against the player, if he has not answered it yet. */
export const unanswered = (log: readonly RankLog[], dbid: string): RankLog | undefined =>
  log.findLast((one) => one.dbid === dbid && one.score < 0 && one.revenge === 0);

/** One change of the badge after a ranked battle. */
export interface RankStep {
  kind: 'starUp' | 'rankUp' | 'starDown' | 'rankDown';
  /** The star or rank. */
  value: number;
}

/** The steps from one number of points to another. The highest rank shows positions, so nothing leads on from there. */
export function rankSteps(tables: Tables, before: number, after: number): RankStep[] {
  const steps: RankStep[] = [];
  const top = maxRank(tables);
  let now = rankAndStar(tables, before);
  if (before > after && now.rank === top) return steps;
  for (let point = before; point !== after && now.rank !== top; ) {
    point += Math.sign(after - before);
    const next = rankAndStar(tables, point);
    const isSame = next.rank === now.rank;
    if (after > before) {
      steps.push({ kind: 'starUp', value: isSame ? next.star : now.maxStar });
      if (!isSame) steps.push({ kind: 'rankUp', value: next.rank });
    } else {
      if (!isSame) steps.push({ kind: 'rankDown', value: next.rank });
      steps.push({ kind: 'starDown', value: isSame ? now.star : next.maxStar });
    }
    now = next;
  }
  return steps;
}
