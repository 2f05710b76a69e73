export { TopArenaIconRule, topArena } from './feature';
export { TopArenaHeadCell } from './race/TopArenaHeadCell';
export { TopArenaPreBtn } from './race/TopArenaPreBtn';
export { TopArenaRaceMain, TopArenaRaceMain1, TopArenaRaceMain2, TopArenaRaceMain3 } from './race/TopArenaRaceMain';
export { TopArenaLogView } from './TopArenaLogView';
export { TopArenaMainView } from './TopArenaMainView';
export { TopArenaModel } from './TopArenaModel';
export { TopArenaMainTabItem } from './tabs';
