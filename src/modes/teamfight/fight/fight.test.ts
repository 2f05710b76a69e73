/*
 * Checks the fight rules at two levels. Most tests build a small `Board` with invented buffs and
 * effects, trigger one of them and read the heroes' values or the displayed steps. The last group
 * runs whole fights, partly on such boards and partly with the real built tables, and compares
 * results, repeated runs and a replay of the steps. Many expected numbers depend on the order of
 * random draws, on field order and on rounding, so a change to any of these shows up here even if
 * the rule itself is unchanged.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { builtTables } from '../../../../tools/build/tables';
import { Battle } from './battle';
import { getLineArea, oddqRange } from './board';
import { TeamFightBattleCalculator2 } from './calculator';
import { heroAtkHero } from './damage';
import { TeamFightAttrMap } from './elfValues';
import type { TeamFightHeroSetData } from './hero';
import { TeamFightBattleRandom } from './random';
import { FightResult, type LineUp, Result } from './records';
import { calGameResult, handleHeroRunway, place, runBattle, simulate } from './simulate';
import type { Cell, Step } from './steps';
import type { BuffEffectRow, BuffRow, FightTables } from './tables';
import { getExTargetResult, getTargetResult } from './targets';
import { fire, Trigger } from './triggers';
import { cloneAttrs, FighterValues, TeamFightAttribute, Value } from './values';

/**
 * `add` creates attributes from this list alone, so a value given for a type that is not listed
 * here would be lost.
 */
const TYPES = [2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 14, 15, 16, 111, 201, 202, 203, 204];
const BUFF = { triggerTotalCnt: 0, targetRange: 0, targetCountType: 0, targetCountParam: [], targetSame: 0 };
const NUMBERS = { valType: 0, valParam: [], param: [] };

/** A board with test rules. `buffs` define trigger and target, `effects` the result. */
class Board extends Battle {
  /**
   * Uids count up from 1 in the order of the `add` calls, across both sides, and also serve as
   * hero ids.
   */
  private last = 0;

  constructor(buffs: Record<number, Partial<BuffRow>> = {}, effects: Record<number, Partial<BuffEffectRow>> = {}) {
    // The row is spread last, so a test only names the fields it cares about and the defaults fill
    // the rest.
    const each = <Row>(rows: Record<number, Partial<Row>>, rest: object): Record<number, Row> =>
      Object.fromEntries(Object.entries(rows).map(([id, row]) => [id, { ...rest, ...row } as Row]));
    // Tests below rely on these numbers: 20 energy for an attack and a limit of 100 actions. Some
    // replace the limit for their own board.
    super({
      TeamFightBuffConfig: each<BuffRow>(buffs, { ...BUFF, target: 1, effect: [], duration: 0, durType: 1 }),
      TeamFightBuffEffectConfig: each<BuffEffectRow>(effects, NUMBERS),
      TeamFightBaseConfig: { speedBarLength: 1000, attMana: 20, combatTimeLimit: 100 },
    } as unknown as FightTables);
  }

  add(
    isSelf: boolean,
    [col, row]: [number, number],
    values: Partial<Record<Value, number>> = {},
  ): TeamFightHeroSetData {
    // `values` comes last and overrides the defaults. All types without a default start at 0, so
    // without further values there is no defence, critical chance or stealing to disturb a
    // calculation.
    const base: Partial<Record<Value, number>> = {
      [Value.Hp]: 1000,
      [Value.Attack]: 100,
      [Value.Speed]: 100,
      ...values,
    };
    const full = { [Value.Range]: 1, [Value.Move]: 2, [Value.FullEnergy]: 100, [Value.SkillPower]: 100, ...base };
    const attributes = new Map(TYPES.map((type) => [type, new TeamFightAttribute(type, full[type as Value] ?? 0)]));
    const uid = ++this.last;
    const of = { id: uid, lv: 1, starLv: 1, exp: 0, race: [1], job: [1] };
    return this.addHero({ uid, isSelf, attributes, pos: { col, row }, ...of });
  }

