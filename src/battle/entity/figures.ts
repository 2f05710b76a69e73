import { GameModules } from '../../core/modules/GameModules';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { EntityType } from './BattleEntityData';

interface MonsterRow {
  /** A row of the appearances, or a figure itself. */
  monsterShow?: string;
}
interface AppearanceRow {
  appearance?: string;
  scale?: number;
}

type Table<Row> = Record<string | number, Row | undefined> | undefined;
const table = <Row>(name: string): Table<Row> => (GameModules.Config as unknown as Record<string, Table<Row>>)[name];

/** Kind → the table that says how it looks, and who stands in for one that is not known. */
const LOOKS: Partial<Record<EntityType, [table: string, standard: string]>> = {
  [EntityType.Pet]: ['PetConfig', 'sp_pet_85401'],
  [EntityType.PetSoul]: ['PetSoulConfig', 'sp_pet_85401'],
  [EntityType.Bloodline]: ['BloodlineConfig', 'sp_bloodvessel_1'],
  [EntityType.Elf]: ['ElfConfig', 'sp_yaoling_100'],
  [EntityType.ADBird]: ['', 'sp_ui_guanggaoniao'],
};

const monsterLook = (id: number): (AppearanceRow & { name: string }) | undefined => {
  const name = table<MonsterRow>('MonsterConfig')?.[id]?.monsterShow;
  return name ? { ...table<AppearanceRow>('AppearanceConfig')?.[name], name } : undefined;
};

/** The skeleton that shows somebody without clothes of his own. */
export function figureOf(type: EntityType, id: number, petSoulId = 0): string {
  if (type === EntityType.Pet && petSoulId && table('PetSoulConfig')?.[petSoulId])
    return figureOf(EntityType.PetSoul, petSoulId);
  const [name, standard] = LOOKS[type] ?? [];
  const appearId = name && table<{ appearId?: number }>(name)?.[id]?.appearId;
  const monster = monsterLook(id);
  return (appearId && appearanceOf(appearId).appearance) || monster?.appearance || monster?.name || standard || '';
}

const ROLE = 0.625;
const PET = 0.5;
const SCALES: Partial<Record<EntityType, number>> = {
  [EntityType.Actor]: ROLE,
  [EntityType.PetSoulRoleActor]: ROLE,
  [EntityType.IdleActor]: ROLE,
  [EntityType.DungeonActor]: ROLE,
  [EntityType.DungeonRobot]: ROLE,
  [EntityType.TempleActor]: ROLE,
  [EntityType.TempleLeiZhuActorNpc]: 1.5 * ROLE,
  [EntityType.Pet]: PET,
  [EntityType.TempleLeiZhuPet]: 1.5 * PET,
  [EntityType.PetSoul]: PET,
  [EntityType.IdleMapBoss]: 0.43,
  [EntityType.Elf]: 2.5,
};

/** How large a kind of figure is shown; monsters say it themselves. */
export const scaleOf = (type: EntityType, id: number): number => SCALES[type] ?? monsterLook(id)?.scale ?? 1;
