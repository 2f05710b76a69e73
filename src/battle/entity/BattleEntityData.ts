import type { ShowData } from '../../ui/spine';
import type { RobotPath } from '../map/mapFile';
import type { MapEntityStatus } from './MapEntityStatus';

/** Kind of a character on a map or in a fight. */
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
  /** Player id. */
  dbid?: string;
  /** Kung-fu of a person, number of a monster. */
  id: number;
  /** Variant of a person's kung-fu. */
  subJob?: number;
  x: number;
  y: number;
  /** 1 left, 2 right. */
  side?: number;
  /** Position in a fight: positive on the left side, negative on the right. */
  posIndex?: number;
  scale?: number;
  /** Scale of the name. It does not depend on that of a reduced character. */
  nameScale?: number;
  entityName?: string;
  nameColor?: number;
  /** Icon in front of the name. */
  nameIcon?: string;
  /** Offset of the name from its normal position. */
  namePartOffectPos?: { x: number; y: number };
  stageName?: string;
  serverName?: string;
  /** Title id and its scale. */
  title?: number;
  titleScle?: number;
  /** Id of the accompanying pet, and its handle on the map. */
  followPetID?: number;
  followPetHandle?: string;
  /** Number of players killed. */
  pkValue?: number;
  mlevel?: number;
  power?: number;
  /** Avatar and its frame. */
  avatar?: number;
  avatarFrame?: number;
  /** Walking speed, and playback speed of the animations. */
  mSpeedBuff?: number;
  modeSpeed?: number;
  /** Action numbers for standing, walking and stopping. */
  standClip?: number;
  moveClip?: number;
  stopClip?: number;
  status?: MapEntityStatus;
  /** For a soul that can be caught: progress of the attempt, and players who have already tried. */
  catchStatus?: number;
  catchList?: string[];
  /** The patrol route of a robot. */
  pathData?: RobotPath;
  /** Radius in px within which a tap counts. */
  tapRadius?: number;
  /** Whether its attacks make sounds. */
  isPlaySoundEff?: boolean;
  MaxHp?: number;
  Hp?: number;
  /** Skeleton file. */
  figure: string;
  /** Clothes of a player, used instead of a skeleton file. */
  roleShowData?: ShowData;
}
