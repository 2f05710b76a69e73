/*
 * Checks the fight calculation by reading the events it returns. The first entry of `events` comes
 * before the fighting, so the index of a later entry is its round number. With `calm` as the
 * source of chance, a blow of attack 100 takes exactly 100, and the expected losses can be worked
 * out by hand; tests about probabilities use `chanceFrom` and averages over many fights. `all`
 * flattens the nested events, and the other helpers filter its result.
 */
import { expect, test } from 'vitest';
import { chanceFrom } from '../../../sandbox/chance';
import { type Contender, type FightSkill, fightOut } from './rounds';
import { Attr, BuffStateKind, type EventRecord, EventType, HitKind } from './types';

/** Nothing unlikely happens: no evasion, critical hit, combo or counter. All attacks have their average strength. */
const calm = () => 0.5;
/**
 * Far more than 20 rounds of ordinary blows can take, so these fights run to their full length.
 */
const HEALTH = 100_000;
const [PLAIN, OTHER] = [1, 9];

/**
 * Speed defaults to the position, so the fighter at 1 begins against the one at -1 unless a test
 * overrides it. Skill ids count up from `PLAIN` in the order of use.
 */
const fighter = (pos: number, skills: Omit<FightSkill, 'id'>[], attrs = {}): Contender => ({
  pos,
  attrs: { [Attr.Hp]: HEALTH, [Attr.Attack]: 100, [Attr.Speed]: pos, ...attrs },
  skills: skills.map((skill, i) => ({ id: PLAIN + i, ...skill })),
});
const enemy = (attrs = {}): Contender => ({ ...fighter(-1, [{}], attrs), skills: [{ id: OTHER }] });
const all = (events: readonly EventRecord[]): EventRecord[] =>
  events.flatMap((event) => [event, ...all(event.es?.flat() ?? [])]);
/** For each round, the health lost by a position. */
const losses = (events: readonly EventRecord[], pos: number): number[] =>
  events.slice(1).map((round) => {
    // A revival carries the new health rather than a change, so it must not enter the sum.
    const hits = all([round]).filter(({ t, typ }) => t === pos && typ !== EventType.Relive);
    // Subtracting from 0 avoids -0, which `toEqual` distinguishes from 0.
    return 0 - hits.reduce((sum, { vs }) => sum + (vs?.[Attr.Hp] ?? 0), 0);
  });
const skillsIn = (events: readonly EventRecord[], pos: number): number[] =>
  all(events).flatMap(({ typ, c, i }) => (typ === EventType.UseSkill && c === pos ? [i!] : []));

test('effects last as many turns of the fighter as the skill says, and end once', () => {
  const stun = { buff: 3002, kind: BuffStateKind.Stun, rounds: 1, chance: 1 };
  const burn = { buff: 3001, kind: BuffStateKind.Burn, rounds: 2, chance: 1, share: 0.01 };
  const raises = { buff: 3005, attribute: Attr.Attack, by: 0.5, rounds: 2 };
  // With 19 plain skills behind it, the tested skill is used once in the 20 rounds and cannot
  // renew its effect.
  const rest = Array(19).fill({});
  const after = (skill: Omit<FightSkill, 'id'>, speed = 1) =>
    fightOut(fighter(1, [skill, ...rest], { [Attr.Speed]: speed }), enemy(), calm).events;
  // The enemy misses one of his 20 turns, whoever begins.
  for (const speed of [1, -2]) expect(skillsIn(after({ leaves: stun }, speed), -1), `${speed}`).toHaveLength(19);
  // Burning takes 1% of 100,000, so two rounds cost 100 + 1000 and the later ones 100.
  expect(losses(after({ leaves: burn }), -1).slice(0, 4)).toEqual([1100, 1100, 100, 100]);
  // The raise starts after the blow of its own turn: 100 first, then two turns at 100 * 1.5.
  expect(losses(after({ raises }), -1).slice(0, 4)).toEqual([100, 150, 150, 100]);
  for (const skill of [{ leaves: stun }, { leaves: burn }, { raises }])
    expect(all(after(skill)).filter(({ typ }) => typ === EventType.RemoveBuff)).toHaveLength(1);
});

