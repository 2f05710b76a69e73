import type { Battle } from './step';

/** One of the managers that a battle owns. */
export class DoubleTowerBaseManager {
  constructor(protected readonly battle: Battle) {}

  init(): void {}
  clear(): void {}
}
