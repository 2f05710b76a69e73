/*
 * Tests the spare-piece arithmetic directly, then the whole decomposition against a sandbox
 * server. The setup raises the level and gives two elves, which the second test needs because
 * pieces of elves that the player doesn't own are not spare. The first test passes its own elf and
 * a fake count, so it uses the game's tables but not the bag.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { newElf } from '../rules';
import { piecesForStars, piecesForWeapon, sparePieces, worthOf } from './spare';

const [BEST, PLAIN, DUST] = [156_101, 156_103, 174];
/**
 * Piece ids lie 1000 above elf ids: elf 156101 has piece 157101.
 */
const pieceOf = (id: number): number => id + 1000;
const tables = () => GameModules.Config;
const held = (item: number): number => GameModules.ItemModel.GetItemCount(item);
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  for (const id of [BEST, PLAIN]) await playing.gm(`give ${id} 1`);
  await playing.pass(2);
});

test('only pieces that an elf can never use count as spare', () => {
  const elf = newElf(tables(), BEST);
  const needed = piecesForStars(tables(), elf) + piecesForWeapon(tables(), elf);
  expect(needed).toBeGreaterThan(100);
  // Holding exactly the needed amount leaves a count of 0, which is dropped; three more leave an
  // entry with count 3.
  expect(sparePieces(tables(), [elf], () => needed)).toEqual([]);
  const [spare] = sparePieces(tables(), [elf], () => needed + 3);
  expect(spare).toMatchObject({ id: BEST, pieceId: pieceOf(BEST), count: 3 });
  // Spare pieces are derived from the list of elves, so an empty list yields nothing even with
  // 10,000 pieces held.
  expect(sparePieces(tables(), [], () => 10_000)).toEqual([]);
  const each = tables().ElfBaseConfig!.pieceChange[7];
  // Both entries give the same item, so their counts 3 and 2 merge into one stack worth 5 pieces.
  expect(worthOf(tables(), [spare, { ...spare, count: 2 }])).toEqual([{ id: DUST, count: 5 * each.count }]);
  // An upgraded weapon needs fewer pieces.
  expect(piecesForWeapon(tables(), { id: BEST, weapon: { 3: 2 } })).toBeLessThan(piecesForWeapon(tables(), elf));
});

test('spare pieces are turned into dust once, also on a bad connection', async () => {
  const { ElfModel: model } = GameModules;
  const { gm, pass, server } = playing;
  for (const id of [BEST, PLAIN]) await gm(`give ${pieceOf(id)} 600`);
  await pass(1);
  const before = held(DUST);
  // Computed before sending, because it is the stock that must remain afterwards.
  const kept = model.culUpPieceCount(BEST) + model.culUpWaeponPieceCount(BEST);
  const spare = held(pieceOf(BEST)) - kept;

  // A refused request must leave the dust as it was, and the same request must still work once the
  // trouble is over.
  server.trouble = { elfDecompose: 'refused' };
  model.sendDecompose([BEST]);
  await pass(1);
  expect(held(DUST)).toBe(before);
  server.trouble = {};
  model.sendDecompose([BEST]);
  // Sent again before any time passes, so the dust check below fails if both requests are paid
  // out.
  model.sendDecompose([BEST]);
  await pass(1);
  expect(held(pieceOf(BEST))).toBe(kept);
  expect(held(DUST)).toBe(before + spare * tables().ElfBaseConfig!.pieceChange[7].count);
  // The other kind was not selected, and no spare pieces of the first are left.
  expect(held(pieceOf(PLAIN))).toBeGreaterThanOrEqual(600);
  // Nothing spare is left for the first id, and the other two are not among the elves given in the
  // setup; the kept pieces must survive such a request.
  model.sendDecompose([BEST, 5, -1]);
  await pass(1);
  expect(held(pieceOf(BEST))).toBe(kept);
});
