/*
 * Plays ranked matches through the game's windows against a sandbox server and compares what the
 * client holds with the server's state. The tests share one session and run in order: the first
 * leaves the main view open, and the later ones tap its button for ranked matches. `until` lets
 * time pass in steps while a match runs its course, and `view` finds the open window whose button
 * is tapped.
 */
import { beforeAll, expect, test } from 'vitest';
import { leaveRooms } from '../../../../sandbox/horseRace/rooms';
import { scores } from '../../../../sandbox/horseRace/season';
import { give } from '../../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { wordsOf } from '../../../../sandbox/testing/robot/screen';
import { GameModules } from '../../../core/modules/GameModules';
import { LayerManager } from '../../../core/view/LayerManager';
import { frame } from '../../../engine';
import { SocketClient } from '../../../net/socket/SocketClient';
import { WarnWin } from '../../../ui/popups';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { HorseRaceSelectHorseView } from '../choice/HorseRaceSelectHorseView';
import { PROTECT_CARD, TICKET } from '../consts';
import { HorseRaceMainView } from '../lobby/HorseRaceMainView';
import { HorseRaceGameLayer } from '../race/HorseRaceGameLayer';
import { HorseRaceSettlementRankView } from './HorseRaceSettlementRankView';

let playing: Playing;
const race = () => GameModules.HorseRaceModel;
const view = <View>(type: new () => View): View => GameModules.ViewManager.getView(type as never) as View;

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  await playing.pass(2);
  await playing.gm('horserace 2');
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
});

/**
 * Checks before each step and stops early once the condition holds. The final expectation makes a
 * timeout fail here, not at a later line that needs the window.
 */
async function until(isThere: () => boolean, seconds: number): Promise<void> {
  for (let i = 0; i < seconds && !isThere(); i++) await playing.pass(1, 4);
  expect(isThere()).toBe(true);
}

test('a lost ranked match costs a ticket and points, and protection cards restore the displayed points', async () => {
  const { me, server } = playing;
  server.step(me.id, (context) => {
    // These points are added to an empty score, so the match starts at exactly 700, the value
    // expected below.
    scores(context).add(me.id, 700);
    give(context, [{ id: PROTECT_CARD, count: 2 }]);
  });
  await playing.pass(1);
  const tickets = GameModules.ItemModel.GetItemCount(TICKET);
  GameModules.ViewManager.open(HorseRaceMainView);
  await playing.pass(1);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(HorseRaceMainView);
  await playing.pass(1);
  tap(view(HorseRaceMainView).rankedMatchBtn);
  await until(() => isOpen('HorseRaceSelectHorseView'), 40);
  // The ticket is already taken when the choice of the horse opens, before the race.
  expect(GameModules.ItemModel.GetItemCount(TICKET)).toBe(tickets - 1);
  // Without playing cards the player finishes last.
  await until(() => isOpen('HorseRaceSettlementRankView'), 300);
  const record = race().matchInfo!.records.at(-1)!;
  const { score, addScore } = record;
  // The score before the match is the new score minus its negative change, and it must be the 700
  // from above.
  expect([record.rank, score - addScore]).toEqual([4, 700]);
  expect(addScore).toBeLessThan(0);
  expect(score).toBe(scores(playing.context()).of(me.id));

  // The connection breaks while the result is open. The window and its offer must survive this,
  // since the button is tapped after the reconnection.
  playing.server.game.connectionOf(me)!.close();
  await playing.pass(3);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  // The main screen does this after a reconnection.
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(HorseRaceMainView);
  await playing.pass(1);
  tap(view(HorseRaceSettlementRankView).okBtn);
  await playing.pass(1);
  expect([isOpen('WarnWin'), isOpen('HorseRaceSettlementRankView')]).toEqual([true, true]);
  expect(wordsOf(GameModules.ViewManager.getView(WarnWin)!), 'nothing is bought').not.toContain('购买');
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(2);
  expect([race().matchInfo!.score, scores(playing.context()).of(me.id)]).toEqual([700, 700]);
  // One of the two cards was enough: the loss becomes 0 and the record returns to 700.
  expect(race().matchInfo!.records.at(-1)).toMatchObject({ protect: 1, addScore: 0, score: 700 });
  expect([race().roomInfo, isOpen('HorseRaceSettlementRankView'), isOpen('HorseRaceMainView')]).toEqual([
    null,
    false,
    true,
  ]);
});

test('a late tap on the button of a result that has closed by itself does not start a ranked race', async () => {
  // Sets the time by hand in place of waiting for the countdown to close a result.
  race().resultClosedAt = frame.now();
  tap(view(HorseRaceMainView).rankedMatchBtn);
  expect(isOpen('HorseRaceMatchingView')).toBe(false);
  // Lets the time set above grow old before the next test taps the same button.
  await playing.pass(2);
});

test.each([
  [
    'while he chooses his horse',
    HorseRaceSelectHorseView,
    (window: HorseRaceSelectHorseView) => window.spectorReturnBtn,
  ],
  ['during the race', HorseRaceGameLayer, (window: HorseRaceGameLayer) => window.watchLayer.spectorReturnBtn],
])('a rider can leave a ranked match %s, which counts as a defeat', async (_when, type, buttonOf) => {
  // Earlier matches have left records, so the defeat is counted relative to them.
  const before = race().matchInfo!.records.length;
  tap(view(HorseRaceMainView).rankedMatchBtn);
  await until(() => !!view<typeof type.prototype>(type as never), 60);
  buttonOf(view(type as never)).dispatchEventWith('touchTap');
  await playing.pass(1);
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(3);
  const { records } = race().matchInfo!;
  // Leaving early must still add exactly one record, with the last place.
  expect([race().roomInfo, records.length, records.at(-1)!.rank]).toEqual([null, before + 1, 4]);
  const open = ['HorseRaceSelectHorseView', 'HorseRaceGameLayer', 'HorseRaceMainView'] as const;
  expect(open.map((name) => isOpen(name))).toEqual([false, false, true]);
});

test('a rider who returns after the end of his match reads no error', async () => {
  const { me, pass, server } = playing;
  tap(view(HorseRaceMainView).rankedMatchBtn);
  await until(() => isOpen('HorseRaceSelectHorseView'), 40);
  server.game.connectionOf(me)!.close();
  await pass(1);
  // The server takes him out of the room while he is offline, so the client can learn of it only
  // after the reconnection.
  server.step(me.id, (context) => leaveRooms(context, me.id));
  SocketClient.ins().connect('127.0.0.1:1');
  await pass(2);
  GameModules.ViewManager.closeAllPopUp();
  GameModules.ViewManager.open(HorseRaceMainView);
  await pass(1);
  expect([race().roomInfo, wordsOf(LayerManager.UI_Tips)]).toEqual([null, '']);
});
