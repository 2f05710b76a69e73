import { FightType } from '../../src/battle/fight/fightTypes';
import { gearsAt } from '../../src/battle/fight/kinds/gears';
import type { FightRecord } from '../../src/battle/record/types';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import type { SwordRanking } from '../../src/modes/swordParadise/messages';
import { peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { payBands } from '../core/seasons';
import { damageIn } from '../dungeon/boss';
import { wearingPlan } from '../equip/plans';
import { fightBetween } from '../fights';
import { hitterSide, monsterSide } from '../fights/contenders';
import { give, type Stack } from '../items/counts';
import { entryOf } from '../ladders';

declare module '../core/records' {
  interface Player {
    /** The player's number of fights on a day, and his best result. */
    sword: { day: number; count: number; best: number };
  }
  interface World {
    /** The best results of a day, stored until the rewards are sent. */
    swordBest?: Best;
    /** Results of bots on the same day. Stored, so that a server restart does not change the ranking. */
    swordRivals?: Best;
  }
}

interface Best {
  day: number;
  damages: Record<string, number>;
}

/** One in this number of bots does not take part, a different group each day. */
const ABSENT = 4;
/** Number of bots that fight in a second, until all have done it. */
const BOTS_A_SECOND = 5;
const SHOWN = 100;

function fight(context: Context): FightRecord {
  const boss = monsterSide(context, context.tables.SwordParadiseBaseConfig!.bossId);
  if (!boss) throw new Refusal('暂未开放');
  return wearingPlan(context, System.SwordParadise, () =>
    fightBetween(context, FightType.SwordParadise, hitterSide(context), boss),
  );
}

/** Results of the bots that have fought so far. */
function rivalsOf({ server, worldId }: WorldContext, day: number): Best {
  const known = server.worlds.get(worldId)!.swordRivals;
  return known?.day === day ? known : { day, damages: {} };
}

/** Lets some more bots fight. All at once would delay the answers to players. */
function letBotsFight(context: WorldContext): void {
  const { SwordParadiseBaseConfig: base, MonsterConfig: monsters } = context.tables;
  if (!monsters?.[base?.bossId ?? 0]) return;
  if (!context.playing.some(({ unlock }) => unlock.unlocked.includes(System.SwordParadise))) return;
  const { day, damages } = rivalsOf(context, dayOf(context.now));
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  const next = people.filter(({ id }, i) => (i + day) % ABSENT && !(id in damages)).slice(0, BOTS_A_SECOND);
  if (!next.length) return;
  const fresh = next.map(({ id, record }) => [id, damageIn(fight(context.of(record)))]);
  context.world.swordRivals = { day, damages: { ...damages, ...Object.fromEntries(fresh) } };
}

function ranked(context: WorldContext, { day, damages }: Best): [id: string, damage: number][] {
  return Object.entries({ ...rivalsOf(context, day).damages, ...damages }).sort(([, a], [, b]) => b - a);
}

function rankingFor(context: Context): SwordRanking {
  const { player, world, now } = context;
  const day = dayOf(now);
  const damages = world.swordBest?.day === day ? world.swordBest.damages : {};
  const all = ranked(context, { day, damages });
  const ranklist = all.slice(0, SHOWN).flatMap(([dbid, damage]) => {
    const entry = entryOf(context, dbid);
    return entry ? [{ ...entry, damage }] : [];
  });
  return {
    rank: damages[player.id] ? all.findIndex(([id]) => id === player.id) + 1 : 0,
    damage: damages[player.id] ?? 0,
    toplist: ranklist.slice(0, 3) as SwordRanking['toplist'],
    ranklist,
  };
}

/** Sends yesterday's rank rewards by mail. */
function payPlaces(context: WorldContext): void {
  const { swordBest } = context.server.worlds.get(context.worldId)!;
  if (!swordBest || swordBest.day === dayOf(context.now)) return;
  const all = ranked(context, swordBest).map(([id]) => id);
  payBands(context, {
    rows: context.tables.SwordParadiseRankRewardConfig,
    places: Object.keys(swordBest.damages).map((id) => [id, all.indexOf(id) + 1]),
    title: '剑冢排行',
    text: (place) => `昨日你在剑冢秘境排名第${place}，特此奖励。`,
  });
  context.world.swordBest = undefined;
}

/** Three daily fights against an invincible boss. */
export const swordParadise: Feature = {
  prepare(player) {
    player.sword ??= { day: 0, count: 0, best: 0 };
  },
  record: ({ player, now }) => ({ raidInfo: { swordCount: player.sword.day === dayOf(now) ? player.sword.count : 0 } }),
  newDay: () => ({ swordCount: 0 }),
  seasons: payPlaces,
  tickWorld: letBotsFight,
  fights: {
    [FightType.SwordParadise](context) {
      const { player, now } = context;
      const day = dayOf(now);
      const { SwordParadiseBaseConfig: base, SwordParadiseConfig: gears } = context.tables;
      if (player.sword.day !== day) player.sword = { day, count: 0, best: 0 };
      const isOpen = player.unlock.unlocked.includes(System.SwordParadise);
      if (!isOpen || player.sword.count >= base!.dailyChallengeNum) throw new Refusal('今日挑战次数已用完');
      const fightResult = fight(context);
      const damage = damageIn(fightResult);
      player.sword.count++;
      player.sword.best = Math.max(player.sword.best, damage);
      const { world } = context;
      world.swordBest ??= { day, damages: {} };
      world.swordBest.damages[player.id] = player.sword.best;
      const passed = gearsAt(records(gears), damage, 0).passed;
      const rewardInfo = give(
        context,
        passed.flatMap(({ rewards = [] }): Stack[] => rewards),
      );
      return { fightResult, rewardInfo };
    },
  },
  requests: { swordRank: rankingFor },
};
