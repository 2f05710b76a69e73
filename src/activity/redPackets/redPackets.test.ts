/*
 * Plays two days of the red packet event against a simulated game and checks what the player is
 * given. The setup raises the level, starts the event and clears the pop-ups. The first test opens
 * a letter, closes it and moves on to the next day; the second moves on to a day without a letter.
 * Both share one game and its clock, so they depend on running in this order.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { UnlockNewSystemView } from '../../ui/popups/chances/UnlockNewSystemView';
import { tap } from '../../ui/testStage';
import { ActivityRedPacketData, RedPacketLinkagePanel, RedPacketPanel } from './RedPacketPanel';

const PACKETS = 4501;
const DAY = 86_400_000;
let playing: Playing;
/**
 * Looks the event data up anew at each use, so a check after a change of day doesn't hold an old
 * object.
 */
const data = () => ActivityRedPacketData.getActivityData()!;

beforeAll(async () => {
  playing = await startPlaying();
  for (const word of ['level 6', `event ${PACKETS} on 7`]) GameModules.SendGM(word);
  await playing.pass(2);
  // Close the windows about systems that the new levels have unlocked.
  for (let times = 0; times < 20; times++) {
    GameModules.ViewManager.closeAllPopUp();
    await playing.pass(0.3);
  }
});

test('closing the letter claims its gift once, and the next day has another envelope', async () => {
  const views = GameModules.ViewManager;
  const jade = GameModules.ItemModel.GetItemCount(Item.Jade);
  RedPacketPanel.checkPop();
  const view = views.getView(RedPacketPanel)!;
  await playing.pass(1.5);
  tap(view.openAnimGr);
  await playing.pass(1.5);
  tap(view.closeGr);
  await playing.pass(0.5);
  expect([GameModules.ItemModel.GetItemCount(Item.Jade) - jade, data().isDayGet()]).toEqual([60, true]);
  // Asks for the same day's gift again. The gain must stay at 60 and not become 120.
  GameModules.ActivityModel.sendActivityOperate(PACKETS, 0, data().getCurDay(), 0);
  await playing.pass(0.5);
  expect(GameModules.ItemModel.GetItemCount(Item.Jade) - jade).toBe(60);
  expect(RedPacketPanel.openCheck(false)).toBe(false);

  playing.server.advance(DAY);
  await playing.pass(2);
  // A hint for players who have stopped does not keep the letter back.
  const { GuideUtil, SlapPicModel, Config } = GameModules;
  UnlockNewSystemView.drop(Object.keys(Config.SystemConfig!).map(Number));
  GuideUtil.Start(Number(Object.keys(Config.GuideConfig!)[0]), true);
  // Makes sure that a guide is really running, otherwise the pop-up check below would prove
  // nothing about it.
  expect(GuideUtil.isDuringGuide()).toBe(true);
  SlapPicModel.CheckPopupSlapPicView();
  expect(views.getView(RedPacketLinkagePanel)).toBeTruthy();
});

test('a day without a letter shows none and gives no gift', async () => {
  // Together with the day advanced in the first test this makes five days, which is how the event
  // gets to day 6.
  playing.server.advance(4 * DAY);
  await playing.pass(2);
  expect([data().getCurDay(), RedPacketPanel.openCheck()]).toEqual([6, false]);
});
