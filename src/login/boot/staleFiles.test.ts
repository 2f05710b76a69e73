/*
 * Tests the clean-up of downloaded files against a cache whose files are entries of a map.
 * `minifyCache` deletes from that map, and the remaining keys are compared with the expected ones.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { resources, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { DownloadCache } from '../../launcher/cache/DownloadCache';
import { Main } from '../../launcher/start/Main';
import { minifyCache } from './staleFiles';

// Restores only the spies. The values assigned directly to `system`, `AppInfo` and the resource
// configuration stay.
afterEach(() => {
  vi.restoreAllMocks();
});

test('after a change of the lists, only files that they contain and the pictures of their sheets stay on the device', async () => {
  system.os = 'Android';
  const root = '/user/https/cdn.test/resource';
  // The numbers of the sheet and its picture differ, so the picture can be found only by reading
  // the sheet. The 'gone' pair is in no list, so both its files must go.
  const texts: Record<string, string> = {
    'main_2.bin': '',
    'main_1.bin': '',
    'art/ui_2.json': '{"file":"ui_7.png","frames":{}}',
    'art/ui_7.png': '',
    'art/ui_6.png': '',
    'art/gone_1.json': '{"file":"gone_1.png","frames":{}}',
    'art/gone_1.png': '',
  };
  const files = new Map(Object.entries(texts).map(([name, text]) => [`${root}/${name}`, text]));
  const cache = new DownloadCache({
    qg_getUserPath: ({ path }: { path: string }) => `/user/${path}`,
    qg_readFileAsync: async ({ filePath }: { filePath: string }) =>
      new TextEncoder().encode(files.get(filePath)).buffer,
    qg_removeFileAsync: async ({ filePath }: { filePath: string }) => files.delete(filePath),
  } as never);
  vi.spyOn(cache, 'files').mockImplementation(async () => [...files.keys()]);
  // Makes 'main_2.bin' the current list and 'main_1.bin' an outdated one.
  vi.spyOn(Main, 'Instance', 'get').mockReturnValue({ getDefaultResJson: (name: string) => `${name}_2.bin` } as never);
  vi.spyOn(console, 'log').mockImplementation(() => {});
  AppInfo.RES_URL_PREFIX = 'https://cdn.test/';
  resources.config.fileSystem.addFile({ name: 'ui_json', type: 'sheet', url: 'art/ui_2.json' });
  await minifyCache(cache);
  // A map keeps the order of insertion, so the order here must follow `texts`.
  expect([...files.keys()]).toEqual(['main_2.bin', 'art/ui_2.json', 'art/ui_7.png'].map((name) => `${root}/${name}`));
});
