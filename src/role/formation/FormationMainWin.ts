import { System } from '../../core/ids';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { FormationEnchantView } from './FormationEnchantView';
import { FormationMainView } from './FormationMainView';

/** Main window of the wings. */
export class FormationMainWin extends SystemWindow {
  static override SYSTEM = System.Formation;

  protected override pages(): SystemPage[] {
    return [
      { page: FormationMainView },
      { page: FormationEnchantView, isShown: () => FormationEnchantView.openCheck(false) },
    ];
  }
}
