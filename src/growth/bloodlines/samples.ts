/*
 * Arguments for opening views, keyed by view name. They are functions, so the bloodline list is
 * read on each call; entries that read a uid need a non-empty list.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

const first = () => GameModules.BloodlineModel.getBloodlineList()[0];
const QILIN = 28_075;

export const samples: Samples = {
  BloodlineHandBookDetailView: () => [QILIN],
  BloodlineObtainPanel: () => [{ ...first(), id: QILIN }],
  BloodlineSpecialRefiningPanel: () => [first().uid],
  BloodlineStarScorePanel: () => [first().uid],
  BloodlineWishPanel: () => [7],
  ChatBloodDetailPanel: () => [first()],
  OtherPlayerBloodlineDetailPanel: () => [first()],
};
