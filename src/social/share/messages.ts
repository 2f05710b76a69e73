import type { FightRecord } from '../../battle/record/types';
import type { Share } from '../../core/ids';
import type { Channel } from '../chat/rules';

/** Where something is shown: a channel of the talk, or −1 for the player's guild. */
export type Target = Channel | -1;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The server puts together what others see. 1: he has no such thing. 2: too soon. */
    shareThing(fields: { shareType: Share; params: readonly unknown[]; channel: Target }): { result: 0 | 1 | 2 };
    /** 3: nobody remembers that fight. 4: too soon. */
    shareFight(fields: { channel: Target; recordId: string | number }): { result: 0 | 3 | 4 };
    /** The same between players of different worlds. */
    shareCrossFight(fields: { channel: Target; recordId: string | number }): { result: 0 | 3 | 4 };
    /** It comes as a push. */
    watchFight(fields: { recordId: string | number }): { result: 0 | 3 };
    /** Sends a fight to those who look for faults. */
    reportFight(fields: { recordId: string | number }): { result: 0 | 3 };
  }
  interface Pushes {
    fightReplay: { fightResult: FightRecord };
  }
}
