/*
 * Checks the hero rules in two ways: as plain functions on tiny hand-made tables, and through a
 * client model that plays against a simulated server. The server group starts one session before
 * its tests and shares it, so heroes, items and line-ups left by one test are the starting point
 * of the next. Two of its tests compare the client's record with the server's, which reveals
 * predictions of the client that the server did not follow.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { chanceFrom } from '../../../../sandbox/chance';
import { powerOf } from '../../../../sandbox/core/strength';
import { playerSide } from '../../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { bestOf, drawHero, newPool, poolRow, turnsInto, wishes } from '../summon/pools';
import { levelUpCosts, resetCosts } from './growing';
import { placed, remove, slotOf } from './plans';
import {
  type Hero,
  LEGEND,
  PACT,
  qualityOf,
  SAND,
  SEAL,
  type ValhallaInfo,
  type ValhallaTables,
  valuesOf,
} from './rules';

/**
 * The overrides are spread last, so they win over the defaults of an untouched card.
 */
const card = (uid: number, id: number, more: Partial<Hero> = {}): Hero => ({
  ...{ uid, id, level: 1, star: 0, lock: false, attrUpgrades: null },
  ...more,
});

describe('rules', () => {
  // Holds just the rows needed here, hence the cast. One crystal 73 is worth three of 72, and one
  // 72 is worth four of 71.
  const tables = {
    ValhallaConfig: { 30: { quality: 4 } },
    ValhallaBaseConfig: { exchangeCount: { 73: { id: 72, count: 3 }, 72: { id: 71, count: 4 } } },
    ValhallaStarConfig: { 4: { 0: { levelLimit: 20 }, 2: { levelLimit: 40 } } },
    ValhallaLevelConfig: {
      4: {
        1: {
          costs: [
            { id: 72, count: 2 },
            { id: 73, count: 5 },
          ],
        },
      },
    },
    ValhallaResetConfig: {
      4: { baseCosts: [{ id: 1, count: 7 }], starCosts: [{ id: 2, count: 3 }], levelCosts: [{ id: 2, count: 1 }] },
    },
  } as unknown as ValhallaTables;

  test('missing crystals are replaced by those of the next kinds', () => {
    const held: Record<number, number> = { 73: 2, 72: 4 };
    // Three of the five crystals 73 are missing and become 3 × 3 = 9 of kind 72. That makes 2 + 9
    // = 11, of which 4 are held; the other 7 become 7 × 4 = 28 of kind 71. None of those is held,
    // but the last kind has no replacement and is demanded as it is.
    expect(levelUpCosts(tables, card(1, 30), (id) => held[id] ?? 0)).toEqual([
      { id: 71, count: 28 },
      { id: 72, count: 4 },
      { id: 73, count: 2 },
    ]);
    // Level 20 is the limit for quality 4 without stars, and the table has no cost row for it
    // either.
    expect(levelUpCosts(tables, card(1, 30, { level: 20 }), () => 0)).toEqual([]);
  });

  test('the cost of a reset depends on stars and levels, and is 0 for an unchanged hero', () => {
    expect(resetCosts(tables, card(1, 30))).toEqual([]);
    // Stars and levels both cost item 2 here, so they merge into one stack: 2 stars × 3 + 10
    // gained levels × 1 = 16. The base cost is added once.
    expect(resetCosts(tables, card(1, 30, { star: 2, level: 11 }))).toEqual([
      { id: 1, count: 7 },
      { id: 2, count: 16 },
    ]);
  });

  test('a skill stays in the plan while one of its heroes is in it', () => {
    // Both cards are of kind 30. Kind 40 has a skill in use but no card, to show that removing
    // other cards leaves it alone.
    const plan = { id: 0, equippedMap: { 0: 5, 1: 6 }, skillHeroIds: [40, 30, -1] };
    const info = { valhalla: [card(5, 30), card(6, 30)], planInfo: [plan] } as unknown as ValhallaInfo;
    remove(info, [5]);
    expect(info.planInfo[0]).toMatchObject({ equippedMap: { 1: 6 }, skillHeroIds: [40, 30, -1] });
    remove(info, [6]);
    expect(info.planInfo[0]).toMatchObject({ equippedMap: {}, skillHeroIds: [40, -1, -1] });
  });

  test('a replaced hero moves to the slot from which the new one came', () => {
    const plan = { id: 0, equippedMap: { 0: 5, 1: 6 }, skillHeroIds: [] };
    // The same plan is passed three times, so these results also require that the function returns
    // a new plan and leaves its argument unchanged.
    expect(placed(plan, 5, 1).equippedMap).toEqual({ 0: 6, 1: 5 });
    // Card 7 comes from outside the plan and has no slot to offer, so card 6 drops out.
    expect(placed(plan, 7, 1).equippedMap).toEqual({ 0: 5, 1: 7 });
    expect(placed(plan, 6, -1).equippedMap).toEqual({ 0: 5 });
  });
});

