import { fromLevel } from '../systems';

const FORGE_UP = 5701;
/** A festival is no use to who has nothing to forge yet. */
const opens = fromLevel(18);

export const tables = {
  ActivityConfig: {
    [FORGE_UP]: { id: FORGE_UP, activityType: 57, conditions: opens, when: { from: 12, days: 3, pause: 11 } },
  },
  /** By the stars that an artifact has, in ten-thousandths. */
  ArtifactBaseConfig: {
    starBuff: { 2: 1000, 3: 1000, 4: 800, 5: 500 },
    fitBuff: { 1: 1000, 2: 1000, 3: 1000, 4: 1000, 5: 1000, 6: 1000 },
  },
};
