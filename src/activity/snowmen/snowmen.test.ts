/*
 * Plays the snowman event on a sandbox server with a connected client and checks its rules,
 * requests, windows and letters. One player, started once, serves the whole run, so items, stars
 * and selections carry over and the order of the tests matters. A test usually sends a request
 * through `data()`, lets time pass so that the answer arrives, and then compares what client and
 * server hold. Two tests call the draw handler directly to get thousands of rolls, and they put
 * the player's items back afterwards. The last test moves the clock past the end of the event.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { runById, tell } from '../../../sandbox/activity/runs';
import { evenChance } from '../../../sandbox/chance';
import { give } from '../../../sandbox/items/counts';
import { snowmen } from '../../../sandbox/snowmen';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { TestPlayer } from '../../../sandbox/testing/TestPlayer';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { ActivitySnowmanMakeData, OWN_DESIGN } from './ActivitySnowmanMakeData';
import type { PartRow } from './rows';
import { chancesOf, foundWith, partsToSend, starsFor } from './rules';
import { SnowmanMakingMainPanel } from './SnowmanMakingMainPanel';
import { SnowmanMakingPanel } from './SnowmanMakingPanel';
import { SnowmanMakingResultPanel } from './SnowmanMakingResultPanel';

const DAY = 86_400_000;
const [SNOWBALL, CRYSTAL] = [540_001, 540_002];
let playing: Playing;
const data = (): ActivitySnowmanMakeData => ActivitySnowmanMakeData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/** Gives items to the player and notifies the client. */
const own = async (...things: number[]): Promise<void> => {
  playing.server.step(playing.me.id, (context) => {
    // Part ids are translated to the ids of their items; an id that is no part, such as
    // `SNOWBALL`, is given as it is.
    const ids = things.map((id) => data().getBodyConfigById(id)?.itemId ?? id);
    give(
      context,
      ids.map((id) => ({ id, count: 1 })),
    );
    tell(runById(context, data().id)!);
  });
  // Gives the notification time to arrive, so that callers can read the new state from the client
  // right away.
  await playing.pass(0.4);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  await playing.gm('level 20');
  await playing.gm('event 5401 on 14');
  await playing.pass(2);
});
beforeEach(() => {
  // Clears a refusal that an earlier test may have left behind if it failed halfway.
  playing.server.trouble = {};
});

/**
 * The tens digit of the id becomes the style, so part 23 belongs to style 2. The texts stay empty
 * because the rules tested here work on ids.
 */
const part = (id: number): PartRow => ({
  id,
  itemId: id,
  style: Math.floor(id / 10),
  picture: '',
  silhouette: '',
  sort: 0,
});

test('known parts are used first, and then the chosen parts in the order of their slots', () => {
  const chosen = { 1: 12, 2: 23, 3: 31, 5: 0, 6: 61 };
  const recipe = [11, 23, 42, 61].map(part);
  // The known recipe parts 23 and 61 come first. Slots 1 to 6 then add 12 and 31, while the 0 in
  // slot 5 counts as empty and 23 and 61 are not sent twice.
  expect(partsToSend(recipe, ({ id }) => id === 23 || id === 61, chosen)).toEqual([23, 61, 12, 31]);
  // `partsToSend` changes the map it receives: slots whose part was already sent as a known one
  // become -1.
  expect(chosen).toMatchObject({ 2: -1, 6: -1 });
  expect(
    partsToSend([11, 23].map(part), () => false, { 1: 12, 2: 22, 4: 41 }),
    'at most as many parts as the snowman needs',
  ).toEqual([12, 22]);
});

test('correct parts give stars, and known parts stay known', () => {
  const row = { requiredBody: [11, 23, 42, 61], condition: [2, 3, 4] } as Parameters<typeof starsFor>[0];
  // 42 was known before, and of the tried parts 11 is correct and 22 is wrong. That makes two
  // correct parts, which meets the first condition (2) but not the second (3), hence one star. A
  // single part, or no list at all, gives 0.
  const found = foundWith(row, [42], [11, 22, 42]);
  expect([found, starsFor(row, found), starsFor(row, [11]), starsFor(row)]).toEqual([[11, 42], 1, 0, 0]);
});

