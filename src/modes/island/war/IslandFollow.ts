/*
 * Keeps the state of the player's team in the war and, while he leads, gives orders to his
 * followers. Pushes and replies are written into `followInfo`, and events tell the views about it.
 * The leader's own marches and attacks send nothing to followers: they record one command, and a
 * repeating timer turns it into a move or attack request for the followers who are ready. A time
 * limit per follower keeps him from getting a second order too early. The timer depends on the
 * status, so `setFollowStatus` starts and stops it, while `setFollowInfo` can merely stop it.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import { IslandFollowerState, IslandFollowStatus, IslandPlayerState, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { Approval, Follower, FollowRecord, IslandFriend, MoveInfo } from '../messages';
import { Words } from '../words';
import { IslandCamp } from './IslandCamp';

const MOST_APPROVALS = 10;
/**
 * Interval in ms at which the leader's client checks whether followers need an order.
 */
const ROUND = 500;
/** Time in ms that the server needs between two fights. */
const PAUSE = 500;
/** Time in ms without further orders for a follower: while an order is running, after an error, and without a path. */
const [UNDER_WAY, FAILED, NO_PATH] = [30_000, 10_000, 15_000];
/** Minimum interval in s between two requests for the list of leaders. */
const LIST_PAUSE = 3;

/**
 * `None` must stay 0, because `tryCommandFollowers` skips the round when the type is falsy.
 */
export enum Order {
  None = 0,
  March = 1,
  Attack = 2,
}

/**
 * `buildId` is null together with `Order.None`. A round without a target gives no orders.
 */
interface Command {
  type: Order;
  buildId: number | null;
}

export interface FollowInfo extends FollowRecord {
  status: IslandFollowStatus;
  approvalList: Approval[];
  /** The leader's current order for his followers. */
  commandFollowerInfo: Command | null;
  /** Follower → time until which he gets no further order. */
  commandFollowerTimeLimit: Record<string, number>;
  /** Null until the server has sent it. */
  applyListCache: ReplyOf<typeof RequestId.islandLeaders>['list'] | null;
  /**
   * Server time in s, unlike the limits in `commandFollowerTimeLimit`, which are in ms.
   */
  nextRequestApplyListTime: number;
  teamDataCache: { captain: IslandFriend; followers: IslandFriend[] } | null;
}

/** Teams in the war. The leader's client sends the orders to his followers. */
export abstract class IslandFollow extends IslandCamp {
  readonly followInfo: FollowInfo = {
    status: IslandFollowStatus.None,
    followerInfoList: null,
    commandFollowerInfo: null,
    commandFollowerTimeLimit: {},
    approvalList: [],
    applyListCache: null,
    nextRequestApplyListTime: 0,
    teamDataCache: null,
  };

  /**
   * These three members come from the subclass. The automatic mode has to end when the player
   * starts to follow, and a march under way gives the first order.
   */
  abstract get autoMode(): boolean;
  abstract get moveInfo(): MoveInfo | null;
  abstract requestTrackBuilding(building: number, done?: () => void): void;

  constructor() {
    super();
    this.regNetMsg(PushId.islandFollowers, ({ status, followerInfoList }) => {
      // The list is stored before the status, because a change to `Followed` runs a round of
      // orders at once, and that round reads the list.
      this.followInfo.followerInfoList = followerInfoList;
      this.setFollowStatus(status);
      dispatch(IslandMessageDef.FOLLOW_STATUS_INFO_UPDATE);
    });
    this.regNetMsg(PushId.islandApplicant, ({ newApproval }) => {
      const { followInfo } = this;
      // The oldest entries stay: with ten applications present, an eleventh is appended and cut
      // off again. The array is replaced, not changed in place.
      followInfo.approvalList = [...followInfo.approvalList, newApproval].slice(0, MOST_APPROVALS);
      dispatch(IslandMessageDef.FOLLOW_APPROVAL_ADD);
    });
  }

  /**
   * Merges a record from the server. Null or undefined copies nothing, so then just the event is
   * sent. The status is written directly here, so `startCommand` has to be called separately for a
   * leader.
   */
  setFollowInfo(record?: FollowRecord | null): void {
    const { status: before } = this.followInfo;
    Object.assign(this.followInfo, record);
    // A leader's orders start when he enters the map, because paths need its buildings.
    if (this.followInfo.status !== before) {
      this.followInfo.teamDataCache = null;
      this.stopCommand();
    }
    dispatch(IslandMessageDef.FOLLOW_INFO_UPDATE);
  }

  /** Called at the beginning of a match. Its camps have other members. */
  protected forgetTeam(): void {
    // Goes through `setFollowStatus` so that the timer of a former leader stops too.
    this.setFollowStatus(IslandFollowStatus.None);
    Object.assign(this.followInfo, { followerInfoList: null, approvalList: [], applyListCache: null });
  }

  getFollowStatus = (): IslandFollowStatus => this.followInfo.status;

