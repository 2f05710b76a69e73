/*
 * Announces a won chapter with its title and name, and hints at a next chapter if the config has
 * one; a tap on the background closes it.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

export interface RebornSimSettleChapterView extends RebornSimSettleChapterViewSkin {}
/** Rewards for the first victory in a chapter. */
export class RebornSimSettleChapterView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(chapter: number): void {
    const { RebornSimChapterConfig: chapters } = GameModules.Config;
    const row = chapters?.[chapter];
    if (!row) return;
    // Chapters are numbered in sequence, so the next one is looked up as chapter + 1; after the
    // last one the hint is hidden.
    this.nextLab.visible = !!chapters[chapter + 1];
    this.titleImg.source = row.titleIcon;
    this.chapterLab.text = GameModules.RebornSimModel.getChapterName(chapter);
  }
}
