/** What such events as `multipliers` names can multiply, by its number in both. */
export enum Deed {
  DailyTasks = 8,
  SwordParadise = 9,
  BoxTower = 10,
  ClimbingTower = 11,
}
