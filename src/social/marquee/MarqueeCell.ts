/*
 * Draws one chat message as a strip that scrolls across the screen. Love messages keep their own
 * text and get their own background; others are recoloured and end with the link of their notice.
 * Tapped links go to the chat model.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Component, TextEvent, type TextRun } from '../../engine';
import type { ChatData } from '../chat';
import { noticeLink } from '../chat/notices';
import { isLoveMessage } from './kinds';

const [LINK_COLOR, GOLD] = [0x1bf551, 0xffdf8a];
const [NEWS, LOVE] = ['dfwdh_bm_pmd', 'common_bm_pmd2'];

/** Colours for paper are too dark here, so replace them. */
const onSilk = ({ text, style }: TextRun): TextRun =>
  style?.textColor !== undefined && !style.stroke ? { text, style: { ...style, textColor: GOLD } } : { text, style };

export interface MarqueeCell extends MarqueeCellSkin {}
/** Message that scrolls across the screen. */
export class MarqueeCell extends Component {
  data!: ChatData;

  constructor() {
    super();
    this.touchEnabled = false;
    this.descTxt.addEventListener(TextEvent.LINK, ({ data: link }: TextEvent) => GameModules.ChatModel.chatLink(link));
  }

  setData(line: ChatData): void {
    this.data = line;
    const isLove = isLoveMessage(line);
    const { bm } = GameModules.Config.MessageConfig?.[line.sysId] ?? {};
    // A message without a row, or with an empty `bm`, gets NEWS.
    this.descBg.source = isLove ? LOVE : bm || NEWS;
    // Must be set before `validateNow`, like the text, so that the measured width is that of the
    // finished strip.
    this.descTxt.stroke = isLove ? 0 : 2;
    this.descTxt.textFlow = isLove
      ? line.textFlow
      : [...line.textFlow.map(onSilk), ...noticeLink(line.sysId, LINK_COLOR)];
    // The width determines the duration.
    this.validateNow();
  }
}
