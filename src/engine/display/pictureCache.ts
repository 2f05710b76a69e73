import { drawWithOthers, hasChanged } from './changes';
import type { DisplayObject } from './DisplayObject';
import type { Drawn } from './drawQueue';

const cached = new Set<DisplayObject>();

/** Draws an object into a picture, which is shown from then on. */
export function keepPicture(object: DisplayObject): void {
  cached.add(object);
  object.node.cacheAsTexture(true);
}

export function dropPicture(object: DisplayObject): void {
  if (cached.delete(object)) drawWithOthers(object.node);
}

/** Takes all cached pictures again after the graphics card has lost them. */
export function renewAllPictures(): void {
  for (const object of cached) object.node.updateCacheTexture();
}

/**
 * Renews cached pictures whose content has changed. Called before each frame is drawn. `drawn` contains the texts and shapes that were just
 * drawn again.
 */
export function renewPictures(drawn: readonly Drawn[]): void {
  if (!cached.size) return;
  for (const object of cached) if (hasChanged(object.node.renderGroup)) object.node.updateCacheTexture();
  for (const object of drawn as unknown as DisplayObject[])
    for (let p: DisplayObject | null = object; p; p = p.parent) if (cached.has(p)) p.node.updateCacheTexture();
}
