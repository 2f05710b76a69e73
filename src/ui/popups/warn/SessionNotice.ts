import { GameModules } from '../../../core/modules/GameModules';
import { openWindow } from '../../windows';
import { WarnWin } from './WarnWin';

/**
 * Says that the session is over, or that there is no way into it. It lies above everything, no question takes its place, and
 * what follows does so however it is put away.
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

  /** The first one has the reason; what comes after it are its consequences. */
  protected override OnResume(text = '', next?: () => void): void {
    if (!this.next) this.OnOpen(text, next);
  }

  protected override OnClose(): void {
    super.OnClose();
    this.next?.();
    this.next = undefined;
  }
}
