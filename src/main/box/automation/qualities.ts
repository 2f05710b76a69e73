import { GameModules } from '../../../core/modules/GameModules';

const MOST = 8;
const ABOVE_LOWEST = 5;

/** The qualities that the player's boxes can contain, the lowest first. */
export function qualities(): number[] {
  const weights = GameModules.BoxLayerModel.row?.equipQualityWeight ?? [1];
  return weights.flatMap((weight, i) => (weight > 0 ? [i + 1] : [])).slice(0, MOST);
}

/** The rare ones among the available qualities. */
export function bestQualities(): number[] {
  const all = qualities();
  return all.slice(Math.min(ABOVE_LOWEST, all.length - 1));
}