test('draws follow the chances shown to the player', () => {
  const { context } = playing;
  const pool = data().getBodyLotteryConfigByType(1);
  const rolls = 10_000;
  const drawn = new Map<number, number>();
  const owned = [11, 23, 41];
  const shown = chancesOf(pool, (id) => owned.includes(id));
  // The chances must still add up to 1 although three parts are owned and can no longer be drawn.
  expect(shown.reduce((sum, { chance }) => sum + chance, 0)).toBeCloseTo(1);
  const items = Object.fromEntries(owned.map((id) => [data().getBodyConfigById(id)!.itemId, 1]));
  const me = context();
  const before = { ...me.player.items };
  for (let i = 0; i < rolls; i++) {
    // Sets the same items before each roll. Otherwise a part drawn earlier would count as owned
    // and shift the chances, and the snowball for the next roll would be missing.
    me.player.items = { ...items, [SNOWBALL]: 1 };
    const told: { part: number }[] = [];
    // The object inherits everything from the real context and replaces just two members: each
    // roll gets its own source of chance, and the draw message is caught here instead of going to
    // the client.
    const listening = Object.assign(Object.create(me), {
      random: evenChance(i),
      push: (name: string, said: never) => name === 'snowmanDraw' && told.push(said),
    });
    snowmen.requests!.snowmanDraw!(listening, { id: data().id, index: 0 });
    drawn.set(told[0].part, (drawn.get(told[0].part) ?? 0) + 1);
  }
  me.player.items = before;
  expect([...drawn.keys()].some((id) => owned.includes(id))).toBe(false);
  // A part that never came up counts as 0. Two digits allow a difference below 0.005, which is
  // fewer than 50 of the 10,000 rolls.
  for (const { id, chance } of shown) expect((drawn.get(id) ?? 0) / rolls).toBeCloseTo(chance, 2);
});

test('a draw costs one item and gives a new part; without the item it is refused', async () => {
  const drawn: number[] = [];
  const owner = {};
  MessageCenter.ins().addListener(MessageDef.SNOWMAN_MAKE_DRAW_UPDATE, ({ id }) => drawn.push(id), owner);
  // The player has no snowball yet, so neither a message nor a part may follow.
  data().sendDraw(0);
  await playing.pass(0.5);
  expect([drawn, data().extra.parts]).toEqual([[], []]);
  await own(SNOWBALL, SNOWBALL);
  data().sendDraw(0);
  // Sent while the first request is still pending. With two snowballs in hand, one must be left
  // afterwards.
  data().sendDraw(0);
  await playing.pass(0.5);
  expect([drawn, count(SNOWBALL)], 'the second request is not sent').toEqual([data().extra.parts, 1]);
  // Makes the sandbox refuse the next draw. The refusal must cost nothing and must also end the
  // pending state, or the draw after it would never be sent.
  playing.server.trouble.snowmanDraw = 'refused';
  data().sendDraw(0);
  await playing.pass(0.5);
  playing.server.trouble = {};
  data().sendDraw(0);
  await playing.pass(0.5);
  expect([drawn.length, count(SNOWBALL)], 'drawing works again after a refusal').toEqual([2, 0]);
  // The listener is registered under `owner`, so this removes it and later draws no longer reach
  // `drawn`.
  MessageCenter.ins().removeAll(owner);
});

test('a player with all parts of a pool draws other items with the displayed chances', () => {
  const me = playing.context();
  const before = { ...me.player.items };
  const all = data().getBodyLotteryConfigByType(2);
  // Owning every part of the pool leaves nothing new to draw, which brings the spare rewards into
  // play.
  const items = Object.fromEntries(all.map(({ id }) => [data().getBodyConfigById(id)!.itemId, 1]));
  const found = new Map<number, number>();
  const rolls = 3000;
  for (let i = 0; i < rolls; i++) {
    me.player.items = { ...items, [CRYSTAL]: 1 };
    // The request counts pools from 0 while the configuration counts types from 1, so index 1
    // draws from type 2.
    snowmen.requests!.snowmanDraw!(me, { id: data().id, index: 1 });
    expect(me.player.items[CRYSTAL]).toBe(0);
    // The items were reset before the roll, so the reward can be recognised by an item count that
    // equals its configured amount.
    const [spare] = data()
      .getSpareRewards(2)
      .filter(({ id, count }) => me.player.items[id] === count);
    found.set(spare.id, (found.get(spare.id) ?? 0) + 1);
  }
  me.player.items = before;
  // Exactly three different rewards must have appeared. With one digit, each share may differ from
  // 1/3 by less than 0.05, which is 150 of the 3000 rolls.
  expect([...found.values()].map((times) => times / rolls)).toEqual([1, 2, 3].map(() => expect.closeTo(1 / 3, 1)));
});

