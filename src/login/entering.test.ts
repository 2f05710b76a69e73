/*
 * Plays the way from the account screen into the game against a server in the same process: the
 * tests open real windows, tap their buttons and then read the result from the windows, from
 * UserInfo or from the server's own records. Three things have to move for a step to finish: the
 * frame clock, which the tests advance by hand, promises, which vi.waitFor lets settle, and in one
 * test the server's clock. The view manager, the HTTP logic and the one MainEx are shared by all
 * tests, so beforeEach closes the windows and the socket and resets the session. Whatever else a
 * test changes on shared objects it has to put back, or the next tests inherit it.
 */
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { texts } from '../../content/login/texts';
import type { Server } from '../../sandbox/core/Server';
import { startInProcess } from '../../sandbox/testing/inProcess';
import * as core from '../core';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { UserInfo } from '../core/session/UserInfo';
import type { WindowClass } from '../core/view/BaseEuiView';
import { type Button, frame, Group, HttpRequest, launchSource, resources, Socket, storage, system } from '../engine';
import { AppInfo } from '../launcher/app/AppInfo';
import { defaultParams } from '../launcher/app/params';
import { platform } from '../launcher/host/platform';
import { Main } from '../launcher/start/Main';
import { StartView } from '../launcher/start/StartView';
import * as net from '../net';
import { GameServer } from '../net/clock/GameServer';
import { HttpLogic } from '../net/http/HttpLogic';
import { EntryResult } from '../net/protocol/messages';
import { SocketClient, SocketState } from '../net/socket/SocketClient';
import * as popups from '../ui/popups';
import * as progress from '../ui/progress';
import { startUi, tap } from '../ui/testStage';
import '../ui/touch/displayObject';
import * as frameOfWindows from '../ui/window';
import * as login from '.';
import { completePlatform } from './feed/hostFallbacks';
import { joinMain, MainEx } from './MainEx';

/**
 * Turns each plain text into a table row, so { 30030071: 'x' } becomes { 30030071: { cn: 'x' } }.
 * The tests compare dialogs with the same `texts`, so a new wording does not break them.
 */
const LanguageConfig = Object.fromEntries(Object.entries(texts).map(([id, cn]) => [id, { cn }]));
startUi({ ...core, ...net, ...frameOfWindows, ...popups, ...progress, ...login }, { LanguageConfig });
joinMain(new Main());
completePlatform();

const { ViewManager: views } = GameModules;
const main = MainEx.Instance;
const http = HttpLogic.getInst();
/**
 * Replaced before each test, and by some tests once more. Read it when it is needed: a reference
 * kept from before startInProcess belongs to a server that is no longer in use.
 */
let server: Server;

/**
 * The cast to 'LoginUI' only satisfies the type of the registry; any registered name works. The
 * result type is not checked either, and callers test the result to find out whether the window
 * exists.
 */
const window = <T>(name: string): T => views.getView(registry.get(name as 'LoginUI') as WindowClass) as T;
const opens = (name: string) =>
  vi.waitFor(() => {
    // Each retry moves the frame clock by 20 ms, and between retries promises can settle. A window
    // that needs both an answer and a few frames would not appear with only one of them.
    frame.advance(20);
    expect(views.isShow(registry.get(name as 'LoginUI') as WindowClass)).toBe(true);
  });

/** Waits for the start dialog, confirms it and returns its text. */
async function told(): Promise<string> {
  await opens('StartMsgBox');
  const box = window<login.StartMsgBox>('StartMsgBox');
  // Read before the tap, because another message may be waiting to use the same dialog after this
  // one is confirmed.
  const { text } = box.label;
  // The message may have opened where the last tap was. A tap would then count as the second half of a double tap.
  frame.advance(300);
  tap(box.confirmBtn);
  // Gives the dialog time to close, so that a following opens('StartMsgBox') does not find the old
  // one.
  frame.advance(500);
  return text;
}

beforeEach(async () => {
  // The connection and the windows go first, then a second of frame time passes for what they
  // still have to finish. Resetting the session before that would let late callbacks write into
  // the new state.
  SocketClient.ins().close();
  views.closeAll();
  frame.advance(1000);
  storage.clear();
  // This undoes what vi.spyOn replaced in the last test, so it must come before the two spies
  // below. Values that a test assigned directly, such as Socket.dial or AppInfo.params, are not
  // restored by it.
  vi.restoreAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // The page must not really reload. The spy is new for each test, so that counts of reloads start
  // at zero.
  vi.spyOn(platform, 'reload').mockImplementation(() => {});
  Object.assign(UserInfo, { UserID: 0, Token: '', UserArgeement: false, age: 0, NewServerInfo: undefined });
  GameServer.mOtherLogin = main.readyEnterGame = false;
  // A new server knows no accounts from earlier tests, so the usual one has to be registered
  // again. Registering is not logging in: tests that need a session call AccountUserLogin
  // themselves.
  server = startInProcess();
  await http.RegisterAccount('wanderer', 'secret1');
});

/** Fills in the login screen and presses its button. */
async function logIn(password = 'secret1'): Promise<void> {
  // After a failed attempt the screen is still open and is used again, so a test can call logIn
  // twice.
  if (!window('LoginToken')) main.accountLogin();
  await opens('LoginToken');
  // An earlier tap would count as the second half of a double tap.
  frame.advance(300);
  const screen = window<login.LoginToken>('LoginToken');
  screen.textAccount.text = 'wanderer';
  screen.textPassword.text = password;
  // Does not wait for the answer. The caller waits for what it expects, with told() for an error
  // or opens() for the next window.
  tap(screen.loginBtn);
}

