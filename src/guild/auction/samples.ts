/*
 * Supplies opening arguments and stand-by data for showing auction windows with sample content.
 * Each function first puts what its window reads into the client's models, then returns the
 * arguments for opening it. The auctions go through onAuctionInfo, the model's handler for auction
 * data.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { putRecord } from '../../growth/base/records';
import { GameServer } from '../../net/clock/GameServer';
import { poster } from '../../ui/popups/posters/sample';
import type { ShownAuction } from './messages';
import { Market, Status } from './rules';

/**
 * Without a bidderId, stepsOf starts at 0 steps, so the least bid is the price itself, 200, below
 * the buyout of 700. The past sales copy this object and count their ids down to 999998 and
 * 999997, so the three ids differ.
 */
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

/** Past sales: to a player with a long name and to an anonymous one. */
const deals = (): ShownAuction[] =>
  ['Maximilian Ott', ''].map((bidderName, i) => ({
    ...chest,
    id: chest.id - 1 - i,
    status: Status.Sold,
    time: GameServer.serverTimeMilli - 3_600_000 * (i + 1),
    item: { id: [5044, 16_711][i], count: 1 },
    price: 1_234_567,
    bidderName,
  }));

/** Simulates offers and sales on the client. */
const market = () => GameModules.AuctionModel.onAuctionInfo({ auctions: [chest], deals: deals() });

export const samples: Samples = {
  AuctionSlapPicView: poster,
  AuctionMarkUpPanel() {
    market();
    return [chest.id];
  },
  AuctionRecordShowPanel() {
    market();
    return [];
  },
  /** Adds artifacts that can be sold on the client only. */
  AuctionRecoveryPanel() {
    const { ArtifactModel: model } = GameModules;
    const attr = { type: 105, value: 1400, level: 60 };
    // The copies get uids 999990 to 999992 and skillLv 0 to 2, so the rows differ in identity and
    // in stars.
    for (const [i, id] of [16_411, 16_521, 16_631].entries())
      putRecord(model.getArtifactInfo()[1], {
        ...model.getMainArtifactData()!,
        uid: 999_990 + i,
        id,
        attr,
        skillLv: i,
      });
    return [];
  },
  AuctionListReadyPricePanel() {
    // Needs a main artifact, as its id is read to build the goods.
    const artifact = GameModules.ArtifactModel.getMainArtifactData()!;
    return [{ item: { id: artifact.id, count: 1 }, detail: { artifact } }];
  },
};
