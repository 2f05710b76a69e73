/*
 * Plays random sequences of opening, closing, waiting and loading against the real window manager
 * and keeps a simple map of what should be open. When everything has settled, the manager's
 * records, the layers, the visibility and the marquee counter must agree with that map. All runs
 * share one manager, so each begins by closing everything and letting it settle.
 */
import fc from 'fast-check';
import { afterAll, expect, test, vi } from 'vitest';
import { frame, Group, resources, Stage } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import * as core from '..';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { BaseEuiView, type WindowClass } from './BaseEuiView';
import { LayerManager } from './LayerManager';

/** Records the arguments of its last opening. */
class Plain extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override BLOCK_MARQUEE = true;
  given: unknown;
  protected override OnOpen(given: unknown): void {
    this.given = given;
  }
  protected override OnResume(given: unknown): void {
    this.given = given;
  }
}
class Small extends Plain {}
class Above extends Plain {
  static override VIEW_LAYER_LEVEL = 3;
}
class Full extends Plain {
  static override IS_FULL = true;
}
class Wide extends Plain {
  static override IS_FULL_DISABLE = true;
}
class Slow extends Plain {
  protected override _resources = ['late_png'];
}
class SlowFull extends Slow {
  static override IS_FULL = true;
}
class Ground extends Plain {
  static override LAYER_LEVEL = LayerManager.UI_Main;
}
class Field extends Ground {}
class Kept extends Plain {
  /**
   * The instance outlives closing, so reopening it takes the path for windows that are already
   * initialised.
   */
  override mRemoveNotDestroyView = true;
  protected override initUI(): void {
    this.popAniTarget = this.addChild(new Group());
  }
}

const windows = { Small, Above, Full, Wide, Slow, SlowFull, Ground, Field, Kept };
type Name = keyof typeof windows;
const names = Object.keys(windows) as Name[];
const classOf = (name: Name) => windows[name] as unknown as WindowClass;

registry.add({ ...core, ...windows });
const stage = new Stage();
stage.addChild(new ShowAllRootView());
GameModules.initModule();
LayerManager.Init();
const { ViewManager: views } = GameModules;

/**
 * Hiding adds one and showing takes one away, so an effect applied twice or never undone leaves a
 * wrong count.
 */
let marquee = 0;
Object.assign(GameModules, {
  MarqueeModel: { onHideMarqueeView: () => marquee++, onShowMarqueeView: () => marquee-- },
});
/** Callbacks of resources that are still loading. */
const arriving: (() => void)[] = [];
// The promise stays pending until `arrive` resolves it, so a window can be closed or reopened in
// the middle of loading.
vi.spyOn(resources, 'loadGroup').mockImplementation(() => new Promise((resolve) => arriving.push(resolve)));
afterAll(() => vi.restoreAllMocks());

async function arrive(): Promise<void> {
  arriving.shift()?.();
  // The timeout lets the promise callbacks run before the next step.
  await new Promise((done) => setTimeout(done));
}

async function settle(): Promise<void> {
  while (arriving.length) await arrive();
  // Long enough for the 300 ms fade of the main layer to end.
  frame.advance(1000, 50);
}

/** Resets the windows as after a lost connection, when the main screen reopens. */
function startAnew(): void {
  views.closeAll();
  // `closeAll` does not work out again what is hidden, so the main layer could otherwise stay
  // faded.
  views.checkFullScreenDialog();
}

type Step = { does: 'open' | 'close' | 'pass' | 'arrive' | 'startAnew'; name: Name; ms: number };
const step = fc.record<Step>({
  does: fc.constantFrom('open', 'open', 'open', 'close', 'close', 'pass', 'arrive', 'startAnew'),
  name: fc.constantFrom(...names),
  ms: fc.constantFrom(20, 100, 280, 400),
});

const coversAll = (name: Name) => classOf(name).IS_FULL || classOf(name).IS_FULL_DISABLE;

test('after any sequence of taps, exactly the windows requested last are open', async () => {
  await fc.assert(
    fc.asyncProperty(fc.array(step, { maxLength: 25 }), async (steps) => {
      startAnew();
      await settle();
      /** Expected open windows with their last arguments, from bottom to top. */
      const wanted = new Map<Name, number>();
      for (const [i, { does, name, ms }] of steps.entries()) {
        if (does === 'open') {
          // The step index serves as the argument, so `given` tells which opening came last.
          views.open(classOf(name), i);
          // Setting an existing key would keep its old place in the map.
          wanted.delete(name);
          wanted.set(name, i);
        } else if (does === 'close') {
          views.close(classOf(name));
          wanted.delete(name);
        } else if (does === 'startAnew') {
          startAnew();
          wanted.clear();
        } else if (does === 'pass') frame.advance(ms, 20);
        else await arrive();
      }
      await settle();

      const open = [...wanted.keys()];
      // Both sides follow the order of `names`, so the order of opening does not matter here.
      expect(names.filter((name) => views.isShow(classOf(name)))).toEqual(names.filter((name) => wanted.has(name)));
      const kept = (name: Name) => wanted.has(name) || name === 'Kept';
      // A closed window must also be gone from the manager's records, unless its class keeps the
      // instance.
      expect(names.filter((name) => views.getView(classOf(name)) && !kept(name))).toEqual([]);
      for (const name of open) {
        const view = views.getView(windows[name] as typeof Plain)!;
        // Closing switches off `touchChildren`, so a window reopened in the middle of its
        // animation must not remain in that state.
        expect(view).toMatchObject({ given: wanted.get(name), touchChildren: true, scaleX: 1, alpha: 1 });
      }
      // Each test class inherits `BLOCK_MARQUEE`, so each open window counts once.
      expect(marquee).toBe(open.length);
      const popups = LayerManager.UI_Popup.children;
      expect(popups.length).toBe(open.filter((name) => classOf(name).LAYER_LEVEL === LayerManager.UI_Popup).length);
      // With Small, Full and Above from bottom to top, this is 1 and the expected visibility is
      // false, true, true. If no window covers the others, it is -1 and all must be visible.
      const top = popups.findLastIndex((view) => coversAll(registry.nameOf(view) as Name));
      expect(popups.map(({ visible }) => visible)).toEqual(popups.map((_, i) => i >= top));
      const ground = open.filter((name) => classOf(name).LAYER_LEVEL === LayerManager.UI_Main).length;
      expect(LayerManager.UI_Main.numChildren).toBe(ground);
      expect(GameModules.ViewManagerImpl.GetComBg().visible).toBe(ground > 0);
      expect(LayerManager.UI_Main.alpha).toBe(open.some(coversAll) ? 0 : 1);
    }),
    { numRuns: 300 },
  );
});
