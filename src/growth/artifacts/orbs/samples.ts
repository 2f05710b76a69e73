/*
 * Maps orb panels to sample opening arguments, such as the single orb id that the summon-show
 * panel takes.
 */
import type { Samples } from '../../../core/view/samples';
import { unownedOrb } from './rules';

export const samples: Samples = {
  ArtifactOrbChangePanel: () => [0],
  ArtifactOrbFateTipPanel: () => [1],
  ArtifactOrbSummonShowPanel: () => [32_025],
  ArtifactOrbIllusInfoPanel: () => [{ ...unownedOrb(32_015), star: 3, spAttrs: [1], atlas: 1 }],
};
