import { settings } from '../settings';

type Words<T extends string> = T extends `${infer Word} ${infer Rest}` ? Word | Words<Rest> : T;

/** Creates an object with the same value for all names. */
const all = <T extends string>(value: number, names: T): Record<Words<T>, number> =>
  Object.fromEntries(names.split(' ').map((name) => [name, value])) as Record<Words<T>, number>;

const range = { state: 0, start: 0, end: 0 };

/**
 * The operator's run-time parameters with their defaults. Received values are converted to the type of the default. Parameters that are
 * missing here are never requested.
 */
export const defaultParams = {
  ...all(
    0,
    'ckv hideCode userAgreementVersion userAgreementTiming wxAdReview wxPushShowAB gameOpenDate minNativeVersion delAccount',
  ),
  ...all(
    0,
    'probShow lowConsum isShowFBShare isShowSuperVip rebateSwitch ttSideGuideBoxCount ttDesktopGuideBoxCount hotPostsRedPoint hideRoleBg',
  ),
  ...all(0, 'hidePet iosWXPhoneBind shaderMask subGameAdFirst ttFeed nativeInfoTrigger ttFeedNewAgreement wecareOpen'),
  ...all(
    0,
    'weWanyouFestivalOpen ttGameStationOpen hideKefu checkBoxShow loginCountdown ttGiftBag petAutoCompose TTFeedLogin huaweiShopOpen',
  ),
  ...all(
    0,
    'ttDownloadRecharge ttGetScanLoginQR zfbDesktop multiPay imOpen wxChallengeOpen battleLogUpload zfbWufuOpen',
  ),
  // If not 0, all payments are free test orders. Only for servers without customers.
  testPay: 0,
  ...all(
    1,
    'realName wxPushShow marqueeLevel defTowerShow quickAccess quickAccessLv ttSideGuideLv guideMoments guideMomentsLevel',
  ),
  ...all(
    1,
    'commentGift rebornSim wxApiPhoneNumber auctionOpen memoryWarning guildBattle newbieFastOpen newbieFastOpenAB openAB',
  ),
  ...all(1, 'subGame topArenaOpen topArenaGuess islandOpen horseRaceOpen TTFeedFake homelandOpen pieceExchange'),
  // Skeletons share their drawn poses. With 0, each skeleton is calculated separately, which takes more than twice the time.
  spineVirtualRender: 1,
  openLowPowerLv: -1,
  speedUpCheckInterval: 10,
  newbieDay: 3,
  powerOpen: 2,
  redeemLv: 15,
  phoneBindPopLv: 999,
  newbieFastOpenLv: 20,
  subGameRedLv: 30,
  ttDownloadRegTime: 1754841600000,
  /** The Douyin activity that gives out coupons. */
  ttActivityId: undefined as string | undefined,
  kefuHttps: '',
  guideMomentsHomePageSoruce: '',
  serviceQQ: '',
  serviceTip: '',
  wecareOpenLink: settings.wecareOpenLink,
  weWanyouFestivalOpenLink: settings.weWanyouFestivalOpenLink,
  wxPushShowTimeAB: [] as unknown[],
  /** The current survey, if there is one. */
  questionnaire: [] as { url: string }[],
  hotPostsData: [] as unknown[],
  forceLockSystem: [] as number[],
  subGameOrder: [1, 2],
  ifLinkExtra: {} as { wxAppId?: string; zfbAppId?: string },
  ifLinkQRExtra: {} as { wxAppId?: string; zfbAppId?: string },
  chatLevelLimit: {} as Record<string, number>,
  resJson: { main: '' } as Record<string, string>,
  shareCfg: {
    titleList: [] as unknown[],
    imgList: [] as unknown[],
    stablePairs: [] as unknown[],
    disable: 1,
    firstInvite: 1,
    totalInvite: 1,
    templateIds: [] as unknown[],
    shareServers: [] as unknown[],
  },
  notice: {
    imgs: [] as string[],
    imgs2: [] as string[],
    imgs3: [] as string[],
    imgs4: [] as string[],
    serverTime: 0,
    serverName: '',
    showNewServerInfo: false,
    pop: false,
  },
  roleCreateAB: { state: 0, startId: 0, endId: 0 },
  roleCreateSoundAB: { ...range },
  hideRoleBgAB: { ...range },
  linkage: { index: 0, start: 0, end: 0 },
  AdBird: { openDay: 7, serverId: [] as [first: number, last: number][] },
};
