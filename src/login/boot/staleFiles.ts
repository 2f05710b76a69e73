import { resources, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type DownloadCache, downloadCache } from '../../launcher/cache/downloadCache';
import { MainEx } from '../MainEx';

/** Removes downloaded files that no list of resources names any more, once after every change of the lists. */
export async function minifyCache(cache: DownloadCache | undefined = downloadCache): Promise<void> {
  if (!cache) return;
  const lists = ['main', `${AppInfo.lang}_main`, 'start'].map((name) => MainEx.Instance.getDefaultResJson(name));
  const fingerprint = lists.join('');
  if (storage.getItem('lastRes') === fingerprint) return;
  const root = cache.localPath(`${AppInfo.RES_URL_PREFIX}resource/`) ?? '';
  const kept = new Set([...lists, ...Object.values(resources.config.fileSystem.fsData).map(({ url }) => url)]);
  for (const path of await cache.files(['https'])) {
    if (path.startsWith(root) && kept.has(path.slice(root.length))) continue;
    console.log(`rm ${path}${(await cache.remove(path)) ? ' ok' : ' fail'}`);
  }
  storage.setItem('lastRes', fingerprint);
}
