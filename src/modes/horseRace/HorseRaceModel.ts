/*
 * Keeps the player's current room in step with the server and handles the ways into and out of it.
 * Requests change the room when their replies arrive, server messages change it in between, and
 * both then tell the windows through dispatched events. The room held in `roomInfo` is the shared
 * state: messages naming another room are dropped, and most actions do nothing without it.
 * Removals from rooms feed a local ban list that is checked before entering. Invitations from the
 * host's chat end in the same create and enter requests, after leaving an old room where
 * necessary.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import {
  HorseRaceCreateRoomType,
  type HorseRaceRoomMode,
  PlayerPreparedStatus,
  PlayerRoleType,
  RoomStatus,
} from './consts';
import { HorseRaceMessageDef } from './events';
import type { RoomInfo, RoomPlayer } from './messages';
import { HorseRaceMatch } from './race/HorseRaceMatch';
import { formatTime } from './rules';

const NOT_NOW = 20075306; // 现在不能切换模式
const JOIN_REFUSALS = { 1: 20075035, 2: 20075032, 3: 20075036, 4: 20075311 }; // 房间不存在 / 这不是好友房间 / 你正在另一场比赛中 / 房间已满
const BARRED = 20075286; // 你暂时不能进入这个房间
const ALL_BARRED = 20075287; // 你暂时不能进入任何房间
const LEFT_OTHER_ROOM = 20075034; // 你已离开原来的房间
const KICKED = 20075023; // 你被请出了房间
const CLOSED = 20075307; // 房间已解散
const NO_BENCH = 20075310; // 观战席已满
const RESTART_DELAY = 1500;
/**
 * Read at each use, not stored, and possibly undefined, which is why callers supply defaults.
 */
const base = () => GameModules.Config.HorseRaceBaseConfig;
const now = (): number => GameServer.serverTimeMilli;

/** The horse race: its season, the rooms in which players meet, and invitations from a host's chat. */
export class HorseRaceModel extends HorseRaceMatch {
  /** Room → end of its ban in ms. */
  private readonly barredRooms = new Map<number, number>();
  /**
   * Server time in ms up to which all rooms are refused; 0 until such a ban is first imposed.
   */
  private allBarredUntil = 0;
  /**
   * Set once a logout is scheduled, so that returning to the foreground again does not schedule a
   * second one.
   */
  private isRestarting = false;
  /** The last invitation from the host's chat that was handled. */
  private followed = '';
  static formatTime = formatTime;

