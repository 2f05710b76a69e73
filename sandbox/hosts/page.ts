// Runs in the page of ./play before the game. `?host=douyin` simulates that host, `&scene=1023` a start from its desktop, `&feed=1` a start
// from a feed card. `&social=1` shows the link to the game's social media page.
import './textures';
import { app } from '../../src/engine';
import { launchOption, type RuntimeKind, system } from '../../src/engine/host/system';
import { AppInfo } from '../../src/launcher/app/AppInfo';
import { DebugPlatform } from '../../src/launcher/host/DebugPlatform';
import { settings } from '../../src/launcher/settings';
import { type ButtonPlace, showButton, showSheet } from './sheet';

const host = (launchOption('host') || 'web') as RuntimeKind;
let scene: unknown = launchOption('scene');
let onDesktop = false;

/** Simulates that the player returns to the game through an entrance of the host. */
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

/** Sends an invitation link. A new player who opens it counts as invited. */
async function share({ title, query }: { title: string; query: string }): Promise<boolean> {
  const address = `${location.origin}${location.pathname}?host=${host}&${query}`;
  return (await showSheet('发送给朋友', [title || '云游问道', address], ['发送', '取消'])) === 0;
}

/** The chat in which friends meet for a race: `&IMRoomId=123456&IMServerId=1` is a start from its card, `&_team_action=create` opens a room. */
const fromTalk = Object.fromEntries(
  ['IMRoomId', 'IMServerId', '_team_action'].flatMap((name) => {
    const value = launchOption(name);
    return value ? [[name, value]] : [];
  }),
);
const talks = host === 'douyin' || host === 'wechat';

const shareIM = ({ roomId, serverId }: { roomId: number; serverId: number }) =>
  share({ title: '邀请群友赛马', query: `IMRoomId=${roomId}&IMServerId=${serverId}` });

// ---- the players' circle of a host

/** The player's actions in the host's community page, by the host's numbers. */
const deeds = new Map([4, 5, 8, 9, 10].map((deed) => [deed, 0]));
const DEEDS = ['点赞帖子', '发表评论', '点赞官方帖子', '评论官方帖子', '发帖'];

async function visitCircle(link = ''): Promise<void> {
  app.setPaused(true);
  for (;;) {
    const done = DEEDS.map((deed, i) => `${deed}（${[...deeds.values()][i]}）`);
    const choice = await showSheet('游戏圈', link ? [link] : [], [...done, '返回游戏']);
    const deed = [...deeds.keys()][choice];
    if (!deed) break;
    deeds.set(deed, deeds.get(deed)! + 1);
  }
  app.setPaused(false);
}

const circle = {
  createGameClubButton: (place: ButtonPlace & { openlink?: string }) =>
    showButton(place, place.openlink ? '点击进入' : '进入游戏圈', () => void visitCircle(place.openlink)),
  wx_getGameClubData: async (wanted: number[]) => {
    const told = wanted.map((type) => ({ dataType: { type }, value: deeds.get(type) }));
    return { encryptedData: btoa(JSON.stringify(told)), iv: '' };
  },
  zfb_getGameClubData: async (wanted: number[]) => wanted.map((dataType) => ({ dataType, value: deeds.get(dataType) })),
};

// ---- invitations

const inviter = {
  InviteUserID: Number(launchOption('userID')),
  InviteServerID: Number(launchOption('serverID')),
};

/** Capabilities of each host that the game checks. */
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

// If the page's code is split into several files, the game has already created its host.
const before = (globalThis as { platform?: DebugPlatform }).platform;

const platform = Object.assign(before ?? new DebugPlatform(), {
  launchOptions: talks ? { query: fromTalk } : {},
  getDevice: async () => ({ supportAd: true }),
  getLaunchScene: async () => scene || null,
  getLaunchOptions: () => ({ query: fromFeed ? { feed_game_content_id: CARD } : {} }),
  openRewardPage: (order: string) => showSheet('领取奖励', [`订单 ${order}`], ['好的']),
  getShareFromInfo: async () => (inviter.InviteUserID ? inviter : null),
  hasShortcutInstalled: async () => onDesktop,
  installShortcut: install,
  addDesktopShortCut: install,
  reportCustomEvent: (event: string) => console.info(`${host} hears: ${event}`),
  ...(host !== 'web' && { share }),
  ...(talks && { shareIM }),
  ...((host === 'wechat' || host === 'alipay') && circle),
  getIncentiveTaskShareInfo: async () => (host === 'douyin' ? '邀请1位好友，最高可得8元奖励金' : ''),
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
AppInfo.params.imOpen = Number(talks);
settings.raceReward = 'local-race';
AppInfo.params.isShowFBShare = Number(launchOption('social'));
AppInfo.params.hotPostsRedPoint = 1;
AppInfo.params.hotPostsData = [
  { title: '新手十日修行录', name: '听雨客', link: '/posts/1' },
  { title: '灵宠合成心得', name: '云岫仙子', link: '/posts/2' },
];
if (host !== 'web') Object.assign(AppInfo.params.shareCfg, { disable: 0, titleList: ['1#云上仙乡，等你同游'] });
if (fromFeed) {
  AppInfo.launchView = 'ttfeed_new';
  AppInfo.params.TTFeedFake = 0;
  settings.feedContents.ascension = CARD;
}
Object.assign(globalThis, { platform }, host === 'douyin' && { tt }, host === 'wechat' && { wx });
