import type { StateMachine } from './StateMachine';

export interface StateMessage {
  receiverId: unknown;
  /** In the unit of the server time that the caller feeds in. */
  delayTime?: number;
  [field: string]: unknown;
}

/** Brings messages to the state machines of entities, at once or when their time has come. */
export class MessageDispatcher {
  private static _delayMessageDic = new Map<number, StateMessage[]>();
  private static _serverTime = 0;

  /** The game puts its own look-up here. */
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
