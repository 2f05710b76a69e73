import { MessageDef } from '../../core/bus/MessageDef';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry, opens, redOf, Type } from '../../ui/entries';
import type { AuctionRecordPart } from './messages';
import { AUCTION } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    auctionInfo: AuctionRecordPart;
  }
}

const { RED_POINT_UPDATE, AUCTION_INFO_UPDATE, AUCTION_RECORD_UPDATE, AUCTION_RECORD_REWARD_UPDATE } = MessageDef;

/** The house has a place among the activities while somebody can go there. */
export const AuctionIconRule = Type()(
  entry({
    window: 'AuctionMainWin',
    shown: () => opens('AuctionMainWin'),
    events: [`SYSTEM_UNLOCK_UPDATE ${AUCTION}`, 'AUCTION_RECORD_UPDATE'],
  }),
);

export const auction = feature({
  system: AUCTION,
  red: {
    Auction: redOf(AuctionIconRule),
    AuctionSurpassed: {
      when: () =>
        GameModules.AuctionModel.getFristAuctionOpenCofig()?.isPlayer === 1 &&
        !GameModules.TemporaryRecordsModel.checkLoginRecord('AuctionSurpassedRead'),
      after: () => [RED_POINT_UPDATE, AUCTION_INFO_UPDATE],
    },
    AuctionRecord: {
      when: () => GameModules.AuctionModel.checkAuctionRecordIsReceive(),
      after: () => [RED_POINT_UPDATE, AUCTION_RECORD_UPDATE, AUCTION_RECORD_REWARD_UPDATE],
    },
  },
  record: { auctionInfo: (info) => GameModules.AuctionModel.initData(info) },
  jumps: { 601: ['AuctionMainWin'] },
});
