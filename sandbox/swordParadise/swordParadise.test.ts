/*
 * Plays the sword paradise mode from the client's side: requests go out through the game's models,
 * and the tests then look at coins, windows, the ranking and letters. One player, set up once with
 * level, unlock and equipment, serves all tests, so their order matters. The first test uses up
 * the daily attempts, the second restores them, and the third needs an earlier result to have a
 * rank.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { slots } from '../../content/main/equipment';
import { FightType } from '../../src/battle/fight/fightKinds';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import type { SwordRanking } from '../../src/modes/swordParadise/messages';
import { isOpen, openWindow } from '../../src/ui/windows';
import { makePiece } from '../equip/pieces';
import { type Playing, startPlaying } from '../testing/playing';

const DAY = 86_400_000;
let playing: Playing;
const coins = () => GameModules.ItemModel.GetItemCount(2);

/**
 * Ends the battle at once instead of letting it play out. The optional call tolerates a start that
 * opened no battle.
 */
async function fight(): Promise<void> {
  GameModules.RaidInfoModel.sendStartFight(FightType.SwordParadise);
  await playing.pass(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
}
async function ranking(): Promise<SwordRanking> {
  const shown = vi.fn<(ranking: SwordRanking) => void>();
  MessageCenter.ins().addListener('SWORD_BOSS_RANK_UPDATE', shown, shown);
  GameModules.RaidInfoModel.sendSwordRankInfo();
  await playing.pass(1);
  // The spy was passed twice on registration, the second time as the handle by which it is removed
  // here. Without an answer the next line throws, and the test fails.
  MessageCenter.ins().removeAll(shown);
  return shown.mock.calls[0][0];
}

beforeAll(async () => {
  playing = await startPlaying({ random: () => 0.5 });
  await playing.gm('level 40');
  playing.server.step(playing.me.id, ({ player }) => {
    player.unlock.unlocked.push(System.SwordParadise);
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 60, 7, slot + 1));
  });
});

test('a player fights as often as the daily limit allows, and his best result counts for the ranking', async () => {
  const { dailyChallengeNum, bossId } = GameModules.Config.SwordParadiseBaseConfig!;
  expect((await ranking()).rank).toBe(0);
  for (let i = 0; i < dailyChallengeNum; i++) {
    const before = coins();
    await fight();
    expect(coins()).toBeGreaterThan(before);
  }
  const { rank, damage, ranklist } = await ranking();
  expect(damage).toBeGreaterThan(0);
  expect(ranklist[rank - 1]).toMatchObject({ dbid: playing.me.id, damage });
  // Damage in percent of the boss's health is limited.
  const health = GameModules.Config.MonsterConfig?.[bossId]?.monsterAttrs?.[1] ?? 0;
  // A fiftieth is 2 percent: with 1,000,000 health, the best damage must stay below 20,000. A
  // missing config gives 0 health and fails the test too.
  expect(ranklist[0].damage).toBeLessThan(health / 50);
  expect(new Set(ranklist.map(({ dbid }) => dbid)).size).toBe(ranklist.length);
  const spent = coins();
  await fight();
  expect(coins()).toBe(spent);
});

test('the window closes during a fight and reopens below the result', async () => {
  // The first test has used up the day's attempts, so the count must go back to 0 before another
  // fight.
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.sword, { count: 0 }));
  openWindow('SwordParadiseMainView');
  GameModules.RaidInfoModel.sendStartFight(FightType.SwordParadise);
  await playing.pass(1);
  expect(isOpen('SwordParadiseMainView')).toBe(false);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  expect([isOpen('BattleSettlementView'), isOpen('SwordParadiseMainView')]).toEqual([true, true]);
  GameModules.ViewManager.closeAllPopUp();
});

test("the player's rank is rewarded by letter on the next day, once", async () => {
  const letters = () => playing.context().player.mail.letters.filter(({ title }) => title === '剑冢排行');
  // A few bots fight in each second.
  for (let i = 0; i < 50; i++) playing.server.game.tick();
  // Read after the bots' fights, which can move the player, and before the day changes, which
  // clears the rank.
  const { rank } = await ranking();
  vi.setSystemTime(Date.now() + DAY);
  await playing.pass(2);
  expect(letters()).toHaveLength(1);
  expect(letters()[0].text).toContain(`第${rank}`);
  expect((await ranking()).rank).toBe(0);
  // The player has not fought since the first letter, so another day brings none.
  vi.setSystemTime(Date.now() + DAY);
  await playing.pass(2);
  expect(letters()).toHaveLength(1);
});
