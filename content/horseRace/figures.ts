/** Horses by their strength, and riders by their seats. */
export const figures = [
  ...[1, 2, 3].map((id) => `sp_race_horse_${id}`),
  ...[1, 2, 3, 4].map((seat) => `sp_race_rider_${seat}`),
];
