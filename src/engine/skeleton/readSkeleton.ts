import {
  AtlasAttachmentLoader,
  SkeletonBinary,
  type SkeletonData,
  SkeletonJson,
  TextureAtlas,
} from '@esotericsoftware/spine-core';

/** A skeleton without pictures: it moves, carries other things and shows nothing. */
class BareLoader extends AtlasAttachmentLoader {
  constructor() {
    super(new TextureAtlas(''));
  }

  override newRegionAttachment(): never {
    return null as never;
  }

  override newMeshAttachment(): never {
    return null as never;
  }
}

const atlases = new WeakMap<SkeletonData, TextureAtlas>();

/** Where the pictures of a skeleton come from. */
export const atlasOf = (data: SkeletonData | null): TextureAtlas | undefined => (data ? atlases.get(data) : undefined);

/** Reads a skeleton file, as bytes or as JSON. */
export function readSkeleton(file: ArrayBuffer | object, atlas: TextureAtlas | null): SkeletonData {
  const loader = atlas ? new AtlasAttachmentLoader(atlas) : new BareLoader();
  const data =
    file instanceof ArrayBuffer
      ? new SkeletonBinary(loader).readSkeletonData(file)
      : new SkeletonJson(loader).readSkeletonData(file);
  if (atlas) atlases.set(data, atlas);
  return data;
}
