/*
 * Plays the ladder with the real client models and windows against a server in the same process.
 * All tests share one player and run in order: ranks, tickets and equipment carry over, so a test
 * that weakens the player or alters the model restores it for the next. The clock is faked and
 * moved by hand, because the ladder depends on weekday and hour. Results are read mostly from the
 * client's model, and from the server where both have to agree.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { slots } from '../../content/main/equipment';
import type { FightReply } from '../../src/battle/fight/courses';
import { FightType } from '../../src/battle/fight/fightKinds';
import { BattleSettlementView } from '../../src/battle/fight/windows/BattleSettlementView';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { completeReply } from '../../src/core/forms/complete';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { TopCombatAchieveView } from '../../src/modes/topCombat/TopCombatAchieveView';
import { TopCombatMainView } from '../../src/modes/topCombat/TopCombatMainView';
import { TopCombatRankView } from '../../src/modes/topCombat/TopCombatRankView';
import { RequestId } from '../../src/net/protocol/messages';
import { tap } from '../../src/ui/testStage';
import { isOpen, openWindow } from '../../src/ui/windows';
import { makePiece } from '../equip/pieces';
import { placesOf } from '../ladders';
import { type Playing, startPlaying } from '../testing/playing';
import { TestPlayer } from '../testing/TestPlayer';

const TICKET = 88;
const HOUR = 3_600_000;
let playing: Playing;
/**
 * Looked up on each call, since the modules are ready only after `startPlaying`.
 */
const model = () => GameModules.TopCombatModel;
const tickets = () => GameModules.ItemModel.GetItemCount(TICKET);
/**
 * Ranks as the server holds them, to compare with what the client believes.
 */
const places = () => placesOf(playing.context(), 'topCombat');

/** Sets the clock to the next time at which it is this weekday (1 = Monday) and hour in UTC+8. */
function jumpTo(weekday: number, hour: number): void {
  // The first of January 2024 was a Monday and serves as the origin of the weeks.
  const monday = Date.parse('2024-01-01T00:00:00+08:00');
  const at = monday + ((weekday - 1) * 24 + hour) * HOUR;
  const week = 7 * 24 * HOUR;
  // Rounding up keeps the clock from running backwards: if 2.1 weeks have passed since the first
  // such hour, three are added. At exactly that hour it stays where it is.
  vi.setSystemTime(at + Math.ceil((Date.now() - at) / week) * week);
}

/** Fights for one of the offered ranks and watches the fight to its end. */
async function fightFor(rank: number, enemy?: string): Promise<void> {
  // The enemy is whoever the client believes to hold the rank: a listed player or bot, otherwise
  // the rank's robot. Passing `enemy` lets a test send an outdated opponent.
  const holder = model().getChallengeInfo()!.infoMap[rank]?.dbid ?? String(model().getRankRobotId(rank));
  GameModules.RaidInfoModel.sendStartFight(FightType.TopCombat, enemy ?? holder, rank);
  await playing.pass(1);
  // A refused fight starts no battle, so there may be nothing to finish here. The same helper then
  // serves for refusals too.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
}

/**
 * Level 60 makes the player win the fights of these tests and level 1 makes him lose. The constant
 * 0.5 replaces chance in the pieces.
 */
const dress = (id: string, level: number) =>
  playing.server.step(id, ({ player }) => {
    player.unlock.unlocked.push(System.TopCombat);
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, level, 7, slot + 1));
  });

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  dress(playing.me.id, 60);
  // Tuesday noon lies well outside the weekly pause, so the tests up to the last one find the
  // ladder open.
  jumpTo(2, 12);
  await playing.pass(2);
});

test('each rank is held by another robot, and a better rank is harder to win', () => {
  // Index 0 stands for rank 1. The range ends one past rank 1000, the rank shown to players
  // without one.
  const robots = Array.from({ length: 1001 }, (_, i) =>
    GameModules.FashionModel.CreateTopCombatRobotShowInfo(model().getRankRobotId(i + 1)),
  ).map((robot) => robot!);
  // −1 means that no robot is as strong as the one ranked just above it; equal power would fail
  // too.
  expect(robots.findIndex(({ power }, i) => i > 0 && power! >= robots[i - 1].power!)).toBe(-1);
  // The ladder shows ranks that are up to 500 apart.
  const isTwice = ({ name }: (typeof robots)[0], i: number) =>
    robots.slice(i + 1, i + 501).some((one) => one.name === name);
  // Each name is compared with the following 500 ranks only, so it may return further down.
  expect(robots.findIndex(isTwice)).toBe(-1);
});

