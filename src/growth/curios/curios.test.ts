/*
 * Plays the curio features against a sandbox server and checks that client and server reach the
 * same state. One game is started for the whole file and its state carries over, so tests run in
 * order and put back the tables, counts and settings that later ones rely on. Time moves through
 * `playing.pass`, in seconds; `server.step` changes the server side, and `server.trouble` makes it
 * refuse requests or stay silent. Besides these there are tests of the pure rules and of windows
 * operated by taps.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { TaskKind } from '../../../content/tasks/kinds';
import { powerOf } from '../../../sandbox/core/strength';
import { drawSlot, newsOf } from '../../../sandbox/curios/market';
import { progress as progressOf } from '../../../sandbox/curios/progress';
import { countOf, give, take } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { completeTable } from '../../core/forms/complete';
import { GameModules } from '../../core/modules/GameModules';
import { Group, TouchEvent } from '../../engine';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { TaskStatus } from '../../ui/tasks/rules';
import { LONG, SHORT, setStageHeight, tap } from '../../ui/testStage';
import { boxesAt, boxOrder, openable, reorderBoxes } from './boxes';
import type { CurioPage } from './CurioPage';
import { CuriosLevelUpMainWin } from './CuriosLevelUpMainWin';
import { CuriosMainWin } from './CuriosMainWin';
import { CuriosNewCardPanel } from './CuriosNewCardPanel';
import { CuriosShopPanel } from './CuriosShopPanel';
import { CuriosTaoBaoView } from './CuriosTaoBaoView';
import { CuriosAutoBagPanel } from './MarketPanels';
import type { CuriosNews } from './messages';
import { progress } from './progress';
import {
  activeStep,
  allRows,
  type Curio,
  type CurioTables,
  curiosAttributes,
  neededPieces,
  payFor,
  timesOf,
} from './rules';
import { CuriosTaoBaoHelp } from './StreetPeople';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
  await playing.pass(2);
  // Gives pieces in uneven amounts: 0 for the first curio, 7 for the second, up to 203, then from
  // 0 again. So some curios can be made at once and others lack pieces.
  const pieces = allRows(tables()).map(({ pieceID }) => pieceID);
  playing.server.step(playing.me.id, (context) => {
    give(
      context,
      pieces.map((id, i) => ({ id, count: 7 * (i % 30) })),
    );
    give(
      context,
      [128, 129, 130_001, 130_002, 130_003].map((id) => ({ id, count: 100_000 })),
    );
  });
  // Lets the client receive the gifts before the first test compares the two sides.
  await playing.pass(1);
});

/**
 * A function, so that the tables are looked up at each use and not while the module is loading,
 * before the game has started.
 */
const tables = () => GameModules.Config as CurioTables;
const byId = (a: Curio, b: Curio) => a.id - b.id;

