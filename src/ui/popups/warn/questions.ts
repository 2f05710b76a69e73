import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { Stack } from '../../rows';
import { openWindow } from '../../windows';
import { CostTipsView } from '../tips/CostTipsView';
import { type Message, UserWarn } from './UserWarn';
import type { WarnOptions } from './WarnWin';

export interface Question {
  text: Message;
  /** With a key the player can say that he does not want to be asked again until he logs in anew. */
  key?: string;
  options?: WarnOptions;
}

/**
 * Asks one question after the other, and goes on when all are confirmed. What does not apply is simply false:
 * `askInTurn([level > 1 && { text }], () => this.send())`.
 */
export function askInTurn(questions: readonly (Question | false | null | undefined)[], then: () => void): void {
  const [question, ...rest] = questions.filter((each) => !!each);
  if (!question) {
    then();
    return;
  }
  const { text, key, options } = question;
  // The window that shows the question is still closing: the next one comes a frame later.
  const sure = { func: () => TimerManager.ins().doNext(() => askInTurn(rest, then), question), thisObj: question };
  const no = { func: () => {}, thisObj: question };
  if (key) UserWarn.ins().showCheckBox(key, text, sure, no, undefined, options);
  else UserWarn.ins().showWarnLabel(text, sure, no, undefined, options);
}

/** Shows what is about to be used up. The player can confirm for the rest of the day, which counts with his confirmation only. */
export function askCostOnceADay(key: string, text: string, costs: readonly Stack[], then: () => void): void {
  const records = GameModules.TemporaryRecordsModel;
  if (!costs.length || records?.checkSameDayRecord(key) === false) {
    then();
    return;
  }
  let muted = false;
  const sure = (): void => {
    if (muted) records?.setSameDayRecord(key);
    then();
  };
  openWindow(CostTipsView, text, costs, sure, '', (ticked: boolean) => {
    muted = ticked;
  });
}
