/*
 * Joins the upgrade page and the enchantment page in one system window and requests its sound
 * effects during setup.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { FormationEnchantView } from './FormationEnchantView';
import { FormationMainView } from './FormationMainView';

const SOUNDS = 501;

/** Main window of the wings. */
export class FormationMainWin extends SystemWindow {
  static override SYSTEM = System.Formation;
  static override WAITS_FOR_PICTURES = true;

  protected override initUI(): void {
    super.initUI();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
  }

  protected override pages(): SystemPage[] {
    // The enchantment page appears only if its system is unlocked; passing false turns off the
    // tip, as this is a mere query.
    return [
      { page: FormationMainView, red: 'FormationGradeView' },
      { page: FormationEnchantView, red: 'FormationEnchantView', isShown: () => FormationEnchantView.openCheck(false) },
    ];
  }
}
