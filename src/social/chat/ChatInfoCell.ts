/*
 * Draws one row of the chat list for a player's message and handles the taps on it. dataChanged
 * first picks the skin for the left or right side, then fills in speaker and camp, and finally
 * replaces the body with the one that body chooses by message type. Texts are built by words,
 * which reports tapped links, and tappable adds the menu of the message. Both share the followed
 * flag, so that a tap on a link doesn't open the menu too.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import {
  type ItemRenderer as Cell,
  type DisplayObject,
  Event,
  type Image,
  TextEvent,
  type TextRun,
} from '../../engine';
import { showInCampColor } from '../../modes/island/camp/looks';
import { closeWindow } from '../../ui/entries/questions';
import { showPlayer } from '../../ui/people/PlayerIcon';
import { brightness } from '../../ui/values/QualityUtil';
import { isOpen, openWindow } from '../../ui/windows';
import { ChatBlockItem, type ChatContentData, ChatContentItem, ChatEmojiItem, ChatReplyItem } from './bodies';
import { type ChatData, DEFAULT_HEAD, Show } from './ChatData';
import { ChatCardItem } from './cards';
import { sharedThing } from './kinds';
import { noticeLink } from './notices';

const MENTION = { textColor: 0x408594, href: 'player' };
/**
 * Height to which camp flags are scaled.
 */
const FLAG = 50;
const INK = 0x4a3a30;

/** Adapts text for a light background: light text with a dark outline is written in the colour of the outline. */
const onPaper = ({ text, style }: TextRun): TextRun =>
  style?.stroke ? { text, style: { ...style, textColor: style.strokeColor, stroke: 0, bold: true } } : { text, style };

/** Outlines text in the bright colour of a wish, which would be unreadable in a speech bubble. */
const outlined = ({ text, style }: TextRun): TextRun =>
  brightness(style?.textColor ?? 0) < 0.5
    ? { text, style }
    : { text, style: { ...style, stroke: 3, strokeColor: INK } };

/** Makes the whole text a link if it contains none. */
const asLink = (runs: readonly TextRun[]): readonly TextRun[] =>
  runs.some(({ style }) => style?.href)
    ? runs
    : runs.map(({ text, style }) => ({ text, style: { ...style, underline: true, href: 'island' } }));

export interface ChatInfoCell extends ChatInfoCellLeftSkin {}
/** Row of a player's message. */
export class ChatInfoCell extends ItemRenderer<ChatData> {
  /** A link inside the text was tapped, so ignore the tap on the text. */
  private followed = false;

