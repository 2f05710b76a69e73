export { AuctionMainWin } from './AuctionMainWin';
export { AuctionMarkUpPanel } from './AuctionMarkUpPanel';
export { AuctionModel } from './AuctionModel';
export { AuctionPlayerBiddingPanel } from './AuctionPlayerBiddingPanel';
export { AuctionSlapPicView } from './AuctionSlapPicView';
export { AuctionSortIamge, AuctionSystemBiddingPanel } from './AuctionSystemBiddingPanel';
export { AuctionBiddingItem, AuctionItemIcon, AuctionListItem } from './cells';
export { AuctionIconRule, auction } from './feature';
export { AuctionRecordItem, AuctionRecordPanel, AuctionRecordShowItem, AuctionRecordShowPanel } from './records';
export {
  AuctionListPanel,
  AuctionListReadyItem,
  AuctionListReadyPanel,
  AuctionListReadyPricePanel,
  AuctionRecoveryItem,
  AuctionRecoveryPanel,
} from './selling';
