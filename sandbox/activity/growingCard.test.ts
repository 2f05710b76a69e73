/*
 * Starts an in-process server, marks one stage of the event as held, and compares the first day's
 * amount with the total after eight more days offline.
 */
import { expect, test } from 'vitest';
import { builtTables } from '../../tools/build/tables';
import { DAY } from '../core/days';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const [EVENT, STAGE] = [801, 1];

test('the growing card gives its keys for each day, also while the player is away', async () => {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  const { id } = me.player;
  me.player.activities[EVENT].records = { [STAGE]: 1 };
  server.advance(DAY);
  const { [STAGE]: daily } = me.player.activities[EVENT].buyRecords;
  me.leave();
  server.advance(8 * DAY);
  await TestPlayer.enter(server);
  // One day online and eight away make nine days, each worth `daily`.
  expect(server.players.get(id)!.activities[EVENT].buyRecords[STAGE]).toBe(9 * daily);
  server.close();
});
