/*
 * Tests the mine in two parts. The first part calls the rules for targets, tools, paths and editor
 * layouts directly, on small grids drawn as text. The second part plays against a test server, in
 * one session that all its tests share. Those tests run in order and build on the level, the stock
 * and the open panel that earlier ones leave behind, so moving or removing one can break the next.
 * Time passes only as far as a test asks for it, mostly through `playing.pass`, which is why
 * requests are followed by a wait before their results are checked.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { hasDot } from '../../../sandbox/testing/robot/screen';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { type DisplayObject, frame } from '../../engine';
import { LONG, SHORT, setStageHeight, tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { choice, nextStep, targetIn } from './automation';
import { MineEditorMgr } from './editor';
import { emptyGrid, eventText, filled, parsed } from './editor/layout';
import { MineAStar, Way } from './paths';
import { AUTO, BOMB, COLUMNS, ENERGY, type Grid, KEY, ROCKET } from './rules';
import { MineActionManager, type MineMainBaseBlock, type MineMainPanel } from './screen';
import type { MineBase } from './tables';
import { MineEventMainPanel, MineEventShopItem } from './windows';

/** Grid rows from the highest meter down to `bottom`. A digit is a block, "#" an obstacle. */
function gridFrom(bottom: number, ...rows: string[]): Grid {
  const columns = Array.from({ length: 8 }, (): Record<number, number> => ({}));
  // The last string becomes the meter `bottom`, and the result is read as `grid[col][meter]`. With
  // `gridFrom(5, a, b)`, `b` is meter 5 and `a` is meter 6. A dot is not a number and becomes 0, a
  // free cell.
  for (const [i, row] of rows.toReversed().entries())
    for (const [col, sign] of [...row].entries()) columns[col][bottom + i] = sign === '#' ? -1 : Number(sign) || 0;
  return columns;
}

/**
 * Contains only the few settings that these tests need, hence the cast.
 */
const base = { autoPowerCost: 5, rocketheight: 10, boomCenter: [-2, -2], boomShape: [[1]] } as unknown as MineBase;

test('automatic digging takes blocks beside the path before the one above the player, from left to right', () => {
  // The lowest string is meter 5, where the player stands in column 3. So block 2 is at meter 8,
  // blocks 1 and 3 are at meter 9, and block 6 is straight above the player at meter 10.
  const rows = [['...6....'], ['.1..3...'], ['..2.....'], ['........'], ['........'], ['........']];
  const player = { col: 3, meter: 5 };
  const dug: number[] = [];
  for (let left = 4; left; left--) {
    // Each round draws the grid again without the blocks already dug. The digits double as names,
    // so each of them may occur only once.
    const grid = gridFrom(5, ...rows.map(([row]) => row.replace(/\d/g, (one) => (dug.includes(+one) ? '.' : one))));
    const { col, meter } = targetIn({ grid, player, top: 12 })!;
    dug.push(grid[col][meter]);
  }
  expect(dug).toEqual([2, 1, 3, 6]);
});

test('without enough energy the settings select the tool', () => {
  // The 4 units of energy are fewer than the 5 of `autoPowerCost`, so digging with energy is ruled
  // out.
  const stock: Record<number, number> = { [ENERGY]: 4, [ROCKET]: 1, [BOMB]: 1 };
  const both = { mine_auto_use_item_58: true, mine_auto_use_item_59: true };
  // Passes the height that remains up to meter 60: 5 metres for `at(55)`, less than the
  // `rocketheight` of 10, and 20 metres for `at(40)`.
  const at = (meter: number, settings = both) => choice((item) => stock[item], settings, base, 60 - meter);
  expect([at(55), at(40), at(40, { mine_auto_use_item_58: false, mine_auto_use_item_59: false })]).toEqual([2, 0, 1]);
});

