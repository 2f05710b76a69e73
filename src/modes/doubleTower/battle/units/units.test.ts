/*
 * Checks soldiers, summoned units, bullets and chariots in a real sample battle that is advanced
 * step by step. The helpers spawn a unit through its chariot and then overwrite its y, so that
 * distances are known exactly. Where a test needs a passive opponent, a display or a certain
 * moment, it replaces single methods with spies and leaves the rest of the battle running.
 * Expected values are mostly frame numbers, positions or HP that follow from the small tables at
 * the top.
 */
import { describe, expect, test, vi } from 'vitest';
import { Attr } from '../../constants';
import type { NpcRow } from '../../tables';
import { play, sampleBattle, sideWith } from '../sampleBattle';
import { type BattleShow, HIT_FRAMES, type Point } from '../show';
import { Effect } from '../skills/kinds';
import type { Battle } from '../step';
import { curveOf, flightTime } from './Bullet';
import type { DoubleTowerSoldierEntity } from './DoubleTowerSoldierEntity';
import { DoubleTowerBaseEntitySnapshotData } from './snapshot';

/**
 * Base row for the tests: a land unit that strikes, with 1000 HP, 10 attack and 60 frames between
 * attacks. Row 2 differs by flying, row 3 by shooting.
 */
const soldier: NpcRow = {
  posType: 2,
  attack: 10,
  attackSpeed: 60,
  hp: 1000,
  moveSpeed: 2,
  damageType: 1,
  searchType: 3,
  money: 5,
  modelId: 1,
  attackRange: 50,
  attackType: 1,
  resScale: 100,
};
const tables = {
  DoubleTowerNPCConfig: { 1: soldier, 2: { ...soldier, posType: 1 }, 3: { ...soldier, attackType: 2 } },
};

/**
 * Only y is replaced. The x keeps its random offset within the lane, so tests that need it read it
 * from the unit.
 */
function soldierAt(battle: Battle, camp: 1 | 2, y: number, npc = 1): DoubleTowerSoldierEntity {
  const chariot = battle.entities.GetChariotEntity(camp);
  const unit = chariot.SpawnSoldier(npc, 1)!;
  unit.y = y;
  return unit;
}

const hit = (damage: number) => ({ resType: 1, damage });

describe('attributes', () => {
  const final = (base: Record<number, number>): ((attribute: number) => number) => {
    const unit = soldierAt(sampleBattle(tables), 1, 600);
    for (const [id, value] of Object.entries(base)) unit.SetAttr(Number(id), value);
    return (attribute) => Math.round(unit.GetFinalAttr(attribute) * 10) / 10;
  };

  // 10000 * 1.25 = 12500. A loss of 95 % would leave 500, but the result stays at 1000, a tenth of
  // the base.
  test.each([
    [2500, 12_500],
    [-9500, 1000],
  ])('%i/10000 more than 10000 HP are %i', (percent, hp) => {
    expect(final({ [Attr.MaxHp]: 10_000, [Attr.HpPercent]: percent })(Attr.MaxHp)).toBe(hp);
  });

  // The interval is divided by the speed factor: 60 / 2 = 30 and 60 / 0.5 = 120. At -10000 the
  // factor would be 0, but the result of 1200 corresponds to a factor of 0.05.
  test.each([
    [10_000, 30],
    [-5000, 120],
    [-10_000, 1200],
    [-20_000, 0.6],
  ])('%i/10000 more speed turn 60 frames into %d', (percent, frames) => {
    expect(final({ [Attr.AttackSpeedPercent]: percent })(Attr.AttackInterval)).toBe(frames);
  });

  test("the player's chariot adds a share of its HP to the attack of soldiers", () => {
    const battle = sampleBattle(tables);
    const chariot = battle.entities.GetChariotEntity(1);
    const record = chariot.CreateSoldierData(1, 1)!;
    record.heroData.attr[Attr.AttackByChariot] = 500;
    // A share of 500/10000 is one twentieth of the chariot's maximum HP, added to the 10 attack of
    // the row.
    expect(battle.entities.CreateSoldierEntity(record).GetFinalAttr(Attr.Attack)).toBe(10 + chariot.GetMaxHp() / 20);
  });

  // Checks both directions: a later change of the unit leaves the snapshot at 10 attack, and a
  // change of the snapshot leaves the unit at 1000 HP.
  test('a snapshot does not change with its unit', () => {
    const unit = soldierAt(sampleBattle(tables), 1, 600);
    const snapshot = unit.GetSnapshotData();
    unit.AddAttr(Attr.Attack, 90);
    snapshot.AttrDict[Attr.MaxHp] = 1;
    expect([snapshot.GetAttr(Attr.Attack), unit.GetFinalAttr(Attr.Attack), unit.GetMaxHp()]).toEqual([10, 100, 1000]);
  });
});

