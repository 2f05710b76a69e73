/*
 * Plays through a guild member's day against a simulated server: hunting, shop, blessing, tasks,
 * exchange and help with boxes. One session is started before the tests and shared by them, so
 * what one test does to the player or his guild remains for the next. A test acts through the
 * model or a window, lets time pass with `playing.pass` so that messages arrive, and then compares
 * the model or labels. Changes that the player cannot make himself go directly into the server's
 * state with `playing.server.step`.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { changed, guildOf } from '../../../sandbox/alliance/guilds';
import { offerPieces } from '../../../sandbox/support';
import { readBuiltFiles } from '../../../sandbox/testing/builtFiles';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { type ArrayCollection, type DisplayObject, TouchEvent } from '../../engine';
import type { MainPanel } from '../../main/panel/MainPanel';
import { tap as touch } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import type { AllianceHuntingMainWin, AllianceHuntingPanel, AllianceHuntingSettlementPanel } from '../hunting';
import { dueThresholds } from '../hunting/rules';
import type { AllianceBlessPanel } from '../support';
import type { AllianceShopItem, AllianceShopPanel } from './AllianceShopPanel';
import { dueMilestones, GUILD_TAB, GUILD_TASKS } from './rules';

let playing: Playing;
const model = () => GameModules.AllianceModel;
/**
 * Sends the tap event straight to the target, without going through the stage.
 */
const tap = (target: DisplayObject) => target.dispatchEvent(new TouchEvent(TouchEvent.TAP, 0, 0, 0));
/**
 * The type argument is not checked against the name, so the caller has to pass the view class that
 * belongs to it.
 */
const view = <View>(name: Parameters<typeof isOpen>[0]) =>
  GameModules.ViewManager.getView(registry.get(name) as never) as unknown as View;

// The order matters: the built files are read before the session starts, and the player gets his
// level before the guild. The last pause lets the results reach the client.
beforeAll(async () => {
  await readBuiltFiles();
  playing = await startPlaying();
  await playing.gm('level 25');
  await playing.gm('guild 云游');
  await playing.pass(1);
});

test('milestones and damage thresholds without rewards are never due', () => {
  const rewards = [{ id: 1, count: 1 }];
  // 30 points reach both milestones, but 10 has an empty reward list and is dropped, which leaves
  // only 20.
  expect(dueMilestones({ GuildBaseConfig: { guildDailyReward: { 10: [], 20: rewards } } }, 30, [])).toEqual([20]);
  const GuildBossConfig = { 1: { id: 1, damage: 10, rewards: [] }, 2: { id: 2, damage: 20, rewards } };
  const hunt = { damage: 30, count: 1, claimed: [], hasMoved: false };
  expect(dueThresholds(hunt, { GuildBossConfig }).map(({ id }) => id)).toEqual([2]);
});

// Push and local result may arrive in either order, and both must lead to the same total.
test('the total damage counts a fight once, even if it arrives before the reply', async () => {
  const total = model().getHuntingDamage();
  // The stub keeps a real fight from starting, so the test alone decides when damage is reported.
  const ask = vi.spyOn(GameModules.RaidInfoModel, 'sendStartFight').mockImplementation(() => {});
  const push = async (change: { damage: number; count?: number }) => {
    playing.server.step(playing.me.id, (context) => context.push('guildBossChange', change));
    await playing.pass(0.3);
  };
  // In the first round the server has already counted the 500 when the result arrives, so nothing
  // may be added. In the second it still reports the old total, so the client has to add the 500
  // itself.
  for (const told of [total + 500, total]) {
    model().sendHuntingChallenge();
    await push({ damage: told });
    model().afterHunting({ damage: { 1: 500 } });
    expect(model().getHuntingDamage()).toBe(total + 500);
    // Puts damage and count back, so that the next round starts from the same total.
    await push({ damage: total, count: 0 });
  }
  // The following test starts a real fight and needs the original method.
  ask.mockRestore();
});