test('a path requires free cells two metres high', () => {
  // Block 5 is in column 1 at meter 4. The obstacle fills meters 1 and 2 of column 2 and leaves a
  // gap of one metre below it.
  const grid = gridFrom(0, '........', '.5......', '........', '..#.....', '..#.....', '........');
  const way = (col: number, meter: number) => {
    const { type, path } = MineAStar.tryOffsetPath({ col: 0, meter: 0 }, { col, meter }, grid);
    return [type, path.length];
  };
  // Paths include the starting cell: staying in place has length 1, and one step up has length 2.
  // An unreachable target gives an empty path.
  expect(way(0, 0)).toEqual([Way.Here, 1]);
  expect(way(0, 1)).toEqual([Way.Steps, 2]);
  expect(way(2, 1)).toEqual([Way.None, 0]);
  expect(way(1, 4)[0]).toBe(Way.Steps);
  expect(MineAStar.tryOffsetPath({ col: 0, meter: 3 }, { col: 1, meter: 4 }, grid).type).toBe(Way.Beside);
  // Both ways to column 4 are too low: the gap under the obstacle has one free metre, and in
  // column 1 block 5 leaves only meter 3 free above meter 2, too little to get over the obstacle.
  expect(MineAStar.getPath({ col: 0, meter: 0 }, { col: 4, meter: 0 }, grid)).toEqual([]);
});

test('automatic digging walks through a gap before it uses a bomb', () => {
  const shaft = (grid: Grid) => ({ grid, player: { col: 0, meter: 0 }, meter: 0, top: 6, levelTop: 60, finish: false });
  const stock: Record<number, number> = { [ENERGY]: 0, [BOMB]: 1 };
  const step = (grid: Grid) =>
    nextStep(
      shaft(grid),
      (item) => stock[item] ?? 0,
      { mine_auto_use_item_58: true, mine_auto_use_item_59: false },
      base,
    );
  const empty = '........';
  // The strings run from meter 6 down to 0, so the block is at meter 4 here and at meter 2 in the
  // next case. Only the lower block makes the bomb necessary, and it is aimed at meter 3, just
  // above that block.
  expect(step(gridFrom(0, empty, empty, '1.......', empty, empty, empty, empty))).toMatchObject({ itemId: 0 });
  expect(step(gridFrom(0, empty, empty, empty, empty, '1.......', empty, empty))).toMatchObject({
    itemId: BOMB,
    target: { col: 0, meter: 3 },
  });
});

test('the editor reports overlapping blocks, counts events, and refuses invalid texts', () => {
  const rows = {
    4: {
      id: 4,
      shape: [
        [1, 1],
        [1, 1],
      ],
      picTimeRes: [],
      blockType: 2,
    },
  };
  const cells = emptyGrid();
  // The second block is in the top row and extends beyond the grid. Parts outside are skipped, so
  // they are no overlap.
  cells[0][0].blockId = cells[9][7].blockId = 4;
  Object.assign(cells[0][0], { eventType: 5 });
  expect(filled(cells, rows).overlaps).toEqual([]);
  expect(parsed(JSON.stringify(cells), rows)).toEqual(cells);
  // The first text is valid JSON but no array; the second is no JSON at all.
  expect([parsed('{}', rows), parsed('[', rows)]).toEqual([undefined, undefined]);
  // The block at [0, 0] is two cells wide and high and therefore also covers [1, 1], which now
  // holds a block of its own.
  cells[1][1].blockId = 4;
  expect([filled(cells, rows).overlaps.length > 0, eventText(cells)]).toEqual([true, '{{event=5,count=1}}']);
});

// ---- with the server

/** The guide that starts in the mine. */
const FIRST_DIG = 1016;

let playing: Playing;
/**
 * Looked up at each call, so the tests do not hold on to a model from before the start of the
 * session.
 */
const model = () => GameModules.MineModel;

beforeAll(async () => {
  playing = await startPlaying({ level: 20 });
  await playing.pass(2);
  model().tryStartLevel();
  await playing.pass(4);
});