describe('the account screen explains a failed login', () => {
  test('with a wrong password, and after too many attempts', async () => {
    await logIn('wrong12');
    expect(await told()).toBe('账号或密码错误');
    // With the attempt on the screen this makes five wrong passwords. The sixth attempt has the
    // right one and must be refused all the same.
    for (let i = 0; i < 4; i++) await http.AccountUserLogin('wanderer', 'wrong12');
    await logIn();
    expect(await told()).toMatch('次数过多');
    // Neither the registration in beforeEach nor a refused login may leave a token behind.
    expect(UserInfo.Token).toBe('');
  });

  test('shortly after the account was used elsewhere', async () => {
    storage.setItem('kickOutTime', String(Date.now()));
    await logIn();
    expect(await told()).toBe(texts[30030071]);
  });

  test('while the server does not answer, and allows another try', async () => {
    // Kept so that the second attempt reaches the server again; the assignment below is not a spy
    // and would outlast restoreAllMocks.
    const working = HttpRequest.fetch;
    HttpRequest.fetch = () => Promise.reject(new Error('offline'));
    await logIn();
    expect(await told()).toBe(texts[30030072]);
    HttpRequest.fetch = working;
    await logIn();
    await opens('LoadingUI');
    expect(UserInfo.ServerName).toBe('云起一区');
  });
});

test('a player who logs in quickly waits for the features; if they load too long or cannot be loaded, he can restart', async () => {
  await http.AccountUserLogin('wanderer', 'secret1');
  const firstScreen = new StartView(async () => {});
  main.m_UIGroup = firstScreen;
  // Index 0 puts the first screen beneath the windows, where the loading indicator covers it. That
  // is why showBusy moves the restart button onto the indicator.
  GameModules.StageUtils.GetUIStage().addChildAt(firstScreen, 0);
  let loaded = (): void => {};
  main.features = new Promise((resolve) => {
    loaded = resolve;
  });
  // Not awaited: it waits for `features`, which stay pending until loaded() is called below, so an
  // await here would never return.
  void main.onLoginOK();
  frame.advance(1000);
  // The server is already chosen, but the loading window has to wait for the features. Meanwhile
  // the indicator shows that something is going on.
  expect([
    UserInfo.ServerName,
    views.isShow(login.LoadingUI),
    GameModules.ViewManagerImpl.GetLoading().visible,
  ]).toEqual(['云起一区', false, true]);
  // Together with the 1000 ms above the wait has now lasted 7500 ms, long enough for the restart
  // button to be visible and tappable.
  frame.advance(6500);
  tap(firstScreen.updateBtn);
  await vi.waitFor(() => expect(platform.reload).toHaveBeenCalledOnce());
  // Since the reload is only counted, the first attempt is still waiting and goes on as soon as
  // the features are there.
  loaded();
  await opens('LoadingUI');
  main.DoClean();

  vi.spyOn(console, 'error').mockImplementation(() => {});
  main.features = Promise.reject(new Error('offline'));
  void main.onLoginOK();
  expect(await told()).toBe(texts[30030072]);
  // The first call came from the tap on the restart button, the second comes from confirming this
  // message.
  await vi.waitFor(() => expect(platform.reload).toHaveBeenCalledTimes(2));
  // The main object outlives the test. With the rejected promise left in place, later logins would
  // fail too.
  main.features = Promise.resolve();
});

test.each([
  ['registration', 1],
  ['login after the registration', 2],
])('if the answer to the %s is lost, the next tap enters the game', async (_request, lost) => {
  main._loginRegist({ strAccount: 'newcomer', strPassword: 'secret2' });
  views.close(registry.get('AntiAddictionUI') as WindowClass);
  await opens('RegistUI');
  frame.advance(500);
  const working = HttpRequest.fetch;
  let count = 0;
  HttpRequest.fetch = async (...request) => {
    // The request reaches the server before its answer is dropped. The server has therefore done
    // its work although the player sees an error, which is the difference from being offline.
    const answer = await working(...request);
    // With lost = 1 the first answer already fails, as 1 < 1 is false. With lost = 2 the first one
    // passes (1 < 2) and the second fails.
    if (++count < lost) return answer;
    throw new Error('lost on its way');
  };
  tap(window<login.RegistUI>('RegistUI').btn_login);
  expect(await told()).toBe('网络请求失败');
  HttpRequest.fetch = working;
  // The account exists by now in both cases, so this tap must lead into the game and not end with
  // a name that is already taken.
  tap(window<login.RegistUI>('RegistUI').btn_login);
  await opens('LoadingUI');
});

test('a registration needs a complete identity or none, and sends it', async () => {
  main._loginRegist({ strAccount: 'newcomer', strPassword: 'secret2' });
  views.close(registry.get('AntiAddictionUI') as WindowClass);
  await opens('RegistUI');
  frame.advance(500);
  const { textName, textID, btn_login } = window<login.RegistUI>('RegistUI');
  const register = (name: string, number: string): void => {
    Object.assign(textName, { text: name });
    Object.assign(textID, { text: number });
    tap(btn_login);
  };
  register('', '910000199001010012');
  expect(await told()).toBe('请输入姓名，或将姓名和身份证都留空');
  register('云成年', '');
  expect(await told()).toBe('请输入身份证号，或将姓名和身份证都留空');
  // Only the check digit differs from the valid number. The weighted sum of the first 17 digits is
  // 153, and 153 mod 11 = 10 requires a final 2, so 3 is refused.
  register('云成年', '910000199001010013');
  expect(await told()).toBe('身份证号填写有误');
  // None of the three refused forms may have created the account, or the complete one below would
  // meet an existing name.
  expect(server.accounts.named('newcomer')).toBeUndefined();

  register('云成年', '910000199001010012');
  await opens('LoadingUI');
  // The date of birth comes from digits 7 to 14 of the number: 910000 19900101 0012 gives
  // 1990-01-01. This shows that the identity really reached the server.
  expect(server.accounts.named('newcomer')?.born).toBe('1990-01-01');
});

