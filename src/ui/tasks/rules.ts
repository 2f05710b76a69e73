export enum TaskStatus {
  Running = 10,
  /** Completed, reward claimable. */
  Done = 20,
  Rewarded = 30,
}

const WEIGHTS: Partial<Record<number, number>> = {
  [TaskStatus.Done]: 99,
  [TaskStatus.Running]: 50,
  [TaskStatus.Rewarded]: 10,
};
const placeOf = ({ status, id }: { status: number; id: number }): number => ((WEIGHTS[status] ?? 0) << 15) - id;

/** Sorts by status (claimable, active, claimed), then by id. */
export const taskSort = <T extends { status: number; id: number }>(a: T, b: T): number => placeOf(b) - placeOf(a);

/** Condition types that are either met or not, without a progress number. */
const STEPLESS = [7, 15];
/** Condition type for payments, which are counted in 1/100. */
const PAYMENTS = 202;

/** Progress of a task as numbers; undefined for conditions without a progress number. */
export function progressOf(kind: number, progress: number, target: number): [done: number, of: number] | undefined {
  if (STEPLESS.includes(kind)) return undefined;
  const unit = kind === PAYMENTS ? 100 : 1;
  return [progress / unit, target / unit];
}
