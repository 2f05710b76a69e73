import { guarded, launchSource, resources } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { DebugPlatform, removePageSplash } from './DebugPlatform';
import type { HostMember } from './HostMember';

// biome-ignore lint/suspicious/noExplicitAny: hosts add members of their own
type Any = any;

const nothing = (): void => {};
const resolvesNull = async (): Promise<null> => null;
const debug = new DebugPlatform();

/** Default implementations for functions that a host lacks, so that every call is safe. */
const defaults = {
  init: async (): Promise<void> => {},
  closeSplash: removePageSplash,
  login: resolvesNull as DebugPlatform['login'],
  onUserLoginEnd: nothing as (success: boolean, details?: unknown) => void,
  onGameEvent: nothing as (name: string, params?: unknown) => void,
  setKeepScreenOn: nothing as (value: boolean) => void,
  copyToClipboard: (text: string): Promise<Any> => debug.web_copyToClipboard(text),
  checkUnopenedOrders: resolvesNull as () => Promise<Any>,
  finishOrder: nothing as (order: unknown) => void,
  openUrl: async (_url: string): Promise<Any> => false,
  returnUrl: async (): Promise<string> => '',
  openAudio: (prepare: () => Promise<boolean>): Promise<boolean> => debug.openAudio(prepare),
  getNativeUserInfo: resolvesNull as () => Promise<Any>,
  ssReport: nothing as DebugPlatform['ssReport'],
  ssSetSuperProperties: nothing as DebugPlatform['ssReport'],
  ssSetDynamicSuperProperties: nothing as DebugPlatform['ssReport'],
  fblog: nothing as DebugPlatform['fblog'],
  aflog: nothing as DebugPlatform['aflog'],
  exit: (): void => globalThis.location?.reload(),
  logout: (): void => platform.reload(),
  reload: (): void => platform.exit(),
  postOpenDataMsg: nothing as (message?: unknown) => void,
  onShareAppMessage: nothing as (card: () => unknown) => void,
  onShareTimeLine: nothing as (card: () => unknown) => void,
  onAudioInterruptionBegin: nothing as (listener: () => void) => void,
  onAudioInterruptionEnd: nothing as (listener: () => void) => void,
  onParam: nothing as (params?: unknown) => void,
  createGameClubButton: nothing as (details?: unknown) => void,
  addSwitchInListener: nothing as (listener: Any) => void,
  addSwitchOutListener: nothing as (listener: Any) => void,
  alert: async (text: string): Promise<void> => globalThis.alert?.(text),
  getShareFromInfo: resolvesNull as () => Promise<Any>,
  getLaunchScene: resolvesNull as () => Promise<Any>,
  scanCode: resolvesNull as () => Promise<Any>,
  shareIM: resolvesNull as (details?: unknown) => Promise<Any>,
  getIncentiveTaskShareInfo: async (): Promise<string> => '',
  isWxSupportAddToHomeScreen: (): boolean => false,
  registFeedStatusChange: (_listener: Any): boolean => false,
  checkIsAddedToMyMiniProgram: async (): Promise<boolean> => false,

  realtimeLog(level: number, text: string): void {
    const print = [console.log, console.info, console.warn, console.error][level] ?? console.log;
    print(text);
  },

  /** Loads a WebAssembly module from the resources. */
  async loadWASM({ name }: { name: string }): Promise<Any> {
    const bytes = await resources.load(name);
    resources.destroy(name);
    return (await WebAssembly.instantiate(bytes)).instance?.exports;
  },
};

export type Platform = typeof defaults &
  Pick<DebugPlatform, 'getDevice' | 'getPrepayParam' | 'pay' | 'web_copyToClipboard' | 'showRewardAd' | 'navigateTo'> &
  Partial<Record<HostMember, Any>>;

/** Functions whose answer the game reads at once. The others answer with a promise, or nothing waits for their answer. */
const AT_ONCE = [
  'createGameClubButton',
  'getChallengeInfo',
  'getDirectAdStatusSync',
  'isWxSupportAddToHomeScreen',
  'registFeedStatusChange',
];

/** Wraps a host's plain answer in a promise, except for functions that the game calls without `await`. */
const answered = (name: string, answer: unknown): unknown =>
  AT_ONCE.includes(name) ? answer : Promise.resolve(answer);

/** The answer of a function that has thrown an error. */
function failed(name: string, error: unknown): Promise<never> | undefined {
  if (AT_ONCE.includes(name)) return undefined;
  const answer = Promise.reject(error);
  // Nobody may wait for it, and the error has been logged.
  answer.catch(() => {});
  return answer;
}

const page = globalThis as { platform?: Platform };

const host = page.platform ?? (debug as unknown as Platform);
const additions: Platform = Object.create(host);
/** The host that runs the game. The page may provide its own object; missing functions are filled in. */
export const platform: Platform = guarded(host, { answered, failed }, additions);
// The host's own scripts get its answers unchanged.
page.platform = guarded(host, { failed }, additions);
launchSource.read = () => platform.launchOptions?.query;
for (const [name, value] of Object.entries(defaults)) {
  if (name === 'loadWASM' && typeof WebAssembly === 'undefined') continue;
  if (!(name in platform)) Object.assign(platform, { [name]: value });
}
// In development, sharing always succeeds.
if (AppInfo.LOCAL_DEBUG) platform.share ??= async () => true;
