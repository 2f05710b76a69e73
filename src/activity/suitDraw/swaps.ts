import { GameModules } from '../../core/modules/GameModules';
import type { Stack } from '../../ui/rows';

/** Replacement for fashion that the player already owns; for an outfit the sum over its pieces. */
export function swapFor(id: number): Stack | undefined {
  const { FashionConfig, FashionDressConfig } = GameModules.Config;
  const pieces = FashionDressConfig?.[id] ? GameModules.FashionModel.GetSuitFashions(id, 0) : [id];
  const swaps = pieces.flatMap((piece) => FashionConfig?.[piece]?.swaps?.slice(0, 1) ?? []);
  return swaps.length ? { id: swaps[0].id, count: swaps.reduce((sum, { count }) => sum + count, 0) } : undefined;
}
