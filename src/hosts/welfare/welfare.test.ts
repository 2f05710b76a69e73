/*
 * Plays the host rewards against a running game, from the way the player came in to the items
 * received. comeIn imitates a launch by changing the runtime, the scene and the platform's
 * abilities and then resuming the game; the tests tap real windows and compare item counts. One
 * game session serves the whole file, so counts, level and clock carry over from test to test and
 * the order matters. Tests therefore compare differences or take rewards back with gm commands.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import type { WindowClass } from '../../core/view/BaseEuiView';
import { PopPanelMgr } from '../../core/view/PopPanelMgr';
import { type RuntimeKind, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { HttpLogic } from '../../net/http/HttpLogic';
import { tap } from '../../ui/testStage';
import { SignInDayState } from './calendars';
import { LuckyDogPanel } from './LuckyDogPanel';
import type { GuideTTSignInCell } from './SignInCell';

/**
 * In seconds; the server's clock is advanced in milliseconds.
 */
const DAY = 86_400;
/**
 * Item ids under which the server counts rewards and visits. A count of 1 for DESKTOP or SIDE
 * means that the reward was given.
 */
const [DESKTOP, SIDE, CLAIMED, SIGNED] = [-3, -15, -12, -14];

let playing: Playing;
let scene: unknown;
/**
 * Names of the platform members that comeIn has set, so that afterEach can remove them again.
 */
const abilities = new Set<string>();
const model = () => GameModules.FuliModel;
const count = (item: number) => GameModules.ItemModel.GetItemCount(item);
/**
 * Asks the window class whether it may open, without opening it.
 */
const opens = (name: string) => (registry.get(name) as unknown as WindowClass).openCheck();

/** Starts the game again on a host through one of its entrances. */
async function comeIn(runtime: RuntimeKind, code: unknown, more: Record<string, unknown> = {}): Promise<void> {
  system.runtime = runtime;
  scene = code;
  for (const name of Object.keys(more)) abilities.add(name);
  Object.assign(platform, more);
  // Scene and abilities must be in place before this message, because the game looks at its
  // entrance when it resumes. The short wait lets the asynchronous scene request finish.
  MessageCenter.ins().dispatch(MessageDef.ENGINE_GAME_RESUME);
  await playing.pass(0.3);
}

beforeAll(async () => {
  playing = await startPlaying();
});
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // Returns the variable's value at the time of the call, so each comeIn can change the scene
  // without a new mock.
  vi.spyOn(platform, 'getLaunchScene').mockImplementation(async () => scene as never);
});
afterEach(() => {
  system.runtime = 'web';
  // The cast only satisfies the type checker, which allows deleting optional members; the name can
  // be that of any ability.
  for (const name of abilities) delete platform[name as 'share'];
  abilities.clear();
  vi.restoreAllMocks();
});

// The last column lists desktop, own list and side bar. Codes come as numbers and texts because
// hosts differ: 1023 and '1104' are both compared as text, and '021020' counts as desktop on
// Douyin through its ending '020'. Alipay can match two entrances at once, and the web has none,
// even with a code that is valid elsewhere.
test.each([
  ['wechat', 1023, {}, [true, false, false]],
  ['wechat', '1104', {}, [false, true, false]],
  ['douyin', '021020', {}, [true, false, false]],
  ['douyin', undefined, { launch_from: 'homepage', location: 'sidebar_card' }, [false, false, true]],
  ['alipay', undefined, { scene: 1023, query: { sourceChannel: 'gamecenter' } }, [true, false, true]],
  ['meituan', 'x_syxlel', {}, [false, false, true]],
  ['jd', undefined, { scene: 'a7bd' }, [true, false, false]],
  ['web', 1023, { scene: '1023' }, [false, false, false]],
] as const)('on %s with %s and %j', async (runtime, code, launchOptions, ways) => {
  await comeIn(runtime, code, { launchOptions });
  expect([model().isDesktopJoin(), model().isMyAppJoin(), model().isTTSideJoin()]).toEqual(ways);
});

test('starts from the side bar count once per day, and each day has a reward', async () => {
  await comeIn('douyin', undefined, { launchOptions: { launch_from: 'homepage', location: 'sidebar_card' } });
  const visit = async () => {
    // Two resumes on one day must raise the count by 1 only.
    for (const _ of [1, 2]) MessageCenter.ins().dispatch(MessageDef.ENGINE_GAME_RESUME);
    await playing.pass(0.5);
    return [count(SIGNED), model().canRecieveTTSignInReward()];
  };
  expect(await visit()).toEqual([1, true]);
  // Both requests mean day 1. When the second gets its turn, day 1 is already claimed, so the
  // count stays at 1.
  for (const _ of [1, 2]) model().requestTTSignInReward();
  await playing.pass(0.5);
  expect([count(CLAIMED), model().canRecieveTTSignInReward()]).toEqual([1, false]);
  // A new server day makes the next visit countable, and the signed count goes from 1 to 2.
  playing.server.advance(DAY * 1000);
  await playing.pass(2);
  expect(await visit()).toEqual([2, true]);
});