  /** Gives a hero a buff and triggers it. */
  act(hero: TeamFightHeroSetData, buff: number, from = hero, trigger = Trigger.Start): void {
    // A second call with the same buff triggers the existing one again instead of adding another;
    // `from` then has no influence.
    if (!hero.buffList.some(({ id }) => id === buff)) hero.addBuff({ id: buff, ownerUid: hero.uid, fromUid: from.uid });
    fire(this, hero, trigger, { trigger, index: 0 });
    // Has to follow `fire`, which only keeps the steps; the tests read them from `script.show`
    // afterwards.
    this.script.play(trigger);
  }
}

const cells = (list: readonly { col: number; row: number }[]): string =>
  list.map(({ col, row }) => `${col},${row}`).join(' ');

describe('random numbers', () => {
  // The seeds of one row must all behave alike: 0 and -5 give the same numbers as 1. The words are
  // successive products with 16807 modulo 2147483647, for example 12345 * 16807 = 207482415, and
  // the last of the four becomes `_seed`.
  test.each([
    [
      [1, 0, -5],
      [16807, 282475249, 1622650073, 984943658],
      [7484, 2282, 8997, 4542, 5242],
    ],
    [[12345], [207482415, 1790989824, 2035175616, 77048696], [2576, 1120, 7667]],
  ])('the seeds %j give the same numbers on client and server', (seeds, words, draws) => {
    for (const seed of seeds) {
      // A new generator for each seed, since every draw changes its state.
      const random = new TeamFightBattleRandom(seed);
      expect(random).toMatchObject({ m_z: words, _seed: words[3] });
      expect(draws.map(() => random.nextVal(0, 10_001))).toEqual(draws);
    }
  });

  test('a random selection has no duplicates unless allowed, and is limited to the available elements', () => {
    const random = new TeamFightBattleRandom(7);
    for (let i = 0; i < 200; i++) {
      // The set drops duplicates, so a size of 3 proves that three different elements were drawn.
      expect(new Set(random.getValFromArr([1, 2, 3, 4], 3)).size).toBe(3);
      expect([1, 2, 3, 4]).toContain(random.randomArr([1, 2, 3, 4]));
    }
    // Asking for more than there is returns the whole list in its old order. With `false` as third
    // argument elements may repeat, so two elements can fill five places, but an empty list still
    // gives nothing.
    expect(random.getValFromArr([1, 2], 5)).toEqual([1, 2]);
    expect(random.getValFromArr([1, 2], 5, false)).toHaveLength(5);
    expect(random.getValFromArr([], 5, false)).toEqual([]);
  });
});

// Covers precedence, evaluation from the left (8-2-1 is 5, not 7) and nested calls. In the sixth
// formula the minimum of 6 and -4 is -4, and subtracting 8 gives -12. A text as expected result
// stands for an error message.
test.each([
  ['2+3*4', 14],
  ['(2+3)*4', 20],
  ['8-2-1', 5],
  ['max(1,2,3)+1', 4],
  ['floor(2.7) * round(2.5)', 6],
  ['min(2 * 3, (0-4)) - pow(2, 3)', -12],
  ['ceil(max(1, 2) / 3)', 1],
  ['half(2)', 'Unknown function: half'],
  ['max(1,)', 'Invalid parameter in function max'],
])('the formula %s returns %s', (text, result) => {
  const calculator = new TeamFightBattleCalculator2();
  if (typeof result === 'number') expect(calculator.calculate(text)).toBe(result);
  else expect(() => calculator.calculate(text)).toThrow(result);
});

// The order is part of the rules: `flashAttack`, for one, takes the first free neighbour, so
// another order would send heroes to other fields.
test('lines and neighbours on the board have a fixed order', () => {
  expect(cells(getLineArea({ col: 2, row: 1 }, 1, 8, 1))).toBe('3,0 3,1 2,0 4,0 4,1 5,0 6,0');
  expect(cells(oddqRange({ col: 3, row: 2 }, 1))).toBe('2,2 2,3 3,1 3,2 3,3 4,2 4,3');
  // Distance 0 gives just the field itself, also in the corner.
  expect(cells(oddqRange({ col: 0, row: 0 }, 0))).toBe('0,0');
});