test('trying out parts reveals the recipe of a snowman', async () => {
  const [first] = data().getAppearanceConfig();
  await own(11, 21, 22, 41);
  const chosen = data().getCachePartTypeMap(first.id);
  Object.assign(chosen, { 1: 11, 2: 22 });
  data().sendMake(first.id, chosen);
  await playing.pass(0.5);
  // Part 11 is correct and 22 is not, and one correct part is enough for the first star of this
  // snowman.
  expect([data().getSnowmanStar(first.id), data().getTotalStar()]).toEqual([1, 1]);
  expect(data().getCachePartTypeMap(first.id), 'correct parts stay selected, the others are removed').toEqual({
    1: 11,
  });
  data().sendMake(first.id, { 1: 11, 2: 66 });
  await playing.pass(0.5);
  expect(data().getSnowmanStar(first.id), 'the player does not own the part').toBe(1);
  // Jade is compared as a difference because the player may already have some. The snowballs are
  // compared as a total, which relies on the earlier draw test having used up all of them.
  const jade = count(1);
  data().sendMake(first.id, { 1: 11, 2: 21, 4: 41 });
  await playing.pass(0.5);
  expect([data().getSnowmanStar(first.id), count(1) - jade, count(SNOWBALL)]).toEqual([3, 60, 1]);
  const stage = data().getStageRewardsConfig()[0];
  const { stageGr } = GameModules.ViewManager.getView(SnowmanMakingResultPanel)!;
  expect([data().isStarRewardWaiting(stage), stageGr.visible], 'a ribbon announces the reward').toEqual([true, true]);
  await playing.pass(3.2);
  expect(stageGr.visible).toBe(false);
  const crystals = count(CRYSTAL);
  // Three requests for the same reward, two at once and one after the answer, may add the two
  // crystals only once.
  data().sendStarReward(0);
  data().sendStarReward(0);
  await playing.pass(0.5);
  data().sendStarReward(0);
  await playing.pass(0.5);
  expect([count(CRYSTAL) - crystals, data().isRecievedStarReward(3)]).toEqual([2, true]);
});

test('the highest side of the pass reveals a recipe, and its owned parts are preselected', async () => {
  const id = 2;
  await own(12);
  // The highest side is not paid for yet, so this request must leave the recipe locked. The same
  // request succeeds after the payment below.
  data().sendUnlock(id);
  await playing.pass(0.5);
  expect(data().checkSnowmanWarOrderUnlock(id)).toBe(false);
  GameModules.RechargeModel.sendRecharge(data().pass!.advancedPayId);
  await playing.pass(1);
  data().sendUnlock(id);
  await playing.pass(0.5);
  // Earlier draws may have given parts of this recipe, too.
  const owned = data().getAppearanceConfigById(id)!.requiredBody.filter(data().checkHavePart);
  expect(owned).toContain(12);
  // Integer keys are listed in ascending order, so the selection comes out by slot and can be
  // compared with the owned parts in recipe order.
  expect(Object.values(data().getCachePartTypeMap(id))).toEqual(owned);
  data().resetCachePartTypeMap(id);
  expect(data().cachePartTypeMap[id], 'resetting removes the selection').toEqual({});
});