describe('the game server explains a refused login', () => {
  // A Wednesday at noon, outside the hours in the message for minors. The fixed time and offset
  // keep the result independent of the day and time zone of the machine.
  const today = new Date('2025-03-05T12:00:00+08:00').getTime();

  test.each<[what: string, text: string, cause: () => void]>([
    ['an expired session', '登录已过期，请重新登录', () => Object.assign(UserInfo, { Token: 'old' })],
    [
      'maintenance that started after the login',
      '服务器正在维护，请稍后再来',
      () => Object.assign(server.worlds.get(1)!, { closed: true }),
    ],
    [
      'a minor outside his permitted hours',
      '未成年玩家仅可在周五、周六、周日和法定节假日的20时至21时登录游戏',
      () => Object.assign(server.accounts.named('wanderer')!, { born: '2020-01-01' }),
    ],
    [
      'a full server that is not the newest one',
      '服务器已满，请稍后再来',
      () => {
        // World 2 is then the newest, so world 1 is full without being the newest. A player at a
        // full newest server would wait in LineUpWarn instead of getting this message.
        server.openWorld();
        server.worlds.get(1)!.capacity = 0;
        Object.assign(UserInfo, { NewServerInfo: { serverId: 2 } });
      },
    ],
    [
      'an internal error',
      texts[30032731],
      () => vi.spyOn(server, 'createPlayer').mockImplementation(() => expect.fail()),
    ],
  ])('%s', async (_what, text, cause) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // Replaces the server from beforeEach with one whose clock stands at `today`. It starts
    // without accounts, hence the second registration.
    server = startInProcess({ now: () => today });
    await http.RegisterAccount('wanderer', 'secret1');
    await http.AccountUserLogin('wanderer', 'secret1');
    // Runs after the login over HTTP has succeeded, so that it is the game server that refuses.
    // Had it run earlier, the first case would lose its wrong token to the login.
    cause();
    main.StartLoadGame(UserInfo.ServerInfo);
    await opens('SessionNotice');
    expect(window<popups.WarnWin>('SessionNotice').warnLabel.text).toBe(text);
    tap(window<popups.WarnWin>('SessionNotice').sureBtn);
    expect(platform.reload).toHaveBeenCalledOnce();
  });
});

test("a player whose portal's session has expired is told so and can log in as usual", async () => {
  vi.spyOn(launchSource, 'read').mockReturnValue({ uid: '10001', token: 'expired', fn: 'web_' });
  main._LoginLaunch();
  expect(await told()).toBe('登录已失效，请重新登录');
  await logIn();
  await opens('LoadingUI');
  // The failed portal login must leave no trace: FirstName ends as 'gc_' and not as the portal's
  // 'web_'.
  expect([AppInfo.FirstName, UserInfo.ServerName]).toEqual(['gc_', '云起一区']);
});

test("a portal's session that only the game server refuses is used again only if the refusal may pass", async () => {
  await http.AccountUserLogin('wanderer', 'secret1');
  // A real login supplies valid server data, which is kept while the rest of the session is
  // erased. The replaced checkLatestServer below hands it out again, so nothing before the game
  // server objects to the expired token.
  const { ServerInfo: NewServerInfo } = UserInfo;
  Object.assign(UserInfo, { UserID: 0, Token: '', ServerInfo: undefined, isNewReg: false });
  vi.spyOn(launchSource, 'read').mockReturnValue({ uid: '10001', token: 'expired', fn: 'web_' });
  vi.spyOn(http, 'checkLatestServer').mockImplementation(async () => void Object.assign(UserInfo, { NewServerInfo }));
  // One round: the start is refused, the player confirms, and the page would reload. Calling
  // _LoginLaunch again plays the reloaded page. The round begins by waiting for LoginUI, so a
  // further round also proves that the portal's session was used again after the last refusal.
  const startAgain = async (): Promise<void> => {
    await opens('LoginUI');
    main.StartLoadGame(UserInfo.ServerInfo);
    await opens('SessionNotice');
    frame.advance(300);
    tap(window<popups.WarnWin>('SessionNotice').sureBtn);
    expect(platform.reload).toHaveBeenCalledOnce();
    // Without this the second round would count two reloads and fail.
    vi.mocked(platform.reload).mockClear();
    views.closeAll();
    // A real reload would reset this, but here the page state survives.
    Object.assign(AppInfo, { FirstName: 'gc_' });
    main._LoginLaunch();
  };
  main._LoginLaunch();
  server.trouble = { checkAccount: EntryResult.Closed };
  await startAgain();
  // A code that only this server knows may stand for maintenance. A second one in a row hardly does.
  server.trouble = { checkAccount: 4 };
  await startAgain();
  await startAgain();
  server.trouble = {};
  await logIn();
  await opens('LoadingUI');
});

test("a portal's player enters the newest server if the list of his own is refused", async () => {
  // The id and the token are copied out of UserInfo before the session is erased below; they then
  // come back as the portal's launch data, this time with a valid token.
  const { UserID: uid, Token: token } = await http
    .AccountUserLogin('wanderer', 'secret1')
    .then(() => ({ ...UserInfo }));
  vi.spyOn(launchSource, 'read').mockReturnValue({ uid, token, fn: 'web_' });
  Object.assign(UserInfo, { UserID: 0, Token: '', ServerInfo: undefined, isNewReg: false });
  // Only the list of the player's own servers is refused, so the name expected below has to come
  // from the newest server.
  server.trouble = { serversOfPage: 'refused' };
  main._LoginLaunch();
  await opens('LoginUI');
  expect(UserInfo.ServerName).toBe('云起一区');
  // beforeEach does not reset FirstName and specific_login, so they are put back here for the next
  // tests.
  Object.assign(AppInfo, { FirstName: 'gc_' });
  main.specific_login = undefined;
});

