import { AtlasAttachmentLoader, BinaryInput, type SkeletonData, TextureAtlas } from '@esotericsoftware/spine-core';
import { readBinary, readJson, type SkeletonJsonFile } from './checked';

/** The runtime version for which skeletons must be exported. Other versions have a different file format. */
export const RUNTIME = '4.3';

/** Loader for skeletons without pictures. They are invisible but can still move attached objects. */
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

/** Readers for the data before the version number: two numbers, or a text in older files. */
const BEFORE = [(file: BinaryInput) => file.readInt32() + file.readInt32(), (file: BinaryInput) => file.readString()];

function versionOf(file: ArrayBuffer): string {
  for (const skip of BEFORE)
    try {
      const input = new BinaryInput(file);
      skip(input);
      const version = input.readString() ?? '';
      if (/^\d+\.\d+[\w.-]*$/.test(version)) return version;
    } catch {}
  throw new Error('this is no figure');
}

/** Throws if the file was exported for another version. Small hand-made files contain no version. */
function checkVersion(version = RUNTIME): void {
  if (!`${version}.`.startsWith(`${RUNTIME}.`))
    throw new Error(`it was exported for version ${version} of the skeletal runtime, ${RUNTIME} is needed`);
}

const atlases = new WeakMap<SkeletonData, TextureAtlas>();

/** The atlas with the pictures of a skeleton. */
export const atlasOf = (data: SkeletonData | null): TextureAtlas | undefined => (data ? atlases.get(data) : undefined);

/** Reads a skeleton file in binary or JSON format. */
export function readSkeleton(file: ArrayBuffer | object, atlas: TextureAtlas | null): SkeletonData {
  const json: SkeletonJsonFile | null = file instanceof ArrayBuffer ? null : file;
  checkVersion(json ? json.skeleton?.spine : versionOf(file as ArrayBuffer));
  const loader = atlas ? new AtlasAttachmentLoader(atlas) : new BareLoader();
  const data = json ? readJson(json, loader) : readBinary(file as ArrayBuffer, loader);
  if (atlas) atlases.set(data, atlas);
  return data;
}