test('a group with an empty place removes the block there together with its event', () => {
  const editor = MineEditorMgr.ins();
  const panel = GameModules.ViewManager.open(registry.get('MineEditorPanel')!)!;
  frame.advance(500);
  Object.assign(editor.getBaseBlock(0, 0)!, { blockId: 1, eventType: 5 });
  expect(panel.formatBlockEventInfo()).toBe('{{event=5,count=1}}');
  // The id above 100 makes this a group, and its only place holds 0, which empties the cell
  // instead of filling it.
  editor.selectBlock = { id: 101, shape: [[0]], picTimeRes: [], blockType: 0 };
  // The middle of cell [0, 0]: column 0 spans x from 0 to 80, and the lowest row spans y from 720
  // to 800.
  tap(panel.baseBlockGr, { x: 40, y: 760 });
  expect([editor.getBaseBlock(0, 0)!.blockId, panel.formatBlockEventInfo()]).toEqual([0, '{}']);
  panel.CloseSelf();
});

test('a tap digs, a refusal allows the next tap, and automatic digging reaches the next level', async () => {
  const panel = model().getPanel() as unknown as { globalMask: { visible: boolean } };
  expect([isOpen('MineMainPanel'), panel.globalMask.visible]).toEqual([true, false]);
  const { col, meter } = model().getPlayerPos();
  const dig = () => model().sendDigBlock(meter + 2, col, ENERGY, [{ col, meter }]);
  playing.server.trouble = { mineDig: 'refused' };
  dig();
  // The mask blocks the screen from the moment of the request until the answer, and a refusal must
  // lift it without taking energy.
  expect(panel.globalMask.visible).toBe(true);
  await playing.pass(1);
  expect([panel.globalMask.visible, GameModules.ItemModel.GetItemCount(ENERGY)]).toEqual([false, 100]);
  playing.server.trouble = {};
  // The second call comes before the reply to the first and returns false. Only one unit of energy
  // is spent, so 99 remain.
  expect([dig(), dig()]).toEqual([true, false]);
  await playing.pass(4);
  expect([GameModules.ItemModel.GetItemCount(ENERGY), panel.globalMask.visible]).toEqual([99, false]);

  // A request with a wrong position of the player is refused.
  model().sendDigBlock(meter + 4, col, AUTO, [{ col, meter: meter + 2 }]);
  await playing.pass(1);
  expect(GameModules.ItemModel.GetItemCount(ENERGY)).toBe(99);

  // Automatic digging ends by itself in the pause after a dig.
  model().setAutoDig(true);
  await playing.pass(1);
  while (!MineActionManager.ins().checkIsAllFin()) await playing.pass(0.1);
  // All movements are finished, but the mask stays up between two automatic digs. Turning the mode
  // off must lift it without a further dig.
  expect(panel.globalMask.visible).toBe(true);
  model().setAutoDig(false);
  await playing.pass(0.2);
  expect(panel.globalMask.visible).toBe(false);

  await playing.gm(`give ${ENERGY} 5000`);
  // With the window closed, only the model can carry on the digging.
  GameModules.ViewManager.close(registry.find('MineMainPanel')!);
  model().setAutoDig(true);
  // The limit of 20 rounds makes a digging that got stuck fail the test instead of running
  // forever.
  for (let minute = 0; minute < 20 && model().getLevelId() === 1; minute++) await playing.pass(60, 4);
  expect([model().getLevelId(), model().getAutoDig()]).toEqual([2, true]);
  model().setAutoDig(false);
});

