export { ActivityPuzzleData } from './ActivityPuzzleData';
export { PuzzleDetailPanel, PuzzleGiftCell, PuzzlePanel, PuzzleTaskCell } from './PuzzlePanel';
