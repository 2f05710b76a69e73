/*
 * Plays the farm against the sandbox server, with taps on real windows, requests through the model
 * and gm commands that prepare a situation. The tests share one player and one session, so they
 * run in order and some need what an earlier one left behind, such as an empty plot, mice on their
 * way or an active card. Time moves in two ways: playing.pass lets the game run for some seconds,
 * while server.advance makes the server's clock jump.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { guildsOf } from '../../../sandbox/alliance/guilds';
import { activateCard } from '../../../sandbox/cards';
import { nearest } from '../../../sandbox/land/people';
import { openMainScreen } from '../../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { wordsOf } from '../../../sandbox/testing/robot/screen';
import { TestPlayer } from '../../../sandbox/testing/TestPlayer';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { LayerManager } from '../../core/view/LayerManager';
import { frame } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { Card } from '../../shop/shop/rows';
import type { Stack } from '../../ui/rows';
import { SkeletonFiles } from '../../ui/spine/SkeletonFiles';
import { centreOf, tap } from '../../ui/testStage';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import type { LandBuildLvupPanel } from './build/LandBuildLvupPanel';
import type { LandPrivilegePanel } from './build/LandPrivilegePanel';
import { LandLog } from './messages';
import type { LandPlantSelectPanel } from './plant/LandPlantSelectPanel';
import type { LandSpeedUpPanel } from './plant/LandSpeedUpPanel';
import { cropOf, FarmItem, robberyTime, SEEDS } from './rules';
import type { LandMainPanel } from './screen/LandMainPanel';
import type { LandCropDetailPanel } from './steal/LandCropDetailPanel';
import type { LandMousePanel, LandMouseStateItem } from './steal/LandMousePanel';
import type { LandStealSettlementPanel } from './steal/results';

/**
 * In milliseconds, as server.advance expects, whereas playing.pass counts seconds.
 */
const HOUR = 3_600_000;
let playing: Playing;
/**
 * The type is a bare cast: the caller has to name the class that belongs to the window, and the
 * window has to be open.
 */
const shown = <View>(name: string) => GameModules.ViewManager.getView(windowOf(name) as never) as View;
const model = () => GameModules.LandModel;
const owned = (id: number) => GameModules.ItemModel.GetItemCount(id);

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 12');
  await playing.pass(3);
  // Clears away the windows that came up after the start, so the first test begins on a free
  // screen.
  GameModules.ViewManager.closeAllPopUp();
});

test('the guide leads through the first planting', async () => {
  const { GuideUtil: guide } = GameModules;
  const step = () => guide.RunningStep;
  guide.Init();
  openWindow('LandMainPanel');
  await playing.pass(1);
  expect(step(), 'the guide waits until the clouds are gone').toBeNull();
  // The clouds need a few seconds to go, and the first step appears after that.
  await playing.pass(4);
  expect(step()).toBe(1);
  const farm = shown<LandMainPanel>('LandMainPanel');
  tap(farm.getBlockItem(0).plantBtn);
  await playing.pass(1);
  expect(step()).toBe(2);
  tap(shown<LandPlantSelectPanel>('LandPlantSelectPanel').plantBtn);
  // Longer than the other waits, because the planting animation runs before the guide goes on.
  await playing.pass(6);
  expect(step()).toBe(3);
  tap(farm.getBlockItem(0).growingGr);
  await playing.pass(1);
  expect(step()).toBe(4);
  tap(shown<LandSpeedUpPanel>('LandSpeedUpPanel').speedUpBtn);
  await playing.pass(4);
  expect(guide.isDuringGuide()).toBe(false);
  // Ripens and harvests the crop of the guide, because the following tests need plot 0 to be
  // empty.
  await playing.gm('farm ripe');
  model().sendPlantHarvestAll();
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
});

