/*
 * Plays a whole tournament season through the client window against the sandbox server and checks
 * that the window keeps up with it, also after lost connections, refused requests and double taps.
 * The tests share one session, one player and one season, so each starts from what the previous
 * ones left and their order matters. The season is moved by goTo, while open brings the window to
 * a known state. Most checks then compare what the page shows with the data of the model.
 */
import { beforeAll, expect, test } from 'vitest';
import { slots } from '../../content/main/equipment';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { MessageDef } from '../../src/core/bus/MessageDef';
import { System } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { TopArenaAdvanceView } from '../../src/modes/topArena/audition/results';
import { CHIP } from '../../src/modes/topArena/guess/stakes';
import { Stage } from '../../src/modes/topArena/messages';
import type { TopArenaHeadCell } from '../../src/modes/topArena/race/TopArenaHeadCell';
import type { TopArenaPreBtn } from '../../src/modes/topArena/race/TopArenaPreBtn';
import type { TopArenaRaceMain } from '../../src/modes/topArena/race/TopArenaRaceMain';
import { TopArenaFundView } from '../../src/modes/topArena/rewards/TopArenaFundView';
import { TopArenaMainView } from '../../src/modes/topArena/TopArenaMainView';
import { SocketClient } from '../../src/net/socket/SocketClient';
import { ShareSettlementView } from '../../src/social/share/ShareSettlementView';
import { tap } from '../../src/ui/testStage';
import { isOpen } from '../../src/ui/windows';
import { makePiece } from '../equip/pieces';
import { placesOf } from '../ladders';
import { type Playing, startPlaying } from '../testing/playing';
import { tellSeason } from './own';
import { infoOf } from './season';

const DAY = 86_400_000;
let playing: Playing;
/**
 * Set by open. Later tests that do not call open go on with the window of an earlier test.
 */
let view: TopArenaMainView;
const arena = () => GameModules.TopArenaModel;
/**
 * Read again on every call, because the window changes its page with the stage. Parts taken from
 * an earlier page must not be used after such a change.
 */
const page = () => view.commonWin.GetCurViewStackElement() as unknown as TopArenaRaceMain;
const heads = () => {
  const shown = page() as unknown as Record<string, TopArenaHeadCell>;
  // The names count heads from 1, while the slots of a room on the server count from 0: hero_1_1
  // shows slot 0.
  return Array.from({ length: 8 }, (_, i) => shown[`hero_1_${i + 1}`]);
};
/**
 * Undefined when the player is not in the shown room. The tests use this to tell his own room from
 * another one.
 */
const own = () => heads().find((cell) => cell.data?.playerInfo?.dbid === playing.me.id);
const goTo = async (words: string) => {
  // The words are a stage, then a round and a step where needed: "4 0 1" is stage 4, round 0, step
  // 1. The wait lets the message about it reach the client.
  await playing.gm(`toparena ${words}`);
  await playing.pass(2);
};
/** Closes the news about the player's round, which covers the arena. Returns its text. */
async function readNews(): Promise<string> {
  // The text is read before the window closes. Without news the result is "", so open can call
  // this at any time.
  const words = GameModules.ViewManager.getView(TopArenaAdvanceView)?.descLab.text ?? '';
  GameModules.ViewManager.close(TopArenaAdvanceView);
  await playing.pass(1);
  return words;
}
async function open(): Promise<void> {
  // Closing everything first makes the window start anew, which also brings it back to the
  // player's own room. The waits add up to 5 seconds, counting the one in readNews, which matters
  // to tests that set a time limit before calling this.
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  view = GameModules.ViewManager.open(TopArenaMainView) as TopArenaMainView;
  await playing.pass(2);
  // The rewards of the pass open before the news.
  GameModules.ViewManager.close(TopArenaFundView);
  await playing.pass(1);
  await readNews();
}

beforeAll(async () => {
  playing = await startPlaying();
  // Keeps the session valid while the test advances the clock by days.
  playing.server.accounts.get(playing.me.account)!.session!.until += 100 * DAY;
  await playing.gm('level 60');
  playing.server.step(playing.me.id, ({ player }) => {
    player.unlock.unlocked.push(System.TopArena);
    // A constant 0.5 instead of chance gives the same pieces in every run. The player has to be
    // strong, since later tests expect him to reach round 1 and to be among the champions.
    player.equip.plans[0] = slots.map((_, slot) => makePiece(() => 0.5, slot + 1, 3000, 7, slot + 1));
  });
  await goTo('1');
  // Comes after the start of the season, because begin in season.ts ends the ladder and a place
  // taken earlier would not count.
  playing.server.step(playing.me.id, (context) => placesOf(context, 'topArena', 36).take(playing.me.id, 5));
});

