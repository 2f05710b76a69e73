/** What somebody on a map is busy with, by the server's numbers. */
export enum MapEntityStatus {
  None = 0,
  Battle = 1,
  Dead = 2,
  Stun = 3,
}
