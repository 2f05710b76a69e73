/*
 * Brings a player into a run at a chosen stage, for the GM command. It raises the level and
 * unlocks systems where needed, gives tickets, fills the line-ups and then starts a run through
 * `begin`, so its checks and its price still apply. Afterwards it overwrites stage, streak, shop
 * and pack; with stage 0 no run is started.
 */
import { System } from '../../src/core/ids';
import {
  COIN,
  EXTRA_TICKET,
  isTopLevel,
  PACK,
  type PackEntry,
  priceOf,
  TeamFightEquipItemType,
  TICKET,
} from '../../src/modes/teamfight/run/rules';
import type { Context } from '../core/Context';
import { give } from '../items/counts';
import { fillDecks } from './decks';
import { begin, LESSONS, SEVERAL } from './run';
import { newOffers } from './shop';
import { infoOf, runOf } from './state';

const { hero, equip } = TeamFightEquipItemType;
/** Level at which the mode and its multiplier are unlocked. */
const LEVEL = 40;
const TICKETS = 10;
/** Coins of the player at the start of the stage. */
const PURSE = 30;

/** Heroes and items worth slightly more than the opponent of the stage. */
function packFor(context: Context, stage: number): Record<TeamFightEquipItemType, PackEntry[]> {
  const tables = context.tables;
  const { worth = 0, heroes = 1 } = tables.TeamFightStageConfig?.[stage] ?? {};
  const pack = runOf(context)
    .deck.slice(0, heroes + 1)
    .map((id): PackEntry => ({ id, level: 1, exp: 0 }));
  const price = ({ id, level }: PackEntry): number => priceOf(tables, { id, type: hero }, level);
  // Budget for upgrades: with a worth of 20 and three heroes at price 1, 26 - 3 = 23 coins are
  // left. An upgrade costs twice the hero's current price.
  let left = 1.3 * worth - pack.reduce((sum, one) => sum + price(one), 0);
  for (let i = 0; i < 3 * pack.length; i++) {
    const one = pack[i % pack.length];
    if (isTopLevel(tables, { id: one.id, type: hero }, one.level) || 2 * price(one) > left) continue;
    left -= 2 * price(one);
    one.level++;
  }
  // One item for every two stages: none at stage 1, two at stage 5, at most `PACK`.
  const gear = Object.keys(tables.TeamFightEquipConfig ?? {}).slice(0, Math.min(PACK, Math.floor(stage / 2)));
  return { [hero]: pack, [equip]: gear.map((id) => ({ id: Number(id), level: 1, exp: 0 })) };
}

/** Puts the player into the middle of a run, with the state of a normally played one. */
export function jump(context: Context, stage: number): void {
  const { player, push } = context;
  if (player.level < LEVEL) {
    player.level = LEVEL;
    push('playerLevel', { level: player.level, exp: player.items[3] ?? 0 });
  }
  for (const system of [System.TeamFight, SEVERAL])
    if (!player.unlock.unlocked.includes(system)) player.unlock.unlocked.push(system);
  give(context, [
    { id: TICKET, count: TICKETS },
    { id: EXTRA_TICKET, count: TICKETS },
  ]);
  fillDecks(context);
  if (stage) {
    // `begin` refuses while a run is open, so the old one is dropped without being settled. With
    // `taught` at `LESSONS` the new run has no tutorial.
    Object.assign(player.teamFight, { run: null, taught: LESSONS });
    begin(context, { deck: 0, multiple: 1 });
    const run = runOf(context);
    const shopLevel = Math.min(Object.keys(context.tables.TeamFightShopConfig ?? {}).length, stage);
    const beaten = Array.from({ length: stage - 1 }, (_, i) => ({ dbid: String(i + 1), name: '' }));
    // For stage 5 this means four stages won, so the next requests must name stage 5. The offers
    // are drawn afterwards, from the run with its new shop level.
    Object.assign(run, { stage: stage - 1, win: stage - 1, shopLevel, beaten, pack: packFor(context, stage) });
    run.shopItems = newOffers(context, run);
    give(context, [{ id: COIN, count: PURSE }]);
  }
  push('teamFight', infoOf(context));
}
