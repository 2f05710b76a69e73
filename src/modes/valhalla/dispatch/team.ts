import { GameModules } from '../../../core/modules/GameModules';
import { type Helper, helpersOf } from './choosing';

/** All whom the player could send, one of each kind. */
export const helpers = (): Helper[] =>
  helpersOf(
    GameModules.Config,
    GameModules.ValhallaModel.getValhallaList(),
    GameModules.ValhallaFormationModel.getAllTaskData(),
  );
