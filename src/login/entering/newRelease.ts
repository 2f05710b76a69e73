import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { TimerManager } from '../../core/timers/TimerManager';
import { storage, system, TextInput } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { retryOnNetworkError } from '../../launcher/resources/lostLine';
import { HttpLogic } from '../../net/http/HttpLogic';
import { showNotice } from '../../net/notice';
import { SOCKET_CONNECTED } from '../../net/socket/SocketClient';
import { isOpen } from '../../ui/windows';
import { merge } from '../boot/params';
import { MainEx } from '../MainEx';

/**
 * The resource lists in `index.html`, and the script that starts the game. Their names change with each release. Operators may add other scripts,
 * also before the game's.
 */
const NAMES = [/hashed_default_json\s*=\s*(\{[^}]*\})/, /<script [^>]*src="(\.\/assets\/index-[^"]+)"/];
/** Interval in ms at which the notice checks whether the player is still busy. */
const BUSY_CHECK = 500;
/** Storage key for the releases for which this device has already reloaded the page. */
const RELOADED = 'reloadedFor';
const MOST_RELOADED = 5;

/** Returns what a reload would start, or undefined if that is the running release. */
async function newRelease(): Promise<string | undefined> {
  // Without the launch options, which may contain a session.
  const { origin, pathname } = location;
  const [html, reply] = await Promise.all([
    retryOnNetworkError(async () => (await fetch(origin + pathname, { cache: 'no-cache' })).text()),
    HttpLogic.getInst().ReqParams(['resJson']),
  ]);
  const names = NAMES.map((name) => name.exec(html)?.[1] ?? '');
  // A proxy may send an error page. The running page may also contain scripts of the browser's extensions.
  const own = document.documentElement.outerHTML;
  const hasNewPage = !!names[0] && !names.every((name) => own.includes(name));
  const lists = { resJson: { main: '' } };
  merge(lists, reply?.param);
  // The account server may refuse, for example during its maintenance.
  const hasNewList = reply?.ret === 0 && JSON.stringify(lists.resJson) !== JSON.stringify(AppInfo.params.resJson);
  return hasNewPage || hasNewList ? names + JSON.stringify(lists.resJson) : undefined;
}

/**
 * Whether the player would lose something by a reload: a fight or game, a payment, new rewards on the screen, or a text that he is writing. The
 * end of the login would close the notice, and reload the page before he has read it.
 */
const isBusy = (): boolean =>
  !!MainEx.Instance?.m_UIGroup ||
  !!GameModules.RaidMgr?.mBattleRaid ||
  !!registry.get('MainPanelHelper')?.holdViews ||
  !!GameModules.RechargeModel?.isPaying ||
  isOpen('GetRewardView') ||
  TextInput.isInUse;

function tellWhenFree(release: string): void {
  if (isBusy()) {
    TimerManager.ins().doTimer(BUSY_CHECK, 1, () => tellWhenFree(release));
    return;
  }
  showNotice(say('游戏已更新，请重新进入'), () => {
    const before = storage.getItem(RELOADED)?.split('\n') ?? [];
    storage.setItem(RELOADED, [release, ...before].slice(0, MOST_RELOADED).join('\n'));
    platform.reload();
  });
}

/**
 * After an update of the server, a page that is still open has the tables of the old release, with old prices. Looks for a new release after
 * each connection, and asks the player to load it. Only once for each release, because a proxy may go on sending the old page. For the same reason,
 * not at all if the browser forgets everything with a reload.
 */
export function watchForNewRelease(): void {
  if (system.runtime !== 'web' || AppInfo.LOCAL_DEBUG || !globalThis.location?.origin.startsWith('http')) return;
  if (!storage.isLasting) return;
  let found: string | undefined;
  const check = async (): Promise<void> => {
    const release = await newRelease();
    // The newest release is running, so the next one is news, even if the operator returns to an older one.
    if (!release) storage.removeItem(RELOADED);
    if (!release || release === found || storage.getItem(RELOADED)?.split('\n').includes(release)) return;
    found = release;
    tellWhenFree(release);
  };
  MessageCenter.ins().addListener(SOCKET_CONNECTED, () => void check().catch(console.warn), watchForNewRelease);
}
