/*
 * Runs the boss of one dungeon floor for a whole world, from his appearance to the rewards after
 * his fall. `watchBoss` creates him when the waiting time is over and later lets bots strike. A
 * player's strike is calculated by `strikeBoss`, which changes nothing; the damage takes effect
 * only through `hurt`. That function updates the shared state in `world.dungeonBoss`, tells the
 * visitors, and calls `fall` once no health is left.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { Attr, type FightRecord } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { fervour } from '../../src/modes/dungeon/floor';
import { type BossRanking, Daily, type DungeonBossState, type FloorState } from '../../src/modes/dungeon/messages';
import { peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import { wearingPlan } from '../equip/plans';
import { fightBetween } from '../fights';
import { hitterSide, monsterSide, type Side } from '../fights/contenders';
import { give } from '../items/counts';
import { entryOf } from '../ladders';
import { sendLetter } from '../mail';
import { blessed } from './blessing';
import { visitors } from './floors';
import { baseOf, counts } from './parts';

/** The boss of a floor and the damage dealt by each player. */
interface Boss {
  id: number;
  /**
   * Time in ms at which he appeared; fervour grows from here.
   */
  since: number;
  health: number;
  left: number;
  /**
   * Damage by player id. Each hit is capped at the health left, so the sum is always `health`
   * minus `left`.
   */
  damages: Record<string, number>;
}

declare module '../../src/core/config/rows' {
  interface TableColumns {
    /** Of skills for fervour: the factor by which attacks are stronger. */
    'sandbox/dungeon/boss': { SkillConfig: Rows<{ strength?: number }> };
  }
}
declare module '../core/records' {
  interface World {
    /** The current boss, and the time at which the last one was defeated. */
    dungeonBoss?: { boss?: Boss; fellAt: number };
  }
}

const FLOOR = 1;
/**
 * Health is sent to the client in parts of this number, so 10,000 is a full bar.
 */
const FULL = 10_000;
const MOST_LISTED = 10;
/** Number of fights needed to defeat him, and probability per second that a bot attacks. */
const [FIGHTS, STRIKES] = [40, 0.03];
/** A bot's attack deals between 1/70 and 1/30 of his health, so that he is defeated neither at once nor never. */
const BOTS_PART = [70, 30];
/**
 * Attributes and damage shares are in ten-thousandths: 10,000 is 100%.
 */
const RATE = 10_000;

/**
 * Without a stored state the last fall counts as time 0, so the first boss of a world is due at
 * once.
 */
const stateOf = ({ server, worldId }: WorldContext) => server.worlds.get(worldId)!.dungeonBoss ?? { fellAt: 0 };
export const bossOf = (context: WorldContext): Boss | undefined => stateOf(context).boss;
export const nextBossAt = (context: WorldContext): number =>
  stateOf(context).fellAt + 1000 * baseOf(context).killRefresh;

/** The player with all his damage to the boss raised by a factor, also that of his pets and other helpers. */
function hitter(context: Context, stronger: number, boss: Side): Side {
  const { contender, entity } = blessed(
    context,
    wearingPlan(context, System.Dungeon, () => hitterSide(context)),
  );
  const more = contender.attrs[Attr.MoreDamage] ?? 0;
  // The bonus has to multiply the whole damage rate, not just add to the base. With 2,000 more
  // damage, 1,000 less damage and `stronger` 1, the rate is 11,000; the attribute becomes 13,000
  // and the new rate 22,000, exactly double.
  const whole = RATE + more - (boss.contender.attrs[Attr.LessDamage] ?? 0);
  const attrs = { ...contender.attrs, [Attr.MoreDamage]: more + stronger * whole };
  return { contender: { ...contender, attrs }, entity };
}

/**
 * Sums only the entries at positive positions; the others are left out. A record without damage
 * gives 0.
 */
export const damageIn = ({ damage = {} }: FightRecord): number =>
  Object.entries(damage).reduce((sum, [pos, value]) => sum + (Number(pos) > 0 ? value : 0), 0);

function fight(context: Context, id: number, stronger = 0): FightRecord | undefined {
  const side = monsterSide(context, id);
  return side && fightBetween(context, FightType.DungeonBoss, hitter(context, stronger, side), side);
}

// ---- coming and going

