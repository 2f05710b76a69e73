import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { completePush, completeReply, refusalIn } from '../../core/forms/complete';
import { BaseClass } from '../../core/modules/BaseClass';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { type Handler, type ServerLink, server, type Unanswered } from '../../core/modules/server';
import { TimerManager } from '../../core/timers/TimerManager';
import { type Event, guard, Socket } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../clock/GameServer';
import { showNotice } from '../notice';
import { type FieldsOf, type PushOf, type ReplyOf, RequestId } from '../protocol/messages';
import { type Message, pack, unpack } from '../protocol/packet';
import { AccountCheck } from './AccountCheck';
import { Listeners } from './Listeners';
import { lastMessages, localNetMsgLog, MessageKind } from './messageLog';
import { SilenceCheck } from './SilenceCheck';
import { SpeedCheck } from './SpeedCheck';

export enum SocketState {
  None = 0,
  Connecting = 1,
  Open = 2,
  /** The server has accepted the account. */
  Verified = 3,
  Closed = 4,
}

const CONNECT_TIMEOUT = 10_000;
const RELOGIN_PERIOD = 5000;
const LOST = 30020133; // 暂时连不上服务器，请检查网络后重试
const BARE_ADDRESS = /\d+\.\d+\.\d+\.\d+:\d+/;
/** The maximum number of requests that are stored while there is no connection. A page left open for hours must not flood the server. */
const MOST_UNSENT = 100;

/** Adds what the server has left out, and makes a refusal that contains only a code an error. */
function completed({ tag, msgUid, data, err }: Message): Message {
  if (!msgUid) return { tag, msgUid, data: err ? undefined : completePush(tag, data), err };
  const code = refusalIn(tag, data);
  return code ? { tag, msgUid, err: { code } } : { tag, msgUid, data: completeReply(tag, data), err };
}

/** Event that is sent when the server has accepted the player. */
export const SOCKET_CONNECTED = 'SOCKET_CONNECTED';

/**
 * Connection to the game server: sends requests, and passes replies and pushes to their handlers.
 *
 *   Connecting → Open → Verified (the server has accepted the account) → Closed
 *
 * After a lost connection, `reLogin` connects again every 5 seconds. The server then repeats the replies that were lost, and sends the
 * player's record. Requests that still have no reply are reported as `lost`. Requests made without a connection are stored, up to
 * `MOST_UNSENT`, and sent after the next login. If an attempt takes longer than 10 seconds, or if the player had not
 * entered the game yet, he is told that the connection is lost. `SilenceCheck` detects connections that are dead without being closed.
 */
export class SocketClient extends BaseClass implements ServerLink {
  /** Called with each new state. Used by the login. */
  UpdateStateEvent: ((state: SocketState) => void) | null = null;
  /** The number of successful connections so far. */
  connections = 0;
  /** Identifies this page to the server. */
  readonly page = Date.now();
  private socket_: Socket | null = null;
  private _host = '';
  private _socketStatus = SocketState.None;
  private _onClosed: (() => void) | null = null;
  private _onConnected: (() => void) | null = null;
  private requestUid = 0;
  /** Requests made without a connection. They are sent after the next login. */
  private readonly unsent: (() => void)[] = [];
  private readonly listeners = new Listeners();
  private m_ReLoginTimer: number | undefined;
  private readonly speedCheck = new SpeedCheck(this);
  private readonly silenceCheck = new SilenceCheck({
    probe: () => this.probe(),
    giveUp: () => this.giveUpLine(),
    secondPassed: () => this.listeners.secondPassed(),
  });
  private readonly accountCheck = new AccountCheck(this);
  /** For debugging in the browser console: `registry.get('SocketClient').ins().lastMessages()`. */
  readonly lastMessages = lastMessages;

  GetSocketState(): SocketState {
    return this._socketStatus;
  }

  setOnClose(listener: () => void, owner: unknown): void {
    this._onClosed = listener.bind(owner);
  }

  setOnConnected(listener: () => void, owner: unknown): void {
    this._onConnected = listener.bind(owner);
  }

  // ---- connect and close

  /** Opens a connection to an address with port. */
  connect(host: string): void {
    this.newSocket();
    this.updateStatus(SocketState.Connecting);
    this._host = host;
    console.log(`connect to ${host} !`);
    const socket = this.socket_!;
    socket.connectByUrl((BARE_ADDRESS.test(host) ? 'ws://' : 'wss://') + host);
    setTimeout(() => this.giveUp(socket), CONNECT_TIMEOUT);
  }

  private newSocket(): void {
    if (this.socket_) this.close();
    const socket = new Socket();
    socket.addEventListener(Socket.OPEN, this.onSocketConnected, this);
    socket.addEventListener(Socket.CLOSE, this.onSocketClose, this);
    socket.addEventListener(Socket.DATA, this.onSocketRead, this);
    socket.addEventListener(Socket.IO_ERROR, this.connectError, this);
    this.socket_ = socket;
  }

  private giveUp(socket: Socket): void {
    if (this.socket_ !== socket || this._socketStatus !== SocketState.Connecting) return;
    this.close();
    this.tellLost(this.m_ReLoginTimer !== undefined);
  }

