import { GameModules } from '../../../core/modules/GameModules';
import { opens } from '../../../ui/entries/questions';

/** The player can ride for his rank now. */
export const isRankedNow = (): boolean => GameModules.HorseRaceModel.isRankingStage() && opens('HorseRaceMainView');
