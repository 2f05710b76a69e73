/*
 * Plays the three vortex events through their windows and checks the results in the client's data
 * and on the sandbox server. One player, started in beforeAll, serves the whole run, so items,
 * levels and bottles carry over from test to test. Tests of an event first call run, set `luck` to
 * choose the outcome of a draw, and then let time pass for requests and animations. beforeEach
 * resets luck, server trouble and open windows, but not the player.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { activity } from '../../../sandbox/activity';
import { bottlesIn } from '../../../sandbox/activity/sea';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { GetRewardView } from '../../ui/popups';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { ActivityVortexFishData } from './ActivityVortexFishData';
import { DriftBottleCommentPanel } from './bottles/DriftBottleCommentPanel';
import { DriftBottleItem } from './bottles/DriftBottleItem';
import { DriftBottleMainPanel } from './bottles/DriftBottleMainPanel';
import { scoreText } from './FishKingRankMainWin';
import { Grade, gradeAt, middleOf, shuffle, speedAt } from './games/rules';
import { VortexFishActivityGameView } from './games/VortexFishActivityGameView';
import { VortexFishBoxGamePanel } from './games/VortexFishBoxGamePanel';
import { VortexFishHitGamePanel } from './games/VortexFishHitGamePanel';
import { Catch } from './messages';
import { BOTTLE, NET, PEARL, SHELL, Step } from './rows';
import { VortexFishActivityPopPanel } from './VortexFishActivityPopPanel';

const [GAMES, KINGS, SEA] = [3301, 3302, 3303];
/** Each cast costs one. */
const ENERGY = 65;
/**
 * The random source given to startPlaying reads this variable at each call, so a test can change
 * it between two nets. With 0.1 or 0.4 a net brings a message, with 0.8 a reward and with 0.99
 * nothing.
 */
let luck = 0.5;
let playing: Playing;
const data = (): ActivityVortexFishData => ActivityVortexFishData.getActivityData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);

/**
 * Leaves one event on and switches the other two off, so that data() finds the wanted one. The
 * client takes in the change during the final pause.
 */
async function run(event: number): Promise<void> {
  for (const other of [GAMES, KINGS, SEA]) await playing.gm(`event ${other} ${other === event ? 'on 3' : 'off'}`);
  await playing.pass(2);
}

beforeAll(async () => {
  playing = await startPlaying({ random: () => luck });
  Object.assign(platform, { msgSecCheck: async () => true });
  await playing.gm('level 30');
  await playing.gm(`give ${BOTTLE} 5`);
  await playing.gm(`give ${NET} 5`);
});
beforeEach(() => {
  // Forgets recorded calls but leaves spies and their replacements in place, so a test that
  // changes a return value must restore it itself.
  vi.clearAllMocks();
  luck = 0.5;
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
  GetRewardView.viewStack = [];
});

test('the shark has hit zones, a speed and a path for the shells', () => {
  const length = [1000, 3000];
  // The lengths are whole widths around the middle, so half of each counts to a side: with 1000
  // and 3000, 400 away is within 500 and Best, 1500 is still Good, and 1600 misses.
  expect([400, -400, 600, 1500, 1600].map((off) => gradeAt(5000 + off, 5000, length))).toEqual([
    Grade.Best,
    Grade.Best,
    Grade.Good,
    Grade.Good,
    Grade.Miss,
  ]);
  // A zone of 3000 must lie wholly within 0 to 10000, so its middle ranges from 1500 to 8500.
  expect([middleOf(3000, () => 0), middleOf(3000, () => 0.9999)]).toEqual([1500, 8500]);
  const speeds = [
    [3000, 900],
    [9000, 600],
  ] as const;
  // 10000 exceeds the health bounds of both rows and takes the speed of the last one.
  expect([2500, 8000, 10_000].map((health) => speedAt(speeds, health))).toEqual([900, 600, 600]);
  const rows = shuffle();
  expect(rows).toHaveLength(10);
  // `i` counts from 0 in the sliced list, so rows[i] is the row before `row`. Two differing places
  // fit one swap of two shells per step.
  for (const [i, row] of rows.slice(1).entries()) expect(row.filter((at, k) => at !== rows[i][k])).toHaveLength(2);
});

