/*
 * Describes the text dialogs for creating a guild, renaming it and changing its notice. Each class
 * only builds a TextRequest from its opening arguments; TextDialog does the rest and hands the
 * text to `done`.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextDialog, type TextRequest } from '../../ui/popups';
import { MOST_NAME, MOST_NOTICE } from './rules';

const CREATE = 30030737; // 创建仙盟
const RENAME = 30031502; // 改名
const NOTICE = 30030735; // 修改公告
const EMPTY = 30020023; // 请先输入内容
const LONG_NAME = 30030750; // 名字最多6个字
const LONG_NOTICE = 30030751; // 公告最多50个字

/** Receives the entered text, and calls `close` when the server has accepted it. */
type Take = (text: string, close: () => void) => void;

/**
 * Read each time a dialog asks, not on loading. If the configuration is absent, the cost is
 * undefined.
 */
const costs = () => GameModules.Config.GuildBaseConfig;

/**
 * Creating and renaming share the same limits and messages, and differ in title and cost.
 */
const name = (title: number, done: Take): TextRequest => ({
  title,
  prompt: say('最多六个字'),
  empty: EMPTY,
  longest: MOST_NAME,
  tooLong: LONG_NAME,
  scene: 'public_chat',
  done,
});

/** Creates a guild for a price. */
export class AllianceCreateView extends TextDialog<[done: Take]> {
  protected override ask = (done: Take): TextRequest => ({ ...name(CREATE, done), cost: costs()?.createCost });
}

export class AllianceRenameView extends TextDialog<[done: Take]> {
  static override NEEDS_GUILD = true;
  protected override ask = (done: Take): TextRequest => ({ ...name(RENAME, done), cost: costs()?.changeNameCost });
}

export class AllianceChangeNoticeView extends TextDialog<[notice: string, done: Take]> {
  static override NEEDS_GUILD = true;
  /**
   * Starts with the current notice, and unlike the name dialogs has neither a cost nor a message
   * for empty input.
   */
  protected override ask = (text: string, done: Take): TextRequest => ({
    title: NOTICE,
    text,
    multiline: true,
    longest: MOST_NOTICE,
    tooLong: LONG_NOTICE,
    scene: 'public_chat',
    done,
  });
}
