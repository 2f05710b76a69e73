/*
 * Checks for several kinds of host that the open main screen stays quiet while the player does
 * nothing. The setup gives the platform many abilities and wraps the ways out of the game (host
 * functions, socket requests, HTTP requests and log lines), so that they write into the shared
 * list `done`. Each case then switches the host, resumes the game, lets it settle, empties the
 * list and expects it to stay empty.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { openMainScreen } from '../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../sandbox/testing/playing';
import { MessageCenter } from '../core/bus/MessageCenter';
import { MessageDef } from '../core/bus/MessageDef';
import { GameModules } from '../core/modules/GameModules';
import { UserInfo } from '../core/session/UserInfo';
import { HttpRequest, type RuntimeKind, system } from '../engine';
import { AppInfo } from '../launcher/app/AppInfo';
import { platform } from '../launcher/host/platform';
import { RequestId } from '../net/protocol/messages';
import { SocketClient } from '../net/socket/SocketClient';

/** What hosts can do. The game looks at these members to decide which icons it shows. */
const ABILITIES = {
  isBrowser: false,
  canAddGameCenterToMyApps: true,
  supportTTSide: true,
  supportDownload: true,
  isVersionApiSubscribe: true,
  isSubscribeShowEnable: true,
  isCanJumpToWufu: 1,
};
const FUNCTIONS =
  'getLaunchScene reportCustomEvent onGameEvent ssReport share subscribe hasShortcutInstalled installShortcut admtReport alert';
/** Sent regularly in any case, and to check the connection if a server sends only the push after `enterMap`. */
const CHECKS = [RequestId.speedCheck, RequestId.playerDetail];

let playing: Playing;
/**
 * Filled by the wrappers of the setup for the whole run, so each case has to empty it before its
 * own measurement.
 */
const done: string[] = [];

beforeAll(async () => {
  playing = await startPlaying();
  await openMainScreen(playing, 45);
  Object.assign(AppInfo.params, { zfbDesktop: 1, wecareOpen: 1, weWanyouFestivalOpen: 1, huaweiShopOpen: 1 });
  Object.assign(AppInfo.params.shareCfg, { disable: 0 });
  Object.assign(platform, ABILITIES);
  for (const name of FUNCTIONS.split(' '))
    Object.assign(platform, { [name]: async () => void done.push(`platform.${name}`) });
  // Turns request numbers back into names, so a failed case lists readable requests.
  const names = new Map(Object.entries(RequestId).map(([name, id]) => [id as number, name]));
  const client = SocketClient.ins();
  const { Rpc } = client;
  client.Rpc = (...request) => {
    // The regular checks are still sent, just not noted; otherwise they would fail each case.
    if (!CHECKS.includes(request[0] as never)) done.push(names.get(request[0])!);
    // `Rpc` was taken off its object, so `client` has to be passed as `this`.
    Rpc.apply(client, request);
  };
  const { fetch } = HttpRequest;
  HttpRequest.fetch = (...request) => {
    done.push(String(request[0]));
    return fetch(...request);
  };
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The idle fight reports effects without drawings.
  vi.spyOn(console, 'log').mockImplementation((line) => /^缺少|spine/.test(line) || done.push(line));
});

test.each<[RuntimeKind, object]>([
  ['web', {}],
  ['wechat', {}],
  ['douyin', { launch_from: 'homepage', location: 'sidebar_card' }],
  ['alipay', { scene: '1023', query: { sourceChannel: 'gamecenter' } }],
  ['meituan', {}],
  ['jd', { scene: 'a7bd' }],
  ['quick', {}],
  ['huawei', {}],
])(
  'the icons of %s send nothing while the player does nothing, although the server refuses everything',
  async (runtime, launchOptions) => {
    vi.spyOn(GameModules.ItemModel, 'GetItemCount').mockImplementation((id) =>
      id === -3 && runtime === 'alipay' ? 1 : 0,
    );
    // With refused rewards, a feature that keeps repeating its claim shows up in the list.
    playing.server.trouble = { itemReward: 'refused' };
    system.runtime = runtime;
    Object.assign(platform, { launchOptions });
    UserInfo.zfbShortcut = null;
    MessageCenter.ins().dispatch(MessageDef.ENGINE_GAME_RESUME);
    // Requests in answer to the new host are allowed during these 5 seconds; only the 10 seconds
    // after them count.
    await playing.pass(5);
    // Empties the array in place, because the wrappers write into this same array.
    done.length = 0;
    await playing.pass(10);
    // Compared with an empty list and not by length, so a failure names what was sent.
    expect(done).toEqual([]);
    vi.mocked(GameModules.ItemModel.GetItemCount).mockRestore();
  },
);