test('the farm appears without the clouds if their pictures do not arrive', async () => {
  // The real function is kept before the spy replaces it. Calling SkeletonFiles.dataOf from the
  // mock would lead back into the mock.
  const { dataOf } = SkeletonFiles;
  const files = vi.spyOn(SkeletonFiles, 'dataOf');
  // A promise that never settles plays the part of a picture that does not arrive. Other files
  // load as usual.
  files.mockImplementation((file) => (file === 'sp_ui_yunwu' ? new Promise(() => {}) : dataOf(file)));
  openWindow('LandMainPanel');
  await playing.pass(5);
  const { contentGr, maskGr } = shown<LandMainPanel>('LandMainPanel');
  expect([contentGr.alpha, maskGr.visible]).toEqual([1, false]);
  // The session goes on, so the spy must not stay for the later tests.
  files.mockRestore();
  GameModules.ViewManager.closeAllPopUp();
});

test('a seed is planted, grows overnight, loses a part to thieves, and is harvested', async () => {
  openWindow('LandMainPanel');
  await playing.pass(4);
  const farm = shown<LandMainPanel>('LandMainPanel');
  const seeds = owned(FarmItem.DailySeed);
  tap(farm.getBlockItem(0).plantBtn);
  await playing.pass(1);
  tap(shown<LandPlantSelectPanel>('LandPlantSelectPanel').plantBtn);
  await playing.pass(4);
  expect(owned(FarmItem.DailySeed)).toBe(seeds - 1);
  // The model's own count of available seeds must agree with the bag after planting, with the seed
  // subtracted once and not twice.
  expect(model().getAvailable(FarmItem.DailySeed)).toBe(seeds - 1);
  expect(farm.getBlockItem(0).growingGr.visible).toBe(true);

  // Ten hours are long enough for thieves to come, which the log entries of type 2 and the list of
  // enemies show.
  playing.server.advance(10 * HOUR);
  await playing.pass(3);
  const { land } = playing.me;
  expect(land.logs.filter(({ type }) => type === 2).length).toBeGreaterThan(0);
  expect(model().getEnemyList().length).toBeGreaterThan(0);
  // Makes the crop ready whatever time it still needs, so the harvest does not depend on the
  // length of the jump.
  await playing.gm('farm ripe');
  await playing.pass(1);
  tap(farm.getBlockItem(0).cropsItem);
  await playing.pass(2);
  // A rewardId of 0 marks an empty plot.
  expect(land.blocks[0].rewardId).toBe(0);
  expect(owned(FarmItem.BuildingPoints)).toBeGreaterThan(0);
});

test('where no adverts exist, the player is offered a seed that he has instead of one for an advert', () => {
  // One seed of the second kind and none of the others. The selection therefore has to be at index
  // 1, counted from 0.
  const available = vi.spyOn(model(), 'getAvailable').mockImplementation((id) => Number(id === SEEDS[1]));
  openWindow('LandPlantSelectPanel', 0);
  const { list, plantBtn, adGr } = shown<LandPlantSelectPanel>('LandPlantSelectPanel');
  expect([list.selectedIndex, plantBtn.visible, adGr.visible]).toEqual([1, true, false]);
  available.mockRestore();
  GameModules.ViewManager.closeAllPopUp();
});

test('a seed is also planted if another window closes the farm during the animation', async () => {
  const { blocks } = playing.me.land;
  openWindow('LandPlantSelectPanel', 0);
  tap(shown<LandPlantSelectPanel>('LandPlantSelectPanel').plantBtn);
  GameModules.ViewManager.closeAllPopUp();
  // The request waits for the animation, so nothing is planted at the moment when the windows
  // close. A second later the seed must be in the ground although the farm is gone.
  expect(blocks[0].rewardId).toBe(0);
  await playing.pass(1);
  expect(blocks[0].rewardId).toBeGreaterThan(0);
});

