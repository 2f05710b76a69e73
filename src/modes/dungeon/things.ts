/** What is won underground: its money, stars, orders for other tasks, keys for trophies, dew that washes guilt away. */
export enum Find {
  Crystal = 94,
  Star = 96,
  Order = 97,
  SealKey = 98,
  Dew = 9_620_001,
}
