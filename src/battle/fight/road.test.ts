/*
 * Plays whole fights against a sandbox server: the tests send requests or local records, let time
 * pass, and check windows, rewards and the server's data. They share one session from `beforeAll`,
 * so progress, items and open windows carry over from one to the next and their order matters.
 * `opened` waits for windows to appear, and `FinishBattle` or `onExitBattle` cuts a fight short
 * where its full course is not needed.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { peopleOf } from '../../../sandbox/bots/people';
import { chanceFrom } from '../../../sandbox/chance';
import { fightBetween } from '../../../sandbox/fights';
import { playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { SystemSetting } from '../../core/util/SystemSetting';
import { Group } from '../../engine';
import { SpineHelper } from '../../ui/spine';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { EditorBattleView } from '../editor';
import { chosenSpeed } from '../raid/speeds';
import { Fighter } from './Fighter';
import { FightType } from './fightKinds';
import { logData } from './local/sampleRecord';
import { BattleSettlementView } from './windows/BattleSettlementView';
import { BattleWin } from './windows/BattleWin';
import { FashionShowBattleWin } from './windows/DungeonBattleWin';

let playing: Playing;
beforeAll(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // A constant 0.5 keeps whatever draws on this source from varying between runs.
  playing = await startPlaying({ random: () => 0.5 });
});

/**
 * A function, because the view manager is to be read when a test runs, after `beforeAll` has
 * started the game.
 */
const windows = () => GameModules.ViewManager;
const opened = async (type: Parameters<typeof GameModules.ViewManager.isShow>[0], most = 90): Promise<boolean> => {
  // Time passes step by step, at most `most` times, and stops as soon as the window shows; a
  // window that does not come yields false rather than an exception.
  for (let i = 0; i < most && !windows().isShow(type); i++) await playing.pass(1);
  return windows().isShow(type);
};

test('a chapter fight is started, watched, rewarded and closed; a defeat shows ways to become stronger', async () => {
  const { RaidInfoModel, RaidMgr } = GameModules;
  SystemSetting.settingData.battleSpeed = 3;
  const keys = GameModules.ItemModel.GetItemCount(4);
  RaidInfoModel.sendChapterBattle();
  await playing.pass(2);
  expect(windows().isShow(BattleWin)).toBe(true);
  expect(await opened(BattleSettlementView)).toBe(true);
  const view = windows().getView(BattleSettlementView)!;
  expect([view.groupReward.visible, view.groupPowerUp.visible]).toEqual([true, false]);
  tap(view.confirmBtn);
  await playing.pass(1);
  expect([RaidMgr.mBattleRaid, windows().isShow(BattleWin)]).toEqual([undefined, false]);
  // The client's copy and the server's record are both checked, so the two must have moved on to 2
  // together.
  expect([RaidInfoModel.getChapterInfo().id, playing.me.chapters.id]).toEqual([2, 2]);
  expect(GameModules.ItemModel.GetItemCount(4)).toBeGreaterThan(keys);
  windows().closeAllPopUp();

  await playing.gm('chapter 50');
  RaidInfoModel.sendChapterBattle();
  await playing.pass(2);
  // The fight is ended only after a round has begun, since `round` is falsy until then.
  while (!RaidMgr.mBattleRaid?.round) await playing.pass(0.5);
  RaidMgr.mBattleRaid.FinishBattle();
  await playing.pass(1);
  const lost = windows().getView(BattleSettlementView)!;
  expect([lost.groupReward.visible, lost.groupPowerUp.visible]).toEqual([false, true]);
  tap(lost.confirmBtn);
  await playing.pass(1);
  // A lost fight clears the raid like a won one, but leaves the progress at 50.
  expect([RaidMgr.mBattleRaid, playing.me.chapters.id]).toEqual([undefined, 50]);
});

