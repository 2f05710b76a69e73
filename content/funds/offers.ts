/*
 * Defines the offers that unlock the funds. The order of fundOffers matters, as tables.ts matches
 * them to its funds by position.
 */
import { LimitType, ShopTab } from '../../src/shop/shop/rows';
import { type Offer, passSides, RIBBON } from '../shop/goods';

/** The contents of funds are received step by step. */
export const fundOffers = passSides(19_000_601, {
  境界基金: 30,
  历练基金: 30,
  宝箱基金: 18,
  活跃基金: 12,
  降妖基金: 12,
  灵田基金: 12,
});

/**
 * Gives nothing itself; the daily rewards are in Activity13Config.
 */
export const weekOffer: Offer = {
  id: 11_013_001,
  tab: ShopTab.Activities,
  called: '七日基金',
  gives: {},
  yuan: 68,
  ...RIBBON,
  limit: 1,
  limitType: LimitType.Event,
};

export const offers: Offer[] = [...fundOffers, weekOffer];