test('king fish are shown with their weight, and applause as a number', () => {
  expect([scoreText(123_456, false), scoreText(42, true)]).toEqual(['12.3456斤', '42']);
});

test('the player goes from the announcement to the water without seeing it again', async () => {
  await run(GAMES);
  GameModules.FishingModel.fishInfo.pics = { 1: 1 } as never;
  const announced = GameModules.ViewManager.open(VortexFishActivityPopPanel)!;
  await playing.pass(1);
  tap(announced.goBtn);
  await playing.pass(4);
  expect([isOpen('VortexFishMainPanel'), isOpen('VortexFishActivityPopPanel')]).toEqual([true, false]);
});

test('opening a box shows its reward, and then the window shows the next game', async () => {
  await run(GAMES);
  // Server and client keep their own records, and both are set: the window picks its page from the
  // client's copy, while the server pays by its own.
  playing.server.step(playing.me.id, ({ player }) => {
    player.activities[GAMES].records = { 1: 1, 3: 2 };
  });
  data().records = { 1: 1, 3: 2 };
  const shown = vi.spyOn(GetRewardView, 'Open');
  const window = GameModules.ViewManager.open(VortexFishActivityGameView)!;
  await playing.pass(1);
  const page = window.commonWin.GetCurViewStackElement() as unknown as VortexFishBoxGamePanel;
  expect(page).toBeInstanceOf(VortexFishBoxGamePanel);
  const before = count(SHELL);
  tap(page.boxList.children[4]);
  // This tap comes before the answer to the first one and must not open a second box.
  tap(page.boxList.children[5]);
  await playing.pass(3);
  expect(count(SHELL) - before).toBe(20);
  expect(shown).toHaveBeenCalledOnce();
  expect(data().records).toEqual({ 1: 0, 3: 2 });
  // Game 1 is used up and game 2 has no record, so the window moves on to game 3, which has index
  // 2.
  expect(window.commonWin.GetSelectedIndex()).toBe(2);
  shown.mockRestore();
});

test('the shark is hit until it dies; a refused hit can be repeated', async () => {
  await run(GAMES);
  playing.server.step(playing.me.id, ({ player }) => {
    player.activities[GAMES].records = { 3: 1 };
  });
  data().records = { 3: 1 };
  const window = GameModules.ViewManager.open(VortexFishActivityGameView)!;
  await playing.pass(1);
  const page = window.commonWin.GetCurViewStackElement() as unknown as VortexFishHitGamePanel;
  expect(page).toBeInstanceOf(VortexFishHitGamePanel);
  tap(page.startBtn);
  expect([page.startBtn.visible, page.hitBtn.visible]).toEqual([false, true]);
  // After a refusal the hit button must remain and the score must stay 0, so that the player can
  // strike again without a new start.
  playing.server.trouble = { activityOperate: 'refused' };
  tap(page.hitBtn);
  await playing.pass(2);
  expect([page.startBtn.visible, page.hitBtn.visible, data().score]).toEqual([false, true, 0]);
  playing.server.trouble = {};
  // The record of game 3 falls to 0 when the shark dies. The limit of 30 ends the loop if that
  // does not happen, and the check below then fails.
  for (let hits = 0; hits < 30 && data().getRecordsCount(3); hits++) {
    tap(page.hitBtn);
    await playing.pass(2);
  }
  expect([data().getRecordsCount(3), window.isShow()]).toEqual([0, false]);
});

test('a game that is not available gives no reward, whatever the client sends', async () => {
  await run(GAMES);
  const before = count(SHELL);
  data().playGame(2, 0);
  await playing.pass(1);
  expect(count(SHELL)).toBe(before);
});

