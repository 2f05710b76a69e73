import type { AttackLog, BattleGuild, PastGuild } from '../../src/guild/guildBattle/messages';
import { calendar, FIRST_SCORE, type Today } from '../../src/guild/guildBattle/rules';
import type { WorldContext } from '../core/Context';
import { DAY, startOfDay } from '../core/days';

/** A guild in a battle, as it was when that began. */
export interface Side {
  summary: BattleGuild['summary'];
  /** Everybody who attacks for it, the strongest first. */
  members: string[];
  /** Those who defend it: its strongest, and robots where it has not enough. */
  line: string[];
}

export interface Battle {
  /** One alone has nobody to fight against. */
  sides: Side[];
  logs: AttackLog[];
}

/** An attack of somebody whom nobody plays. */
export interface PlannedAttack {
  at: number;
  id: string;
}

export interface Standing {
  score: number;
  /** Of the whole season. They decide between equal scores. */
  stars: number;
}

declare module '../core/records' {
  interface World {
    guildBattle: {
      /** So many days those who run the game have left out. */
      skipped: number;
      season: number;
      /** The one that was fought last, or is now; -1 before the first. */
      battle: number;
      isOver: boolean;
      battles: Battle[];
      /** The next one first. */
      planned: PlannedAttack[];
      /** Guild → what it has reached in the season. */
      standings: Record<number, Standing>;
      /** Battles that are over, the oldest first. */
      past: { id: number; guild: PastGuild }[][];
    };
  }
}

/** To look at. Who changes it takes it from `context.world`. */
export const stateOf = ({ server, worldId }: WorldContext) => server.worlds.get(worldId)!.guildBattle;

/** Days since the first season has begun. */
const dayOfSeasons = (context: WorldContext): number => {
  const { server, worldId } = context;
  const { serverRunDay } = server.today(server.worlds.get(worldId)!);
  return serverRunDay - (context.tables.GuildBattleConfig?.serverDay ?? 1) + stateOf(context).skipped;
};

/** Nothing before the first season. */
export function todayOf(context: WorldContext): Today | undefined {
  const day = dayOfSeasons(context);
  return day < 0 ? undefined : calendar(day);
}

/** The midnight that comes after so many days, in ms. */
export const midnight = ({ now }: WorldContext, days = 1): number => startOfDay(now) + days * DAY;

/** A battle that may be changed. */
export const changed = (context: WorldContext, battle: Battle): Battle =>
  context.world.guildBattle.battles.find((one) => one === battle)!;

export const standingOf = (context: WorldContext, id: number): Standing =>
  stateOf(context).standings[id] ?? { score: FIRST_SCORE, stars: 0 };

export const starsOf = ({ logs }: Battle, { summary }: Side): number =>
  logs.reduce((sum, { atkPlayerInfo, addStar }) => (atkPlayerInfo.guildId === summary.id ? sum + addStar : sum), 0);

/** Stars that somebody has lost. */
export const takenFrom = ({ logs }: Battle, id: string): number =>
  logs.reduce((sum, { defPlayerInfo, addStar }) => (defPlayerInfo.dbid === id ? sum + addStar : sum), 0);

export const attacksOf = ({ logs }: Battle, id: string): number =>
  logs.filter(({ atkPlayerInfo }) => atkPlayerInfo.dbid === id).length;

/** The battle in which a guild is. */
export const battleOf = (context: WorldContext, guild: number): Battle | undefined =>
  stateOf(context).battles.find(({ sides }) => sides.some(({ summary }) => summary.id === guild));

/** The battle for which somebody is on the list, and his side of it. */
export function placeOf(context: WorldContext, id: string): { battle: Battle; own: Side; other?: Side } | undefined {
  for (const battle of stateOf(context).battles) {
    const own = battle.sides.find(({ members }) => members.includes(id));
    if (own) return { battle, own, other: battle.sides.find((side) => side !== own) };
  }
  return undefined;
}
