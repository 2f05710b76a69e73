/*
 * Sends rarely used requests through the client's models to the sandbox server and checks the
 * outcome. Each case runs the same way: build it, create the situation by a GM command or
 * `prepare`, call the model, then compare the state with `wanted`. All cases share one player and
 * run in order, so a case can build on what an earlier one left behind.
 */
import { beforeAll, expect, test } from 'vitest';
import type { Context } from '../sandbox/core/Context';
import { newsOf } from '../sandbox/curios/market';
import { countOf, give } from '../sandbox/items/counts';
import { type Playing, startPlaying } from '../sandbox/testing/playing';
import { Item } from './core/ids';
import { GameModules } from './core/modules/GameModules';
import { Recover } from './modes/dungeon/messages';
import { TeamFightEquipItemType } from './modes/teamfight/run/rules';

// Requests for which a player needs luck, long preparation or a certain host. Each one must succeed, and the client must know the result.

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 80 });
  await playing.pass(2);
  await playing.gm('give 1 100000');
});

/**
 * Changes the player's state directly on the server. Cases in which the client's model must know
 * the change beforehand also push it.
 */
const step = (act: (context: Context) => void) => playing.server.step(playing.me.id, act);
const amount = (id: number): number => countOf(playing.context(), id);
const SHOP = 1;

interface Case {
  /** GM command that creates the situation. `prepare` does the rest. */
  gm?: string;
  prepare?(context: Context): void;
  act(): unknown;
  /** The changed values on the server and on the client. */
  result(): unknown[];
  wanted: unknown[];
}

/**
 * The cases are functions because `playing` is set only in `beforeAll`, whereas `test.each` reads
 * this table while the tests are being collected. Starting values, such as the amount of jade, are
 * thus read right before the case runs.
 */
