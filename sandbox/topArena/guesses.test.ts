/*
 * Plays the betting windows against a simulated server and checks that chips, coins, odds and logs
 * agree on both sides. The tests share one running game, and `goTo` moves its time only forward,
 * so they depend on their order: the second counts on the 1400 chips staked by the first. The last
 * one jumps to a new season and compares with amounts noted at its own start. `due` recomputes
 * each payout independently from the stakes on the server.
 */
import { beforeAll, expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import type { TopArenaGuessCell } from '../../src/modes/topArena/guess/TopArenaGuessCell';
import { TopArenaGuessLogPanel } from '../../src/modes/topArena/guess/TopArenaGuessLogPanel';
import { TopArenaGuessMainWin } from '../../src/modes/topArena/guess/TopArenaGuessMainWin';
import type { TopArenaGuessPanel } from '../../src/modes/topArena/guess/TopArenaGuessPanel';
import { TopArenaSupportPanel } from '../../src/modes/topArena/guess/TopArenaSupportPanel';
import type { GuessLog } from '../../src/modes/topArena/messages';
import { tap } from '../../src/ui/testStage';
import { isOpen } from '../../src/ui/windows';
import { type Playing, startPlaying } from '../testing/playing';
import { stakesOf } from './guesses';

/**
 * Item ids. Bets cost one item and payouts arrive as the other, so a payout cannot hide a wrong
 * deduction.
 */
const [CHIP, COIN] = [181, 182];
const CHIPS = 20_000;
let playing: Playing;
let [round, final] = [0, 0];
const arena = () => GameModules.TopArenaModel;
const views = () => GameModules.ViewManager;
const has = (item: number): number => playing.me.items[item] ?? 0;
/**
 * The words are stage, round and step. The command only queues the jump, so time must pass before
 * the result can be checked.
 */
const goTo = async (words: string) => {
  await playing.gm(`toparena ${words}`);
  await playing.pass(2);
};

/**
 * Looked up again on each call, so a reopened window is never confused with an old one. The cast
 * holds only while the betting page is the selected one.
 */
const page = () =>
  views().getView(TopArenaGuessMainWin)!.commonWin.GetCurViewStackElement() as unknown as TopArenaGuessPanel;
const cells = () => page().list.children as TopArenaGuessCell[];
const support = () => views().getView(TopArenaSupportPanel) as TopArenaSupportPanel;

/** Selects a player of the open room and opens the window to bet on him. Returns his id. */
async function choose(place: number, stake: number): Promise<string> {
  tap(cells()[place]);
  tap(page().btnSupport);
  await playing.pass(0.5);
  // Only fills in the amount. No bet is sent until the caller taps the panel's own button.
  support().input.nowNum = stake;
  return cells()[place].data!.playerId;
}

/** The payout expected for a finished bet, computed from all bets of its room. `lost` is the refund rate. */
function due(of: number, roomId: number, { baseInfo, cost, isWin }: GuessLog, lost: number): number {
  // Not rounded, so the stakes in these tests are multiples of 100 and give whole refunds, such as
  // 60 for a lost 300 at 0.2.
  if (!isWin) return cost * lost;
  const { roomGuess } = stakesOf(playing.context(), of, roomId);
  const all = Object.values(roomGuess).reduce((sum, count) => sum + count, 0);
  // The odds are 95% of the pool divided by the stakes on this player, kept between 1.1 and 20. A
  // pool of 20,000 with 4000 on him gives 4.75.
  const odds = Math.min(20, Math.max(1.1, (0.95 * all) / roomGuess[baseInfo.dbid]));
  // The odds are cut to two decimals before they are multiplied: 4.759 counts as 4.75, so a stake
  // of 500 pays 2375.
  return Math.round((cost * Math.floor(odds * 100)) / 100);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  playing.server.step(playing.me.id, ({ player }) => void player.unlock.unlocked.push(System.TopArena));
  await playing.gm(`give ${CHIP} ${CHIPS}`);
  await goTo('1');
  // Which round has 64 or 8 players depends on the mode of the season, so both are looked up after
  // the jump into it.
  [round, final] = [64, 8].map((size) => arena().getRoundByMatchType(size));
  await goTo(`3 ${round}`);
});

test('a bet is taken once, and only if the server accepts it', async () => {
  views().open(TopArenaGuessMainWin);
  await playing.pass(1);
  expect(cells().map(({ currentState }) => currentState)).toEqual(Array(8).fill('normal'));
  expect(page().btnSupport.visible).toBe(true);
  const [cell] = cells();
  // Just below the upper limit of 20, with both decimals in use, so the label is about as wide as
  // it gets.
  cell.data = { ...cell.data!, odds: 19.99 };
  await playing.pass(0.1);
  expect(cell.labMul.width * cell.labMul.scaleX, 'the odds fit into their field').toBeLessThan(70);
  const backed = await choose(2, 500);
  playing.server.trouble = { topArenaGuess: 1 };
  tap(support().btnSupport);
  await playing.pass(1);
  // A refused bet and an unanswered one must both leave the panel open and the chips untouched.
  // The unanswered one gets a longer wait.
  playing.server.trouble = { topArenaGuess: 'silent' };
  tap(support().btnSupport);
  await playing.pass(16);
  expect([isOpen('TopArenaSupportPanel'), has(CHIP)]).toEqual([true, CHIPS]);
  playing.server.trouble = {};
  // Two taps without a pause: if both were sent, 1000 chips would be gone instead of 500.
  tap(support().btnSupport);
  tap(support().btnSupport);
  await playing.pass(1);
  expect([isOpen('TopArenaSupportPanel'), has(CHIP)]).toEqual([false, CHIPS - 500]);
  expect(cells()[2].data).toMatchObject({ playerId: backed, mySupport: 500, isSelect: true });
  expect(page().currentState).toBe('backed');
  // The preview of an additional bet never promises more than the list shows afterwards.
  await choose(2, 900);
  // More money on one player tends to lower his odds, so the preview has to include the new 900
  // already.
  const promised = Number(support().labWinRewardCount.text);
  tap(support().btnSupport);
  await playing.pass(1);
  const { mySupport, odds } = cells()[2].data!;
  expect(mySupport).toBe(1400);
  expect(promised).toBeLessThanOrEqual(Math.round(1400 * odds));
  // The results do not exist yet.
  tap(page().logBtn);
  await playing.pass(1);
  const log = views().getView(TopArenaGuessLogPanel)!;
  // The texts say that this round is not over and that results are published when it ends.
  expect([log.labTitleTip.text, log.emptyGroup.text]).toEqual(['这一轮还没有结束', '本轮结束后公布竞猜结果']);
  log.CloseSelf();
  await playing.pass(0.5);
});

