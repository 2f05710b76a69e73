import { GameModules } from '../../../core/modules/GameModules';
import { type Helper, helpersOf } from './choosing';

/** All candidates of the player. */
export const helpers = (): Helper[] =>
  helpersOf(
    GameModules.Config,
    GameModules.ValhallaModel.getValhallaList(),
    GameModules.ValhallaFormationModel.getAllTaskData(),
  );
