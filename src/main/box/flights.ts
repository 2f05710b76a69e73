import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { TimerManager } from '../../core/timers/TimerManager';
import { LayerManager } from '../../core/view/LayerManager';
import type { DisplayObject } from '../../engine';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';

interface Stack {
  id: number;
  count: number;
}

const GOLD = 2;
const EXPERIENCE = 3;
const MOST_ICONS = 10;
const LONGEST_HOLD = 3000;

const sum = (items: readonly Stack[], wanted: number): number =>
  items.reduce((all, { id, count }) => all + (id === wanted ? count : 0), 0);

const freezeCounts = (on: boolean): void =>
  MessageCenter.ins().dispatchImmediate(MessageDef.MAIN_VIEW_ITEM_INFO_FREEZE, on);

/** From asking for a gain until it has flown to its place, the counts on the screen stay as they were; but never for long. */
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

/** The more, the more pictures: 1 for one or two, 2 from 3 on, 3 from 7 on, up to ten. */
export const iconCount = (amount: number): number => Math.min(MOST_ICONS, Math.floor(Math.log2(amount + 1)));

/** From the player's figure to the place on the main screen where the item is counted. */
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

/** What is sold becomes coins. */
export function SaleEquipFlyCoin(items: readonly Stack[]): void {
  fly(GOLD, sum(items, GOLD));
  land();
}

/** Experience flies to its bar, anything else to the bag; a player who opens by hand sees it in a window, if he likes. */
export function showRewards(items: readonly Stack[]): void {
  fly(EXPERIENCE, sum(items, EXPERIENCE));
  showOthers(items.filter(({ id }) => id !== EXPERIENCE));
  land();
}

function showOthers(others: Stack[]): void {
  // Over a fight nothing flies, and no window opens.
  if (!others.length || GameModules.RaidMgr.mBattleRaid) return;
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  const isQuiet = automation.isOpen || automation.autoConfig.isSilentMode;
  const seen = others.filter(({ id }) => (GameModules.Config.AssetsConfig?.[id]?.ifShow ?? 0) > 0);
  if (isQuiet && role) FlyIconAnimHelper.flyToBagAnim(seen, role, null, land);
  else registry.get('GetRewardView')?.Open({ items: others });
}
