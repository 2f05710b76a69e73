export { ExorciseMainView } from './ExorciseMainView';
export { ExorciseEquipItem, ExorciseMonster } from './pieces';
export { ExorciseUtils } from './track';
