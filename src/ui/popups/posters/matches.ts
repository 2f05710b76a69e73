/*
 * Supplies the posters of the single game modes. Each class names its row number, has a static
 * check that decides whether the poster may pop up, and builds the content from the current match
 * in the config tables and the model of its mode. The base class shows that content and remembers
 * a dismissal for the day. A tap on the button first runs the icon rule of the mode and then lets
 * the base close the poster.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { opens } from '../../entries/questions';
import { type Announcement, dateText, momentText, OpeningPoster, unseenToday } from './OpeningPoster';

const now = (): number => GameModules.GameServer.serverTimeMilli;
const periodText = (from: number, to: number, text: (ms: number) => string, between = '-'): string =>
  text(from) + between + text(to);
/**
 * The hour is passed as well, but this wording has no place for it.
 */
const inMonth = (ms: number): string => dateText(ms, 30098052); // {0}月{1}日
const toTheHour = (ms: number): string => dateText(ms, 20075262); // {0}月{1}日{2}时
/**
 * Without a model the id 0 is looked up, so callers must expect undefined.
 */
const topArenaMatch = () => GameModules.Config.TopArenaOpenConfig?.[GameModules.TopArenaModel?.getCurMatchId() ?? 0];

export class TopArenaSlapPicView extends OpeningPoster {
  protected readonly poster = 7;
  protected readonly mode = 'topArena';

  static checkCanPopUp = (): boolean => !!GameModules.TopArenaModel?.IsAuditionOpen() && unseenToday(7);

  protected advertise(): Announcement {
    const match = topArenaMatch();
    const start = GameModules.TopArenaModel?.GetTopArenaStartTime() ?? 0;
    // The start comes from the model and the end from the table. Without a match the hours and the
    // number of participants are undefined, and the base hides both.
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

export class IslandSlapPicView extends OpeningPoster {
  protected readonly poster = 8;
  protected readonly mode = 'island';

  private static match = () => GameModules.Config.IslandOpenConfig?.[GameModules.IslandModel?.matchId ?? 0];

  static checkCanPopUp = (): boolean =>
    !!IslandSlapPicView.match() && !!registry.get('IslandIconRule')?.checkShowIcon() && unseenToday(8);

  /** Needs no row in the tables. */
  protected override get isKnown(): boolean {
    // The base would otherwise close the poster at once if its row is missing.
    return true;
  }

  protected advertise(): Announcement {
    const match = IslandSlapPicView.match();
    return { times: match && periodText(match.startTime, match.endTime, inMonth, ' - '), jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('IslandIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}

export class CrossRivalSlapPicView extends OpeningPoster {
  protected readonly poster = 9;
  protected readonly mode = 'crossRival';

  static checkCanPopUp = (): boolean => opens('CrossRivalEntrancePanel') && unseenToday(9);

  protected advertise(): Announcement {
    const match = GameModules.Config.CrossRivalOpenConfig?.[GameModules.CrossRivalModel?.getCrossRivalId() ?? 0];
    return { times: match && periodText(match.startTime, match.endTime, momentText), jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('CrossRivalIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}

const LAST_64 = 64;

/** Announces that the attributes of the last 64 players in the top arena will be locked. */
export class TopArenaRaceAttrLockView extends OpeningPoster {
  protected readonly poster = 10;
  protected readonly mode = 'attrLock';

  static checkCanPopUp(): boolean {
    const { TopArenaModel: arena } = GameModules;
    // The base closes a poster without a row, so this one is not offered then. It also has to wait
    // until the audition is over.
    if (!GameModules.Config.SlapPicConfig?.[10] || !arena?.IsTopArenaOpen() || arena.IsAuditionOpen()) return false;
    const match = topArenaMatch();
    if (!match || !arena.checkRoundOpen()) return false;
    return (
      arena.getMatchModeTypeByRound(arena.getRoomRound()) === LAST_64 &&
      arena.getSelfRoomId(LAST_64) !== -1 &&
      now() < match.attrsLockTime &&
      unseenToday(10)
    );
  }

  protected advertise(): Announcement {
    // The countdown ends when the attributes are locked, and the base then closes the poster.
    return { until: topArenaMatch()?.attrsLockTime, jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('TopArenaIconRule')?.TapExcute();
    super.onClickJunpTo();
  }
}

export class HorseRaceSlapPicView extends OpeningPoster {
  protected readonly poster = 13;
  protected readonly mode = 'horseRace';

  static checkCanPopUp(): boolean {
    const { HorseRaceModel: race } = GameModules;
    // The end itself still counts as open: the poster is refused only once the time is past it.
    if (!race || !opens('HorseRaceMainView') || now() > race.EndRankTime) return false;
    return unseenToday(13) && race.checkServerOpen() && race.isRankingStage();
  }

  protected advertise(): Announcement {
    // Without a model both times are 0.
    const { StartRankTime = 0, EndRankTime = 0 } = GameModules.HorseRaceModel ?? {};
    return { times: periodText(StartRankTime, EndRankTime, toTheHour), jump: true };
  }

  protected override onClickJunpTo(): void {
    registry.get('HorseRaceIconRule')?.TapExecute();
    super.onClickJunpTo();
  }
}
