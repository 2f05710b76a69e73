import type { Rows } from '../../core/config/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/blockMaster': {
      /** `shape` has `SHAPE_SIZE` × `SHAPE_SIZE` cells, row by row; 1 is filled. */
      BlockMasterBlockConfig: Rows<{ shape: number[]; score: number }>;
      /** What a drop brings that clears so many lines: points, effect, sounds and a word of praise. */
      BlockMasterScoreConfig: Rows<{ score: number; effect: string; scoreAudio: string; word: string; audio: string }>;
      BlockMasterBaseConfig: {
        /** Adverts in a run for each prop, and how many props one brings. */
        refreshAdsTime: number;
        storeAdsTime: number;
        refreshAdsReward: number;
        storeAdsReward: number;
        initRefresh: number;
        initStore: number;
        reviveReward: [refresh: number, hold: number];
      };
    };
  }
}
