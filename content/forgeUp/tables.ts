import { eachRound, fromLevel } from '../systems';

const FORGE_UP = 5701;
/** The event is only useful for players who can already forge artifacts. */
const opens = fromLevel(18);

export const tables = {
  ActivityConfig: {
    [FORGE_UP]: { id: FORGE_UP, activityType: 57, conditions: opens, when: eachRound(60, 3) },
  },
  /** The bonus in 1/10000, by the stars of the artifact. */
  ArtifactBaseConfig: {
    starBuff: { 2: 1000, 3: 1000, 4: 800, 5: 500 },
    fitBuff: { 1: 1000, 2: 1000, 3: 1000, 4: 1000, 5: 1000, 6: 1000 },
  },
};
