/*
 * Sets up the elf window with two pages, line-up and summons, giving for each its help text, red
 * dot and guide number. The items are listed for the summons only.
 */
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { ElfPickPanel } from './ElfPickPanel';
import { CALL } from './rules';
import { ElfSummonView } from './summon/ElfSummonView';

const [ABOUT_CALLS, ABOUT_LINEUP] = [100, 101];
const SOUNDS = 514;

/** Main window of the elves, with the summons. */
export class ElfMainView extends SystemWindow {
  static override SYSTEM = System.Elves;

  protected override initUI(): void {
    super.initUI();
    // Does nothing if the sound manager or this method of it is absent.
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: ElfPickPanel, help: ABOUT_LINEUP, red: 'ElfPick', guide: 5143 },
      { page: ElfSummonView, items: [Item.Jade, CALL], help: ABOUT_CALLS, red: 'ElfSummon', guide: 5144 },
    ];
  }
}
