import type { Component } from '../engine';
import { Main } from '../launcher/start/Main';
import { SocketClient } from '../net/socket/SocketClient';
import {
  type AccountInfoData,
  insertOrUpdateAccountInfo,
  readAccountInfoList,
  saveAccountInfoList,
} from './accounts/list';
import * as agreement from './agreement/agreement';
import { boot } from './boot/boot';
import { fillCkvParams, reqNoticeInfo, reqParams } from './boot/params';
import * as sounds from './boot/sounds';
import { minifyCache } from './boot/staleFiles';
import * as connect from './entering/connect';
import * as enter from './entering/enter';
import * as login from './entering/login';
import * as feed from './feed/feed';
import { genShareInfo } from './feed/shareCard';
import * as open from './screens/open';

/** The members of the launcher's `Main`. */
export interface MainEx extends Pick<Main, keyof Main> {}
/**
 * The game's part of the root object: everything from the first request to the main screen. Its members are added to the launcher's `Main`,
 * so that both can be used through one object.
 */
export class MainEx {
  m_accountInfoList: AccountInfoData[] = [];
  /** True after the server has accepted the player. From then on, a lost connection is restored automatically. */
  readyEnterGame = false;
  mIsPauseApp = false;
  maskImg: Component | null = null;
  /** True until the player has entered the game for the first time. */
  m_HasLoading = true;
  hasOpenedExtraLaunchView = false;
  m_ConCallback: (() => void) | null = null;
  hasGetNoticeInfo = false;
  feedEarlyBreakFun: (() => void) | null = null;
  feedDelayFun: (() => void) | null = null;
  feedExitFun: (() => void) | null = null;
  /** Login data from the launch options. */
  specific_login: login.SpecificLogin | undefined = undefined;
  /** Resolves when all features have started. They are loaded while the player reads and types. */
  features: Promise<void> = Promise.resolve();

  constructor(readonly loadFeatureScript: () => Promise<void>) {}

  static get Instance(): MainEx {
    return Main.Instance as unknown as MainEx;
  }

  // ---- start

  run = (): Promise<void> => boot(MainEx.Instance);
  reqParams = reqParams;
  reqNoticeInfo = reqNoticeInfo;
  fillCkvParams = fillCkvParams;
  minifyCache = minifyCache;
  PreLoadSound = sounds.PreLoadSound;
  PreLoadLoadingSound = sounds.PreLoadLoadingSound;
  LoadSound = sounds.LoadSound;
  initSoundSetting = sounds.initSoundSetting;

  // ---- login

  _LoginLaunch = login._LoginLaunch;
  sdkAuth = login.sdkAuth;
  onLoginOK = login.onLoginOK;
  accountLogin = login.accountLogin;
  _loginRegist = login._loginRegist;
  readAccountInfoList = readAccountInfoList;
  saveAccountInfoList = saveAccountInfoList;
  insertOrUpdateAccountInfo = insertOrUpdateAccountInfo;
  closesocket = (): void => SocketClient.ins().close();

  // ---- enter the game

  StartLoadGame = connect.StartLoadGame;
  ConnectServer = connect.ConnectServer;
  SocketUpdateState = connect.SocketUpdateState;
  _CheckServerState = connect._CheckServerState;
  _ClearConData = connect._ClearConData;
  ShowLoadingUI = enter.ShowLoadingUI;
  UpdateLoadingUI = enter.UpdateLoadingUI;
  onProgress = enter.onProgress;
  onGameServerLoginOK = enter.onGameServerLoginOK;
  preloadMain = enter.preloadMain;
  ShowGame = enter.ShowGame;
  playAnimUIEnd = enter.playAnimUIEnd;
  DoClean = enter.DoClean;

  // ---- screens

  showMsgBox = open.showMsgBox;
  ShowServerUI = open.ShowServerUI;
  ShowScanLoginCodeUI = open.ShowScanLoginCodeUI;
  ShowAntiAddictionUI = open.ShowAntiAddictionUI;
  ShowNoticeUI = open.ShowNoticeUI;

  // ---- agreement and policies

  tryShowAgreementBox = agreement.tryShowAgreementBox;
  checkAgreementBoxVersion = agreement.checkAgreementBoxVersion;
  ShowAgreementBox = agreement.ShowAgreementBox;
  ShowWXAgreementBox = agreement.ShowWXAgreementBox;
  isShowRiluSDKPolicy = agreement.isShowRiluSDKPolicy;
  userAgreement = agreement.userAgreement;
  showPrivacyPolicy = agreement.showPrivacyPolicy;
  showChildrenPrivacyPolicy = agreement.showChildrenPrivacyPolicy;
  showThirdInfo = agreement.showThirdInfo;
  showThirdInfoNew = agreement.showThirdInfoNew;
  ShowPersonalInfoUI = agreement.ShowPersonalInfoUI;
  ShowAgeTipsUI = agreement.ShowAgeTipsUI;

  // ---- launch from a feed or a shared card

  openExtraLaunchView = feed.openExtraLaunchView;
  isWxFeedLogin = feed.isWxFeedLogin;
  startFeedLogin = feed.startFeedLogin;
  checkIsWxFeedEarlyMaskBreak = feed.checkIsWxFeedEarlyMaskBreak;
  openWxFeedGame = feed.openWxFeedGame;
  exitFeedGame = feed.exitFeedGame;
  feedMaskBreak = feed.feedMaskBreak;
  feedTimeUpEndSelectContinue = feed.feedTimeUpEndSelectContinue;
  feedEndByAbnormal = feed.feedEndByAbnormal;
  genShareInfo = genShareInfo;
}

/**
 * Adds the game's members to the launcher's object. Existing members are not replaced. `loadFeatureScript` adds the classes of all features
 * to the registry.
 */
export function joinMain(main: Main, loadFeatureScript = async (): Promise<void> => {}): void {
  const extension = new MainEx(loadFeatureScript);
  for (const name of Object.keys(extension))
    if (name in main) throw new Error('MainEx不允许重写Main中的方法，避免出错');
  Object.assign(main, extension);
}
