import { BaseSystem } from '../../../core/modules/BaseSystem';

/** Questions that the player has disabled until the game is reloaded. */
export class WarnWinLoginRecord extends BaseSystem {
  private hints = new Map<string, boolean>();

  /** Whether a question must still be asked. */
  getWinHint(key: string | null | undefined): boolean {
    return key !== null && key !== undefined && (this.hints.get(key) ?? true);
  }

  setWinHint(key: string | null | undefined, flag: boolean): void {
    if (key !== null && key !== undefined) this.hints.set(key, flag);
  }

  clear(): void {
    this.hints.clear();
  }
}
