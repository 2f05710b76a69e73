// Runs in the page of ./play before the game. `?host=douyin` plays as on that host, `&scene=1023` as from its desktop,
// `&feed=1` as from a card of its feed.
import { app } from '../../src/engine';
import { launchOption, type RuntimeKind, system } from '../../src/engine/host/system';
import { AppInfo } from '../../src/launcher/app/AppInfo';
import { DebugPlatform } from '../../src/launcher/host/DebugPlatform';
import { settings } from '../../src/launcher/settings';

const host = (launchOption('host') || 'web') as RuntimeKind;
let scene: unknown = launchOption('scene');
let onDesktop = false;

/** The player goes to the host and comes back through one of its entrances. */
function comeBackFrom(entrance: unknown, options: object = {}): void {
  app.setPaused(true);
  scene = entrance;
  Object.assign(platform.launchOptions, options);
  app.setPaused(false);
}

const fromFeed = launchOption('feed') === '1';
const CARD = 'ascension';

const install = async (): Promise<boolean> => {
  onDesktop = true;
  return true;
};
const done = (success: () => void): void => success();

/** What each host can do, as far as the game asks for it. */
const ABILITIES: Partial<Record<RuntimeKind, object>> = {
  douyin: { supportTTSide: true, supportDownload: true },
  alipay: {
    isBrowser: launchOption('browser') === '1',
    canAddGameCenterToMyApps: true,
    guideAddShortcut: done,
    guideReturnVisit: done,
    launchOptions: { scene: '1023', query: { gameCenterBackflow: '1', sourceChannel: 'gamecenter' } },
  },
  meituan: {
    isVersionApiSubscribe: true,
    isSubscribeShowEnable: true,
    updateSecondFloor: async () => comeBackFrom('syxlel'),
  },
  jd: { launchOptions: { scene: 'a7bd' } },
};

const platform = Object.assign(new DebugPlatform(), {
  launchOptions: {},
  getDevice: async () => ({ supportAd: true }),
  getLaunchScene: async () => scene || null,
  getLaunchOptions: () => ({ query: fromFeed ? { feed_game_content_id: CARD } : {} }),
  hasShortcutInstalled: async () => onDesktop,
  installShortcut: install,
  addDesktopShortCut: install,
  reportCustomEvent: (event: string) => console.info(`${host} hears: ${event}`),
  ...ABILITIES[host],
});

const tt = {
  navigateToScene: () => comeBackFrom('021036', { launch_from: 'homepage', location: 'sidebar_card' }),
  receiveCoupon: ({ success }: { success(answer: object): void }) => success({ couponInfo: { couponId: 'local' } }),
  downloadGame: ({ success }: { success(): void }) => success(),
};

const page = { load: async () => {}, on: () => {}, show: async () => alert('公益页面') };
const wx = { createPageManager: () => page };

system.runtime = host;
Object.assign(AppInfo.params, { zfbDesktop: 1, huaweiShopOpen: 1, wecareOpen: 1 });
if (fromFeed) {
  AppInfo.launchView = 'ttfeed_new';
  AppInfo.params.TTFeedFake = 0;
  settings.feedContents.ascension = CARD;
}
Object.assign(globalThis, { platform }, host === 'douyin' && { tt }, host === 'wechat' && { wx });
