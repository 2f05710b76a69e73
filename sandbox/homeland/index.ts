/*
 * Joins the parts of the home into one `Feature` and handles its life cycle. Until `settleIn`
 * creates the home, `home.lv` is not set to a level, and many hooks use that to tell whether there
 * is one. Players get theirs on entering or right after unlocking the system, with fixed
 * decorations and gifts. `settle` instead derives the home level from the player's level and
 * furnishes by chance.
 */
import { tileIn } from '../../content/homeland/island';
import { Share, System } from '../../src/core/ids';
import { Help } from '../../src/guild/support/rules';
import { FREE_DRAWS, TRIBUTES } from '../../src/modes/homeland/HomelandConst';
import { battleAttributes, type HomelandLayout } from '../../src/modes/homeland/rules';
import type { Context } from '../core/Context';
import type { Feature } from '../core/Feature';
import { countOf, give } from '../items/counts';
import { inOrder, TaskList } from '../tasks';
import { buildingRequests, helped } from './buildings';
import { barters, drawRequests, refusesPiece } from './draw';
import { codeOf, furnish, furnishByChance, layoutRequests } from './layouts';
import { lifeRequests, receive } from './life';
import { addBuildings, infoOf, nowhere, speakerOf } from './record';
import { leaveHome, stroll, visitRequests } from './visits';

const HOME: readonly [number, number] = [0, 0];
const at = (a: number, b: number, dir = 1) => ({ ...tileIn(HOME, a, b), dir });
/** Decorations that are placed in a new home. */
const FIRST_LAYOUT: HomelandLayout = {
  171007: [at(1, 6)],
  171001: [at(4, 6)],
  171004: [at(6, 8), at(10, 5)],
  171003: [at(0, 9)],
};
/** Decorations that a new player owns. */
const FIRST_OWNED = [171_001, 171_002, 171_003, 171_004, 171_005, 171_007, 171_011, 171_022];
/**
 * Must not be below `exchangeCount`, because `isUsedUp` in draw.ts counts today's exchanges in
 * this list.
 */
const MOST_EXCHANGES = 50;
const GIFTS = [
  { id: 220, count: 300 },
  { id: 221, count: 300 },
  { id: 222, count: 300 },
  { id: 223, count: 300 },
  { id: 224, count: 200 },
  { id: 225, count: 5 },
];

/** Creates the player's home once its system is unlocked. Returns true if the home is new. */
function settleIn(context: Context): boolean {
  const { home, unlock } = context.player;
  if (home.lv || !unlock.unlocked.includes(System.Homeland)) return false;
  home.lv = 1;
  // This lies 3 hours and 58 minutes back: 4 hours less 120,000 ms.
  home.visited = context.now - 4 * 3_600_000 + 120_000;
  addBuildings(context);
  return true;
}

/** Homes with buildings, layouts and visitors. */
export const homeland: Feature = {
  prepare(player) {
    player.home ??= nowhere();
  },
  entered(context) {
    leaveHome(context);
    if (settleIn(context)) {
      furnish(context, FIRST_LAYOUT, FIRST_OWNED);
      give(context, GIFTS);
    }
    if (context.player.home.lv) context.push('home', infoOf(context));
  },
  tasks: (context) => ({
    [TaskList.Homeland]: context.player.home.lv ? inOrder(context, TaskList.Homeland) : [],
  }),
  answered(context, name) {
    // An unlock during play is handled here, without waiting for the next `entered`. `settleIn`
    // returns false once a home level is set, so the gifts are not given twice.
    if (name !== 'unlockSystem' || !settleIn(context)) return;
    furnish(context, FIRST_LAYOUT, FIRST_OWNED);
    give(context, GIFTS);
    context.push('home', infoOf(context));
  },
  settle(context, chance) {
    if (!settleIn(context)) return;
    const { home, level, role } = context.player;
    // Level 40 gives (40 - 24) / 3 = 5.33, so home level 5, and the area is at most 1 + 2 = 3.
    // Levels below 27 would give 0 or less and are lifted to 1.
    home.lv = Math.min(20, Math.max(1, Math.floor((level - 24) / 3)));
    home.areaLv = Math.min(10, role.stage, 1 + Math.floor(home.lv / 2));
    home.likeCount = Math.floor(chance() * 30 * home.lv);
    // `settleIn` made its call at home level 1, so the raised level needs another. Furnishing
    // comes last, as it reads both the home and the area level.
    addBuildings(context);
    furnishByChance(context, chance);
  },
  attributes: ({ tables, player: { home } }) => (home.lv ? battleAttributes(tables, home) : {}),
  details: ({ player: { home } }) =>
    home.lv ? { homeland: { lv: home.lv, ...(home.prayBuff && { attrs: home.prayAttrs }) } } : {},
  newDay(context) {
    const { home } = context.player;
    home.dailyLike = [];
    // The old buff has to be saved before the next line clears it.
    home.lastPrayBuff = home.prayBuff;
    home.prayBuff = 0;
    // Counters are cleared by giving the negative of what is held: 3 is met with -3. A count of 0
    // is left out.
    give(
      context,
      [TRIBUTES, FREE_DRAWS].flatMap((id) => {
        const count = countOf(context, id);
        return count ? [{ id, count: -count }] : [];
      }),
    );
    return undefined;
  },
  tick: receive,
  tickWorld: stroll,
  removed: leaveHome,
  shares: {
    [Share.Homeland]: ({ player }) => (player.home.lv ? {} : undefined),
    [Share.HomelandCode]: (context) => (context.player.home.lv ? codeOf(context) : undefined),
  },
  measures: { 15: ({ player: { home } }) => home.lv },
  exchanged(context, partner, given, received) {
    const { home } = context.player;
    const record = { time: context.now, itemId: given, exchangeId: received, summary: speakerOf(context, partner) };
    home.exchangeRecords = [...home.exchangeRecords, record].slice(-MOST_EXCHANGES);
    context.push('homeExchanged', { record });
  },
  refusesPiece,
  barters,
  helped: { [Help.HomeBuilding]: helped },
  requests: { ...buildingRequests, ...layoutRequests, ...visitRequests, ...lifeRequests, ...drawRequests },
  gm: {
    /** GM command: sets the home level, unlocks all areas and gives pieces of every building. */
    homeland(context, level = '10') {
      const { home } = context.player;
      // Text that is no number, and 0, become level 1, while 50 is cut to 20.
      home.lv = Math.min(20, Math.max(1, Number(level) || 1));
      home.areaLv = 10;
      addBuildings(context);
      context.push('home', infoOf(context));
    },
  },
};
