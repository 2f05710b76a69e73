/*
 * Drives a season from day to day. `followSeasons` turns the current moment into a phase, and
 * `enter` brings the stored state up to it: `begin` pairs the guilds, fills their line-ups and
 * plans the bots' attacks, and `settle` fights what is left, changes the standings and sends
 * letters. Between the two, `letBotsAttack` runs the attacks that are due. The fields `season`,
 * `battle`, `isOver` and `isPaid` record what is done, so entering the same phase again changes
 * nothing.
 */
import { records } from '../../src/core/config/rows';
import type { PastGuild } from '../../src/guild/guildBattle/messages';
import { Phase, PLACES, SCORE_CHANGE } from '../../src/guild/guildBattle/rules';
import { type Guild, guildsOf, summaryOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import type { WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { payBands } from '../core/seasons';
import type { Stack } from '../items/counts';
import { isAbsent } from '../ladders';
import { sendLetter } from '../mail';
import { attackAlone, type Fighters } from './attacks';
import { guardAt, guardId } from './guards';
import {
  type Battle,
  battlesIn,
  dayAt,
  midnight,
  type PlannedAttack,
  replaceBattles,
  type Side,
  seasons,
  standingOf,
  starsOf,
  stateOf,
  type Today,
} from './state';

const HOUR = 3_600_000;
/** Hours between which bots attack. */
const [MORNING, NIGHT] = [7, 23.5];
/** Maximum number of stored past battles of all guilds. */
const MOST_PAST = 120;

/**
 * Ids that nobody has any more are dropped, so the result can be shorter than `ids` and must not
 * be matched to it by index.
 */
const people = ({ server }: WorldContext, ids: readonly string[]): Player[] =>
  ids.flatMap((id) => anybody(server, id) ?? []);

/** The players among these who have not left the game. */
function present(context: WorldContext, ids: readonly string[]): Player[] {
  const { server, world } = context;
  // Absence is measured against the latest `day` of the world's players, not against the clock.
  // Bots have no account and are left out.
  const lastDay = Math.max(...server.playersOf(world).map(({ day }) => day));
  return people(context, ids).filter((player) => player.account && !isAbsent(player, lastDay));
}

const reward = (context: WorldContext, ids: readonly string[], title: string, text: string, goods: Stack[]): void => {
  for (const player of present(context, ids)) sendLetter(context.of(player), { title, text, goods });
};

// ---- pairing

/** Guilds in the order of the season. */
export const ranked = (context: WorldContext): Guild[] => {
  // A guild gets a standing when its first battle of the season is settled. Those without one must
  // be filtered out before sorting, because the comparison reads the entry directly. With 5 and 3
  // stars at equal scores, the guild with 5 comes first.
  const { standings } = stateOf(context);
  return guildsOf(context)
    .filter(({ id }) => standings[id])
    .sort((a, b) => standings[b.id].score - standings[a.id].score || standings[b.id].stars - standings[a.id].stars);
};

/**
 * Records the guild as it is now. All its members may attack, and the strongest of them, up to
 * `PLACES`, also defend. Later changes of membership or power do not affect the battle.
 */
function sideOf(context: WorldContext, guild: Guild): Side {
  const { id, name, icon, serverName } = summaryOf(context, guild);
  const members = people(
    context,
    guild.members.map(({ playerid }) => playerid),
  ).sort((a, b) => b.power - a.power);
  const ids = members.map((member) => member.id);
  return { summary: { id, name, icon, serverName }, members: ids, line: ids.slice(0, PLACES) };
}

/**
 * Average level of the members; the divisor of at least 1 gives 0 instead of NaN for a side
 * without members.
 */
const levelOf = (context: WorldContext, { members }: Side): number =>
  people(context, members).reduce((sum, { level }) => sum + level, 0) / Math.max(1, members.length);

/** Fills both line-ups with robots, which are not stronger than the weaker side. */
function fillUp(context: WorldContext, sides: readonly Side[]): void {
  // Both sides get robots from the same row. With average levels of 40 and 55, it is the one for
  // 40.
  const row = guardAt(context, Math.min(...sides.map((side) => levelOf(context, side))));
  // Extends `line` in place, from the first free place on: with three defenders, robots start at
  // place 4. They are not added to `members`, so they never attack.
  for (const side of sides)
    for (let place = side.line.length + 1; place <= PLACES; place++) side.line.push(guardId(row, side, place));
}

/**
 * Looks only at the guild's latest stored battle. If it had no opponent there, the result is
 * undefined, and any guild may be its next rival.
 */
const lastRivalOf = (context: WorldContext, id: number): number | undefined =>
  stateOf(context)
    .past.findLast((sides) => sides.some((side) => side.id === id))
    ?.find((side) => side.id !== id)?.id;

/**
 * Counts only battles still in `past`, so rests that have dropped out of it are forgotten.
 */
const restsOf = (context: WorldContext, id: number): number =>
  stateOf(context).past.filter((sides) => sides.length === 1 && sides[0].id === id).length;

/** Pairs guilds of similar rank, but not the same ones twice in a row. If the number is odd, a guild without players is left out. */
function pairs(context: WorldContext): Side[][] {
  const score = ({ summary }: Side) => standingOf(context, summary.id).score;
  const power = ({ members }: Side) => people(context, members).reduce((sum, one) => sum + one.power, 0);
  const isPlayed = ({ members }: Side) => Number(people(context, members).some(({ account }) => account));
  // Guilds in which nobody can be found take no part. The strongest come first, because the
  // pairing below takes them in this order.
  const waiting = guildsOf(context)
    .map((guild) => sideOf(context, guild))
    .filter(({ members }) => members.length)
    .sort((a, b) => score(b) - score(a) || power(b) - power(a));
  const met: Side[][] = [];
  if (waiting.length % 2) {
    const rests = ({ summary }: Side) => restsOf(context, summary.id);
    // Guilds without players come first, then those that have rested least. At a tie the sort
    // keeps the order of `waiting`, so the higher guild rests.
    const [resting] = [...waiting].sort((a, b) => isPlayed(a) - isPlayed(b) || rests(a) - rests(b));
    // `splice` returns the removed side in a list, which becomes a battle with one side.
    met.push(waiting.splice(waiting.indexOf(resting), 1));
  }
  while (waiting.length) {
    const first = waiting.shift()!;
    const last = lastRivalOf(context, first.summary.id);
    // Takes the nearest guild that was not the last rival. If A has just met B, the order A, B, C,
    // D gives A–C and B–D. If only the last rival is left, the index is −1, and `Math.max` accepts
    // the rematch.
    const next = waiting.findIndex(({ summary }) => summary.id !== last);
    met.push([first, ...waiting.splice(Math.max(0, next), 1)]);
  }
  return met;
}

/** Schedules all attacks of bots over the day. */
function planAttacks(context: WorldContext, battles: readonly Battle[]): PlannedAttack[] {
  const { attackCount = 0 } = context.tables.GuildBattleConfig ?? {};
  const today = midnight(context, 0);
  // A random value of 0.5 gives 7 + 0.5 × 16.5 = 15.25, which is 15:15. If the battle begins late
  // in the day, times already past are due at once.
  const hour = () => today + (MORNING + context.random() * (NIGHT - MORNING)) * HOUR;
  // Sides without an opponent have nobody to attack, and players with an account attack by
  // themselves. The result must be sorted by time, because `fight` relies on it.
  return battles
    .filter(({ sides }) => sides.length > 1)
    .flatMap(({ sides }) => sides.flatMap(({ members }) => people(context, members)))
    .filter(({ account }) => !account)
    .flatMap(({ id }) => Array.from({ length: attackCount }, () => ({ id, at: hour() })))
    .sort((a, b) => a.at - b.at);
}

function begin(context: WorldContext, battle: number): void {
  const battles = pairs(context).map((sides): Battle => ({ sides, logs: [] }));
  // The line-ups must be complete before the battles go into the store.
  for (const { sides } of battles) fillUp(context, sides);
  const planned = planAttacks(context, battles);
  replaceBattles(context, battles);
  Object.assign(context.world.guildBattle, { battle, isOver: false, planned });
}

/** Runs the attacks that are due. */
function fight(context: WorldContext, until: number): void {
  const { planned } = stateOf(context);
  // With an empty plan the comparison is with undefined and gives false, so the negated form
  // returns in this case too.
  if (!(planned[0]?.at <= until)) return;
  const due = planned.filter(({ at }) => at <= until);
  // The plan is sorted, so the due attacks are its first entries and can be cut off by their
  // number.
  context.world.guildBattle.planned = planned.slice(due.length);
  const known: Fighters = new Map();
  // `settle` also runs attacks planned for later; these get the present time instead of one in the
  // future.
  for (const { id, at } of due) attackAlone(context, id, Math.min(at, context.now), known);
}

// ---- results

/** The side with more stars wins, or the one that reached them earlier. Without any stars, both lose. */
export function winnerOf(battle: Battle): Side | undefined {
  const [first, second] = battle.sides;
  // A guild without an opponent wins.
  if (!second) return first;
  const [a, b] = [starsOf(battle, first), starsOf(battle, second)];
  if (a !== b) return a > b ? first : second;
  // At equal stars, the side that took the last star was the later one to reach the total, so the
  // other wins. At 5 to 5 with the last star for the second side, the first wins.
  const last = battle.logs.findLast(({ addStar }) => addStar)?.atkPlayerInfo.guildId;
  return last === undefined ? undefined : last === first.summary.id ? second : first;
}

function settle(context: WorldContext): void {
  // All remaining bot attacks must be fought before the stars are counted.
  fight(context, Number.POSITIVE_INFINITY);
  const { guildBattle: state } = context.world;
  const { victoryReward = [], failureReward = [] } = context.tables.GuildBattleConfig ?? {};
  for (const battle of battlesIn(context)) {
    const winner = winnerOf(battle);
    const sides = battle.sides.map((side): { id: number; guild: PastGuild } => {
      const { id, name, icon, serverName } = side.summary;
      const star = starsOf(battle, side);
      // If there is no winner, neither side equals undefined, so both get the change for a defeat.
      const changeScore = side === winner ? SCORE_CHANGE.won : SCORE_CHANGE.lost;
      const { score, stars } = standingOf(context, id);
      state.standings[id] = { score: score + changeScore, stars: stars + star };
      return { id, guild: { name, icon, serverName, star, score: score + changeScore, changeScore } };
    });
    // Keeps the newest entries and drops the oldest. Pairing reads them too, for rivals and rests.
    state.past = [...state.past, sides].slice(-MOST_PAST);
    for (const side of battle.sides) tellResult(context, battle, side, side === winner, victoryReward, failureReward);
  }
  // Set last; from now on `enter` does not settle this battle again.
  state.isOver = true;
}

/**
 * Writes to the members from the start of the battle, even if they have left the guild since. A
 * side without an opponent counts as the winner and gets the victory reward.
 */
function tellResult(
  context: WorldContext,
  battle: Battle,
  side: Side,
  isWon: boolean,
  victory: Stack[],
  defeat: Stack[],
): void {
  const other = battle.sides.find((one) => one !== side);
  const course = other
    ? `「${side.summary.name}」以${starsOf(battle, side)}星对「${other.summary.name}」的${starsOf(battle, other)}星`
    : `「${side.summary.name}」本场轮空`;
  const end = isWon ? '赢下了这场盟战。' : '惜败于这场盟战，来日再战。';
  const words = `道友：\n\n    ${course}，${end}这是你的一份奖励，请收下。`;
  reward(context, side.members, isWon ? '盟战告捷' : '盟战奖励', words, isWon ? victory : defeat);
}

/** Sends the season's rewards once. */
function payOnce(context: WorldContext): void {
  if (stateOf(context).isPaid) return;
  const guilds = ranked(context);
  // Each present member gets the place of the guild: index 0 gives place 1 to all of them. Unlike
  // the letters after a battle, this goes by current membership.
  payBands(context, {
    rows: records(context.tables.GuildBattleRankConfig).map((row) => ({ ...row, rewards: row.reward })),
    places: guilds.flatMap(({ members }, i) => {
      const ids = members.map(({ playerid }) => playerid);
      return present(context, ids).map(({ id }) => [id, i + 1] as const);
    }),
    title: '盟战赛季奖励',
    text: (place) =>
      `道友：\n\n    盟战赛季落幕，「${guilds[place - 1].name}」名列第${place}。这份荣耀有你一份，请收下奖励。`,
  });
  context.world.guildBattle.isPaid = true;
}

/** Resets the scores. Sends the rewards of the last season if the server was off on its last day. */
function beginSeason(context: WorldContext, season: number): void {
  // Payment must come before the reset, because the ranking is read from the standings. In a new
  // world these are empty, and nobody is paid.
  payOnce(context);
  replaceBattles(context, []);
  // `battle` and `past` are kept: battles are numbered across seasons, and rivals and rests still
  // count for the next pairing.
  Object.assign(context.world.guildBattle, { season, standings: {}, isPaid: false });
}

/** Begins a phase. Of the battles that the server has missed, only the latest is fought. */
function enter(context: WorldContext, { phase, season, battle }: Today): void {
  const isOn = phase === Phase.Battle && stateOf(context).battle === battle;
  // An unfinished older battle is settled before the season can change, so its score still counts
  // for the old season.
  if (!stateOf(context).isOver && !isOn) settle(context);
  if (stateOf(context).season !== season) beginSeason(context, season);
  // After an outage this can happen on a later day than the battle's own. On day 27 with battle 7
  // stored, battle 8 begins here, is settled by the next line, and then the season is paid.
  if (phase !== Phase.Preparation && stateOf(context).battle !== battle) begin(context, battle);
  if (phase !== Phase.Battle && !stateOf(context).isOver) settle(context);
  // The ranking is final, so members who leave the guild on this day also get their reward.
  if (phase === Phase.SeasonEnd) payOnce(context);
}

export function followSeasons(context: WorldContext): void {
  seasons.follow(context, (moment) => {
    // Moments that have already ended are passed over; only the current one is entered.
    if (moment.end > context.now) enter(context, dayAt(moment));
  });
}

/** Runs the attacks of bots that are due. */
export function letBotsAttack(context: WorldContext): void {
  if (!stateOf(context).isOver) fight(context, context.now);
}

/**
 * The −1 matches no season or battle, so the first ones begin normally, and `isOver` keeps `enter`
 * from settling a battle that never began.
 */
export const newState = () => ({
  skipped: 0,
  season: -1,
  battle: -1,
  isOver: true,
  planned: [],
  standings: {},
  past: [],
});
