/*
 * Plays the box loop of the client against a server in the same process, on a simulated clock and
 * with seeded random numbers, and checks that the loop keeps going and that both sides agree. The
 * long run comes first; the shorter tests reuse its player and state, and several place waiting
 * equipment directly on both sides. Messages and timers need time to take effect, so an action is
 * usually followed by a call of pass before its result is checked. Tests that alter shared state
 * have to restore it for the next ones.
 */
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { activateCard } from '../../../sandbox/cards';
import type { Server } from '../../../sandbox/core/Server';
import { countOf, give, take } from '../../../sandbox/items/counts';
import { startInProcess } from '../../../sandbox/testing/inProcess';
import { builtTables } from '../../../tools/build/tables';
import { GameMap } from '../../battle/map/GameMap';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RandomSure } from '../../core/random/SeededRandom';
import { BaseEuiView, type WindowClass } from '../../core/view/BaseEuiView';
import { frame, Group, resources, storage } from '../../engine';
import * as features from '../../features';
import { HttpLogic } from '../../net/http/HttpLogic';
import { SocketClient, SocketState } from '../../net/socket/SocketClient';
import { Card } from '../../shop/shop/rows';
import { startUi, tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { LoopState } from './states';

let server: Server;
/**
 * Simulated minutes. The number must exceed WARM, because the memory check takes its starting
 * value in that minute.
 */
const MINUTES = Number(process.env.MINUTES ?? 60);
/** Minutes after which all permanent caches are filled. */
const WARM = 20;
/**
 * Shared by the test, the server and the replaced Math.random, so one seed governs all three.
 */
const random = new RandomSure();
/** Seeded random number, so that a run can be repeated. */
const chance = (): number => random.random(0, 1);
const client = SocketClient.ins();
const model = () => GameModules.BoxLayerModel;
/** More keys than regenerate. */
const FULL = 500;
const me = () => server.players.values().find(({ account }) => account)!;

/** Advances timers, messages, frames and the server together. */
async function pass(seconds: number): Promise<void> {
  // Ten steps of 100 ms make one second. Frames and timers advance in each step and the server
  // ticks after every tenth, so pass(5) means 50 frames and 5 ticks.
  for (let step = 0; step < seconds * 10; step++) {
    frame.advance(100, 100);
    await vi.advanceTimersByTimeAsync(100);
    if (step % 10 === 9) server.game.tick();
  }
}

async function enter(): Promise<void> {
  client.connect('127.0.0.1:1');
  // The map is requested after the connection is verified, and the second that follows leaves time
  // for the reply.
  await vi.waitFor(() => expect(client.GetSocketState()).toBe(SocketState.Verified));
  GameModules.CommonRaidModel.sendEnterCurIdleMap();
  await pass(1);
}

beforeAll(async () => {
  const tables = builtTables();
  const stage = startUi(features, tables);
  GameModules.InitConfig();
  const { maps } = await import('../../../content/main/maps');
  // While the map data is initialised, every resource seems to exist and every load yields the
  // first map. The mocks are removed directly afterwards.
  vi.spyOn(resources, 'has').mockReturnValue(true);
  vi.spyOn(resources, 'load').mockResolvedValue(JSON.stringify(maps[0].data) as never);
  await GameMap.InitMapData();
  vi.restoreAllMocks();
  // Hours of messages would fill the memory of the test runner.
  for (const say of ['log', 'warn', 'info', 'error'] as const) console[say] = () => {};
  // The clock is passed as a function that calls Date.now each time, so the server follows the
  // fake time as soon as it is switched on below.
  server = startInProcess({ tables, now: () => Date.now(), random: chance });
  await HttpLogic.getInst().RegisterAccount('wanderer', 'secret1');
  await HttpLogic.getInst().AccountUserLogin('wanderer', 'secret1');
  // Registration and login above still run in real time; from here on the clock is simulated.
  vi.useFakeTimers();
  Math.random = chance;
  const ground = Object.assign(new Group(), { width: 720, height: 840 });
  stage.addChildAt(ground, 0);
  // Code that asks for the main panel gets an object with nothing but the battle group.
  features.MainPanelHelper.getView = () => ({ battleGroup: ground }) as never;
  GameMap.Init(ground);
  await enter();
});
afterAll(() => {
  vi.useRealTimers();
  client.close();
});

/**
 * Builds a deed that sets one flag regardless of its old value, so about half of the calls change
 * nothing.
 */
const switchAtRandom =
  (name: 'isFastMode' | 'isSeriesMode' | 'isAutoOpenShowMatrix') =>
  (chance: number): void => {
    model()[name] = chance > 0.5;
  };

/** Random actions of the player, and sometimes a lost connection. */
const deeds: ((chance: number) => unknown)[] = [
  () => model().sendOpenBoxSpeedUp(true),
  () => model().sendSummonBoss(),
  switchAtRandom('isFastMode'),
  switchAtRandom('isSeriesMode'),
  switchAtRandom('isAutoOpenShowMatrix'),
  (chance) => {
    automation.updateTemporaryConfig();
    // A chance of 0.5 gives multipleSelect 3, quality 2 and isBoth false.
    const multipleSelect = Math.floor(chance * 6);
    Object.assign(automation.autoConfig, { quality: Math.ceil(chance * 4), multipleSelect, isBoth: chance > 0.5 });
    automation.updateRecord();
  },
  () => {
    // The long run switches it on again when it finds the loop in the Wait state.
    if (automation.isOpen) automation.isOpen = false;
  },
  () => GameModules.RaidMgr.OnMapClick(700, 800),
  () => openWindow('BoxLevelUpView'),
  () => GameModules.ViewManager.closeAllPopUp(),
  // A new level opens another map.
  () => model().requestBoxUpGrade(),
  () => model().sendBoxTierUp(),
  // Remove all keys for a while.
  () => server.step(me().id, (context) => take(context, [{ id: Item.BoxKey, count: countOf(context, Item.BoxKey) }])),
  async () => {
    // The server ends the connection, and the client stays without a new login for two seconds, so
    // the loop has to survive a gap.
    server.game.connectionOf(me())!.close();
    await pass(2);
    await enter();
  },
];

/** Grows with every item that is found, and with every decision about one. */
const progress = (): number => 2 * me().box.uid - me().equip.open.length;

/** Used memory in MB. */
function memory(): number {
  // Node hides the collector by default. The flag set at run time applies to new contexts, so the
  // function is fetched from a fresh one. Collecting first leaves just the memory that is still
  // referenced.
  setFlagsFromString('--expose-gc');
  runInNewContext('gc')();
  return process.memoryUsage().heapUsed / 1e6;
}

/**
 * The object of a numeric enum holds names as well as numbers. The search keeps to the numbers,
 * and the outer index turns the match back into its name.
 */
const stateNow = (): string =>
  LoopState[Object.values(LoopState).find((s) => typeof s === 'number' && model().isInState(s)) as LoopState];

/**
 * Undefined if the window is not shown, so that callers can use the result as a test for an open
 * window.
 */
const view = <T extends BaseEuiView>(type: WindowClass & (new () => T)): T | undefined =>
  GameModules.ViewManager.isShow(type) ? (GameModules.ViewManager.getView(type) as T) : undefined;

/**
 * The windows that answer() deals with. closeOthers spares them by default, and questionIsClosed
 * looks for them.
 */
const questions = new Set<unknown>([
  features.EquipReplaceView,
  features.EquipMatrixView,
  features.BossCommingView,
  features.WarnWin,
]);
/**
 * The exports also contain functions and classes that are no windows, so the prototype decides.
 */
const windows = Object.values(features).filter(
  (type): type is WindowClass & typeof type => typeof type === 'function' && type.prototype instanceof BaseEuiView,
);

/** Names of the open windows. Offers, news and other windows can cover the question about new equipment. */
const shownWindows = (): string =>
  windows
    .filter((type) => GameModules.ViewManager.isShow(type))
    .map(({ name }) => name)
    .join();

/**
 * An empty set closes the questions too, which gives a test a clean start.
 */
function closeOthers(kept = questions): void {
  for (const type of windows)
    if (!kept.has(type) && GameModules.ViewManager.isShow(type)) GameModules.ViewManager.close(type);
}

/** True if the player has closed the question about new equipment. The loop waits until he opens it again. */
const questionIsClosed = (): boolean =>
  model().isInState(LoopState.Equip) &&
  !windows.some((type) => questions.has(type) && GameModules.ViewManager.isShow(type));

function answer(chance: number): void {
  closeOthers();
  const choice = view(features.EquipReplaceView);
  const boss = view(features.BossCommingView);
  const grid = view(features.EquipMatrixView);
  const warning = view(features.WarnWin);
  // A warning is answered alone; whatever lies below it is left for the next call.
  if (warning) {
    tap(chance < 0.2 ? warning.notBtn : warning.sureBtn);
    return;
  }
  // A chance of 1 confirms warnings and sells pieces, which the end of the long run uses to empty
  // the list.
  if (choice) tap(chance < 0.5 ? choice.replaceBtn : choice.saleBtn);
  else if (grid) tap(chance < 0.5 ? grid.list.getElementAt(0)! : grid.saleAllBtn);
  if (boss) tap(boss.clickMask);
}

test(
  'the loop runs for hours with random actions of the player, and client and server agree at the end',
  async ({ signal }) => {
    // Set here and not during the setup, so numbers drawn while logging in do not shift the
    // sequence.
    random.setSeed(Number(process.env.SEED ?? 7));
    automation.Init();
    // Automatic summoning is off; in this run the deed that calls sendSummonBoss does it instead.
    automation.autoConfig.isSummonBoss = false;
    automation.updateRecord();
    let opened = 0;
    let idle = 0;
    let before = 0;
    for (let minute = 0; minute < MINUTES; minute++) {
      // Refilled each minute, so a deed that takes all keys stops the loop for a limited time and
      // the upgrades stay payable.
      server.step(me().id, (context) =>
        give(
          context,
          [Item.Jade, Item.Gold, Item.BoxKey].map((id) => ({ id, count: 300 })),
        ),
      );
      const [newest, done] = [me().box.uid, progress()];
      if (minute === WARM) before = memory();
      // Twelve rounds of five seconds fill the minute; a reconnection adds its own time.
      for (let i = 0; i < 12; i++) {
        await pass(5);
        // After a timeout the run must not continue during the following tests.
        signal.throwIfAborted();
        answer(chance());
        // One round in four performs a deed, so about three happen per minute.
        if (chance() < 0.25) await deeds[Math.floor(chance() * deeds.length)](chance());
        // In both cases the loop waits for the player: he has closed the question, or automatic
        // opening is off while nothing is going on. The test then restarts it in his place.
        if (questionIsClosed() || (!automation.isOpen && model().isInState(LoopState.Wait))) {
          automation.isOpen = true;
          model().changeState(LoopState.Find);
        }
      }
      // The uid counter measures the finds: a rise from 120 to 131 adds 11.
      opened += me().box.uid - newest;
      // A find raises the counter by 1, which adds 2, and the waiting piece takes 1 off; selling
      // it gives that 1 back. Three minutes in a row without any gain fail the test.
      idle = progress() > done ? 0 : idle + 1;
      expect(idle, `stands still in state ${stateNow()} after ${minute} minutes`).toBeLessThan(3);
    }
    expect(memory() - before, 'MB of memory that were not freed').toBeLessThan(15);
    automation.isOpen = false;
    // Winds the loop down for up to 200 rounds of two seconds. A closed question is opened again
    // by entering the Equip state once more, since the loop would otherwise never reach Wait.
    for (let i = 0; i < 200 && !model().isInState(LoopState.Wait); i++) {
      await pass(2);
      if (questionIsClosed()) model().changeState(LoopState.Equip);
      answer(1);
    }
    expect(stateNow()).toBe('Wait');
    // With the default of 60 minutes, more than 240 finds are required.
    expect(opened).toBeGreaterThan(MINUTES * 4);
    // Keys regenerate each minute. With a full store, both sides compare the same number at every moment.
    server.step(me().id, (context) => give(context, [{ id: Item.BoxKey, count: FULL }]));
    await pass(1);
    for (const id of [Item.Jade, Item.Gold, Item.BoxKey])
      expect(GameModules.ItemModel.GetItemCount(id), `item ${id}`).toBe(me().items[id] ?? 0);
    // Sorting without a comparator orders numbers as text, which is enough here because both lists
    // are sorted the same way.
    const uids = (list: { uid: number }[]) => list.map(({ uid }) => uid).sort();
    expect(uids(GameModules.EquipModel.openEquipList)).toEqual(uids(me().equip.open));
    for (const { type, uid } of me().equip.plans[0])
      expect(GameModules.EquipModel.getMapEquipInfo(type)?.uid).toBe(uid);
  },
  60_000 + MINUTES * 5000,
);

test('an item marked for sale but then equipped hides no other waiting item', async () => {
  const [worn] = me().equip.plans[0];
  // Copies of the worn piece have its type, so they compete for the same place, and the large
  // offsets keep their uids apart from existing ones.
  const [wanted, other] = [1, 2].map((n) => ({ ...worn, uid: worn.uid + 100_000 * n }));
  me().equip.open = [wanted, other];
  // The client gets its own copies; with shared objects a change on one side would also appear on
  // the other.
  GameModules.EquipModel.info.openListMap = { 1: structuredClone([wanted, other]) };
  const toBeSold = model().getSaleListLength();
  model().addSaleList([wanted]);
  expect(model().loop.waitingPieces).toBe(1);
  // The worn piece returns to the waiting ones, so two remain: it and the piece that was never
  // marked. The equipped piece must also leave the sale list.
  model().doEquipReplace(wanted, 0);
  await pass(1);
  expect(GameModules.EquipModel.getMapEquipInfo(worn.type)?.uid).toBe(wanted.uid);
  expect(new Set(model().waitingEquips.map(({ uid }) => uid))).toEqual(new Set([worn.uid, other.uid]));
  expect(model().getSaleListLength()).toBe(toBeSold);
});

test.each([false, true])(
  "a replaced item waits for the player's decision, unless he always sells it (%s)",
  async (isSold) => {
    const [worn] = me().equip.plans[0];
    const better = { ...worn, uid: worn.uid + 500_000 };
    me().equip.open = [better];
    GameModules.EquipModel.info.openListMap = { 1: [structuredClone(better)] };
    storage.setItem(features.EquipReplaceView.AUTO_SALE_KEY, String(isSold));
    // Closes questions left over from the previous test as well.
    closeOthers(new Set());
    await pass(1);
    model().changeState(LoopState.Equip);
    await pass(1);
    closeOthers(new Set([features.EquipReplaceView]));
    tap(view(features.EquipReplaceView)!.replaceBtn);
    await pass(3);
    // The server decides the outcome: the replaced piece is gone if it is sold automatically,
    // otherwise it takes the place of the better one in the open list.
    expect(
      me().equip.open.map(({ uid }) => uid),
      `${stateNow()} ${shownWindows()}`,
    ).toEqual(isSold ? [] : [worn.uid]);
    expect(!!view(features.EquipReplaceView)).toBe(!isSold);
  },
);

test('after the player has declined to sell a piece, it is still compared with the preset that he has chosen', async () => {
  const [worn] = me().equip.plans[0];
  // Ten times the attributes make this piece better than the worn one; the attempt to sell it then
  // leads to the warning that is declined below.
  const attrs = Object.fromEntries(Object.entries(worn.attrs).map(([id, value]) => [id, value * 10]));
  const better = { ...worn, uid: worn.uid + 700_000, attrs };
  me().equip.open = [better];
  GameModules.EquipModel.info.openListMap = { 1: [structuredClone(better)] };
  closeOthers(new Set());
  await pass(1);
  model().changeState(LoopState.Equip);
  await pass(1);
  const choice = view(features.EquipReplaceView)!;
  // Sets the preset on the view itself. After the declined sale the view must still hold preset 1
  // and the same piece.
  Object.assign(choice, { planId: 1 });
  tap(choice.saleBtn);
  await pass(1);
  tap(view(features.WarnWin)!.notBtn);
  await pass(1);
  expect(view(features.EquipReplaceView)).toMatchObject({ planId: 1, equip: { uid: better.uid } });
  // Both sides are emptied, so no piece from this test waits in the next one.
  me().equip.open = [];
  GameModules.EquipModel.info.openListMap = {};
  closeOthers(new Set());
});

test('the grid of waiting items is updated when an item is equipped or replaced', async () => {
  const [worn, other] = me().equip.plans[0];
  const pieces = [worn, other].map((piece, i) => ({ ...piece, uid: piece.uid + 600_000 + i }));
  me().equip.open = pieces;
  GameModules.EquipModel.info.openListMap = { 1: structuredClone(pieces) };
  storage.setItem(features.EquipReplaceView.AUTO_SALE_KEY, 'false');
  closeOthers(new Set());
  await pass(1);
  model().changeState(LoopState.Equip);
  await pass(1);
  // Reads the data behind the list instead of its drawn rows, so the result does not depend on
  // what is visible.
  const shown = () => {
    const rows = view(features.EquipMatrixView)!.list.dataProvider!;
    return Array.from({ length: rows.length }, (_, i) => rows.getItemAt(i).equip.uid).sort();
  };
  expect(shown()).toEqual(pieces.map(({ uid }) => uid).sort());
  tap(view(features.EquipMatrixView)!.list.getElementAt(0)!);
  await pass(1);
  tap(view(features.EquipReplaceView)!.replaceBtn);
  await pass(3);
  // The grid still has two entries, but the uid of the equipped piece has given way to that of the
  // replaced one.
  expect(shown()).toEqual(
    me()
      .equip.open.map(({ uid }) => uid)
      .sort(),
  );
  // The storage outlives the test, so automatic sale is switched on again for the following ones.
  storage.setItem(features.EquipReplaceView.AUTO_SALE_KEY, 'true');
});

test('the last box stage shows the tasks of the previous one as completed', () => {
  const info = model().getBoxInfo();
  const { tier } = info;
  const row = new features.BoxStageTaskItem();
  const stages = Object.values(GameModules.Config.BoxTierConfig!);
  const isDone = (stage: number): boolean => {
    info.tier = stage;
    // The first task of the last stage but one: unfinished while that stage is current, and
    // completed once the last stage is reached.
    row.data = stages.at(-2)!.task![0];
    row.validateNow();
    return row.imgComplete.visible;
  };
  expect([stages.length - 1, stages.length].map(isDone)).toEqual([false, true]);
  info.tier = tier;
});

test('a new month card and its end apply immediately', async () => {
  automation.ChangeMaxMultCount();
  const [before, choices] = [model().boxesAtOnce, automation.multipleData.length];
  server.step(me().id, (context) => activateCard(context, Card.Month, 1));
  await pass(1);
  expect(automation.multipleData.length).toBe(choices + 1);
  expect(model().boxesAtOnce).toBe(before + 1);
  const { tier } = model().getBoxInfo();
  for (const stage of Object.keys(GameModules.Config.BoxTierConfig!)) {
    // Changes the stage on the client alone, to check that the chosen number is on offer at each
    // stage. The real stage is put back at the end.
    model().getBoxInfo().tier = Number(stage);
    expect(automation.multipleData, `can be chosen at stage ${stage}`).toContain(model().getAutoNum());
  }
  automation.ChangeMaxMultCount();
  const most = model().boxesAtOnce;
  // Moves the end of the card just before the present and pushes it, so the client learns of the
  // expiry without a real wait.
  server.step(me().id, ({ player, now, push }) => {
    player.cards[Card.Month].expireTime = now - 1;
    push('privilegeCards', { cards: player.cards });
  });
  await pass(1);
  expect(model().boxesAtOnce, 'the card has expired').toBe(most - 1);
  model().getBoxInfo().tier = tier;
  automation.ChangeMaxMultCount();
});

test.each([
  ['box stages', 112],
  ['fight speed', 113],
])('%s can be unlocked by playing', async (_name, system) => {
  // The first answer is ignored; after a second for messages, the same question must be answered
  // with true.
  GameModules.UnlockSystem.isSystemUnlock(system);
  await pass(1);
  expect(GameModules.UnlockSystem.isSystemUnlock(system)).toBe(true);
});

test('the loop and its fights continue below a window that covers them', async () => {
  const ground = GameMap.GetMap().parent!;
  // Marks the parent of the map as covered by a window, which must not stop the loop.
  ground.covered = true;
  server.step(me().id, (context) => give(context, [{ id: Item.BoxKey, count: 300 }]));
  const newest = me().box.uid;
  await pass(1);
  automation.isOpen = true;
  model().changeState(LoopState.Find);
  // Two minutes in rounds of five seconds, in which every offered piece is sold, have to bring
  // more than 4 finds.
  for (let i = 0; i < 24; i++) {
    await pass(5);
    answer(1);
  }
  expect(me().box.uid - newest, `${stateNow()} ${shownWindows()}`).toBeGreaterThan(4);
  automation.isOpen = ground.covered = false;
});
