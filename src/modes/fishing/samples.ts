import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import type { KnownFish } from './rules';

const fish = { id: 5232, type: 2, quality: 6, multi: 12_000, attrs: [{ type: 2, value: 40, level: 1 }] };

/** Creates two caught fish that wait for a decision. */
function caught(): KnownFish[] {
  const { fishResult } = GameModules.FishingModel.fishInfo;
  fishResult.fishInfos = [1, 2].map((uid) => ({ ...fish, uid }));
  return fishResult.fishInfos;
}

export const samples: Samples = {
  FishMainPanel: { start: () => GameModules.FishingModel.sendEnterFishMap(1) },
  FishRewardPanel: () => [caught()[0].uid],
  FishItemRewardPanel() {
    GameModules.FishingModel.fishInfo.fishResult.items = [{ id: 69 }];
    return [() => {}];
  },
};
