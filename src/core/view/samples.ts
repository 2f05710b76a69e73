import { type DisplayObject, Group } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { type ClassName, registry } from '../modules/registry';
import { TimerManager } from '../timers/TimerManager';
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
  after?: ClassName;
}

/** Window name → its arguments or a `Sample`. */
export type Samples = { [Window in ClassName]?: Sample | NonNullable<Sample['with']> };

/** Time in ms until the client knows an event that has just been started. */
const STARTS = 2000;

/**
 * For windows of an event that starts later in the calendar: starts it if necessary. `args` returns the window's arguments, which may
 * depend on the event's data.
 */
export const during =
  (event: number, args: () => unknown[] = () => []) =>
  async (): Promise<unknown[]> => {
    const data = GameModules.ActivityModel.getActivityDataById(event);
    if (!data || data.isClose) {
      GameModules.SendGM(`event ${event} on 7`);
      await new Promise<void>((done) => TimerManager.ins().doTimer(STARTS, 1, () => done(), during));
    }
    return args();
  };

let place: Group | undefined;

/** A dummy component in the middle of the screen, for bubbles that can open next to many things. */
export function tapped(): Group {
  place ??= Object.assign(new Group(), { x: 320, y: 600, width: 80, height: 80, touchEnabled: false });
  return LayerManager.UI_Main.addChild(place);
}

/** Interval in ms, and maximum number of attempts to touch a button. */
const POLL = 100;
const ATTEMPTS = 30;

/**
 * For a window that opens beside a button: opens the window with the button, and touches it like a finger as soon as it is uncovered and stands
 * still. `path` is the name of the button, or its path, such as "chest.raidBtn". `open` opens its window, if this needs more than the name.
 */
export const beside = (window: string, path: string, open?: () => void): Sample => ({
  start() {
    const { ViewManager: views } = GameModules;
    const type = registry.get(window) as never;
    if (open) open();
    else views.open(type);
    let before = '';
    const tryTouch = (): void => {
      if (!views.isShow(type)) return;
      const view = views.getView(type) as unknown as Parts;
      const button = path.split('.').reduce<Parts | undefined>((at, key) => at?.[key], view) as
        | DisplayObject
        | undefined;
      // Cells of a list follow when their data has arrived.
      if (!button) return;
      const { x, y } = button.localToGlobal(button.width / 2, button.height / 2);
      const isStill = before === `${x} ${y}`;
      before = `${x} ${y}`;
      const { stage } = button;
      let hit = stage?.hitTest(x, y);
      while (hit && hit !== button) hit = hit.parent;
      if (!isStill || !hit || !stage) return;
      TimerManager.ins().remove(tryTouch, beside);
      stage.touches.begin(1, x, y);
      stage.touches.end(1, x, y);
    };
    TimerManager.ins().doTimer(POLL, ATTEMPTS, tryTouch, beside);
  },
});

interface Parts {
  [name: string]: Parts;
}
