import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { LayerManager } from '../../core/view/LayerManager';
import type { DisplayObject } from '../../engine';
import { tables } from '../../ui/neighbours';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';

interface Stack {
  id: number;
  count: number;
}

const GOLD = 2;
const EXPERIENCE = 3;
const MOST_ICONS = 10;

const sum = (items: readonly Stack[], wanted: number): number =>
  items.reduce((all, { id, count }) => all + (id === wanted ? count : 0), 0);

/** The more, the more pictures: 1 for one or two, 2 from 3 on, 3 from 7 on, up to ten. */
export const iconCount = (amount: number): number => Math.min(MOST_ICONS, Math.floor(Math.log2(amount + 1)));

/** From the player's figure to the place on the main screen where the item is counted. */
function fly(item: number, amount: number): void {
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  const panel = registry.get('MainPanelHelper')?.getView() as
    | { getFlyIconTarget?(item: number): DisplayObject | undefined }
    | undefined;
  const target = panel?.getFlyIconTarget?.(item);
  if (!role || !target || amount <= 0 || LayerManager.UI_Popup.numChildren) return;
  const request = { iconName: ResDataPath.GetImgByID(item), num: amount, stack: iconCount(amount) };
  FlyIconAnimHelper.onePosToOtherPos(role, target, request);
}

/** What is sold becomes coins. */
export const SaleEquipFlyCoin = (items: readonly Stack[]): void => fly(GOLD, sum(items, GOLD));

/** Experience flies to its bar, anything else to the bag; a player who opens by hand sees it in a window, if he likes. */
export function showRewards(items: readonly Stack[]): void {
  fly(EXPERIENCE, sum(items, EXPERIENCE));
  const others = items.filter(({ id }) => id !== EXPERIENCE);
  const role = GameModules.RaidMgr.mMapRaid?.getMainRole();
  if (!others.length) return;
  const isQuiet = automation.isOpen || automation.autoConfig.isSilentMode;
  const seen = others.filter(({ id }) => (tables().AssetsConfig?.[id]?.ifShow ?? 0) > 0);
  if (isQuiet && role) FlyIconAnimHelper.flyToBagAnim(seen, role);
  else registry.get('GetRewardView')?.Open({ items: others });
}
