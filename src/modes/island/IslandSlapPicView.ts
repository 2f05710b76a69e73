import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { type Announcement, dateText, OpeningPoster, periodText, unseenToday } from '../../ui/popups';

const inMonth = (ms: number): string => dateText(ms, 30098052); // {0}月{1}日

/** Poster of the island war. */
export class IslandSlapPicView extends OpeningPoster {
  protected readonly poster = 8;
  protected readonly modePicture = 'poster_island_png';
  protected readonly modeName = say('海岛争夺');

  private static match = () => GameModules.Config.IslandOpenConfig?.[GameModules.IslandModel?.matchId ?? 0];

  static checkCanPopUp = (): boolean =>
    !!IslandSlapPicView.match() && !!registry.get('IslandIconRule')?.checkShowIcon() && unseenToday(8);

  /** Needs no row in the tables. */
  protected override get isKnown(): boolean {
    return true;
  }

  protected advertise(): Announcement {
    const match = IslandSlapPicView.match();
    // The week ends at midnight, so its last day is the one before.
    return { times: match && periodText(match.startTime, match.endTime - 1, inMonth, ' - '), jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('IslandIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}
