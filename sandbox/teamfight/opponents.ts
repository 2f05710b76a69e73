import type { PlacedHero } from '../../src/modes/teamfight/fight/records';
import { COLUMNS, DECK, type Enemy, ROWS } from '../../src/modes/teamfight/run/rules';
import { peopleOf } from '../bots/people';
import type { Context } from '../core/Context';
import { pick } from '../core/pick';
import { entryOf } from '../ladders';
import { danNow, OPENS, scores } from './state';

declare module '../../src/core/config/rows' {
  interface TableColumns {
    'sandbox/teamfight/opponents': { TeamFightHeroConfig: Rows<Rows<{ range?: number }>> };
  }
}

/** Ids below this belong to generated opponents. The client generates their names. */
const NOBODIES = 9000;
/** Number of easy initial stages against generated opponents. */
const EASY = 2;
/** Number of candidates with a similar score. */
const NEAR = 12;
const TOP = 3;

const starsOf = (context: Context): number => {
  const { owned } = context.player.elves;
  const best = owned.map(({ star }) => star).sort((a, b) => b - a);
  const shown = best.slice(0, DECK);
  return shown.reduce((sum, star) => sum + star, 0) / Math.max(1, shown.length);
};

/** Places ranged heroes in the back row. */
function place(context: Context, ids: readonly number[]): { row: number; col: number }[] {
  const free = Array.from({ length: COLUMNS * ROWS }, (_, i) => ({ col: Math.floor(i / ROWS), row: i % ROWS }));
  return ids.map((id) => {
    const { range = 1 } = context.tables.TeamFightHeroConfig?.[id]?.[1] ?? {};
    const isFront = range <= 1;
    const half = free.filter(({ col }) => col >= COLUMNS / 2 === isFront);
    const cell = pick(context.random, half.length ? half : free);
    free.splice(free.indexOf(cell), 1);
    return cell;
  });
}

/** Heroes with the total price for a stage. In higher ranks, their stars are closer to the player's own. */
function lineUp(context: Context, stage: number): PlacedHero[] {
  const { TeamFightHeroConfig = {}, TeamFightStageConfig } = context.tables;
  const { worth = 0, heroes = 1 } = TeamFightStageConfig?.[stage] ?? {};
  const cost = (id: number): number => TeamFightHeroConfig[id]?.[1]?.cost ?? 1;
  const left = Object.keys(TeamFightHeroConfig).map(Number);
  const ids: number[] = [];
  let coins = worth;
  while (ids.length < heroes && left.length) {
    // Leave enough coins for the remaining heroes.
    const most = coins - (heroes - ids.length - 1);
    const affordable = left.filter((id) => cost(id) <= most);
    const id = pick(context.random, affordable.length ? affordable : left);
    left.splice(left.indexOf(id), 1);
    coins -= cost(id);
    ids.push(id);
  }
  const levels = ids.map(() => 1);
  for (let i = 0; i < 4 * ids.length; i++) {
    const one = Math.floor(context.random() * ids.length);
    const price = cost(ids[one]) * 2 * 3 ** (levels[one] - 1);
    if (levels[one] >= TOP || price > coins) continue;
    coins -= price;
    levels[one]++;
  }
  const star = Math.max(1, Math.round(starsOf(context) * Math.min(1, 0.5 + 0.1 * danNow(context))));
  const cells = place(context, ids);
  return ids.map((id, i) => ({ id, level: levels[i], star, coord: cells[i] }));
}

/** Bots with a similar score and a sufficient level. */
function peopleNear(context: Context): readonly { id: string }[] {
  const { server, player } = context;
  const ladder = scores(context);
  const own = ladder.of(player.id);
  const away = ({ id }: { id: string }): number => Math.abs(ladder.of(id) - own);
  const people = peopleOf(server, server.worldOf(player)).filter(({ level }) => level >= OPENS);
  return people.sort((a, b) => away(a) - away(b)).slice(0, NEAR);
}

/** The last line-up of another player at this stage, or a bot with a suitable one. */
export function opponentFor(context: Context, stage: number): Enemy {
  const { player, random, server } = context;
  const dan = danNow(context);
  const somebody = (id: string, elves: PlacedHero[]): Enemy | undefined => {
    const entry = entryOf(context, id);
    return entry && { ...entry, scoreLevel: dan, elves };
  };
  const known = server.playersOf(server.worldOf(player)).filter(({ id, teamFight }) => {
    return id !== player.id && teamFight.lineups[stage]?.length;
  });
  if (known.length && random() < 0.5) {
    const other = pick(random, known);
    const enemy = somebody(other.id, other.teamFight.lineups[stage]);
    if (enemy) return enemy;
  }
  const elves = lineUp(context, stage);
  const near = peopleNear(context);
  const enemy = stage > EASY && near.length ? somebody(pick(random, near).id, elves) : undefined;
  return enemy ?? { dbid: String(1 + Math.floor(random() * NOBODIES)), name: '', scoreLevel: dan, elves };
}
