/*
 * Lists the pages of the bloodline window as data for `SystemWindow`: details, refining, and
 * merging with swapping. Only the refining page names items and a help entry, and the last page
 * has no red point.
 */
import { Item, System } from '../../core/ids';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { BloodlineComposeAndSwapPanel } from './BloodlineComposeAndSwapPanel';
import { BloodlineDetailPanel } from './BloodlineDetailPanel';
import { BloodlineRefiningPanel } from './BloodlineRefiningPanel';
import { ESSENCE } from './rules';

/** Main window of the bloodlines. */
export class BloodlineMainWin extends SystemWindow {
  static override SYSTEM = System.Bloodlines;

  protected override pages(): SystemPage[] {
    return [
      { page: BloodlineDetailPanel, red: 'BloodlineHandBook' },
      { page: BloodlineRefiningPanel, items: [Item.Gold, Item.Jade, ESSENCE], help: 35, red: 'ValhallaRefining' },
      { page: BloodlineComposeAndSwapPanel },
    ];
  }
}
