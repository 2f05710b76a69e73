export { UserInfo } from '../core/session/UserInfo';
export { YoungPlayManager } from './account/YoungPlayManager';
export { GameServer } from './clock/GameServer';
export { HttpBaseClient, HttpItem } from './http/HttpBaseClient';
export { HttpLogic } from './http/HttpLogic';
export { SocketClient } from './socket/SocketClient';
