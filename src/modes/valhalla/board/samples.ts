/*
 * Supplies example opening arguments for windows of the board, keyed by class name and built when
 * the function is called.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';

/**
 * Needs board 1 to have a row of type 3; without one, reading `id` throws.
 */
const node = () =>
  Object.values(GameModules.ValhallaFormationModel.getFormationConnectConfig(1)).find((row) => row.type === 3)!.id;
const anything = (): void => {};

export const samples: Samples = {
  ValhallaFormationInfoShow: () => [38_113, 1, node()],
  ValhallaFormationUseItemPanel: () => [0, 1, node(), anything],
  ValhallaFormationFilterLayer: () => [null, 0, 0, anything, anything],
  ValhallaFormationSkillInfoShowPanel: () => [[{ name: 'Edge', lv: 1, des: '+30', state: 'unlock' }], 12],
  ValhallaFormationSkillGroupInfo: () => [2],
  ValhallaFormationEntriesShow: () => [null, 1],
  ValhallaFormationCurEntriesShow: () => [null, [1, 11]],
};