  /**
   * Tells the player that the connection is lost and will not be restored automatically. `anew`: a screen is waiting
   * for the connection, so the game restarts after the message.
   */
  private tellLost(anew: boolean): void {
    GameModules.ViewManagerImpl?.HideLoading();
    showNotice(LOST, anew ? () => platform.reload() : undefined);
  }

  /** Closes the connection without reporting it as lost. */
  close(): void {
    if (this.socket_) {
      console.log(`close socket！${this._host}`);
      this.socket_.close();
      this.socket_ = null;
    }
    this.updateStatus(SocketState.Closed);
    TimerManager.ins().remove(this.reLogin, this);
    this.listeners.lineLost();
  }

  /** Closes the connection for good. Only a new login continues the game. */
  endSession(): void {
    GameServer.mOtherLogin = true;
    this.close();
  }

  updateStatus(state: SocketState): void {
    if (this._socketStatus === state) return;
    this._socketStatus = state;
    if (state === SocketState.Closed) this.silenceCheck.stop();
    this.UpdateStateEvent?.(state);
  }

  private onSocketConnected(): void {
    this.connections++;
    this.updateStatus(SocketState.Open);
    this._onConnected?.();
    this.silenceCheck.start();
    this.accountCheck.sendCheckAccount();
  }

  /** The server has accepted the account. */
  startSpeedCheck(): void {
    this.speedCheck.start();
  }

  private connectError(): void {
    console.warn(`connection error: ${this._host}`);
  }

  /** Handles a dead connection as if the server had closed it. */
  private giveUpLine(): void {
    this.socket_?.close();
    this.onSocketClose();
  }

  private onSocketClose(): void {
    console.log(`与服务器的断开连接！${this._host}`);
    const wasOpen = this._socketStatus !== SocketState.Connecting;
    this.updateStatus(SocketState.Closed);
    this._onClosed?.();
    if (GameServer.mOtherLogin) return;
    GameModules.OnSocketClose();
    this.listeners.lineLost();
    dispatch(MessageDef.SOCKET_CLOSE);
    const { PlayerInfoModel } = GameModules;
    if (PlayerInfoModel) PlayerInfoModel.isConnected = false;
    const MainEx = registry.get('MainEx');
    if (!MainEx?.Instance?.readyEnterGame) {
      this.tellLost(wasOpen);
      return;
    }
    this.m_ReLoginTimer = performance.now();
    TimerManager.ins().doTimer(RELOGIN_PERIOD, 0, this.reLogin, this);
  }

  private reLogin(): void {
    this.connect(this._host);
  }

  // ---- messages

  /** Sends a request. Without a connection, it is stored and sent after the next login. */
  Rpc<Id extends number>(
    id: Id,
    data: FieldsOf<Id> | null,
    onResult?: (reply: ReplyOf<Id>) => void,
    owner?: unknown,
    onError?: Handler,
    onUnanswered?: (why: Unanswered) => void,
  ): void {
    if (this._socketStatus !== SocketState.Verified && id !== RequestId.checkAccount) {
      if (this.unsent.length >= MOST_UNSENT) onUnanswered?.('lost');
      else this.unsent.push(() => this.Rpc(id, data, onResult, owner, onError, onUnanswered));
      return;
    }
    const uid = ++this.requestUid;
    this.listeners.onReply(uid, onResult, onError, owner);
    if (onUnanswered) this.listeners.whenUnanswered(uid, onUnanswered);
    localNetMsgLog(id, data, MessageKind.Request);
    this.socket_?.send(pack(id, uid, data));
    // Not all servers answer speed checks.
    if (onResult && id !== RequestId.speedCheck) this.silenceCheck.asked();
  }

  /** Requests the player's own details, which has no side effects. */
  private probe(): void {
    if (this._socketStatus === SocketState.Verified)
      this.Rpc(RequestId.playerDetail, { playerId: GameModules.ActorModel?.actorID });
  }

  get unanswered(): number[] {
    return this.listeners.unanswered;
  }

  sendUnsent(): void {
    for (const ask of this.unsent.splice(0)) ask();
  }

  AddHandler<Id extends number>(id: Id, handler: (data: PushOf<Id>) => void, owner?: unknown): void {
    this.listeners.onPush(id, handler, owner);
  }

  Unpack(bytes: Uint8Array<ArrayBuffer>): Message[] {
    try {
      return unpack(bytes);
    } catch (error) {
      console.error('damaged packet dropped', error);
      return [];
    }
  }

  private onSocketRead({ data }: Event): void {
    const messages = this.Unpack(data);
    // A damaged packet contains no messages and does not count as a sign of life.
    if (messages.length) this.silenceCheck.heard();
    for (const message of messages) guard(() => this.listeners.deliver(completed(message)));
  }
}

server.connectThrough({
  AddHandler: (...args) => SocketClient.ins().AddHandler(...args),
  Rpc: (...args) => SocketClient.ins().Rpc(...args),
  setOnClose: (...args) => SocketClient.ins().setOnClose(...args),
  setOnConnected: (...args) => SocketClient.ins().setOnConnected(...args),
});
