/*
 * Connects guild battles to the server: it creates the world's state once, follows the seasons,
 * and on each tick runs the bot attacks that are due before it sends news. A player's attack
 * passes the checks in `meetingOf`, is fought by `attack`, and is rewarded by the defender's place
 * in the line-up. Windows are built from two sources: the stored battles, which keep the guilds as
 * they were at the start, and the season's standings. The remaining requests only read this state.
 */
import type {
  BattleGuild,
  BattlePlayer,
  BattleState,
  PastBattle,
  SeasonRanking,
} from '../../src/guild/guildBattle/messages';
import { attackRewards, MOST_STARS, Phase } from '../../src/guild/guildBattle/rules';
import type { Fighter } from '../../src/ui/people/SettlementPlayerIcon';
import { type Guild, guildOf, summaryOf } from '../alliance/guilds';
import { anybody } from '../bots/people';
import type { Connection } from '../core/Connection';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { give } from '../items/counts';
import { looksOf } from '../player';
import { attack, GUILD_BATTLE } from './attacks';
import { guardRow } from './guards';
import { followSeasons, letBotsAttack, newState, ranked } from './season';
import {
  attacksOf,
  type Battle,
  battleOf,
  midnight,
  placeOf,
  type Side,
  standingOf,
  starsOf,
  stateOf,
  takenFrom,
  todayOf,
} from './state';

/**
 * Key in a player's `fashion` whose value is sent as the avatar, or 0 if it is not set.
 */
const HEAD = 102;
/** Number of line-up members shown as full figures. */
const SEEN = 3;
/** Number of guilds on the podium. */
const BEST = 3;

/**
 * Returns a list of one entry or none, so that `flatMap` in `guildIn` drops ids that belong to
 * neither a person nor a robot. The rank comes from the position in the full line-up, so a dropped
 * id leaves a gap and the others keep their places.
 */
function playerOf(context: WorldContext, battle: Battle, dbid: string, i: number): BattlePlayer[] {
  const { server } = context;
  const place = { dbid, rank: i + 1, star: takenFrom(battle, dbid) };
  const person = anybody(server, dbid);
  const guard = guardRow(context, dbid);
  if (person) {
    const { name, level, power, fashion } = person;
    // Only indexes 0 to 2 carry a figure. For the others `show` stays undefined, and the spread
    // below leaves the field out.
    const show = i < SEEN ? (looksOf(server, person) as Fighter) : undefined;
    return [{ ...place, name: name || '无名修士', level, power, avatar: fashion[HEAD] ?? 0, ...(show && { show }) }];
  }
  // Robots have no record of their own; level and power come from their guard row, and the name
  // stays empty.
  return guard ? [{ ...place, name: '', level: guard.robotLv, power: guard.combatPower, avatar: 0 }] : [];
}

/**
 * The stars are those of this battle alone, but the score is the current standing. After the
 * battle is settled, it already includes the change.
 */
const guildIn = (context: WorldContext, battle: Battle, side: Side): BattleGuild => ({
  summary: side.summary,
  score: standingOf(context, side.summary.id).score,
  star: starsOf(battle, side),
  playerList: side.line.flatMap((id, i) => playerOf(context, battle, id, i)),
});

/**
 * Here the stars are the season's total, unlike in `guildIn`, and no players are listed.
 */
function entryOf(context: WorldContext, guild: Guild): BattleGuild {
  const { id, name, icon, serverName } = summaryOf(context, guild);
  const { score, stars } = standingOf(context, id);
  return { summary: { id, name, icon, serverName }, score, star: stars, playerList: [] };
}

/** Battle data for a player's window. */
function battleFor(context: WorldContext, { id }: Player): BattleState | undefined {
  const today = todayOf(context);
  if (!today) return undefined;
  // The stored battles stay until the next ones replace them, so during preparation the previous
  // battle would still be found. Guild 0 stands for none and keeps it out of the window.
  const isShown = today.phase === Phase.Battle || today.phase === Phase.Settlement;
  const guild = isShown ? (guildOf(context, id)?.id ?? 0) : 0;
  const battle = battleOf(context, guild);
  // This goes by the member lists from the start of the battle, while `guild` is today's
  // membership. The two differ for a player who has changed guilds since.
  const place = placeOf(context, id);
  const own = battle?.sides.find(({ summary }) => summary.id === guild);
  const other = battle?.sides.find((side) => side !== own);
  return {
    status: today.phase,
    endTime: midnight(context),
    seasonEndTime: midnight(context, today.seasonDays),
    atkCount: place ? attacksOf(place.battle, id) : 0,
    battleGuildId: place?.own.summary.id ?? 0,
    loglist: battle && own ? battle.logs : [],
    ...(battle && own && { myGuild: guildIn(context, battle, own) }),
    ...(battle && other && { enemyGuild: guildIn(context, battle, other) }),
    curBattleRank: ranked(context)
      .slice(0, BEST)
      .map((one) => entryOf(context, one)),
  };
}

/** Phase last sent to each connection. */
const told = new WeakMap<Connection, string>();