test('one bottle request runs at a time, and a refusal allows the next one', async () => {
  await run(SEA);
  const shown = vi.spyOn(GetRewardView, 'Open');
  const [bottles, pearls] = [count(BOTTLE), count(PEARL)];
  // The first request is still unanswered when the second is made, so the second returns false and
  // costs no bottle.
  expect([data().sendOperate(Step.Throw, '海上生明月'), data().sendOperate(Step.Throw, '海上生明月')]).toEqual([
    true,
    false,
  ]);
  await playing.pass(1);
  expect(count(BOTTLE)).toBe(bottles - 1);
  expect(count(PEARL)).toBeGreaterThan(pearls);
  expect(shown, 'the bottle is still flying').not.toHaveBeenCalled();
  await playing.pass(1);
  expect(shown).toHaveBeenCalledOnce();
  // These texts still go out as requests, hence true, but are turned down afterwards and cost no
  // bottle. The pause in each round lets the answer arrive, since an open request would block the
  // next one.
  for (const bad of ['加 微.信 12345', '   ', '长'.repeat(61)]) {
    expect(data().sendOperate(Step.Throw, bad)).toBe(true);
    await playing.pass(1);
  }
  expect(count(BOTTLE)).toBe(bottles - 1);
  playing.server.step(playing.me.id, (context) => {
    const own = Object.values(bottlesIn(context)).filter(({ writer }) => writer === playing.me.id);
    expect(own.map(({ content }) => content)).toEqual(['海上生明月']);
  });
});

test('without a net, the player can buy one, and learns when all are sold', async () => {
  await run(SEA);
  const held = vi.spyOn(GameModules.ItemModel, 'GetItemCount').mockReturnValue(0);
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  expect([data().sendOperate(Step.Salvage), isOpen('CommonBuyItemPanel')]).toEqual([false, true]);
  GameModules.ViewManager.closeAll();
  // Twenty bought nets reach the shop's limit. The player is told of the shortage again and then
  // that nets are sold out, and no purchase window opens. With the one tip of the first attempt,
  // this makes three.
  data().buyRecords = { [data().getBottleConfig()!.netShopId]: 20 };
  expect([data().sendOperate(Step.Salvage), isOpen('CommonBuyItemPanel')]).toEqual([false, false]);
  expect(tips.mock.calls.map(([text]) => text)).toEqual(['捞瓶网不足', '捞瓶网不足', '已售罄']);
  held.mockRestore();
  tips.mockRestore();
});

test('a message can be fetched, applauded once and answered, and its markup is shown as text', async () => {
  await run(SEA);
  playing.server.step(playing.me.id, (context) => {
    for (const bottle of Object.values(bottlesIn(context))) bottle.content = '<font color=red>|C:1|</font>';
  });
  const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
  await playing.pass(1);
  luck = 0.4;
  tap(sea.salvageGr);
  await playing.pass(4);
  const letter = GameModules.ViewManager.getView(DriftBottleCommentPanel)!;
  expect(letter.descLab.text).toBe('<font color=red>|C:1|</font>');
  const applause = Number(letter.applaudCntLab.text);
  tap(letter.applaudGr);
  await playing.pass(1);
  tap(letter.applaudGr);
  await playing.pass(1);
  expect(Number(letter.applaudCntLab.text)).toBe(applause + 1);
  GetRewardView.viewStack = [];
  letter.input.text = '同看一轮月';
  // The host checks the text while the player already throws the bottle back.
  const late = new Promise((passed) => setTimeout(() => passed(true), 500));
  // Delays one check by 500 ms; later checks use the stub from beforeAll again. The comment is
  // thus still being checked when throwBtn gives the bottle away, and must reach the server all
  // the same.
  vi.spyOn(platform, 'msgSecCheck').mockReturnValueOnce(late);
  tap(letter.commentBtn);
  tap(letter.throwBtn);
  await playing.pass(6);
  expect(sea.maskGr.visible).toBe(false);
  playing.server.step(playing.me.id, (context) => {
    const comments = Object.values(bottlesIn(context)).flatMap(({ contents }) => contents);
    expect(comments).toContain('同看一轮月');
  });
});

