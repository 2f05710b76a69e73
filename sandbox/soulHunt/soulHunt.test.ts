/*
 * Tests summoning, catching and wishing through requests to a server in the same process. Time
 * stands still until a test advances it, and each random number equals `luck`, so a test chooses
 * the outcome of a draw or throw by setting that variable first. Every test starts with a new
 * server and a player who has one incense, 50 gourds and 1000 jade.
 */
import { beforeEach, expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { SoulState } from '../../src/modes/dungeon/petSouls/rules';
import { builtTables } from '../../tools/build/tables';
import { startInProcess } from '../testing/inProcess';
import { TestPlayer } from '../testing/TestPlayer';

const [INCENSE, GOURD, SAND] = [258, 27_021, 27_030];
const MONDAY = Date.UTC(2026, 2, 9, 4);
const tables = builtTables();
let luck = 0.5;
let me: TestPlayer;
let server: ReturnType<typeof startInProcess>;

beforeEach(async () => {
  luck = 0.5;
  server = startInProcess({ tables, now: () => MONDAY, random: () => luck });
  me = await TestPlayer.enter(server);
  server.step(me.player.id, ({ player }) => {
    player.level = 30;
    // Without the unlocked system the hunt requests are refused.
    player.unlock.unlocked.push(231);
    Object.assign(player.items, { [Item.Jade]: 1000, [INCENSE]: 1, [GOURD]: 50 });
  });
});

const summon = (id = INCENSE, trans = 0) => me.ask('petSoulSummon', { id, trans });
const hunt = () => me.player.soulHunt;

test('summoning uses incense first and then its price; without either it is refused', () => {
  expect(summon().summon).toHaveLength(5);
  expect(me.player.items[INCENSE]).toBe(0);
  expect(() => summon()).toThrow();
  expect(summon(INCENSE, 1).summonEndTime).toBe(MONDAY + 7_200_000);
  // The price was 60 jade. The first summoning used the incense and cost none.
  expect(me.player.items[Item.Jade]).toBe(940);
  expect(() => summon(SAND, 1)).toThrow();
});

test('each soul can be caught once, a duplicate gives a refund, and an expired soul is gone', () => {
  summon();
  const [soul] = hunt().summon;
  // The lowest roll makes the throw succeed.
  luck = 0;
  const caught = me.ask('petSoulCatch', { pos: 0, id: GOURD });
  expect(caught).toMatchObject({
    result: 3,
    rewards: [{ id: soul.id, count: 1 }],
    catchData: { state: SoulState.Caught },
  });
  expect(me.player.petSouls.souls.some(({ id }) => id === soul.id)).toBe(true);
  // The soul is still in the list, but its state is no longer free.
  expect(() => me.ask('petSoulCatch', { pos: 0, id: GOURD })).toThrow();
  // All summoned souls are of the same kind.
  const again = me.ask('petSoulCatch', { pos: 1, id: GOURD });
  expect(again.rewards.map(({ id }: { id: number }) => id)).toEqual([261, 27_000 + (soul.id % 10)]);
  // The throw fails, and the escape roll of 9990 is too high for the soul to flee. It stays and
  // moves on to round 1.
  luck = 0.999;
  expect(me.ask('petSoulCatch', { pos: 2, id: GOURD })).toMatchObject({
    result: 2,
    loyalty: 3,
    catchData: { round: 1 },
  });
  expect(() => me.ask('petSoulCatch', { pos: 2, id: 1 })).toThrow();
  const left = me.player.items[GOURD];
  // Reaches the end time exactly, which already counts as expired.
  server.advance(7_200_000);
  expect(() => me.ask('petSoulCatch', { pos: 2, id: GOURD })).toThrow();
  expect(me.player.items[GOURD], 'no gourd is used up').toBe(left);
  expect(hunt().loyalty[soul.id], 'the loyalty is kept').toBe(3);
});

test('wishes require a purchase, are fulfilled once and renewed weekly', () => {
  const WISHED = 64_072;
  // Before the purchase there are no wish counts, so any wish is refused.
  expect(() => me.ask('petSoulWish', { ids: [WISHED] })).toThrow();
  server.step(me.player.id, (context) => {
    // Reports the purchase straight to the features, without a shop or a payment.
    for (const feature of server.features) feature.bought?.(context, { shopId: 11_000_021, count: 1 } as never);
  });
  expect(me.pushed('petSoulWishes').at(-1)).toMatchObject({ wishCountMax: 1, wishCount: { 6: 1, 7: 1 } });
  // This soul's quality is not one of the two that allow wishes.
  expect(() => me.ask('petSoulWish', { ids: [64_031] })).toThrow();
  expect(me.ask('petSoulWish', { ids: [WISHED] }).wishId).toEqual({ 7: WISHED });
  // The highest roll brings the rarest souls.
  luck = 0.9999;
  expect(summon().summon[0].id).toBe(WISHED);
  luck = 0;
  expect(me.ask('petSoulCatch', { pos: 0, id: GOURD })).toMatchObject({
    result: 3,
    wishId: { 7: 0 },
    wishCount: { 7: 0 },
  });
  // Seven days raise the week number by exactly one, whatever the weekday, so the used wish comes
  // back.
  server.advance(7 * 86_400_000);
  server.game.tick();
  expect(hunt().wishCount).toEqual({ 6: 1, 7: 1 });
});
