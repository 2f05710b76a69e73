import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { openWindow } from '../../ui/neighbours';
import { EntityType } from '../entity/BattleEntityData';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { faceTheOwnWay } from '../record/mirror';
import { BattlePosKind, kindOf } from '../record/positions';
import { Attr, type EntityRecord, type FightRecord } from '../record/types';
import { BattleRaid, type FighterData } from './BattleRaid';
import { fightKinds } from './kinds';

interface MonsterRow {
  monsterName: number;
  monsterShow: string;
  scale?: number;
}

const FIRST_MONSTER = 100;
const WOMAN = 1;
const ACTOR_SCALE = 1.5;
const PET = 'sp_pet_1';

/** Plays recorded fights. */
export class RaidModel extends BaseSystem {
  /** Shows a fight. `finish` runs once, when it is over or skipped; it has to leave the field with `exit`. */
  doBattleAction(record: FightRecord, finish: (win: boolean) => void): BattleRaid {
    const shown: FightRecord = structuredClone(record);
    faceTheOwnWay(shown, GameModules.ActorModel.actorID);
    const raid = new BattleRaid();
    raid.kind = fightKinds[shown.type] ?? {};
    raid.SetBattleData(shown.entitys.flatMap((entity) => this.fightersOf(entity)));
    raid.TurnAll(BattleTurnDataParse.Parse(shown));
    raid.SetFinishAction(() => finish(record.win === 1));
    GameModules.RaidMgr.ClearBattleRaid();
    GameModules.RaidMgr.SetNextBattleRaid(raid);
    openWindow('BattleWin', raid);
    return raid;
  }

  /** Leaves the field. */
  exit(): void {
    GameModules.RaidMgr.ClearBattleRaid();
  }

  /** A fighter, with the pets that fight beside him. */
  private fightersOf(entity: EntityRecord): FighterData[] {
    const { pos, id, showInfo, maxHp = 0, vars = {}, parts = {} } = entity;
    const common = { handle: String(pos), x: 0, y: 0, posIndex: pos };
    const pets = Object.entries(parts)
      .filter(([position]) => kindOf(Number(position)) === BattlePosKind.PET)
      .map(
        ([position, pet]): FighterData => ({
          ...common,
          posIndex: Number(position),
          type: EntityType.Monster,
          id: pet,
          figure: PET,
          values: {},
        }),
      );
    const isMonster =
      (entity.type ?? (id < FIRST_MONSTER ? EntityType.Actor : EntityType.Monster)) !== EntityType.Actor;
    const monsters = (GameModules.Config as { MonsterConfig?: Record<number, MonsterRow> }).MonsterConfig;
    const row = isMonster ? monsters?.[id] : undefined;
    const fighter: FighterData = {
      ...common,
      type: isMonster ? EntityType.Monster : EntityType.Actor,
      id,
      scale: row?.scale ?? ACTOR_SCALE,
      figure: row?.monsterShow ?? (showInfo?.subJob === WOMAN ? 'heroine' : 'hero'),
      entityName: row ? Util.ConvertLanguageToText(row.monsterName) : showInfo?.name,
      mlevel: showInfo?.level,
      values: { ...vars, [Attr.MaxHp]: maxHp },
    };
    return [fighter, ...pets];
  }
}
