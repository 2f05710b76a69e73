import { featureEntries, featureWith } from '../../core/modules/feature';
import type { Attributes } from '../../ui/values/attributes';

/** The numbers of all sources. */
export const sources = (): number[] => featureEntries('attributes').map(([slot]) => Number(slot));

/** Current attributes of a source; empty if its feature has been removed. */
export const askSource = (slot: number): Attributes => featureWith('attributes', slot)?.attributes?.[slot]() ?? {};
