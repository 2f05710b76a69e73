/*
 * Plays the whole game through its real windows against a sandbox server and compares the board,
 * round and hit points on both sides. The tests share one connection and build on each other: the
 * first run goes from day 1 to its defeat on day 6, and the last two tests use a second run. They
 * therefore have to run in this order, and a test that changes tables, swaps or the server has to
 * restore them for the next one.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { Replies } from '../../../sandbox/core/Replies';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { SocketClient } from '../../net/socket/SocketClient';
import { closeWindow } from '../../ui/entries/questions';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { SynthTowerDyingView } from '../base/miniGames/SynthTowerDyingView';
import { MiniGame } from '../temple/messages';
import { type Defender, indexOf, placedOn, put, textOf } from './board';
import { CheckState, StepEvent } from './consts';
import { centerOf } from './geometry';
import { BoardTouch } from './run/BoardTouch';
import { SynthTowerProcedurePlayerOprate } from './run/procedures';
import { SynthTowerGameMgr } from './run/SynthTowerGameMgr';
import { SynthTowerEntrance } from './screen/SynthTowerEntrance';
import { SynthTowerMainPanel } from './screen/SynthTowerMainPanel';
import { SynthTowerSettlementPanel } from './screen/SynthTowerSettlementPanel';

let playing: Playing;
const game = (): SynthTowerGameMgr => SynthTowerGameMgr.ins();
const view = <View>(type: new () => View): View => GameModules.ViewManager.getView(type as never) as View;
/**
 * What the server knows about the run, or undefined when it has none.
 */
const onServer = () => playing.me.miniGames.runs[MiniGame.SynthTower]?.extra as Record<string, unknown> | undefined;
const boardText = (): string => textOf(placedOn(game().board));

async function until(isThere: () => boolean, seconds = 90): Promise<void> {
  // Advances in quarters of a second, at most 360 steps for the default of 90. The check after the
  // loop makes a timeout fail the test.
  for (let i = 0; i < seconds * 4 && !isThere(); i++) await playing.pass(0.25, 20);
  expect(isThere()).toBe(true);
}
const myTurn = (): boolean => game().procedures.IsStateRunning(SynthTowerProcedurePlayerOprate);

async function begin(): Promise<void> {
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(SynthTowerEntrance);
  await playing.pass(1);
  tap(view(SynthTowerEntrance).okBtn);
  await playing.pass(1);
  // The main screen opens the help by itself the first time, and it would cover the board.
  GameModules.ViewManager.closeEach((type) => type.name === 'SysHelpContent');
}

/** Drags a defender to the cell on its right. */
function drag({ x, y }: Defender, finger = 1): void {
  const { mapGroup } = view(SynthTowerMainPanel);
  const { touches } = playing.stage;
  const at = (column: number) => {
    const { x: px, y: py } = centerOf({ x: column, y });
    return mapGroup.localToGlobal(px, py);
  };
  touches.begin(finger, at(x).x, at(x).y);
  // A short first move of 40 pixels, still close to the start, precedes the jump to the next cell,
  // as with a real finger.
  touches.move(finger, at(x).x + 40, at(x).y);
  touches.move(finger, at(x + 1).x, at(x).y);
  touches.end(finger, at(x + 1).x, at(x).y);
}

/** Uses all swaps of a round. */
async function playDay(): Promise<void> {
  const { roundCount } = game();
  // The round is checked too, because the day can end while swaps are left.
  while (game().roundCount === roundCount && game().swapCount > 0) {
    await until(myTurn);
    const { board } = game();
    const isOther = (a: Defender, b?: Defender) => b && (a.type !== b.type || a.lv !== b.lv);
    // Cells are numbered x + 6 * y, so the right neighbour of (2, 1) is 2 + 1 + 6 = 9. `x < 5`
    // keeps the search within the row, and only neighbours of another type or level are swapped.
    drag([...board.values()].find((each) => each.x < 5 && isOther(each, board.get(each.x + 1 + 6 * each.y)))!);
    await playing.pass(0.5, 20);
  }
}
const nextDay = async (): Promise<void> => {
  const { roundCount } = game();
  // A higher round alone is not enough: the player must also be able to move again.
  await until(() => game().roundCount > roundCount && myTurn());
};
/** Leaves the run and logs in again. */
const reconnect = async (): Promise<void> => {
  GameModules.SynthTowerModel.ExitGame();
  GameModules.OnSocketClose();
  SocketClient.ins().close();
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
};

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  // The tests change rows for client and server.
  Object.assign(playing.server.tables, GameModules.Config);
  await playing.pass(2);
});

