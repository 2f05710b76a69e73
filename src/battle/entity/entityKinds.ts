import type { Rows } from '../../core/config/rows';
import { type BattleEntityData, EntityType } from './BattleEntityData';

type Clips = Pick<BattleEntityData, 'standClip' | 'moveClip' | 'stopClip'>;

/** Tables whose rows name a figure. */
interface FigureTables {
  Npc_Config: Rows<FigureRow>;
  PetConfig: Rows<FigureRow>;
  PetSoulConfig: Rows<FigureRow>;
  BloodlineConfig: Rows<FigureRow>;
  ElfConfig: Rows<FigureRow>;
}
type FigureTable = keyof FigureTables;

interface FigureRow {
  /** A row of the appearances, or a figure itself. */
  appearId?: number;
  res?: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/entity/entityKinds': FigureTables;
  }
}

/** What a kind of figure has of its own. */
export interface EntityKind {
  /** The table that says how it looks, and who stands in for one that is not known. */
  look?: readonly [table: FigureTable | undefined, standard: string];
  /** How large it is in fights and windows. Monsters say it themselves. */
  scale?: number;
  /** How large it is on maps, where a player is 1. */
  mapScale?: number;
  /** The numbers of its actions while it stands, walks and comes to a stop. */
  clips?: Clips;
  /** The scene that mutes what is heard of it. */
  sounds?: number;
  /** It runs, and leaves dust or footprints behind. */
  isRunner?: boolean;
}

const ROLE = 0.625;
const PET = 0.5;
const HOST = 1.5;
const UNKNOWN_PET = 'sp_pet_85401';

const calm: Clips = { standClip: 102, moveClip: 101, stopClip: 106 };

// Kinds that several modes show have names.

/** Players and robots in dungeons. */
export const BattleDungeonRoleEntityData: EntityKind = {
  scale: ROLE,
  clips: { standClip: 202, moveClip: 201, stopClip: 203 },
  sounds: 407,
  isRunner: true,
};
/** Players who hunt souls. */
export const PetSoulRoleActorEntityData: EntityKind = { scale: ROLE, clips: calm, sounds: 2060, isRunner: true };
export const BattleTempleRoleEntityData: EntityKind = { scale: ROLE, clips: calm, sounds: 409, isRunner: true };
export const BattleTempleNpcData: EntityKind = {
  look: ['Npc_Config', ''],
  clips: { standClip: 302, moveClip: 301 },
};
/** The host of an arena, and his pet. */
export const BattleTempleLeiZhuData: EntityKind = {
  look: ['Npc_Config', ''],
  scale: HOST * ROLE,
  mapScale: HOST,
  clips: calm,
};
export const BattlePetEntityData: EntityKind = { look: ['PetConfig', UNKNOWN_PET], scale: PET };
export const BattleTempleLeiZhuPetEntityData: EntityKind = {
  ...BattlePetEntityData,
  scale: HOST * PET,
  mapScale: HOST,
};
export const BattlePetSoulEntityData: EntityKind = { look: ['PetSoulConfig', UNKNOWN_PET], scale: PET };

/** What sets the kinds of figures apart. Those without a row are monsters. */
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
