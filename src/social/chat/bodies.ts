/*
 * Draws the bodies that a chat message can have: words in a bubble, an emoji, a placeholder or a
 * quote. ChatContentItem chooses between a bubble given by card id and one given by picture, and
 * leaves the drawing to ChatBubbleItem. Own messages use the same bubble mirrored, with the
 * margins swapped to match.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type TextRun } from '../../engine';
import { answeredWords } from './ChatData';

// Chat bubbles and their margins.

const [OWN, OTHERS] = ['bubble_01', 'bubble_02'];
/**
 * The side with the bubble's tip needs more room: others' words get 38 on the left and 24 on the
 * right, own ones the reverse.
 */
const MARGINS = { tip: 38, other: 24 };

export interface ChatBubbleItem extends ChatBubbleItemSkin {}
/** Chat bubble with animated figures. */
export class ChatBubbleItem extends Component {
  /** Shows the background of a card; without an id, the default one. */
  updateInfoById(appearance: number, isFirst = false): void {
    const picture = appearance > 0 ? ResDataPath.GetAppearancePictureById(appearance) : '';
    // The default also steps in when a card has no picture.
    this.imgBubble.source = picture || (isFirst ? OWN : OTHERS);
    const figures = GameModules.Config.FashionBubbleConfig?.[appearance]?.spine ?? {};
    for (const [i, part] of [this.spine1, this.spine2, this.spine3, this.spine4].entries()) {
      // The configuration counts the figures from 1, the array from 0. A part without a figure is
      // hidden and its resource emptied, so nothing stays from an earlier card.
      const figure = figures[i + 1] ?? '';
      part.visible = !!figure;
      part.res = figure;
      if (figure) part.setAnimation(0, 'a_1', true);
    }
  }

  updateBubble(picture: string): void {
    // Resets the figures first; the picture must be set afterwards, because this call sets one
    // too.
    this.updateInfoById(-1);
    this.imgBubble.source = picture || OTHERS;
  }
}

export interface ChatContentData {
  isMe: boolean;
  chatBubble: string;
  chatBubbleId: number;
  textFlow: readonly TextRun[];
  /** 0 for the default. */
  color?: number;
  size?: number;
}

export interface ChatContentItem extends ChatContentItemSkin {}
/** Text in a chat bubble. */
export class ChatContentItem extends ItemRenderer<ChatContentData> {
  protected override dataChanged(): void {
    const { isMe, chatBubble, chatBubbleId, textFlow, color, size } = this.data;
    this.bubbleItem.scaleX = isMe ? -1 : 1;
    // A card id takes precedence over a picture.
    if (chatBubbleId > 0 || !chatBubble) this.bubbleItem.updateInfoById(chatBubbleId, isMe);
    else this.bubbleItem.updateBubble(chatBubble);
    this.content.left = isMe ? MARGINS.other : MARGINS.tip;
    this.content.right = isMe ? MARGINS.tip : MARGINS.other;
    if (color) this.content.textColor = color;
    if (size) this.content.size = size;
    // Copied because the data's array is readonly.
    this.content.textFlow = [...textFlow];
  }
}

export interface ChatEmojiItem extends ChatEmojiItemSkin {}
export class ChatEmojiItem extends ItemRenderer<{ emoji: string }> {
  protected override dataChanged(): void {
    this.emoji.source = this.data.emoji;
  }
}

/** Placeholder for a blocked player's message. */
export class ChatBlockItem extends ItemRenderer {}

export interface ChatReplyItem extends ChatReplyItemSkin {}
/** Quoted message. */
export class ChatReplyItem extends ItemRenderer<{ replyName: string; replyContent: string }> {
  protected override dataChanged(): void {
    const { replyName, replyContent } = this.data;
    this.labReplyName.text = replyName ? `${replyName}:` : '';
    UIUtils.setIncludeInLayoutVisible(this.labReplyName, !!replyName);
    // The quote may still hold the raw content of a message, so it is reduced to its plain words
    // here.
    this.labReply.text = answeredWords(replyContent);
  }
}
