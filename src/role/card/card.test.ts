/*
 * Runs a simulated session and checks the player card, the phone binding window and the
 * announcements window. One session, started at level 20, serves the whole file. The tests open a
 * window, let game time pass, then read the fields of the live view. Popups and ckState are put
 * back after each test, while the level stays as the last command set it.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { NoticeMainWin } from '../../login/notice/NoticeMainWin';
import type { NoticePage } from '../../login/notice/pages';
import type { SystemWay } from '../../login/policy/SystemWay';
import { HttpLogic } from '../../net/http/HttpLogic';
import { tap } from '../../ui/testStage';
import { openWindow, windowOf } from '../../ui/windows';
import type { PhoneBindPanel } from '../phone/PhoneBindPanel';
import { PlayerInfoPanel } from './PlayerInfoPanel';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying({ level: 20 });
});
// The session outlives the single test, so an open popup or a set ckState would carry over into
// the next one.
afterEach(() => {
  GameModules.ViewManager.closeAllPopUp();
  AppInfo.ckState = false;
});

/**
 * The wait comes before getView because the result is taken as present without a check.
 */
async function open(): Promise<PlayerInfoPanel> {
  GameModules.ViewManager.open(PlayerInfoPanel);
  await playing.pass(0.5);
  return GameModules.ViewManager.getView(PlayerInfoPanel)!;
}

/**
 * Types of the first two entries in services.ts. Other services depend on further conditions, so
 * they are filtered out before comparing.
 */
const [NOTICE, CODE] = [1, 2];
test.each([
  ['an experienced player', 20, false, [NOTICE, CODE]],
  ['a beginner, who cannot enter gift codes yet', 5, false, [NOTICE]],
  ['a reviewer', 20, true, []],
])('the player card shows the services for %s', async (_who, level, review, expected) => {
  await playing.gm(`level ${level}`);
  // The conditions in services.ts read this flag when the list is built, so it is set before the
  // card opens.
  AppInfo.ckState = review;
  const { serviceList, changeBtn, serverBtn } = await open();
  const types = serviceList.children.map((cell) => (cell as SystemWay).data.type);
  expect(types.filter((type) => [NOTICE, CODE].includes(type))).toEqual(expected);
  // These two buttons depend on ckState and not on the level: they stay visible at level 5.
  expect([changeBtn.visible, serverBtn.visible]).toEqual([!review, !review]);
});

test('the card shows the equipment only if the main screen does not, and updates a changed name', async () => {
  const helper = registry.get('MainPanelHelper')!;
  expect((await open()).leftSlots.visible).toBe(false);
  GameModules.ViewManager.closeAllPopUp();
  helper.choose(true);
  const card = await open();
  expect(card.leftSlots.visible).toBe(true);
  GameModules.SettingModel.sendRename('云中客');
  // The card is not reopened, so the label has to change on the open view.
  await playing.pass(0.5);
  expect(card.nameItem.nameLabel.text).toBe('云中客');
  // Undoes choose(true), since the helper is shared with the rest of the session.
  helper.choose(false);
});

test('a phone code that was not sent can be requested again at once', async () => {
  openWindow('PhoneBindPanel');
  await playing.pass(1);
  const panel = GameModules.ViewManager.getView(windowOf('PhoneBindPanel')!) as unknown as PhoneBindPanel;
  panel.phoneNumberInput.text = '13800138000';
  const tips = vi.spyOn(GameModules.UserTips, 'showTips').mockImplementation(() => {});
  const send = vi.spyOn(HttpLogic.getInst(), 'SendPhoneCode');
  // The success comes last because it leaves the waiting time on display, while the earlier
  // replies must leave the button usable.
  for (const [reply, waits] of [
    [null, false],
    [{ ret: 1, strMsgTxt: '手机号有误' }, false],
    [{ ret: 0 }, true],
  ] as const) {
    send.mockResolvedValueOnce(reply as never);
    tap(panel.sendVerifyCodeGr);
    await playing.pass(0.5);
    expect(panel.timeLab.visible).toBe(waits);
  }
  // Still the message of the second reply, so the successful one added no tip after it.
  expect(tips.mock.calls.at(-1)).toEqual(['手机号有误']);
});

test('without announcements, their window says so', async () => {
  openWindow('NoticeMainWin');
  await playing.pass(1);
  const { commonWin } = GameModules.ViewManager.getView(windowOf('NoticeMainWin')!) as unknown as NoticeMainWin;
  expect((commonWin.GetCurViewStackElement() as unknown as NoticePage).nullGr.visible).toBe(true);
});
