import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import type { CatchReply } from '../../../growth/petSouls/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../../ui/rows';
import { openWindow, windowOf } from '../../../ui/windows';
import { SoulState } from './rules';

const SOUL = 40;
/** Text id of the message after a soul has fled. */
export const FLED = 30036991; // 宠魂逃走了

/** Shows the result of a throw whose window the player has closed. */
export function showUnseen({ catchData, rewards }: CatchReply): void {
  if (catchData.state === SoulState.Caught) showCaught(rewards, catchData.id);
  if (catchData.state === SoulState.Fled) tip(FLED);
}

/** Shows a caught soul, or its replacement if the player already owns it. */
export function showCaught(rewards: readonly Stack[], petSoulId: number): void {
  const [first] = rewards;
  const isWorth = first && GameModules.Config.AssetsConfig?.[first.id]?.type !== SOUL;
  if (isWorth) GetRewardView.enqueue([null, rewards, petSoulId], windowOf('DungeonPetSoulConversionPanel') as never);
  else openWindow('DungeonPetSoulCatchResultView', GameModules.PetSoulModel.getPetSoulData(petSoulId));
}
