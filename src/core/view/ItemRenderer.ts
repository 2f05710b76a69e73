import { ItemRenderer as Cell } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { TimerManager } from '../timers/TimerManager';

/** The base of every list cell. What it listens to and what it times ends when it leaves the stage. */
export class ItemRenderer extends Cell {
  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }
}
