/*
 * Tests the tools through `doder`, together with the engine's stage, frames and storage. Before
 * each test a new group is put on one shared stage; taking it off and putting it back drives the
 * rules about leaving the stage. Callbacks write into `told`, and `heard` empties it, so an
 * expectation sees just what happened since the previous one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { app, frame, Group, resources, Sound, Stage, storage } from '../../engine';
import { doder } from '.';

const { Broadcast, Coroutine, Pool, TimerManager, UserDefault } = doder;
const { SoundManager } = doder.sound;
const stage = new Stage();
let told: unknown[];
let shown: Group;
/** Events since the last call. */
const heard = () => told.splice(0);
/**
 * Makes a listener that logs its argument too: `tell('own')` called with 1 logs `own:1`, without
 * an argument just `own`.
 */
const tell = (what: string) => (data?: unknown) => void told.push(data === undefined ? what : `${what}:${data}`);

beforeEach(() => {
  told = [];
  shown = new Group();
  stage.addChild(shown);
});
afterEach(() => {
  shown.removeFromParent();
  vi.restoreAllMocks();
});

test('an object that leaves the stage loses all its listeners', () => {
  const news = new Broadcast();
  const own = tell('own');
  news.on('a', own, shown);
  // Registering the same listener again for the same object has no effect: `own:1` appears once
  // below.
  news.on('a', own, shown);
  news.on('a', tell('other'), shown, {});
  news.on('a', tell('free'));
  news.dispatch('a', 1);
  expect(heard()).toEqual(['own:1', 'other:1', 'free:1']);
  shown.removeFromParent();
  news.dispatch('a', 2);
  expect(heard()).toEqual(['free:2']);
  expect(() => news.on('a', own, shown)).toThrow('bindObj');
});

test('a timer pauses while its object is off the stage, and can be stopped there', () => {
  const timers = new TimerManager();
  const often = timers.start(tell('often'), shown, 100, 100);
  const once = timers.start(tell('once'), shown, 250, Number.NaN);
  frame.advance(100, 100);
  expect(heard()).toEqual(['often:100']);
  shown.removeFromParent();
  frame.advance(200, 100);
  timers.stop(once, shown);
  expect(heard()).toEqual([]);
  stage.addChild(shown);
  frame.advance(200, 100);
  // The 200 ms off the stage count towards the first call after the return: 100 + 200 = 300, then
  // a normal 100.
  expect(heard()).toEqual(['often:300', 'often:100']);
  // Starting the returned timer again replaces its old times. With NaN as the interval it fires
  // once, at 150 ms, although 300 ms pass.
  timers.start(often, shown, 150, Number.NaN);
  frame.advance(300, 50);
  expect(heard()).toEqual(['often:150']);
});

test('the steps of a coroutine run in order, also those of nested coroutines', async () => {
  function* inner(): Generator<unknown, number> {
    told.push(yield Promise.resolve('waited'));
    return 7;
  }
  function* outer(): Generator<unknown, unknown> {
    const answer = yield inner();
    // A plain value comes straight back from `yield`, so this is 7 + 1 = 8.
    return (answer as number) + ((yield 1) as number);
  }
  expect(await new Coroutine(outer()).promise).toBe(8);
  expect(heard()).toEqual(['waited']);
  const broken = new Coroutine(
    (function* () {
      yield Promise.reject(new Error('broken'));
    })(),
  );
  await expect(broken.promise).rejects.toThrow('broken');
});

test('a stopped coroutine resumes with the result it waited for, and only on the stage', async () => {
  let arrive = (_value: string): void => {};
  const steps = new Coroutine(
    (function* () {
      told.push(yield new Promise((resolve) => (arrive = resolve)));
      told.push(yield 'second');
    })(),
    shown,
  );
  // Stopped and restarted while the promise is pending: the first step must neither run twice nor
  // lose its result.
  steps.stop();
  steps.start();
  shown.removeFromParent();
  arrive('first');
  // Gives the resolved promise time to reach the coroutine, so the empty log shows that it waits
  // for the stage and is not merely late.
  await new Promise((done) => setTimeout(done));
  expect(heard()).toEqual([]);
  stage.addChild(shown);
  await steps.promise;
  expect(heard()).toEqual(['first', 'second']);
});

test('pooled objects are initialised again', () => {
  class Coin {
    value = 0;
    init(value: number): void {
      this.value = value;
    }
    $onPoolRecycle(): void {
      this.value = 0;
    }
  }
  const pool = Pool.newPool(Coin);
  const coin = pool.create(5);
  pool.recycle(coin);
  expect(coin.value).toBe(0);
  // The recycled coin comes back with `init(6)` applied. The pool is then empty, so the next call
  // makes a new one.
  expect(pool.create(6)).toBe(coin);
  expect([coin.value, pool.create(7)]).toEqual([6, { value: 7 }]);
});

test('stored values keep their type', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  UserDefault.write('x', { a: [1] }, 'me');
  storage.setItem('@bad', '{');
  // The same key under another prefix is missing and gives null despite the fallback 1; the
  // damaged text `{` gives the fallback 2.
  expect([UserDefault.read('x', 'me'), UserDefault.read('x', '', 1), UserDefault.read('bad', '', 2)]).toEqual([
    { a: [1] },
    null,
    2,
  ]);
  UserDefault.write('x', null, 'me');
  expect(storage.getItem('me@x')).toBeNull();
  expect(error).toHaveBeenCalledOnce();
});

test('music resumes where the app was left; sound effects are limited in number and keep their volume while muted', async () => {
  const music = Sound.silent();
  music.duration = 60;
  vi.spyOn(resources, 'tryLoad').mockImplementation(async (name) => (name === 'gone' ? undefined : music));
  const play = vi.spyOn(music, 'play');
  await SoundManager.playBG('theme', 5);
  await SoundManager.playBG('theme');
  frame.advance(2000);
  app.setPaused(true);
  expect(await SoundManager.playEffect('hit')).toBeUndefined();
  app.setPaused(false);
  await vi.waitFor(() => expect(play).toHaveBeenCalledTimes(2));
  // Started at second 5 and played for 2000 ms, the music resumes at 7. The second `playBG` did
  // not restart it.
  expect(play.mock.calls[1]).toEqual([7, 0]);

  SoundManager.muteEffect = true;
  const hit = await SoundManager.playEffect('hit', 1, 1);
  // The first `hit` is still playing and uses up the limit, so no second sound starts.
  expect(await SoundManager.playEffect('hit', 1, 1)).toBeUndefined();
  SoundManager.effVolume = 0.4;
  expect(hit?.volume).toBe(0);
  SoundManager.muteEffect = false;
  expect(hit?.volume).toBe(0.4);
  SoundManager.clearAllEffect();
  SoundManager.stopBG();
  expect(hit?.playing).toBe(false);
});
