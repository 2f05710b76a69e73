import { Group } from '../../engine';
import { LayerManager } from './LayerManager';

/** Describes how the test that opens every window opens one that needs arguments. Only that test reads the files named `samples.ts`. */
export interface Sample {
  /** Arguments for opening the window. */
  with?: () => unknown[] | Promise<unknown[]>;
  /** Opens the window as the game does, if it belongs to something larger such as a fight. */
  start?: () => void;
  /** Ends what the window shows, if the player cannot simply close it. Windows that remain open are closed. */
  end?: () => void;
  /** Name of a part that is tapped first, because it shows further controls. */
  tap?: string;
  /** A class that the window depends on. The test skips the window until this class exists. */
  after?: string;
}

/** Window name → its arguments or a `Sample`. */
export type Samples = Record<string, Sample | NonNullable<Sample['with']>>;

let place: Group | undefined;

/** A dummy component in the middle of the screen, for windows that open next to the tapped object. */
export function tapped(): Group {
  place ??= Object.assign(new Group(), { x: 320, y: 600, width: 80, height: 80, touchEnabled: false });
  return LayerManager.UI_Main.addChild(place);
}
