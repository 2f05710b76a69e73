import type { Rows } from '../../core/config/rows';
import { type BattleEntityData, EntityType } from './BattleEntityData';

type Clips = Pick<BattleEntityData, 'standClip' | 'moveClip' | 'stopClip'>;

/** Tables whose rows name a figure. */
interface FigureTables {
  PetConfig: Rows<FigureRow>;
  PetSoulConfig: Rows<FigureRow>;
  BloodlineConfig: Rows<FigureRow>;
  ElfConfig: Rows<FigureRow>;
}
type FigureTable = keyof FigureTables;

interface FigureRow {
  /** Appearance id, or the figure's file. */
  appearId?: number;
  res?: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/entity/entityKinds': FigureTables;
  }
}

/** Properties of a kind of character. */
export interface EntityKind {
  /** Table with the appearance, and fallback figure for unknown ids. */
  look?: readonly [table: FigureTable | undefined, standard: string];
  /** Figures by id, if they are not in a table. */
  looks?: Readonly<Record<number, FigureRow>>;
  /** Scale in fights and windows. Monsters have their own in the table. */
  scale?: number;
  /** Scale on maps, relative to a player. */
  mapScale?: number;
  /** Action numbers for standing, walking and stopping. */
  clips?: Clips;
  /** Id of the scene whose mute setting applies to its sounds. */
  sounds?: number;
  /** Leaves dust or footprints when running. */
  isRunner?: boolean;
}

/** Figures of the visitors to the temple square. */
export const Npc_Config: Readonly<Record<number, FigureRow>> = Object.fromEntries(
  [1, 2, 3, 4, 5, 6].map((id) => [id, { res: `sp_curios_role_0${id}` }]),
);

const ROLE = 0.625;
const PET = 0.5;
const HOST = 1.5;
const UNKNOWN_PET = 'sp_pet_85401';

const calm: Clips = { standClip: 102, moveClip: 101, stopClip: 106 };

// Kinds used by several modes.

/** Players and robots in dungeons. */
export const BattleDungeonRoleEntityData: EntityKind = {
  scale: ROLE,
  clips: { standClip: 202, moveClip: 201, stopClip: 203 },
  sounds: 407,
  isRunner: true,
};
/** Players on the soul hunting ground. */
export const PetSoulRoleActorEntityData: EntityKind = { scale: ROLE, clips: calm, sounds: 2060, isRunner: true };
export const BattleTempleRoleEntityData: EntityKind = { scale: ROLE, clips: calm, sounds: 409, isRunner: true };
export const BattleTempleNpcData: EntityKind = {
  looks: Npc_Config,
  clips: { standClip: 302, moveClip: 301 },
};
/** The current champion of a temple arena, and his pet. */
export const BattleTempleLeiZhuData: EntityKind = {
  looks: Npc_Config,
  scale: HOST * ROLE,
  mapScale: HOST,
  clips: calm,
};
export const BattlePetEntityData: EntityKind = { look: ['PetConfig', UNKNOWN_PET], scale: PET, isRunner: true };
export const BattleTempleLeiZhuPetEntityData: EntityKind = {
  ...BattlePetEntityData,
  scale: HOST * PET,
  mapScale: HOST,
};
export const BattlePetSoulEntityData: EntityKind = { look: ['PetSoulConfig', UNKNOWN_PET], scale: PET };

/** Properties by kind. Kinds without an entry are treated as monsters. */
export const entityKinds: Partial<Record<EntityType, EntityKind>> = {
  [EntityType.Actor]: { scale: ROLE },
  [EntityType.IdleActor]: { scale: ROLE, sounds: 1, isRunner: true },
  [EntityType.DungeonActor]: BattleDungeonRoleEntityData,
  [EntityType.DungeonRobot]: BattleDungeonRoleEntityData,
  [EntityType.TempleActor]: BattleTempleRoleEntityData,
  [EntityType.PetSoulRoleActor]: PetSoulRoleActorEntityData,
  [EntityType.TempleLeiZhuActorNpc]: BattleTempleLeiZhuData,
  [EntityType.TempleLeiZhuPet]: BattleTempleLeiZhuPetEntityData,
  [EntityType.TempleNpc]: BattleTempleNpcData,
  [EntityType.Pet]: BattlePetEntityData,
  [EntityType.PetSoul]: BattlePetSoulEntityData,
  [EntityType.Bloodline]: { look: ['BloodlineConfig', 'sp_bloodvessel_1'] },
  [EntityType.Elf]: { look: ['ElfConfig', 'sp_yaoling_100'], scale: 2.5, clips: { standClip: 402 } },
  [EntityType.ADBird]: { look: [undefined, 'sp_ui_guanggaoniao'], mapScale: 0.4 },
  [EntityType.Creeps]: { mapScale: 0.8 },
  [EntityType.IdleMapBoss]: { scale: 0.43, mapScale: 0.7 },
};