test('a player hunts with his guild, sees his result and claims the shared rewards', async () => {
  openWindow('AllianceHuntingMainWin');
  // With a maximum of 0 the guild's cheers are complete, although the player still has his own one
  // left. The button has to stay enabled, so that a tap can explain this.
  const most = vi.spyOn(model(), 'getMostHuntingAssists').mockReturnValue(0);
  await playing.pass(0.5);
  const panel = view<AllianceHuntingMainWin>('AllianceHuntingMainWin').getSubViewByIndex(0) as AllianceHuntingPanel;
  expect([panel.cheersLeftLab.text, panel.cheerBtn.enabled], 'a tap says that the cheers are complete').toEqual([
    '今日还可助威1次',
    true,
  ]);
  most.mockRestore();
  model().sendHuntingAssist();
  await playing.pass(0.5);
  expect([panel.cheersLeftLab.text, panel.cheerBtn.enabled]).toEqual(['今日还可助威0次', false]);
  expect([model().getHuntingAssistCount(), model().getHuntingAssistRecords().at(-1)]).toEqual([1, playing.me.id]);
  const before = model().getHuntingDamage();
  // Both calls come before any time passes, so the second one meets a request that is still
  // unanswered.
  model().sendHuntingChallenge(() => GameModules.ViewManager.closeAllPopUp());
  model().sendHuntingChallenge();
  await playing.pass(1);
  expect(model().getHuntingChallangeCnt(), 'a second tap does not start another fight').toBe(1);
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  const result = view<AllianceHuntingSettlementPanel>('AllianceHuntingSettlementPanel');
  // The total was read before the fight, so its growth is this fight's damage and must match the
  // label.
  expect(Number(result.damageLab.text)).toBe(model().getHuntingDamage() - before);
  tap(result.sureBtn);
  await playing.pass(0.5);
  expect([isOpen('AllianceHuntingSettlementPanel'), !!GameModules.RaidMgr.mBattleRaid]).toEqual([false, false]);
  // Raises the guild's damage on the server far enough for the first threshold, which one fight
  // need not reach.
  playing.server.step(playing.me.id, (context) => {
    changed(context, guildOf(context, playing.me.id)!).hunt!.damage = 1e6;
  });
  openWindow('AllianceHuntingMainWin', 1);
  model().sendHuntingReward();
  await playing.pass(1);
  expect(model().checkHuntingDamageRewardIsReceive(1)).toBe(true);
});

test('the open guild shop offers its daily goods again at midnight', async () => {
  // Only a ware with a limit shows a count, and unlimited ones have an empty label.
  const { limit, id } = GameModules.ShopModel.getCfgListByTab(GUILD_TAB).find((ware) => ware.limit > 0)!;
  GameModules.RechargeModel.addRecords(id, limit);
  openWindow('AllianceShopPanel');
  await playing.pass(0.5);
  const { list } = view<AllianceShopPanel>('AllianceShopPanel');
  // The place is searched anew on each call, because a used-up ware moves to the end of the list
  // and returns after the reset.
  const countOf = () => {
    const place = (list.dataProvider as ArrayCollection).source.findIndex((ware) => (ware as { id: number }).id === id);
    return (list.getVirtualElementAt(place) as AllianceShopItem).countLab.text;
  };
  expect(countOf()).toBe(`0/${limit}`);
  // Without purchase counts the whole limit is left again. The event then plays the part of
  // midnight for the open window.
  GameModules.RechargeModel.setBuyCount({});
  dispatch(MessageDef.PLAYER_DAY_UPDATE);
  await playing.pass(0.1);
  expect(countOf()).toBe(`${limit}/${limit}`);
});

