import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { CountDownLabel } from '../../progress';

/** Content of a poster. Missing parts are hidden. */
export interface Announcement {
  /** Days until the mode starts. */
  days?: number;
  opened?: boolean;
  /** Opening hours of the mode. */
  times?: string;
  text?: string;
  /** Number of participants. */
  entrants?: number;
  /** End of the countdown in ms. The poster closes then. */
  until?: number;
  /** Shows a button that opens the mode. */
  jump?: boolean;
}

const SERVER_OPEN_DAY = 5;
const keyOf = (poster: number): string => `SlapPicView${poster}`;

/** Whether the player has not dismissed this poster today. */
export const unseenToday = (poster: number): boolean =>
  GameModules.TemporaryRecordsModel?.checkSameDayRecord(keyOf(poster)) ?? true;

/** Whether a poster should appear: its conditions are met and the player has not dismissed it today. */
export function isDue(poster: number): boolean {
  const row = GameModules.Config.SlapPicConfig?.[poster];
  return !!row && GameModules.UnlockSystem.checkConditions(row.conditions) && unseenToday(poster);
}

/** The server day in the poster's conditions that has this comparison operator; −1 if there is none. */
export function boundaryDay(poster: number, comparison: number): number {
  const conditions = GameModules.Config.SlapPicConfig?.[poster]?.conditions ?? [];
  return conditions.findLast(({ type, cond }) => type === SERVER_OPEN_DAY && cond === comparison)?.value ?? -1;
}

export const dateText = (ms: number, wording = 30104079): string => {
  const date = DateUtils.getGMT8Date(ms);
  return text(wording, date.getMonth() + 1, date.getDate(), date.getHours());
};

export const momentText = (ms: number): string => {
  const date = DateUtils.getGMT8Date(ms);
  return dateText(ms) + text(30104100, date.getHours(), date.getMinutes()); // {0}时{1}分
};

export const periodText = (from: number, to: number, toText: (ms: number) => string, between = '-'): string =>
  toText(from) + between + toText(to);

/** Formats a time range given in seconds since midnight. */
export const hoursText = ([from, to]: readonly number[]): string =>
  `${DateUtils.format_25(from * 1000)} - ${DateUtils.format_25(to * 1000)}`;

export interface OpeningPoster extends OpeningPosterSkin {}

/** Base of posters that advertise a mode which runs or starts soon. The player can hide a poster for the rest of the day. */
export abstract class OpeningPoster extends BaseEuiView {
  protected abstract readonly poster: number;
  protected abstract readonly modePicture: string;
  protected abstract readonly modeName: string;

  protected abstract advertise(): Announcement;

  /** Whether the tables contain the poster. Otherwise it closes immediately. */
  protected get isKnown(): boolean {
    return !!GameModules.Config.SlapPicConfig?.[this.poster];
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnJumpTo, () => this.onClickJunpTo());
  }

  protected override OnOpen(_poster?: number): void {
    if (!this.isKnown) {
      this.CloseSelf();
      return;
    }
    this.modeImg.source = this.modePicture;
    this.modeLab.text = this.modeName;
    this.show(this.advertise());
  }

  private show({ days, opened, times, text, entrants, until, jump }: Announcement): void {
    const shown = Util.setIncludeInLayoutVisible;
    this.commonWin.Title = days === undefined ? say('玩法开启') : say('玩法预告');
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

  /** Opens the mode. */
  protected onClickJunpTo(): void {
    this.CloseSelf();
  }

  protected override OnClose(): void {
    if (this.checkBox.selected) GameModules.TemporaryRecordsModel?.setSameDayRecord(keyOf(this.poster));
  }
}
