import type { Battle } from './step';

/** Base class of the managers in a battle. */
export class DoubleTowerBaseManager {
  constructor(protected readonly battle: Battle) {}

  init(): void {}
  clear(): void {}
}
