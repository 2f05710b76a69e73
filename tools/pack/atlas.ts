/*
 * Parses the text of a Spine atlas with the Spine library and reduces each page and region to the
 * plain values that are packed.
 */
import { TextureAtlas } from '@esotericsoftware/spine-core';
import type { AtlasPage } from '../../src/core/config/atlas';

/** An atlas as artists deliver it → its pages, to be packed. */
export function atlasPages(text: string): AtlasPage[] {
  return new TextureAtlas(text).pages.map(({ name, minFilter, magFilter, uWrap, vWrap, regions }) => ({
    name: name.replace(/\.png$/, ''),
    minFilter,
    magFilter,
    uWrap,
    vWrap,
    regions: regions.map((region) => {
      const { x, y, width, height, offsetX, offsetY, originalWidth, originalHeight, degrees } = region;
      // The result has only a yes or no for rotation: 0 and 360 count as upright, 90 as rotated,
      // and 180 or 270 must fail.
      if (degrees % 360 !== 0 && degrees !== 90) throw new Error(`${region.name} is turned by ${degrees} degrees`);
      const rotated = degrees === 90;
      return { name: region.name, rotated, x, y, width, height, offsetX, offsetY, originalWidth, originalHeight };
    }),
  }));
}
