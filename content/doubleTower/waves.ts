/*
 * Expands short squad lists into the numbered rows of a summon table. The opening waves come once
 * and the later ones in a repeated cycle. Each squad becomes one row with its wave number, lanes,
 * count and spacing.
 */
import type { WaveRow } from '../../src/modes/doubleTower/tables';
import { numbered } from '../kit';

const [LEFT, MIDDLE, RIGHT] = [1, 2, 3];

/** Soldier id, lanes, number per lane, and the seconds over which they appear. */
type Squad = readonly [npc: number, lanes: number[], count: number, seconds: number];

const first: Squad[][] = [
  [[101, [LEFT, RIGHT], 2, 5]],
  [
    [101, [LEFT, RIGHT], 3, 6],
    [102, [LEFT], 1, 2],
  ],
  [
    [101, [LEFT, RIGHT], 3, 5],
    [201, [MIDDLE], 2, 4],
  ],
  [
    [103, [RIGHT], 1, 2],
    [102, [LEFT, RIGHT], 2, 4],
    [201, [MIDDLE], 2, 3],
  ],
  [
    [103, [LEFT, RIGHT], 1, 2],
    [101, [LEFT, RIGHT], 3, 4],
    [202, [MIDDLE], 1, 2],
  ],
];
/** These waves repeat until the battle ends. */
const later: Squad[][] = [
  [
    [103, [LEFT, RIGHT], 2, 4],
    [102, [LEFT, RIGHT], 2, 3],
    [202, [MIDDLE], 2, 3],
  ],
  [
    [104, [LEFT, RIGHT], 1, 2],
    [101, [LEFT, RIGHT], 4, 4],
    [201, [MIDDLE], 4, 4],
  ],
  [
    [103, [LEFT, RIGHT], 3, 5],
    [104, [LEFT, RIGHT], 1, 2],
    [202, [MIDDLE], 3, 3],
  ],
];
/**
 * With 5 opening waves and 3 later ones, 8 rounds give 5 + 8 * 3 = 29 batches.
 */
const ROUNDS = 8;

const batches = [...first, ...Array.from({ length: ROUNDS }, () => later).flat()];
/**
 * Squads of one wave share a batchIndex, counted from 1. Three soldiers in 6 seconds give a time
 * of 6 * 60 * 2 / 3 = 240, and a single soldier gives 0.
 */
const waves: WaveRow[] = batches.flatMap((squads, batch) =>
  squads.map(([npc, routeList, npcNum, seconds]) => ({
    batchIndex: batch + 1,
    index: 0,
    npcList: [npc],
    routeList,
    npcNum,
    // The next squad follows the last soldier directly.
    time: (seconds * 60 * (npcNum - 1)) / npcNum,
  })),
);

/**
 * Replaces the 0 set above, because index runs on across all waves.
 */
export const DoubleTowerSummonConfig = { 1: numbered(waves.map((row, i) => ({ ...row, index: i + 1 }))) };
