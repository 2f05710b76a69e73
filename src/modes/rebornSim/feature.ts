/*
 * Lets the RebornSim red point ask the model at each check, with no result while there is no
 * model.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';

export const rebornSim = feature({ red: { RebornSim: () => GameModules.RebornSimModel?.checkRedPoint() } });
