/*
 * Answers questions about the running season from `info` and `playerInfo`, which are filled by
 * server pushes, and from the config row that belongs to the match id in `info`. While this data
 * is missing, the stage counts as closed and the numbers fall back to 0 or -1, so callers need no
 * check of their own. Subclasses also get a common way to load data, quietly or with error
 * messages, and to fill in robots from the tables. Changes to the pass are written to `playerInfo`
 * first and then announced by an event.
 */
import type { FightRecord, ShowInfo } from '../../battle/record/types';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { dayOf } from '../../core/dates/days';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type FieldsOf, type ReplyOf, RequestId } from '../../net/protocol/messages';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups';
import { type Entrant, type SeasonInfo, type SeasonPlayer, Stage } from './messages';
import { placeByWins, Room_Config, roundOfSize, roundsOf, sizeOfRound, TOPARENA_FUND_PAY_ID } from './rounds';
import type { ArenaBase, MatchRow } from './tables';

const HOUR = 3_600_000;
const TASKS = 12;
const PASS_BOUGHT = 30098047; // 战令已激活
const { TOP_ARENA_FUND_VIEW_UPDATE } = MessageDef;
const now = (): number => GameModules.GameServer.serverTimeMilli;
export const robotShow = (id: number) => GameModules.FashionModel.CreateTopArenaRobotShowInfo(id) as ShowInfo | null;

/** The season: its stages, the sizes of rounds, and the player's pass. */
export abstract class TopArenaSeason extends BaseSystem {
  protected info: SeasonInfo | undefined;
  protected playerInfo: SeasonPlayer | undefined;

  /**
   * Undefined until the tables and a matching season are there. The conversions between rounds and
   * sizes then work with match mode 0.
   */
  private get match(): MatchRow | undefined {
    return GameModules.Config.TopArenaOpenConfig?.[this.getCurMatchId()];
  }

  protected get base(): Partial<ArenaBase> {
    return GameModules.Config.TopArenaBaseConfig ?? {};
  }

  getCurStage = (): Stage => this.info?.stage ?? Stage.Closed;
  getCurSeason = (): number => this.info?.season ?? 0;
  getCurMatchId = (): number => this.info?.matchId ?? 0;
  getCurRound = (): number => this.info?.round ?? 0;
  /**
   * -1 keeps a player without data apart from one in round 0.
   */
  getSelfRound = (): number => this.playerInfo?.round ?? -1;

  getPlayerInfo(): SeasonPlayer | undefined {
    return this.playerInfo;
  }

  IsTopArenaOpen(): boolean {
    return AppInfo.params.topArenaOpen === 1 && this.getCurStage() !== Stage.Closed;
  }

  IsAuditionOpen(): boolean {
    const { match } = this;
    return (
      this.IsTopArenaOpen() && !!match && this.getCurStage() === Stage.Audition && now() < match.promotionStartTime
    );
  }

  /**
   * Fighting ends one hour before the promotion starts. With a promotion at 20:00, fights are
   * possible until 19:00; in the hour between, the audition is still open. Without a config row
   * the result is -1.
   */
  GetAuditionEndTime = (): number => (this.match ? this.match.promotionStartTime - HOUR : -1);

  IsAuditionCanFight(): boolean {
    return this.IsAuditionOpen() && now() < this.GetAuditionEndTime();
  }

  GetTopArenaStartTime = (): number => this.info?.startTime ?? -1;
  GetTopArenaEndTime = (): number => this.info?.endTime ?? -1;
  checkIsShowStage = (): boolean => this.getCurStage() === Stage.Show;

  checkRoundOpen(): boolean {
    const stage = this.getCurStage();
    // Relies on the numeric order of the stages. Both the audition and the show stage are
    // excluded.
    return stage > Stage.Audition && stage < Stage.Show;
  }

  checkRoundOpenByRound(round: number): boolean {
    // Past rounds stay open: in round 2, rounds 1 and 2 pass and 3 does not. -1 stands for no
    // round and needs its own test, because it would pass the comparison.
    return round !== -1 && this.getCurStage() > Stage.Audition && round <= this.getCurRound();
  }

