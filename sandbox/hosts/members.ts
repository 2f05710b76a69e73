/** Members of `platform` that only some hosts have. The game must check them before it uses them. */
const OPTIONAL =
  `launchOptions loadSubPackage predealLocalRes isBrowser isPC share subscribe isSubscribe isSubscribeShowEnable isVersionApiSubscribe
  tt_requestFeedSubscribe reportCustomEvent installShortcut hasShortcutInstalled addDesktopShortCut guideAddShortcut guideReturnVisit
  canAddGameCenterToMyApps supportTTSide supportDownload updateSecondFloor requestPromotionActivity screenShot msgSecCheck getPhoneNumber
  openNativeKefu openRewardPage isSupportIM getChallengeInfo startChallengeShare updateChallengeScore getDirectAdStatusSync
  wx_getGameClubData zfb_getGameClubData isCanJumpToWufu jumpToWufu privacyAgreementCompleted reportLoadingCompleted reportCreateRole
  reportChangeRole reportUpgradeRole admtReport`.split(/\s+/);

/**
 * Makes a host strict: using a member that it lacks throws an error, unless hosts may lack this member. This finds members that the game has
 * invented.
 */
export function strict<Host extends object>(host: Host): Host {
  return new Proxy(host, {
    get(members, name, receiver) {
      if (typeof name === 'string' && !(name in members) && !OPTIONAL.includes(name))
        throw new Error(`The host has no platform.${name}`);
      return Reflect.get(members, name, receiver);
    },
  });
}