test('effects of different skills add up, and a buff is shown until the last one ends', () => {
  const raises = (by: number, rounds: number) => ({
    raises: { buff: 3005, attribute: Attr.Attack, by, rounds },
  });
  const { events } = fightOut(fighter(1, [raises(0.3, 4), raises(0.05, 1), ...Array(18).fill({})]), enemy(), calm);
  // The raise of 0.3 covers turns 2 to 5, and the one of 0.05 covers turn 3, where both give 100 *
  // 1.35 = 135.
  expect(losses(events, -1).slice(0, 6)).toEqual([100, 130, 135, 130, 130, 100]);
  const ends = events.flatMap((round, i) => (all([round]).some(({ typ }) => typ === EventType.RemoveBuff) ? [i] : []));
  // Both raises show the same buff. The short one ends in round 3 without a removal, because the
  // long one still keeps the buff up until round 5.
  expect(ends).toEqual([5]);
  // The same skill renews its own effect.
  const renewed = fightOut(fighter(1, [raises(0.3, 4)]), enemy(), calm);
  // Renewing replaces the effect instead of adding to it, otherwise the third turn would give 160.
  expect(losses(renewed.events, -1).slice(0, 4)).toEqual([100, 130, 130, 130]);
});

test('several hits do as much as one, although some are evaded, and all of a sure skill are critical', () => {
  // The huge health keeps the enemy standing, so strong skills cannot shorten a fight and distort
  // the average.
  const attrs = { [Attr.Defence]: 60, 104: 3500, [Attr.Hp]: 1e9 };
  const damageOf = (skill: Omit<FightSkill, 'id'>) => {
    const random = chanceFrom(1);
    const fights = Array.from({ length: 200 }, () => fightOut(fighter(1, [skill]), enemy(attrs), random));
    return fights.reduce((sum, { damage }) => sum + damage[1], 0) / fights.length;
  };
  const [one, five] = [1, 5].map((hits) => damageOf({ strength: 2.6, hits }));
  // Allows a difference of less than 0.05, since the averages come from chance.
  expect(five / one).toBeCloseTo(1, 1);
  const sure = fightOut(fighter(1, [{ hits: 5, isSure: true }]), enemy(attrs), calm).events;
  const kinds = all(sure).flatMap(({ typ, c, as }) => (typ === EventType.ChangeHp && c === 1 ? as : []));
  // 5 hits in 20 rounds make 100 entries. `calm` alone would give no critical hit, so they come
  // from `isSure`.
  expect([kinds.length, new Set(kinds)]).toEqual([100, new Set([HitKind.Critical])]);
});

test('between equal fighters, chance decides who begins; otherwise the faster one does', () => {
  const attrs = { [Attr.Hp]: 400, [Attr.Speed]: 5 };
  const random = chanceFrom(3);
  const fights = Array.from({ length: 2000 }, () => fightOut(fighter(1, [{}], attrs), enemy(attrs), random));
  // Both have the same values and fall after four ordinary blows, so beginning is an advantage. If
  // one side always began, its share of wins would move away from one half.
  expect(fights.filter(({ win }) => win).length / 2000).toBeCloseTo(0.5, 1);
  const first = (speed: number) =>
    fightOut(fighter(1, [{}], attrs), enemy({ ...attrs, [Attr.Speed]: speed }), calm).events[1].es![0][0].c;
  // The caster of the first event in round 1 is the one who begins. The fighter at 1 has speed 5,
  // so he is ahead of 4 and behind 6.
  expect([first(4), first(6)]).toEqual([1, -1]);
});

test('a wounded fighter is healed by a share of his full health, and life steal by a share of his damage', () => {
  // Looks at the first round alone, where the fighter acts before the enemy.
  const gains = (wounded: Contender) =>
    all(fightOut(wounded, enemy({ [Attr.Attack]: 1 }), calm).events.slice(0, 2)).flatMap(({ typ, vs }) =>
      typ === EventType.ChangeVar ? [vs![Attr.Hp]] : [],
    );
  // A quarter of the full 100,000, not of the 1000 that are left.
  expect(gains({ ...fighter(1, [{ heals: 0.25 }]), hp: 1000 })).toEqual([25_000]);
  // 2000 of 10,000 is a share of 0.2, and 0.2 of the 100 damage is 20.
  expect(gains({ ...fighter(1, [{}], { [Attr.LifeSteal]: 2000 }), hp: 1000 })).toEqual([20]);
  // Healing stops at full health, so just the missing 10 are recorded.
  expect(gains({ ...fighter(1, [{ heals: 0.25 }]), hp: HEALTH - 10 })).toEqual([10]);
});

