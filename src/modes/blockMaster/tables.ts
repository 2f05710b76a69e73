import type { Rows } from '../../core/config/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/blockMaster': {
      /** `shape` has `SHAPE_SIZE` × `SHAPE_SIZE` cells, row by row; 1 is filled. */
      BlockMasterBlockConfig: Rows<{ shape: number[]; score: number }>;
      /** By the number of lines cleared with one block: points, effect, sounds and a word of praise. */
      BlockMasterScoreConfig: Rows<{ score: number; effect: string; scoreAudio: string; word: string; audio: string }>;
      BlockMasterBaseConfig: {
        /** Number of adverts per run for each prop, and number of props for one advert. */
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
