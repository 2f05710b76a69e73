import { whenFree } from './interruptions';

/** News from a feature that continues in the background. It waits for the feature's own window, so that nothing covers another feature. */
export class News {
  private waiting: (() => void)[] = [];

  constructor(private readonly isThere: () => boolean) {}

  /** Shows something now, after the current fight, or when the player comes back. */
  tell(show: () => void): void {
    whenFree(() => {
      if (this.isThere()) show();
      else this.waiting.push(show);
    });
  }

  /** The feature's window calls this when it opens. */
  showAll(): void {
    for (const show of this.waiting.splice(0)) show();
  }
}
