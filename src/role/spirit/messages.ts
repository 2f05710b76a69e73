import type { Attributes } from '../../ui/values/attributes';
import type { SpiritInfo } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Upgrades by one step, or by as many as the player can pay. 1: he cannot pay for a single one. */
    spiritUpgrade(fields: { upgradeAll: boolean }): { result: 1 } | { result: 0; rank: number; attrs: Attributes };
    spiritSwitch(fields: { id: number }): { id: number };
  }
  interface Pushes {
    spirit: SpiritInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The data before and after the upgrade, and whether a new rank was reached. */
    SPIRIT_MAIN_VIEW_PLAY_EFF: [before: SpiritInfo, after: Pick<SpiritInfo, 'rank' | 'attrs'>, isBig: boolean];
  }
}
