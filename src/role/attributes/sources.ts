import { featureWith, joined } from '../../core/modules/feature';
import type { Attributes } from '../../ui/values/attributes';

/** The numbers of all sources. */
export const sources = (): number[] => joined('attributes').map(([slot]) => Number(slot));

/** What a source gives now. A system that is not built yet gives nothing. */
export const askSource = (slot: number): Attributes => featureWith('attributes', slot)?.attributes?.[slot]() ?? {};
