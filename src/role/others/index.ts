export { OtherPlayerInfoAttrItem } from './OtherPlayerInfoAttrItem';
export { OtherPlayerInfoPanel } from './OtherPlayerInfoPanel';
export { OtherPlayerReportPanel } from './OtherPlayerReportPanel';
