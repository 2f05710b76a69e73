/*
 * Provides opening parameters for showing each window of the event on its own.
 */
import { GameModules } from '../../core/modules/GameModules';
import { during, type Samples } from '../../core/view/samples';

const EVENT = 4001;
const SUITS = [28301, 28302];

export const samples: Samples = {
  FashionDrawMainView: during(EVENT),
  FashionDrawWishPanel: during(EVENT, () => [101]),
  FashionDrawShop: during(EVENT),
  FashionDrawRewardShow: () => [GameModules.Config.Activity40Config![EVENT]![101]],
  FashionDrawSkillDetail: () => SUITS,
  FashionDrawSkillUpDetail: () => SUITS,
  // Three cards of pool 101; the index 1 marks the second suit as already owned, so its exchange
  // is shown too.
  FashionDrawSummonPanel: () => [[...SUITS, 801].map((id) => ({ id, count: 1 })), [1], 101],
};
