import { TimerManager } from '../../core/timers/TimerManager';
import { GameServer } from '../../net/clock/GameServer';
import { wearRow } from './tables';

/** What the server keeps of one fashion beside that it is owned. */
export interface FashionRecord {
  id: number;
  /** By kind of condition; 10 is the second at which it ends. */
  limitValues: Record<number, number>;
}

const EXPIRY = 10;

/** Everything that the player can put on for show, and how long. */
export class OwnedFashions {
  private readonly owned = new Set<number>();
  private readonly records = new Map<number, FashionRecord>();

  constructor(private readonly onExpiry: (ids: number[]) => void) {}

  replace(ids: readonly number[], records: readonly FashionRecord[]): void {
    this.owned.clear();
    this.records.clear();
    this.add(ids, records);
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

  /** 0 and −1 stand for nothing at all, which everybody has. */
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

  /** The second at which an owned fashion ends; 0 when it stays. */
  expiryOf(id: number): number {
    return this.has(id) ? (this.records.get(id)?.limitValues[EXPIRY] ?? 0) : 0;
  }

  /** Wakes up one second after the next one ends. It can be weeks away. */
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
