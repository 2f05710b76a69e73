import type { StateMachine } from './StateMachine';

export interface StateMessage {
  receiverId: unknown;
  /** In the same unit as the server time passed by the caller. */
  delayTime?: number;
  [field: string]: unknown;
}

/** Sends messages to the state machines of entities, immediately or after a delay. */
export class MessageDispatcher {
  private static _delayMessageDic = new Map<number, StateMessage[]>();
  private static _serverTime = 0;

  /** Returns the state machine of an entity. The game replaces this function. */
  static getStateMachineByEntityID: (id: unknown) => StateMachine<never, StateMessage> | undefined = () => undefined;

  static sendMessage(message: StateMessage): void {
    if (!message.delayTime) {
      MessageDispatcher.deliver(message);
      return;
    }
    const due = MessageDispatcher._serverTime + message.delayTime;
    MessageDispatcher._delayMessageDic.set(due, [...(MessageDispatcher._delayMessageDic.get(due) ?? []), message]);
  }

  static updateDelayMessage(serverTime = 0): void {
    MessageDispatcher._serverTime = serverTime;
    const due = [...MessageDispatcher._delayMessageDic.keys()].filter((time) => time <= serverTime);
    for (const time of due.sort((a, b) => a - b)) {
      const messages = MessageDispatcher._delayMessageDic.get(time)!;
      MessageDispatcher._delayMessageDic.delete(time);
      for (const message of messages) MessageDispatcher.deliver(message);
    }
  }

  private static deliver(message: StateMessage): void {
    MessageDispatcher.getStateMachineByEntityID(message.receiverId)?.handleMessage(message);
  }
}
