import { Group } from '../../engine';
import { ShowAllRootView } from './ShowAllRootView';

/** Reaches out over the safe areas to the screen's edges, as backgrounds do. */
export class ScreenAdapterLayer extends Group {
  /** When a skin says something of either, only the sides that it sets to true are moved. */
  adapterTop: boolean | undefined = undefined;
  adapterBottom: boolean | undefined = undefined;
  protected readonly reverse: number = 1;

  protected override attached(): void {
    super.attached();
    const { stageTopSafe, stageBottomSafe } = ShowAllRootView.getInstance();
    const both = this.adapterTop === undefined && this.adapterBottom === undefined;
    if (both || this.adapterTop) this.top = -stageTopSafe * this.reverse;
    if (both || this.adapterBottom) this.bottom = -stageBottomSafe * this.reverse;
  }
}

/** Keeps a further safe distance inside the playing area. */
export class ReverseScreenAdapterLayer extends ScreenAdapterLayer {
  protected override readonly reverse: number = -1;
}
