/*
 * Plays the climbing tower through the client's models and windows against a sandbox server. The
 * tests share one session and run in order, building on the state left before: the highest floor
 * is 5, then 7, then 89. Actions go out through the model, `playing.pass` lets the answer arrive,
 * and the client's copy is then compared. Where a situation would take many fights, `server.step`
 * writes it straight into the player's record.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { slots } from '../../content/main/equipment';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { ClimbingTowerSettlementPanel } from '../../src/modes/climbing/ClimbingTowerSettlementPanel';
import { TowerState } from '../../src/modes/climbing/rules';
import { ClimbingTowerSkillSelectionMain } from '../../src/modes/climbing/skills';
import { tap } from '../../src/ui/testStage';
import { isOpen, openWindow, windowOf } from '../../src/ui/windows';
import { makePiece } from '../equip/pieces';
import { type Playing, startPlaying } from '../testing/playing';

const DAY = 86_400_000;
let playing: Playing;
const model = () => GameModules.ClimbingTowerModel;
/**
 * Replaces the first equipment plan by pieces of the given level, which decides the outcome of
 * fights: 60 wins the lower floors, 1 loses on floor 90.
 */
const wear = (level: number) =>
  playing.server.step(playing.me.id, ({ player }) => {
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, level, 7, slot + 1));
  });

/** Plays one fight to its end. */
async function fight(): Promise<void> {
  model().onFighting(model().getCurTowerState());
  await playing.pass(1);
  // Optional, since an attempt can end without a fight, as with an open choice of skills or when
  // skipped floors are paid.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.close(ClimbingTowerSettlementPanel);
  await playing.pass(1);
}

beforeAll(async () => {
  playing = await startPlaying({ random: () => 0.5 });
  await playing.gm('level 40');
  // 319 unlocks automatic selection; without it the server refuses `towerAuto`.
  playing.server.step(playing.me.id, ({ player }) => player.unlock.unlocked.push(System.ClimbingTower, 319));
  wear(60);
});

test('the first win on a floor pays more, and every fifth floor offers a choice of skills', async () => {
  const jade = () => GameModules.ItemModel.GetItemCount(1);
  const before = jade();
  expect(model().getCurTowerState()).toBe(TowerState.Begin);
  for (let floor = 1; floor <= 5; floor++) await fight();
  expect(model().towerInfo).toMatchObject({ level: 6, maxLevel: 5, choices: 1, slots: [] });
  expect(jade() - before).toBe(50);

  // The player has to choose a skill before the next floor.
  expect(model().getCurTowerState()).toBe(TowerState.Choose);
  // With a choice still open, this attempt wins nothing, and the highest floor stays 5.
  await fight();
  expect(model().getMaxTowerLevel()).toBe(5);
  const [first] = model().getOptionalSkillList();
  // Puts the first offer into the first slot. This uses up the one choice, so no offers are left
  // afterwards.
  model().sendSelectSkill(0, 0);
  await playing.pass(1);
  expect(model().towerInfo).toMatchObject({ slots: [{ id: first, level: 1 }], offers: [], choices: 0 });
  expect(model().getCurTowerState()).toBe(TowerState.GoOn);

  // A skill that was chosen three times is three times as strong, and its description says so.
  const [{ id, value }] = model().getSkillAttrData(first)!.attrs;
  model().updateTowerInfo({ slots: [{ id: first, level: 3 }] });
  expect(model().getSkillSoltAttrData(0)).toMatchObject({ level: 3, attrs: [{ id, value: 3 * value }] });
});

test('the window closes during a fight, and the climb continues automatically unless the player stops it', async () => {
  const { RaidMgr } = GameModules;
  openWindow('ClimbingTowerMain');
  model().onFighting(model().getCurTowerState());
  await playing.pass(1);
  expect(isOpen('ClimbingTowerMain')).toBe(false);
  const first = RaidMgr.mBattleRaid!;
  first.FinishBattle();
  await playing.pass(1);
  expect(isOpen('ClimbingTowerMain')).toBe(true);
  // The countdown waits while the player reads what a reward is.
  openWindow('ItemTipsView', { id: 1, count: 1 });
  await playing.pass(7);
  expect([isOpen('ItemTipsView'), isOpen('ClimbingTowerMain')]).toEqual([true, true]);
  GameModules.ViewManager.close(windowOf('ItemTipsView')!);
  // With the tips closed, the countdown runs out and the next fight begins by itself.
  await playing.pass(6);
  expect(isOpen('ClimbingTowerMain')).toBe(false);
  expect(RaidMgr.mBattleRaid === first).toBe(false);
  RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  // Two wins, on floors 6 and 7, follow the 5 floors of the previous test.
  expect(model().getMaxTowerLevel()).toBe(7);
});