test('days and nights alternate, and the server computes the same board', async () => {
  await begin();
  await until(myTurn);
  // 36 defenders fill the 6 by 6 cells.
  expect([game().roundCount, game().board.size]).toEqual([1, 36]);
  await playDay();
  await nextDay();
  // The client is in round 2 by now, while the last report still concerns the battle of round 1.
  expect(onServer()).toMatchObject({ level: 1, state: CheckState.Battle, hp: game().playerHp });

  await playDay();
  // The day of round 2 has been reported, but its battle has not: here the connection is cut.
  await until(() => onServer()?.state === CheckState.PlayerOprate);
  expect(onServer()).toMatchObject({ level: 2, boardCache: boardText() });
  await reconnect();
  expect(isOpen('SynthTowerMainPanel'), 'a lost connection closes the game between two days').toBe(false);
  await begin();
  await nextDay();
  // After the battle was continued, the client is in round 3 and the server has the result of
  // round 2.
  expect([game().roundCount, onServer()?.level, onServer()?.state]).toEqual([3, 2, CheckState.Battle]);
});

test('the display of gained swaps is updated when their animation arrives', async () => {
  await playing.pass(3, 20);
  const screen = view(SynthTowerMainPanel);
  const before = game().swapCount;
  // `changeSwapCount` alters the value and `showCombo` only the display, so the test needs both.
  game().changeSwapCount(2, StepEvent.Combo);
  screen.showCombo(2);
  // After 0.3 seconds the icon is still on its way, and the label shows the old number.
  await playing.pass(0.3, 20);
  expect(screen.swapLabel.text).toBe(String(before));
  await playing.pass(2, 20);
  expect(screen.swapLabel.text).toBe(String(before + 2));
  // Takes the two swaps back and starts the recorded data anew, so that the next report does not
  // contain them.
  game().changeSwapCount(-2, StepEvent.None);
  game().InitPreventionCheatData(CheckState.PlayerOprate);
});

test('while a finger holds a defender, other fingers do nothing', async () => {
  await until(myTurn);
  const before = boardText();
  const { x, y } = centerOf({ x: 0, y: 3 });
  const held = view(SynthTowerMainPanel).mapGroup.localToGlobal(x, y);
  playing.stage.touches.begin(1, held.x, held.y);
  // The second finger makes a complete swap, which would change the board if it were accepted.
  drag(game().board.get(1)!, 2);
  expect(boardText()).toBe(before);
  playing.stage.touches.cancel(1);
});

test('at night, a long press on a defender in a tower shows his details', async () => {
  await until(myTurn);
  const { board } = game();
  const defender = board.get(0)!;
  // Row -1 is the tower above column 0.
  put(board, defender, 0, -1);
  // A touch handler of its own, since it is the player's turn and not night. It has to be ended
  // below, or it would go on listening beside the regular one.
  const night = new BoardTouch(game());
  // The cell only supplies x; the height of 210 lies within the figure on the tower, above its
  // feet.
  const { x, y } = view(SynthTowerMainPanel).mapGroup.localToGlobal(centerOf({ x: 0, y: 0 }).x, 210);
  playing.stage.touches.begin(1, x, y);
  await playing.pass(1.5);
  playing.stage.touches.end(1, x, y);
  expect(isOpen('SynthTowerDefenderDetailPanel')).toBe(true);
  closeWindow('SynthTowerDefenderDetailPanel');
  await playing.pass(0.5);
  night.end();
  // The tower is emptied by its index before the defender returns to his cell, which gives later
  // tests the full board again.
  board.delete(indexOf(0, -1));
  put(board, defender, 0, 0);
});

test('a run continues with the same board after a reload, and on another device from the last report', async () => {
  drag([...game().board.values()].find(({ x, y }) => x < 5 && y === 5)!);
  await playing.pass(0.1, 20);
  const { swapCount } = game();
  game().ExitGame();
  await begin();
  await until(myTurn);
  // The one swap made before leaving is still recorded, so it came from the local save.
  expect([game().roundCount, game().preventionCheatData.moves.length]).toEqual([3, 1]);
  expect(game().swapCount).toBeGreaterThanOrEqual(swapCount);

  game().ExitGame();
  // Without the local save the client has only the server's last report, as on another device. The
  // swap made since then is gone, and the list of moves is empty.
  GameModules.SynthTowerModel.removeSave();
  await reconnect();
  await begin();
  await until(myTurn);
  expect([game().roundCount, game().preventionCheatData.moves]).toEqual([3, []]);
  await playDay();
  await nextDay();
  expect(onServer()).toMatchObject({ level: 3, state: CheckState.Battle });
});

