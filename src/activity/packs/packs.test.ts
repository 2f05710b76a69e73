/*
 * Plays the gift events in a running sandbox game, both through the activity data and by taps in
 * the windows. One player serves all tests, and his purchases, choices and claims persist, so the
 * order of the tests matters: the path of stages must begin untouched, and the slots of a pack
 * must still be empty when its test starts. Replies arrive with a delay, so playing.pass has to
 * run before their effects are checked.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import type { Container } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { buyPack, isFreeNow } from '../../ui/shop/packs';
import { tap } from '../../ui/testStage';
import { DailySpecialPanel } from './DailySpecialPanel';
import { ActivityDailySpecialData, ActivityMysteriousGiftData, ActivityOptionalGiftPack } from './data';
import { type MysteriousGiftCell, MysteriousGiftPanel } from './MysteriousGiftPanel';
import { type OptionalGiftPackCell, OptionalGiftPackPanel, OptionalGiftPackSelect } from './OptionalGiftPackPanel';
import { DailySpecialType, STAGE_ADVERT, slotOf } from './rules';

const [STAGES, PICKS] = [1001, 1101];
const [THIRD, SIXTH] = [11_001_001, 11_001_002];
const PICK = 11_001_102;
const [SINGLE, ALL] = [11_001_203, 11_001_206];

let playing: Playing;
const road = () => ActivityMysteriousGiftData.getActivityData()!;
const picks = () => ActivityOptionalGiftPack.getActivityData()!;
const specials = () => ActivityDailySpecialData.getData()!;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
/**
 * Calls buyPack directly, without the check that a cell makes before it, so a refusal here does
 * not come from the panel.
 */
const pay = async (id: number): Promise<void> => {
  buyPack(id);
  await playing.pass(1.5);
};
/**
 * Claims whichever stage is current; the call names none.
 */
const take = async (): Promise<void> => {
  GameModules.ActivityModel.sendActivityOperate(STAGES, 0, 0, 0);
  await playing.pass(0.5);
};

beforeAll(async () => {
  playing = await startPlaying();
  AppInfo.params.testPay = 1;
  for (const word of ['level 12', `event ${STAGES} on 7`, `event ${PICKS} on 7`]) GameModules.SendGM(word);
  await playing.pass(2);
});

test('the stages are drawn in rows of two with alternating direction', () => {
  // Stage 3 has place 2 in its group of four and lands in slot 3, stage 4 has place 3 and lands in
  // slot 2, so the second row reads from right to left.
  expect([1, 2, 3, 4, 5, 6, 7].map(slotOf)).toEqual([0, 1, 3, 2, 4, 5, 7]);
});

test('stages are unlocked in order, each at its price', async () => {
  await take();
  await pay(THIRD);
  expect(road().getCurId(), 'the third stage is still locked').toBe(2);
  // The first of these two calls claims stage 2, the second has no effect, since stage 3 has a
  // price.
  await take();
  await take();
  expect([road().getCurId(), road().hasRedPoint()], 'the third stage must be paid').toEqual([3, false]);
  const jade = count(Item.Jade);
  await pay(THIRD);
  await pay(SIXTH);
  // SIXTH is paid while stage 4 is current, so it moves nothing. The dot is back because stage 4
  // is free.
  expect([road().getCurId(), count(Item.Jade) - jade, road().hasRedPoint()]).toEqual([4, 120, true]);
});

test('the red dot of a free pack is at the slots that are still empty, then at its button', async () => {
  const panel = GameModules.ViewManager.open(OptionalGiftPackPanel)!;
  await playing.pass(1);
  // Looked up anew at each call, because the list may be redrawn after a choice.
  const free = () => (panel.list.children as OptionalGiftPackCell[]).find(({ data }) => isFreeNow(data))!;
  const dots = (): boolean[] =>
    [free().buyBtn, ...free().placeList.children].map(
      (part) => !!(part as Container).getChildByName('redPoint')?.visible,
    );
  const { places, shopId } = free().data;
  const isEmpty = places.map(({ reward }) => !reward);
  // Without an empty slot the next check would prove nothing about the dots of the slots.
  expect(isEmpty).toContain(true);
  expect(dots()).toEqual([false, ...isEmpty]);
  for (const { index } of places) if (index !== undefined) picks().sendChoice(shopId, index, 0);
  await playing.pass(1);
  expect(dots()).toEqual([true, ...places.map(() => false)]);
  GameModules.ViewManager.close(OptionalGiftPackPanel);
});

