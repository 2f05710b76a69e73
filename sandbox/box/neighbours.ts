import type { OpenInfo } from '../../src/main/box/messages';
import type { Context } from '../core/Context';
import { passersBy } from '../map';
import { creaturesOf } from '../map/ground';

/** Probability per tick that a bot on the map opens a box, and that it summons a boss instead. */
const HUNT = 0.02;
const BOSS_HUNT = 0.1;
const BOSS = -1;
/** Time in ms for a fight and the way to the next one. */
const BUSY = 7000;

/** Bots on the player's map open boxes too. */
export function hunt(context: Context, open: (who: Context, pieces: number) => OpenInfo): void {
  const { player, push, random, now } = context;
  if (!player.map.mapId) return;
  for (const bot of passersBy(context, player.map.mapId)) {
    if (random() >= HUNT || (bot.map.busyUntil ?? 0) > now) continue;
    bot.map.busyUntil = now + BUSY;
    const index = random() < BOSS_HUNT ? BOSS : Math.floor(random() * creaturesOf(context, player.map.mapId));
    push('otherOpenBox', { id: bot.id, index, speedUp: false, ...open(context.of(bot), 1 + Math.floor(random() * 3)) });
  }
}
