import { BaseSystem } from '../modules/BaseSystem';
import { PendingRequests, type RequestKey } from './PendingRequests';

export enum RpcRecord {
  Done = 1,
  InFlight = 2,
}

/** Requests that wait for a reply and must not be sent twice. `askOnce` and `askPerRow` use it automatically. */
export class RepeatRpcBlockModel extends BaseSystem {
  readonly pending = new PendingRequests();

  /** Whether a request may be sent now. */
  checkRpc(key: RequestKey): boolean {
    return !this.pending.has(key);
  }

  setRpcRecord(key: RequestKey, state: RpcRecord): void {
    if (state === RpcRecord.InFlight) this.pending.add(key);
    else this.pending.drop(key);
  }
}
