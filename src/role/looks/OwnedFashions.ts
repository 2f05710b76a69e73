import { TimerManager } from '../../core/timers/TimerManager';
import { GameServer } from '../../net/clock/GameServer';
import { wearRow } from './tables';

/** Additional data of an owned fashion. */
export interface FashionRecord {
  id: number;
  /** By type of condition. 10 is the end of its validity in seconds. */
  limitValues: Record<number, number>;
}

const EXPIRY = 10;

/** Fashion owned by the player, with its validity. */
export class OwnedFashions {
  private readonly owned = new Set<number>();
  private readonly records = new Map<number, FashionRecord>();

  constructor(private readonly onExpiry: (ids: number[]) => void) {}

  replace(ids: readonly number[], records: readonly FashionRecord[]): void {
    this.owned.clear();
    this.records.clear();
    this.add(ids, records);
    // Fashion that ended while the player was away.
    const ended = this.expired();
    if (ended.length) this.onExpiry(ended);
  }

  add(ids: readonly number[], records: readonly FashionRecord[] = []): void {
    for (const id of ids) this.owned.add(id);
    for (const record of records) {
      this.owned.add(record.id);
      this.records.set(record.id, record);
    }
    this.watchExpiry();
  }

  remove(ids: readonly number[]): void {
    for (const id of ids) {
      this.owned.delete(id);
      this.records.delete(id);
    }
    this.watchExpiry();
  }

  /** 0 and −1 mean "nothing", which everyone has. */
  has(id: number): boolean {
    if (id === 0 || id === -1) return true;
    if (!this.owned.has(id)) return false;
    const { condition = {} } = wearRow(id) ?? {};
    if (!Object.keys(condition).length) return true;
    const record = this.records.get(id);
    return !!record && !(GameServer.serverTime > (record.limitValues[EXPIRY] ?? Number.POSITIVE_INFINITY));
  }

  get ids(): number[] {
    return [...this.owned].filter((id) => this.has(id));
  }

  /** End of validity in seconds; 0 if permanent. */
  expiryOf(id: number): number {
    return this.has(id) ? (this.records.get(id)?.limitValues[EXPIRY] ?? 0) : 0;
  }

  /** Schedules a check one second after the next expiry, which can be weeks away. */
  private watchExpiry(): void {
    TimerManager.ins().removeAll(this);
    const now = GameServer.serverTime;
    const limits = [...this.records.keys()].map((id) => this.expiryOf(id)).filter((limit) => limit > now);
    if (!limits.length) return;
    const wait = 1000 * (Math.min(...limits) - now) + 1000;
    TimerManager.ins().doTimer(wait, 1, () => this.onExpiry(this.expired()), this);
  }

  private expired(): number[] {
    const now = GameServer.serverTime;
    const isOver = ({ limitValues }: FashionRecord): boolean => (limitValues[EXPIRY] ?? now) < now;
    return [...this.records.values()].filter(isOver).map(({ id }) => id);
  }
}