  checkCurRoundOpenByRound(round: number): boolean {
    return this.checkRoundOpenByRound(round) && round === this.getCurRound();
  }

  getMaxRound = (): number => roundsOf(this.match?.matchMode ?? 0);
  getRoundByMatchType = (size: number): number => roundOfSize(this.match?.matchMode ?? 0, size);
  getMatchModeTypeByRound = (round: number): number => sizeOfRound(this.match?.matchMode ?? 0, round);
  getNumberPeople = (size: number): number => Room_Config[size]?.peopleNum ?? 0;
  getRoomCount = (size: number): number => Room_Config[size]?.roomCount ?? 0;
  getRankByScore = (score: number): number => placeByWins(this.match?.matchMode ?? 0, score);

  /** Requests data to be shown. Errors are reported only if the player has asked for it, not after a push or a timer. */
  protected load<Id extends number>(
    id: Id,
    fields: FieldsOf<Id>,
    isAsked: boolean,
    take: (reply: ReplyOf<Id>) => void,
  ): void {
    // A reply with a non-zero `result` does not reach `take`, which can therefore rely on the data
    // fields.
    const taken = (reply: ReplyOf<Id>): void => {
      if (!(reply as { result?: number }).result) take(reply);
    };
    if (isAsked) this.ask(id, fields, null, taken);
    else this.Rpc(id, fields, taken, () => {});
  }

  // ---- robots

  /** Adds what the server has not sent of robots from the tables. Their number is enough. */
  protected withRobots = (people: Record<number, Entrant>): Record<number, Entrant> =>
    Object.fromEntries(Object.entries(people).map(([place, one]) => [place, this.completed(one)]));

  protected completed<One extends Entrant>(one: One): One {
    if (isPlayer(one.dbid)) return one;
    // Empty values such as 0 or '' are removed, so that they do not replace those of the table. If
    // the server sends level 30 and an empty name, and the table has level 20 and a name, the
    // result has level 30 and the name from the table.
    const sent = Object.fromEntries(Object.entries(one).filter(([, value]) => value));
    return { ...one, ...robotShow(Number(one.dbid)), ...sent };
  }

  protected dressRobots(record: FightRecord): void {
    for (const entity of record.entitys) {
      // Looks sent by the server take precedence, and an entity without an id cannot be found in
      // the table.
      if (entity.showInfo || !entity.dbid) continue;
      const showInfo = robotShow(Number(entity.dbid));
      // Changes the record in place. An entity for which the table has no robot stays as it is.
      if (showInfo) Object.assign(entity, { showInfo, id: showInfo.kungfuId });
    }
  }

  // ---- pass and tasks

  /** Day of the pass, starting with 1. */
  GetPassOpenDay(): number {
    // Counts calendar days: with a start on day 100, day 102 is the third day of the pass. Before
    // the start the result is 0 or less, and without season info it is -1.
    return this.info ? dayOf(now()) - dayOf(this.match?.gamePassStartTime ?? 0) + 1 : -1;
  }

  IsActivePass = (): boolean => this.playerInfo?.pass === 1;

  onRechargeUpdate(payId?: number): void {
    // The event also arrives for other purchases, which must not activate the pass.
    if (payId !== TOPARENA_FUND_PAY_ID || !this.playerInfo) return;
    this.playerInfo.pass = 1;
    tip(PASS_BOUGHT);
    dispatch(TOP_ARENA_FUND_VIEW_UPDATE);
  }

  sendPassReward(): void {
    this.askOnce(RequestId.topArenaPass, {}, {}, ({ rewardInfo, passRecord }) => {
      GetRewardView.Open(rewardInfo);
      // Saved before the event, so that the redrawn view already shows the rewards as collected.
      if (this.playerInfo) this.playerInfo.passRecord = passRecord;
      dispatch(TOP_ARENA_FUND_VIEW_UPDATE);
    });
  }

  GetAllTaskReward(): void {
    const done = GameModules.TaskModel.getCompletedTaskInfos(TASKS);
    // Without completed tasks, no request is sent.
    if (done.length) GameModules.TaskModel.sendTaskReward(done, TASKS);
  }
}