// First case: 1000 * 1.2 = 1200, defence 50 leaves two thirds, 800, and the reductions leave 720
// and then 576. Second: defence -150 is raised to -99, which multiplies 100 by 100. Third: defence
// 900 leaves 0.1, which is raised to the minimum of 1.
test.each([
  [{ [Value.Attack]: 1000, [Value.DamageBonus]: 2000 }, { [Value.Defence]: 50 }, [1000, 2000], 576],
  [{ [Value.Attack]: 100 }, { [Value.Defence]: -150 }, [], 10_000],
  [{ [Value.Attack]: 1 }, { [Value.Defence]: 900 }, [], 1],
])('an attack of %j against %j, reduced by %j, causes %i damage', (attacker, target, reductions, damage) => {
  const board = new Board();
  // The target's health is above the largest damage of 10,000, so nothing is cut off and
  // `realDamage` has to equal `lastDamage`.
  const [a, b] = [board.add(true, [0, 0], attacker), board.add(false, [1, 0], { ...target, [Value.Hp]: 20_000 })];
  b.getAttr(Value.Reductions)!.addValList.push(...reductions);
  // A second generator with the board's starting seed. If both give the same next number, the
  // attack has not drawn any.
  const before = new TeamFightBattleRandom(1);
  expect(heroAtkHero(board, a, b)).toMatchObject({ lastDamage: damage, realDamage: damage, isCri: false });
  // An attack that cannot be critical uses no random number.
  expect(board.random.nextVal(0, 100)).toBe(before.nextVal(0, 100));
});

// Traced through `strike`: 1000 * 1.2 * 1.5 * 1.1 = 1980, defence 50 leaves 1320, and the
// reductions leave 1188 and then 950.4, rounded down to 950. The shield takes 300 of it and health
// 650. A tenth of the whole 950 is stolen, 95.
test('a critical attack damages the shield first and heals the attacker', () => {
  const board = new Board();
  // A critical value of 20,000 is twice the full chance, so the hit is critical whatever number is
  // drawn.
  const a = board.add(true, [0, 0], {
    [Value.Attack]: 1000,
    [Value.DamageBonus]: 2000,
    [Value.Critical]: 20_000,
    [Value.CriticalDamage]: 5000,
    [Value.BlowSteal]: 1000,
  });
  const b = board.add(false, [1, 0], { [Value.Defence]: 50, [Value.Hp]: 800 });
  b.getAttr(Value.Reductions)!.addValList.push(1000, 2000);
  a.addTargetStateDamageBuff(1, 1, [], 1000);
  b.addTmpValAttr(Value.Shield, 300);
  // Lowered to leave room for the stolen health; at full health nothing could be added. 10 + 95
  // makes the 105 expected below.
  a.setTmpValAttr(Value.Hp, 10);
  expect(heroAtkHero(board, a, b)).toMatchObject({
    isCri: true,
    lastDamage: 950,
    shield: 300,
    realDamage: 650,
    suck: 95,
  });
  expect([a.getTmpValAttr(Value.Hp), b.getTmpValAttr(Value.Hp)]).toEqual([105, 150]);
});

test('the fastest hero acts first, and every hero gets a turn', () => {
  const board = new Board();
  // The first two are on the own side, the third is an enemy with negative speed.
  const [slow, fast, still] = [100, 110, -50].map((speed, i) => board.add(i < 2, [i, 0], { [Value.Speed]: speed }));
  expect(handleHeroRunway(board)?.hero).toBe(fast);
  // Freezing the fastest hero has to slow him enough for the one with speed 100 to overtake him.
  fast.iceColdCount = 1;
  expect(handleHeroRunway(board)?.hero).toBe(slow);
  const { records } = handleHeroRunway(board)!;
  // Even with speed -50 a hero must advance, otherwise he would never reach his turn.
  expect(records.find(({ uid }) => uid === still.uid)!.targetDis).toBeGreaterThan(0);
});

