/*
 * Announces the temple square with a poster that gives the days left until it opens and, once it
 * is open, offers a jump to its window.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { type Announcement, boundaryDay, hoursText, isDue, OpeningPoster } from '../../ui/popups';
import { openWindow } from '../../ui/windows';

/** Poster of the temple square. */
export class TempleSlapPicView extends OpeningPoster {
  protected readonly poster = 2;
  protected readonly modePicture = 'poster_temple_png';
  protected readonly modeName = say('云上灯市');

  /**
   * A static member cannot read the instance field, so this number has to match poster.
   */
  static checkCanPopUp = (): boolean => isDue(2);

  static get TempleSlapPicViewOpenTimeKey(): string {
    return `TempleSlapPicViewOpenTime_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  protected advertise(): Announcement {
    const first = boundaryDay(this.poster, 2);
    const { serverOpenDay: day } = GameModules.GameServer;
    // With a first day of 5, day 3 gives 2 days left and no jump, while day 5 already counts as
    // open.
    const opened = day >= first;
    const hours = GameModules.Config.TempleBaseConfig?.celebrateTime;
    return { days: opened ? undefined : first - day, opened, times: hours && hoursText(hours), jump: opened };
  }

  protected override onClickJunpTo(): void {
    openWindow('TempleMainPanel');
    super.onClickJunpTo();
  }
}
