/*
 * Keeps the chat messages and sends new ones. Server pushes end in replace for whole histories or
 * add for single lines; both store the raw records by tab and announce them through MessageCenter.
 * The readers, getReadable and getFristChatInfo, parse these records into fresh ChatData and leave
 * out hidden ones, so a change of the block list takes effect at the next read. Notices are stored
 * apart, by channel. Unread mentions refer to messages by chatId and are dropped along with the
 * message or once the tab has been viewed.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { text, tip } from '../../core/text/words';
import type { TextRun } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, type PushOf, RequestId } from '../../net/protocol/messages';
import { isPlayer } from '../../ui/people/look';
import { ChatData, Show } from './ChatData';
import { Emojis } from './emojis';
import { kindOf } from './kinds';
import type { AnyLine, GuildRecord, IslandLine, Line, PlayerSummary, Reply, RivalLine } from './messages';
import { Channel, MOST_BLOCKED, MOST_LINES, MOST_NOTICES, recordIn } from './rules';
import { StripGroup, Tab, tabs } from './tabs';

/**
 * A message shortened to the sender's name and a run of text, with the parsed line and its tab for
 * whoever shows it.
 */
export interface Preview {
  chatName: string;
  chatLab: string;
  textFlow: readonly TextRun[];
  tabType: number;
  chatData: ChatData;
}

type Done = () => void;

/**
 * Limit for the list of recently used channels in each strip group.
 */
const MOST_NEWS = 10;
/**
 * Number of players asked for in one request; sendGetBlockPlayerList cuts off the rest.
 */
const MOST_SUMMARIES = 20;
const BLOCKED = 30107166; // 已屏蔽该玩家
const UNBLOCKED = 30107167; // 已取消屏蔽
const BLOCKED_LINE = 30031335; // 已屏蔽该玩家的发言
const NOTICE_NAME = 30031311; // 传闻
const LOCKED = 30031345; // 该频道尚未开放
const LEVEL_TOO_LOW = 30032799; // 达到{0}级后可在这里发言
const TOO_FAST = 30032748; // 太快了，歇一歇吧
const REFUSALS = { 1: 30032813, 2: 30032814, 3: 30032815, 4: TOO_FAST, 5: TOO_FAST }; // 这句话没有发出去，请换个说法 / 现在还不能在这里发言 / 内容里有不合适的词语
/**
 * Texts by card id, which is the content of a card message.
 */
const CARD_NEWS: Record<string, number> = {
  11000002: 30033514, // 月卡：三十天灵玉不断
  11000001: 30033515, // 终身卡：一次购买，永久有效
  11000007: 30033554, // 灵矿卡：矿脉宝箱尽归你
  11000009: 30033561, // 垂钓卡：稳坐钓鱼台
  11000012: 30033738, // 灵田卡：坐等丰收
};
/** Types displayed as text. */
const WORDS: readonly number[] = [Show.Text, Show.Firework, Show.LoveMessage];
/** Calls of the island war. `{0}` is the text of the message. */
const CALL_NEWS: Record<number, number> = {
  [Show.Building]: 30099211, // {0}
  [Show.Wood]: 30099212, // {0}
};
/**
 * Matches the whole link: "Link_15" yields 15, while "Link_15a" is no match.
 */
const LINK = /^Link_(\d+)$/;
/**
 * The same colour as MENTION in the chat row, so mentions look alike in previews and rows.
 */
const MENTION_COLOR = 0x408594;

/** Adds a message and returns those removed because of the limit. */
function keep<T>(list: T[], line: T, most: number): T[] {
  list.push(line);
  // Removes from the front, where the oldest entries are. With a limit of 10, an 11th entry pushes
  // out one; below the limit splice removes nothing and returns an empty list.
  return list.splice(0, Math.max(0, list.length - most));
}

/** Prefix "@name " of a message with a mention. */
export const mentionFlow = (name: string): TextRun => ({ text: `@${name} `, style: { textColor: MENTION_COLOR } });

