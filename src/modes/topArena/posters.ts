/*
 * Two posters advertise the arena: one at the start of a season, the other before the attributes
 * of the last 64 are locked. Static checks decide whether a poster may appear, advertise supplies
 * its times from the current match, and a tap opens the arena through the icon's rule.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { type Announcement, momentText, OpeningPoster, periodText, unseenToday } from '../../ui/popups';

const LAST_64 = 64;
/**
 * Yields undefined if the configuration has no row for the current match, so callers must handle a
 * missing match.
 */
const topArenaMatch = () => GameModules.Config.TopArenaOpenConfig?.[GameModules.TopArenaModel?.getCurMatchId() ?? 0];

/** Poster of a season's start. */
export class TopArenaSlapPicView extends OpeningPoster {
  protected readonly poster = 7;
  protected readonly modePicture = 'poster_arena_png';
  protected readonly modeName = say('巅峰竞技');

  static checkCanPopUp = (): boolean => !!GameModules.TopArenaModel?.IsAuditionOpen() && unseenToday(7);

  /**
   * Without a match, no period is given, but the poster keeps its jump.
   */
  protected advertise(): Announcement {
    const match = topArenaMatch();
    const start = GameModules.TopArenaModel?.GetTopArenaStartTime() ?? 0;
    return {
      times: match && periodText(start, match.promotionStartTime, momentText),
      entrants: match?.matchMode,
      jump: true,
    };
  }

  protected override onClickJunpTo(): void {
    registry.get('TopArenaIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}

/** Announces that the attributes of the last 64 players will be locked. */
export class TopArenaRaceAttrLockView extends OpeningPoster {
  protected readonly poster = 10;
  protected readonly modePicture = 'poster_arena_png';
  protected readonly modeName = say('巅峰竞技 · 属性锁定');

  /**
   * Requires a configured poster, an open arena past its audition, a running round of 64 and a
   * room for the player in it. The lock time must still lie ahead.
   */
  static checkCanPopUp(): boolean {
    const { TopArenaModel: arena } = GameModules;
    if (!GameModules.Config.SlapPicConfig?.[10] || !arena?.IsTopArenaOpen() || arena.IsAuditionOpen()) return false;
    const match = topArenaMatch();
    if (!match || !arena.checkRoundOpen()) return false;
    return (
      arena.getMatchModeTypeByRound(arena.getRoomRound()) === LAST_64 &&
      arena.getSelfRoomId(LAST_64) !== -1 &&
      GameModules.GameServer.serverTimeMilli < match.attrsLockTime &&
      unseenToday(10)
    );
  }

  /**
   * The end is the same lock time that checkCanPopUp compares with the server's clock.
   */
  protected advertise(): Announcement {
    return { until: topArenaMatch()?.attrsLockTime, jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('TopArenaIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}
