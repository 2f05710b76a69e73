/*
 * Runs the chat window: a message list for each open tab, an input with mention and quote, and the
 * sending. OnOpen loads the lists from ChatModel and then shows a tab; later lines arrive by
 * CHAT_ADD and go to the front of their list, or wait while the player reads older ones. Waiting
 * lines belong to the current tab, so they must be placed before the tab changes. A message goes
 * from onSend through the text check to ChatModel.sendChat, and _isSend holds back a second one
 * until a callback releases it.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { StringUtils } from '../../core/text/StringUtils';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { ArrayCollection, type ItemTapEvent } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { CVerticalLayout } from '../../ui/lists/CScroller';
import { GameUtil } from '../../ui/values/GameUtil';
import type { ChatData } from './ChatData';
import { ChatModel, SEEN_FACES } from './ChatModel';
import { MOST_LETTERS, MOST_LINES } from './rules';
import { TALK_SYSTEM, Tab, tabs } from './tabs';

/** A tab with its caption for this window. */
export interface OpenTab {
  type: number;
  name?: string;
}

interface TabButton extends OpenTab {
  redPoint: boolean;
  notShow?: boolean;
}

const PROMPT = 30031310; // 说点什么吧
const MARKUP = 30031344; // 内容里有不支持的符号
const EMPTY = 30020023; // 请先输入内容
const TOO_LONG = 30031304; // 最多输入40个字
const TOO_FAST = 30032748; // 太快了，歇一歇吧
/**
 * In milliseconds, counted from the last attempt to send. Exactly 2000 is still too soon.
 */
const PAUSE = 2000;
const REPEAT_PAUSE = 30_000;
/**
 * After the same text has been sent three times in a row, a fourth is refused until more than 30
 * seconds have passed.
 */
const MOST_REPEATS = 3;
const MENTION_COLOR = 0x408594;
const GAP = 18;
/** Scroll distance in px from which the player is reading older messages. */
const AWAY = 30;

export interface ChatBtnTab extends ChatBtnTabSkin {}
export class ChatBtnTab extends ItemRenderer<TabButton> {
  protected override dataChanged(): void {
    const { name = '', redPoint, notShow } = this.data;
    // A tab without notShow is visible.
    UIUtils.setIncludeInLayoutVisible(this, !notShow);
    this.nameLab.text = name;
    this.redPoint.visible = redPoint;
  }
}

export interface ChatPanel extends ChatPanelSkin {}
/** Chat window. The newest message is at the bottom. */
export class ChatPanel extends BaseEuiView {
  /** Last own message, its time and number of repetitions. Static, so that reopening the window does not reset them. */
  static getTime = 0;
  static lastText = '';
  static sameTextCount = 1;

  private openList: readonly OpenTab[] = [];
  private _curChatType: number = Tab.World;
  /**
   * True from the moment a message passes the local checks until it is sent, refused or has
   * failed, so a double tap sends it once.
   */
  private _isSend = false;
  /** Mentioned player. */
  private _notify: { playerId: string; name: string } | null = null;
  /**
   * The typed words without the mention in front of them. The input shows prefix plus these words.
   */
  private _normalText = '';
  private _replyData: ChatData | null = null;
  /**
   * Keyed by tab type, with the newest line at index 0. A collection stays the same object when
   * its lines are reloaded, because the list on the screen may be bound to it.
   */
  private readonly chatDateRecords = new Map<number, ArrayCollection<ChatData>>();
  /**
   * The model's counter at the last loading. If the two differ, the lists here are out of date.
   */
  private histories = 0;
  /** New messages received while the player reads older ones. Added later, so that the list does not move. */
  private waiting: ChatData[] = [];

  protected override initUI(): void {
    const layout = new CVerticalLayout();
    Object.assign(layout, { gap: GAP, horizontalAlign: 'justify', paddingBottom: 8 });
    this.chatList.layout = layout;
    this.scroller.throwSpeed = 0.3;
    this.input.textFlowFor = (typed) => this.colored(typed);
    this._AddItemClick(this.childrenTabBar, ({ item }: ItemTapEvent) => this.choose((item as TabButton).type));
    this._AddClick(this.emoji, () => this.showFaces(true));
    this._AddClick(this.emojiMask, () => this.showFaces(false));
    this._AddClick(this.sendBtn, this.onSend);
    this._AddClick(this.btnReplyClose, () => this.answer(null));
    this._AddClick(this.newsBtn, this.toNewest);
    this._AddChange(this.input, this.onTyped);
    // Coming back to within AWAY of the newest line ends the reading, and the waiting lines join
    // the list.
    this._AddChange(this.scroller, () => {
      if (this.waiting.length && !this.isReadingBack) this.showWaiting();
    });
    UIUtils.SetClickEffect(this.emoji, this.emoji);
  }

