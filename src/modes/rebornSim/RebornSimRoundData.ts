import type { LifeRecord } from './messages';

export interface RebornSimRoundData extends LifeRecord {}
/** A life on the client, completed with its score and the character's name. */
export class RebornSimRoundData {
  score = 0;
  nameStr = '';

  constructor(from: LifeRecord) {
    Object.assign(this, from);
  }
}

/** A life as windows show it. */
export type Life = LifeRecord & { score?: number; nameStr?: string; isUsing?: boolean };
