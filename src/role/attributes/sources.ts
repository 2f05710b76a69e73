import { featureWith, joined } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import type { MemberOf, ModelName } from '../../core/modules/registry';
import type { Attributes } from '../../ui/values/attributes';

/** The number of a source, the model that knows what it gives, and how that is asked. */
type Source = { [Name in ModelName]: readonly [slot: number, model: Name, operation: MemberOf<Name>] }[ModelName];

/** What makes the player stronger. A feature that is built says so in `feature.ts`. */
const SOURCES: readonly Source[] = [
  [1, 'EquipModel', 'getAttrs'],
  [2, 'MountModel', 'getAttrs'],
  [3, 'FormationModel', 'getAttrs'],
  [5, 'RoleModel', 'getStageAttr'],
  [6, 'PetModel', 'getAttrs'],
  [7, 'FashionModel', 'getAttrs'],
  [100, 'ItemModel', 'getAttrs'],
  [8, 'ArtifactModel', 'getAttrs'],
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

/** The numbers of all sources. */
export const sources = (): number[] => [
  ...SOURCES.map(([slot]) => slot),
  ...joined('attributes').map(([slot]) => Number(slot)),
];

/** What a source gives now. A system that is not built yet gives nothing. */
export function askSource(slot: number): Attributes {
  const [, model, operation] = SOURCES.find((source) => source[0] === slot) ?? [];
  if (model && operation) return models[model]?.[operation]?.() ?? {};
  return featureWith('attributes', slot)?.attributes?.[slot]() ?? {};
}
