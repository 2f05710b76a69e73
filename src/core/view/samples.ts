import { Group } from '../../engine';
import { LayerManager } from './LayerManager';

/**
 * How the test that opens every window opens one that needs more than its name. The files called `samples.ts` are for it alone:
 * nothing of the game reads them.
 */
export interface Sample {
  /** What the window opens with. */
  with?: () => unknown[] | Promise<unknown[]>;
  /** Opens it in the way of the game, where it is a part of something larger, such as a fight. */
  start?: () => void;
  /** The player cannot just leave it. This ends what it shows; what is still open then is closed. */
  end?: () => void;
  /** A class or model without which nobody opens the window: until that is built the test leaves it out. */
  after?: string;
}

/** Window → what it opens with, or more about it. */
export type Samples = Record<string, Sample | NonNullable<Sample['with']>>;

let place: Group | undefined;

/** Something in the middle of the screen, for windows that open beside what was tapped. */
export function tapped(): Group {
  place ??= Object.assign(new Group(), { x: 320, y: 600, width: 80, height: 80, touchEnabled: false });
  return LayerManager.UI_Main.addChild(place);
}
