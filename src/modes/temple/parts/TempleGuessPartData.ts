/*
 * Follows a fight between two robots from the betting to the result, together with the player's
 * own bet. The server's state 1 covers both betting and fighting, so stage splits it by the clock
 * and sets a timer that moves the display on without a new message. parseExtraInfo adds robots and
 * stage to the server's data in `extra`, while `info` holds the bet. The requests merge their
 * replies into these two, since a reply carries only some of the fields.
 */
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import type { FightRecord } from '../../../battle/record/types';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { RequestId } from '../../../net/protocol/messages';
import type { ShowInfo } from '../../../role/looks/showInfo';
import type { Attributes } from '../../../ui/values/attributes';
import { type GuessExtra, type GuessInfo, type PartStatus, TemplePart } from '../messages';
import { TempleBaseDataPart } from './TempleBaseDataPart';

/** A fighter with the values that the comparison shows. */
export interface PkData {
  showInfo: ShowInfo | null;
  attrMap?: Attributes;
}

/**
 * Stage for the display, derived in stage: state 1 is first Betting and then Fighting, state 2 is
 * Result, and any other state is None.
 */
export enum GuessStage {
  None = 0,
  Betting = 1,
  Fighting = 2,
  Result = 3,
}

/**
 * The server's fields plus those that parseExtraInfo derives. Ids and fighters are null if the
 * robot has no row in TempleGuessRobotConfig.
 */
export interface GuessData extends Partial<GuessExtra> {
  leftRobotId?: number | null;
  rightRobotId?: number | null;
  leftPkData?: PkData | null;
  rightPkData?: PkData | null;
  localState?: GuessStage;
  /** Record of the fight, once it can be watched. */
  fightResultData?: FightRecord;
}

/** A fight between two robots on which players bet. */
export class TempleGuessPartData extends TempleBaseDataPart {
  declare extra: GuessData | undefined;
  declare info: GuessInfo | undefined;
  /**
   * False until the first status arrives, so that this one counts as a change even if its state
   * equals the initial 0.
   */
  private isKnown = false;

  override isOpen(): boolean {
    // State 2 still counts as open, in contrast to the base class, so the part stays open during
    // the result.
    return this.state === 1 || this.state === 2;
  }

  /** 0 left, 1 right, −1 no bet. */
  get side(): number {
    return this.info?.side ?? -1;
  }

  override updateStatus(status: PartStatus): void {
    // Has to be read before super.updateStatus overwrites the state.
    const before = this.isKnown ? this.state : undefined;
    this.isKnown = true;
    super.updateStatus(status);
    // At this point `extra` is still as the server sent it. Listeners that need the robots or
    // localState have to wait for TEMPLE_GUESS_STATUS_UPDATE below.
    if (before !== status.state) dispatch(MessageDef.TEMPLE_GUESS_STATUS_CHANGE_UPDATE);
    // Servers may leave out the 0 for a victory of the right robot.
    this.extra = this.parseExtraInfo({ fightResult: status.state === 2 ? 0 : -1, ...status.extra });
    dispatch(MessageDef.TEMPLE_GUESS_STATUS_UPDATE);
  }

  /** Servers may leave out the 0 for a bet on the left robot. */
  override updateInfo({ guessId = 0, round = 0, side = guessId ? 0 : -1 }: Partial<GuessInfo>): void {
    // The default of `side` depends on guessId: { guessId: 7 } gives side 0, a bet on the left,
    // while {} gives -1, no bet.
    this.info = { guessId, round, side };
    this.extra ??= {};
    dispatch(MessageDef.TEMPLE_GUESS_STATUS_UPDATE);
  }

  /**
   * Called by the timer from stage when the betting time is over. Parsing `extra` again works out
   * the new stage.
   */
  localServerStatueChange(): void {
    this.extra = this.parseExtraInfo(this.extra ?? {});
    dispatch(MessageDef.TEMPLE_GUESS_STATUS_LOCAL_UPDATE);
  }

  /** States of both robots on the square. */
  getGuessBattleStatus(): [left: MapEntityStatus, right: MapEntityStatus] {
    const { None, Battle, Dead } = MapEntityStatus;
    const { localState, fightResult } = this.extra ?? {};
    if (localState === GuessStage.Fighting) return [Battle, Battle];
    // A fightResult of 1 means that the left robot won, so the right one lies dead; any other
    // value is shown as a victory of the right one.
    if (localState === GuessStage.Result) return fightResult === 1 ? [None, Dead] : [Dead, None];
    return [None, None];
  }