/** Sends the state to players who logged in or changed their guild, and to all at a new phase. Attacks are sent individually. */
function tellNews(context: WorldContext): void {
  const { server, playing, tell } = context;
  const today = todayOf(context);
  const { battle, isOver } = stateOf(context);
  for (const player of playing) {
    const connection = server.game.connectionOf(player);
    // Everything that calls for a new state goes into this key. Attacks are not part of it, so a
    // new log entry alone sends nothing here.
    const news = [today?.phase, today?.battle, battle, isOver, guildOf(context, player.id)?.id].join();
    // The costly state is built only if the key has changed. Before the first season `battleFor`
    // returns undefined, no key is stored, and the next tick tries again.
    const state = connection && told.get(connection) !== news && battleFor(context, player);
    if (!state) continue;
    told.set(connection, news);
    // Forgetting the key makes the next tick send the state again.
    server.stores.ifUndone(connection, () => told.delete(connection));
    tell([player], 'guildBattle', state);
  }
}

/** The player's current battle. Refuses the request if he cannot attack now. */
function meetingOf(context: Context) {
  const { player } = context;
  const place = placeOf(context, player.id);
  const { phase } = todayOf(context) ?? {};
  // A guild without an opponent has a place but no `other`, so its members are refused too.
  if (phase !== Phase.Battle || stateOf(context).isOver || !place?.other) throw new Refusal('现在没有盟战');
  // The member list is from the start of the battle, so someone who has left the guild is still on
  // it and must be stopped here.
  if (guildOf(context, player.id)?.id !== place.own.summary.id) throw new Refusal('你不在出战名单中');
  // Without the config table the limit is 0, and every attack is refused.
  const { attackCount = 0 } = context.tables.GuildBattleConfig ?? {};
  if (attacksOf(place.battle, player.id) >= attackCount) throw new Refusal('进攻次数已用完');
  return { ...place, other: place.other };
}

/** The battle of the guilds, with its seasons. */
export const guildBattle: Feature = {
  prepareWorld(world) {
    // A world that already has its state keeps it.
    world.guildBattle ??= newState();
  },
  seasons: followSeasons,
  tickWorld(context) {
    // Bots go first, so a state sent in the same tick already contains their attacks.
    letBotsAttack(context);
    tellNews(context);
  },
  fights: {
    [GUILD_BATTLE](context, { enemyid, index }) {
      const meeting = meetingOf(context);
      const level = whole(index, 1, MOST_STARS);
      const target = text(enemyid, 24);
      // Places count from 1, so an id that is not in the line-up gives 0, which skips the attack
      // and ends in the refusal below.
      const place = meeting.other.line.indexOf(target) + 1;
      const result = place && attack(context, meeting, target, level);
      if (!result) throw new Refusal('对方已不在阵中');
      // The reward row belongs to the defender's place, the first being the strongest member. A
      // lost attack earns nothing.
      const rewards = result.fightResult.win
        ? attackRewards(context.tables.GuildBattleRewardConfig?.[place], level)
        : [];
      give(context, rewards);
      return { ...result, rewards };
    },
  },
  requests: {
    appearance({ server }, { dbid }) {
      const player = anybody(server, text(dbid, 24));
      return player ? { show: looksOf(server, player) as Fighter } : {};
    },
    guildBattleRecord(context) {
      const id = guildOf(context, context.player.id)?.id;
      // `past` holds the battles of all guilds. A player without a guild matches none and gets an
      // empty list; a battle without an opponent has no `other`.
      const records = stateOf(context).past.flatMap((sides): PastBattle[] => {
        const own = sides.find((side) => side.id === id);
        return own ? [{ self: own.guild, other: sides.find((side) => side !== own)?.guild }] : [];
      });
      return { records };
    },
    guildBattleRank(context): SeasonRanking {
      const own = guildOf(context, context.player.id);
      const guilds = ranked(context);
      // Only guilds with a settled battle this season are ranked. One without gets rank 0 (−1 + 1)
      // and the starting score; a player without a guild gets 0 for both.
      return {
        dataList: guilds.map(({ id, icon, name }, i) => ({
          rank: i + 1,
          icon,
          name,
          score: standingOf(context, id).score,
          guildId: id,
        })),
        myRank: guilds.findIndex(({ id }) => id === own?.id) + 1,
        myScore: own ? standingOf(context, own.id).score : 0,
      };
    },
  },
  gm: {
    /** GM command: advances the days until a phase starts: "guildBattle 2". 1: preparation, 2: battle, 3: results, 4: end of the season. */
    guildBattle(context, phase = '2') {
      const wanted = whole(Number(phase), Phase.Preparation, Phase.SeasonEnd);
      // At least one day is skipped, even if the wanted phase is already on. "guildBattle 2" on a
      // battle day leads to the next battle, three days later, or four after the last battle of a
      // season.
      do {
        context.world.guildBattle.skipped++;
        // Following after each single day lets the battles on the way begin and be settled,
        // instead of being passed over.
        followSeasons(context);
      } while (todayOf(context)?.phase !== wanted);
      tellNews(context);
    },
  },
};