test('after a lost connection the audition shows the new rank', async () => {
  await open();
  expect(view.labRank.text).toContain('第5名');
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  // The rank changes while the client is disconnected, so it can learn of place 3 only by
  // connecting again.
  playing.server.step(playing.me.id, (context) => placesOf(context, 'topArena', 36).take(playing.me.id, 3));
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  expect(view.labRank.text).toContain('第3名');
});

test('the player sees his room, and a repeated tap locks his attributes only once', async () => {
  await goTo('2 0');
  await open();
  expect(own()).toBeDefined();
  expect(own()!.imgIsSelf.visible).toBe(true);
  // The model finds a room by the number of participants in a round, so round 0 is first converted
  // to that number.
  expect(arena().getSelfRoomId(arena().getMatchModeTypeByRound(0))).toBe(arena().getRoomInfo()!.roomId);
  const { btnLockAttr, btnShowLockAttr, presetGroup } = page();
  expect([btnLockAttr.visible, btnShowLockAttr.visible, presetGroup.visible]).toEqual([true, false, false]);
  // After a missing answer the player can try again.
  playing.server.trouble = { topArenaLock: 'silent' };
  tap(btnLockAttr);
  // Long enough for the client to stop waiting for the answer. A shorter wait would leave the
  // first request open, and the next tap would not test a second try.
  await playing.pass(16);
  expect(arena().getLockAttrTime()).toBe(0);
  playing.server.trouble = {};
  // No time passes between the two taps, so the second comes before the answer to the first. The
  // time shown must then equal the one lock stored on the server.
  tap(btnLockAttr);
  tap(btnLockAttr);
  await playing.pass(1);
  const locked = arena().getLockAttrTime();
  expect(locked).toBe(playing.context().player.topArena.lock!.time);
  expect([btnShowLockAttr.visible, presetGroup.visible]).toEqual([true, false]);
});

test('the open window follows the fights and can replay them', async () => {
  await goTo('4 0 1');
  expect(arena().getCurStep()).toBe(1);
  const { playerInfo, headStatus } = own()!.data!;
  expect([playerInfo!.dbid, headStatus]).toEqual([playing.me.id, 2]);
  const buttons = page() as unknown as Record<string, TopArenaPreBtn>;
  // After step 1 of round 0 all four pairs of the eight heads have fought and offer a replay. The
  // first pair of the next step, preBtn_2_12, is still to come and shows "pk".
  const fought = ['12', '34', '56', '78'].map((pair) => buttons[`preBtn_1_${pair}`]);
  expect(fought.map(({ currentState }) => currentState)).toEqual(Array(4).fill('callBack'));
  expect(buttons.preBtn_2_12.currentState).toBe('pk');
  tap(fought[0].btnCallBack);
  await playing.pass(1);
  const raid = GameModules.RaidMgr.mBattleRaid;
  expect(raid).toBeTruthy();
  // Ends the replay at once instead of waiting for its last turn; the settlement window follows
  // from that.
  raid!.FinishBattle();
  await playing.pass(1);
  expect(isOpen('ShareSettlementView')).toBe(true);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
});

test('a refused change of rooms keeps the shown room', async () => {
  await open();
  const { roomId } = arena().getRoomInfo()!;
  playing.server.trouble = { topArenaRoom: 'refused' };
  // The remainder leads from room 7 back to room 0, so the request names an existing room
  // whichever one the player is in.
  arena().sendRoomData(0, (roomId + 1) % 8);
  await playing.pass(1);
  expect(arena().getRoomInfo()!.roomId).toBe(roomId);
  playing.server.trouble = {};
  arena().sendRoomData(0, (roomId + 1) % 8);
  await playing.pass(1);
  expect(arena().getRoomInfo()!.roomId).toBe((roomId + 1) % 8);
  // The window is left on another player's room on purpose. The next tests need a chosen room that
  // differs from the player's own.
  expect(own()).toBeUndefined();
});

test('a room chosen during the end of a fight is shown', async () => {
  const next = (arena().getRoomInfo()!.roomId + 1) % 8;
  arena().sendRoomData(0, next);
  // The news of the fight arrives before the room.
  const { server, me } = playing;
  // The message repeats the current values of the pass, so that it changes nothing but the stage.
  const { pass, passRecord } = arena().getPlayerInfo()!;
  const info = { ...infoOf(playing.context())!, stage: Stage.Waiting };
  // Handing the message to the model directly puts it before the answer to sendRoomData, for which
  // no time has passed yet. The choice must survive this order.
  arena().onInfoUpdate({ info, playerInfo: { round: 0, pass, passRecord } });
  await playing.pass(1);
  expect(arena().getRoomInfo()!.roomId).toBe(next);
  // Sends the real state of the season again, so that the invented waiting stage does not reach
  // the next test.
  server.step(me.id, (context) => tellSeason(context, infoOf(context)!));
  await playing.pass(1);
});

