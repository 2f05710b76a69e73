/*
 * Pages through help made of one picture and one text per page. The buttons and the dots both
 * change index and then call showPage, which redraws everything that depends on it. OnOpen stores
 * the help row and the page count before the first showPage, and subclasses can read the same row
 * later.
 */
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Image, Tween } from '../../../engine';
import type { HelpRow } from './SysHelpContent';

export interface SysHelpImageContent extends SysHelpImageContentSkin {}

/** Help with one picture and one text per page. */
export class SysHelpImageContent extends BaseEuiView {
  /** Current page, starting with 1. */
  protected index = 1;
  protected MaxPageIndex = 0;
  protected _helpConfig: HelpRow | null = null;
  protected callback: (() => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.lastBtn, () => this.turn(-1));
    this._AddClick(this.nextBtn, () => this.turn(1));
  }

  protected override OnOpen(help: HelpRow, callback: (() => void) | null = null): void {
    this._helpConfig = help;
    this.callback = callback;
    this.commonWin.Title = text(30020094); // 玩法说明
    // Fades in over 500 ms. The override option replaces a tween that is still running on this
    // window.
    Tween.get(this, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, 500);
    this.MaxPageIndex = help.pictureShow?.length ?? 0;
    this.index = 1;
    // Dots from an earlier opening must go first, because showPage matches dots to pages by their
    // position.
    this.pointGroup.removeChildren();
    for (let page = 1; page <= this.MaxPageIndex; page++) {
      const dot = new Image('ui_ls_bm_dot_1');
      dot.touchEnabled = true;
      this.pointGroup.addChild(dot);
      this.AddClick(dot, () => {
        // page is a new variable in each pass of the loop, so each dot keeps its own number.
        this.index = page;
        this.showPage();
      });
    }
    this.showPage();
  }

  protected override OnClose(): void {
    this.callback?.();
  }

  private turn(by: number): void {
    // Stays within the pages: on page 3 of 3, a step of 1 gives min(3, 4) = 3. With no pages, the
    // outer max still keeps index at 1.
    this.index = Math.max(1, Math.min(this.MaxPageIndex, this.index + by));
    this.showPage();
    this.toTop();
  }

  protected toTop(): void {
    this.scroller.viewport!.scrollV = 0;
  }

  private showPage(): void {
    const page = this._helpConfig?.pictureShow?.[this.index - 1];
    // Without a page the window keeps the content of its skin or of the last page shown.
    if (!page) return;
    this.lastBtn.visible = this.index > 1;
    this.nextBtn.visible = this.index < this.MaxPageIndex;
    this.picture.source = page.icon;
    this.contentLabel.textFlow = TextFlowUtils.generateTextFlow(text(page.desc));
    for (const [i, dot] of this.pointGroup.children.entries())
      (dot as Image).source = i === this.index - 1 ? 'ui_ls_bm_dot_2' : 'ui_ls_bm_dot_1';
  }
}
