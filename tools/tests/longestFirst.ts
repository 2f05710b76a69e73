import { BaseSequencer, type TestSpecification } from 'vitest/node';

const LONG =
  /\/(src\/(everyWindow\/|robot\/|together\/|idleHour|laterStory|leavingModes|redDots|main\/box\/loop)|tools\/feature|e2e\/(closed|start|trouble|webkit))/;
/** Tests that share a process come last, because the process ends as soon as the next test needs one of its own. */
const turnOf = ({ moduleId, project }: TestSpecification): number =>
  LONG.test(moduleId) ? 0 : project.config.isolate ? 1 : 2;

/** Starts the longest tests first. Otherwise they run alone at the end, while all other processes wait. */
export class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    return (await super.sort(files)).sort((a, b) => turnOf(a) - turnOf(b));
  }
}
