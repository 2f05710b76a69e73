import { GuideStartStep as FIRST } from '../constants';

/** Steps of the tutorial's guide (`SceneGuideId`). The first one only tells what happens here. */
export const Step = {
  Welcome: 1,
  ChooseBuilding: FIRST,
  March: FIRST + 1,
  /** Waits for the arrival. */
  Hasten: FIRST + 2,
  /** The player attacks until the building is his. */
  Conquer: FIRST + 3,
  /** The opponent is on his way. */
  Watch: FIRST + 4,
  OpenQueue: FIRST + 5,
  Attack: FIRST + 6,
  CloseQueue: FIRST + 7,
  CloseBuilding: FIRST + 8,
  Leave: FIRST + 9,
} as const;
