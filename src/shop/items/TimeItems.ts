import { GameModules } from '../../core/modules/GameModules';
import { GameServer } from '../../net/clock/GameServer';
import type { RefreshRow } from './rows';

interface TimeRecord {
  /** Number regenerated since the last update by the server. */
  count: number;
  /** Start of the current regeneration in ms; 0 if the maximum is reached. */
  time: number;
}

interface Recovery {
  recoverTime: number;
  maxCount: number;
}

const CURIO_HASTE = 130616;
const [MORE, FASTER] = [20, 21];
const RATE = 10_000;

/** Items whose regeneration time or maximum depends on the player. */
const RULES: Record<number, (row: RefreshRow) => Partial<Recovery>> = {
  24: ({ time }) => {
    const rate = GameModules.CuriosModel?.getPrivilegeAttrValue(CURIO_HASTE) ?? 0;
    return { recoverTime: Math.floor((1000 * time * (RATE - rate)) / RATE) / 1000 };
  },
  55: () => ({ maxCount: GameModules.MineModel?.getMaxEnergy() }),
  65: ({ time, countMax }) => {
    const extra: Record<number, number> = GameModules.FishingModel?.getFishSpecialAddAttr() ?? {};
    return {
      maxCount: Math.floor((countMax * (RATE + (extra[MORE] ?? 0))) / RATE),
      recoverTime: Math.floor((time * RATE) / (RATE + (extra[FASTER] ?? 0))),
    };
  },
};

export function recoveryOf(row: RefreshRow): Recovery {
  const { recoverTime = row.time, maxCount = row.countMax } = RULES[row.id]?.(row) ?? {};
  return { recoverTime, maxCount };
}

/** Calculates the number of regenerating items between two updates by the server. */
export class TimeItems {
  private records = new Map<number, TimeRecord>();

  /** Replaces the start times of regenerating items. Missing ones have stopped. */
  replace(times: Record<string, number>): void {
    this.records.clear();
    this.update(times);
  }

  update(times: Record<string, number>): void {
    for (const [id, time] of Object.entries(times)) this.records.set(Number(id), { count: 0, time });
  }

  restored(id: number): number {
    return this.records.get(id)?.count ?? 0;
  }

  nextRestoreTime(id: number): number {
    const record = this.records.get(id);
    const row = GameModules.Config.AssetsRefreshConfig?.[id];
    return record?.time && row ? record.time + recoveryOf(row).recoverTime * 1000 : 0;
  }

  /** Regenerates what is due, also after a long pause of the page. Returns the changed items. */
  tick(countOf: (id: number) => number): number[] {
    const now = GameServer.serverTimeMilli;
    return [...this.records].flatMap(([id, record]) => {
      const row = GameModules.Config.AssetsRefreshConfig?.[id];
      if (!record.time || !row) return [];
      const { recoverTime, maxCount } = recoveryOf(row);
      const due = Math.ceil((now - record.time) / (recoverTime * 1000)) - 1;
      if (due <= 0) return [];
      record.time += due * recoverTime * 1000;
      const missing = maxCount - countOf(id);
      if (missing <= 0) return [];
      record.count += Math.min(due, missing);
      if (due >= missing) record.time = 0;
      return [id];
    });
  }
}
