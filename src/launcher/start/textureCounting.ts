import { type BitmapData, resources, Texture, textureUse } from '../../engine';

const KEEP = 15_000;
const waiting = new Map<BitmapData, ReturnType<typeof setTimeout>>();

/** Called when a texture is shown. Its pixels are kept. */
export function retainTexture(texture: Texture): void {
  const pixels = texture.bitmapData;
  if (!pixels) return;
  pixels.refCount++;
  clearTimeout(waiting.get(pixels));
  waiting.delete(pixels);
}

/** Called when a texture is no longer shown. Its pixels are freed after a while, and loaded again if they are needed later. */
export function releaseTexture(texture: Texture): void {
  const pixels = texture.bitmapData;
  if (!pixels?.refCount) return;
  pixels.refCount--;
  if (pixels.refCount || waiting.has(pixels)) return;
  waiting.set(
    pixels,
    setTimeout(() => free(pixels, texture.disposeBitmapData), KEEP),
  );
}

function free(pixels: BitmapData, whole: boolean): void {
  waiting.delete(pixels);
  const info = pixels.resourceInfo;
  // Only free pixels that can be loaded again and were not freed already.
  if (pixels.refCount || pixels.disposed || !info) return;
  resources.destroy(whole ? info.name : info.name.replace(/_png$/, '_json'));
  pixels.dispose();
}

/** Loads the texture of a visible picture again after its pixels were freed. */
async function restore(picture: { texture: Texture | null }): Promise<void> {
  const lost = picture.texture;
  const name = lost?.resourceInfo?.name;
  if (!name) return;
  const found = await resources.tryLoad(name);
  // A placeholder, which has no `resourceInfo`, would stay for good.
  if (found instanceof Texture && found.resourceInfo && picture.texture === lost) picture.texture = found;
}

export function countTextures(): void {
  textureUse.watcher = { shown: retainTexture, hidden: releaseTexture, restore };
}
