/*
 * Checks how `homeDraw` falls back when the home level is too low for the drawn quality. The
 * tables are changed so that quality 7 is the only one in the pool, and the home level then
 * decides which quality comes out.
 */
import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';
import { buildingRows } from './record';

test('a drawn quality whose buildings are still locked brings a piece of the best open one, not materials', async () => {
  const tables = builtTables();
  const base = tables.HomelandBaseConfig as unknown as { drawPay: number };
  const HomelandBaseConfig = { ...base, drawPieceShow: { 7: 100 }, drawItemShow: 0 };
  const server = startInProcess({ tables: { ...tables, HomelandBaseConfig } });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');
  const drawn = (): number => {
    // `rewards` holds the piece as drawn, before a surplus one is replaced by a universal piece,
    // so its id leads back to the building.
    const [{ id }] = me.ask('homeDraw', { count: 1, free: 0 }).rewards;
    let quality = 0;
    server.step(me.player.id, (context) => {
      quality = buildingRows(context).find(({ levelUpPiece }) => levelUpPiece === id)?.qualityId ?? 0;
    });
    return quality;
  };
  me.player.items[base.drawPay] = 9;
  const qualities = [1, 4, 20].map((level) => {
    me.player.home.lv = level;
    return drawn();
  });
  expect(qualities).toEqual([4, 6, 7]);
  server.close();
});
