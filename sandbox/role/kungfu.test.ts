/*
 * Checks what kungfuSwitch charges and what it does to the portrait. Each test enters a fresh
 * player on a server with small tables, hands him tokens where needed, and compares the items,
 * role or portrait left after his requests. The two token ids stand for the price of another way
 * and of another gender.
 */
import { expect, test } from 'vitest';
import { Item } from '../../src/core/ids';
import { Server } from '../core/Server';
import { features } from '../features';
import { give } from '../items/counts';
import { FIRST_HEAD, HEAD } from '../looks';
import { TestPlayer } from '../testing/TestPlayer';

const [WAY, GENDER] = [64, 106];
/**
 * Each way exists for both genders, and subJob equals the gender, so the expected roles can be
 * read directly.
 */
const both = { 0: { subJob: 0 }, 1: { subJob: 1 } };
const tables = {
  RoleGenderConfig: { 1: both, 2: both },
  FateBaseConfig: { transferCost: { id: WAY, count: 1 }, transgenderCost: { id: GENDER, count: 1 } },
};

test('the first choice of a kung fu way is free; changing the way or the gender has a price', async () => {
  const server = new Server({ features, tables });
  const me = await TestPlayer.enter(server);
  const choose = (kungfuId: number, gender: number) => me.ask('kungfuSwitch', { kungfuId, gender });
  const left = () => [WAY, GENDER].map((id) => me.player.items[id] ?? 0);
  choose(1, 0);
  // Without tokens both changes fail at the payment, which comes before the role is touched.
  expect(() => choose(2, 0)).toThrow();
  expect(() => choose(1, 1)).toThrow();
  expect(me.player.role).toMatchObject({ kungfuId: 1, subJob: 0 });
  server.step(me.player.id, (context) =>
    give(context, [
      { id: WAY, count: 1 },
      { id: GENDER, count: 1 },
    ]),
  );
  // Repeating the current choice costs nothing.
  choose(1, 0);
  expect(left()).toEqual([1, 1]);
  // A change of way includes the change of gender, so only the WAY token goes.
  choose(2, 1);
  expect(left()).toEqual([0, 1]);
  // The way stays the same here, so the GENDER token pays.
  choose(2, 0);
  expect(left()).toEqual([0, 0]);
  expect(me.player.role).toMatchObject({ kungfuId: 2, subJob: 0 });
});

test('a player who pays for another way with a book keeps his token', async () => {
  const prices = { ConstConfig: { kungfuResetCost: { id: Item.SkillBook, count: 1 } } };
  const server = new Server({ features, tables: { ...tables, ...prices } });
  const me = await TestPlayer.enter(server);
  me.ask('kungfuSwitch', { kungfuId: 1, gender: 0 });
  server.step(me.player.id, (context) =>
    give(
      context,
      [WAY, Item.SkillBook].map((id) => ({ id, count: 1 })),
    ),
  );
  // Without the price field the token would go, because it comes first among the prices he can
  // afford.
  me.ask('kungfuSwitch', { kungfuId: 2, gender: 0, price: Item.SkillBook });
  expect([WAY, Item.SkillBook].map((id) => me.player.items[id] ?? 0)).toEqual([1, 0]);
});

test('women and men start with a portrait of their own, and a chosen portrait stays', async () => {
  const rich = new Server({ features, tables });
  const me = await TestPlayer.enter(rich);
  const headOf = (gender: number) => {
    // Pays for a later change of gender. The first choice is free and leaves its token unused.
    rich.step(me.player.id, (context) => give(context, [{ id: GENDER, count: 1 }]));
    me.ask('kungfuSwitch', { kungfuId: 1, gender });
    return me.player.fashion[HEAD];
  };
  const [woman, man] = [headOf(1), headOf(0)];
  expect([woman === man, man]).toEqual([false, FIRST_HEAD]);
  // Otherwise the wardrobe would offer her own portrait for jade.
  expect(me.pushed('fashions')).toEqual([{ fashion: [woman], data: [] }]);
  // Set directly in the record, as a portrait that the next change of gender must not replace.
  me.player.fashion[HEAD] = FIRST_HEAD + 5;
  expect(headOf(1)).toBe(FIRST_HEAD + 5);
});
