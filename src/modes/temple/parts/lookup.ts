import { GameModules } from '../../../core/modules/GameModules';
import type { TemplePart } from '../messages';
import type { TempleBaseDataPart } from './TempleBaseDataPart';

/** Data of an event; undefined until the server has sent it. */
export const partOf = <Part extends TempleBaseDataPart>(type: TemplePart): Part | undefined =>
  GameModules.TempleModel?.getPartDFataByType(type) as Part | undefined;