test('a helper heals also if the opponent evades its blow', () => {
  const helpers = [{ pos: 11, every: 1, skill: { id: 5, heals: 0.25 } }];
  // An evasion chance of 0.05 + 20,000 / 10,000 is above 1, so the blow surely misses.
  const { events } = fightOut({ ...fighter(1, [{}]), hp: 1000, helpers }, enemy({ [Attr.Evade]: 20_000 }), calm);
  const gains = all(events.slice(0, 2)).flatMap(({ typ, vs }) => (typ === EventType.ChangeVar ? [vs![Attr.Hp]] : []));
  expect(gains).toEqual([25_000]);
});

test('a skill revives its owner once', () => {
  const weak = fighter(1, [{}, { revives: 0.3 }], { [Attr.Hp]: 200 });
  const { events, win, damage } = fightOut(weak, enemy(), calm);
  const deaths = all(events).filter(({ typ, t }) => typ === EventType.Dead && t === 1);
  const revivals = all(events).filter(({ typ }) => typ === EventType.Relive);
  // Blows of 100 fell him in round 2. He returns with 0.3 * 200 = 60 and falls for good in round
  // 3.
  expect([deaths.length, revivals.map(({ t, vs }) => [t, vs])]).toEqual([2, [[1, { [Attr.Hp]: 60 }]]]);
  // The damage counts three full blows of 100, although he had just 60 left before the last. The 4
  // events are the opening entry and three rounds.
  expect([win, damage[-1], events.length]).toEqual([false, 300, 4]);
});

test('several helpers act at the same time, but nobody is hit while another blow fells or revives him', () => {
  const helper = (pos: number) => ({ pos, every: 1, skill: { id: pos } });
  const helped = { ...fighter(1, [{}]), helpers: [11, 12, 13, 14, 15, 16, 17].map(helper) };
  const groups = (hp: number) => {
    const weak = { ...enemy({ [Attr.Hp]: hp }), skills: [{ id: OTHER, revives: 0.5 }] };
    // Skips the opening entry and takes round 1, whose groups show who acts at the same time.
    const [, round] = fightOut(helped, weak, calm, { atOnce: 3 }).events;
    return round.es!.map((group) => group.map(({ c }) => c));
  };
  // With plenty of health, the seven helpers act in threes after the main fighter, then the enemy
  // answers. With 400, the first three blows leave 100, so helper 13 acts alone. The revival gives
  // 200, helper 14 leaves 100, and helper 15 ends the fight before the others act.
  expect(groups(HEALTH)).toEqual([[1], [11, 12, 13], [14, 15, 16], [17], [-1]]);
  // The third helper defeats the opponent, who is revived. The fifth one defeats him again.
  expect(groups(400)).toEqual([[1], [11, 12], [13], [14], [15]]);
});

test('skills are used in turn, also after a stun, and combos use the basic attack', () => {
  const skills = [{}, {}, {}];
  const plain = { id: 7 };
  // The enemy has 30 plain skills after this one, so he stuns once, in round 1.
  const stuns = { buff: 3002, kind: BuffStateKind.Stun, rounds: 1, chance: 1 };
  const { events } = fightOut(
    { ...fighter(1, skills, { [Attr.Combo]: 20_000 }), plain },
    { ...enemy(), skills: [{ id: OTHER, leaves: stuns }, ...Array(30).fill({ id: OTHER })] },
    calm,
  );
  // Two combos with skill 7 follow each skill. The stunned turn does not advance the order, so
  // skill 2 comes next and is not skipped.
  expect(skillsIn(events, 1).slice(0, 9)).toEqual([1, 7, 7, 2, 7, 7, 3, 7, 7]);
});
