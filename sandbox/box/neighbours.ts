import type { OpenInfo } from '../../src/main/box/messages';
import type { Context } from '../core/Context';
import { passersBy } from '../map';
import { creaturesOf } from '../map/ground';

/** How often a passer-by opens a box, in every tick, and how often he calls a boss instead. */
const HUNT = 0.02;
const BOSS_HUNT = 0.1;
const BOSS = -1;
/** How long a fight looks, and the way to the next one. */
const BUSY = 7000;

/** The passers-by open boxes too. */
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
