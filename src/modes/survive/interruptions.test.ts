/*
 * Plays real battles against a test server and checks what stops them, what resumes them and what
 * has to wait for their end. Each test begins in a new battle whose first skill choice is already
 * answered. The common gauge is `played`: about 1000 while the battle runs and 0 while it is
 * paused. Tests share one session and one battle manager, so the setup closes whatever the test
 * before left open.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { openMainScreen } from '../../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { frame } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { closeWindow } from '../../ui/entries/questions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { isOpen, openInTurn } from '../../ui/windows';
import { HubGame } from '../investGame/games';
import { NormalGameSettlementView } from '../investGame/NormalGameSettlementView';
import { SurviveBattleManager } from './SurviveBattleManager';
import { SurviveBattlePanel } from './screens/SurviveBattlePanel';
import { SurviveBattlePausePanel } from './screens/SurviveBattlePausePanel';
import { SurviveRevivePanel } from './screens/SurviveRevivePanel';
import { SurviveSelectSkillPanel } from './screens/SurviveSelectSkillPanel';
import { SurviveSettlementPanel } from './screens/SurviveSettlementPanel';

// All interruptions of a running game, tried in the survivor battle.

let playing: Playing;
/**
 * Read at each use, because this line runs before `startPlaying` does.
 */
const views = () => GameModules.ViewManager;
const view = <View extends BaseEuiView>(type: new () => View): View => views().getView(type)!;
const manager = SurviveBattleManager.ins();
/** Battle time in ms that passes in a second. */
const played = async (): Promise<number> => {
  // The difference leaves out the time already played, and rounding allows a comparison with
  // exactly 0.
  const before = manager.playTime;
  await playing.pass(1, 30);
  return Math.round(manager.playTime - before);
};
const choose = (): void => {
  // The skill window must be open and offer at least one skill.
  const { offered } = view(SurviveSelectSkillPanel);
  view(SurviveSelectSkillPanel).choose(offered[0]);
};

beforeAll(async () => {
  playing = await startPlaying();
  await openMainScreen(playing, 60);
});
beforeEach(async () => {
  closeWindow('SurviveBattlePanel');
  views().closeAllPopUp();
  GameModules.InvestGameModel.sendGameStart(HubGame.Survive, 1);
  await playing.pass(0.6, 30);
  // Reaching the first level opens the skill window, which has to be answered before a test can
  // measure a running battle.
  choose();
  await playing.pass(0.5, 30);
});

// A row names an interruption, how it begins and how it ends. The lost connection has no action
// for its end: five seconds pass in which the game has to reconnect by itself.
test.each<[name: string, begin: () => unknown, end: () => unknown]>([
  ['a lost connection', () => playing.server.game.connectionOf(playing.me)!.close(), () => playing.pass(5, 30)],
  ['a hidden page', () => dispatch(MessageDef.APPLICATION_ON_PAUSE), () => dispatch(MessageDef.APPLICATION_ON_RESUME)],
  ['a question', () => UserWarn.ins().showWarnLabel('?'), () => tap(view(WarnWin).notBtn)],
  [
    'the pause window',
    () => view(SurviveBattlePanel).pauseBtn.dispatchEventWith('touchTap'),
    () => view(SurviveBattlePausePanel).CloseSelf(),
  ],
  [
    'a second settlement',
    () => views().open(NormalGameSettlementView, { score: 1 }),
    () => view(NormalGameSettlementView).CloseSelf(),
  ],
])('%s pauses a running game until it is over', async (_name, begin, end) => {
  // Without this check the 0 below could come from a battle that never ran. The bound of 900
  // leaves room for a few frames missing from the 1000 ms.
  expect(await played()).toBeGreaterThan(900);
  begin();
  await playing.pass(0.5, 30);
  expect(await played()).toBe(0);
  // Most ends return at once; the wait after the lost connection is a promise and has to be
  // awaited.
  await end();
  await playing.pass(0.5, 30);
  // The panel must still be open, so that the time measured belongs to a battle that went on.
  expect([isOpen('SurviveBattlePanel'), (await played()) > 900]).toEqual([true, true]);
});

test('a running game does not go on in the time that the device has slept', async () => {
  const before = manager.playTime;
  // The frame clock jumps ahead by ten seconds. The battle time must stay exactly equal: the gap
  // is dropped, not caught up in one large step.
  frame.catchUp(frame.now() + 10_000);
  expect(manager.playTime).toBe(before);
  expect(await played()).toBeGreaterThan(900);
});

