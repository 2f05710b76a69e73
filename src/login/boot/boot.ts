/*
 * Runs the start as one sequence: parameters, resource lists, patch, tables and texts, then the
 * agreement and the first window. Each awaited step provides data for later ones, so their order
 * matters. The features load in the background from the middle of the sequence, and their promise
 * is kept in `main.features` for whoever needs them. An app that is too old, or a game that has
 * not opened yet, ends the sequence early with a message.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GlobalConfig } from '../../core/config/GlobalConfig';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { SoundManager } from '../../core/sound/SoundManager';
import { say } from '../../core/text/say';
import { LayerManager } from '../../core/view/LayerManager';
import { APP_PAUSE, APP_RESUME, APP_SLEPT, app, resources, TouchEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { optionalAnswer } from '../../launcher/host/optionalAnswer';
import { platform } from '../../launcher/host/platform';
import { externalInterface, RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { feedSceneReady } from '../../launcher/host/tt';
import { correctClock } from '../../net/clock/afterSleep';
import { HttpLogic } from '../../net/http/HttpLogic';
import { openWindow } from '../../ui/windows';
import { watchForNewRelease } from '../entering/newRelease';
import { festive } from '../festive';
import type { MainEx } from '../MainEx';
import { deviceStep } from '../steps';
import { featuresStarted, loadFeatures } from './features';
import { loadLanguage } from './language';
import { runPatch } from './patch';

/** Longest wait in ms for the invitation that opened the game. */
const INVITER_WAIT = 3000;

/** Runs the start, from the loaded script to the first screen for the player. */
export async function boot(main: MainEx): Promise<void> {
  platform.ssSetSuperProperties('super_properties', () => ({ channel_id: String(AppInfo.AgentID) }));
  if (main.isWxFeedLogin()) reportFeedLaunch();
  deviceStep(1);
  // The checks below read these parameters, for example the minimum version, the opening date and
  // the agreement settings.
  await main.reqParams(true);
  // `tooEarly` compares the opening date with this moment, so the time spent on the downloads
  // below does not count.
  const started = Date.now();
  deviceStep(2);
  await main.loadMainResConfig();
  deviceStep(3);
  await runPatch();
  if (platform.loadSubPackage) await main.loadSubpackageList(subPackages(main));
  await Promise.all([GlobalConfig.loadStartTables(), loadLanguage()]);
  await optionalAnswer(learnInviter, INVITER_WAIT);
  platform.onShareAppMessage(main.genShareInfo);
  platform.onShareTimeLine(main.genShareInfo);
  await main.readAccountInfoList();
  GameModules.initServices();
  LayerManager.Init();
  main.m_UIGroup?.HideLoadingImg();
  // The player then gets only the message, whose callback reloads the game. Neither the features
  // nor the login are started.
  if (tooOld(main) || tooEarly(main, started)) return;
  // Not awaited, so the features load while the player reads the agreement or logs in.
  // `featuresStarted` waits for this field, so it must be set before that call.
  main.features = loadFeatures(main);
  // `featuresStarted` shows the error when the player needs the features.
  main.features.catch(() => {});
  // If the player refuses, this promise never settles, and the start stays here until the game
  // reloads.
  await agreementAtStart(main);
  // These show figures and games at once.
  if (festive() || main.isWxFeedLogin()) await featuresStarted();
  // The music for collaborations must be loaded before it is played.
  if (festive()) await main.PreLoadLoadingSound();
  // The festive window is looked up only after `featuresStarted` has returned above. The normal
  // one can open while the features are still loading.
  openWindow(registry.find(festive() ? 'LoginAnimUINew' : 'LoginAnimUI') as never);
  if (main.isWxFeedLogin()) main.startFeedLogin();
  else main._LoginLaunch();
  listenToApp(main);
  watchForNewRelease();
  externalInterface.addCallback('ttactive', (text) => HttpLogic.getInst().SendToutiaoActivate(JSON.parse(text)));
  main.initSoundSetting();
  main.m_UIGroup?.loginBtn.addClickEvent(() => void main.sdkAuth());
}

/**
 * Sends the first record at once and the second after 30 seconds. Nothing cancels the timer.
 */
function reportFeedLaunch(): void {
  HttpLogic.getInst().MacRecordLog(4, 16);
  setTimeout(() => HttpLogic.getInst().MacRecordLog(4, 18), 30_000);
}

