import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type TextRun } from '../../engine';
import { Show } from './ChatData';
import type { Preview } from './ChatModel';
import type { OpenTab } from './ChatPanel';
import { mainTab, openChat, openTabs } from './feature';
import { StripGroup, Tab, tabs } from './tabs';

interface StripLine {
  type: number;
  name: string;
  textFlow: readonly TextRun[];
  /** The player was mentioned. */
  isNotified: boolean;
}

export interface ChatMainShowItem extends ChatMainShowItemSkin {}
/** Single-line preview: channel, sender and shortened text. */
export class ChatMainShowItem extends ItemRenderer<StripLine> {
  protected override dataChanged(): void {
    const { type, name, textFlow, isNotified } = this.data;
    const mark = tabs[type]?.mark;
    this.chatChannel.source = mark ?? '';
    UIUtils.setIncludeInLayoutVisible(this.chatChannel, !!mark);
    this.chatName.text = name;
    UIUtils.setIncludeInLayoutVisible(this.chatName, !!name);
    this.chatLab.textFlow = [...textFlow];
    UIUtils.setIncludeInLayoutVisible(this.chatNotified, isNotified);
  }
}

const lineOf = ({ tabType, chatName, textFlow, chatData }: Preview): StripLine => ({
  type: tabType,
  name: chatName,
  textFlow,
  isNotified: chatData.type === Show.Building && !chatData.isMe,
});

export interface ChatEntranceItem0 extends ChatEntranceItem0Skin {}
/** Preview of the latest messages on other screens. They define the channel and the reaction to a tap. */
export class ChatEntranceItem0 extends Component {
  private tab: number | null = null;
  private count = 1;
  /** Shows the last used channel of the group. */
  isNews = false;
  private group = StripGroup.Everywhere;
  /** Whether the senders are named. A narrow strip has only room for their texts. */
  hasNames = true;
  /** Channel of the newest message shown. */
  private newest: number | undefined;

  override onEnter(): void {
    super.onEnter();
    for (const event of [MessageDef.CHAT_UPDATE, MessageDef.CHAT_NOTIFIED_UPDATE, MessageDef.CHAT_BLOCK_PLAYER_UPDATE])
      MessageCenter.ins().addListener(event, this.updateChatInfo, this);
    this.updateChatInfo();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  /** Shows `count` messages of a channel, or with `isNews` those of the last used channels. */
  setData(tab: number, count = 1, isNews = false, group = StripGroup.Everywhere): void {
    Object.assign(this, { tab, count: count || 1, isNews, group });
    this.updateChatInfo();
  }

  clearData(): void {
    this.tab = null;
    this.count = 1;
    MessageCenter.ins().removeAll(this);
  }

  /**
   * Opens the chat where the player was mentioned, or on the channel of the newest message shown. By default, it has all channels that the
   * player can use.
   */
  openChat(channels: readonly OpenTab[] = openTabs()): void {
    openChat(channels, this.newest);
  }

  updateChatInfo(): void {
    const { tab, count, isNews, group, hasNames } = this;
    const shown = tab === Tab.AllWorlds ? mainTab() : tab;
    const lines = shown === null ? [] : (GameModules.ChatModel?.getFristChatInfo(shown, count, isNews, group) ?? []);
    this.newest = lines[0]?.tabType;
    const shownLines = lines.map(lineOf).map((line) => (hasNames ? line : { ...line, name: '' }));
    this.chatList.updateData(shownLines.reverse());
    this.chatEmptyGroup.visible = !lines.length;
  }
}

export interface MainChatStrip extends MainChatStripSkin {}
/** Preview of the main channel on the main screen. Also shows mentions. */
export class MainChatStrip extends ChatEntranceItem0 {
  lines = 1;

  protected override childrenCreated(): void {
    super.childrenCreated();
    UIUtils.SetClickEffect(this, this.chatIcon);
  }

  override updateChatInfo(): void {
    Object.assign(this, { tab: mainTab(), count: this.lines });
    super.updateChatInfo();
    this.chatNotified.visible = !!GameModules.ChatModel?.checkIsNotified();
  }
}
