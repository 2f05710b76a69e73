import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';

export const gems = feature({
  attributes: { 10: () => GameModules.GemModel.getAttrs() },
});