test('a reply to a dig without counters keeps the progress towards the reward box', () => {
  const [counter, boxes] = [model().getBoxCounter(), model().getBoxRewardCount()];
  // If both counters were 0, keeping them and losing them would look the same.
  expect(counter + boxes).toBeGreaterThan(0);
  const { col, meter } = model().getPlayerPos();
  const reply = { meter: model().getMeter(), playerMeter: meter, playerCol: col, finish: false };
  // Replaces a single request and calls back at once with a reply that lacks both counters, so no
  // time has to pass before the check.
  vi.spyOn(model(), 'ask').mockImplementationOnce((_id: number, _fields: unknown, _texts: unknown, done?: unknown) =>
    (done as (reply: object) => void)({ ...reply, events: [], shopGoods: {}, blockMap: [] }),
  );
  model().sendDigBlock(meter, col, 0, [{ col, meter }]);
  expect([model().getBoxCounter(), model().getBoxRewardCount()]).toEqual([counter, boxes]);
});

test('a finger digs upwards block by block, and taps the chest in the exit to reach the next level', async () => {
  await playing.gm('mine 2 40');
  const views = GameModules.ViewManager;
  views.close(registry.find('MineMainPanel')!);
  model().tryStartLevel();
  await playing.pass(4);
  const panel = model().getPanel() as MineMainPanel;
  const energy = GameModules.ItemModel.GetItemCount(ENERGY);
  for (let turn = 0; turn < 30 && model().getLevelId() === 2; turn++) {
    const found = views.getView(registry.find('WarnWin')!);
    // A question is confirmed, since it may hold up the dig. Without one, all windows except the
    // mine are closed so that they do not cover the cells.
    if (found) tap(found.sureBtn);
    else views.closeEach((window) => window !== registry.find('MineMainPanel'));
    const { col, meter } = model().getPlayerPos();
    const column = model().getTestDataMap()[col];
    // Whole-number keys are listed in ascending order, so this finds the nearest block above the
    // player. Without one, `Number(undefined)` is NaN, no cell is found, and the tap goes to the
    // chest.
    const above = Object.keys(column).find((at) => +at > meter && column[+at] > 0);
    tap(panel.getBlockItem(Number(above), col) ?? panel.passRewardGr);
    await playing.pass(4);
  }
  expect(model().getLevelId()).toBe(3);
  // Shows that the level was finished by digging several blocks.
  expect(energy - GameModules.ItemModel.GetItemCount(ENERGY)).toBeGreaterThan(3);
});

test('a touch finds the drawn stone on every screen, also if the screen changes during a dig', async () => {
  const panel = model().getPanel() as MineMainPanel;
  const { stage } = playing;
  /** The visible cells, and those of them that a touch on their middle finds. */
  const cells = () => {
    const seen = (panel.blockGr.children as MineMainBaseBlock[]).filter(
      ({ touchGr }) => touchGr.localToGlobal(0, 0).y > 0,
    );
    const found = seen.filter((cell) => {
      // The point 40, 40 is the middle of a cell of 80 pixels.
      const { x, y } = cell.touchGr.localToGlobal(40, 40);
      return panel.getBlockByPos(x, y) === cell;
    });
    // The first value guards against a pass with hardly any cells to check; the second counts the
    // cells that a touch misses.
    return [seen.length > 50, seen.length - found.length];
  };
  for (const height of [SHORT, 1464, LONG]) {
    setStageHeight(stage, height);
    expect(cells(), String(height)).toEqual([true, 0]);
  }
  const { col, meter } = model().getPlayerPos();
  model().sendDigBlock(meter + 2, col, ENERGY, [{ col, meter }]);
  // Much shorter than the 4 that a dig is given elsewhere, so the height changes while the dig is
  // still being shown.
  await playing.pass(0.4);
  setStageHeight(stage, SHORT);
  await playing.pass(4);
  expect(cells()).toEqual([true, 0]);
  const { x, y } = panel.player;
  // The player must end on the point that the panel now calculates for his cell, not on one from
  // the old height.
  expect({ x, y }).toEqual(panel.pointOf(model().getPlayerPos()));
});

