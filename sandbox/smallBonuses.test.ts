/*
 * Checks that percentage bonuses on tiny amounts are not lost to rounding. Each test prepares a
 * player with one system unlocked, sets the state directly so that every single amount is as small
 * as possible, and compares the sum with the expected share. The workshop must match exactly; the
 * other two tests average 300 turns and accept a range.
 */
import { expect, test } from 'vitest';
import { records } from '../src/core/config/rows';
import { Item, System } from '../src/core/ids';
import { FishDealType } from '../src/modes/fishing/model/FishConst';
import { BuildingType } from '../src/modes/homeland/HomelandConst';
import { builtTables } from '../tools/build/tables';
import { startInProcess } from './testing/inProcess';
import { TestPlayer } from './testing/TestPlayer';

// Bonuses in percent of small amounts: whoever collects often gets as much as whoever collects once.

const HOUR = 3_600_000;
const [GOLDEN_ROD, SCALE_COIN] = [5903, 68];
/**
 * Enough turns for the average to settle well inside the accepted ranges if single results vary by
 * chance.
 */
const TIMES = 300;

function repeat(me: TestPlayer, play: (turn: number) => void): void {
  for (let turn = 1; turn <= TIMES; turn++) {
    me.server.advance(100); // The server limits the number of requests per second.
    play(turn);
  }
}

/**
 * The player entered before the system was unlocked, so the `entered` hooks run once more to set
 * up what depends on it.
 */
async function playerWith(system: System): Promise<TestPlayer> {
  const server = startInProcess({ tables: builtTables() });
  const me = await TestPlayer.enter(server);
  me.player.unlock.unlocked.push(system);
  server.attemptEach(me.player.id, 'entered');
  return me;
}

test('a workshop that is emptied every five minutes keeps the bonus of the decorations', async () => {
  const me = await playerWith(System.Homeland);
  const { home } = me.player;
  for (const { id, type } of records(
    me.server.tables.HomelandBuildingConfig as Record<number, { id: number; type: number }>,
  ))
    if (type === BuildingType.NORMAL) home.buildingLv[id] = 5;
  const [{ id }] = home.collects;
  const collected = (visits: number): number => {
    // Both runs start from an empty workshop at the current time, so the first one leaves nothing
    // over for the second.
    Object.assign(me.player.home.collects[0], { count: 0, collectTime: me.server.now() });
    let sum = 0;
    for (let i = 0; i < visits; i++) {
      // The visits share the same two hours: 24 visits are 5 minutes apart, a single one comes
      // after the full time.
      me.server.advance((2 * HOUR) / visits);
      sum += me.ask('homeCollect', { id }).reward[0]?.count ?? 0;
    }
    return sum;
  };
  expect(collected(24)).toBe(collected(1));
  me.server.close();
});

test('pet souls bring one dew for two materials, however often the player fetches them', async () => {
  const me = await playerWith(System.PetSouls);
  const before = me.player.items[Item.PetSoulDew] ?? 0;
  repeat(me, () => {
    // One material is set before each fetch, half of what a dew needs.
    me.player.petSouls.gathered = { 1: 1 };
    me.ask('petSoulGathered');
  });
  const each = ((me.player.items[Item.PetSoulDew] ?? 0) - before) / TIMES;
  // Half a dew per fetch is expected, which is 150 in 300 turns; 90 to 210 are accepted. Rounding
  // down each time would give 0, rounding up would give 1.
  expect(each).toBeGreaterThan(0.3);
  expect(each).toBeLessThan(0.7);
  me.server.close();
});

test('the golden rod adds 10% to the price of the cheapest fish, too', async () => {
  const me = await playerWith(System.Fishing);
  const { FishConfig } = me.server.tables as { FishConfig: Record<number, { id: number; quality: number }> };
  const { id } = records(FishConfig).find(({ quality }) => quality === 3)!;
  me.player.items[GOLDEN_ROD] = 1;
  const before = me.player.items[SCALE_COIN] ?? 0;
  repeat(me, (uid) => {
    // The turn number serves as the id of the fish, so each sale has a fresh one.
    me.player.fishing.fishResult.fishInfos = [{ uid, id, multi: 10_000, attrs: [] } as never];
    me.ask('fishDeal', { dealMap: { [FishDealType.shell]: [uid] } });
  });
  const income = me.player.items[SCALE_COIN] - before;
  // The part of the income recorded as extra should be near a tenth. A bonus rounded down to
  // nothing at each sale would fail the lower bound.
  const more = (me.player.fishing.extraPrice[SCALE_COIN] ?? 0) / income;
  expect(more).toBeGreaterThan(0.04);
  expect(more).toBeLessThan(0.16);
  me.server.close();
});
