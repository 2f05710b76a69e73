/** Activity of a character on a map, with the server's numbers. */
export enum MapEntityStatus {
  None = 0,
  Battle = 1,
  Dead = 2,
  Stun = 3,
}
