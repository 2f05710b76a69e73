// Simulates a host around the page of ./play, before the game's scripts run. `?host=douyin` chooses the host. It uses only what a real host
// can use: the global variables of docs/hosts.md. More options: `&scene=1023` a start from the desktop, `&feed=1` a start from a feed card,
// `&social=1` the link to the game's social media page.
import './textures';
import type { RuntimeKind } from '../../src/engine/host/system';
import type { AppInfo as Info } from '../../src/launcher/app/AppInfo';
import { strict } from './members';
import { type ButtonPlace, showButton, showSheet } from './sheet';

/** Global variables of the game. They exist when the game asks for the device. */
declare const AppInfo: typeof Info;
declare const externalInterface: { receive(name: string, text: string): void };

const address = new URLSearchParams(location.search);
const option = (name: string): string => address.get(name) ?? '';

const host = (option('host') || 'web') as RuntimeKind;
const fromFeed = option('feed') === '1';
const CARD = 'ascension';
let scene: unknown = option('scene');
let onDesktop = false;

// ---- leaving the game and returning

const { get: pageIsHidden } = Object.getOwnPropertyDescriptor(Document.prototype, 'hidden')!;
let isAway = false;
Object.defineProperty(document, 'hidden', { get: () => isAway || pageIsHidden!.call(document) });

function setAway(away: boolean): void {
  isAway = away;
  document.dispatchEvent(new Event('visibilitychange'));
}

/** Simulates that the player returns to the game through an entrance of the host. */
function comeBackFrom(entrance: unknown, options: object = {}): void {
  setAway(true);
  scene = entrance;
  Object.assign(launchOptions, options);
  setAway(false);
}

// ---- invitations

/** Sends an invitation link. A new player who opens it counts as invited. */
async function share({ title, query }: { title: string; query: string }): Promise<boolean> {
  const link = `${location.origin}${location.pathname}?host=${host}&${query}`;
  return (await showSheet('发送给朋友', [title || '云游问道', link], ['发送', '取消'])) === 0;
}

const inviter = { InviteUserID: Number(option('userID')), InviteServerID: Number(option('serverID')) };

/** The chat in which friends meet for a race: `&IMRoomId=123456&IMServerId=1` is a start from its card, `&_team_action=create` opens a room. */
const fromTalk = ['IMRoomId', 'IMServerId', '_team_action'].flatMap((name) => {
  const value = option(name);
  return value ? [[name, value]] : [];
});
const talks = host === 'douyin' || host === 'wechat';

const shareIM = ({ roomId, serverId }: { roomId: number; serverId: number }) =>
  share({ title: '邀请群友赛马', query: `IMRoomId=${roomId}&IMServerId=${serverId}` });

// ---- the players' circle of a host

/** The player's actions in the host's community page, by the host's numbers. */
const deeds = new Map([4, 5, 8, 9, 10].map((deed) => [deed, 0]));
const DEEDS = ['点赞帖子', '发表评论', '点赞官方帖子', '评论官方帖子', '发帖'];

async function visitCircle(link = ''): Promise<void> {
  setAway(true);
  for (;;) {
    const done = DEEDS.map((deed, i) => `${deed}（${[...deeds.values()][i]}）`);
    const choice = await showSheet('游戏圈', link ? [link] : [], [...done, '返回游戏']);
    const deed = [...deeds.keys()][choice];
    if (!deed) break;
    deeds.set(deed, deeds.get(deed)! + 1);
  }
  setAway(false);
}

const createGameClubButton = (place: ButtonPlace & { openlink?: string }) =>
  showButton(place, place.openlink ? '点击进入' : '进入游戏圈', () => void visitCircle(place.openlink));

// ---- what each host can do

const install = async (): Promise<boolean> => {
  onDesktop = true;
  return true;
};
const done = (success: () => void): void => success();
const installs = { hasShortcutInstalled: async () => onDesktop, installShortcut: install };

