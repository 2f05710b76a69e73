import { BaseSystem } from '../modules/BaseSystem';

export enum RpcRecord {
  Done = 1,
  InFlight = 2,
}

/** Id of a request. If its rows are independent, also the fields of one row. */
export type RequestKey = number | string;

/** Requests that wait for a reply and must not be sent twice. `askOnce` and `askPerRow` use it automatically. */
export class RepeatRpcBlockModel extends BaseSystem {
  private readonly inFlight = new Set<RequestKey>();

  /** Whether a request may be sent now. */
  checkRpc(key: RequestKey): boolean {
    return !this.inFlight.has(key);
  }

  setRpcRecord(key: RequestKey, state: RpcRecord): void {
    if (state === RpcRecord.InFlight) this.inFlight.add(key);
    else this.inFlight.delete(key);
  }
}
