import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CountDownLabel } from '../../progress';

/** What a poster says; what is absent does not show. */
export interface Announcement {
  /** Days until the mode opens. */
  days?: number;
  opened?: boolean;
  /** When it can be played. */
  times?: string;
  text?: string;
  /** How many take part. */
  entrants?: number;
  /** The poster counts down to this moment, in milliseconds, and closes there. */
  until?: number;
  /** A button leads to the mode. */
  jump?: boolean;
}

const SERVER_OPEN_DAY = 5;
const keyOf = (poster: number): string => `SlapPicView${poster}`;

/** Whether the player has not waved this poster away today. */
export const unseenToday = (poster: number): boolean =>
  GameModules.TemporaryRecordsModel?.checkSameDayRecord(keyOf(poster)) ?? true;

/** The same, while the poster's conditions hold. */
export function isDue(poster: number): boolean {
  const row = GameModules.Config.SlapPicConfig?.[poster];
  return !!row && GameModules.UnlockSystem.checkConditions(row.conditions) && unseenToday(poster);
}

/** The day of the server that a poster counts to or from; −1 when its conditions name none. */
export function boundaryDay(poster: number, comparison: number): number {
  const conditions = GameModules.Config.SlapPicConfig?.[poster]?.conditions ?? [];
  return conditions.findLast(({ type, cond }) => type === SERVER_OPEN_DAY && cond === comparison)?.value ?? -1;
}

export const dateText = (ms: number, text = 30104079): string => {
  const date = DateUtils.getGMT8Date(ms);
  return Util.strformatByLangId(text, date.getMonth() + 1, date.getDate(), date.getHours());
};

export const momentText = (ms: number): string => {
  const date = DateUtils.getGMT8Date(ms);
  return dateText(ms) + Util.strformatByLangId(30104100, date.getHours(), date.getMinutes());
};

/** Two moments of a day, given in seconds. */
export const hoursText = ([from, to]: readonly [number, number]): string =>
  `${DateUtils.format_25(from * 1000)} - ${DateUtils.format_25(to * 1000)}`;

export interface OpeningPoster extends OpeningPosterSkin {}

/** Advertises a mode that opens soon or runs, at most once a day where the player wants that. */
export abstract class OpeningPoster extends BaseEuiView {
  protected abstract readonly poster: number;
  /** The state of the skin that has the mode's picture and name. */
  protected abstract readonly mode: string;

  protected abstract advertise(): Announcement;

  /** A poster that the tables do not know closes at once. */
  protected get isKnown(): boolean {
    return !!GameModules.Config.SlapPicConfig?.[this.poster];
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnJumpTo, () => this.onClickJunpTo());
  }

  protected override OnOpen(): void {
    if (!this.isKnown) {
      this.CloseSelf();
      return;
    }
    this.currentState = this.mode;
    this.show(this.advertise());
  }

  private show({ days, opened, times, text, entrants, until, jump }: Announcement): void {
    const shown = Util.setIncludeInLayoutVisible;
    shown(this.groupBegin, days !== undefined);
    this.labDay.text = String(days);
    shown(this.groupOpen, !!opened);
    shown(this.labOpenTime, !!times);
    this.labOpenTime.text = times ?? '';
    shown(this.labDesc, !!text);
    this.labDesc.textFlow = TextFlowUtils.generateTextFlow(text);
    shown(this.groupRank, !!entrants);
    this.labRank.text = String(entrants);
    shown(this.groupCutdown, !!until);
    if (until) {
      this.labTime.SetEndMilliTime(until, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
      this.labTime.SetCallbackFunc(this.CloseSelf, this);
    }
    shown(this.btnJumpTo, !!jump);
  }

  /** Leads to the mode. */
  protected onClickJunpTo(): void {
    this.CloseSelf();
  }

  protected override OnClose(): void {
    if (this.checkBox.selected) GameModules.TemporaryRecordsModel?.setSameDayRecord(keyOf(this.poster));
  }
}
