import { BaseSystem } from '../../../core/modules/BaseSystem';

/** The questions that the player does not want to be asked again until the game is loaded anew. */
export class WarnWinLoginRecord extends BaseSystem {
  private hints = new Map<string, boolean>();

  /** Whether a question is still to be asked. */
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
