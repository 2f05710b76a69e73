import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TimerManager } from '../../core/timers/TimerManager';
import { LayerManager } from '../../core/view/LayerManager';
import type { DisplayObject } from '../../engine';
import { type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';

const MOST_ICONS = 10;
const LONGEST_HOLD = 3000;

const sum = (items: readonly Stack[], wanted: number): number =>
  items.reduce((all, { id, count }) => all + (id === wanted ? count : 0), 0);

const freezeCounts = (on: boolean): void =>
  MessageCenter.ins().dispatchImmediate(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, on);

/** Delays counters on the screen until the flying icons arrive, but only for a limited time. */
export function holdCounts(): void {
  if (TimerManager.ins().isExists(letCountsGo)) return;
  freezeCounts(true);
  TimerManager.ins().doTimer(LONGEST_HOLD, 1, letCountsGo);
}

export function letCountsGo(): void {
  TimerManager.ins().remove(letCountsGo);
  freezeCounts(false);
}

function land(): void {
  if (!FlyIconAnimHelper.recordFlyToBagRecord.size) letCountsGo();
}

/** Number of flying icons: 1 for up to 2 items, 2 from 3, 3 from 7, at most ten. */
export const iconCount = (amount: number): number => Math.min(MOST_ICONS, Math.floor(Math.log2(amount + 1)));

/** Animates icons from the player's figure to the item's counter on the main screen. */
function fly(item: number, amount: number): void {
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  const panel = registry.get('MainPanelHelper')?.getView() as
    | { getFlyIconTarget?(item: number): DisplayObject | undefined }
    | undefined;
  const target = panel?.getFlyIconTarget?.(item);
  const isCovered = LayerManager.UI_Popup.numChildren > 0 || !!GameModules.RaidMgr.mBattleRaid;
  if (!role || !target || amount <= 0 || isCovered) return;
  const request = { iconName: ResDataPath.GetImgByID(item), num: amount, stack: iconCount(amount) };
  FlyIconAnimHelper.onePosToOtherPos(role, target, request, null, land);
}

/** Animates coins for sold equipment. */
export function SaleEquipFlyCoin(items: readonly Stack[]): void {
  fly(Item.Gold, sum(items, Item.Gold));
  land();
}

/**
 * Shows rewards: experience flies to its bar. Items fly to the bag in silent mode; otherwise a window shows them. During automatic opening,
 * this window never covers another one, and windows do not pile up.
 */
export function showRewards({ items = [], ...rewards }: RewardInfo): void {
  fly(Item.Experience, sum(items, Item.Experience));
  showOthers({ ...rewards, items: items.filter(({ id }) => id !== Item.Experience) });
  land();
}

function showOthers(rewards: RewardInfo): void {
  // Do not show flying icons or windows during a fight.
  if (GameModules.RaidMgr.mBattleRaid) return;
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  const seen = rewardList(rewards).filter(({ id }) => (GameModules.Config.AssetsConfig?.[id]?.ifShow ?? 0) > 0);
  const isQuiet =
    automation.autoConfig.isSilentMode || (automation.isOpen && GameModules.ViewManager.currOpenNumByLayer() > 0);
  if (isQuiet && role) FlyIconAnimHelper.flyToBagAnim(seen, role, null, land);
  else registry.get('GetRewardView')?.Open(rewards);
}
