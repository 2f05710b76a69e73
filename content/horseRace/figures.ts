/** Skeletons of the horses by strength, and of the riders by seat. */
export const figures = [
  ...[1, 2, 3].map((id) => `sp_race_horse_${id}`),
  ...[1, 2, 3, 4].map((seat) => `sp_race_rider_${seat}`),
];
