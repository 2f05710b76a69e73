/** An entity's final attributes at the moment at which it strikes, casts or summons. */
export class DoubleTowerBaseEntitySnapshotData {
  Id = 0;
  Camp: 1 | 2 = 1;
  Type = 0;
  AttrDict: Record<number, number> = {};
  /** Of heroes only: their star, the number of their casts, and the effect with which they heal their chariot. */
  star?: number;
  spellCount?: number;
  lifeStealVFX?: string;

  GetAttr(id: number): number {
    return this.AttrDict[id] ?? 0;
  }
}

export type DoubleTowerHeroEntitySnapshotData = DoubleTowerBaseEntitySnapshotData &
  Required<Pick<DoubleTowerBaseEntitySnapshotData, 'star' | 'spellCount'>>;