  /** Adds the data of both robots, and the stage for the display. */
  parseExtraInfo(extra: GuessData): GuessData {
    const { TempleGuessRobotConfig, RobotAttrsConfig } = GameModules.Config;
    const row = TempleGuessRobotConfig?.[extra.robotId ?? 0];
    const fighter = (side: 0 | 1): PkData | null =>
      row
        ? {
            showInfo: GameModules.FashionModel.CreateCommonRobotShowInfo(row.robotPair[side], row.appearance[side]),
            attrMap: RobotAttrsConfig?.[row.robotPair[side]]?.robotAttrs,
          }
        : null;
    // Changes the object passed in and returns the same one. Calling stage also restarts the
    // timer, so each parse has that side effect.
    return Object.assign(extra, {
      leftRobotId: row?.robotPair[0] ?? null,
      leftPkData: fighter(0),
      rightRobotId: row?.robotPair[1] ?? null,
      rightPkData: fighter(1),
      localState: this.stage(),
    });
  }

  private stage(): GuessStage {
    const timers = TimerManager.ins();
    // Removed first, so that repeated parsing leaves at most one timer pending, and none after the
    // betting.
    timers.remove(this.localServerStatueChange, this);
    if (this.state === 2) return GuessStage.Result;
    if (this.state !== 1) return GuessStage.None;
    const fightTime = 1000 * (GameModules.Config.TempleBaseConfig?.guessFightTime ?? 0);
    // Betting ends guessFightTime seconds before endTime. With a fight time of 60 and 90 s until
    // the end, 90000 - 60000 leaves 30000 ms of betting, and the last 60 s are Fighting.
    const left = this.endTime - fightTime - GameModules.GameServer.serverTimeMilli;
    if (left <= 0) return GuessStage.Fighting;
    timers.doTimer(left, 1, this.localServerStatueChange, this);
    return GuessStage.Betting;
  }

  // ---- requests

  sendBet(side: number, option: number): void {
    GameModules.TempleModel.eventOperate(this.type, 1, side, option, '', ({ extra }) => {
      this.extra = { ...this.extra, count: extra.count };
      // A missing side in the reply means 0, the left robot. The round is kept from the earlier
      // info and is 0 only if there was none.
      this.info = { round: 0, ...this.info, guessId: extra.index ?? 0, side: extra.side ?? 0 };
      dispatch(MessageDef.TEMPLE_GUESS_SELF_INFO_UPDATE);
    });
  }

  /** Requests the current bets. The window repeats this every few seconds. */
  sendGetBetInfo(): void {
    const fields = { id: this.type, operate: 0, value: 0, param: 0, strParam: '' };
    GameModules.TempleModel.askInBackground(RequestId.templeOperate, fields, {}, ({ extra }) => {
      // Replaces only the count; robots, stage and a loaded record stay as they are.
      this.extra = { ...this.extra, count: extra.count };
      dispatch(MessageDef.TEMPLE_GUESS_COUNT_UPDATE);
    });
  }

  /** Requests the record of the fight. */
  sendFightInfo(done?: () => void): void {
    GameModules.TempleModel.eventOperate(this.type, 2, 0, 0, '', ({ extra }) => {
      const { count, fightResult, round = 0, robotId } = extra;
      // In this reply fightResult is the record of the fight, not the number of the winner. It is
      // therefore left out of the merge, which would otherwise overwrite the winner in `extra`.
      this.extra = this.parseExtraInfo({ ...this.extra, count, robotId });
      // Needs the robots in this.extra, so it must follow parseExtraInfo.
      this.extra.fightResultData = this.parseFightData(fightResult);
      this.info = { side: -1, guessId: 0, ...this.info, round };
      dispatch(MessageDef.TEMPLE_GUESS_FIGHT_INFO_UPDATE);
      done?.();
    });
  }

  /** Adds the appearance of the robots, and whether the player's bet has won. */
  parseFightData(record: FightRecord): FightRecord {
    const { leftPkData, rightPkData, fightResult = -1 } = this.extra ?? {};
    // Entity 0 is the left robot and entity 1 the right one. The record is changed in place, and
    // an entity that is missing is skipped.
    for (const [i, fighter] of [leftPkData, rightPkData].entries()) {
      const showInfo = fighter?.showInfo;
      if (showInfo && record.entitys[i]) Object.assign(record.entitys[i], { showInfo, id: showInfo.kungfuId });
    }
    // Without a bet or a known winner, `win` keeps the value from the server.
    if (this.side !== -1 && fightResult !== -1) record.win = Number(this.hasWon());
    return record;
  }

  /** Whether the player has bet on the winner. */
  hasWon(): boolean {
    // The two numbers run in opposite directions: side 0 is left, but fightResult 1 is a victory
    // of the left. Side 0 therefore wins with result 1, and side 1 with result 0. An unknown
    // result of -1 gives 2, which matches no side.
    return this.side !== -1 && this.side === 1 - (this.extra?.fightResult ?? -1);
  }
}

TempleBaseDataPart.Type(TemplePart.Guess)(TempleGuessPartData);