describe('soldiers', () => {
  // The hits are 93 frames apart although the interval is 60, because the wait begins only after
  // the attack animation. With the bonus the interval is 60 / 1.25 = 48 and the animation is
  // shorter too, which gives 75.
  test.each([
    [0, [36, 129, 222]],
    [2500, [34, 109, 184]],
  ])('attack at regular intervals, with a speed bonus of %i', (faster, beats) => {
    const battle = sampleBattle(tables);
    const record = battle.entities.GetChariotEntity(1).CreateSoldierData(1, 1)!;
    record.heroData.attr[Attr.AttackSpeedPercent] = faster;
    battle.entities.CreateSoldierEntity(record).y = 600;
    const enemy = soldierAt(battle, 2, 590);
    // The enemy neither walks nor fights back, and its replaced `GetHurt` only notes the step, so
    // it stays a living target at y 590.
    vi.spyOn(enemy, 'Update').mockImplementation(() => {});
    const hits: number[] = [];
    let step = -1;
    vi.spyOn(enemy, 'GetHurt').mockImplementation(() => void hits.push(step));
    // The target is found in the first step.
    for (; step < 230; ) {
      step++;
      battle.step();
    }
    expect(hits).toEqual(beats);
  });

  // The rows cover a soldier already at the limit, one stopped by it, one behind it who is moved
  // forward from 800 to 780, and one of side 2 whose limit of 330 + 80 = 410 is not reached.
  test.each([
    [1, 780, 300, 780],
    [1, 700, 300, 780],
    [1, 800, 10, 780],
    [2, 600, 100, 500],
  ] as const)('of side %i at %i are pushed back by %i to %i', (camp, y, distance, end) => {
    const unit = soldierAt(sampleBattle(tables), camp, y);
    unit.Repel(distance);
    expect(unit.y).toBe(end);
  });

  test('give their coins once, also if their death causes further damage', () => {
    const battle = sampleBattle(tables);
    const victim = soldierAt(battle, 2, 500);
    // The victim is hit again while its death is being announced. Without protection against a
    // second death, the 5 coins would be paid twice.
    battle.events.on('DOUBLETOWER_ENTITY_DIE', () => victim.GetHurt(hit(9999)), {});
    const before = battle.rewards.MyCoin;
    victim.GetHurt(hit(999));
    expect(victim.GetNowHp()).toBe(1);
    victim.GetHurt(hit(1));
    expect([battle.rewards.MyCoin - before, victim.IsDie, battle.entities.GetSoldierCount(2)]).toEqual([5, true, 0]);
  });

  test('are targeted only by units that can reach them', () => {
    const battle = sampleBattle(tables);
    const [land, air] = [soldierAt(battle, 2, 600), soldierAt(battle, 2, 610, 2)];
    // The search starts at the land unit's own position, so it is the closest one whenever type 3
    // allows both. Type 1 finds only the flying unit.
    const find = (search: number) => battle.entities.SearchClosestTarget({ x: land.x, y: 600 }, 60, 1, search);
    expect([find(1), find(2), find(3)]).toEqual([air.Id, land.Id, land.Id]);
    // The single charge swallows the first 500 damage completely, and the second hit takes 1000 HP
    // down to 500.
    land.timesShield?.changeValue(1);
    land.GetHurt(hit(500));
    land.GetHurt(hit(500));
    expect(land.GetNowHp()).toBe(500);
  });
});

