/*
 * Turns one raw chat record into the fields that a chat view displays: kind of line, content,
 * coloured runs, speaker and bubble. disposeWorldChatData picks one parser by tab and message
 * kind, and the parsers share the small read methods at the end of the class. Fields are not reset
 * between calls, so a record needs a fresh ChatData. A record that no parser can show may still be
 * accepted, and then its type stays undefined. The answeredWords function reduces a quoted message
 * to plain text without building a ChatData.
 */
import type { Rows } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { parseMarkup, type TextRun } from '../../engine';
import { isPlayer } from '../../ui/people/look';
import type { AnyLine, Line, Notice, Speaker } from './messages';
import { noticeFlow } from './notices';
import { oneLine, readWish, recordIn, type Written } from './rules';
import { Tab } from './tabs';

interface EmojiColumns {
  id: number;
  icon: string;
  name?: number;
  /** Item that the viewer must own to see it as text. */
  itemLimit?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'social/chat/ChatData': {
      EmojiConfig: Rows<EmojiColumns>;
      FashionBubbleConfig: Rows<BubbleRow>;
      ConstConfig: { itemQixiText?: readonly number[] };
    };
  }
}

export interface BubbleRow {
  color: number;
  size?: number;
  /** Animated figures on it, by position from 1 to 4. */
  spine?: Record<number, string>;
}

/** Display type of a line. For shared things it is the share id plus 3. */
export enum Show {
  Text = 1,
  Notice = 2,
  Emoji = 3,
  Card = 4,
  Fight = 6,
  Firework = 13,
  LoveMessage = 19,
  Building = 1001,
  Wood = 1002,
}

const SHOWN = 3;
const GUILD_TALK = 2;
const GUILD_FIGHT = 4;
/**
 * A shared card with another id gets no type, so there is nothing to show for it.
 */
const CARDS = [11000001, 11000002, 11000007, 11000009, 11000012];
/**
 * Matches when the whole text is the code: "emoji_12" yields 12, while "hi emoji_12" remains
 * ordinary text.
 */
const EMOJI = /^emoji_(\d+)$/;
const NO_BUBBLE = -1;
/** Maximum length of a name. */
const MOST_NAME = 16;

/**
 * Joins the name into one line before cutting it, so the limit of 16 applies to the text as
 * displayed.
 */
const nameIn = (name: unknown): string => oneLine(name).slice(0, MOST_NAME);

/** Parsed chat message. */
export class ChatData {
  /** Original message. */
  record: AnyLine | undefined;
  tabType = 0;
  /** Visible in other worlds. */
  isCross = false;
  /** Absent when there is nothing to show. */
  type: Show | undefined;
  /** Plain text without markup, the picture of an emoji, or the data of something shared. */
  content = '';
  /** Displayed text with colours. */
  textFlow: readonly TextRun[] = [];
  /**
   * Set when the content is a structured record and undefined for plain text. It carries the
   * mention and the emoji id.
   */
  contentData: Partial<Written> | undefined;
  emojiContent = '';
  time = 0;
  summary: Speaker | undefined;
  dbid = '';
  isMe = false;
  isRobot = false;
  chatName = '';
  chatAvatar = '';
  chatBubble = '';
  chatBubbleId = NO_BUBBLE;
  chatBubbleConfig: BubbleRow | undefined;
  replyContent = '';
  replyName = '';
  isNotice = false;
  isWorldShow = false;
  sysId = 0;
  marqueeDelayTime = 0;
  guildUid: string | number | undefined;
  islandBuildId = 0;
  islandCamp: number | undefined;
  crossRivalCampId = 0;

  /** Reads a record for a tab. Returns false if it is not a valid chat message. */
  disposeWorldChatData(record: AnyLine | null | undefined, tab: number): boolean {
    // The order of the checks below matters. Guild records have their own layout and cross-world
    // tabs their own parsers, so both are sorted out by tab before the message kind is looked at.
    if (!record) return false;
    this.record = record;
    this.tabType = tab;
    // Depends on the order of the Tab values: those from Camp upwards count as cross-world.
    this.isCross = tab >= Tab.Camp;
    if (tab === Tab.Guild) return this.parseGuildMsg(record);
    if (tab === Tab.Rivals) this.parseCrossRivalMsg(record);
    else if (this.isCross) this.parseIslandMsg(record);
    else if (record.msgType === Share.Firework) this.parseFireworkMsg(record);
    else if (record.msgType === Share.LoveMessage) this.parseQiXiMsg(record);
    else if ((record.msgType ?? 0) > 0) this.parseSpecialMsg(record);
    else if (record.notice || record.sys) this.parseSysMsg(record);
    else if (record.summary) this.parseNormalWorldMsg(record);
    // Also reached when no branch applied or a parser gave up, so true does not promise that type
    // is set.
    return true;
  }

