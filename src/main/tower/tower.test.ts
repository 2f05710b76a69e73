/*
 * Tests the tower from two sides. The first test plays through the rules on a sandbox server with
 * the built tables, changing the player's state between requests. The second one starts the UI,
 * writes made-up progress into the models and reads the states of the cells from the opened
 * window. No server takes part in the second test, so its stages can be chosen freely.
 */
import { expect, test, vi } from 'vitest';
import { Server } from '../../../sandbox/core/Server';
import { features as server } from '../../../sandbox/features';
import { TestPlayer } from '../../../sandbox/testing/TestPlayer';
import { builtTables } from '../../../tools/build/tables';
import type { RaidInfo } from '../../battle/fight/RaidInfoModel';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi } from '../../ui/testStage';
import type { BoxTowerItem } from './BoxTowerItem';
import { BoxTowerView } from './BoxTowerView';

const tables = builtTables();
const DEMON_BOSS = { type: 4 };

test("a floor can be won once, within the limit of the player's realm, and then swept at rising prices", async () => {
  // A constant random value keeps chance from changing the outcome between runs.
  const world = new Server({ features: server, tables, random: () => 0.5 });
  const ann = await TestPlayer.enter(world, 'ann001');
  // Wraps the request in a function, so that it is sent when toThrow runs it and the error reaches
  // the matcher.
  const refused = (name: Parameters<TestPlayer['ask']>[0], fields: object) => expect(() => ann.ask(name, fields));
  refused('startFight', DEMON_BOSS).toThrow('还不能挑战');
  world.step(ann.player.id, ({ player: { unlock, formation, role } }) => {
    unlock.unlocked.push(201, 306);
    // These wings make the player strong enough for the first floors.
    Object.assign(formation, { grade: 9, level: 9 });
    // Realm stage 2 allows floors 1 and 2. The last check of this test relies on it.
    role.stage = 2;
  });
  const fight = () => ann.ask('startFight', DEMON_BOSS).fightResult.win;
  // There is no reward before the fight, and after the claim below a second one is refused as
  // well.
  refused('claimFightReward', DEMON_BOSS).toThrow('没有可以领取的奖励');
  expect(fight()).toBe(1);
  expect(ann.ask('claimFightReward', DEMON_BOSS)).toMatchObject({ id: 1 });
  refused('claimFightReward', DEMON_BOSS).toThrow('没有可以领取的奖励');
  // Only floor 1 has been won, so floor 2 cannot be swept yet.
  refused('towerSweep', { stage: 2 }).toThrow('还不能扫荡');

  // The price is measured as the drop in the item count around each sweep: nothing for the first,
  // then 20 and 40. The fourth attempt is refused because the day's sweeps are used up.
  const prices = [1, 2, 3].map(() => {
    const before = ann.player.items[1];
    ann.ask('towerSweep', { stage: 1 });
    return before - ann.player.items[1];
  });
  expect(prices).toEqual([0, 20, 40]);
  refused('towerSweep', { stage: 1 }).toThrow('今天的扫荡次数已经用完');
  // With floor 2 completed, floor 3 would be next, but the realm is still at stage 2, so the fight
  // is refused.
  world.step(ann.player.id, ({ player }) => {
    player.tower.stage = 2;
  });
  refused('startFight', DEMON_BOSS).toThrow('还不能挑战');
});

test("the tower shows the player's position and the available actions", () => {
  startUi(features, tables);
  vi.spyOn(GameModules.UnlockSystem, 'isSystemUnlock').mockReturnValue(true);
  // Sets the models before opening the window, because the view reads them in OnOpen. The earlier
  // window is closed first, so that each call starts with a newly opened one.
  const states = (stage: number, reached: number, cleanOutTime = 0) => {
    GameModules.RaidInfoModel.initData({ demonBossInfo: { stage, cleanOutTime } } as RaidInfo);
    GameModules.RoleModel.roleInfo = { stage: reached } as never;
    GameModules.ViewManager.close(BoxTowerView);
    frame.advance(500);
    const { list, scroller } = GameModules.ViewManager.open(BoxTowerView)!;
    frame.advance(500);
    const cells = [...list.children] as BoxTowerItem[];
    const now = cells.map(({ data, currentState }) => `${data.stageData.roleStageId} ${currentState}`);
    const next = cells.find(({ currentState }) => currentState === 'normal');
    // Compares the lower edge of the cell, less the scrolled distance, with the visible height:
    // the next floor must fit in completely.
    const isNextSeen = !!next && next.y + next.height - list.scrollV <= scroller.height;
    const sweeps = cells.find(({ currentState }) => currentState === 'auto')?.countLabel.text;
    return { list, now, isNextSeen, sweeps };
  };
  expect(states(0, 1).now.slice(0, 2)).toEqual(['1 normal', '2 lock']);
  expect(states(1, 1).now.slice(0, 2)).toEqual(['1 auto', '2 lock']);
  expect(states(1, 1, 1).sweeps, 'the number stands after the text').toMatch(/：\d+\/\d+$/);
  expect(states(2, 3).now.slice(0, 4)).toEqual(['1 finish', '2 auto', '3 normal', '4 lock']);
  const high = states(10, 11);
  // The data holds 13 rows, but the list has cells for only some of them: floor 10 is present and
  // floor 1 is not, which shows that the list was scrolled.
  expect(high.list.dataProvider).toHaveLength(13);
  expect(high.now).toContain('10 auto');
  expect(high.now).not.toContain('1 finish');
  // Stages 3 and 4 are the first ones above the limit of 2 up to which the view does not scroll.
  expect([states(3, 4), states(4, 5), high].map(({ isNextSeen }) => isNextSeen)).toEqual([true, true, true]);
});
