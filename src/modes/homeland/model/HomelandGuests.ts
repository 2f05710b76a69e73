/*
 * Sends the requests for visiting homes, liking them and writing on message boards, and keeps the
 * player's own like records and message board current from replies and pushes. Both caches start
 * as null and are filled by a first request; pushes do not start them, so a partial list is not
 * taken for a complete one. Boards and homes of other players are not cached but go straight to a
 * window, a callback or an event. A subclass has to register the `on...` handlers for their
 * pushes.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { storage } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { closeWindow } from '../../../ui/entries/questions';
import { unlessFight } from '../../../ui/interruptions';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { classOf, isOpen, openWindow } from '../../../ui/windows';
import { HomelandMessageDef } from '../HomelandMessageDef';
import type { BoardMessage, HomelandMessageRecord, HomeOf, LikeRecord } from '../messages';
import { HomelandState } from './HomelandState';

const LIKED = 30032802; // 点赞成功
const BLOCKED = 30107163; // 对方不想收到你的留言

/**
 * Missing, unreadable or non-array content counts as an empty list, so `checkHasNewMsg` then
 * treats every record as unread. The elements themselves are not checked.
 */
function uidsIn(stored: string | null | undefined): number[] {
  try {
    const uids = JSON.parse(stored ?? '[]');
    return Array.isArray(uids) ? uids : [];
  } catch {
    return [];
  }
}

/** Visits between homes, with likes, gifts of visitors and the message board. */
export abstract class HomelandGuests extends HomelandState {
  /** Null until a window has asked for it. */
  protected _likeRecord: LikeRecord[] | null = null;
  private _msgRecord: HomelandMessageRecord | null = null;

  // ---- other homes

  /** Visits another player's home, if there is one. */
  sendPlayerHomelandLayout(playerId: string, done?: () => void): void {
    const arrive = unlessFight((home: HomeOf) => {
      this.visit(home);
      done?.();
    });
    // `lv` 0 means that the player has no home; then neither the visit nor `done` happens.
    this.askOnce(RequestId.homelandLayout, { playerId }, {}, (reply) => {
      if (reply.lv > 0) arrive(reply as HomeOf);
    });
  }

  private visit({ summary, lv, areaLv, mapId, layout, buildingLv, likeCount }: HomeOf): void {
    // For the player's own home the scene data comes from `getMyMapSceneData` instead of the
    // reply. Another home gets an empty `visitorMap`, since the reply has no visitors.
    const isSelf = summary.dbid === GameModules.ActorModel.actorID;
    const data = isSelf
      ? this.getMyMapSceneData()
      : {
          playerId: summary.dbid,
          playerName: summary.name,
          playerLv: summary.level ?? 1,
          serverName: summary.serverName ?? '',
          ...{ lv, areaLv, mapId, layout, buildingLv, likeCount },
          mapName: this.getMapNameById(mapId),
          visitorMap: {},
          isSelf,
        };
    closeWindow('ChatPanel');
    closeWindow('HomelandRankMainView');
    GameModules.ViewManager.uncover(registry.get('HomelandMapPanel')!);
    // An open map panel is only told to change its home; otherwise it is opened with the same
    // data. If `openWindow` refuses, nothing follows under the cloud, so it is hidden again.
    GameModules.ViewManager.showCloud(() => {
      if (isOpen('HomelandMapPanel')) dispatch(HomelandMessageDef.HOMELAND_CHANGE_PLAYER_LAYOUT, data);
      else if (!openWindow('HomelandMapPanel', data)) GameModules.ViewManager.hideCloud();
    });
  }

  sendHomelandEnterMap(map: string): void {
    this.Rpc(RequestId.homeEnter, { map });
  }

  sendHomelandLeaveMap(): void {
    this.Rpc(RequestId.homeLeave, {});
  }

  sendHomelandMove(x: number, y: number): void {
    this.Rpc(RequestId.homeMove, { x, y });
  }

  // ---- likes, rankings, visitors