test('a player waiting for the newest server moves on to the next one automatically', async () => {
  // With no places at all the world counts as full, and as it is the newest one the player is put
  // in a queue.
  server.worlds.get(1)!.capacity = 0;
  await http.AccountUserLogin('wanderer', 'secret1');
  main.StartLoadGame(UserInfo.ServerInfo);
  await opens('LineUpWarn');
  expect(window<login.LineUpWarn>('LineUpWarn').warnLabel.text).toContain('2 分钟');
  frame.advance(10_000);
  await vi.waitFor(() => expect(window<login.LineUpWarn>('LineUpWarn').warnLabel.text).toContain('<1 分钟'));
  // The server's clock runs apart from the frame clock. The test does not open the second world
  // itself; it is there once this time has passed, and the next poll, 10 seconds later on the
  // frame clock, leads the player into it.
  server.advance(31_000);
  frame.advance(10_000);
  // Players without an account do not count here, so the check waits for the one who logged in.
  await vi.waitFor(() => expect(server.players.values().some(({ account }) => account)).toBe(true));
  expect([UserInfo.ServerName, GameServer.mOtherLogin]).toEqual(['云起二区', false]);
});

test('a player waiting for a full server enters it as soon as there is a place', async () => {
  server.worlds.get(1)!.capacity = 0;
  await http.AccountUserLogin('wanderer', 'secret1');
  main.StartLoadGame(UserInfo.ServerInfo);
  await opens('LineUpWarn');
  // The place becomes free between two polls. The next poll must notice it and let the player in
  // without a tap.
  server.worlds.get(1)!.capacity = 9;
  frame.advance(10_000);
  await vi.waitFor(() => expect(server.players.values().some(({ account }) => account)).toBe(true));
  expect([UserInfo.ServerName, views.isShow(login.LineUpWarn)]).toEqual(['云起一区', false]);
});

test('a player waiting for a server that is never listed as full keeps his place for two minutes', async () => {
  await http.AccountUserLogin('wanderer', 'secret1');
  server.worlds.get(1)!.capacity = 0;
  // A copy whose state stays the same, so the polls never say that the server is full or has a
  // place again. Only a new attempt to connect can find that out.
  const listed = { ...UserInfo.NewServerInfo!, state: 1 };
  const poll = vi.spyOn(http, 'checkLatestServer').mockImplementation(async (done) => {
    // The replacement must still call `done`, or the caller would not learn that the poll has
    // ended.
    UserInfo.NewServerInfo = listed;
    done?.();
  });
  const connect = vi.spyOn(SocketClient.ins(), 'connect');
  main.StartLoadGame(UserInfo.ServerInfo);
  await opens('LineUpWarn');
  // Eleven polls of 10 seconds make 110 seconds, in which the client must not connect a second
  // time. The poll after the loop completes 120 seconds, and then the new attempt finds the free
  // place.
  for (let polls = 1; polls < 12; polls++) {
    frame.advance(10_000);
    await vi.waitFor(() => expect(poll).toHaveBeenCalledTimes(polls));
  }
  expect(connect).toHaveBeenCalledOnce();
  expect(window<login.LineUpWarn>('LineUpWarn').warnLabel.text).toContain('<1 分钟');
  server.worlds.get(1)!.capacity = 9;
  frame.advance(10_000);
  await vi.waitFor(() => expect(server.players.values().some(({ account }) => account)).toBe(true));
});

test('a new player whose first connection fails can try again', async () => {
  await http.AccountUserLogin('wanderer', 'secret1');
  const { dial } = Socket;
  // Throwing at once makes the connection fail before any server could answer. Restoring it by
  // hand below is necessary, as it is an assignment and not a spy.
  Socket.dial = () => {
    throw new Error('nobody there');
  };
  await main.onLoginOK();
  await opens('SessionNotice');
  tap(window<popups.WarnWin>('SessionNotice').sureBtn);
  // Unlike after a refusal by the game server, confirming does not reload the page but leads back
  // to the start button.
  expect(platform.reload).not.toHaveBeenCalled();
  Socket.dial = dial;
  await opens('LoginUI');
  // Accepted in advance, so that the start button starts the game without asking first.
  UserInfo.UserArgeement = true;
  frame.advance(1000);
  tap(window<login.LoginUI>('LoginUI').startBtn);
  await opens('LoadingUI');
});

test('a short loss of the connection during loading is tolerated, and the game opens once', async () => {
  // isShow returns false, which stands for a game that has not opened yet. A return after a lost
  // connection must then still use openMainPanel and not reConnetOpenMainPanel.
  class MainPanelHelper {
    static openMainPanel = vi.fn();
    static isShow = (): boolean => false;
    static reConnetOpenMainPanel = vi.fn();
  }
  registry.add({ MainPanelHelper } as never);
  // Has just the members that showBusy and hideBusy use.
  const firstScreen = Object.assign(new Group(), {
    ShowLoadingImg: vi.fn(),
    HideLoadingImg: vi.fn(),
    updateBtn: new Group(),
  });
  Object.assign(main, { m_HasLoading: true, m_UIGroup: firstScreen });
  let loaded = (): void => {};
  // Only the first load hangs until loaded() is called; later ones run as usual. This keeps the
  // game in the loading phase while the connection is cut.
  const load = vi.spyOn(resources, 'loadGroup').mockReturnValueOnce(
    new Promise((resolve) => {
      loaded = resolve;
    }),
  );
  await http.AccountUserLogin('wanderer', 'secret1');
  main.StartLoadGame(UserInfo.ServerInfo);
  await vi.waitFor(() => expect(load).toHaveBeenCalledOnce());
  main.ShowGame();
  const player = server.players.values().find(({ account }) => account)!;
  server.game.connectionOf(player)!.close();
  // The client must have noticed the loss before the first load ends. Otherwise the load would end
  // on a connection that still looks open, and the case would not be tested.
  await vi.waitFor(() => expect(SocketClient.ins().GetSocketState()).toBe(SocketState.Closed));
  loaded();
  frame.advance(5000);
  await vi.waitFor(() => {
    frame.advance(20);
    // The second load of this group shows that loading began again after the new connection.
    expect(load.mock.calls.filter(([group]) => group === 'preload_full')).toHaveLength(2);
  });
  // ShowGame is now called for the second time, yet the game may open only once.
  main.ShowGame();
  await vi.waitFor(() => {
    frame.advance(100);
    expect(MainPanelHelper.openMainPanel).toHaveBeenCalledOnce();
  });
  expect(MainPanelHelper.reConnetOpenMainPanel).not.toHaveBeenCalled();
});

