import { HELPERS, stageRows, taskRows } from './stages';

const ITEM_NAME = 91_000_000;
const ITEM_TEXT = 92_000_000;

/** Pills that make a step of the ascent surer; their parameter is the chance that they add, in ten-thousandths. */
const pills = HELPERS.slice(0, 2).map((id, i) => ({
  id,
  name: ITEM_NAME + id,
  desc: ITEM_TEXT + id,
  icon: i ? 'item_elixir' : 'item_pill',
  quality: 4 + i,
  type: 8,
  // They belong to no stage.
  subType: 99,
  param: i ? 2000 : 1000,
  ifShow: 1,
}));

export const tables = {
  RoleStageConfig: stageRows,
  TaskConfig: taskRows,
  AssetsConfig: Object.fromEntries(pills.map((pill) => [pill.id, pill])),
};