test('large bets ask for confirmation, and bets after the deadline are refused', async () => {
  await choose(5, 1000);
  tap(support().btnSupport);
  await playing.pass(0.5);
  // 500 and 900 went through without a question, but 1000 asks first, and nothing is paid until it
  // is answered.
  expect([isOpen('WarnWin'), has(CHIP)]).toEqual([true, CHIPS - 1400]);
  views().close(registry.get('WarnWin')!);
  await playing.pass(0.5);
  // The fights begin while the question is open.
  await goTo(`4 ${round} 0`);
  // The panel still holds its stake although the betting stage is over. The server would answer
  // such a bet before it takes any chips.
  tap(support().btnSupport);
  await playing.pass(1);
  expect(has(CHIP)).toBe(CHIPS - 1400);
  expect(page().btnSupport.visible).toBe(false);
  views().closeAllPopUp();
});

test('all bets and payouts of a season add up', async () => {
  await goTo('1');
  [round, final] = [64, 8].map((size) => arena().getRoundByMatchType(size));
  await goTo(`3 ${round}`);
  const before = { chips: has(CHIP), coins: has(COIN) };
  const bet = async (roomId: number, on: string, count: number) => {
    // Sends through the model, without the windows and their confirmation of large bets.
    arena().sendGuess(roomId, on, count);
    await playing.pass(0.5);
  };
  // Bets on all players of one room, so that one of them wins, and two bets on a player of another room.
  const everybody = Object.keys(stakesOf(playing.context(), round, 1).roomGuess);
  // Stakes of 100, 200 and so on up to 800, together 3600.
  for (const [i, id] of everybody.entries()) await bet(1, id, 100 * (i + 1));
  const [other] = Object.keys(stakesOf(playing.context(), round, 4).roomGuess);
  for (const count of [300, 700]) await bet(4, other, count);
  expect(before.chips - has(CHIP)).toBe(3600 + 1000);

  const logs = async (of: number): Promise<GuessLog[]> => {
    let found: GuessLog[] | undefined;
    arena().sendGetGuessLog(of, (list) => {
      found = list;
    });
    await playing.pass(1);
    return found ?? [];
  };
  expect(await logs(round)).toEqual([]);
  await goTo(`2 ${final}`);
  const first = await logs(round);
  // The bets of 300 and 700 on the same player were merged, so they appear as one entry of 1000.
  expect(first.reduce((sum, { cost }) => sum + cost, 0)).toBe(4600);
  expect(first.slice(0, 8).filter(({ isWin }) => isWin)).toHaveLength(1);
  // Rooms are paid in ascending order, so the first eight entries belong to room 1 and the rest to
  // room 4. Without the pass, a fifth of a lost stake comes back.
  expect(first.map(({ reward }) => reward)).toEqual(first.map((log, i) => due(round, i < 8 ? 1 : 4, log, 0.2)));
  const won = first.reduce((sum, { reward }) => sum + reward, 0);
  expect(has(COIN) - before.coins).toBe(won);

  // The pass raises the refund for lost bets.
  await playing.gm('rechargeself 10900');
  expect(arena().IsActivePass()).toBe(true);
  await goTo(`3 ${final}`);
  const finalists = Object.keys(stakesOf(playing.context(), final, 0).roomGuess);
  // The final has a single room, number 0. Eight stakes of 500 make 4000.
  for (const id of finalists) await bet(0, id, 500);
  await goTo('6');
  const second = await logs(final);
  expect(second.map(({ reward }) => reward)).toEqual(second.map((log) => due(final, 0, log, 0.5)));
  const all = won + second.reduce((sum, { reward }) => sum + reward, 0);
  expect([before.chips - has(CHIP), has(COIN) - before.coins]).toEqual([4600 + 4000, all]);

  views().open(TopArenaGuessLogPanel, 8);
  await playing.pass(1);
  const log = views().getView(TopArenaGuessLogPanel)!;
  expect(log.list.dataProvider).toHaveLength(8);
  expect([log.labSupportCount.text, log.emptyGroup.visible]).toEqual(['4000', false]);
  // The payouts are not repeated.
  await goTo('1');
  expect([before.chips - has(CHIP), has(COIN) - before.coins]).toEqual([8600, all]);
});
