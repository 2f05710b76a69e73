/*
 * Runs one simulated player against a simulated server and compares the two sides at the end.
 * `beforeAll` fills `playing`, which the helpers read only when called, so none of them may run
 * earlier. The single test has three phases: automatic play with trouble, play on a good line, and
 * a stop followed by the comparison. The loop has to rest before the comparison, since a running
 * request could leave both sides different. Trouble, delays, choices and `Math.random` share one
 * seeded generator, so one additional draw changes the rest of a run.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Trouble } from '../sandbox/core/trouble';
import { give } from '../sandbox/items/counts';
import { openMainScreen } from '../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { Item } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { RandomSure } from './core/random/SeededRandom';
import { BaseEuiView, type WindowClass } from './core/view/BaseEuiView';
import { frame } from './engine';
import * as features from './features';
import { platform } from './launcher/host/platform';
import { OpenBoxAutoSettingModel as automation } from './main/box/automation/OpenBoxAutoSettingModel';
import { LoopState } from './main/box/states';
import { RequestId } from './net/protocol/messages';
import { SocketClient } from './net/socket/SocketClient';
import { tap } from './ui/testStage';

// The game runs automatically, with occasional actions of the player, on a connection that loses, refuses and delays
// requests and sometimes breaks. `MINUTES=480 SEED=2 ./test src/idleHour` runs longer with other random numbers.

const MINUTES = Number(process.env.MINUTES ?? 60);
const START = Date.UTC(2026, 2, 4, 3);
const BREAK_EVERY = 7;
const DAILY = 2;

const random = new RandomSure();
random.setSeed(Number(process.env.SEED ?? 5));
/**
 * The choice of a deed needs values below 1: with five deeds, 0.99 gives index 4, but 1 would give
 * index 5, where there is none.
 */
const chance = (): number => random.random(0, 1);

let playing: Playing;
const views = () => GameModules.ViewManager;
const client = SocketClient.ins();
const reload = vi.fn();

/**
 * One request in twelve gets no answer, and one in twelve is refused. The account check is refused only if the player
 * may not play.
 */
const badLine: Trouble = new Proxy<Trouble>(
  {},
  {
    get(_, name) {
      // Each read of a name draws again, so a repeated request can succeed. A draw of 0.05 gives
      // 0.6 and silence, 0.1 gives 1.2 and a refusal, 0.5 gives 6 and no trouble. `all` is
      // `Infinity` without a draw, so the whole line never fails at once.
      const fate = name === 'all' ? Infinity : chance() * 12;
      return fate < 1 ? 'silent' : fate < 2 && name !== 'checkAccount' ? 'refused' : undefined;
    },
  },
);

beforeAll(async () => {
  playing = await startPlaying({ random: chance, now: () => START + frame.now() });
  for (const say of ['log', 'warn', 'info', 'error'] as const) console[say] = () => {};
  Math.random = chance;
  // Calls are only recorded here. The test later expects that there were none.
  vi.spyOn(platform, 'reload').mockImplementation(reload);
  await openMainScreen(playing, 30);
});
afterAll(() => vi.restoreAllMocks());

const shown = <T extends BaseEuiView>(type: WindowClass & (new () => T)): T | undefined =>
  views().isShow(type) ? (views().getView(type) as T) : undefined;

const { MainPanel, EquipReplaceView, EquipMatrixView, WarnWin, BattleWin } = features;
const KEPT = new Set<unknown>([MainPanel, EquipReplaceView, EquipMatrixView, WarnWin, BattleWin]);
/**
 * `BaseEuiView` itself would not pass, because its prototype is not an instance of itself.
 */
const windows = Object.values(features).filter(
  (type): type is WindowClass & typeof type => typeof type === 'function' && type.prototype instanceof BaseEuiView,
);

/** The player looks at the screen: he closes all news and decides on the items found. */
async function lookIn(): Promise<void> {
  // The limit ends the look even if windows keep opening. What is left waits for the next look.
  for (let taps = 0; taps < 10; taps++) {
    for (const type of windows) if (!KEPT.has(type) && views().isShow(type)) views().close(type);
    await playing.pass(1);
    // Read after time has passed, so that windows opened meanwhile count. Only one is answered per
    // round, the question first.
    const [question, choice, grid] = [shown(WarnWin), shown(EquipReplaceView), shown(EquipMatrixView)];
    if (question) tap(question.sureBtn);
    else if (choice) tap(chance() < 0.5 ? choice.replaceBtn : choice.saleBtn);
    else if (grid) tap(grid.list.getElementAt(0)!);
    else return;
  }
}