test("claiming a day after a start from the side bar also gives the host's coupon", async () => {
  AppInfo.params.ttActivityId = 'spring';
  const receiveCoupon = vi.fn(({ success }) => success({ couponInfo: { couponId: 'c1' } }));
  vi.stubGlobal('tt', { receiveCoupon });
  const consume = vi.spyOn(HttpLogic.getInst(), 'ttConsumeCoupon').mockResolvedValue(undefined as never);
  await comeIn('douyin', undefined, { launchOptions: { launch_from: 'homepage', location: 'sidebar_card' } });
  // The previous test left 2 days signed and 1 claimed. Two more make 4 signed, so days 2, 3 and 4
  // are ready: the three cells expected below.
  await playing.gm(`give ${SIGNED} 2`);
  const panel = GameModules.ViewManager.open(registry.get('GuideTTSignInPanel')!)!;
  await playing.pass(0.5);
  const cells = panel.cellList.children as GuideTTSignInCell[];
  const ready = cells.filter(({ data }) => data.state === SignInDayState.Recieve);
  expect(ready.length).toBe(3);
  // A double tap, and a quick tap on the next day, while another request is refused.
  const { pending } = GameModules.RepeatRpcBlockModel;
  // An unrelated pending request holds the claims back, so all three taps are waiting before the
  // first one is sent.
  pending.add('other');
  for (const { recieveBtn } of [ready[0], ready[0], ready[1]]) {
    tap(recieveBtn);
    await playing.pass(0.1, 20);
  }
  pending.drop('other');
  await playing.pass(2);
  // Day 2, day 2 again and day 3 were tapped. The repeated tap is dropped, so the claimed count
  // goes from 1 to 3 and the host is asked for two coupons, not three.
  expect(count(CLAIMED)).toBe(3);
  expect(receiveCoupon.mock.calls).toMatchObject([[{ activityId: 'spring' }], [{ activityId: 'spring' }]]);
  expect(consume.mock.calls).toEqual([['c1'], ['c1']]);
  GameModules.ViewManager.closeAll();
  // Returns the counts to 2 signed and 1 claimed, as they were before this test.
  await playing.gm(`give ${SIGNED} -2`);
  await playing.gm(`give ${CLAIMED} -2`);
  vi.unstubAllGlobals();
});

test('the side bar reward is given once, and only after a start from there', async () => {
  const open = async () => {
    const window = GameModules.ViewManager.open(registry.get('GuideTTSideWin')!);
    window?.getBtn.dispatchEventWith('touchTap');
    await playing.pass(1);
  };
  const jade = count(Item.Jade);
  const navigateToScene = vi.fn();
  vi.stubGlobal('tt', { navigateToScene });
  await comeIn('douyin', undefined, { supportTTSide: true, launchOptions: {} });
  await open();
  // Without a start from the side bar, the button leads the player there and claims nothing.
  expect([navigateToScene.mock.calls.length, count(SIDE)]).toEqual([1, 0]);
  await comeIn('douyin', undefined, { launchOptions: { launch_from: 'homepage', location: 'sidebar_card' } });
  await open();
  // After a start from the side bar the same button claims: 60 jade, once, and the window is no
  // longer available.
  expect([count(SIDE), count(Item.Jade) - jade, opens('GuideTTSideWin')]).toEqual([1, 60, false]);
  vi.unstubAllGlobals();
});

test('the host is asked once whether the game has a desktop shortcut, and an old one is rewarded without a window', async () => {
  const ask = vi.spyOn(HttpLogic.getInst(), 'requestThirdApi').mockResolvedValue({ result: -1 });
  // Null means that the state is unknown, so the host's server has to be asked.
  UserInfo.zfbShortcut = null;
  // The host can switch the offer off. Its options are strings.
  const launchOptions = { query: { gameCenterBackflow: '0' } };
  await comeIn('alipay', undefined, { canAddGameCenterToMyApps: true, launchOptions });
  await playing.pass(1.5);
  expect(ask.mock.calls.length).toBe(0);
  // Without gameCenterBackflow the offer counts as on. The second start must not ask again, since
  // the answer is known by then.
  for (const _ of [1, 2]) await comeIn('alipay', undefined, { launchOptions: { query: {} } });
  await playing.pass(1.5);
  // The answer -1 stands for a shortcut that existed before the offer. Its reward arrives without
  // a tap, and that also makes the window unavailable.
  expect([ask.mock.calls.length, UserInfo.zfbShortcut, count(DESKTOP)]).toEqual([1, -1, 1]);
  expect(opens('GuideDesktopWin')).toBe(false);
});

