import { settings } from '../settings';

const range = { state: 0, start: 0, end: 0 };

/**
 * The operator's run-time parameters with their defaults. Received values are converted to the type of the default. Parameters that are
 * missing here are never requested. Unless its comment says otherwise, a parameter with the default 0 or 1 is a switch, and levels are those
 * of the player.
 */
export const defaultParams = {
  // ---- start and login

  /** Builds of the native app with this version or a later one are under review: notices, gifts and some icons are hidden. 0: none. */
  ckv: 0,
  /** The game opens at this time, in ms. */
  gameOpenDate: 0,
  /** Older versions of the native app must be updated. */
  minNativeVersion: 0,
  /** Increase it when the agreement has changed, so that players are asked again. */
  userAgreementVersion: 0,
  /** When players see the agreement: 1 at the start, 2 after the login, otherwise when they enter the game. */
  userAgreementTiming: 0,
  /** The check box for the agreement: 0 hidden, 1 checked, 2 unchecked. */
  checkBoxShow: 0,
  /** 1: the game starts 3 s after the login, unless the player touches the screen. */
  loginCountdown: 0,
  /** Announcements. File names of pictures in `notice/` begin with the language: `cn/new.png`. `serverTime` in ms. `pop`: opens by itself. */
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
  /** Shows the page about chances beside the announcements. */
  probShow: 0,
  /** Other resource lists and layouts than those of the page, by name: `{"features":"default.res_features_1a2b3c4d.bin"}`. */
  resJson: { main: '' } as Record<string, string>,
  /**
   * Players who get the default character instead of choosing one: `state` 1 for all, 0 for odd user ids. Applies to the servers from
   * `startId` to `endId`; 0 means no end.
   */
  roleCreateAB: { state: 0, startId: 0, endId: 0 },
  /** Music and background of the character creation: 2 for all players, 0 for those with even ids. `start` and `end`: server opening in ms. */
  roleCreateSoundAB: { ...range },
  hideRoleBgAB: { ...range },

  // ---- customer service

  /** Hides the button for customer service. */
  hideKefu: 0,
  /** The address of customer service, opened by the native app. */
  kefuHttps: '',
  /** The contact that players can copy, and the text above it. */
  serviceQQ: '',
  serviceTip: '',
  /** Shows the window for players with a personal adviser. */
  isShowSuperVip: 0,
  /** The current survey, if there is one. */
  questionnaire: [] as { url: string }[],
  /** The level from which players can redeem gift codes. */
  redeemLv: 15,
  /** Lets players upload the log of a fight. */
  battleLogUpload: 0,

  // ---- payment

  /** If not 0, all payments are free test orders. Only for servers without customers. */
  testPay: 0,
  /** Allows several token packs in one order. */
  multiPay: 0,
  /** Players pay by a link to these mini programs, or by a QR code. */
  ifLinkExtra: {} as { wxAppId?: string; zfbAppId?: string },
  ifLinkQRExtra: {} as { wxAppId?: string; zfbAppId?: string },
  /** Shows the refund for players of earlier tests. */
  rebateSwitch: 0,

  // ---- features

  /** Ids of systems that stay locked. */
  forceLockSystem: [] as number[],
  auctionOpen: 1,
  guildBattle: 1,
  /** The double tower. */
  defTowerShow: 1,
  topArenaOpen: 1,
  /** Bets in the top arena. */
  topArenaGuess: 1,
  islandOpen: 1,
  horseRaceOpen: 1,
  homelandOpen: 1,
  /** Exchange of furniture pieces in the homeland. */
  pieceExchange: 1,
  /** The hub of small games, the order of their ids, and the level from which its icon has no red dot. */
  subGame: 1,
  subGameOrder: [1, 2],
  subGameRedLv: 30,
  /** Lets players skip the animation when pets are merged automatically. */
  petAutoCompose: 0,
  /** Beginners below this level open boxes fast. */
  newbieFastOpenLv: 20,
  /** The offer for the first payment opens by itself until this day of the player. */
  newbieDay: 3,
  /** The day of the player after which he sees all options for opening boxes automatically. */
  powerOpen: 2,
  /** Birds with rewards for adverts: until this day of a server, on servers with these ids. */
  AdBird: { openDay: 7, serverId: [] as [first: number, last: number][] },
  /** Hides the privilege "no adverts" of cards, for reviews by WeChat. */
  wxAdReview: 0,

  // ---- chat and sharing

  /** System id of a chat → the level from which players can write there. */
  chatLevelLimit: {} as Record<string, number>,
  /** The level from which players see messages that move across the screen. */
  marqueeLevel: 1,
  /**
   * Invitations. `titleList`: `"3#Title"`; `imgList`: files in `share/`, such as `7.png`; `stablePairs`: titles with their pictures, `[3, 7]`;
   * `shareServers`: first and last id of servers with invitations, empty for all; `disable`: hides the window.
   */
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
  /** Rewards for following the game on social media. */
  isShowFBShare: 0,
  /** A gift for rating the game. */
  commentGift: 1,
  /** Rewards for binding a phone number, and the level from which the window opens by itself. */
  iosWXPhoneBind: 0,
  phoneBindPopLv: 999,

  // ---- devices

  /** Interval in s at which the server checks the speed of the device's clock. */
  speedUpCheckInterval: 10,
  /** Lets players of the native app choose 30 frames per second. */
  lowConsum: 0,
  /** The level from which the device's power saving controls the frame rate. −1: never. */
  openLowPowerLv: -1,
  /** Skeletons share their drawn poses. With 0, each skeleton is calculated separately, which takes more than twice the time. */
  spineVirtualRender: 1,
  /** Draws the round map with a shader instead of a mask. */
  shaderMask: 0,
  /** Hides pets on maps. */
  hidePet: 0,
  /** Uses the music `replace` of `AudioConfig`. */
  hideRoleBg: 0,

  // ---- hosts

  /** When the host is asked for the player's name: 1 at the login, 0 when letters are unlocked. */
  nativeInfoTrigger: 0,
  /** Game rooms in chats of WeChat and Douyin. */
  imOpen: 0,

  /**
   * Offer of notifications on WeChat. `wxPushShowAB` 1 limits it to odd user ids, `wxPushShowTimeAB` to servers and players that started
   * between two times in ms.
   */
  wxPushShow: 1,
  wxPushShowAB: 0,
  wxPushShowTimeAB: [] as unknown[],
  /** WeChat confirms the phone number. */
  wxApiPhoneNumber: 1,
  /** WeChat's score challenges between friends. */
  wxChallengeOpen: 0,
  /** Rewards for adding the game to the desktop, and the level from which they are offered. */
  quickAccess: 1,
  quickAccessLv: 1,
  /** WeChat's game community, from which level, its banner in `notice/`, and its popular posts. Change `hotPostsRedPoint` for new posts. */
  guideMoments: 1,
  guideMomentsLevel: 1,
  guideMomentsHomePageSoruce: '',
  hotPostsData: [] as unknown[],
  hotPostsRedPoint: 0,
  /** Pages that WeChat shows above the game, and their links. */
  wecareOpen: 0,
  wecareOpenLink: settings.wecareOpenLink,
  weWanyouFestivalOpen: 0,
  weWanyouFestivalOpenLink: settings.weWanyouFestivalOpenLink,

  /** The level from which Douyin's side bar is explained. */
  ttSideGuideLv: 1,
  /** Douyin's subscriptions to news of the game. */
  ttFeed: 0,
  /** Starts from Douyin's feed: a login without the usual screens, a still picture (1) or a fight (0), and the agreement at the first tap. */
  TTFeedLogin: 0,
  TTFeedFake: 1,
  ttFeedNewAgreement: 0,
  ttGameStationOpen: 0,
  /** Douyin's own gift codes. */
  ttGiftBag: 0,
  /** Douyin's login code for another device. */
  ttGetScanLoginQR: 0,
  /** The reward for changing to the app: minimum of all payments, and earliest day of the last login in ms. */
  ttDownloadRecharge: 0,
  ttDownloadRegTime: 1754841600000,
  /** The Douyin activity that gives out coupons. */
  ttActivityId: undefined as string | undefined,

  huaweiShopOpen: 0,
  /** Alipay's desktop shortcut and its festival. */
  zfbDesktop: 0,
  zfbWufuOpen: 0,

  // ---- without effect in this client

  delAccount: 0,
  hideCode: 0,
  linkage: { index: 0, start: 0, end: 0 },
  memoryWarning: 1,
  newbieFastOpen: 1,
  newbieFastOpenAB: 1,
  openAB: 1,
  realName: 1,
  rebornSim: 1,
  subGameAdFirst: 0,
  ttDesktopGuideBoxCount: 0,
  ttSideGuideBoxCount: 0,
};