  constructor() {
    super();
    this.regNetMsg(PushId.horseRaceInfo, this.onHorseRaceInfo);
    this.regNetMsg(PushId.horseRaceStatus, this.onHorseRaceRoomStatusUpdate);
    this.regNetMsg(PushId.horseRaceEvent, (event) => {
      this.expectNews();
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EVENT, event);
    });
    this.regNetMsg(PushId.horseRaceEmoji, ({ index, emoji }) =>
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_EMOJI, index, emoji),
    );
    this.regNetMsg(PushId.horseRaceCheer, (cheer) => dispatch(HorseRaceMessageDef.HORSE_RACE_ON_BULLET_CHAT, cheer));
    this.hearRoom();
    this.hearWatched();
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.Recharge_Info_Update, this.onRecharge, this);
    bus.addListener(MessageDef.Shop_Buy_Item, this.UpdateMulti, this);
    bus.addListener(MessageDef.SCENE_UPDATE, this.onSceneUpdate, this);
  }

  // ---- entering and leaving rooms

  sendHorseRaceCreateRoom(
    type: HorseRaceCreateRoomType,
    multi: number,
    mode: HorseRaceRoomMode,
    done?: () => void,
    failed?: () => void,
  ): void {
    // `done` runs last, so that a window it opens finds the new room already in place.
    const entered = ({ roomInfo, status }: { roomInfo: RoomInfo; status: RoomStatus }): void => {
      this.startMatch(roomInfo, status);
      this.resetSpectateState();
      this.expectNews();
      done?.();
    };
    const fields = { type, multi, mode };
    // The search for opponents repeats refused requests.
    if (type === HorseRaceCreateRoomType.NORMAL) this.askOnce(RequestId.horseRaceCreate, fields, {}, entered, failed);
    else this.askInBackground(RequestId.horseRaceCreate, fields, {}, entered, failed);
  }

  sendHorseRaceEnterRoom(room: number, done?: () => void): void {
    // A banned room is refused without asking the server, and `done` is not called.
    if (!this.checkCanJoinRoom(room)) return;
    this.askOnce(RequestId.horseRaceEnter, { room }, JOIN_REFUSALS, ({ roomInfo, status }) => {
      // The old room must be compared before the match starts with the new one, or the change
      // could no longer be noticed.
      if (this.roomInfo && this.roomInfo.room !== roomInfo.room) tip(LEFT_OTHER_ROOM);
      this.startMatch(roomInfo, status);
      const ownId = GameModules.ActorModel.actorID;
      // The reply has no separate field for the role here; the player is a spectator if his own id
      // is in the room's list of spectators.
      if (roomInfo.spectators?.some(({ dbid }) => dbid === ownId)) this.playerRoleType = PlayerRoleType.SPECTOR;
      else this.resetSpectateState();
      if (status === RoomStatus.PREPARE) {
        done?.();
        return;
      }
      // The race is already past preparation, so `done` is skipped. The player is given a seat to
      // watch and the current status is requested instead.
      this.watchingIndex = this.getDefaultWatchingIndex();
      this.sendHorseRaceRoomStatus();
    });
  }

  /** A player removed from a room cannot return for a while. After several removals he cannot join any room. */
  addKickedRoom(room: number): void {
    // Without a config the room's ban ends at once, and the infinite room count means that the
    // general ban is never reached.
    const { cooldownTime = 0, cooldownRoom = Number.POSITIVE_INFINITY, cooldownLocked = 0 } = base() ?? {};
    // Expired bans go first, so that only those still running count towards the general ban.
    // Suppose bans last 600 s and the limit is 3 rooms: removals at 0, 100 and 200 s bar all
    // rooms, but with the third at 650 s the first has expired and only 2 count. A second removal
    // from the same room renews its ban without adding to the count.
    for (const [other, until] of this.barredRooms) if (until <= now()) this.barredRooms.delete(other);
    this.barredRooms.set(room, now() + 1000 * cooldownTime);
    if (this.barredRooms.size < cooldownRoom) return;
    // The general ban replaces the single ones, so counting starts from nothing afterwards.
    this.barredRooms.clear();
    this.allBarredUntil = now() + 1000 * cooldownLocked;
  }

  checkCanJoinRoom(room: number): boolean {
    const areAllBarred = this.allBarredUntil > now();
    // A ban is over at the very millisecond of its end. While the general ban runs, its message
    // takes precedence over that of the single room.
    if (!areAllBarred && (this.barredRooms.get(room) ?? 0) <= now()) return true;
    tip(areAllBarred ? ALL_BARRED : BARRED);
    return false;
  }

  // ---- in a room

  sendHorseRacePrepare(prepare: PlayerPreparedStatus): void {
    this.ask(RequestId.horseRacePrepare, { prepare });
  }

  sendHorseRaceKick(target: number | string): void {
    const isSeat = typeof target === 'number';
    // A number is a seat, a string is a player's id. The field that does not apply is sent as null
    // or -1.
    this.ask(RequestId.horseRaceKick, isSeat ? { index: target, playerId: null } : { index: -1, playerId: target });
  }

  sendHorseRaceSwitchMode(mode: HorseRaceRoomMode): void {
    this.askOnce(RequestId.horseRaceMode, { mode }, null, ({ result }) => {
      // Any result other than 0 is a refusal and leaves the mode unchanged. The mode is set
      // locally only after the server has agreed.
      if (result) tip(NOT_NOW);
      else this.setMode(mode);
    });
  }

  private setMode(mode: HorseRaceRoomMode): void {
    if (this.roomInfo) this.roomInfo.mode = mode;
    dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_SWITCH_MODE);
  }

  /** Takes a seat. With -1 the player leaves his seat and becomes a spectator. */
  sendHorseRaceSwitchSeat(seat: number, done?: () => void): void {
    // Refusal 1 has two meanings: no place on the bench when leaving a seat, or a seat that is
    // already occupied.
    const taken = seat < 0 ? NO_BENCH : () => say('这个位置已经有人了');
    this.askOnce(RequestId.horseRaceSeat, { seat }, { 1: taken }, () => {
      if (this.roomInfo) this.moveTo(seat);
      done?.();
    });
  }

  private moveTo(seat: number): void {
    const dbid = GameModules.ActorModel.actorID;
    // The player's entry is taken from his seat, else from the spectators. If he is in neither,
    // one is built from his own profile with grade and score 0.
    const before = this.getPlayerInfoByIndex(this.findRoomIndexById(dbid));
    const watcher = this.roomInfo?.spectators?.find((player) => player.dbid === dbid);
    const { name, avatar, avatarFrame, avatarUrl } = GameModules.FashionModel.GetSelfBaseInfo() as RoomPlayer;
    const player: RoomPlayer =
      before ??
      watcher ??
      ({ dbid, name, avatar, avatarFrame, avatarUrl, grade: 0, score: 0, token: '' } as RoomPlayer);
    // The room's new state can arrive before this reply. Only that state says whether the player is the host now.
    if (this.findRoomIndexById(dbid) !== seat)
      this.movePlayer(seat, { ...player, isRobot: 0, isHost: 0, status: PlayerPreparedStatus.NOT_PREPARED });
    // The reset comes before the role is set, since it applies to both directions; only a player
    // who left his seat becomes a spectator again below.
    this.resetSpectateState();
    if (seat >= 0) return;
    this.playerRoleType = PlayerRoleType.SPECTOR;
    this.watchingIndex = this.getDefaultWatchingIndex();
  }

  private movePlayer(seat: number, player: RoomPlayer): void {
    // Callers must make sure that there is a room. The player is removed from his old seat and
    // from the spectators before he is added, so he is listed once even if the same move arrives
    // twice. Going from seat 2 to 4 deletes entry 2 and writes entry 4; going to -1 appends him to
    // the spectators.
    const room = this.roomInfo!;
    room.playerMap ??= {};
    const before = this.findRoomIndexById(player.dbid);
    if (before >= 0) delete room.playerMap[before];
    room.spectators = (room.spectators ?? []).filter(({ dbid }) => dbid !== player.dbid);
    if (seat >= 0) room.playerMap[seat] = player;
    else room.spectators.push(player);
  }

  sendEmoji(emoji: number): void {
    if (this.roomInfo) this.Rpc(RequestId.horseRaceEmoji, { emoji });
  }

  sendHorseRaceBulletChat(index: number, id: number): void {
    if (this.roomInfo) this.Rpc(RequestId.horseRaceCheer, { index, id });
  }

  sendHorseRaceGetIMID(done: (imid: string) => void, failed?: () => void): void {
    this.askOnce(RequestId.horseRaceGroupChat, {}, {}, ({ imid }) => done(imid), failed);
  }

  /** Handles server messages about the player's current room. */
  private hearRoom(): void {
    // Gives the room only if the message is about the current one. A late message about a room
    // already left therefore changes nothing.
    const mine = (room: number): RoomInfo | null => (this.roomInfo?.room === room ? this.roomInfo : null);
    const isMe = (id: string): boolean => id === GameModules.ActorModel.actorID;

    this.regNetMsg(PushId.horseRaceEntered, ({ room, index, roomPlayer }) => {
      const info = mine(room);
      if (!info) return;
      // Building a new map also works when the room has none yet.
      info.playerMap = { ...info.playerMap, [index]: roomPlayer };
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_OTHER_ENTER);
    });
    this.regNetMsg(PushId.horseRaceLeft, ({ room, index, isKick }) => {
      const player = mine(room)?.playerMap?.[index];
      if (!player) return;
      // The player's own removal is settled by leaving the whole room, so his seat is not deleted
      // separately.
      if (isMe(player.dbid)) {
        this.sentAway(room, isKick);
        return;
      }
      delete this.roomInfo!.playerMap![index];
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_LEAVE, index);
    });
    this.regNetMsg(PushId.horseRaceReady, ({ room, index, status, isHost }) => {
      const player = mine(room)?.playerMap?.[index];
      if (!player) return;
      // Changes the existing entry in place, so that the player's other fields are kept.
      Object.assign(player, { status, isHost });
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_PLAYER_STATUS_UPDATE, index);
    });
    this.regNetMsg(PushId.horseRaceMode, ({ mode }) => {
      // This message is handled without a room number, so having any room is the only condition.
      // It shares `setMode` with the reply to the player's own request.
      if (this.roomInfo) this.setMode(mode);
    });
    this.regNetMsg(PushId.horseRaceClosed, ({ room }) => {
      if (!mine(room)) return;
      // As in `sentAway`, the room is left before its window closes, because closing the window
      // would otherwise reopen it.
      this.leaveRoom();
      closeWindow('HorseRaceFriendMatchView');
      GameModules.SoundManager?.playMapBgm();
      tip(CLOSED);
    });
    this.regNetMsg(PushId.horseRaceWatcher, ({ room, info }) => {
      if (!mine(room)) return;
      // -1 stands for the bench. A player who had a seat loses it in the same step.
      this.movePlayer(-1, info);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATOR_ADD);
    });
    this.regNetMsg(PushId.horseRaceMoved, ({ room, index, roomPlayer }) => {
      if (!mine(room)) return;
      this.movePlayer(index, roomPlayer);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_ROOM_SWITCH_SEAT);
    });
    this.regNetMsg(PushId.horseRaceWatcherLeft, ({ room, playerId, isKick }) => {
      const info = mine(room);
      if (!info) return;
      if (isMe(playerId)) {
        this.sentAway(room, isKick);
        closeWindow('HorseRaceSettlementRankView');
        return;
      }
      info.spectators = info.spectators?.filter(({ dbid }) => dbid !== playerId);
      dispatch(HorseRaceMessageDef.HORSE_RACE_ON_SPECTATOR_LEAVE);
    });
  }

  private sentAway(room: number, isKick: 0 | 1): void {
    // Only a removal by others brings the notice and the ban. A plain departure with 0 just leaves
    // the room and closes the windows.
    if (isKick) {
      tip(KICKED);
      this.addKickedRoom(room);
    }
    // Closing the window would reopen the room if the player were still in it.
    this.leaveRoom();
    closeWindow('HorseRaceFriendMatchView');
    closeWindow('HorseRaceMatchGameView');
  }

  // ---- lost connections and invitations

  override OnSocketClose(): void {
    // A room still in preparation is given up with the connection. In any other state it is kept,
    // so that `checkReconnect` can ask for its status.
    if (this.roomStatus.status === RoomStatus.PREPARE) this.roomInfo = null;
  }

  checkReconnect(): void {
    // A room that survived the disconnection takes precedence; an invitation is considered only
    // without one.
    if (this.roomInfo) this.sendHorseRaceRoomStatus();
    else if (this.checkIM()) this.dealIM();
  }

  checkIM(): boolean {
    if (AppInfo.ckState || !AppInfo.params.horseRaceOpen) return false;
    // The order matters: the chat model is known to exist before `invitation` reads its
    // parameters. An invitation equal to the last handled one does not count.
    return !!this.matchInfo?.stage && !!GameModules.IMModel?.checkIsIM() && this.invitation !== this.followed;
  }

  private get invitation(): string {
    // As text, two invitations can be compared by content, even if the parameters come as a new
    // object each time.
    return JSON.stringify(GameModules.IMModel.getIMParam());
  }

  checkIMRestart(): boolean {
    const { isIMCreate, serverId } = GameModules.IMModel.getIMParam();
    // Joining requires the server on which the room exists, so a different one calls for a
    // restart. Creating a room works on the current server.
    return !isIMCreate && serverId !== UserInfo.ServerID;
  }

  /** Handles the invitation with which the host started or resumed the game. It is ignored until the player returns from the chat. */
  dealIM(): void {
    // Noted before anything is sent, so that a further check during the requests does not handle
    // the same invitation twice.
    this.followed = this.invitation;
    const { isIMCreate, isIMJoin, roomId } = GameModules.IMModel.getIMParam();
    if (isIMCreate && !this.roomInfo) this.createForChat();
    // Nothing is left to do if the invitation is not for joining or the player is already in that
    // room.
    if (!isIMJoin || this.roomInfo?.room === roomId) return;
    const join = (): void => this.sendHorseRaceEnterRoom(roomId, () => void openWindow('HorseRaceFriendMatchView'));
    if (!this.roomInfo) {
      join();
      return;
    }
    this.leaveForAnother(join);
  }

  /** Opens a friend room that shares itself into the host's group chat. */
  createForChat(): void {
    const { NORMAL } = HorseRaceCreateRoomType;
    this.sendHorseRaceCreateRoom(NORMAL, 0, 0, () => void openWindow('HorseRaceFriendMatchView', true));
  }

  leaveForAnother(enter: () => void): void {
    // The new room is entered only after the server has confirmed the departure and the old state
    // is cleared. Entering earlier would let this cleanup hit the new room.
    this.ask(RequestId.horseRaceLeave, {}, null, () => {
      this.leaveRoom();
      this.closeAll(['HorseRaceFriendMatchView']);
      enter();
    });
  }

  /** Called when the game returns to the foreground. The player may have followed the same invitation again. */
  private onSceneUpdate(): void {
    // Outside a room, forgetting the last invitation lets the same one work again. Inside a room
    // it stays noted, so only a different invitation gets through.
    if (!this.roomInfo) this.followed = '';
    if (!this.checkIM()) return;
    if (!this.checkIMRestart()) {
      this.dealIM();
      return;
    }
    if (this.isRestarting) return;
    this.isRestarting = true;
    // The logout waits 1.5 s. The invitation is not marked as handled on this path, since `dealIM`
    // is not called.
    TimerManager.ins().doTimer(RESTART_DELAY, 1, () => platform.logout(), this);
  }
}
