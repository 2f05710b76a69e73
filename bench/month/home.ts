/*
 * Plays one visit to the homeland: income and free draws come first, then activation and upgrades
 * that can spend it, and one decoration at the end. `decorate` works out a valid layout locally
 * from the player's state and the tables before it sends anything.
 */
import { maps } from '../../content/homeland/maps';
import { records } from '../../src/core/config/rows';
import { BuildingType } from '../../src/modes/homeland/HomelandConst';
import { copiesOf, isLayoutAllowed } from '../../src/modes/homeland/rules';
import type { Gamer } from './Gamer';

const ALL = -1;
const PLAN = 225;
const WORKSHOPS = [170_021, 170_022, 170_023, 170_024];
/** Area in cells where the player looks for free places. */
const [LEFT, RIGHT, TOP, BOTTOM, STEP] = [15, 35, 70, 120, 3];

/** Places one more decoration at a free position. */
function decorate(me: Gamer): void {
  const { home } = me.player;
  for (const { id, type } of records(me.tables.HomelandBuildingConfig)) {
    const own = home.layout[id] ?? [];
    // Skips other building types and those that already have as many copies as their level
    // permits.
    if (type !== BuildingType.NORMAL || own.length >= copiesOf(me.tables, id, home.buildingLv)) continue;
    // Tries a coarse grid row by row: x runs from 15 to 33 and y from 70 to 118, which makes 7 ×
    // 17 = 119 places at most for a building.
    for (let y = TOP; y < BOTTOM; y += STEP)
      for (let x = LEFT; x < RIGHT; x += STEP) {
        // Builds a new object, so the player's own layout stays untouched while places are tried.
        const layout = { ...home.layout, [id]: [...own, { x, y, dir: 1 }] };
        if (!isLayoutAllowed(me.tables, maps[0].data, home, layout)) continue;
        me.ask('homeSaveLayout', { layout });
        // Ends after one request, whatever the server replies.
        return;
      }
  }
}

/** Collects the goods of the homeland and builds as much as they allow. */
export function visitHome(me: Gamer): void {
  for (const name of ['homeUpgrades', 'homeGifts'] as const) me.ask(name, {}, 0);
  me.ask('homeCollect', { id: ALL });
  me.ask('homeTribute', { free: 1 }, 1, 'daily: tribute');
  me.ask('homePray', { free: 1 }, 1, 'daily: prayer');
  me.repeat(3, () => me.ask('homeDraw', { count: 1, free: 1, luck: 1 }));
  // These draws are not free; the count is checked before each one, so none is requested without
  // the item.
  me.repeat(30, () => me.count(PLAN) > 0 && me.ask('homeDraw', { count: 1, free: 0, luck: 1 }));
  // Compares with undefined because a building of level 0 is already activated.
  for (const { id } of records(me.tables.HomelandBuildingConfig))
    if (me.player.home.buildingLv[id] === undefined) me.ask('homeActivate', { ids: [id] });
  me.ask('homeUpgradeAll');
  for (const id of WORKSHOPS) me.ask('homeUpgrade', { id });
  me.repeat(3, () => me.ask('homeLevelUp'));
  decorate(me);
}