  protected onLiked({ record }: { record: LikeRecord }): void {
    // Before the home has arrived there is no count to raise. The record joins the list only if
    // that has been loaded; starting one here would make `requestLikeRecord` take a single entry
    // for the whole list.
    if (!this._homelandInfo) return;
    this._homelandInfo.likeCount++;
    this._likeRecord?.push(record);
    dispatch(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, this._likeRecord);
  }

  protected onVisitors({ visitorMap }: { visitorMap: Record<number, Stack[]> }): void {
    if (!this._homelandInfo) return;
    this._homelandInfo.visitorMap = visitorMap;
    dispatch(MessageDef.HOMELAND_VISITOR_UPDATE);
  }

  /**
   * Empties the list of players liked today, so that `sendHomelandLike` can add them again.
   * `_likeRecord`, the likes received, stays as it is and goes along with the event.
   */
  clearLikeRecord(): void {
    if (!this._homelandInfo) return;
    this._homelandInfo.dailyLike = [];
    dispatch(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, this._likeRecord);
  }

  /** Returns false while a like for the same player waits for its reply. */
  sendHomelandLike(playerId: string, showTip = false, failed?: () => void): boolean {
    const done = ({ rewardInfo }: { rewardInfo: RewardInfo }): void => {
      // The reward window and HOMELAND_LIKE come only when the id is new in `dailyLike`, so no
      // player is entered twice. The tip does not depend on it.
      const liked = this._homelandInfo?.dailyLike;
      if (liked && !liked.includes(playerId)) {
        liked.push(playerId);
        GetRewardView.Open(rewardInfo);
        dispatch(HomelandMessageDef.HOMELAND_LIKE);
      }
      if (this._likeRecord) dispatch(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, this._likeRecord);
      if (showTip) tip(LIKED);
    };
    return this.askPerRow(RequestId.homeLike, { playerId }, {}, done, failed);
  }

  sendHomelandGetLikeRecord(): void {
    this.askOnce(RequestId.homeLikes, {}, {}, ({ likeCount = 0, records }) => {
      if (this._homelandInfo) this._homelandInfo.likeCount = likeCount;
      this._likeRecord = records;
      dispatch(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, records);
    });
  }

  requestLikeRecord(): void {
    if (this._likeRecord) dispatch(MessageDef.HOMELAND_LIKE_RECORD_UPDATE, this._likeRecord);
    else this.sendHomelandGetLikeRecord();
  }

  sendGetProsperityRankInfo(): void {
    this.askOnce(RequestId.homeProsperityRank, {}, {}, (reply) =>
      dispatch(MessageDef.HOMELAND_PROSPERITY_RANK_UPDATE, reply),
    );
  }

  sendGetLikeRankInfo(): void {
    this.askOnce(RequestId.homeLikeRank, {}, {}, (reply) => dispatch(MessageDef.HOMELAND_LIKE_RANK_UPDATE, reply));
  }

  sendVisitorReward(): void {
    this.askOnce(RequestId.homeGifts, {}, {}, ({ rewardInfo }) => {
      GetRewardView.Open(rewardInfo);
      // The gifts have been taken, so each list is emptied; the keys stay in the map.
      const visitors = this.getVisitorMap();
      for (const key of Object.keys(visitors)) visitors[Number(key)] = [];
      dispatch(MessageDef.HOMELAND_VISITOR_UPDATE);
    });
  }

  // ---- the message board

