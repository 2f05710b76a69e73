/*
 * Builds a window with two tabs, merging as type 1 and changing the shape as type 2, and gives
 * each tab the ids of the items that belong to it. The material id of the first tab comes from the
 * base configuration and becomes 0 when that table or field is undefined.
 */
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { type SystemPage, SystemWindow } from '../../../ui/window/SystemWindow';
import { BOARDS } from '../boards/rules';
import { ValhallaFormationComposePanel } from './ValhallaFormationComposePanel';
import { ValhallaFormationTransformPanel } from './ValhallaFormationTransformPanel';

const INK = 230;

/** Merging links, and changing their shape. */
export class ValhallaFormationComposeMainView extends SystemWindow {
  static override SYSTEM = BOARDS;

  protected pages(): SystemPage[] {
    const { extraLevelItem = 0 } = GameModules.Config.ValhallaFormationBaseConfig ?? {};
    return [
      { page: ValhallaFormationComposePanel, type: 1, items: [extraLevelItem] },
      { page: ValhallaFormationTransformPanel, type: 2, items: [Item.Jade, INK] },
    ];
  }
}
