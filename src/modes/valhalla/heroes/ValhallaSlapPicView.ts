/*
 * Supplies an opening poster with its picture, its title and the days left until its boundary day.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { type Announcement, boundaryDay, isDue, OpeningPoster } from '../../../ui/popups';

/** Poster of the hall of heroes. */
export class ValhallaSlapPicView extends OpeningPoster {
  protected readonly poster = 3;
  protected readonly modePicture = 'poster_valhalla_png';
  protected readonly modeName = say('英灵殿');

  static checkCanPopUp = (): boolean => isDue(3);

  protected advertise(): Announcement {
    // Stops at 0 once the boundary has passed: boundary 8 on open day 10 gives 0, not −2.
    return { days: Math.max(0, boundaryDay(this.poster, 1) - GameModules.GameServer.serverOpenDay) };
  }
}
