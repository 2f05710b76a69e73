/*
 * Consists of its type alone, without operations or other handlers.
 */
import { SELECTION } from '../../../src/activity/packShops/rules';
import type { Kind } from '../Kind';

export const selectionPacks: Kind = { type: SELECTION };
