/*
 * Fills in the auction's poster: before the auction opens it announces the days left, and from the
 * opening day on it offers a jump to the auction window.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type Announcement, boundaryDay, isDue, OpeningPoster } from '../../ui/popups';
import { openWindow } from '../../ui/windows';

/** Poster of the auction house. */
export class AuctionSlapPicView extends OpeningPoster {
  protected readonly poster = 4;
  protected readonly modePicture = 'poster_auction_png';
  protected readonly modeName = say('拍卖行');

  static checkCanPopUp = (): boolean => !AppInfo.ckState && !!AppInfo.params.auctionOpen && isDue(4);

  protected advertise(): Announcement {
    const first = boundaryDay(this.poster, 2);
    const { serverOpenDay: day } = GameModules.GameServer;
    const opened = day >= first;
    // If the boundary day is 5, day 3 gives 2 days and no jump, and day 5 gives no day count and a
    // jump.
    return { days: opened ? undefined : first - day, jump: opened };
  }

  protected override onClickJunpTo(): void {
    openWindow('AuctionMainWin');
    super.onClickJunpTo();
  }
}
