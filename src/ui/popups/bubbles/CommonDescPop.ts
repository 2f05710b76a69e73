/*
 * Provides two description bubbles that open next to a control. `CommonDescPop` has an optional
 * title and builds its texts with `TextFlowUtils`; `CommonDescPop2` shows a plain text or finished
 * runs. Both are opened through their static `show` and fill in their content before calling
 * `placeAt`, because the position depends on the final size of the panel.
 */
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { Util } from '../../../core/util/Util';
import type { DisplayObject, TextRun } from '../../../engine';
import { openWindow } from '../../windows';
import { BubbleView } from './BubbleView';

const WHITE = 0xffffff;

export interface DescOptions {
  titleText?: string;
  titleTextSize?: number;
  titleTextColor?: number;
  descText?: string;
  descTextSize?: number;
  descTextColor?: number;
  maxWidth?: number;
  minHeight?: number;
  /** The control that the bubble explains. */
  bindNode?: DisplayObject | null;
}

export interface CommonDescPop extends CommonDescPopSkin {}

/** Bubble with a description and an optional title. */
export class CommonDescPop extends BubbleView {
  static show(options: DescOptions, below = false): void {
    openWindow(CommonDescPop, options, below);
  }

  protected override OnOpen(options: DescOptions, below = false): void {
    const { titleLabel, descLabel, line, panel } = this;
    const { titleText, maxWidth = 0, minHeight = 0 } = options;
    Util.setIncludeInLayoutVisible(this.titleGroup, !!titleText);
    Util.setIncludeInLayoutVisible(line, !!titleText);
    // Only a missing value selects the default here, so a colour of 0 stays black.
    titleLabel.size = options.titleTextSize ?? 24;
    titleLabel.textColor = options.titleTextColor ?? WHITE;
    titleLabel.textFlow = TextFlowUtils.generateTextFlow(titleText);
    descLabel.size = options.descTextSize ?? 20;
    descLabel.textColor = options.descTextColor ?? WHITE;
    descLabel.textFlow = TextFlowUtils.generateTextFlow(options.descText);
    if (maxWidth > 0) {
      descLabel.maxWidth = maxWidth;
      line.width = maxWidth - 30;
    }
    if (minHeight > 0) panel.minHeight = minHeight;
    // Must stay last: `placeAt` lays out the panel and uses its width to keep it on the screen.
    this.placeAt(options.bindNode, below);
  }
}

export interface CommonDescPop2 extends CommonDescPop2Skin {}

/** Bubble with a plain text or prepared text runs. */
export class CommonDescPop2 extends BubbleView {
  static show(options: DescOptions & { textFlow?: readonly TextRun[] }): void {
    openWindow(CommonDescPop2, options);
  }

  /**
   * Reads only size, colour, text and control; title, width and height options have no effect
   * here.
   */
  protected override OnOpen(options: DescOptions & { textFlow?: readonly TextRun[] }): void {
    // Unlike in `CommonDescPop`, 0 also selects the default for size and colour.
    this.descLabel.size = options.descTextSize || 20;
    this.descLabel.textColor = options.descTextColor || WHITE;
    // Prepared runs take precedence over `descText`.
    if (options.textFlow) this.descLabel.textFlow = options.textFlow;
    else this.descLabel.text = options.descText ?? '';
    this.placeAt(options.bindNode);
  }
}
