/*
 * Merges the fate requests with their replies, the server push and two bus events into the shared
 * message types, so senders and observers are checked at compile time.
 */
import type { FateInfo, FatePlan } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    fateChoose(fields: { id: number; skill: number }): { plan: FatePlan };
    fateReset(fields: { id: number }): { plan: FatePlan };
    fateSwitch(fields: { id: number }): { planId: number };
  }
  interface Pushes {
    fate: FateInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** `talent` was just activated; undefined if any may have changed. */
    FATE_TALENT_UPDATE: [talent?: number];
    FATE_SCROLL_TO_SKILL_TREE: [];
  }
}
