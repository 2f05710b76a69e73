/*
 * Tests the rules of the board and its windows against a sandbox server with a controlled clock
 * and random numbers. All tests share one player and one event, so items and progress carry over
 * from test to test. That is why most of them first call place() to set the position, and compare
 * item counts as differences. operate() sends a step as the windows do and reports whether it
 * succeeded.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../../../sandbox/activity/kinds/board';
import { runById, tell } from '../../../sandbox/activity/runs';
import { countOf, take } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { GetRewardView } from '../../ui/popups';
import type { MilestoneBox } from '../../ui/progress/MilestoneBar';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { evenPage } from '../base/milestones';
import { ActivityMonopolyData } from './ActivityMonopolyData';
import { MonopolyFateView } from './MonopolyFateView';
import { MonopolyMainView } from './MonopolyMainView';
import { MonopolyRewardView } from './MonopolyRewardView';
import type { BoardMove } from './messages';
import { CHOSEN_DIE, DIE, Fate, House, Step, TileType } from './rows';
import { EXTRA, FATE, rewardsAt, scoresUpTo, wayOf } from './rules';

const [EVENT, FOOTPRINT, PACK] = [2101, 10_547, 11_021_003];
const DAY = 86_400_000;
let playing: Playing;
/**
 * Each test may replace this function. The server gets a wrapper that looks it up at each call, so
 * the change applies at once.
 */
let random = (): number => 0.5;
const data = (): ActivityMonopolyData => ActivityMonopolyData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Only the success callback sets the flag. A refusal therefore gives false, as does a reply that
 * takes longer than half a second.
 */
const operate = async (step: Step, index = 0): Promise<boolean> => {
  let isDone = false;
  GameModules.ActivityModel.sendActivityOperate(EVENT, step, index, 0, () => {
    isDone = true;
  });
  await playing.pass(0.5);
  return isDone;
};
/** Puts the player on a field, with a fate and other progress. */
const place = async (record: number, fate = 0, more: Partial<{ score: number; recordList: number[] }> = {}) => {
  // Changes the progress on the server and then tells the client, so both agree after the wait.
  // Fields missing from `more` keep their value.
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, EVENT)!;
    Object.assign(run.progress, { record, ...more });
    // The fate lies among the tile levels: positive is an active effect, negative a card not yet
    // drawn, 0 none.
    run.progress.records[FATE] = fate;
    tell(run);
  });
  await playing.pass(0.4);
};

beforeAll(async () => {
  playing = await startPlaying({ random: () => random() });
  await playing.gm('level 20');
  await playing.gm(`event ${EVENT} on 10`);
  for (const die of [DIE, CHOSEN_DIE]) await playing.gm(`give ${die} 50`);
  await playing.pass(2);
});
// Only the faults and the random numbers are reset here, not the player's progress.
beforeEach(() => {
  playing.server.trouble = {};
  random = () => 0.5;
});

test('a walk in either direction skips the start field', () => {
  expect(wayOf(0, 3, 24)).toEqual([1, 2, 3]);
  // Field 0 is passed over without costing a step: after 23 comes 1, so 4 steps end at 3.
  expect(wayOf(22, 4, 24)).toEqual([23, 1, 2, 3]);
  expect(wayOf(2, -3, 24)).toEqual([1, 23, 22]);
  expect(wayOf(0, -1, 24)).toEqual([23]);
  const { tiles } = data();
  expect(tiles).toEqual(Array.from({ length: ActivityMonopolyData.TileCount }, (_, i) => i));
  // The main window finds its tiles by this number, so it must equal the index.
  expect(tiles.map((tile) => data().tileAt(tile)!.number)).toEqual(tiles);
});

