import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { tables } from '../../ui/neighbours';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { faceTheOwnWay } from '../record/mirror';
import type { FightRecord } from '../record/types';
import type { BattleRaid } from './BattleRaid';
import { getEntityData } from './fighterData';
import { FightType } from './fightKinds';

const LEVEL = 30020143;
const FLOOR = 30035408;

/** Plays recorded fights. */
export class RaidModel extends BaseSystem {
  GetBattleRaid(): BattleRaid | undefined {
    return GameModules.RaidMgr.mBattleRaid;
  }

  /**
   * Shows a fight; the record stays as it is. `finish` runs once, when it is over or skipped, and has to leave the field in the
   * end, with `onExitBattle` of the map.
   */
  doBattleAction(record: FightRecord, finish: (win: boolean) => void): BattleRaid {
    const shown = structuredClone(record);
    faceTheOwnWay(shown, GameModules.ActorModel.actorID);
    const raid = GameModules.RaidMgr.EnterBattleRaid(getEntityData(shown.entitys), shown.type);
    raid.parseBattleData(shown);
    raid.TurnAll(BattleTurnDataParse.Parse(shown));
    raid.SetFinishAction(() => finish(record.win === 1));
    return raid;
  }

  /** What stands over a fight. */
  getbattleTitle(type: FightType): string {
    const { LevelConfig, TowerConfig } = tables() as Record<string, Record<number, { name?: string }> | undefined>;
    if (type === FightType.Chapter) {
      const { id } = GameModules.RaidInfoModel.getChapterInfo();
      return Util.ConvertLanguageToText(LEVEL) + (LevelConfig?.[id]?.name ?? '');
    }
    const floor = type === FightType.Tower ? GameModules.ClimbingTowerModel?.getCurTowerLevel() : undefined;
    return TowerConfig?.[floor] ? Util.strformatByLangId(FLOOR, floor) : '';
  }
}
