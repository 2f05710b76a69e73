/*
 * Describes the two arenas as data, so that code shared by both takes an `Arena` and looks up its
 * ids, table names and message names there. The two constants hold no player state. `priceOf`
 * joins one of them with the loaded tables: it takes `arenaCost` from the base table if present
 * and otherwise charges one ticket. For `crossArena` without a configured price, that gives `{ id:
 * 110, count: 1 }`.
 */
import { FightType } from '../../battle/fight/fightTypes';
import { System } from '../../core/ids';
import type { Stack } from '../../ui/rows';
import type { ArenaTables } from './tables';

/** Differences between the arena of one server and the cross-server arena. Also used by the local server. */
export interface Arena {
  name: 'arena' | 'crossArena';
  system: System;
  /** Name of the red dot for tickets. */
  dot: 'RAID_3' | 'RAID_8';
  /** Item charged for a fight. Some tickets regenerate. */
  ticket: number;
  /** Item whose icon represents the score. */
  score: number;
  /**
   * `fightsOf` uses both values as keys of one object, so they must differ; with equal values, the
   * revenge entry would replace the challenge entry.
   */
  fights: { challenge: FightType; revenge: FightType };
  /**
   * Keys into the config, typed as literals so that a lookup such as `config[tables.base]` keeps
   * its row type. If a table is absent, `priceOf` falls back to one ticket and `personOf` returns
   * the opponent unchanged.
   */
  tables: {
    base: 'ArenaBaseConfig' | 'CrossArenaBaseConfig';
    robots: 'ArenaRobotConfig' | 'CrossArenaRobotConfig';
    day: 'ArenaDayRankRewardConfig' | 'CrossArenaDayRankRewardConfig';
    week: 'ArenaWeeklyRankRewardConfig' | 'CrossArenaWeeklyRankRewardConfig';
  };
  requests: {
    opponents: 'arenaOpponents' | 'crossArenaOpponents';
    refresh: 'arenaRefresh' | 'crossArenaRefresh';
    ranking: 'arenaRanking' | 'crossArenaRanking';
  };
  windows: {
    ranking: 'ArenaRankView' | 'CrossArenaRankView';
    opponents: 'ArenaChallengeView' | 'CrossArenaChallengeView';
    log: 'ArenaLogView' | 'CrossArenaLogView';
  };
  /** The help page, and the kind of notification that hosts can send. */
  help: number;
  news: number;
  pushes: {
    info: 'arenaInfo' | 'crossArenaInfo';
    change: 'arenaChange' | 'crossArenaChange';
    log: 'arenaLog' | 'crossArenaLog';
    player: 'arenaPlayer' | 'crossArenaPlayer';
  };
}

/**
 * `courseOf` recognises this arena by object identity, so pass this constant itself; a copy would
 * be handled as the cross-server arena.
 */
export const ownArena: Arena = {
  name: 'arena',
  system: System.Arena,
  dot: 'RAID_3',
  ticket: 10,
  score: 9,
  fights: { challenge: FightType.Arena, revenge: FightType.ArenaRevenge },
  tables: {
    base: 'ArenaBaseConfig',
    robots: 'ArenaRobotConfig',
    day: 'ArenaDayRankRewardConfig',
    week: 'ArenaWeeklyRankRewardConfig',
  },
  requests: { opponents: 'arenaOpponents', refresh: 'arenaRefresh', ranking: 'arenaRanking' },
  windows: { ranking: 'ArenaRankView', opponents: 'ArenaChallengeView', log: 'ArenaLogView' },
  help: 126,
  news: 6,
  pushes: { info: 'arenaInfo', change: 'arenaChange', log: 'arenaLog', player: 'arenaPlayer' },
};

export const crossArena: Arena = {
  name: 'crossArena',
  system: System.CrossArena,
  dot: 'RAID_8',
  ticket: 110,
  score: 107,
  fights: { challenge: FightType.CrossArena, revenge: FightType.CrossArenaRevenge },
  tables: {
    base: 'CrossArenaBaseConfig',
    robots: 'CrossArenaRobotConfig',
    day: 'CrossArenaDayRankRewardConfig',
    week: 'CrossArenaWeeklyRankRewardConfig',
  },
  requests: { opponents: 'crossArenaOpponents', refresh: 'crossArenaRefresh', ranking: 'crossArenaRanking' },
  windows: { ranking: 'CrossArenaRankView', opponents: 'CrossArenaChallengeView', log: 'CrossArenaLogView' },
  help: 127,
  news: 7,
  pushes: { info: 'crossArenaInfo', change: 'crossArenaChange', log: 'crossArenaLog', player: 'crossArenaPlayer' },
};

/** Price of a fight. */
export const priceOf = ({ tables, ticket }: Arena, config: Partial<ArenaTables>): Stack =>
  config[tables.base]?.arenaCost ?? { id: ticket, count: 1 };
