export { GloryDetailDescItem, GloryDetailHistoryItem, GloryDetailTotalItem, GloryMainInfoItem } from './cells';
export { glory } from './feature';
export { GloryModel } from './GloryModel';
export { ChatGloryDetailPanel, GloryDetailInfoPanel, GloryMainPanel, GloryRewardPop } from './windows';
