/*
 * Requests the figures and pictures of both chariots, the given heroes with their bullets, and all
 * picture soldiers. It collects names in two lists by loader, and removes duplicates before it
 * starts the loads. Nothing is awaited, and missing table rows are skipped.
 */
import { type RowIn, records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { ResourceUtils } from '../../../core/resources/ResourceUtils';
import { SpineHelper } from '../../../ui/spine';
import { DoubleTowerConst, LAND } from '../constants';
import { shipFigure } from './shipFigure';

/** `type` in `DoubleTowerShowConfig`. For bullets, the two numbers are swapped. */
const [ANIMATION, PICTURE] = [1, 2];
const BULLET_ANIMATION = 2;
const SCENERY = ['doubleTower_water', 'doubleTower_waves', 'doubleTower_bridge', 'dt_soldier_shadow'];
const MOMENTS = ['move_1', 'attk_1', 'attk_2'];

/** Loads the files for the first minute of a battle while the opponents are introduced. */
export function preloadBattle(heroes: readonly number[]): void {
  const { DoubleTowerShowConfig: shows, ...tables } = GameModules.Config;
  const ship = shows?.[DoubleTowerConst.ShipModelId]?.res;
  // Without separate views, shipFigure returns the same name twice, which the set below reduces to
  // one.
  const figures = ['sp_dt_bridge', ...(ship ? [shipFigure(ship, true), shipFigure(ship, false)] : [])];
  const pictures = [...SCENERY];
  for (const id of heroes) {
    const row = tables.DoubleTowerHeroConfig?.[id];
    const show = row && shows?.[row.modelId];
    if (show?.type === ANIMATION) figures.push(show.res);
    const flight = row && tables.DoubleTowerSkillConfig?.[row.skill]?.flyingObjectEffect;
    // Bullets with showType 2 are skeletons, and all others go to the pictures.
    if (flight) (flight.showType === BULLET_ANIMATION ? figures : pictures).push(flight.name);
  }
  for (const { modelId, posType } of records<RowIn<'DoubleTowerNPCConfig'>>(tables.DoubleTowerNPCConfig)) {
    const show = shows?.[modelId];
    if (show?.type !== PICTURE) continue;
    for (const side of ['b', 'f'])
      for (const moment of posType === LAND ? MOMENTS : MOMENTS.slice(0, 1))
        pictures.push(`${show.res}_${side}_${moment}`);
  }
  for (const figure of new Set(figures)) void SpineHelper.dataOf(figure);
  ResourceUtils.ins().loadResource([...new Set(pictures)], []);
}
