export { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
export { SnowmanMakeIconRule, snowmen } from './feature';
export { SnowmanMakingGalleryItem, SnowmanMakingGalleryPanel, SnowmanMakingGalleryPop } from './gallery';
export * from './making';
export * from './pass';
export { SnowmanDraw } from './SnowmanDraw';
export { SnowmanMakingBodyItem } from './SnowmanMakingBodyItem';
export { SnowmanMakingDrawPoolItem, SnowmanMakingDrawPoolPanel } from './SnowmanMakingDrawPoolPanel';
export { SnowmanMakingMainPanel, SnowmanMakingMainRewardItem, SnowmanPool } from './SnowmanMakingMainPanel';
export { SnowmanMakingPanel } from './SnowmanMakingPanel';
export {
  SnowmanMakingResultPanel,
  SnowmanMakingResultRewardItem,
  SnowmanMakingStarItem,
} from './SnowmanMakingResultPanel';