test('a battle in a host feed shows its result, then asks whether to play again', async () => {
  const end = vi.fn();
  // The battle from the setup has to go, because this one is started by `joinFeedGame` with a
  // callback for its end.
  closeWindow('SurviveBattlePanel');
  manager.joinFeedGame(end);
  await playing.pass(0.5, 30);
  choose();
  await playing.pass(0.5, 30);
  manager.battleFinish(true);
  await playing.pass(0.5, 30);
  // The question must not cover the result; it may appear only after the settlement is closed.
  expect([view(SurviveSettlementPanel).currentState, isOpen('WarnWin')]).toEqual(['win', false]);
  view(SurviveSettlementPanel).CloseSelf();
  await playing.pass(0.5, 30);
  tap(view(WarnWin).notBtn);
  await playing.pass(0.5, 30);
  // Declining another round closes the battle and calls back exactly once.
  expect([isOpen('SurviveBattlePanel'), end.mock.calls.length]).toEqual([false, 1]);
});

test('an advert for a revival pauses a running game', async () => {
  AppInfo.supportAd = true;
  // The promise hands its resolver to `seen`, so the test decides when the advert ends. The empty
  // function only fills the variable until then.
  let seen = (_answer: object): void => {};
  const advert = vi.spyOn(platform, 'showRewardAd').mockReturnValue(new Promise((done) => (seen = done)) as never);
  const player = manager.entityLayer.getPlayer()!;
  // The amount is far beyond the player's health, so one hit leads to the revival window.
  player.takeDamage(1e9);
  await playing.pass(0.1, 30);
  tap(view(SurviveRevivePanel).againAdBtn);
  // The advert was requested once and has not answered yet, so the battle must stand still.
  expect([await played(), advert.mock.calls.length]).toEqual([0, 1]);
  seen({ result: 1 });
  await playing.pass(1, 30);
  expect([player.alive, (await played()) > 900]).toEqual([true, true]);
});

test('a revival whose advert never starts can be declined', async () => {
  AppInfo.supportAd = true;
  // This promise never settles, which stands for an advert that gives no answer at all.
  vi.spyOn(platform, 'showRewardAd').mockReturnValue(new Promise(() => {}) as never);
  manager.entityLayer.getPlayer()!.takeDamage(1e9);
  await playing.pass(1, 30);
  tap(view(SurviveRevivePanel).againAdBtn);
  // As no answer comes, only the passing of time can change the window here.
  await playing.pass(11, 5);
  // After two taps at the latest the window must be gone.
  for (const _ of [1, 2]) {
    tap(view(SurviveRevivePanel).againBtn);
    await playing.pass(2.5);
  }
  expect(isOpen('SurviveRevivePanel')).toBe(false);
});

test('posters, announcements, rewards, the new combat power and midnight wait for the end of a running game, which counts once', async () => {
  // The spies record calls while the real methods still run. They are set up after the battle has
  // started, so its own windows are not counted.
  const end = vi.spyOn(GameModules.InvestGameModel, 'sendGameEnd');
  const opened = vi.spyOn(views(), 'open');
  const power = vi.spyOn(GameModules.UserTips, 'showPowerTip');
  GameModules.SlapPicModel.CheckPopupSlapPicView();
  openInTurn(PopUpTurn.Offer, 'LuckyDogPanel');
  GameModules.CrossRivalModel.showFinal([{ camp: 1, score: 1, flag: 1 }]);
  GetRewardView.OpenWithItems([{ id: 1, count: 5 }]);
  await playing.gm('level 70');
  await playing.gm('later 15');
  await playing.pass(3, 30);
  // Nothing may have opened and no power tip may have shown; listing the names tells a failing run
  // which window came too early.
  expect([opened.mock.calls.map(([type]) => type!.name), power.mock.calls]).toEqual([[], []]);
  expect(await played()).toBeGreaterThan(900);

  // Two contradictory results in a row: only the first may be sent, hence the count of 1 below.
  manager.battleFinish(false);
  manager.battleFinish(true);
  await playing.pass(1, 30);
  // The settlement comes first, and the reward waits until it is closed.
  expect([end.mock.calls.length, isOpen('NormalGameSettlementView'), isOpen('GetRewardView')]).toEqual([
    1,
    true,
    false,
  ]);
  closeWindow('NormalGameSettlementView');
  await playing.pass(0.5, 30);
  expect([isOpen('SurviveBattlePanel'), isOpen('GetRewardView')]).toEqual([false, true]);
  view(GetRewardView).CloseSelf();
  await playing.pass(3, 30);
  expect(opened.mock.calls.length, 'the announcements follow on the main screen').toBeGreaterThan(2);
});
