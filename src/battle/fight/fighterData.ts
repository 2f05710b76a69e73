import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { ShowDataKey } from '../../ui/spine';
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

/** A fighter, as he begins. */
export interface FighterData extends BattleEntityData {
  posIndex: number;
  values: Changes;
  dbid?: string;
  isHaveForeverCard?: boolean;
  artifactId?: number;
  /** Position → what fights for him without being on the field. */
  units?: Record<number, number>;
  petSoulId?: number;
  /** The companions that one sees of him. */
  petId?: number;
  petSoulShowId?: number;
  /** Position → the elf who can take his place. */
  ElfId?: Record<number, Elf>;
  /** Combos in a row. */
  compCount?: number;
  selfKungfuId?: number;
  enemyKungfuId?: number;
  /** Whether his way of fighting has the better of the other's. */
  fate?: number;
  enemyFate?: number;
}

const FIRST_MONSTER = 100;
const FIRST_WAY = 1;
/** One suit shows its back. */
const STANDS_TURNED = 107;

interface MonsterRow {
  monsterName?: number;
}

const nameOf = ({ id, showInfo }: EntityRecord): string => {
  const monsters = GameModules.Config.MonsterConfig;
  return showInfo?.name ?? Util.ConvertLanguageToText(monsters?.[id]?.monsterName ?? 0);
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

/** A fighter with those who stand beside him. Everything else that fights for him acts through him. */
function withParts(record: EntityRecord): FighterData[] {
  const { id, showInfo, parts = {}, partValues = {} } = record;
  const type = record.type ?? (id < FIRST_MONSTER ? EntityType.Actor : EntityType.Monster);
  const data = dataOf(record, type, showInfo?.petSoulId);
  data.entityName = nameOf(record);
  data.dbid = showInfo?.dbid || record.dbid;
  if (showInfo && type === EntityType.Actor) {
    const { kungfuId = id, subJob = 0, fate, foreverCard, petId, petSoulId: petSoulShowId } = showInfo;
    // Who fights in a way that nobody knows here still has clothes.
    const looksLike = GameModules.Config.RoleKungFuConfig?.[kungfuId] ? kungfuId : FIRST_WAY;
    data.roleShowData = GameModules.FashionModel.CreteShowDataByInfo({ ...showInfo, kungfuId: looksLike, subJob });
    if (data.roleShowData[ShowDataKey.suitId] === GameConst.GOOSE_SP_SUIT_ID) data.standClip = STANDS_TURNED;
    Object.assign(data, { selfKungfuId: kungfuId, fate, petId, petSoulShowId, isHaveForeverCard: foreverCard === 1 });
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

/** All fighters of a record, each with what he must know of the other. */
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

/** The greatest pets need more room. */
export const hasLargePet = (fighters: readonly FighterData[]): boolean =>
  fighters.some((data) => data.type === EntityType.Pet && qualityOf(data) === 9);
