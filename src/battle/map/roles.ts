import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import type { BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { GetEntityData } from '../entity/figures';
import type { MapEntityStatus } from '../entity/MapEntityStatus';

/** How a player looks, and what is written over his head. */
export interface ShowInfo {
  kungfuId: number;
  subJob: number;
  level: number;
  name: string;
  stage?: number;
  power?: number;
  serverName?: string;
  /** What he wears, by slot. */
  fashionMap?: Record<number, number>;
}

/** A player on the map, as the server tells of him. */
export interface MapPlayer {
  id: string;
  x: number;
  y: number;
  /** How much faster than others he is, and how healthy, in ten-thousandths. */
  speedUp?: number;
  bloodPer?: number;
  /** What he has done to others, and what he is busy with. */
  pkValue?: number;
  status?: MapEntityStatus;
  showInfo: ShowInfo;
}

/** Who has not thought of a name yet. */
const LEVEL = 30020021;
const [TITLE, HEAD, FRAME] = [101, 102, 103];
const TITLE_SCALE = 0.8;

/** How far somebody has come: his level, and the realm that he has reached. */
export const stageNameOf = (level: number, stage = 1): string =>
  `${Util.strformatByLangId(LEVEL, level)}·${GameModules.RoleModel.getNameByStage(stage)}`;

/** What a figure on the map needs to know of a player. */
export function roleData(
  { id, x, y, speedUp = 0, bloodPer = -1, pkValue, status, showInfo }: MapPlayer,
  type: EntityType,
): BattleEntityData {
  const { kungfuId, level, name, stage, power, serverName, fashionMap } = showInfo;
  const isOwn = id === GameModules.ActorModel.actorID;
  return {
    ...GetEntityData({ handler: id, type, id: kungfuId, showInfo }),
    dbid: id,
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
    // One's own health is only shown when it has been hurt before.
    ...(bloodPer > 0 || (bloodPer === 0 && !isOwn) ? { Hp: bloodPer, MaxHp: GameConst.PERCENT_RATE } : {}),
  };
}
