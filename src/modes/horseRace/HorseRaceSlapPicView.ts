/*
 * Offers a poster for the ranked season of the horse race: a static check decides whether it may
 * appear, and the instance then supplies the season's period and handles the jump into the mode.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { opens } from '../../ui/entries/questions';
import { type Announcement, dateText, OpeningPoster, periodText, unseenToday } from '../../ui/popups';

const now = (): number => GameModules.GameServer.serverTimeMilli;
const toTheHour = (ms: number): string => dateText(ms, 20075262); // {0}月{1}日{2}时

/** Poster of the horse race's ranked season. */
export class HorseRaceSlapPicView extends OpeningPoster {
  protected readonly poster = 13;
  protected readonly modePicture = 'poster_race_png';
  protected readonly modeName = say('赛马');

  static checkCanPopUp(): boolean {
    const { HorseRaceModel: race } = GameModules;
    // The model is tested first because the later conditions read it. A moment exactly at
    // `EndRankTime` still passes.
    if (!race || !opens('HorseRaceMainView') || now() > race.EndRankTime) return false;
    return unseenToday(13) && race.checkServerOpen() && race.isRankingStage();
  }

  protected advertise(): Announcement {
    const { StartRankTime = 0, EndRankTime = 0 } = GameModules.HorseRaceModel ?? {};
    return { times: periodText(StartRankTime, EndRankTime, toTheHour), jump: true };
  }

  protected override onClickJunpTo(): void {
    // The tap of the mode's icon runs before the inherited handling; without a registered rule
    // only the latter runs.
    registry.get('HorseRaceIconRule')?.TapExecute();
    super.onClickJunpTo();
  }
}