const cases: Record<string, () => Case> = {
  curioEye: () => ({
    prepare(context) {
      // One use must take 10,000 of this, leaving 2000 on both sides.
      context.player.curios.xray = 12_000;
      context.push('curios', newsOf(context));
    },
    act: () => GameModules.CuriosModel.sendUseEye(SHOP, () => {}),
    result: () => [
      playing.me.curios.cabinets[SHOP].isSeen,
      playing.me.curios.xray,
      GameModules.CuriosModel.curiosData!.xray,
    ],
    wanted: [true, 2000, 2000],
  }),
  // `curioEye` has left this shop's cabinet seen, so `false` shows a change.
  curioPass: () => ({
    act: () => GameModules.CuriosModel.sendpass(SHOP, () => {}),
    result: () => [playing.me.curios.cabinets[SHOP].isSeen],
    wanted: [false],
  }),
  teamFightBuy: () => ({
    gm: 'teamfight 3',
    act: () => GameModules.TeamFightModel.sendBuyItem(0),
    result: () => [playing.me.teamFight.run!.shopItems[0], GameModules.TeamFightModel.roundInfo!.shopItems[0]],
    wanted: [null, null],
  }),
  teamFightSell: () => {
    const { hero } = TeamFightEquipItemType;
    // The run comes from the GM command of `teamFightBuy`, so this case needs that one before it.
    // `slice` below copies the rest of the pack now, before the sale.
    const pack = playing.me.teamFight.run!.pack[hero];
    return {
      act: () => GameModules.TeamFightModel.sendShellItem(0, pack[0].id, hero),
      result: () => [playing.me.teamFight.run!.pack[hero], GameModules.TeamFightModel.roundInfo!.pack[hero]],
      wanted: [pack.slice(1), pack.slice(1)],
    };
  },
  dungeonRecover: () => {
    const jade = amount(Item.Jade);
    return {
      prepare(context) {
        // Both recoveries together must cost 60 jade. Afterwards `times` must be gone, not 0.
        context.player.dungeon.recovers = { [Recover.Bosses]: { times: 2, remain: 0 } };
      },
      act: () => GameModules.DungeonRaidModel.sendRewardRecover(Recover.Bosses),
      result: () => [playing.me.dungeon.recovers[Recover.Bosses], amount(Item.Jade)],
      wanted: [{ remain: 0 }, jade - 60],
    };
  },
  towerSkill: () => ({
    prepare(context) {
      const [id] = Object.keys(context.tables.TowerSkillConfig!).map(Number);
      // There is a single offer and a single choice: taking it must bring `choices` to 0 and fill
      // one slot at level 1.
      Object.assign(context.player.climbing, { hasBegun: true, offers: [id], choices: 1, maxLevel: 10 });
      context.push('climbingTower', context.player.climbing);
    },
    act: () => GameModules.ClimbingTowerModel.sendSelectSkill(0, 0),
    result: () => [
      playing.me.climbing.choices,
      playing.me.climbing.slots.length,
      GameModules.ClimbingTowerModel.getSkillSoltAttrData(0)?.level,
    ],
    wanted: [0, 1, 1],
  }),
  topCombatFirstReward: () => ({
    gm: 'ladder 1',
    act: () => GameModules.TopCombatModel.sendUpdateFirstReward(1),
    result: () => [playing.me.topCombat.records, GameModules.TopCombatModel.isAchieveRewradRecevie(1)],
    wanted: [[1], true],
  }),
  gemRecipe: () => {
    const [recipe] = Object.values(GameModules.Config.GemComposeConfig!);
    const { id, consume } = recipe!;
    return {
      prepare: (context) => give(context, consume),
      act: () => GameModules.GemModel.sendSpecialCompose(id, 1, true),
      result: () => [
        playing.me.gems.gems.filter((gem) => gem.id === id).length,
        GameModules.GemModel.getGemCount(id, false),
      ],
      wanted: [1, 1],
    };
  },
  petReplace: () => {
    const rows = Object.values(GameModules.Config.PetConfig!).filter((row) => row!.swapCost && row!.swapCostItem);
    // Takes the first two swappable pets of equal quality: one is given, the other is wished for.
    // Wishes are stored by quality, so the two must match.
    const [pet, wish] = rows.filter((row) => row!.quality === rows[0]!.quality).map((row) => row!.id);
    return {
      prepare(context) {
        const { swapCostItem, quality } = rows[0]!;
        context.player.pets.wish[quality] = wish;
        give(context, [{ id: pet, count: 1 }, swapCostItem!]);
      },
      // `newest` is read at this point, after `give` has added the pet. The same uid must then
      // carry the wished id.
      act: () => GameModules.PetModel.sendPetSwap(1, playing.me.pets.newest, []),
      result: () => [
        playing.me.pets.pets.find(({ uid }) => uid === playing.me.pets.newest)!.id,
        GameModules.PetModel.getPetDataByUid(playing.me.pets.newest)?.id,
      ],
      wanted: [wish, wish],
    };
  },
  bloodlineSpecial: () => {
    const { BloodlineConfig, BloodlineBaseConfig } = GameModules.Config;
    // `Object.values` returns a new array, so sorting it does not reorder the config.
    const best = Object.values(BloodlineConfig!).sort((a, b) => b!.quality - a!.quality)[0]!;
    return {
      prepare: (context) => give(context, [{ id: best.id, count: 1 }, BloodlineBaseConfig!.specialRefine!]),
      act: () => GameModules.BloodlineModel.sendSpecialRefining(playing.me.bloodlines.newest, 0),
      result: () => [
        playing.me.bloodlines.bloodlines.at(-1)!.refineList.length,
        GameModules.BloodlineModel.getBloodlineDataByUid(playing.me.bloodlines.newest)?.refineList.length,
      ],
      wanted: [1, 1],
    };
  },
  dressStarUp: () => ({
    prepare: (context) =>
      give(context, [
        { id: 28301, count: 1 },
        { id: Item.Silk, count: 500 },
        { id: Item.Dye, count: 500 },
      ]),
    act: () => GameModules.FashionModel.sendDressStarUp(28301, 1),
    result: () => [playing.me.looks.dressLevels, GameModules.FashionModel.getFashionStarLevel(28301)],
    wanted: [{ 28301: 1 }, 1],
  }),
  suitColorUnlock: () => {
    // Picks a suit whose color 1 has a cost, since the request below unlocks color 1.
    const suit = Object.values(GameModules.Config.FashionColorConfig!).find((colors) => colors![1]?.cost)!;
    const { id, cost, fashionIds } = suit[1]!;
    return {
      prepare: (context) => give(context, [{ id, count: 1 }, cost!]),
      act: () => GameModules.FashionModel.sendSuitColorUnlock(id, 1),
      result: () => fashionIds.map((look) => playing.me.looks.owned.includes(look)),
      wanted: fashionIds.map(() => true),
    };
  },
  shareReward: () => ({
    prepare(context) {
      // Set without a push, since the result is checked on the server alone.
      context.player.invite.shares.total = 99;
    },
    act: () => GameModules.InviteModel.SendGetShareReward(1),
    result: () => [playing.me.invite.shares.rewarded],
    wanted: [[1]],
  }),
  inviteRebate: () => {
    const jade = amount(Item.Jade);
    return {
      gm: 'friend 100',
      // The GM command runs after the case is built, so `friends[0]` must be read here, when the
      // request is made.
      act: () => GameModules.InviteModel.SendGetInviteRebate(playing.me.invite.friends[0].id, 0),
      result: () => [playing.me.invite.friends[0].spent, amount(Item.Jade) > jade],
      wanted: [0, true],
    };
  },
};

test.each(Object.entries(cases))('%s succeeds', async (_name, make) => {
  const { gm, prepare, act, result, wanted } = make();
  // The order matters: `make` has read the starting values, the situation is created next, and the
  // pause gives the client time to receive it before `act` uses its models.
  if (gm) await playing.gm(gm);
  if (prepare) step(prepare);
  await playing.pass(0.5);
  act();
  await playing.pass(0.6);
  expect(result()).toEqual(wanted);
  GameModules.ViewManager.closeAll();
});