test('a plot that a harvest opens takes a seed at once, also after or during a visit', async () => {
  GameModules.ViewManager.closeAllPopUp();
  openWindow('LandMainPanel');
  await playing.pass(4);
  const farm = shown<LandMainPanel>('LandMainPanel');
  const { land } = playing.me;
  const [{ playerinfo: neighbor }] = model().getNeighborInfo().neighbors;
  const visit = async (): Promise<void> => {
    // The third argument makes the neighbour's farm the shown one. Without it, as in the tests
    // with mice, the details are just loaded.
    model().sendPlantDetail(neighbor.dbid, neighbor.name, true);
    await playing.pass(0.5);
    expect(model().checkIsSelfLand()).toBe(false);
  };
  const ripen = async (level: number): Promise<void> => {
    playing.server.step(playing.me.id, ({ player }) => {
      // One point below the threshold, so the next harvest raises the level and opens a plot.
      player.land.exp = GameModules.Config.PlantLevelConfig![level]!.exp - 1;
    });
    await playing.gm('farm sown');
    await playing.gm('farm ripe');
    await playing.pass(1);
    // Ripening alone must not raise the level, or the harvest that follows would not be what opens
    // the plot.
    expect(land.lv).toBe(level);
  };
  const plant = async (index: number): Promise<void> => {
    // Plots are found by their index field, not by their position in the array.
    const crop = () => land.blocks.find((block) => block.index === index)!.rewardId;
    expect(crop()).toBe(0);
    // The harvest has left its reward window open, and it is closed before the farm is used again.
    GameModules.ViewManager.close(windowOf('GetRewardView')!);
    tap(farm.getBlockItem(index).plantBtn);
    await playing.pass(1);
    tap(shown<LandPlantSelectPanel>('LandPlantSelectPanel').plantBtn);
    await playing.pass(4);
    expect(crop()).toBeGreaterThan(0);
  };
  const harvest = async (seconds: number): Promise<void> => {
    tap(farm.getBlockItem(0).harvestBtn);
    await playing.pass(seconds);
  };
  await playing.gm(`give ${FarmItem.Seed} 9`);
  // First case, without a visit: the harvest at level 1 opens plot 3.
  await ripen(1);
  await harvest(4);
  await plant(3);

  await playing.gm('farm 3');
  await ripen(3);
  // Second case: the player leaves half a second after the harvest, and plot 4 must be ready when
  // he is back.
  await harvest(0.5);
  await visit();
  model().returnSelfDbid();
  await playing.pass(4);
  await plant(4);

  await playing.gm('farm 6');
  await ripen(6);
  await visit();
  // Third case: the harvest itself happens while the neighbour's farm is shown, and it must still
  // open plot 5 at home.
  model().sendPlantHarvestAll();
  await playing.pass(4);
  model().returnSelfDbid();
  await playing.pass(1);
  await plant(5);
});