test('later milestones give the rewards that their page shows', () => {
  const { Config: tables } = GameModules;
  const taken: number[] = [];
  // Seven pages of four boxes give 28 scores. Each page counts as taken before the next one is
  // requested, which makes the page move on.
  for (let page = 0; page < 7; page++) {
    const boxes = evenPage(EVENT, (score) => (taken.includes(score) ? 1 : 3), 4);
    expect(boxes).toHaveLength(4);
    for (const { score, config } of boxes) expect(rewardsAt(tables, EVENT, score), `${score}`).toBe(config.rewards);
    taken.push(...boxes.map(({ score }) => score));
  }
  // The list of all scores up to the last one must match the pages exactly, with no score missing
  // or repeated.
  expect(scoresUpTo(tables, EVENT, taken.at(-1)!)).toEqual(taken);
  // Scores that are no milestone have no rewards, even if close to one: 40 is a milestone, 41 is
  // not.
  for (const wrong of [0, 41, 2151, -250]) expect(rewardsAt(tables, EVENT, wrong), `${wrong}`).toBeUndefined();
});

test('a throw moves the player, gives the rewards on his path, and raises the level of the last field up to its maximum', async () => {
  const told = vi.spyOn(GetRewardView, 'Open');
  await place(0);
  const [dice, points] = [count(CHOSEN_DIE), data().score];
  // Three throws from the start to field 3. The level rises from 1 to 2 and then to 3, where it
  // stays.
  for (const [stop, level] of [
    [3, 2],
    [3, 3],
    [3, 3],
  ]) {
    await place(0);
    expect(await operate(Step.RollChosen, 3)).toBe(true);
    expect([data().getRecord(), data().tileAt(stop)!.level]).toEqual([stop, level]);
  }
  // One chosen die and 5 points for each of the three throws.
  expect([dice - count(CHOSEN_DIE), data().score - points]).toEqual([3, 15]);
  // The amounts 3, 5 and 8 belong to the level before each throw: 1, 2 and 3. Other rewards may
  // have been shown in between, so only these must be included.
  expect(told.mock.calls.map(([info]) => info!.items)).toEqual(
    expect.arrayContaining([3, 5, 8].map((keys) => [{ id: 4, count: keys }])),
  );
  for (const face of [0, 7, 1.5]) expect(await operate(Step.RollChosen, face), `${face}`).toBe(false);
  // Still 3, so an invalid face does not cost a die.
  expect(dice - count(CHOSEN_DIE)).toBe(3);
});

test('a move brings the new field and fate, even before the activity is updated', async () => {
  await place(0);
  // Calls the client directly without the server, so that no activity update can supply the values
  // instead.
  data().onMove({ id: EVENT, points: [3], step: 3, record: 3, records: { [FATE]: -2 }, rewardInfo: { items: [] } });
  expect([data().getRecord(), data().fate]).toEqual([3, -2]);
});

test('all faces and fates are equally likely', () => {
  const rolls = 6000;
  const faces = new Map<number, number>();
  const fates = new Map<number, number>();
  // Real random numbers are needed to judge a distribution; the fixed value comes back before the
  // next test.
  random = Math.random;
  const add = (map: Map<number, number>, key: number) => map.set(key, (map.get(key) ?? 0) + 1);
  playing.server.step(playing.me.id, (context) => {
    const run = runById(context, EVENT)!;
    // Collects the results of the throws and keeps the messages from the client, which would
    // otherwise receive thousands of them.
    const push = vi.spyOn(context, 'push').mockImplementation((name, message) => {
      if (name !== 'boardMove') return;
      const { points, records } = message as BoardMove;
      add(faces, points[0]);
      // Only throws that end on a card field draw a fate. It is negative there, so the sign is
      // turned to get its number.
      if (records[FATE]) add(fates, -records[FATE]);
    });
    for (let i = 0; i < rolls; i++) {
      // Refills the dice and removes a drawn card before each throw, as the server refuses to roll
      // while a card is waiting.
      context.player.items[DIE] = 100;
      run.progress.records[FATE] = 0;
      board.operate![Step.Roll](run, 0, 0);
    }
    push.mockRestore();
    // Removes the score and levels of these throws, so the following tests begin with a clean
    // board.
    Object.assign(run.progress, { score: 0, records: {}, record: 0 });
  });
  const check = (map: Map<number, number>, kinds: number): void => {
    const all = [...map.values()].reduce((a, b) => a + b, 0);
    // A kind that never came up would be missing from the map and escape the loop below.
    expect(map.size).toBe(kinds);
    const chance = 1 / kinds;
    // Allows five standard deviations, so chance alone hardly ever fails the test. For 6 faces and
    // 6000 throws this is about 0.024 on either side of 0.167.
    for (const [kind, times] of map)
      expect(Math.abs(times / all - chance), `${kind}`).toBeLessThan(5 * Math.sqrt((chance * (1 - chance)) / all));
  };
  check(faces, 6);
  check(fates, 8);
});

