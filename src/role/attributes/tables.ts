import type { AttrRow, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';

/** A stage of the ascent. */
export interface StageRow {
  name: number;
  attr: Attributes;
  rewards: Stack[];
  /** What must be done before the next one; nothing at the top. */
  taskGroup: number[];
  levelMax: number;
  /** Rates are ten-thousandths. */
  successRate: number;
  addSuccessRate: number;
  failDecreaseExp?: number;
  /** So many bolts strike him who tries; 0 is a quiet step. */
  show: number;
  /** What helps. */
  itemIds: number[];
  alchemyId?: number;
}

export interface GenderRow {
  id: number;
  gender: number;
  subJob: number;
  faceShow: number;
  /** The clothes to begin with: fashions. */
  initShows: number[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/attributes': {
      AttrConfig: Record<number | string, AttrRow | undefined>;
      RoleStageConfig: Record<number, StageRow | undefined>;
      RoleLevelConfig: Record<number, { exp: number } | undefined>;
      /** By way of fighting and variant. */
      RoleGenderConfig: Record<number, Record<number, GenderRow | undefined> | undefined>;
    };
  }
}
