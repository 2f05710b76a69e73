import type { StepOf } from '../../fight/steps';
import type { TeamFightMapScene } from '../board/TeamFightMapScene';
import type { TeamFightEntityManager } from '../figures/TeamFightEntityManager';
import type { TeamFightRunwayLayer } from '../hud/TeamFightRunwayLayer';

/** On what a fight is shown. */
export interface Ground {
  heroes: TeamFightEntityManager;
  scene: TeamFightMapScene;
  runwayLayer: TeamFightRunwayLayer;
  /** What concerns the whole fight: its counters, its speed, a shock. */
  happens(step: StepOf<'Function'>): void;
  /** Somebody has more or less health than before. */
  healthChanged(): void;
}