// Each case throws a chosen 3 from the start. Without a fate that gives 5 points and 3 keys, so
// Luck doubles the keys, Harvest doubles the points, and Wind gives three times the keys but no
// points. Backwards goes over 23 and 22 to 21.
test.each([
  [Fate.Luck, { record: 3, points: 5, keys: 6 }],
  [Fate.Harvest, { record: 3, points: 10, keys: 3 }],
  [Fate.Wind, { record: 3, points: 0, keys: 9 }],
  // The second die shows 4, so the path passes two more pods and ends at the fisher.
  [Fate.Twins, { record: 7, points: 10, keys: 0 }],
  [Fate.Backwards, { record: 21, points: 8, keys: 0 }],
])('fate %i changes only the next throw', async (fate, expected) => {
  await place(0, fate);
  // Replaces all records, so levels raised by earlier tests do not count. Field 22 is at level 2
  // and is passed only by the walk backwards.
  playing.me.activities[EVENT].records = { [FATE]: fate, 22: 2 };
  const [keys, points] = [count(4), data().score];
  await operate(Step.RollChosen, 3);
  expect({ record: data().getRecord(), points: data().score - points, keys: count(4) - keys }).toEqual(expected);
  // The effect is used up by this one throw.
  expect(data().fate).toBe(0);
});

test('a fate card must be drawn before the next throw, and applies once', async () => {
  await place(0);
  // Known levels for the Hail card further down, which lowers them from 2 and 3 to 1 and 2.
  playing.me.activities[EVENT].records = { 3: 2, 6: 3 };
  const dice = count(DIE);
  // With this value the card drawn on field 4 is Crane.
  random = () => 0.3;
  await operate(Step.RollChosen, 4);
  expect([data().tileAt(4)!.subType, data().fate]).toEqual([House.Fortune, -Fate.Crane]);
  // Rolling is refused while the card waits. Revealing it works once, and the second attempt finds
  // no card.
  expect([await operate(Step.Roll), await operate(Step.Fate), await operate(Step.Fate)]).toEqual([false, true, false]);
  // Crane has carried the player back to the start and given a die. The throw itself used a chosen
  // die, so it does not affect this count.
  expect([data().getRecord(), data().fate, count(DIE) - dice]).toEqual([0, 0, 1]);

  await place(4, -Fate.Hail);
  await operate(Step.Fate);
  expect([data().tileAt(3)!.level, data().tileAt(6)!.level, data().fate]).toEqual([1, 2, 0]);
  await place(4, -Fate.Blossom);
  await operate(Step.Fate);
  // Counts the levels above 1 on the whole board. Field 6 was left at level 2 by Hail, so it
  // accounts for 1 of the 4 even before Blossom.
  const risen = data().tiles.map((tile) => data().tileAt(tile)!.level - 1);
  expect(risen.reduce((a, b) => a + b, 0)).toBe(4);
  await place(4, -Fate.Luck);
  await operate(Step.Fate);
  // Luck waits for the next throw, so drawing it only turns the number positive.
  expect(data().fate).toBe(Fate.Luck);
});

test('each milestone box and the footprints are given once, if there are enough points', async () => {
  random = () => 0.4;
  await place(0, 0, { score: 99, recordList: [] });
  // With 99 points the box at 100 is refused; the one at 40 is given, but only the first time.
  expect([await operate(Step.Box, 100), await operate(Step.Box, 40), await operate(Step.Box, 40)]).toEqual([
    false,
    true,
    false,
  ]);
  expect(await operate(Step.Extra)).toBe(false);
  // Sets the score alone, so the box claimed above stays in recordList.
  await place(0, 0, { score: 1200 });
  expect(data().isExtraRewardWaiting()).toBe(true);
  expect([await operate(Step.Extra), await operate(Step.Extra)]).toEqual([true, false]);
  expect(GameModules.FashionModel.IsFashionActive(FOOTPRINT)).toBe(true);
  expect(data().isExtraRewardGet()).toBe(true);
});

