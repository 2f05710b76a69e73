import { GameModules } from '../../../core/modules/GameModules';
import { opens } from '../../../ui/entries/questions';

/** True while ranked races are open to the player. */
export const isRankedNow = (): boolean => GameModules.HorseRaceModel.isRankingStage() && opens('HorseRaceMainView');