test('a player rises by beating a higher rank, pays for each fight and keeps his rank after a defeat', async () => {
  model().sendUpdateChallengeInfo();
  await playing.pass(1);
  const { rank, challengeList } = model().getChallengeInfo()!;
  // The server reports −1 for a player without a rank, and the model turns this into 1000.
  expect([rank, model().getSlefRank(), model().IsMatchOpen()]).toEqual([-1, 1000, true]);
  expect(challengeList).toHaveLength(5);
  const before = tickets();
  await fightFor(challengeList[0]);
  expect([model().getSlefRank(), model().getSlefMaxRank(), tickets()]).toEqual([
    challengeList[0],
    challengeList[0],
    before - 1,
  ]);
  expect(places().rankOf(playing.me.id)).toBe(challengeList[0]);

  const [next] = model().getChallengeInfo()!.challengeList;
  // Weak equipment forces a defeat. The rank stays, but the second ticket is spent as well.
  dress(playing.me.id, 1);
  await fightFor(next);
  expect([model().getSlefRank(), tickets()]).toEqual([challengeList[0], before - 2]);
  expect(
    model()
      .getLogList()
      .map(({ win, rankChange }) => [win, rankChange]),
  ).toEqual([
    [1, challengeList[0] - 1000],
    [0, 0],
  ]);
  // Restores the strong equipment on which the following tests rely.
  dress(playing.me.id, 60);
});

test('the open ladder shows at once that it has closed, also without new opponents', async () => {
  const window = GameModules.ViewManager.open(TopCombatMainView)!;
  await playing.pass(1);
  const push = async (matchStatus: number) => {
    // The message carries only the status and the end time, no opponents, and the window must
    // still redraw.
    playing.server.step(playing.me.id, (context) => context.push('topCombatList', { matchStatus, matchEndTime: 9e12 }));
    await playing.pass(0.5);
    return window.ladder.nextFight!.data!.isClosed;
  };
  // The calls run from left to right, so the ladder is left open for the next tests.
  expect([await push(0), await push(1)]).toEqual([true, false]);
  window.CloseSelf();
});

test('attacking a rank that has a new holder, or one that is not offered, costs nothing', async () => {
  const before = tickets();
  const { challengeList } = model().getChallengeInfo()!;
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
  const rival = await TestPlayer.enter(playing.server, 'rival');
  // The rival takes the rank directly on the server, so the client still believes that the robot
  // holds it.
  playing.server.step(rival.player.id, (context) =>
    placesOf(context, 'topCombat').take(rival.player.id, challengeList[1]),
  );
  await fightFor(challengeList[1], String(model().getRankRobotId(challengeList[1])));
  expect(tips).toHaveBeenCalledWith(30036504);
  // The refusal also brings the client up to date, which makes the later attack on the right
  // holder possible.
  expect(model().getChallengeInfo()!.infoMap[challengeList[1]].dbid, 'the new holder of the rank is shown').toBe(
    rival.player.id,
  );
  // Rank 1 is not among the offers, so the server refuses it although the robot named is the right
  // one.
  await fightFor(1);
  expect(tickets()).toBe(before);
  // The client now knows the new holder. A victory swaps both ranks.
  const own = model().getSlefRank();
  // No enemy is passed now, so the helper picks the rival from the refreshed list.
  await fightFor(challengeList[1]);
  expect([model().getSlefRank(), places().rankOf(rival.player.id)]).toEqual([challengeList[1], own]);
  const [entry] = rival.pushed('topCombatLog') as { loginfo: object }[];
  // The rival's entry tells the fight from his side: he was attacked and lost. `rank` is his new
  // rank, the one the attacker gave up, and `enemyRank` is the one he lost.
  expect(entry.loginfo).toMatchObject({ dbid: playing.me.id, win: 0, atk: 0, rank: own, enemyRank: challengeList[1] });
  expect(rival.pushed('topCombatPlace')).toEqual([{ rank: own }]);
});

