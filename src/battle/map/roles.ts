import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { GetEntityData } from '../entity/figures';
import type { MapEntityStatus } from '../entity/MapEntityStatus';

/** A player's look and the texts above his head. */
export interface ShowInfo {
  kungfuId: number;
  subJob: number;
  level: number;
  name: string;
  stage?: number;
  power?: number;
  serverName?: string;
  /** Worn fashion by type. */
  fashionMap: Record<number, number>;
}

/** A player on the map, in the server's format. */
export interface MapPlayer {
  id: string;
  x: number;
  y: number;
  /** Speed bonus and health, in 1/10000. */
  speedUp?: number;
  bloodPer?: number;
  /** Number of players killed, and current activity. */
  pkValue?: number;
  status?: MapEntityStatus;
  showInfo: ShowInfo;
}

const LEVEL = 30020021; // {0}级
const [TITLE, HEAD, FRAME] = [101, 102, 103];
const TITLE_SCALE = 0.8;

/** Text with the level, and with the realm if there is one. */
export const stageNameOf = (level: number, stage = 1): string =>
  `${text(LEVEL, level)}·${GameModules.RoleModel.getNameByStage(stage)}`;

/** Converts a player's data from the server to that of a map character. */
export function roleData(
  { id, x, y, speedUp = 0, bloodPer = -1, pkValue, status, showInfo }: MapPlayer,
  type: EntityType,
): BattleEntityData {
  const { kungfuId, subJob, level, name, stage, power, serverName, fashionMap } = showInfo;
  const isOwn = id === GameModules.ActorModel.actorID;
  return {
    ...GetEntityData({ handler: id, type, id: kungfuId, showInfo }),
    dbid: id,
    subJob,
    x,
    y,
    pkValue,
    status,
    entityName: name || GameConst.NAMELESS,
    mlevel: level,
    power,
    avatar: fashionMap?.[HEAD],
    avatarFrame: fashionMap?.[FRAME],
    stageName: stageNameOf(level, stage),
    serverName,
    title: fashionMap?.[TITLE] ?? 0,
    titleScle: TITLE_SCALE,
    nameColor: isOwn ? GameConst.SELF_ENTITY_NAME_COLOR : GameConst.OTHER_ENTITY_NAME_COLOR,
    modeSpeed: GameConst.IDLE_MAP_ROLE_SPINE_SPEED,
    mSpeedBuff: speedUp / GameConst.PERCENT_RATE + 1,
    followPetID: GameModules.FashionModel.getShowPetIdPlayer(showInfo),
    isPlaySoundEff: true,
    // Show the user's own health only if he was injured.
    ...(bloodPer > 0 || (bloodPer === 0 && !isOwn) ? { Hp: bloodPer, MaxHp: GameConst.PERCENT_RATE } : {}),
  };
}
