/*
 * Runs a scroller, a scene of hexagon tiles and its window together, driven by simulated touches
 * and manually advanced frames. Before each test a 2000 x 2000 scene is entered and bound to a 600
 * x 500 view, so the smallest zoom is 600 / 2000 = 0.3. The scene records its visible area and its
 * taps, which the tests compare with positions worked out from these sizes. Visible areas are
 * reported only after rendering, hence the frame advances before they are checked.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import * as core from '../../../core';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame, Group, Image, type Rectangle, TouchEvent } from '../../../engine';
import { startUi } from '../../../ui/testStage';
import '../../../ui/touch/displayObject';
import { CoordinateUtil } from './CoordinateUtil';
import { inSlices } from './inSlices';
import { SceneScroller } from './SceneScroller';
import { TileScene } from './TileScene';

const OUTER = 90;
const INNER = (OUTER * Math.sqrt(3)) / 2;
/**
 * Registered with the scroller as an observed event, which it also dispatches after each zoom
 * step.
 */
const CULL = 'HOMELAND_UPDATE_MAP_SCENE_GAMEOBJECT_VISIBLE';

/** A scene of hexagons. */
class Island extends TileScene {
  readonly tileGroup = new Group();
  seen: number[] = [];
  /**
   * Receives the names of tapped tiles and also 'heard' from the message listener, so an empty
   * list rules out both.
   */
  taps: string[] = [];
  groundTaps = 0;

  protected override onSceneTouchEnd(_event: TouchEvent, isTap: boolean): void {
    if (isTap) this.groundTaps++;
  }

  protected override onEnterS(_view: BaseEuiView, width: number, height: number): void {
    this.rootGroup.addChild(this.tileGroup);
    this.setSceneSize(width, height);
    this.activateSceneTouchEvent();
    this.observe('STAGE_UPDATE', () => this.taps.push('heard'));
    // Numbers the 168 cells row by row: index 15 becomes column 1, row 1.
    const cells = Array.from({ length: 14 * 12 }, (_, i) => ({ col: i % 14, row: Math.floor(i / 14) }));
    // The first 100 tiles are made at once, the other 68 in a later frame.
    void inSlices(cells, { count: 100, owner: this }, (cell) => {
      const tile = Object.assign(new Image(), { width: 2 * OUTER, height: 2 * INNER, touchEnabled: true });
      // The anchor is the tile's middle, since `oddqToPoint` returns the centre of a field.
      Object.assign(tile, { anchorOffsetX: OUTER, anchorOffsetY: INNER, name: `${cell.col},${cell.row}` });
      tile.setPosition(CoordinateUtil.oddqToPoint(cell, OUTER, INNER));
      tile.addEventListener(TouchEvent.TAP, () => this.taps.push(tile.name));
      this.tileGroup.addChild(tile);
    });
  }

  override onUpdateGameObjectVisible({ x, y, width, height }: Rectangle): void {
    // Rounded because zooming gives fractions: 500 / 0.3 becomes 1667.
    this.seen = [x, y, width, height].map(Math.round);
  }
}

class Panel extends BaseEuiView {}

const stage = startUi({ ...core, Panel });
const { touches } = stage;
let window: BaseEuiView;
let scroller: SceneScroller;
let island: Island;

beforeEach(() => {
  window?.removeFromParent();
  window = Object.assign(new Panel(), { width: 600, height: 500 });
  window.DoOpen();
  scroller = Object.assign(new SceneScroller(), { width: 600, height: 500 });
  island = new Island();
  window.addChild(scroller);
  stage.addChild(window);
  // Entering comes before binding, as it creates the layers and sets the scene's size.
  island.enter(window, 2000, 2000);
  scroller.bindScene(island);
  scroller.addUpdateObjVisibleObserve(CULL);
  scroller.initPinchToZoom(window);
  // Lets the second slice of tiles and the work postponed until after rendering finish, including
  // the setup of zooming.
  frame.advance(60);
});

test('a map is created over several frames, can be dragged, and reports its visible area', () => {
  expect([island.tileGroup.children.length, island.seen]).toEqual([168, [0, 0, 600, 500]]);
  touches.begin(1, 500, 400);
  // The first move only starts the drag. Scrolling counts from there: 490 to 390 across and 390 to
  // 290 down, 100 px each.
  for (const at of [490, 440, 390]) touches.move(1, at, at - 100);
  touches.cancel(1);
  frame.advance(20);
  expect(island.seen).toEqual([100, 100, 600, 500]);
  const far = island.tileGroup.children.at(-1)!;
  const isInView = () => island.objectIntersectViewportRect(far, scroller.getViewportRect());
  expect(isInView()).toBe(false);
  scroller.setViewportPosByObject(far);
  frame.advance(20);
  // The last tile, column 13 and row 11, is centred near 1845, 1871. Centring it would need a
  // scroll position of about 1545, 1621, which is limited to 2000 - 600 and 2000 - 500.
  expect([isInView(), island.seen]).toEqual([true, [1400, 1500, 600, 500]]);
  expect(scroller.getViewportScrollScale()).toEqual({ x: 1, y: 1 });
});

