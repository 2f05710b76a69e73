import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { records } from '../../src/core/config/rows';
import { Share } from '../../src/core/ids';
import { TemplePart } from '../../src/modes/temple/messages';
import { FESTIVAL_COLORS, WEEKLY_COLORS } from '../../src/modes/temple/wishes';
import { Channel, writeWish } from '../../src/social/chat/rules';
import { anybody } from '../bots/people';
import { showThing } from '../chat';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { passersBy } from '../map';
import { crown, rest } from './deeds';
import { baseOf, MAP, openingOf, visitors, worldOf } from './square';

/** Planned actions of bots on the square. Not stored. */
interface Mood {
  nextFirework: number;
  nextDuel: number;
  duel?: { challenger: Player; begins: number; ends: number; isFighting: boolean };
}

const SECOND = 1000;
/** Minimum and maximum pauses in seconds. */
const [BETWEEN_FIREWORKS, BETWEEN_DUELS] = [
  [9, 22],
  [25, 50],
] as const;
const [WALKS, FIGHTS] = [4 * SECOND, 9 * SECOND];
/** Position of a challenger relative to the champion, in px. */
const [BESIDE, BELOW] = [130, 130];
/** Number of bots on the square. */
export const CROWD = 9;

const wishes = [
  '愿家人平安喜乐',
  '明天也要加油！',
  '希望能抽到红色的剑',
  '愿世间再无离别',
  '师父，你看见了吗',
  '祝新来的道友一路顺利',
  '今年一定要飞升',
  '云海真美，不想回家',
  '愿我喜欢的人也喜欢我',
  '谁来陪我下盘棋？',
  '求一场大雪',
  '仙盟越来越好！',
  '吃饱了，许个愿',
  '愿山河无恙',
];

const moods = new WeakMap<Server, Map<number, Mood>>();

const after = ({ now, random }: WorldContext, [least, most]: readonly [number, number]): number =>
  now + SECOND * (least + random() * (most - least));

function moodOf(context: WorldContext): Mood {
  const { server, worldId, now } = context;
  const worlds = moods.get(server) ?? new Map<number, Mood>();
  const mood = worlds.get(worldId) ?? { nextFirework: now + 6 * SECOND, nextDuel: now + 12 * SECOND };
  moods.set(server, worlds.set(worldId, mood));
  return mood;
}

const oneOf = <T>({ random }: WorldContext, list: readonly T[]): T => list[Math.floor(random() * list.length)];

/** Lets a bot light a firework if the event has any. */
function celebrate(context: WorldContext): void {
  const open = [TemplePart.Firework, TemplePart.FestivalFirework].filter((part) => openingOf(context, part).state);
  const stands = records(context.tables.TempleFireWorkPointConfig);
  if (!open.length || !stands.length) return;
  const isGolden = oneOf(context, open) === TemplePart.FestivalFirework;
  const words = oneOf(context, wishes);
  const color = oneOf<number>(context, isGolden ? FESTIVAL_COLORS : WEEKLY_COLORS);
  const content = writeWish(words, color);
  showThing(context, oneOf(context, passersBy(context, MAP)), Channel.World, Share.Firework, { content });
  context.tell(visitors(context), 'templeFirework', { type: isGolden ? 1 : 0, index: oneOf(context, stands).id });
}

// ---- bots challenge the champion

/** Maximum power of a bot as champion: 10 % above the strongest visitor, so that players can win. */
const beatablePower = (context: WorldContext): number =>
  1.1 * Math.max(0, ...visitors(context).map(({ power }) => power));

function begin(context: WorldContext, mood: Mood): void {
  const { now, random } = context;
  const { champion, restsUntil } = worldOf(context);
  const people = passersBy(context, MAP).filter(({ id }) => id !== champion);
  if (restsUntil > now || !people.length) return;
  const weakest = [...people].sort((a, b) => a.power - b.power).slice(0, 1);
  const beatable = people.filter(({ power }) => power <= beatablePower(context));
  const challenger = oneOf(context, beatable.length ? beatable : weakest);
  const begins = now + WALKS;
  mood.duel = { challenger, begins, ends: begins + FIGHTS, isFighting: false };
  const { x, y } = baseOf(context).fightPosition;
  const place = { x: x + (random() < 0.5 ? -BESIDE : BESIDE), y: y + BELOW };
  Object.assign(challenger.map, place, { busyUntil: mood.duel.ends });
  context.tell(visitors(context), 'mapPlayerMoves', { mapId: MAP, id: challenger.id, ...place, type: 1 });
}

const showStatus = (context: WorldContext, { id }: Player, status: MapEntityStatus): void =>
  context.tell(visitors(context), 'mapPlayerStatus', { mapId: MAP, id, status });

/**
 * Decides the duel. The stronger side usually wins, but the weaker one keeps a chance. A bot that no visitor can defeat loses its title, so
 * that everybody can become champion.
 */
function decide(context: WorldContext, challenger: Player): void {
  const holder = anybody(context.server, worldOf(context).champion);
  const chance = holder ? challenger.power / (challenger.power + holder.power || 1) : 0.5;
  const isTooStrong = !!holder && !holder.account && holder.power > beatablePower(context);
  if (isTooStrong || context.random() < chance) crown(context, challenger.id);
  rest(context);
}

function duel(context: WorldContext, mood: Mood): void {
  const { now } = context;
  if (!mood.duel) {
    if (now < mood.nextDuel) return;
    mood.nextDuel = after(context, BETWEEN_DUELS);
    begin(context, mood);
    return;
  }
  const { challenger, begins, ends, isFighting } = mood.duel;
  if (!isFighting && now >= begins) {
    mood.duel.isFighting = true;
    showStatus(context, challenger, MapEntityStatus.Battle);
  }
  if (now < ends) return;
  mood.duel = undefined;
  mood.nextDuel = after(context, BETWEEN_DUELS);
  showStatus(context, challenger, MapEntityStatus.None);
  // The champion may have fought against a player in the meantime.
  if (worldOf(context).restsUntil <= now) decide(context, challenger);
}

/** Runs the actions of bots while a player is on the square. */
export function live(context: WorldContext): void {
  if (!visitors(context).length) return;
  const mood = moodOf(context);
  if (context.now >= mood.nextFirework) {
    mood.nextFirework = after(context, BETWEEN_FIREWORKS);
    celebrate(context);
  }
  duel(context, mood);
}
