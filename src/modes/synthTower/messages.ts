import type { CheckState } from './consts';
import type { Gain } from './record';

/** The report of one part of a round. */
export interface TowerProgress {
  state: CheckState;
  selectSkill: number[];
  eventToAddStep: null;
  stepCost: number;
  eventToAddHealth: null;
  enemyEscaped: Record<number, number>;
  /** The board as a text. */
  boardCache: string;
  eventToAddStepNew: Gain[];
  eventToAddHealthNew: Gain[];
  /** Actions of the player, which the server repeats to check the result. */
  moves: number[];
}

declare module '../temple/messages' {
  interface GameProgress {
    synthTowerProgress?: TowerProgress;
  }
}