test('an unclaimed desktop shortcut is rewarded at the next login, and a failed question about it is repeated', async () => {
  const relogin = async (state: number | null) => {
    // Takes the reward back, so that the next login finds a shortcut whose reward is still due.
    await playing.gm(`give ${DESKTOP} -1`);
    model().OnSocketClose();
    UserInfo.zfbShortcut = state;
    await comeIn('alipay', undefined, { canAddGameCenterToMyApps: true, launchOptions: { query: {} } });
    MessageCenter.ins().dispatch(MessageDef.BAG_UPDATE);
    await playing.pass(2);
  };
  await relogin(1);
  expect(count(DESKTOP)).toBe(1);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The first answer is empty and counts as a failure; later ones report an old shortcut.
  const ask = vi.spyOn(HttpLogic.getInst(), 'requestThirdApi').mockResolvedValueOnce(undefined as never);
  ask.mockResolvedValue({ result: -1 });
  await relogin(null);
  expect([ask.mock.calls.length, count(DESKTOP)]).toEqual([1, 0]);
  // Long enough for the question to be repeated: the second answer, -1, then brings the reward.
  await playing.pass(65);
  expect([ask.mock.calls.length, count(DESKTOP)]).toEqual([2, 1]);
});

test('the game can be added to the desktop even if the host does not know whether it is there', async () => {
  await playing.gm(`give ${DESKTOP} -1`);
  const installShortcut = vi.fn(async () => true);
  await comeIn('quick', undefined, {
    // The rejected question must not keep the button from offering the shortcut.
    hasShortcutInstalled: () => Promise.reject(new Error('permission')),
    installShortcut,
  });
  const window = GameModules.ViewManager.open(registry.get('GuideDesktopWin')!)!;
  await playing.pass(0.3);
  expect(window.getBtn.label).toBe('去试试');
  tap(window.getBtn);
  await playing.pass(1);
  expect([installShortcut.mock.calls.length, count(DESKTOP)]).toEqual([1, 1]);
});

test.each(['quick', 'jd', 'alipay'] as const)(
  'on %s, a slow host is asked once for a desktop shortcut',
  async (runtime) => {
    await playing.gm(`give ${DESKTOP} -1`);
    await playing.gm('level 10');
    GameModules.ViewManager.clear();
    // The host answers only after 4 seconds, while the taps below are 0.6 seconds apart, so the
    // second tap falls into the wait for the first.
    const installShortcut = vi.fn(() => new Promise((done) => setTimeout(done, 4000, true)));
    const guideAddShortcut = vi.fn((done: () => void) => void setTimeout(done, 4000));
    const launchOptions = { query: {} };
    await comeIn(runtime, undefined, {
      canAddGameCenterToMyApps: true,
      launchOptions,
      installShortcut,
      guideAddShortcut,
    });
    // Set after the start, so that on Alipay the shortcut counts as known to be missing.
    UserInfo.zfbShortcut = 0;
    const claim = vi.spyOn(GameModules.PlayerInfoModel, 'sendItemReward');
    const window = GameModules.ViewManager.open(registry.get('GuideDesktopWin')!)!;
    await playing.pass(0.5);
    for (const _ of [1, 2]) {
      tap(window.getBtn);
      await playing.pass(0.6);
    }
    await playing.pass(8);
    // Hosts use one or the other function, so the calls are added up. Together they must make one
    // question, followed by one claim.
    expect(installShortcut.mock.calls.length + guideAddShortcut.mock.calls.length).toBe(1);
    expect([claim.mock.calls, count(DESKTOP)]).toEqual([[[DESKTOP]], 1]);
    GameModules.ViewManager.closeAll();
  },
);

test('the lucky dog appears once, for new players abroad', async () => {
  const LUCKY = -22;
  GameModules.ViewManager.closeAll();
  PopPanelMgr.ins().isBusy = () => false;
  // A claim sent too early: the server must refuse it, so the count is still 0 below.
  GameModules.PlayerInfoModel.sendItemReward(LUCKY);
  await playing.gm('level 10');
  await playing.pass(1);
  expect([opens('LuckyDogPanel'), count(LUCKY)]).toEqual([false, 0]);
  await playing.gm('level 11');
  await playing.pass(1);
  expect(opens('LuckyDogPanel'), 'not available in mainland China').toBe(false);

  AppInfo.inChina = false;
  // Goes back below the limit of 11, so that reaching it again is a new level-up, this time
  // outside China.
  await playing.gm('level 10');
  await playing.pass(1);
  // Announcements of earlier levels would open first.
  GameModules.ViewManager.clear();
  await playing.gm('level 11');
  await playing.pass(0.5);
  // No test code opens the window; the level-up has to do it.
  const panel = GameModules.ViewManager.getView(LuckyDogPanel)!;
  const jade = count(Item.Jade);
  // The second tap must not bring a second gift: 200 jade and a count of 1.
  for (let i = 0; i < 2; i++) tap(panel.getBtn);
  await playing.pass(1);
  expect([count(Item.Jade) - jade, count(LUCKY), opens('LuckyDogPanel')]).toEqual([200, 1, false]);
  // afterEach does not reset this field.
  AppInfo.inChina = true;
});