test('a thrown bottle appears in the hand of the player, and lands in the sea', async () => {
  await run(SEA);
  const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
  await playing.pass(1);
  const bottle = Object.assign(new DriftBottleItem(), { anchorOffsetX: 75, anchorOffsetY: 24 });
  sea.itemGr.addChild(bottle).playThrow(() => {});
  const { showGr } = bottle;
  const middle = () => showGr.localToGlobal(showGr.width / 2, showGr.height / 2);
  // Goes on in steps of 20 ms until the bottle becomes visible, for at most 2 seconds. Its place
  // is then compared in global coordinates, because bottle and raft lie in different groups.
  for (let i = 0; i < 100 && !showGr.alpha; i++) frame.advance(20);
  const raft = sea.roleGr.localToGlobal(0, 0);
  expect(Math.hypot(middle().x - raft.x, middle().y - raft.y)).toBeLessThan(100);
  frame.advance(300);
  // y grows downwards, so after 300 ms the bottle must be more than 80 below the raft's origin.
  expect(middle().y).toBeGreaterThan(raft.y + 80);
});

test('a salvaged reward is shown once, also if the player leaves while it is on the line or in the water', async () => {
  await run(SEA);
  const shown = vi.spyOn(GetRewardView, 'Open');
  luck = 0.8;
  // Closes the window at once, after one second and after eight. The spy is not cleared between
  // rounds, so round `i` must end with i + 1 calls: a lost reward gives fewer, a repeated one
  // more.
  for (const [i, seconds] of [0, 1, 8].entries()) {
    const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
    await playing.pass(1);
    tap(sea.salvageGr);
    await playing.pass(seconds);
    sea.CloseSelf();
    await playing.pass(2);
    expect(shown).toHaveBeenCalledTimes(i + 1);
  }
});

test('a salvaged message opens once, also if the player leaves while it is on the line', async () => {
  await run(SEA);
  luck = 0.4;
  for (const seconds of [0, 1, 4]) {
    const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
    await playing.pass(1);
    tap(sea.salvageGr);
    await playing.pass(seconds);
    sea.CloseSelf();
    await playing.pass(1);
    const letter = GameModules.ViewManager.getView(DriftBottleCommentPanel)!;
    expect(letter.descLab.text).not.toBe('');
    letter.CloseSelf();
    // Gives a leftover animation six seconds in which it could wrongly open the message again.
    await playing.pass(6);
    expect(GameModules.ViewManager.isShow(DriftBottleCommentPanel)).toBe(false);
  }
});

test('after a refused bottle request, the reward of a game is shown once', async () => {
  await run(SEA);
  playing.server.trouble = { activityOperate: 'refused' };
  data().sendOperate(Step.Throw, '海上生明月');
  await playing.pass(1);
  const shown = vi.spyOn(GetRewardView, 'Open');
  data().records = { 3: 1 };
  // The update keeps these values and changes the records: game 3 goes from 1 to none, as after a
  // played game. Its reward must appear at once and not wait for the bottle whose throw was
  // refused.
  const { id, startTime, endTime, score, record, recordList, buyRecords } = data();
  const news = { id, startTime, endTime, score, record, recordList, buyRecords, records: {} };
  data().updateActvityData(news, { activity: news, rewardInfo: { items: [{ id: 1, count: 5 }] } } as never);
  expect(shown).toHaveBeenCalledOnce();
});

test('after an hour without a frame, the bottles are still there, and a net takes as long as before', async () => {
  await run(SEA);
  luck = 0.8;
  const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
  await playing.pass(1);
  // A single frame jumps ahead by an hour. The net cast afterwards must still be done within three
  // seconds.
  frame.run(frame.now() + 3_600_000);
  tap(sea.salvageGr);
  await playing.pass(3);
  expect(sea.maskGr.visible).toBe(false);
});

test('a fetched bottle goes back into the sea at the next login, and at the end of the event', async () => {
  await run(SEA);
  const pearls = count(PEARL);
  // Puts a fetched bottle into the player's hand on the server and runs the login hook directly.
  // The bottle must leave `extra` on both sides and pay pearls.
  playing.server.step(playing.me.id, (context) => {
    context.player.activities[SEA].extra = { id: 1 };
    activity.entered!(context);
  });
  await playing.pass(1);
  expect([playing.me.activities[SEA].extra, !!data().extra, count(PEARL) > pearls]).toEqual([undefined, false, true]);
  playing.server.step(playing.me.id, (context) => {
    context.player.activities[SEA].extra = { id: 1 };
  });
  playing.me.mail.letters = [];
  await playing.gm(`event ${SEA} off`);
  await playing.pass(2);
  const sent = playing.me.mail.letters.flatMap(({ rewardData }) => rewardData ?? []);
  expect(sent.map(({ id }) => id)).toEqual([PEARL]);
});

