/*
 * Plays a toy game from the entrance button to the settlement, with the real `MiniGameRun` and
 * `GameEntrance` against the sandbox server. Taps and confirmations are followed by
 * `playing.pass`, which gives the replies time to arrive. The tests depend on their order: server,
 * model and ranking live on between them, so the second test expects run 2 and the third a best
 * score of 4 from the first.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Refusal } from '../../../../sandbox/core/Feature';
import type { MiniGameRules } from '../../../../sandbox/temple/miniGames';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { SocketClient } from '../../../net/socket/SocketClient';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { type MiniGame, TemplePart } from '../../temple/messages';
import { TempleMiniGamePartData } from '../../temple/parts/TempleMiniGamePartData';
import { GameEntrance } from './GameEntrance';
import { MiniGameRun, type MiniGameSettings } from './MiniGameRun';

/** An id that no real game uses. */
const TOY = 9 as MiniGame;

interface Toy {
  sequenceId: number;
  stones: number;
}
class ToyModel extends MiniGameRun<Toy> {
  protected readonly run = { game: TOY, progressKey: 'toy', saveKey: 'Toy_' } as unknown as MiniGameSettings;
  toy: Toy | undefined;

  /**
   * The default applies to a new run and takes the id that the server has just opened. A continued
   * run passes its save instead.
   */
  StartGame(saved: Toy = { sequenceId: this.GetSequenceId(), stones: 0 }): void {
    this.toy = saved;
    this.entered();
  }
  ExitGame(): void {
    this.toy = undefined;
    this.left();
  }
  /**
   * `stones` is added to the total, and the report carries the new total, not the gain.
   */
  pick(stones: number): void {
    this.toy!.stones += stones;
    this.save(this.toy!);
    this.report(0, { stones: this.toy!.stones });
  }
}
class ToyEntrance extends GameEntrance {
  protected readonly game = TOY as never;
  protected readonly screen = '';
  protected model = (): ToyModel => model;
}
/** Test game: at most five stones can be collected between two reports. */
const rules: MiniGameRules = {
  start: () => ({ stones: 0 }),
  // Result 1 is what `isCheckFailure` looks for. After 2 accepted stones, a total of 7 passes and
  // 8 is refused; a refusal leaves the accepted total unchanged.
  check(_context, run, { stones }) {
    if (Number(stones) > Number(run.extra.stones) + 5) throw new Refusal({ result: 1 });
    run.extra.stones = stones;
    return [{ id: 1, count: 1 }];
  },
  score: ({ extra }) => Number(extra.stones),
  scoreAt: () => 3,
};

let playing: Playing;
let model: ToyModel;
const tap = async (): Promise<void> => {
  // The object comes from the prototype alone, so no constructor or field initialiser runs. That
  // is why `game` and `model` are assigned by hand, while `startWith` is inherited and gives [0,
  // 0].
  ToyEntrance.prototype.onOkBtn.call(
    Object.assign(Object.create(ToyEntrance.prototype), { game: TOY, model: () => model }),
  );
  await playing.pass(0.7);
};
const onServer = () => playing.me.miniGames.runs[TOY];
const asked = vi.spyOn(UserWarn.ins(), 'showWarnLabel').mockImplementation(() => {});
const confirm = async (): Promise<void> => {
  (asked.mock.lastCall![1] as { func(): void }).func();
  await playing.pass(0.7);
};
const settlement = vi.fn();

beforeAll(async () => {
  playing = await startPlaying();
  playing.server.features.push({ miniGames: { [TOY]: rules } });
  model = new ToyModel();
  // Shadows the method on this instance, so the mock receives reply, score and note and no result
  // window opens.
  Object.assign(model, { showSettlement: settlement });
  SocketClient.ins().close();
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
});
beforeEach(() => {
  asked.mockClear();
  settlement.mockClear();
});

test('a run starts, sends reports, continues after a reload, and ends with its score and rank', async () => {
  const part = GameModules.TempleModel.getPartDFataByType(TemplePart.MiniGames) as TempleMiniGamePartData;
  part.info!.gameInfo.playData = [];
  await tap();
  expect([model.toy, model.isPlaying]).toEqual([{ sequenceId: 1, stones: 0 }, true]);
  model.pick(4);
  await playing.pass(0.7);
  expect(onServer()?.extra).toEqual({ stones: 4 });
  // Leaving keeps both the save and the run on the server. Their ids match, so the next tap
  // continues with 4 stones.
  model.ExitGame();
  await tap();
  expect(model.toy).toEqual({ sequenceId: 1, stones: 4 });
  model.settle(0, 4);
  await playing.pass(0.7);
  // With no best score before this run, the note has an empty text.
  expect(settlement.mock.calls).toEqual([
    [expect.objectContaining({ score: 4, rank: 1 }), 4, { outcome: 'over', text: '' }],
  ]);
  expect([onServer(), model.isPlaying, model.ReadLocalGameData()]).toEqual([undefined, false, null]);
  expect(TempleMiniGamePartData.getPlayerRankInfo()[TOY]).toEqual({ rank: 1, value: 4 });
});

test('an impossible report ends the run; a missing answer and a second tap change nothing', async () => {
  playing.server.trouble = { templeGameStart: 'silent' };
  await tap();
  playing.server.trouble = {};
  await playing.pass(16);
  expect(model.isPlaying).toBe(false);
  // Runs up to its first `await`, so both taps reach the button before a reply can arrive.
  void tap();
  await tap();
  expect(model.toy?.sequenceId).toBe(2);
  model.pick(2);
  await playing.pass(0.7);
  // The total becomes 101, far above the 2 + 5 that the rules accept.
  model.pick(99);
  await playing.pass(0.7);
  // Save and play data are gone before the player confirms. `PreventionCheatCheckFail` has kept
  // the id beforehand, so the run can still be ended.
  expect([model.GetSequenceId(), model.ReadLocalGameData()]).toEqual([0, null]);
  await confirm();
  expect([settlement.mock.lastCall?.[1], onServer()], 'what the server has accepted counts').toEqual([2, undefined]);
});

test('a run saved on another device can only be ended, with the score known to the server', async () => {
  await tap();
  model.pick(3);
  await playing.pass(0.7);
  model.ExitGame();
  // Stands for a device that never had the save: the server's run is open, but no local id matches
  // it.
  model.removeSave();
  await tap();
  expect([model.isPlaying, asked.mock.calls.length]).toEqual([false, 1]);
  await confirm();
  // `forceSettle` passes no score, so the 3 comes from the reply. It does not beat the earlier 4,
  // which the note therefore names as the best.
  expect(settlement.mock.calls).toEqual([
    [expect.objectContaining({ score: 3 }), 3, { outcome: 'over', text: '个人最佳 4' }],
  ]);
  expect(GameModules.TempleModel.GetPlayData(TOY)?.extra?.sequenceId).toBe(0);
});