/** Draws the next boss. On the last day of the week he is kept secret. */
function nextLeader(context: WorldContext): number {
  const all = context.tables.DungeonFloorConfig![FLOOR]?.bossRefresh ?? {};
  // Weekday in UTC+8, with Sunday as 7 instead of 0. Saturday 20:00 UTC is already Sunday 04:00
  // there, so it gives 7.
  const day = new Date(context.now + 8 * 3_600_000).getUTCDay() || 7;
  const [today] = all[day] ?? [];
  const any = Object.values(all).flat();
  // A day without an entry draws from the bosses of all days. If there are none at all, the result
  // is 0 and no boss appears.
  return today ?? any[Math.floor(context.random() * any.length)] ?? 0;
}

/** HP of a new boss, based on the strength of the online players and some bots. */
function healthOf(context: WorldContext, id: number): number {
  const people = peopleOf(context.server, context.world);
  // Six random draws, in which the same one can occur twice. They give a measure of strength even
  // when nobody is on the floor.
  const some = Array.from({ length: 6 }, () => people[Math.floor(context.random() * people.length)].record);
  const damages = [...visitors(context, FLOOR), ...some].map((one) => {
    const record = fight(context.of(one), id);
    return record ? damageIn(record) : 0;
  });
  // Half of the best trial damage counts as a typical hit. A best of 1,000 gives 500 × 40 = 20,000
  // HP. The minimum of 1 avoids a division by zero in the shares.
  return Math.max(1, Math.round((Math.max(...damages) / 2) * FIGHTS));
}

function ranking({ damages }: Boss): [id: string, damage: number][] {
  return Object.entries(damages).sort(([, a], [, b]) => b - a);
}

export function rankOf(boss: Boss | undefined, id: string): { bossDamage: number; bossRank: number } {
  // Someone who has not hit him is not found, and -1 becomes rank 0.
  const at = boss ? ranking(boss).findIndex(([who]) => who === id) : -1;
  return { bossDamage: boss?.damages[id] ?? 0, bossRank: at + 1 };
}

const person = ({ server, world }: WorldContext, id: string): Player | undefined =>
  server.players.get(id) ?? peopleOf(server, world).find((one) => one.id === id)?.record;
const nameOf = (context: WorldContext, id: string): string => person(context, id)?.name || '无名修士';

function shown(context: WorldContext, boss: Boss): DungeonBossState {
  const { x, y } = context.tables.DungeonFloorConfig![FLOOR]!.bossPosition;
  const rankList = ranking(boss)
    .slice(0, MOST_LISTED)
    .map(([id, damage]) => ({ name: nameOf(context, id), damage }));
  // Rounding up keeps the bar above zero while he lives: 1 HP of 20,000 is shown as 1, not 0.
  return { id: boss.id, x, y, hp: Math.ceil((boss.left / boss.health) * FULL), rankList, since: boss.since };
}

/** Data of the boss for a player who enters the floor. */
export function bossFor(context: Context, floor: number): Pick<FloorState, 'bossInfo' | 'bossDamage' | 'bossRank'> {
  const boss = floor === FLOOR ? bossOf(context) : undefined;
  return { ...rankOf(boss, context.player.id), ...(boss && { bossInfo: shown(context, boss) }) };
}

export const bossesFor = (context: WorldContext) => ({
  bosses: { [FLOOR]: bossOf(context)?.id ?? 0 },
  nextTime: Math.floor(nextBossAt(context) / 1000),
});

export function fullRanking(context: Context): BossRanking {
  const boss = bossOf(context);
  const ranklist = (boss ? ranking(boss) : []).slice(0, 50).flatMap(([dbid, damage]) => {
    const entry = entryOf(context, dbid);
    return entry ? [{ ...entry, damage }] : [];
  });
  return { ...rankOf(boss, context.player.id), ranklist };
}

