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
  showWarnLabel(
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'normal',
    options: WarnOptions | null = null,
  ): void {
    TimerManager.ins().doNext(() => this.open()?.setWarnLabel(message, confirm, cancel, state, options), this);
  }

  showCheckBox(
    key: string,
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'checkBox',
    options: WarnOptions | null = null,
  ): WarnWin | undefined {
    const win = this.ask(WarnWinLoginRecord.ins().getWinHint(key), confirm);
    win?.setshowCheckBox(key, message, confirm, cancel, state, options);
    return win;
  }

  showItemCost(
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'itemCost',
    options: WarnOptions | null = null,
  ): WarnWin | undefined {
    const win = this.ask(this.wanted(options), confirm);
    win?.setItemCost(message, confirm, cancel, state, options);
    return win;
  }

  /** The player has to type a number that the window shows. */
  showInputText(
    confirm: Answer | null | undefined,
    message: Message,
    state = 'input',
    options: WarnOptions | null = null,
  ): WarnWin | undefined {
    const win = this.ask(this.wanted(options), confirm);
    win?.setInputText(confirm, message, state, options);
    return win;
  }

  private wanted(options: WarnOptions | null): boolean {
    return !options?.warnWinType || WarnWinLoginRecord.ins().getWinHint(options.warnWinType);
  }

  private ask(wanted: boolean, confirm: Answer | null | undefined): WarnWin | undefined {
    if (wanted) return this.open();
    run(confirm);
    return undefined;
  }

  private open(): WarnWin | undefined {
    return GameModules.ViewManager.open(WarnWin) ?? undefined;
  }
}
