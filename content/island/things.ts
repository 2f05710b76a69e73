/** Item id of the supply box from packs. */
export const PACK_BOX = 185;

/** Kinds of wood for the ship, from the simplest to the best. */
export enum Wood {
  Pine = 187,
  Cedar = 188,
  Sandal = 189,
  Spirit = 190,
}
