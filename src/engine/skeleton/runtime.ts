/** The parts of the skeletal runtime that figures are built on. */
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