/** The tables included in the app are only used if they are up to date. */
function subPackages(main: MainEx): string[] {
  const packages = ['cfg'];
  const files = ['config_bin', 'config_lang_bin'].map((name) => resources.entry(name));
  // Only an exact false counts as newer. If one table is newer, 'excel' is left out and marked as
  // failed. If both are shipped, the result is 'cfg' and 'excel'. If an entry is missing or its
  // state is unknown, 'excel' is left out without the mark.
  const [newer] = files.filter((file) => file && main.isShipped(file.url) === false);
  if (newer) {
    console.log(`${newer.name} 更新，忽略excel分包, cfgPaths: ${newer.url}`);
    AppInfo.failedSubPackges.excel = true;
  } else if (files.every((file) => file && main.isShipped(file.url))) packages.push('excel');
  return packages;
}

async function learnInviter(): Promise<void> {
  const from = await platform.getShareFromInfo();
  console.log('shareFromInfo', from);
  if (!from) return;
  const { InviteUserID, InviteServerID, InviteAgentID, InviteTitleID, InviteImgID, exGameAds } = from;
  // Members that the link lacks are written as undefined here, whereas `AdsID` below keeps its old
  // value.
  Object.assign(UserInfo, { InviteUserID, InviteServerID, InviteAgentID, InviteTitleID, InviteImgID });
  // Not every shared link names an advert.
  AppInfo.AdsID = exGameAds ?? AppInfo.AdsID;
}

function tooOld(main: MainEx): boolean {
  // An unknown native version counts as 0, so it is too old as soon as the minimum is above 0.
  // Outside the native runtime the check does not apply.
  if (!RuntimeUtil.isRuntime || (AppInfo.nativeVersion ?? 0) >= AppInfo.params.minNativeVersion) return false;
  void main.showMsgBox(say('版本号太低，请到应用商城下载/更新最新版本。'), false, undefined, () => platform.reload());
  return true;
}

function tooEarly(main: MainEx, now: number): boolean {
  const open = new Date(AppInfo.params.gameOpenDate);
  if (now >= open.getTime()) return false;
  // `getMonth` counts from 0, so January needs the added 1. The day and the hour are in the time
  // zone of the device.
  const day = say('{0}年{1}月{2}日', open.getFullYear(), open.getMonth() + 1, open.getDate());
  const text = say('将于{0}\n{1}:{2}准时开服，敬请期待！', day, open.getHours(), open.getMinutes());
  void main.showMsgBox(text, false, undefined, () => platform.reload());
  return true;
}

/**
 * Chooses when the dialog may appear. A feed login skips it here. For 'ttfeed_new', the parameter
 * decides: 0 reports the scene as ready and asks at once, 1 waits for the first tap, and other
 * values do not ask at this point.
 */
async function agreementAtStart(main: MainEx): Promise<void> {
  if (main.isWxFeedLogin()) return;
  const { ttFeedNewAgreement } = AppInfo.params;
  if (AppInfo.launchView !== 'ttfeed_new') return main.tryShowAgreementBox(1);
  if (ttFeedNewAgreement === 0) {
    feedSceneReady();
    return main.tryShowAgreementBox(1);
  }
  if (ttFeedNewAgreement !== 1) return undefined;
  // This is kept in memory only. On the first tap, `tryShowAgreementBox` replaces it with the
  // stored answer and asks if necessary.
  UserInfo.UserArgeement = true;
  main.stage!.once(TouchEvent.TAP, () => void main.tryShowAgreementBox(1));
  return undefined;
}

function listenToApp(main: MainEx): void {
  const changed = (paused: boolean): void => {
    main.mIsPauseApp = paused;
    SoundManager.ins().UpdateBgOn();
    MessageCenter.ins().dispatchImmediate(paused ? 'APPLICATION_ON_PAUSE' : 'APPLICATION_ON_RESUME');
    if (paused) return;
    // The app can resume while the features are still loading, so these modules may be missing.
    GameModules.RecordModel?.Resume();
    dispatch(MessageDef.ENGINE_GAME_RESUME);
  };
  app.addEventListener(APP_PAUSE, () => changed(true));
  app.addEventListener(APP_RESUME, () => changed(false));
  app.addEventListener(APP_SLEPT, () => void correctClock());
}
