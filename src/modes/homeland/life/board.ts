/*
 * Shows the message board of a home, with the owner's note on top, and takes new messages and
 * notes. The view holds the record it was opened with and applies later additions and removals to
 * it, then rebuilds the rows. Each row decides from the board's owner and the message's author
 * which buttons to offer. Writing goes through a shared text dialog whose callback sends the
 * request, so the view itself changes only when an update message arrives.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { setIncludeInLayoutVisible as shows } from '../../../core/ui/looks';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { frame } from '../../../engine';
import { TextDialog, type TextRequest } from '../../../ui/popups/TextDialog';
import { openWindow } from '../../../ui/windows';
import { buildingsOf } from '../buildings/costs';
import { BuildingSubType, BuildingType } from '../HomelandConst';
import type { BoardMessage, HomelandMessageRecord } from '../messages';

const NO_NOTE = 30107003; // 主人还没有留下寄语
const FROM_LEVEL = 30107111; // {0}级可以留言
const BLOCKED = 30107163; // 对方不想收到你的留言
const TOO_FAST = 30107139; // 说得太快了，歇一歇
const TOO_LONG = 30107110; // 内容太长了
const EMPTY = 30020023; // 请先输入内容
/**
 * Least time in ms between two confirmed texts.
 */
const PAUSE = 1000;

/**
 * The owner travels with each message because the row needs it to choose its buttons and to revoke
 * a message on another player's board.
 */
interface Line {
  owner: string;
  message: BoardMessage;
}

/** The building with the messages. */
const boardId = (): number | undefined =>
  buildingsOf(BuildingType.FUNCTION).find(({ subType }) => subType === BuildingSubType.MESSAGE_BOARD)?.id;

const me = (): string => GameModules.ActorModel.actorID;

export interface HomelandMessageBoardItem extends HomelandMessageBoardItemSkin {}
/** A message, with the buttons that the reader may use. */
export class HomelandMessageBoardItem extends ItemRenderer<Line> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const model = GameModules.HomelandModel;
    this.deleteBtn.addClickEvent(() => model.sendRemoveMsgRecord(this.data.message.uid));
    this.revokeBtn.addClickEvent(() => model.sendRemoveOtherMsg(this.data.owner, this.data.message.uid));
    // Toggles the block, judged by the state at the time of the click.
    this.blockBtn.addClickEvent(() => {
      const { dbid } = this.data.message.summary;
      GameModules.ChatModel.sendBlockPlayer(dbid, !GameModules.ChatModel.isBlockPlayer(dbid));
    });
  }

  protected override dataChanged(): void {
    const { owner, message } = this.data;
    const { dbid, name, level, avatar, avatarUrl, avatarFrame, serverId } = message.summary;
    const isOwnBoard = owner === me();
    this.headItem.data = { playerId: dbid, lv: level, avatar, avatarurl: avatarUrl, frame: avatarFrame, serverId };
    this.nameLab.text = name;
    // Show the text without markup, because players write it.
    this.msgLab.text = message.msg;
    // On their own board players can delete every message and block its author, except themselves.
    // On another board they can only revoke messages they wrote.
    shows(this.deleteBtn, isOwnBoard);
    shows(this.blockBtn, isOwnBoard && dbid !== me());
    this.blockBtn.label = GameModules.ChatModel.isBlockPlayer(dbid) ? say('已屏蔽') : say('屏蔽');
    this.blockBtn.alpha = GameModules.ChatModel.isBlockPlayer(dbid) ? 0.6 : 1;
    shows(this.revokeBtn, !isOwnBoard && dbid === me());
  }
}

/** Input for a message, or for the owner's text above the board. */
export class HomelandMessageBoardEdit extends TextDialog<[done: (words: string) => void, words?: string]> {
  /** Time of the player's last message in ms. */
  static recTime = Number.NEGATIVE_INFINITY;

  /**
   * The second argument tells the two uses apart: undefined means a message, which needs content,
   * while a string, even an empty one, means the owner's note.
   */
  protected override ask(done: (words: string) => void, words?: string): TextRequest {
    return {
      title: GameModules.Config.AssetsConfig?.[boardId() ?? 0]?.name ?? 0,
      text: words,
      // Only the owner's text can be empty.
      empty: words === undefined ? EMPTY : undefined,
      multiline: true,
      longest: GameModules.Config.HomelandBaseConfig?.messageBoardWords,
      tooLong: TOO_LONG,
      scene: 'public_chat',
      // With the last text at 5000, one at 5600 is refused and one at 6000 passes. The initial
      // negative infinity lets the first one through.
      check() {
        if (frame.now() - HomelandMessageBoardEdit.recTime >= PAUSE) return true;
        tip(TOO_FAST);
        return false;
      },
      done(message, close) {
        // The time is static, so the pause outlasts this dialog and covers messages and notes
        // alike.
        HomelandMessageBoardEdit.recTime = frame.now();
        done(message);
        close();
      },
    };
  }
}

