/*
 * Describes a rename as a request to TextDialog: texts, length limit, price, an unlock check and
 * the sending of the name. The dialog itself is left to the base class.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextDialog, type TextRequest } from '../../ui/popups';
import type { Stack } from '../../ui/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/settings/RenameView': {
      ConstConfig?: { changeNameCost?: Stack };
    };
  }
}

const TITLE = 30031502; // 改名
const EMPTY = 30032777; // 名字不能为空
const TOO_LONG = 30031520; // 名字最多六个字
const SYSTEM = 10010;
const MOST = 6;

/**
 * Looked up on each call instead of at loading. Undefined if the table or its entry is absent.
 */
const cost = (): Stack | undefined => GameModules.Config.ConstConfig?.changeNameCost;

/** Changes the player's name for a price. */
export class RenameView extends TextDialog {
  protected override ask(): TextRequest {
    return {
      title: TITLE,
      prompt: say('最多六个字'),
      empty: EMPTY,
      longest: MOST,
      tooLong: TOO_LONG,
      cost: cost(),
      check: () => GameModules.UnlockSystem.isSystemUnlockTip(SYSTEM),
      // SettingModel calls close from its reply handler, after it has updated the player's name,
      // so sending alone does not close the dialog.
      done: (name, close) => GameModules.SettingModel.sendRename(name, close),
    };
  }
}
