import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** The letter of a day. */
export interface PacketRow {
  /** Which envelope it lies in. */
  theme: number;
  title: number;
  text: number;
  signature: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/redPackets': {
      /** By activity and day. */
      Activity45Config: Rows<Rows<PacketRow>>;
    };
  }
}

export const PACKETS = 45;
