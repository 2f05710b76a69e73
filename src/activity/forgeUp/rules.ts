/*
 * Merges the star and fit bonuses of the artifact config into one table by stars, which is empty
 * without config.
 */
import type { ForgeLuck } from '../../growth/artifacts/growing';
import type { ArtifactTables } from '../../growth/artifacts/rules';

export const FORGE_UP = 57;

/** Success rates during the forging event, by stars. */
export function festivalLuck({ ArtifactBaseConfig }: ArtifactTables): ForgeLuck {
  const { starBuff = {}, fitBuff = {} } = ArtifactBaseConfig ?? {};
  // The spread serves only to collect the keys of both tables; its values are not used.
  const stars = Object.keys({ ...starBuff, ...fitBuff });
  return Object.fromEntries(stars.map((star) => [star, { starUp: starBuff[star] ?? 0, fitUp: fitBuff[star] ?? 0 }]));
}
