/*
 * Checks buffs, target selection, hero skills and shots in small battles with handmade tables.
 * `buffs` builds the buff table, `give` puts a buff on an entity, and `play` lets time pass before
 * the results are compared. The tests build their own battle, except those on targets, which share
 * one and only query it after its soldiers have been spawned. Expected numbers rest on chariots
 * with 10,000 HP and on values where 10,000 means the whole.
 */
import { describe, expect, test } from 'vitest';
import { Attr, otherCamp } from '../../constants';
import type { BuffRow, NpcRow } from '../../tables';
import { addHero, take } from '../cards/actions';
import { heroRow, play, sampleBattle } from '../sampleBattle';
import type { Battle } from '../step';
import { Effect } from './kinds';
import { Trigger } from './triggers';

/**
 * Ids follow the position, starting at 1, so the tests refer to the first row as buff 1 and
 * `buffList: [2]` means the second row.
 */
const buffs = (...rows: (Partial<BuffRow> & { effectType: number })[]) => ({
  DoubleTowerSkillBuffConfig: Object.fromEntries(rows.map((row, i) => [i + 1, { id: i + 1, ...row }])),
});
/**
 * The speed of 0 keeps soldiers where they were placed, so distances stay fixed during a test.
 */
const soldier: Partial<NpcRow> = {
  posType: 2,
  hp: 1000,
  attack: 10,
  moveSpeed: 0,
  damageType: 1,
  money: 5,
  searchType: 2,
};
const npc = { DoubleTowerNPCConfig: { 1: soldier } };
const chariots = (battle: Battle) => battle.entities.GetAllChariotEntity();
/**
 * By default the player's own chariot is both caster and owner of the buff.
 */
const give = (battle: Battle, buff: number, layer = 1, entity = chariots(battle)[0]) =>
  entity.AcceptBuff(buff, entity.GetSnapshotData(), layer);

