/*
 * Builds the drop-down list of presets and passes an unlocked choice on to the caller. The list is
 * returned so that the caller can hold on to it.
 */
import { GameConst } from '../../core/constants/GameConst';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import type { BaseView } from '../../core/view/BaseView';
import type { Button } from '../../engine';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupUnlockList2 } from '../../ui/popups/lists/PopupList';

/**
 * Plans are numbered from 0, so the third one is 2.
 */
const THIRD_PLAN = 2;
const THIRD_PLAN_SYSTEM = System.ThirdPreset;

/** Opens the list of presets. A locked one shows its unlock condition, if there is one. */
export function openPlanList(
  button: Button,
  host: BaseView,
  selected: number,
  choose: (plan: number) => void,
): PopupUnlockList2 {
  const { PresetModel: presets, UnlockSystem: unlock } = GameModules;
  const list = new PopupUnlockList2();
  // The flag isUnlock is true for a preset that is still locked.
  const entries = Array.from({ length: GameConst.PRESET_PLAN_MAX_COUNT }, (_, plan) => ({
    str: presets.GetPlanName(plan),
    width: 220,
    textSize: 22,
    isUnlock: !presets.IsPlanUnlock(plan),
  }));
  openDropDown(button, {
    list,
    host,
    entries,
    selected,
    choose(plan) {
      list.close();
      // This `choose` is the caller's callback, because a shorthand method does not bind its own
      // name. A locked second preset just closes the list, without a tip.
      if (presets.IsPlanUnlock(plan)) choose(plan);
      else if (plan === THIRD_PLAN) tip(unlock.getSystemUnlockTip(THIRD_PLAN_SYSTEM));
    },
  });
  return list;
}