  private parseNormalWorldMsg(line: Line): void {
    this.readWords(line.content);
    // Must run before readBubble, which skips speakers that were marked here as robots.
    this.readSpeaker(line);
    this.readBubble(line.chatFrame);
    this.readAnswered(line);
  }

  private parseFireworkMsg(line: Line): void {
    const wish = recordIn(line.content);
    // The wish may be wrapped in a record or be the bare content, so the raw text serves as the
    // fallback.
    const { words, color } = readWish(wish?.content ?? line.content);
    this.say(words, color === undefined ? undefined : { textColor: color });
    this.type = Show.Firework;
    this.readSpeaker(line);
    this.chatBubble = 'bubble_bullet';
  }

  /** Message with a predefined sentence and colour. */
  private parseQiXiMsg(line: Line): void {
    // The content is a JSON list whose first entry is skipped. "[5,2,1]" picks sentence 2 and
    // colour 1. Broken content gives an empty list, and then the text id and the colour both fall
    // back to 0.
    const [, sentence, color] = listIn(line.content);
    const words = text(GameModules.Config.ConstConfig?.itemQixiText?.[sentence] ?? 0);
    this.say(words, { textColor: GameConst.QiXiTalkTextColor[color] ?? 0 });
    this.contentData = { content: this.content };
    this.type = Show.LoveMessage;
    this.readSpeaker(line);
    this.chatBubble = 'bubble_bullet2';
  }

  private parseSysMsg({ notice, time = 0 }: Line): void {
    const row = notice && GameModules.Config.MessageConfig?.[notice.noticeId];
    // Without a notice or a matching row the line stays untyped, and the caller still gets true.
    if (!row) return;
    this.type = Show.Notice;
    this.time = time;
    this.isNotice = !!row.notice;
    this.isWorldShow = !!row.worldShow;
    this.sysId = row.id;
    this.marqueeDelayTime = row.delayTime ?? 0;
    this.chatName = row.name ? text(row.name) : '';
    this.chatAvatar = row.head || DEFAULT_HEAD;
    this.chatBubble = 'bubble_03';
    // Makes the speaker getter prefer chatName, which was filled from the message row above.
    this.isRobot = true;
    this.textFlow = this.parseContent(notice);
    this.content = this.textFlow.map(({ text }) => text).join('');
  }

  parseContent = (notice: Notice): TextRun[] => noticeFlow(notice);

  private parseSpecialMsg(line: Line): void {
    const { msgType = 0, content } = line;
    // Content that is neither text nor a number becomes empty instead of being turned into a
    // meaningless string.
    this.content = typeof content === 'string' || typeof content === 'number' ? String(content) : '';
    // Share ids above Card, up to and including HorseRace, are shifted by 3 to get their display
    // type. Card itself is handled below, because just certain cards can be shown.
    if (msgType > Share.Card && msgType <= Share.HorseRace) this.type = msgType + SHOWN;
    else if (msgType === Share.Card && CARDS.includes(Number(content))) this.type = Show.Card;
    this.readSpeaker(line);
  }

  private parseGuildMsg({ type, uid, time, chatinfo }: AnyLine): boolean {
    // This is the one parser that can reject a record: without chat details, or with a type other
    // than talk and fight, the caller gets false.
    if (!chatinfo || (type !== GUILD_TALK && type !== GUILD_FIGHT)) return false;
    if (type === GUILD_FIGHT) {
      this.type = Show.Fight;
      this.content = chatinfo.str;
    } else this.readWords(chatinfo.str);
    this.guildUid = uid;
    // The time stands on the outer record and the speaker in chatinfo, so the two are joined here.
    this.readSpeaker({ ...chatinfo, time });
    this.readBubble(chatinfo.chatFrame);
    this.readAnswered(chatinfo);
    return true;
  }

  private parseIslandMsg(line: AnyLine): void {
    const { islandBuildId = 0, summary, content } = line;
    // A building with its own chat type replaces the written words with a prepared sentence. With
    // 0 the line is read as ordinary text.
    const shared: number = GameModules.IslandModel?.getChatTypeByBuildId(islandBuildId) ?? 0;
    if (shared) {
      this.type = shared;
      this.textFlow = parseMarkup(registry.get('IslandUtil')?.getChatStrByBuildId(islandBuildId) ?? '');
      this.content = this.textFlow.map(({ text }) => text).join('');
    } else this.readWords(content);
    this.readSpeaker(line);
    this.islandBuildId = islandBuildId;
    this.islandCamp = summary?.camp;
  }

  private parseCrossRivalMsg(line: AnyLine): void {
    this.readWords(line.content);
    this.readSpeaker(line);
    this.crossRivalCampId = line.camp ?? 0;
  }

  // ---- common parts

