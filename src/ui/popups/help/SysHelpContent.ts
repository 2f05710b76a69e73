import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

/** What explains a system of the game. */
export interface HelpRow {
  name: number;
  text: number;
  /** A picture book instead of a text. */
  pictureShow?: { icon: string; desc: number }[];
  /** The system that the book can lead to. */
  jumpId?: number;
}

export interface SysHelpContent extends SysHelpContentSkin {}

/** A page of text with a title. */
export class SysHelpContent extends BaseEuiView {
  private callback: (() => void) | null = null;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(help: HelpRow, callback: (() => void) | null = null): void {
    this.callback = callback;
    this.commonWin.Title = Util.ConvertLanguageToText(help.name) || Util.ConvertLanguageToText(30020094);
    this.contentLabel.textFlow = TextFlowUtils.generateTextFlow(Util.strformatByLangId(help.text));
  }

  protected override OnClose(): void {
    this.callback?.();
  }
}
