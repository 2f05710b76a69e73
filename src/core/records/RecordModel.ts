import { frame } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { MessageDef } from '../bus/MessageDef';
import { BaseSystem } from '../modules/BaseSystem';
import { registry } from '../modules/registry';

/** Time measurement of one kind of activity. */
interface Stretch {
  /** Time in ms measured before the last pause. */
  counted: number;
  /** Start of the current measurement on the frame clock; null while the app is in the background. */
  since: number | null;
}

const lengthOf = ({ counted, since }: Stretch): number => counted + (since === null ? 0 : frame.now() - since);

/** Usage statistics: reports to the account server how long a player used a mode and which tutorial steps he finished. */
export class RecordModel extends BaseSystem {
  private readonly running = new Map<number, Stretch>();

  constructor() {
    super();
    MessageCenter.ins().addListener(MessageDef.APPLICATION_ON_PAUSE, this.pause, this);
  }

  /** Reports an event with up to two values. */
  sendRecord(kind: number, value1 = 0, value2 = 0, duration = 0): void {
    const report = { logType: kind, value: duration, keyType: 1 as const, values: [value1, value2] };
    void registry.get('HttpLogic')?.getInst().requestJson('record', report);
  }

  startRecord(kind: number): void {
    this.running.set(kind, { counted: 0, since: frame.now() });
  }

  /** Reports the duration in seconds. Does nothing for a kind that was not started. */
  endRecord(kind: number): void {
    const stretch = this.running.get(kind);
    if (!stretch) return;
    this.running.delete(kind);
    this.sendRecord(kind, 0, 0, Math.round(lengthOf(stretch) / 1000));
  }

  /** Stops measuring while the app is in the background. */
  private pause(): void {
    for (const stretch of this.running.values()) {
      stretch.counted = lengthOf(stretch);
      stretch.since = null;
    }
  }

  Resume(): void {
    for (const stretch of this.running.values()) stretch.since ??= frame.now();
  }
}
