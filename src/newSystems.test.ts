import { expect, test } from 'vitest';
import { startPlaying } from '../sandbox/playing';
import { records } from './core/config/rows';
import { GameModules } from './core/modules/GameModules';
import { text } from './core/text/words';
import * as features from './features';
import { wayToSystem } from './ui/entries/system';

/** Systems without a main window: their button is in the window of another one. */
const PARTS = ['沉魂渊'];

test('the announcement of a new system leads to its window', async () => {
  const playing = await startPlaying({ level: 60 });
  const { ViewManager: views, Config } = GameModules;
  views.open(features.MainPanel);
  await playing.pass(3);
  const lost: string[] = [];
  for (const { id, name, icon, conditions } of records(Config.SystemConfig)) {
    if (!icon || !conditions || PARTS.includes(text(name))) continue;
    views.closeAllPopUp();
    await playing.pass(0.5);
    wayToSystem(id)?.();
    for (let tries = 0; tries < 8 && !views.currOpenNumByLayer(); tries++) await playing.pass(0.5);
    if (!views.currOpenNumByLayer()) lost.push(text(name));
  }
  expect(lost).toEqual([]);
}, 60_000);
