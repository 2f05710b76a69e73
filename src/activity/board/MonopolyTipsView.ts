/*
 * Fills a bubble with the icon and text of a building, and places it at the given anchor.
 */
import { GameModules } from '../../core/modules/GameModules';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import type { DisplayObject } from '../../engine';
import { BubbleView } from '../../ui/popups/bubbles/BubbleView';
import { House } from './rows';

export interface MonopolyTipsView extends MonopolyTipsViewSkin {}
/** Description of a building. */
export class MonopolyTipsView extends BubbleView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override OnOpen(house: number = House.Fortune, anchor?: DisplayObject | null): void {
    const row = GameModules.Config.Activity21BaseConfig?.buildText?.[house];
    // An unknown building leaves the previous icon and text in place, but the bubble is still
    // positioned.
    if (row) {
      this.iconImg.source = row.icon;
      this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(row.desc));
    }
    this.placeAt(anchor);
  }
}
