import type { LifeRecord } from './messages';

export interface RebornSimRoundData extends LifeRecord {}
/** Adds the score and the character's name to a life from the server. */
export class RebornSimRoundData {
  score = 0;
  nameStr = '';

  constructor(from: LifeRecord) {
    Object.assign(this, from);
  }
}

/** A life as windows show it. */
export type Life = LifeRecord & { score?: number; nameStr?: string; isUsing?: boolean };
