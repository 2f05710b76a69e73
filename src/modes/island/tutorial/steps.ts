import { GuideStartStep as FIRST } from '../constants';

/** Steps of the tutorial (`SceneGuideId`). The first one only explains the situation. */
export const Step = {
  Welcome: 1,
  ChooseBuilding: FIRST,
  March: FIRST + 1,
  /** Waits for the end of the march. */
  Hasten: FIRST + 2,
  /** The player attacks until he has captured the building. */
  Conquer: FIRST + 3,
  /** Waits for the opponent's march. */
  Watch: FIRST + 4,
  OpenQueue: FIRST + 5,
  Attack: FIRST + 6,
  CloseQueue: FIRST + 7,
  CloseBuilding: FIRST + 8,
  Leave: FIRST + 9,
} as const;
