/*
 * Supplies sample arguments for the player info panel: a reply with one elf and the matching
 * ranking entry.
 */
import type { Samples } from '../../../core/view/samples';

const dbid = '1'.repeat(24);

export const samples: Samples = {
  TeamFightPlayerInfoPanel: () => [
    { playerDetail: { dbid, name: 'Ann', level: 40, kungfuId: 1, power: 900 }, elves: [{ id: 156_103 }], score: 120 },
    { dbid, name: 'Ann', score: 120 },
  ],
};
