/*
 * Supplies example arguments for two alchemy views, as functions, so that the formula table is
 * read only when called.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const [FIRST, PILL] = [120_141, 4_010_104];

export const samples: Samples = {
  AlchemyGetRewardView: () => [[{ id: PILL, count: 3 }], true, false, { success: 3, fail: 2, stop: 1 }],
  AlchemyWishPanel: () => [GameModules.Config.AlchemyFormulaConfig![FIRST]!, () => {}],
};
