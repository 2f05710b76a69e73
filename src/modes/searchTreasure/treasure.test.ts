/*
 * Checks the rules on a bare board first, then the whole game against a sandbox server, driven by
 * taps and simulated time. The later tests share one login, `playing`, and one small level that
 * `beforeAll` puts into the tables of both sides. They depend on their order, because the count of
 * won runs carries over: 1 after the first run, still 1 after the lost one, 2 after the next win.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { levelTables } from '../../../content/searchTreasure/levels';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { SeededRandom } from '../../core/random/SeededRandom';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { SocketClient } from '../../net/socket/SocketClient';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { BlockMasterSettlementPanel } from '../base/miniGames/BlockMasterSettlementPanel';
import { SynthTowerDyingView } from '../base/miniGames/SynthTowerDyingView';
import { MiniGame } from '../temple/messages';
import * as board from './board';
import { SearchTreasureEntranceView } from './SearchTreasureEntranceView';
import { SearchTreasureGameView } from './SearchTreasureGameView';
import { type BlockRow, Direction, type Level } from './tables';

const { Move } = board;
const block = (id: number): BlockRow => ({
  id,
  layerIndex: 0,
  row: 0,
  col: 2 * id,
  isStack: Direction.None,
  coverBy: [],
  cover: [],
});
/**
 * Builds a level in which no block covers another, so every block can be taken from the start. Ids
 * run on from `first`: six blocks starting at 11 get the ids 11 to 16.
 */
const loose = (cardNumber: Record<number, number>, first = 1): Level => {
  const blockNum = Object.values(cardNumber).reduce((sum, count) => sum + count, 0);
  const ids = Array.from({ length: blockNum }, (_, i) => first + i);
  return { faces: { cardNumber, blockNum }, blocks: Object.fromEntries(ids.map((id) => [id, block(id)])) };
};

test('equal blocks lie next to each other in the queue, and a prop moves blocks from it to three piles', () => {
  const level = loose({ 1: 6 }, 11);
  const state = board.layOut(level, new SeededRandom(), 5);
  // Overwrites the drawn faces to make the queue order predictable. No face occurs three times, so
  // nothing disappears.
  for (const [i, face] of [5, 2, 5, 9, 2, 7].entries()) state.mainBlocks[11 + i].type = face;
  const random = new SeededRandom(5);
  for (const id of [11, 12, 13, 14, 15, 16]) board.play(state, id, level, random);
  // A block goes in behind the last one with its face, or else at the end: 13 follows 11 (face 5),
  // and 15 follows 12 (face 2), ahead of 14.
  expect(state.queueBlocks.map(({ id }) => id)).toEqual([11, 13, 12, 15, 14, 16]);
  board.play(state, Move.MoveToBlank, level, random);
  // The first use laid 11, 13 and 12 at the bottom of piles 0 to 2. The second lays 15, 14 and 16
  // on top of them, which makes the lower three unavailable.
  expect(board.play(state, Move.MoveToBlank, level, random).covered).toEqual([11, 13, 12]);
  const piles = Object.values(state.blankBlocks).map(({ id, index, count }) => [id, index, count]);
  expect(piles.sort((a, b) => a[1] - b[1] || a[2] - b[2])).toEqual([
    [11, 0, 0],
    [15, 0, 1],
    [13, 1, 0],
    [14, 1, 1],
    [12, 2, 0],
    [16, 2, 1],
  ]);
  expect([state.queueBlocks, board.isFree(state, 11), board.isFree(state, 15)]).toEqual([[], false, true]);
});

test('the same seed and moves produce the same board on every map', () => {
  const limits = { recallAD: 3, shakeoutAD: 3, removeAD: 3 };
  for (const mapId of Object.keys(levelTables.CuriosGameLevelConfig).map(Number)) {
    const level = { faces: levelTables.CuriosGameLevelConfig[mapId], blocks: levelTables.CuriosGameBlockConfig[mapId] };
    // `luck` only picks the moves. The board has its own generator, so a replay needs nothing but
    // the seed and the move list.
    const [luck, random] = [new SeededRandom(mapId), new SeededRandom()];
    const live = board.layOut(level, random, 99);
    const moves: number[] = [];
    while (!board.isFull(live) && !board.isCleared(live, level)) {
      const codes = [Move.Shuffle, Move.Undo, Move.MoveToBlank, ...Object.keys(level.blocks).map(Number)];
      // `play` does not check its move, so forbidden codes must be filtered out beforehand.
      const allowed = codes.filter((code) => board.allows(live, code, limits));
      moves.push(allowed[luck.nextVal(0, allowed.length)]);
      board.play(live, moves.at(-1)!, level, random);
    }
    const again = new SeededRandom();
    const replayed = board.layOut(level, again, 99);
    for (const move of moves) board.play(replayed, move, level, again);
    expect(replayed).toEqual(live);
  }
});

