import type { AttrRow, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** A stage of the ascent. */
export interface StageRow {
  name: number;
  attr: Attributes;
  rewards: Stack[];
  /** Tasks required for the next stage; empty at the last one. */
  taskGroup: number[];
  levelMax: number;
  /** Rates are ten-thousandths. */
  successRate: number;
  addSuccessRate: number;
  failDecreaseExp?: number;
  /** Lightning bolts in the breakthrough animation; 0 plays the short one. */
  show: number;
  /** Supporting items. */
  itemIds: number[];
  alchemyId?: number;
}

export interface GenderRow {
  id: number;
  gender: number;
  subJob: number;
  faceShow: number;
  /** Fashion ids of the initial clothes. */
  initShows: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/attributes': {
      AttrConfig: Record<number | string, AttrRow | undefined>;
      RoleStageConfig: Record<number, StageRow | undefined>;
      RoleLevelConfig: Record<number, { exp: number } | undefined>;
      /** By kung-fu, then by variant. */
      RoleGenderConfig: Record<number, Record<number, GenderRow | undefined> | undefined>;
    };
  }
}
