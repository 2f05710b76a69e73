import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { FishAttr } from '../rules';

/** Attribute level from which the player must confirm before losing it. */
const PRECIOUS = 5;
const LOSES_NEW = 30035870; // 新的灵性中有难得的品质，继续擦洗会失去它，确定吗？
const LOSES_OLD = 30035872; // 现有的灵性中有难得的品质，替换后会失去它，确定吗？
/** Key of the "don't ask again" choice. Both questions share it. */
const KEY = 'FishRobWashTip';

export const isPrecious = (list: readonly FishAttr[]): boolean => list.some(({ level }) => level >= PRECIOUS);

const askIf = (list: readonly FishAttr[], question: number, then: () => void): void =>
  askInTurn([isPrecious(list) && { text: text(question), key: KEY }], then);

/** Asks before another wash discards valuable new attributes. */
export const askBeforeWash = (then: () => void): void =>
  askIf(GameModules.FishingModel.getRobTempAttrs(), LOSES_NEW, then);

/** Asks before new attributes replace valuable ones of the rod. */
export const askBeforeKeeping = (then: () => void): void =>
  askIf(GameModules.FishingModel.getRobAttrs(), LOSES_OLD, then);
