import { records } from '../../src/core/config/rows';
import { Share } from '../../src/core/ids';
import type { Glory, GloryRecord } from '../../src/role/glory/GloryModel';
import type { Context } from '../core/Context';
import type { Feature } from '../core/Feature';

/** A player's honours in all modes. */
export interface OwnGlory {
  totals: Record<number, number>;
  best: Record<number, number>;
  /** Mode → its events. */
  deeds: Record<number, GloryRecord>;
  /** Best results that the player has not been told yet. */
  news: number[];
}

declare module '../core/records' {
  interface Player {
    glory: OwnGlory;
  }
}

/** The newest events of a mode that are kept. */
const KEPT = 20;

const listOf = (honours: Readonly<Record<number, number>>): Glory[] =>
  Object.entries(honours).map(([id, record]) => ({ id: Number(id), record }));

/** Adds to the totals of a mode, in the order of its rows. */
export function honourDeeds(context: Context, mode: number, more: readonly number[]): void {
  const { totals } = context.player.glory;
  const rows = records(context.tables.GloryTotalConfig).filter(({ funcType }) => funcType === mode);
  const glories = rows.flatMap(({ gloryID: id }, at) => {
    if (!more[at]) return [];
    totals[id] = (totals[id] ?? 0) + more[at];
    return { id, record: totals[id] };
  });
  if (glories.length) context.push('gloryTotal', { glories });
}

/** Keeps the best result in a mode; a greater one is better. A new one becomes an event if the tables have words for it. */
export function honourResult(context: Context, mode: number, record: number): void {
  const { best, deeds, news } = context.player.glory;
  const row = records(context.tables.GloryAchievementConfig).find(({ funcType }) => funcType === mode);
  if (!row || record <= (best[row.gloryID] ?? 0)) return;
  best[row.gloryID] = record;
  if (!news.includes(row.gloryID)) news.push(row.gloryID);
  context.push('gloryAchievement', { glories: [{ id: row.gloryID, record }] });
  const words = row.deeds?.[record];
  if (!words) return;
  const before = deeds[mode];
  const latest = (value: number, list: readonly number[] = []): number[] => [value, ...list].slice(0, KEPT);
  const deed = {
    id: mode,
    record: latest(record, before?.record),
    textId: latest(words, before?.textId),
    recordTime: latest(Math.floor(context.now / 1000), before?.recordTime),
  };
  deeds[mode] = deed;
  context.push('gloryRecord', { record: deed });
}

export const glory: Feature = {
  prepare(player) {
    player.glory ??= { totals: {}, best: {}, deeds: {}, news: [] };
  },
  entered({ player: { glory: own }, push }) {
    push('glory', {
      gloryTotal: listOf(own.totals),
      gloryAch: listOf(own.best),
      gloryRecords: Object.values(own.deeds),
    });
  },
  shares: {
    [Share.Glory](context, [mode]) {
      const { totals, best, deeds } = context.player.glory;
      const modes = context.row('GloryBaseConfig', 'funcInfo') ?? {};
      if (!Object.hasOwn(modes, String(mode))) return undefined;
      const systemId = Number(mode);
      return { systemId, gloryTotal: listOf(totals), gloryAch: listOf(best), gloryRecord: deeds[systemId] };
    },
  },
  requests: {
    gloryNotices({ player: { glory: own } }) {
      const noticeList = own.news.map((id) => ({ id, record: own.best[id] }));
      own.news = [];
      return { noticeList };
    },
  },
};