test('only one throw runs at a time; a tap speeds it up, and a player who leaves early still sees his rewards', async () => {
  // Records the calls without opening the reward window, which would cover the board and catch the
  // taps.
  const told = vi.spyOn(GetRewardView, 'Open').mockReturnValue();
  await place(0);
  // Close the windows about systems that the new levels have unlocked.
  for (let times = 0; times < 25; times++) {
    GameModules.ViewManager.closeAllPopUp();
    await playing.pass(0.3);
  }
  GameModules.ViewManager.open(MonopolyMainView);
  await playing.pass(0.5);
  expect(GameModules.ViewManager.isShow(MonopolyRewardView), 'opens automatically once a day').toBe(true);
  GameModules.ViewManager.close(MonopolyRewardView);
  const board = (): MonopolyMainView => GameModules.ViewManager.getView(MonopolyMainView)!;
  // Finds the field under the figure. The figure stands 58 to the right of and 64 below a tile's
  // corner, hence the limits of 80 and 70 and the test for the lower right. The result is -1 if it
  // stands on no tile.
  const where = (): number =>
    board().tiles.findIndex(({ x, y }) => {
      const { whoGr } = board().figure;
      return Math.abs(whoGr.x - x) < 80 && Math.abs(whoGr.y - y) < 70 && whoGr.x > x && whoGr.y > y;
    });
  await playing.pass(0.5);
  const dice = count(DIE);
  // Three quick taps may use only one die. The next three come during the movement and only speed
  // it up.
  for (let taps = 0; taps < 3; taps++) tap(board().rollBtn);
  await playing.pass(0.5);
  for (let taps = 0; taps < 3; taps++) tap(board().rollBtn);
  await playing.pass(4);
  // The random value 0.5 throws a 4, so one die is gone and both the figure and the data are at
  // field 4.
  expect([dice - count(DIE), where(), data().getRecord()]).toEqual([1, 4, 4]);
  expect(board().pointsLab.text).toBe(String(data().score));
  // The player is at the pavilion and draws a card.
  const card = GameModules.ViewManager.getView(MonopolyFateView)!;
  await playing.pass(1);
  tap(card.item3.mainGr);
  await playing.pass(1.5);
  // Although the third card was tapped, the first one remains visible, because it takes over the
  // place of the tapped card.
  expect([card.item1.visible, card.item3.visible, card.sureBtn.visible]).toEqual([true, false, true]);
  playing.server.trouble = { activityOperate: 'silent' };
  tap(card.sureBtn);
  await playing.pass(2);
  expect(GameModules.ViewManager.isShow(MonopolyFateView), 'the card stays open until the reply arrives').toBe(true);
  // Long enough for the unanswered request to fail, which closes the window as well.
  await playing.pass(16);
  playing.server.trouble = {};
  expect(GameModules.ViewManager.isShow(MonopolyFateView)).toBe(false);
  // The card was never applied, so this tap opens it again instead of throwing.
  tap(board().rollBtn);
  await playing.pass(1);
  const again = GameModules.ViewManager.getView(MonopolyFateView)!;
  tap(again.item1.mainGr);
  await playing.pass(1.5);
  tap(again.sureBtn);
  await playing.pass(3);
  // Still one die in total: reopening the card cost nothing.
  expect([dice - count(DIE), board().fateGr.visible, data().fate]).toEqual([1, false, 0]);

  // The board has to accept a new throw after either kind of failure. The long wait lets the
  // silent request run out.
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { activityOperate: trouble };
    tap(board().rollBtn);
    await playing.pass(16);
  }
  playing.server.trouble = {};
  await place(0, Fate.Luck);
  told.mockClear();
  const before = count(DIE);
  random = () => 0.4;
  tap(board().rollBtn);
  // The reply has arrived by now, but the dice are still in motion, so closing the window
  // interrupts the animation.
  await playing.pass(0.4);
  board().CloseSelf();
  await playing.pass(0.5);
  // Exactly one reward is shown, on closing. It is 6 instead of 3 because Luck doubles it.
  expect([before - count(DIE), told.mock.calls.map(([info]) => info?.items)]).toEqual([1, [[{ id: 4, count: 6 }]]]);
  told.mockRestore();
});

