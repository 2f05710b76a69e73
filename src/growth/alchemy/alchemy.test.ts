import { beforeAll, describe, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { Tries } from './messages';
import { costOf, EXPERIENCE, type FormulaRow, formulas, levelBonus, qualityChances, Stop, successRate } from './rules';

const [SPIRIT, TRUTH, BLOOD, ASCENT] = [120_141, 120_142, 120_341, 120_441];
const tables = () => GameModules.Config;
const formula = (id: number): FormulaRow => tables().AlchemyFormulaConfig![id]!;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  await playing.pass(2);
});

const fill = async (id: number, tries: number): Promise<void> => {
  if (!held(id)) await playing.gm(`give ${id} 1`);
  for (const cost of costOf(formula(id), tries)) {
    const missing = cost.count - held(cost.id);
    if (missing) await playing.gm(`give ${cost.id} ${missing}`);
  }
};

/** Both sides know the same level. */
function agree(): void {
  const { lv, exp } = playing.me.alchemy;
  expect([GameModules.AlchemyModel.getLv(), GameModules.AlchemyModel.getExp()]).toEqual([lv, exp]);
}

test('the cauldron comes with a formula and herbs for it', () => {
  expect(held(SPIRIT)).toBe(1);
  expect(costOf(formula(SPIRIT), 10).every(({ id, count }) => held(id) >= count)).toBe(true);
});

test('each try takes its herbs and teaches something, whether it succeeds or not', async () => {
  await fill(SPIRIT, 20);
  let reply: Tries | undefined;
  GameModules.AlchemyModel.sendGenerate(SPIRIT, 20, (tries) => (reply = tries));
  await playing.pass(1);
  const items = reply!.rewardInfo!.items!;
  const pills = items.filter(({ id }) => id !== EXPERIENCE);
  expect(pills.reduce((sum, { count }) => sum + count, 0)).toBe(20 - reply!.failed);
  expect(items.find(({ id }) => id === EXPERIENCE)!.count).toBe(200);
  expect(costOf(formula(SPIRIT), 20).map(({ id }) => held(id))).toEqual([0]);
  // 100 take him to the second level.
  expect(GameModules.AlchemyModel.getLv()).toBe(2);
  agree();
});

describe('a long run of tries', () => {
  const run = async (id: number, count: number, auto: number, wish = 0): Promise<Tries | 'failed' | undefined> => {
    let end: Tries | 'failed' | undefined;
    GameModules.AlchemyModel.sendAutoGenerate(
      id,
      count,
      auto,
      (tries) => (end = tries),
      () => (end = 'failed'),
      wish,
    );
    await playing.pass(1);
    return end;
  };

  test('ends with the materials, or is refused when all of them are asked for', async () => {
    await fill(SPIRIT, 3);
    expect(await run(SPIRIT, 5, 0)).toBe('failed');
    expect(await run(SPIRIT, 5, 1)).toMatchObject({ count: 3, stop: Stop.Materials });
    expect(await run(SPIRIT, 5, 1)).toEqual({ count: 0, failed: 0, stop: Stop.Materials });
  });

  test('ends with the wished quality, and takes no herbs for what did not happen', async () => {
    await fill(SPIRIT, 99);
    const { count, stop } = (await run(SPIRIT, 99, 1, 2)) as Tries;
    expect(stop).toBe(Stop.Wish);
    const [{ id, count: each }] = formula(SPIRIT).consumes;
    expect(held(id)).toBe(each * (99 - count));
  });

  test('makes no more elixirs than a life bears', async () => {
    await fill(BLOOD, 99);
    const [pill] = Object.values(formula(BLOOD).qualityWeights);
    const { count, failed, stop } = (await run(BLOOD, 99, 1)) as Tries;
    expect([count - failed, stop]).toEqual([20, Stop.Limit]);
    GameModules.ItemModel.sendUseItem(pill!.id, 20);
    await playing.pass(1);
    expect(GameModules.AlchemyModel.getAlchemyAttrMap()).toMatchObject({ 1: 6000 });
    expect(await run(BLOOD, 9, 1)).toEqual({ count: 0, failed: 0, stop: Stop.Limit });
  });
});

test('what he does not own, or cannot pay, is refused', async () => {
  let failed = 0;
  for (const [id, count] of [
    [TRUTH, 1],
    [SPIRIT, 0],
    [SPIRIT, 100],
    [999, 1],
  ]) {
    GameModules.AlchemyModel.sendGenerate(id, count, undefined, () => failed++);
    await playing.pass(1);
  }
  expect(failed).toBe(4);
});

test('the odds that are shown are all there is, and they come true', async () => {
  for (const row of formulas(tables()))
    for (let level = 1; level <= 15; level++) {
      const chances = qualityChances(tables(), level, row);
      expect(chances.every(({ base, added }) => base >= 0 && added >= 0)).toBe(true);
      expect(chances.reduce((sum, { base, added }) => sum + base + added, 0)).toBe(10_000);
    }
  const { alchemy } = await import('../../../sandbox/alchemy');
  const { server, me } = playing;
  const counts: Record<number, number> = {};
  const tries = 99 * 1000;
  let succeeded = 0;
  server.step(me.id, (context) => {
    const { player } = context;
    player.alchemy.lv = 15;
    player.items[ASCENT] = 1;
    for (const { id, count } of costOf(formula(ASCENT), tries)) player.items[id] = count;
    for (let i = 0; i < 1000; i++) {
      const { rewardInfo, failed } = alchemy.requests!.alchemyMake!(context, { id: ASCENT, count: 99 })!;
      succeeded += 99 - failed;
      for (const { id, count } of rewardInfo!.items!) counts[id] = (counts[id] ?? 0) + count;
    }
  });
  expect(succeeded / tries).toBeCloseTo(successRate(tables(), 15, formula(ASCENT)) / 10_000, 1.9);
  for (const { quality, base, added } of qualityChances(tables(), 15, formula(ASCENT)))
    expect(counts[formula(ASCENT).qualityWeights[quality]!.id] / succeeded, `quality ${quality}`).toBeCloseTo(
      (base + added) / 10_000,
      1.9,
    );
});

test('a level helps with its own stage and those below it', () => {
  const own = {
    AlchemyRoleConfig: Object.fromEntries(
      [
        [4, 500],
        [4, 1500],
        [7, 700],
        [10, 900],
      ].map(([minStage, addSucceed], i) => [i + 1, { minStage, addSucceed }]),
    ),
  } as never;
  expect([1, 2, 3, 4].map((level) => [4, 7, 10].map((stage) => levelBonus(own, level, stage)))).toEqual([
    [500, 0, 0],
    [1500, 0, 0],
    [1500, 700, 0],
    [1500, 700, 900],
  ]);
});
