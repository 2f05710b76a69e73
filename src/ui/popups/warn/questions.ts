import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { Stack } from '../../rows';
import { openWindow } from '../../windows';
import { CostTipsView } from '../tips/CostTipsView';
import { type Message, UserWarn } from './UserWarn';
import type { WarnOptions } from './WarnWin';

export interface Question {
  text: Message;
  /** Enables "don't ask again until the next login". */
  key?: string;
  options?: WarnOptions;
}

/**
 * Asks several questions in a row and calls `then` if all are confirmed. Pass `false` for questions that do not apply: `askInTurn([level >
 * 1 && { text }], () => this.send())`.
 */
export function askInTurn(questions: readonly (Question | false | null | undefined)[], then: () => void): void {
  const [question, ...rest] = questions.filter((each) => !!each);
  if (!question) {
    then();
    return;
  }
  const { text, key, options } = question;
  // The next question waits a frame, since the window of this one is still closing.
  const askNext = (): void => TimerManager.ins().doNext(() => askInTurn(rest, then), question);
  const sure = { func: rest.length ? askNext : then };
  if (key) UserWarn.ins().showCheckBox(key, text, sure, null, undefined, options);
  else UserWarn.ins().showWarnLabel(text, sure, null, undefined, options);
}

/**
 * Shows the items about to be used and asks for confirmation. The player can disable the question for the rest of the day; this is stored
 * only if he confirms. `notAgain` is the caption of that checkbox.
 */
export function askCostOnceADay(
  key: string,
  text: string,
  costs: readonly Stack[],
  then: () => void,
  notAgain = '',
): void {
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
  openWindow(CostTipsView, text, costs, sure, notAgain, (ticked: boolean) => {
    muted = ticked;
  });
}
