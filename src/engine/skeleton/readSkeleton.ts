import { AtlasAttachmentLoader, BinaryInput, type SkeletonData, TextureAtlas } from '@esotericsoftware/spine-core';
import { readBinary, readJson, type SkeletonJsonFile } from './checked';

/** Figures must be exported for this version of the runtime. Others are built differently, and would move wrongly or not at all. */
export const RUNTIME = '4.3';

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

/** What stands before the version: two numbers, in older files a text. */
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

/** Refuses what was exported for another version. Small hand-made files do not say one. */
function checkVersion(version = RUNTIME): void {
  if (!`${version}.`.startsWith(`${RUNTIME}.`))
    throw new Error(`it was exported for version ${version} of the skeletal runtime, ${RUNTIME} is needed`);
}

const atlases = new WeakMap<SkeletonData, TextureAtlas>();

/** Where the pictures of a skeleton come from. */
export const atlasOf = (data: SkeletonData | null): TextureAtlas | undefined => (data ? atlases.get(data) : undefined);

/** Reads a skeleton file, as bytes or as JSON. */
export function readSkeleton(file: ArrayBuffer | object, atlas: TextureAtlas | null): SkeletonData {
  const json: SkeletonJsonFile | null = file instanceof ArrayBuffer ? null : file;
  checkVersion(json ? json.skeleton?.spine : versionOf(file as ArrayBuffer));
  const loader = atlas ? new AtlasAttachmentLoader(atlas) : new BareLoader();
  const data = json ? readJson(json, loader) : readBinary(file as ArrayBuffer, loader);
  if (atlas) atlases.set(data, atlas);
  return data;
}