/** Rewards all participants, with extra rewards for the last attack and the top ranks. */
function fall(context: WorldContext, boss: Boss, killer: string): void {
  const { world } = context;
  // The boss is removed before the rewards are paid, so the message at the end already announces
  // an empty floor and the next time. The loop works on the passed object.
  world.dungeonBoss = { fellAt: context.now };
  const ranks = ranking(boss);
  const trophies = Object.entries(context.tables.DungeonBossRewardConfig![FLOOR] ?? {}).map(([, row]) => row!);
  const killerRank = ranks.findIndex(([id]) => id === killer) + 1;
  for (const [place, [id, damage]] of ranks.entries()) {
    const player = context.server.players.get(id);
    // Bots get nothing, but they keep their places, so a player behind two bots is third.
    if (!player?.account) continue;
    const hunter = context.of(player);
    const share = (damage / boss.health) * RATE;
    // Takes the last row whose threshold is reached, so the rows must rise in damage. With 500 of
    // 20,000 HP the share is 250; below the first threshold there is no box.
    const rewardId = trophies.findLast((row) => share >= row.damage)?.rewards ?? 0;
    const { bossBoxes } = hunter.player.dungeon;
    if (rewardId) bossBoxes[rewardId] = (bossBoxes[rewardId] ?? 0) + 1;
    const trophy = context.tables.DungeonBossTrophyConfig![rewardId];
    // Players who are online learn of their box from the message below. The others get a letter,
    // marked as taken because the box was already added above.
    if (trophy && !context.playing.includes(player))
      sendLetter(hunter, {
        title: '妖王战利品',
        text: `你讨伐过的妖王已经倒下，你的伤害排在第${place + 1}位。战利品匣已收好，到地宫即可开启。`,
        goods: [{ id: trophy.item, count: 1 }],
        isTaken: true,
      });
    // `counts` is called only for the killer, so the other participants do not touch their daily
    // number of kills.
    const pays = id === killer && counts(hunter, Daily.BossKills);
    hunter.push('dungeonBossSettle', {
      bossId: boss.id,
      killerName: nameOf(context, killer),
      killerRank,
      killerDamage: boss.damages[killer],
      rank: place + 1,
      rewardId,
      killReward: pays ? 1 : 0,
      ...(pays && {
        rewardInfo: give(hunter, context.tables.DungeonFloorConfig![FLOOR]?.bossKillRewards ?? []),
      }),
    });
  }
  const here = visitors(context, FLOOR);
  context.tell(here, 'dungeonBossDead', { floor: FLOOR });
  context.tell(context.playing, 'dungeonBosses', bossesFor(context));
}

export function hurt(context: WorldContext, id: string, damage: number): void {
  const boss = context.world.dungeonBoss?.boss;
  if (!boss) return;
  // A hit of 500 against 300 HP counts as 300. The damage is booked before `left` is lowered,
  // because both lines need the old value.
  boss.damages[id] = (boss.damages[id] ?? 0) + Math.min(damage, boss.left);
  boss.left -= Math.min(damage, boss.left);
  const { hp, rankList } = shown(context, boss);
  for (const player of visitors(context, FLOOR))
    context.tell([player], 'dungeonBossHp', { hp, rankList, ...rankOf(boss, player.id) });
  // Comes after the HP message, so the visitors see the empty bar before they hear of his death.
  if (boss.left <= 0) fall(context, boss, id);
}

/** A player attacks the boss. He cannot die permanently; only the damage counts. His health bar begins where all attacks have left it. */
export function strikeBoss(context: Context): { record: FightRecord; damage: number } | undefined {
  const boss = bossOf(context);
  const skill = boss ? fervour(baseOf(context), (context.now - boss.since) / 1000) : 0;
  // Without a matching skill row the strike has its normal strength.
  const stronger = context.row('SkillConfig', skill)?.strength ?? 0;
  const record = boss && fight(context, boss.id, stronger);
  if (!record) return undefined;
  const [player, monster] = record.entitys;
  // The health is replaced after the fight, so it changes only what the client shows and not the
  // calculated damage.
  const injured = { ...monster, maxHp: boss.health, vars: { ...monster.vars, [Attr.Hp]: boss.left } };
  return { record: { ...record, entitys: [player, injured] }, damage: damageIn(record) };
}

/** Lets the boss appear on time and bots attack him. */
export function watchBoss(context: WorldContext): void {
  const boss = bossOf(context);
  if (!boss) {
    if (context.now < nextBossAt(context)) return;
    const id = nextLeader(context);
    if (!id) return;
    const health = healthOf(context, id);
    const next: Boss = { id, since: context.now, health, left: health, damages: {} };
    // Spreading the old state keeps `fellAt`, which the next time is calculated from.
    context.world.dungeonBoss = { ...stateOf(context), boss: next };
    const bossInfo = shown(context, next);
    context.tell(visitors(context, FLOOR), 'dungeonBoss', { floor: FLOOR, bossInfo, bossDamage: 0, bossRank: 0 });
    context.tell(context.playing, 'dungeonBosses', bossesFor(context));
  } else if (context.random() < STRIKES) {
    const people = peopleOf(context.server, context.world);
    const one = people[Math.floor(context.random() * people.length)];
    const record = fight(context.of(one.record), boss.id);
    const [least, most] = BOTS_PART.map((part) => boss.health / part);
    // With 21,000 HP a bot deals at least 300 and at most 700, whatever his fight gave. The hit is
    // booked under his id, so bots appear in the ranking and can land the last blow.
    if (record) hurt(context, one.id, Math.round(Math.min(most, Math.max(least, damageIn(record)))));
  }
}