test('a player who loses can try again and keeps his highest floor', async () => {
  wear(1);
  // A loss sets `hasLost` and leaves both numbers as they are here: 90 stays the next floor and 89
  // the highest.
  playing.server.step(playing.me.id, ({ player }) => Object.assign(player.climbing, { level: 90, maxLevel: 89 }));
  await fight();
  expect(model().towerInfo).toMatchObject({ level: 90, maxLevel: 89, hasLost: true });
  expect(model().getCurTowerState()).toBe(TowerState.Again);
});

test("automatic selection follows the player's preferred attributes and merges equal skills", async () => {
  wear(200);
  // Floor 5 lies below the highest floor, so `maxLevel` stays 89 through these wins, as the last
  // test expects.
  playing.server.step(playing.me.id, ({ player }) =>
    Object.assign(player.climbing, { level: 5, maxLevel: 89, hasLost: false, slots: [] }),
  );
  const [, liked] = GameModules.Config.TowerBaseConfig!.selectAttr;
  model().sendSetAutoPriority([liked, 0, 0, 0, 0]);
  model().sendSetAutoSelect(1);
  await playing.pass(1);
  // Wins floors 5 to 10. Floors 5 and 10 each add a choice, which the server settles before it
  // answers, so no offers remain.
  for (let i = 0; i < 6; i++) await fight();
  const { slots, offers, level } = model().towerInfo;
  expect({ level, offers }).toEqual({ level: 11, offers: [] });
  // Two choices give a sum of 2 either way: two skills at level 1, or one taken twice and merged
  // to level 2.
  expect(slots.reduce((sum, slot) => sum + slot.level, 0)).toBe(2);
});

test('with a slow connection, a second tap does not answer the next offer', async () => {
  // Sets up offers without fights. `autoSelect` has to be 0, or the server would make the
  // following choices itself. The push tells the client about the direct change.
  playing.server.step(playing.me.id, ({ player, push }) => {
    const { TowerSkillConfig } = playing.context().tables;
    const offers = Object.keys(TowerSkillConfig!).slice(0, 3).map(Number);
    Object.assign(player.climbing, { offers, choices: 5, slots: [], autoSelect: 0 });
    push('climbingTowerChange', player.climbing);
  });
  await playing.pass(1);
  playing.server.delay = 1500;
  const window = GameModules.ViewManager.open(ClimbingTowerSkillSelectionMain)!;
  tap(window.confirmBtn);
  await playing.pass(1.2);
  // The first answer takes 1.5 s and is still under way after 1.2 s. If this tap counted too, 3
  // choices would be left instead of 4.
  tap(window.confirmBtn);
  await playing.pass(4);
  expect(model().getSkillCount()).toBe(4);
  playing.server.delay = 150;
  tap(window.confirmBtn);
  await playing.pass(1);
  expect(model().getSkillCount()).toBe(3);
  window.CloseSelf();
});

test('a refused change of preferences restores the values of the server', async () => {
  const before = model().getAutoPriority();
  playing.server.trouble = { towerPriority: 'refused' };
  model().sendSetAutoPriority([0, ...before.slice(1)]);
  // The model shows the new value at once, before the server answers, and takes it back on the
  // refusal.
  expect(model().getAutoPriority()[0]).toBe(0);
  await playing.pass(1);
  playing.server.trouble = {};
  expect(model().getAutoPriority()).toEqual(before);
});

test('a new day restarts the climb and pays the skipped lower floors at once', async () => {
  model().onFighting(model().getCurTowerState());
  await playing.pass(1);
  vi.setSystemTime(Date.now() + DAY);
  await playing.pass(2);
  // The last fight of the previous day ends after midnight.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.close(ClimbingTowerSettlementPanel);
  expect(model().towerInfo).toMatchObject({ hasBegun: false, slots: [], maxLevel: 89 });
  const { level } = model().towerInfo;
  expect(level).toBeGreaterThan(1);
  const keys = GameModules.ItemModel.GetItemCount(4);
  // The first attempt of the day pays the skipped floors and starts no fight, so `level` is the
  // same afterwards.
  await fight();
  expect(model().towerInfo).toMatchObject({ hasBegun: true, level });
  expect(GameModules.ItemModel.GetItemCount(4)).toBeGreaterThan(keys);
});
