import { settings } from '../settings';
import { defaultParams } from './params';

/** Global variables that the host page may set before the game starts. */
interface PageGlobals {
  JS_URL_PREFIX?: string;
  TEST_MODE?: boolean;
  SHOW_LOG?: boolean;
  RES_URL_PREFIX?: string;
  AppInfo?: { launchView?: string };
}

const page = globalThis as PageGlobals;

/** Information about the user, the device and the launch, and the operator's run-time parameters. Used everywhere. */
export const AppInfo = {
  /** True in development, with separate files and uncompressed tables. */
  LOCAL_DEBUG: page.JS_URL_PREFIX === '',
  appId: '',
  appName: '',
  AgentID: 15000001,
  ChannelID: 0,
  /** The advert that the player came from. Shared links may name it with a text. */
  AdsID: 0 as number | string,
  /** The channel prefix of the build. "gc_" is the ordinary web version. */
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
  /** The entrance through which the host opened the game, such as "ttfeed_new". Empty after an ordinary start. The host sets it. */
  launchView: page.AppInfo?.launchView ?? '',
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
  /** In review mode, payment and social features are hidden. */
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

/** The announcements in the current language. Each one with content has its own tab. */
export const NoticeInfo = { noticeText: '', noticeText2: '', noticeText3: '', noticeText4: '' };
