/*
 * Shows whether the beginners' fast opening still applies and leads to the month card. Opening the
 * window and each change of the player run refresh, which picks one of two fixed looks and sets
 * all parts from it, so the window can switch while it is open.
 */
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { opens } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';

const WITH_CARD = 30033986; // 激活月卡，随时快速开箱
/** The offer while it lasts, and afterwards: its text, the text's colour, and a mark. */
const ACTIVE = { text: 30033983, color: 4473924, mark: 'common_bm_shengxiaozhong' }; // 10级前免费快速开箱：不必走近，直接出手！
const EXPIRED = { text: 30033988, color: 12364938, mark: 'common_bm_shixiao' }; // 新手快速开箱已结束

export interface OpenBoxFastModelPanel extends OpenBoxFastModelPanelSkin {}
/** Offers faster opening: free for beginners, for others with the month card. */
export class OpenBoxFastModelPanel extends BaseEuiView {
  protected override OnOpen(): void {
    this._AddClick(this.btnConfiem, () => this.CloseSelf());
    this._AddClick(this.gotoMonthCard, () => openWindow('SuperGiftMainView'));
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private refresh(): void {
    // An unregistered BoxLayerModel counts as an expired offer.
    const isActive = !!registry.get('BoxLayerModel')?.CanNewbieFastOpen();
    const { text: remaining, color, mark } = isActive ? ACTIVE : EXPIRED;
    // The confirm button and the month card hint exclude each other: the first belongs to the
    // running offer, the second to the expired one.
    Util.setIncludeInLayoutVisible(this.btnConfiem, isActive);
    Util.setIncludeInLayoutVisible(this.tipLab1, !isActive);
    this.tipLab1.text = text(WITH_CARD);
    this.tipLab0.text = text(remaining);
    this.tipLab0.textColor = color;
    this.tipImg.source = mark;
    // Independent of the offer: the button shows whenever its window can be opened.
    Util.setIncludeInLayoutVisible(this.gotoMonthCard, opens('SuperGiftMainView'));
  }
}
