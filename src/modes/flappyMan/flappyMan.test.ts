/*
 * Plays whole flights against the sandbox server by stepping simulated time, and checks the
 * controller, its rules and the screens together. The tests share one player and one controller,
 * so beforeEach clears the previous run and starts a new flight that is already past its
 * countdown. From there a test moves the rider by hand or calls the controller, lets time pass for
 * answers and countdowns, and compares phase, score, saved progress and open windows.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import { Card } from '../../shop/shop/rows';
import { closeWindow } from '../../ui/entries/questions';
import { tap } from '../../ui/testStage';
import { isOpen, openWindow } from '../../ui/windows';
import { SynthTowerDyingView } from '../base/miniGames/SynthTowerDyingView';
import { boxesTouch, boxTouchesCircle } from '../base/shapes';
import { MiniGame } from '../temple/messages';
import { FlappyManGameController, Phase } from './FlappyManGameController';
import { levelAfter, PIPE_OFFSET_X, pieceOf } from './rules';

// Boxes are placed by their centre, so a box of width 10 at x = 0 reaches from -5 to 5.
test('collisions of rotated boxes and circles are detected', () => {
  const box = (x: number, rotate: number) => ({ x, y: 0, width: 10, height: 10, rotate });
  // Edges that just meet at distance 10 count as touching; one pixel more does not.
  expect([boxesTouch(box(0, 0), box(10, 0)), boxesTouch(box(0, 0), box(11, 0))]).toEqual([true, false]);
  // Turned by 45 degrees, the second box reaches half its diagonal, about 7.07, to the left. 5 +
  // 7.07 is more than the distance of 11.
  expect(boxesTouch(box(0, 0), box(11, 45))).toBe(true);
  // The circle begins at 9 - 2 = 7. The corner of the turned box at 7.07 reaches it, the straight
  // edge at 5 does not.
  expect([
    boxTouchesCircle(box(0, 45), { x: 9, y: 0, radius: 2 }),
    boxTouchesCircle(box(0, 0), { x: 9, y: 0, radius: 2 }),
  ]).toEqual([true, false]);
});

let playing: Playing;
const game = FlappyManGameController.ins();
/**
 * A function, because the run on the server is replaced between tests and has to be looked up
 * anew.
 */
const extra = () => playing.me.miniGames.runs[MiniGame.FlappyMan]?.extra;

beforeAll(async () => {
  playing = await startPlaying();
});
beforeEach(async () => {
  // Comes first, so that the settlement below gets its answer even after a test that silenced the
  // server.
  playing.server.trouble = {};
  if (game.isPlaying) game.ExitGame();
  // A flight that was left can still have an open run, which must be settled before a new one
  // starts.
  if (game.GetSequenceId()) game.forceSettle();
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.TempleModel.sendMiniGameStart(MiniGame.FlappyMan, 1, 1, () => game.StartGame());
  // Long enough for the answer and the countdown, so each test begins in Phase.Playing.
  await playing.pass(5, 30);
});

/** Flies through the gaps of the first pipes. */
function passPipes(count: number): void {
  // Places the rider one pixel behind each pipe at the middle height of its gap, then runs a step
  // of 1 ms so that the controller counts the pipe. Without the reset of upSpeed, the fall would
  // add up from pipe to pipe.
  for (const { x, y } of pieceOf(GameModules.Config, 1).piece.slice(0, count)) {
    Object.assign(game.bird!, { x: x + PIPE_OFFSET_X + 1, y });
    game.bird!.mount.upSpeed = 0;
    game.onUpdate(1);
  }
}

test('a flight starts after the countdown, scores, and continues after a lost connection', async () => {
  expect([game.gamePhase, game.data.bird.mountId]).toEqual([Phase.Playing, 1]);
  passPipes(3);
  const { score } = game.data;
  expect(score).toBeGreaterThanOrEqual(6);
  game.OnSocketClose();
  await playing.pass(4, 30);
  // The lost connection only halts the flight: the run stays loaded and can be continued.
  expect([game.isPlaying, game.IsCanReconnect(), game.gamePhase]).toEqual([true, true, Phase.Halted]);
  closeWindow('FlappyManPausePanelView');
  await playing.pass(4, 30);
  expect([game.data.score, game.gamePhase]).toEqual([score, Phase.Playing]);
});