test('a mouse steals from a neighbour, and a thief can be fought', async () => {
  GameModules.ViewManager.closeAllPopUp();
  model().sendNeighborInfo();
  await playing.pass(1);
  const { neighbors } = model().getNeighborInfo();
  expect(neighbors).toHaveLength(8);
  // The plots of a neighbour are known once his details have arrived, so they are requested for
  // everyone before a target is picked.
  for (const { playerinfo } of neighbors) model().sendPlantDetail(playerinfo.dbid, playerinfo.name);
  await playing.pass(1);
  // Both calls of some() stop at the first plot that accepts the mouse, so one robbery is started
  // at most.
  const isSent = neighbors.some(({ playerinfo: { dbid } }) =>
    model()
      .getLandBlockInfos(dbid)!
      .some(({ index }) => model().sendPlantRob(index, 1, dbid)),
  );
  await playing.pass(1);
  expect([isSent, model().getRobList().length]).toEqual([true, 1]);
  const [{ playerinfo, index }] = model().getRobList();
  const plot = model()
    .getLandBlockInfos(playerinfo.dbid)!
    .find((block) => block.index === index)!;
  // The time that the window would promise for two mice, worked out with the same rule and the
  // player's present tiredness.
  const announced = robberyTime(cropOf(GameModules.Config, plot)!.stealTime, 2, model().getMouseTired());
  await playing.gm(`give ${FarmItem.Mouse} 2`);
  model().sendPlantRob(index, 2, playerinfo.dbid);
  await playing.pass(0.5);
  const left = model().getRobList()[0].finishtime - GameServer.serverTimeMilli;
  // The tolerance of one second covers the half second that has passed since the request.
  expect(Math.abs(left - announced), 'more mice take as long as their window says').toBeLessThan(1000);
  // Stops one minute before the end, where a newly calculated duration for three mice would
  // clearly move the finish.
  playing.server.advance(left - 60_000);
  await playing.pass(1);
  const { finishtime } = model().getRobList()[0];
  model().sendPlantRob(index, 3, playerinfo.dbid);
  await playing.pass(0.5);
  expect(model().getRobList()[0], 'a third mouse does not delay the others').toMatchObject({ count: 3, finishtime });
  // Far beyond the finish, so the mice have returned and the list is empty.
  playing.server.advance(2 * HOUR);
  await playing.pass(4);
  expect(model().getRobList()).toEqual([]);
  expect(playing.me.land.logs.some(({ type }) => type === 3)).toBe(true);

  for (const line of ['farm sown', 'farm ripe', 'farm thief']) await playing.gm(line);
  await playing.pass(1);
  const robbed = model()
    .getSelfLandInfo()!
    .blockInfos.find(({ robber }) => robber)!;
  expect(model().hasRobberOnMyLand()).toBe(true);
  // The request needs both the plot and the robber standing on it, as the owner's own land info
  // gives them.
  model().sendFightRobber(robbed.index, robbed.robber!);
  await playing.pass(2);
  const [fight] = model().getFightLogList();
  expect(fight.playerInfos[1].dbid).toBe(robbed.robber!.dbid);
  // The fight may end either way. The robber has to be gone exactly when it was won.
  expect(!model().getSelfLandBlockInfo(robbed.index)!.robber).toBe(fight.isWin);
});

test('a double tap recalls the mice from one farm only', async () => {
  await playing.gm(`give ${FarmItem.Mouse} 6`);
  const { neighbors } = model().getNeighborInfo();
  for (const { playerinfo } of neighbors) model().sendPlantDetail(playerinfo.dbid, playerinfo.name);
  await playing.pass(1);
  // Sends one mouse to the first plot of each farm that accepts it, which fills the window with
  // several rows.
  for (const { playerinfo } of neighbors)
    model()
      .getLandBlockInfos(playerinfo.dbid)!
      .some(({ index }) => model().sendPlantRob(index, 1, playerinfo.dbid));
  await playing.pass(1);
  const robbed = model().getRobList().length;
  // With a single row, no other could move up, and the test would prove nothing.
  expect(robbed).toBeGreaterThan(1);
  openWindow('LandMousePanel');
  await playing.pass(1);
  const { list } = shown<LandMousePanel>('LandMousePanel');
  // The row is looked up again at each tap, so the second tap meets whichever row is first by
  // then.
  const recall = () => tap((list.getElementAt(0) as LandMouseStateItem).recallBtn);
  recall();
  // Advances in small steps until the recalled row has gone. The second tap then follows at once,
  // on the row that took its place.
  await vi.waitFor(async () => {
    await playing.pass(0.1);
    expect(list.numElements).toBe(robbed - 1);
  });
  recall();
  await playing.pass(1);
  expect(model().getRobList(), 'the next row has moved up during the double tap').toHaveLength(robbed - 1);
  GameModules.ViewManager.closeAllPopUp();
});

