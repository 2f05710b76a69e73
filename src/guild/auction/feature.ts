/*
 * Describes the auction house to the module framework: when its icon shows, what lights its red
 * dots, where its login data goes and which window jump 601 opens. GameModules is read inside
 * functions, so the model is looked up on each call and not while this module loads.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry, opens, Type } from '../../ui/entries';
import type { AuctionRecordPart } from './messages';
import { AUCTION } from './rules';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    auctionInfo: AuctionRecordPart;
  }
}

/** Icon in the activity area, visible while the auction house is accessible. */
export const AuctionIconRule = Type()(
  entry({
    window: 'AuctionMainWin',
    shown: () => opens('AuctionMainWin'),
  }),
);

export const auction = feature({
  system: AUCTION,
  red: {
    Auction: { icon: AuctionIconRule, when: AuctionIconRule.checkShowRedPoint },
    // Without an open config row the comparison is false and the login record is not consulted.
    AuctionSurpassed: () =>
      GameModules.AuctionModel.getFristAuctionOpenCofig()?.isPlayer === 1 &&
      !GameModules.TemporaryRecordsModel.checkLoginRecord('AuctionSurpassedRead'),
    AuctionRecord: () => GameModules.AuctionModel.checkAuctionRecordIsReceive(),
  },
  record: { auctionInfo: (info) => GameModules.AuctionModel.initData(info) },
  jumps: { 601: ['AuctionMainWin'] },
});
