/**
 * Functions that only some hosts have. Call them like `platform.screenShot?.()`, and add the names of new ones here. If the game needs an
 * answer at once, also add them to `AT_ONCE` in `platform.ts`.
 */
export type HostMember =
  // start of the game
  | 'loadSubPackage'
  | 'predealLocalRes'
  | 'launchOptions'
  | 'isBrowser'
  | 'isPC'
  | 'privacyAgreementCompleted'
  | 'reportLoadingCompleted'
  // sharing, messages and pages of the host
  | 'share'
  | 'screenShot'
  | 'msgSecCheck'
  | 'getPhoneNumber'
  | 'openNativeKefu'
  | 'openRewardPage'
  | 'isSupportIM'
  | 'subscribe'
  | 'isSubscribe'
  | 'isSubscribeShowEnable'
  | 'isVersionApiSubscribe'
  | 'tt_requestFeedSubscribe'
  | 'wx_getGameClubData'
  | 'zfb_getGameClubData'
  | 'isCanJumpToWufu'
  | 'jumpToWufu'
  // shortcuts and side bars
  | 'installShortcut'
  | 'hasShortcutInstalled'
  | 'addDesktopShortCut'
  | 'guideAddShortcut'
  | 'guideReturnVisit'
  | 'canAddGameCenterToMyApps'
  | 'supportTTSide'
  | 'supportDownload'
  | 'updateSecondFloor'
  | 'requestPromotionActivity'
  // challenges between friends
  | 'getChallengeInfo'
  | 'startChallengeShare'
  | 'updateChallengeScore'
  // reports
  | 'reportCustomEvent'
  | 'reportCreateRole'
  | 'reportChangeRole'
  | 'reportUpgradeRole'
  | 'admtReport'
  | 'getDirectAdStatusSync';