describe('summoned units', () => {
  // The parameters are shares in 1/10000 of the master's attributes, and the HP share depends on
  // the star. With star 2 this gives 800 * 0.5 = 400 attack and 5000 * 0.2 = 1000 HP.
  const row = { ...soldier, summonAttackParameter: 5000, summonHpParameter: [1000, 2000], Target: 1, lifeTime: 60 };
  const summon = (extra: Record<number, number> = {}) => {
    const battle = sampleBattle({ ...tables, DoubleTowerNPCSummonConfig: { 7: row } });
    const master = Object.assign(new DoubleTowerBaseEntitySnapshotData(), {
      Camp: 1,
      star: 2,
      AttrDict: { [Attr.Attack]: 800, [Attr.MaxHp]: 5000 },
    });
    const at = { x: 300, y: 600 };
    return { battle, master, at, unit: battle.entities.SpawnSummon(at, 7, master, at, extra, [], 1, 0)! };
  };

  test('have the attributes that their owner had, and disappear after their duration', () => {
    const { battle, unit, master, at } = summon({ [Attr.HpPercent]: 5000 });
    // The percentage applies to the base value and again to the final one.
    expect([unit.GetFinalAttr(Attr.Attack), unit.GetNowHp(), unit.GetMaxHp()]).toEqual([400, 2250, 2250]);
    // The copy gets half of the unit's unmodified values, 400 and 1000. The HP bonus of the
    // original is not inherited.
    const copy = battle.entities.CreateSummonData(at, 7, master, at, {}, [], 1, 0, unit.Data, 5000)!;
    expect([copy.heroData.attr[Attr.Attack], copy.heroData.attr[Attr.MaxHp]]).toEqual([200, 500]);
    const coins = battle.rewards.EnemyCoin;
    play(battle, 60);
    expect(unit.IsDie).toBe(false);
    play(battle, 1);
    expect([unit.IsDie, battle.rewards.EnemyCoin]).toEqual([true, coins]);
  });

  test('fly from their summoner to their own position', () => {
    const { battle, master, at } = summon();
    const ends: Point[] = [];
    const model = {
      ChangeBar() {},
      SetMoveAnimation() {},
      x: 0,
      y: 0,
      // Records where the model stands when the flight is requested. It must already be at its
      // final position, since only the start point is passed to it.
      flyFrom: () => ends.push({ x: model.x, y: model.y }),
    };
    vi.spyOn(battle, 'show', 'get').mockReturnValue({ soldier: () => model } as unknown as BattleShow);
    const unit = battle.entities.SpawnSummon({ x: 0, y: 900 }, 7, master, at, {}, [], 1, 0)!;
    expect(ends).toEqual([unit.GetPos()]);
  });
});

describe('bullets', () => {
  test('fly along upward curves', () => {
    const [from, to] = [
      { x: 0, y: 0 },
      { x: 300, y: 400 },
    ];
    // Smaller y is higher on the screen. At x 180 the straight line would be at y 240, so 73.3
    // lies well above it.
    const [, first, second] = curveOf(from, to).map(({ x, y }) => [Math.round(x), Math.round(y * 10) / 10]);
    expect([first, second]).toEqual([
      [180, 73.3],
      [280, 206.7],
    ]);
    // The distance is 500 px, and at 10 px per 20 ms this takes 1000 ms. In the second case 370 px
    // at 9 px take about 822 ms.
    expect([flightTime(from, to, 10), Math.round(flightTime(from, { x: 120, y: 350 }, 9))]).toEqual([1000, 822]);
  });

  test('hit only units that are still alive', () => {
    const battle = sampleBattle(tables);
    const [dead, alive] = [soldierAt(battle, 2, 500), soldierAt(battle, 2, 500)];
    const hits: (number | undefined)[] = [];
    const shot = {
      ownerId: 1,
      camp: 1 as const,
      type: 1,
      pos: { x: alive.x, y: 700 },
      targetPos: { x: alive.x, y: 400 },
      speed: 10,
      hitCallback: (id?: number) => void hits.push(id),
    };
    battle.bullets.CreateRangeBullet({ ...shot, id: battle.bullets.GetHandle(), targetIds: [dead.Id, alive.Id] });
    // The unit dies after the shot but before the impact, so its id must be dropped although it
    // was among the targets.
    dead.GetHurt(hit(9999));
    play(battle, 60);
    expect(hits).toEqual([alive.Id]);
    // A piercing bullet touches the target in several steps, but hits it once.
    battle.bullets.CreateThroughBullet({ ...shot, id: battle.bullets.GetHandle() });
    play(battle, 60);
    expect(hits).toEqual([alive.Id, alive.Id]);
  });

  test('that fill the screen hit at the moment defined by their animation', () => {
    const framesUntilHit = (hits: number[]): number => {
      const battle = sampleBattle(tables);
      vi.spyOn(battle, 'show', 'get').mockReturnValue({ effect: () => hits } as unknown as BattleShow);
      const hitCallback = vi.fn();
      const hitEffData = { name: 'flood', scale: 1 };
      battle.bullets.CreateFullBullet({ id: 1, ownerId: 1, camp: 1, type: 1, speed: 10, hitEffData, hitCallback });
      let frames = 0;
      for (; !hitCallback.mock.calls.length && frames < 100; frames++) battle.step();
      // The counter includes the step in which the hit happens, so one is subtracted. The limit of
      // 100 keeps a missing hit from looping forever. Without hit times from the effect,
      // `HIT_FRAMES` applies.
      return frames - 1;
    };
    expect([framesUntilHit([40]), framesUntilHit([])]).toEqual([40, HIT_FRAMES]);
  });
});

