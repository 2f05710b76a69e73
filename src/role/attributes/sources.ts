import { featureWith, joined } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { Operation } from '../../core/modules/registry';
import type { Attributes } from '../../ui/values/attributes';

/** The number of a source, the model that knows what it gives, and how that is asked. */
type Source = readonly [slot: number, ...owner: Operation];

/** What makes the player stronger. A feature that is built says so in `feature.ts`. */
const SOURCES: readonly Source[] = [
  [12, 'FishingModel', 'getAttrs'],
  [17, 'HomelandModel', 'getAttrs'],
];

/** The numbers of all sources. */
export const sources = (): number[] => [
  ...new Set([...SOURCES.map(([slot]) => slot), ...joined('attributes').map(([slot]) => Number(slot))]),
];

/** What a source gives now. A system that is not built yet gives nothing. */
export function askSource(slot: number): Attributes {
  const given = featureWith('attributes', slot)?.attributes?.[slot];
  if (given) return given() ?? {};
  const [, ...operation] = SOURCES.find(([number]) => number === slot)!;
  return (GameModules.call(...operation) as Attributes | undefined) ?? {};
}
