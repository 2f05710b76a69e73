import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';

export const fate = feature({
  attributes: { 11: () => GameModules.FateModel.getAllAttrs() },
});
