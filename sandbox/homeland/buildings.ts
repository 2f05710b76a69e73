/*
 * Handles what a player does with the buildings of a home: activating, upgrading, collecting,
 * speeding up, asking the guild for help, and raising the home itself. Buildings of type NORMAL
 * gain stars at once, while the others need an entry in `collects` and take time. Levels live in
 * `buildingLv`, where a missing entry means not owned and activation starts at 0. A timed upgrade
 * only stores its end; the level rises when `finished` runs, on `homeUpgrades` or after a
 * speed-up. Production is settled by `keepStock` before a level rises or a store is emptied.
 */
import { Help } from '../../src/guild/support/rules';
import { BuildingAttr, BuildingType, SPEED_ADVERT, WORKER } from '../../src/modes/homeland/HomelandConst';
import {
  collectedAt,
  type HomelandCollectInfo,
  homeAttribute,
  practicality,
  producedBy,
} from '../../src/modes/homeland/rules';
import type { HomeBuildingRow } from '../../src/modes/homeland/tables';
import { countAdvert } from '../adverts';
import { guildOf } from '../alliance/guilds';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { countOf, give, type Stack, take } from '../items/counts';
import { askGuild, endHelp } from '../support';
import { addBuildings, buildingRow, buildingRows, homeOf, infoOf, tablesOf } from './record';

const MOST_ID = 1e7;
const SPEEDY = 6;
const HASTE = 300_000;
/** Share of the remaining time that a member's help saves. */
const HELP = 0.1;

const has = (context: Context, costs: readonly Stack[]): boolean =>
  costs.every(({ id, count }) => countOf(context, id) >= count);

/** Cost of the next star: materials and pieces of the building. */
function starCost(context: Context, row: HomeBuildingRow, star: number): { materials: Stack[]; pieces: number } | null {
  const rows = tablesOf(context).HomelandBuildingLevelConfig[row.qualityId];
  const step = rows?.[star];
  // Row `star` holds the price of leaving that star, and the row after it must exist. With rows 0
  // to 5, star 4 still has a price, but star 5 returns null because there is no row 6.
  if (!step || !rows?.[star + 1]) return null;
  // `levelUpIds` and `levelUpCounts` are matched by position. A count of 0 or a missing one drops
  // the material from the cost.
  const materials = row.levelUpIds.flatMap((id, i) =>
    step.levelUpCounts[i] ? { id, count: step.levelUpCounts[i] } : [],
  );
  return { materials, pieces: step.levelUpPieceCount };
}

/** Takes the building's own pieces, and universal ones of its quality only for the rest. Returns how many of these were used. */
function takePieces(context: Context, { qualityId, levelUpPiece }: HomeBuildingRow, count: number): Stack | undefined {
  const id = tablesOf(context).HomelandBaseConfig.qualityPiece[qualityId];
  const own = Math.min(count, countOf(context, levelUpPiece));
  // With 10 needed and 7 owned, 3 universal pieces are charged and returned. If the own pieces
  // suffice, the result is undefined, and it does not matter whether the quality has a universal
  // piece.
  const any = count - own;
  if (any && !id) throw new Refusal('碎片不足');
  take(context, [...(own ? [{ id: levelUpPiece, count: own }] : []), ...(any ? [{ id, count: any }] : [])]);
  return any ? { id, count: any } : undefined;
}

const infoIn = (context: Context, id: number): HomelandCollectInfo | undefined =>
  homeOf(context).collects.find((info) => info.id === id);

/** Completes upgrades whose time is over. Returns the buildings that changed. */
function finished(context: Context): HomelandCollectInfo[] {
  const home = homeOf(context);
  const done = home.collects.filter(({ upgradeTime }) => upgradeTime > 0 && upgradeTime <= context.now);
  // The end can lie before the last collection, such as a collection at 10:00 and a speed-up that
  // moves the end from 10:02 to 9:57. The later time is used, so that production is not reckoned
  // to a moment before `collectTime`.
  for (const info of done) {
    // Keep the goods that were produced at the old level. The new level counts from the end of the upgrade, also if the player was away.
    keepStock(context, info, Math.max(info.upgradeTime, info.collectTime));
    info.upgradeTime = 0;
    // This has to follow `keepStock`, which reads the level from `buildingLv` and would otherwise
    // value the past hours at the new level.
    home.buildingLv[info.id]++;
    endHelp(context, Help.HomeBuilding, info.id);
  }
  return done;
}

