import Database from 'libsql';

const memory = new Database(':memory:');
const classes = [Object.getPrototypeOf(memory), Object.getPrototypeOf(memory.prepare('SELECT 1'))];

/**
 * Simulates database failures. After `dieAfter(3)`, the fourth write and all later ones fail, as if the process had been killed; `revive`
 * then releases the locks, so that a new server can read the stored data. After `failAfter(3)`, only the fourth write fails.
 */
export function mortalDisk() {
  const [exec, run] = [classes[0].exec, classes[1].run];
  const opened = new Set<Database.Database>();
  let left = Number.POSITIVE_INFINITY;
  let isDying = false;
  function count(): void {
    if (--left === -1 || (left < 0 && isDying)) throw new Error(isDying ? 'killed' : 'disk I/O error');
  }
  classes[0].exec = function (this: Database.Database, sql: string) {
    opened.add(this);
    // Rollbacks never fail while the simulated server is running.
    if (isDying || sql !== 'ROLLBACK') count();
    return exec.call(this, sql);
  };
  classes[1].run = function (...values: unknown[]) {
    count();
    return run.apply(this, values);
  };
  const disk = {
    dieAfter(commands: number): void {
      [left, isDying] = [commands, true];
    },
    failAfter(commands: number): void {
      [left, isDying] = [commands, false];
    },
    /** Whether a command has failed. */
    get hasFailed(): boolean {
      return left < 0;
    },
    /** Ends all servers started since the last call. */
    revive(): void {
      left = Number.POSITIVE_INFINITY;
      for (const database of opened) if (database.open && database.inTransaction) exec.call(database, 'ROLLBACK');
      opened.clear();
    },
    /** Restores the real database functions. */
    end(): void {
      disk.revive();
      classes[0].exec = exec;
      classes[1].run = run;
    },
  };
  return disk;
}