test('the clouds before a fight cover a long screen', async () => {
  // A plain group whose animation ends at once lets the fight open without delay, while the scale
  // set on it can still be read.
  const clouds = Object.assign(new Group(), { setAnimation: () => ({ waitPlayEnd: async () => {} }) });
  const create = vi.spyOn(SpineHelper, 'createAsyncSpine');
  create.mockImplementation((file) => (file === 'sp_ui_yunwuzhuanchang' ? (clouds as never) : null));
  GameModules.RaidModel.doLocalServerData('');
  expect(await opened(BattleWin, 5)).toBe(true);
  // On a stage 1600 high, scaleY would have to be at least 1.25.
  expect(clouds.scaleY * 1280).toBeGreaterThanOrEqual(playing.stage.stageHeight);
  // Without this, later fights would keep getting null for their other animations.
  create.mockRestore();
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
});

test('the result window can show a result alone; a duel can be replayed and is rewarded once', async () => {
  const view = () => windows().getView(BattleSettlementView)!;
  const rows = () => [view().replayBtn, view().groupReward, view().groupTitle].map(({ visible }) => visible);
  // Seven rewards make the first list wide, so that the width check further down notices a list
  // that kept its old size.
  const many = Array.from({ length: 7 }, (_, i) => ({ id: 1, count: i + 1 }));
  openWindow('BattleSettlementView', true, many, { isAutoClose: true, closeCountDown: 2 });
  await playing.pass(1);
  openWindow('ItemTipsView', many[0], view().rewardList);
  // Together 6 have passed, three times the countdown, so the view would be gone had it kept
  // running.
  await playing.pass(5);
  expect(rows(), 'the countdown waits while the player reads').toEqual([false, true, false]);
  windows().close(registry.get('ItemTipsView')!);
  const [flown, closed] = [vi.spyOn(FlyIconAnimHelper, 'flyToBagAnim'), vi.fn()];
  openWindow('BattleSettlementView', true, [{ id: 1, count: 5 }], {
    fightResult: logData(),
    isCallBack: true,
    closeCallBack: closed,
  });
  await playing.pass(3);
  expect(view().rewardList.width, 'the list has the size of the second result').toBeLessThan(200);
  tap(view().replayBtn);
  expect(await opened(BattleWin, 5)).toBe(true);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  // After the replay the result is back with its replay button, and the callback still waits for
  // the player to confirm.
  expect([...rows(), closed.mock.calls.length]).toEqual([true, true, false, 0]);
  tap(view().confirmBtn);
  await playing.pass(1);
  expect([windows().isShow(BattleWin), closed.mock.calls.length]).toEqual([false, 1]);
  // Rewards of the first fight and of the duel.
  expect(flown.mock.calls.filter(([items]) => items.length)).toHaveLength(2);
});

test('claiming a chapter reward also claims the earlier ones, but none twice or too early', async () => {
  const { RaidInfoModel, ItemModel } = GameModules;
  await playing.gm('chapter 31');
  const diamonds = ItemModel.GetItemCount(1);
  // Claiming 3 pays for chapters 1 to 3, so the later claim of 1 adds nothing, and 4 is refused at
  // this progress; the total stays at 300.
  for (const chapter of [3, 1, 4]) {
    RaidInfoModel.sendClaimChapterReward(chapter);
    await playing.pass(1);
  }
  expect([ItemModel.GetItemCount(1) - diamonds, RaidInfoModel.getChapterInfo().rewardChapter]).toEqual([300, 3]);
});

