export enum TaskStatus {
  Running = 10,
  /** The reward waits. */
  Done = 20,
  Rewarded = 30,
}

const WEIGHTS: Partial<Record<number, number>> = {
  [TaskStatus.Done]: 99,
  [TaskStatus.Running]: 50,
  [TaskStatus.Rewarded]: 10,
};
const placeOf = ({ status, id }: { status: number; id: number }): number => ((WEIGHTS[status] ?? 0) << 15) - id;

/** Rewards that wait come first, then what runs, then what is over; in each the older ones. */
export const taskSort = <T extends { status: number; id: number }>(a: T, b: T): number => placeOf(b) - placeOf(a);

/** What is counted as done or not, without steps that a number could tell. */
const STEPLESS = [7, 15];
/** Payments are counted in hundredths. */
const PAYMENTS = 202;

/** How far a task is, as its row says it; nothing when a number would say nothing. */
export function progressOf(kind: number, progress: number, target: number): [done: number, of: number] | undefined {
  if (STEPLESS.includes(kind)) return undefined;
  const unit = kind === PAYMENTS ? 100 : 1;
  return [progress / unit, target / unit];
}