/** Taps what is offered until the game opens. */
async function enterGame(openMainPanel: () => void): Promise<void> {
  // Each retry taps at most one button, the agreement before the start button because it lies on
  // top. The 300 ms keep two taps from counting as a double tap. The check at the end fails until
  // the game opens, which is what repeats the loop.
  await vi.waitFor(() => {
    frame.advance(300);
    const box = window<login.AgreementBox | undefined>('AgreementBox');
    const screen = window<login.LoginUI | undefined>('LoginUI');
    if (box) tap(box.confirmBtn);
    else if (screen) tap(screen.startBtn);
    expect(openMainPanel).toHaveBeenCalledOnce();
  });
}

test.each<
  [who: string, build: Partial<typeof AppInfo>, params?: Partial<typeof defaultParams>, runtime?: typeof system.runtime]
>([
  ['a reviewer, who sees no progress bar,', { ckState: true }],
  ['a player outside mainland China', { inChina: false, lang: 'tw' }],
  ['a player who must tick the agreement', {}, { checkBoxShow: 2, userAgreementTiming: 0 }],
  ['a player who is asked beside the start button', {}, { userAgreementTiming: 2, loginCountdown: 1 }],
  ["a player of a host that starts the day's first game by itself", {}, {}, 'alipay'],
])('%s enters the game', async (_who, build, params = {}, runtime = 'web') => {
  const openMainPanel = vi.fn();
  // Registered anew for each row with its own mock, so that the count starts at zero.
  registry.add({
    MainPanelHelper: class {
      static openMainPanel = openMainPanel;
      static isShow = (): boolean => false;
    },
  } as never);
  const { ckState, inChina, lang } = AppInfo;
  // Runs even if the test fails. A wrong runtime or parameter left behind would change the login
  // of all later tests.
  onTestFinished(() => {
    system.runtime = 'web';
    Object.assign(AppInfo, { ckState, inChina, lang });
    Object.assign(AppInfo.params, defaultParams);
  });
  Object.assign(AppInfo, build);
  Object.assign(AppInfo.params, params);
  // The previous test leaves its own first screen on the shared main object, so it is removed
  // here.
  Object.assign(main, { m_HasLoading: true, m_UIGroup: undefined });
  system.runtime = runtime;
  // The player's record arrives while the game loads.
  vi.spyOn(resources, 'loadGroup').mockImplementationOnce(async () => main.ShowGame());
  await http.AccountUserLogin('wanderer', 'secret1');
  UserInfo.isNewReg = false;
  await main.onLoginOK();
  await enterGame(openMainPanel);
});

test('a returning player chooses the server, cannot enter a closed one, and each step is counted', async () => {
  const counted = vi.spyOn(http, 'requestJson');
  await http.AccountUserLogin('wanderer', 'secret1');
  Object.assign(UserInfo, { isNewReg: false, UserArgeement: true });
  storage.setItem('HAS_SHOW_AGREEMENT', '1');
  const world = server.worlds.get(1)!;
  // The world is closed on the server and marked in the client's data. Later only the server's
  // side is opened again, so the second tap has to learn the new state from the server.
  world.closed = true;
  Object.assign(UserInfo.ServerInfo!, { state: 4 });
  await main.onLoginOK();
  await opens('LoginUI');
  frame.advance(1000);
  tap(window<login.LoginUI>('LoginUI').startBtn);
  expect(await told()).toBe('服务器维护中，请稍后重试');
  world.closed = false;
  // Drops the steps counted in the refused attempt, so that the list below holds those of the
  // second one.
  counted.mockClear();
  tap(window<login.LoginUI>('LoginUI').startBtn);
  // Keeps the `value` of requests named 'record' and drops the others, because flatMap removes the
  // empty arrays. The order of the calls remains, so a missing, repeated or swapped step fails the
  // comparison.
  const steps = () =>
    counted.mock.calls.flatMap(([name, fields]) => (name === 'record' && 'value' in fields ? [fields.value] : []));
  await vi.waitFor(() => expect(steps()).toEqual([3, 4, 5, 6, 7]));
});

test('the player can start the game although the announcements do not load and an ad service fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.stubGlobal('adSdk', { info: () => expect.fail('no service') });
  AppInfo.params.notice.pop = true;
  await http.AccountUserLogin('wanderer', 'secret1');
  Object.assign(UserInfo, { isNewReg: false });
  const waiting: (() => void)[] = [];
  // From here on requests neither succeed nor fail until the test says so. The game must start
  // while they are still pending.
  HttpRequest.fetch = () => new Promise((_, reject) => waiting.push(() => reject(new Error('lost'))));
  await main.onLoginOK();
  await opens('LoginUI');
  UserInfo.UserArgeement = true;
  frame.advance(1000);
  tap(window<login.LoginUI>('LoginUI').startBtn);
  await opens('LoadingUI');
  // The failures arrive after the loading has begun, as with a slow network.
  for (const lose of waiting) lose();
  AppInfo.params.notice.pop = false;
  // restoreAllMocks does not undo stubGlobal, so the ad service would stay for the next tests.
  vi.unstubAllGlobals();
});

