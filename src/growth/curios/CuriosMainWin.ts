/*
 * Puts three pages into one window and leaves their handling to SystemWindow. A caller may name
 * the wanted page by index or by class, and further arguments are passed on with it.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type PageClass, type SystemPage, SystemWindow } from '../../ui/window/SystemWindow';
import { CuriosPavilionView } from './CuriosPavilionView';
import { CuriosTaoBaoView } from './CuriosTaoBaoView';
import { CuriosResonanceView } from './Resonance';
import { RESOURCE, TOKEN } from './rules';

const SOUNDS = 513;

/** Main window of the curios: collection, sets and market. */
export class CuriosMainWin extends SystemWindow {
  static override SYSTEM = System.Curios;

  protected override pages = (): SystemPage[] => [
    { page: CuriosPavilionView, red: 'MiBaoGe' },
    { page: CuriosResonanceView },
    { page: CuriosTaoBaoView, red: 'TaoBao', items: [RESOURCE, TOKEN] },
  ];

  protected override OnOpen(wanted?: number | PageClass, ...args: unknown[]): void {
    super.OnOpen(wanted, ...args);
    // Both the manager and its loading method are optional, so the window also opens where sound
    // is missing.
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
  }
}