test('designs can be published, and each can be liked once a day', async () => {
  // The -1 stands for an empty slot and must be missing from the design that comes back.
  data().sendUploadDesign({ 1: 11, 4: 41, 6: -1 });
  data().sendDesignList();
  await playing.pass(0.5);
  data().sendDesignInfo();
  await playing.pass(0.5);
  expect(data().getCachePartTypeMap(OWN_DESIGN)).toEqual({ 1: 11, 4: 41 });
  const [{ dbid, like }] = data().cacheDesignList!;
  const coins = count(2);
  // The second like on the same day must change nothing: one more like and 500 coins in total.
  for (let times = 0; times < 2; times++) {
    data().sendLike(dbid);
    await playing.pass(0.5);
  }
  expect([data().checkIsLike(dbid), data().cacheDesignList![0].like - like, count(2) - coins]).toEqual([true, 1, 500]);
  const friend = await TestPlayer.enter(playing.server, 'friend');
  friend.player.level = playing.me.level;
  friend.ask('snowmanLike', { id: data().id, dbid: playing.me.id });
  await playing.pass(0.5);
  expect(data().getLikeCount(), 'the owner hears of a like').toBe(1);
  // A new day makes the design likeable again.
  playing.server.advance(DAY);
  await playing.pass(2);
  expect([data().checkIsLike(dbid), data().getLikeCount()]).toEqual([false, 37]);
});

test('drawn parts are shown once, also if the window closes during the animation', async () => {
  await own(SNOWBALL, SNOWBALL);
  // Replaces the reward window, so that calls are recorded and nothing opens over the window under
  // test.
  const open = vi.spyOn(GetRewardView, 'OpenWithItems').mockImplementation(() => {});
  // Calls with an empty list are left out, since they show the player nothing.
  const told = (): number => open.mock.calls.filter(([items]) => items.length).length;
  // Earlier reward windows cover this one.
  GameModules.ViewManager.closeAll();
  const window = GameModules.ViewManager.open(SnowmanMakingMainPanel)!;
  await playing.pass(1.5);
  tap(window.pool1.drawBtn);
  await playing.pass(1);
  expect([window.drawShow.visible, told()]).toEqual([true, 0]);
  // Closes the window in the middle of the animation. The long wait afterwards would also catch a
  // second announcement by a timer that is still running.
  GameModules.ViewManager.close(window);
  await playing.pass(5);
  expect(told()).toBe(1);
  open.mockRestore();
});

test('updates of the event keep the parts that the player has selected', async () => {
  await own(11, 43);
  const window = GameModules.ViewManager.open(SnowmanMakingPanel)!;
  await playing.pass(1);
  tap(window.typeList.getChildAt(0)!);
  // Parts owned from earlier tests may be preselected, so the selection is emptied before one part
  // is tapped.
  tap(window.resetBtn);
  tap(window.partList.getChildAt(1)!);
  expect([window.getSetPartCount(), window.countLab.text]).toEqual([1, '1/6']);
  // A snowball is no part, but `own` also sends the state of the event, and that update must not
  // reset the open window.
  await own(SNOWBALL);
  await playing.pass(0.5);
  expect(window.countLab.text).toBe('1/6');
  GameModules.ViewManager.close(window);
});

test('a payment at the end of the event is delivered by letter once', async () => {
  await own(47, SNOWBALL);
  playing.server.step(playing.me.id, ({ player }) => {
    // Sets the score directly on the server, so that a level of the pass is reached but its
    // rewards are still unclaimed.
    player.activities[data().id].score = 20;
  });
  // Together with the day that passed in the test of the likes, this makes the 14 days for which
  // the event was started.
  playing.server.advance(13 * DAY);
  await playing.pass(2);
  const letters = (): unknown[] =>
    playing.me.mail.letters
      .filter(({ title }) => ['战令奖励', '雪人大会'].includes(title ?? ''))
      .map(({ rewardData }) => rewardData?.map(({ id }) => id));
  expect(letters(), 'level 1 of the free and the highest side').toEqual([[SNOWBALL, 4]]);
  // Paying after the end must add a letter with the reward of the paid side and must not repeat
  // the first letter.
  GameModules.RechargeModel.sendRecharge(data().pass!.payId);
  await playing.pass(1);
  expect(letters()).toEqual([[SNOWBALL, 4], [CRYSTAL]]);
  data().sendDraw(0);
  await playing.pass(0.5);
  expect(count(SNOWBALL), 'remaining snowballs are kept').toBeGreaterThan(0);
  playing.server.advance(2 * DAY);
  await playing.pass(2);
  const { items } = playing.me;
  // Two days later no further letter has come; one of the two items is gone while the other is
  // kept.
  expect([letters().length, items[540_111], items[540_147]]).toEqual([2, 0, 1]);
});
