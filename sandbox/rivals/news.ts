import { WALK_SPEED } from '../../src/modes/rivals/constants';
import type { MapNews, MapPlayer } from '../../src/modes/rivals/messages';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { baseOf } from './event';
import type { Field, Fighter, War } from './war';
import { placeNow } from './whereabouts';

/** A point, and a factor of 1, in ten-thousandths. */
const WHOLE = 10_000;

export function mapPlayer(context: WorldContext, who: Fighter): MapPlayer {
  const { id, name, avatar, level, power, kungfuId, camp, hp, status, targetId, explode, protect } = who;
  return {
    ...placeNow(who, context.now),
    id,
    name: name || '无名修士',
    avatar,
    level,
    power,
    kungfuId,
    camp,
    serverId: context.worldId,
    bloodPer: hp,
    speedUp: speedUpOf(who),
    sinLv: sinOf(who),
    status: status as MapPlayer['status'],
    targetId,
    explode,
    protectTime: protect,
  };
}

export const speedUpOf = ({ speed }: Fighter): number => Math.round((speed / WALK_SPEED - 1) * 10_000);
export const sinOf = ({ streak }: Fighter): number => Math.min(5, Math.floor(streak / 2));

/** Players who are on a map. */
export const watchers = (context: WorldContext, field: Field): Player[] =>
  context.playing.filter(({ id }) => field.fighters.has(id));

/** Collects changes of a map. They are sent together at the end of the step. */
export function note(field: Field, news: MapNews): void {
  for (const [key, value] of Object.entries(news)) {
    const known = field.news[key as keyof MapNews];
    Object.assign(field.news, { [key]: Array.isArray(value) && Array.isArray(known) ? [...known, ...value] : value });
  }
}

export function sendNews(context: WorldContext, war: War): void {
  for (const field of war.fields) {
    const { news } = field;
    if (!Object.keys(news).length) continue;
    context.tell(watchers(context, field), 'rivalMapNews', news);
    context.server.stores.ifUndone(news, () => note(field, news));
    field.news = {};
  }
}

/**
 * Adds points to a fighter and his camp, multiplied by the camp's flags. Returns the actual gain. A fraction of a point is kept
 * for the next gain, so that each flag counts even for the 2 points of a hit.
 */
export function score(context: WorldContext, war: War, who: Fighter, points: number): number {
  const camp = war.camps[who.camp];
  const exact = points * (WHOLE + camp.flag * baseOf(context).flagBonus) + (war.leftovers.get(who.id) ?? 0);
  const gained = Math.floor(exact / WHOLE);
  war.leftovers.set(who.id, exact % WHOLE);
  camp.score += gained;
  war.scores[who.id] = (war.scores[who.id] ?? 0) + gained;
  if (!who.isBot) {
    const { player } = context.of(context.server.players.get(who.id)!);
    const { rivals } = player;
    rivals.progress[2] = (rivals.progress[2] ?? 0) + gained;
    if (rivals.stay) rivals.stay.score += gained;
  }
  return gained;
}
