import { BuildingType } from '../../src/modes/homeland/HomelandConst';
import type { HomeOf } from '../../src/modes/homeland/messages';
import { copiesOf, fitLayout, type HomelandLayout, isLayoutAllowed } from '../../src/modes/homeland/rules';
import { anybody, stageAt } from '../bots/people';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Server } from '../core/Server';
import { buildingRows, homeOf, mapOf, speakerOf, tablesOf } from './record';

const CODE = 8;
/** Letters and digits that cannot be confused with each other. */
const LETTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
/** Maximum number of new codes per player and day, and of stored codes. Older ones are deleted. */
const [DAILY_CODES, MOST_CODES] = [10, 5000];

interface SharedLayout {
  mapId: number;
  layout: HomelandLayout;
}

/** Shared layouts by code. Each is a record of its own, so that a new one writes little. */
const layoutsOf = ({ stores }: Server) => stores.of<SharedLayout>('layouts');

/** Share code of the player's current layout. */
export function codeOf(context: Context): string {
  const home = homeOf(context);
  const { mapId, layout } = home;
  const layouts = layoutsOf(context.server);
  if (home.code && JSON.stringify(layouts.get(home.code)) === JSON.stringify({ mapId, layout })) return home.code;
  const day = dayOf(context.now);
  const count = home.shared?.day === day ? home.shared.count : 0;
  if (count >= DAILY_CODES) throw new Refusal('今日分享次数已用完');
  home.shared = { day, count: count + 1 };
  const draw = () =>
    Array.from({ length: CODE }, () => LETTERS[Math.floor(context.random() * LETTERS.length)]).join('');
  let code = draw();
  while (layouts.get(code)) code = draw();
  layouts.add(code, structuredClone({ mapId, layout }));
  for (const old of layouts.ids().slice(0, -MOST_CODES)) layouts.remove(old);
  home.code = code;
  return code;
}

export const layoutRequests: Feature['requests'] = {
  homeSaveLayout(context, fields) {
    const home = homeOf(context);
    const map = mapOf(context, home.mapId);
    if (!map || !isLayoutAllowed(context.tables, map, home, fields.layout)) return { result: 1 };
    const before = home.layout;
    home.layout = fitLayout(context.tables, map, home.areaLv, fields.layout).layout;
    // The tree, the statue and workshops belong to every home, even if the shared layout lacks them.
    const added = buildingRows(context).map(({ id, type }) =>
      type === BuildingType.NORMAL ? Math.max(0, (home.layout[id]?.length ?? 0) - (before[id]?.length ?? 0)) : 0,
    );
    return { result: 0, placed: added.reduce((sum, count) => sum + count, 0) };
  },
  homeShareLayout: (context) => ({ code: codeOf(context) }),
  homeSharedLayout(context, fields) {
    homeOf(context);
    const code = text(fields.code, 32).trim().toUpperCase();
    const layoutData = layoutsOf(context.server).get(code);
    return layoutData ? { layoutData } : {};
  },
  homelandLayout(context, fields): HomeOf | { lv: 0 } {
    const player = anybody(context.server, text(fields.playerId, 24));
    if (!player?.home.lv) return { lv: 0 };
    const { lv, areaLv, mapId, layout, buildingLv, likeCount } = player.home;
    return { lv, areaLv, mapId, layout, buildingLv, likeCount, summary: speakerOf(context, player) };
  },
  homeArea(context, fields) {
    const home = homeOf(context);
    const areaLv = whole(fields.areaLv, 1, 100);
    const row = tablesOf(context).HomelandAreaConfig[areaLv];
    // The client offers the area by the level, too.
    const stage = stageAt(context.tables, context.player.level);
    if (!row || areaLv !== home.areaLv + 1 || stage < row.stage) return { result: 1 };
    home.areaLv = areaLv;
    return { result: 0, areaLv };
  },
};

/** Places the first decorations in a new home and gives the player the others. */
export function furnish(context: Context, layout: HomelandLayout, owned: readonly number[]): void {
  const { home } = context.player;
  const map = mapOf(context, home.mapId);
  for (const id of owned) home.buildingLv[id] ??= 0;
  if (map) home.layout = fitLayout(context.tables, map, home.areaLv, layout).layout;
}

/** Furnishes the home of a bot at random. */
export function furnishByChance(context: Context, chance: () => number): void {
  const { home } = context.player;
  const map = mapOf(context, home.mapId);
  if (!map) throw new Refusal('没有这张地图');
  const columns = map.gridData?.length ?? 0;
  const rows = map.gridData?.[0]?.length ?? 0;
  const wanted: HomelandLayout = {};
  for (const { id, type, homelandLevel, qualityId } of buildingRows(context)) {
    if (type !== BuildingType.NORMAL || homelandLevel > home.lv || chance() * 9 < qualityId - 1) continue;
    home.buildingLv[id] = Math.floor(chance() * Math.min(8, home.lv));
    const copies = copiesOf(context.tables, id, home.buildingLv);
    // Most of the random positions are invalid, so try many.
    const places = Array.from({ length: 14 * copies }, () => ({
      x: Math.floor(columns * (0.2 + 0.6 * chance())),
      y: Math.floor(rows * (0.35 + 0.4 * chance())),
      dir: chance() < 0.5 ? 1 : -1,
    }));
    wanted[id] = places;
  }
  const { layout } = fitLayout(context.tables, map, home.areaLv, wanted);
  for (const [id, places] of Object.entries(layout))
    layout[Number(id)] = places.slice(0, copiesOf(context.tables, Number(id), home.buildingLv));
  home.layout = layout;
}