test('the hint of the first dig follows the player when the height of the screen changes, and ends with the dig', async () => {
  const { GuideUtil: guide } = GameModules;
  const { player } = model().getPanel() as MineMainPanel;
  const top = (part: DisplayObject) => Math.round(part.localToGlobal(0, 0).y);
  setStageHeight(playing.stage, SHORT);
  guide.Init();
  guide.Start(FIRST_DIG);
  await playing.pass(2);
  const { hand } = guide as unknown as { hand: Record<'hintGroup' | 'handGroup', DisplayObject> };
  // Compares positions on the stage, so the distance stays equal only if the hint moves along with
  // the player.
  const distance = () => top(hand.hintGroup) - top(player);
  const before = distance();
  setStageHeight(playing.stage, LONG);
  await playing.pass(2);
  expect([guide.RunningStep, distance()]).toEqual([1, before]);
  // The player does what the hand shows.
  const dug = vi.spyOn(model(), 'sendDigBlock');
  // The spy counts the calls while the real method still runs. The guide must move to step 2 after
  // exactly one dig.
  tap(hand.handGroup, { x: 0, y: 0 });
  await playing.pass(3);
  expect([guide.RunningStep, dug.mock.calls.length]).toEqual([2, 1]);
  guide.HideGuideHand();
});

test('fighting a guard costs energy, guards grow with each victory, and boxes have a price', async () => {
  const { server } = playing;
  const [GUARD, BOX, ORE] = [999_001, 999_002, 57];
  server.step(playing.me.id, ({ player }) => {
    // The events are written straight into the player's data on the server; `sendStartLevel` then
    // brings them to the model.
    player.mine.events = [701, 501].map((id, i) => ({ uid: [GUARD, BOX][i], id, useTime: 0 }));
  });
  model().sendStartLevel();
  await playing.pass(1);
  const energy = GameModules.ItemModel.GetItemCount(ENERGY);
  const ore = GameModules.ItemModel.GetItemCount(ORE);
  // Sent twice without waiting. Together the two calls may take no more than 3 units of energy.
  model().sendDalEvent([GUARD], [0]);
  model().sendDalEvent([GUARD], [0]);
  await playing.pass(1);
  const { useTime } = model()
    .getEvents()
    .find(({ uid }) => uid === GUARD)!;
  expect(GameModules.ItemModel.GetItemCount(ENERGY)).toBe(energy - 3);
  // The test does not rely on the outcome of the fight: the ore must grow exactly when `useTime`
  // has become 1.
  expect(GameModules.ItemModel.GetItemCount(ORE) > ore).toBe(useTime === 1);

  await playing.gm('give 56 1');
  const keys = GameModules.ItemModel.GetItemCount(KEY);
  model().sendDalEvent([BOX], [1]);
  await playing.pass(1);
  expect(GameModules.ItemModel.GetItemCount(KEY)).toBe(keys - 1);
  expect(
    model()
      .checkEnableEvents()
      .some(({ uid }) => uid === BOX),
  ).toBe(false);
});

test('a pedlar sells only while he is in the mine', async () => {
  const [PEDLAR, BOMBS] = [601, 1_005_711];
  const { me, server } = playing;
  await playing.gm('give 57 1000');
  const bombs = GameModules.ItemModel.GetItemCount(BOMB);
  // Returns the bombs gained since the start of the test, not those of the single purchase.
  const buy = async () => {
    GameModules.ShopModel.sendBuyItem(BOMBS);
    await playing.pass(1);
    return GameModules.ItemModel.GetItemCount(BOMB) - bombs;
  };
  server.step(me.id, ({ player }) => {
    player.mine.events = [];
  });
  expect(await buy()).toBe(0);
  server.step(me.id, ({ player }) => {
    player.mine.events = [{ uid: 999_003, id: PEDLAR, useTime: 0 }];
  });
  expect(await buy()).toBe(1);
  // A sold-out pedlar is no open event.
  const pedlar = { uid: 999_003, id: PEDLAR, useTime: 0 };
  const events = vi.spyOn(model(), 'getEvents').mockReturnValue([pedlar]);
  expect(model().checkEnableEvents()).toEqual([pedlar]);
  // A purchase count this high uses up the stock of the pedlar, so he drops out of the open
  // events.
  const bought = vi.spyOn(GameModules.RechargeModel, 'getBuyCount').mockReturnValue(1000);
  expect(model().checkEnableEvents()).toEqual([]);
  // Later tests read the real events and must not get the replaced ones.
  for (const spy of [events, bought]) spy.mockRestore();
});

