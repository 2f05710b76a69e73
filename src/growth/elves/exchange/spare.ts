import type { Stack } from '../../../ui/rows';
import { type Elf, type ElfTables, isTopStar, qualityOf, rowOf, starCosts } from '../rules';
import { placesOf } from '../weapon';

/** Pieces that an elf does not need. */
export interface Spare {
  /** The elf, and its piece. */
  id: number;
  pieceId: number;
  count: number;
  quality: number;
}

const ownPieces = (tables: ElfTables, id: number, costs: readonly Stack[] = []): number =>
  costs.find((cost) => cost.id === rowOf(tables, id)?.piece.id)?.count ?? 0;

/** Pieces needed until the last star. */
export function piecesForStars(tables: ElfTables, { id, star: first }: Pick<Elf, 'id' | 'star'>): number {
  let sum = 0;
  for (let star = first; !isTopStar(tables, { id, star }); star++)
    sum += ownPieces(tables, id, starCosts(tables, { id, star }));
  return sum;
}

/** Pieces needed until the weapon is complete. */
export const piecesForWeapon = (tables: ElfTables, { id, weapon }: Pick<Elf, 'id' | 'weapon'>): number =>
  placesOf(tables, id).reduce(
    (sum, { insert, attrLevel, consumes }) =>
      sum + ownPieces(tables, id, consumes) * (attrLevel - (weapon[insert] ?? 0)),
    0,
  );

/** Surplus pieces, best first. Elves that the player does not own may still need all of theirs. */
export function sparePieces(tables: ElfTables, elves: readonly Elf[], held: (item: number) => number): Spare[] {
  const spares = elves.flatMap((elf) => {
    const pieceId = rowOf(tables, elf.id)?.piece.id;
    if (!pieceId) return [];
    const count = held(pieceId) - piecesForStars(tables, elf) - piecesForWeapon(tables, elf);
    return count > 0 ? [{ id: elf.id, pieceId, count, quality: qualityOf(tables, elf.id) }] : [];
  });
  return spares.sort((a, b) => b.quality - a.quality || a.id - b.id);
}

/** Materials gained, merged by item. */
export function worthOf({ ElfBaseConfig }: ElfTables, spares: readonly Spare[]): Stack[] {
  const sums: Record<number, number> = {};
  for (const { quality, count } of spares) {
    const each = ElfBaseConfig?.pieceChange[quality];
    if (each) sums[each.id] = (sums[each.id] ?? 0) + each.count * count;
  }
  return Object.entries(sums).map(([id, count]) => ({ id: Number(id), count }));
}
