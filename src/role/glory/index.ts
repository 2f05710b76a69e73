export { GloryDetailDescItem, GloryDetailHistoryItem, GloryDetailTotalItem, GloryMainInfoItem } from './cells';
export { GloryModel } from './GloryModel';
export { GloryDetailInfoPanel, GloryMainPanel, GloryRewardPop } from './windows';
