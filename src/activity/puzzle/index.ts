export { ActivityPuzzleData } from './ActivityPuzzleData';
export * from './feature';
export { PuzzleDetailPanel, PuzzleGiftCell, PuzzlePanel, PuzzleTaskCell } from './PuzzlePanel';
