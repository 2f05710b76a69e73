import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';

export const curios = feature({
  system: System.Curios,
  attributes: { 15: () => GameModules.CuriosModel.getAttrs() },
});
