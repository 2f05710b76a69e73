import { resources, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type DownloadCache, qgAdapter } from '../../launcher/cache/DownloadCache';
import { MainEx } from '../MainEx';

/** The picture beside a sheet on the device. The resource lists do not name it. */
async function pictureOf(cache: DownloadCache, sheet: string): Promise<string | undefined> {
  try {
    const { file } = JSON.parse(new TextDecoder().decode(await cache.read(sheet)));
    return `${cache.path.dirname(sheet)}/${file}`;
  } catch {
    return undefined;
  }
}

/** Deletes downloaded files that are no longer in any resource list. Runs once after each change of the lists. */
export async function minifyCache(cache: DownloadCache | undefined = qgAdapter): Promise<void> {
  if (!cache) return;
  const lists = ['main', `${AppInfo.lang}_main`, 'start', 'features', 'own'].map((name) =>
    MainEx.Instance.getDefaultResJson(name),
  );
  const fingerprint = lists.join('');
  if (storage.getItem('lastRes') === fingerprint) return;
  const place = (url: string) => cache.path.getLocalFilePath(`${AppInfo.RES_URL_PREFIX}resource/${url}`);
  const listed = Object.values(resources.config.fileSystem.fsData);
  const kept = new Set([...lists, ...listed.map(({ url }) => url)].map(place));
  const found = new Set(await cache.files());
  for (const { type, url } of listed) {
    const path = place(url);
    if (type === 'sheet' && path && found.has(path)) kept.add(await pictureOf(cache, path));
  }
  for (const path of found) {
    if (kept.has(path)) continue;
    console.log(`rm ${path}${(await cache.remove(path)) ? ' ok' : ' fail'}`);
  }
  storage.setItem('lastRes', fingerprint);
}