describe('a player from an advert or a feed card', () => {
  class SurviveBattleManager {
    static joinFeedGame = vi.fn();
    /**
     * Returns the class itself, so its static joinFeedGame is what callers of ins() reach.
     */
    static ins = () => SurviveBattleManager;
  }
  beforeEach(() => {
    registry.add({ SurviveBattleManager } as never);
    // The flag lives on the shared main object; left at true by one test, it would keep the next
    // from opening its launch view.
    Object.assign(main, { hasOpenedExtraLaunchView: false });
  });
  afterEach(() => {
    AppInfo.launchView = '';
    platform.launchOptions = undefined;
    Object.assign(system, { runtime: 'web' });
  });

  test('logs in and enters the game if he has ended its demo before', async () => {
    Object.assign(system, { runtime: 'wechat' });
    AppInfo.launchView = 'wxfeed_new';
    main.startFeedLogin();
    expect(views.isShow(login.LoginToken)).toBe(false);
    // Calls the function that was handed to joinFeedGame, as the demo does when there is nothing
    // left to play. Until then the account screen must not be open.
    SurviveBattleManager.joinFeedGame.mock.lastCall![0]();
    await logIn();
    await opens('LoadingUI');
  });

  test('enters the game if the card is unknown', async () => {
    AppInfo.launchView = 'ttfeed_new';
    platform.launchOptions = { query: { feed_game_content_id: 'old' } };
    await logIn();
    await opens('LoadingUI');
  });
});

describe('the agreement', () => {
  // Read while the tests are collected. It stays the object in use because only the last test of
  // the file assigns a new one to AppInfo.params.
  const { params } = AppInfo;
  test.each<[what: string, stored: string | null, version: number, now: number, timing: number, asked: boolean]>([
    ['is shown at the start', null, 0, 0, 1, true],
    ['is not shown again after it was accepted', '1', 0, 0, 1, false],
    ['is shown again after it was refused', '0', 0, 0, 1, true],
    ['is shown again when there is a new version', '1', 3, 4, 1, true],
    ['is not shown at a time that the operator has not selected', null, 0, 0, 2, false],
    ['is always shown before the player enters the game', null, 0, 0, 3, true],
  ])('%s', async (_what, stored, version, now, timing, asked) => {
    // The operator's timing is 1 in all rows. So timing 1 asks, timing 2 does not, and timing 3
    // asks in spite of the setting, as the last step before the game.
    Object.assign(params, { userAgreementTiming: 1, userAgreementVersion: now });
    if (stored) storage.setItem('HAS_SHOW_AGREEMENT', stored);
    storage.setItem('AGREEMENT_KEY0', String(version));
    const accepted = vi.fn();
    // Awaited only after the tap, since it waits for the player. The box itself is open as soon as
    // the call returns, which the next line relies on.
    const answer = main.tryShowAgreementBox(timing, false, accepted);
    expect(views.isShow(login.AgreementBox)).toBe(asked);
    if (!asked) return;
    frame.advance(500);
    tap(window<login.AgreementBox>('AgreementBox').confirmBtn);
    await answer;
    expect(accepted).toHaveBeenCalledOnce();
    // Accepting stores the current version. In the row with 3 and 4 the stored '3' becomes '4', so
    // the same version is not asked about again.
    expect([UserInfo.UserArgeement, storage.getItem('AGREEMENT_KEY0')]).toEqual([true, String(now)]);
  });

  test('reloads the game when it is refused', () => {
    void main.tryShowAgreementBox(3);
    frame.advance(500);
    tap(window<login.AgreementBox>('AgreementBox').closeBtn);
    expect(platform.reload).toHaveBeenCalledOnce();
    // A refusal writes nothing, so the next start asks again.
    expect(storage.getItem('HAS_SHOW_AGREEMENT')).toBeNull();
  });
});

test('a login that the player cancels at the host is reported and repeated', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const ask = vi.spyOn(platform, 'login').mockRejectedValue(new Error('cancelled'));
  // Not awaited: the host refuses each time, so this login does not come to an end.
  void main.sdkAuth();
  expect(await told()).toBe('登录没有成功，请重试');
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2));
});

test('a new player is told that the servers are closed, and can try again', async () => {
  server.worlds.get(1)!.closed = true;
  await http.AccountUserLogin('wanderer', 'secret1');
  await main.onLoginOK();
  expect(await told()).toBe('服务器维护中，请稍后重试');
  await opens('LoginUI');
});

test('a player waiting for a full server keeps his place if the next one is closed', async () => {
  server.worlds.get(1)!.capacity = 0;
  await http.AccountUserLogin('wanderer', 'secret1');
  main.StartLoadGame(UserInfo.ServerInfo);
  await opens('LineUpWarn');
  server.openWorld().closed = true;
  frame.advance(10_000);
  // Makes sure that the client already knows the new world. Only then does it mean something that
  // the player has stayed in the first queue.
  await vi.waitFor(() => expect(UserInfo.NewServerInfo?.serverId).toBe(2));
  expect([window('LineUpWarn') !== undefined, UserInfo.ServerName]).toEqual([true, '云起一区']);
  server.worlds.get(2)!.closed = false;
  frame.advance(10_000);
  await vi.waitFor(() => expect(UserInfo.ServerName).toBe('云起二区'));
});

