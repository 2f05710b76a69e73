/*
 * Takes the same ways with prompt and with delayed pictures, and reports each difference. No list
 * of places is needed, because the run without a delay sets the standard for the others.
 * `delayPictures` replaces the static `Image.getAsset`, so a delay applies to the whole game until
 * the next call. Both tests also count what they have met, as a loop that skips everything would
 * find no faults.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { nameOf, pointedIn } from '../../sandbox/testing/robot/screen';
import { records } from '../core/config/rows';
import { featureEntries } from '../core/modules/feature';
import { GameModules } from '../core/modules/GameModules';
import type { WindowClass } from '../core/view/BaseEuiView';
import { frame, Image } from '../engine';
import * as features from '../features';
import type { GuideRow } from '../shop/guide/rows';
import { NOWHERE, Pathfinder } from './Pathfinder';

// Windows with a landscape appear when their pictures have arrived. All ways into them must lead to the same place as if nothing were late.

const NEVER = Number.POSITIVE_INFINITY;
/** The first task of the story has the next id. */
const BEFORE_STORY = 10_000;

/**
 * Kept before the first replacement, so each delay wraps the real function and not an earlier
 * delay: 250 after 250 is still 250. Putting it back after each test also helps when a test fails
 * halfway.
 */
const { getAsset } = Image;
afterEach(() => {
  Image.getAsset = getAsset;
});

/** Each picture needs this many ms. */
function delayPictures(ms: number): void {
  // The delay is fixed per request. Pictures that are already waiting keep theirs when
  // `delayPictures` is called again.
  Image.getAsset = (source, done) => {
    const from = frame.now();
    const owner = {};
    const look = () => {
      // With 250, the real request starts in the first frame at least 250 ms later. With `NEVER`,
      // any time passed is less than infinity, so `done` is not called at all.
      if (frame.now() - from < ms) return;
      frame.stop(look, owner);
      getAsset(source, done);
    };
    // Without a delay the call goes straight through and does not wait for a frame, so the
    // standard run behaves like the untouched game.
    if (ms) frame.start(look, owner);
    else getAsset(source, done);
  };
}

const lateWindows = Object.entries(features).filter(([, type]) => (type as Partial<WindowClass>).WAITS_FOR_PICTURES);
const isLate = (name = ''): boolean => lateWindows.some(([late]) => late === name);

let me: Pathfinder;
beforeAll(async () => {
  me = await Pathfinder.begin(60);
  for (const line of ['story 88', 'guild Ash']) await me.playing.gm(line);
});

test('jumps open the same places if pictures arrive late or never', async () => {
  const jump = async (id: number, delay: number): Promise<string> => {
    // The way home runs without a delay. Only what the jump itself requests is late.
    delayPictures(0);
    await me.goHome();
    delayPictures(delay);
    GameModules.JumpSystem.jumpToView(id);
    // A fixed time instead of `arrive`, which could stop at something that shows before the late
    // window. It is far longer than 250 ms, and with `NEVER` the window has to open without its
    // pictures.
    await me.playing.pass(3);
    return me.place;
  };
  const opensLate = () => lateWindows.some(([, type]) => GameModules.ViewManager.isShow(type as WindowClass));
  const faults: string[] = [];
  let tried = 0;
  for (const id of featureEntries('jumps').map(([key]) => Number(key))) {
    const place = await jump(id, 0);
    // Asked while the place of the prompt run is still open. Jumps that show no late window need
    // no further runs.
    if (!opensLate()) continue;
    tried++;
    for (const delay of [250, NEVER]) {
      const other = await jump(id, delay);
      if (other !== place || place === NOWHERE) faults.push(`${id}, ${delay} ms: ${other} instead of ${place}`);
    }
  }
  // At least 13 jumps must have shown a late window, or the empty list of faults would prove
  // little.
  expect([faults, tried > 12]).toEqual([[], true]);
});

test('the guides of tasks find their targets if pictures arrive late', async () => {
  const { GuideUtil: guide, Config: tables } = GameModules;
  const panels = Object.fromEntries(featureEntries('guides'));
  // An id without a guide gives an empty list, so the loop below skips tasks that start none.
  const stepsOf = (id: number) => Object.values(tables.GuideConfig?.[id] ?? {}) as GuideRow[];
  /** Does what the hand shows. Returns everything at which it has pointed. */
  const follow = async (id: number, delay: number): Promise<string[]> => {
    delayPictures(0);
    await me.goHome();
    delayPictures(delay);
    guide.Start(id);
    const seen: string[] = [];
    for (let step = 1; step <= stepsOf(id).length; step++) {
      await me.playing.pass(2.5);
      const hand = pointedIn(me.playing.stage);
      // Stops when the hand is gone or another guide has taken over. The list is then shorter than
      // that of a complete run, and the comparison shows it.
      if (!hand || guide.GuideId !== id) break;
      seen.push(`${nameOf(hand.part)} in ${me.place}`);
      // The last step would change the player's state.
      if (step === stepsOf(id).length) break;
      me.playing.stage.touches.begin(1, hand.x, hand.y);
      me.playing.stage.touches.end(1, hand.x, hand.y);
    }
    return seen;
  };
  const faults: string[] = [];
  const reached: string[] = [];
  for (const { id: task, triggerValue = 0 } of records(tables.TaskConfig)) {
    const steps = stepsOf(triggerValue);
    // Only guides that enter a late window after their first step are of interest. The index of
    // the first step is 0, which counts as false, so that step alone does not qualify a guide.
    if (!steps.some(({ panel }, i) => i && isLate(panels[panel]?.[0]))) continue;
    // Turns the id into the number within the story: task 10_005 becomes `story 5`.
    await me.playing.gm(`story ${task - BEFORE_STORY}`);
    const seen = await follow(triggerValue, 0);
    reached.push(...seen.slice(1));
    const late = await follow(triggerValue, 250);
    // As text, the lists are equal only if the hand pointed at the same targets in the same places
    // and order.
    if (`${late}` !== `${seen}`) faults.push(`guide ${triggerValue}: ${late} instead of ${seen}`);
  }
  expect([faults, reached.length > 3]).toEqual([[], true]);
});