test('the window of a robbed plot shows the number of mice there, so that its button does not withdraw any', async () => {
  // Uses a robbery that the test before has left running.
  const [{ playerinfo, index }] = model().getRobList();
  // Raises the number on that plot to two, so that it differs from a single mouse.
  model().sendPlantRob(index, 2, playerinfo.dbid);
  openWindow('LandMainPanel');
  model().sendPlantDetail(playerinfo.dbid, playerinfo.name, true);
  await playing.pass(1);
  openWindow('LandCropDetailPanel', index);
  await playing.pass(1);
  tap(shown<LandCropDetailPanel>('LandCropDetailPanel').actBtn);
  await playing.pass(1);
  // Pressing the button without touching the number must confirm the two mice that are there.
  expect(model().getStealInfo(playerinfo.dbid)!.count).toBe(2);
});

test('guild members help with a building and against a thief', async () => {
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  await playing.gm('guild 云上');
  for (const line of ['give 33 5000', 'farm sown', 'farm ripe', 'farm thief']) await playing.gm(line);
  await playing.pass(1);
  const { land } = playing.me;
  model().sendBuildUpgrade(2);
  await playing.pass(1);
  // The end is remembered before anyone helps. It is the value that the help has to undercut.
  const end = land.buildUpgrade[2];
  const robbed = land.blocks.find(({ robber }) => robber)!;
  openWindow('LandMainPanel');
  model().sendBuildAssist(2);
  model().sendFightAssist(robbed.index, robbed.robber!.dbid);
  await playing.pass(1);
  // Help arrives over time, so the clock goes forward minute by minute, for eight minutes at most,
  // and stops early once no plot has a robber.
  for (let minute = 0; minute < 8 && land.blocks.some(({ robber }) => robber); minute++) {
    playing.server.advance(60_000);
    await playing.pass(1);
  }
  // A finished upgrade has no entry any more. It counts as 0 and so as earlier than the old end.
  expect(land.buildUpgrade[2] ?? 0).toBeLessThan(end);
  expect(land.blocks.find(({ index }) => index === robbed.index)!.robber).toBeUndefined();
  expect(isOpen('LandRobberBattleResultPanel')).toBe(true);
});

test('the window of a building explains why it cannot be upgraded or hastened', async () => {
  GameModules.ViewManager.closeAllPopUp();
  const { land } = playing.me;
  // Building 1 is ahead at level 3 while the others stand at 1, which blocks it. Emptying
  // buildUpgrade also ends what the test before has started.
  Object.assign(land, { buildLv: { 1: 3, 2: 1, 3: 1 }, buildUpgrade: {} });
  // The negative amount takes away every haste item that the player owns, while the building
  // points rule out a lack of materials as the reason.
  for (const line of [
    'farm ripe',
    `give ${FarmItem.BuildingPoints} 5000`,
    `give ${FarmItem.Haste} -${owned(FarmItem.Haste)}`,
  ])
    await playing.gm(line);
  openWindow('LandBuildLvupPanel', 1);
  await playing.pass(1);
  const panel = () => shown<LandBuildLvupPanel>('LandBuildLvupPanel');
  tap(panel().upgradeBtn);
  // The tap leads to a tip that names the building and the level it needs, and no upgrade may have
  // begun.
  expect([wordsOf(LayerManager.UI_Tips), land.buildUpgrade]).toEqual([expect.stringContaining('灵泉井达到2级'), {}]);
  // Building 2 is at level 1 and not held back by the others, so its upgrade starts and the button
  // for skipping can be tried.
  openWindow('LandBuildLvupPanel', 2);
  await playing.pass(1);
  tap(panel().upgradeBtn);
  await playing.pass(1);
  tap(panel().skipBtn);
  await playing.pass(1);
  // Without a haste item there is a tip about the shortage, and the window for choosing an amount
  // stays closed.
  expect([isOpen('BoxLevelUpSkipView'), wordsOf(LayerManager.UI_Tips)]).toEqual([
    false,
    expect.stringContaining('不足'),
  ]);
  GameModules.ViewManager.closeAllPopUp();
});

