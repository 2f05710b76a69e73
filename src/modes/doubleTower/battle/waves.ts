/*
 * Sends the rows of the chosen table one after another, grouped into batches. A row spawns its
 * soldiers in rounds, and when the batch has no further row, the next one waits until the field is
 * empty. `init` must run before `update`, which does nothing while no rows are loaded for the
 * current batch.
 */
import type { WaveRow } from '../tables';
import type { Battle } from './step';

/** Frames before the first soldier of a batch. */
const PAUSE = 60;

/** Creates the soldiers. Both sides get the same ones at the same time. */
export class Waves {
  private rows = new Map<number, Map<number, WaveRow>>();
  private batch = 1;
  private index = 1;
  private sent = 0;
  private countdown = PAUSE;

  constructor(private readonly battle: Battle) {}

  init(id: number): void {
    this.rows.clear();
    this.batch = this.index = 1;
    this.sent = 0;
    this.countdown = PAUSE;
    for (const row of Object.values(this.battle.tables.DoubleTowerSummonConfig?.[id] ?? {})) {
      if (!row) continue;
      const batch = this.rows.get(row.batchIndex) ?? new Map<number, WaveRow>();
      this.rows.set(row.batchIndex, batch.set(row.index, row));
    }
  }

  update(frames: number): void {
    const batch = this.rows.get(this.batch);
    if (!batch) return;
    const row = batch.get(this.index);
    if (!row) {
      if (!this.battle.entities.IsAllSoldierDie()) return;
      this.batch++;
      this.countdown = PAUSE;
      this.battle.rewards.SpawnEquipBallon();
      return;
    }
    if (this.countdown <= 0) {
      for (const route of row.routeList)
        for (const chariot of this.battle.entities.GetAllChariotEntity()) chariot.SpawnSoldier(row.npcList[0], route);
      this.sent++;
      // Spreads the rounds over the row's time: 120 frames for 4 soldiers leave 30 between them.
      // Each round sends one soldier per route and chariot.
      this.countdown = row.time / row.npcNum;
    }
    this.countdown -= frames;
    if (this.sent < row.npcNum) return;
    this.index++;
    this.sent = 0;
  }
}
