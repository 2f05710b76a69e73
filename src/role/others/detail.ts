import type { Attributes } from '../../ui/values/attributes';
import type { Equip } from '../equip/EquipModel';
import type { FormationInfo } from '../formation/rules';
import type { SpiritInfo } from '../spirit/rules';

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
  sword?: { id: number };
  gemAttr?: Attributes;
  pet?: ({ id: number; level: number; slot: number } | null)[];
  petSoul?: { petSouls: { id: number }[] };
  spirit?: SpiritInfo;
  fish?: object;
  artifact?: Record<number, { id: number }>;
  orb?: object;
  valhalla?: object;
  valhallaFormation?: object;
  bloodline?: { id: number };
  curiosAttr?: Attributes;
  elf?: object;
  fateSkillInfos: number[];
  otherAttr: Attributes;
  homeland?: { lv: number; attrs?: Attributes };
}
