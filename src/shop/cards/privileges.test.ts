/*
 * Buys each card in a running sandbox game and compares the measured change of every limit with
 * the benefits listed on the card's page. All cases share one player and the cards add up, so each
 * case measures before and after its own purchase. The experience without cards has to be taken
 * first, as the reference for later shares.
 */
import { beforeAll, expect, test } from 'vitest';
import { privilegeOf } from '../../../sandbox/cards';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { records } from '../../core/config/rows';
import { CardPrivilege as By } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { getMaxTimes } from '../../main/tower/floors';
import { Card } from '../shop/rows';
import type { CardPage, CardRight } from './CardPage';
import { FishingCard, LandCard, LifetimeCard, MineCard, MonthCard } from './pages';
import { SuperGiftMainView } from './SuperGiftMainView';

const [EXPERIENCE_PILL, ENERGY_PILL] = [2, 4];

let playing: Playing;
/** The experience without cards. */
let plain: number;
beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
  plain = experience();
});

/** Experience of five boxes. */
function experience(): number {
  let sum = 0;
  playing.server.step(playing.me.id, (context) => {
    // Merges the request handlers of all features into one object, so that both can be called
    // directly within a server step.
    const { openBox, boxReward } = Object.assign({}, ...context.server.features.map(({ requests }) => requests));
    for (let box = 0; box < 5; box++) {
      openBox(context, { count: 1 });
      sum += boxReward(context, {}).rewardInfo.items[0].count;
    }
  });
  return sum;
}

/** What the player can do now, by the privilege that is meant to change it. Shares are in percent, as in the texts. */
function limits(): Record<By, number> {
  // Some limits come from the client's models and others from the server. Experience is a share of
  // `plain`: 1.1 times as much gives 110, so a card that adds a tenth shows a change of 10.
  const { BoxLayerModel: box, ItemModel: items, MineModel: mine, Config } = GameModules;
  const pill = (kind: number) => records(Config.AssetsConfig).find((row) => row.type === 8 && row.subType === kind)!;
  const byServer = (privilege: By) => privilegeOf(playing.context(), privilege);
  return {
    [By.ElixirLimit]: byServer(By.ElixirLimit),
    [By.TowerSweeps]: getMaxTimes(),
    [By.EnergyPillLimit]: items.GetPillCanUseMaxNum(pill(ENERGY_PILL).id)!,
    [By.ExperiencePillLimit]: items.GetPillCanUseMaxNum(pill(EXPERIENCE_PILL).id)!,
    [By.RareMounts]: byServer(By.RareMounts),
    [By.FreeBosses]: box.getMaxSummonFreeCount(),
    [By.MineEnergyLimit]: mine.getMaxEnergy(),
    [By.BoxesAtOnce]: box.getAutoNum(),
    [By.Harvest]: byServer(By.Harvest) / 100,
    [By.BoxExperience]: Math.round((experience() / plain) * 100),
  };
}

/** The benefits on the page of a card. */
async function rightsOn(type: new () => CardPage): Promise<CardRight[]> {
  const view = GameModules.ViewManager.open(SuperGiftMainView, type)!;
  await playing.pass(1);
  const { rightList } = view.commonWin.GetCurViewStackElement() as unknown as CardPage;
  // `getItemAt` is taken off its object here, so the call below has to pass the data provider as
  // `this`.
  const { length, getItemAt } = rightList.dataProvider!;
  return Array.from({ length }, (_, i) => getItemAt.call(rightList.dataProvider, i) as CardRight);
}

test.each([
  ['month', MonthCard, Card.Month],
  ['lifetime', LifetimeCard, Card.Lifetime],
  ['mine', MineCard, Card.Mine],
  ['fishing', FishingCard, Card.Fishing],
  ['land', LandCard, Card.Land],
])('the page of the %s card names exactly the limits that the card changes, and by how much', async (_, type, card) => {
  const before = limits();
  await playing.gm(`rechargeself ${card}`);
  await playing.pass(1);
  const after = limits();
  const changes = Object.keys(after).map((by) => [by, after[Number(by) as By] - before[Number(by) as By]]);
  const rights = await rightsOn(type);
  // The first entry holds the immediate rewards, which the player must own after the purchase.
  expect(rights[0].items!.every(({ id }) => GameModules.ItemModel.GetItemCount(id) > 0)).toBe(true);
  const named = rights.flatMap(({ privilege, value }) => (privilege ? [[privilege, value]] : []));
  // Limits that did not change are dropped, since the page does not name them. Both sides end up
  // with string keys, so their order does not matter.
  expect(Object.fromEntries(named)).toEqual(Object.fromEntries(changes.filter(([, change]) => change)));
});

test('the land card also names the help against thieves if the tables contain no limit', async () => {
  const AGAINST_THIEVES = 30033734;
  const base = GameModules.Config.PlantBaseConfig!;
  const { driveAwayCount } = base;
  base.driveAwayCount = 0;
  // Closes the window first, so that the page is built anew from the changed table.
  GameModules.ViewManager.closeAll();
  const rights = await rightsOn(LandCard);
  // Restored before the check, so a failure leaves the shared table as it was.
  base.driveAwayCount = driveAwayCount;
  expect(rights.some(({ text }) => text === AGAINST_THIEVES)).toBe(true);
});