/** Chat messages of all channels as sent by the server. */
export class ChatModel extends BaseSystem {
  readonly emojis = new Emojis();
  /** Number of received complete histories. Windows then replace their lists. */
  histories = 0;
  /**
   * Raw records by tab, oldest first. A tab without messages may have no entry.
   */
  private readonly lists = new Map<number, AnyLine[]>();
  private readonly notices = new Map<Channel, Line[]>();
  /** Channels by time of their last message, newest last. */
  private readonly recordUpdateChatTypeList = new Map<StripGroup, number[]>();
  /** Unread messages that mention the player. */
  private readonly isNotifiedIdMap = new Map<number, Set<number>>();
  /**
   * Filled by sendGetBlockPlayerList; players not asked for yet are missing.
   */
  private readonly baseInfoMap = new Map<string, PlayerSummary>();
  /**
   * Local copy of the server's block list, changed once the server has accepted a request.
   */
  private blocked = new Set<string>();
  /**
   * Counts up across all tabs. The first id is 1, which leaves 0 free to mean that a record has
   * none.
   */
  private chatDataId = 0;

  constructor() {
    super();
    // Only the pushes of the world channels are registered here. Guild, island and rival messages
    // come in through the public methods below.
    this.regNetMsg(PushId.chatHistory, this.doWorldChatData);
    this.regNetMsg(PushId.chatLine, this.doWorldChatAdd);
  }

  initData({ blocked }: { blocked: readonly string[] }): void {
    this.blocked = new Set(blocked);
  }

  // ---- pushes

  private doWorldChatData({ channel, list, sysList }: PushOf<typeof PushId.chatHistory>): void {
    GameModules.MarqueeModel?.clearMarqueeNotice();
    // With neither list, the stored messages stay. If just one is present, the other is taken as
    // empty and clears what was stored.
    if (!list && !sysList) return;
    this.notices.set(channel, sysList ?? []);
    this.replace(this.getTypeByChannel(channel), list ?? []);
  }

  /**
   * Parses a new line and sorts it by type: notices go to addNotice, fireworks and love messages
   * also run across the screen, and the others can count as a mention and as channel news. A line
   * that can't be parsed is not stored.
   */
  private doWorldChatAdd(push: { channel: Channel; data: Line }): void {
    const { channel, data } = push;
    const tab = this.getTypeByChannel(channel);
    const line = new ChatData();
    if (line.disposeWorldChatData(data, tab)) {
      if (line.type === Show.Notice) this.addNotice(channel, data, line);
      else if (line.type === Show.Firework || line.type === Show.LoveMessage) {
        const { MarqueeModel: marquee } = GameModules;
        if (line.type === Show.Firework) marquee?.addDanmaku(line);
        else marquee?.addMarquee(line);
        // Not passed as news, so fireworks and love messages don't make their channel the one used
        // last.
        this.add(tab, data, line);
      } else {
        // The id has to exist before the mention is recorded under it.
        data.chatId = this.getChatDataId();
        const calls = recordIn(data.content)?.playerId === GameModules.ActorModel.actorID;
        // Messages that the player can't or doesn't want to read must not raise a mention.
        const isReadable = !this.isBlocked(line) && !tabs[tab]?.isClosed?.();
        // Recorded before the line is added, so listeners of CHAT_ADD already find the mention.
        if (calls && isReadable) this.addNotifiedIdRecord(tab, data.chatId);
        this.add(tab, data, line, true);
      }
      dispatch(MessageDef.CHAT_UPDATE);
    }
    // Blocked players get no speech bubble on the map.
    if (!this.isBlocked(line)) GameModules.CommonRaidModel?.mapPlayerChat(push);
  }

  private addNotice(channel: Channel, data: Line, line: ChatData): void {
    // The two flags are independent: a notice may run across the screen, be listed, do both or
    // neither.
    if (line.isNotice) GameModules.MarqueeModel?.addMarquee(line);
    if (!line.isWorldShow) return;
    const list = this.notices.get(channel) ?? [];
    this.notices.set(channel, list);
    // The removed entries need no further care, since notices have no mentions.
    keep(list, data, MOST_NOTICES);
    dispatch(MessageDef.CHAT_ADD, Tab.Notices, line);
  }