  /**
   * Starts or stops the orders only on a real change, so a repeated push with the same status
   * leaves the timer, the command and the limits as they are.
   */
  setFollowStatus(status: IslandFollowStatus): void {
    const { status: before } = this.followInfo;
    this.followInfo.status = status;
    // The next team may have another captain.
    if (status !== before) this.followInfo.teamDataCache = null;
    const { Followed, Following } = IslandFollowStatus;
    if (status !== before && status === Followed) this.startCommand();
    if (status !== before && before === Followed) this.stopCommand();
    // Building 0 ends the automatic mode, since a follower does not march by himself. The tip
    // appears once the server has confirmed it.
    if (status === Following && this.autoMode) this.requestTrackBuilding(0, () => tip(Words.AutoEnded));
  }

  // ---- orders

  setCommandFollowerInfo(command: Command | null): void {
    this.followInfo.commandFollowerInfo = command;
  }

  /** Called after a march of the leader. Followers who already attack this building continue. */
  protected leadTo(building: number): void {
    // Example: with an attack on building 7 as the command, a march to 7 changes nothing, but a
    // march to 9 replaces it with a march order to 9.
    if (this.getFollowStatus() !== IslandFollowStatus.Followed) return;
    const { type, buildId } = this.followInfo.commandFollowerInfo ?? {};
    if (type !== Order.Attack || buildId !== building)
      this.setCommandFollowerInfo({ type: Order.March, buildId: building });
  }

  protected leadAttack(building: number): void {
    // Replaces a march order too. Followers who are still elsewhere are first sent to the
    // building, because `tryCommandFollowers` compares their position before it looks at the type.
    if (this.getFollowStatus() === IslandFollowStatus.Followed)
      this.setCommandFollowerInfo({ type: Order.Attack, buildId: building });
  }

  startCommand(): void {
    // A leader who is already marching takes his followers along to his destination. Otherwise the
    // command is reset to `None`, so an order from an earlier team cannot be carried out.
    const target = this.state === IslandPlayerState.Move && this.moveInfo?.toBuilding;
    this.setCommandFollowerInfo(target ? { type: Order.March, buildId: target } : { type: Order.None, buildId: null });
    if (target) this.tryCommandFollowers();
    TimerManager.ins().doTimer(ROUND, 0, this.tryCommandFollowers, this);
  }

  /**
   * The command itself stays, but without the timer it has no effect, and `startCommand`
   * overwrites it.
   */
  stopCommand(): void {
    TimerManager.ins().remove(this.tryCommandFollowers, this);
    this.followInfo.commandFollowerTimeLimit = {};
  }

  /**
   * A follower without an entry counts as limit 0 and is ready. A limit equal to the current time
   * has expired. Without a list, the result is empty.
   */
  getCanCommondFollowers(): Follower[] {
    const { followerInfoList, commandFollowerTimeLimit: limits } = this.followInfo;
    const now = GameServer.serverTimeMilli;
    return (followerInfoList ?? []).filter(({ playerId }) => (limits[playerId] ?? 0) <= now);
  }

  /**
   * A target equal to the current building counts as standing: building 4 with target 4 is
   * `InQueueOrRestore`, 4 with target 9 is `Move`. Building 0 means that he has no camp.
   */
  getFollowerState({ buildId, targetBuildId }: Follower): IslandFollowerState {
    if (!buildId) return IslandFollowerState.LoseCamp;
    const isMoving = !!targetBuildId && targetBuildId !== buildId;
    return isMoving ? IslandFollowerState.Move : IslandFollowerState.InQueueOrRestore;
  }

  /**
   * One round of orders. It compares the position of each ready follower with the target: those
   * elsewhere are sent there, and those who have arrived attack if the command says so. Followers
   * on the march or without a camp are skipped and looked at again in the next round.
   */
  private tryCommandFollowers(): void {
    const { type, buildId: target } = this.followInfo.commandFollowerInfo ?? {};
    const isLeading = this.isFighting && this.getFollowStatus() === IslandFollowStatus.Followed;
    if (this.stage !== Stage.Fight || !isLeading || !type || !target) return;
    const now = GameServer.serverTimeMilli;
    for (const follower of this.getCanCommondFollowers()) {
      if (this.getFollowerState(follower) !== IslandFollowerState.InQueueOrRestore) continue;
      if (follower.buildId !== target) {
        if (now > follower.battleEndTime) this.sendTo(follower, target);
      } else if (type === Order.Attack && now > follower.battleEndTime + PAUSE) {
        // Nobody is ordered to attack a building that already belongs to the own camp. The attack
        // also waits for `PAUSE`: after a fight that ended at 20_000, it is possible from 20_501.
        const building = GameModules.IslandSceneModel.getBuildingInfo(target);
        if (building && building.camp !== this.camp) this.requestCommandFollowerAtk(follower);
      }
    }
  }

  /**
   * Without a path the follower is left alone for a while, so that the search is not repeated
   * every round.
   */
  private sendTo(follower: Follower, target: number): void {
    const path = GameModules.IslandSceneModel.getMovePath(follower.buildId, target);
    if (path.length) this.requestCommandFollowerMove(follower, path);
    else this.limit(follower, NO_PATH);
  }

