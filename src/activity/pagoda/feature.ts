/*
 * Ties the pagoda event's entry icon, red dot and window jumps together; the icon rule and the
 * feature share isRed, which gives false while there is no activity data.
 */
import { feature } from '../../core/modules/feature';
import { activity } from '../../ui/entries/activity';
import { ActivityPagodaData } from './ActivityPagodaData';
import { PAGODA } from './rows';

const isRed = (): boolean => !!ActivityPagodaData.getActivityData()?.isShowRedPoint();

export const PagodaIconRule = activity({
  type: PAGODA,
  window: 'PagodaMainPanel',
  red: isRed,
  draw: (rule) => rule.setIcon('entry_pagoda'),
});

/** A pagoda with five layers, and a box for each draw. */
export const pagoda = feature({
  red: {
    PagodaIcon: isRed,
  },
  jumps: { 2301: ['PagodaMainPanel'], 2303: ['PagodaShopView'] },
});
