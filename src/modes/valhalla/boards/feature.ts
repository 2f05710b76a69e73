/*
 * Registers the boards as a feature and supplies their attributes under 18, the model's slot.
 */
import { feature } from '../../../core/modules/feature';
import { GameModules } from '../../../core/modules/GameModules';
import { BOARDS } from './rules';

export const valhallaBoards = feature({
  system: BOARDS,
  attributes: { 18: () => GameModules.ValhallaFormationModel.getAttrs() },
});
