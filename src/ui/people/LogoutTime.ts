import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';

export interface LogoutTimeData {
  /** Time of the logout in ms; 0 if the player is online. */
  time: number;
}

const DAY = 86_400;
/** Longer absences show this number of days. */
const MOST_DAYS = 3;

export interface LogoutTime extends LogoutTimeSkin {}

/** Shows how long a player has been offline. */
export class LogoutTime extends ItemRenderer<LogoutTimeData> {
  protected override dataChanged(): void {
    if (this.data) this.setLogoutTime(this.data);
  }

  setLogoutTime({ time }: LogoutTimeData): void {
    const { timeLabel } = this;
    this.currentState = 'there';
    timeLabel.textColor = time ? 0x707380 : 0x0ca53b;
    if (!time) {
      timeLabel.text = text(30030716); // 在线
      return;
    }
    const away = GameModules.GameServer.serverTime - time / 1000;
    this.currentState = away >= MOST_DAYS * DAY ? 'long' : 'lately';
    timeLabel.text =
      away >= MOST_DAYS * DAY
        ? text(30020014, MOST_DAYS)
        : DateUtils.getFormatBySecond(Math.floor(away), DateUtils.TIME_FORMAT_4);
  }
}
