/*
 * Queues the reward window for relics, from either a reward reply or a plain list of items. Both
 * ways sort the entries with `byQuality` and pass them with the closing callback to
 * `GetRewardView.enqueue`, which is told to use this class. An empty list queues nothing.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { byQuality, type RewardInfo, rewardList, shownItems } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { windowOf } from '../../../ui/windows';

type Handler = (() => void) | null;
/** Items that are not listed here, because other windows show them. */
const HIDDEN = [1201, 1202];

export interface MineEventGetRewardPanel extends MineEventGetRewardPanelSkin {}
/** Reward window for relics. */
export class MineEventGetRewardPanel extends GetRewardView {
  static override Open(info: RewardInfo | null | undefined, closed: Handler = null): void {
    const entries = byQuality(rewardList(info));
    if (!entries.length) return;
    const Sword = windowOf('MountSwallowRewardView');
    // Swords get their own windows, queued ahead of the reward list. They are skipped if that
    // window isn't registered.
    for (const sword of info?.swords ?? []) if (Sword) GameModules.ViewManager.AddQueueOpen(Sword, sword, null);
    GetRewardView.enqueue([closed, entries], MineEventGetRewardPanel);
  }

  /**
   * Drops hidden ids and items without a row in `AssetsConfig` before `shownItems` gets the list.
   */
  static override OpenWithItems(items: readonly Stack[], closed: Handler = null, merge = true): void {
    const entries = byQuality(
      shownItems(
        items.filter(({ id }) => !HIDDEN.includes(id) && GameModules.Config.AssetsConfig?.[id]),
        merge,
      ),
    );
    if (entries.length) GetRewardView.enqueue([closed, entries], MineEventGetRewardPanel);
  }
}
