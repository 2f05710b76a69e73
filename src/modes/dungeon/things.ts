/** Items found in the dungeon: currency, stars, task orders, trophy keys, and dew that reduces guilt. */
export enum Find {
  Crystal = 94,
  Star = 96,
  Order = 97,
  SealKey = 98,
  Dew = 9_620_001,
}
