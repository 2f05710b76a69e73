export { topArena } from './feature';
export { TopArenaModel } from './TopArenaModel';
