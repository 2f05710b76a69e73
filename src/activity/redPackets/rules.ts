import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';

/** Message of a day. */
export interface PacketRow {
  /** Design of the envelope. */
  theme: number;
  title: number;
  text: number;
  signature: number;
  rewards: Stack[];
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/redPackets': {
      /** By activity, then by day. */
      Activity45Config: Rows<Rows<PacketRow>>;
    };
  }
}

export const PACKETS = 45;
