import { encodeUtf8, launchOption, toBase64 } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { RuntimeUtil } from '../host/RuntimeUtil';
import { settings } from '../settings';

const TEST_PAGE = '/agent/87654321/index.html';

/** Returns the address of the start page for this build and region. */
export function entryPage(): string {
  const { entryHosts } = settings;
  const { inChina, testMode, AgentID, country } = AppInfo;
  const host = testMode
    ? inChina
      ? entryHosts.mainlandTest
      : entryHosts.overseasTest
    : inChina
      ? entryHosts.mainland
      : entryHosts.overseas;
  const path = testMode ? TEST_PAGE : inChina ? '/index.html' : `/agent/${AgentID}/index.html`;
  // Without configured hosts, all regions use the same page.
  const address = host ? host + path : (globalThis.location?.href.split(/[?#]/)[0] ?? path);
  // Without this option, the next page would not know that it runs in the app.
  const native = launchOption('native') === '1' ? '&native=1' : '';
  return `${address}?inChina=${inChina}${country ? `&country=${encodeURIComponent(country)}` : ''}${native}`;
}

const remember = (key: string, value: string): Promise<unknown> =>
  RuntimeUtil.callNativeCmd('setUserDefault', { key, value });

/** Sets the start page of the native app to that of the current region. Returns true if it has changed. */
export async function updateEntry(): Promise<boolean> {
  const address = entryPage();
  const here = globalThis.location?.href ?? '';
  // Also in an app that serves the page itself: it would reload forever.
  if (here.split('?')[0] === address.split('?')[0]) return false;
  const served = AppInfo.OSName === 'iOS' && here.includes('127.0.0.1');
  if (served) await remember(AppInfo.testMode ? 'rlGameTest' : 'rlGame', toBase64(encodeUtf8(address)));
  if (AppInfo.country) await remember('server_country', AppInfo.country);
  if (globalThis.location) globalThis.location.href = address;
  return true;
}
