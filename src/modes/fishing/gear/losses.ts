import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { FishAttr } from '../rules';

/** A good one, which nobody should lose by accident. */
const PRECIOUS = 5;
const [LOSES_NEW, LOSES_OLD] = [30035870, 30035872];
/** One answer counts for both questions. */
const KEY = 'FishRobWashTip';

export const isPrecious = (list: readonly FishAttr[]): boolean => list.some(({ level }) => level >= PRECIOUS);

const askIf = (list: readonly FishAttr[], question: number, then: () => void): void =>
  askInTurn([isPrecious(list) && { text: text(question), key: KEY }], then);

/** Before another wash takes away what the last one has found. */
export const askBeforeWash = (then: () => void): void =>
  askIf(GameModules.FishingModel.getRobTempAttrs(), LOSES_NEW, then);

/** Before what was found takes the place of what the rod has. */
export const askBeforeKeeping = (then: () => void): void =>
  askIf(GameModules.FishingModel.getRobAttrs(), LOSES_OLD, then);
