import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

/** Row of the help table. */
export interface HelpRow {
  name: number;
  text: number;
  /** Pages with pictures instead of a single text. */
  pictureShow?: { icon: string; desc: number }[];
  /** Jump id of the system that is explained. */
  jumpId?: number;
}

export interface SysHelpContent extends SysHelpContentSkin {}

/** Help page with a title and a text. */
export class SysHelpContent extends BaseEuiView {
  private callback: (() => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(help: HelpRow, callback: (() => void) | null = null): void {
    this.callback = callback;
    this.commonWin.Title = text(help.name) || text(30020094); // 玩法说明
    this.contentLabel.textFlow = TextFlowUtils.generateTextFlow(text(help.text));
  }

  protected override OnClose(): void {
    this.callback?.();
  }
}