describe('buff effects', () => {
  test('a shield depends on the skill power, and a used-up shield is not removed again', () => {
    const board = new Board({ 1: { trigger: [1], effect: [1], duration: 2 } }, { 1: { type: 1, param: [100] } });
    const hero = board.add(true, [0, 0], { [Value.SkillPower]: 29 });
    board.add(false, [5, 5]);
    board.act(hero, 1);
    // 28 and not 29: 29 / 100 * 100 is slightly below 29 in floating point, and `powerOf` rounds
    // down. Reordering that calculation would change the result.
    expect(hero.getTmpValAttr(Value.Shield)).toBe(28);
    hero.addTmpValAttr(Value.Shield, -28);
    hero.addTmpValAttr(Value.Shield, 50);
    hero.checkBuffEffectDuration(2, 1);
    expect(hero.getTmpValAttr(Value.Shield)).toBe(50);
  });

  test('a pushed hero stops in front of the next one', () => {
    const board = new Board({ 1: { trigger: [1], target: 2, effect: [1] } }, { 1: { type: 3, param: [3] } });
    // From 1,2 against 2,2 the push goes to the upper right: 3,1, then 4,1, then 5,0. The third
    // field is occupied by the hero added next, so only two of the three steps are made.
    const [source, pushed] = [board.add(true, [1, 2]), board.add(false, [2, 2])];
    board.add(false, [5, 0]);
    // Target type 2 reaches the hero in `focusTarget` here, so it must be set before the buff is
    // triggered.
    source.focusTarget = pushed;
    board.act(source, 1);
    expect(board.script.show.flat().find(({ kind }) => kind === 'Repel')).toMatchObject({
      path: [
        { col: 3, row: 1 },
        { col: 4, row: 1 },
      ],
    });
    expect(pushed.pos).toMatchObject({ col: 4, row: 1 });
  });

  test('a counter stops at its maximum and can be reset', () => {
    const board = new Board(
      { 1: { trigger: [1], effect: [1] }, 2: { trigger: [3], effect: [2] } },
      { 1: { type: 10, param: [2, 7, 5] }, 2: { type: 10, param: [0, 7] } },
    );
    const hero = board.add(true, [0, 0]);
    board.add(false, [5, 5]);
    // Starting at 4, adding 2 would give 6; the maximum of 5 cuts the change to 1.
    hero.buffFlagCountMap.set(7, 4);
    board.act(hero, 1);
    expect(hero.buffFlagCountMap.get(7)).toBe(5);
    // Buff 2 listens to another trigger than buff 1, so the reset runs without a new increase.
    board.act(hero, 2, hero, Trigger.Opening);
    expect(hero.buffFlagCountMap.get(7)).toBe(0);
  });

  test('removing a buff reverts only effects that were applied', () => {
    // This condition holds at 400 of 1000 health but not at full health, which lets the test
    // switch the effect on and off.
    const below = [[{ id: 11, param: [5000] }]];
    const board = new Board(
      { 1: { trigger: [1], effect: [1], duration: 1 } },
      { 1: { type: 5, param: [50, 3, 1], triggerCond: below } },
    );
    const hero = board.add(true, [0, 0]);
    board.add(false, [5, 5]);
    board.act(hero, 1);
    // The effect ends here without having been applied. If it were undone anyway, attack would
    // drop from 100 to 50.
    hero.checkBuffEffectDuration(1, 1);
    expect(hero.getAttrCurVal(Value.Attack)).toBe(100);
    hero.setTmpValAttr(Value.Hp, 400);
    // The hero still has the buff, so this only triggers it again, now with the condition
    // fulfilled: 100 + 50.
    board.act(hero, 1);
    expect(hero.getAttrCurVal(Value.Attack)).toBe(150);
    hero.checkBuffEffectDuration(1, 1);
    expect(hero.getAttrCurVal(Value.Attack)).toBe(100);
  });

  test('delayed buffs start after their number of triggers, and lasting ones end after theirs', () => {
    const board = new Board({ 1: { trigger: [1], effect: [1] } }, { 1: { type: 10, param: [1, 1] } });
    const hero = board.add(true, [0, 0]);
    board.add(false, [5, 5]);
    const record = { id: 1, ownerUid: hero.uid, fromUid: hero.uid };
    const fired = (): number[] =>
      [1, 2, 3, 4].map(() => {
        // Resetting the flag before each trigger makes every result mean "fired this time" (1) or
        // "did not fire" (0).
        hero.buffFlagCountMap.set(1, 0);
        fire(board, hero, Trigger.Start, { trigger: 1, index: 0 });
        return hero.buffFlagCountMap.get(1)!;
      });
    hero.addDelayBuff(2, record);
    expect(fired()).toEqual([0, 0, 1, 1]);
    // Without this the delayed buff from above would fire as well and raise the flag a second
    // time.
    hero.delayBuffList = [];
    hero.addDurationBuff(2, record);
    expect(fired()).toEqual([1, 1, 0, 0]);
    // Lasting buffs that have run out are dropped from the list by this call.
    hero.clearDisabled();
    expect(hero.durationBuffList).toEqual([]);
  });

  test('a skill without a target waits with all its parts', () => {
    // Both buffs belong to the same skill, but only the attack has a condition on the target; the
    // shield alone would have nothing to wait for.
    const board = new Board(
      { 1: { trigger: [100], target: 2, triggerCond: [[{ id: 1 }]], effect: [1] }, 2: { trigger: [100], effect: [2] } },
      { 1: { type: 2, param: [100, 2] }, 2: { type: 1, param: [100] } },
    );
    const [hero, enemy] = [board.add(true, [0, 0]), board.add(false, [5, 5])];
    hero.focusTarget = enemy;
    // 30 more than a skill costs, so that the remainder can be checked after it has been used.
    hero.setTmpValAttr(Value.Energy, 130);
    // The shield is added before the attack on purpose of the check below: it has to stay at 0
    // although its own part could have run.
    for (const id of [2, 1]) hero.addBuff({ id, ownerUid: hero.uid, fromUid: hero.uid });
    expect(fire(board, hero, Trigger.Skill, { trigger: 100, index: 0 })).toBe(false);
    expect(hero).toMatchObject({ isDelayMaxEnergy: true, skillCount: 0 });
    expect(hero.getTmpValAttr(Value.Shield)).toBe(0);
    // Next to the hero the enemy is within his range of 1, and the waiting skill can be used.
    enemy.pos = oddqRange(hero.pos, 1)[1];
    expect(fire(board, hero, Trigger.Skill, { trigger: 100, index: 0 })).toBe(true);
    // 130 - 100 leaves 30 energy, and the shield is 100 % of skill power 100. The enemy, without
    // defence, loses the base damage of 100.
    expect([hero.getTmpValAttr(Value.Energy), hero.getTmpValAttr(Value.Shield)]).toEqual([30, 100]);
    expect(enemy.getTmpValAttr(Value.Hp)).toBe(900);
  });

  test('a stunned hero loses one stun per turn and per skill, and a resistant hero shows a label', () => {
    const board = new Board({ 1: { trigger: [1], target: 12, effect: [1] } }, { 1: { type: 4, param: [1] } });
    const [hero, free, proof] = [board.add(true, [0, 0]), board.add(false, [5, 5]), board.add(false, [6, 5])];
    // The resistant hero keeps a count of 0 and gets the label instead; the other one is hit by
    // the same buff.
    proof.vertigoRes = 1;
    board.act(hero, 1);
    expect([free.vertigoCount, proof.vertigoCount]).toEqual([1, 0]);
    expect(board.script.show.flat().map(({ kind }) => kind)).toContain('HeroPopLab');
  });

  test('when the latest taunt ends, its target is free again', () => {
    const board = new Board({ 1: { trigger: [1], target: 12, effect: [1], duration: 2 } }, { 1: { type: 15 } });
    const [first, second, enemy] = [board.add(true, [0, 0]), board.add(true, [0, 1]), board.add(false, [5, 5])];
    board.act(first, 1);
    // The second taunt switches the first one off, so only the second may clear `tauntUid` when
    // its duration is over.
    board.act(second, 1);
    expect(enemy).toMatchObject({ tauntUid: second.uid, focusTarget: second });
    enemy.checkBuffEffectDuration(2, 1);
    expect(enemy.tauntUid).toBe(0);
  });

  test('two shields that cause damage when they break do not trigger each other endlessly', () => {
    const board = new Board(
      { 1: { trigger: [6], target: 12, effect: [1] }, 2: { trigger: [6], effect: [2] } },
      { 1: { type: 2, param: [10, 3] }, 2: { type: 1, param: [10] } },
    );
    // Each hit is worth 10 and each hero has 1000 health, so only a very long chain of reactions
    // could kill one of them.
    const both = [board.add(true, [0, 0]), board.add(false, [1, 0])];
    for (const hero of both) {
      hero.addTmpValAttr(Value.Shield, 10);
      // The shield buff comes first, so each reaction renews the shield before striking back. This
      // is the case in which the two could keep breaking each other's shields.
      for (const id of [2, 1]) hero.addBuff({ id, ownerUid: hero.uid, fromUid: hero.uid });
    }
    fire(board, both[0], Trigger.ShieldBroken, { trigger: 6, index: 0 });
    expect(both.some(({ isDie }) => isDie)).toBe(false);
  });
});

