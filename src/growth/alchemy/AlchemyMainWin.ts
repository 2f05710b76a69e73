import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';

const JADE = 1;
const HELP = 82;

/** The room with the cauldron. */
export class AlchemyMainWin extends SystemWindow {
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Alchemy, showTip !== false);
  }

  protected override pages(): SystemPage[] {
    return [{ page: AlchemyFormulaSelectPanel, items: [JADE], help: HELP }];
  }
}