  protected onMessage({ record }: { record: BoardMessage }): void {
    const board = this._msgRecord;
    if (!board) return;
    // New messages go to the end, so the surplus is cut from the start, oldest first. With a limit
    // of 100, 101 records give `splice(0, 1)`; 60 records give a count of -40, which `splice`
    // treats as 0.
    board.records.push(record);
    board.records.splice(0, board.records.length - (GameModules.Config.HomelandBaseConfig?.messageBoardCount ?? 100));
    this.checkHasNewMsg();
    dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, GameModules.ActorModel.actorID, record);
  }

  protected onMessageGone({ uid }: { uid: number }): void {
    const board = this._msgRecord;
    if (!board) return;
    board.records = board.records.filter((message) => message.uid !== uid);
    this.checkHasNewMsg();
    dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, GameModules.ActorModel.actorID, null, uid);
  }

  sendGetMsgRecord(done?: () => void): void {
    // The reply is written over the existing object. The empty `leaveMsg` comes first, so a reply
    // without that text clears an older one instead of leaving it.
    this.askOnce(RequestId.homeBoard, {}, {}, (board) => {
      // The open board keeps this object.
      this._msgRecord = Object.assign(this._msgRecord ?? board, { leaveMsg: '', ...board });
      this.checkHasNewMsg();
      done?.();
    });
  }

  sendGetPlayerMsgRecord(playerId: string, done: (board: HomelandMessageRecord) => void): void {
    this.askOnce(RequestId.homeBoardOf, { playerId }, {}, done);
  }

  /**
   * For the player's own board the window gets `_msgRecord` itself, which `onMessage` and
   * `onMessageGone` go on changing. For another player it gets the bare reply.
   */
  openMessageBoard(playerId: string = GameModules.ActorModel.actorID): void {
    const open = unlessFight((board: HomelandMessageRecord | null) =>
      openWindow('HomelandMessageBoardView', playerId, board),
    );
    if (playerId === GameModules.ActorModel.actorID) this.sendGetMsgRecord(() => open(this._msgRecord));
    else this.sendGetPlayerMsgRecord(playerId, open);
  }

  sendAddOtherMsg(playerId: string, content: string): void {
    this.askOnce(RequestId.homeMessage, { playerId, content }, { 2: BLOCKED }, ({ record }) =>
      dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, playerId, record),
    );
  }

  sendRemoveOtherMsg(playerId: string, uid: number): void {
    this.askPerRow(RequestId.homeMessageRevoke, { playerId, uid }, {}, () =>
      dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, playerId, null, uid),
    );
  }

  /**
   * Only announces the removal. `_msgRecord` loses the entry in `onMessageGone` or with the next
   * `sendGetMsgRecord`.
   */
  sendRemoveMsgRecord(uid: number): void {
    this.askPerRow(RequestId.homeMessageDelete, { uid }, {}, () =>
      dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, GameModules.ActorModel.actorID, null, uid),
    );
  }

  sendChangeMsg(content: string): void {
    this.askOnce(RequestId.homeNote, { content }, {}, () => {
      if (this._msgRecord) this._msgRecord.leaveMsg = content;
      dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE, GameModules.ActorModel.actorID);
    });
  }

  private readKey = (): string => `HOMELAND_MSG_${getUserSerialInfo().replace('-', '_')}`;

  /** Called when the player has read his own message board. */
  saveReadMsg(): void {
    // Replaces the earlier list with the uids now on the board, so it cannot outgrow the board.
    // Without a loaded board the earlier list stays.
    if (this._msgRecord)
      void storage.setItem(this.readKey(), JSON.stringify(this._msgRecord.records.map(({ uid }) => uid)));
  }

  /** Ends the mark of new messages. */
  readMessages(): void {
    this.saveReadMsg();
    const board = classOf<{ NEW_MSG_READ_RAD: boolean }>('HomelandMessageBoardView');
    // The mark belongs to the window's class, not to an open window. If the class is missing or
    // the mark is already off, no event is needed.
    if (!board?.NEW_MSG_READ_RAD) return;
    board.NEW_MSG_READ_RAD = false;
    dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE);
  }

  checkHasNewMsg(): void {
    if (!this._msgRecord) return;
    const read = new Set(uidsIn(storage.getItem(this.readKey())));
    const { records } = this._msgRecord;
    const board = classOf<{ NEW_MSG_READ_RAD: boolean }>('HomelandMessageBoardView');
    // With 1, 2, 3 read and 2, 3, 4 on the board both lengths are 3, yet the unread 4 sets the
    // mark. With only 2 and 3 on the board it is off: removed messages are not news.
    if (board) board.NEW_MSG_READ_RAD = records.length > read.size || records.some(({ uid }) => !read.has(uid));
    dispatch(MessageDef.HOMELAND_MESSAGE_BOARD_UPDATE);
  }
}
