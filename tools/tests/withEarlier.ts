import { type RunnerTask, type RunnerTestCase, type RunnerTestFile, type TestContext, TestRunner } from 'vitest';

const testsOf = (task: RunnerTask): RunnerTestCase[] => (task.type === 'test' ? [task] : task.tasks.flatMap(testsOf));

const isOff = ({ mode, suite }: RunnerTask): boolean => mode === 'skip' || mode === 'todo' || (!!suite && isOff(suite));

/**
 * Many tests continue where the previous test of their file has stopped. When a test is selected with `-t` or `only`, this runner also runs
 * the tests before it. The report counts them as passed and as skipped, and shows their failures.
 */
export default class WithEarlier extends TestRunner {
  /** Tests with `skip` or `todo`. Later, tests that are not selected look the same. */
  private readonly off = new WeakSet<RunnerTask>();

  override extendTaskContext(context: TestContext): TestContext {
    if (isOff(context.task)) this.off.add(context.task);
    return super.extendTaskContext(context);
  }

  onCollected(files: RunnerTestFile[]): void {
    for (const tests of files.map(testsOf)) {
      const selected = tests.findLastIndex(({ mode }) => mode === 'run');
      for (const test of tests.slice(0, Math.max(selected, 0))) {
        // No other test depends on a concurrent one.
        if (this.off.has(test) || test.concurrent) continue;
        for (let task: RunnerTask | undefined = test; task; task = task.suite) task.mode = 'run';
      }
    }
  }
}
