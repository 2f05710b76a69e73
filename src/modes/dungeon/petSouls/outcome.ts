import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { openWindow, windowOf } from '../../../ui/windows';

const SOUL = 40;
/** What somebody reads whose soul has run away. */
export const FLED = 30036991;

/** A soul has come along: either as itself, or as what it is worth to somebody who has one. */
export function showCaught(rewards: readonly Stack[], petSoulId: number): void {
  const [first] = rewards;
  const isWorth = first && GameModules.Config.AssetsConfig?.[first.id]?.type !== SOUL;
  if (isWorth) GetRewardView.enqueue([null, rewards, petSoulId], windowOf('DungeonPetSoulConversionPanel') as never);
  else openWindow('DungeonPetSoulCatchResultView', GameModules.PetSoulModel.getPetSoulData(petSoulId));
}
