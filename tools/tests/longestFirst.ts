import { BaseSequencer, type TestSpecification } from 'vitest/node';

const LONG =
  /\/(src\/(everyWindow\/|robot\/|together\/|idleHour|laterStory|leavingModes|redDots|main\/box\/loop)|tools\/feature|e2e\/(closed|start|trouble|webkit))/;
const isLong = ({ moduleId }: TestSpecification): boolean => LONG.test(moduleId);

/** Starts the longest tests first. Otherwise they run alone at the end, while all other processes wait. */
export class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    return [...sorted.filter(isLong), ...sorted.filter((file) => !isLong(file))];
  }
}
