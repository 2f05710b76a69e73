/*
 * Describes the data of another player that the profile and its detail panels read. It holds types
 * alone, so nothing here exists at run time. `PlayerDetail` joins the records of the growth
 * systems, and the smaller interfaces give the shape of those that have no rules file imported
 * here.
 */
import type { Artifact } from '../../growth/artifacts/rules';
import type { Bloodline } from '../../growth/bloodlines/rules';
import type { Elf } from '../../growth/elves/rules';
import type { Mount } from '../../growth/mounts/rules';
import type { CarriedSouls } from '../../growth/petSouls/rules';
import type { Attributes } from '../../ui/values/attributes';
import type { Equip } from '../equip/EquipModel';
import type { FormationInfo } from '../formation/rules';
import type { SpiritInfo } from '../spirit/rules';

interface FishSlot {
  id: number;
  attrs: Attributes;
  multi: number;
  skills: number[];
}

export interface FishingGear {
  /**
   * Keys are slot numbers starting with 1, not 0. The fishing panel reads 1 to 10 and draws a
   * missing one as an empty slot.
   */
  fishSlot: Record<number, FishSlot | undefined>;
  attrs: Attributes;
}

export interface Valhalla {
  /**
   * Order matters: the entry at index 0 fills the first place. `heroId` looks up quality and type,
   * while `skillId` is what the cell shows.
   */
  skillShowInfo: { skillId: number; heroId: number }[];
  totalAttr: Attributes;
}

export interface ValhallaFormation {
  attr: Attributes;
  /** Skill group → `activeLevel` of the highest reached row in `ValhallaFormationSkillConfig`. */
  skills: Record<number, number>;
}

/** Another player's line-up of elves. */
export interface Elves {
  attrMap: Attributes;
  /**
   * The elf panel takes plan 1 if this is missing.
   */
  fightPlan?: number;
  /** By position, starting with 1. */
  setMap: Record<number, Elf | undefined>;
}

/** Public details of a player. Systems that he has not unlocked are missing. */
export interface PlayerDetail {
  dbid: string;
  serverId: number;
  serverName: string;
  userId: number;
  name: string;
  level: number;
  stage: number;
  kungfuId: number;
  subJob: number;
  avatar: number;
  avatarUrl: string;
  avatarFrame: number;
  power: number;
  fashionMap: Record<number, number>;
  equip: Record<number, Equip>;
  guildId?: number;
  guildName?: string;
  guildSummary?: { icon: number; level: number; playercount: number };
  totalAttr: Attributes;
  formation?: FormationInfo;
  sword?: Mount;
  gemAttr?: Attributes;
  /**
   * The mere presence of the array unlocks the pet button, even if it is empty or holds nothing
   * but null.
   */
  pet?: ({ id: number; level: number; slot: number } | null)[];
  petSoul?: CarriedSouls;
  spirit?: SpiritInfo;
  fish?: FishingGear;
  artifact?: Record<number, Artifact>;
  orb?: { attrMap: Attributes };
  valhalla?: Valhalla;
  valhallaFormation?: ValhallaFormation;
  bloodline?: Bloodline;
  curiosAttr?: Attributes;
  elf?: Elves;
  fateSkillInfos: number[];
  otherAttr: Attributes;
  homeland?: { lv: number; attrs?: Attributes };
}