test('a pack can be bought when all its slots are filled, and gives the goods chosen last', async () => {
  const tips = vi.spyOn(GameModules.UserTips, 'showTips');
  const before = count(Item.Gold);
  picks().sendChoice(PICK, 0, 0);
  await playing.pass(0.5);
  await pay(PICK);
  expect(picks().getBuyRecordCount(PICK), 'one slot is still empty').toBe(0);
  picks().sendChoice(PICK, 0, 1);
  picks().sendChoice(PICK, 1, 9);
  await playing.pass(0.5);
  // The refused option leaves no entry, so place 1 still counts as empty.
  expect([...picks().chooseMap.get(PICK)!.keys()], 'the option does not exist').toEqual([0]);
  picks().sendChoice(PICK, 1, 2);
  await playing.pass(0.5);
  await pay(PICK);
  expect([picks().getBuyRecordCount(PICK), count(Item.Gold) - before]).toEqual([1, 5000]);
  tips.mockRestore();
});

test('taps fill the slots of a pack and claim stages, also after an advert', async () => {
  const panel = GameModules.ViewManager.open(OptionalGiftPackPanel)!;
  await playing.pass(1);
  const cell = panel.list.getElementAt(2) as OptionalGiftPackCell;
  tap(cell.placeList.getElementAt(0)!);
  await playing.pass(1);
  const select = GameModules.ViewManager.getView(OptionalGiftPackSelect)!;
  expect(select.sureBtn.enabled).toBe(false);
  // The list is sorted by quality, so the first item need not be the first option. The test
  // therefore compares names, not positions.
  tap(select.list.getElementAt(0)!);
  const wanted = select.nameLab.text;
  tap(select.sureBtn);
  await playing.pass(1);
  const [[place, goods]] = picks().chooseMap.get(PICK + 1)!;
  const reward = GameModules.Config.Activity11TypeConfig?.[goods]?.reward;
  expect([place, ResDataPath.GetItemNameById(reward!.id)]).toEqual([0, wanted]);
  GameModules.ViewManager.close(OptionalGiftPackPanel);

  // Skips to stage 7, which the next call claims, so stage 8 is current when the window opens.
  playing.me.activities[STAGES].score = 6;
  await take();
  const window = GameModules.ViewManager.open(MysteriousGiftPanel)!;
  await playing.pass(1);
  // A connection lost during the advert closes the window.
  GameModules.AdModel.showRewardAd = (_id, done) => {
    GameModules.ViewManager.close(MysteriousGiftPanel);
    done?.(null);
  };
  const stage = (id: number) => (window.list.getElementAt(slotOf(id)) as MysteriousGiftCell).buyBtn;
  // Stage 9 is still locked. Its tap must neither show an advert nor claim, so in the end one
  // advert is counted and stage 9 is merely the current one.
  tap(stage(9));
  tap(stage(8));
  await playing.pass(1);
  expect([road().getCurId(), GameModules.AdModel.getAdCount(STAGE_ADVERT)]).toEqual([9, 1]);
});

test('offers for an advert exist only where the host has some', async () => {
  const countOffers = async (supportAd: boolean) => {
    AppInfo.supportAd = supportAd;
    const Window = registry.get('SuperGiftMainView')!;
    const { commonWin } = GameModules.ViewManager.open(Window, DailySpecialPanel)!;
    await playing.pass(1);
    const page = commonWin.GetCurViewStackElement() as unknown as DailySpecialPanel;
    GameModules.ViewManager.close(Window);
    return page.superList.dataProvider!.length;
  };
  // In this order supportAd is true again after the test.
  const [without, all] = [await countOffers(false), await countOffers(true)];
  expect(without).toBe(all - 1);
});

test('a player who has bought a single daily offer cannot buy the bundle on the same day, and vice versa', async () => {
  const counts = () =>
    specials()
      .GetDailySpecialCellDataList(DailySpecialType.limit)
      .map(({ buyCount }) => buyCount);
  await pay(SINGLE);
  await pay(ALL);
  expect([counts(), specials().getBuyRecordCount(ALL)]).toEqual([[1, 0, 0], 0]);
  // One day in ms, after which the purchases made above no longer count.
  playing.server.advance(86_400_000);
  await playing.pass(2);
  const keys = count(Item.BoxKey);
  await pay(ALL);
  await pay(SINGLE);
  // The bundle raises the count of each single offer to its limit of 1, though none was bought
  // alone that day. The 30 keys come from the bundle, as the payment for SINGLE is refused.
  expect([counts(), specials().IsBuyLimitGift(), count(Item.BoxKey) - keys]).toEqual([[1, 1, 1], true, 30]);
});