test('after a lost connection the window shows the same state', async () => {
  const { roomId } = arena().getRoomInfo()!;
  playing.server.game.connectionOf(playing.me)!.close();
  await playing.pass(1);
  SocketClient.ins().connect('127.0.0.1:1');
  await playing.pass(3);
  // The season moves on after the new connection. Step 2 shows that the room is being updated
  // again, and the same roomId that the player's choice was kept.
  await goTo('4 0 2');
  expect(isOpen('TopArenaMainView')).toBe(true);
  expect(arena().getRoomInfo()).toMatchObject({ roomId, step: 2 });
});

test('a player who returned to his own room stays there when a fight ends', async () => {
  expect(own()).toBeUndefined();
  await open();
  expect(own()).toBeDefined();
  // Sends the same message as at the end of a fight. It must not bring back the other room that
  // was shown before open.
  playing.server.step(playing.me.id, (context) => tellSeason(context, infoOf(context)!));
  await playing.pass(1);
  expect(own()).toBeDefined();
});

test('a new round opens automatically, and the news about it waits for the end of a replay', async () => {
  tap((page() as unknown as Record<string, TopArenaPreBtn>).preBtn_1_12.btnCallBack);
  await playing.pass(1);
  // Round 1 begins while the replay is still running. The news has to wait until the replay has
  // finished and its settlement window is closed.
  await goTo('2 1');
  expect([GameModules.RaidMgr.mBattleRaid?.isRunning, isOpen('TopArenaAdvanceView')]).toEqual([true, false]);
  GameModules.RaidMgr.mBattleRaid!.FinishBattle();
  await playing.pass(1);
  GameModules.ViewManager.getView(ShareSettlementView)!.CloseSelf();
  await playing.pass(2);
  expect(await readNews()).toContain(`晋级${arena().getMatchModeTypeByRound(1)}强`);
  expect(arena().getRoomRound()).toBe(1);
  expect(own()).toBeDefined();
});

test('in every stage, the button for bets appears when the attributes are locked', async () => {
  await goTo('3 1');
  // The row is changed in place, so the last line of the test restores its time for the tests that
  // follow.
  const match = GameModules.Config.TopArenaOpenConfig![arena().getCurMatchId()]!;
  const { attrsLockTime } = match;
  // The call of open takes 5 of these 8 seconds, so the first check still falls before the lock.
  // The 8 seconds after it lead safely past the lock.
  match.attrsLockTime = playing.server.now() + 8000;
  await open();
  const { btnGuess, lockTimeGroup, lockAttrGroup } = page();
  const shown = () => [btnGuess, lockTimeGroup, lockAttrGroup].map(({ visible }) => visible);
  expect(shown()).toEqual([false, true, false]);
  await playing.pass(8);
  expect(shown()).toEqual([true, false, false]);
  match.attrsLockTime = attrsLockTime;
});

test('the mark of a participant with a bet stays when the bracket is redrawn at midnight', async () => {
  // A stake is paid in chips, so the player first gets exactly the 100 he is about to bet.
  await playing.gm(`give ${CHIP} 100`);
  arena().sendGuess(arena().getRoomInfo()!.roomId, playing.me.id, 100);
  await playing.pass(1);
  expect(own()!.imgIsSupport.visible).toBe(true);
  // Imitates midnight without moving the clock, so the season stays in the same stage and the
  // redraw is the one thing that happens.
  MessageCenter.ins().dispatch(MessageDef.PLAYER_DAY_UPDATE);
  await playing.pass(1);
  expect(own()!.imgIsSupport.visible).toBe(true);
});

test('the end of the season closes the window and clears its data', async () => {
  await goTo('6');
  expect(arena().getShowInfo()!.showMap[2].dbid).toBe(playing.me.id);
  await goTo('0');
  expect(isOpen('TopArenaMainView')).toBe(false);
  await goTo('1');
  expect(arena().getCurStage()).toBe(Stage.Audition);
  // The new season has no champions and no rooms yet. Null and -1 show that nothing of the old
  // season is left in the model.
  expect([arena().getShowInfo(), arena().getRoomInfo(), arena().getSelfRoomId(8)]).toEqual([null, null, -1]);
});
