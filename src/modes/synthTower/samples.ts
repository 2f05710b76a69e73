/*
 * Supplies sample content for three panels. The main panel gets a whole run, started and ended
 * through the model, while the others only get their opening arguments.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const end = (): void => GameModules.SynthTowerModel.ExitGame();

/** A new run. */
function start(): void {
  const { SynthTowerModel: model } = GameModules;
  const extra = { sequenceId: 1, level: 0, state: 0, revive: 0, boardCache: '', hp: 5, swap: 0, seed: 7 };
  // Replaces only the extra part, so the play data must already exist.
  Object.assign(model.GetSynthTowerPlayData()!, { extra });
  model.StartGame();
}

export const samples: Samples = {
  SynthTowerMainPanel: { start, end },
  SynthTowerDefenderDetailPanel: () => [{ uid: 0, type: 1, lv: 2, x: 0, y: 0 }],
  SynthTowerSettlementPanel: () => [{ result: 0, gameId: 1, level: 0, score: 12, rank: 3 }, 12],
};