test('each of two thumbs makes the rider jump, also while the other one is down', () => {
  const { touches } = playing.stage;
  const jumps = [1, 2].map((thumb) => {
    // A falling speed before each touch makes the jump visible, since the tap mount sets upSpeed
    // to upAccelerate at once. No frame runs in between, so gravity does not change the value.
    game.bird!.mount.upSpeed = -500;
    touches.begin(thumb, 300 * thumb, 700);
    return game.bird!.mount.upSpeed;
  });
  // The thumbs are lifted only now, so the second touch began while the first was still down.
  for (const thumb of [1, 2]) touches.end(thumb, 300 * thumb, 700);
  expect(jumps).toEqual([game.bird!.mount.upAccelerate, game.bird!.mount.upAccelerate]);
});

test('a window above the flight pauses it, and then the countdown runs', async () => {
  passPipes(2);
  openWindow('NormalGameSettlementView', { score: 1 });
  await playing.pass(4, 30);
  expect([game.gamePhase, game.data.bird.health > 0]).toEqual([Phase.Halted, true]);
  closeWindow('NormalGameSettlementView');
  await playing.pass(1, 30);
  // After closing, the flight must not go on at once: one second later the countdown is still
  // running.
  expect(game.gamePhase).toBe(Phase.Start);
  await playing.pass(4, 30);
  expect(game.gamePhase).toBe(Phase.Playing);
});

test('the server counts finished levels itself, and a flight ends with its score', async () => {
  passPipes(4);
  const { score } = game.data;
  // Halted, so that the score cannot change while the report is on its way.
  game.gamePhase = Phase.Halted;
  const next = vi.fn();
  game.requestPreventionCheat(next);
  await playing.pass(0.6);
  expect([next.mock.calls.length, game.data.level, extra()?.score]).toEqual([1, 2, score]);
  // The spy still calls the real method, so the server receives the result and can store the best
  // score.
  const end = vi.spyOn(GameModules.TempleModel, 'sendMiniGameEnd');
  game.SettleGame();
  await playing.pass(1);
  expect(end.mock.lastCall?.[1], 'the accepted report has opened the next level').toBe(3);
  expect([playing.me.miniGames.best[MiniGame.FlappyMan], game.isPlaying, game.GetSequenceId()]).toEqual([
    score,
    false,
    0,
  ]);
});

test('without an answer the player returns to the entrance, and the same report is accepted later', async () => {
  passPipes(2);
  game.gamePhase = Phase.Halted;
  playing.server.trouble = { templeGameReport: 'silent' };
  game.requestPreventionCheat(() => {});
  // Long enough for the controller to give up waiting. The unanswered report stays in
  // lastProgress.
  await playing.pass(17);
  expect([game.isPlaying, game.data.lastProgress.length]).toEqual([false, 1]);
  playing.server.trouble = {};
  // Starting from the save sends the kept report again; once it is accepted, lastProgress is empty
  // and level 2 begins.
  game.StartGame(game.ReadLocalGameData()!);
  await playing.pass(5, 30);
  expect([game.data.level, game.data.lastProgress.length, game.gamePhase]).toEqual([2, 0, Phase.Playing]);
});

test('a result with a lost answer is sent again instead of continuing the flight', async () => {
  passPipes(2);
  const { score } = game.data;
  playing.server.trouble = { templeGameEnd: 'silent' };
  game.SettleGame();
  await playing.pass(17);
  expect([game.isPlaying, game.IsCanReconnect()]).toEqual([false, true]);
  playing.server.trouble = {};
  // The save belongs to a flight that has already ended, so this start must settle the run and
  // leave the sequence id at 0.
  game.StartGame(game.ReadLocalGameData()!);
  await playing.pass(1);
  expect([game.isPlaying, game.GetSequenceId()]).toEqual([false, 0]);
  // Not an exact match, because the player is shared by all tests and an earlier flight may have
  // scored more.
  expect(playing.me.miniGames.best[MiniGame.FlappyMan]).toBeGreaterThanOrEqual(score);
});

