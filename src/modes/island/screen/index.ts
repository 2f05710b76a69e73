export { IslandBuffIcon } from './IslandBuffIcon';
export { IslandGameScheduleCell } from './IslandGameScheduleCell';
export { IslandMapExloading } from './IslandMapExloading';
export { IslandCampCommanderCellNotName, IslandMapExQueue } from './IslandMapExQueue';
export { IslandMapPanel } from './IslandMapPanel';
export { IslandOverview } from './IslandOverview';
