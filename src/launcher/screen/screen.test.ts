/*
 * Checks the layout of the root, the adapter layers and the touch handling on a real `Stage`.
 * `show` puts a new stage and root into the shared variables, so each test calls it first. The
 * touch handling is installed once for all tests, because it wraps methods of prototypes.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { Button, frame, List, Stage } from '../../engine';
import { ReverseScreenAdapterLayer, ScreenAdapterLayer } from './adapterLayers';
import { ShowAllRootView } from './ShowAllRootView';
import { TouchOptimizeHelper } from './TouchOptimizeHelper';

let stage: Stage;
let root: ShowAllRootView;

/** Shows the game on a screen of this size, with safe areas in px. */
function show(width: number, height: number, screenTopSafe = 0, screenBottomSafe = 0): void {
  stage = new Stage();
  root = new ShowAllRootView();
  // The root has no stage yet, so this only stores the limits. Adding the root at the end starts
  // the calculation.
  root.setScreenParam({
    minWidth: 720,
    maxWidth: 960,
    minHeight: 1280,
    maxHeight: 1692,
    screenTopSafe,
    screenBottomSafe,
  });
  stage.setScreenSize(width, height);
  stage.addChild(root);
}

// Each row holds the screen with optional safe areas, the stage size, and x, y, width and height
// of the game area. In landscape the safe areas are ignored: 812 / 375 × 1280 gives 2772, and
// (2772 - 960) / 2 = 906.
test.each([
  ['a phone', [1080, 1920], [720, 1280], [0, 0, 720, 1280]],
  ['a tablet with the widest supported ratio', [1536, 2048], [960, 1280], [0, 0, 960, 1280]],
  ['a desktop', [2560, 1600], [2048, 1280], [544, 0, 960, 1280]],
  ['a very long phone', [720, 2000], [720, 2000], [0, 154, 720, 1692]],
  ['a phone with safe areas for notch and home bar', [375, 812, 44, 34], [720, 1560], [0, 84, 720, 1411]],
  ['the same phone in landscape', [812, 375, 44, 34], [2772, 1280], [906, 0, 960, 1280]],
])('the screen area of %s', (_what, screen, size, area) => {
  show(...(screen as [number, number]));
  expect([stage.stageWidth, stage.stageHeight]).toEqual(size);
  expect([root.x, root.y, root.width, root.height]).toEqual(area);
  // The root is shifted down by the upper safe area, but the upper mask ends where that area
  // begins.
  const [x, y] = [area[0], area[1] - root.stageTopSafe];
  expect([root.leftMask.width, root.rightMask.x, root.upMask.height]).toEqual([x, size[0] - x, y]);
});

test('a hidden page keeps the last size, and an unchanged size is not computed again', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  show(1080, 1920);
  // Lets the log line of the first layout appear, so that it can be cleared and is not counted
  // below.
  frame.advance(400, 50);
  log.mockClear();
  const fit = vi.spyOn(root, 'calculateStageSize');
  root.setScreenParam({ maxWidth: 960 });
  stage.setScreenSize(0, 0);
  expect(fit).not.toHaveBeenCalled();
  stage.setScreenSize(1000, 1920);
  // Shorter than the 300 ms of quiet, so the size in between must not be logged.
  frame.advance(200, 50);
  stage.setScreenSize(1080, 1920);
  frame.advance(400, 50);
  expect(log.mock.calls).toEqual([['stage[720, 1280], main[720, 1280], safeArea[0, 0]']]);
  log.mockRestore();
});

// `NaN` is the value of a distance that was never set. A member with the value false also counts
// as set, so in the third row neither side is adjusted.
test.each([
  [ScreenAdapterLayer, {}, [-84, -65]],
  [ScreenAdapterLayer, { adapterTop: true }, [-84, Number.NaN]],
  [ScreenAdapterLayer, { adapterBottom: false }, [Number.NaN, Number.NaN]],
  [ReverseScreenAdapterLayer, {}, [84, 65]],
])('a layer at the screen edges: %o %j', (Layer, sides, distances) => {
  show(375, 812, 44, 34);
  // The members are assigned before the layer is added, because it reads them as soon as it is
  // attached.
  const layer = Object.assign(new Layer(), sides);
  root.addChild(layer);
  expect([layer.top, layer.bottom]).toEqual(distances);
});

test('layers at the screen edges follow the safe areas when the phone is turned', () => {
  show(375, 812, 44, 34);
  const layer = new ScreenAdapterLayer();
  root.addChild(layer);
  stage.setScreenSize(812, 375);
  // Negating a safe area of 0 gives -0, which `toEqual` distinguishes from 0.
  expect([layer.top, layer.bottom].map(Math.abs)).toEqual([0, 0]);
  root.removeChild(layer);
  // The layer is detached and misses this resize, so it has to catch up when it is added again.
  stage.setScreenSize(375, 812);
  root.addChild(layer);
  expect([layer.top, layer.bottom]).toEqual([-84, -65]);
});

beforeAll(() => TouchOptimizeHelper.init());

test('a button accepts touches in its whole area, a list only on its cells', () => {
  show(720, 1280);
  const button = new Button();
  Object.assign(button, { width: 100, height: 50 });
  const label = new Button();
  Object.assign(label, { x: 80, width: 60, height: 50 });
  button.addChild(label);
  root.addChild(button);
  // The label covers x from 80 to 140. At 90 the button takes the touch instead of its label; 120
  // is on the label but outside the button.
  expect([button.hitTest(90, 10), button.hitTest(120, 10)]).toEqual([button, null]);
  button.touchEnabled = false;
  expect(button.hitTest(90, 10)).toBeNull();

  const list = new List();
  Object.assign(list, { y: 200, width: 100, height: 100 });
  const cell = new Button();
  // Wider than the list, so a touch at x = 150 would hit the cell if the list did not check its
  // own rectangle first.
  Object.assign(cell, { width: 300, height: 50 });
  list.addChild(cell);
  root.addChild(list);
  expect([list.hitTest(50, 210), list.hitTest(150, 210)]).toEqual([cell, null]);
});