test('costumes are shown in a fight, and the editor can use any skill', async () => {
  // Windows left open by earlier tests belong to the same session and are closed first.
  windows().closeAllPopUp();
  openWindow('FashionInfoView', 28101);
  const clothes = windows().getView(registry.get('FashionInfoView')!)!;
  GameModules.RaidModel.startFashionBattle(GameModules.FashionModel.GetShowServerData());
  expect(await opened(FashionShowBattleWin, 5)).toBe(true);
  expect(windows().getView(FashionShowBattleWin)!.speedBtn.visible).toBe(false);
  expect(clothes.visible, 'the window is hidden during the fight').toBe(false);
  // Leaving through the map has to bring back the window that was hidden for the fight.
  registry.get('GameMap')!.onExitBattle();
  expect(clothes.visible).toBe(true);
  windows().closeAllPopUp();

  GameModules.gm?.('battleEditor');
  const editor = windows().getView(EditorBattleView)!;
  await playing.pass(0.2);
  expect(editor.heroList.dataProvider!.length).toBeGreaterThan(8);
  tap(editor.battleBtn);
  expect(await opened(BattleWin, 5)).toBe(true);
  expect(windows().isShow(EditorBattleView)).toBe(false);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  // No time passes before this check: the raid and its window have to be gone as soon as
  // `FinishBattle` returns.
  expect([GameModules.RaidMgr.mBattleRaid, windows().isShow(BattleWin)]).toEqual([undefined, false]);

  // A record that breaks off in the middle of its JSON is refused with false and does not throw.
  expect(GameModules.RaidModel.doLocalServerData('{"no record')).toBe(false);
  expect(GameModules.RaidModel.doLocalServerData('')).toBe(true);
  expect(await opened(BattleWin, 5)).toBe(true);
});

test('a plain attack looks like that of the weapon, and can throw the opponent of a lifetime member off the field', async () => {
  const [SWORD_FIGHTER, WEAPON, BOW] = [1, 301, 301003];
  const flown = vi.spyOn(GameModules.EntityEffMgr, 'CreateFlyEff');
  const thrown = vi.spyOn(Fighter.prototype, 'flyAnim');
  await playing.gm('level 6');
  await playing.gm('dress 100 7');
  // Writes the kung-fu and the bow straight into the server's data, without a request from the
  // client.
  playing.server.step(playing.me.id, ({ player }) => {
    player.role.kungfuId = SWORD_FIGHTER;
    player.fashion[WEAPON] = BOW;
  });
  // Ascending order puts the lowest level first; `toSorted` works on a copy and leaves the list of
  // people as it was.
  const [weakest] = peopleOf(playing.server, playing.server.newestWorld).toSorted((a, b) => a.level - b.level);
  const rival = playing.context().of(weakest.record);
  // One source serves all ten fights, so each draws on where the last one stopped and they need
  // not turn out alike.
  const random = chanceFrom(1);
  const fight = async () => {
    const record = fightBetween({ random }, FightType.Duel, playerSide(playing.context()), playerSide(rival, -1));
    GameModules.RaidModel.doLocalServerData(JSON.stringify(record));
    // The raid is cleared when a fight ends, so waiting for that keeps the fights from
    // overlapping.
    await playing.until(() => !GameModules.RaidMgr.mBattleRaid);
  };
  for (let i = 0; i < 5; i++) await fight();
  expect(flown.mock.calls[0]?.[0].flyImg?.file).toBe('sp_skill_fly_arrow');
  expect(thrown).not.toHaveBeenCalled();
  // The same player and rival fight before and after this command, so a throw that appears only
  // now can be put down to it.
  await playing.gm('rechargeself 11000001 1');
  for (let i = 0; i < 5; i++) await fight();
  // Without any throw, `lastCall` is undefined and the comparison fails, so this also checks that
  // one took place.
  expect(thrown.mock.lastCall?.[2], 'the flight is not in slow motion like the last hit').toBe(chosenSpeed().speed);

  // A preview shows the same attack.
  flown.mockClear();
  // The recorded flights were cleared just before, so only an arrow from the preview can end the
  // wait below.
  GameModules.RaidModel.startFashionBattle(playerSide(playing.context()).entity.showInfo!);
  await playing.until(() => flown.mock.calls.some(([{ flyImg }]) => flyImg?.file === 'sp_skill_fly_arrow'));
  registry.get('GameMap')!.onExitBattle();
});
