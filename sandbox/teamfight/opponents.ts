import type { PlacedHero } from '../../src/modes/teamfight/fight/records';
import { COLUMNS, DECK, type Enemy, ROWS } from '../../src/modes/teamfight/run/rules';
import { peopleOf } from '../bots';
import type { Context } from '../core/Context';
import { pick } from '../core/pick';
import { entryOf } from '../ladders';
import { danNow, OPENS, scores } from './state';

/** Whoever the game makes up has a number below this one; the client finds a name for it. */
const NOBODIES = 9000;
/** The first stages are easy ones, against nobody in particular. */
const EASY = 2;
/** So many who stand about as high are looked at. */
const NEAR = 12;
const TOP = 3;

const starsOf = (context: Context): number => {
  const { owned } = context.player.elves;
  const best = owned.map(({ star }) => star).sort((a, b) => b - a);
  const shown = best.slice(0, DECK);
  return shown.reduce((sum, star) => sum + star, 0) / Math.max(1, shown.length);
};

/** Who hits from afar stands behind. */
function place(context: Context, ids: readonly number[]): { row: number; col: number }[] {
  const free = Array.from({ length: COLUMNS * ROWS }, (_, i) => ({ col: Math.floor(i / ROWS), row: i % ROWS }));
  return ids.map((id) => {
    const { range = 1 } = (context.tables.TeamFightHeroConfig?.[id]?.[1] ?? {}) as { range?: number };
    const isFront = range <= 1;
    const half = free.filter(({ col }) => col >= COLUMNS / 2 === isFront);
    const cell = pick(context.random, half.length ? half : free);
    free.splice(free.indexOf(cell), 1);
    return cell;
  });
}

/** Heroes that are worth as many coins as a stage wants. In higher ranks their stars come closer to the player's own. */
function lineUp(context: Context, stage: number): PlacedHero[] {
  const { TeamFightHeroConfig = {}, TeamFightStageConfig } = context.tables;
  const { worth = 0, heroes = 1 } = TeamFightStageConfig?.[stage] ?? {};
  const cost = (id: number): number => TeamFightHeroConfig[id]?.[1]?.cost ?? 1;
  const left = Object.keys(TeamFightHeroConfig).map(Number);
  const ids: number[] = [];
  let coins = worth;
  while (ids.length < heroes && left.length) {
    // What is left has to be enough for the others.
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

/** Those of the world who have come far enough to take part, and stand about as high. */
function peopleNear(context: Context): readonly { id: string }[] {
  const { server, player } = context;
  const ladder = scores(context);
  const own = ladder.of(player.id);
  const away = ({ id }: { id: string }): number => Math.abs(ladder.of(id) - own);
  const people = peopleOf(server, server.worldOf(player)).filter(({ level }) => level >= OPENS);
  return people.sort((a, b) => away(a) - away(b)).slice(0, NEAR);
}

/** Another player as he stood on this stage last, or somebody of the world with heroes that fit the stage. */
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