test('after a sleep of the device, the flight stands still until a new countdown is over', async () => {
  passPipes(2);
  const { health } = game.data.bird;
  const { x } = game.bird!;
  // Ten seconds are skipped without a flight step, as when the device sleeps.
  frame.catchUp(frame.now() + 10_000);
  // Rounding can leave a frame of almost no length.
  frame.run(frame.now() + 1e-8);
  expect([game.bird!.x, game.gamePhase]).toEqual([x, Phase.Start]);
  await playing.pass(4, 30);
  expect([game.data.bird.health, game.gamePhase]).toEqual([health, Phase.Playing]);
  // Here the ten seconds arrive as one frame, which must not cost health either.
  frame.run(frame.now() + 10_000);
  expect(game.data.bird.health, 'after one long frame').toBe(health);
});

test('after a flight, its result opens above the entrance, and nothing before', async () => {
  passPipes(2);
  game.SettleGame();
  // Looks every 0.1 s for the result. The limit of 20 tries makes a missing result fail below
  // instead of looping forever.
  for (let tries = 0; tries < 20 && !isOpen('BlockMasterSettlementPanel'); tries++) {
    expect([isOpen('FlappyManMainView'), isOpen('FlappyManGameEntrance')]).toEqual([true, false]);
    await playing.pass(0.1);
  }
  const names = ['FlappyManMainView', 'FlappyManGameEntrance', 'BlockMasterSettlementPanel'] as const;
  expect(names.map((name) => isOpen(name))).toEqual([false, true, true]);
});

test('a hidden page pauses all countdowns', async () => {
  game.halt();
  game.countDown();
  dispatch(MessageDef.APPLICATION_ON_PAUSE);
  // Longer than a countdown, which would have reached Phase.Playing without the pause.
  await playing.pass(5, 30);
  expect(game.gamePhase).toBe(Phase.Halted);
});

test('after a defeat the player can fly on, and a day without further adverts does not end his flight', async () => {
  await playing.gm('level 10');
  await playing.gm(`rechargeself ${Card.Month}`);
  game.GameOver();
  await playing.pass(0.1);
  const { btnRevive, btnSettle } = GameModules.ViewManager.getView(SynthTowerDyingView)!;
  tap(btnSettle); // Meant for the flight, which the player controls by tapping.
  await playing.pass(1);
  // With no adverts left, the tap on revive must leave both the window and the flight as they are.
  const left = vi.spyOn(GameModules.AdModel, 'getAdLastCount').mockReturnValue(0);
  tap(btnRevive);
  await playing.pass(1);
  expect([game.isPlaying, isOpen('SynthTowerDyingView')]).toEqual([true, true]);
  left.mockRestore();
  tap(btnRevive);
  await playing.pass(1);
  expect([game.isPlaying, game.gamePhase, game.data.totalRevive]).toEqual([true, Phase.Halted, 1]);
  closeWindow('UserWarn');
});

test('of the last collisions before a death one is removed', () => {
  // Health 0 with hits at pipes 1 and 2, which have y = 0. The prop between them does not separate
  // the two. The record of pipe 1 is dropped and health is reported as 1, while the last hit
  // stays.
  game.data.bird.health = 0;
  game.data.pipeOrSpecialPropCollect = [
    { type: 0, index: 0, y: 500 },
    { type: 0, index: 1, y: 0 },
    { type: 2, index: 0, y: 700 },
    { type: 0, index: 2, y: 0 },
  ];
  game.SettleGame();
  const [{ health, pipeOrSpecialPropCollect }] = game.data.lastProgress;
  expect([health, pipeOrSpecialPropCollect.map(({ type, index }) => [type, index])]).toEqual([
    1,
    [
      [0, 0],
      [2, 0],
      [0, 2],
    ],
  ]);
  // Level 10 is the last one, so the game goes back by forwardLevel: 10 - 3 = 7.
  expect([9, 10].map((level) => levelAfter(GameModules.Config, level))).toEqual([10, 7]);
});
