import { freeLinks, levelOf, levelRow, linkOf, linkRow, shapeOf } from '../../src/modes/valhalla/boards/links';
import { type LinkRow, NONE, valuesOf } from '../../src/modes/valhalla/boards/rules';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { whole } from '../core/fields';
import { pick } from '../core/pick';
import { countOf, type Stack, take } from '../items';
import { changeLinks, MOST_ID, tablesOf } from './state';

const MOST = 1e6;

function ownLink(context: Context, id: unknown): LinkRow {
  const row = linkRow(tablesOf(context), whole(id, 1, MOST_ID));
  if (!row) throw new Refusal('没有这种阵纹');
  return row;
}

const stepOf = (context: Context, { level, shape }: LinkRow) => levelRow(tablesOf(context), level, shape)!;

/** All that can be composed up to a level, the lowest first, so that what comes out goes on. */
export function composeAll(context: Context, upTo: number): { links: Stack[]; dew: number } {
  const tables = tablesOf(context);
  const changes = new Map<number, number>();
  const add = (id: number, count: number) => changes.set(id, (changes.get(id) ?? 0) + count);
  const held = countOf(context, tables.ValhallaFormationBaseConfig!.extraLevelItem);
  let dew = 0;
  for (let level = 1; level < upTo; level++)
    for (const row of valuesOf(tables.ValhallaFormationConnectItemConfig)) {
      if (row.level !== level || !row.nextlevelId) continue;
      const { costs, extraCosts } = stepOf(context, row);
      const have = freeLinks(context.player.boards, row.id) + (changes.get(row.id) ?? 0);
      const most = extraCosts ? Math.floor((held - dew) / extraCosts) : MOST;
      const times = Math.min(Math.floor(have / costs), most);
      if (times <= 0) continue;
      dew += times * extraCosts;
      add(row.id, -times * costs);
      add(row.nextlevelId, times);
    }
  return { links: [...changes].flatMap(([id, count]) => (count ? [{ id, count }] : [])), dew };
}

function compose(context: Context, links: Stack[], dew: number) {
  const gained = links.filter(({ count }) => count > 0);
  if (!gained.length) throw new Refusal('没有可以合成的阵纹');
  if (dew) take(context, [{ id: tablesOf(context).ValhallaFormationBaseConfig!.extraLevelItem, count: dew }]);
  changeLinks(context, links);
  return { rewardInfo: { items: gained } };
}

export const linkCompose: RequestHandler<'linkCompose'> = (context, { id, count, level }) => {
  if (id === NONE) {
    const { links, dew } = composeAll(context, whole(level, 2, 99));
    return compose(context, links, dew);
  }
  const row = ownLink(context, id);
  const times = whole(count, 1, MOST);
  if (!row.nextlevelId) throw new Refusal('已是最高等级');
  const { costs, extraCosts } = stepOf(context, row);
  const links = [
    { id: row.id, count: -times * costs },
    { id: row.nextlevelId, count: times },
  ];
  return compose(context, links, times * extraCosts);
};

/** Any other shape is as likely as the next one. */
export const linkTransform: RequestHandler<'linkTransform'> = (context, fields) => {
  const tables = tablesOf(context);
  const row = ownLink(context, fields.id);
  const wished = whole(fields.shape, NONE, 99);
  if (!tables.ValhallaFormationBaseConfig!.deformLevel.includes(row.level)) throw new Refusal('这个等级的阵纹不能化形');
  const others = valuesOf(tables.ValhallaFormationConnectItemConfig).filter(
    ({ level, shape }) => level === row.level && shape !== row.shape,
  );
  const id = wished === NONE ? pick(context.random, others).id : linkOf(tables, wished, levelOf(tables, row.id));
  if (id === NONE || wished === shapeOf(tables, row.id)) throw new Refusal('它已经是这个走向了');
  const { exchangeOnce, exchangeSpecify } = stepOf(context, row);
  take(context, wished === NONE ? exchangeOnce : exchangeSpecify);
  changeLinks(context, [
    { id: row.id, count: -1 },
    { id, count: 1 },
  ]);
  return { rewardInfo: { items: [{ id, count: 1 }] } };
};
