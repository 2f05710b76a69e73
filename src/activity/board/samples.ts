/*
 * Supplies sample opening arguments for the windows of the board event.
 */
import { during, type Samples } from '../../core/view/samples';
import { Fate, House } from './rows';

const EVENT = 2101;

export const samples: Samples = {
  MonopolyMainView: during(EVENT),
  MonopolyShopView: during(EVENT),
  MonopolyRewardView: during(EVENT),
  MonopolyFateView: during(EVENT, () => [EVENT, Fate.Luck]),
  // The window is opened with a callback, so the sample passes one that does nothing.
  MonopolySpecialDiceView: () => [() => {}],
  MonopolyTipsView: () => [House.Tea],
};
