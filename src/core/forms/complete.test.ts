/*
 * Feeds a small set of forms to the completion functions and compares whole results, so that a
 * wrongly added member fails as much as a missing one. Forms refer to each other by their index in
 * `types`.
 */
import { beforeAll, expect, test } from 'vitest';
import { completePush, completeReply, completeTable, refusalIn, useForms } from './complete';

const PET = 0;
const PETS = 1;
const RECORD = 2;

// Index 3 is a list, 4 a record with an id, 5 a map of those and 6 a map of such maps.
beforeAll(() =>
  useForms({
    types: [
      { o: { name: 's', level: 'n', isLocked: 'b', skills: 3 } },
      { m: PET },
      { o: { pets: PETS, best: [PET] } },
      { l: 'n' },
      { o: { id: 'n' } },
      { m: 4 },
      { m: 5 },
    ],
    pushes: { 5: RECORD, 8: RECORD },
    blank: [8],
    replies: { 6: RECORD, 7: RECORD },
    coded: [6],
    tables: { PetConfig: PETS, EventConfig: 6 },
  }),
);

const empty = { name: '', level: 0, isLocked: false, skills: [] };

test('required members that were left out are empty, at all depths', () => {
  expect(completePush(5, { pets: { 7: { level: 3 }, 8: null } })).toEqual({
    pets: { 7: { ...empty, level: 3 }, 8: null },
  });
  // A required member that is null becomes empty. The optional `best` is completed only when
  // given, so the next case lacks it.
  expect(completePush(5, { pets: null, best: { name: '青' } })).toEqual({ pets: {}, best: { ...empty, name: '青' } });
  expect([completePush(5, undefined), completePush(8, undefined)], 'without content').toEqual([
    { pets: {} },
    undefined,
  ]);
  expect(completeTable('PetConfig', { 1: {} })).toEqual({ 1: empty });
  // A key becomes the id only where the row has none: row 2 keeps 7.
  expect(completeTable('EventConfig', { 5: { 1: {}, 2: { id: 7 } } }), 'ids from the keys').toEqual({
    5: { 1: { id: 1 }, 2: { id: 7 } },
  });
});

test('a code is a refusal where the reply has no codes of its own', () => {
  const codes = [{ result: 7 }, { result: 0 }, { result: 7, pets: {} }, undefined].map((reply) => refusalIn(7, reply));
  expect(codes).toEqual([7, undefined, undefined, undefined]);
  // Request 6 is listed in `coded`, so its code belongs to the reply itself.
  expect(refusalIn(6, { result: 7 })).toBeUndefined();
});

test('a refusal, an empty reply and unknown messages stay as they are', () => {
  expect(completeReply(6, { result: 7 })).toEqual({ result: 7 });
  // `msg` is no member of the form, so this still counts as a refusal; `pets` below is one.
  expect(completeReply(6, { result: 7, msg: '不行' })).toEqual({ result: 7, msg: '不行' });
  expect(completeReply(6, { result: 0 })).toEqual({ result: 0, pets: {} });
  expect(completeReply(6, { result: 1, pets: { 7: {} } }), 'a code that is no refusal').toEqual({
    result: 1,
    pets: { 7: empty },
  });
  expect(completeReply(6, undefined)).toBeUndefined();
  expect(completePush(9, { pets: 1 })).toEqual({ pets: 1 });
});
