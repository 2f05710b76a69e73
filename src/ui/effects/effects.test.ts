/*
 * Checks movies, trails and the timing of skeleton animations. Time is advanced by hand, with
 * `frame.advance` for objects on the shared stage and `runTrack` for the track runner. Tests that
 * replace methods of shared objects with spies restore them at the end, so that later tests get
 * the real ones.
 */
import { expect, test, vi } from 'vitest';
import { registry } from '../../core/modules/registry';
import { BitmapData, frame, makeCanvas, readSkeleton, resources, Stage, Texture } from '../../engine';
import { SkeletonAnimation } from '../spine';
import { AnimTimeline, type TrackEntry, TrackRunner } from './AnimTimeline';
import { MovieBaseObject } from './MovieBaseObject';
import { TrailRenderer } from './TrailRenderer';

const stage = new Stage();
const STEP = 1000 / 60;

const place = { x: 0, y: 0, w: 10, h: 10 };
/**
 * One round of `spark` takes 100 + 200 = 300 ms.
 */
const sheet = {
  mc: {
    spark: { frameRate: 10, frames: [{ res: 'a' }, { res: 'b', duration: 2 }] },
    smoke: { frames: [{ res: 'b' }] },
  },
  res: { a: place, b: { ...place, x: 10 } },
  scale: 50,
};

test('a movie is loaded by its address, plays a number of times and is removed', async () => {
  const load = vi
    .spyOn(resources, 'loadByUrl')
    .mockImplementation(async (_url, type) =>
      type === 'json' ? sheet : new Texture(new BitmapData(makeCanvas(20, 10))),
    );
  const movie = stage.addChild(new MovieBaseObject());
  movie.scaleX = -1;
  const ended = vi.fn();
  movie.Play('fx/spark', undefined, 2, true, ended);
  await vi.waitFor(() => expect(movie.texture).not.toBeNull());
  expect(load.mock.calls.map(([url]) => url)).toEqual(['fx/spark.png', 'fx/spark.json']);
  expect([movie.scaleX, movie.scaleY]).toEqual([-2, 2]);
  // These 300 ms complete the first of two rounds. The 1000 ms off the stage do not count, so the
  // second round ends 300 ms after the return: not yet after 250, but within the next 100.
  frame.advance(300, STEP);
  movie.removeFromParent();
  frame.advance(1000, STEP);
  stage.addChild(movie);
  frame.advance(250, STEP);
  expect(ended).not.toHaveBeenCalled();
  frame.advance(100, STEP);
  expect([ended.mock.calls.length, movie.parent]).toEqual([1, null]);
  load.mockRestore();
});

test('a trail keeps the last positions, and repeats the only one if there are no others', () => {
  const trail = stage.addChild(new TrailRenderer());
  trail.init(100, 200);
  const { uniforms } = trail.children[0].filters![0] as unknown as { uniforms: Record<string, Float32Array> };
  const places = () =>
    Array.from({ length: TrailRenderer.valCount }, (_, i) => Math.round(uniforms[`val${i}`][0] * 100));
  // Stored as shares of the area, with y upwards: 10 / 100 = 0.1 and 1 - 200 / 200 = 0.
  trail.addPos(10, 200);
  trail.onUpdate();
  expect([new Set(places()), uniforms.val0[1]]).toEqual([new Set([10]), 0]);
  // Together with the first position these are 21, of which the last 16 remain: x from 15 to 30.
  for (let x = 11; x <= 30; x++) trail.addPos(x, 0);
  trail.onUpdate();
  expect([places()[0], places().at(-1), uniforms.val15[1]]).toEqual([15, 30, 1]);
});

test('the events of a skeleton animation are given in frames', async () => {
  // Event times are in seconds: 0.25 s at 60 frames per second is frame 15. The only event also
  // determines the length of the animation.
  const events = [{ time: 0.25, name: 'hit' }];
  const data = readSkeleton({ bones: [{ name: 'root' }], events: { hit: {} }, animations: { cut: { events } } }, null);
  vi.spyOn(registry, 'has').mockReturnValue(true);
  vi.spyOn(registry, 'find').mockReturnValue({ createAsyncSpine: () => new SkeletonAnimation(data) } as never);
  expect(await AnimTimeline.getConfigData('blade')).toEqual({
    res: 'blade',
    animList: [{ name: 'cut', frame: 15, eventList: [{ name: 'hit', frame: 15 }] }],
  });
  vi.restoreAllMocks();
});

test('events are sent without drawing: each once, and the end before the next animation', () => {
  const heard: string[] = [];
  const runner = new TrackRunner((_track, type) => heard.push(type));
  const after: TrackEntry = { animation: { name: 'stand', loop: false }, events: [], endTime: 1 };
  runner.playAnimation({
    animation: { name: 'cut', loop: false },
    events: [{ time: 0.5, name: 'hit' }],
    endTime: 1,
    next: after,
  });
  // The steps reach 0.5, 0.75, 1 and 2. The event at 0.5 is heard once, though the second step
  // starts there. The animations end at 1 and 2, which gives "3" twice.
  for (const step of [0.5, 0.25, 0.25, 1]) runner.runTrack(step);
  expect([heard, runner.finished]).toEqual([['2hit', '3', '1', '3', '4'], true]);
});
