/** The parts of the spine runtime that the game uses. */
export {
  type Animation,
  type Bone,
  ClippingAttachment,
  type Event as SkeletonEvent,
  MeshAttachment,
  MixFrom,
  Physics,
  RegionAttachment,
  Skeleton,
  SkeletonClipping,
  SkeletonData,
  type Slot,
  TextureAtlas,
  TextureAtlasPage,
  TextureAtlasRegion,
  type TrackEntry,
} from '@esotericsoftware/spine-core';
