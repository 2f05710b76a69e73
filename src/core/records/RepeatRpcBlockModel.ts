import { BaseSystem } from '../modules/BaseSystem';

export enum RpcRecord {
  Done = 1,
  InFlight = 2,
}

/** Which requests are under way, for those that must not be sent twice. `BaseSystem.askOnce` keeps the marks by itself. */
export class RepeatRpcBlockModel extends BaseSystem {
  private readonly inFlight = new Set<number>();

  /** Whether a request may be sent. */
  checkRpc(id: number): boolean {
    return !this.inFlight.has(id);
  }

  setRpcRecord(id: number, state: RpcRecord): void {
    if (state === RpcRecord.InFlight) this.inFlight.add(id);
    else this.inFlight.delete(id);
  }

  /** What was under way is not answered any more. */
  override OnSocketClose(): void {
    this.inFlight.clear();
  }
}
