/*
 * Puts the preview of presets and the assignment to game modes into one window as two tabs, and
 * supplies the texts for the dialog that renames a preset.
 */
import { System } from '../../core/ids';
import { WindowHelpId } from '../../core/view/BaseEuiView';
import { TextDialog, type TextRequest } from '../../ui/popups';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { PresetBattlePanel } from './PresetBattlePanel';
import { PresetSwitchPanel } from './PresetSwitchPanel';

const RENAME = 30031502; // 改名
const EMPTY = 30032777; // 名字不能为空
const TOO_LONG = 30096009; // 名字太长了

/** The player's presets, and the modes that use them. */
export class PresetMainView extends SystemWindow {
  static override SYSTEM = System.Presets;

  protected override pages(): SystemPage[] {
    // The order is the tab index: PresetEntranceBtn opens the window with 1 for the second page.
    return [{ page: PresetSwitchPanel }, { page: PresetBattlePanel, guide: 1 }];
  }
}
WindowHelpId(105)(PresetMainView);

/** Renames a preset. */
export class PresetRenameView extends TextDialog {
  protected override ask(_plan: number, text: string, longest: number, done: (name: string) => void): TextRequest {
    return {
      title: RENAME,
      text,
      empty: EMPTY,
      longest,
      tooLong: TOO_LONG,
      // Closes at once, without waiting for the server's reply.
      done: (name, close) => {
        done(name);
        close();
      },
    };
  }
}