let playing: Playing;
const model = () => GameModules.SearchTreasureModel;
const view = <View>(type: new () => View): View => GameModules.ViewManager.getView(type as never) as View;
const begin = async (): Promise<void> => {
  GameModules.ViewManager.open(SearchTreasureEntranceView);
  await playing.pass(1);
  tap(view(SearchTreasureEntranceView).okBtn);
  await playing.pass(1);
};
/** Leaves the run and logs in again. */
const reconnect = async (): Promise<void> => {
  model().ExitGame();
  GameModules.OnSocketClose();
  SocketClient.ins().close();
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
};
/** Takes blocks with these faces. */
const take = async (...faces: number[]): Promise<void> => {
  for (const face of faces) {
    // Looks only at the board, not at the piles beside it. Each search relies on the previous tap
    // having removed its block from `mainBlocks`.
    const { id } = Object.values(model().data!.mainBlocks).find(({ type }) => type === face)!;
    tap(view(SearchTreasureGameView).blocks.get(id)!.tintGr);
  }
  await playing.pass(1.5);
};
const onServer = () => playing.me.miniGames.runs[MiniGame.SearchTreasure]?.extra;
const faces = (): number[] => model().data!.queueBlocks.map(({ type }) => type);

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
  const level = loose({ 1: 3, 2: 3, 3: 3, 4: 3 });
  // The server replays reported moves, so both sides must lay out the same twelve blocks.
  for (const tables of [GameModules.Config, playing.server.tables]) {
    tables.CuriosGameLevelConfig = { 1: { ...level.faces, rewards: [{ id: 1, count: 7 }] } };
    tables.CuriosGameBlockConfig = { 1: level.blocks };
    tables.CuriosGameStackConfig = { 1: [] as never };
  }
});

test('a run continues after a missing answer, a lost connection and a change of the device, and gives one treasure', async () => {
  await begin();
  const { extra } = model().GetPlayData()!;
  // A record without `sync` counts as 0 confirmed reports, and the first accepted report has to
  // set it to 1.
  delete extra!.sync;
  // The third 1 completes a group and triggers report 1 with all four moves; the 2 stays in the
  // queue.
  await take(1, 2, 1, 1);
  expect(onServer()).toMatchObject({ sync: 1, opers: model().data!.opers });
  expect(extra!.sync).toBe(1);

  playing.server.trouble = { templeGameReport: 'silent' };
  // The third 2 triggers report 2, which gets no answer. The 3 completes no group, so it is kept
  // only in the local save.
  await take(2, 2, 3);
  playing.server.trouble = {};
  await reconnect();
  expect(isOpen('SearchTreasureGameView')).toBe(false);
  await begin();
  expect([onServer()?.sync, faces(), model().data!.elimBlocksNum]).toEqual([2, [3], 6]);

  model().ExitGame();
  // Without the local save, the run is rebuilt from the moves in the server's record, as on a new
  // device.
  model().RemoveGameData();
  await reconnect();
  await begin();
  expect([faces(), model().data!.elimBlocksNum], 'moves that were not reported are lost').toEqual([[], 6]);
  await take(3, 3, 3, 4, 4, 4);
  await playing.pass(1);
  expect(view(BlockMasterSettlementPanel).labDay.text).toBe('1');
  expect([onServer(), playing.me.miniGames.best[MiniGame.SearchTreasure]]).toEqual([undefined, 1]);
  expect([isOpen('SearchTreasureGameView'), model().ReadLocalGameData()]).toEqual([false, null]);
  openWindow('SearchTreasureEntranceView');
  expect(view(SearchTreasureEntranceView).dailyLab.text).toBe('今日的宝箱奖励已领取');

  storage.clear();
  await reconnect();
  openWindow('SearchTreasureEntranceView');
  expect(view(SearchTreasureEntranceView).dailyLab.text, 'on another device').toBe('今日的宝箱奖励已领取');
});

test('a full queue can be emptied once, and then ends the run', async () => {
  GameModules.ViewManager.closeAllPopUp();
  await begin();
  AppInfo.supportAd = true;
  vi.spyOn(GameModules.AdModel, 'showRewardAd').mockImplementation((_id, seen) => seen?.(null));
  // Seven blocks with no face three times fill the queue as 1, 1, 2, 2, 3, 3, 4, which brings up
  // the question about a revival.
  await take(1, 2, 3, 4, 1, 2, 3);
  const left = vi.spyOn(GameModules.AdModel, 'getAdLastCount').mockReturnValue(0);
  tap(view(SynthTowerDyingView).btnRevive);
  await playing.pass(1);
  expect(isOpen('SynthTowerDyingView'), "all of today's adverts are used up").toBe(true);
  left.mockRestore();
  tap(view(SynthTowerDyingView).btnRevive);
  await playing.pass(1);
  // The revival moves the first three blocks, 1, 1 and 2, to the piles.
  expect([faces(), Object.keys(model().data!.blankBlocks).length]).toEqual([[2, 3, 3, 4], 3]);
  // The queue fills again with 2, 2, 3, 3, 4, 4, 1. Since `revive` is already 1, the run is
  // settled with score 0.
  await take(4, 1, 2);
  await playing.pass(1);
  expect(view(BlockMasterSettlementPanel).labDay.text).toBe('0');
  expect(playing.me.miniGames.best[MiniGame.SearchTreasure]).toBe(1);
});

test('the number of found treasures grows in every week', async () => {
  GameModules.ViewManager.closeAllPopUp();
  // Eight days are sure to cross into another week, whichever day the test starts on.
  playing.server.advance(8 * 86_400_000);
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
  await begin();
  for (const face of [1, 2, 3, 4]) await take(face, face, face);
  await playing.pass(1);
  expect([model().best, playing.me.miniGames.best[MiniGame.SearchTreasure]]).toEqual([2, 2]);
});

test('an impossible move ends the run', async () => {
  GameModules.ViewManager.closeAllPopUp();
  await begin();
  await take(1);
  // Falsifies the face in the unsent move only. The local board still holds a 1, so the next two
  // complete the group and send the report.
  model().data!.move[0].type = 2;
  await take(1, 1);
  expect([model().GetSequenceId(), isOpen('WarnWin')]).toEqual([0, true]);
});