  doGuildChatData({ records }: { records: GuildRecord[] }): void {
    this.replace(
      Tab.Guild,
      records.filter(({ chatinfo }) => chatinfo),
    );
  }

  doGuildChatAdd({ record }: { record: GuildRecord }): void {
    this.addParsed(Tab.Guild, record);
  }

  doIslandChatData({ list, crossList }: { list: IslandLine[]; crossList: IslandLine[] }): void {
    this.replace(Tab.Camp, list);
    this.replace(Tab.AllCamps, crossList);
  }

  /**
   * The cross flag separates messages to all camps from those to the player's own camp.
   */
  doIslandChatAdd({ info, cross }: { info: IslandLine; cross?: boolean }): void {
    this.addParsed(cross ? Tab.AllCamps : Tab.Camp, info);
  }

  doCrossRivalChatData(list: RivalLine[]): void {
    this.replace(Tab.Rivals, list);
  }

  doCrossRivalChatAdd(info: RivalLine): void {
    this.addParsed(Tab.Rivals, info);
  }

  private replace(tab: number, list: readonly AnyLine[]): void {
    // The ids are local, so each line of a history gets a new one.
    for (const line of list) line.chatId = this.getChatDataId();
    // Stored as a copy, because add later appends to the list and trims it, which must not affect
    // the caller's array. The records themselves are shared.
    this.lists.set(tab, [...list]);
    // Raised before the event, so that listeners can tell a replaced history from added lines.
    this.histories++;
    dispatch(MessageDef.CHAT_UPDATE);
  }

  /**
   * Common path for guild, island and rival messages. A record that can't be parsed is neither
   * stored nor announced.
   */
  private addParsed(tab: number, record: object): void {
    const line = new ChatData();
    if (!line.disposeWorldChatData(record, tab)) return;
    this.add(tab, record, line, true);
    dispatch(MessageDef.CHAT_UPDATE);
  }

  /**
   * Stores the raw record but announces the parsed line. isNews marks the channel as used last.
   */
  private add(tab: number, data: AnyLine, line: ChatData, isNews = false): void {
    const list = this.lists.get(tab) ?? [];
    this.lists.set(tab, list);
    // A message that falls out of the list takes its mention with it; otherwise the player would
    // be alerted to something he can no longer find. The default 0 matches no recorded mention.
    for (const { chatId = 0 } of keep(list, data, MOST_LINES)) this.removeNotifiedIdRecord(tab, chatId);
    dispatch(MessageDef.CHAT_ADD, tab, line);
    if (isNews) this.recordUpdateChatType(tab);
  }

  /**
   * Adds the tab to the news of each group it belongs to. A tab may appear several times, one
   * entry per message, and getFristChatInfo relies on this.
   */
  private recordUpdateChatType(tab: number): void {
    const { groups = [], isClosed } = tabs[tab] ?? {};
    if (isClosed?.()) return;
    for (const group of groups) {
      const news = this.recordUpdateChatTypeList.get(group) ?? [];
      this.recordUpdateChatTypeList.set(group, news);
      keep(news, tab, MOST_NEWS);
    }
  }

  private getChatDataId = (): number => ++this.chatDataId;

  // ---- sending

  /** `done` runs if the message was accepted, `failed` after a refusal, error or timeout. */
  sendChat(content: string, tab: number, reply: Reply | null = null, done?: Done, failed?: Done): void {
    // Guild, island and rival chat have requests of their own; other tabs use the world request.
    // The reply is passed on for guild and world messages only.
    if (tab === Tab.Guild) this.sendGuildChat(content, reply, done, failed);
    else if (tab === Tab.Camp || tab === Tab.AllCamps) this.sendIslandChat(content, tab, 0, done, failed);
    else if (tab === Tab.Rivals) this.sendCrossRivalChat(content, done, failed);
    else this.sendWorldChat(content, tab, reply, done, failed);
  }

