/*
 * Tests friend rooms, spectating, invitations and lost connections with the game's own model and
 * windows on a sandbox server. `playing` stands for the player and moves the time on with `pass`,
 * while `ann` acts as another client by sending requests directly. All tests share the session
 * from `beforeAll`, so rooms and windows that one test leaves behind are still there for the next.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { TestPlayer } from '../../../../sandbox/testing/TestPlayer';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { SocketClient } from '../../../net/socket/SocketClient';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { tap } from '../../../ui/testStage';
import { isOpen, openWindow } from '../../../ui/windows';
import { HorseRaceCreateRoomType, RoomStatus } from '../consts';
import { HorseRaceFriendMatchView } from './HorseRaceFriendMatchView';
import { invitation } from './invitation';
import { HorseRaceSelectModeView } from './menus';

let playing: Playing;
let ann: TestPlayer;
const race = () => GameModules.HorseRaceModel;
/**
 * The cast hides a missing window, so call this just while the room window exists.
 */
const room = () => GameModules.ViewManager.getView(HorseRaceFriendMatchView) as HorseRaceFriendMatchView;
const ownSeat = (): number => race().findRoomIndexById(playing.me.id);
/**
 * Ann takes the first seat of her new room, which leaves seat 1 for the player who enters next.
 */
const create = (): number => ann.ask('horseRaceCreate', { type: 0, multi: 0, mode: 0 }).roomInfo.room;

beforeAll(async () => {
  playing = await startPlaying({ level: 30 });
  // Gives the start time to open its pop-ups, so that they can be closed before the first test.
  await playing.pass(2);
  GameModules.ViewManager.closeAllPopUp();
  ann = await TestPlayer.enter(playing.server, 'ann');
});

async function enter(number: number): Promise<void> {
  GameModules.ViewManager.open(HorseRaceSelectModeView);
  await playing.pass(1);
  const view = GameModules.ViewManager.getView(HorseRaceSelectModeView) as HorseRaceSelectModeView;
  // The spaces around the number check that the input is trimmed.
  view.roomIdInput.text = ` ${number} `;
  tap(view.enterGp);
  await playing.pass(1);
}

