import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { afterFight } from '../../ui/interruptions';
import type { BattleEntityData, EntityType } from '../entity/BattleEntityData';
import { type EntityRequest, GetEntityData } from '../entity/figures';
import { GameMap } from '../map/GameMap';
import { BattleTurnDataParse } from '../record/BattleTurnDataParse';
import { cleaned } from '../record/clean';
import { mirrorForPlayer } from '../record/mirror';
import type { EntityRecord, FightRecord } from '../record/types';
import type { BattleRaid } from './BattleRaid';
import { getEntityData } from './fighterData';
import { FightType, kindOfFight } from './fightKinds';
import { LocalBattleHelp } from './local/LocalBattleHelp';
import { logData } from './local/sampleRecord';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/fight/RaidModel': {
      LevelConfig?: Record<number, { name: string }>;
      TowerConfig?: Record<number, object>;
    };
  }
}

const LEVEL = 30020143; // 关卡
const FLOOR = 30035408; // 第{0}层
const GROUND = 'battle_meadow';

/** Replays recorded fights. */
export class RaidModel extends BaseSystem {
  GetBattleRaid(): BattleRaid | undefined {
    return GameModules.RaidMgr.mBattleRaid;
  }

  /**
   * Shows a fight without changing the record. `finish` is called once, when the fight has ended or was skipped. It must leave the scene in
   * the end with `onExitBattle` of the map. `interrupted` is called instead if the scene ends before the fight.
   */
  doBattleAction(
    record: FightRecord,
    finish: (win: boolean) => void,
    interrupted?: (win: boolean) => void,
  ): BattleRaid {
    const shown = cleaned(record);
    mirrorForPlayer(shown, GameModules.ActorModel.actorID);
    const raid = GameModules.RaidMgr.EnterBattleRaid(getEntityData(shown.entitys), shown.type);
    this.prepare(raid, shown, finish, interrupted);
    return raid;
  }

  /**
   * Shows a fight that the server has already counted. The player sees its result in any case: if the scene ends earlier, because of another
   * fight or a lost connection, `end` is called as soon as he is free.
   */
  showCountedFight(record: FightRecord, end: (win: boolean, isInterrupted?: true) => void): void {
    this.doBattleAction(record, end, (win) => afterFight(() => end(win, true)));
  }

  private prepare(
    raid: BattleRaid,
    record: FightRecord,
    finish: (win: boolean) => void,
    interrupted?: (win: boolean) => void,
  ): void {
    raid.parseBattleData(record);
    raid.TurnAll(BattleTurnDataParse.Parse(record));
    const win = record.win === 1;
    raid.SetFinishAction(
      () => finish(win),
      () => interrupted?.(win),
    );
  }

  /** Initial data of a character on a map. */
  GetEntityData(request: EntityRequest): BattleEntityData {
    return GetEntityData(request);
  }

  /** The ground of a kind of fight; nothing where the map shows through. */
  getBattleBg(type: FightType): string {
    return kindOfFight(type).background ?? (GameMap.battleName || GROUND);
  }

  /** Title of a fight. */
  getbattleTitle(type: FightType): string {
    const { LevelConfig, TowerConfig } = GameModules.Config;
    if (type === FightType.Chapter) {
      const { id } = GameModules.RaidInfoModel.getChapterInfo();
      return text(LEVEL) + (LevelConfig?.[id]?.name ?? '');
    }
    const floor = type === FightType.Tower ? (GameModules.ClimbingTowerModel?.getCurTowerLevel() ?? 0) : 0;
    return TowerConfig?.[floor] ? text(FLOOR, floor) : '';
  }

  // ---- fights without the server

  /** Previews an outfit in a fight. */
  startFashionBattle(showInfo: object): void {
    this.watch(LocalBattleHelp.getFashionBattleData(showInfo));
  }

  /** Shows the skills of a character in a sample fight. */
  doLocalBattleAction(id: number, type: EntityType, skills: readonly number[]): void {
    this.watch({ ...LocalBattleHelp.getEditorBattleDataByHero(id, type, skills), type: FightType.EditorTest });
  }

  /** Replays a fight record given as text, or the sample record. Returns false if the text is invalid. */
  doLocalServerData(text: string): boolean {
    let record: FightRecord | null;
    try {
      record = text ? JSON.parse(text) : logData();
    } catch {
      return false;
    }
    if (!record?.entitys) return false;
    this.watch(record);
    return true;
  }

  /** Shows a fight without consequences. */
  private watch(record: FightRecord): void {
    this.doBattleAction({ ...record, isBackFight: true }, () => GameMap.onExitBattle());
  }

  /** Places two fighters for the fight shown in the host's feed. */
  initTTFeedNewFakeBattle(fighters: readonly EntityRecord[]): void {
    GameModules.RaidMgr.EnterBattleRaid(getEntityData(fighters), FightType.Demo);
  }

  /** Plays the fight shown in the host's feed. */
  doTTFeedNewFakeBattleAction(record: FightRecord, finish: (win: boolean) => void): void {
    const raid = this.GetBattleRaid();
    if (!raid) return;
    this.prepare(raid, cleaned({ ...record, type: FightType.Demo }), finish);
    raid.StartTurn();
  }
}
