import { settings } from '../settings';
import { defaultParams } from './params';

/** What a host page may say before the game starts. */
interface PageGlobals {
  JS_URL_PREFIX?: string;
  TEST_MODE?: boolean;
  SHOW_LOG?: boolean;
  RES_URL_PREFIX?: string;
}

const page = globalThis as PageGlobals;

/** Who launched the game, on what, in which mode, and the operator's run-time switches. Everybody reads it in place. */
export const AppInfo = {
  /** Loose files and plain tables, for daily work. */
  LOCAL_DEBUG: page.JS_URL_PREFIX === '',
  appId: '',
  appName: '',
  AgentID: 15000001,
  ChannelID: 0,
  AdsID: 0,
  /** The channel prefix of the build: "gc_" is the plain web. */
  FirstName: 'gc_',
  OSName: 'H5',
  Model: '',
  VersionNum: 109160,
  InfullType: 0,
  Mac: '00:00:00:00',
  testMode: page.TEST_MODE ?? false,
  showLog: page.SHOW_LOG ?? false,
  RES_URL_PREFIX: page.RES_URL_PREFIX ?? '',
  nativeVersion: undefined as number | undefined,
  ClueToken: '',
  company: settings.company,
  launchView: '',
  beianNumber: '',
  adSdkLaunchOptions: {} as object,
  useQRCodeInfull: false,
  hasCfgSubpackage: false,
  query: {} as Record<string, string>,
  failedSubPackges: {} as Record<string, boolean>,
  showZFBFirstRecharge: false,
  params: { ...defaultParams },
  minWidth: 720,
  maxWidth: 960,
  minHeight: 1280,
  maxHeight: 1692,
  avoidTopRight: false,
  /** Review mode hides paid and social features. */
  ckState: undefined as boolean | undefined,
  noInfull: false,
  nativeLogo: '',
  nativeCopyright: undefined as string | undefined,
  nativeBg: '',
  showLoginBtn: false,
  isMorrowen: false,
  supportAd: false,
  lang: 'cn',
  inChina: true,
  haveSSSdk: false,
  country: '',
  TTIOSPay: false,
  isTTFeedLogin: false,
  MYIOSPay: false,
};

/** Notices for the current language; each that is not empty has a tab of its own. */
export const NoticeInfo = { noticeText: '', noticeText2: '', noticeText3: '', noticeText4: '' };
