/*
 * Checks how fights are planned: which attacks are chosen, how the blows are spread over them and
 * how much health the opponent gets. Small config tables and a map of people stand in for the
 * game's modules and are installed again before each test. The helper's memory of the player's
 * first critical attack is not reset, so the order of the fights with `me` matters.
 */
import { beforeEach, expect, test } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { ShowDataKey } from '../../ui/spine';
import { GameMap } from '../map/GameMap';
import { WeaponAnimType } from './attackRows';
import { type FightRequest, IdleFightHelper } from './IdleFightHelper';

const WEAPON = 30401;
/**
 * The names tell the rows apart in the results. `both` covers two blows, and `hard` can be chosen
 * only for a critical one.
 */
const rows = {
  1: { atkAnim: 'one', costCount: 1 },
  2: { atkAnim: 'two', costCount: 1 },
  3: { atkAnim: 'both', costCount: 2 },
  4: { atkAnim: 'hard', onlyCrit: 1 },
};
const at = (x: number, y: number) => ({ x, y, bone: () => null, m_Info: { roleShowData: {} } });
const people: Record<string, unknown> = { me: at(600, 96), other: at(600, 96), creep: at(160, 96) };

const fight = (more: Partial<FightRequest> = {}) =>
  IdleFightHelper.CreateRandActionData({
    idA: 'other',
    idB: 'creep',
    atk: 100,
    critRatio: 0,
    count: 3,
    lev: 5,
    randSeed: 42,
    ...more,
  });
/**
 * Reduces each step to its animation followed by its damage, for example `['both', -133, -133]`.
 */
const blowsOf = (made: ReturnType<typeof fight>) =>
  made!.fightData.map(({ effCfg, stepDamage }) => [effCfg!.atkAnim, ...stepDamage.map(({ damage }) => damage)]);

beforeEach(() => {
  Object.assign(GameModules, {
    Config: {
      EffectConfig: {
        7: { [WeaponAnimType.dao]: rows, [WeaponAnimType.none]: { 1: { atkAnim: 'suit', costCount: 1 } } },
      },
      FashionDressConfig: { 77: { atkEffectid: 9 } },
      AppearanceConfig: { [WEAPON]: { wuqiEffectId: 7 }, 500: { wuqiEffectId: 8 } },
    },
    ActorModel: { actorID: 'me' },
    RaidMgr: { mMapRaid: { GetEntity: (handle: string) => people[handle] } },
  });
  // The sizes must agree: 20 by 10 cells of 64 px make 1280 by 640 px.
  const size = { width: 1280, height: 640, realWidth: 20, realHeight: 10, blockw: 64, blockh: 64 };
  GameMap.parserBytes({ ...size, datas: [] });
});

test("all clients compute the same fight, and the player's first single attack is critical", () => {
  const [one, again] = [fight(), fight()];
  expect(one).toEqual(again);
  // The health lies between the damage before the last blow and the total: 266 <= 361 < 399.
  expect([one!.totalHp, blowsOf(one)]).toEqual([
    361,
    [
      ['both', -133, -133],
      ['two', -133],
    ],
  ]);
  const first = fight({ idA: 'me' });
  expect([first!.totalHp, blowsOf(first)]).toEqual([
    478,
    [
      ['both', -133, -133],
      ['hard', -266],
    ],
  ]);
  // The player's second fight has no forced critical attack and equals that of anybody else.
  expect(blowsOf(fight({ idA: 'me' }))).toEqual(blowsOf(one));
});

test('exactly the last attack defeats the opponent, for any seed', () => {
  // The number of blows runs from 1 to 7 along with the seeds, so fights with a single blow are
  // covered too.
  for (let randSeed = 0; randSeed < 500; randSeed++) {
    const made = fight({ randSeed, critRatio: 30, count: 1 + (randSeed % 7) })!;
    const damage = made.fightData.flatMap(({ stepDamage }) => stepDamage.map((blow) => -blow.damage));
    const all = damage.reduce((sum, value) => sum + value, 0);
    expect(damage).toHaveLength(1 + (randSeed % 7));
    // The total must exceed the health, while the total without the last blow must not.
    expect([all > made.totalHp, all - damage.at(-1)! <= made.totalHp]).toEqual([true, true]);
  }
});

test('an unknown weapon or creature only cancels its fight', () => {
  expect(fight({ idB: 'gone' })).toBeUndefined();
  // Weapon 500 leads to effect 8, which has no rows. The steps are still made, but without
  // `effCfg`.
  people.archer = { ...at(600, 96), m_Info: { roleShowData: { [ShowDataKey.wuqi]: 500 } } };
  expect(fight({ idA: 'archer' })!.fightData.map(({ effCfg }) => effCfg)).toEqual([undefined, undefined, undefined]);
});

test('a suit with its own attack does not use the weapon', () => {
  // Suit 77 has an `atkEffectid`, which selects the `none` group instead of `dao`.
  people.dressed = { ...at(600, 96), m_Info: { roleShowData: { [ShowDataKey.suitId]: 77 } } };
  expect(blowsOf(fight({ idA: 'dressed', count: 1 }))).toEqual([['suit', -133]]);
});
