import { words } from '../kit';
import { HELPERS, stageRows, taskRows } from './stages';

/** Pills that increase the chance of reaching the next stage. `param` is the increase in 1/10000. */
const pills = ['凝元丹', '九转金丹'].map((called, i) => ({
  id: HELPERS[i],
  name: words(called),
  desc: words(`突破境界时服用，成功率提高${10 + 10 * i}%`),
  icon: i ? 'item_elixir' : 'item_pill',
  quality: 4 + i,
  type: 8,
  // Not tied to a stage.
  subType: 99,
  param: i ? 2000 : 1000,
  ifShow: 1,
}));

export const tables = {
  RoleStageConfig: stageRows,
  TaskConfig: taskRows,
  AssetsConfig: Object.fromEntries(pills.map((pill) => [pill.id, pill])),
};