  private say(words: unknown, style?: TextRun['style']): void {
    this.content = oneLine(words);
    // Empty text gives no runs at all, so a view does not have to draw an empty one.
    this.textFlow = this.content ? [{ text: this.content, style }] : [];
  }

  /** Reads the text of a message, or its emoji. */
  private readWords(content: string | undefined): void {
    const written = recordIn(content) as Partial<Written> | undefined;
    // Has to be set before checkIsEmoji, which reads the emoji id from it.
    this.contentData = written;
    const words = written ? written.content : content;
    const face = this.checkIsEmoji(words);
    if (face) this.parseEmoji(face);
    else {
      this.type = Show.Text;
      this.say(words);
    }
  }

  private checkIsEmoji(words: unknown): EmojiColumns | undefined {
    const rows = GameModules.Config.EmojiConfig;
    const [, typed] = EMOJI.exec(String(words)) ?? [];
    const named = typed ? rows?.[typed] : undefined;
    // A typed code works for emojis without an item limit. For a limited one the typed row is
    // passed over, and the emoji id of the structured record is tried instead. If that is missing
    // too, the key is NaN, no row is found and the words stay text.
    return (named && !named.itemLimit && named) || rows?.[Number(this.contentData?.emoji)];
  }

  private parseEmoji({ name, icon }: EmojiColumns): void {
    this.type = Show.Emoji;
    this.emojiContent = name ? text(name) : '';
    // For an emoji, content holds the picture, while its wording goes to emojiContent.
    this.content = icon;
  }

  private readSpeaker({ time = 0, summary }: Pick<Line, 'time' | 'summary'>): void {
    this.time = time;
    // The shortened name goes into a copy, so the summary in the original record keeps its full
    // name.
    this.summary = summary && { ...summary, name: nameIn(summary.name) };
    this.dbid = summary?.dbid ?? '';
    // An absent sender id becomes an empty string, which must not match the player's own id.
    this.isMe = !!this.dbid && this.dbid === GameModules.ActorModel.actorID;
    // What follows is for senders that are not players. Their name and head come from the
    // appearance row with that id, and without a row the summary name remains in use.
    if (isPlayer(this.dbid)) return;
    this.isRobot = true;
    this.isMe = false;
    const row = GameModules.Config.MessageAppearanceConfig?.[this.dbid];
    if (!row) return;
    this.chatName = row.name ? text(row.name) : '';
    this.chatAvatar = row.head || DEFAULT_HEAD;
  }

  private readBubble(fashion: number | undefined): void {
    if (this.isRobot) return;
    // Without a fashion there is no bubble id, and the bubble fields keep their empty defaults.
    this.chatBubbleId = fashion ? ResDataPath.GetAppearIdByFashionId(fashion) : NO_BUBBLE;
    if (this.chatBubbleId === NO_BUBBLE) return;
    this.chatBubble = ResDataPath.GetAppearancePictureById(this.chatBubbleId);
    this.chatBubbleConfig = GameModules.Config.FashionBubbleConfig?.[this.chatBubbleId];
  }

  private readAnswered({ replyContent = '', replyName = '' }: Pick<Line, 'replyContent' | 'replyName'>): void {
    this.replyContent = replyContent;
    this.replyName = nameIn(replyName);
  }

  // ---- queries

  /** Name of the sender. */
  get speaker(): string {
    // A robot without a configured name falls back to the summary, and a line without a summary
    // gives an empty name.
    return this.isRobot ? this.chatName || (this.summary?.name ?? '') : (this.summary?.name ?? '');
  }

  /** Mentioned player. */
  get mentioned(): { playerId: string; name: string } | undefined {
    const { playerId, name } = this.contentData ?? {};
    // Structured content can lack a player, so a missing, empty or non-text id counts as no
    // mention.
    return typeof playerId === 'string' && playerId ? { playerId, name: nameIn(name) } : undefined;
  }
}

export const DEFAULT_HEAD = 'head_001';

function listIn(text: string | undefined): number[] {
  // Missing text is parsed as an empty string, which makes JSON.parse throw and so ends as an
  // empty list, as does valid JSON that is not an array.
  try {
    const value = JSON.parse(text ?? '');
    return Array.isArray(value) ? value : [];
  } catch {
    return [];
  }
}

/** Plain text of a quoted message. */
export function answeredWords(content: string): string {
  const written = recordIn(content) as Partial<Written> | undefined;
  // Content that is not a structured record is read as a plain wish, and just its words are kept.
  if (!written) return oneLine(readWish(content).words);
  const whom = written.playerId ? `@${oneLine(written.name)} ` : '';
  const face = written.emoji ? GameModules.Config.EmojiConfig?.[written.emoji]?.name : undefined;
  return whom + (face ? text(face) : oneLine(readWish(written.content).words));
}