test('a battle whose report is lost costs its hit points once', async () => {
  const { SynthTowerEnemyConfig, SynthTowerLevelConfig } = GameModules.Config;
  const [monsters, round] = [Object.values(SynthTowerEnemyConfig!), SynthTowerLevelConfig![game().roundCount]!];
  const [strengths, { count }] = [monsters.map((row) => row!.basichp), round.monsters];
  // With a million hit points no monster can be killed, so the 2 monsters of this round both reach
  // the city and cost 2 hit points.
  for (const row of monsters) row!.basichp = 1e6;
  round.monsters.count = 2;
  const { playerHp, roundCount } = game();
  await playDay();
  await until(() => onServer()?.state === CheckState.PlayerOprate);
  const { trouble } = playing.server;
  // The server stays silent on reports from here on, so the result of the battle remains
  // unanswered at the client.
  trouble.templeGameReport = 'silent';
  await until(() => game().hasUndealMsg);
  delete trouble.templeGameReport;
  await reconnect();
  // The array also serves as the owner of the listener, by which `removeAll` finds it again.
  const captions: number[] = [];
  MessageCenter.ins().addListener(
    MessageDef.SYNTH_TOWER_STAGE_UPDATE,
    () => captions.push(game().roundCount),
    captions,
  );
  await begin();
  await until(() => game().roundCount > roundCount && myTurn());
  MessageCenter.ins().removeAll(captions);
  // Exactly one change of stage in the new round: the finished battle is neither replayed nor
  // announced twice.
  expect(captions).toEqual([roundCount + 1]);
  for (const [i, row] of monsters.entries()) row!.basichp = strengths[i];
  round.monsters.count = count;
  expect([game().playerHp, onServer()?.hp]).toEqual([playerHp - 2, playerHp - 2]);
});

test('a destroyed city can be saved once, and the next defeat ends the run', async () => {
  AppInfo.supportAd = true;
  // Reports the advertisement as watched at once, so the button for the rescue works without one.
  vi.spyOn(GameModules.AdModel, 'showRewardAd').mockImplementation((_id, seen) => seen?.(null));
  const monsters = Object.values(GameModules.Config.SynthTowerEnemyConfig!);
  const strengths = monsters.map((row) => row!.basichp);
  for (const row of monsters) row!.basichp = 1e6;
  await playDay();
  await until(() => isOpen('SynthTowerDyingView'));
  tap(view(SynthTowerDyingView).btnRevive);
  await nextDay();
  // The rescue leaves the city with 5 hit points and counts as used, so the next defeat leads to
  // the settlement.
  expect(onServer()).toMatchObject({ level: 5, state: CheckState.Battle, revive: 1, hp: 5 });

  await playDay();
  await until(() => isOpen('SynthTowerSettlementPanel'));
  for (const [i, row] of monsters.entries()) row!.basichp = strengths[i];
  expect(view(SynthTowerSettlementPanel).labDay.text).toBe('第6天');
  // The server has dropped the run and kept day 6 as the best result.
  expect([onServer(), playing.me.miniGames.best[MiniGame.SynthTower]]).toEqual([undefined, 6]);
  expect([isOpen('SynthTowerMainPanel'), GameModules.SynthTowerModel.ReadLocalGameData()]).toEqual([false, null]);
});

test('an accepted report whose answer is lost is not sent again', async () => {
  await begin();
  await until(myTurn);
  // Suppresses the repeated delivery of answers, so the client has to learn in another way that
  // its report was accepted.
  const repetition = vi.spyOn(Replies.prototype, 'resume').mockReturnValue([]);
  // Only records the calls; the reports still go out.
  const report = vi.spyOn(GameModules.SynthTowerModel, 'report');
  const { server } = playing;
  const { delay } = server;
  // Holds the answers back long enough for the line to break first: the server has the report, the
  // client still waits.
  server.delay = 1000;
  await playDay();
  await until(() => onServer()?.state === CheckState.PlayerOprate);
  expect(game().hasUndealMsg).toBe(true);
  // biome-ignore lint/complexity/useLiteralKeys: private
  SocketClient.ins()['giveUpLine']();
  await playing.pass(1);
  server.delay = delay;
  GameModules.ViewManager.closeEach((type) => type.name === 'SessionNotice');
  SocketClient.ins().connect('127.0.0.1:1');
  await until(() => game().roundCount === 2 && myTurn());
  // A repeated report would appear as a second entry with `PlayerOprate`.
  expect(report.mock.calls.map(([level, progress]) => [level, (progress as { state: CheckState }).state])).toEqual([
    [1, CheckState.PlayerOprate],
    [1, CheckState.Battle],
  ]);
  report.mockRestore();
  repetition.mockRestore();
});

test('a report whose board does not match its moves ends the run', async () => {
  await begin();
  await until(myTurn);
  const [first] = game().board.values();
  // Changed only at the client, so the server computes a different board from the same moves.
  first.lv = 4;
  await playDay();
  await until(() => isOpen('WarnWin'));
  // An id of 0 means that no run is left to continue; the entrance would offer a new start.
  expect(GameModules.SynthTowerModel.GetSequenceId()).toBe(0);
});
