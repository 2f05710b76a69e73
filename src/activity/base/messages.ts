import type { RankEntry } from '../../ui/ranks/rows';
import type { ActivityNews, ActivityRecord } from './BaseActivityData';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** What module, index and parameter mean is up to the kind. What changes comes as news. */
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
    /** A gift whose goods were multiplied, and how many points it has added. */
    multiGift: ActivityNews & { addRecord?: number; multi?: number };
  }
}

export interface ActivityRanking {
  id: number;
  /** 0 or less: none. */
  rank: number;
  ranklist: RankEntry[];
  toplist: { dbid: string }[];
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ACTIVITY_INFO_RANK_INFO: [ranking: ActivityRanking];
  }
}
