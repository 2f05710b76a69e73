/*
 * Starts a player at level 60 and follows, for each configured system with an icon and conditions,
 * the way that leads to it, expecting a window to open. Names of systems that open nothing are
 * collected, so a failure shows all of them at once.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { records } from './core/config/rows';
import { GameModules } from './core/modules/GameModules';
import { text } from './core/text/words';
import * as features from './features';
import { wayToSystem } from './ui/entries/system';

/** Systems without a main window: their button is in the window of another one. */
const PARTS = ['沉魂渊'];

let playing: Playing;
const views = () => GameModules.ViewManager;

beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
  views().open(features.MainPanel);
  await playing.pass(3);
});
beforeEach(async () => {
  views().closeAllPopUp();
  await playing.pass(0.5);
});

/** Whether a window opens soon. */
async function opens(): Promise<boolean> {
  for (let tries = 0; tries < 8 && !views().currOpenNumByLayer(); tries++) await playing.pass(0.5);
  return !!views().currOpenNumByLayer();
}

test('the announcement of a new system leads to its window', async () => {
  const lost: string[] = [];
  for (const { id, name, icon, conditions } of records(GameModules.Config.SystemConfig)) {
    if (!icon || !conditions?.length || PARTS.includes(text(name))) continue;
    // `beforeEach` runs only once for the whole loop. A window left from the previous system would
    // make `opens` return true for this one.
    views().closeAllPopUp();
    await playing.pass(0.5);
    wayToSystem(id)?.();
    if (!(await opens())) lost.push(text(name));
  }
  expect(lost).toEqual([]);
});
