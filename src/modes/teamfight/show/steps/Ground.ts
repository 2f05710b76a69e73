import type { StepOf } from '../../fight/steps';
import type { TeamFightMapScene } from '../board/TeamFightMapScene';
import type { TeamFightEntityManager } from '../figures/TeamFightEntityManager';
import type { TeamFightRunwayLayer } from '../hud/TeamFightRunwayLayer';

/** Objects on which the steps of a fight are displayed. */
export interface Ground {
  heroes: TeamFightEntityManager;
  scene: TeamFightMapScene;
  runwayLayer: TeamFightRunwayLayer;
  /** Handles steps that concern the whole fight: counters, speed and shaking. */
  happens(step: StepOf<'Function'>): void;
  /** Called after a hero's health changed. */
  healthChanged(): void;
}
