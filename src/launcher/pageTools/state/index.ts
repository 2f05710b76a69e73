export { MessageDispatcher, type StateMessage } from './MessageDispatcher';
export { StateBase } from './StateBase';
export { StateMachine } from './StateMachine';
