import { ItemRenderer as Cell } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { TimerManager } from '../timers/TimerManager';

/** Base of every list cell. Its listeners and timers are removed when it leaves the stage. */
// biome-ignore lint/suspicious/noExplicitAny: a cell that does not name its records takes all
export class ItemRenderer<T = any> extends Cell<T> {
  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }
}