test('a double tap deletes only one saved account', async () => {
  main.m_accountInfoList.length = 0;
  // New entries go to the front, so inserting d, c, b, a gives the list a, b, c, d.
  for (const name of ['d', 'c', 'b', 'a']) main.insertOrUpdateAccountInfo(name, 'secret1');
  main.accountLogin();
  await opens('LoginToken');
  frame.advance(300);
  const { dropBtn, accountList } = window<login.LoginToken>('LoginToken');
  const names = () => main.m_accountInfoList.map(({ account }) => account);
  // Without pictures, these buttons have no size.
  const press = (button: Button) => tap(Object.assign(button, { width: 60, height: 60 }));
  // Looks up the first row at each press, because after a deletion another account stands there.
  const remove = () => press((accountList.getElementAt(0) as login.AccountListItem).delBtn);
  press(dropBtn);
  frame.advance(300);
  remove();
  frame.advance(100);
  remove();
  // The second press came only 100 ms after the first and is ignored; otherwise 'b' would be gone
  // too. After another 300 ms a press counts again.
  expect(names()).toEqual(['b', 'c', 'd']);
  frame.advance(300);
  remove();
  expect(names()).toHaveLength(2);
  main.m_accountInfoList.length = 0;
});

test('the message about a login by scanned code can be closed, and the announcements wait for that', async () => {
  onTestFinished(() => void Object.assign(AppInfo.params.notice, { pop: false }));
  AppInfo.params.notice.pop = true;
  await http.AccountUserLogin('wanderer', 'secret1');
  UserInfo.isNewReg = main.hasGetNoticeInfo = false;
  await main.onLoginOK();
  await opens('LoginUI');
  main.ShowScanLoginCodeUI();
  vi.spyOn(http, 'SDKAuth').mockResolvedValue({ iResult: 0 } as never);
  await window<login.ScanLoginView>('ScanLoginView').onScanLogin();
  await opens('StartMsgBox');
  await vi.waitFor(() => expect(main.hasGetNoticeInfo).toBe(true));
  // Lets callbacks of finished promises run. If the announcements did not wait for the message,
  // they would open now and cover its button.
  await new Promise((next) => setTimeout(next));
  frame.advance(1000);
  tap(window<login.StartMsgBox>('StartMsgBox').confirmBtn);
  frame.advance(500);
  expect(views.isShow(login.StartMsgBox)).toBe(false);
  await opens('NoticeMainWin');
});

test('during a collaboration, a player whose first start of the day fails can tap the start button', async () => {
  onTestFinished(() => {
    system.runtime = 'web';
    Object.assign(GameModules.Config, { ActivityBaseConfig: undefined });
  });
  // On this host the day's first game starts without a tap, so the first failure comes before the
  // player has done anything.
  system.runtime = 'alipay';
  Object.assign(GameModules.Config, { ActivityBaseConfig: { linkage: {} } });
  await http.AccountUserLogin('wanderer', 'secret1');
  Object.assign(UserInfo, { isNewReg: false, UserArgeement: true });
  storage.setItem('HAS_SHOW_AGREEMENT', '1');
  server.worlds.get(1)!.closed = true;
  Object.assign(UserInfo.ServerInfo!, { state: 4 });
  views.open(login.LoginAnimUINew);
  await main.onLoginOK();
  expect(await told()).toBe('服务器维护中，请稍后重试');
  // Time for the opening animation and anything else that might still hide the buttons. After that
  // both must be visible, or the player would be stuck.
  frame.advance(10_000);
  server.worlds.get(1)!.closed = false;
  const { startBtn, serverGroup } = window<login.LoginUI>('LoginUINew');
  expect([startBtn.visible, serverGroup.visible]).toEqual([true, true]);
  tap(startBtn);
  await opens('LoadingUI');
});

test('a refused server list shows its reason, and a page that failed to load can be requested again', async () => {
  await http.AccountUserLogin('wanderer', 'secret1');
  server.trouble = { serverPages: 'refused' };
  main.ShowServerUI();
  expect(await told()).toBe('服务器繁忙');
  views.close(registry.get('ServerUI') as WindowClass);
  frame.advance(1000);
  server.trouble = {};
  main.ShowServerUI();
  const list = window<login.ServerUI>('ServerUI');
  // The request is made again when the window opens a second time. A page remembered as requested
  // would leave the list empty; the one world gives length 1.
  await vi.waitFor(() => expect(list.serverListView.dataProvider?.length).toBe(1));
});

describe('a dialog that waits for an answer', () => {
  beforeEach(async () => {
    await http.AccountUserLogin('wanderer', 'secret1');
    Object.assign(UserInfo, { isNewReg: false });
  });

  test('pauses the automatic start, which never answers for the player', async () => {
    Object.assign(AppInfo.params, { userAgreementTiming: 2, loginCountdown: 1, checkBoxShow: 0 });
    await main.onLoginOK();
    await opens('AgreementBox');
    // Far longer than the countdown of 1, so a countdown that ran on behind the dialog would have
    // started the game by now.
    frame.advance(10_000);
    expect([UserInfo.UserArgeement, views.isShow(login.LoadingUI)]).toEqual([false, false]);
    tap(window<login.AgreementBox>('AgreementBox').confirmBtn);
    await vi.waitFor(() => expect(window<login.LoginUI>('LoginUI').countLabel.visible).toBe(true));
    // Nobody taps the start button here: the countdown, which resumes after the answer, has to
    // open the loading window.
    frame.advance(3100);
    await opens('LoadingUI');
    Object.assign(AppInfo.params, { userAgreementTiming: 1, loginCountdown: 0 });
  });

  test('is not answered by later messages', async () => {
    const asked = main.showMsgBox('make a new account?', true);
    // Asked while the first question is still open. It must wait its turn and neither replace the
    // question nor answer it.
    const next = main.showMsgBox('no connection');
    await opens('StartMsgBox');
    expect(window<login.StartMsgBox>('StartMsgBox').label.text).toBe('make a new account?');
    tap(window<login.StartMsgBox>('StartMsgBox').closeBtn);
    expect(await asked).toBe(false);
    // told() confirms the second message and returns its text. Had the answer to the first
    // question settled `next` as well, its value would win the race and the comparison would fail.
    await vi.waitFor(async () => expect(await Promise.race([told(), next])).toBe('no connection'));
  });
});

