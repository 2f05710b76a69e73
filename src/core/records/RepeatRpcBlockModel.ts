import { BaseSystem } from '../modules/BaseSystem';

export enum RpcRecord {
  Done = 1,
  InFlight = 2,
}

/** Ids of requests that wait for a reply and must not be sent twice. `BaseSystem.askOnce` uses it automatically. */
export class RepeatRpcBlockModel extends BaseSystem {
  private readonly inFlight = new Set<number>();

  /** Whether a request with this id may be sent now. */
  checkRpc(id: number): boolean {
    return !this.inFlight.has(id);
  }

  setRpcRecord(id: number, state: RpcRecord): void {
    if (state === RpcRecord.InFlight) this.inFlight.add(id);
    else this.inFlight.delete(id);
  }
}
