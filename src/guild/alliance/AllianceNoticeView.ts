/*
 * Shows the notice text passed at opening in a titled popup, which AllianceOtherGuildInfo opens
 * with a tap on its shortened notice area.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';

const TITLE = 30030815; // 仙盟公告

export interface AllianceNoticeView extends AllianceNoticeViewSkin {}
/** Shows a guild's notice. */
export class AllianceNoticeView extends BaseEuiView {
  static override NEEDS_GUILD = true;
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
  }

  protected override OnOpen(notice?: string): void {
    // Opened without an argument, the window shows an empty label.
    this.noticeLab.text = notice ?? '';
  }
}
