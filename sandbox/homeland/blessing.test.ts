import { expect, test } from 'vitest';
import { System } from '../../src/core/ids';
import { TREE } from '../../src/modes/homeland/HomelandConst';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../inProcess';
import { TestPlayer } from '../TestPlayer';

test('others see a blessing until midnight', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(System.Homeland);
  server.attemptEach(me.player.id, 'entered');
  const seen = () => me.ask('playerDetail', { playerId: me.player.id }).homeland;
  expect(seen()).toEqual({ lv: me.player.home.lv });
  me.player.home.buildingLv[TREE] ??= 1;
  me.ask('homePray', { free: 1 });
  expect(Object.keys(seen().attrs).length).toBeGreaterThan(0);
  server.advance(24 * 3_600_000);
  server.game.tick();
  expect(seen()).toEqual({ lv: me.player.home.lv });
  server.close();
});
