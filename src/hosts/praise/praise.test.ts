/*
 * Plays the two reward windows against a simulated session and measures what the player gains in
 * jade. Both tests share one player, so they compare balances before and after instead of absolute
 * amounts.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import type { CommentGiftPanel, FbShareCell, FbShareMainWin } from '.';

let playing: Playing;
/**
 * Reads the current amount on each call, which is what makes the differences below possible.
 */
const jade = () => playing.me.items[Item.Jade];

beforeAll(async () => {
  playing = await startPlaying({ level: 10 });
  await playing.pass(2);
  AppInfo.params.isShowFBShare = 1;
});

test('the social page and its group are rewarded once and leave the list, while a link stays', async () => {
  const openUrl = vi.spyOn(platform, 'openUrl').mockResolvedValue(true);
  openWindow('FbShareMainWin');
  await playing.pass(0.6);
  const view = GameModules.ViewManager.getView(registry.get('FbShareMainWin')!) as FbShareMainWin;
  const cells = () => (view.list.children as FbShareCell[]).filter(({ visible }) => visible);
  const before = jade();
  expect(cells()).toHaveLength(3);
  // Both cells are picked before the first tap, so the indices refer to the full list of three
  // even if a reward shortens it.
  for (const cell of [cells()[0], cells()[2]]) tap(cell.goBtn);
  await playing.pass(2);
  // Two taps bring 90 jade in total, only one of them opens a link, and one of the three cells
  // disappears.
  expect([jade() - before, openUrl.mock.calls.length, cells().length]).toEqual([90, 1, 2]);
  expect(cells().map(({ getImg }) => getImg.visible)).toEqual([false, true]);
});

test('a review is rewarded once', async () => {
  const before = jade();
  // The second round must add nothing: the gain stays 100.
  for (const _ of [1, 2]) {
    openWindow('CommentGiftPanel');
    await playing.pass(0.6);
    const view = GameModules.ViewManager.getView(registry.get('CommentGiftPanel')!) as CommentGiftPanel;
    tap(view.yesBtn);
    await playing.pass(1);
  }
  expect([jade() - before, registry.get('CommentGiftIconRule')!.checkShowIcon()]).toEqual([100, false]);
});
