/*
 * Announces the rivals' event on a poster, if its entrance is open and poster 9 was not seen
 * today. The period shown comes from the config row of the current event.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { opens } from '../../ui/entries/questions';
import { type Announcement, momentText, OpeningPoster, periodText, unseenToday } from '../../ui/popups';

/** Poster of the rivals' map. */
export class CrossRivalSlapPicView extends OpeningPoster {
  protected readonly poster = 9;
  protected readonly modePicture = 'poster_forest_png';
  protected readonly modeName = say('仙域争锋');

  static checkCanPopUp = (): boolean => opens('CrossRivalEntrancePanel') && unseenToday(9);

  protected advertise(): Announcement {
    const match = GameModules.Config.CrossRivalOpenConfig?.[GameModules.CrossRivalModel?.getCrossRivalId() ?? 0];
    // Without a matching row, `times` stays undefined and the poster has no period.
    return { times: match && periodText(match.startTime, match.endTime, momentText), jump: true };
  }

  protected override onClickJunpTo(): void {
    // Runs the tap action of the event's icon before the base class handles the jump.
    registry.get('CrossRivalIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}
