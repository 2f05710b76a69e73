/*
 * Lets the user pick one reason and sends it as a report on the given player. `OnOpen` stores the
 * player and resets the choice, the boxes feed `choose`, and `report` reads the stored `reason`. A
 * negative `reason` means that nothing is chosen yet.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ToggleButton } from '../../engine';

const TITLE = 30031557; // 举报玩家
const PROMPT = 30031556; // 补充说明（选填）
const NO_REASON = 30031554; // 请选择举报原因
/**
 * Factor that keeps kind and reason apart in one number: kind 1 with the third box (index 2) is
 * sent as 10_000 * 1 + 2 = 10002.
 */
const KIND = 10_000;

export interface OtherPlayerReportPanel extends OtherPlayerReportPanelSkin {}
/** Dialog for reporting a player to the operator. */
export class OtherPlayerReportPanel extends BaseEuiView {
  private playerId = '';
  private kind = 1;
  private reason = -1;

  protected override initUI(): void {
    this.boxes.forEach((box, i) => {
      this._AddChange(box, () => this.choose(box.selected ? i : -1));
    });
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.sureBtn, this.report);
  }

  protected override OnOpen(playerId: string, kind = 1): void {
    Object.assign(this, { playerId, kind });
    this.commonWin.Title = text(TITLE);
    this.descInput.prompt = text(PROMPT);
    this.choose(-1);
  }

  /**
   * The position of a box among the children is the reason that is sent, so reordering the boxes
   * in the skin changes the reported number.
   */
  private get boxes(): ToggleButton[] {
    return this.reasonGroup.children as ToggleButton[];
  }

  private choose(reason: number): void {
    this.reason = reason;
    this.boxes.forEach((box, i) => {
      box.selected = i === reason;
    });
  }

  private report(): void {
    // Without a reason the dialog stays open. Otherwise closing is left to the callback handed to
    // `sendReport`.
    if (this.reason < 0) tip(NO_REASON);
    else GameModules.SettingModel?.sendReport(this.playerId, KIND * this.kind + this.reason, () => this.CloseSelf());
  }
}