test('the heroes with the highest value of an attribute are found, also if all values are 0', () => {
  const board = new Board();
  // All three share the default attack of 100, while their critical values are -1, -2 and -3.
  for (const row of [0, 1, 2]) board.add(true, [0, row], { [Value.Critical]: -row - 1 });
  const most = (attribute: Value, count: number) =>
    getTargetResult(board, { isSelf: true }, 17, 0, { type: 1, params: [[count, attribute]] }, false).heroes.length;
  // Equal values do not bring in more heroes than asked for, negative values are not chosen at
  // all, and asking for five returns the three there are.
  expect([most(Value.Attack, 2), most(Value.Critical, 2), most(Value.Attack, 5)]).toEqual([2, 0, 3]);
});

test('a hero with a counter is found by the id of the counter', () => {
  const board = new Board();
  const [, marked] = [0, 1].map((row) => board.add(false, [7, row]));
  marked.buffFlagCountMap.set(7, 1);
  // The 7 is the flag's id, not its count, which is 1.
  const { heroes } = getTargetResult(board, { isSelf: true }, 103, 0, { type: 1, params: [[7]] }, false);
  expect(heroes).toEqual([marked]);
});

test('additional effects select their targets without random numbers', () => {
  const board = new Board();
  const [first] = [0, 1, 2].map((row) => board.add(true, [0, row]));
  // The first number of an untouched generator. The board must still give it after the selection.
  const next = new TeamFightBattleRandom(1).nextVal(0, 10_001);
  expect(getExTargetResult(board, first, 17, [])).toEqual([first]);
  expect(board.random.nextVal(0, 10_001)).toBe(next);
});

