export { ActivityKnifeRewardData } from './ActivityKnifeRewardData';
export { KnifeRewardIconRule, KnifeRewardShopIconRule, knives } from './feature';
export { KnifeRewardCurrencyItem, KnifeRewardMainPanel, KnifeRewardTipItem } from './KnifeRewardMainPanel';
export { KnifeRewardPreviewItem, KnifeRewardPreviewPanel } from './KnifeRewardPreviewPanel';
export { KnifeRewardShopPanel } from './KnifeRewardShopPanel';
export { KnifeRewardItemIcon, KnifeRewardStrip } from './KnifeRewardStrip';
export { KnifeRewardWoodItem } from './KnifeRewardWoodItem';
export { KnifeGetSpRewardPanel, KnifeRewardSpRewardListItem, KnifeShowSpRewardPanel } from './pool';
