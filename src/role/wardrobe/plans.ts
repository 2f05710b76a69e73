/*
 * Lets the player switch between wardrobe presets and rename the current one. Both functions ask
 * FashionModel for the current preset and hand the change back through one of its send methods, so
 * no choice is stored here.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { BaseView } from '../../core/view/BaseView';
import type { Button } from '../../engine';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupList } from '../../ui/popups/lists/PopupList';
import { openWindow } from '../../ui/windows';

const LONGEST_NAME = 5;

/** Opens the list of wardrobe presets. */
export function choosePlan(button: Button, host: BaseView): void {
  const { FashionModel: looks } = GameModules;
  // Without a configured count, one plan with index 0 is listed.
  const count = GameModules.Config.FashionBaseConfig?.planCount ?? 1;
  openDropDown(button, {
    list: new PopupList(),
    host,
    up: true,
    entries: Array.from({ length: count }, (_, plan) => ({ str: looks.getSetName(plan), width: 164, textSize: 22 })),
    selected: looks.getCurSetId(),
    choose: (plan) => {
      // Choosing the current plan again sends nothing.
      if (plan !== looks.getCurSetId()) looks.sendFashionChangeSet(plan);
    },
  });
}

export function renamePlan(): void {
  const { FashionModel: looks } = GameModules;
  const rename = (name: string) => looks.sendSetRename(name);
  openWindow('PresetRenameView', looks.getCurSetId(), looks.getSetName(), LONGEST_NAME, rename);
}
