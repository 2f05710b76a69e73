import { DAY, startOfDay } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';

/** Shows the time until the daily offers end. */
export const countToMidnight = (label: CountDownLabel): void =>
  label.SetEndMilliTime(startOfDay(GameModules.GameServer.serverTimeMilli) + DAY, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