test('a player enters a room by its number, gets ready, and becomes the host when the host leaves', async () => {
  await enter(create());
  expect([isOpen('HorseRaceFriendMatchView'), ownSeat(), room().okBtn.visible]).toEqual([true, 1, true]);
  tap(room().okBtn);
  // The second tap comes 0.6 s after the first, and the buttons checked below show that the player
  // is still ready.
  await playing.pass(0.6);
  // The second tap of an impatient player does not cancel the first one.
  tap(room().cancelBtn);
  await playing.pass(1);
  expect([room().okBtn.visible, room().cancelBtn.visible]).toEqual([false, true]);
  ann.ask('horseRaceLeave');
  await playing.pass(1);
  expect(race().getPlayerInfoByIndex(ownSeat())?.isHost).toBe(1);
  // The new host is alone, so his start button is visible but disabled. It becomes enabled below,
  // after ann has come back and is ready.
  expect([room().okBtn.visible, room().okBtn.enabled, room().inviteLab.visible]).toEqual([true, false, true]);
  const number = race().roomInfo!.room;
  ann.ask('horseRaceEnter', { room: number });
  await playing.pass(1);
  expect(room().player1.hasPlayerGp.visible).toBe(true);
  ann.ask('horseRacePrepare', { prepare: 1 });
  await playing.pass(1);
  expect(room().okBtn.enabled).toBe(true);
  tap(room().okBtn);
  await playing.pass(2);
  // The start moves the room on to SELECT and replaces the room window with the selection of the
  // horses.
  expect([race().roomStatus.status, isOpen('HorseRaceSelectHorseView'), isOpen('HorseRaceFriendMatchView')]).toEqual([
    RoomStatus.SELECT,
    true,
    false,
  ]);
  race().sendHorseRaceLeaveRoom();
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('a player who confirms after the start of the race that he wants to leave is not kept in its windows', async () => {
  await enter(create());
  tap(room().okBtn);
  await playing.pass(1);
  // Its size comes from a picture.
  tap(Object.assign(room().returnBtn, { width: 80, height: 80 }));
  await playing.pass(1);
  // Both are ready now, so the race starts while the question about leaving is still open. The
  // later confirmation has to act on the new state and close the selection too.
  ann.ask('horseRacePrepare', { prepare: 1 });
  await playing.pass(1);
  expect(isOpen('HorseRaceSelectHorseView')).toBe(true);
  tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
  await playing.pass(1);
  expect([race().roomInfo, isOpen('HorseRaceSelectHorseView')]).toEqual([null, false]);
  // Ann leaves as well, so that she is free to open a room in the next test.
  ann.ask('horseRaceLeave');
});

test('a removed player cannot return at once; a spectator continues to watch after a lost connection', async () => {
  const number = create();
  await enter(number);
  // The player entered second and sits at index 1, so the kick names the seat and no player id.
  ann.ask('horseRaceKick', { index: 1, playerId: null });
  await playing.pass(1);
  expect([race().roomInfo, isOpen('HorseRaceFriendMatchView')]).toEqual([null, false]);
  await enter(number);
  // The same number was accepted before, so it is the removal that keeps the player out.
  expect(race().roomInfo).toBeNull();
  GameModules.ViewManager.closeAllPopUp();

  await enter(create());
  // Index -1 stands for the place of the spectators: afterwards the player watches and has no
  // seat.
  race().sendHorseRaceSwitchSeat(-1);
  await playing.pass(1);
  expect([race().isSpector, ownSeat()]).toEqual([true, -1]);
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  expect(race().roomInfo).toBeNull();
  // Simulates a reload of the game.
  race().resetSpectateState();
  // No request for the room follows, so the new connection has to bring back the spectator's state
  // by itself. Index 0 below is the seat of ann, the player being watched.
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  expect([race().isSpector, race().watchingIndex, race().roomInfo?.spectators?.length]).toEqual([true, 0, 1]);

  // All others have left, so the spectator is the host when he takes a seat.
  ann.ask('horseRaceLeave');
  await playing.pass(1);
  race().sendHorseRaceSwitchSeat(1);
  await playing.pass(1);
  expect([ownSeat(), race().getPlayerInfoByIndex(1)?.isHost]).toEqual([1, 1]);
  race().sendHorseRaceLeaveRoom();
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('an invitation from a chat of the host is followed each time the player comes from there, but not by the lobby', async () => {
  const { IMModel } = GameModules;
  vi.spyOn(IMModel, 'checkIsIM').mockReturnValue(true);
  // This spy hides the imported `invitation` within the test.
  const invitation = vi.spyOn(IMModel, 'getIMParam');
  // Plays one return from the chat and gives the number of the room that was entered, or
  // undefined. The number is read before leaving, since leaving clears `roomInfo`. The spy still
  // returns the same invitation when `checkReconnect` runs, which must not follow it again.
  const comeBack = async (roomId: number): Promise<number | undefined> => {
    invitation.mockReturnValue({ isIMCreate: false, isIMJoin: true, roomId, serverId: UserInfo.ServerID });
    dispatch(MessageDef.SCENE_UPDATE);
    await playing.pass(1);
    const entered = race().roomInfo?.room;
    race().sendHorseRaceLeaveRoom();
    await playing.pass(1);
    // The lobby calls this when it opens.
    race().checkReconnect();
    await playing.pass(1);
    expect(race().roomInfo).toBeNull();
    return entered;
  };
  const [first, second] = [create(), await TestPlayer.enter(playing.server, 'ben')];
  const other = second.ask('horseRaceCreate', { type: 0, multi: 0, mode: 0 }).roomInfo.room;
  // The calls run one after the other. The first room comes twice, to show that a repeated
  // invitation is not taken for one already handled.
  expect([await comeBack(first), await comeBack(first), await comeBack(other)]).toEqual([first, first, other]);
  AppInfo.params.horseRaceOpen = 0;
  expect(await comeBack(first)).toBeUndefined();
  // The switch is shared by all tests in this file, so it has to be set back.
  AppInfo.params.horseRaceOpen = 1;
  vi.restoreAllMocks();
});

test('a player who follows a second invitation sees the other room', async () => {
  const first = create();
  const carl = await TestPlayer.enter(playing.server, 'carl');
  const second = carl.ask('horseRaceCreate', { type: 0, multi: 0, mode: 0 }).roomInfo.room;
  // The second round starts with the first room still open, so the label has to change to the
  // other number.
  for (const number of [first, second]) {
    // `open` reads just the room from its first argument, so an empty second one is enough.
    invitation.open({ room: number }, {} as never);
    await playing.pass(1);
    expect(room().roomIdLab.text).toBe(String(number));
  }
});

test('the search for opponents repeats refused requests without a message', async () => {
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  playing.server.trouble = { horseRaceCreate: 'refused' };
  openWindow('HorseRaceMatchingView', HorseRaceCreateRoomType.QUALIFYING, 1);
  await playing.pass(10);
  // Comparing with an empty list of calls makes any tip fail the test, whatever its text.
  expect([isOpen('HorseRaceMatchingView'), tips.mock.calls]).toEqual([true, []]);
});

test('a player who waits in a room returns there after a lost connection', async () => {
  // The search window of the test before is still open and has to go first.
  GameModules.ViewManager.closeAll();
  race().createForChat();
  await playing.pass(1);
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  // With all windows closed, the last check can pass just if the reconnection opens the room
  // window again.
  GameModules.ViewManager.closeAll();
  // The player's record opens the main screen.
  openWindow('MainPanel');
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(2);
  expect(isOpen('HorseRaceFriendMatchView')).toBe(true);
});