test('the loot of several mice is shown together', async () => {
  GameModules.ViewManager.closeAllPopUp();
  openWindow('LandMainPanel');
  // Three results arrive half a second apart, two of them with the same item. The window has to
  // add them up: 2 + 2 = 4 of item 101 and 2 of item 102.
  for (const id of [101, 102, 101]) {
    const rewards = [{ id, count: 2 }];
    playing.server.step(playing.me.id, ({ push }) => push('landRobResult', { dbid: '1', index: 1, rewards }));
    await playing.pass(0.5);
  }
  const { list } = shown<LandStealSettlementPanel>('LandStealSettlementPanel');
  expect(list.children.map((cell) => (cell as ItemRenderer<Stack>).data)).toMatchObject([
    { id: 101, count: 4 },
    { id: 102, count: 2 },
  ]);
});

test('with the privilege card, the mice of a new owner steal while he is away', async () => {
  // A second player with the farm unlocked and a fresh card, who leaves at once so that his mice
  // work in his absence.
  const friend = await TestPlayer.enter(playing.server, 'friend');
  playing.server.step(friend.player.id, (context) => {
    context.player.unlock.unlocked.push(System.Farm);
    activateCard(context, Card.Land, 1);
  });
  friend.leave();
  // Counts just the loot entries added by this call. After each jump the friend enters and leaves
  // again, so every period is a separate absence.
  const lootAfter = async (...times: number[]): Promise<number> => {
    const loot = () => friend.player.land.logs.filter(({ type }) => type === LandLog.Loot).length;
    const before = loot();
    for (const hours of times) {
      playing.server.advance(hours * HOUR);
      (await TestPlayer.enter(playing.server, 'friend')).leave();
    }
    return loot() - before;
  };
  expect(await lootAfter(1, 12)).toBeGreaterThan(0);

  const card = friend.player.cards[Card.Land];
  const { expireTime } = card;
  // The card ends halfway through the next twelve hours. The first half must still bring loot, and
  // the twelve hours after that none.
  card.expireTime = playing.server.now() + 6 * HOUR;
  expect(await lootAfter(12), 'until the card expires').toBeGreaterThan(0);
  expect(await lootAfter(12)).toBe(0);
  // Puts the card back, so that the last case fails because of the guild and not because of the
  // expiry.
  card.expireTime = expireTime;

  playing.server.step(friend.player.id, (context) => {
    const [guild] = guildsOf(context);
    const people = [friend.player, ...nearest(context, friend.player.land.lv, 100)];
    // Up to a hundred of the nearest players join the friend's guild, copied from the first member
    // with their own ids. With spareGuild on, nobody is left to steal from.
    guild.members = people.map(({ id }) => ({ ...guild.members[0], playerid: id }));
    friend.player.land.auto.spareGuild = true;
  });
  expect(await lootAfter(12), 'members of his guild are spared').toBe(0);
});

test('a login switches the automation of the card on, unless the player has stopped it', async () => {
  await openMainScreen(playing, 12);
  const { server, me, pass } = playing;
  // Cuts the connection, gives the game seven seconds to log in again, and returns whether the
  // automation is on.
  const reconnect = async (): Promise<boolean> => {
    server.game.connectionOf(me)!.close();
    await pass(7);
    return model().isLandCardAuto;
  };
  // Without a card, a login must not switch anything on.
  expect(await reconnect()).toBe(false);
  server.step(me.id, (context) => activateCard(context, Card.Land, 1));
  expect(await reconnect()).toBe(true);
  // A plot shows what its owner receives: 3 % more for the building and 20 % for the card.
  expect(model().getHarvestBonus()).toBe(2300);
  // Stopping by hand has to outlast the next login.
  openWindow('LandPrivilegePanel');
  tap(shown<LandPrivilegePanel>('LandPrivilegePanel').stopBtn);
  expect(await reconnect()).toBe(false);
  // The server must learn of the stop too, because it also acts for a player who is away.
  expect(me.land.auto).toMatchObject({ steal: false, cook: false });

  // A reloaded page has forgotten the choice. The server then works for the absent player, too.
  Object.assign(model(), { isStopped: false });
  expect(await reconnect()).toBe(true);
  expect(me.land.auto).toMatchObject({ steal: true, cook: true });
});

