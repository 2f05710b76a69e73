/*
 * Maps three window names to functions that return sample argument lists, two of them sharing
 * `PICTURES`.
 */
import type { Samples } from '../../core/view/samples';

const PICTURES = { 1: 'snowman_part_11', 4: 'snowman_part_43' };

export const samples: Samples = {
  SnowmanMakingGalleryPop: () => [PICTURES, 'A'],
  SnowmanMakingTipPanel: () => [PICTURES, 30034235], // 衣服
  SnowmanMakingResultPanel: () => [1, [11, 21, 41], 3, 0],
};
