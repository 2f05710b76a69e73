/*
 * Checks the tables and rules of guessing directly, then plays the event against a local server by
 * sending requests and letting time pass. All tests share one session, so stock, attempts and
 * discovered formulas carry over from one to the next. The exact numbers therefore depend on the
 * order of the tests, and a new test that spends fillings or makes pieces belongs after those that
 * count them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { eventFinds } from '../../../sandbox/activity';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GetRewardView } from '../../ui/popups';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { amountOf, type Formula, faultOf, isKnown, judge, Made, Sign, type StyleRow, withStyle } from './rules';

const [AUTUMN, WINTER] = [5101, 5102];
/**
 * Item ids of fillings, used as the keys of a guess.
 */
const [LOTUS, BEAN, YOLK, HONEY] = [401, 402, 403, 405];
/** The task for 25 mooncakes. */
const TO_MAKE_25 = 62_204;
const DAY = 86_400_000;

let playing: Playing;
/**
 * Looked up at each use, so a test does not hold on to an object from before an update.
 */
const data = (): ActivityMooncakeMakeData => ActivityMooncakeMakeData.getActivityData()!;
const count = (id: number) => GameModules.ItemModel.GetItemCount(id);
const styles = (id: number) => records(GameModules.Config.Activity51RewardConfig?.[id]);
const tips = vi.fn();

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const line of ['level 20', `event ${AUTUMN} on 7`]) await playing.gm(line);
  // The stocks expected below, such as 98 and 76, are counted down from these 100.
  for (const id of [LOTUS, BEAN, YOLK, HONEY]) await playing.gm(`give ${id} 100`);
  await playing.pass(2);
  GameModules.UserTips.showTips = tips;
});
beforeEach(() => {
  // Keeps the simulated trouble of a failed test from reaching the next one.
  playing.server.trouble = {};
  tips.mockClear();
});

/** All formulas that match the hint of a style. */
function guessesFor({ symbols, range: [least, most] }: StyleRow): Formula[] {
  // Extends a list of amounts by one ingredient at a time and keeps those that satisfy its sign.
  // With a maximum of 3 and the signs None and More, it grows [1], [2] and [3], then returns [2,
  // 1], [3, 1] and [3, 2].
  const grow = (amounts: number[]): number[][] => {
    if (amounts.length === symbols.length) return [amounts];
    const { sy } = symbols[amounts.length];
    // Undefined for the first ingredient, whose sign must therefore be None; any other would match
    // no amount.
    const before = amounts.at(-1)!;
    const next = Array.from({ length: most }, (_, i) => i + 1).filter(
      (one) => sy === Sign.None || (sy === Sign.Equal ? one === before : one < before),
    );
    return next.flatMap((one) => grow([...amounts, one]));
  };
  const formulas = grow([]).map((amounts) => Object.fromEntries(amounts.map((one, i) => [symbols[i].id, one])));
  // The signs say nothing about the total, so the range is applied to the finished formulas.
  return formulas.filter((guess) => amountOf(guess) >= least && amountOf(guess) <= most);
}

test.each([AUTUMN, WINTER])(
  'every formula of %i matches its hint, which allows several but not too many formulas',
  (id) => {
    expect(styles(id)).toHaveLength(28);
    for (const style of styles(id)) {
      const guesses = guessesFor(style);
      expect(guesses, `${style.styleId}`).toContainEqual(style.consume);
      // Allows 2 to 12 formulas. The message contains the style and the number found, since the
      // loop covers many styles.
      expect([guesses.length > 1, guesses.length < 13], `${style.styleId}: ${guesses.length}`).toEqual([true, true]);
    }
  },
);

test('a guess must use the fillings of the hint, and is right if its amounts match', () => {
  // The cast is enough because `faultOf` and `judge` read only these two fields.
  const style = { consume: { 1: 2, 2: 1 }, range: [3, 5] } as unknown as StyleRow;
  // The two functions are independent: `judge` looks only at the fillings of the real formula, so
  // a guess with an extra third filling still counts as `Well`. Only `faultOf` rejects it.
  const cases: [guess: Formula, fault: string | undefined, made: Made][] = [
    [{ 1: 2, 2: 1 }, undefined, Made.Well],
    [{ 1: 3, 2: 2 }, undefined, Made.Badly],
    [{ 1: 3, 2: 1 }, undefined, Made.Nearly],
    [{ 1: 3, 2: 3 }, 'amount', Made.Badly],
    [{ 1: 1, 2: 1 }, 'amount', Made.Nearly],
    [{ 1: 2, 2: 1, 3: 1 }, 'fillings', Made.Well],
    [{ 1: 3 }, 'fillings', Made.Badly],
  ];
  for (const [guess, fault, made] of cases) expect([faultOf(style, guess), judge(style, guess)]).toEqual([fault, made]);
  // A plain JavaScript shift uses the count modulo 32, so `1 << 45` would equal `1 << 13`.
  // Checking 13 as well shows that the two styles do not share a bit.
  expect([isKnown(withStyle(0, 45), 45), isKnown(withStyle(0, 45), 13)], 'formulas above 32 are stored too').toEqual([
    true,
    false,
  ]);
});

