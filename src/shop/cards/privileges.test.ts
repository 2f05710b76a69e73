import { beforeAll, expect, test } from 'vitest';
import { privilegeOf } from '../../../sandbox/cards';
import { type Playing, startPlaying } from '../../../sandbox/playing';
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
beforeAll(async () => {
  playing = await startPlaying({ level: 60 });
});

function experience(): number {
  let count = 0;
  playing.server.step(playing.me.id, (context) => {
    const { openBox, boxReward } = Object.assign({}, ...context.server.features.map(({ requests }) => requests));
    openBox(context, { count: 1 });
    ({ count } = boxReward(context, {}).rewardInfo.items[0]);
  });
  return count;
}

/** What the player can do now, by the privilege that is meant to change it. */
function limits(): Record<By, number> {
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
    [By.Harvest]: byServer(By.Harvest),
    [By.BoxExperience]: experience(),
  };
}

test.each([
  ['month', MonthCard, Card.Month],
  ['lifetime', LifetimeCard, Card.Lifetime],
  ['mine', MineCard, Card.Mine],
  ['fishing', FishingCard, Card.Fishing],
  ['land', LandCard, Card.Land],
])('the page of the %s card names exactly the limits that the card changes', async (_, type, card) => {
  const before = limits();
  await playing.gm(`rechargeself ${card}`);
  await playing.pass(1);
  const after = limits();
  const changed = Object.keys(after).filter((by) => after[Number(by) as By] !== before[Number(by) as By]);
  const view = GameModules.ViewManager.open(SuperGiftMainView, type)!;
  await playing.pass(1);
  const { rightList } = view.commonWin.GetCurViewStackElement() as unknown as CardPage;
  const { length, getItemAt } = rightList.dataProvider!;
  const rights = Array.from({ length }, (_, i) => getItemAt.call(rightList.dataProvider, i) as CardRight);
  const named = rights.flatMap(({ privilege = [] }) => privilege);
  expect(named.sort((a, b) => a - b).map(String)).toEqual(changed);
});
