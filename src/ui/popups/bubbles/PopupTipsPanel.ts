/*
 * Shows a name, a level and a description in a bubble, filled in before it is placed.
 */
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import type { DisplayObject } from '../../../engine';
import { BubbleView } from './BubbleView';

export interface PopupTipsPanel extends PopupTipsPanelSkin {}

/** Bubble with a name, a level and a description. */
export class PopupTipsPanel extends BubbleView {
  protected override OnOpen(name = '', level = '', description = '', node?: DisplayObject | null): void {
    this.nameLabel.text = name;
    this.levelLabel.text = level;
    // Only the description goes through `TextFlowUtils`; name and level are set as plain text.
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(description);
    this.placeAt(node);
  }
}
