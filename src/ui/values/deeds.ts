/** Actions whose rewards can be multiplied by the events in `multipliers`, with their ids there. */
export enum Deed {
  DailyTasks = 8,
  SwordParadise = 9,
  BoxTower = 10,
  ClimbingTower = 11,
}