  sendWorldChat(content: string, tab: number, reply: Reply | null = null, done?: Done, failed?: Done): void {
    const channel = this.getChannelByType(tab);
    if (channel < 0) return;
    // The answered message is identified by time and sender here, in guild chat by uid and sender.
    const answered = reply && { time: reply.time, playerId: reply.playerId };
    this.ask(RequestId.chat, { channel, content, reply: answered }, REFUSALS, done, failed);
  }

  sendGuildChat(str: string, reply: Reply | null = null, done?: Done, failed?: Done): void {
    const answered = reply && { uid: reply.uid, playerId: reply.playerId };
    this.ask(RequestId.guildChat, { str, reply: answered }, REFUSALS, done, failed);
  }

  /** The server sends it only to others, so add it locally. */
  sendIslandChat(content: string, tab: number, islandBuildId = 0, done?: Done, failed?: Done): void {
    const cross = tab === Tab.AllCamps;
    // Runs once the server has accepted the message and builds the record that others receive by
    // push.
    const told = (): void => {
      const self = GameModules.FashionModel.GetSelfBaseInfo() as Required<Line>['summary'];
      const summary = {
        ...self,
        name: self.name || GameConst.NAMELESS,
        camp: GameModules.IslandModel?.camp,
        serverId: UserInfo.ServerID || 0,
      };
      // Uses the server's clock so that the line sorts correctly among those of other players.
      const info = { reportId: '', content, time: GameServer.serverTimeMilli, summary, islandBuildId };
      // Comes before done, so the caller already finds the message in the list.
      this.doIslandChatAdd({ info, cross });
      done?.();
    };
    this.ask(RequestId.islandChat, { content, islandBuildId, cross }, {}, told, failed);
  }

  sendCrossRivalChat(content: string, done?: Done, failed?: Done): void {
    this.ask(RequestId.rivalChat, { content }, {}, done, failed);
  }

  /** Whether the player may write in a channel. Tells him why not. */
  checkChatLimit(tab: number): boolean {
    // Tabs without a system skip the unlock test. Without an entry in chatLevelLimit the required
    // level is 0.
    const { system = 0 } = tabs[tab] ?? {};
    const level = AppInfo.params.chatLevelLimit?.[system] ?? 0;
    // A locked channel is reported before a low level, so the player sees one tip at a time. With
    // a limit of 30, level 29 is refused and level 30 passes.
    if (system && !GameModules.UnlockSystem.isSystemUnlock(system)) tip(LOCKED);
    else if ((GameModules.PlayerInfoModel.playerInfo?.level ?? 0) < level) tip(LEVEL_TOO_LOW, level);
    else return true;
    return false;
  }

  // ---- reading

  getTypeByChannel = (channel: Channel): number => (channel === Channel.AllWorlds ? Tab.AllWorlds : Tab.World);

  /**
   * Gives -1 for tabs that have no world channel, such as one unknown to the table.
   */
  getChannelByType = (tab: number): number => tabs[tab]?.channel ?? -1;

  /** The messages, oldest first. */
  getChatDateList(tab: number): readonly AnyLine[] {
    if (tab !== Tab.Notices) return this.lists.get(tab) ?? [];
    // The notices of the two channels are joined one after the other, not merged by time;
    // getReadable does the sorting.
    return [Channel.World, Channel.AllWorlds].flatMap((channel) => this.notices.get(channel) ?? []);
  }

  /** The visible messages, newest first. */
  getReadable(tab: number): ChatData[] {
    // Returning an empty list from flatMap drops records that can't be parsed or are hidden.
    const lines = this.getChatDateList(tab).flatMap((record) => {
      const line = new ChatData();
      return line.disposeWorldChatData(record, tab) && !this.isHidden(line) ? line : [];
    });
    // The sort is stable, so reversing first puts the later of two messages with equal time in
    // front.
    return lines.reverse().sort((a, b) => b.time - a.time);
  }

