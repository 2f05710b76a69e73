import { GameModules } from '../../../core/modules/GameModules';
import { openWindow } from '../../windows';
import { WarnWin } from './WarnWin';

/**
 * Tells the player that the session has ended or that login failed. On top of everything; questions cannot replace it. Calls `next` however
 * it is closed.
 */
export class SessionNotice extends WarnWin {
  static override VIEW_LAYER_LEVEL = 9;
  private next: (() => void) | undefined;

  static tell(text: string, next?: () => void): void {
    GameModules.ViewManagerImpl?.HideLoading();
    openWindow(SessionNotice, text, next);
  }

  protected override OnOpen(text = '', next?: () => void): void {
    this.next = next;
    this.setWarnLabel(text, null, null, 'sure', { notClickMask: true });
  }

  /** Keep the first message: later ones are only consequences. */
  protected override OnResume(text = '', next?: () => void): void {
    if (!this.next) this.OnOpen(text, next);
  }

  protected override OnClose(): void {
    super.OnClose();
    this.next?.();
    this.next = undefined;
  }
}
