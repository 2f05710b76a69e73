import { resources, SpriteSheet } from '../../engine';

/** Makes the frames of sprite sheets available by their own names, for sheets that are loaded by address. */
export function nameFrames(host = resources): void {
  const { loadByUrl } = host;
  host.loadByUrl = async (url, type) => {
    const data = await loadByUrl.call(host, url, type);
    if (data instanceof SpriteSheet)
      for (const name of data.textures.keys()) host.config.alias[name] = `${url}#${name}`;
    return data;
  };
}
