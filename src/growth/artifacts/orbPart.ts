import type { Attributes } from '../../ui/values/attributes';

/** A place for an orb, as plans know it: what lies in it, −1 for nothing. */
export interface OrbPlace {
  index: number;
  orbId: number;
}

/** What the rest of the game asks of the orbs that artifacts carry. Without orbs the part is absent. */
export interface OrbPart {
  readonly orbInfo: { slotData: readonly OrbPlace[] } | null;
  /** What orbs give in these places. */
  getOrbAttrMap(places: readonly OrbPlace[]): Attributes;
  /** A plan brings its orbs: place → orb. */
  setOrbEquipedMap(orbs: Record<number, number>): void;
  getTypeNameByPosType(type: number | undefined): string;
  /** An orb that the player does not have, as windows show it. */
  getEmpatyOrbDataById(id: number): unknown;
}