describe('with the server', () => {
  let playing: Playing;
  // These are functions because the modules are to be read inside the tests, after the session has
  // started.
  const model = () => GameModules.ValhallaModel;
  const tables = () => GameModules.Config;
  const heroes = () => model().GetAllHero();
  beforeAll(async () => {
    // Some compared members are this client's own.
    playing = await startPlaying({ lean: false });
    await playing.gm('level 60');
    await playing.pass(2);
    for (const item of [71, 72, 73, 80, 81, 82, SEAL, PACT, SAND]) await playing.gm(`give ${item} 100000`);
    await playing.pass(1);
  });

  /** Checks that client and server have the same heroes, plans and power. */
  function agree(when: string): void {
    // The server's counter for uids has no counterpart in the client. The current plan is taken
    // out of the client's data because the server keeps it with the equipment choices; it is
    // compared separately below.
    const { newest: _newest, ...record } = playing.me.valhalla;
    const { curPlan, ...info } = model().getBaseInfo()!;
    // Array comparison depends on the order, but the order of the cards carries no meaning here,
    // so both sides are sorted by uid.
    const sorted = ({ valhalla, ...others }: typeof record) => ({
      ...others,
      valhalla: [...valhalla].sort((a, b) => a.uid - b.uid),
    });
    expect(sorted(info), when).toEqual(sorted(record));
    expect(curPlan, when).toBe(playing.me.equip.choices[playing.me.equip.plan].valhalla ?? 0);
    expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
  }

  test('after random taps on a bad connection client and server agree', async () => {
    const { server, pass } = playing;
    agree('at first');
    const chance = chanceFrom(7);
    // Gives a whole number from 0 to count − 1. For example, any(12) − 1 runs from −1, which takes
    // a hero out, to slot 10.
    const any = (count: number): number => Math.floor(chance() * count);
    const one = () => heroes()[any(heroes().length)]?.uid ?? 1;
    // Looks for another card of the same kind, as a star upgrade consumes one. Without a match it
    // returns a random card, possibly the same one, so unsuitable requests are tried too.
    const twin = (uid: number) =>
      heroes().find((other) => other.uid !== uid && other.id === model().GetValhallaData(uid)?.id)?.uid ?? one();
    // A deed behind "any(9) ||" runs only when the number is 0, about once in nine picks. This
    // keeps deeds that empty the line-up or use up cards from dominating.
    const deeds = [
      () => model().sendValhallaSummon(1 + any(3), any(2) ? 5 : 1, any(2) * 4),
      () => model().sendHeroEquip(one(), any(12) - 1),
      () => model().sendAutoEquip(0),
      () => any(9) || model().sendAllTakeOff(),
      () => model().sendLevelUp(one()),
      () => model().sendHeroLock(one(), !any(3)),
      () => {
        const uid = one();
        model().sendStarUp(uid, [twin(uid)]);
      },
      () => any(5) || model().sendValhallaDecompose([one(), one()]),
      () => model().sendValhallaReset(one()),
      () =>
        model().sendValhallaSkillEquip(
          model()
            .getOptionalSkills()
            .slice(any(3), 3)
            .map(({ id }) => id),
        ),
      () => any(9) || model().sendAtlasReward(-1),
      () => any(9) || GameModules.PresetModel.sendChangeMainPlan(any(3)),
      () => any(5) || GameModules.ShopModel.sendBuyItem(1202, 1),
      () => model().sendChangePlan(any(3)),
    ];
    for (let i = 0; i < 150; i++) {
      // About one round in six refuses equipping, summoning and star upgrades, so that the client
      // has to take back what it already shows.
      server.trouble = any(6) ? {} : { valhallaEquip: 'refused', valhallaSummon: 'refused', valhallaStarUp: 'refused' };
      for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
      // Waits 0 to 0.3 seconds, so new taps can come while earlier answers are still pending.
      await pass(0.1 * any(4));
      // Compares only in every tenth round, starting with round 0, after a longer wait for
      // outstanding answers.
      if (i % 10) continue;
      await pass(0.8);
      agree(`after ${i} rounds`);
    }
    server.trouble = {};
    await pass(2);
    // Guards against a run in which most requests came to nothing and both sides agreed trivially.
    expect(heroes().length).toBeGreaterThan(30);
    expect([heroes().some(({ star }) => star), heroes().some(({ level }) => level > 1)]).toEqual([true, true]);
  });

  test('heroes that were locked, equipped or consumed after their selection are not consumed', async () => {
    const { server, me, pass } = playing;
    // Sends the message directly instead of using the model's method, so the server has to judge
    // the selection itself. Returns how many cards it took.
    const ask = async (costs: number[], equipped: number[] = []) => {
      const before = me.valhalla.valhalla.length;
      GameModules.ValhallaModel.Rpc(4104, { costs, equipped });
      await pass(1);
      return before - me.valhalla.valhalla.length;
    };
    // Must be read before the step below, which raises the counter by one for each of the three
    // cards.
    const first = me.valhalla.newest + 1;
    const [locked, standing, free] = [first, first + 1, first + 2];
    server.step(me.id, ({ player }) => {
      const some = [0, 1, 2].map(() => card(++player.valhalla.newest, 126_131));
      some[0].lock = true;
      player.valhalla.valhalla.push(...some);
      player.valhalla.planInfo[0] = { ...player.valhalla.planInfo[0], equippedMap: { 0: some[1].uid } };
    });
    // One unsuitable card stops the whole request; the free card is kept as well.
    expect(await ask([locked, free])).toBe(0);
    expect(await ask([standing, free])).toBe(0);
    // An equipped card is accepted once the request also names it as equipped. Both cards go,
    // which is why the free one can't be consumed again in the next request.
    expect(await ask([free, standing], [standing])).toBe(2);
    expect(await ask([free])).toBe(0);
    expect(me.valhalla.planInfo.every((plan) => slotOf(plan, standing) === -1)).toBe(true);
  });

  test('a hero of quality 7 becomes a legend and keeps his skill and crystals', async () => {
    const { server, me, pass } = playing;
    // The first card is promoted; the second, of the same kind, is the one consumed for it.
    const [hero, own] = [card(9001, 126_171, { level: 74, star: 5 }), card(9002, 126_171)];
    server.step(me.id, ({ player }) => {
      player.valhalla.valhalla.push(hero, own);
      player.valhalla.planInfo = player.valhalla.planInfo.map((plan) => ({
        ...plan,
        equippedMap: { 0: 9001 },
        skillHeroIds: [126_171, -1, -1],
      }));
    });
    await playing.gm('heroes 1');
    await pass(1);
    const pure = GameModules.ItemModel.GetItemCount(73);
    model().sendEnhance(hero.uid, [own.uid], [], 1);
    await pass(1);
    const legend = model().GetValhallaData(hero.uid)!;
    // The card keeps its uid while its kind changes, and level and star start again.
    expect([qualityOf(tables(), legend.id), legend.level, legend.star]).toEqual([LEGEND, 1, 0]);
    expect(model().GetPlanById(0)).toMatchObject({ equippedMap: { 0: 9001 }, skillHeroIds: [legend.id, -1, -1] });
    // The crystals spent on reaching level 74 come back, since the level is lost.
    expect(GameModules.ItemModel.GetItemCount(73)).toBeGreaterThan(pure + 100);
    agree('after the promotion');
    model().sendChangePlan(0);
    await pass(1);
    const side = playerSide(playing.context());
    // Only one of the three skill places is filled; the places with −1 must not reach the fight.
    expect(side.entity.showInfo?.valhallaSkills).toHaveLength(1);
    expect(side.contender.helpers?.some(({ pos }) => pos === 10_501)).toBe(true);
  });

  test('a hero who arrives without further data is in the hand-book', async () => {
    const id = valuesOf(tables().ValhallaConfig).find((row) => !model().CheckHeroUnlock(row.id))!.id;
    const hero = { uid: 99_999, id, level: 1, star: 0, lock: false, attrUpgrades: null };
    // Pushes only the card, without the list of unlocked kinds, so the client has to add the kind
    // itself. The server's own record is not changed, so the two sides differ from here on.
    playing.server.step(playing.me.id, ({ push }) => push('valhallaChange', { valhalla: [hero] }));
    await playing.pass(0.5);
    expect(model().CheckHeroUnlock(id)).toBe(true);
  });

  test('heroes follow the published chances, and wished ones come first', () => {
    const all = tables();
    for (const pool of [1, 2, 3]) {
      const row = poolRow(all, pool)!;
      const random = chanceFrom(pool);
      const state = newPool();
      state.wish = wishes(all, row, [126_172, 126_162]);
      const counts: Record<number, number> = {};
      const came = new Set<number>();
      let most = 0;
      for (let i = 0; i < 100_000; i++) {
        const id = drawHero(all, row, state, random);
        const quality = qualityOf(all, id);
        // The draw reads this count but the test advances it, starting again at 0 after a hero of
        // the best quality.
        state.count = quality === bestOf(row) ? 0 : state.count + 1;
        most = Math.max(most, state.count);
        counts[quality] = (counts[quality] ?? 0) + 1;
        came.add(id);
      }
      // The longest series without the best quality must reach the guaranteed limit exactly,
      // neither exceeding it nor stopping short.
      expect(most).toBe(row.sure);
      // Rates are per 10,000, so counts from 100,000 draws are divided by 10. A deviation below 50
      // means less than half a percentage point.
      for (const [quality, rate] of Object.entries(row.callRateShow2))
        expect(Math.abs(counts[Number(quality)] / 10 - rate), `pool ${pool}, quality ${quality}`).toBeLessThan(50);
      // The wished kind appears, and the other one never does in the whole run.
      if (pool === 3) expect([came.has(126_172), came.has(126_171)]).toEqual([true, false]);
      if (pool === 2) expect([came.has(126_162), came.has(126_161)]).toEqual([true, false]);
    }
  });
});

test('summoned heroes and items up to the chosen quality become materials or their price', () => {
  const [HERO, PRICED, THING] = [1, 2, 3];
  const [price, material] = [5, 6].map((id) => ({ id, count: 1 }));
  const tables = {
    ValhallaConfig: { [HERO]: { quality: 5 }, [PRICED]: { quality: 5 } },
    ValhallaReturnConfig: { 5: { 1: { returnItem: material } } },
    AssetsConfig: { [HERO]: { quality: 5 }, [PRICED]: { quality: 5, price }, [THING]: { quality: 3, price } },
  } as never;
  // A price applies even to a new hero, while a new hero without a price is kept. A limit below
  // the quality, such as 4 for quality 5, changes nothing.
  for (const [id, isNew, upTo, part] of [
    [HERO, false, 5, material],
    [HERO, false, 4, undefined],
    [HERO, true, 5, undefined],
    [PRICED, true, 5, price],
    [THING, false, 5, price],
    [THING, false, 0, undefined],
  ] as const)
    expect(turnsInto(tables, id, isNew, upTo), `${id} ${isNew} ${upTo}`).toEqual(part);
});
