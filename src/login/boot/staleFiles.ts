import { resources, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type DownloadCache, qgAdapter } from '../../launcher/cache/DownloadCache';
import { MainEx } from '../MainEx';

/** Deletes downloaded files that are no longer in any resource list. Runs once after each change of the lists. */
export async function minifyCache(cache: DownloadCache | undefined = qgAdapter): Promise<void> {
  if (!cache) return;
  const lists = ['main', `${AppInfo.lang}_main`, 'start', 'features', 'own'].map((name) =>
    MainEx.Instance.getDefaultResJson(name),
  );
  const fingerprint = lists.join('');
  if (storage.getItem('lastRes') === fingerprint) return;
  const place = (url: string) => cache.path.getLocalFilePath(`${AppInfo.RES_URL_PREFIX}resource/${url}`);
  const files = Object.values(resources.config.fileSystem.fsData).map(({ url }) => url);
  const kept = new Set([...lists, ...files].map(place));
  for (const path of await cache.files()) {
    if (kept.has(path)) continue;
    console.log(`rm ${path}${(await cache.remove(path)) ? ' ok' : ' fail'}`);
  }
  storage.setItem('lastRes', fingerprint);
}
