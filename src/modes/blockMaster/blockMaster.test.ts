/*
 * Checks the block puzzle at two depths. The first tests call the pure board functions on
 * hand-filled boards, where the expected result can be worked out by counting cells. The later
 * ones start a run in a shared playing session, overwrite its live data to get a known position,
 * and then act through the model or through simulated touches on the view. Replies arrive while
 * time is passed, so results are read after a pass. Each of these tests settles its run at the end
 * because the next one starts another in the same session.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GameScoreAddItem } from '../base/miniGames/GameScoreAddItem';
import { MiniGame } from '../temple/messages';
import { BlockMasterGameView } from './BlockMasterGameView';
import { type BlockMasterGameData, BlockMasterPropType } from './BlockMasterModel';
import { dealRow, emptyBoard, fitsAnywhere, isStuck, poolWeights } from './board';

const [DOT, LONG, SQUARE] = [0, 4, 18];
let playing: Playing;
const model = () => GameModules.BlockMasterModel;
/**
 * A function, since the session is assigned only in the setup hook and the entry changes as runs
 * start and end.
 */
const run = () => playing.me.miniGames.runs[MiniGame.BlockMaster];

beforeAll(async () => {
  playing = await startPlaying();
});

test('a fuller board brings larger blocks, and at most one of them does not fit', () => {
  const board = emptyBoard();
  for (let i = 0; i < 40; i++) board[Math.floor(i / 10)][i % 10] = 1;
  // With 40 filled cells at level 7 the shift is -0.45 * 40 = -18, so the weights are 45 - 18, 45
  // + 18 and the fixed 10.
  expect(poolWeights(board, 7)).toEqual([27, 63, 10]);
  // Empties every third cell along each row, shifted by one per row. No two empty cells share an
  // edge, so a single cell still fits while many shapes do not, which selects the second dealing
  // method.
  for (const row of board) for (const col of row.keys()) row[col] = (col + board.indexOf(row)) % 3 ? 1 : 0;
  const dealt = Array.from({ length: 30 }, () => dealRow(GameModules.Config, board, 7, Math.random));
  for (const row of dealt)
    expect(row.filter((id) => !fitsAnywhere(GameModules.Config, board, id)).length).toBeLessThan(2);
});

test('if no block fits, the game continues only with a usable prop', () => {
  const full = emptyBoard().map((row) => row.map(() => 1));
  const stuck = (slots: number[], hold = 0, refresh = 0): boolean =>
    isStuck(GameModules.Config, full, slots, { hold, refresh });
  const none = -1;
  // One hold prop can store only one of the two blocks, so the other would still have no place.
  expect(stuck([DOT, DOT, none, none], 1)).toBe(true);
  expect(stuck([DOT, DOT, none, none], 1, 1)).toBe(false);
  expect([stuck([DOT, none, none, none], 1), stuck([DOT, none, none, none])]).toEqual([false, true]);
  expect(stuck([none, none, none, SQUARE]), 'with only a held block, a new row is dealt').toBe(false);
});

