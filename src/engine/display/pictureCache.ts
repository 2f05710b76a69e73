import { drawWithOthers, hasChanged } from './changes';
import type { DisplayObject } from './DisplayObject';
import type { Drawn } from './drawQueue';

const cached = new Set<DisplayObject>();

/** Draws an object once, and shows that picture from then on. */
export function keepPicture(object: DisplayObject): void {
  cached.add(object);
  object.node.cacheAsTexture(true);
}

export function dropPicture(object: DisplayObject): void {
  if (cached.delete(object)) drawWithOthers(object.node);
}

/** The graphics card has lost what was drawn. */
export function renewAllPictures(): void {
  for (const object of cached) object.node.updateCacheTexture();
}

/** Before a frame is drawn: takes new pictures of what has changed inside. `drawn` are texts and the like that are new. */
export function renewPictures(drawn: readonly Drawn[]): void {
  if (!cached.size) return;
  for (const object of cached) if (hasChanged(object.node.renderGroup)) object.node.updateCacheTexture();
  for (const object of drawn as unknown as DisplayObject[])
    for (let p: DisplayObject | null = object; p; p = p.parent) if (cached.has(p)) p.node.updateCacheTexture();
}
