import { dispatch } from '../../core/bus/MessageCenter';
import { BaseEuiView } from '../../core/view/BaseEuiView';

export interface BigMapView extends MainPanelBigMapViewSkin {}
/** A whole ground. The small maps of its scene fill it, and a tap sends the player there. */
export abstract class BigMapView extends BaseEuiView {
  /** The events in the options of `SmallMaps`. */
  protected abstract readonly events: readonly [opened: string, closed: string];
  protected abstract title(): string;

  constructor() {
    super();
    this.skinName = 'MainPanelBigMapViewSkin';
  }

  protected override initUI(): void {
    this.bigMap.mask = this.mapMask;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = this.title();
    dispatch(this.events[0], this.bigMap);
  }

  protected override OnClose(): void {
    dispatch(this.events[1]);
    this.bigMap.clear();
  }
}
