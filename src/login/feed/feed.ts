import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import type { WindowClass } from '../../core/view/BaseEuiView';
import { ViewManager } from '../../core/view/ViewManager';
import { Event, system, TouchEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { feedSceneReady } from '../../launcher/host/tt';
import { masked } from '../../launcher/secrets';
import { settings } from '../../launcher/settings';
import { HttpLogic } from '../../net/http/HttpLogic';
import { openWindow } from '../../ui/windows';
import { enterServer } from '../entering/login';
import { MainEx } from '../MainEx';
import { TTFeedTip } from './TTFeedTip';

const READY = 3000;
const FEED_NEW = 2099;

/** Feed card → number for reports, window to open if there is one, and message for the player. */
const cards = (): Record<string, readonly [report: number, window: string, tip: string]> => ({
  ttfeed_land_get: [2001, 'LandMainPanel', say('灵植已成熟，快来收获吧~')],
  ttfeed_land_energy: [2002, 'LandMainPanel', say('包子蒸好喽，赶紧回来收取吧')],
  ttfeed_pet_egg: [2003, 'PetMainView', say('蛋来！快来孵化新灵兽吧~')],
  ttfeed_fish_energy: [2004, '', say('鸡腿恢复啦，就等你钓鱼了')],
  ttfeed_mine_energy: [2005, '', say('破云符已恢复，快来探索神庭')],
  ttfeed_land_stolen: [2006, 'LandMainPanel', say('你的菜被偷啦，快来赶跑田鼠')],
  ttfeed_box_levelUp: [2007, 'BoxLevelUpView', say('掉落等级已提升，快来打怪吧')],
  ttfeed_box_arena: [2008, 'ArenaRankView', say('你被人挑战啦，快来一决高下')],
});

const report = (type: number, value: number): void => HttpLogic.getInst().UserRecordLog(type, value, true);

/** Opens the window that the feed card has advertised. Happens once per page. */
export function openExtraLaunchView(): void {
  const main = MainEx.Instance;
  const { launchView } = AppInfo;
  if (main.hasOpenedExtraLaunchView || !launchView) return;
  main.hasOpenedExtraLaunchView = true;
  const card = cards()[launchView];
  if (card) openCard(...card);
  else if (launchView === 'ttfeed_new') openNewCard();
}

function openCard(type: number, window: string, text: string): void {
  const { ViewManager: views } = GameModules;
  report(type, 1);
  const target = window && (registry.get(window) as WindowClass | undefined);
  if (target && ViewManager.viewOpenCheck(target, [false])) openWindow(target);
  const tip = views.open(TTFeedTip, text);
  tip?.once(Event.REMOVED_FROM_STAGE, () => {
    report(type, 2);
    if (views.isShow(TTFeedTip)) views.close(TTFeedTip);
  });
  setTimeout(feedSceneReady, READY);
}

/** Opens a card that can be played before a server is selected. Players who come from an unknown card enter the game. */
function openNewCard(): void {
  const { launchOptions } = platform;
  console.log('launchOptions', masked(launchOptions));
  const content = launchOptions?.query?.feed_game_content_id;
  const { ascension, survivor } = settings.feedContents;
  if (!content || ![ascension, survivor].includes(content)) {
    if (!MainEx.Instance.readyEnterGame) enterGame();
    return;
  }
  report(FEED_NEW, 1);
  MainEx.Instance.once(TouchEvent.TAP, () => report(FEED_NEW, 2));
  const ready = new Promise((done) => setTimeout(done, READY));
  if (content === ascension) void playAscension(ready);
  else {
    void ready.then(feedSceneReady);
    playSurvivor(enterGame);
  }
}

async function playAscension(ready: Promise<unknown>): Promise<void> {
  const Demo = registry.get('TTFeedNewFakeView') as WindowClass | undefined;
  const demo = Demo && (GameModules.ViewManager.open(Demo) as unknown as Demo | null);
  await Promise.all([demo?.loadRes(), ready]);
  feedSceneReady();
  if (demo) demo.startPreparing(enterGame);
  else enterGame();
}

const enterGame = (): void => enterServer(UserInfo.ServerInfo);

interface Demo {
  loadRes(): Promise<void>;
  startPreparing(enterGame: () => void): void;
}

// ---- game played inside an advert

export const isWxFeedLogin = (): boolean => system.runtime === 'wechat' && AppInfo.launchView === 'wxfeed_new';

export function checkIsWxFeedEarlyMaskBreak(): boolean {
  if (system.runtime !== 'wechat') return false;
  const status = platform.getDirectAdStatusSync?.();
  console.log('checkIsWxFeedEarlyMaskBreak', status);
  return !!status && !status.isInMask && !!status.isInDirectGameAd;
}

/** Players who have left the advert frame log in immediately; others can play first. */
export function startFeedLogin(): void {
  const main = MainEx.Instance;
  if (main.checkIsWxFeedEarlyMaskBreak()) {
    main.feedEarlyBreakFun = () => main.openWxFeedGame();
    main._LoginLaunch();
    return;
  }
  main.feedDelayFun = () => main._LoginLaunch();
  main.feedExitFun = () => void main.onLoginOK();
  main.openWxFeedGame();
}

/** Plays a game before the player enters, and calls `end` after it. */
function playSurvivor(end: () => void): void {
  const game = registry.get('SurviveBattleManager');
  if (game) game.ins().joinFeedGame(end, true);
  else end();
}

export const openWxFeedGame = (): void => playSurvivor(() => MainEx.Instance.exitFeedGame());

/** Runs a stored function once and removes it. */
function takeStep(name: 'feedDelayFun' | 'feedExitFun'): void {
  const main = MainEx.Instance;
  const step = main[name];
  main[name] = null;
  step?.();
}

/** The game in the advert is over. The login may still be running or not have begun. It then leads into the game itself. */
export function exitFeedGame(): void {
  if (UserInfo.UserID) {
    takeStep('feedExitFun');
    return;
  }
  MainEx.Instance.feedExitFun = null;
  takeStep('feedDelayFun');
}

export const feedTimeUpEndSelectContinue = (): void => takeStep('feedDelayFun');

export function feedMaskBreak(): void {
  console.log(' 微小直玩戳破');
  if (MainEx.Instance.feedDelayFun) console.log('已经走到了直玩场景，戳破直接走登录流程');
  takeStep('feedDelayFun');
}

export function feedEndByAbnormal(): void {
  const main = MainEx.Instance;
  if (main.readyEnterGame) return;
  main.feedEarlyBreakFun = main.feedDelayFun = main.feedExitFun = null;
  main._LoginLaunch();
}