/** Moves what the building has produced into its store. */
function keepStock(context: Context, info: HomelandCollectInfo, at = context.now): void {
  const home = homeOf(context);
  const practical = practicality(context.tables, home.buildingLv);
  info.count = producedBy(context.tables, info, home.buildingLv[info.id], practical, at);
  info.collectTime = collectedAt(info, at);
}

/** Empties the store of a building. The fraction of the next piece stays, so that frequent visits lose nothing. */
function takeStock(context: Context, info: HomelandCollectInfo): number {
  keepStock(context, info);
  // The small addition lets a sum such as 2.9999999999 count as 3 pieces. Subtracting 3 then gives
  // slightly less than 0, which `Math.max` lifts to 0.
  const count = Math.floor(info.count + 1e-9);
  info.count = Math.max(0, info.count - count);
  return count;
}

export const buildingRequests: Feature['requests'] = {
  homeActivate(context, fields) {
    const home = homeOf(context);
    const wanted = ids(fields.ids).filter((id) => home.buildingLv[id] === undefined);
    for (const id of wanted) {
      const row = buildingRow(context, id);
      if (row.type !== BuildingType.NORMAL || !row.consumes.length) throw new Refusal('无法激活');
      take(context, row.consumes);
      home.buildingLv[id] = 0;
    }
    return { ids: wanted };
  },
  homeUpgrade(context, fields) {
    const home = homeOf(context);
    const row = buildingRow(context, whole(fields.id, 1, MOST_ID));
    const level = home.buildingLv[row.id];
    if (level === undefined) return { result: 1 };
    if (row.type === BuildingType.NORMAL) {
      const cost = starCost(context, row, level);
      if (!cost) return { result: 2 };
      take(context, cost.materials);
      const any = takePieces(context, row, cost.pieces);
      home.buildingLv[row.id]++;
      if (!any) return { result: 0 };
      // Reports which universal pieces stood in for pieces of the building. Nothing is given here,
      // since the new star has already used them up.
      return { result: 0, exchangeItems: [any], rewardInfo: { items: [{ id: row.levelUpPiece, count: any.count }] } };
    }
    const info = infoIn(context, row.id);
    const step = tablesOf(context).HomelandBuildngResourceConfig[row.id]?.[level];
    const highest = tablesOf(context).HomelandLevelConfig[home.lv]?.buildingLevelMax ?? 0;
    if (!info || info.upgradeTime || !step?.consumes || level >= highest) return { result: 2 };
    const busy = home.collects.filter(({ upgradeTime }) => upgradeTime > 0).length;
    // One upgrade may run without any worker, and each worker allows one more. With 2 workers, a
    // third upgrade can start beside two running ones, but a fourth cannot.
    if (busy > countOf(context, WORKER)) return { result: 3 };
    take(context, step.consumes);
    // `levelUpTime` is in seconds. The level stays as it is until `finished` finds this time over.
    info.upgradeTime = context.now + 1000 * step.levelUpTime;
    return { result: 0, upgradeTime: info.upgradeTime };
  },
  /** Upgrades buildings without using universal pieces, which the player assigns himself. */
  homeUpgradeAll(context) {
    const home = homeOf(context);
    const upgradeLv: Record<number, number> = {};
    let stars = 0;
    for (const row of buildingRows(context)) {
      if (row.type !== BuildingType.NORMAL) continue;
      // The level is read again on each turn, so a building climbs as many stars as its pieces and
      // materials allow. Rows that come first can use up materials that later ones share. An
      // unowned building ends the loop at once.
      for (let level = home.buildingLv[row.id]; level !== undefined; level = home.buildingLv[row.id]) {
        const cost = starCost(context, row, level);
        const all = cost && [...cost.materials, { id: row.levelUpPiece, count: cost.pieces }];
        if (!all || !has(context, all)) break;
        take(context, all);
        upgradeLv[row.id] = ++home.buildingLv[row.id];
        stars++;
      }
    }
    return { upgradeLv, stars };
  },
  homeUpgrades: (context) => ({ collects: finished(context) }),
  homeCollect(context, fields) {
    const id = whole(fields.id, -1, MOST_ID);
    const home = homeOf(context);
    const from = home.collects.filter((info) => id === -1 || info.id === id);
    const reward = from.flatMap((info) => {
      const material = tablesOf(context).HomelandBuildngResourceConfig[info.id]?.[home.buildingLv[info.id]]?.material;
      const count = takeStock(context, info);
      return material && count ? [{ id: material.id, count }] : [];
    });
    give(context, reward);
    return { collects: from, reward };
  },
  homeSpeedUp(context, fields) {
    const [id, count, ad] = [whole(fields.id, 1, MOST_ID), whole(fields.count, 0, 10_000), whole(fields.ad, 0, 1)];
    const info = infoIn(context, id);
    if (!info || info.upgradeTime <= context.now || (!ad && !count)) return { result: 1 };
    if (ad) info.upgradeTime -= 1000 * (countAdvert(context, SPEED_ADVERT).rewardTime ?? 0);
    else {
      // A guild member may have shortened the upgrade since the player chose the number.
      const used = Math.min(count, Math.ceil((info.upgradeTime - context.now) / HASTE));
      // With 7 minutes left, 420,000 / 300,000 rounds up to 2, so a request for 5 takes only 2
      // items.
      take(context, [{ id: SPEEDY, count: used }]);
      info.upgradeTime -= HASTE * used;
    }
    // The shortened upgrade may be over now, so it is completed in the same answer. `collects`
    // stays empty if no upgrade has ended.
    return { result: 0, updateInfo: { collects: finished(context) } };
  },
  homeAssist(context, fields) {
    const info = infoIn(context, whole(fields.id, 1, MOST_ID));
    const guild = guildOf(context, context.player.id);
    if (!guild) throw new Refusal('还没有加入仙盟');
    if (!info || info.upgradeTime <= context.now) throw new Refusal('这座建筑没有在升级');
    const plantBuildInfo = { index: info.id, lv: homeOf(context).buildingLv[info.id], list: [] };
    if (!askGuild(context, guild, context.player, { type: Help.HomeBuilding, plantBuildInfo }))
      throw new Refusal('已经求助过了');
    return {};
  },
  homeLevelUp(context) {
    const home = homeOf(context);
    const row = tablesOf(context).HomelandLevelConfig[home.lv];
    const next = tablesOf(context).HomelandLevelConfig[home.lv + 1];
    // A building that the player does not own counts as level 0. A missing row has no conditions
    // and passes here, but `!row` refuses it below.
    const isReady = Object.entries(row?.conditions ?? {}).every(
      ([id, least]) => (home.buildingLv[Number(id)] ?? 0) >= least,
    );
    if (!row || !next || !isReady || prosperityOf(context) < row.exp) return { result: 1 };
    home.lv++;
    if (addBuildings(context)) context.push('home', infoOf(context));
    return { result: 0, lv: home.lv };
  },
  homeBonds(context, fields) {
    const home = homeOf(context);
    const wanted = ids(fields.ids).filter((id) => !home.fetters.includes(id));
    // All bonds are checked before the first is stored, so one incomplete bond refuses the whole
    // request and leaves `fetters` unchanged. Star 0 is enough, because only a missing entry
    // counts as not owned.
    const rows = wanted.map((id) => {
      const row = tablesOf(context).HomelandBondConfig[id];
      if (!row?.buildings.every((building) => home.buildingLv[building] !== undefined))
        throw new Refusal('羁绊尚未集齐');
      return row;
    });
    home.fetters.push(...wanted);
    return {
      ids: wanted,
      rewardInfo: give(
        context,
        rows.flatMap(({ rewards }) => rewards),
      ),
    };
  },
};

export const prosperityOf = ({ tables, player }: Pick<Context, 'tables' | 'player'>): number =>
  homeAttribute(tables, player.home.buildingLv, BuildingAttr.PROSPEROUS);

/** Applies the help of a guild member to an upgrade. */
export function helped(context: Context, building: number): void {
  const info = context.player.home.collects.find(({ id }) => id === building);
  if (!info || info.upgradeTime <= context.now) return;
  // Help takes a tenth of what is left, so each one saves less: 600 seconds become 540, then 486.
  // It cannot bring an upgrade to its end, so `finished` is not called here.
  info.upgradeTime -= HELP * (info.upgradeTime - context.now);
  context.push('homeCollects', { collects: [info] });
}
