import { type Known, registry } from '../core/modules/registry';
import { unloadedPictures } from '../core/resources/pictures';
import { resources } from '../engine';

/**
 * Loads the pictures of a window that the player will probably open next, so that it is complete from the beginning. `more` are pictures that its
 * skin does not name, such as the ground of a chapter.
 */
export function preloadWindow<Name extends string>(name: Known<Name>, ...more: readonly string[]): void {
  if (!registry.has(name)) return;
  for (const picture of [...unloadedPictures(name), ...more]) if (picture) void resources.tryLoad(picture, -1);
}
