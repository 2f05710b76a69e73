/*
 * Checks the animation helpers by moving the clock with `frame.advance` and then reading the state
 * reached, so the expected values follow from the elapsed time. The stage and its root are shared
 * by all tests, while each test gets a new shape, so that no tint, offset or tween is carried over
 * on it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { frame, Group, Image, Shape, Stage, Tween } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { DisplayUtils } from './DisplayUtils';
import { ExplodeItemAnimator } from './ExplodeItemAnimator';
import { FlyIconAnimHelper } from './FlyIconAnimHelper';
import { TweenEx } from './TweenEx';
import { UIAminModel } from './UIAminModel';

registry.add({ Image });
const stage = new Stage();
const root = new ShowAllRootView();
stage.addChild(root);
let shape: Shape;

beforeEach(() => {
  shape = new Shape();
  root.addChild(shape);
});

test('an object moves along one curve and then along the next', () => {
  const [start, control, end] = [0, 100, 200].map((x, i) => ({ x, y: i === 1 ? 200 : 0 }));
  TweenEx.get(shape).bezierTo([start, control, end], 1000).bezierTo([end, control, start], 400);
  frame.advance(250, 50);
  // A quarter of the curve: x = 2 · 0.75 · 0.25 · 100 + 0.25² · 200 = 50, and y = 2 · 0.75 · 0.25
  // · 200 = 75.
  expect(shape).toMatchObject({ x: 50, y: 75 });
  // 1200 ms in total: the first curve ended at 1000 ms, and the second is halfway through its 400
  // ms.
  frame.advance(950, 50);
  expect(shape).toMatchObject({ x: 100, y: 100 });
});

test('a tint is animated per colour channel, starting from the current tint', () => {
  TweenEx.get(shape).colorTo(0xff0000, 100);
  frame.advance(50, 10);
  // Green and blue are halfway from 255 to 0, and 127.5 becomes 0x7f.
  expect(shape.tint).toBe(0xff7f7f);
  frame.advance(60, 10);
  // Setting the tint directly also resets the stored channels, so the next tween starts from black
  // and not from red.
  shape.tint = 0x000000;
  TweenEx.get(shape).colorTo(0x0000ff, 100);
  frame.advance(50, 10);
  expect(shape.tint).toBe(0x00007f);
});

test('several rewards of the same item fly to the bag as one item with a few icons', () => {
  const rewards = [
    { id: 7, count: 2 },
    { id: 7, count: 17 },
  ];
  const landed: number[] = [];
  const done = vi.fn(() => expect(landed).toHaveLength(5));
  FlyIconAnimHelper.flyToBagAnim([], shape, undefined, done);
  FlyIconAnimHelper.flyToBagAnim(rewards, shape, (value) => landed.push(value), done);
  frame.advance(1500, 50);
  // The counts add up to 19. For that, `getResourceNumData` gives 4 pictures, and
  // `getAverageFloatNums` makes four pieces of 4 and a fifth from the remaining 3.
  expect(landed.sort()).toEqual([3, 4, 4, 4, 4]);
  expect(done).toHaveBeenCalledOnce();
  // Merging equal items must not change the caller's rewards.
  expect(rewards.map(({ count }) => count)).toEqual([2, 17]);
  expect(FlyIconAnimHelper.recordFlyToBagRecord.size).toBe(0);
});

test('only one shake of an object runs at a time, and ends at the original position; the next one always works', () => {
  const away = new Shape();
  // This shape was never added to the stage, so no shake may be recorded for it.
  DisplayUtils.shakeIt(away, 13, 100);
  expect(DisplayUtils.shakingList[away.hashCode]).toBeUndefined();
  DisplayUtils.shakeIt(shape, 13, 100, 2);
  DisplayUtils.shakeIt(shape, 99, 100);
  frame.advance(20, 20);
  // Still 13 and not 99: the second call is ignored while the first shake runs.
  expect(shape.anchorOffsetY).toBe(-13);
  frame.advance(100, 20);
  expect(DisplayUtils.shakingList[shape.hashCode]).toBe(true);
  frame.advance(120, 20);
  expect([shape.anchorOffsetX, shape.anchorOffsetY, DisplayUtils.shakingList[shape.hashCode]]).toEqual([
    0,
    0,
    undefined,
  ]);
  DisplayUtils.shakeIt(shape, 13, 100);
  frame.advance(20, 20);
  // Cuts the shake off before its end. The next call must still start, which the offset of −50
  // shows.
  Tween.removeTweens(shape);
  DisplayUtils.shakeIt(shape, 50, 100);
  frame.advance(20, 20);
  expect(shape.anchorOffsetY).toBe(-50);
  frame.advance(100, 20);
});

test('an object keeps its position on the screen when its parent changes', () => {
  const [from, to] = [new Group(), new Group()];
  Object.assign(from, { x: 100, scaleX: 2 });
  Object.assign(to, { y: 50, height: 300 });
  for (const group of [from, to]) root.addChild(group);
  from.addChild(shape);
  shape.x = 10;
  DisplayUtils.SetParent(shape, to);
  // On the screen the shape is at x = 100 + 2 · 10 = 120 and y = 0. The new parent starts at y =
  // 50, hence −50.
  expect([shape.parent, shape.x, shape.y]).toEqual([to, 120, -50]);
});

test('items thrown from a point land in a row and are then removed', () => {
  const parent = new Group();
  root.addChild(parent);
  const request = { cls: Shape, scale: 0.5, count: 3, parent };
  const thrown = ExplodeItemAnimator.ins().playWithDefaultTrackData(request, { x: 5, y: 10 });
  expect(thrown.map(({ parent, scaleX }) => [parent, scaleX])).toEqual(thrown.map(() => [request.parent, 0.5]));
  frame.advance(1000, 20);
  expect([thrown.map(({ y }) => y), parent.numChildren]).toEqual([[49, 49, 49], 0]);
});

test('icons of available rewards shake in sync until they are removed', () => {
  const model = new UIAminModel();
  const other = new Shape();
  for (const icon of [shape, other]) model.addToRotList(icon);
  frame.advance(120, 20);
  expect(shape.rotation).not.toBe(0);
  expect(other.rotation).toBe(shape.rotation);
  model.addToRemoveList(other);
  // Added again before the next tick, yet the queued removal is still carried out.
  model.addToRotList(other);
  frame.advance(20, 20);
  expect(other.rotation).toBe(0);
  const before = frame.listenerCount;
  model.addToRemoveList(shape);
  frame.advance(20, 20);
  // With the last icon gone, the model also gives up its frame listener, hence one fewer.
  expect([shape.rotation, before - frame.listenerCount]).toEqual([0, 1]);
  expect(GameModules.AllModule).toContain(model);
});
