/*
 * Maps a panel name to a function returning the pair 501 and 2.
 */
import type { Samples } from '../../core/view/samples';

export const samples: Samples = { OpeningCelebrationExchangePanel: () => [501, 2] };
