/*
 * Only the type is set; there are no operations or handlers.
 */
import { SPECIAL } from '../../../src/activity/packShops/rules';
import type { Kind } from '../Kind';

export const specialOffers: Kind = { type: SPECIAL };
