/*
 * Turns links into other links: several of one kind into the next level, or one into another
 * shape. Both requests check their fields, work out a list of count changes and charge the items
 * needed. They then hand the list to changeLinks, which refuses if a count would drop below what
 * lies on boards. The reply names the links gained.
 */
import { freeLinks, linkRow } from '../../src/modes/valhalla/boards/links';
import { type LinkRow, NONE } from '../../src/modes/valhalla/boards/rules';
import { changeRow, gainsOf, nextOf, othersOf, planComposing } from '../../src/modes/valhalla/connect/composing';
import type { Context } from '../core/Context';
import { Refusal, type RequestHandler } from '../core/Feature';
import { whole } from '../core/fields';
import { pick } from '../core/pick';
import { countOf, type Stack, take } from '../items/counts';
import { changeLinks, MOST_ID } from './state';

const MOST = 1e6;

function linkFor(context: Context, id: unknown): LinkRow {
  const row = linkRow(context.tables, whole(id, 1, MOST_ID));
  if (!row) throw new Refusal('没有这种阵纹');
  return row;
}

/**
 * Shared end of single and bulk composing. An empty gain is refused before anything is taken, and
 * the extra item is charged only when some is needed.
 */
function compose(context: Context, changes: Stack[], extra: number) {
  const items = gainsOf({ changes });
  if (!items.length) throw new Refusal('没有可以合成的阵纹');
  if (extra) take(context, [{ id: context.tables.ValhallaFormationBaseConfig!.extraLevelItem, count: extra }]);
  changeLinks(context, changes);
  return { rewardInfo: { items } };
}

export const linkCompose: RequestHandler<'linkCompose'> = (context, { id, count, level }) => {
  const tables = context.tables;
  // NONE in place of a link asks for bulk composing: the plan works with the player's free links
  // up to the wanted level and may spend no more extra items than the player holds.
  if (id === NONE) {
    const { quickUpgradeLevel, extraLevelItem } = tables.ValhallaFormationBaseConfig!;
    const free = (link: number): number => freeLinks(context.player.boards, link);
    const plan = planComposing(tables, whole(level, ...quickUpgradeLevel), free, countOf(context, extraLevelItem));
    return compose(context, plan.changes, plan.spent);
  }
  const link = linkFor(context, id);
  const times = whole(count, 1, MOST);
  const next = nextOf(tables, link.id);
  const row = changeRow(tables, link.id);
  if (!next || !row) throw new Refusal('已是最高等级');
  // With costs of 3 and a count of 2, this takes 6 links and adds 2 of the next level.
  const changes = [
    { id: link.id, count: -times * row.costs },
    { id: next.id, count: times },
  ];
  return compose(context, changes, times * row.extraCosts);
};

/** Changes a link into a random other shape, with equal probabilities. */
export const linkTransform: RequestHandler<'linkTransform'> = (context, fields) => {
  const tables = context.tables;
  const link = linkFor(context, fields.id);
  const wished = whole(fields.shape, NONE, MOST_ID);
  if (!tables.ValhallaFormationBaseConfig!.deformLevel.includes(link.level))
    throw new Refusal('这个等级的阵纹不能化形');
  const others = othersOf(tables, link.id, wished);
  if (!others.length) throw new Refusal('它已经是这个走向了');
  const { id } = pick(context.random, others);
  const { exchangeOnce, exchangeSpecify } = changeRow(tables, link.id)!;
  // A random shape and a chosen shape have separate prices.
  take(context, wished === NONE ? exchangeOnce : exchangeSpecify);
  // Both changes go in one call, so the client gets one message with both new counts.
  changeLinks(context, [
    { id: link.id, count: -1 },
    { id, count: 1 },
  ]);
  return { rewardInfo: { items: [{ id, count: 1 }] } };
};
