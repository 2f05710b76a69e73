/*
 * Starts a fight in the running game, plays its battle, and then plays it twice more with less and
 * less state left to draw on. Both replays must give the same phase, result, number of own heroes,
 * number of actions and script length as the first run. The steps build on each other, since each
 * replay uses what the previous one left in the manager and the model.
 */
import { expect, test } from 'vitest';
import { startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { type BattleWindow, Phase, TeamFightBattleManager } from './TeamFightBattleManager';
import { TeamFightDataManager } from './TeamFightDataManager';

const nothing = (): void => {};
const panel: BattleWindow = {
  actions: { enable: false, addShow: nothing, clearAllAction: nothing },
  updatePhaseUi: nothing,
  updateTimer: nothing,
  playStartBattleAni: nothing,
  createReadyHeros: nothing,
  createSetHeros: nothing,
  close: nothing,
};

test('a fight from before a reload can be replayed, also if the run has continued', async () => {
  const playing = await startPlaying();
  await playing.gm('level 60');
  await playing.gm('teamfight 2');
  const { TeamFightModel: model } = GameModules;
  const [manager, data] = [TeamFightBattleManager.ins(), TeamFightDataManager.ins()];
  model.sendStartBattle(model.roundInfo!.stage + 1);
  await playing.pass(0.5);
  const fought = () => {
    // Has to be read at each call, because clearing the data manager puts a new Battle in place of
    // the old one.
    const { battle } = data;
    return [manager.phase, manager.result, battle.side(true).length, battle.actionCount, battle.script.show.length];
  };

  manager.init(panel);
  manager.startTurn();
  // Puts the first two heroes of the bag in column 3, rows 1 and 2, which is why two own heroes
  // are expected below.
  for (const [row, { uid }] of data.bagHeroDataList.slice(0, 2).entries()) data.changeReady(uid, 3, row + 1);
  manager.runTurn();
  await playing.pass(0.5);
  const first = fought();
  expect([first[0], first[2]]).toEqual([Phase.Battle, 2]);

  // Empties the manager's own placement and seed, so the next init cannot take them from there.
  Object.assign(manager, { replyElves: [], seed: 0 });
  manager.init(panel);
  manager.runTurn();
  expect(fought()).toEqual(first);

  // Now the values in the round info are gone too, and init gets true as its second argument.
  Object.assign(model.roundInfo!, { fightSeed: null, elves: null });
  manager.init(panel, true);
  manager.runTurn();
  expect(fought()).toEqual(first);
  manager.clear();
});
