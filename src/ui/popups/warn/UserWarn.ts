import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { TextRun } from '../../../engine';
import { type Answer, run, type WarnOptions, WarnWin } from './WarnWin';
import { WarnWinLoginRecord } from './WarnWinLoginRecord';

/** Marked-up text or prepared text runs. */
export type Message = string | readonly TextRun[];

/** Asks the player for confirmation. If he has disabled a question by its key, it counts as confirmed. */
export class UserWarn extends BaseSystem {
  /** Asks a question in the next frame. */
  showWarnLabel(...question: Parameters<WarnWin['setWarnLabel']>): void {
    TimerManager.ins().doNext(() => this.put(question[0], (win) => win.setWarnLabel(...question)), this);
  }

  showCheckBox(...question: Parameters<WarnWin['setshowCheckBox']>): WarnWin | undefined {
    const [key, , confirm] = question;
    if (WarnWinLoginRecord.ins().getWinHint(key)) return this.put(key, (win) => win.setshowCheckBox(...question));
    run(confirm);
    return undefined;
  }

  showItemCost(...question: Parameters<WarnWin['setItemCost']>): WarnWin | undefined {
    const [message, confirm, , , options] = question;
    if (this.wanted(options)) return this.put(message, (win) => win.setItemCost(...question));
    run(confirm);
    return undefined;
  }

  /** Asks the player to type the number shown in the window. */
  showInputText(
    confirm: Answer | null | undefined,
    message: Message,
    state = 'input',
    options: WarnOptions | null = null,
  ): WarnWin | undefined {
    if (this.wanted(options)) return this.put(message, (win) => win.setInputText(confirm, message, state, options));
    run(confirm);
    return undefined;
  }

  private wanted(options?: WarnOptions | null): boolean {
    return !options?.warnWinType || WarnWinLoginRecord.ins().getWinHint(options.warnWinType);
  }

  /** Withdraws the question with this key. */
  takeBack(key: string): void {
    if (GameModules.ViewManager.isShow(WarnWin)) GameModules.ViewManager.getView(WarnWin)?.takeBack(key);
  }

  private put(id: Message, fill: (win: WarnWin) => void): WarnWin | undefined {
    const win = GameModules.ViewManager.open(WarnWin) ?? undefined;
    win?.ask(typeof id === 'string' ? id : id.map(({ text }) => text).join(''), () => fill(win));
    return win;
  }
}
