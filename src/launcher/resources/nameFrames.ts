import { resources, SpriteSheet } from '../../engine';

/** From now on the frames of a sheet that is loaded by its address are found by their own names. */
export function nameFrames(host = resources): void {
  const { loadByUrl } = host;
  host.loadByUrl = async (url, type) => {
    const data = await loadByUrl.call(host, url, type);
    if (data instanceof SpriteSheet)
      for (const name of data.textures.keys()) host.config.alias[name] = `${url}#${name}`;
    return data;
  };
}