  /** Opens on the tab `first`, or on the first one of the list. */
  protected override OnOpen(openList: readonly OpenTab[] = [], first = openList[0]?.type): void {
    this.openList = openList;
    this.observe(MessageDef.CHAT_ADD, this.chatAdd);
    this.observe(MessageDef.CHAT_LONG_TOUCH, this.chatLongTouch);
    this.observe(MessageDef.CHAT_TEXT_ADD_AT_PLAYER, (playerId: string, name: string) =>
      this.chatLongTouch({ playerId, name }),
    );
    this.observe(MessageDef.CHAT_NOTIFIED_UPDATE, this.updateTabView);
    this.observe(MessageDef.CHAT_UPDATE, this.onChatUpdate);
    this.observe(MessageDef.CHAT_REPLY_UPDATE, this.answer);
    // A block affects lines that are already shown, so the lists are loaded again instead of being
    // edited.
    this.observe(MessageDef.CHAT_BLOCK_PLAYER_UPDATE, () => {
      this.initChatAdd();
      this.showEmpty();
    });
    this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${TALK_SYSTEM}`, this.showPrompt);
    this.observe(MessageDef.RED_POINT_UPDATE, this.showEmojiDot);
    this.showPrompt();
    this.showEmojiDot();
    this._curChatType = first ?? Tab.World;
    this.showFaces(false);
    // The lists must exist before updateViewUI binds one of them; otherwise the tab would show an
    // empty collection.
    this.initChatAdd();
    this.updateViewUI();
  }

  protected override OnResume(openList?: readonly OpenTab[], first?: number): void {
    // Resumed without a list, the window keeps its tabs, its current tab and the typed words.
    if (openList) this.OnOpen(openList, first);
  }

  /** Tells players who cannot write yet when they can. */
  private showPrompt(): void {
    const { UnlockSystem: unlocks } = GameModules;
    this.input.prompt = unlocks.isSystemUnlock(TALK_SYSTEM) ? text(PROMPT) : unlocks.getSystemUnlockTip(TALK_SYSTEM);
  }

  private showEmojiDot(): void {
    this.emojiDot.visible = ChatModel.checkLinkageEmojiRedPoint();
  }

  // ---- messages

  /** Reloads all channels. */
  private initChatAdd(): void {
    const { ChatModel: chat } = GameModules;
    this.histories = chat.histories;
    this.waiting = [];
    this.showNewsButton();
    for (const { type } of this.openList) {
      const lines = chat.getReadable(type);
      const shown = this.chatDateRecords.get(type);
      // Replacing the contents updates the list on the screen; a new collection would leave it
      // bound to the old one.
      if (shown) shown.replaceAll(lines);
      else this.chatDateRecords.set(type, new ArrayCollection(lines));
    }
  }

  /**
   * Lines of a tab without a list, lines already listed and hidden ones are dropped. A line counts
   * as listed if it has the identical record, not merely the same words.
   */
  private chatAdd(tab: number, line: ChatData): void {
    const shown = this.chatDateRecords.get(tab);
    // The list may already contain the message when its event arrives.
    const isThere = shown?.source.some(({ record }) => record === line.record);
    if (!shown || isThere || GameModules.ChatModel.isHidden(line)) return;
    if (tab === this._curChatType && this.isReadingBack && !line.isMe) {
      this.waiting.push(line);
      this.showNewsButton();
      return;
    }
    // An own line does not wait but ends the reading. toNewest inserts the waiting lines first, so
    // the own one still ends up as the newest.
    if (tab === this._curChatType && this.isReadingBack) this.toNewest();
    this.insert(tab, line);
  }

  private insert(tab: number, line: ChatData): void {
    const lines = this.chatDateRecords.get(tab)!;
    lines.addItemAt(line, 0);
    // Each insertion adds one line, so removing one is enough: index MOST_LINES then holds the
    // oldest.
    if (lines.length > MOST_LINES) lines.removeItemAt(MOST_LINES);
  }

  private get isReadingBack(): boolean {
    // Offset 0 is the newest line, and older ones lie at negative offsets: -600 counts as reading
    // back, -30 does not yet.
    return this.chatList.scrollV < -AWAY;
  }

  private showWaiting(): void {
    // Waiting lines before the last MOST_LINES would be pushed out again by the later ones, so
    // they are skipped. The rest go in by order of arrival, which leaves the latest at index 0.
    const lines = this.waiting.slice(-MOST_LINES);
    this.waiting = [];
    for (const line of lines) this.insert(this._curChatType, line);
    this.showNewsButton();
  }

  private toNewest(): void {
    // A scroll animation still running could carry the list away again after the jump.
    this.scroller.stopAnimation();
    this.chatList.setScroll(0, 0);
    this.showWaiting();
  }

  private showNewsButton(): void {
    const count = this.waiting.length;
    this.newsBtn.visible = count > 0;
    // Capped because showWaiting adds no more lines than that.
    this.newsBtn.label = say('{0}条新消息', Math.min(count, MOST_LINES));
  }

  private showEmpty(): void {
    // A tab without a list counts as empty too.
    this.emptyGr.visible = !this.chatDateRecords.get(this._curChatType)?.length;
  }

  private onChatUpdate(): void {
    // After a reconnection, reload the complete histories.
    if (this.histories !== GameModules.ChatModel.histories) {
      this.initChatAdd();
      this.leaveGuild();
    }
    this.showEmpty();
    // The tab on the screen counts as read, so its mentions are cleared with each update.
    GameModules.ChatModel.removeNotifiedIdRecordByTabType(this._curChatType);
  }

  // ---- tabs

  private nameOf({ type, name }: OpenTab): string {
    return name ?? text(tabs[type]?.name ?? 0);
  }

  private updateTabView(): void {
    const buttons = this.openList.map((tab): TabButton => {
      const redPoint = GameModules.ChatModel.checkIsNotifiedByTabType(tab.type);
      return { type: tab.type, name: this.nameOf(tab), redPoint };
    });
    this.childrenTabBar.updateData(buttons);
    // The index is -1, and no tab is selected, if the current type is not among the open ones.
    this.childrenTabBar.selectedIndex = buttons.findIndex(({ type }) => type === this._curChatType);
  }

  /** Removes the guild's tab when the player is no longer a member. */
  private leaveGuild(): void {
    const left = this.openList.filter(({ type }) => type !== Tab.Guild);
    // Nothing changes if there was no guild tab, if the channel is still open to the player, or if
    // no other tab would remain.
    if (left.length === this.openList.length || !tabs[Tab.Guild]!.isClosed!() || !left.length) return;
    this.openList = left;
    if (this._curChatType === Tab.Guild) this.choose(left[0].type);
    else this.updateTabView();
  }

  private choose(tab: number): void {
    if (tab === this._curChatType) return;
    // insert() is given the current tab, so this has to happen before the switch; later the lines
    // would land in the wrong list.
    if (this.waiting.length) this.showWaiting();
    this._curChatType = tab;
    // The quoted line belongs to the tab being left. Mention and typed words are kept.
    this._replyData = null;
    this.updateViewUI();
  }

  private updateViewUI(): void {
    const { _curChatType: tab } = this;
    this.commonWin.Title = this.nameOf(this.openList.find(({ type }) => type === tab) ?? { type: tab });
    this.scroller.stopAnimation();
    this.chatList.dataProvider = this.chatDateRecords.get(tab) ?? new ArrayCollection();
    this.showEmpty();
    // Notices cannot be answered. chatLongTouch relies on this visibility to ignore mentions
    // there.
    UIUtils.setIncludeInLayoutVisible(this.inputGroup, tab !== Tab.Notices);
    this.updateReplyGroup();
    GameModules.ChatModel.removeNotifiedIdRecordByTabType(tab);
    this.updateTabView();
  }

  // ---- mentions and replies

  private get prefix(): string {
    return this._notify ? `@${this._notify.name} ` : '';
  }

  private colored(typed: string): { text: string; style?: { textColor: number } }[] {
    const { prefix } = this;
    if (!prefix || !typed.startsWith(prefix)) return [{ text: typed }];
    return [{ text: prefix, style: { textColor: MENTION_COLOR } }, { text: typed.slice(prefix.length) }];
  }

  private chatLongTouch(player: { playerId: string; name: string }): void {
    // Mentioning oneself has no effect. A new mention replaces the former one and leaves the typed
    // words alone.
    if (player.playerId === GameModules.ActorModel.actorID || !this.inputGroup.visible) return;
    this._notify = player;
    this.input.text = this.prefix + this._normalText;
  }

  private onTyped(): void {
    const { prefix } = this;
    const typed = this.input.text;
    if (typed.startsWith(prefix)) this._normalText = typed.slice(prefix.length);
    else {
      this._notify = null;
      this.input.text = this._normalText;
    }
  }

  private answer(line: ChatData | null): void {
    this._replyData = line;
    this.updateReplyGroup();
  }

  private updateReplyGroup(): void {
    const line = this._replyData;
    UIUtils.setIncludeInLayoutVisible(this.replyGroup, !!line);
    // Without a line the preview is null, and both labels are emptied.
    const preview = line && GameModules.ChatModel.getChatInfo(line.tabType, line);
    this.labReplyName.text = preview?.chatName ?? '';
    this.labReply.text = preview?.textFlow.map(({ text }) => text).join('') ?? '';
  }

  // ---- sending

  private showFaces(shown: boolean): void {
    // Faces count as seen only when an open panel is closed, so the call in OnOpen does not mark
    // them while the panel is hidden. The dispatched message leads back to showEmojiDot.
    if (!shown && this.emojiPanel.visible) {
      GameModules.TemporaryRecordsModel.setLoginRecord(SEEN_FACES, true);
      dispatch(MessageDef.RED_POINT_UPDATE);
    }
    this.emojiPanel.visible = this.emojiMask.visible = shown;
    if (shown) this.emojiPanel.setChatChannel(this._curChatType, () => this.showFaces(false));
  }

  /** The text id of the reason why a message cannot be sent; 0 if it can. */
  private refusal(words: string): number {
    const since = GameServer.serverTimeMilli - ChatPanel.getTime;
    const repeats = words === ChatPanel.lastText && ChatPanel.sameTextCount >= MOST_REPEATS;
    // A single match is let through; the second one causes the refusal.
    if ((words.match(StringUtils.HTML)?.length ?? 0) > 1) return MARKUP;
    // A mention may be sent without any words.
    if (!words.trim() && !this._notify) return EMPTY;
    if (words.length > MOST_LETTERS) return TOO_LONG;
    return since <= PAUSE || (repeats && since <= REPEAT_PAUSE) ? TOO_FAST : 0;
  }

  private onSend(): void {
    // The check and the sending take time, in which the player can type on or change the tab. What
    // is sent, and what wasSent compares, must be the state at the tap.
    const { _normalText: words, _notify: notify, _replyData: answered, _curChatType: tab } = this;
    if (this._isSend) return;
    if (!GameModules.UnlockSystem.isSystemUnlockTip(TALK_SYSTEM) || !GameModules.ChatModel.checkChatLimit(tab)) return;
    const refusal = this.refusal(words);
    if (refusal) {
      tip(refusal);
      return;
    }
    // Set at the attempt, so a message that fails later starts the pause as well.
    ChatPanel.getTime = GameServer.serverTimeMilli;
    this._isSend = true;
    const release = () => {
      this._isSend = false;
    };
    const send = () => {
      // Spreading a null mention adds nothing, which leaves {"content":"…"}; with a mention,
      // playerId and name follow.
      const content = JSON.stringify({ content: words, ...notify });
      const reply = answered && { uid: answered.guildUid, time: answered.time, playerId: answered.dbid };
      const done = () => {
        release();
        this.wasSent(words, notify, answered);
      };
      GameModules.ChatModel.sendChat(content, tab, reply, done, release);
    };
    // Decides who releases the lock. After a pass, the callbacks of sendChat do it; if the check
    // ends without one, even by an error, finally does.
    let passed = false;
    const pass = () => {
      passed = true;
      send();
    };
    void GameUtil.secCheck(words, 'public_chat', pass).finally(() => {
      if (!passed) release();
    });
  }

  /** Clear the input only if the player has not changed it since. */
  private wasSent(words: string, notify: ChatPanel['_notify'], answered: ChatData | null): void {
    // Sending "a", "a", "b" gives the counts 1, 2, 1. Only messages that were really sent are
    // counted.
    ChatPanel.sameTextCount = words === ChatPanel.lastText ? ChatPanel.sameTextCount + 1 : 1;
    ChatPanel.lastText = words;
    // Compared by identity, so a quote chosen during the sending stays, even if it is of the same
    // player.
    if (this._replyData === answered) this.answer(null);
    if (this._normalText !== words || this._notify !== notify) return;
    this._notify = null;
    this._normalText = '';
    this.input.text = '';
  }
}
