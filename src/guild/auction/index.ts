export { AuctionModel } from './AuctionModel';
export { AuctionIconRule, auction } from './feature';
