import type { RankEntry } from '../../ui/ranks/rows';
import type { ActivityNews, ActivityRecord } from './BaseActivityData';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The meaning of `module`, `index` and `param` depends on the kind. Changes arrive as pushes. */
    activityOperate(fields: {
      id: number;
      module: number;
      index: number;
      param: number | null;
      content?: string;
    }): object;
  }
  interface Pushes {
    activities: { list: ActivityRecord[] };
    activity: ActivityNews;
    activityEnds: { id: number };
    activityRank: ActivityRanking;
    /** Result of a gift with a multiplier, and the luck points it added. */
    multiGift: ActivityNews & { addRecord?: number; multi?: number };
  }
}

export interface ActivityRanking {
  id: number;
  /** 0 or less: no rank. */
  rank: number;
  ranklist: RankEntry[];
  toplist: { dbid: string }[];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_INFO_RANK_INFO: [ranking: ActivityRanking];
  }
}
