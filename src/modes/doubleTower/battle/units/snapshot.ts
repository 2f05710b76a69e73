/** Copy of an entity's attributes at the time of an attack, a cast or a summoning. */
export class DoubleTowerBaseEntitySnapshotData {
  Id = 0;
  Camp: 1 | 2 = 1;
  Type = 0;
  AttrDict: Record<number, number> = {};
  /** Only for heroes: star, number of casts, and the effect with which they heal their chariot. */
  star?: number;
  spellCount?: number;
  lifeStealVFX?: string;

  GetAttr(id: number): number {
    return this.AttrDict[id] ?? 0;
  }
}

export type DoubleTowerHeroEntitySnapshotData = DoubleTowerBaseEntitySnapshotData &
  Required<Pick<DoubleTowerBaseEntitySnapshotData, 'star' | 'spellCount'>>;
