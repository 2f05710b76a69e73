export { TopArenaGuessCell } from './TopArenaGuessCell';
export { TopArenaGuessLogCell, TopArenaGuessLogPanel } from './TopArenaGuessLogPanel';
export { TopArenaGuessMainWin } from './TopArenaGuessMainWin';
export { TopArenaGuessPanel, TopArenaGuessPanel2 } from './TopArenaGuessPanel';
export { TopArenaSupportPanel } from './TopArenaSupportPanel';
