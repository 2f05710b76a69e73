import { Item, System } from '../../core/ids';
import { registry } from '../../core/modules/registry';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { MountMainPanel } from './MountMainPanel';
import { MountSummonPanel } from './MountSummonPanel';
import { STONE, TOKEN } from './rules';

function keepWindows(hold: boolean): void {
  const screen = registry.get('MainPanelHelper');
  if (screen) screen.holdViews = hold;
}

/** Main window of the mounts. */
export class MountMainWin extends SystemWindow {
  static override SYSTEM = System.Mounts;

  /** Stays open after a lost connection, since all data is sent again. */
  protected override OnOpen(...args: Parameters<SystemWindow['OnOpen']>): void {
    super.OnOpen(...args);
    keepWindows(true);
  }

  protected override OnClose(): void {
    super.OnClose();
    keepWindows(false);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: MountMainPanel, items: [Item.Jade, STONE], red: 'SwordMain' },
      { page: MountSummonPanel, items: [Item.Jade, TOKEN], red: 'SwordSummon', guide: 13 },
    ];
  }
}
