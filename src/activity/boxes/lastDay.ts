import { GameModules } from '../../core/modules/GameModules';
import type { Group } from '../../engine';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import type { BaseActivityData } from '../base/BaseActivityData';

const DAY = 86_400_000;

/** After the last draw, pages on which something can still be spent show the time until they close. */
export function showLastDay(page: { lastGr: Group; lastLab: CountDownLabel }, { endTime }: BaseActivityData): void {
  page.lastGr.visible = GameModules.GameServer.serverTimeMilli > endTime;
  if (page.lastGr.visible) page.lastLab.SetEndMilliTime(endTime + DAY, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
}
