/*
 * Registers the shared poster sample as the sample for `SlapPicView`.
 */
import type { Samples } from '../../core/view/samples';
import { poster } from '../../ui/popups/posters/sample';

export const samples: Samples = {
  SlapPicView: poster,
};
