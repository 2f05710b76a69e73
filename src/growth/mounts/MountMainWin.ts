/*
 * Declares a window with two pages, one for the owned mounts and one for summoning.
 */
import { Item, System } from '../../core/ids';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { MountMainPanel } from './MountMainPanel';
import { MountSummonPanel } from './MountSummonPanel';
import { STONE, TOKEN } from './rules';

/** Main window of the mounts. */
export class MountMainWin extends SystemWindow {
  static override SYSTEM = System.Mounts;
  static override WAITS_FOR_PICTURES = true;

  protected override pages(): SystemPage[] {
    // Both pages list Jade. The second item is STONE, which resetting and smelting give back, or
    // TOKEN on the summoning page.
    return [
      { page: MountMainPanel, items: [Item.Jade, STONE], red: 'SwordMain' },
      { page: MountSummonPanel, items: [Item.Jade, TOKEN], red: 'SwordSummon', guide: 13 },
    ];
  }
}
