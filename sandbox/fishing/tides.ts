import { tideAt } from '../../src/modes/fishing/rules';
import type { WorldContext } from '../core/Context';
import type { Haul } from './catches';
import { tablesOf } from './record';

/** Chance that a fish brings a second one during the tide. */
export const TIDE_DOUBLES = 0.35;
const [CAST_MS, BIG_MS] = [4000, 2000];

/** Time in s at which the tides of a world began. */
export const tidesBegan = ({ server, worldId }: WorldContext): number =>
  Math.floor(server.worlds.get(worldId)!.openedAt / 1000);

export function isTide(context: WorldContext): boolean {
  const base = tablesOf(context).FishBaseConfig;
  return !!base && tideAt(base, tidesBegan(context), Math.floor(context.now / 1000)).isTide;
}

/** Time at which the fishing line is back. */
export const endOf = ({ now }: WorldContext, { bigger }: Haul): number => now + CAST_MS + bigger * BIG_MS;