  /** Latest messages for a preview, newest first: of one channel, or of the one used last. */
  getFristChatInfo(tab: number = Tab.World, count = 1, isNews = false, group = StripGroup.Everywhere): Preview[] {
    // Stays empty unless news is asked for; then the loop reads the given tab alone.
    const news = (isNews && this.recordUpdateChatTypeList.get(group)) || [];
    /** Number of processed messages per channel, including hidden ones. */
    const read = new Map<number, number>();
    const previews: Preview[] = [];
    let turn = 0;
    for (let left = count; left > 0; turn++) {
      // Walks the news from its end, then falls back to the given tab. For the news World, Guild,
      // World the turns read the newest World line, the newest Guild line and the second newest
      // World line.
      const source = news.at(-1 - turn) ?? tab;
      const place = (read.get(source) ?? 0) + 1;
      // Counted even if the line turns out to be hidden, so the next turn for this channel moves
      // on to an older one.
      read.set(source, place);
      const record = this.getChatDateList(source).at(-place);
      // Ends the loop when the news is used up and the fallback tab has no more lines. A gap
      // earlier on is merely skipped, for a newer history may be shorter than the news suggests.
      if (!record && turn >= news.length) break;
      const line = new ChatData();
      if (!record || !line.disposeWorldChatData(record, source)) continue;
      // Hidden lines don't use up the count; the search goes on further back.
      if (this.isHidden(line)) continue;
      left--;
      const preview = this.getChatInfo(source, line);
      if (preview) previews.push(preview);
    }
    return previews;
  }

  /** A line in short. */
  getChatInfo(tabType: number, line: ChatData): Preview | null {
    if (line.type === undefined) return null;
    const preview = (name: string, words: readonly TextRun[] | string): Preview => {
      const textFlow = typeof words === 'string' ? [{ text: words }] : words;
      return { chatName: `${name}:`, chatLab: '', textFlow, tabType, chatData: line };
    };
    // Reached for blocked players when the settings don't hide them entirely: the name stays and
    // the text is replaced.
    if (this.isBlocked(line)) return preview(line.speaker, text(BLOCKED_LINE));
    if (line.type === Show.Notice) return preview(text(NOTICE_NAME), line.textFlow);
    // Only plain text gets the mention in front.
    const whom = line.mentioned && line.type === Show.Text ? [mentionFlow(line.mentioned.name)] : [];
    return preview(line.speaker, [...whom, ...this.wordsOf(line)]);
  }

  private wordsOf(line: ChatData): readonly TextRun[] {
    const type: number = line.type ?? 0;
    if (WORDS.includes(type)) return line.textFlow;
    // The content fills the placeholder of the text.
    if (CALL_NEWS[type]) return [{ text: text(CALL_NEWS[type], line.content) }];
    if (type === Show.Emoji) return [{ text: line.emojiContent }];
    // Cards have a text for each card id, other shared things one for their kind.
    const news = type === Show.Card ? CARD_NEWS[line.content] : kindOf(type)?.news;
    return [{ text: text(news ?? 0) }];
  }

  /** Follows a link in a line. */
  chatLink(link: string): void {
    const [, jump] = LINK.exec(link) ?? [];
    // A link of another form leaves jump undefined and is ignored.
    if (jump) GameModules.JumpSystem.jumpToView(Number(jump));
  }

  // ---- blocked players

  getPlayerBlockType(playerId: string, _serverId?: number): -1 | 0 | 1 {
    // -1 means that blocking doesn't apply, to the player himself or to an id that is no player.
    // Otherwise 1 is blocked and 0 is not. The server id has no influence.
    if (!isPlayer(playerId) || playerId === GameModules.ActorModel.actorID) return -1;
    return this.blocked.has(playerId) ? 1 : 0;
  }

  isBlockPlayer = (playerId: string, serverId?: number): boolean => this.getPlayerBlockType(playerId, serverId) === 1;
  isBlocked = ({ dbid, summary }: ChatData): boolean => this.isBlockPlayer(dbid, summary?.serverId);
  /** Whether a message is hidden. Blocked players are left out or shown without text, depending on the settings. */
  isHidden = (line: ChatData): boolean => !!registry.get('SettingModel')?.IsHideBlockPlayer && this.isBlocked(line);
  isReachBlockLimit = (): boolean => this.blocked.size >= MOST_BLOCKED;
  getBlockList = (): string[] => [...this.blocked];

