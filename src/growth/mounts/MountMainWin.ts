import { System } from '../../core/ids';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { MountMainPanel } from './MountMainPanel';
import { MountSummonPanel } from './MountSummonPanel';
import { STONE, TOKEN } from './rules';

const JADE = 1;

/** What the player flies on. */
export class MountMainWin extends SystemWindow {
  static override SYSTEM = System.Mounts;

  protected override pages(): SystemPage[] {
    return [
      { page: MountMainPanel, items: [JADE, STONE], red: 'SwordMain' },
      { page: MountSummonPanel, items: [JADE, TOKEN], red: 'SwordSummon', guide: 13 },
    ];
  }
}