test('two dice stop even if their animation was skipped', async () => {
  const told = vi.spyOn(GetRewardView, 'Open').mockReturnValue();
  await place(0, Fate.Twins);
  GameModules.ViewManager.open(MonopolyMainView);
  await playing.pass(0.5);
  random = () => 0.4;
  // The player switches the animation on again before the answer arrives.
  data().isSkipAnim = true;
  tap(GameModules.ViewManager.getView(MonopolyMainView)!.rollBtn);
  data().isSkipAnim = false;
  // The dice were never thrown, yet the reply asks them to land. If that waited for a roll to
  // finish, the move would hang and no reward would be shown.
  await playing.pass(8);
  // Two dice of 3 each lead to field 6.
  expect([data().getRecord(), told.mock.calls.length]).toEqual([6, 1]);
  GameModules.ViewManager.close(MonopolyMainView);
  told.mockRestore();
});

test('a box claimed during a walk is marked immediately, and without dice only the shop opens', async () => {
  const { ViewManager } = GameModules;
  const told = vi.spyOn(GetRewardView, 'Open').mockReturnValue();
  random = () => 0.4;
  // With 99 points the first box can be claimed and the second is just out of reach, so the coming
  // walk will unlock it.
  await place(0, 0, { score: 99, recordList: [] });
  ViewManager.open(MonopolyMainView);
  await playing.pass(0.5);
  const board = ViewManager.getView(MonopolyMainView)!;
  const states = () => (board.boxes.boxes.children as MilestoneBox[]).map(({ data }) => data.state);
  tap(board.rollBtn);
  await playing.pass(1);
  tap(board.boxes.boxes.getChildAt(0)!);
  await playing.pass(0.5);
  // The data already has more than 99 points, but the second box stays closed until the figure has
  // collected them. The claimed box changes at once.
  expect([data().score > 99, states()]).toEqual([true, ['get', 'normal', 'normal', 'normal']]);
  await playing.pass(8);
  expect(states()).toEqual(['get', 'receive', 'normal', 'normal']);

  playing.server.step(playing.me.id, (context) => take(context, [{ id: DIE, count: countOf(context, DIE) }]));
  await playing.pass(0.5);
  tap(board.rollBtn);
  await playing.pass(0.5);
  // The shop takes the place of the general window that tells where an item can be found.
  expect([isOpen('MonopolyShopView'), isOpen('ItemWayView')]).toEqual([true, false]);
  ViewManager.closeAll();
  told.mockRestore();
});

test('unclaimed boxes and the die of an undrawn card are sent by letter at the end, and the next event starts from 0', async () => {
  // The box at 40 and the extra reward are marked as claimed, so neither may appear in the letter.
  await place(9, -Fate.Crane, { score: 190, recordList: [40, EXTRA] });
  const letters = playing.me.mail.letters.length;
  const dice = count(CHOSEN_DIE);
  await playing.gm(`event ${EVENT} off`);
  await playing.pass(2);
  // A single letter contains everything. The three dice come from the unclaimed box and the fourth
  // from the Crane card, and both are added up in one entry.
  expect(playing.me.mail.letters.slice(letters).map(({ rewardData }) => rewardData)).toEqual([
    [
      { id: DIE, count: 3 + 1 },
      { id: 2, count: 5000 },
    ],
  ]);
  expect(await operate(Step.Roll), 'the dice are kept, but cannot be used after the event').toBe(false);
  await playing.gm(`rechargeself ${PACK}`);
  await playing.pass(0.5);
  expect(count(CHOSEN_DIE) - dice, 'a payment that was started during the event is delivered').toBe(2);
  playing.server.advance(3 * DAY);
  await playing.pass(2);
  await playing.gm(`event ${EVENT} on 10`);
  await playing.pass(2);
  // Nothing of the earlier run may remain, neither the position, nor the undrawn card, nor the
  // claimed boxes.
  expect([data().getRecord(), data().fate, data().score, data().recordList]).toEqual([0, 0, 0, []]);
  expect(data().tileAt(3)!.type).toBe(TileType.Normal);
});
