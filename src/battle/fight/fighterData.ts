import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { type ShowData, ShowDataKey } from '../../ui/spine';
import { type BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { figureOf, scaleOf } from '../entity/figures';
import { BattlePosKind, getEntityTypeByPos } from '../record/positions';
import { Attr, type Changes, type EntityRecord } from '../record/types';
import type { Elf } from './ElfForm';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/fighterData': {
      PetSoulConfig?: Record<number, { quality?: number }>;
      PetConfig?: Record<number, { quality?: number }>;
      MonsterConfig?: Record<number, MonsterRow | undefined>;
    };
  }
}

/** Initial data of a fighter. */
export interface FighterData extends BattleEntityData {
  posIndex: number;
  values: Changes;
  dbid?: string;
  isHaveForeverCard?: boolean;
  artifactId?: number;
  /** Position → id of a supporting artifact or elf. Neither stands on the field. */
  units?: Record<number, number>;
  petSoulId?: number;
  /** Visible companions. */
  petId?: number;
  petSoulShowId?: number;
  /** Position → elf into which the fighter can transform. */
  ElfId?: Record<number, Elf>;
  /** Number of consecutive combos. */
  compCount?: number;
  selfKungfuId?: number;
  enemyKungfuId?: number;
  /** Quality of his companions, and of the opponent's. */
  fate?: number;
  enemyFate?: number;
}

const FIRST_MONSTER = 100;
const FIRST_WAY = 1;
/** Action of fighters who stand with their back to the viewer. */
const STANDS_TURNED = 107;
const HELMET = 302;

interface MonsterRow {
  monsterName?: number;
}

const nameOf = ({ id, showInfo }: EntityRecord): string => {
  const monsters = GameModules.Config.MonsterConfig;
  return showInfo?.name ?? text(monsters?.[id]?.monsterName ?? 0);
};

function dataOf(record: EntityRecord, type: EntityType, petSoulId = 0): FighterData {
  const { pos, id, maxHp = 0, vars } = record;
  return {
    handle: String(pos),
    posIndex: pos,
    side: pos > 0 ? 1 : 2,
    type,
    id,
    x: 0,
    y: 0,
    petSoulId,
    figure: figureOf(type, id, petSoulId),
    scale: scaleOf(type, id),
    values: { ...vars, [Attr.MaxHp]: maxHp },
  };
}

/** The helmet of the turned outfit also turns fighters who wear it with other clothes. */
function wearsTurnedHelmet(look: ShowData): boolean {
  const pieces = GameModules.FashionModel.CreateSuitFashionData(GameConst.GOOSE_SP_SUIT_ID, 0);
  const looks = GameModules.Config.FashionConfig?.[pieces[HELMET]]?.appearIds ?? [];
  return looks.includes(look[ShowDataKey.toukui] ?? 0);
}

/** Data of a fighter and of the helpers on the field. Other helpers act through him. */
function withParts(record: EntityRecord): FighterData[] {
  const { id, showInfo, parts = {}, partValues = {} } = record;
  const type = record.type ?? (id < FIRST_MONSTER ? EntityType.Actor : EntityType.Monster);
  // Players can hide the shape of their pet's soul.
  const isPlayer = !!showInfo && type === EntityType.Actor;
  const soul = isPlayer ? GameModules.FashionModel.getPetSoulIdByShowInfo(showInfo) : undefined;
  const data = dataOf(record, type, soul);
  data.entityName = nameOf(record);
  data.dbid = showInfo?.dbid || record.dbid;
  if (showInfo && type === EntityType.Actor) {
    const { kungfuId = id, subJob = 0, fate, foreverCard, petId, petSoulId: petSoulShowId } = showInfo;
    // Use the first kung-fu for unknown ones, so that the fighter has clothes.
    const looksLike = GameModules.Config.RoleKungFuConfig?.[kungfuId] ? kungfuId : FIRST_WAY;
    data.roleShowData = GameModules.FashionModel.CreteShowDataByInfo({ ...showInfo, kungfuId: looksLike, subJob });
    const isTurned = data.roleShowData[ShowDataKey.suitId] === GameConst.GOOSE_SP_SUIT_ID;
    if (isTurned || wearsTurnedHelmet(data.roleShowData)) data.standClip = STANDS_TURNED;
    Object.assign(data, {
      selfKungfuId: kungfuId,
      subJob,
      fate,
      petId,
      petSoulShowId,
      isHaveForeverCard: foreverCard === 1,
    });
  }
  const units: FighterData[] = [];
  for (const [key, part] of Object.entries(parts)) {
    const pos = Number(key);
    switch (getEntityTypeByPos(pos)) {
      case BattlePosKind.PET:
        units.push(dataOf({ pos, id: part }, EntityType.Pet, data.petSoulId));
        break;
      case BattlePosKind.Bloodline:
        units.push(dataOf({ pos, id: part }, EntityType.Bloodline));
        break;
      case BattlePosKind.Artifact:
        data.artifactId ??= part;
        data.units = { ...data.units, [pos]: part };
        break;
      case BattlePosKind.Elf:
        data.units = { ...data.units, [pos]: part };
        data.ElfId ??= {};
        data.ElfId[Math.abs(pos)] = {
          figure: figureOf(EntityType.Elf, part),
          scale: scaleOf(EntityType.Elf, part),
          awake: partValues[key] === 1,
        };
    }
  }
  return [data, ...units];
}

/** Data of all fighters in a record, including what they need to know about their opponent. */
export function getEntityData(records: readonly EntityRecord[]): FighterData[] {
  const all = records.flatMap(withParts);
  const actors = all.filter(({ type }) => type === EntityType.Actor);
  for (const actor of actors) {
    const enemy = actors.find(({ side }) => side !== actor.side);
    actor.enemyKungfuId = enemy?.selfKungfuId;
    actor.enemyFate = enemy?.fate;
  }
  return all;
}

const qualityOf = ({ id, petSoulId }: FighterData): number => {
  const { PetSoulConfig, PetConfig } = GameModules.Config;
  return (PetSoulConfig?.[petSoulId ?? 0] ?? PetConfig?.[id])?.quality ?? 0;
};

/** The largest pets need more space. */
export const hasLargePet = (fighters: readonly FighterData[]): boolean =>
  fighters.some((data) => data.type === EntityType.Pet && qualityOf(data) === 9);
