import { MessageCenter } from '../../core/bus/MessageCenter';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';

const TITLE = 30020259;

export interface MainPanelBigMapView extends MainPanelBigMapViewSkin {}
/** The whole home ground. A tap sends the player there. */
export class MainPanelBigMapView extends BaseEuiView {
  protected override initUI(): void {
    this.bigMap.mask = this.mapMask;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = Util.ConvertLanguageToText(TITLE);
    MessageCenter.ins().dispatch('MAINPANEL_MAPVIEW_OPEN', this.bigMap);
  }

  protected override OnClose(): void {
    MessageCenter.ins().dispatch('MAINPANEL_MAPVIEW_CLOSE');
    this.bigMap.clear();
  }
}
