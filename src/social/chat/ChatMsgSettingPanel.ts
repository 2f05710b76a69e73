/*
 * Offers the actions for one chat line in a small menu placed beside the message body it is given.
 * OnOpen keeps the line and decides which buttons appear; the tap handlers are bound once in
 * initUI and read the kept line only when they run. Replying just dispatches the line, which
 * ChatPanel turns into a quote, while copying and blocking are started here.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { placeBeside } from '../../ui/popups/bubbles/placeBeside';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { ChatData } from './ChatData';
import { tabs } from './tabs';

const QUESTION = 30031334; // 屏蔽后将不再看到对方的发言，确定要屏蔽吗？
const FULL = 888114010070;

export interface ChatMsgSettingPanel extends ChatMsgSettingPanelSkin {}
/** Menu of a message: reply, copy, block. */
export class ChatMsgSettingPanel extends BaseEuiView {
  private line!: ChatData;

  protected override initUI(): void {
    this.popAniTarget = this.baseLayer;
    this._AddClick(this.bg, this.CloseSelf);
    this._AddClick(this.btnBlock, this.block);
    this._AddClick(this.btnReply, () => {
      dispatch(MessageDef.CHAT_REPLY_UPDATE, this.line);
      this.CloseSelf();
    });
    this._AddClick(this.btnCopy, () => {
      void Util.copyToClipboard(this.line.content);
      this.CloseSelf();
    });
  }

  /**
   * 1 means that the player is blocked, -1 that the block button has to be hidden. It is asked
   * anew at each use, so block() acts on the state at the tap and not on the one at opening.
   */
  private get blockType(): number {
    return GameModules.ChatModel.getPlayerBlockType(this.line.dbid, this.line.summary?.serverId);
  }

  protected override OnOpen(line: ChatData, body: DisplayObject, tab: number): void {
    this.line = line;
    const { blockType } = this;
    const isBlocked = blockType === 1;
    UIUtils.setIncludeInLayoutVisible(this.btnBlock, blockType !== -1);
    this.btnBlock.icon = isBlocked ? 'qtwjxx_btn_quxiaopingbi' : 'qtwjxx_btn_pingbi';
    this.btnBlock.label = isBlocked ? say('取消屏蔽') : say('屏蔽');
    // A tab number without an entry in tabs gives no reply button.
    UIUtils.setIncludeInLayoutVisible(this.btnReply, !isBlocked && !!tabs[tab]?.answers);
    UIUtils.setIncludeInLayoutVisible(this.btnCopy, !isBlocked);
    // Hiding buttons changes the size of the menu, so the layout is settled before the menu is
    // placed.
    this.validateNow();
    this.atEachSize(() => placeBeside(body, this.baseLayer));
  }

  protected override OnResume(...args: Parameters<ChatMsgSettingPanel['OnOpen']>): void {
    this.OnOpen(...args);
  }

  private block(): void {
    const { ChatModel: chat } = GameModules;
    const set = (isBlocked: boolean) => {
      chat.sendBlockPlayer(this.line.dbid, isBlocked);
      this.CloseSelf();
    };
    // Unblocking happens at once. Only a new block is held to the limit, and it waits for the
    // player's confirmation.
    if (this.blockType === 1) set(false);
    else if (chat.isReachBlockLimit()) tip(FULL);
    else UserWarn.ins().showCheckBox('BlockPlayer', text(QUESTION), { func: () => set(true) });
  }
}
