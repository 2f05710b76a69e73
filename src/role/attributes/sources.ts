import { GameModules } from '../../core/modules/GameModules';
import type { Attributes } from '../../ui/values/attributes';

/** What a growth system gives: its number → the model that knows, and how it is asked. */
const SOURCES: readonly [slot: number, model: string, operation: string][] = [
  [1, 'EquipModel', 'getAttrs'],
  [2, 'MountModel', 'getAttrs'],
  [3, 'FormationModel', 'getAttrs'],
  [5, 'RoleModel', 'getStageAttr'],
  [6, 'PetModel', 'getAttrs'],
  [7, 'FashionModel', 'getAttrs'],
  [100, 'ItemModel', 'getAttrs'],
  [8, 'ArtifactModel', 'getAttrs'],
  [9, 'SpiritModel', 'getAttrs'],
  [10, 'GemModel', 'getAttrs'],
  [11, 'FateModel', 'getAllAttrs'],
  [12, 'FishingModel', 'getAttrs'],
  [13, 'ValhallaModel', 'getAttrs'],
  [14, 'BloodlineModel', 'getAttrs'],
  [15, 'CuriosModel', 'getAttrs'],
  [16, 'ElfModel', 'getAttrs'],
  [17, 'HomelandModel', 'getAttrs'],
  [18, 'ValhallaFormationModel', 'getAttrs'],
  [19, 'PetSoulModel', 'getAttrs'],
];

const models = GameModules as unknown as Record<string, Record<string, () => Attributes | null> | undefined>;

/** All sources, in the order in which they are asked. */
export const SLOTS: readonly number[] = SOURCES.map(([slot]) => slot);

/** What a source gives now. A system that is not built yet gives nothing. */
export function askSource(slot: number): Attributes {
  const [, model, operation] = SOURCES.find((source) => source[0] === slot)!;
  return models[model]?.[operation]?.() ?? {};
}
