import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import type { RankEntry } from '../../ui/ranks/rows';

/** Row of today's ranking by damage in a single fight. */
export interface SwordRanking {
  rank: number;
  damage: number;
  toplist: Fighter[];
  ranklist: (RankEntry & { damage: number })[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    swordRank(fields: object): SwordRanking;
  }
}
