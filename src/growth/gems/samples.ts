/*
 * Gives one sample argument list, built on call, with uid 0 when no gem exists.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const RUBY = 18_104;

export const samples: Samples = {
  FateGemInfoPanel: () => [RUBY, 401, GameModules.GemModel.getAllGem()[0]?.uid ?? 0],
};
