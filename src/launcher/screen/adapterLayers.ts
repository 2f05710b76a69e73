import { Event, Group } from '../../engine';
import { ShowAllRootView } from './ShowAllRootView';

/** A layer that extends over the safe areas to the screen edges, for example for backgrounds. */
export class ScreenAdapterLayer extends Group {
  /** If a skin sets one of these members, only the sides with the value true are adjusted. Otherwise both are. */
  adapterTop: boolean | undefined = undefined;
  adapterBottom: boolean | undefined = undefined;
  protected readonly reverse: number = 1;

  protected override attached(): void {
    super.attached();
    this.stage!.addEventListener(Event.RESIZE, this.reach, this);
    this.reach();
  }

  protected override detached(): void {
    this.stage?.removeEventListener(Event.RESIZE, this.reach, this);
    super.detached();
  }

  /** The safe areas change when the phone is turned. */
  private reach(): void {
    const { stageTopSafe, stageBottomSafe } = ShowAllRootView.getInstance();
    const both = this.adapterTop === undefined && this.adapterBottom === undefined;
    if (both || this.adapterTop) this.top = -stageTopSafe * this.reverse;
    if (both || this.adapterBottom) this.bottom = -stageBottomSafe * this.reverse;
  }
}

/** A layer that keeps a distance from the edges of the game area, as large as the safe areas. */
export class ReverseScreenAdapterLayer extends ScreenAdapterLayer {
  protected override readonly reverse: number = -1;
}
