/*
 * Exercises the daily guild hunt through the requests of three players of one guild, and checks
 * the answers, the refusals and the pushed messages. Each test gets a fresh guild. Tests about
 * bots or a new day move the clock first and then let the server catch up, before they look at the
 * hunt or the mail.
 */
import { beforeEach, expect, test } from 'vitest';
import { guildsOf } from '../alliance/guilds';
import { startGuild, type TestGuild } from '../alliance/testGuild';
import type { TestPlayer } from '../testing/TestPlayer';
import { changeHunt, huntOf } from './hunts';

const [HOUR, DAY] = [3_600_000, 86_400_000];
let all: TestGuild;
let [ann, ben, cat]: TestPlayer[] = [];

beforeEach(async () => {
  all = await startGuild();
  [ann, ben, cat] = all.players;
});

const fight = (who: TestPlayer) => who.ask('startFight', { type: 6, enemyid: '', index: 0 });
/**
 * Merges pushes into one state. Fields of `guildBossChange` win over those of `guildBoss`, in
 * whatever order the two kinds arrived.
 */
const state = (who: TestPlayer) => Object.assign({}, ...who.pushed('guildBoss'), ...who.pushed('guildBossChange'));

test('each member fights twice a day, and all damage counts for the guild', () => {
  const first = fight(ann).fightResult.damage[1];
  expect(state(ann)).toMatchObject({ count: 1, damage: first, hasMoved: false });
  const second = fight(ben).fightResult.damage[1];
  // cat has only watched: damage and log reach her by `guildBossChange`, which carries no count,
  // so her 0 comes from an earlier `guildBoss`.
  expect(state(cat)).toMatchObject({
    damage: first + second,
    count: 0,
    log: [{ name: 'ann001' }, { name: 'ben001' }],
  });
  fight(ann);
  expect(() => fight(ann)).toThrow('今日狩猎次数已用完');
});

test('cheers strengthen the hunters, and their number per guild is limited', () => {
  const alone = fight(ann).fightResult.damage[1];
  for (const one of [ann, ben]) one.ask('guildHuntingAssist');
  expect(() => ann.ask('guildHuntingAssist')).toThrow('今日助威次数已用完');
  // Both cheers count for ann's second fight, though only one is hers. The comparison allows a
  // deviation of 0.005.
  expect(fight(ann).fightResult.damage[1] / alone).toBeCloseTo(1.02, 2);
  // The string spreads into six one-letter ids, which with ann and ben make eight cheers. cat has
  // not cheered herself, so only the guild's limit can refuse her.
  all.change((guild) => guild.hunt!.assists.push(...'abcdef'));
  expect(() => cat.ask('guildHuntingAssist')).toThrow('仙盟助威已满');
});

test("a member who has fought can claim the guild's reward, or receives it by letter", () => {
  fight(ann);
  fight(ben);
  // Sets the total directly, so that the rewards do not depend on how the fights went.
  all.change((guild) => Object.assign(guild.hunt!, { damage: 60_000 }));
  expect(() => cat.ask('guildHuntingReward')).toThrow('还不能领取');
  expect(ann.ask('guildHuntingReward').rewardInfo.items).toHaveLength(4);
  expect(() => ann.ask('guildHuntingReward')).toThrow('还不能领取');
  all.sleep(DAY);
  all.pass(1);
  const letters = (who: TestPlayer) => who.player.mail.letters.filter(({ title }) => title === '狩猎奖励');
  // ann has already claimed and cat never fought, which leaves a letter for ben alone.
  expect([letters(ann), letters(ben), letters(cat)].map(({ length }) => length)).toEqual([0, 1, 0]);
  expect(letters(ben)[0].rewardData).toHaveLength(4);
  expect(ann.pushed('guildBoss').at(-1)).toMatchObject({ damage: 0, count: 0, claimed: [] });
});

test('bots go on hunting after a player has left for the day', () => {
  all.server.accounts.get(ann.player.account)!.isGM = true;
  ann.ask('gmLine', { cmd: 'guild 山水' });
  // This fight keeps the guild followed after ann has left: `isFollowed` finds her id among the
  // day's fights even with nobody online.
  fight(ann);
  const before = all.guild.hunt!.damage;
  ann.leave();
  all.sleep(11 * HOUR);
  all.pass(1);
  expect(all.guild.hunt!.damage).toBeGreaterThan(before);
});

test('bots alone leave the last thresholds to the players, also in the strongest guild', () => {
  all.server.step(ann.player.id, (context) => {
    // Bots hunt in guilds for which a player has fought.
    for (const guild of guildsOf(context))
      changeHunt(context, guild, ({ fights }) => {
        fights[ann.player.id] = 2;
      });
  });
  all.sleep(13 * HOUR);
  all.pass(1);
  all.server.step(ann.player.id, (context) => {
    const damages = guildsOf(context).map((guild) => huntOf(context, guild).damage);
    // Guilds without damage are dropped, because a single 0 would become the minimum.
    expect(Math.min(...damages.filter((damage) => damage))).toBeGreaterThan(100_000);
    expect(Math.max(...damages)).toBeLessThan(5_000_000);
  });
});

test('a player who used up his fights in another guild can hunt again on the next day', () => {
  fight(ben);
  fight(ben);
  ben.ask('guildLeave');
  all.sleep(HOUR);
  const { id } = ben.ask('guildList').guilds.find(({ name }: { name: string }) => name === '听雨轩');
  ben.ask('guildApply', { id });
  const there = state(ben);
  // The count belongs to the player and not to the guild, so both fights stay used. His part still
  // names the old guild, hence `hasMoved`.
  expect(there).toMatchObject({ count: 2, hasMoved: true });
  // Joining runs the bots' due fights before the state is pushed.
  expect(there.damage, 'members of the new guild have already fought').toBeGreaterThan(0);
  expect(() => ben.ask('guildHuntingReward')).toThrow('还不能领取');
  expect(() => ben.ask('guildHuntingAssist')).toThrow('今日已为别的仙盟狩猎');
});
