/*
 * Tests gems in two stages: the pure rules on small hand-made tables, then the model and the
 * windows against a sandbox server. The second stage shares a single `playing` session, so its
 * tests run in order on the same player; most begin with `own` to get a known set of gems, while
 * the last one goes on with what is there. Requests and pushes need time, so a test calls `pass`
 * before it compares, usually through `agree`.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { CELL } from './blocks';
import { FateGemComposeMainWin, FateGemSpecialDecomposePanel } from './compose';
import { FateGemAutoComposePanel } from './FateGemAutoComposePanel';
import { echoStates } from './FateGemEchoPanel';
import { FateGemPanel } from './FateGemPanel';
import {
  echoOf,
  fieldPrice,
  filterGems,
  firstPlace,
  fits,
  type Gem,
  type GemInfo,
  type GemTables,
  gridOf,
  isFull,
  placesShown,
  Sort,
} from './rules';

const info = (gems: Gem[], ...positions: [uid: number, row: number, col: number][]): GemInfo => ({
  gems,
  plan: { id: 1, positions: positions.map(([uid, row, col]) => ({ uid, row, col })) },
  fieldCount: 20,
  exchangeTimes: 0,
});

describe('rules', () => {
  const gem = (level: number, type: number) => ({ level, type, score: level, baseAttrs: {}, extraAttrs: {} });
  // The tables hold the edge cases: a price of 0 in the middle, a kind 5 that counts as kinds 1
  // and 2, and a board of only three by three cells.
  const tables: GemTables = {
    GemBaseConfig: {
      sizeLength: 3,
      initialField: 2,
      initialFieldShow: 24,
      fieldMax: 60,
      fieldConsume: [10, 0, 30],
      spTypeMap: { 5: [1, 2] },
    } as never,
    GemLevelConfig: { 11: gem(1, 1), 21: gem(2, 1), 22: gem(2, 2), 91: gem(9, 1), 57: gem(7, 5) },
    GemShapeConfig: {
      1: {
        id: 1,
        shape: [
          [1, 0],
          [1, 1],
        ],
        count: 3,
        level: 1,
      },
      2: { id: 2, shape: [[1, 1, 1]], count: 3, level: 1 },
    },
    GemEchoConfig: Object.fromEntries([10, 30, 60].map((count, i) => [i + 1, { level: i + 1, count }])) as never,
  };

  test('a gem needs free cells on the board, but can overlap its own old position', () => {
    const grid = gridOf(tables, info([{ uid: 7, id: 11, shapeId: 1 }], [7, 0, 0]));
    expect(grid).toEqual([
      [7, 0, 0],
      [7, 7, 0],
      [0, 0, 0],
    ]);
    const corner = tables.GemShapeConfig![1]!.shape;
    const place = (row: number, col: number, own?: number) => fits(grid, corner, row, col, own);
    // The shape covers its corner, the cell below and the one right of that. At 0.1 it hits gem 7
    // in cell 1.1. At 1.0 it hits the gem in that very cell, which is allowed only if 7 is the gem
    // being moved. The last three reach or start outside the board.
    expect([place(0, 1), place(1, 0), place(1, 0, 7), place(2, 0), place(1, 2), place(-1, 0)]).toEqual([
      false,
      false,
      true,
      false,
      false,
      false,
    ]);
    expect(firstPlace(grid, corner)).toBeUndefined();
    // The bar needs three free cells in a row. Rows 0 and 1 contain gem 7, so row 2 is the first
    // match.
    expect(firstPlace(grid, tables.GemShapeConfig![2]!.shape)).toEqual({ row: 2, col: 0 });
    // An empty grid, which `gridOf` returns without a configured size, must not count as full, or
    // it would earn the bonus.
    expect([isFull([]), isFull([[1]]), isFull([[1, 0]])]).toEqual([false, true, false]);
  });

  test('scores, prices and pages are computed correctly', () => {
    // A score equal to the required one reaches the level: 59 is still level 2, 60 is level 3, and
    // above the last row the last level stays.
    expect([9, 10, 59, 60, 99].map((score) => echoOf(tables, score))).toEqual([0, 1, 2, 3, 3]);
    const rows = Object.values(tables.GemEchoConfig!) as { count: number }[];
    // With 10 points the first row is marked 1 and the one after it 2. With 60 the last row is
    // marked 1 and none follows. Below the first row nothing is marked.
    expect([5, 10, 60].map((score) => echoStates(rows, score))).toEqual([
      [0, 0, 0],
      [1, 2, 0],
      [0, 0, 1],
    ]);
    // Two slots are the initial number, so count 2 reads price 0 of the list, which is 10. Count 3
    // finds 0 there and count 9 is past the end; both fall back to the last price, 30.
    expect([2, 3, 4, 9].map((count) => fieldPrice(tables, count))).toEqual([10, 30, 30, 30]);
    expect([20, 24].map((count) => placesShown(tables, count))).toEqual([24, 60]);
  });

  test('the bag is filtered by type and level, and sorted', () => {
    const gems = [11, 91, 22, 21, 57].map((id, uid) => ({ uid: uid + 1, id, shapeId: 1 }));
    // Gem 11 is the only one on the board and also the weakest. It therefore comes last in all
    // three orders below, and both orders with the best first give the same list.
    const bag = info(gems, [1, 0, 0]);
    const ids = (types: number[], levels: number[], sort: Sort) =>
      filterGems(tables, bag, types, levels, sort).map(({ id }) => id);
    expect(ids([], [], Sort.FreeAndWeakFirst)).toEqual([21, 22, 57, 91, 11]);
    expect(ids([], [], Sort.BestFirst)).toEqual([91, 57, 21, 22, 11]);
    expect(ids([], [], Sort.FreeAndBestFirst)).toEqual([91, 57, 21, 22, 11]);
    // Gem 57 has type 5, which is replaced by types 1 and 2 for the filter. It is found under 2
    // but not under 5 itself.
    expect([ids([2], [], 0), ids([5], [], 0), ids([1], [2], 0)]).toEqual([[22, 57], [], [21]]);
  });
});

describe('with the server', () => {
  let playing: Playing;
  beforeAll(async () => {
    playing = await startPlaying({ level: 60 });
    await playing.pass(2);
    await playing.gm('give 1 100000');
  });

  const model = () => GameModules.GemModel;

  /** Checks that client and server have the same gems, and that those on the board fit there. */
  function agree(when: string): void {
    const { newest: _newest, ...record } = playing.me.gems;
    const { gems, plan } = record;
    // The order of the gems may differ between the two sides, so both are sorted by uid. The
    // positions below are compared in their order of placement.
    expect(
      [...model().getAllGem()].sort((a, b) => a.uid - b.uid),
      when,
    ).toEqual([...gems].sort((a, b) => a.uid - b.uid));
    expect(model().getPlacedGemPosList(), when).toEqual(plan.positions);
    expect([model().getFieldCount(), model().getExchangeTimes()], when).toEqual([
      record.fieldCount,
      record.exchangeTimes,
    ]);
    // If two gems overlapped or one reached over the edge, fewer cells would be filled than the
    // shapes cover in total.
    const covered = plan.positions.reduce((sum, { uid }) => {
      const { shapeId } = gems.find((gem) => gem.uid === uid)!;
      return sum + GameModules.Config.GemShapeConfig![shapeId]!.count;
    }, 0);
    expect(model().getTestList().flat().filter(Boolean), when).toHaveLength(covered);
    expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
  }

  /** Replaces the player's gems by these. */
  async function own(gems: [uid: number, id: number, shapeId: number][]): Promise<void> {
    const list = gems.map(([uid, id, shapeId]) => ({ uid, id, shapeId }));
    // The change is made on the server and the whole record is pushed, as the client learns of it
    // only that way. The board is emptied too. New uids continue after `newest`, so the first gem
    // created later gets 5001 and can't collide with those in the tests.
    playing.server.step(playing.me.id, (context) => {
      Object.assign(context.player.gems, { gems: list, plan: { id: 1, positions: [] }, newest: 5000 });
      const { newest: _newest, ...record } = context.player.gems;
      context.push('gems', record);
    });
    await playing.pass(0.5);
  }

  test('a dragged gem lands on the highlighted cells', async () => {
    const { server, stage, pass } = playing;
    // An L of three cells, a vertical bar of three, and a square.
    await own([
      [901, 18_102, 203],
      [902, 18_202, 202],
      [903, 18_303, 301],
    ]);
    GameModules.ViewManager.closeAll();
    await pass(1);
    const view = GameModules.ViewManager.open(FateGemPanel)!;
    await pass(1);
    const { board, bag } = view;
    // Lists the highlighted cells as "row.column", in the order of the board's children. It is
    // empty if nothing is highlighted.
    const lit = (): string =>
      board.children
        .filter((part) => part.visible && (part as { source?: string }).source === 'gem_mark_png')
        .map(({ x, y }) => `${y / CELL}.${x / CELL}`)
        .join(' ');
    const on = (uid: number): string => {
      const place = playing.me.gems.plan.positions.find((one) => one.uid === uid);
      return place ? `${place.row}.${place.col}` : '';
    };
    const cellOf = (uid: number) => bag.cells.find(({ data }) => data.gem?.uid === uid)!;
    const middle = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);
    /** Screen position of a point on the board, in cells. */
    const at = (row: number, col: number) => board.localToGlobal(col * CELL, row * CELL);
    const drag = async (from: { x: number; y: number }, to: { x: number; y: number }): Promise<string> => {
      stage.touches.begin(1, from.x, from.y);
      stage.touches.move(1, from.x + 9, from.y);
      stage.touches.move(1, to.x, to.y);
      // The marks must be read while the finger is still down, because they are expected to be
      // gone after the drop.
      const seen = lit();
      stage.touches.end(1, to.x, to.y);
      await pass(0.8);
      expect([lit(), view.globalMask.visible]).toEqual(['', false]);
      agree(`after ${seen}`);
      return seen;
    };
    // The finger is slightly off the centre of the cells.
    expect(await drag(middle(cellOf(901)), at(1.3, 0.8))).toBe('0.0 0.1 1.0');
    // The L has a box of two by two cells. Centred on 1.3 and 0.8, its corner is at 0.3 and -0.2,
    // and the nearest cell is 0.0.
    expect(on(901)).toBe('0.0');
    // Up to half a cell outside, the edge is used. Further away the gem is not placed.
    expect(await drag(middle(cellOf(902)), at(3, -0.4))).toBe('2.0 3.0 4.0');
    expect(on(902)).toBe('2.0');
    expect(await drag(middle(cellOf(903)), at(3, -2))).toBe('');
    // The cells are occupied, so the gem stays where it was.
    expect(await drag(middle(cellOf(903)), at(1, 1))).toBe('0.0 0.1 1.0 1.1');
    // The marks show the target even if it is occupied, so they don't prove that a gem was placed.
    // That takes the server's plan, which `on` reads.
    expect(on(903)).toBe('');
    // A placed gem can move onto cells that it already covers.
    expect(await drag(at(0.5, 0.5), at(1, 2))).toBe('0.1 0.2 1.1');
    expect(on(901)).toBe('0.1');
    // The empty corner of its bounding box does not belong to the gem.
    expect(await drag(at(1.5, 2.5), at(4, 4))).toBe('');
    // A gem returns to its place after a refusal and after a missing answer.
    for (const trouble of ['refused', 'silent'] as const) {
      // A refusal gets an answer, silence gets none. Both have to end in the same state.
      server.trouble = { gemSet: trouble };
      stage.touches.begin(1, at(0.5, 1.5).x, at(0.5, 1.5).y);
      stage.touches.move(1, at(3.5, 3.5).x, at(3.5, 3.5).y);
      stage.touches.end(1, at(3.5, 3.5).x, at(3.5, 3.5).y);
      // Checked right after the drop, without any `pass`: the gem is already shown in row 3 and
      // the mask blocks input while the answer is pending.
      expect([view.globalMask.visible, board.blockOf(901)!.y / CELL]).toEqual([true, 3]);
      const animated = board.blockOf(901);
      // Has to outlast the wait for an answer that never comes, otherwise the mask would still be
      // up in the silent case.
      await pass(17);
      // The block has to be the same object as before, so it is moved back and not replaced by a
      // new one.
      expect(board.blockOf(901) === animated).toBe(true);
      expect([view.globalMask.visible, board.blockOf(901)!.y / CELL, on(901)]).toEqual([false, 0, '0.1']);
    }
    // The server is shared with the following tests, so the trouble must not stay on.
    server.trouble = {};
    // Dropping a gem on the bag removes it from the board.
    await drag(at(0.5, 1.5), middle(bag));
    expect([on(901), on(902)]).toEqual(['', '2.0']);
    view.CloseSelf();
    await pass(1);
  });

  test('composing and exchanging use only gems from the bag', async () => {
    const { pass, server } = playing;
    await own([
      ...[1, 2, 3, 4].map((uid): [number, number, number] => [uid, 18_101, 101]),
      ...[5, 6, 7].map((uid): [number, number, number] => [uid, 18_106, 607]),
      [8, 18_202, 201],
      [9, 18_302, 201],
    ]);
    // Gem 1 goes on the board, which makes the merge of 1, 2 and 3 impossible. Afterwards 2, 3 and
    // 4 are the only free gems of their level, and automatic merging turns them into 5001.
    model().sendSetGem(1, 0, 0, true);
    await pass(0.5);
    model().sendComposeGem([1, 2, 3]);
    await pass(0.5);
    agree('a placed one is refused');
    expect(model().getAllGem()).toHaveLength(9);
    model().sendAutoCompose(1);
    await pass(0.5);
    expect(
      model()
        .getAllGem()
        .map(({ uid }) => uid),
    ).toEqual([1, 5, 6, 7, 8, 9, 5001]);
    model().sendExchangeGem([8, 9], 4);
    await pass(0.5);
    expect(model().getGemCount(18_402, false)).toBe(1);
    expect(model().getExchangeTimes()).toBe(4);
    model().sendSpecialCompose(18_107, 1, true);
    await pass(0.5);
    expect([model().getGemCount(18_106, true), model().getGemCount(18_107, true)]).toEqual([0, 1]);
    // Sent without a pause. The first request finds no 18106 left and changes nothing; the second
    // dismantles the one 18107 into three 18106.
    model().sendSpecialCompose(18_107, 1, true);
    model().sendSpecialCompose(18_107, 1, false);
    await pass(0.5);
    expect(model().getGemCount(18_106, true)).toBe(3);
    agree('at the end');
    // Gems that exceed the bag are sent by letter.
    const room = model().getFieldCount() - model().getAllGem().length;
    // Three more than there is room for, whatever the earlier steps left in the bag, so exactly
    // three have to be in the letter.
    server.step(playing.me.id, (context) => void give(context, [{ id: 18_101, count: room + 3 }]));
    await pass(0.5);
    agree('with a full bag');
    expect(model().checkGemBagIsFull()).toBe(true);
    expect(playing.me.mail.letters.at(-1)?.rewardData).toEqual([{ id: 18_101, count: 3 }]);
  });

  test('the window for merging many opens at a level that can be merged, whatever was chosen last', async () => {
    // The uid is built from the shape, for example 1011 to 1013 for shape 101, so that two groups
    // can be owned at once without duplicates.
    const gems = (kind: number, shape: number) =>
      [1, 2, 3].map((uid): [number, number, number] => [10 * shape + uid, kind, shape]);
    const opened = async () => {
      const window = GameModules.ViewManager.open(FateGemAutoComposePanel)!;
      await playing.pass(0.5);
      const shown = [window.check.label, window.oneKeyBtn.visible];
      window.CloseSelf();
      await playing.pass(0.5);
      return shown;
    };
    await own(gems(18_101, 101));
    model().setAutoComposeIdx(2);
    expect(await opened()).toEqual(['1级', true]);
    await own([...gems(18_101, 101), ...gems(18_202, 201)]);
    model().setAutoComposeIdx(1);
    expect(await opened()).toEqual(['2级', true]);
    // With nothing to merge, the label keeps the last level and only the button disappears.
    await own([]);
    expect(await opened()).toEqual(['2级', false]);
  });

  test('of two equal gems with different shapes the selected one is used', async () => {
    await own([
      [1, 18_107, 701],
      [2, 18_107, 702],
    ]);
    // Both gems have the same id, so only the last argument, a uid, tells them apart. Counting
    // would not show a mix-up, hence the check that gem 1 with shape 701 is the one left.
    model().sendSpecialCompose(18_107, 1, false, 2);
    await playing.pass(0.5);
    expect([model().getGemData(1)?.shapeId, model().getGemData(2)]).toEqual([701, null]);
    agree('afterwards');
  });

  test('open pages show gems that arrive, and sell no slots', async () => {
    await own([]);
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
    const window = GameModules.ViewManager.open(FateGemComposeMainWin, FateGemSpecialDecomposePanel as never)!;
    const { bag } = window.commonWin.GetCurViewStackElement() as unknown as FateGemSpecialDecomposePanel;
    await playing.pass(0.5);
    // Slots count from 0, so this index is the first locked one. It has to be in view, or the
    // check for missing prices would prove nothing.
    bag.showPlace(model().getFieldCount());
    await playing.pass(0.1);
    expect([bag.cells.some(({ data }) => data.isLocked), bag.cells.some(({ data }) => data.price)]).toEqual([
      true,
      false,
    ]);
    bag.showPlace(0);
    // The gem arrives while the page is open and has to appear in the first cell without reopening
    // it.
    await playing.gm('give 18107 1');
    await playing.pass(0.5);
    expect(bag.cells[0].data.gem?.id).toBe(18_107);
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
  });

  test('after random taps client and server have the same board', async () => {
    const { pass, server } = playing;
    // A fixed seed makes each run draw the same numbers, so a failure can be repeated. The seed
    // must not become 0, as it would stay 0. The first draw gives 5 * 16807 = 84035, and `any(5)`
    // returns 0.
    let seed = 5;
    const any = (count: number): number => {
      seed = (seed * 16_807) % 2_147_483_647;
      return seed % count;
    };
    // Without gems `any(0)` is NaN, the lookup finds nothing and the uid is 0. The result can also
    // be a placed gem, or the same one twice, so impossible requests are part of the test.
    const one = (): number => model().getAllGem()[any(model().getAllGem().length)]?.uid ?? 0;
    // Placing fills four of the ten entries and is thus drawn most often. `any(5) ||` lets a
    // request through only when 0 is drawn, about one time in five.
    const deeds = [
      ...Array(4).fill(() => model().sendSetGem(one(), any(6), any(6), true)),
      () => model().sendSetGem(one(), 0, 0, false),
      () => model().sendComposeGem([one(), one(), one()]),
      () => any(5) || model().sendAutoCompose(1 + any(3)),
      () => any(5) || model().sendExchangeGem([one(), one()], 1 + any(4)),
      () => any(9) || model().sendBuyField(),
      () => GameModules.ItemModel.sendUseItem(5071, 1),
    ];
    await playing.gm('give 5071 200');
    for (let i = 0; i < 60; i++) {
      server.trouble = any(5) ? {} : { gemSet: 'refused', gemCompose: 'refused' };
      // Five actions follow each other without a pause, so a request can be sent while earlier
      // ones are still unanswered.
      for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
      await pass(0.1 * any(3));
      // Only rounds 0, 6, 12 and so on are compared, after a longer wait, since the two sides may
      // differ while answers are on their way.
      if (i % 6) continue;
      await pass(0.8);
      agree(`after ${i} rounds`);
    }
    server.trouble = {};
  });
});