/** Checks that client and server have the same curios. */
function agree(when: string): void {
  // Compares curios, the data of the market, the number of pieces, and the combat power, which
  // each side calculates with its own code. `when` appears in a failure and tells at which point
  // the sides parted.
  const { CuriosModel: model, ItemModel: items } = GameModules;
  const { curios: mine, items: counts } = playing.me;
  const shown = allRows(tables()).flatMap(({ id }) => {
    const prop = model.getProp(id);
    return prop ? [{ id, level: prop.level, star: prop.star }] : [];
  });
  // Both lists are sorted by id, because their order does not matter. The server's list is copied
  // first, since sorting works in place.
  expect(shown.sort(byId), when).toEqual([...mine.owned].sort(byId));
  const { xray, cacheRewardCount, cacheRewards, resCount, resLastTime } = model.curiosData!;
  expect({ xray, cacheRewardCount, cacheRewards, resCount, resLastTime }, when).toEqual({
    xray: mine.xray,
    cacheRewardCount: mine.bag.length,
    cacheRewards: mine.bag,
    resCount: mine.resCount,
    resLastTime: mine.resLastTime,
  });
  // The server may have no entry for a piece that the player does not own, which equals 0.
  for (const { pieceID } of allRows(tables())) expect(items.GetItemCount(pieceID), when).toBe(counts[pieceID] ?? 0);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('after random taps on a bad connection client and server agree', async () => {
  const { CuriosModel: model } = GameModules;
  const { server, pass, gm } = playing;
  agree('at first');
  // A fixed seed makes each run choose the same deeds, so a failure can be repeated. The first
  // step gives 7 * 16807 = 117649, and the products stay small enough to be exact.
  let seed = 7;
  const any = (count: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  const rows = allRows(tables());
  const one = () => rows[any(rows.length)].id;
  // Without any curio, `any(0)` is NaN, the lookup finds nothing, and id 0 is sent, a request for
  // a curio that does not exist.
  const own = () => playing.me.curios.owned[any(playing.me.curios.owned.length)]?.id ?? 0;
  const nothing = () => {};
  // The entries with `any(5) ||` act only when the number is 0, about one time in five, so that
  // decomposing and emptying the bag stay rarer than the rest.
  const deeds = [
    () => model.sendSummon(1 + any(4), any(3), false, nothing),
    () => model.sendSummon(4, any(3), false, nothing),
    () => model.sendSummon(4, 0, true, nothing),
    () => model.sendUseEye(4, nothing),
    () => model.sendpass(4, nothing),
    () => model.sendUpgraph(own()),
    () => model.sendStarUpgraph(own()),
    () => model.sendCompose(one()),
    () => any(5) || model.sendDecompose([one(), one()]),
    () => any(5) || model.sendTakeBag(any(2) === 0),
    () => model.sendBoxReward(any(3)),
  ];
  for (let i = 0; i < 100; i++) {
    // `any(6)` is 0 in about one round of six; then the server refuses these three kinds of
    // requests.
    server.trouble = any(6) ? {} : { curioSummon: 'refused', curioLevelUp: 'refused', curioBag: 'refused' };
    // Four deeds follow each other without waiting for replies, so that requests overlap.
    for (let j = 0; j < 4; j++) deeds[any(deeds.length)]();
    await pass(0.1 * any(3));
    if (i === 50) await gm(`give ${rows[any(rows.length)].id} 2`);
    // Only each fifth round gets time to settle and is compared, 20 times in all. In between, the
    // sides may differ while messages are under way.
    if (i % 5) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  server.trouble = {};
  await pass(2);
  // Proves that the random deeds achieved something. Otherwise the comparisons could pass with
  // hardly any curio in play.
  expect(playing.me.curios.owned.length).toBeGreaterThan(5);
  expect(playing.me.curios.owned.some(({ star }) => star > 0)).toBe(true);
  const ofMarket = Object.values(playing.me.tasks)
    .flat()
    .filter(({ id }) => GameModules.Config.TaskConfig![id]!.activeId === TaskKind.OpenCabinets);
  // Expects exactly one such task, and that it is done.
  expect(ofMarket.map(({ status }) => status)).toEqual([TaskStatus.Done]);
});

test('client and server count the same progress for the growth of curios', () => {
  const types = [1, 2, 3, 4, 6, 7, 8, 10, 11, 25];
  const context = playing.context();
  // The two sides count with separate functions, so a change to one of them has to be made in the
  // other too.
  expect(types.map((type) => progress(type, 0))).toEqual(types.map((type) => progressOf(context, type, 0)));
});

test('two curios that arrive at the same time are both kept', async () => {
  const { server, me, pass } = playing;
  const { CuriosModel: model } = GameModules;
  // Needs two curios that the random taps above have not yet brought.
  const [first, second] = allRows(tables()).filter(({ id }) => !model.isHave(id));
  server.step(me.id, (context) => {
    // Both messages leave in the same step. The second must not replace the first on the client.
    for (const { id } of [first, second]) {
      const curio = { id, level: 0, star: 0 };
      context.player.curios.owned.push(curio);
      context.push('curioGained', { curiosData: curio });
    }
  });
  await pass(1);
  expect([model.isHave(first.id), model.isHave(second.id)]).toEqual([true, true]);
  agree('afterwards');
});

test('a mount and the curio that grows with it change the combat power in one step', async () => {
  const { server, me, pass } = playing;
  const MOUNT_LEVEL = 11;
  const { CuriosTaskConfig } = tables();
  // Picks a curio from the tables whose passive task counts the level of mounts, so the test names
  // no fixed id.
  const { id } = allRows(tables()).find(
    ({ passiveTask = 0 }) => CuriosTaskConfig?.[passiveTask]?.type === MOUNT_LEVEL,
  )!;
  server.step(me.id, (context) => {
    const curio = { id, level: 0, star: 0 };
    // An earlier test may already have given this curio, and the server must not own it twice.
    if (!context.player.curios.owned.some((one) => one.id === id)) context.player.curios.owned.push(curio);
    context.push('curioGained', { curiosData: curio });
  });
  await playing.gm('mount 22271 1 0');
  GameModules.MountModel.sendEquip(me.mounts.data.at(-1)!.uid);
  await pass(1);
  GameModules.RoleModel.initPower();
  // Watched only from here on, so that tips caused by the preparations do not count.
  const shown = vi.spyOn(GameModules.UserTips, 'showPowerTip');
  server.step(me.id, ({ player, push }) => {
    const mount = player.mounts.data.at(-1)!;
    mount.level += 20;
    push('mounts', { data: [mount] });
  });
  await pass(1);
  // The mount adds power itself and through the curio. One tip shows that both parts arrived
  // together.
  expect(shown).toHaveBeenCalledOnce();
  shown.mockRestore();
});

test('each cabinet follows its displayed chances', () => {
  const { CuriosShopConfig, AssetsConfig } = GameModules.Config;
  // For a chance near one half, the standard deviation of the share found in 100,000 rolls is
  // about 0.0016. The tolerance of 0.006 is more than three times that.
  const rolls = 100_000;
  let seed = 11;
  // Gives numbers above 0 and below 1, the same ones in each run.
  const random = () => {
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647;
  };
  for (const [shop, row] of Object.entries(CuriosShopConfig ?? {}))
    for (const cabinet of [0, 1, 2]) {
      const found: Record<number, number> = {};
      for (let i = 0; i < rolls; i++) {
        const quality = AssetsConfig![drawSlot(random, row!, cabinet).id]!.quality;
        found[quality] = (found[quality] ?? 0) + 1;
      }
      const chances = Object.entries(row!.rateShow!);
      // Displayed rates are parts of 10,000 and have to add up for each cabinet.
      expect(chances.reduce((sum, [, rates]) => sum + rates[cabinet], 0)).toBe(10_000);
      for (const [quality, rates] of chances)
        expect(Math.abs(found[Number(quality)] / rolls - rates[cabinet] / 10_000), `${shop} ${quality}`).toBeLessThan(
          0.006,
        );
    }
});

describe('curio rules', () => {
  const row = { id: 1, quality: 5, baseAttrs: {}, baseAttrsGrow: {}, passiveAttrGrow: {}, pieceID: 9 } as never;

  test('a growing attribute counts once per unit of progress, up to a limit', () => {
    const growing = { passiveAttr: { 2: 10 }, isGrow: 1, passiveTask: 1, passiveCount: 5, passiveCountGrow: 0.5 };
    const world: CurioTables = {
      CuriosConfig: { 1: { ...(row as object), ...growing } as never },
      CuriosTaskConfig: { 1: { type: 1, taskValue: 5, desc: 0 } },
    };
    const curio = { id: 1, level: 3, star: 0 };
    // The limit is 5 + 3 levels * 0.5 = 6.5. Progress of 7 exceeds it, so the attribute is 10 *
    // 6.5 = 65 and not 70.
    expect(timesOf(world, curio, () => 7)).toEqual({ curNum: 7, maxNum: 6.5 });
    expect(curiosAttributes(world, [curio], () => 7)).toEqual({ 2: 65 });
  });

  test('a group level requires the same star from all members', () => {
    // The index in `stars` is the id of the member; undefined means that it is not owned.
    const owned = (stars: (number | undefined)[]) => (id: number) =>
      stars[id] === undefined ? undefined : { id, level: 0, star: stars[id] };
    const steps = { 0: {}, 3: {}, 5: {} };
    // The weakest member decides: stars 3 and 4 reach step 3, and stars 6 and 5 reach step 5. A
    // member that is not owned gives -1, even beside one with five stars.
    const cases: [(number | undefined)[], number][] = [
      [[undefined, undefined], -1],
      [[5, undefined], -1],
      [[0, 5], 0],
      [[3, 4], 3],
      [[6, 5], 5],
    ];
    for (const [stars, step] of cases) expect(activeStep([0, 1], steps, owned(stars)), `${stars}`).toBe(step);
    // A set without members has no step either, although no member falls short.
    expect(activeStep([], steps, owned([]))).toBe(-1);
  });

  test('missing pieces and materials are replaced by others', () => {
    const world = {
      CuriosBaseConfig: { generalPiece: { 5: 8 }, exchange: { 3: 2, 2: 1 }, exchangeCount: 4 } as never,
    };
    const held: Record<number, number> = { 9: 3, 8: 5, 3: 1, 2: 2, 1: 100 };
    const costs = [
      { id: 9, count: 5 },
      { id: 3, count: 2 },
    ];
    const { costs: paid, enough } = payFor(world, row, costs, (id) => held[id] ?? 0);
    // Item 9 lacks 2 of 5, which item 8 replaces one for one. Item 3 lacks 1, which costs 4 of
    // item 2; only 2 are there, and the other 2 cost 8 of item 1.
    expect(Object.fromEntries(paid.map(({ id, count }) => [id, count]))).toEqual({ 9: 3, 8: 2, 3: 1, 2: 2, 1: 8 });
    expect(enough).toBe(true);
  });

  test('pieces that a curio can still use do not count as spare', () => {
    const [{ id, quality }] = allRows(tables());
    const { composeNum } = tables().CuriosBaseConfig!;
    const stars = Object.values(tables().CuriosUpstarConfig![quality]!).map((step) => step!.pieceConsumes);
    const sum = (list: number[]) => list.reduce((all, count) => all + count, 0);
    expect(neededPieces(tables(), id, undefined)).toBe(composeNum[quality]! + sum(stars));
    // The list starts with the cost of the first star, so `slice(2)` leaves what a curio with two
    // stars still needs.
    expect(neededPieces(tables(), id, { id, level: 0, star: 2 })).toBe(sum(stars.slice(2)));
    expect(neededPieces(tables(), id, { id, level: 0, star: 6 })).toBe(0);
  });

  test('free boxes refill over time and change their places in the street', () => {
    const base = { freeResCD: 600, freeResStockLim: 3, freeResContent: 20, freeResMax: 100 };
    const stock = { resCount: 1, resLastTime: 1_000_500 };
    // The regeneration starts at second 1000. At second 1700 one period of 600 s has passed, so 1
    // + 1 boxes are ready and the next comes at 1000 + 2 * 600 = 2200.
    expect(boxesAt(stock, base, 1_700_000)).toEqual({ ready: 2, next: 2200 });
    // After 8000 s, 13 periods have passed, but the stock stops at 3 and no next time is given.
    expect(boxesAt(stock, base, 9_000_000)).toEqual({ ready: 3, next: 0 });
    // A box holds 20 and the bag takes 100. With 85 held, the last box may go over the limit,
    // because 15 / 20 is rounded up to 1.
    expect([0, 45, 85, 100, 500].map((held) => openable(3, base, held))).toEqual([3, 3, 1, 0, 0]);
    // Box 1 changes places with box 0, giving 1, 0, 2. The first two are opened and go behind box
    // 2, here in unchanged order because the random number is 0.
    expect(reorderBoxes([0, 1, 2], 1, 2, () => 0)).toEqual([2, 1, 0]);
    // With no box opened, only the exchange with the first place remains.
    expect(reorderBoxes([0, 1, 2], 2, 0)).toEqual([2, 1, 0]);
    // Apart from the one valid order, each text falls back: nothing stored, too few places, a
    // place twice, an unknown place, or no number.
    expect([null, '', '2,0,1', '0,1', '0,1,1', '0,1,3', 'x'].map((stored) => boxOrder(stored, 3).join(''))).toEqual([
      '012',
      '012',
      '201',
      '012',
      '012',
      '012',
      '012',
    ]);
  });
});

test('people walk in front of a shop if the map of the street is free there', () => {
  const base = GameModules.Config.CuriosBaseConfig!;
  const { manMap } = base;
  // Two lines of three cells, 40 px each, listed line by line. Only the middle cell of the second
  // line is blocked.
  base.manMap = { realWidth: 3, realHeight: 2, blockw: 40, blockh: 40, datas: [0, 0, 0, 0, 1, 0] };
  const peopleAt = (y: number): number => {
    const row = new Group();
    const people = new CuriosTaoBaoHelp([row], [{ x: 60, y }]);
    people.onEnter();
    // Counted before `onExit`, which removes the people again.
    const count = row.numChildren;
    people.onExit();
    return count;
  };
  // A door at 10 px lies in the free first line, so half of `MaxCount` enter at once. One at 50 px
  // lies in the second line, where a single blocked cell keeps everybody away.
  expect([peopleAt(10), peopleAt(50)]).toEqual([6, 0]);
  // The tables are shared with the tests below.
  base.manMap = manMap;
});

describe('the shop window', () => {
  const SAND = 128;
  const [BARROW, PRICE] = [1, 20];
  const begin = async (): Promise<CuriosShopPanel> => {
    // Clears what the previous test left: first the trouble, then the windows, then a second for
    // replies that are still under way.
    playing.server.trouble = {};
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
    const panel = GameModules.ViewManager.open(CuriosShopPanel, BARROW)!;
    await playing.pass(0.5);
    return panel;
  };
  /** The server sends all data about curios. */
  const sendAll = (changes: Partial<CuriosNews> = {}): void =>
    playing.server.step(playing.me.id, (context) =>
      context.push('curios', structuredClone({ ...newsOf(context), ...changes })),
    );
  const sand = () => GameModules.ItemModel.GetItemCount(SAND);
  /** Waits and closes the windows about new items. */
  const look = async (seconds: number): Promise<void> => {
    // Looks twice per second, because more than one such window can appear while the cabinets are
    // shown.
    for (let i = 0; i < seconds * 2; i++) {
      await playing.pass(0.5);
      GameModules.ViewManager.close(CuriosNewCardPanel);
    }
  };

  test('a double tap buys once, and the next cabinet can be bought after the current one has been shown', async () => {
    const panel = await begin();
    const before = sand();
    tap(panel.cabinet2);
    tap(panel.buyBtn);
    tap(panel.buyBtn);
    await look(20);
    // The second tap came without any time in between and must not cost anything.
    expect(before - sand()).toBe(PRICE);
    tap(panel.buyBtn);
    await look(20);
    expect(before - sand()).toBe(2 * PRICE);
    agree('after two cabinets');
  });

  test.each([0, 0.4])('a player who leaves %s s after a purchase sees the goods in a window', async (seconds) => {
    const panel = await begin();
    const shown = vi.spyOn(GetRewardView, 'enqueue');
    tap(panel.buyBtn);
    await playing.pass(seconds);
    panel.CloseSelf();
    await playing.pass(1);
    // Once means that the goods are neither lost with the panel nor announced twice.
    expect(shown).toHaveBeenCalledOnce();
    shown.mockRestore();
  });

  test('the goods are shown if the server sends all data between the purchase and its reply', async () => {
    const panel = await begin();
    sendAll();
    await playing.pass(0.1);
    tap(panel.buyBtn);
    await playing.pass(0.9);
    // A scale below 1 means that the door is swinging or open; at 1 it is closed again.
    expect(Math.abs(panel.cabinet0.leftDoor.scaleX)).toBeLessThan(1);
    await look(20);
    expect(panel.cabinet0.leftDoor.scaleX).toBe(1);
  });

  test('an empty list of contents counts as not revealed', async () => {
    sendAll({ shopCache: [{ shopId: BARROW, maxQuality: 5, cacheList: [] }], xray: 0 });
    const panel = await begin();
    expect(panel.passBtn.visible).toBe(false);
    tap(panel.buyBtn);
    await playing.pass(0.5);
    expect(GameModules.ViewManager.isShow(WarnWin)).toBe(false);
    await look(20);
    // The invented contents went only to the client. Sending the server's real data removes them.
    sendAll();
    await playing.pass(0.5);
  });

  test.each([
    ['a refusal', { curioSummon: 'refused' }],
    ['a code', { curioSummon: 7 }],
    ['a missing reply', { curioSummon: 'silent' }],
  ] as const)('%s costs nothing, and the player can buy again', async (_what, trouble) => {
    const panel = await begin();
    const before = sand();
    playing.server.trouble = trouble;
    tap(panel.buyBtn);
    // Long enough for the client to stop waiting, also when no reply comes at all.
    await playing.pass(20);
    expect(sand()).toBe(before);
    playing.server.trouble = {};
    tap(panel.buyBtn);
    await look(20);
    expect(before - sand()).toBe(PRICE);
  });

  test('a player who returns before the reply waits for it, and then sees the new cabinets', async () => {
    sendAll({ shopCache: [{ shopId: BARROW, maxQuality: 5, cacheList: Array(3).fill([{ quality: 5, type: 1 }]) }] });
    const first = await begin();
    const before = sand();
    const { delay } = playing.server;
    // With this delay the reply is still missing when the second panel opens and its button is
    // tapped.
    playing.server.delay = 2000;
    tap(first.buyBtn);
    first.CloseSelf();
    const panel = GameModules.ViewManager.open(CuriosShopPanel, BARROW)!;
    await playing.pass(0.5);
    tap(panel.buyBtn);
    await playing.pass(5);
    playing.server.delay = delay;
    // One price shows that the second tap bought nothing. The hidden button shows that the old
    // revealed contents are gone.
    expect([before - sand(), panel.passBtn.visible]).toEqual([PRICE, false]);
  });

  test('automatic purchases continue until the sand is used up, and all rewards are collected in the bag', async () => {
    playing.server.step(playing.me.id, (context) => {
      // Leaves exactly 140 sand. Each round opens three cabinets for 60, so two rounds fit and 20
      // remain.
      take(context, [{ id: SAND, count: countOf(context, SAND) - 7 * PRICE }]);
      // A full x-ray meter would end the automatic purchases.
      Object.assign(context.player.curios, { bag: [], xray: 0 });
    });
    // The step above sends no message about these fields, so the client's copy is changed by hand
    // to match.
    Object.assign(GameModules.CuriosModel.curiosData!, { cacheRewards: [], xray: 0 });
    const panel = await begin();
    tap(panel.autoBtn);
    await playing.pass(0.5);
    tap((GameModules.ViewManager.getView(WarnWin) as WarnWin).sureBtn);
    await playing.pass(15);
    // Two rounds of three cabinets with three rewards each make 18 entries in the bag.
    expect([sand(), playing.me.curios.bag.length]).toEqual([PRICE, 2 * 3 * 3]);
    expect(panel.autoBtn.label).toBe('连开三柜');
    agree('with a full bag');
    // The first tap leads to the bag and the second closes the window. The offer to buy sand lies above.
    panel.closeBtn.dispatchEventWith(TouchEvent.TAP);
    await playing.pass(0.5);
    const bag = GameModules.ViewManager.getView(CuriosAutoBagPanel) as CuriosAutoBagPanel;
    bag.decomposeBox.selected = true;
    bag.takeBtn.dispatchEventWith(TouchEvent.TAP);
    await look(3);
    expect(playing.me.curios.bag).toEqual([]);
    agree('after the bag was emptied');
  });

  test('a player without sand hears of the free boxes in the street before anything is offered', async () => {
    playing.server.step(playing.me.id, (context) => take(context, [{ id: SAND, count: countOf(context, SAND) }]));
    const panel = await begin();
    const told = vi.spyOn(GameModules.UserTips, 'showTips');
    tap(panel.buyBtn);
    // Checked without letting time pass, so the tip has to come directly from the tap.
    expect(told).toHaveBeenLastCalledWith(expect.stringContaining('宝匣'));
  });
});

test('quick taps raise the shown curio by one level each, and never the next one', async () => {
  const { CuriosModel: model, ViewManager: windows } = GameModules;
  const [first, second] = allRows(tables())
    .flatMap((row) => model.getProp(row.id) ?? [])
    .filter((prop) => prop.isHave && model.checkCanLevelUp(prop))
    .map(({ id }) => id);
  const levels = () => [first, second].map((id) => model.getProp(id)!.level);
  const [level, other] = levels();
  windows.closeAll();
  await playing.pass(1);
  const window = windows.open(CuriosLevelUpMainWin, [first, second], first)!;
  await playing.pass(0.5);
  const { growBtn } = window.commonWin.GetCurViewStackElement() as unknown as CurioPage;
  for (const button of [growBtn, growBtn]) tap(button);
  await playing.pass(1);
  expect(levels()).toEqual([level + 2, other]);
  // Three taps at the same moment: only one more level is gained, and the tap that was left over
  // must not reach the curio shown next.
  for (const button of [growBtn, growBtn, window.rightBtn]) tap(button);
  await playing.pass(1);
  expect(levels()).toEqual([level + 3, other]);
});

test('a tap names a missing material also if it is missing only because another one takes its substitute', async () => {
  const { CuriosModel: model, ItemModel: items, ViewManager: windows } = GameModules;
  const [BALM, DEW, MARROW] = [130_001, 130_002, 130_003];
  const { id, quality, star } = allRows(tables())
    .flatMap((row) => model.getProp(row.id) ?? [])
    .find((prop) => prop.star < prop.maxStar)!;
  const step = tables().CuriosUpstarConfig![quality]![star + 1]!;
  // Kept to restore the row at the end, because it belongs to the shared tables.
  const before = { ...step };
  // Both costs draw on the same stock: DEW is a cost itself and also the substitute for MARROW, of
  // which there is none.
  Object.assign(step, { pieceConsumes: 0, consumes: [MARROW, DEW].map((item) => ({ id: item, count: 1 })) });
  for (const [item, count] of [
    [BALM, 3],
    [DEW, 4],
    [MARROW, 0],
  ])
    items.SetItemCount(item, count);
  windows.closeAll();
  await playing.pass(1);
  const window = windows.open(CuriosLevelUpMainWin, [id], id)!;
  window.SetTableIndex(1);
  await playing.pass(0.5);
  const asked = vi.spyOn(items, 'checkItemEnough');
  tap((window.commonWin.GetCurViewStackElement() as CurioPage | undefined)!.growBtn);
  expect(asked).toHaveBeenCalledWith(MARROW, 1);
  asked.mockRestore();
  Object.assign(step, before);
});

test('on a short screen all free boxes can be tapped when the street opens, and a locked shop says when it opens', async () => {
  const { stage, pass } = playing;
  const { CuriosModel: model, ViewManager: windows, UnlockSystem: unlock, UserTips: tips } = GameModules;
  setStageHeight(stage, SHORT);
  const { resCount } = model.curiosData!;
  // Three boxes in stock, so that each of the three places has one to tap.
  model.curiosData!.resCount = 3;
  const street = windows.open(CuriosMainWin, CuriosTaoBaoView)!.getSubViewByIndex(2) as CuriosTaoBaoView;
  await pass(1);
  for (const box of [street.box0, street.box1, street.box2]) {
    const { x, y } = box.localToGlobal(box.width / 2, box.height / 2);
    // Hits the middle of each box. The topmost object there must be the box or a part of it, so
    // nothing may lie over it.
    expect(box.contains(stage.hitTest(x, y)!)).toBe(true);
  }
  windows.closeAll();
  model.curiosData!.resCount = resCount;
  setStageHeight(stage, LONG);
  const told = vi.spyOn(tips, 'showTips');
  // Pretends that the conditions fail for this one call, since the player's level is already 60.
  const conditions = vi.spyOn(unlock, 'checkConditions').mockReturnValue(false);
  model.checkShopIsUnlock(3, true);
  conditions.mockRestore();
  expect(told).toHaveBeenLastCalledWith('等级达到30级后开启');
  const { CuriosShopConfig: shops } = GameModules.Config;
  const row = shops![4];
  // Packers leave out empty lists.
  const packed = completeTable('CuriosShopConfig', { 4: { ...row, conditions: undefined } }) as typeof shops;
  shops![4] = packed![4];
  expect(model.checkShopIsUnlock(4), 'a shop without conditions').toBe(true);
  delete shops![4];
  // Without a row there are no conditions to check, but the shop still counts as locked and has
  // its own text.
  expect(model.checkShopIsUnlock(4, true), 'a shop without a row').toBe(false);
  expect(told).toHaveBeenLastCalledWith('这家铺子还没有开张');
  shops![4] = row;
  told.mockRestore();
});
