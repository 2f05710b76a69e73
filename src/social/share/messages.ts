import type { FightRecord } from '../../battle/record/types';
import type { Share } from '../../core/ids';
import type { Channel } from '../chat/rules';

/** Target of a share: a chat channel, or −1 for the guild. */
export type Target = Channel | -1;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The server creates the shared data. 1: not owned. 2: too soon. */
    shareThing(fields: { shareType: Share; params: readonly unknown[]; channel: Target }): { result: 0 | 1 | 2 };
    /** 3: the fight is no longer stored. 4: too soon. */
    shareFight(fields: { channel: Target; recordId: string | number }): { result: 0 | 3 | 4 };
    /** For fights between players of different worlds. */
    shareCrossFight(fields: { channel: Target; recordId: string | number }): { result: 0 | 3 | 4 };
    /** The fight arrives as a push. */
    watchFight(fields: { recordId: string | number }): { result: 0 | 3 };
    /** Sends a fight to the developers. */
    reportFight(fields: { recordId: string | number }): { result: 0 | 3 };
  }
  interface Pushes {
    fightReplay: { fightResult: FightRecord };
  }
}
