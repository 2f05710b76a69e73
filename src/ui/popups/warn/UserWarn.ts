import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { TextRun } from '../../../engine';
import { type Answer, run, type WarnOptions, WarnWin } from './WarnWin';
import { WarnWinLoginRecord } from './WarnWinLoginRecord';

/** Marked-up text, or text that is ready to be shown. */
export type Message = string | readonly TextRun[];

/** Puts questions to the player. What the player muted under a key counts as confirmed. */
export class UserWarn extends BaseSystem {
  /** Asks in the next frame, so that an answer can lead to another question. */
  showWarnLabel(...question: Parameters<WarnWin['setWarnLabel']>): void {
    TimerManager.ins().doNext(() => this.open()?.setWarnLabel(...question), this);
  }

  showCheckBox(...question: Parameters<WarnWin['setshowCheckBox']>): WarnWin | undefined {
    const [key, , confirm] = question;
    const win = this.show(WarnWinLoginRecord.ins().getWinHint(key), confirm);
    win?.setshowCheckBox(...question);
    return win;
  }

  showItemCost(...question: Parameters<WarnWin['setItemCost']>): WarnWin | undefined {
    const [, confirm, , , options] = question;
    const win = this.show(this.wanted(options), confirm);
    win?.setItemCost(...question);
    return win;
  }

  /** The player has to type a number that the window shows. */
  showInputText(
    confirm: Answer | null | undefined,
    message: Message,
    state = 'input',
    options: WarnOptions | null = null,
  ): WarnWin | undefined {
    const win = this.show(this.wanted(options), confirm);
    win?.setInputText(confirm, message, state, options);
    return win;
  }

  private wanted(options?: WarnOptions | null): boolean {
    return !options?.warnWinType || WarnWinLoginRecord.ins().getWinHint(options.warnWinType);
  }

  private show(wanted: boolean, confirm: Answer | null | undefined): WarnWin | undefined {
    if (wanted) return this.open();
    run(confirm);
    return undefined;
  }

  private open(): WarnWin | undefined {
    return GameModules.ViewManager.open(WarnWin) ?? undefined;
  }
}