test('a unit killed by poison does not act any more', () => {
  // The full attack of 1000 equals the soldier's HP, so the poison kills it before the queued
  // action can run.
  const poison = { id: 1, effectType: Effect.Poison, attrValue: 10_000, interval: 2 };
  const battle = sampleBattle({ ...tables, DoubleTowerSkillBuffConfig: { 1: poison } });
  const victim = soldierAt(battle, 1, 600);
  const caster = battle.entities.GetChariotEntity(2).GetSnapshotData();
  caster.AttrDict = { [Attr.Attack]: 1000, [Attr.DamageType]: 1 };
  victim.AcceptBuff(1, caster);
  const act = vi.fn();
  victim.addAction(1, act);
  play(battle, 3);
  expect([victim.IsDie, act.mock.calls.length]).toEqual([true, 0]);
});

describe('chariots', () => {
  test('are saved by a protection that their destruction triggers, and otherwise end the battle', () => {
    const battle = sampleBattle({}, { sides: { 1: sideWith({ chariotHp: 100 }), 2: sideWith() } });
    const chariot = battle.entities.GetChariotEntity(1);
    // The first check lets the fatal hit through, the second one finds the protection that the hit
    // has triggered, and the HP stay at 100.
    const immune = vi.spyOn(chariot, 'haveImmuHurtBuff').mockReturnValueOnce(false).mockReturnValueOnce(true);
    chariot.GetHurt(hit(100));
    expect(chariot.GetNowHp()).toBe(100);
    immune.mockReturnValue(false);
    chariot.chiyouShield?.addValue(30.15);
    const ShowFloatLabel = vi.fn();
    Object.assign(chariot, { model: { ShowFloatLabel, showShield() {}, ChangeBar() {} } });
    chariot.GetHurt(hit(50));
    chariot.model = undefined;
    // The shield absorbs 30.15 of the 50 damage, and the remaining 19.85 lower the HP from 100 to
    // 80.15. The labels show both parts rounded.
    expect([chariot.GetNowHp(), chariot.chiyouShield?.value]).toEqual([80.15, 0]);
    expect(ShowFloatLabel.mock.calls.map(([label]) => label)).toEqual(['-30', '-20']);
    battle.entities.GetChariotEntity(2).GetHurt(hit(99_999));
    chariot.GetHurt(hit(81));
    // If both chariots are destroyed at once, the player loses.
    expect(battle.step()).toBe(2);
    expect(battle.step()).toBe(2);
  });

  test('lose HP every second after the time limit of the battle', () => {
    const limit = { time: 2, hpDec: 50, extraCoin: 3, healDec: 3000, chiyouShieldDec: 0 };
    const battle = sampleBattle({}, {}, { longTimeBattleLimit: [limit] });
    const chariot = battle.entities.GetChariotEntity(1);
    const drains: number[] = [];
    const announced = vi.fn();
    battle.events.on('DOUBLETOWER_DECISIVE_BATTLE', announced, {});
    battle.events.on(
      'DOUBLETOWER_CHARIOT_GET_HURT',
      (camp) => void (camp === 1 && drains.push(battle.data.NowFrame)),
      {},
    );
    play(battle, 300);
    // The limit of 2 seconds ends after 120 frames, and the first loss follows one second later,
    // in frame 179. Three losses of 50 HP leave 9850.
    expect([drains, chariot.GetNowHp(), battle.rewards.MyCoin]).toEqual([[179, 239, 299], 9850, 109]);
    expect(announced).toHaveBeenCalledOnce();
    chariot.GetHeal(100, -1);
    // `healDec` takes 3000/10000 from the healing, so 100 become 70.
    expect(chariot.GetNowHp()).toBe(9920);
  });
});