const ABILITIES: Partial<Record<RuntimeKind, object>> = {
  wechat: {
    createGameClubButton,
    wx_getGameClubData: async (wanted: number[]) => {
      const told = wanted.map((type) => ({ dataType: { type }, value: deeds.get(type) }));
      return { encryptedData: btoa(JSON.stringify(told)), iv: '' };
    },
    navigateTo: (app: string, path: string) => showSheet('打开小程序', [app, path], ['返回游戏']),
    openRewardPage: (order: string) => showSheet('领取奖励', [`订单 ${order}`], ['好的']),
    shareIM,
  },
  douyin: {
    ...installs,
    supportTTSide: true,
    supportDownload: true,
    getIncentiveTaskShareInfo: async () => '邀请1位好友，最高可得8元奖励金',
    shareIM,
  },
  alipay: {
    createGameClubButton,
    zfb_getGameClubData: async (wanted: number[]) =>
      wanted.map((dataType) => ({ dataType, value: deeds.get(dataType) })),
    isBrowser: option('browser') === '1',
    canAddGameCenterToMyApps: true,
    guideAddShortcut: done,
    guideReturnVisit: done,
    addDesktopShortCut: install,
    reportCustomEvent: (event: string) => console.info(`${host} hears: ${event}`),
  },
  quick: installs,
  meituan: {
    ...installs,
    isVersionApiSubscribe: true,
    isSubscribeShowEnable: true,
    updateSecondFloor: async () => comeBackFrom('syxlel'),
  },
  jd: installs,
};

const LAUNCHES: Partial<Record<RuntimeKind, object>> = {
  alipay: { scene: '1023', query: { gameCenterBackflow: '1', sourceChannel: 'gamecenter' } },
  jd: { scene: 'a7bd' },
};

const launchOptions: object = LAUNCHES[host] ?? {
  query: { ...Object.fromEntries(fromTalk), ...(fromFeed && { feed_game_content_id: CARD }) },
};

/** Sets run-time parameters that an operator would set only for this host. The account server sends the others. */
function setParameters(): void {
  const { params } = AppInfo;
  Object.assign(params, {
    zfbDesktop: 1,
    huaweiShopOpen: 1,
    wecareOpen: 1,
    imOpen: Number(talks),
    hotPostsRedPoint: 1,
  });
  params.isShowFBShare = Number(option('social'));
  params.hotPostsData = [
    { title: '新手十日修行录', name: '听雨客', link: '/posts/1' },
    { title: '灵宠合成心得', name: '云岫仙子', link: '/posts/2' },
  ];
  if (host !== 'web') Object.assign(params.shareCfg, { disable: 0, titleList: ['1#云上仙乡，等你同游'] });
  if (fromFeed) params.TTFeedFake = 0;
}

const platform = strict({
  launchOptions,
  async getDevice() {
    setParameters();
    return { supportAd: true };
  },
  getLaunchScene: async () => scene || null,
  getShareFromInfo: async () => (inviter.InviteUserID ? inviter : null),
  showRewardAd: async () => ({ result: (await showSheet('广告', [], ['看完广告', '中途关闭'])) === 0 ? 1 : 2 }),
  ...(host !== 'web' && { share }),
  ...ABILITIES[host],
});

const tt = {
  navigateToScene: () => comeBackFrom('021036', { launch_from: 'homepage', location: 'sidebar_card' }),
  receiveCoupon: ({ success }: { success(answer: object): void }) => success({ couponInfo: { couponId: 'local' } }),
  downloadGame: ({ success }: { success(): void }) => success(),
  reportScene: ({ sceneId }: { sceneId: number }) => console.info(`${host} hears: scene ${sceneId}`),
};

const page = { load: async () => {}, on: () => {}, show: async () => alert('公益页面') };
const wx = { createPageManager: () => page };

/** The native app. It has no `platform` of its own, but answers commands. */
const nativeApp = {
  call(name: string, text: string): void {
    if (name !== '__callNative__') return;
    const { id, cmd } = JSON.parse(text);
    if (cmd === 'getAppInfo') setParameters();
    const params = { getAppInfo: { nativeVersion: 1, supportAd: true }, showRewardAd: { value: 1 } }[cmd as string];
    setTimeout(() => externalInterface.receive('__nativeCallback__', JSON.stringify({ id, params })));
  },
};

Object.assign(
  globalThis,
  { HOST_KIND: host, GAME_SETTINGS: { raceReward: 'local-race', feedContents: { ascension: CARD } } },
  host === 'native' ? { nativeApp } : { platform },
  host === 'douyin' && { tt },
  host === 'wechat' && { wx },
  fromFeed && { AppInfo: { launchView: 'ttfeed_new' } },
);
