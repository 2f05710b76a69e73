import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';

import type { GuideType, Interrupt } from './steps';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/guide/rows': {
      GuideConfig?: Record<number, Record<number, GuideRow> | undefined>;
    };
  }
}

/** A step of a guide. */
export interface GuideRow {
  preCon?: Condition[];
  guideType?: GuideType;
  /** Window id and target number. */
  panel: number;
  pos: number;
  /** Target of a drag. */
  targetPos?: number;
  /** The number of the window in `panel` that must be open after the tap; 0 if any tap is valid. */
  ui?: number;
  interrupt?: Interrupt;
  /** 1 blocks and darkens everything except the target. */
  force?: number;
  langId?: number;
  /** 1 for mere advice: a tap on anything else ends the guide. */
  optional?: number;
  /** Only in first steps. 1 starts the guide when its window opens, until the player has finished it once. */
  onFirstVisit?: number;
  /** Only in first steps: the id of the jump that starts the guide. */
  jump?: number;
}

export function guideRow(guide: number, step: number): GuideRow | undefined {
  const { GuideConfig } = GameModules.Config;
  return GuideConfig?.[guide]?.[step];
}