  sendBlockPlayer(playerId: string, isBlock: boolean): void {
    // The block list changes in the callback, so a refused request leaves it as it was. The event
    // follows the change because listeners read the list again.
    this.ask(RequestId.blockPlayer, { playerId, isBlock }, {}, () => {
      if (isBlock) this.blocked.add(playerId);
      else this.blocked.delete(playerId);
      tip(isBlock ? BLOCKED : UNBLOCKED);
      dispatch(MessageDef.CHAT_BLOCK_PLAYER_UPDATE);
    });
  }

  getPlayerBaseInfo = (playerId: string): PlayerSummary | null => this.baseInfoMap.get(playerId) ?? null;

  sendGetBlockPlayerList(playerIds: readonly string[]): void {
    // Answers are added to the summaries already known, replacing older ones of the same player.
    this.Rpc(RequestId.playerSummaries, { ids: playerIds.slice(0, MOST_SUMMARIES) }, ({ players }) => {
      for (const player of players) this.baseInfoMap.set(player.dbid, player);
      dispatch(MessageDef.HOMELAND_BLOCK_LIST_UPDATE);
    });
  }

  // ---- mentions

  checkIsNotified = (): boolean => [...this.isNotifiedIdMap.values()].some(({ size }) => size > 0);
  checkIsNotifiedByTabType = (tab: number): boolean => !!this.isNotifiedIdMap.get(tab)?.size;

  private addNotifiedIdRecord(tab: number, chatId: number): void {
    // The set is created with the first mention of a tab. A chatId is stored once, however often
    // it is added.
    this.isNotifiedIdMap.set(tab, (this.isNotifiedIdMap.get(tab) ?? new Set()).add(chatId));
    dispatch(MessageDef.CHAT_NOTIFIED_UPDATE);
  }

  private removeNotifiedIdRecord(tab: number, chatId: number): void {
    // delete returns false for an id without a mention, which saves a needless event for ordinary
    // messages.
    if (this.isNotifiedIdMap.get(tab)?.delete(chatId)) dispatch(MessageDef.CHAT_NOTIFIED_UPDATE);
  }

  /** The player has looked at a tab. */
  removeNotifiedIdRecordByTabType(tab: number): void {
    // Avoids an event when there is nothing to clear, since tabs are viewed often without a
    // mention.
    if (!this.checkIsNotifiedByTabType(tab)) return;
    this.isNotifiedIdMap.delete(tab);
    dispatch(MessageDef.CHAT_NOTIFIED_UPDATE);
  }

  // ---- emojis

  checkEmojiIsShow = (group: number): boolean => this.emojis.isShown(group);
  checkEmojiGroupIsBuy = (group: number): boolean => this.emojis.isOwned(group);
  checkEmojiGroupCanBuy = (group: number): boolean => this.emojis.isForSale(group);
  checkEmojiRed = (group: number): boolean => this.emojis.isAffordable(group);

  /** Whether there are new emojis of an event that the player has not viewed. */
  static checkLinkageEmojiRedPoint(): boolean {
    const { ChatModel: chat, FashionModel: looks, TemporaryRecordsModel: seen } = GameModules;
    // Without the activity module the result is undefined, and the red dot stays off.
    const isOn = registry.get('ActivityModel')?.isLinkageWithoutTime?.();
    // SEEN_FACES is declared below the class, which works because it is read when the method is
    // called, after the module has loaded. Viewing the emojis once turns this off until the next
    // login.
    return !!isOn && !seen.checkLoginRecord(SEEN_FACES) && !!looks.getFashionEmoji() && chat.emojis.isAnyNew();
  }
}

/** Key for emojis viewed since login. */
export const SEEN_FACES = 'LinkageEmoji';