test('a pedlar shows that something costs nothing', () => {
  const row = GameModules.Config.ShopConfig![1_005_711]!;
  const ware = playing.stage.addChild(new MineEventShopItem());
  const priceOf = (data: typeof row) => {
    ware.data = data;
    return ware.buyBtn.payPriceItem.countLabel.text;
  };
  expect(priceOf(row)).toBe('80');
  const free = vi.spyOn(GameModules.ShopModel, 'getShopItemCost').mockReturnValue([]);
  // Both sources of the price are emptied: the cost in the row and the one that the shop model
  // returns.
  expect(priceOf({ ...row, cost: [] })).toBe('免费');
  free.mockRestore();
  ware.removeFromParent();
});

test('after rockets a tap finds every cell of the shaft, and events can be opened', async () => {
  await playing.gm('mine 4 5');
  await playing.gm(`give ${ROCKET} 3`);
  const views = GameModules.ViewManager;
  views.closeAll();
  model().tryStartLevel();
  await playing.pass(4);
  const panel = model().getPanel() as MineMainPanel;
  for (let rocket = 0; rocket < 3; rocket++) {
    const { col, meter } = model().getPlayerPos();
    // Rockets are sent with an empty path, because the player does not walk to a target.
    model().sendDigBlock(meter, col, ROCKET, []);
    await playing.pass(8);
  }
  const missing: string[] = [];
  // Goes through every column from the current meter to the highest one, and collects the missing
  // cells as "meter column" so that a failure names them.
  for (let meter = model().getMeter(); meter <= model().getMaxMeter(); meter++)
    for (let col = 0; col < COLUMNS; col++) if (!panel.getBlockItem(meter, col)) missing.push(`${meter} ${col}`);
  expect(missing).toEqual([]);
  expect(panel.eventGr.visible).toBe(model().checkEnableEvents().length > 0);
});

test('tabs of many events stay on the screen', async () => {
  const events = Array.from({ length: 20 }, (_, i) => ({ uid: 999_100 + i, id: 501, useTime: 0 }));
  playing.server.step(playing.me.id, ({ player }) => {
    player.mine.events = events;
  });
  model().sendStartLevel();
  await playing.pass(1);
  expect(hasDot((model().getPanel() as MineMainPanel).eventBtnGr), 'they are why the mine has a red dot').toBe(true);
  const panel = GameModules.ViewManager.open(MineEventMainPanel)!;
  await playing.pass(1);
  // Jumps to the last tab, back to the first and then into the middle, so the list has to scroll
  // both ways.
  for (const index of [19, 0, 12]) {
    panel.changeIdx(index);
    await playing.pass(0.2);
    const { x } = panel.tabList.getElementAt(index)!.localToGlobal(0, 0);
    // The left edge of the chosen tab must lie between 60 and 615.
    expect([x >= 60, x <= 660 - 45]).toEqual([true, true]);
  }
  panel.CloseSelf();
});

test('a dig whose level was dropped by a new login releases the screen', async () => {
  const panel = model().getPanel() as MineMainPanel;
  const { col, meter } = model().getPlayerPos();
  model().sendDigBlock(meter, col, 0, [{ col, meter }]);
  // Pushes the state of the mine right after the dig was sent, with no time in between. The copy
  // keeps client and server from sharing one object.
  playing.server.step(playing.me.id, (context) => context.push('mine', structuredClone(context.player.mine)));
  await playing.pass(2);
  // The dig must no longer count as running and the mask must be gone, while a level is present
  // again.
  expect([model().isBusy(), panel.globalMask.visible, model().hasLevel()]).toEqual([false, false, true]);
});