test('a bottle whose window was only closed still pays when the next net is cast', async () => {
  await run(SEA);
  const sea = GameModules.ViewManager.open(DriftBottleMainPanel)!;
  luck = 0.1;
  tap(sea.salvageGr);
  await playing.pass(8);
  expect(isOpen('DriftBottleCommentPanel')).toBe(true);
  // Closed through the manager and not by the letter itself, so the bottle is still unsettled when
  // the next net is cast. That net is empty, so the added pearls must come from this bottle.
  GameModules.ViewManager.close(DriftBottleCommentPanel);
  await playing.pass(2);
  const pearls = count(PEARL);
  // The next net is empty.
  luck = 0.99;
  tap(sea.salvageGr);
  await playing.pass(3);
  expect([data().getSalvageCacheDataCacheData().kind, count(PEARL) > pearls]).toEqual([Catch.Nothing, true]);
});

test('when the event ends, the client asks only once for an ordinary water, also if the server refuses', async () => {
  await run(KINGS);
  GameModules.FishingModel.sendEnterVortexFish();
  await playing.pass(4);
  const first = GameModules.Config.FishSceneConfig![1]!;
  const { cond } = first;
  // Lowers the condition of water 1 so that the client has a water to ask for. Later tests share
  // the config, so the old value is put back at the end.
  first.cond = 0;
  playing.server.trouble = { fishScene: 'refused' };
  const asked = vi.spyOn(GameModules.FishingModel, 'sendChangeScene');
  await playing.gm(`event ${KINGS} off`);
  await playing.pass(10);
  expect(asked.mock.calls.map(([scene]) => scene)).toEqual([1]);
  asked.mockRestore();
  first.cond = cond;
});

test('when the event ends, the player goes to an ordinary water; a new fishing level does not take him out before', async () => {
  await run(KINGS);
  GameModules.FishingModel.sendEnterVortexFish();
  await playing.pass(4);
  const scene = (): number => playing.me.fishing.scene;
  const event = scene();
  await playing.gm('fishing 4');
  // The cast lifts the fishing level from 4 to 5, yet the player must remain in the event's water.
  // Only the end of the event moves him, here to water 2.
  playing.server.step(playing.me.id, (context) => give(context, [{ id: ENERGY, count: 3 }]));
  await playing.pass(1);
  GameModules.FishingModel.sendFishing(1);
  await playing.pass(20);
  expect([event > 100, playing.me.fishing.level, scene(), isOpen('FishNewLevelPnael')]).toEqual([true, 5, event, true]);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.FishingModel.sendEnterVortexFish();
  await playing.pass(4);
  await playing.gm(`event ${KINGS} off`);
  await playing.pass(6);
  expect([scene(), isOpen('FishMainPanel')]).toEqual([2, true]);
});

test('bots answer a bottle within an hour, and its author rises in the ranking', async () => {
  await run(SEA);
  data().sendOperate(Step.Throw, '有人吗');
  await playing.pass(1);
  // Moves the clock by an hour without playing it through; the answers of that hour must show in
  // the ranking requested next.
  vi.setSystemTime(Date.now() + 3_600_000);
  const rankings: { rank: number; score: number }[] = [];
  const model = GameModules.ActivityModel;
  model.sendActivityOperate(SEA, Step.Ranking, 0, 0);
  const { MessageCenter } = await import('../../core/bus/MessageCenter');
  MessageCenter.ins().addListener('FISHKING_RANK_UPDATE', (ranking) => rankings.push(ranking), rankings);
  await playing.pass(2);
  expect(rankings.at(-1)!.score).toBeGreaterThan(0);
  expect(rankings.at(-1)!.rank).toBeGreaterThan(0);
});
