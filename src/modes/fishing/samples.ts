/*
 * Fills the fishing model with made-up data so that the fishing windows have something to show.
 * Entries that need data write it straight into the live `fishInfo` when they are called,
 * replacing what was there.
 */
import { GameModules } from '../../core/modules/GameModules';
import { beside, type Samples } from '../../core/view/samples';
import type { KnownFish } from './rules';

const fish = { id: 5232, type: 2, quality: 6, multi: 12_000, attrs: [{ type: 2, value: 40, level: 1 }] };

/** Creates two caught fish that wait for a decision. */
function caught(): KnownFish[] {
  const { fishResult } = GameModules.FishingModel.fishInfo;
  // Both copies share one `attrs` array, because the spread is shallow.
  fishResult.fishInfos = [1, 2].map((uid) => ({ ...fish, uid }));
  return fishResult.fishInfos;
}

const enter = (): void => GameModules.FishingModel.sendEnterFishMap(1);

/** Attributes of a rod, one for each quality. */
const attrsFrom = (first: number) =>
  Array.from({ length: 5 }, (_, i) => ({ type: 101 + ((first + i) % 5), value: 125 * (i + 1), level: i + 2 }));

export const samples: Samples = {
  FishMainPanel: { start: enter },
  FishMainPopupEmojiPanel: beside('FishMainPanel', 'emojiBtn', enter),
  FishRewardPanel: () => [caught()[0].uid],
  FishRodWashPanel() {
    // `attrsFrom(2)` starts at type 103 and wraps: 103, 104, 105, 101, 102.
    Object.assign(GameModules.FishingModel.fishInfo, { rodAttrs: attrsFrom(0), rodTempAttrs: attrsFrom(2) });
    return [];
  },
  FishItemRewardPanel() {
    GameModules.FishingModel.fishInfo.fishResult.items = [{ id: 69 }];
    return [() => {}];
  },
};