test('after a refused or unanswered blessing the button works again, and the task counts the successful one', async () => {
  openWindow('AllianceBlessPanel');
  await playing.pass(0.5);
  const { blessBtn } = view<AllianceBlessPanel>('AllianceBlessPanel');
  // A refusal comes back quickly, so 1 s is enough. Without an answer the client has to give up
  // waiting by itself, for which the test allows 16 s.
  for (const [trouble, seconds] of [
    ['refused', 1],
    ['silent', 16],
  ] as const) {
    playing.server.trouble.guildBless = trouble;
    tap(blessBtn);
    await playing.pass(seconds);
    expect([model().getBlessCount(), blessBtn.enabled]).toEqual([0, true]);
  }
  playing.server.trouble = {};
  touch(blessBtn);
  // No time has passed since the touch, so this 1 is counted by the client ahead of the reply.
  expect(model().getBlessCount(), 'before the server has counted it').toBe(1);
  touch(blessBtn);
  await playing.pass(1);
  expect(model().getBlessCount(), 'both taps count').toBe(2);
  const done = GameModules.TaskModel.getCompletedTaskInfos(GUILD_TASKS);
  expect(done.length).toBeGreaterThan(1);
  const points = model().getTaskPoint();
  GameModules.TaskModel.sendTaskReward(done, GUILD_TASKS);
  await playing.pass(0.5);
  // The points belong to the whole guild, so those of other members may come on top of the 40;
  // hence no exact comparison.
  expect(model().getTaskPoint()).toBeGreaterThanOrEqual(points + 40);
});

test('the exchange board shows offers as members add and withdraw them', async () => {
  const ids = () =>
    model()
      .getExchangeData()
      ?.exchanges.map(({ itemId }) => itemId);
  expect(ids()).toEqual([]);
  // The offer is made on the server, so the client can learn of it only by a message.
  playing.server.step(playing.me.id, (context) => offerPieces(context, 7, [1]));
  await playing.pass(0.5);
  expect(ids()).toEqual([7]);
  model().sendCancelExchange();
  await playing.pass(0.5);
  expect(ids()).toEqual([]);
});

test("members soon respond to a player's request for help with his box, and the waiting time shrinks", async () => {
  // The finish time is in seconds while `now` is in ms, hence the division. 36,000 s are ten
  // hours, long enough to still be running after the help.
  playing.server.step(playing.me.id, ({ player, now }) => {
    player.box.upgradeFinishTime = Math.floor(now / 1000) + 36_000;
  });
  GameModules.BoxLayerModel.sendUpgradeCheck();
  await playing.pass(0.5);
  const end = GameModules.BoxLayerModel.getBoxInfo().upgradeFinishTime!;
  expect(model().checkHaveAllianceAssist(1)).toBe(false);
  GameModules.BoxLayerModel.sendAskForHelp();
  await playing.pass(0.5);
  expect(model().checkHaveAllianceAssist(1)).toBe(true);
  // Nine minutes go by on the server for the members to respond, then 8 s let the results arrive.
  // The box must finish at least an hour earlier than before.
  playing.server.advance(9 * 60_000);
  await playing.pass(8);
  expect(GameModules.BoxLayerModel.getBoxInfo().upgradeFinishTime).toBeLessThanOrEqual(end - 3600);
  const asked = () => model().getEffectiveRecordDataList(true).length;
  expect(asked(), 'other members ask for help too').toBeGreaterThan(0);

  // Windows left open by earlier steps would otherwise lie over the main panel and its guild
  // button.
  GameModules.ViewManager.closeAll();
  openWindow('MainPanel');
  await playing.pass(1);
  touch(view<MainPanel>('MainPanel').entry('guildBtn')!);
  await playing.pass(1);
  expect(isOpen('AllianceEntrancePanel'), 'the bubble with the requests leaves the middle of the button free').toBe(
    true,
  );
  expect(asked()).toBeGreaterThan(0);
  model().sendOneKeyAssistOther();
  await playing.pass(0.5);
  expect(asked()).toBe(0);
});