  /**
   * Listeners are attached here because dataChanged can switch the skin, which brings new parts.
   */
  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (name === 'playerName') part.addClickEvent(this.onClickName, this);
    if (name === 'imgCamp')
      part.addEventListener(Event.COMPLETE, () => {
        // The size is known only once the image has loaded. A texture 100 high gets scale 0.5;
        // with no texture or a height of 0 the scale is 1.
        part.scaleX = part.scaleY = FLAG / ((part as Image).texture?.height || FLAG);
      });
  }

  protected override dataChanged(): void {
    const { isMe, replyContent, replyName } = this.data;
    // The row is reused for other messages, so a tap on a link of the previous one must not
    // swallow the first tap here.
    this.followed = false;
    const skin = isMe ? 'ChatInfoCellRightSkin' : 'ChatInfoCellLeftSkin';
    // Must come before the parts are filled, since they belong to the skin. Setting it only on a
    // change keeps the existing parts when the side stays the same.
    if (this.skinName !== skin) this.skinName = skin;
    this.showSpeaker();
    this.showCamp();
    // Iterates over a copy because destroying a child can change the list of children.
    for (const old of [...this.itemGroup.children]) old.destroy();
    const isBlocked = GameModules.ChatModel.isBlocked(this.data);
    // The placeholder of a blocked player remains tappable, so the menu of the message can still
    // be reached.
    const body = isBlocked ? this.tappable(new ChatBlockItem()) : this.body();
    // There is no body if the type is unknown or the card class is not registered.
    if (body) this.itemGroup.addChild(body);
    if (!isBlocked && replyContent)
      this.itemGroup.addChild(Object.assign(new ChatReplyItem(), { data: { replyContent, replyName } }));
  }

  private showSpeaker(): void {
    const { isRobot, chatAvatar, speaker, summary, dbid, isCross, islandCamp } = this.data;
    // Robots have no player data to open, so they get a plain head image in place of the player
    // icon.
    this.headImg.source = isRobot ? chatAvatar || DEFAULT_HEAD : '';
    this.playerIcon.visible = !isRobot;
    const title = summary?.title ?? 0;
    // A title or camp replaces the icon of the kung-fu.
    const hasIcon = !isRobot && title <= 0 && !this.knowsCamp;
    this.playerName.data = { nameStr: speaker, job: hasIcon ? summary?.kungfuId : 0 };
    UIUtils.setIncludeInLayoutVisible(this.titleItem, title > 0);
    if (title > 0) this.titleItem.data = title;
    if (isRobot || !summary) return;
    const camp = GameModules.IslandModel?.camp;
    this.playerIcon.data = {
      playerId: dbid,
      lv: summary.level,
      avatar: summary.avatar,
      avatarurl: summary.avatarUrl,
      frame: summary.avatarFrame,
      name: speaker,
      isCross,
      serverId: summary.serverId,
      isSameCamp: !!camp && camp === islandCamp,
    };
  }

  /**
   * True if both the sender and the player have a camp. It decides on the camp label and also on
   * hiding the kung-fu icon.
   */
  private get knowsCamp(): boolean {
    return !!this.data.islandCamp && !!GameModules.IslandModel?.camp;
  }

  /** Camp of the sender, in channels with several camps. */
  private showCamp(): void {
    const { islandCamp, crossRivalCampId } = this.data;
    const { IslandModel: islands, CrossRivalModel: rivals } = GameModules;
    UIUtils.setIncludeInLayoutVisible(this.labCamp, this.knowsCamp);
    // The getter already implies islandCamp; testing it again narrows its type for the calls
    // below.
    if (islandCamp && this.knowsCamp) {
      this.labCamp.text = `【${islands.getCampName(islandCamp)}】`;
      showInCampColor(this.labCamp, islandCamp);
    }
    UIUtils.setIncludeInLayoutVisible(this.imgCamp, !!crossRivalCampId && !!rivals);
    if (!crossRivalCampId || !rivals) return;
    // Loading the flag raises the COMPLETE event for which partAdded scales it.
    this.imgCamp.source = rivals.getImgCampFlag(rivals.getCrossRivalCampIndex(crossRivalCampId));
  }

  /**
   * Chooses the body by type; types without a case of their own are treated as shared things and
   * go to card. The menu is attached to the texts in the first group, not to emojis, notices or
   * cards.
   */
  private body(): DisplayObject | undefined {
    const { type, content, sysId, textFlow } = this.data;
    switch (type) {
      case undefined:
        return undefined;
      case Show.Text:
      case Show.Firework:
      case Show.LoveMessage: {
        const { mentioned } = this.data;
        const whom = mentioned ? [{ text: `@${mentioned.name} `, style: MENTION }] : [];
        // The mention stands in front as a link of its own, and following a link here shows the
        // mentioned player.
        return this.tappable(this.words([...whom, ...textFlow.map(outlined)], () => showPlayer(mentioned?.playerId)));
      }
      case Show.Emoji:
        return Object.assign(new ChatEmojiItem(), { data: { emoji: content } });
      case Show.Notice:
        return this.words([...textFlow.map(onPaper), ...noticeLink(sysId)], (link) =>
          GameModules.ChatModel.chatLink(link),
        );
      case Show.Card: {
        // The class is looked up at run time and may be absent, in which case undefined is
        // returned.
        const Card = registry.get('MonthCardItem');
        return Card && Object.assign(new Card(), { data: { id: Number(content) } });
      }
      case Show.Building:
      case Show.Wood:
        return this.words(asLink(textFlow), () => this.goToIsland());
      default:
        return this.card();
    }
  }

  private words(textFlow: readonly TextRun[], follow: (link: string) => void): ChatContentItem {
    const { isMe, chatBubble, chatBubbleId, chatBubbleConfig: look } = this.data;
    const item = new ChatContentItem();
    const data: ChatContentData = { isMe, chatBubble, chatBubbleId, textFlow, color: look?.color, size: look?.size };
    item.data = data;
    item.content.addEventListener(TextEvent.LINK, ({ data: link }: TextEvent) => {
      // Set before following the link; the click handler in tappable reads the flag and clears it.
      this.followed = true;
      follow(link);
    });
    return item;
  }

  /** Card of something shared; a short text if it is no longer readable. */
  private card(): DisplayObject {
    const thing = sharedThing(this.data);
    if (!thing) return this.words([{ text: say('这条分享已经看不到了') }], () => {});
    // A kind can name its own card class. Without one, or if it is not registered, ChatCardItem is
    // used.
    const Card = (thing.kind.card ? registry.get(thing.kind.card as string) : undefined) as
      | (new () => Cell)
      | undefined;
    return Object.assign(Card ? new Card() : new ChatCardItem(), { data: thing });
  }

  private goToIsland(): void {
    const { type, islandBuildId } = this.data;
    closeWindow('ChatPanel');
    if (type === Show.Building) GameModules.ChatModel.chatLink(String(Show.Building));
    // If the map is closed it is opened, at the building for a building call. If it is already
    // open, a wood call opens the camp window and a building call moves the view.
    const isThere = isOpen('IslandMapPanel');
    if (!isThere) GameModules.IslandSceneModel?.openIslandMapView(type === Show.Building ? islandBuildId : undefined);
    else if (type === Show.Wood) openWindow('IslandCampMainWin');
    else dispatch('ISLAND_JUMP_BUILDING_VIEWPORT', islandBuildId);
  }

  // ---- taps

  private tappable<T extends DisplayObject>(body: T): T {
    const { type, isMe } = this.data;
    // The player's own messages have no menu.
    if (type === Show.LoveMessage || isMe) return body;
    body.addClickEvent(() => {
      // The flag is cleared after each click, so it suppresses the menu for one tap only.
      if (!this.followed) this.onTextMsgGrClick(body);
      this.followed = false;
    });
    return body;
  }

  /** Opens the menu of a message. */
  private onTextMsgGrClick(body: DisplayObject): void {
    const { dbid, summary, tabType } = this.data;
    // -1 stands for the player himself or a sender who is no player; neither can be blocked, and
    // no menu opens.
    if (GameModules.ChatModel.getPlayerBlockType(dbid, summary?.serverId) === -1) return;
    openWindow('ChatMsgSettingPanel', this.data, body, tabType);
  }

  private onClickName(): void {
    const { isRobot, isMe, dbid, speaker } = this.data;
    // Asks the chat input to mention the speaker, which makes no sense for robots or oneself.
    if (!isRobot && !isMe) dispatch(MessageDef.CHAT_TEXT_ADD_AT_PLAYER, dbid, speaker);
  }
}
