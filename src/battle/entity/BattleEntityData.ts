import type { ShowData } from '../../ui/spine';
import type { RobotPath } from '../map/mapFile';
import type { MapEntityStatus } from './MapEntityStatus';

/** What a figure on a scene stands for. */
export enum EntityType {
  Actor = 1,
  Monster = 2,
  MapBoss = 3,
  Pet = 4,
  PetSoul = 5,
  Bloodline = 6,
  Elf = 7,
  GuildBoss = 8,
  SwordParadiseBoss = 9,
  IdleActor = 10,
  Creeps = 11,
  IdleMapBoss = 12,
  DungeonActor = 13,
  DungeonRobot = 14,
  DungeonBoss = 15,
  ADBird = 16,
  TempleActor = 17,
  TempleNpc = 18,
  TempleLeiZhuActorNpc = 19,
  TempleLeiZhuPet = 20,
  PetSoulRoleActor = 21,
}

export interface BattleEntityData {
  handle: string;
  type: EntityType;
  /** The player whom it shows. */
  dbid?: string;
  /** Kung-fu of a person, number of a monster. */
  id: number;
  x: number;
  y: number;
  /** 1 on the left, 2 on the right. */
  side?: number;
  /** Where it stands in a fight: positive on the left side, negative on the right one. */
  posIndex?: number;
  scale?: number;
  entityName?: string;
  nameColor?: number;
  /** A sign before the name. */
  nameIcon?: string;
  /** How far what is written over it stands from its usual place. */
  namePartOffectPos?: { x: number; y: number };
  stageName?: string;
  serverName?: string;
  /** The title that he bears, and how large it is. */
  title?: number;
  titleScle?: number;
  /** The pet beside him, and its number on the map. */
  followPetID?: number;
  followPetHandle?: string;
  /** How many others he has killed. */
  pkValue?: number;
  mlevel?: number;
  power?: number;
  /** His head and its frame. */
  avatar?: number;
  avatarFrame?: number;
  /** How fast it walks, and moves its limbs. */
  mSpeedBuff?: number;
  modeSpeed?: number;
  /** The numbers of its actions while it stands, walks and comes to a stop. */
  standClip?: number;
  moveClip?: number;
  stopClip?: number;
  status?: MapEntityStatus;
  /** Of a soul that can be caught: how far somebody is with it, and who has tried already. */
  catchStatus?: number;
  catchList?: string[];
  /** The round that a robot walks. */
  pathData?: RobotPath;
  /** How near a finger must come. */
  tapRadius?: number;
  /** Whether one hears its blows. */
  isPlaySoundEff?: boolean;
  MaxHp?: number;
  Hp?: number;
  /** The skeleton that shows it. */
  figure: string;
  /** A person's clothes, in place of one skeleton. */
  roleShowData?: ShowData;
}
