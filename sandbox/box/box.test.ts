/*
 * Runs box requests on an in-process server with the built tables, to check the limit on undecided
 * equipment and the sale that lifts it.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { makePiece } from '../equip/pieces';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

test('a player who has left so much equipment undecided that he gets no more boxes can sell all of it at once', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const { player } = me;
  player.items[Item.BoxKey] = 100;
  player.box.tier = 5;
  player.equip.open = Array.from({ length: 499 }, () => makePiece(() => 0.5, ++player.box.uid, 1, 1));
  const open = () => {
    me.ask('openBox', { count: 2 });
    me.ask('boxReward');
  };
  // With 499 pieces waiting, the limit of 500 still allows this call, which leaves 501. The next
  // call is refused in openBox, before boxReward.
  open();
  expect(open).toThrow('请先处理已获得的装备');
  const uids = me.player.equip.open.map(({ uid }) => uid);
  expect(uids).toHaveLength(501);
  expect(me.ask('equipSale', { uids }).uids).toEqual(uids);
  open();
});