test('a discovered formula can be made in any quantity', async () => {
  const open = vi.spyOn(GetRewardView, 'Open').mockImplementation(() => {});
  // The first formula is two parts of lotus and one part of bean paste.
  expect(data().sendMakeMooncake(1, 1, { [LOTUS]: 2, [BEAN]: 2 })).toBe(true);
  // No time has passed since the first request, so its answer is still outstanding.
  expect(data().sendMakeMooncake(1, 1, { [LOTUS]: 2, [BEAN]: 1 }), 'only one request at a time').toBe(false);
  await playing.pass(0.5);
  // Only the first guess was paid: 100 - 2 = 98 of both fillings. It did not reveal the formula or
  // open a reward.
  expect([data().checkStyleIsUnlock(1), count(LOTUS), count(BEAN), open.mock.calls.length]).toEqual([false, 98, 98, 0]);
  data().sendMakeMooncake(1, 1, { [LOTUS]: 2, [BEAN]: 1 });
  await playing.pass(0.5);
  expect([data().checkStyleIsUnlock(1), data().unlockRecord, open.mock.calls.length]).toEqual([true, [1], 1]);
  data().sendMakeMooncake(1, 10, null);
  await playing.pass(0.5);
  // The correct guess took 2 and 1, and the ten pieces took 20 and 10: 98 - 22 = 76 and 98 - 11 =
  // 87.
  expect([count(LOTUS), count(BEAN)]).toEqual([76, 87]);
  expect(data().extra.list).toEqual(playing.me.activities[AUTUMN].extra.list);
  expect(data().extra.list!.map(({ result, count }) => [result, count])).toEqual([
    [Made.Nearly, 1],
    [Made.Well, 1],
    [Made.Well, 10],
  ]);
  const tasks = Object.values(playing.me.tasks).flat();
  // One piece plus ten; the failed attempt is not counted.
  expect(tasks.find(({ id }) => id === TO_MAKE_25)?.progress, 'tasks count each of them').toBe(11);
  open.mockRestore();
});

test('after a refusal or a missing answer the table can be used again', async () => {
  const guess = { [BEAN]: 2, [YOLK]: 1 };
  for (const trouble of ['refused', 'silent'] as const) {
    playing.server.trouble = { makeMooncake: trouble };
    expect(data().sendMakeMooncake(2, 1, guess)).toBe(true);
    // Has to last until the client gives up on a request that is never answered. The next request
    // returns true only if the table is free again.
    await playing.pass(17);
  }
  playing.server.trouble = {};
  expect(data().sendMakeMooncake(2, 1, guess)).toBe(true);
  await playing.pass(0.5);
  expect(data().checkStyleIsUnlock(2)).toBe(true);
});

test('the purchased sides refund fillings and reveal formulas a limited number of times', async () => {
  const { payId, advancedPayId, redressTimes, quickUnlockTimes } = data().getConfig();
  data().sendUnlock(15);
  await playing.pass(0.5);
  expect(data().checkStyleIsUnlock(15), 'not bought').toBe(false);
  for (const id of [payId, advancedPayId]) {
    GameModules.RechargeModel.sendRecharge(id);
    await playing.pass(0.5);
  }
  expect([data().refundsLeft, data().revealsLeft]).toEqual([redressTimes, quickUnlockTimes]);
  const before = count(YOLK);
  data().sendMakeMooncake(3, 1, { [YOLK]: 2, 404: 2 });
  // Filling 404 was not among the gifts at the start, so this attempt fails for lack of it.
  expect(tips, 'the player is told which filling is missing').toHaveBeenCalled();
  await playing.gm('give 404 10');
  data().sendMakeMooncake(3, 1, { [YOLK]: 2, 404: 2 });
  await playing.pass(0.5);
  // The wrong guess leaves the stock unchanged because it was refunded, and key -1 is the server's
  // counter of refunds.
  expect([count(YOLK), data().refundsLeft, playing.me.activities[AUTUMN].records[-1]]).toEqual([
    before,
    redressTimes - 1,
    1,
  ]);
  const [first] = data().getRewardConfigById(15)!.firstReward;
  // Taken before the formula is revealed, so that the difference below is exactly the reward of
  // the first success.
  const had = count(first.id);
  data().sendUnlock(15);
  await playing.pass(0.5);
  expect([data().checkStyleIsUnlock(15), data().revealsLeft]).toEqual([true, quickUnlockTimes - 1]);
  expect(count(first.id) - had, 'the reward for the first one is not lost').toBe(first.count);
});

test('each day has different styles, and the next festival resets the discovered formulas', async () => {
  const today = data().getStyleIdList();
  playing.server.advance(DAY);
  await playing.pass(2);
  expect([today.length, data().getStyleIdList().length]).toEqual([7, 7]);
  expect(data().getStyleIdList()).not.toEqual(today);
  data().unlockRecord = [];
  // Leads past the end of an event that was started for 7 days, so the next start counts as a new
  // festival.
  playing.server.advance(7 * DAY);
  await playing.pass(2);
  await playing.gm(`event ${AUTUMN} on 7`);
  await playing.pass(2);
  expect([data().record, data().unlockRecord, data().extra.list]).toEqual([0, [], []]);
});

test('during the event, boxes contain a limited number of fillings', () => {
  const boxes = 100_000;
  const found = eventFinds(playing.context(), boxes);
  const { finds } = data().getConfig();
  // Rates are in 1/10000, so 500 would mean 0.05 per box. A precision of 2 accepts differences
  // below 0.005, and the large number of boxes keeps chance deviations small enough for that.
  expect(finds.map(({ id }) => found.find((one) => one.id === id)!.count / boxes)).toEqual(
    finds.map(({ rate }) => expect.closeTo(rate / 10_000, 2)),
  );
});