export interface HomelandMessageBoardView extends HomelandMessageBoardViewSkin {}
/** The message board of a home. */
export class HomelandMessageBoardView extends BaseEuiView {
  /** There are unread messages on the player's own board. */
  static NEW_MSG_READ_RAD = false;

  private playerId = '';
  /**
   * Held by reference: change() edits the very object that OnOpen received.
   */
  private record: HomelandMessageRecord = { records: [] };

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnMsg, this.write);
    this._AddClick(this.btnEditMsg, this.writeNote);
    this._AddClick(this.btnBlockList, () => openWindow('HomelandMessageBoardBlockView'));
    this.observe(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, this.change);
    this.observe(MessageDef.CHAT_BLOCK_PLAYER_UPDATE, this.refresh);
    this.observe(MessageDef.HOMELAND_VISIT_OTHER_PLAYER, this.CloseSelf);
  }

  protected override OnOpen(playerId: string, record: HomelandMessageRecord | null): void {
    this.playerId = playerId;
    this.record = record ?? { records: [] };
    this.refresh();
    this.showNewest();
  }

  /**
   * Applies an update for this board. A call without arguments just redraws, an update for another
   * owner is ignored, and a removed uid of -1 means that nothing was removed.
   */
  private change(owner?: string, added?: BoardMessage | null, removed = -1): void {
    if (owner && owner !== this.playerId) return;
    const { records } = this.record;
    // The uid test keeps a message that is reported twice from appearing twice.
    if (added && !records.some(({ uid }) => uid === added.uid)) records.push(added);
    const most = GameModules.Config.HomelandBaseConfig?.messageBoardCount ?? records.length;
    // Drops entries from the front, where the earlier additions are: 51 records with a limit of 50
    // lose the first. Without a configured limit nothing is dropped.
    records.splice(0, Math.max(0, records.length - most));
    this.record.records = records.filter(({ uid }) => uid !== removed);
    this.refresh();
    if (removed >= 0) this.stage?.touches.rowRemoved();
    if (added) this.showNewest();
  }

  private refresh(): void {
    const isOwn = this.playerId === me();
    const { records, leaveMsg } = this.record;
    const from = GameModules.Config.HomelandBaseConfig?.messageBoardLevel ?? 0;
    // An empty note counts as none, hence `||` and not `??`.
    this.noteLab.text = leaveMsg || text(NO_NOTE);
    this.noteLab.alpha = leaveMsg ? 1 : 0.6;
    this.btnEditMsg.visible = this.btnBlockList.visible = isOwn;
    this.btnMsg.visible = !isOwn;
    // The hint is for visitors below the required level. With 10 required, level 8 sees it and
    // level 10 does not. Unknown player info counts as level 0.
    this.hintLab.text =
      !isOwn && (GameModules.PlayerInfoModel.playerInfo?.level ?? 0) < from ? text(FROM_LEVEL, from) : '';
    this.emptyGr.visible = !records.length;
    // Sorts a copy by time, so the stored order, from which change() drops the front, stays as it
    // is.
    this.list.updateData(
      [...records].sort((a, b) => a.time - b.time).map((message) => ({ owner: this.playerId, message })),
    );
  }

  /**
   * Waits for the render so that the new rows exist before scrolling. The last index is the newest
   * message because refresh() sorts by rising time; an empty board has no index to move to.
   */
  private showNewest(): void {
    frame.afterRender(() => {
      const { length } = this.record.records;
      if (length) this.list.moveToIndex(length - 1);
    }, this);
  }

  /**
   * A block by the owner is reported first, before the unlock test.
   */
  private write(): void {
    if (this.record.isBlock) tip(BLOCKED);
    else if (GameModules.UnlockSystem.isSystemUnlockTip(System.HomelandMessages))
      openWindow('HomelandMessageBoardEdit', (words: string) =>
        GameModules.HomelandModel.sendAddOtherMsg(this.playerId, words),
      );
  }

  private writeNote(): void {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.HomelandMessages)) return;
    const done = (words: string) => GameModules.HomelandModel.sendChangeMsg(words);
    // The fallback to an empty string matters: undefined would make the dialog treat the note as a
    // message and refuse empty text.
    openWindow('HomelandMessageBoardEdit', done, this.record.leaveMsg ?? '');
  }

  /** Closing the player's own board marks its messages as read. */
  protected override OnClose(): void {
    // Visiting another board must leave the player's own unread state alone.
    if (this.playerId === me()) GameModules.HomelandModel.readMessages();
  }
}
