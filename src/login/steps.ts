import { HttpLogic } from '../net/http/HttpLogic';

/** Steps of the start that are reported for each user. */
export enum UserStep {
  LoggedIn = 1,
  ServerPick = 2,
  StartTapped = 3,
  LoadBegins = 4,
  LoadingScreen = 5,
  Accepted = 6,
  Preloaded = 7,
}

export const userStep = (value: UserStep): void => HttpLogic.getInst().UserRecordLog(200, value, true);
export const deviceStep = (value: number): void => HttpLogic.getInst().MacRecordLog(3, value);
