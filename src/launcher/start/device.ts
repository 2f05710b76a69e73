import { launchOption, type Stage, storage, system } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { RuntimeUtil } from '../host/RuntimeUtil';

/** Information from the host about the device and the build. All members are optional. */
export interface DeviceFacts {
  agentId?: number;
  infullType?: number;
  os?: string;
  model?: string;
  firstName?: string;
  country?: string;
  inChina?: boolean;
  mac?: string;
  channelId?: number;
  adsId?: number;
  topSafe?: number;
  bottomSafe?: number;
  /** True if the host does not report safe areas and the page's own values are used. */
  pageKnowsSafe?: boolean;
  [fact: string]: unknown;
}

/** Member of `DeviceFacts` → member of `AppInfo`, where the names differ. */
const RENAMED = {
  agentId: 'AgentID',
  os: 'OSName',
  infullType: 'InfullType',
  model: 'Model',
  firstName: 'FirstName',
} as const;

const SAME =
  `appId appName testMode nativeVersion avoidTopRight nativeLogo nativeCopyright nativeBg showLoginBtn isMorrowen
  supportAd company beianNumber adSdkLaunchOptions hasCfgSubpackage query`.split(/\s+/);

const LONG_SCREEN = 2.15;
/** Stored ids are at most this long and printable. Anything else comes from a damaged storage, and the server would refuse it. */
const DEVICE_ID = /^_[!-~]{20,63}$/;
const LONGEST_TOKEN = 2000;
const SIGNS = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** Converts a launch option or stored text to a number; 0 if it is none. */
const number = (text: string | null): number => Number(text) || 0;

function take(facts: DeviceFacts, from: string, to: string): void {
  const value = facts[from];
  if (value !== undefined && value !== null && value !== '') Object.assign(AppInfo, { [to]: value });
}

/** Returns the device id. Creates and stores one if necessary. */
function deviceId(): string {
  const known = storage.getItem('kqpw_virtual_mac');
  if (known && DEVICE_ID.test(known)) return known;
  const signs = Array.from({ length: 20 }, () => SIGNS[Math.floor(Math.random() * SIGNS.length)]);
  const made = `_${AppInfo.FirstName}${signs.join('')}`;
  storage.setItem('kqpw_virtual_mac', made);
  return made;
}

/** Returns the channel id. The one of the first start is kept permanently. */
function channelId(facts: DeviceFacts): number {
  const stored = number(storage.getItem('channelid'));
  if (stored) return stored;
  const found = number(launchOption('channel')) || facts.channelId || AppInfo.AgentID;
  storage.setItem('channelid', String(found));
  return found;
}

function clueToken(): string {
  const stored = storage.getItem('cluetoken');
  if (stored && stored.length <= LONGEST_TOKEN) return stored;
  const given = launchOption('clue_token').slice(0, LONGEST_TOKEN);
  if (given) storage.setItem('cluetoken', given);
  return given;
}

/** Fills `AppInfo` from the device, the launch options and the storage. Must run before the game starts. */
export async function learnDevice(stage: Stage): Promise<DeviceFacts> {
  const facts: DeviceFacts = { ...(await platform.getDevice().catch(console.error)) };
  facts.os ??= system.os;
  facts.query ??= platform.launchOptions?.query;
  facts.agentId ??=
    number(launchOption('agentId')) || (globalThis as { __AGENT_ID__?: number }).__AGENT_ID__ || undefined;
  for (const [from, to] of Object.entries(RENAMED)) take(facts, from, to);
  for (const name of SAME) take(facts, name, name);
  facts.country ??= launchOption('country') || undefined;
  AppInfo.useQRCodeInfull = AppInfo.inChina && facts.os === 'Windows PC' && AppInfo.InfullType === 0;
  take(facts, 'country', 'country');
  if (launchOption('ckState') === '1') AppInfo.ckState = true;
  if (facts.inChina === undefined || facts.inChina === null) facts.inChina = homeland(facts.os);
  if (launchOption('showLog') === '1') AppInfo.showLog = true;
  take(facts, 'inChina', 'inChina');
  take(facts, 'haveSSSdk', 'haveSSSdk');
  AppInfo.lang = AppInfo.inChina ? 'cn' : 'tw';
  AppInfo.Mac = facts.mac || deviceId();
  AppInfo.ChannelID = channelId(facts);
  AppInfo.AdsID = number(launchOption('exGameAds')) || facts.adsId || 0;
  AppInfo.ClueToken = clueToken();
  if ((facts.topSafe ?? facts.bottomSafe ?? null) === null) {
    facts.pageKnowsSafe = true;
    if (stage.stageHeight / stage.stageWidth > LONG_SCREEN) Object.assign(facts, { topSafe: 44, bottomSafe: 34 });
  }
  AppInfo.noInfull = !AppInfo.testMode && AppInfo.InfullType === 0;
  AppInfo.TTIOSPay = AppInfo.FirstName === 'tt_' && facts.os === 'iOS';
  AppInfo.MYIOSPay = AppInfo.FirstName === 'zfb_' && facts.os === 'iOS';
  return facts;
}

function homeland(os: string | undefined): boolean | undefined {
  if (RuntimeUtil.isRuntime && os === 'Android') return false;
  const option = launchOption('inChina');
  return ['true', 'false'].includes(option) ? option === 'true' : undefined;
}