const tasksDone = (): number[] => GameModules.TaskModel.getCompletedTaskInfos(DAILY);
/**
 * Functions, so that chapter and finished tasks are read when the deed is done.
 */
const deeds: (() => void)[] = [
  () => GameModules.RaidInfoModel.sendChapterBattle(),
  () => GameModules.RaidInfoModel.sendClaimChapterReward(GameModules.RaidInfoModel.getChapterInfo().rewardChapter! + 1),
  () => GameModules.TaskModel.sendTaskReward(tasksDone(), DAILY),
  () => GameModules.TaskModel.sendActivityDailyReward([20]),
  () => GameModules.BoxLayerModel.sendSummonBoss(),
];

const loop = () => GameModules.BoxLayerModel;
/** Number of all items found so far, which is the id of the last one. */
const found = (): number => playing.me.box.uid;

async function playByItself(minutes: number): Promise<void> {
  // A look takes 17 and then 1 to 10 in `lookIn`, so three looks take 54 to 81. Fractions round
  // up: 0.34 gives a limit of 1.02 and thus two looks.
  for (let looks = 0; looks < minutes * 3; looks++) {
    await playing.pass(17, 4);
    await lookIn();
  }
}

test('an hour of automatic play on a bad connection blocks nothing, and client and server agree afterwards', async () => {
  const { server, me } = playing;
  server.step(me.id, (context) => give(context, [{ id: Item.BoxKey, count: 100_000 }]));
  await playing.pass(1);
  automation.isOpen = true;
  loop().changeState(LoopState.Find);

  server.trouble = badLine;
  // The getter draws a delay at each read, about one in twenty being long. Without `configurable`,
  // the later definition of a fixed delay would throw.
  Object.defineProperty(server, 'delay', { get: () => (chance() < 0.05 ? 6000 : 200), configurable: true });
  for (let minute = 1; minute <= MINUTES; minute++) {
    await playByItself(1);
    deeds[Math.floor(chance() * deeds.length)]();
    if (minute % BREAK_EVERY === 0) server.game.connectionOf(me)?.close();
  }
  // For 60 minutes the limit is about 8.57, so at least 9 are needed: the first connection and one
  // after each of the eight breaks.
  expect(client.connections).toBeGreaterThan(MINUTES / BREAK_EVERY);
  expect(found()).toBeGreaterThan(MINUTES);

  // On a good connection all running actions finish and the game continues.
  server.trouble = {};
  Object.defineProperty(server, 'delay', { value: 150 });
  await playByItself(2);
  const before = found();
  await playByItself(3);
  expect([automation.isOpen, found() > before, reload.mock.calls]).toEqual([true, true, []]);

  automation.isOpen = false;
  // Switching off the automation does not end a running step, so time passes until the loop waits,
  // for at most 20 tries.
  for (let tries = 0; tries < 20 && !loop().isInState(LoopState.Wait); tries++) await playByItself(0.34);
  await playing.pass(5);
  expect(loop().isInState(LoopState.Wait)).toBe(true);
  const locked = Object.entries(RequestId).filter(([, id]) => !GameModules.RepeatRpcBlockModel.checkRpc(id));
  expect([locked, GameModules.ViewManagerImpl.GetLoading().stage]).toEqual([[], null]);

  const { ItemModel, EquipModel, RaidInfoModel, TaskModel, PlayerInfoModel } = GameModules;
  const ids = Object.keys(me.items).map(Number);
  // Pairs with the id show in a failure which item differs. Only ids that the server holds are
  // compared.
  expect(ids.map((id) => [id, ItemModel.GetItemCount(id)])).toEqual(ids.map((id) => [id, me.items[id]]));
  // `sort` compares as text, which is enough because both lists are ordered alike. `map` makes a
  // new array, so the models keep their order.
  const uids = (list: readonly { uid: number }[]) => list.map(({ uid }) => uid).sort();
  expect(uids(EquipModel.openEquipList)).toEqual(uids(me.equip.open));
  for (const { type, uid } of me.equip.plans[0]) expect(EquipModel.getMapEquipInfo(type)?.uid).toBe(uid);
  expect(RaidInfoModel.getChapterInfo()).toEqual({ id: me.chapters.id, rewardChapter: me.chapters.rewardChapter });
  expect(PlayerInfoModel.playerInfo).toMatchObject({ level: me.level });
  expect(loop().getBoxInfo()).toMatchObject({ summonCount: me.box.summonCount, summonExp: me.box.summonExp });
  for (const task of me.tasks[DAILY]) expect(TaskModel.getTaskDataById(task.id)).toMatchObject(task);
});