describe('a complete fight', () => {
  test('an effect of every third action triggers at the third and the sixth', () => {
    const count = (actions: number): number | undefined => {
      // The condition with parameter 3 is the one under test; the flag counts how often it let the
      // effect through.
      const third = { trigger: [4], triggerCond: [[{ id: 6, param: [3] }]], effect: [1] };
      const board = new Board({ 1: third }, { 1: { type: 10, param: [1, 1] } });
      // Speed 900 against 1 gives the hero all the actions of this short fight, and without
      // movement he never reaches the enemy, so no kill ends it early.
      const hero = board.add(true, [0, 0], { [Value.Speed]: 900, [Value.Move]: 0 });
      board.add(false, [7, 6], { [Value.Speed]: 1 });
      hero.addBuff({ id: 1, ownerUid: hero.uid, fromUid: hero.uid });
      Object.assign(board.tables.TeamFightBaseConfig!, { combatTimeLimit: actions });
      runBattle(board, 1);
      return hero.buffFlagCountMap.get(1);
    };
    // After two actions the flag has never been set, hence undefined and not 0. The fifth action
    // adds nothing, the sixth makes it 2.
    expect([2, 3, 5, 6].map(count)).toEqual([undefined, 1, 1, 2]);
  });

  test('if a ready skill finds no target, the action bar continues before another skill is tried', () => {
    // Buff 1 carries a condition that keeps the first hero's skill from being used; buff 2 has
    // none and could be used at once.
    const board = new Board(
      {
        1: { trigger: [100], triggerCond: [[{ id: 5, param: [1] }]], effect: [1] },
        2: { trigger: [100], effect: [1] },
      },
      { 1: { type: 10, param: [1, 1] } },
    );
    // The first two heroes can fill their energy with 100 and get exactly that below. The third
    // needs 999, so his action does not depend on a skill.
    const heroes = [300, 200, 900].map((speed, row) =>
      board.add(true, [0, row], { [Value.Speed]: speed, [Value.Move]: 0, [Value.FullEnergy]: row < 2 ? 100 : 999 }),
    );
    board.add(false, [7, 6], { [Value.Speed]: 1, [Value.Move]: 0, [Value.FullEnergy]: 999 });
    for (const [at, hero] of heroes.slice(0, 2).entries()) {
      hero.setTmpValAttr(Value.Energy, 100);
      hero.addBuff({ id: at + 1, ownerUid: hero.uid, fromUid: hero.uid });
    }
    Object.assign(board.tables.TeamFightBaseConfig!, { combatTimeLimit: 1 });
    runBattle(board, 1);
    // The limit allows a single action. It has to go to the third hero: after the first skill has
    // failed, the second hero must not use his ready skill straight away.
    expect(heroes.map(({ actionCount }) => actionCount)).toEqual([0, 0, 1]);
  });

  test('a fight without damage ends at its limit; the side with more health wins, and a tie is a defeat', () => {
    const board = new Board();
    // The heroes stand seven columns apart and cannot move, so neither can reach the other and
    // health stays equal.
    const [own, enemy] = [true, false].map((isSelf, i) => board.add(isSelf, [i * 7, 3], { [Value.Move]: 0 }));
    expect(runBattle(board, 5)).toBe(Result.Lost);
    expect(board.actionCount).toBe(100);
    // `calGameResult` judges the current health, so changing the values is enough and no new fight
    // is needed: 1000 against 900 wins, then 800 against 900 loses.
    enemy.setTmpValAttr(Value.Hp, 900);
    expect(calGameResult(board)).toBe(Result.Won);
    own.setTmpValAttr(Value.Hp, 800);
    expect(calGameResult(board)).toBe(Result.Lost);
  });

  test('a second attack in the same action gives half the energy, and none if the target is dead', () => {
    const play = (health: number) => {
      const board = new Board();
      const hero = board.add(true, [3, 3], { [Value.Speed]: 900 });
      board.add(false, [4, 3], { [Value.Hp]: health });
      // A distant second enemy keeps the side alive when the first one falls.
      board.add(false, [7, 3], { [Value.Speed]: 1 });
      // Just above the full chance of 10,000, so the additional attack is certain.
      hero.exAtkRateMap.set(1, 10_001);
      Object.assign(board.tables.TeamFightBaseConfig!, { combatTimeLimit: 1 });
      runBattle(board, 1);
      return [hero.getTmpValAttr(Value.Energy), hero.atkCount, board.actionCount];
    };
    // The first attack gives 20 energy and the second 10. Both count as actions, although the
    // limit is 1.
    expect(play(1000)).toEqual([30, 2, 2]);
    // The first blow of 100 kills an enemy with 50 health, so there is no second attack and no
    // further energy.
    expect(play(50)).toEqual([20, 1, 1]);
  });

  let tables: FightTables;
  let ids: number[];
  beforeAll(async () => {
    // Built once and shared by the tests that follow, so a test that changes tables has to work on
    // a copy.
    tables = builtTables() as unknown as FightTables;
    ids = Object.keys(tables.TeamFightHeroConfig!).map(Number);
  });
  // Takes every third hero id from `from` on and wraps around at the end of the list. The six
  // stand on 0,0, 1,1, 2,2, 3,3, 0,4 and 1,5. The three equipment ids are five apart within a
  // cycle of 15, so they always differ.
  const lineUp = (from: number, level = 1, star = 1): LineUp => ({
    elves: Array.from({ length: 6 }, (_, i) => ({
      id: ids[(from + 3 * i) % ids.length],
      level,
      star,
      coord: { col: i % 4, row: i },
    })),
    equips: [0, 5, 10].map((at) => ({ id: 159_001 + ((from + at) % 15), level })),
  });

  test('is reproducible, ends, and records every event', () => {
    for (let seed = 1; seed <= 20; seed++) {
      const play = () => simulate(tables, seed, lineUp(seed), lineUp(seed + 7));
      const fight = play();
      // Comparing to a boolean keeps a failure down to the seed instead of printing two whole
      // fights.
      expect(JSON.stringify(play()) === JSON.stringify(fight), `seed ${seed}`).toBe(true);
      expect(fight.actions).toBeLessThanOrEqual(130);
      const fallen = fight.show.flat().filter(({ kind }) => kind === 'HeroDie').length;
      // Every dead hero needs exactly one HeroDie step; a missing or a repeated one changes the
      // sum.
      expect(fallen).toBe(fight.heroes.filter(({ isAlive }) => !isAlive).length);
    }
  });

  test('replaying the recorded events leads to the same final values as the fight', () => {
    for (let seed = 1; seed <= 15; seed++) {
      const battle = new Battle(tables);
      let uid = 0;
      // One counter for both sides keeps the uids unique, which the map below needs as its key.
      for (const isSelf of [true, false]) place(battle, lineUp(isSelf ? seed : seed + 7, 2), isSelf, () => ++uid);
      const fighters = [...battle.side(true), ...battle.side(false)];
      // Copied before the fight, since it changes the heroes' own attributes. The replay must
      // start from the same values as the fight did.
      const seen = new Map(
        fighters.map((hero) => [
          hero.uid,
          { values: new FighterValues(cloneAttrs(hero.attributes)), pos: hero.pos as Cell },
        ]),
      );
      runBattle(battle, seed);
      const watch = (step: Step): void => {
        // Sequence and Parallel only wrap other steps, so their parts are replayed in turn.
        if ('steps' in step) for (const part of step.steps) watch(part);
        // Some steps name their hero by `uid`, others carry a snapshot in `hero`. Uids start at 1,
        // so 0 finds nothing and the step is ignored.
        const { values, pos } = seen.get('uid' in step ? step.uid : 'hero' in step ? step.hero.uid : 0) ?? {};
        if (!values || !pos) return;
        // The replay uses `real`, because the shown number also contains damage beyond the
        // remaining health and healing beyond full health.
        if (step.kind === 'HeroChangeHp') values.addTmpValAttr(Value.Hp, step.real);
        else if (step.kind === 'HeroChangeShield') values.addTmpValAttr(Value.Shield, step.change);
        else if (step.kind === 'HeroChangeEnergy') values.addTmpValAttr(Value.Energy, step.change);
        else if (step.kind === 'IceCold') values.iceColdCount += step.change;
        else if (step.kind === 'HeroModifyAttr')
          values[step.mode === 2 ? 'addPerAttr' : 'addValAttr'](step.attribute, step.value);
        else if (step.kind === 'Move' || step.kind === 'Repel')
          seen.set('uid' in step ? step.uid : step.hero.uid, { values, pos: step.path.at(-1)! });
        else if (step.kind === 'Flash') seen.set(step.uid, { values, pos: step.cell });
      };
      for (const step of battle.script.show.flat()) watch(step);
      const stateOf = (values: FighterValues, { col, row }: Cell): number[] => [
        ...[Value.Hp, Value.Shield, Value.Energy].map((type) => values.getTmpValAttr(type)),
        ...[Value.Hp, Value.Attack, Value.Speed].map((type) => values.getAttrCurVal(type)),
        col,
        row,
      ];
      // Only survivors are compared, each with health, shield, energy, three current attributes
      // and position. An effect that changes one of these without a matching step fails here.
      for (const hero of fighters)
        if (!hero.isDie) {
          const { values, pos } = seen.get(hero.uid)!;
          expect(stateOf(values, pos), `${seed}: ${hero.id}`).toEqual(stateOf(hero, hero.pos));
        }
    }
  });

  test('heroes whose tables contain only their health fight, too', () => {
    const columns = Object.values(TeamFightAttrMap).filter((column) => column !== 'hp');
    // The deletions below would otherwise damage the shared tables for the tests that follow.
    const onlyHealth = structuredClone(tables);
    for (const levels of Object.values(onlyHealth.TeamFightHeroConfig!))
      for (const row of Object.values(levels!)) for (const column of columns) Reflect.deleteProperty(row!, column);
    // Without the columns, `heroValue` supplies defaults and sets attack to 30 % of health, so the
    // side with the higher level must still come out ahead.
    expect(simulate(onlyHealth, 3, lineUp(1, 3), lineUp(4)).fightResult).not.toBe(FightResult.Lost);
    expect(simulate(onlyHealth, 3, lineUp(1), lineUp(4, 3)).fightResult).toBe(FightResult.Lost);
  });

  test('the stronger side wins, without losses if it is much stronger', () => {
    // Level 3 with 20 stars against level 1 with one star; `starRate(20)` is 1 + 0.05 * 19 = 1.95.
    expect(simulate(tables, 3, lineUp(1, 3, 20), lineUp(4)).fightResult).toBe(FightResult.AllAlive);
    expect(simulate(tables, 3, lineUp(1), lineUp(4, 3)).fightResult).toBe(FightResult.Lost);
  });
});