test('two fingers zoom around their midpoint, also after the first one has dragged the map', () => {
  scroller.changeScaleAndSetPos(1, 1000, 1000);
  touches.begin(1, 200, 250);
  touches.move(1, 190, 250);
  touches.move(1, 200, 250);
  touches.begin(2, 400, 250);
  // The fingers' midpoint, 300, 250, is also the middle of the view, so the view's centre must
  // stay put during the zoom.
  const under = scroller.getViewportCenterInScenePos();
  touches.move(1, 250, 250);
  // The distance has shrunk from 200 to 100 px, which halves the zoom.
  touches.move(2, 350, 250);
  frame.advance(20);
  expect([scroller.zoom, scroller.getViewportCenterInScenePos()]).toEqual([0.5, under]);
  expect(island.seen.slice(2)).toEqual([1200, 1000]);
  touches.move(2, 251, 250);
  expect(scroller.zoom).toBe(0.3);
  touches.end(2, 251, 250);
  touches.end(1, 250, 250);
  frame.advance(20);
  // At zoom 0.3 the view is as wide as the scene, so x can only be 0, while y still has room to
  // scroll.
  expect([island.taps, island.seen]).toEqual([[], [0, expect.any(Number), 2000, 1667]]);
  // A drag follows the finger at any zoom level.
  scroller.changeScaleAndSetPos(0.5, 600, 1500);
  frame.advance(20);
  touches.begin(1, 300, 300);
  for (const x of [290, 190]) touches.move(1, x, 300);
  touches.cancel(1);
  // The 100 px from 290 to 190 are 200 scene units at zoom 0.5, starting from x = 0.
  expect(scroller.getViewportLeftUpInScenePos()).toEqual({ x: 200, y: 1000 });
});

test('a zoom gesture triggers no tap, a single finger does, and the mouse wheel zooms at the pointer', () => {
  const middle = island.tileGroup.children.find(({ name }) => name === '1,1')!;
  const { x, y } = middle.localToGlobal(OUTER, INNER);
  touches.begin(1, x, y);
  touches.begin(2, x + 200, y);
  // Spreading the fingers would give 1.25 but the zoom stays at its maximum of 1. The gesture must
  // suppress taps even so, and although the first finger never moves.
  touches.move(2, x + 250, y);
  touches.end(1, x, y);
  touches.end(2, x + 250, y);
  expect([island.taps, island.groundTaps]).toEqual([[], 0]);
  touches.begin(1, x, y);
  touches.end(1, x, y);
  expect([island.taps, island.groundTaps]).toEqual([['1,1'], 1]);
  scroller.changeScaleAndSetPos(1, 1000, 1000);
  const under = island.globalToLocal(100, 100);
  touches.wheel(100, 100, 0, 300);
  frame.advance(20);
  // The factor is exp(-300 / 1200), about 0.779.
  expect(scroller.zoom).toBeCloseTo(0.78);
  expect(
    Math.hypot(island.globalToLocal(100, 100).x - under.x, island.globalToLocal(100, 100).y - under.y),
  ).toBeLessThan(1);
});

test('closing the window ends its scene with all listeners and animations', () => {
  island.leave();
  // A second visit adds tiles to the same group. No frame passes before the window closes, so its
  // second slice is still pending and must never run.
  island.enter(window, 2000, 2000);
  scroller.bindScene(island);
  window.DoClose();
  const { length } = island.tileGroup.children;
  const update = vi.spyOn(island, 'onUpdateGameObjectVisible');
  MessageCenter.ins().dispatch(CULL);
  // Would add 'heard' to `taps` if the scene were still listening.
  MessageCenter.ins().dispatchImmediate('STAGE_UPDATE');
  frame.advance(100);
  expect([island.tileGroup.children.length, island.taps, island.parent]).toEqual([length, [], null]);
  expect(update).not.toHaveBeenCalled();
});

test('batches pause between each other, include items added later, and continue after an error', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const owner = {};
  const items = Array.from({ length: 5 }, (_, i) => i);
  const made: number[] = [];
  const done = inSlices(items, { count: 3, pause: 33, owner }, (item) => {
    if (item === 1) throw new Error('damaged');
    made.push(item);
  });
  // The first slice has already run, but an array's iterator checks the length at each step and so
  // finds this item too.
  items.push(5);
  // Shorter than the pause of 33 ms, so only the first slice is done; item 1 threw and is absent.
  frame.advance(20);
  expect(made).toEqual([0, 2]);
  frame.advance(80);
  await done;
  expect(made).toEqual([0, 2, 3, 4, 5]);
  // Item 1 is made immediately. Removing the owner's timers then drops the slice for item 2, and
  // the promise stays pending, so it must not be awaited.
  void inSlices([1, 2], { count: 1, owner }, (item) => void made.push(item));
  TimerManager.ins().removeAll(owner);
  frame.advance(40);
  expect(made.at(-1)).toBe(1);
});