  private limit({ playerId }: Follower, ms: number): void {
    this.followInfo.commandFollowerTimeLimit[playerId] = GameServer.serverTimeMilli + ms;
  }

  /**
   * Sets the long limit before sending, because the timer would otherwise repeat the order while
   * the reply is pending: 30_000 ms cover 60 rounds. Success removes the limit, failure shortens
   * it to 10 s, and without either it simply runs out.
   */
  private command(follower: Follower, send: (done: () => void, failed: () => void) => void): void {
    this.limit(follower, UNDER_WAY);
    send(
      () => delete this.followInfo.commandFollowerTimeLimit[follower.playerId],
      () => this.limit(follower, FAILED),
    );
  }

  requestCommandFollowerAtk(follower: Follower): void {
    // `buildId` is the follower's own position, which the caller has already compared with the
    // target.
    const { playerId: targetId, buildId } = follower;
    this.command(follower, (done, failed) =>
      this.Rpc(RequestId.islandOrderAttack, { targetId, buildId }, done, failed),
    );
  }

  /** `path` starts with the follower's building. */
  requestCommandFollowerMove(follower: Follower, path: readonly number[]): void {
    // The server gets the path without the starting point: [4, 6, 9] is sent as [6, 9].
    const fields = { path: path.slice(1), targetId: follower.playerId };
    this.command(follower, (done, failed) => this.Rpc(RequestId.islandOrderMove, fields, done, failed));
  }

  // ---- applications and the team

  getFollowApprovalList = (): readonly Approval[] => this.followInfo.approvalList;
  haveFollowApproval = (): boolean => this.followInfo.approvalList.length > 0;

  removeFollowApproval(playerId: string): void {
    const { followInfo } = this;
    // Removes just the first application of this player. If there is none, `removed` is undefined
    // and the list keeps all its entries, but the event is still sent.
    const removed = followInfo.approvalList.find(({ player }) => player.dbid === playerId);
    followInfo.approvalList = followInfo.approvalList.filter((approval) => approval !== removed);
    dispatch(IslandMessageDef.FOLLOW_APPROVAL_REMOVE);
  }

  requestReadFollowApproval(playerIds: string[]): void {
    // The applications are marked after the reply, and only for the given ids, so one that arrives
    // from another player in the meantime stays unread.
    this.Rpc(RequestId.islandTeams, { playerIds }, () => {
      for (const approval of this.followInfo.approvalList)
        if (playerIds.includes(approval.player.dbid)) approval.isRead = 1;
      dispatch(IslandMessageDef.FOLLOW_APPROVAL_READ);
    });
  }

  requestUpdateFollowTeamCache(): void {
    const show = (team: FollowInfo['teamDataCache']): void => {
      this.followInfo.teamDataCache = team;
      dispatch(IslandMessageDef.MY_FOLLOW_TEAM_CACHE_UPDATE);
    };
    // Without a team no request is needed, and a reply without a captain is treated in the same
    // way: the cache becomes null and the event is sent.
    if (this.getFollowStatus() === IslandFollowStatus.None) show(null);
    else this.Rpc(RequestId.islandTeam, {}, ({ captain, followers }) => show(captain ? { captain, followers } : null));
  }

  tryRequestUpdateApplyFollowListCache(isForced = false): void {
    const { followInfo } = this;
    if (!isForced && followInfo.nextRequestApplyListTime > GameServer.serverTime) return;
    // Set before the request, so repeated calls are held back even while the reply is pending.
    // After a call at 100 s, the next unforced one passes at 103 s. A forced call renews the
    // interval too.
    followInfo.nextRequestApplyListTime = GameServer.serverTime + LIST_PAUSE;
    this.Rpc(RequestId.islandLeaders, {}, ({ list }) => {
      followInfo.applyListCache = list;
      dispatch(IslandMessageDef.MY_APPLY_FOLLOW_LIST_UPDATE);
    });
  }

  requestApplyFollow(
    targetId: string,
    done?: (reply: ReplyOf<typeof RequestId.islandFollow>) => void,
    failed?: () => void,
  ): void {
    this.askPerRow(RequestId.islandFollow, { targetId }, null, done, failed);
  }

  requestAgreeFollow(targetId: string, agreed?: () => void, failed?: () => void): void {
    // Results 1 and 2 both settle the application and remove it, but 2 is reported as failed. With
    // another result it stays in the list, and neither callback runs.
    this.askPerRow(RequestId.islandAccept, { targetId }, null, ({ result }) => {
      if (result !== 1 && result !== 2) return;
      this.removeFollowApproval(targetId);
      if (result === 1) agreed?.();
      else failed?.();
    });
  }

  requestEndFollow(): void {
    this.askOnce(RequestId.islandLeaveTeam, {});
  }

  requestKickFollower(targetId: string, done?: () => void): void {
    // `done` is called after success and after failure, so the caller can release its row in both
    // cases.
    this.askPerRow(RequestId.islandDismiss, { targetId }, {}, done, done);
  }
}
