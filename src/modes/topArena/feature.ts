import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';

export const topArena = feature({
  system: System.TopArena,
});
