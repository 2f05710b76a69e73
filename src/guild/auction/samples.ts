import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { poster } from '../../ui/popups/posters/sample';
import type { ShownAuction } from './messages';
import { Market, Status } from './rules';

const chest: ShownAuction = {
  id: 999_999,
  type: Market.Royal,
  status: Status.Open,
  time: 0,
  item: { id: 5044, count: 3 },
  playerId: '',
  bidderName: '',
  price: 200,
  fixedValue: 700,
  payType: 1,
  payId: 1,
  hidename: 0,
  hasOffer: false,
};

export const samples: Samples = {
  AuctionSlapPicView: poster,
  /** Simulates an auction of a chest on the client. */
  AuctionMarkUpPanel() {
    const { AuctionModel: model } = GameModules;
    if (!model.getAuctionByUid(chest.id)) model.onAuctionInfo({ auctions: [chest], deals: [] });
    return [chest.id];
  },
  AuctionListReadyPricePanel() {
    const artifact = GameModules.ArtifactModel.getMainArtifactData()!;
    return [{ item: { id: artifact.id, count: 1 }, detail: { artifact } }];
  },
};
