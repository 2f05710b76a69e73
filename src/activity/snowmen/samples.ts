import type { Samples } from '../../core/view/samples';

const PICTURES = { 1: 'snowman_part_11', 4: 'snowman_part_43' };
const HINT = 30_091_550;

export const samples: Samples = {
  SnowmanMakingGalleryPop: () => [PICTURES, 'A'],
  SnowmanMakingTipPanel: () => [PICTURES, HINT],
  SnowmanMakingResultPanel: () => [1, [11, 21, 41], 3, 0],
};
