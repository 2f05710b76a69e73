/*
 * Builds the poster that advertises the dungeon. `advertise` combines two sources: the config
 * gives the opening day and the hours, while the server gives its current day and time. Before the
 * opening day the poster carries the number of days left and no jump; from then on it can be
 * tapped to go to the place named in the config.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { type Announcement, hoursText, isDue, OpeningPoster } from '../../ui/popups';

const DUNGEON = 316;
const MONDAY = 1;

/** Poster of the dungeon. */
export class SlapPicView extends OpeningPoster {
  protected readonly poster = 1;
  protected readonly modePicture = 'poster_dungeon_png';
  protected readonly modeName = say('地宫');

  static checkCanPopUp = (): boolean => isDue(1);

  protected advertise(): Announcement {
    const first = GameModules.Config.SystemConfig?.[DUNGEON]?.openDay ?? 0;
    const { serverOpenDay: day } = GameModules.GameServer;
    // With openDay 3 on server day 1, `opened` is false and `days` is 2. A missing config entry
    // counts as day 0.
    const opened = day >= first;
    const hours = GameModules.Config.DungeonBaseConfig;
    const monday = DateUtils.getGMT8Date(GameModules.GameServer.serverTimeMilli).getDay() === MONDAY;
    return {
      days: opened ? undefined : first - day,
      opened,
      times: hours && hoursText(monday ? hours.dungeonMondayOpenTime : hours.dungeonDailyOpenTime),
      jump: opened,
    };
  }

  protected override onClickJunpTo(): void {
    // Without a matching way there is no jump, but the base handler still runs.
    const way = GameModules.Config.ItemWayConfig?.[GameModules.Config.SlapPicConfig?.[this.poster]?.jumpWay ?? 0];
    if (way) GameModules.JumpSystem.jumpToView(way.sceneId, way.value);
    super.onClickJunpTo();
  }
}
