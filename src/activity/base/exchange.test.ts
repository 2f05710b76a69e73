/*
 * Opens a bare exchange shop in a started game session, buys from it, and compares the order of
 * the goods and their remaining purchases before and after. The session is shared through
 * `playing`, so purchases stay in its state once made.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { CommonActivityExchangeShopPanel } from '../../ui/shop';
import type { ShopRecord } from '../../ui/shop/CommonExchangeShopPanel';
import { ActivityRankData } from '../loop';

/** An exchange shop that only defines its activity type. */
class Exchange extends CommonActivityExchangeShopPanel {
  override getActivityData = () => ActivityRankData.getActivityData();
}

let playing: Playing;

beforeAll(async () => {
  registry.add({ Exchange });
  playing = await startPlaying();
  await playing.gm('level 20');
  await playing.gm('give 1 5000');
});

test('an exchange shop uses the purchase limits of its activity and moves sold-out goods to the end', async () => {
  const { pass } = playing;
  const view = GameModules.ViewManager.open(Exchange as never) as Exchange;
  await pass(1);
  // Each list item is an array of records, so flattening gives the goods in display order. It
  // reads the list anew on each call.
  const records = () =>
    Array.from(
      { length: view.list.numElements },
      (_, i) => view.list.dataProvider!.getItemAt(i) as ShopRecord[],
    ).flat();
  const left = () => records().map(({ cfg, limit, buyCnt }) => [cfg.id, limit - buyCnt]);
  expect(left()).toEqual([
    [11_000_401, 1],
    [11_000_402, 5],
    [11_000_403, 3],
    [11_000_404, 3],
  ]);
  // Buying one of each takes 11_000_401 from 1 to 0, so it goes last, while 11_000_402 drops from
  // 5 to 4 and stays ahead.
  for (const id of [11_000_401, 11_000_402]) GameModules.ShopModel.sendBuyItem(id);
  await pass(1);
  expect(left()).toEqual([
    [11_000_402, 4],
    [11_000_403, 3],
    [11_000_404, 3],
    [11_000_401, 0],
  ]);
});
