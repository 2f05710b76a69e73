export { IslandGameScheduleCell } from './IslandGameScheduleCell';
export { IslandMapPanel } from './IslandMapPanel';
export { IslandOverview } from './IslandOverview';
