/*
 * Checks the line-up helpers on plain data, then the whole bench in a running game. The first two
 * tests need no views, since sidesOf takes its tables as an argument. The last one follows a
 * single session in order: watch a seeded fight, run a batch, replay the seed from a result row,
 * and close.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { tap } from '../../../ui/testStage';
import { Phase, TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { type TeamFightTestResultItem, TeamFightTestResultPanel, TeamFightTestStatementPanel } from './popups';
import { copyParty, quickLv, type Side, SLOTS, sidesOf, textOf } from './sides';
import { TeamFightTestBattlePanel } from './TeamFightTestBattlePanel';

const one = { id: 156_101, lv: 2, starLv: 1, row: 3, col: 0 };
/**
 * Empty rows are enough, because sidesOf asks only whether an id has an entry.
 */
const tables = { TeamFightHeroConfig: { [one.id]: {} }, TeamFightEquipConfig: { 5: {} } };
const side = (...hero: Side['hero']): Side => ({ hero, equip: [{ id: 5, lv: 1 }] });

test('a line-up can be entered as text; missing slots are added, and invalid texts are refused', () => {
  const [own, enemy] = sidesOf(textOf([side(one), side()]), tables)!;
  expect([own.hero[0], own.hero.length, enemy.hero[0].id, own.equip]).toEqual([one, SLOTS, 0, [{ id: 5, lv: 1 }]]);
  // In turn: two texts that are no JSON, an object instead of a list, a list without sides, sides
  // that are numbers, heroes that are no list, three sides, and a hero id missing from the table.
  const wrong = ['', 'x', '{}', '[]', '[1,2]', '[{"hero":3},{}]', '[{},{},{}]', '[{"hero":[{"id":7}]},{}]'];
  expect(wrong.map((text) => sidesOf(text, tables))).toEqual(wrong.map(() => undefined));
});

test('the line-up can be copied to the enemy side and mirrored, and levels are limited to 1 to 3', () => {
  const [own, enemy] = [side(one), side({ ...one, col: 5, row: 1 })];
  copyParty(own, enemy, false, false);
  // Not mirrored, so the copied hero stands where the enemy's hero stood, at column 5, row 1.
  expect(enemy.hero).toEqual([{ ...one, col: 5, row: 1 }]);
  copyParty(own, enemy, true, true);
  // Mirrored, column 0 becomes 7 and row 3 stays. The equipment has to be a separate array, or
  // later edits would reach both sides.
  expect([enemy.hero, enemy.equip === own.equip]).toEqual([[{ ...one, col: 7 }], false]);
  const levels = ['7', 'x', '2'].map((words) => {
    quickLv(own, words);
    return own.hero[0].lv;
  });
  expect(levels).toEqual([3, 1, 2]);
});

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
});

test('a test fight can be watched and repeated without requests to the server', async () => {
  const bench = GameModules.ViewManager.open(TeamFightTestBattlePanel)!;
  await playing.pass(1);
  const manager = TeamFightBattleManager.ins();
  const { testLayer: layer } = bench;
  const seed = 4711;
  layer.seedInput.text = String(seed);
  tap(layer.readyBtn);
  await playing.pass(3);
  expect([manager.phase, layer.showGr.visible]).toEqual([Phase.Battle, false]);
  // Kept while the battle is still running, to compare with the replay below.
  const { result } = manager;
  tap(layer.skipBtn);
  await playing.pass(2);
  expect([manager.phase, layer.showGr.visible]).toEqual([Phase.Over, true]);
  GameModules.ViewManager.close(TeamFightTestStatementPanel);
  await playing.pass(1);

  tap(layer.testBtn);
  await playing.pass(1);
  const results = GameModules.ViewManager.getView(TeamFightTestResultPanel)!;
  expect(results.list.dataProvider!.length).toBe(100);
  const first = results.list.getElementAt(0) as unknown as TeamFightTestResultItem;
  // Puts the watched seed into a batch row, so its replay button has to produce the same result as
  // the first fight.
  first.data = { ...first.data, seed };
  tap(first.replayBtn);
  await playing.pass(1);
  expect([manager.phase, manager.result]).toEqual([Phase.Battle, result]);
  tap(layer.skipBtn);
  await playing.pass(2);
  expect(GameModules.ViewManager.isShow(TeamFightTestResultPanel)).toBe(true);
  GameModules.ViewManager.close(TeamFightTestBattlePanel);
  await playing.pass(1);
  // Closing has to clear the test flag, and the player must have no run from the test fights.
  expect([manager.isTest, playing.me.teamFight?.run ?? null]).toEqual([false, null]);
});