test('refusals of the automation are silent, and it ends with the card', async () => {
  const { server, me, pass } = playing;
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  // The server now refuses the requests for cooking. Thirteen seconds give the automation, still
  // on from the test before, time to run into that.
  server.trouble = { landCook: 'refused', landCookReward: 'refused' };
  await pass(13);
  server.trouble = {};
  // The refusals may neither switch the automation off nor show the player a tip.
  expect([model().isLandCardAuto, told.mock.calls]).toEqual([true, []]);
  // The pushed card runs out two seconds later, well within the nine seconds that follow.
  const card = { expireTime: server.now() + 2000, claimTime: 0 };
  server.step(me.id, ({ push }) => push('privilegeCards', { cards: { [Card.Land]: card } }));
  await pass(9);
  expect(model().isLandCardAuto).toBe(false);
});

test('the farm opens on the own plots, also after a visit that another window has ended', async () => {
  openWindow('LandMainPanel');
  const [{ playerinfo }] = model().getNeighborInfo().neighbors;
  // Starts a visit, which closing the windows below has to end without a call of returnSelfDbid.
  model().sendPlantDetail(playerinfo.dbid, playerinfo.name, true);
  await playing.pass(1);
  expect(model().checkIsSelfLand()).toBe(false);
  GameModules.ViewManager.closeAllPopUp();
  expect(model().checkIsSelfLand()).toBe(true);
});

test('a tap on a crop counts as a tap on the button that its plot shows', async () => {
  GameModules.ViewManager.closeAllPopUp();
  openWindow('LandMainPanel');
  await playing.pass(4);
  const plot = shown<LandMainPanel>('LandMainPanel').getBlockItem(4);
  // Gives the plot a crop that ripens in the given time, negative for a ripe one, and returns what
  // lies under the centre of the crop's picture.
  const tapped = (ripensIn: number) => {
    const finishTime = playing.server.now() + ripensIn;
    // The other fields come from the plot's real info. Clearing the robber keeps a thief from
    // changing which button is shown.
    plot.init({ ...plot.info!, isUnlock: true, rewardId: 1, curCount: 9, finishTime, robber: undefined });
    // Lets the stage run for a moment, so the positions are up to date before the hit is tested.
    frame.advance(400);
    const { x, y } = centreOf(plot.cropsItem);
    return playing.stage.hitTest(x, y);
  };
  // On the own farm, a growing crop leads to the group for growing and a ripe one to the harvest
  // button.
  expect([tapped(HOUR), tapped(-HOUR)]).toEqual([plot.growingGr, plot.harvestBtn]);
  const [{ playerinfo }] = model().getNeighborInfo().neighbors;
  model().sendPlantDetail(playerinfo.dbid, playerinfo.name, true);
  await playing.pass(1);
  // On a neighbour's farm, the ripe crop leads to the button for stealing instead.
  expect([tapped(HOUR), tapped(-HOUR)]).toEqual([plot.growingGr, plot.stealBtn]);
  GameModules.ViewManager.closeAllPopUp();
});

test('a crop that the tables do not know leaves its plot plain', async () => {
  openWindow('LandMainPanel');
  await playing.pass(4);
  const plot = shown<LandMainPanel>('LandMainPanel').getBlockItem(1);
  // The finish time is already reached and the plot is open, so just the unknown crop can keep the
  // buttons away.
  plot.init({ ...plot.info!, isUnlock: true, rewardId: 777, curCount: 4, finishTime: playing.server.now() });
  const { growingGr, harvestBtn, stealingGr, stealBtn, banGr, plantBtn } = plot;
  // Filtering for the visible parts shows in a failure which of them appeared by mistake.
  expect([growingGr, harvestBtn, stealingGr, stealBtn, banGr, plantBtn].filter(({ visible }) => visible)).toEqual([]);
});