describe('buffs', () => {
  test('revert exactly the attributes they gave, also after a change of their layers', () => {
    const kinds = [Effect.CoinsPerKill, Effect.CoinShareOfKills, Effect.BetterSale, Effect.CheaperChariot];
    const battle = sampleBattle(
      buffs(
        ...kinds.map((effectType) => ({ effectType, attrValue: 5 })),
        { effectType: Effect.Attribute, attrType: Attr.HpPercent, attrValue: 1000 },
        { effectType: Effect.EasierHalos, attrValue: 1 },
      ),
    );
    const [chariot] = chariots(battle);
    // The purse is copied because the rules change it in place. Without the copy, `before` would
    // hold the same object and the comparison of the purse could not fail.
    const state = () => [
      { ...battle.rewards.purses[1] },
      chariot.GetNowHp(),
      chariot.GetMaxHp(),
      battle.halos.GetTriggerConditionOff(1),
    ];
    const before = state();
    for (const id of [1, 2, 3, 4, 5, 6]) {
      give(battle, id);
      // The second call sets the layers to 3 instead of adding to the first one: a value of 5
      // leads to 15 in the purse, not 20, and 10,000 HP rise by 3 × 10 % to 13,000.
      give(battle, id, 3);
    }
    expect(battle.rewards.purses[1].DieAddCoinNum).toBe(15);
    expect(chariot.GetNowHp()).toBeCloseTo(13_000);
    for (const id of [1, 2, 3, 4, 5, 6]) chariot.RemoveBuff(id);
    expect(state()).toEqual(before);
  });

  test('without a duration, limit or chance last for good, also if the table writes empty columns as null', () => {
    // The cast is needed because the row type does not allow null in these columns.
    const empty = { time: null, interval: null, triggerTime: null, chance: null, param: null } as object;
    const battle = sampleBattle(
      buffs(
        { effectType: Effect.Attribute, attrType: Attr.Attack, attrValue: 5, ...empty },
        { effectType: Effect.AttributeByLostHp, attrType: Attr.Attack, attrValue: 1, ...empty },
      ),
    );
    const [chariot] = chariots(battle);
    for (const id of [1, 2]) give(battle, id);
    chariot.SetNowHp(chariot.GetMaxHp() / 2);
    play(battle, 5);
    // Half of the HP is lost, which counts as 50 points of 1 attack each, and the first buff adds
    // 5. The empty parameter must mean no upper limit here, not a limit of 0.
    expect(chariot.GetAttr(Attr.Attack)).toBeCloseTo(55);
  });

  test('last for their duration, which resistance shortens for negative effects', () => {
    const battle = sampleBattle(buffs({ effectType: Effect.Attribute, time: 600, isControl: 1 }));
    const [chariot] = chariots(battle);
    // A resistance of 2,500 takes a quarter off the duration: 600 × 0.75 = 450. The buff must
    // therefore exist after 449 and be gone one later.
    chariot.SetAttr(Attr.ControlResistance, 2500);
    give(battle, 1);
    play(battle, 449);
    expect(chariot.IsExistBuffByEffectType(Effect.Attribute)).toBe(true);
    play(battle, 1);
    expect(chariot.IsExistBuffByEffectType(Effect.Attribute)).toBe(false);
  });

  test('can react to damage above a share of the HP, and to attacks of a class of heroes', () => {
    const battle = sampleBattle(
      buffs(
        { effectType: Effect.Coins, attrValue: 1, triggerTime: Trigger.OnHit, condition: 1, conditionValue: 1000 },
        { effectType: Effect.Coins, attrValue: 10, triggerTime: Trigger.OnHit, triggerParam: 1 },
      ),
    );
    const [chariot] = chariots(battle);
    take(battle, 2, 1);
    const hero = battle.entities.GetHeroEntityByHeroId(1, 2)!;
    give(battle, 1);
    give(battle, 2);
    const gain = (damage: number, attacker?: number): number => {
      const before = battle.rewards.MyCoin;
      chariot.GetHurt({ resType: 1, damage }, attacker);
      return battle.rewards.MyCoin - before;
    };
    // The first buff needs more than a tenth of 10,000 HP, so exactly 1,000 gives nothing and
    // 1,001 gives 1 coin. The hero's hit of 1 is too weak for it, but his class triggers the
    // second buff for 10 coins.
    expect([gain(1000), gain(1001), gain(1, hero.Id)]).toEqual([0, 1, 10]);
  });

  test('of the same type keep their event listeners until the last one ends', () => {
    const counted = { effectType: Effect.AttributeByLostHp, attrType: Attr.Attack, attrValue: 1 };
    const battle = sampleBattle(buffs(counted, counted));
    const [chariot] = chariots(battle);
    give(battle, 1);
    give(battle, 2);
    chariot.RemoveBuff(1);
    // No HP are lost yet, so the remaining buff adds nothing. The damage that follows must still
    // reach it: 40 % lost HP give 40 attack.
    expect(chariot.GetAttr(Attr.Attack)).toBe(0);
    chariot.GetHurt({ resType: 1, damage: 4000 });
    expect(chariot.GetAttr(Attr.Attack)).toBeCloseTo(40);
  });

  test('that trigger each other do not cause an endless loop', () => {
    const battle = sampleBattle(
      buffs(
        { effectType: Effect.HandOn, triggerTime: Trigger.OnCauseImmediateDamage, buffList: [2] },
        { effectType: Effect.Damage },
        { effectType: Effect.MoreCoins, triggerTime: Trigger.OnAddCoin, attrValue: 10_000 },
      ),
    );
    const [chariot, enemy] = chariots(battle);
    // Buff 2 has no attribute type, so its damage is the plain attack of its caster.
    chariot.SetAttr(Attr.Attack, 100);
    chariot.SetAttr(Attr.DamageType, 1);
    give(battle, 1);
    battle.effects.AssignDamageToTargetEntity(chariot.GetSnapshotData(), enemy, 100, true, false);
    // The first hit of 100 hands on buff 2, which deals another 100. If that damage triggered buff
    // 1 again, the HP would fall below 9,800.
    expect(enemy.GetNowHp()).toBe(9800);
    take(battle, 1, 1);
    const hero = battle.entities.GetHeroEntityByHeroId(1, 1)!;
    hero.AcceptBuff(3, hero.GetSnapshotData());
    const before = battle.rewards.MyCoin;
    battle.rewards.AddCoin(1, 10);
    // 10 coins plus an extra of 100 %. The extra coins must not earn extra coins themselves.
    expect(battle.rewards.MyCoin - before).toBe(20);
  });

  test('protect the chariot from destruction once', () => {
    const battle = sampleBattle(
      buffs(
        { effectType: Effect.ProtectChariot, triggerTime: Trigger.OnSelfChariotSufferedFatalDamage, buffList: [2] },
        { effectType: Effect.Immune, time: 60 },
      ),
    );
    const [chariot] = chariots(battle);
    give(battle, 1);
    const deadly = { resType: 1, damage: 10_000 };
    chariot.GetHurt(deadly);
    // The first deadly hit leaves the full HP, because the protection comes before the damage is
    // applied.
    expect(chariot.GetNowHp()).toBe(10_000);
    // Lets the immunity run out. The chariot has used its protection by then, so the same damage
    // now destroys it.
    play(battle, 60);
    chariot.GetHurt(deadly);
    expect(chariot.IsDie).toBe(true);
  });
});