test('the ranking shows the player in his place even if the server has left him out', async () => {
  const board = (GameModules.ViewManager.open(TopCombatRankView) as TopCombatRankView).board;
  await playing.pass(1);
  // Changes the model's own object and empties both maps, as if the server had sent no entries.
  // The event then redraws the open window.
  Object.assign(model().getRankInfo()!, { count: 3, rank: 2, rankMap: {}, topMap: {} });
  MessageCenter.ins().dispatch(MessageDef.TOP_COMBAT_RANK_VIEW_UPDATE);
  await playing.pass(0.5);
  const { playerIconData, power } = board.selfItem.data.rankItemData;
  // The second item in the list is rank 2. It must show the same icon and power as the player's
  // own line below the list.
  expect(board.list.dataProvider!.getItemAt(1).rankItemData).toMatchObject({ rank: 2, playerIconData, power });
  GameModules.ViewManager.closeAllPopUp();
});

test('after a fight the stairs reopen, and the player climbs to his new rank or skips the animation', async () => {
  openWindow('TopCombatMainView');
  await playing.pass(4);
  const { ladder } = GameModules.ViewManager.getView(TopCombatMainView)!;
  const { stairs } = ladder;
  // The first pass lets the climb play to its end, the second cuts it short with a tap.
  for (const isSkipped of [false, true]) {
    const before = model().getSlefRank();
    const cell = ladder.nextFight!;
    const { rank } = cell.data;
    tap(cell.fightBtn);
    // The extra push arrives before the battle ends and must not move the player on the stairs too
    // early.
    await playing.pass(1);
    // Some servers also report the new rank to the winner.
    playing.server.step(playing.me.id, ({ push }) => push('topCombatPlace', { rank }));
    await playing.pass(1);
    GameModules.RaidMgr.mBattleRaid?.FinishBattle();
    await playing.pass(1);
    expect(stairs.cellOf(({ isSelf }) => isSelf)!.data.rank, 'the old rank is shown until the animation').toBe(before);
    tap(GameModules.ViewManager.getView(BattleSettlementView)!.confirmBtn);
    // A short wait catches the climb while it is still running; later it would already be over.
    await playing.pass(0.4);
    expect([stairs.isClimbing, isOpen('TopCombatMainView')]).toEqual([true, true]);
    if (isSkipped) tap(stairs.skipGroup);
    // Six is enough for the whole animation, while a skipped one must be finished after 0.2.
    await playing.pass(isSkipped ? 0.2 : 6);
    expect([stairs.isClimbing, stairs.cellOf(({ isSelf }) => isSelf)!.data.rank]).toEqual([false, rank]);
  }
  // Ranks below the player's own are swept, even if the server offers them for a fight.
  const info = model().getChallengeInfo()!;
  const own = model().getSlefRank();
  // Offers one rank above and one below the player's. With rank 100 these would be 95 and 105, and
  // only the first may show a fight button.
  model().updateChallengeInfo({ ...info, challengeList: [own - 5, own + 5] });
  await playing.pass(0.5);
  const cellAt = (rank: number) => stairs.cellOf((place) => place.rank === rank);
  const [above, below] = [own - 5, own + 5].map((rank) => cellAt(rank)!.data);
  expect([!!above.fight, !!above.sweep, !!below.fight, !!below.sweep]).toEqual([true, false, false, true]);
  // The reply holds nothing but the rank. Completing it fills in what was left out, so the
  // opponents shown before have to disappear.
  const sent = completeReply(RequestId.startFight, { challengeInfo: { rank: own } }) as FightReply;
  model().updateChallengeInfo(sent.challengeInfo);
  await playing.pass(0.5);
  expect(cellAt(own - 5), 'the server has left out empty lists in its reply to a fight').toBeUndefined();
  // Puts the real offers back, because the next test reads them.
  model().updateChallengeInfo(info);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('refreshing the opponents has a price and a cooldown; sweeps pay like won fights', async () => {
  const coins = () => GameModules.ItemModel.GetItemCount(2);
  const before = coins();
  const { challengeList } = model().getChallengeInfo()!;
  model().sendRefreshChallengeList();
  await playing.pass(1);
  expect(coins()).toBe(before - 1000);
  expect(model().getChallengeInfo()!.challengeList).not.toEqual(challengeList);
  // The model counts in seconds and the clock in milliseconds.
  expect(model().getChllengeRefreshTime()).toBeGreaterThan(Date.now() / 1000);
  model().sendRefreshChallengeList();
  await playing.pass(1);
  // The second request falls within the cooldown and takes no coins.
  expect(coins()).toBe(before - 1000);

  const held = tickets();
  model().sendSweepReward(3);
  await playing.pass(1);
  // Each sweep costs one ticket and pays 600 coins: after the refresh for 1000, three of them
  // bring 1800, a net gain of 800.
  expect([tickets(), coins()]).toEqual([held - 3, before - 1000 + 3 * 600]);
  // Zero, too many and a fraction are refused as a whole; no part of the count is carried out.
  for (const count of [0, 6, 1.5]) model().sendSweepReward(count);
  await playing.pass(1);
  expect(tickets()).toBe(held - 3);
});

test('the reward for reaching a rank is given once, and only to a player who has reached it', async () => {
  const jade = () => GameModules.ItemModel.GetItemCount(1);
  const before = jade();
  // Picks the first reward whose limit the best rank meets. Smaller limits, like that of id 1, are
  // still out of reach.
  const [waiting] = Object.values(GameModules.Config.TopCombatFirstRewardConfig!).filter(
    (row) => row!.rankMax >= model().getSlefMaxRank(),
  );
  openWindow('TopCombatAchieveView');
  await playing.pass(1);
  expect(
    GameModules.ViewManager.getView(TopCombatAchieveView)!.list.scrollV,
    'the list scrolls to the claimable reward',
  ).toBeGreaterThan(0);
  // Sends one claim that is too early and the same valid claim twice. The jade must grow by a
  // single reward.
  for (const id of [1, waiting!.id, waiting!.id]) {
    model().sendUpdateFirstReward(id);
    await playing.pass(1);
  }
  expect(jade() - before).toBe(waiting!.rewards[0].count);
  expect([model().isAchieveRewradRecevie(waiting!.id), model().isAchieveRewradRecevie(1)]).toEqual([true, false]);
});

test('bots with lower ranks attack the player, and his log shows it', async () => {
  // Weak equipment lets a bot of lower rank win, so an attack shows as a loss of rank.
  dress(playing.me.id, 1);
  await playing.gm('ladder 30');
  // Marks the entries so far as seen, so the red dot checked below can only come from the attack.
  model().saveLocalLogData();
  // Attacks come at intervals and may pick another ranked player, so one jump may not be enough.
  // Ten jumps cover 30 hours, and the loop ends once the rank changes.
  for (let i = 0; i < 10 && model().getSlefRank() === 30; i++) {
    vi.setSystemTime(Date.now() + 3 * HOUR);
    await playing.pass(2);
  }
  expect(model().getSlefRank()).toBeGreaterThan(30);
  expect(model().getLogList().at(-1)).toMatchObject({ win: 0, atk: 0, rank: model().getSlefRank() });
  // The lost rank leaves the best one untouched: it stays at the 30 set by the command.
  expect([model().isNeedShowLogRed(), model().getSlefMaxRank()]).toEqual([true, 30]);
  model().saveLocalLogData();
  expect(model().isNeedShowLogRed()).toBe(false);
});

test('the ladder closes on Sunday night, pays the week by letter and resets all ranks', async () => {
  const letters = () => playing.me.mail.letters.filter(({ title }) => title?.startsWith('登云天梯'));
  // Sunday at 23:00 falls in the pause, but before the midnight at which the week is settled.
  jumpTo(7, 23);
  await playing.pass(2);
  model().sendUpdateChallengeInfo();
  await playing.pass(1);
  const rank = model().getSlefRank();
  // Daily letters from earlier days are already there, so only those after this count are compared
  // below.
  const before = letters().length;
  expect([model().IsInCloseTime(), model().IsMatchOpen()]).toEqual([true, false]);
  await fightFor(model().getChallengeInfo()!.challengeList[0]);
  expect(model().getSlefRank(), 'ranks do not change while the ladder is closed').toBe(rank);
  // The jump of four hours crosses midnight, when the day and the week are paid, and lands after
  // the reopening.
  jumpTo(1, 3);
  await playing.pass(2);
  expect(
    letters()
      .slice(before)
      .map(({ title }) => title),
  ).toEqual(['登云天梯每日奖励', '登云天梯每周奖励']);
  // Without a rank the model shows 1000 again, while the best rank outlasts the weekly reset.
  expect([model().getSlefRank(), model().getSlefMaxRank()]).toEqual([1000, 30]);
  // Asks for the match again, because the status held by the client dates from the pause.
  model().sendUpdateChallengeInfo();
  await playing.pass(1);
  expect(model().IsMatchOpen()).toBe(true);
});