test('a drop can complete a row and a column; the server checks the score, and the run continues after a reload', async () => {
  GameModules.TempleModel.sendMiniGameStart(MiniGame.BlockMaster, 0, 0, () => model().StartGame());
  await playing.pass(1.2);
  const data = model().GetGameData();
  expect(data.blockChoose.slice(0, 3).every((id) => id >= 0)).toBe(true);
  for (let i = 0; i < 10; i++) data.map[3][i] = data.map[i][5] = 1;
  // Row 3 and column 5 share a cell, so they fill 19 cells. Reopening five of them leaves the 14
  // counted below.
  for (let i = 1; i < 6; i++) data.map[3][i] = 0;
  // The single blocks that fill the board so far.
  const dots = 14;
  // The counted blocks and the score have to agree with each other, as both go into the report.
  data.blocks[DOT] = dots;
  data.score = dots * GameModules.Config.BlockMasterBlockConfig![DOT]!.score;
  const score = data.score + 35;
  playing.server.advance(10_000);
  data.blockChoose = [LONG, DOT, DOT, -1];
  expect(model().SetBlockInMap(0, 3, 1)).toBe(true);
  expect(model().checkElimit()).toEqual({ rows: [3], cols: [5] });
  // The key 2 is the number of lines cleared by one drop, not a line index.
  expect([data.score, data.lines, data.map.flat().filter(Boolean).length]).toEqual([score, { 2: 1 }, 0]);
  model().ExitGame();
  expect(model().IsCanReconnect()).toBe(true);
  model().StartGame(model().ReadLocalGameData()!);
  // The resumed row still holds two blocks, so resuming deals nothing. This call makes the second
  // deal, after the first one at the start.
  model().refreshChoose();
  await playing.pass(0.6);
  // Resuming makes the loaded object the run's data, so it is fetched again here.
  expect([run()?.extra.score, model().GetGameData().totalRefresh]).toEqual([score, 2]);
  model().SettleGame();
  await playing.pass(1.2);
  expect([playing.me.miniGames.best[MiniGame.BlockMaster], model().isPlaying]).toEqual([score, false]);
});

async function startWithDots(): Promise<BlockMasterGameData> {
  GameModules.TempleModel.sendMiniGameStart(MiniGame.BlockMaster, 0, 0, () => model().StartGame());
  await playing.pass(1.2);
  const data = model().GetGameData();
  data.blockChoose = [DOT, DOT, DOT, -1];
  data.prop[BlockMasterPropType.hold] = 1;
  // The writes above bypass the model, which sends this message itself after its own changes.
  dispatch(MessageDef.BLOCK_MASTER_GAME_VIEW_UPDATE);
  await playing.pass(1);
  return data;
}

/** Drags the first block into a cell, or into the box below the board. */
async function drag(cell?: { row: number; col: number }): Promise<void> {
  const { groupChoose, groupMap, groupHoldBox: box } = GameModules.ViewManager.getView(BlockMasterGameView)!;
  // One sixth of the width is the middle of the first of three equal places.
  const from = groupChoose.localToGlobal(groupChoose.width / 6, groupChoose.height / 2);
  // Half a cell is added to aim at the centre: column 9 gives x = 9.5 * 62 = 589.
  const to = cell
    ? groupMap.localToGlobal((cell.col + 0.5) * 62, (cell.row + 0.5) * 62 + 110)
    : box.localToGlobal(box.width / 2, box.height * 0.7);
  const { touches } = playing.stage;
  touches.begin(1, from.x, from.y);
  touches.move(1, to.x, to.y);
  await playing.pass(1);
  touches.end(1, to.x, to.y);
  await playing.pass(0.5);
}

test.each([
  ['into the last cell of the board', { row: 9, col: 9 }],
  ['into the box below it', undefined],
])('a single block can be dragged %s', async (_name, cell) => {
  const data = await startWithDots();
  await drag(cell);
  expect([data.map[9][9] > 0, data.blockChoose[3]]).toEqual(cell ? [true, -1] : [false, DOT]);
  model().SettleGame();
  await playing.pass(1.2);
});

test('the points of a row that is completed in the last column stay on the screen', async () => {
  const data = await startWithDots();
  // The end index is exclusive, so column 9 stays open for the dragged block.
  data.map[9].fill(1, 0, 9);
  await drag({ row: 9, col: 9 });
  const { groupMap } = GameModules.ViewManager.getView(BlockMasterGameView)!;
  const gain = groupMap.children.find((part) => part instanceof GameScoreAddItem)!;
  expect(gain.gainLab.text).toMatch(/^\+\d\d$/);
  expect(gain.localToGlobal(gain.width, 0).x).toBeLessThanOrEqual(playing.stage.stageWidth);
  model().SettleGame();
  await playing.pass(1.2);
});