describe('targets', () => {
  const battle = sampleBattle({
    ...npc,
    DoubleTowerSkillTargetConfig: {
      1: { targetType: [1, 5], enemy: 1 },
      2: { targetType: [5], enemy: 3, numLimit: 2 },
      3: { targetType: [5, 3], enemy: 2 },
      4: { targetType: [5], enemy: 2, numLimit: 1, includeTarget: 1 },
      5: { targetType: [3, 5], enemy: 3, rangeType: 1, rangeSize: 4 },
      6: { targetType: [5], enemy: 3, numLimit: -1 },
    },
  });
  const [mine, enemy] = chariots(battle);
  // The order of spawning matters, since the tests below compare the ids in this order.
  const own = [1, 3, 1].map((route) => mine.SpawnSoldier(1, route)!.Id);
  const others = [1, 3, 1].map((route) => enemy.SpawnSoldier(1, route)!.Id);
  const find = (id: number, more = {}) => battle.search.GetSearchTargetIds(id, { camp: 1, ...more });

  test('are selected by side, type and number', () => {
    expect(find(1, { searchId: 9 })).toEqual([9]);
    expect(find(1)).toEqual([]);
    // The limit of 2 grows by the extra target to 3, which covers all enemy soldiers; the next
    // line checks the limit without it.
    expect(find(2, { exSkillTargetNum: 1 })).toEqual(others);
    expect(find(2)).toHaveLength(2);
    expect(find(3)).toEqual([...own, mine.Id]);
    // Only one target is allowed, and it must be the searched soldier rather than the first one in
    // the list.
    expect(find(4, { searchId: own[2] })).toEqual([own[2]]);
    // The enemy soldiers match by type and side but stand outside the small range around their
    // chariot.
    expect(find(5, { pos: enemy.GetPos() })).toEqual([enemy.Id]);
    expect(find(6), 'no limit').toEqual(others);
    // An unknown target id finds nothing instead of failing.
    expect(find(99)).toEqual([]);
  });
});

test('a hero casts his skill and unlocks a second one at his highest star', () => {
  const battle = sampleBattle({
    ...npc,
    ...buffs({ effectType: Effect.Damage }, { effectType: Effect.Attribute, attrType: Attr.Crit, attrValue: 500 }),
    DoubleTowerHeroConfig: { 1: heroRow(1, { skill: 10, starPassiveSkill2: 11, maxStar: 2 }) },
    DoubleTowerSkillTargetConfig: { 1: { targetType: [3, 5], enemy: 3 } },
    DoubleTowerSkillConfig: {
      10: { id: 10, skillType: 1, targetSelection: 1, target: 1, buffList: [1] },
      11: { id: 11, skillType: 3, buffList: [2] },
    },
  });
  take(battle, 1, 1);
  const hero = battle.entities.GetHeroEntityByHeroId(1, 1)!;
  const [, enemy] = chariots(battle);
  play(battle, 240);
  expect(hero.SpellCount).toBe(4);
  // An upper bound, because the exact number of hits by now is not part of the test.
  expect(enemy.GetNowHp()).toBeLessThanOrEqual(9800);
  expect(hero.GetFinalAttr(Attr.Crit)).toBe(0);
  // Taking the same hero again raises him to star 2, which is his `maxStar`, so skill 11 becomes
  // active.
  take(battle, 1, 1);
  expect(hero.GetFinalAttr(Attr.Crit)).toBe(500);
  expect(hero.GetFinalAttr(Attr.Attack)).toBe(150);
});

test.each([1, 2, 3, 4, 5, 6])('a shot from seat %i takes the same time on both ships', (seat) => {
  const tables = {
    ...npc,
    ...buffs({ effectType: Effect.Damage, attrType: Attr.AttackPercent, attrValue: 10_000 }),
    DoubleTowerSkillConfig: { 1: { id: 1, skillType: 1, targetSelection: 1, target: 1, buffList: [1] } },
    DoubleTowerSkillTargetConfig: { 1: { id: 1, targetType: [5], enemy: 3 } },
    DoubleTowerHeroConfig: { 1: heroRow(1, { skill: 1 }) },
  };
  const stepsOf = (camp: 1 | 2): number => {
    // A new battle for each side gives both measurements the same starting conditions.
    const battle = sampleBattle(tables);
    const { spawnPos, modelDir } = battle.entities.GetChariotEntity(camp);
    const foe = battle.entities.GetChariotEntity(otherCamp(camp)).SpawnSoldier(1, 1)!;
    // `modelDir` mirrors the position, so the soldier stands 200 in front of the ship on either
    // side.
    foe.SetPos({ x: 174, y: spawnPos.y - 200 * modelDir });
    foe.x = 174;
    battle.data.AddHero(seat, 1, camp);
    addHero(battle, camp, 1, seat);
    let steps = 0;
    // Counts the steps until the soldier first loses HP and gives up after 400.
    for (; steps < 400 && foe.GetNowHp() === foe.GetMaxHp(); steps++) battle.step();
    return steps;
  };
  // Without this check, shots that never hit would give 400 on both sides and pass as equal.
  expect(stepsOf(1)).toBeLessThan(400);
  expect(stepsOf(2)).toBe(stepsOf(1));
});
