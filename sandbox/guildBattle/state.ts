import type { AttackLog, BattleGuild, PastGuild } from '../../src/guild/guildBattle/messages';
import { FIRST_SCORE, Phase } from '../../src/guild/guildBattle/rules';
import type { WorldContext } from '../core/Context';
import { DAY, startOfDay } from '../core/days';
import type { Server } from '../core/Server';
import { type SeasonMoment, seasonsOf } from '../core/seasons';

/** A guild in a battle, with its data from the start of the battle. */
export interface Side {
  summary: BattleGuild['summary'];
  /** Attackers, strongest first. */
  members: string[];
  /** Defenders: the strongest members, filled up with robots. */
  line: string[];
}

export interface Battle {
  /** Two guilds, or one without an opponent. */
  sides: Side[];
  logs: AttackLog[];
}

/** A scheduled attack by a bot. */
export interface PlannedAttack {
  at: number;
  id: string;
}

export interface Standing {
  score: number;
  /** Total stars in the season, which decide if the scores are equal. */
  stars: number;
}

declare module '../core/records' {
  interface World {
    guildBattle: {
      /** Number of days skipped by GM commands. */
      skipped: number;
      season: number;
      /** Index of the current or last battle; −1 before the first. */
      battle: number;
      isOver: boolean;
      /** The next one first. */
      planned: PlannedAttack[];
      /** Guild → what it has reached in the season. */
      standings: Record<number, Standing>;
      /** Whether the season's rewards were sent. */
      isPaid?: boolean;
      /** Past battles, oldest first. */
      past: { id: number; guild: PastGuild }[][];
    };
  }
}

/** Guild battle data, read-only. Use `context.world` to change it. */
export const stateOf = ({ server, worldId }: WorldContext) => server.worlds.get(worldId)!.guildBattle;

const BATTLES = 9;
/** The days of a season: three for each battle, and one more. */
const DAYS = [
  ...Array.from({ length: BATTLES }, () => [Phase.Preparation, Phase.Battle, Phase.Settlement]).flat(),
  Phase.SeasonEnd,
];

export const seasons = seasonsOf(
  'guildBattle',
  DAYS.map(() => DAY),
  (context) => ((context.tables.GuildBattleConfig?.serverDay ?? 1) - 1 - stateOf(context).skipped) * DAY,
);

export interface Today {
  phase: Phase;
  /** Both counted from 0. Battles are numbered across all seasons. */
  season: number;
  battle: number;
  /** Number of midnights until the season ends. A phase ends at the next midnight. */
  seasonDays: number;
}

export const dayAt = ({ season, phase: day }: SeasonMoment): Today => ({
  phase: DAYS[day],
  season,
  battle: season * BATTLES + Math.min(Math.floor(day / 3), BATTLES - 1),
  seasonDays: DAYS.length - day,
});

/** Today's phase; undefined before the first season. */
export function todayOf(context: WorldContext): Today | undefined {
  const moment = seasons.now(context);
  return moment.season < 0 ? undefined : dayAt(moment);
}

/** Midnight after `days` days, in ms. */
export const midnight = ({ now }: WorldContext, days = 1): number => startOfDay(now) + days * DAY;

type Place = Pick<WorldContext, 'server' | 'worldId'>;

/** Each battle is a record of its own, so that an attack does not write those of all other guilds. */
const storeOf = ({ stores }: Server) => stores.of<Battle>('guildBattles');
const idsOf = ({ server, worldId }: Place): string[] =>
  storeOf(server)
    .ids()
    .filter((id) => id.startsWith(`${worldId}-`));

/** The current or last battles, read-only. */
export const battlesIn = (place: Place): Battle[] => idsOf(place).map((id) => storeOf(place.server).get(id)!);

export function replaceBattles(place: Place, battles: readonly Battle[]): void {
  const store = storeOf(place.server);
  for (const id of idsOf(place)) store.remove(id);
  for (const [i, battle] of battles.entries()) store.add(`${place.worldId}-${i}`, battle);
}

/** Returns a battle for changes. */
export function changed(context: WorldContext, battle: Battle): Battle {
  const store = storeOf(context.server);
  store.lend(idsOf(context).find((id) => store.get(id) === battle)!);
  return battle;
}

export const standingOf = (context: WorldContext, id: number): Standing =>
  stateOf(context).standings[id] ?? { score: FIRST_SCORE, stars: 0 };

export const starsOf = ({ logs }: Battle, { summary }: Side): number =>
  logs.reduce((sum, { atkPlayerInfo, addStar }) => (atkPlayerInfo.guildId === summary.id ? sum + addStar : sum), 0);

/** Stars that attackers took from a defender. */
export const takenFrom = ({ logs }: Battle, id: string): number =>
  logs.reduce((sum, { defPlayerInfo, addStar }) => (defPlayerInfo.dbid === id ? sum + addStar : sum), 0);

export const attacksOf = ({ logs }: Battle, id: string): number =>
  logs.filter(({ atkPlayerInfo }) => atkPlayerInfo.dbid === id).length;

/** The current battle of a guild. */
export const battleOf = (context: WorldContext, guild: number): Battle | undefined =>
  battlesIn(context).find(({ sides }) => sides.some(({ summary }) => summary.id === guild));

/** The current battle of a player, and his side of it. */
export function placeOf(context: WorldContext, id: string): { battle: Battle; own: Side; other?: Side } | undefined {
  for (const battle of battlesIn(context)) {
    const own = battle.sides.find(({ members }) => members.includes(id));
    if (own) return { battle, own, other: battle.sides.find((side) => side !== own) };
  }
  return undefined;
}
