/*
 * Sample data for the log panel: three runs are put into the model, oldest first, because the
 * panel reverses them.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';
import { GameServer } from '../../../net/clock/GameServer';
import type { RunRecord } from '../run/rules';

const HOUR = 3_600_000;
/**
 * Dates are counted back from server time; `more` is spread last and so overrides the defaults.
 */
const run = (hours: number, more: Partial<RunRecord>): RunRecord => ({
  ...{ stage: 0, lifeCost: 3, score: 0, scoreChange: 0, logDate: GameServer.serverTimeMilli - hours * HOUR },
  ...more,
});

export const samples: Samples = {
  TeamFightLogPanel() {
    const log = [
      run(900, {}),
      run(30, { stage: 8, lifeCost: 1, score: 12_345, scoreChange: 120 }),
      run(2, { stage: 5, score: 12_323, scoreChange: -22 }),
    ];
    Object.assign(GameModules.TeamFightModel, { _logRecords: log });
    return [];
  },
};