/** Buttons that the player can press, topmost window first. */
const WAYS_ON = {
  SessionNotice: 'sureBtn',
  StartMsgBox: 'confirmBtn',
  AgreementBox: 'confirmBtn',
  LoadingUI: 'updateBtn',
  LoginToken: 'loginBtn',
  LoginUI: 'startBtn',
} as const;

describe('after any error on the way into the game there is a button that leads on', () => {
  type Trouble = Server['trouble'];
  // Only these four are replaced. setImmediate stays real, because pass() needs it to let pending
  // work run.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'] }));
  afterEach(() => void vi.useRealTimers());

  /** Presses an available button. Returns false if there is none. */
  function press(): boolean {
    for (const [name, part] of Object.entries(WAYS_ON)) {
      if (!views.isShow(registry.get(name as 'LoginUI') as WindowClass)) continue;
      const button = window<Record<string, Button>>(name)[part];
      // A window on top whose button cannot be used ends the search. The windows below it are
      // covered, so the player could not press their buttons either.
      if (!button.visible || !button.enabled) return false;
      tap(button);
      return true;
    }
    return false;
  }
  // Moves the frame clock and the fake timers together in steps of 100 ms, so 1 second takes 10
  // steps. One large step would not let answers arrive in between and set new timers.
  const pass = async (seconds: number): Promise<void> => {
    for (let tenth = 0; tenth < seconds * 10; tenth++) {
      frame.advance(100, 100);
      await vi.advanceTimersByTimeAsync(100);
      // Let pending promises and I/O of the program run.
      await new Promise((next) => setImmediate(next));
    }
  };

  test.each<[trouble: Trouble, maintenance?: boolean]>([
    [{}],
    [{}, true],
    [{ login: 'silent' }],
    [{ login: 'refused' }],
    [{ checkAccount: 'silent' }],
    [{ checkAccount: 'refused' }],
    [{ checkAccount: 2 }],
    [{ all: 'silent' }],
    [{ all: 'refused' }],
  ])('%j, maintenance: %s', async (trouble, maintenance = false) => {
    server = startInProcess({ delay: 150 });
    // Created directly on the server, and its id is used at the end to recognize the player.
    const account = await server.accounts.create('wanderer', 'secret1');
    // Checking a password takes real time, which the fake timers do not include.
    vi.spyOn(server.accounts, 'check').mockResolvedValue(account);
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const reload = vi.mocked(platform.reload);
    // A reloaded page starts at the login.
    reload.mockImplementation(() => {
      SocketClient.ins().close();
      views.closeAll();
      GameServer.mOtherLogin = main.readyEnterGame = false;
      main.accountLogin();
    });
    server.trouble = trouble;
    for (const world of server.worlds.values()) world.closed = maintenance;
    // press() fills in no fields, so the name and the password have to come from the saved
    // accounts.
    main.insertOrUpdateAccountInfo('wanderer', 'secret1');
    main.accountLogin();
    let idle = 0;
    for (let second = 0; second < 90; second++) {
      await pass(1);
      // Counts the seconds in a row without a usable button; a press sets it back to 0. A pause of
      // 24 seconds passes, the 25th fails and names the windows that were open.
      idle = press() ? 0 : idle + 1;
      const open = Object.keys(WAYS_ON).filter((name) => window(name));
      expect(idle, `nothing to press in ${open.join(' and ') || 'an empty screen'}`).toBeLessThan(25);
    }
    // The trouble ends, but the game stays in whatever state the 90 seconds have left it. From
    // there it must reach the server within 60 seconds, by the same buttons.
    server.trouble = {};
    for (const world of server.worlds.values()) world.closed = false;
    const isIn = () => server.players.values().some(({ account: id }) => id === account.id);
    for (let second = 0; second < 60 && !isIn(); second++) {
      await pass(1);
      press();
    }
    expect(isIn()).toBe(true);
  });
});

test('the game starts although any run-time parameter is missing, empty or wrong', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // run() is called once for each wrong value below, so the parts that do not concern the
  // parameters are left out.
  vi.spyOn(GameModules, 'initServices').mockImplementation(() => {});
  vi.spyOn(main, 'loadMainResConfig').mockResolvedValue();
  vi.spyOn(frame, 'afterRender').mockImplementation(() => {});
  storage.setItem('HAS_SHOW_AGREEMENT', '1');
  const standard = structuredClone(defaultParams) as Record<string, object | string | number | undefined>;
  // Builds the wrong values as raw texts. A simple parameter gets an empty and a meaningless one.
  // For an object there are also JSON of the wrong kind, an object without members, and one whose
  // members are all 5, such as { pop: 5, … } for the notice.
  const texts = (name: string): (string | undefined)[] => {
    const value = standard[name];
    if (typeof value !== 'object') return ['', 'x'];
    const members = Object.fromEntries(Object.keys(value).map((member) => [member, 5]));
    return ['', '5', '[null,5]', '{}', JSON.stringify(members)];
  };
  const params = vi.spyOn(http, 'ReqParams');
  // Failures are collected instead of thrown, so one run names all the parameters that cause
  // trouble.
  const failed: string[] = [];
  for (const name of Object.keys(standard))
    for (const text of texts(name)) {
      // A fresh copy for each value; otherwise a wrong value from one round would stay and be
      // blamed on the next parameter.
      AppInfo.params = structuredClone(defaultParams);
      // Only one parameter is sent, so each round also covers the case that all the others are
      // missing.
      params.mockResolvedValue({ ret: 0, param: { [name]: text } } as never);
      try {
        await main.run();
        main.genShareInfo();
        if (!views.isShow(login.LoginToken)) failed.push(`${name} = ${text}: no login`);
      } catch (error) {
        failed.push(`${name} = ${text}: ${error}`);
      }
      // A login screen left open would make the next round pass even if it opened none.
      views.closeAll();
    }
  expect(failed).toEqual([]);
});
