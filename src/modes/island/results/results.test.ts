/*
 * Plays a war against the sandbox server and checks the windows for troops, rankings, reports and
 * results. The tests share one session and run in order, so changes made by one remain for the
 * next. They change the state on the server or in the model, let time pass and then read the parts
 * of the open windows.
 */
import { beforeAll, expect, test } from 'vitest';
import { live } from '../../../../sandbox/island/live';
import { playWar } from '../../../../sandbox/island/playWar';
import type { Playing } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { tap } from '../../../ui/testStage';
import { openWindow } from '../../../ui/windows';
import { IslandBarracksPanel } from '../battle/IslandBarracksPanel';
import { IslandReplenishTroopsPanel, IslandSupplyBoxUsePanel } from '../battle/supplies';
import { IslandItem } from '../constants';
import type { IslandModel } from '../war/IslandModel';
import { IslandRankMainWin } from './IslandRankMainWin';
import { IslandRankPanel1, type IslandRankPanel2 } from './IslandRankPanel';
import { type IslandReportPlayerPanel, IslandReportWin } from './IslandReportWin';
import { IslandEndSettlementPanel, IslandSettlementPanel } from './settlements';

let playing: Playing;
/**
 * Read at each call, because the model is needed only after beforeAll has prepared the game.
 */
const model = () => GameModules.IslandModel as IslandModel;
/**
 * Returns the view that the ViewManager holds for a class, so the window has to be opened first.
 */
const shown = <T>(type: abstract new () => T): T => GameModules.ViewManager.getView(type as never) as T;

beforeAll(async () => {
  playing = await playWar();
});

test('troops are refilled from the barracks, and the barracks from supply boxes', async () => {
  playing.server.step(playing.me.id, (context) => {
    // Sets the troops on the server to a known number, from which the refill is counted below.
    live(context)!.war.find(playing.me.id)!.troops = 600;
  });
  await playing.gm(`give ${IslandItem.SupplyBox} 3`);
  playing.server.attemptEach(playing.me.id, 'entered');
  await playing.pass(1);
  openWindow(IslandBarracksPanel);
  await playing.pass(3);
  const panel = shown(IslandBarracksPanel);
  // The number of figures before the refill; it must be smaller afterwards.
  const crew = panel.troopsGr.numChildren;
  expect(crew).toBeGreaterThan(0);
  expect(panel.replenishBtn.enabled).toBe(true);

  openWindow(IslandReplenishTroopsPanel);
  await playing.pass(1);
  const dialog = shown(IslandReplenishTroopsPanel);
  const most = dialog.slider.maximum;
  expect(most).toBe(model().getReplenishMaxCount());
  tap(dialog.useBtn);
  await playing.pass(2);
  // The slider is not moved, so the button must use the maximum that the dialog offers at the
  // start.
  expect(model().troops).toBe(600 + most);
  expect(panel.troopsGr.numChildren).toBeLessThan(crew);
  expect(panel.spineLayer.numChildren).toBe(0);

  // Read after the refill, so that the troops taken out do not hide what the box adds.
  const before = model().getBarracksTroops();
  openWindow(IslandSupplyBoxUsePanel, null, IslandItem.SupplyBox);
  await playing.pass(1);
  tap(shown(IslandSupplyBoxUsePanel).useBtn);
  await playing.pass(1);
  expect(model().getBarracksTroops()).toBeGreaterThan(before);
  expect(GameModules.ItemModel.GetItemCount(IslandItem.SupplyBox)).toBe(2);
});

test('rankings and reports show the results of the war, and without a result none is shown', async () => {
  playing.server.step(playing.me.id, (context) => {
    const me = live(context)!.war.find(playing.me.id)!;
    // Enough credit for first place in the ranking. The own row must show it in full, not
    // shortened.
    me.credit = 1e6;
    const report = { buildingId: me.building, myCredit: 5, myTroops: 80, enemyConsume: 100, enemyTroops: 0 };
    // The defeat is added first and the victory last, so the order in the list can be checked.
    me.reports.push({ ...report, result: 1 }, { ...report, result: 0 });
  });
  openWindow(IslandRankMainWin);
  await playing.pass(2);
  const players = shown(IslandRankMainWin).getSubViewByIndex(0) as IslandRankPanel2;
  expect(players.list.numElements).toBeGreaterThan(0);
  expect([players.selfRankItem1.orderLabel.text, players.selfRankItem1.labCredit0.text]).toEqual(['1', '1000000']);
  // The second argument opens the window at the page of the camps, which has index 1.
  openWindow(IslandRankMainWin, IslandRankPanel1);
  await playing.pass(2);
  const camps = shown(IslandRankMainWin).getSubViewByIndex(1) as IslandRankPanel1;
  expect(camps.list.numElements).toBe(4);
  expect(camps.selfRankItem0.serverNameLabel1.text).toBe(model().getCampName(model().camp));

  openWindow(IslandReportWin);
  await playing.pass(2);
  const reports = shown(IslandReportWin).getSubViewByIndex(0) as IslandReportPlayerPanel;
  // The victory was added last and must be on top, because the panel reverses the list.
  expect(reports.list.dataProvider?.getItemAt(0)).toMatchObject({ result: 0 });

  // The war has no result yet, so loginPop must refuse, and the settlement opened below hides its
  // content.
  expect(IslandEndSettlementPanel.loginPop()).toBe(false);
  openWindow(IslandSettlementPanel);
  await playing.pass(1);
  expect(shown(IslandSettlementPanel).contentGroup.visible).toBe(false);
});

test('the best camps are shown once a day, also with empty ranks', async () => {
  const result = { winCamp: 1, topCamp: [2, 1], winCampScore: 10, selfCredit: 0, selfCampScore: 3 };
  // Puts a finished war directly into the model. The cast is needed because `info` is not
  // accessible through the model's type.
  Object.assign(model(), { info: { ...(model() as unknown as { info: object }).info, stage: 3, result } });
  expect(IslandEndSettlementPanel.loginPop()).toBe(true);
  await playing.pass(1);
  const { imgEmpty1, imgEmpty2, labName0 } = shown(IslandEndSettlementPanel);
  // Two camps fill the first two of three places, so only the last is empty. Camp 2 leads topCamp
  // and has the first name.
  expect([imgEmpty1.visible, imgEmpty2.visible, labName0.text]).toEqual([false, true, model().getCampName(2)]);
  // The second call on the same day must not open the window again.
  expect(IslandEndSettlementPanel.loginPop()).toBe(false);
});
