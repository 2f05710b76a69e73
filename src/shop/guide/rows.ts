import { GameModules } from '../../core/modules/GameModules';
import type { Condition } from '../../core/unlock/measures';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/guide/rows': {
      GuideConfig?: Record<number, Record<number, GuideRow> | undefined>;
    };
  }
}

export enum GuideType {
  /** A hand points at something. */
  Point = 0,
  /** Somebody talks. */
  ABChat = 1,
}

/** A step of a guide. */
export interface GuideRow {
  preCon?: Condition[];
  guideType?: GuideType;
  /** The window, and what in it the hand points at. */
  panel: number;
  pos: number;
  /** Where to drag it. */
  targetPos?: number;
  /** The window, by its number as in `panel`, that the tap must have opened for the guide to go on; 0 takes every tap. */
  ui?: number;
  /** What follows waits until its window opens. */
  interrupt?: number;
  /** 1 darkens everything else, and takes only what is pointed at. */
  force?: number;
  langId?: number;
}

export function guideRow(guide: number, step: number): GuideRow | undefined {
  const { GuideConfig } = GameModules.Config;
  return GuideConfig?.[guide]?.[step];
}
